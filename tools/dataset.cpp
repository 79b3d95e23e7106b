// Packs the local world's data into the archives that the client downloads, and prints it as text.
#include <fstream>

#include "localworld/DataSet.h"

namespace {

constexpr const char* usage =
    "dataset pack FOLDER ARCHIVE   the text files of localworld/data into an archive, and the languages' beside it\n"
    "dataset tidy FOLDER TABLE...  writes text files anew, as all should look\n";

void WriteText(const std::filesystem::path& path, const std::string& text) {
  std::ofstream file(path);
  file << text;
  if (!file.flush()) throw std::runtime_error("can't write " + path.string());
}

}  // namespace

int main(int count, char** arguments) try {
  std::vector<std::string> words(arguments + 1, arguments + count);
  std::string command = words.empty() ? "" : words[0];
  if (command == "pack" && words.size() == 3) {
    localworld::DataSet(words[1]).Pack(words[2]);
  } else if (command == "tidy" && words.size() >= 2) {
    localworld::DataSet data(words[1]);
    if (words.size() == 2) {
      for (auto& [name, table] : data.tables) words.push_back(name);
    }
    for (size_t i = 2; i < words.size(); ++i) {
      WriteText(std::filesystem::path(words[1]) / (words[i] + ".yaml"), data.Print(words[i]));
    }
  } else {
    fmt::print(stderr, "{}", usage);
    return 2;
  }
} catch (const std::exception& error) {
  fmt::print(stderr, "{}\n", error.what());
  return 1;
}
