#pragma once
#include "hud/OverheadPanelAbstract.h"

class PvPvEBattleRoyalObjectController;
struct OverheadIcon;

/// The name of a battle-royale object, with icons beside it.
struct OverheadPanelBattleRoyalObjectName : Component {
  static constexpr const char* path = "UGUI/OverheadPanel/OverheadPanelBattleRoyalObjectName";
  Ref<Label> nameLabel;
  Ref<SceneObject> nameLeft, nameRight;
  void portalName(const std::string& name);
  void Widgets(Template& t) override { t(nameLabel, "nameLabel"), t(nameLeft, "nameLeft"), t(nameRight, "nameRight"); }
};

/// How far the player is with an object.
struct OverheadPanelBattleRoyalObjectInteractBar : Component {
  static constexpr const char* path = "UGUI/OverheadPanel/OverheadPanelBattleRoyalObjectInteractBar";
  Ref<Label> interactLabel;
  Ref<Image> interactProgress;
  void Widgets(Template& t) override { t(interactLabel, "interactLabel"), t(interactProgress, "interactProgress"); }
};

/// Over something on a battle royale's field: its name, what it takes and holds, and how to use it.
class OverheadPanelPvPvEBattleRoyalObject : public OverheadPanelAbstract {
 public:
  Ref<PvPvEBattleRoyalObjectController> controller;
  bool existOwner() const override { return controller.alive(); }
  bool dispEnable() const override;
  bool culled() const override;
  Vector3 position3D() const override;
  bool matters() const override;
  bool waitsForPeace() const override { return !matters(); }
  void Update_EveryFrame() override;
  void Update_1sec() override;

 private:
  enum class ShowIconType : int32_t { None, Interact, Keeper };
  void ShowName();
  void ShowKey();
  void ShowIcon(ShowIconType type);
  ShowIconType WantedIcon() const;
  Ref<OverheadIcon> interactKeyIcon, dropKeyIcon, pinIcon, interactIcon;
  Ref<OverheadPanelBattleRoyalObjectName> nameLabel;
  Ref<OverheadPanelBattleRoyalObjectInteractBar> interactBar;
  bool hasKeyItem = false;
  ShowIconType showIconType = ShowIconType::None;
};
