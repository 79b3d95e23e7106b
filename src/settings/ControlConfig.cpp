#include "settings/ControlConfig.h"

#include "data/tables/MotionData.h"
#include "items/ItemUtil.h"
#include "skills/ShortCutManager.h"

ControlConfig::ControlConfig() { Default(), Load(); }

void ControlConfig::Default() {
  size_t pages = ShortCutManager::standardPageMaxNum();
  battleStyleSetting2 = std::make_shared<std::vector<BattleStyleSetting2>>(pages, BattleStyleSetting2::Distance);
  auto* healing = ItemUtil::GetWeaponCategoryElement(8);
  if (healing && healing->weaponIndex < pages) {
    (*battleStyleSetting2)[healing->weaponIndex] = BattleStyleSetting2::HPRate;
  }
  ConfigOf::Default();
}

void ControlConfig::Values(OptionStore& store) {
  store.number(battleStyle, "OptionControlStyle", BattleStyleType::Support);
  store.number(battleStyleSetting1, "OptionControlStyle1", BattleStyleSetting1::Player);
  for (size_t page = 0; page < battleStyleSetting2->size(); ++page) {
    auto& setting = (*battleStyleSetting2)[page];
    store.number(setting, "OptionControlStyle2_" + std::to_string(page), setting);
  }
  int32_t interact = autoInteract;
  store.number(interact, "OptionControlInteract", 0);
  autoInteract = interact != 0;
  store.number(cameraShakeType, "OptionGraphicScreenShake", CameraShakeType::Small);
}

ControlConfig::BattleStyleSetting2 ControlConfig::GetBattleStyleSetting2(int32_t weaponIndex) const {
  auto page = static_cast<size_t>(weaponIndex);
  return page < battleStyleSetting2->size() ? (*battleStyleSetting2)[page] : BattleStyleSetting2::Distance;
}
