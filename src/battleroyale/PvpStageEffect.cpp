#include "battleroyale/PvpStageEffect.h"

#include "core/CommonUtilBase.h"
#include "engine/Animation.h"
#include "engine/Particles.h"

using PvState = PvController::PvState;

namespace {

PvpTimetableId TimetableOf(PvState state) {
  if (state == PvState::Create || state == PvState::Waiting || state == PvState::Stundby)
    return PvpTimetableId::Waiting;
  if (state == PvState::Playing) return PvpTimetableId::Playing;
  bool isOver = state == PvState::Finish || state == PvState::Result || state == PvState::Exit;
  return isOver ? PvpTimetableId::Exiting : PvpTimetableId::None;
}

}  // namespace

// --- timetables

template <class T>
const std::vector<T>& PvpTimetableEffect<T>::TableOf(PvpTimetableId id) const {
  static const std::vector<T> none;
  return id == PvpTimetableId::Waiting   ? waitingTimetable
         : id == PvpTimetableId::Playing ? playingTimetable
         : id == PvpTimetableId::Exiting ? exitingTimetable
                                         : none;
}

template <class T>
void PvpTimetableEffect<T>::UpdatePvState(PvState pvState, int32_t remaining) {
  PvpTimetableId id = TimetableOf(pvState);
  if (id != currentTimetableId) return ChangeTimetable(id, remaining);
  auto& entries = TableOf(id);
  int32_t reached = currentIndex;
  while (reached + 1 < static_cast<int32_t>(entries.size()) &&
         entries[static_cast<size_t>(reached) + 1].startTimeSeconds >= remaining) {
    ++reached;
  }
  if (std::exchange(currentIndex, reached) != reached) ChangeEntry(entries[static_cast<size_t>(reached)], remaining);
}

/// Before its first entry holds what the tables before it have led to.
template <class T>
void PvpTimetableEffect<T>::ChangeTimetable(PvpTimetableId id, int32_t remaining) {
  currentTimetableId = id;
  auto& entries = TableOf(id);
  for (currentIndex = static_cast<int32_t>(entries.size()) - 1; currentIndex >= 0; --currentIndex) {
    auto& entry = entries[static_cast<size_t>(currentIndex)];
    if (entry.startTimeSeconds >= remaining) return ChangeEntry(entry, remaining);
  }
  for (int32_t earlier = static_cast<int32_t>(id) - 1; earlier > 0; --earlier) {
    auto& before = TableOf(static_cast<PvpTimetableId>(earlier));
    if (!before.empty()) return ChangeEntry(before.back(), 0);
  }
  ChangeDefault();
}

template <class T>
void PvpTimetableEffect<T>::Widgets(Template& t) {
  t.value(waitingTimetable, "waitingTimetable");
  t.value(playingTimetable, "playingTimetable");
  t.value(exitingTimetable, "exitingTimetable");
}

template class PvpTimetableEffect<PvpAnimationEntry>;
template class PvpTimetableEffect<PvpParticleEntry>;

// --- what follows them

Animation* PvpAnimationController::animationComponent() { return object().Get<Animation>(); }

void PvpAnimationController::ChangeEntry(const TimetableEntry& entry, int32_t remaining) {
  currentClipName = entry.animationClipName;
  Animation* animation = animationComponent();
  if (!animation) return;
  if (entry.animationClipName.empty()) return animation->Stop();
  auto late = static_cast<float>(entry.startTimeSeconds - remaining);
  if (entry.fadeLengthSeconds > late) {
    animation->CrossFade(entry.animationClipName, entry.fadeLengthSeconds - late);
  } else {
    animation->Play(entry.animationClipName);
  }
  auto* clip = animation->Find(entry.animationClipName);
  if (entry.syncStartTime && clip) clip->time = late;
}

void PvpAnimationController::ChangeDefault() {
  Animation* animation = animationComponent();
  if (!std::exchange(currentClipName, std::nullopt) || !animation) return;
  animation->Stop();
  if (animation->clip && animation->playAutomatically) animation->Play();
}

void PvpParticleController::ChangeEntry(const TimetableEntry& entry, int32_t) {
  auto* particles = object().Get<ParticleSystem>();
  if (!particles) return;
  if (entry.action == ParticleAction::Play) return particles->Play();
  if (entry.action == ParticleAction::Pause) return particles->Pause();
  particles->Stop();
  if (entry.action == ParticleAction::StopAndClear) particles->Clear();
}

void PvpParticleController::ChangeDefault() {
  auto* particles = object().Get<ParticleSystem>();
  bool plays = particles && particles->playOnAwake;
  ChangeEntry({0, plays ? ParticleAction::Play : ParticleAction::StopAndClear}, 0);
}

// --- the preview

void PvpAnimationControllerDebugDriver::OnEnabled() {
  for (auto* effect : CommonUtilBase::FindSceneComponents<PvpStageEffect>()) stageEffects.emplace_back(effect);
}

void PvpAnimationControllerDebugDriver::Advance() {
  currentTime -= frameClock.gameDelta;
  if (std::isfinite(currentTime) && currentTime >= 1) return;
  if (currentTimetable == PvpTimetableId::Exiting) return;
  int32_t times[] = {waitingTime, playingTime, exitingTime};
  currentTime = static_cast<float>(times[static_cast<size_t>(currentTimetable)]);
  currentTimetable = static_cast<PvpTimetableId>(static_cast<int32_t>(currentTimetable) + 1);
}

void PvpAnimationControllerDebugDriver::OnUpdate() {
  if (isPlaying) Advance();
  int32_t time = std::isfinite(currentTime) ? static_cast<int32_t>(currentTime) : INT32_MIN;
  if (currentTimetable == lastTimetable && time == lastTime) return;
  constexpr PvState states[] = {PvState::Non, PvState::Waiting, PvState::Playing, PvState::Finish};
  bool isRewound = currentTimetable != lastTimetable || time > lastTime;
  for (auto& effect : stageEffects) {
    if (effect && isRewound) effect->UpdatePvState(PvState::Non, time);
    if (effect) effect->UpdatePvState(states[static_cast<size_t>(currentTimetable)], time);
  }
  lastTimetable = currentTimetable, lastTime = time;
}
