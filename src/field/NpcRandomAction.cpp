#include "field/NpcRandomAction.h"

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
  auto choice = static_cast<size_t>(Random::Range(0, static_cast<int32_t>(m_actionMotionNames.size())));
  const std::string& name = m_actionMotionNames[choice];
  animation->CrossFade(name);
  if (animation->clip) animation->CrossFadeQueued(animation->clip->name);
  auto* state = animation->Find(name);
  m_nextActionTime = NextAction() + (state ? state->length() : 0);
}
