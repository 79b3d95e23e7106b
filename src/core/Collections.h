#pragma once
#include "core/Format.h"

// What the standard library lacks for lists and maps.

/// Every order is equally likely.
template <class List>
void Shuffle(List& list) {
  for (auto left = static_cast<int32_t>(std::ssize(list)); left > 1; --left) {
    std::swap(list[left - 1], list[Random::Range(0, left)]);
  }
}
template <class List>
List Shuffled(List list) {
  return Shuffle(list), list;
}
/// Any element of a list that isn't empty, each as likely as the others.
template <class List>
auto& OneOf(List& list) {
  return list[static_cast<size_t>(Random::Range(0, static_cast<int32_t>(std::ssize(list))))];
}

template <class List>
bool InRange(const List& list, int64_t index) {
  return index >= 0 && index < std::ssize(list);
}

/// The first match.
template <std::ranges::range List, class Match>
auto TryFind(const List& list, Match match) -> std::optional<std::ranges::range_value_t<List>> {
  auto found = std::ranges::find_if(list, match);
  if (found == std::ranges::end(list)) return {};
  return *found;
}
template <std::ranges::range List, class Match>
auto FindAll(const List& list, Match match) {
  std::vector<std::ranges::range_value_t<List>> found;
  std::ranges::copy_if(list, std::back_inserter(found), match);
  return found;
}

/// The first match in a list, or null. In a list of pointers or references it is what they lead to.
template <std::ranges::range List, class Match>
auto* FindWhere(List& list, Match match) {
  auto found = std::ranges::find_if(list, match);
  bool isThere = found != std::ranges::end(list);
  if constexpr (std::is_pointer_v<std::ranges::range_value_t<List>>) {
    return isThere ? *found : nullptr;
  } else if constexpr (requires { found->get(); }) {
    return isThere ? found->get() : nullptr;
  } else {
    return isThere ? &*found : nullptr;
  }
}
/// The same for the first element with this value, or whose projection has it.
template <std::ranges::range List, class Value, class Projection = std::identity>
auto* FindIn(List& list, const Value& value, Projection projection = {}) {
  return FindWhere(list, [&](auto& element) { return std::invoke(projection, element) == value; });
}

/// Moves an element; those between the two places close up.
template <class T>
void ChangeOrder(std::vector<T>& list, int64_t oldIndex, int64_t newIndex) {
  if (!InRange(list, newIndex)) throw std::out_of_range("newIndex");
  if (oldIndex == newIndex) return;
  if (!InRange(list, oldIndex)) throw std::out_of_range("oldIndex");
  auto from = list.begin() + oldIndex, to = list.begin() + newIndex;
  from < to ? std::rotate(from, from + 1, to + 1) : std::rotate(to, from, from + 1);
}
/// Moves the first match, but never the first element.
template <class T, std::predicate<const T&> Match>
void ChangeOrder(std::vector<T>& list, Match match, int64_t newIndex) {
  if (!InRange(list, newIndex)) throw std::out_of_range("newIndex");
  auto found = std::ranges::find_if(list, match);
  if (found != list.end() && found != list.begin()) ChangeOrder(list, found - list.begin(), newIndex);
}

/// A copy, so that the map may change while the keys are walked.
template <class Map>
auto GetKeys(const Map& map) {
  std::vector<typename Map::key_type> keys;
  for (auto& [key, value] : map) keys.push_back(key);
  return keys;
}
template <class Map>
auto GetValues(const Map& map) {
  std::vector<typename Map::mapped_type> values;
  for (auto& [key, value] : map) values.push_back(value);
  return values;
}
template <class Map>
auto TryGetValue(const Map& map, const typename Map::key_type& key, typename Map::mapped_type defaultValue = {}) {
  auto found = map.find(key);
  return found == map.end() ? defaultValue : found->second;
}

/// The front element of a `std::queue` or an empty value.
template <class Queue>
typename Queue::value_type PeekTry(const Queue& queue) {
  return queue.empty() ? typename Queue::value_type() : queue.front();
}
template <class Queue>
typename Queue::value_type DequeueTry(Queue& queue) {
  auto front = PeekTry(queue);
  if (!queue.empty()) queue.pop();
  return front;
}

/// Texts that are put together line by line.
inline std::string ToLinedString(const std::vector<std::string>& lines, std::string_view separator = "\n") {
  return fmt::format("{}", fmt::join(lines, separator));
}
/// Drops empty lines at the end first, from the list too.
inline std::string ToLinedStringWithStripEmptyLast(std::vector<std::string>& lines) {
  while (!lines.empty() && (lines.back().empty() || lines.back() == "\n")) lines.pop_back();
  return ToLinedString(lines);
}
template <class... Values>
void AppendLineFormat(std::string& builder, std::string_view format, const Values&... values) {
  builder += Format(format, values...) + '\n';
}
