/*
 * Turns a table of named text cells into typed values with defaults. ConstElement keeps its three
 * cells as text and converts them when they are read, so one cell can serve as number, truth value
 * or text. Find goes through an index by name, while FindList scans the records for names that
 * repeat. The typed fields of ConstData hand their Read() to a TableIndex and end in these same
 * lookups.
 */
#include "data/tables/ConstData.h"

#include "data/DataText.h"

namespace {

template <class T>
std::optional<T> Converted(const std::string& text) {
  if constexpr (std::same_as<T, std::string>) return text;
  if constexpr (std::same_as<T, bool>) return ParseBool(text);
  // The negated condition keeps ParseNumber from being instantiated for text and bool.
  if constexpr (!std::same_as<T, std::string> && !std::same_as<T, bool>) return ParseNumber<T>(text);
}

}  // namespace

void ConstElement::Columns(TableRow& row) {
  row.text(const_name, "const_name");
  for (std::string& cell : value) row.longText(cell, "value");
}

template <class T>
std::optional<T> ConstElement::GetValueTry(size_t index) const {
  // An empty cell gives nothing silently; a filled one that does not convert gives nothing too,
  // but is logged.
  if (index >= value.size() || value[index].empty()) return {};
  auto converted = Converted<T>(value[index]);
  if (!converted) LogWarning("The constant {} has an unfit value: {}", const_name, value[index]);
  return converted;
}
// The template's body is visible in this file alone, so a further type needs its own line here to
// link.
template std::optional<int32_t> ConstElement::GetValueTry(size_t) const;
template std::optional<int64_t> ConstElement::GetValueTry(size_t) const;
template std::optional<float> ConstElement::GetValueTry(size_t) const;
template std::optional<double> ConstElement::GetValueTry(size_t) const;
template std::optional<bool> ConstElement::GetValueTry(size_t) const;
template std::optional<std::string> ConstElement::GetValueTry(size_t) const;

ConstData::ConstData() : DataAbstract("Consts") {}

const ConstElement* ConstData::Find(std::string_view const_name) {
  auto& all = names.Get(*this, [this] {
    std::unordered_map<std::string_view, const ConstElement*> made;
    // try_emplace keeps the first record of a repeated name. The keys view the elements' own
    // strings, so the map must not outlive them.
    for (auto* element : elements()) made.try_emplace(element->const_name, element);
    return made;
  });
  auto element = all.find(const_name);
  return element == all.end() ? nullptr : element->second;
}

ConstData::List ConstData::FindList(std::string_view const_name) {
  return FindAll([=](const ConstElement& element) { return element.const_name == const_name; });
}

template <class T>
std::vector<T> ConstData::GetValue(std::string_view const_name, const std::vector<T>& defaultValue) {
  auto* element = Find(const_name);
  if (!element) return defaultValue;
  std::vector<T> values;
  for (size_t i = 0; i < element->value.size(); ++i) {
    if (element->value[i].empty()) continue;
    // Cells keep their positions and gaps become T(): "5", "", "7" gives {5, 0, 7}, while "5", "",
    // "" gives {5}.
    values.resize(i + 1);
    values[i] = element->GetValue(i, T());
  }
  return values.empty() ? defaultValue : values;
}
template std::vector<int32_t> ConstData::GetValue(std::string_view, const std::vector<int32_t>&);
template std::vector<float> ConstData::GetValue(std::string_view, const std::vector<float>&);

Vector3 ConstData::GetVector3(std::string_view const_name, Vector3 defaultValue) {
  auto* element = Find(const_name);
  if (!element) return defaultValue;
  auto x = element->GetValueTry<float>(0), y = element->GetValueTry<float>(1), z = element->GetValueTry<float>(2);
  return x && y && z ? Vector3{*x, *y, *z} : defaultValue;
}

Color ConstData::ConstValueColor::Read() const {
  return Color::FromHtml(table->GetValue(key, index, std::string())).value_or(defaultValue);
}

template <class T>
std::vector<T> ConstData::ConstValuesSplit<T>::Read() const {
  auto* element = this->table->Find(this->key);
  return element ? SplitNumbers(element->GetValue(this->index, std::string())) : this->defaultValue;
}
template class ConstData::ConstValuesSplit<int32_t>;

float ConstData::GetGoldBoostItemEffect(int32_t itemNo) {
  for (auto& [no, rate] : goldBoostItems()) {
    if (no == itemNo) return rate;
  }
  return 0;
}

std::string ConstData::GetEquipBreakHelpUrl(int32_t count) {
  for (auto& [broken, url] : conditionPopup_EquipBreakCount()) {
    if (broken == count) return url;
  }
  return {};
}

int32_t ConstData::ArenaEmotionNo(std::string_view won, int32_t defaultNo) {
  for (auto* element : FindList("Arena_ResultPlayerDefaultEmotionId")) {
    // The outcome is compared as text and the first match decides: if its number does not parse,
    // the default is returned without a look at later records.
    if (element->value[1] == won) return ParseNumber<int32_t>(element->value[0]).value_or(defaultNo);
  }
  return defaultNo;
}
