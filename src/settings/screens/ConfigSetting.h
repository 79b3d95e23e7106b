#pragma once
#include "settings/ControlConfig.h"
#include "settings/GraphicConfig.h"
#include "settings/SoundConfig.h"
#include "settings/UIConfig.h"
#include "settings/screens/ConfigElement.h"
#include "ui/framework/PadInput.h"

/// Copies of all options for the player to change, and the pages on which they stand.
class ConfigSetting {
 public:
  enum class ResetType : int32_t { All, Cache, KeyCnfig };

  explicit ConfigSetting(bool fromTitle) : fromTitle(fromTitle) {}
  ~ConfigSetting();
  /// Builds the pages, one in a frame.
  Task Load();

  const bool fromTitle;
  GraphicConfig graphicConfig;
  ControlConfig controlConfig;
  MainUIConfig mainUIConfig;
  SoundConfig soundConfig;
  UISoundConfig uiSoundConfig;
  UIConfig uiConfig;
  EtcConfig etcConfig;

  ConfigPage graphicPage, soundPage, controlPage, padEditPage, systemPage;
  /// In the order of the tabs.
  std::array<const ConfigPage*, 5> data() const {
    return {&graphicPage, &soundPage, &controlPage, &systemPage, &padEditPage};
  }
  /// For what a key, button or axis does. `closeAction` runs when it was taken off the action.
  ConfigPage GetPadDetailPage(Function<void()> closeAction, PadInput::ActionType editAction, int index);

  Event<ResetType> onClickDefault;
  Event<PadInput::ActionType, int> onClickPadEdit;  ///< with the place of the key
  Event<> onClickControlPad;

  /// Makes them the options of the game.
  void Save();
  Task Default();
  bool IsNeedRelogin() const;
  void RevertReloginSetting();

 private:
  ConfigPage GetGraphicPage();
  ConfigPage GetSoundPage();
  ConfigPage GetControlPage();
  ConfigPage GetPadPage();
  ConfigPage GetSystemPage();
  ConfigElementPtr CreateKeyConfig(PadInput::ActionType action);
  /// Each copy with the options of the game.
  std::array<std::pair<ConfigBase*, ConfigBase*>, 7> Pairs();
};
