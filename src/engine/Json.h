#pragma once
#include <initializer_list>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

/// A value of a JSON text. Objects keep the order of their members.
class Json {
 public:
  using List = std::vector<Json>;
  using Members = std::vector<std::pair<std::string, Json>>;

  Json() = default;
  Json(bool value) : value(value) {}
  Json(int value) : value(int64_t(value)) {}
  Json(int64_t value) : value(value) {}
  Json(double value) : value(value) {}
  Json(const char* text) : value(std::string(text)) {}
  Json(std::string text) : value(std::move(text)) {}
  Json(List items) : value(std::move(items)) {}
  Json(Members members) : value(std::move(members)) {}
  Json(std::initializer_list<std::pair<std::string, Json>> members);

  /// Nothing when the text is no JSON.
  static std::optional<Json> Parse(std::string_view text);
  /// Without white space.
  std::string ToText() const;

  bool isNull() const { return value.index() == 0; }
  bool isObject() const { return std::holds_alternative<Members>(value); }
  bool isList() const { return std::holds_alternative<List>(value); }
  /// Empty unless it is a list, or an object.
  const List& items() const;
  const Members& members() const;
  /// A member; null when there is none.
  const Json& operator[](std::string_view key) const;

  /// As bool, int32_t, int64_t, double, std::string or a list; nothing when it is of another kind or doesn't fit.
  template <class T>
  std::optional<T> As() const;
  template <class T>
  T As(T otherwise) const {
    return As<T>().value_or(std::move(otherwise));
  }
  /// A member that must be there and fit; throws JsonError if not.
  template <class T>
  void Read(std::string_view key, T& field) const {
    auto found = (*this)[key].As<T>();
    if (!found) Fail(key);
    field = std::move(*found);
  }
  /// The same for one that may be missing.
  template <class T>
  void ReadIfPresent(std::string_view key, T& field) const {
    if (Has(key)) Read(key, field);
  }
  bool Has(std::string_view key) const;

 private:
  [[noreturn]] static void Fail(std::string_view key);
  std::variant<std::monostate, bool, int64_t, double, std::string, List, Members> value;
};

struct JsonError : std::runtime_error {
  using runtime_error::runtime_error;
};

}  // namespace engine
