/*
 * Reads a folder of YAML tables and text files into packed tables and translations, checks them,
 * and writes them as archives, prints them or puts them into the running client. Reading goes
 * through ReadTable and PackRecord, where each table's own Columns method decides which cells
 * there are; the same method runs again in Records to print them. Translations are kept apart from
 * the packed tables, by table, record and number of the text, and the English one steps in where a
 * language has none. All files must be read before TranslateTables runs, and LoadData keeps one
 * set for the whole process.
 */
#include "localworld/DataSet.h"

#include <fstream>
#include <ranges>

#include "app/GameConstants.h"
#include "core/LoadedText.h"
#include "data/tables/ArenaData.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/AvatarsData.h"
#include "data/tables/FieldObjectData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "data/tables/ServerMappingData.h"
#include "engine/File.h"
#include "engine/ZipArchive.h"
#include "localworld/DataReferences.h"
#include "localworld/Dungeons.h"
#include "localworld/WebServer.h"

namespace localworld {
namespace {

/// Tables in which each number stands once.
constexpr std::string_view numbered[] = {"Acheivements",
                                         "ArenaField",
                                         "AttackCollisions",
                                         "Avatars",
                                         "BattlePassSeason",
                                         "BuffIcons",
                                         "CharacterTitle",
                                         "Charm",
                                         "Contents",
                                         "Effects",
                                         "Facetypes",
                                         "FieldMonsterStatus",
                                         "FieldStatus",
                                         "Fields",
                                         "FixedCameraSettings",
                                         "Hairtypes",
                                         "ItemAttribute",
                                         "ItemFilterGroup",
                                         "ItemGarbageConvert",
                                         "ItemRandomStatusTypes",
                                         "ItemRarity",
                                         "ItemTier",
                                         "Items",
                                         "Levels",
                                         "Monsters",
                                         "MotionMoves",
                                         "Motions",
                                         "NPCs",
                                         "PictorialBookObject",
                                         "PreviewSettings",
                                         "PvPvEBattleRoyal",
                                         "PvPvEBattleRoyalArcanaElement",
                                         "PvPvEBattleRoyalEnterCountGroup",
                                         "PvPvEBattleRoyalInGameEvent",
                                         "PvPvEBattleRoyalInGameEventMessage",
                                         "PvPvEBattleRoyalObjectKeeper",
                                         "PvPvEBattleRoyalSeason",
                                         "Recipes",
                                         "RecipesCategory",
                                         "ScoreAttackArena",
                                         "SkillItems",
                                         "SkillMotions",
                                         "Skills",
                                         "StandbyPose",
                                         "TacticalItem",
                                         "Tips",
                                         "WeaponCategories",
                                         "WebViewUrl"};

// Gives nothing for an unknown code, which callers use to tell language folders and endings from
// others.
std::optional<LanguageType> LanguageOf(std::string_view code) {
  for (int32_t i = 0; i < LANGUAGE_COUNT; ++i) {
    if (GameConstants::ToLanguageCode(LanguageType(i)) == code) return LanguageType(i);
  }
  return {};
}

/// "name.ja" is the Japanese text of "name".
std::pair<std::string, std::optional<LanguageType>> SplitName(const std::string& name) {
  size_t point = name.rfind('.');
  if (point == name.npos) return {name, {}};
  // An unknown code still cuts the name but leaves the language empty. PackRecord tells "name.xx"
  // from a plain "name" by comparing the cut name with the whole one.
  return {name.substr(0, point), LanguageOf(std::string_view(name).substr(point + 1))};
}

// Counts the letters to change, add or leave out to turn one name into the other, without regard
// to case: maxStak and maxStack differ by 1. One row of the usual table is enough, because only
// the row above and the value diagonally above are needed.
size_t Difference(std::string_view a, std::string_view b) {
  std::vector<size_t> row(b.size() + 1);
  for (size_t j = 0; j <= b.size(); ++j) row[j] = j;
  for (size_t i = 1; i <= a.size(); ++i) {
    size_t corner = std::exchange(row[0], i);
    for (size_t j = 1; j <= b.size(); ++j) {
      size_t changed = corner + (std::tolower(a[i - 1]) != std::tolower(b[j - 1]));
      // Before this line row[j] still belongs to the row above, and row[j - 1] already to this
      // one. The exchange saves the old row[j] as the diagonal value for the next column.
      corner = std::exchange(row[j], std::min({changed, row[j] + 1, row[j - 1] + 1}));
    }
  }
  return row.back();
}

/// The name that was meant, for a message.
template <class Names>
std::string Suggestion(std::string_view name, const Names& names) {
  std::string closest;
  // A name counts as meant if at most half of the letters differ. For maxStak with 7 letters the
  // limit is 4, so up to 3 differences pass. Of equally close names the first one wins.
  size_t least = 1 + name.size() / 2;
  for (auto& known : names) {
    size_t difference = Difference(name, known);
    if (difference < least) closest = known, least = difference;
  }
  return closest.empty() ? "" : fmt::format(" (is it {}?)", closest);
}

// Lets the table print a row from no bytes and collects the names it asks for. Texts that have no
// cell of their own are added from the row's translations, so that a mistyped text gets a
// suggestion too.
std::vector<std::string> ColumnsOf(const DataAbstract<>& table) {
  std::vector<TableCell> cells;
  TableRow row = TableRow::Printing(DataSet::version, {}, cells);
  table.Columns(row);
  std::vector<std::string> names;
  for (auto& cell : cells) names.push_back(cell.name);
  for (auto& text : row.translations()) names.push_back(text.name);
  return names;
}

/// What a new record of the table holds.
std::vector<TableCell> Defaults(const DataAbstract<>& table) {
  std::vector<TableCell> none, cells;
  TableRow packing = TableRow::Packing(DataSet::version, none);
  table.Columns(packing);
  TableRow printing = TableRow::Printing(DataSet::version, packing.packed(), cells);
  table.Columns(printing);
  return cells;
}

/// Takes from the ends of cells what new records hold anyway. Of the first cell one value stays.
void RemoveDefaults(std::vector<TableCell>& record, const std::vector<TableCell>& defaults) {
  for (auto& cell : record) {
    auto usual = std::ranges::find(defaults, cell.name, &TableCell::name);
    if (usual == defaults.end()) continue;
    // With defaults 0, 0, 0 the cell 5, 0, 0 shrinks to 5. A cell with more values than the
    // defaults stays whole, since its length would be lost. The first cell keeps a value because
    // it identifies the record, and Pointers reads a constant's name from it.
    size_t least = &cell == &record[0] ? 1 : 0, size = cell.values.size();
    while (size > least && size <= usual->values.size() && cell.values[size - 1] == usual->values[size - 1]) --size;
    cell.values.resize(size);
  }
  // A cell that held nothing but defaults is now empty and goes altogether.
  std::erase_if(record, [](auto& cell) { return cell.values.empty(); });
}

void WriteFile(const std::filesystem::path& path, std::span<const uint8_t> bytes) {
  if (!ReplaceFile(path, bytes)) throw std::runtime_error("can't write " + path.string());
}

}  // namespace

// Splits at the first " = ", so "A = b = c" has the key A and the text "b = c". Blank lines and
// lines with # are skipped but still counted, which keeps the numbers in messages right. A file
// that can't be opened gives no lines and no error.
std::vector<WordingLine> WordingLines(const std::filesystem::path& file) {
  std::vector<WordingLine> lines;
  std::ifstream stream(file);
  int number = 0;
  for (std::string line; std::getline(stream, line);) {
    ++number;
    if (line.empty() || line.starts_with('#')) continue;
    size_t end = line.find(" = ");
    if (end == line.npos) throw DataError(file.filename().string(), number, "this is no \"Key = text\"");
    lines.push_back({number, line.substr(0, end), line.substr(end + 3)});
  }
  return lines;
}

// Built on the first call and then shared, by the name of the data file. The tables that gr()
// doesn't hold are static too, because the map keeps only pointers to them.
const std::map<std::string, const DataAbstract<>*, std::less<>>& DataTables() {
  static const auto all = [] {
    static const std::tuple<ServerMappingData, AvatarSymbolData, BuffExData, CharaHairColorData, CharaSkinColorData,
                            MonsterRaceData, ObjectCollisionData, PvPvEBattleRoyalDLevelData, PvRuleData,
                            SummonEventData>
        notHeld;
    std::map<std::string, const DataAbstract<>*, std::less<>> tables;
    auto add = [&](const DataAbstract<>& table) { tables[table.fileName()] = &table; };
    for (auto& table : gr().all()) add(dynamic_cast<const DataAbstract<>&>(*table));
    std::apply([&](auto&... table) { (add(table), ...); }, notHeld);
    add(dungeonObjects());
    return tables;
  }();
  return all;
}

DataSet::DataSet(const std::filesystem::path& folder) {
  // A directory is walked in no fixed order. The sorted set makes the order of reading, and with
  // it the order of messages, the same each time.
  std::set<std::filesystem::path> files;
  for (auto& file : std::filesystem::recursive_directory_iterator(folder)) files.insert(file.path());
  for (auto& file : files) {
    try {
      auto language = LanguageOf(file.parent_path().filename().string());
      if (file.extension() == ".yaml") ReadTable(file);
      if (file.extension() != ".txt") continue;
      if (language && file.stem() == "tables") {
        // In a language's folder tables.txt translates whole English texts wherever the tables say
        // them. Other text files hold wordings by key.
        for (auto& [line, english, text] : WordingLines(file)) phrases[{*language, english}] = text;
      } else {
        ReadWordings(file, language);
      }
    } catch (const DataError& error) {
      // The mistake ends this file only, so one run reports the mistakes of all files. They are
      // thrown together once everything has been read.
      mistakes += error.what() + std::string("\n");
    }
  }
  // Only now are both the tables and the phrases complete, since a phrase file may come after the
  // tables it translates.
  TranslateTables();
  if (!mistakes.empty()) throw std::runtime_error(mistakes);
}

void DataSet::ReadTable(const std::filesystem::path& file) {
  std::string name = file.stem().string(), fileName = file.filename().string();
  auto table = DataTables().find(name);
  if (table == DataTables().end()) {
    throw DataError(fileName, 1, "no such table" + Suggestion(name, std::views::keys(DataTables())));
  }
  std::vector<Bytes> packed;
  std::set<std::string> numbers;
  std::string latest;
  // In a listed table the first column is the one whose values must not repeat. Its name is taken
  // from the defaults, as a record in the file may have its cells in another order.
  std::string number = std::ranges::count(numbered, name) ? Defaults(*table->second).front().name : "";
  for (DataRecord& record : ReadRecords(file)) {
    // Notes a mistake without throwing, so the rest of the record and the records after it are
    // still checked.
    auto refuse = [&](std::string_view cell, std::string_view what) {
      mistakes += DataError(fileName, record.LineOf(cell), what).what() + std::string("\n");
    };
    try {
      packed.push_back(PackRecord(*table->second, record, refuse));
      auto own = std::ranges::find(record.cells, number, &TableCell::name);
      if (own != record.cells.end() && !numbers.insert(own->values.at(0)).second) {
        refuse(number, fmt::format("an earlier record has the {} {}", number, own->values[0]));
      }
      if (name == "Consts") {  // some have several records, one below the other
        std::string constant = record.cells.at(0).values.at(0);
        // The name is compared with that of the record before. A, A, B is fine, but in A, B, A the
        // last one is refused, because A was already noted and isn't the latest any more.
        if (constant != std::exchange(latest, constant) && !numbers.insert(constant).second) {
          refuse("const_name", fmt::format("{} stands further up too", constant));
        }
      }
    } catch (const std::logic_error& error) {  // its text starts with the column's name
      std::string_view what = error.what();
      refuse(what.substr(0, what.find(':')), what);
    }
  }
  // Records that failed are not in here, but then there are mistakes, and the constructor throws
  // before the set can be used.
  tables[name] = DataAbstract<>::WriteFile(version, packed);
}

// Lets the table take its values from the cells and then looks at what it left over. A cell read
// in part has too many values; one not read at all must be a text or a translation, or it is a
// mistake. Texts go to the shared map of translations, not into the packed bytes.
Bytes DataSet::PackRecord(const DataAbstract<>& table, DataRecord& record, const Refuse& refuse) {
  TableRow row = TableRow::Packing(version, record.cells);
  table.Columns(row);
  for (auto& cell : record.cells) {
    if (cell.used >= cell.values.size()) continue;
    auto [name, language] = SplitName(cell.name);
    auto text = std::ranges::find(row.translations(), name, &TableRow::Translated::name);
    // Some values were read, so the column exists and the list is simply too long. This has to be
    // ruled out first, or the cell would be taken for an unknown column.
    if (cell.used > 0) {
      refuse(cell.name, fmt::format("{} takes no more than {}", cell.name, cell.used));
    } else if (text == row.translations().end() || (name != cell.name && !language)) {
      refuse(cell.name, "no column " + cell.name + Suggestion(name, ColumnsOf(table)));
    } else {
      for (auto& value : cell.values) {
        // Several texts can bear one name and then stand next to each other in the list; each
        // value goes to the next of them. The end of the list or another name means that there are
        // more values than texts.
        if (text == row.translations().end() || text->name != name) {
          refuse(cell.name, cell.name + " has more texts than " + name);
          break;
        }
        // Numbers of texts start at 1 and places in the array at 0.
        auto& translations = texts[{table.fileName(), row.textId()}].at(text->number - 1);
        auto& translation = translations[int(language.value_or(LanguageType::English))];
        // Records with the same text id share their translations, so they may repeat a text but
        // not contradict each other.
        if (!translation.empty() && translation != value) {
          refuse(cell.name, fmt::format("another record {} has another {}", row.textId(), cell.name));
        }
        translation = value;
        ++text;
      }
    }
  }
  std::map<std::string_view, size_t> read;  // texts with one name are the values of one cell
  for (auto& text : row.translations()) {
    auto cell = std::ranges::find(record.cells, text.name, &TableCell::name);
    // With three texts of one name, the third finds place 2 and takes the cell's third value.
    // Missing and empty values leave nothing to translate.
    size_t place = read[text.name]++;
    if (cell == record.cells.end() || place >= cell->values.size() || cell->values[place].empty()) continue;
    originals.emplace(table.fileName(), row.textId(), text.number, cell->values[place]);
  }
  return row.packed();
}

// Fills in the translations of whole phrases. A translation given in the record itself stays, so a
// single record can differ from the common phrase.
void DataSet::TranslateTables() {
  for (auto& [table, record, number, english] : originals) {
    for (int32_t i = 0; i < LANGUAGE_COUNT; ++i) {
      auto phrase = phrases.find({LanguageType(i), english});
      if (phrase == phrases.end()) continue;
      std::string& own = texts[{table, record}].at(number - 1)[i];
      if (own.empty()) own = phrase->second;
    }
  }
}

/// What is filled into a text or steers how it is shown, in any order.
static std::multiset<std::string_view> Placeholders(std::string_view text) {
  std::multiset<std::string_view> found;
  for (size_t at = 0; (at = text.find_first_of("{[", at)) != text.npos; ++at) {
    // The length reaches to the closing bracket: in "Buy {0}!" the opening one is at 4 and the
    // closing one at 6, which gives 3 letters, "{0}". The views point into the text, so it must
    // outlive the result.
    found.insert(text.substr(at, text.find_first_of("}]", at) + 1 - at));
  }
  for (size_t at = 0; (at = text.find("<focus", at)) != text.npos; ++at) {
    found.insert(text.substr(at, text.find('>', at) + 1 - at));
  }
  return found;
}

// Collects four kinds of trouble: texts and wordings without a translation, translations that fill
// in other values than the English text, phrases that no table says, and wordings unknown in
// English. The set sorts the lines and drops repeated ones, so a text that many records of a table
// share is listed once.
std::string DataSet::Untranslated(LanguageType language) const {
  std::set<std::string> lines, said;
  auto compare = [&](const std::string& name, const std::string& english, const std::string& text) {
    if (Placeholders(english) != Placeholders(text)) lines.insert(name + " has other values than in English: " + text);
  };
  for (auto& [table, record, number, english] : originals) {
    auto own = texts.find({table, record});
    std::string text = own == texts.end() ? "" : own->second.at(number - 1)[int(language)];
    said.insert(english);
    text.empty() ? void(lines.insert(table + ": " + english)) : compare(table, english, text);
  }
  // This needs the loop above to be finished, since only then does the set hold every English text
  // of the tables.
  for (auto& [phrase, text] : phrases) {
    if (phrase.first == language && !said.contains(phrase.second)) lines.insert("no table says: " + phrase.second);
  }
  for (auto& [key, translations] : wordings) {
    bool isSaid = !translations[int(LanguageType::English)].empty(), isThere = !translations[int(language)].empty();
    if (isSaid && !isThere) lines.insert("wording: " + key);
    bool hasNone = key == "CommonRunkingUI4";  // English says 1st, 2nd and 3rd without one
    if (isThere && !isSaid && !hasNone) lines.insert("there is no wording: " + key);
    if (isThere && isSaid) compare(key, translations[int(LanguageType::English)], translations[int(language)]);
  }
  std::string text;
  for (auto& line : lines) text += line + '\n';
  return text;
}

void DataSet::ReadWordings(const std::filesystem::path& file, std::optional<LanguageType> folder) {
  for (auto& [line, name, text] : WordingLines(file)) {
    auto [key, language] = SplitName(name);
    // An ending such as ".ja" goes before the language of the folder, and without either the text
    // is English.
    if (!language) language = folder;
    std::string& own = wordings[key][int(language.value_or(LanguageType::English))];
    // The wordings of all files share one map, so a key repeated in another file for the same
    // language is refused too.
    if (!own.empty()) throw DataError(file.filename().string(), line, name + " stands twice");
    own = text;
  }
}

const std::string& DataSet::In(LanguageType language, const Translations& texts) {
  auto& own = texts[int(language)];
  return own.empty() ? texts[int(LanguageType::English)] : own;
}

// Starts with all own wordings, in English where the language lacks one. If the language has no
// wording of its own at all, the rest is filled up with the client's English ones, so that the
// texts don't mix two languages.
std::map<std::string, std::string> DataSet::WordingsIn(LanguageType language) const {
  std::map<std::string, std::string> found;
  for (auto& [key, translations] : wordings) found[key] = In(language, translations);
  bool isSpoken = std::ranges::any_of(wordings, [=](auto& one) { return !one.second[int(language)].empty(); });
  if (!isSpoken) {  // no question in English has answers in another language
    for (auto& [line, key, text] : WordingLines("assets/data/EnglishWordings.txt")) found.try_emplace(key, text);
    return found;
  }
  for (auto& [line, key, text] : WordingLines("assets/data/" + LanguageName(language) + "Wordings.txt")) {
    auto own = wordings.find(key);  // what ships with the client is better than a text in English
    // Leaving the key out lets the client's own text stand. A key that has a text in this language
    // stays and replaces it.
    if (own != wordings.end() && own->second[int(language)].empty()) found.erase(key);
  }
  return found;
}

// Writes the tables, the revision and one archive for each language into the same folder, where
// FromArchive looks for them again. A file that can't be written throws and leaves the later ones
// unwritten.
void DataSet::Pack(const std::filesystem::path& archive) const {
  std::filesystem::create_directories(archive.parent_path());
  ZipWriter zip;
  for (auto& [name, table] : tables) zip.Add(name + ".bytes", table);
  Bytes packed = zip.Finish();
  WriteFile(archive, packed);
  // The revision is a hash of the archive's bytes in 16 digits, with zeros in front. It is written
  // after the archive, so whoever sees the new one finds the new tables in place.
  std::string revision =
      fmt::format("{:016x}\n", std::hash<std::string_view>()({reinterpret_cast<char*>(packed.data()), packed.size()}));
  WriteFile(archive.parent_path() / "XlsDatRevisionInfo.txt",
            {reinterpret_cast<uint8_t*>(revision.data()), revision.size()});
  for (int32_t i = 0; i < LANGUAGE_COUNT; ++i) {
    WriteFile(archive.parent_path() / (LanguageName(LanguageType(i)) + "Language.zip"), PackLanguage(LanguageType(i)));
  }
}

// ReadLanguage reads this layout back: the table, the record's id as text, then every text of the
// record in order. A change here needs the same change there.
Bytes DataSet::PackLanguage(LanguageType language) const {
  std::vector<Bytes> translated, worded;
  for (auto& [record, numbered] : texts) {
    BinaryStreamWriter writer;
    writer.WriteShortString(record.first);
    writer.WriteShortString(std::to_string(record.second));
    bool isSaid = false;
    for (auto& translations : numbered) {
      // An empty text is written too, because a text is known only by its place. Only a record
      // without any text in this language or in English is left out.
      writer.WriteString(In(language, translations));
      isSaid |= !In(language, translations).empty();
    }
    if (isSaid) translated.push_back(writer.ToBytes());
  }
  for (auto& [key, text] : WordingsIn(language)) {
    BinaryStreamWriter writer;
    writer.WriteShortString(key);
    writer.WriteString(text);
    worded.push_back(writer.ToBytes());
  }
  ZipWriter zip;
  zip.Add(LanguageName(language) + "Texts.bytes", DataAbstract<>::WriteFile(version, translated));
  zip.Add(LanguageName(language) + "Wordings.bytes", DataAbstract<>::WriteFile(version, worded));
  return zip.Finish();
}

DataSet DataSet::FromArchive(const std::filesystem::path& path) {
  DataSet data{Empty()};
  ZipArchive archive(path);
  for (auto& name : archive.names()) data.tables[std::filesystem::path(name).stem()] = archive.Read(name).value();
  // English must come first, as ReadLanguage compares with it to see which texts are only filled
  // in. Otherwise English texts would count as translations. Its second turn in the loop changes
  // nothing.
  data.ReadLanguage(LanguageType::English, path.parent_path());
  for (int32_t i = 0; i < LANGUAGE_COUNT; ++i) data.ReadLanguage(LanguageType(i), path.parent_path());
  return data;
}

// Holds a single table without any translations, under the name of the file without its ending.
DataSet DataSet::FromFile(const std::filesystem::path& path) {
  DataSet data{Empty()};
  auto file = ReadFile(path);
  if (!file) throw std::runtime_error("there is no file " + path.string());
  data.tables[path.stem()] = std::move(*file);
  return data;
}

void DataSet::ReadLanguage(LanguageType language, const std::filesystem::path& folder) {
  ZipArchive archive(folder / (LanguageName(language) + "Language.zip"));
  auto file = archive.Read(LanguageName(language) + "Texts.bytes");
  if (!file) return;
  BinaryStreamReader reader(*file);
  auto header = DataAbstract<>::ReadHeader(reader);
  for (int32_t i = 0; i < header.elementCount; ++i) {
    BinaryStreamReader record(DataAbstract<>::ReadElementBytes(*file, header.elementOffsets, i));
    std::string table = record.ReadShortString();
    auto& translated = texts[{table, std::stoi(record.ReadShortString())}];
    for (auto& translations : translated) {
      std::string text = record.ReadString();  // where there was none, it is the English one
      // A translation that reads just like the English text isn't kept, but In gives the same text
      // for it anyway.
      if (text != translations[int(LanguageType::English)]) translations[int(language)] = text;
    }
  }
}

// Replaces the table texts as a whole, while wordings are set one by one. Those that WordingsIn
// leaves out therefore keep the text they have in the client.
void DataSet::UseTexts(LanguageType language) const {
  StringTable::XlsDataDictionary.clear();
  for (auto& [record, numbered] : texts) {
    StringTable::XlsDataKey key{record.first, record.second, 0};
    for (auto& translations : numbered) {
      // Counts up before use, so the first text gets 1, the same number that it has in the rows.
      ++key.offset;
      auto& text = In(language, translations);
      if (!text.empty()) StringTable::XlsDataDictionary[key] = GetModifiedMessage(text);
    }
  }
  for (auto& [key, text] : WordingsIn(language)) StringTable::StringTableSetValue(key, GetModifiedMessage(text));
}

// Decodes a packed table back into cells. An unknown name gives no records.
std::vector<std::vector<TableCell>> DataSet::Records(const std::string& name) const {
  std::vector<std::vector<TableCell>> records;
  auto found = tables.find(name);
  if (found == tables.end()) return records;
  auto& [key, file] = *found;
  BinaryStreamReader reader(file);
  auto header = DataAbstract<>::ReadHeader(reader);
  for (int32_t i = 0; i < header.elementCount; ++i) {
    auto& cells = records.emplace_back();
    auto record = DataAbstract<>::ReadElementBytes(file, header.elementOffsets, i);
    // The file's own version is used, not the current one, so that the bytes are read the way they
    // were written. Columns must run before the translations are added, as it is what gives the
    // row its text id and texts.
    TableRow row = TableRow::Printing(header.version, record, cells);
    DataTables().at(name)->Columns(row);
    AddTranslations(name, row, cells);
  }
  return records;
}

std::string DataSet::Print(const std::string& name, const DataReferences* remarks, bool translated) const {
  auto defaults = Defaults(*DataTables().at(name));
  std::string text;
  for (auto& record : Records(name)) {
    // The remarks below see the shortened record. Values go only from the end, so those that stay
    // keep their positions, which matters for lists of items with amounts.
    RemoveDefaults(record, defaults);
    if (!translated) std::erase_if(record, [](auto& cell) { return cell.name.find('.') != std::string::npos; });
    text += WriteRecord(
        record, [&](const TableCell& cell) { return remarks ? remarks->Remark(name, record, cell) : std::string(); });
  }
  return text;
}

// Puts each text and its translations behind the column of that name, or behind the cell added
// last when there is no such column. The first cell stays in front, so the record can still be
// told by it.
void DataSet::AddTranslations(const std::string& table, const TableRow& row, std::vector<TableCell>& cells) const {
  auto found = texts.find({table, row.textId()});
  if (found == texts.end()) return;
  auto place = cells.begin() + 1;  // of texts without a column
  for (auto& text : row.translations()) {
    auto& translations = found->second.at(text.number - 1);
    auto column = std::ranges::find(cells, text.name, &TableCell::name);
    if (column != cells.end()) place = column + 1;
    auto add = [&](std::string cell, const std::string& translation) {
      // Inserting may move the whole vector, so the place is taken anew from what insert returns.
      // One further on keeps the languages in order.
      place = cells.insert(place, TableCell{std::move(cell), {translation}, true}) + 1;
    };
    auto& english = translations[int(LanguageType::English)];
    if (!english.empty()) add(text.name, english);
    for (int32_t i = 0; i < LANGUAGE_COUNT; ++i) {
      if (translations[i].empty() || translations[i] == english) continue;
      add(fmt::format("{}.{}", text.name, GameConstants::ToLanguageCode(LanguageType(i))), translations[i]);
    }
  }
}

void ServeArchives(WebServer& web, const std::filesystem::path& folder) {
  for (auto& file : std::filesystem::directory_iterator(folder)) {
    // The handler has its own copy of the path, since the directory entry is gone when a request
    // comes. The file is read at each request, so an archive packed again is served in its new
    // state, while a file with a new name needs another call.
    web.On("/resources/game_resources_pub/" + file.path().filename().string(), [path = file.path()](const WebRequest&) {
      return WebAnswer{ReadText(path), "application/octet-stream"};
    });
  }
}

// Reads the data folder on the first call only; later calls put the texts in again and refill just
// the tables that need it. A change of language refills all tables of gr().
void LoadData() {
  static const DataSet data;
  static std::vector<int32_t> filled;  // what each table held when it was filled here
  static LanguageType filledIn;
  LanguageType language = StringTable::languageType();
  data.UseTexts(language);
  bool all = filled.empty() || std::exchange(filledIn, language) != language;
  filled.resize(gr().all().size());
  // A table without a file in the data set gets nullopt instead of bytes.
  auto fileOf = [](const DataAbstract<>& table) {
    auto file = data.tables.find(table.fileName());
    return file == data.tables.end() ? std::nullopt : std::optional(file->second);
  };
  if (!dungeonObjects().fillings()) dungeonObjects().Create(fileOf(dungeonObjects()));
  for (size_t i = 0; i < filled.size(); ++i) {
    auto& table = dynamic_cast<DataAbstract<>&>(*gr().all()[i]);
    // The count noted after the last Create still fits if nothing else has filled the table since.
    // If it differs, the table is filled from this data again.
    if (!all && table.fillings() == filled[i]) continue;
    table.Create(fileOf(table));
    filled[i] = table.fillings();
  }
}

}  // namespace localworld
