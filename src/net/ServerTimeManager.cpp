/*
 * Estimates the server's clock from its last answer plus the time the frame clock has counted
 * since. Until the first answer it runs on the device's local time.
 */
#include "net/ServerTimeManager.h"

#include "api/CommonApi.h"
#include "api/OwnCharacter.h"

namespace {

ServerTimeManager::Moment DeviceTime() {
  auto now = std::chrono::system_clock::now();
  std::time_t seconds = std::chrono::system_clock::to_time_t(now);
  std::tm local{};
  localtime_r(&seconds, &local);
  // Adding the zone's offset gives wall-clock time: at UTC+9 that is 32400 seconds more.
  return ServerTimeManager::Moment(std::chrono::seconds(seconds + local.tm_gmtoff));
}

}  // namespace

ServerTimeManager::ServerTimeManager() : serverTime(DeviceTime()), serverTimeTaken(frameClock.realTime) {}

ServerTimeManager::Moment ServerTimeManager::EmulationMoment() const {
  return serverTime + std::chrono::milliseconds(std::llround((frameClock.realTime - serverTimeTaken) * 1000));
}

void ServerTimeManager::OnUpdate() {
  if (isReqest() || !IsOnline()) return;
  intervalTimer += frameClock.realDelta;
  if (intervalTimer > GET_SEVERTIME_INTERVAL) UpdateSeverTimeChace();
}

TaskHandle<void> ServerTimeManager::UpdateSeverTimeChace() {
  // Callers that come while a question is running share its handle.
  if (!isReqest()) request = StartTask(Ask());
  return request;
}

Task ServerTimeManager::Ask() {
  double sent = frameClock.realTime;
  auto answer = co_await CommonApi::GetServerTime();
  // Reset before the check, so a failed question also waits a full interval before OnUpdate asks
  // again.
  intervalTimer = 0;
  if (!answer) co_return;
  serverTime = *answer;
  serverTimeTaken = (sent + frameClock.realTime) / 2;  // the server looked at its clock half way
}

void ServerTimeManager::Reset() {
  request.Stop();
  intervalTimer = 0;
}
