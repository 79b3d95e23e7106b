/*
 * Plays a randomly picked motion now and then and queues the default clip after it. The start hook
 * gathers the candidate names once; the fixed update then waits for a stored time before each
 * pick.
 */
#include "field/NpcRandomAction.h"

#include "core/Collections.h"
#include "engine/Animation.h"

static double NextAction() { return frameClock.realTime + 5 + Random::Value() * 10; }

Task NpcRandomAction::OnStarted() {
  m_nextActionTime = NextAction();
  auto* animation = object().Get<Animation>();
  if (!animation) return {};
  for (auto& state : animation->states()) {
    bool isUsual = state->clip == animation->clip || std::ranges::count(excludeMotionNames, state->name);
    if (!isUsual) m_actionMotionNames.push_back(state->name);
  }
  return {};
}

void NpcRandomAction::OnFixedUpdate() {
  auto* animation = object().Get<Animation>();
  if (!animation || m_actionMotionNames.empty() || frameClock.realTime <= m_nextActionTime) return;
  const std::string& name = OneOf(m_actionMotionNames);
  animation->CrossFade(name);
  if (animation->clip) animation->CrossFadeQueued(animation->clip->name);
  auto* state = animation->Find(name);
  // Adding the motion's length starts the wait at its end: a random value of 0.5 and a length of 3
  // give 13 seconds.
  m_nextActionTime = NextAction() + (state ? state->length() : 0);
}
