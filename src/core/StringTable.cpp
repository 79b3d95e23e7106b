#include "core/StringTable.h"

#include <fstream>

#include "app/GameConstants.h"
#include "core/LanguageNames.h"
#include "core/LoadedText.h"
#include "data/DataAbstract.h"
#include "data/DataText.h"

namespace {

/// Lets a map of texts be searched without making a text for it.
struct TextHash : std::hash<std::string_view> {
  using is_transparent = void;
};
std::unordered_map<std::string, std::string, TextHash, std::equal_to<>> wordings;
std::set<std::string, std::less<>> missed;

/// Hands over the records of a language file, a slice in each frame.
Task LoadRecords(StringTable::File file, StringTable::Progress progress, Function<void(BinaryStreamReader)> take) {
  BinaryStreamReader reader(file.value());
  auto header = DataAbstract<>::ReadHeader(reader);
  Stopwatch slice;
  for (int32_t i = 0; i < header.elementCount; ++i) {
    take(BinaryStreamReader(DataAbstract<>::ReadElementBytes(*file, header.elementOffsets, i)));
    if (slice.milliseconds() < GameConstants::LoopMaxMsPerFrame) continue;
    progress(static_cast<float>(i) / static_cast<float>(header.elementCount));
    co_await NextFrame();
    slice.Restart();
  }
  progress(1);
}

}  // namespace

bool HasWording(std::string_view key) {
  auto wording = wordings.find(key);
  return wording != wordings.end() && !wording->second.empty();
}

void StringTable::languageType(LanguageType value) {
  m_languageType = value;
  if (value != LanguageType::Japanese) Culture::current = &Culture::english;
}

SystemLanguage StringTable::systemLanguage() { return RowOf(m_languageType).system; }

const std::string& StringTable::GetStringTable(TableData tableData) { return GetStringTable(tableData.name); }

const std::string& StringTable::GetStringTable(std::string_view keyStr) {
  static const std::string none;
  auto wording = wordings.find(keyStr);
  if (wording != wordings.end()) return wording->second;
  if (!keyStr.empty() && missed.emplace(keyStr).second) LogError("there is no wording \"{}\"", keyStr);
  return none;
}

void StringTable::StringTableSetValue(std::string_view name, std::string val) {
  wordings[std::string(name)] = std::move(val);
}

std::string StringTable::TrimDoubleQuotes(std::string_view _base_text) {
  if (_base_text.starts_with('"')) _base_text.remove_prefix(1);
  if (_base_text.ends_with('"')) _base_text.remove_suffix(1);
  return std::string(_base_text);
}

Task StringTable::StringTableLoad(File bytes, Progress dst) {
  XlsDataDictionary.clear();
  co_await LoadRecords(std::move(bytes), dst, [](BinaryStreamReader record) {
    std::string sheet = record.ReadShortString();
    auto id = ParseNumber<int32_t>(record.ReadShortString());
    if (!id) return;
    for (int32_t column = 1; column <= 5; ++column) {
      std::string text = GetModifiedMessage(record.ReadString());
      if (!text.empty()) XlsDataDictionary[{sheet, *id, column}] = std::move(text);
    }
  });
}

Task StringTable::WordingDataLoad(File bytes, Progress dst) {
  wordings.clear();
  missed.clear();
  SystemWordingDataLoad();
  co_await LoadRecords(std::move(bytes), dst, [](BinaryStreamReader record) {
    std::string key = record.ReadShortString();
    StringTableSetValue(key, GetModifiedMessage(record.ReadString()));
  });
}

void StringTable::SystemWordingDataLoad() {
  ReadWordings("assets/data/" + LanguageName(m_languageType) + "Wordings.txt");
}

void StringTable::ReadWordings(const std::string& path) {
  std::ifstream file(path);
  if (!file) LogError("the wordings of {} are missing", path);
  constexpr std::string_view between = " = ";
  for (std::string line; std::getline(file, line);) {
    size_t end = line.find(between);
    if (end == line.npos) continue;
    StringTableSetValue(line.substr(0, end), GetModifiedMessage(line.substr(end + between.size())));
  }
}

std::string StringTable::GetLanguageZipName() { return LanguageName(m_languageType) + "Language.zip"; }
