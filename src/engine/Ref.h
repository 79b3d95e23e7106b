#pragma once
#include <concepts>
#include <cstdint>
#include <type_traits>
#include <vector>

namespace engine {

/// What a `Ref` can point at. Its slot tells whether it still lives, long after its memory is gone.
class Object {
 public:
  Object();
  virtual ~Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;

 protected:
  /// From now on every reference tests false.
  void EndLife();

 private:
  friend struct Life;
  friend class World;
  uint32_t slot, generation;
};

/// An object's slot and generation: "does it still live?" in two loads.
struct Life {
  uint32_t slot = 0, generation = 1;
  Life() = default;
  Life(const Object* object) {
    if (object) slot = object->slot, generation = object->generation;
  }
  bool alive() const { return generations[slot] == generation; }
  static inline std::vector<uint32_t> generations{0};  // slot 0 belongs to nobody
};

[[noreturn]] void ThrowDeadReference(const char* type);

/// A pointer to an object, or to an interface of one, that knows when the object was destroyed. It doesn't keep it
/// alive.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : target(object), life(LifeOf(object)) {}
  template <class U>
  requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other)
      : target(other.get()), life(other.life) {}

  bool alive() const { return life.alive(); }
  explicit operator bool() const { return life.alive(); }
  T* get() const { return life.alive() ? target : nullptr; }
  T* operator->() const {
    if (!life.alive()) ThrowDeadReference(typeid(T).name());
    return target;
  }
  T& operator*() const { return *operator->(); }
  operator T*() const { return get(); }

  bool operator==(const Ref& other) const { return get() == other.get(); }
  template <std::convertible_to<const T*> U>
  bool operator==(U other) const {
    return get() == other;
  }
  bool operator==(std::nullptr_t) const { return !life.alive(); }

 private:
  template <class U>
  friend class Ref;
  static Life LifeOf(T* object) {
    if constexpr (std::is_base_of_v<Object, T>) {
      return Life(object);
    } else {
      return Life(dynamic_cast<const Object*>(object));
    }
  }
  T* target = nullptr;
  Life life;
};

}  // namespace engine
