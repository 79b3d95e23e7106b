#pragma once
#include <memory>
#include <vector>

#include "engine/Function.h"
#include "engine/Ref.h"

namespace engine {

/// Keeps a handler in its event for as long as it exists.
class Subscription {
 public:
  Subscription() = default;
  explicit Subscription(std::shared_ptr<bool> listening) : listening(std::move(listening)) {}
  Subscription(Subscription&&) = default;
  Subscription& operator=(Subscription&& other) noexcept {
    std::swap(listening, other.listening);
    return *this;
  }
  ~Subscription() {
    if (listening) *listening = false;
  }

 private:
  std::shared_ptr<bool> listening;
};

/// Calls its handlers in the order in which they were added. One that is removed while the event is raised is not
/// called any more; one that is added is called from the next time on.
template <class... Args>
class Event {
 public:
  using Handler = Function<void(Args...)>;

  Event() = default;
  Event(const Event&) {}  // a copied widget starts without handlers
  Event& operator=(const Event&) { return *this; }

  /// The handler ends with its owner.
  void Add(const Object* owner, Handler handler) { Insert({std::move(handler), owner, owner, {}, true}); }
  template <class Owner, class Base>
  requires std::derived_from<Owner, Base>
  void Add(Owner* owner, void (Base::*method)(Args...)) {
    Add(owner, [owner, method](Args... args) { (owner->*method)(std::forward<Args>(args)...); });
  }
  /// For owners that are no scene objects: the handler ends with the subscription.
  [[nodiscard]] Subscription Listen(Handler handler) {
    auto listening = std::make_shared<bool>(true);
    Insert({std::move(handler), {}, nullptr, listening, false});
    return Subscription(std::move(listening));
  }
  void Remove(const Object* owner) {
    for (auto& entry : entries) {
      if (entry && entry->owner == owner && entry->owned) entry->handler = {};
    }
  }
  void Clear() {
    for (auto& entry : entries) entry->handler = {};
  }
  bool empty() const {
    return std::ranges::none_of(entries, [](auto& entry) { return entry->Listens(); });
  }

  void operator()(Args... args) {
    size_t count = entries.size();
    ++raising;
    struct Lower {
      int& depth;
      ~Lower() { --depth; }
    } lower{raising};
    for (size_t i = 0; i < count; ++i) {
      std::shared_ptr<Entry> entry = entries[i];
      if (entry->Listens()) entry->handler(args...);
    }
  }

 private:
  struct Entry {
    Handler handler;
    Life life;
    const Object* owner;
    std::shared_ptr<bool> listening;
    bool owned;
    bool Listens() const { return handler && (owned ? life.alive() : *listening); }
  };
  void Insert(Entry entry) {
    if (!raising) std::erase_if(entries, [](auto& old) { return !old->Listens(); });
    entries.push_back(std::make_shared<Entry>(std::move(entry)));
  }
  std::vector<std::shared_ptr<Entry>> entries;
  int raising = 0;
};

/// A callback that does nothing once its owner is destroyed.
template <class... Args, class F>
Function<void(Args...)> Bound(const Object* owner, F f) {
  return [life = Life(owner), f = std::move(f)](Args... args) mutable {
    if (life.alive()) f(std::forward<Args>(args)...);
  };
}

}  // namespace engine
