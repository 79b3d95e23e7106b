/*
 * Runs coroutines as tasks owned by a component. Begin links a task to its owner and runs it to
 * its first wait; a Wait joins a shared list, Step resumes the tasks whose waits in that list are
 * over, and End destroys the coroutine and moves whoever waited for it to `ready`, which RunReady
 * works off.
 */
#include "engine/Task.h"

namespace engine {

void TaskRun::Begin(Component* newOwner, std::coroutine_handle<> coroutine, Function<void()> keep) {
  root = coroutine;
  closure = std::move(keep);
  Hold();  // until the end
  if (!newOwner->object().active()) {
    LogError("a task was started on {}, which is inactive", newOwner->object().name());
    stopping = true;
    return End();
  }
  owner = newOwner;
  after = owner->tasks;
  if (after) after->before = this;
  owner->tasks = this;
  Resume(coroutine);
}

void TaskRun::Resume(std::coroutine_handle<> coroutine) {
  running = true;
  coroutine.resume();
  running = false;
  if (stopping || root.done()) End();
}

void TaskRun::Stop() {
  if (ended() || stopping) return;
  stopping = true;
  // A running coroutine can't be destroyed; when a task stops itself, Resume ends it once it
  // suspends.
  if (!running) End();
}

void TaskRun::End() {
  if (owner) {
    (before ? before->after : owner->tasks) = after;
    if (after) after->before = before;
    owner = nullptr;
  }
  // The result is lost with the coroutine, so it is taken first; the closure goes after both, as
  // the body may still use it.
  if (root.done()) TakeResult();
  std::exchange(root, nullptr).destroy();
  closure = {};
  for (Wait* wait : std::exchange(waiting, {})) {
    if (wait) wait->Join(Wait::ready);
  }
  Release();
}

bool Wait::Begin(TaskRun* task, std::coroutine_handle<> waiter) {
  if (task->stopped()) return true;  // the task ends here
  // False lets the coroutine go on at once, without a place in a list; true leaves it suspended.
  if (TestedAtOnce() && Over()) return false;
  run = task;
  coroutine = waiter;
  since = frameClock.frame;
  Join(ListToJoin());
  return true;
}

void Wait::Join(List& newList) {
  list = &newList;
  place = newList.size();
  newList.push_back(this);
}

void Wait::Step(List& waits) {
  // Waits that begin during the round stand behind `count`; those that end leave a gap, closed at the end.
  for (size_t i = 0, count = waits.size(); i < count; ++i) {
    Wait* wait = waits[i];
    if (!wait || (wait->since == frameClock.frame && &waits == &frameWaits)) continue;
    try {
      if (!wait->Over()) continue;
    } catch (...) {
      detail::LogLostError(std::current_exception());
      wait->run->Stop();
      continue;
    }
    wait->list = nullptr;
    // Cleared before Resume, which may end the wait or add to `waits`; hence also the index
    // instead of an iterator.
    waits[i] = nullptr;
    wait->run->Resume(wait->coroutine);
  }
  RunReady();
  size_t kept = 0;
  for (Wait* wait : waits) {
    if (!wait) continue;
    wait->place = kept;
    waits[kept++] = wait;
  }
  waits.resize(kept);
}

void Wait::RunReady() {
  // The size is asked anew, so those that become ready meanwhile still run in this round.
  for (size_t i = 0; i < ready.size(); ++i) {
    Wait* wait = std::exchange(ready[i], nullptr);
    if (!wait) continue;
    wait->list = nullptr;
    wait->run->Resume(wait->coroutine);
  }
  ready.clear();
}

std::vector<Wait*>& WaitsForEnd(TaskRun& run) { return run.waiting; }

void detail::LogLostError(std::exception_ptr error) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& e) {
    LogError("a step or task failed: {}", e.what());
  } catch (...) {
    LogError("a step or task failed");
  }
}

}  // namespace engine
