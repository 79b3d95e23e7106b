#include "core/LoadedText.h"
#include "core/Utf16.h"
#include "core/Wordings.h"
#include "core/wordings/app.h"
#include "core/wordings/battleroyale.h"
#include "core/wordings/widgets.h"
#include "data/DataAbstract.h"
#include "engine/ZipArchive.h"

TEST(core_texts, NumbersFollowTheirFormat) {
  struct Case {
    FormatValue value;
    const char *format, *text;
  } cases[] = {
      {1234567, "N0", "1,234,567"},
      {-999, "N0", "-999"},
      {999.5, "N0", "1,000"},
      {0.15f, "F1", "0.2"},  // as its digits say, though the machine's number is smaller
      {2.5, "F0", "3"},
      {-0.4, "F0", "0"},
      {1e-9, "F2", "0.00"},
      {7, "D3", "007"},
      {-7, "D3", "-007"},
      {INT64_MIN, "", "-9223372036854775808"},
      {UINT64_MAX, "", "18446744073709551615"},
      {0.1f, "", "0.1"},
      {1e15, "", "1000000000000000"},
      {42, "0000", "0042"},
      {12345, "00", "12345"},
      {3.14159, "0.00", "3.14"},
      {0, "#,0", "0"},
      {1234567.8, "#,0", "1,234,568"},
      {5, "+#;-#;±0", "+5"},
      {-5, "+#;-#;±0", "-5"},
      {0, "+#;-#;±0", "±0"},
      {0.1234, "+0.00%;-0.00%;±0.00%", "+12.34%"},
      {-0.00001, "+0.00%;-0.00%;±0.00%", "±0.00%"},
      {-0.5, "#0.00%;-#0.00%;0.00%", "-50.00%"},
      {-1234, "#,0;-#,0;0", "-1,234"},
      {0.5, "#.##", ".5"},
      {3, "'#'0\\#", "#3#"},
  };
  for (auto& [value, format, text] : cases) EXPECT_EQ(value.ToText(format), text) << format;
}

TEST(core_texts, TextsWithWrongPlaceholdersStayReadable) {
  EXPECT_EQ(Format("{0} of {1:N0}, {0}", "one", 1000), "one of 1,000, one");
  EXPECT_EQ(Format("[{0,4}|{1,-4}]", 7, "ab"), "[   7|ab  ]");
  EXPECT_EQ(Format("{{0}} {0}", 1), "{0} 1");
  for (const char* wrong : {"{1}", "{", "{0", "{x}", "{-1}", "{99999999999}", "{0 1}", "}", "{0,9999999}", "{}"}) {
    EXPECT_EQ(Format(wrong, 5), wrong);
  }
}

TEST(core_texts, DatesFollowTheCulture) {
  using namespace std::chrono;
  DateTime date = local_days{2024y / March / 9} + 15h + 4min + 5s;
  EXPECT_EQ(Format("{0:yyyy/MM/dd HH:mm}", date), "2024/03/09 15:04");
  EXPECT_EQ(FormatDate(date, "yyyyMMddHHmmss"), "20240309150405");
  EXPECT_EQ(FormatDate(date, "g", Culture::japanese), "2024/03/09 15:04");
  EXPECT_EQ(FormatDate(date, "g", Culture::english), "3/9/2024 3:04 PM");
  EXPECT_EQ(FormatDate(date, "M月d日(ddd)", Culture::japanese), "3月9日(土)");
  EXPECT_EQ(FormatDate(date, "MMM d 'at' h tt", Culture::english), "Mar 9 at 3 PM");
  EXPECT_EQ(FormatDate(local_days{9999y / December / 31}, "yyyy-M-d"), "9999-12-31");
  EXPECT_EQ(FormatSpan(25h + 3min + 4s, "hh\\:mm\\:ss"), "01:03:04");
  EXPECT_EQ(FormatSpan(25h + 3min + 4s, ""), "1.01:03:04");
}

TEST(core_texts, LimitsNeverCutACharacter) {
  EXPECT_EQ(Utf16Length("aé日😀"), 5u);
  EXPECT_EQ(Utf16Limited("aé日😀b", 3), "aé日");
  EXPECT_EQ(Utf16Limited("aé日😀b", 4), "aé日");
  EXPECT_EQ(Utf16Limited("aé日😀b", 5), "aé日😀");
  EXPECT_EQ(Utf16Limited("😀", 9), "😀");
}

TEST(core_texts, ColourCodesBecomeTags) {
  EXPECT_EQ(GetModifiedMessage("a\\nb [-]"), "a\nb [-]");
  EXPECT_EQ(GetModifiedMessage("[ff0000]a[-] [00FF00]b"), "<color=#ff0000>a</color> <color=#00FF00>b</color>");
  EXPECT_EQ(StripSymbols("<color=#ff0000>a</COLOR><size=9><b>b</i>", "*"), "*a***b*");
  EXPECT_EQ(StripSymbols("<<b>b>x</<i>b> a<b, <color=#12345678 9> <bold>", ""), "x a<b, <color=#12345678 9> <bold>");
}

namespace {

Bytes LanguageFile(const std::vector<std::vector<std::string>>& records) {
  std::vector<Bytes> packed;
  for (auto& record : records) {
    BinaryStreamWriter writer;
    size_t shortOnes = record.size() == 2 ? 1 : 2;  // a wording's name; a translation's sheet and id
    for (size_t i = 0; i < record.size(); ++i) {
      i < shortOnes ? writer.WriteShortString(record[i]) : writer.WriteString(record[i]);
    }
    packed.push_back(writer.ToBytes());
  }
  return DataAbstract<>::WriteFile({}, packed);
}

struct core_language : testing::Test {
  ~core_language() {
    StringTable::languageType(LanguageType::Japanese);
    StringTable::XlsDataDictionary.clear();
    Culture::current = &Culture::japanese;
  }
  /// Loads to the end and gives what was reported on the way.
  std::vector<float> Load(Task (*load)(StringTable::File, StringTable::Progress), StringTable::File file) {
    auto reports = std::make_shared<std::vector<float>>();
    auto task = host->StartTask(load(std::move(file), [reports](float part) { reports->push_back(part); }));
    EXPECT_TRUE(loop.RunUntil([task] { return task.ended(); }));
    return *reports;
  }
  TestLoop loop;
  Component* host = SceneObject::Create("host")->Add<Component>();
};

}  // namespace

TEST_F(core_language, WordingsComeInTheChosenLanguage) {
  StringTable::languageType(LanguageType::English);
  Load(StringTable::WordingDataLoad,
       LanguageFile({{"SystemUI1", ""}, {"Common_Rank", "Rank {0:N0}"}, {"Own_7", "a\\nb"}}));
  EXPECT_EQ(Say(Text::OkUI1), "OK");
  EXPECT_EQ(Say(Text::SystemUI1, "default"), "");  // a downloaded one takes its place, even empty
  EXPECT_EQ(Say(Text::Common_Rank, 1200), "Rank 1,200");
  EXPECT_EQ(Say("Own_7"), "a\nb");
  EXPECT_EQ(Say(TextKey{}), "");
  EXPECT_EQ(Say(Text::Common_SubRank, 1), "");

  Load(StringTable::WordingDataLoad, LanguageFile({}));
  EXPECT_EQ(Say(Text::Common_Rank), "");
}

TEST_F(core_language, ArchivesBringTheTextsOfEachLanguage) {
  struct Case {
    LanguageType language;
    const char *archive, *hello, *sword, *greeting;
  } cases[] = {
      {LanguageType::Japanese, "JapaneseLanguage.zip", "ようこそ、{0}さん！", "[ff0000]剣[-]", "ようこそ、Mioさん！"},
      {LanguageType::Thai, "ThaiLanguage.zip", "ยินดีต้อนรับ {0}", "ดาบ", "ยินดีต้อนรับ Mio"},
  };
  for (auto& [language, archive, hello, sword, greeting] : cases) {
    StringTable::languageType(language);
    EXPECT_EQ(StringTable::GetLanguageZipName(), archive);
    ZipWriter writer;
    writer.Add("Texts.bytes", LanguageFile({{"Items", "12", sword, "", "", "", ""}}));
    writer.Add("Wordings.bytes", LanguageFile({{"TitleUI1", hello}}));
    ZipArchive zip(writer.Finish());
    Load(StringTable::StringTableLoad, zip.Read("Texts.bytes"));
    Load(StringTable::WordingDataLoad, zip.Read("Wordings.bytes"));
    EXPECT_EQ(Say(Text::TitleUI1, "Mio"), greeting);
    EXPECT_EQ((StringTable::XlsDataDictionary[{"Items", 12, 1}]), GetModifiedMessage(sword));
    EXPECT_NE(Say(Text::SystemUI1), "");  // ships with the client
  }
}

TEST_F(core_language, LongLoadsAreSlicedAndReport) {
  std::vector<std::vector<std::string>> records;
  for (int i = 0; i < 30000; ++i)
    records.push_back({"Items", std::to_string(i), "ใบ" + std::to_string(i), "", "", "", "x"});
  records.push_back({"Items", "none", "a", "b", "c", "d", "e"});
  records.push_back({"Items", " +7", "later", "", "", "", ""});
  uint64_t before = frameClock.frame;
  auto reports = Load(StringTable::StringTableLoad, LanguageFile(records));
  EXPECT_GT(frameClock.frame, before + 1);
  ASSERT_GT(reports.size(), 1u);
  EXPECT_TRUE(std::ranges::is_sorted(reports));
  EXPECT_LT(reports[reports.size() - 2], 1);
  EXPECT_EQ(reports.back(), 1);
  EXPECT_EQ((StringTable::XlsDataDictionary[{"Items", 9999, 1}]), "ใบ9999");
  EXPECT_EQ((StringTable::XlsDataDictionary[{"Items", 7, 1}]), "later");
  EXPECT_EQ((StringTable::XlsDataDictionary[{"Items", 7, 5}]), "x");
  EXPECT_FALSE((StringTable::XlsDataDictionary.contains({"Items", 7, 2})));
}

TEST_F(core_language, AMissingFileFailsTheLoad) {
  LogCapture log;
  StringTable::languageType(LanguageType::English);
  EXPECT_TRUE(Load(StringTable::WordingDataLoad, std::nullopt).empty());
  EXPECT_FALSE(log.lines.empty());
  EXPECT_EQ(Say(Text::YesNoUI1), "Yes");
}
