#include "api/CommonUtil.h"
#include "api/DataUtil.h"
#include "api/DateUtil.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "field/SceneManager.h"
#include "tests/data/FillTable.h"

using namespace std::chrono;

namespace {

FilledRecord Const(const char* name, const char* value) { return {{"const_name", name}, {"value", value}}; }

struct api_texts : testing::Test {
  api_texts() { StringTable::languageType(LanguageType::English); }
  ~api_texts() {
    gr().constData.Clear();
    StringTable::languageType(LanguageType::Japanese);
    Culture::current = &Culture::japanese;
  }
  TestLoop loop;
};

}  // namespace

TEST_F(api_texts, AmountsAreColouredAndShortened) {
  EXPECT_EQ(CommonUtil::GetColoredAmountText(99'999, true), "99,999");
  EXPECT_EQ(CommonUtil::GetColoredAmountText(999'999, true), "<color=#4cccffff>999,999</color>");
  EXPECT_EQ(CommonUtil::GetColoredAmountText(1'234'567, false, true), "1,234,567");  // the game doesn't use it
  FillTable(gr().constData, {Const("EnableShortNumberDigit", "true")});
  EXPECT_EQ(CommonUtil::GetColoredAmountText(1'234'567, true, true), "<color=#ffff00ff>1M</color>");
  EXPECT_EQ(CommonUtil::GetColoredAmountText(999, false, true), "999");
  EXPECT_EQ(CommonUtil::GetColoredAmountText(-5'000, false, true), "-5K");
  StringTable::languageType(LanguageType::Japanese);
  EXPECT_EQ(CommonUtil::GetColoredAmountText(1'234'567, false, true), "123万");
  EXPECT_EQ(CommonUtil::ToStringWithColor(1000, 999), "<color=red>1,000</color>");
  EXPECT_EQ(CommonUtil::ToStringWithColor(1000, 1000), "1,000");
}

TEST_F(api_texts, RankingsHaveEnglishEndingsWithoutAWording) {
  for (auto [ranking, text] :
       {std::pair(1, "1st"), {22, "22nd"}, {103, "103rd"}, {11, "11th"}, {112, "112th"}, {10, "10th"}}) {
    EXPECT_EQ(CommonUtil::GetRankingText(ranking), text);
  }
}

TEST_F(api_texts, DeadlinesShowTheirLargestUnit) {
  StringTable::StringTableSetValue("RecyclePointUI42", "{0}d");
  StringTable::StringTableSetValue("RecyclePointUI43", "{0}h");
  StringTable::StringTableSetValue("RecyclePointUI44", "{0}m");
  SceneManager::serverTimeManager = SceneObject::Create("time")->Add<ServerTimeManager>();
  DateTime now = SceneManager::serverTimeManager->EmulationTime();
  EXPECT_EQ(CommonUtil::GetLimitString(now + 49h), "2d");
  EXPECT_EQ(CommonUtil::GetLimitString(now + 23h + 59min), "23h");
  EXPECT_EQ(CommonUtil::GetLimitString(now + 61s), "1m");
  EXPECT_EQ(CommonUtil::GetLimitString(now + 30s), "");
  EXPECT_EQ(CommonUtil::GetLimitString(now - 99h), "");
  EXPECT_EQ(CommonUtil::GetLimitString({}), "");
  EXPECT_EQ(CommonUtil::GetLimitStringFull(now + 49h + 5s), "2d 01:00:05");
}

TEST_F(api_texts, TimesOfDayWrapAtMidnight) {
  DateTime day = local_days{2024y / May / 1};
  EXPECT_TRUE(DateUtil::IsInTimeTimeOfDay(day + 23h + 30min, 22h, 2h));
  EXPECT_TRUE(DateUtil::IsInTimeTimeOfDay(day + 1h, 22h, 2h));
  EXPECT_FALSE(DateUtil::IsInTimeTimeOfDay(day + 12h, 22h, 2h));
  EXPECT_TRUE(DateUtil::IsInTimeTimeOfDay(day + 2h, 1h, 2h));
  EXPECT_FALSE(DateUtil::IsInTimeTimeOfDay(day + 30min, 1h, 2h));
  EXPECT_EQ(DateUtil::GetRemainingTimeOfDay(day + 23h, 1h), 2h);
  EXPECT_EQ(DateUtil::GetRemainingTimeOfDay(day + 1h, 1h), 24h);
  FillTable(gr().constData, {Const("Arena_RankMatchTime", "12:00-13:30"), Const("Arena_RankMatchTime", "25:00-26:00"),
                             Const("Arena_RankMatchTime", "20:00"), Const("Arena_RankMatchTime", "21:00-1:00:30")});
  std::vector<std::pair<seconds, seconds>> windows{{12h, 13h + 30min}, {21h, 1h + 30s}};
  EXPECT_EQ(DateUtil::GetRankMatchTime(), windows);
}

TEST_F(api_texts, ServerTimesTurnIntoThoseOfTheDevice) {
  struct Zone {
    explicit Zone(const char* name) { setenv("TZ", name, true), tzset(); }
    ~Zone() { unsetenv("TZ"), tzset(); }
  } zone("EST5");
  EXPECT_EQ(DateUtil::DateTextFromSeconds(0, "yyyy-MM-dd HH:mm"), "1969-12-31 19:00");
  DateTime noon = local_days{2024y / May / 1} + 12h;
  EXPECT_EQ(DateUtil::GetLocalTime(noon), noon - 14h);
  EXPECT_EQ(DateUtil::GetLocalTime(seconds(13h)), 23h);
  StringTable::StringTableSetValue("Common_TimeFormat4", "HH:mm");
  EXPECT_EQ(DateUtil::GetLocalTimeString(15h + 30min), "01:30");
}

TEST_F(api_texts, SmallTexts) {
  EXPECT_EQ(CommonUtil::ToFlatText("a\nb"), "a b");
  EXPECT_EQ(CommonUtil::ToFlatText("a\nb", true), "a\u00A0b");
  StringTable::languageType(LanguageType::Thai);
  EXPECT_EQ(CommonUtil::ToFlatText("a\nb"), "ab");
  EXPECT_EQ(DataUtil::TextVerticalConvert("aé日"), "a\né\n日");
  StringTable::StringTableSetValue("FilterName_All", "All");
  StringTable::StringTableSetValue("FilterName_Gender2", "Women");
  EXPECT_EQ(FilterUtil::Gender::FilterTitle(FilterUtil::Gender::FilterType(7)), "All");
  EXPECT_EQ(FilterUtil::Gender::SortTitle("Women"), FilterUtil::Gender::FilterType::Female);
  EXPECT_EQ(FilterUtil::Gender::SortTitle("?"), FilterUtil::Gender::FilterType::All);
  EXPECT_EQ(Kestro::CommonUtil::TimeMinutesToText(3725, false), "02:05");
  EXPECT_EQ(Kestro::CommonUtil::TimeMinutesToText(86400 + 3725, true), "62:05");
  EXPECT_EQ(Kestro::CommonUtil::MaxNumberDigitCount({5, 999'999'999}), 9);
  EXPECT_EQ(Kestro::CommonUtil::MaxNumberDigitCount({5, 999'999'999}, true), 11);
  EXPECT_EQ(Kestro::CommonUtil::MaxNumberDigitCount({-500}), 1);
}
