/*
 * Watches over the connection with pings and leads the player back when it is lost. One ping is
 * under way at a time: SendPing() notes when it left, the answer turns that into m_pingMs, and a
 * wait beyond pingTimeout() counts as a loss even while the socket seems open. OnUpdate() asks the
 * isLost... methods every frame; which one applies depends on isLogined, isLoginWorking and
 * reloginState. A loss leads through TellConnectionLost() to a message box, and from there to a
 * new login or to the title.
 */
#include "core/CommonApiBase.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Network.h"
#include "field/SceneManager.h"
#include "net/LoginSequence.h"
#include "ui/framework/UIManager.h"

namespace {

// Both are in seconds, like frameClock.realTime, while pingWait() and pingTimeout() count
// milliseconds.
constexpr double sendPingInterval = 10;
constexpr double longestLossInLogin = 5;

}  // namespace

void NetManager::StartPingInterval() { pingSendNextTime = frameClock.realTime + sendPingInterval; }

// True while an answer is awaited, however long that takes, so a second ping can't overwrite
// pingSentTime and hide a silent server.
bool NetManager::isWaitSendPingInterval() const { return pingSentTime || frameClock.realTime < pingSendNextTime; }

void NetManager::SendPing() {
  if (isWaitSendPingInterval()) return;
  pingSentTime = frameClock.realTime;
  StartPingInterval();
  SendPacket(PingRequestPacket());
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PING(const PingResponsePacket&) {
  if (!pingSentTime) return;
  // The wait must be read before the reset, after which pingWait() gives 0.
  m_pingMs = pingWait();
  pingSentTime.reset();
  onPingUpdated(m_pingMs);
}

int64_t NetManager::pingWait() const {
  // 0 means that no ping is under way. A ping sent at 20.00 and looked at at 20.25 gives 250.
  return pingSentTime ? std::llround((frameClock.realTime - *pingSentTime) * 1000) : 0;
}

int64_t NetManager::pingTimeout() {
  static int64_t known = 0;
  // A value below 1 isn't kept, so the table is asked again at the next call; a positive one stays
  // for the rest of the run.
  if (known < 1) known = gr().constData.GetValue<int64_t>("PingTimeout", 10000);
  return known;
}

/// Back from the background: a link that has been silent for too long, or has no network left, is dropped at once.
void NetManager::Resume() {
  if (!isLogin()) return;
  if (pingWait() > pingTimeout() || ReachabilityOf(hostAndPort.host) == Reachability::NotReachable) {
    // Only the socket is closed and socketWapper stays set. isLogin() thus still holds, which
    // isLostConnectionInField() needs to start the way back.
    socketWapper->CloseSocket();
  } else {
    // The next ping is due at once instead of after the rest of the interval, unless one is still
    // unanswered.
    pingSendNextTime = frameClock.realTime;
  }
}

bool NetManager::isLostConnectionInField() const {
  // Without the test for Observe, a loss would be reported again in every frame while the player
  // reads the message.
  if (!isLogin() || isLoginWorking || reloginState != ReloginState::Observe) return false;
  return linkIsLost() || pingWait() > pingTimeout();
}

bool NetManager::isLostConnectionInLoginWorking() {
  // Any frame with a working link starts the count anew, so only an unbroken loss adds up. As the
  // method keeps this time itself, it has to be asked regularly.
  if (!isLoginWorking || !socketWapper || !(linkIsLost() || pingWait() > pingTimeout())) {
    connectionLostTime.reset();
    return false;
  }
  if (!connectionLostTime) connectionLostTime = frameClock.realTime;
  // A loss first seen at 100 s is reported from the first frame after 105 s.
  return frameClock.realTime - *connectionLostTime > longestLossInLogin;
}

bool NetManager::isLostAtTitle() const {
  return socketWapper && !isLogined && !isLoginWorking && reloginState == ReloginState::Observe && linkIsLost();
}

// --- the way back

void NetManager::StartReloginWithConfirmation() {
  // From here on isLogin() is false, so SendPing() and the checks for a field no longer treat the
  // session as running.
  isLogined = false;
  SceneManager::invalidGamePlay(true);
  if (socketWapper) socketWapper->CloseSocket();
  UIManager::AllDeleteUIObject(true);
  // Those who are sent away again and again are not asked a third time.
  double thirdLatest = reloginLastTimes[0];
  // With logins begun again at 100, 110 and 120 s, a loss at 125 s is too often (25 s since the
  // first), one at 131 s is not. 0 stands for no earlier login and never counts.
  bool tooOften = thirdLatest > 0 && frameClock.realTime - thirdLatest < 30;
  using Reason = ForceDisconnectEventPacket::ForceLogoutType;
  bool newDay = forceLogoutType == Reason::ResetLoginBonus;
  // A new day goes before the other reasons: it leads to a new login even after several in a short
  // time.
  bool backToTitle = !newDay && (forceLogoutType == Reason::DuplicateLogin || tooOften);
  TellConnectionLost(newDay ? "SystemUI8_3" : backToTitle ? "SystemUI8_2" : "SystemUI8", backToTitle);
}

void NetManager::StartConnectionLost() {
  // This must come before TellConnectionLost(), whose dialog runs as a task of this component and
  // would be stopped with the others.
  StopTasks();
  ClearAsycnOrderProcess();
  isLoginWorking = isLoginProgress = false;
  TellConnectionLost("SystemUI8_2", true);
}

void NetManager::TellConnectionLost(const char* message, bool backToTitle) {
  connectionLostTime.reset();
  // Set before the task starts, so that the checks of the next frame already find the loss taken
  // care of.
  reloginState = ReloginState::WaitInput;
  DestroyLoadingWindowNow();
  // The task keeps the bare pointer, so the text must outlive the dialog; the callers pass
  // literals.
  StartTask([this, message, backToTitle]() -> Task {
    co_await CommonApiBase::MessageBoxTask("", Say(message));
    reloginState = ReloginState::Relogining;
    const FieldElement* field = gr().fieldData.Find(fieldNo);
    // A field that isn't in the table counts as one without a fight. In a PvP field both arguments
    // of ReloginStart() are false, elsewhere both are true.
    bool inFight = field && field->field_rule == FieldVsRule::PvP;
    backToTitle ? LogoutStart() : ReloginStart(!inFight, !inFight);
  });
}

TaskHandle<void> NetManager::ReloginStart(bool in_isLogin, bool isAvaUpdate) {
  // Drops the oldest time and appends the present one: {0, 100, 110} becomes {100, 110, 120} at
  // 120 s.
  reloginLastTimes = {reloginLastTimes[1], reloginLastTimes[2], frameClock.realTime};
  // Clears the old packets and the open ping too, so that nothing of the lost connection reaches
  // the new login.
  CloseSocket();
  return StartLogin({.net = *this,
                     .isLogin = in_isLogin,
                     .requestChannel = channelNo,
                     .isAvaUpdate = isAvaUpdate,
                     .isCheckAppVersion = true});
}
