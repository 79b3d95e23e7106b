#pragma once
#include <cstring>
#include <span>
#include <string>
#include <type_traits>
#include <vector>

namespace engine {

/// The client's own binary files: a type names its fields once, in `Fields(Packed&)`, for reading and writing.
class Packed {
 public:
  Packed() = default;  ///< writes
  explicit Packed(std::span<const uint8_t> bytes) : rest(bytes), input(true) {}
  bool reading() const { return input; }
  /// False once a read found too few bytes.
  bool good() const { return !broken; }
  std::vector<uint8_t> written;

  template <class T>
  void operator()(T& value) {
    if constexpr (std::is_trivially_copyable_v<T>) {
      Bytes(&value, sizeof value);
    } else {
      value.Fields(*this);
    }
  }
  void operator()(std::string& text) { List(text); }
  template <class T>
  void operator()(std::vector<T>& list) {
    if constexpr (std::is_trivially_copyable_v<T>) {
      List(list);
    } else {
      auto count = static_cast<uint32_t>(list.size());
      (*this)(count);
      if (input) list.resize(std::min<size_t>(count, rest.size()));
      for (T& value : list) (*this)(value);
    }
  }

 private:
  template <class L>
  void List(L& list) {
    auto count = static_cast<uint32_t>(list.size());
    (*this)(count);
    if (input) {
      if (count > rest.size() / sizeof(list[0])) broken = true, count = 0;
      list.resize(count);
    }
    Bytes(list.data(), count * sizeof(list[0]));
  }
  void Bytes(void* data, size_t size);
  std::span<const uint8_t> rest;
  bool input = false, broken = false;
};

}  // namespace engine
