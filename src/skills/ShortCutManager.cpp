#include "skills/ShortCutManager.h"

#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"

int32_t ShortCutManager::standardPageMaxNum() {
  return std::max(gr().constData.GetValue<int32_t>("ShortcutPageMax", 1, 5), 0);
}
int32_t ShortCutManager::standardSlotMaxNum() {
  return std::max(gr().constData.GetValue<int32_t>("ShortcutSlotMax", 1, 7), 0);
}

void ShortCutManager::OnCreated() { m_inst = this; }
void ShortCutManager::OnUpdate() {}

void ShortCutManager::loginCharaNo(int32_t value) { charaNo = value; }
TaskHandle<void> ShortCutManager::LoadShortCut(int32_t) { return NotBuilt("the shortcuts"), TaskHandle<void>(); }
void ShortCutManager::SetShortcutData(const Items&, const PacketShortcut::GroupInfo&) { NotBuilt("the shortcuts"); }
PacketShortcut::GroupInfo ShortCutManager::ConvertToGroupInfo_NormalShortcut() const {
  return NotBuilt("the shortcuts"), PacketShortcut::GroupInfo();
}
TaskHandle<void> ShortCutManager::SaveCurrentShortcut_NormalShortcut(Function<void(ServerApiResult)>) {
  return NotBuilt("the shortcuts"), TaskHandle<void>();
}
const std::vector<std::unique_ptr<SkillTouchButtonController>>& ShortCutManager::shortcutControllers() {
  return controllers;
}
void ShortCutManager::ShortCutChange(int32_t) { NotBuilt("the shortcuts"); }
TaskHandle<void> ShortCutManager::ShortCutButtonUpdate(std::optional<Items>) {
  return NotBuilt("the shortcuts"), TaskHandle<void>();
}
void ShortCutManager::ResetShortcutButton() { NotBuilt("the shortcuts"); }
void ShortCutManager::AllButtonCancel() { NotBuilt("the shortcuts"); }
std::shared_ptr<CoolTimeInfo> ShortCutManager::GetCoolTimeInfo(const SkillItemElement& skillItem) {
  auto& info = coolTimeDict[skillItem.coolTimeGroupNo];
  return info ? info : info = std::make_shared<CoolTimeInfo>();
}
void ShortCutManager::SetCoolTimeInfo(const SkillItemElement& skillItem, double startTime, double coolTime) {
  GetCoolTimeInfo(skillItem)->StartCoolTimeCount(startTime, coolTime);
}
void ShortCutManager::ClearCoolTimeInfo() {
  for (auto& [group, info] : coolTimeDict) info->StartCoolTimeCount(0, 0);
  onResetCoolTime();
}
void ShortCutManager::OnDungeonLevelUp(int32_t, bool) { NotBuilt("the shortcuts"); }
void ShortCutManager::LoadSkillShortcutResource(const std::string&) { NotBuilt("the shortcuts"); }
TaskHandle<void> ShortCutManager::GetInventoryItemList() { return NotBuilt("the shortcuts"), TaskHandle<void>(); }
void ShortCutManager::TacticalItemCastStart(const ItemElement*, int64_t) { NotBuilt("the use of items"); }
void ShortCutManager::TacticalItemUseStart(const ItemElement*, int64_t) { NotBuilt("the use of items"); }
void ShortCutManager::ItemConsume(int64_t, int32_t) { NotBuilt("the use of items"); }
std::pair<bool, bool> ShortCutManager::GetIsEquipTacticalItem(int32_t) const {
  return NotBuilt("shortcuts"), std::pair(false, false);
}
std::pair<bool, bool> ShortCutManager::GetIsEquipTacticalItem(const ItemElement*) const {
  return NotBuilt("shortcuts"), std::pair(false, false);
}
void ShortCutManager::isPvpWatching(bool value) { watching = value; }
void TacticalItemCastManager::CancelCast() { NotBuilt("the use of items"); }
void TacticalItemCastManager::Update() {}
