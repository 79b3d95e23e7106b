/*
 * Runs tutorial steps as a tree in which the composite states pass each call on to their children.
 * A sequence passes most calls to its current step, a parallel state to all its children, a
 * conditional state to the child it made on demand. Start, update and finish calls travel down,
 * and a parent reads a child's finished flag to decide when to move on. Extra requests and packets
 * travel up, at most one for each call.
 */
#include "tutorial/TutorialState.h"

#include "core/CommonUtilBase.h"

// --- one after the other

void SequentialState::OnStart() {
  if (step()) step()->OnStart();
}

void SequentialState::OnUpdate() {
  // Several steps can pass in one frame: with an action before a wait, a single update ends the
  // action, starts the wait, updates it and returns there.
  while (!isFinish() && step()) {
    step()->OnUpdate();
    if (!step()->isFinish()) return;
    step()->OnFinish();
    if (isFinish()) return;  // a step may end it all
    // The index stays on the last step, so step() still finds it and packets still reach it after
    // the end.
    if (index + 1 >= coStates.size()) return isFinish(true);
    ++index;
    step()->OnStart();
  }
}

void SequentialState::OnFinally() {
  // Steps that already had OnFinish get this too, so a step's cleanup has to bear both calls.
  for (auto& state : coStates) state->OnFinally();
}
void SequentialState::OnSendPacket(const AnyRequest& request) {
  if (step()) step()->OnSendPacket(request);
}
void SequentialState::OnReceivePacket(int32_t packetType, const PacketPtr& packet) {
  if (step()) step()->OnReceivePacket(packetType, packet);
}
AnyRequest SequentialState::ExtraSendPacket() { return step() ? step()->ExtraSendPacket() : AnyRequest(); }
TutorialPacket SequentialState::ExtraReceivePacket() {
  return step() ? step()->ExtraReceivePacket() : TutorialPacket();
}

// --- at the same time

namespace {

AnyRequest FirstToSend(const TutorialSteps& states) {
  for (auto& state : states) {
    // Later states aren't asked once one has answered, so the order of the list is the priority.
    if (AnyRequest request = state->ExtraSendPacket()) return request;
  }
  return {};
}

TutorialPacket FirstToReceive(const TutorialSteps& states) {
  for (auto& state : states) {
    TutorialPacket packet = state->ExtraReceivePacket();
    // Asking can take a packet out of a state's queue, so it must be returned at once or it would
    // be lost.
    if (packet.type > 0) return packet;
  }
  return {};
}

}  // namespace

bool ParallelState::isFinish() const {
  // Worked out from the children, not from the stored flag, so setting that flag changes nothing
  // here. An empty list counts as finished.
  return std::ranges::all_of(coStates, [](auto& state) { return state->isFinish(); });
}
void ParallelState::OnStart() {
  for (auto& state : coStates) state->OnStart();
}
void ParallelState::OnUpdate() {
  // Children that have finished are still updated until the slowest one is done.
  for (auto& state : coStates) state->OnUpdate();
}
void ParallelState::OnFinish() {
  for (auto& state : coStates) state->OnFinish();
}
void ParallelState::OnFinally() {
  for (auto& state : coStates) state->OnFinally();
}
void ParallelState::OnSendPacket(const AnyRequest& request) {
  for (auto& state : coStates) state->OnSendPacket(request);
}
void ParallelState::OnReceivePacket(int32_t packetType, const PacketPtr& packet) {
  for (auto& state : coStates) state->OnReceivePacket(packetType, packet);
}
AnyRequest ParallelState::ExtraSendPacket() { return FirstToSend(coStates); }
TutorialPacket ParallelState::ExtraReceivePacket() { return FirstToReceive(coStates); }

// --- with a condition

void IfState::Begin() {
  doState = condition() ? createState() : nullptr;
  // Without a child the state is finished at once; with one, the flag is cleared even if the child
  // ended in its OnStart, which the next update notices.
  isFinish(!doState);
  if (doState) doState->OnStart();
}
void IfState::OnStart() { Begin(); }
void IfState::OnUpdate() {
  if (!doState) return;
  doState->OnUpdate();
  isFinish(doState->isFinish());
}
void IfState::OnFinish() {
  if (doState) doState->OnFinish();
}
void IfState::OnFinally() {
  if (doState) doState->OnFinally();
}

// A finished child is replaced one update later, so a body that ends at once takes a frame for
// each round instead of looping within one. When the condition fails, Begin leaves no child and
// sets the finished flag.
void WhileState::OnUpdate() {
  if (isFinish() || !doState) return;
  if (!doState->isFinish()) return doState->OnUpdate();
  doState->OnFinish();
  doState->OnFinally();
  Begin();
}

// --- single ones

void ActionState::OnStart() {
  if (startFunc) startFunc();
  isFinish(true);
}

void WaitState::OnStart() {
  if (startFunc) startFunc();
  startTime = frameClock.gameTime;
}
// Started at 10 with a wait of 3, it ends in the first update at 13 or later, and stays ended.
void WaitState::OnUpdate() { isFinish(isFinish() || frameClock.gameTime >= startTime + waitTime); }

// isFinish asks this handle; before the start there is none and the state counts as unfinished.
void WaitTaskState::OnStart() { task = CommonUtilBase::StartTask(startFunc()); }

void ObjectState::OnStart() {
  created = createFunc();
  isFinish(true);
}
void ObjectState::Remove() {
  if (created) Destroy(created.get());
}
void ObjectLifeTimeState::OnStart() {
  ObjectState::OnStart();
  // The base has just marked the state as finished; this takes it back unless no object was made.
  isFinish(!created);
}

TutorialPacket PacketState::ExtraReceivePacket() {
  if (extraReceivePacketQueue.empty()) return {};
  TutorialPacket packet = extraReceivePacketQueue.front();
  extraReceivePacketQueue.pop_front();
  return packet;
}

// --- lessons

void TutorialChapterState::OnStart() {
  // The steps must be in place before the base starts the first of them.
  index = 0;
  coStates = CreateState();
  SequentialState::OnStart();
}

void TutorialChapterState::Reset() {
  // Has to run before the list is cleared, or the steps would never get their cleanup.
  OnFinally();
  coStates.clear();
  index = 0;
  isFinish(false);
}

void TutorialGlobalState::OnUpdate() {
  // Get() may append to the list during the call, which would invalidate a range loop's iterators.
  // The size is read again each time, so a newcomer is updated in the same pass.
  for (size_t i = 0; i < infos.size(); ++i) infos[i]->OnUpdate();  // one may call for another
}
void TutorialGlobalState::OnFinally() {
  // The list is emptied first, so a state that calls Get() while ending can't disturb the loop.
  for (auto& state : std::exchange(infos, {})) state->OnFinally();
}
void TutorialGlobalState::OnSendPacket(const AnyRequest& request) {
  for (size_t i = 0; i < infos.size(); ++i) infos[i]->OnSendPacket(request);
}
void TutorialGlobalState::OnReceivePacket(int32_t packetType, const PacketPtr& packet) {
  for (size_t i = 0; i < infos.size(); ++i) infos[i]->OnReceivePacket(packetType, packet);
}
AnyRequest TutorialGlobalState::ExtraSendPacket() { return FirstToSend(infos); }
TutorialPacket TutorialGlobalState::ExtraReceivePacket() { return FirstToReceive(infos); }
