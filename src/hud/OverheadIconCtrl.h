#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"
#include "skills/StatusEffectData.h"
#include "ui/framework/SpritePackManager.h"

class FieldPlayerController;
struct ChatElement;

/// Says in the lobby that somebody is ready.
class OverheadPanelToggle : public Component {
 public:
  static constexpr const char* path = "UGUI/OverheadPanel/ToggleIcon";
  void SetToggle(bool isOn);
  void Widgets(Template& t) override;

 private:
  Ref<Image> baseIcon, checkIcon;
  Ref<SceneObject> effectObject;
  std::optional<bool> currentState;
};

/// The icons around a character's name and life bar.
class OverheadIconCtrl : public Component {
 public:
  enum class IconPositionType : int32_t {
    Left,
    Right,
    NameLeft,
    NameRight,
    CharacterTitleLeft,
    CharacterTitleRight,
    Top,
    BottomLeft,
    BottomRight,
    ChatBaloon
  };
  enum IconType : int32_t {
    PROPERTY = 1,
    BOSS = 2,
    KEY_ITEM = 4,
    STATUS_EFFECT = 8,
    CHAT = 16,
    ENDBOSS_RANKING = 32,
    KEEPER = 64
  };
  static constexpr Vector2 bossIconSize{48, 48}, normalIconSize{28, 28};
  bool initialized = false;

  void AddIcon(IconPositionType place, const std::string& spriteName, IconType type, std::optional<Vector2> size = {});
  void ClearIcon();
  /// `iconType` may be several; a `typeId` of 0 stands for all.
  void ClearIcon(int32_t iconType, int32_t typeId);
  bool ExistIcon(int32_t iconType) const;
  void SetAllEnable(bool shown);

  // Unforced, these do nothing once the panel was set up.
  void AddPropertyIcon(const FieldPlayerController& character, bool isForceUpdate);
  void AddBossIcon(const FieldPlayerController& character, bool isForceUpdate);
  void HasKeyUpdate(const FieldPlayerController& character);
  void AddEndBossRank(const FieldPlayerController& character);
  void KillIconUpdate(const FieldPlayerController& character);
  /// Nothing takes the box away.
  void ToggleBoxUpdate(std::optional<bool> ready);
  void AddChatMessage(const ChatElement& element);
  void StatusEffectCreate(const StatusEffectData::Element& element);
  void StatusEffectDelete(int32_t id);
  void Widgets(Template& t) override;

 private:
  struct LifeBarIcon {
    Ref<SceneObject> imageObject;
    IconType type;
    int32_t typeId = 0;
  };
  SceneObject* GetAnchor(IconPositionType place) const { return anchors[static_cast<size_t>(place)].get(); }
  std::array<Ref<SceneObject>, 10> anchors;
  std::vector<LifeBarIcon> iconList;
  int32_t currentKillCount = 0;
  Ref<Label> overheadPanelKillCount;
  Ref<OverheadPanelToggle> overheadPanelToggle;
};
