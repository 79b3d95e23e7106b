// Packs the local world's data into the archives that the client downloads, prints and explains it.
#include <fstream>

#include "localworld/DataReferences.h"
#include "localworld/DataReport.h"
#include "localworld/PaperPlay.h"

namespace {

constexpr const char* usage =
    "dataset pack FOLDER ARCHIVE         the text files into an archive, and the languages' beside it\n"
    "dataset tidy FOLDER [TABLE …]       writes text files anew, as they should look\n"
    "dataset print ARCHIVE TABLE         a table as its text file\n"
    "dataset print TABLE.bytes           the same without translations and remarks\n"
    "dataset item|field NUMBER           what the client makes of it; also: dataset skill ID\n"
    "dataset hours                       what somebody wears, earns and faces in the first twenty\n"
    "FOLDER is localworld/data.\n";

void WriteText(const std::filesystem::path& path, const std::string& text) {
  std::ofstream file(path);
  file << text;
  if (!file.flush()) throw std::runtime_error("can't write " + path.string());
}

void Tidy(const std::filesystem::path& folder, std::vector<std::string> tables) {
  localworld::DataSet data(folder);
  localworld::DataReferences remarks(data);
  if (tables.empty()) {
    for (auto& [name, table] : data.tables) tables.push_back(name);
  }
  for (auto& table : tables) WriteText(folder / (table + ".yaml"), data.Print(table, &remarks, false));
}

std::string Describe(const std::string& kind, const std::string& which) {
  localworld::LoadData();
  std::string text = kind == "item"    ? localworld::DescribeItem(std::stoi(which))
                     : kind == "field" ? localworld::DescribeField(std::stoi(which))
                                       : localworld::DescribeSkill(which);
  return text.empty() ? "there is none\n" : text;
}

}  // namespace

int main(int count, char** arguments) try {
  std::vector<std::string> words(arguments + 1, arguments + count);
  std::string command = words.empty() ? "" : words[0];
  StringTable::languageType(LanguageType::English);
  if (command == "pack" && words.size() == 3) {
    localworld::PackData(words[1], words[2]);
  } else if (command == "tidy" && words.size() >= 2) {
    Tidy(words[1], {words.begin() + 2, words.end()});
  } else if (command == "print" && words.size() == 2) {
    auto data = localworld::DataSet::FromFile(words[1]);
    fmt::print("{}", data.Print(data.tables.begin()->first));
  } else if (command == "print" && words.size() == 3) {
    auto data = localworld::DataSet::FromArchive(words[1]);
    localworld::DataReferences remarks(data);
    fmt::print("{}", data.Print(words[2], &remarks));
  } else if (command == "hours") {
    localworld::LoadData();
    fmt::print("{}", localworld::Describe(localworld::PlayOnPaper(20)));
  } else if ((command == "item" || command == "field" || command == "skill") && words.size() == 2) {
    fmt::print("{}", Describe(command, words[1]));
  } else {
    fmt::print(stderr, "{}", usage);
    return 2;
  }
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
