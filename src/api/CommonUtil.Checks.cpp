#include "api/CommonUtil.h"

Task CommonUtil::CheckEmergencyStop(Function<Task()>) { return NotBuilt("the emergency stop"), Task(); }
TaskOf<bool> CommonUtil::CheckMentenans() { return NotBuilt("asking the web API about maintenance"), TaskOf<bool>(); }
Task CommonUtil::CheckForceVersionUp() { return NotBuilt("forced updates"), Task(); }
bool CommonUtil::isFirstLogin() { return NotBuilt("the first start"), false; }
void CommonUtil::isFirstLogin(bool) { NotBuilt("the first start"); }
TaskOf<bool> CommonUtil::CheckKestroSettingTask(bool) { return NotBuilt("new master data"), TaskOf<bool>(); }
void CommonUtil::CleanCache() { NotBuilt("forgetting downloads"); }
Task CommonUtil::AppQuitAfterCacheDelete() { return NotBuilt("forgetting downloads"), Task(); }
TaskHandle<void> CommonUtil::ApplicationQuitByDataUpdate() { return NotBuilt("new master data"), TaskHandle<void>(); }
Task CommonUtil::ShowErrorDialogAndQuit(std::string, std::string) { return NotBuilt("the end after an error"), Task(); }
Task CommonUtil::ApplicationCloseDialog() { return NotBuilt("the end of the client"), Task(); }
