#pragma once

namespace engine {

namespace detail {
/// The compiler ends a function's name in "[value = engine::Key::Space]", or "(engine::Key)57]" where there is no name.
constexpr std::string_view LastName(std::string_view function) {
  function.remove_suffix(1);
  function.remove_prefix(function.find_last_of(" :") + 1);
  return function.find(')') == function.npos ? function : std::string_view();
}
}  // namespace detail

/// A type's name in the source, without its scope.
template <class T>
constexpr std::string_view NameOf() {
  return detail::LastName(__PRETTY_FUNCTION__);
}
/// The same for a value of an enumeration; empty for numbers without a name.
template <auto value>
constexpr std::string_view NameOf() {
  return detail::LastName(__PRETTY_FUNCTION__);
}

/// Whether a table in the order of an enumeration has a row for each of its values, and no more.
template <class Enumeration, size_t rows>
constexpr bool hasRowForEach =
    !NameOf<static_cast<Enumeration>(rows - 1)>().empty() && NameOf<static_cast<Enumeration>(rows)>().empty();

/// The names of an enumeration's values up to `end`.
template <auto end>
constexpr auto namesOf = []<size_t... i>(std::index_sequence<i...>) {
  return std::array<std::string_view, sizeof...(i)>{NameOf<static_cast<decltype(end)>(i)>()...};
}
(std::make_index_sequence<static_cast<size_t>(end)>());

/// The one of them that is called so.
template <auto end>
std::optional<decltype(end)> ValueNamed(std::string_view name) {
  auto found = std::ranges::find(namesOf<end>, name);
  if (found == namesOf<end>.end()) return {};
  return static_cast<decltype(end)>(found - namesOf<end>.begin());
}

}  // namespace engine
