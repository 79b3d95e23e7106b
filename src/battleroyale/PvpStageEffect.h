#pragma once
#include "types/RoomType.h"

namespace engine {
class Animation;
}

enum class PvpTimetableId : int32_t { None, Waiting, Playing, Exiting };

/// Decoration of a stage that follows the room's clock.
class PvpStageEffect : public Component {
 public:
  virtual void UpdatePvState(PvController::PvState pvState, int32_t remainingTimeSeconds) = 0;
};

/// Does what its timetables say. Their entries come with the moments of the count-down from which on they hold, the
/// highest first.
template <class T>
class PvpTimetableEffect : public PvpStageEffect {
 public:
  std::vector<T> waitingTimetable, playingTimetable, exitingTimetable;
  void UpdatePvState(PvController::PvState pvState, int32_t remainingTimeSeconds) override;
  /// As it was before any entry.
  virtual void ChangeDefault() = 0;
  virtual void ChangeEntry(const T& entry, int32_t remainingTimeSeconds) = 0;
  void Widgets(Template& t) override;

 private:
  const std::vector<T>& TableOf(PvpTimetableId id) const;
  void ChangeTimetable(PvpTimetableId id, int32_t remaining);
  PvpTimetableId currentTimetableId = PvpTimetableId::None;
  int32_t currentIndex = -1;
};

struct PvpAnimationEntry {
  int32_t startTimeSeconds = 0;
  std::string animationClipName;  ///< empty: stop
  float fadeLengthSeconds = 0;
  bool syncStartTime = false;  ///< who comes late sees it where it is by then
};

class PvpAnimationController : public PvpTimetableEffect<PvpAnimationEntry> {
 public:
  using TimetableEntry = PvpAnimationEntry;
  void ChangeDefault() override;
  void ChangeEntry(const TimetableEntry& entry, int32_t remainingTimeSeconds) override;

 private:
  engine::Animation* animationComponent();
  std::optional<std::string> currentClipName;  // none while it is as it was
};

struct PvpParticleEntry {
  enum class Action : int32_t { Play, Pause, Stop, StopAndClear };
  int32_t startTimeSeconds = 0;
  Action action = Action::Play;
};

class PvpParticleController : public PvpTimetableEffect<PvpParticleEntry> {
 public:
  using TimetableEntry = PvpParticleEntry;
  using ParticleAction = PvpParticleEntry::Action;
  void ChangeDefault() override;
  void ChangeEntry(const TimetableEntry& entry, int32_t remainingTimeSeconds) override;
};

/// Shows a designer how a scene looks during a match.
class PvpAnimationControllerDebugDriver : public Component {
 public:
  bool isPlaying = false;
  PvpTimetableId currentTimetable = PvpTimetableId::None;
  float currentTime = 0;
  int32_t waitingTime = 1800, playingTime = 180, exitingTime = 0;
  void OnEnabled() override;
  void OnDisabled() override { stageEffects.clear(); }
  void OnUpdate() override;

 private:
  void Advance();
  std::vector<Ref<PvpStageEffect>> stageEffects;
  PvpTimetableId lastTimetable = PvpTimetableId::None;
  int32_t lastTime = 0;
};
