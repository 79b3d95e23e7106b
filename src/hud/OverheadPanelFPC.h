#pragma once
#include "hud/OverheadIconCtrl.h"
#include "hud/OverheadPanelAbstract.h"

class FieldPlayerController;

/// Name, title, power and life of a character.
class OverheadLifebar : public Component {
 public:
  enum class NameSettingType : int32_t {
    None,
    Normal,
    Party,
    Mob,
    MobTargeting,
    PvpAlly,
    PvpEnemy,
    PvpWatching,
    Lobby,
    LobbyParty
  };
  Ref<FieldPlayerController> parentCtrl;
  Ref<RectTransform> nameArea;  ///< other marks stand above it
  /// Writes the name anew.
  void InitDisplay(bool dispLifebar, bool dispNameLabel);
  void UpdateDisplay(bool dispLifebar, bool dispNameLabel);
  void UpdateHpRate();
  void Widgets(Template& t) override;

 private:
  NameSettingType GetSettingType() const;
  void SetNameSetting(NameSettingType type);
  void LifeBarColorChange();
  void SetHpRate(float hpRate);
  Ref<Image> gauge1, gauge2;  // only bosses have the second
  Ref<Label> nameLabel, characterTitleLabel, characterInspectionLabel;
  NameSettingType nameType{};
};

/// The name, life bar and icons over a character.
class OverheadPanelFPC : public OverheadPanelAbstract {
 public:
  Ref<FieldPlayerController> controller;
  RectTransform* nameArea() const { return lifebar->nameArea.get(); }
  static const char* Path(const FieldPlayerController& controller);
  void InitAll();
  void InitLifebar();
  void InitIcon();
  void UpdateDisplay();
  void UpdateHpRate() { lifebar->UpdateHpRate(); }

  // --- icons that matches add
  void KillIconUpdate() { iconCtrl->KillIconUpdate(*controller); }
  void ToggleBoxUpdate(std::optional<bool> ready) { iconCtrl->ToggleBoxUpdate(ready); }
  void HasKeyUpdate() { iconCtrl->HasKeyUpdate(*controller); }
  void AddEndBossRank() { iconCtrl->AddEndBossRank(*controller); }
  void AddChatMessage(const ChatElement& element) { iconCtrl->AddChatMessage(element); }

  bool existOwner() const override { return controller.alive(); }
  bool dispEnable() const override;
  bool culled() const override;
  float alpha() const override;
  Vector3 position3D() const override;
  float air() const override;
  bool lerpPosition() const override;
  bool matters() const override;
  void Update_EveryFrame() override;
  void Update_1sec() override;
  void Widgets(Template& t) override { t(lifebar, "lifebar"), t(iconCtrl, "iconCtrl"); }

 private:
  bool HasLifebar() const;
  void ChooseParts();
  void ShowIcons();
  Ref<OverheadLifebar> lifebar;
  Ref<OverheadIconCtrl> iconCtrl;
  bool displayLifebar = false, displayNameLabel = false;
};
