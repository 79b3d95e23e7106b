/*
 * Makes display texts from items, ranks, login states, times and numbers, and maps the gender
 * filters to their titles and back. Nothing is kept between calls; names come from the item table
 * and wordings from the current language. SortTitle compares with what FilterTitle returns, so a
 * title is recognised only in the language it was made in.
 */
#include "api/DataUtil.h"

#include "core/Utf16.h"
#include "core/wordings/api.h"
#include "core/wordings/items.h"
#include "core/wordings/social.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"

std::string DataUtil::ItemElementToString(const Function<std::string(const ItemElement&)>& action,
                                          const std::vector<int32_t>& itemNos) {
  std::string text;
  for (int32_t itemNo : itemNos) {
    // Unknown numbers are skipped without an empty line. Each line ends with a break, the last one
    // too.
    if (auto* item = gr().itemData.Find(itemNo)) text += action(*item) + '\n';
  }
  return text;
}

std::string DataUtil::ItemElementToNameString(const std::vector<int32_t>& itemNos) {
  return ItemElementToString([](const ItemElement& item) { return item.jpName; }, itemNos);
}

std::string DataUtil::RankText(int32_t rank) {
  return Say(Text::Common_Rank_Show, rank < 1 ? "-" : std::to_string(rank));
}

std::string DataUtil::CreateUserLoginText(bool logined, int32_t channel, uint8_t useAutoType) {
  if (!logined) return Say(Text::FriendMenuUI3);
  std::string text = Format("ch{0}", channel);
  // Only the value 1 adds the note; other values leave the channel alone.
  return useAutoType == 1 ? text + ' ' + Say(Text::FriendMenuUI8) : text;
}

std::string DataUtil::TextVerticalConvert(std::string_view text) {
  std::string vertical;
  while (!text.empty()) {
    std::string_view before = text;
    TakeCharacter(text);
    if (!vertical.empty()) vertical += '\n';
    // TakeCharacter shortens `text` from the front, so the difference in size is the length of the
    // character in bytes. If 5 bytes become 2, the first 3 bytes of `before` are copied.
    vertical += before.substr(0, before.size() - text.size());
  }
  return vertical;
}

namespace {

// The order has to follow FilterType, whose values serve as indices.
constexpr TextKey filterNames[] = {Text::FilterName_All, Text::FilterName_Gender1, Text::FilterName_Gender2};

}  // namespace

const std::string& FilterUtil::Gender::FilterTitle(FilterType type) {
  // As an unsigned number a negative value becomes very large, so one comparison catches both ends
  // and falls back to the title of All.
  auto index = static_cast<uint32_t>(type);
  return Say(filterNames[index < std::size(filterNames) ? index : 0]);
}

FilterUtil::Gender::FilterType FilterUtil::Gender::SortTitle(std::string_view name) {
  auto found = std::ranges::find(allFilterTypes, name, FilterTitle);
  // A name that matches no title selects All, so nothing is filtered out by mistake.
  return found == allFilterTypes.end() ? FilterType::All : *found;
}

std::string Kestro::CommonUtil::TimeMinutesToText(float in_time, bool includeHour) {
  auto seconds = static_cast<int64_t>(in_time);
  // The input is in seconds, and fractions are dropped. 3,725 seconds give "62:05" with
  // includeHour and "02:05" without. With it, the minutes start again at 0 after 1,440, a full
  // day.
  return Format("{0:00}:{1:00}", seconds / 60 % (includeHour ? 24 * 60 : 60), seconds % 60);
}

int32_t Kestro::CommonUtil::MaxStringLength(const std::vector<std::string>& texts) {
  size_t longest = 0;
  // Counts UTF-16 units, so a character outside the basic plane, such as many emoji, counts as 2.
  for (auto& text : texts) longest = std::max(longest, Utf16Length(text));
  return static_cast<int32_t>(longest);
}

int32_t Kestro::CommonUtil::MaxNumberDigitCount(const std::vector<int64_t>& numbers, bool withConnma) {
  if (numbers.empty()) return 0;
  // Negative numbers count as 0, so a list of only those gives 1 and a minus sign is never
  // counted. For 5 and 1234 the result is 4, or 5 with the separator.
  int64_t largest = std::max<int64_t>(std::ranges::max(numbers), 0);
  return static_cast<int32_t>(Format(withConnma ? "{0:N0}" : "{0}", largest).size());
}
