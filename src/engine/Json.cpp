#include "engine/Json.h"

#include <nlohmann/json.hpp>

namespace engine {
namespace {

using Tree = nlohmann::ordered_json;

constexpr int deepest = 100;  // a text from outside can't exhaust the stack

Json FromTree(const Tree& tree) {
  switch (tree.type()) {
    case Tree::value_t::boolean:
      return tree.get<bool>();
    case Tree::value_t::number_integer:
      return tree.get<int64_t>();
    case Tree::value_t::number_unsigned:
      if (tree.get<uint64_t>() <= uint64_t(INT64_MAX)) return tree.get<int64_t>();
      [[fallthrough]];
    case Tree::value_t::number_float:
      return tree.get<double>();
    case Tree::value_t::string:
      return tree.get<std::string>();
    case Tree::value_t::array: {
      Json::List items;
      for (auto& item : tree) items.push_back(FromTree(item));
      return items;
    }
    case Tree::value_t::object: {
      Json::Members members;
      for (auto& [key, member] : tree.items()) members.emplace_back(key, FromTree(member));
      return members;
    }
    default:
      return {};
  }
}

Tree ToTree(const Json& json) {
  if (auto truth = json.As<bool>()) return *truth;
  if (auto whole = json.As<int64_t>()) return *whole;
  if (auto number = json.As<double>()) return *number;
  if (auto text = json.As<std::string>()) return *text;
  Tree tree;
  if (json.isList()) tree = Tree::array();
  if (json.isObject()) tree = Tree::object();
  for (auto& item : json.items()) tree.push_back(ToTree(item));
  for (auto& [key, member] : json.members()) tree[key] = ToTree(member);
  return tree;
}

}  // namespace

Json::Json(std::initializer_list<std::pair<std::string, Json>> members) : value(Members(members)) {}

std::optional<Json> Json::Parse(std::string_view text) {
  bool tooDeep = false;
  auto look = [&](int depth, Tree::parse_event_t, Tree&) { return !(tooDeep |= depth > deepest); };
  Tree tree = Tree::parse(text, look, false);
  if (tree.is_discarded() || tooDeep) return {};
  return FromTree(tree);
}

std::string Json::ToText() const { return ToTree(*this).dump(-1, ' ', false, Tree::error_handler_t::replace); }

const Json::List& Json::items() const {
  static const List none;
  auto* list = std::get_if<List>(&value);
  return list ? *list : none;
}

const Json::Members& Json::members() const {
  static const Members none;
  auto* found = std::get_if<Members>(&value);
  return found ? *found : none;
}

const Json& Json::operator[](std::string_view key) const {
  static const Json null;
  auto found = std::ranges::find(members(), key, [](auto& member) { return std::string_view(member.first); });
  return found == members().end() ? null : found->second;
}

bool Json::Has(std::string_view key) const {
  return std::ranges::any_of(members(), [&](auto& member) { return member.first == key; });
}

template <class T>
std::optional<T> Json::As() const {
  if constexpr (std::is_same_v<T, int32_t>) {
    auto* number = std::get_if<int64_t>(&value);
    if (number && std::in_range<int32_t>(*number)) return static_cast<int32_t>(*number);
  } else {
    if (auto* same = std::get_if<T>(&value)) return *same;
    if constexpr (std::is_same_v<T, double>) {
      if (auto* whole = std::get_if<int64_t>(&value)) return static_cast<double>(*whole);
    }
  }
  return {};
}
template std::optional<bool> Json::As() const;
template std::optional<int32_t> Json::As() const;
template std::optional<int64_t> Json::As() const;
template std::optional<double> Json::As() const;
template std::optional<std::string> Json::As() const;
template std::optional<Json::List> Json::As() const;

void Json::Fail(std::string_view key) { throw JsonError(fmt::format("no usable \"{}\" in the JSON text", key)); }

}  // namespace engine
