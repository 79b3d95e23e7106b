#pragma once
#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Clock.h"
#include "engine/Function.h"
#include "engine/Ref.h"

namespace engine {

class Component;
class Wait;

/// One started task with everything it awaits. Its component owns it; handles may outlive it.
class TaskRun {
 public:
  bool ended() const { return !root; }
  bool stopped() const { return stopping; }
  /// A waiting task ends at its wait, and its locals are destroyed. A running one goes on to its next wait.
  void Stop();

  void Begin(Component* owner, std::coroutine_handle<> coroutine, Function<void()> keep);
  void Resume(std::coroutine_handle<> coroutine);
  void Hold() { ++uses; }
  void Release() {
    if (--uses == 0) delete this;
  }

 protected:
  TaskRun() = default;
  virtual ~TaskRun() = default;
  virtual void TakeResult() {}

 private:
  friend class Component;
  friend class Wait;
  friend std::vector<Wait*>& WaitsForEnd(TaskRun& run);
  void End();
  int uses = 1;
  bool running = false, stopping = false;
  std::coroutine_handle<> root;
  Component* owner = nullptr;
  TaskRun *before = nullptr, *after = nullptr;  // the owner's other tasks
  Function<void()> closure;                     // what a started lambda captured
  std::vector<Wait*> waiting;                   // who awaits the end
};

/// Something a task waits for; stands in the coroutine's frame and leaves its list when that frame is destroyed.
class Wait {
 public:
  Wait() = default;
  Wait(const Wait&) = delete;
  virtual ~Wait() {
    if (list) (*list)[place] = nullptr;
  }
  bool await_ready() const noexcept { return false; }
  template <class Promise>
  bool await_suspend(std::coroutine_handle<Promise> coroutine) {
    return Begin(coroutine.promise().run, coroutine);
  }
  void await_resume() const noexcept {}

  /// One round over the waits of this frame.
  static void StepFrame() { Step(frameWaits); }
  static void StepEndOfFrame() { Step(endOfFrameWaits); }

 protected:
  using List = std::vector<Wait*>;
  static inline List frameWaits, endOfFrameWaits, ready;

  virtual bool Over() = 0;
  virtual List& ListToJoin() { return frameWaits; }
  virtual bool TestedAtOnce() const { return true; }

 private:
  friend class TaskRun;
  bool Begin(TaskRun* task, std::coroutine_handle<> coroutine);
  void Join(List& newList);
  static void Step(List& waits);
  static void RunReady();
  TaskRun* run = nullptr;
  std::coroutine_handle<> coroutine;
  uint64_t since = 0;
  List* list = nullptr;
  size_t place = 0;
};

/// Until the next frame, never the one in which it began.
class NextFrame : public Wait {
  bool Over() override { return true; }
  bool TestedAtOnce() const override { return false; }
};
class EndOfFrame : public Wait {
  bool Over() override { return true; }
  bool TestedAtOnce() const override { return false; }
  List& ListToJoin() override { return endOfFrameWaits; }
};
/// Real time, whatever the game's time scale.
class Seconds : public Wait {
 public:
  explicit Seconds(double seconds) : end(frameClock.realTime + seconds) {}

 private:
  bool Over() override { return frameClock.realTime >= end; }
  double end;
};
class GameSeconds : public Wait {
 public:
  explicit GameSeconds(double seconds) : end(frameClock.gameTime + seconds) {}

 private:
  bool Over() override { return frameClock.gameTime >= end; }
  double end;
};
/// Tested at once, then once a frame.
class Until : public Wait {
 public:
  explicit Until(Function<bool()> test) : test(std::move(test)) {}

 private:
  bool Over() override { return test(); }
  Function<bool()> test;
};
/// As long as a dialog, a window, any object exists.
class Gone : public Wait {
 public:
  template <class T>
  explicit Gone(const Ref<T>& object) : life(object.get() ? Life(dynamic_cast<const Object*>(object.get())) : Life()) {}

 private:
  bool Over() override { return !life.alive(); }
  Life life;
};

template <class T>
class TaskOf;

namespace detail {

struct Promise {
  TaskRun* run = nullptr;
  std::coroutine_handle<> parent;
  std::exception_ptr error;

  struct Final {
    bool await_ready() noexcept { return false; }
    template <class P>
    std::coroutine_handle<> await_suspend(std::coroutine_handle<P> coroutine) noexcept {
      auto parent = coroutine.promise().parent;
      return parent ? parent : std::noop_coroutine();
    }
    void await_resume() noexcept {}
  };
  std::suspend_always initial_suspend() noexcept { return {}; }
  Final final_suspend() noexcept { return {}; }
  void unhandled_exception() { error = std::current_exception(); }
};

template <class T>
struct PromiseOf : Promise {
  std::optional<T> value;
  TaskOf<T> get_return_object();
  template <class U>
  void return_value(U&& result) {
    value.emplace(std::forward<U>(result));
  }
  T Take() { return value ? std::move(*value) : T(); }
};
template <>
struct PromiseOf<void> : Promise {
  TaskOf<void> get_return_object();
  void return_void() {}
  void Take() {}
};

void LogLostError(std::exception_ptr error);

/// Parameters of a task outlive its caller, so they are values. (The first may be the object it belongs to.)
template <class First, class... Others>
constexpr bool keepsItsParameters =
    !(std::is_reference_v<Others> || ...) &&
    (!std::is_reference_v<First> ||
     (std::is_class_v<std::remove_cvref_t<First>> && !std::is_same_v<std::remove_cvref_t<First>, std::string>));

}  // namespace detail

/// A procedure that waits. It does nothing until it is awaited or started.
template <class T>
class [[nodiscard]] TaskOf {
 public:
  using promise_type = detail::PromiseOf<T>;
  using Result = T;
  using Handle = std::coroutine_handle<promise_type>;

  TaskOf() = default;  ///< waits for nothing
  explicit TaskOf(Handle coroutine) : coroutine(coroutine) {}
  TaskOf(TaskOf&& other) noexcept : coroutine(std::exchange(other.coroutine, nullptr)) {}
  TaskOf& operator=(TaskOf&& other) noexcept {
    std::swap(coroutine, other.coroutine);
    return *this;
  }
  ~TaskOf() {
    if (coroutine) coroutine.destroy();
  }
  Handle Take() { return std::exchange(coroutine, nullptr); }

  bool await_ready() const noexcept { return !coroutine; }
  template <class P>
  std::coroutine_handle<> await_suspend(std::coroutine_handle<P> outer) noexcept {
    TaskRun* run = outer.promise().run;
    if (run->stopped()) return std::noop_coroutine();
    coroutine.promise().run = run;
    coroutine.promise().parent = outer;
    return coroutine;
  }
  T await_resume() {
    if (!coroutine) return T();
    if (coroutine.promise().error) std::rethrow_exception(coroutine.promise().error);
    return coroutine.promise().Take();
  }

 private:
  Handle coroutine;
};
using Task = TaskOf<void>;

template <class T>
TaskOf<T> detail::PromiseOf<T>::get_return_object() {
  return TaskOf<T>(std::coroutine_handle<PromiseOf>::from_promise(*this));
}
inline Task detail::PromiseOf<void>::get_return_object() {
  return Task(std::coroutine_handle<PromiseOf>::from_promise(*this));
}

namespace detail {
template <class T>
struct RunOf : TaskRun {
  typename TaskOf<T>::Handle coroutine;
  std::conditional_t<std::is_void_v<T>, std::monostate, std::optional<T>> value;
  void TakeResult() override {
    if (auto error = coroutine.promise().error) return LogLostError(error);
    if constexpr (!std::is_void_v<T>) value = std::move(coroutine.promise().value);
  }
};
}  // namespace detail

/// What StartTask returns: others can await the task's end, or stop it.
template <class T>
class TaskHandle {
 public:
  TaskHandle() = default;
  explicit TaskHandle(detail::RunOf<T>* run) : run(run) {}
  TaskHandle(const TaskHandle& other) : run(other.run) {
    if (run) run->Hold();
  }
  TaskHandle(TaskHandle&& other) noexcept : run(std::exchange(other.run, nullptr)) {}
  TaskHandle& operator=(TaskHandle other) noexcept {
    std::swap(run, other.run);
    return *this;
  }
  ~TaskHandle() {
    if (run) run->Release();
  }

  bool ended() const { return !run || run->ended(); }
  explicit operator bool() const { return !ended(); }
  void Stop() {
    if (run) run->Stop();
  }
  /// The result of a task that has ended; of one that was stopped, an empty value.
  T result() const {
    if constexpr (!std::is_void_v<T>) return run && run->value ? *run->value : T();
  }

  class End : public Wait {
   public:
    explicit End(const TaskHandle& task) : task(task) {}
    T await_resume() const { return task.result(); }

   private:
    bool Over() override { return task.ended(); }
    List& ListToJoin() override;
    TaskHandle task;
  };
  End operator co_await() const { return End(*this); }

 private:
  detail::RunOf<T>* run = nullptr;
};

/// Those who await the end of `run`.
std::vector<Wait*>& WaitsForEnd(TaskRun& run);
template <class T>
typename Wait::List& TaskHandle<T>::End::ListToJoin() {
  return WaitsForEnd(*task.run);
}

/// Starts a task that belongs to `owner`: it runs at once, up to its first wait.
template <class T>
TaskHandle<T> StartTaskOf(Component* owner, TaskOf<T> task, Function<void()> closure = {}) {
  auto coroutine = task.Take();
  if (!coroutine) return {};
  auto* run = new detail::RunOf<T>;
  TaskHandle<T> handle(run);
  run->coroutine = coroutine;
  coroutine.promise().run = run;
  run->Begin(owner, coroutine, std::move(closure));
  return handle;
}

}  // namespace engine

template <class T, class First, class... Others>
struct std::coroutine_traits<engine::TaskOf<T>, First, Others...> {
  static_assert(engine::detail::keepsItsParameters<First, Others...>, "a task takes its parameters by value");
  using promise_type = typename engine::TaskOf<T>::promise_type;
};
