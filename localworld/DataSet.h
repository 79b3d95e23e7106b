#pragma once
#include "core/LanguageNames.h"
#include "localworld/DataRecords.h"

template <class...>
class DataAbstract;

namespace localworld {

class DataReferences;
class WebServer;

/// The local world's data: a text file for each table, and the wordings. README.md beside them tells how to write them.
class DataSet {
 public:
  static constexpr const char* FOLDER = "localworld/data";
  static constexpr TableRow::Version version{1, 0, 99};  ///< of the table files: with every column there is

  /// Tells all mistakes of the files at once.
  explicit DataSet(const std::filesystem::path& folder = FOLDER);
  /// What `Pack` has written, without the wordings.
  static DataSet FromArchive(const std::filesystem::path& archive);
  /// A single table file.
  static DataSet FromFile(const std::filesystem::path& file);

  /// Writes the archive of all tables, and beside it those of the languages and the data's revision.
  void Pack(const std::filesystem::path& archive) const;
  /// Puts a language's texts into the client. Nothing is loaded from archives.
  void UseTexts(LanguageType language) const;
  /// All that a table's records hold, with their translations.
  std::vector<std::vector<TableCell>> Records(const std::string& table) const;
  /// A table as its text file: without what new records hold anyway. In its folder translations stand apart.
  std::string Print(const std::string& table, const DataReferences* remarks = nullptr, bool translated = true) const;

  /// What the language has no text for, or one with other values, or one that nothing says any more: a line for each.
  std::string Untranslated(LanguageType language) const;

  std::map<std::string, Bytes> tables;

 private:
  struct Empty {};
  explicit DataSet(Empty) {}
  /// In each language; empty where there is none.
  using Translations = std::array<std::string, LANGUAGE_COUNT>;
  /// Notes a mistake in a cell.
  using Refuse = Function<void(std::string_view cell, std::string_view what)>;

  void ReadTable(const std::filesystem::path& file);
  Bytes PackRecord(const DataAbstract<>& table, DataRecord& record, const Refuse& refuse);
  void ReadWordings(const std::filesystem::path& file, std::optional<LanguageType> language);
  void TranslateTables();
  Bytes PackLanguage(LanguageType language) const;
  void ReadLanguage(LanguageType language, const std::filesystem::path& folder);
  std::map<std::string, std::string> WordingsIn(LanguageType language) const;
  void AddTranslations(const std::string& table, const TableRow& row, std::vector<TableCell>& cells) const;
  /// The text, or the English one.
  static const std::string& In(LanguageType language, const Translations& texts);

  std::map<std::pair<std::string, int32_t>, std::array<Translations, 5>> texts;  ///< by table and record
  std::map<std::string, Translations> wordings;
  /// The English texts of tables, by table, record and number. Translations go by the text itself.
  std::set<std::tuple<std::string, int32_t, int32_t, std::string>> originals;
  std::map<std::pair<LanguageType, std::string>, std::string> phrases;  ///< by language and English text
  std::string mistakes;
};

/// A line `Key = text` of a file.
struct WordingLine {
  int number;
  std::string key, text;
};
std::vector<WordingLine> WordingLines(const std::filesystem::path& file);

/// All tables that a data set can hold, by the names of their files.
const std::map<std::string, const DataAbstract<>*, std::less<>>& DataTables();

/// Lets clients download the archives of this folder.
void ServeArchives(WebServer& web, const std::filesystem::path& folder);

/// For tests: fills the client's tables and texts with the whole data set, in the display language.
void LoadData();

}  // namespace localworld
