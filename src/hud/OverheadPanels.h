#pragma once
#include "engine/Controls.h"
#include "hud/OverheadPanelAbstract.h"

class FieldPlayerController;
class MobDropObject;
class NPCController;
class PortalController;
struct ItemElement;

/// The mark on the character that the player fights.
class OverheadPanelReticle : public OverheadPanelAbstract {
 public:
  /// Null hides it.
  void UpdateTarget(FieldPlayerController* target) { controller = target; }
  bool existOwner() const override { return true; }
  bool dispEnable() const override;
  Vector3 position3D() const override;

 protected:
  Vector3 OverHead() const;
  Ref<FieldPlayerController> controller;
};

/// The one that was found by itself has its mark above the name.
class OverheadPanelAutoTarget : public OverheadPanelReticle {
 public:
  Vector3 position3D() const override { return OverHead(); }
  void Update_EveryFrame() override;
  void Widgets(Template& t) override { t(lifebarOffset, "lifebarOffset"); }

 private:
  Ref<SceneObject> lifebarOffset;
};

/// The item that the local player is using.
class OverheadPanelCastingItem : public OverheadPanelAbstract {
 public:
  /// Null when it has ended.
  void UpdateItem(const ItemElement* item, double startTime, double endTime);
  bool existOwner() const override;
  bool dispEnable() const override { return itemElement; }
  Vector3 position3D() const override;
  bool lerpPosition() const override { return true; }
  bool matters() const override { return true; }
  void Update_EveryFrame() override;
  void Widgets(Template& t) override;

 private:
  Ref<Label> interactLabel;
  Ref<Image> interactProgress, itemIcon;
  const ItemElement* itemElement = nullptr;
  double startTime = 0, endTime = 0;
};

/// How keys and pads choose a person. Fingers reach through it, to the person itself.
class PersonButton : public Button {
 public:
  bool Catches(Vector2) const override { return false; }
};

class OverheadPanelNPC : public OverheadPanelAbstract {
 public:
  Ref<NPCController> controller;
  void npcName(const std::string& name) { nameLabel->text(name); }
  void iconName(const std::string& name);
  bool existOwner() const override { return controller.alive(); }
  bool dispEnable() const override;
  bool culled() const override { return IsBehindWall(); }
  Vector3 position3D() const override;
  void OnCreated() override;
  void Update_EveryFrame() override;
  void Widgets(Template& t) override;

 private:
  Ref<PersonButton> button;
  Ref<Label> nameLabel;
  Ref<Image> iconImage;
};

class OverheadPanelPortal : public OverheadPanelAbstract {
 public:
  Ref<PortalController> controller;
  void portalName(const std::string& name) { nameLabel->text(name); }
  void nameColor(Color color) { nameLabel->color(color); }
  bool existOwner() const override { return controller.alive(); }
  bool dispEnable() const override { return true; }
  bool culled() const override { return IsBehindWall(); }
  Vector3 position3D() const override;
  void Widgets(Template& t) override { t(nameLabel, "nameLabel"); }

 private:
  Ref<Label> nameLabel;
};

/// An item that lies on the field. The one that the player can pick up stands out.
class OverheadPanelMobDrop : public OverheadPanelAbstract {
 public:
  void Init(MobDropObject& drop);
  bool existOwner() const override { return gameObject.alive(); }
  bool dispEnable() const override { return gameObject->activeSelf(); }
  Vector3 position3D() const override { return gameObject->position() + Vector3{0, 2, 0}; }
  float air() const override { return 1; }  // the light over it ends there
  bool matters() const override;
  bool rises() const override { return matters(); }
  bool waitsForPeace() const override { return true; }  // the action button shows what can be taken
  void Update_EveryFrame() override;
  void Widgets(Template& t) override;

 private:
  Ref<SceneObject> gameObject;  // the drop lives as long
  MobDropObject* controller = nullptr;
  Ref<Label> nameLabel;
  Ref<SceneObject> handIcon;
  Ref<Image> nameBackground, icon;
  int32_t itemCountCache = 0;
};
