#include "settings/UIConfig.h"

#include "skills/ShortcutButtons.h"
#include "skills/TouchStick.h"

void UIConfig::Values(OptionStore& store) {
  store.flag(dispOwnHpBar, "OptionControlMyLifeBarAndNameEnable", true);
  store.flag(dispOwnIcon, "OptionControlLifeBarIconEnbale", true);
  store.flag(rareAllDropNotify, "OptionControlShowDropEnable", true);
  store.flag(powerChangeNotify, "OptionControlInspectionDispEnable", true);
}

void MainUIConfig::PadValues(OptionStore& store) {
  store.pair(padRightScale, "ControlPadScaleR", {1, 1});
  store.pair(padLeftScale, "ControlPadScaleL", {1, 1});
  store.pair(padRightOffset, "ControlPadOffsetR", ShortcutButtons::OffsetDefault);
  store.pair(padLeftOffset, "ControlPadOffsetL", TouchStick::OffsetDefault);
}

void MainUIConfig::Values(OptionStore& store) {
  PadValues(store);
  store.number(minimapScale, "OptionMiniMapScale", MiniMapScale::Normal);
  store.number(minimapAlpha, "OptionMiniMapDispAlpha", MiniMapAlpha::High);
}

void MainUIConfig::DefaultPad() {
  OptionStore store(OptionStore::Mode::Default);
  PadValues(store);
}

void EtcConfig::Values(OptionStore& store) {
  store.flag(enableSleepStop, "OptionControlSleepStop", defaultEnableSleepStop);
  store.number(userPushNotify, "OptionControlPushNotifyReceiveType", PushNoticeType::All);
  if (store.loading()) translateLanguage = StringTable::languageType();  // it follows the display until it is chosen
  store.number(translateLanguage, "OptionTranslateLanguage", StringTable::languageType());
  store.flag(enableFPS_Config, "OptionFPSEnable", false);
}
