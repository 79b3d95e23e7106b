#include "net/NetManager.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"

namespace {

constexpr double sendPingInterval = 10;
constexpr double longestLossInLogin = 5;

}  // namespace

void NetManager::StartPingInterval() { pingSendNextTime = frameClock.realTime + sendPingInterval; }

bool NetManager::isWaitSendPingInterval() const { return pingSentTime || frameClock.realTime < pingSendNextTime; }

void NetManager::SendPing() {
  if (isWaitSendPingInterval()) return;
  pingSentTime = frameClock.realTime;
  StartPingInterval();
  SendPacket(PingRequestPacket());
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_PING(const PingResponsePacket&) {
  if (!pingSentTime) return;
  m_pingMs = pingWait();
  pingSentTime.reset();
  onPingUpdated(m_pingMs);
}

int64_t NetManager::pingWait() const {
  return pingSentTime ? std::llround((frameClock.realTime - *pingSentTime) * 1000) : 0;
}

int64_t NetManager::pingTimeout() {
  static int64_t known = 0;
  if (known < 1) known = gr().constData.GetValue<int64_t>("PingTimeout", 10000);
  return known;
}

/// Back from the background: a link that has been silent for too long is dropped at once.
void NetManager::Resume() {
  if (!isLogin()) return;
  if (pingWait() > pingTimeout()) {
    socketWapper->CloseSocket();
  } else {
    pingSendNextTime = frameClock.realTime;
  }
}

bool NetManager::isLostConnectionInField() const {
  if (!isLogin() || isLoginWorking || reloginState != ReloginState::Observe) return false;
  return linkIsLost() || pingWait() > pingTimeout();
}

bool NetManager::isLostConnectionInLoginWorking() {
  if (!isLoginWorking || !socketWapper || !linkIsLost()) return false;
  if (!connectionLostTime) connectionLostTime = frameClock.realTime;
  return frameClock.realTime - *connectionLostTime > longestLossInLogin;
}

bool NetManager::isLostAtTitle() const {
  return socketWapper && !isLogined && !isLoginWorking && reloginState == ReloginState::Observe && linkIsLost();
}

void NetManager::StartReloginWithConfirmation() { NotBuilt("the dialog after a lost link"); }
void NetManager::StartConnectionLost() { NotBuilt("the way back to the title after a link lost during a login"); }
TaskHandle<void> NetManager::ReloginStart(bool, bool) { return NotBuilt("logging in again"), TaskHandle<void>(); }
