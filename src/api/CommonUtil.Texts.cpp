/*
 * Turns amounts, ranks and remaining times into texts in the player's language. Amounts go through
 * GetColoredAmountText, which takes its short form from Shortened and its colour from ColorOf;
 * ToStringWithColor builds on its plain form. The results depend on the language in StringTable,
 * the constants in gr() and, for limits, the clock of SceneManager::serverTimeManager, which must
 * exist by then.
 */
#include "api/CommonUtil.h"
#include "app/GameConstants.h"
#include "core/LanguageNames.h"
#include "core/LoadedText.h"
#include "core/Wordings.h"
#include "core/wordings/api.h"
#include "core/wordings/progress.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "field/SceneManager.h"

namespace {

struct Unit {
  int64_t divisor;
  const char* name;
};
// Both tables have to run from the largest unit to the smallest, because Shortened takes the first
// that fits.
constexpr Unit shortAmountParseInfoJp[] = {
    {10'000'000'000'000'000, "京"}, {1'000'000'000'000, "兆"}, {100'000'000, "億"}, {10'000, "万"}};
constexpr Unit shortAmountParseInfoEn[] = {
    {1'000'000'000'000'000, "Q"}, {1'000'000'000'000, "T"}, {1'000'000'000, "B"}, {1'000'000, "M"}, {1'000, "K"}};

std::string Shortened(int64_t number) {
  std::span<const Unit> units = shortAmountParseInfoEn;
  if (StringTable::languageType() == LanguageType::Japanese) units = shortAmountParseInfoJp;
  for (auto& [divisor, name] : units) {
    // The division drops the rest: 1,999,999 becomes "1M", or "199万" in Japanese. Negative numbers
    // work alike, so -1,500 gives "-1K". Numbers smaller than the last unit are written out in
    // full below.
    if (number / divisor != 0) return Format("{0}{1}", number / divisor, name);
  }
  return Format("{0:N0}", number);
}

const char* ColorOf(int64_t number) {
  // The limits are tested from the top down. Below 100,000, negative numbers included, there is no
  // colour and the caller adds no tag.
  if (number >= 100'000'000) return "#ff0000ff";
  if (number >= 10'000'000) return "#9acd32ff";
  if (number >= 1'000'000) return "#ffff00ff";
  return number >= 100'000 ? "#4cccffff" : nullptr;
}

std::chrono::seconds TimeLeft(DateTime limit) { return limit - SceneManager::serverTimeManager->EmulationTime(); }

}  // namespace

std::string CommonUtil::GetColoredAmountText(int64_t number, bool isColored, bool isShortFormat) {
  bool shortened = isShortFormat && gr().constData.enableShortNumberDigit;
  std::string text = shortened ? Shortened(number) : Format("{0:N0}", number);
  // The colour follows the number itself, so shortening doesn't change it.
  const char* color = isColored ? ColorOf(number) : nullptr;
  return color ? fmt::format("<color={}>{}</color>", color, text) : text;
}

std::string CommonUtil::ToStringWithColor(int64_t num, int64_t current) {
  std::string text = GetColoredAmountText(num);
  // Having exactly the needed amount is enough and stays uncoloured.
  return current < num ? fmt::format("<color=red>{}</color>", text) : text;
}

int64_t CommonUtil::GetMaxMoney() { return gr().constData.GetValue("MoneyMax", GameConstants::MONEY_MAX); }

std::string CommonUtil::GetRankingText(int32_t ranking) {
  if (ranking < 1) return Say(Text::CommonRunkingUI3);
  if (HasWording("CommonRunkingUI4")) return Say(Text::CommonRunkingUI4, ranking);
  constexpr const char* endings[] = {"th", "st", "nd", "rd"};
  // 11 to 13 take "th" although they end in 1 to 3: for 112, 112 / 10 % 10 is 1, so it becomes
  // "112th", while 22 becomes "22nd". Last digits from 4 on use entry 0 as well.
  bool teens = ranking / 10 % 10 == 1;
  return Format("{0}{1}", ranking, endings[ranking % 10 < 4 && !teens ? ranking % 10 : 0]);
}

std::string CommonUtil::GetLimitString(std::optional<DateTime> limitDate) {
  if (!limitDate) return "";
  // Whole minutes, rounded towards zero: 59 seconds give 0 and thus an empty text, as does a limit
  // that has passed. 1,500 minutes show as 1 day, 90 minutes as 1 hour.
  auto minutes = TimeLeft(*limitDate) / std::chrono::minutes(1);
  if (minutes >= 24 * 60) return Say(Text::RecyclePointUI42, minutes / (24 * 60));
  if (minutes >= 60) return Say(Text::RecyclePointUI43, minutes / 60);
  return minutes >= 1 ? Say(Text::RecyclePointUI44, minutes) : "";
}

std::string CommonUtil::GetLimitStringFull(std::optional<DateTime> limitDate) {
  if (!limitDate) return "";
  // A limit that has passed counts as 0, so no negative time appears.
  auto left = std::max(TimeLeft(*limitDate), std::chrono::seconds(0));
  return Say(Text::RecyclePointUI42, left / std::chrono::days(1)) + FormatSpan(left, " hh:mm:ss");
}

std::string CommonUtil::ToFlatText(std::string text, bool nonBreak) {
  std::string_view joiner = nonBreak ? GameConstants::nonBreakSpace : " ";
  switch (StringTable::languageType()) {
    case LanguageType::Japanese:
    case LanguageType::Korean:
    case LanguageType::Chinese:
    case LanguageType::Taiwanese:
    case LanguageType::Thai:
      // Lines are joined directly in these languages, and nonBreak has no effect there.
      joiner = "";
      break;
    default:
      break;
  }
  // Each line break is replaced by itself, so an empty line leaves two joiners in a row.
  ReplaceAll(text, "\n", joiner);
  return text;
}
