#pragma once
#include <type_traits>
#include <utility>

namespace engine {

template <class Signature>
class Function;

/// A callable of any kind. Copies share it. Much cheaper to compile than std::function, of which the client has
/// thousands.
template <class Result, class... Args>
class Function<Result(Args...)> {
 public:
  Function() = default;
  Function(std::nullptr_t) {}
  template <class F>
  requires(!std::is_same_v<std::remove_cvref_t<F>, Function> && std::is_invocable_r_v<Result, F&, Args...>)
      Function(F&& f) {
    using Kept = KeptAs<std::decay_t<F>>;
    kept = new Kept{{1, [](Held* held) { delete static_cast<Kept*>(held); }}, std::forward<F>(f)};
    call = [](Held* held, Args... args) -> Result {
      return static_cast<Result>(static_cast<Kept*>(held)->f(std::forward<Args>(args)...));
    };
  }
  Function(const Function& other) : kept(other.kept), call(other.call) {
    if (kept) ++kept->uses;
  }
  Function(Function&& other) noexcept
      : kept(std::exchange(other.kept, nullptr)), call(std::exchange(other.call, nullptr)) {}
  Function& operator=(Function other) noexcept {
    std::swap(kept, other.kept);
    std::swap(call, other.call);
    return *this;
  }
  ~Function() {
    if (kept && --kept->uses == 0) kept->drop(kept);
  }

  explicit operator bool() const { return kept; }
  /// An empty function does nothing and answers "nothing".
  Result operator()(Args... args) const {
    if (!kept) return Result();
    Function alive = *this;  // the call may replace or destroy this very function
    return alive.call(alive.kept, std::forward<Args>(args)...);
  }

 private:
  struct Held {
    int uses;
    void (*drop)(Held*);
  };
  template <class F>
  struct KeptAs : Held {
    F f;
  };
  Held* kept = nullptr;
  Result (*call)(Held*, Args...) = nullptr;
};

template <class Signature>
class FunctionView;

/// A callable of the caller's, for as long as the call lasts that it is given to: nothing is kept or allocated.
template <class Result, class... Args>
class FunctionView<Result(Args...)> {
 public:
  template <class F>
  requires(!std::is_same_v<std::remove_cvref_t<F>, FunctionView>) FunctionView(F&& f)
      : seen(&f), call([](void* seen, Args... args) -> Result {
          return (*static_cast<std::remove_reference_t<F>*>(seen))(std::forward<Args>(args)...);
        }) {}
  Result operator()(Args... args) const { return call(seen, std::forward<Args>(args)...); }

 private:
  void* seen;
  Result (*call)(void*, Args...);
};

}  // namespace engine
