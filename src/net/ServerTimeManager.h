#pragma once
#include "types/DateTime.h"

/// The server's clock: asked for every 50 seconds while the player is logged in, counted on in between.
class ServerTimeManager : public Component {
 public:
  using Moment = std::chrono::local_time<std::chrono::milliseconds>;
  static constexpr double GET_SEVERTIME_INTERVAL = 50;

  ServerTimeManager();
  void OnUpdate() override;

  DateTime EmulationTime() const { return std::chrono::floor<std::chrono::seconds>(EmulationMoment()); }
  Moment EmulationMoment() const;
  /// What the server said last.
  Moment SeverTime() const { return serverTime; }
  DateTime SeverTimeInSeconds() const { return std::chrono::floor<std::chrono::seconds>(serverTime); }

  /// Asks now; while a question is on its way, it only waits for that one.
  TaskHandle<void> UpdateSeverTimeChace();
  void Reset();
  bool isReqest() const { return !request.ended(); }

 private:
  Task Ask();
  Moment serverTime;
  double serverTimeTaken = 0;  // on the frame's clock
  double intervalTimer = 0;
  TaskHandle<void> request;
};
