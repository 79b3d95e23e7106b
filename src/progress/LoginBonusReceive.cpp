#include "progress/LoginBonusReceive.h"

#include "api/Account.h"
#include "api/OwnCharacter.h"
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "core/CommonUtilBase.h"
#include "data/tables/FieldData.h"
#include "field/SceneManager.h"
#include "net/NetManager.h"
#include "net/ServerTimeManager.h"
#include "progress/LoginBonusController.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIManager.h"

namespace {
bool AtHome() {
  auto* field = SceneManager::currentField();
  return field && field->isHomeOrLobby();
}
}  // namespace

DateTime LoginBonusReceive::ResetTimeAfter(DateTime checked) {
  DateTime reset =
      std::chrono::floor<std::chrono::days>(checked) + std::chrono::hours(GameConstants::LoginBonusResetHour());
  return checked < reset ? reset : reset + std::chrono::days(1);
}

TaskHandle<void> LoginBonusReceive::StartLoginBonusRequest(bool isTitleLogin) {
  return CommonUtilBase::StartTask([this, isTitleLogin] { return Request(isTitleLogin); });
}
TaskHandle<void> LoginBonusReceive::StartLoginBonusDisp() {
  return CommonUtilBase::StartTask([this] { return Display(); });
}

Task LoginBonusReceive::Request(bool isTitleLogin) {
  if (!AtHome() || TutorialManager::isInTutorialMap() || (!isTitleLogin && answer)) co_return;
  resetTime.reset();
  auto received = co_await CommonApi::LoginBonusCheck();
  if (!received) co_return;
  answer = received;
  disped = false;
  if (answer->checked_adjusted_time != DateTime()) resetTime = ResetTimeAfter(answer->checked_adjusted_time);
}

Task LoginBonusReceive::Display() {
  if (disped || !isExistAnyBonus()) co_return;
  bool mainUI = UIManager::MainUIVisible();
  UIManager::MainUIVisible(false);
  Ref<LoginBonusController> window = LoginBonusController::Create(answer, true);
  MainMenuExec::Open(window.get());
  co_await Gone(window);
  if (!IsOnline()) co_return;  // the title stands alone
  CommonApi::GetCharaMoneyStart();
  CommonUtilBase::StartTask([]() -> Task { co_await GameSystem::inst->gemManager->Update(); });
  if (UIManager::MainUIVisible() != mainUI) UIManager::MainUIVisible(mainUI);
  disped = true;
}

void LoginBonusReceive::Update() {
  if (!resetTime || !IsSettled() || !AtHome()) return;
  if (SceneManager::serverTimeManager->EmulationTime() < *resetTime) return;
  ClearLoginBonusInfo();
  auto& net = *NetManager::inst;
  net.forceLogoutType = ForceDisconnectEventPacket::ForceLogoutType(-1);
  net.StartReloginWithConfirmation();
}
