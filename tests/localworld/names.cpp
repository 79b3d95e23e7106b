/*
 * Searches the client's sources, layouts and data tables for the wordings and pictures they name,
 * and checks that each one found can be resolved. The search is textual: ForEachSource hands over
 * whole files, and the tests cut names out of them with simple string rules, so a name put
 * together at run time escapes them. What can't be resolved is gathered in a set and compared with
 * an empty one at the end, so a single failure lists it all. The folders are relative, so the
 * working directory must be the one that holds src and assets.
 */
#include "core/LanguageNames.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemRandomStatusData.h"
#include "engine/File.h"
#include "items/RandomStatusUtil.h"
#include "localworld/DataSet.h"
#include "ui/framework/SpritePackManager.h"

namespace {

/// Each file of the client that can name a wording or a picture.
void ForEachSource(const Function<void(const std::string& path, std::string_view text)>& visit) {
  for (const char* folder : {"src", "assets/ui"}) {
    for (auto& file : std::filesystem::recursive_directory_iterator(folder)) {
      auto kind = file.path().extension();
      if (kind == ".cpp" || kind == ".h" || kind == ".xml") visit(file.path(), ReadText(file));
    }
  }
}

bool IsPicture(const std::string& name) {
  using Atlas = SpritePackManager::AtlasType;
  // Counts through the enumerators, so those from ItemIcon to GameEvent must stay consecutive, and
  // an atlas outside this range isn't searched.
  for (auto atlas = Atlas::ItemIcon; atlas <= Atlas::GameEvent; atlas = Atlas(int(atlas) + 1)) {
    if (SpritePackManager::instance()->GetSprite(atlas, name)) return true;
  }
  return false;
}

struct localworld_names : testing::Test {
  TestLoop loop;
  LogCapture log;
  localworld_names() {
    StringTable::SystemWordingDataLoad();
    localworld::LoadData();
  }
};

}  // namespace

TEST_F(localworld_names, EveryWordingThatTheClientAsksForHasAText) {
  std::set<std::string, std::less<>> keys;
  // The first letter is left out so that "Wordings" and "wordings" both match. The second pass
  // skips these files, since there each key would count as used.
  auto declares = [](std::string_view path) {
    return path.starts_with("src/core/") && path.find("ordings") != path.npos;
  };
  ForEachSource([&](const std::string& path, std::string_view text) {
    constexpr std::string_view mark = "WORDING(";
    if (!declares(path)) return;
    for (size_t at = 0; (at = text.find(mark, at)) != text.npos;) {
      at += mark.size();
      keys.emplace(text.substr(at, text.find(')', at) - at));
    }
  });
  std::set<std::string> missing;
  ForEachSource([&](const std::string& path, std::string_view text) {
    if (declares(path)) return;
    constexpr auto isLetter = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
    // Compares whole identifiers, so a key "Sort" is not found inside "SortTitle".
    for (auto at = text.begin(); at != text.end();) {
      auto start = std::find_if(at, text.end(), isLetter);
      at = std::find_if_not(start, text.end(), isLetter);
      std::string_view word(start, at);
      if (keys.contains(word) && !HasWording(word)) missing.emplace(word);
    }
  });
  missing.erase("SortTitle");         // a function is called so too
  missing.erase("CommonRunkingUI4");  // 1st, 2nd and 3rd need no wording
  // These texts are chosen by a number at run time, which the search above can't see, so each
  // status type is asked directly.
  for (auto* type : gr().itemRandomStatusTypeData.values()) {
    EXPECT_NE(RandomStatusUtil::GetStatusText(RandomStatusType(type->id)), "") << type->id;
    EXPECT_NE(RandomStatusUtil::GetStatusDetailText(RandomStatusType(type->id)), "") << type->id;
  }
  EXPECT_EQ(missing, std::set<std::string>());
}

TEST_F(localworld_names, EveryPictureThatTheClientAsksForExists) {
  std::set<std::string> missing;
  auto check = [&](const std::string& name, const std::string& where) {
    if (!name.empty() && !IsPicture(name)) missing.insert(where + ": " + name);
  };
  ForEachSource([&](const std::string& path, std::string_view text) {  // GetSprite(image, Atlas::Icon, … "key2" …);
    for (size_t at = text.find("Atlas"); at != text.npos; at = text.find("Atlas", at + 1)) {
      std::string_view statement = text.substr(at, text.find(';', at) - at);
      // "::" stands at 5 in "Atlas::" and at 9 in "AtlasType::"; anything later belongs to another
      // word. The comma must come before the first blank or bracket, so "Atlas::Icon, "key"" is
      // taken and "Atlas::Icon)" is not.
      if (statement.find("::") > 9 || statement.find(',') > statement.find_first_of(" )(\n")) continue;
      for (size_t open = statement.find('"'); open != statement.npos;) {
        size_t close = statement.find('"', open + 1);
        std::string name(statement.substr(open + 1, close - open - 1));
        // A text that ends with '_' or contains '{' is only a part or a pattern of a name.
        if (!name.ends_with('_') && name.find('{') == name.npos) check(name, path);
        open = statement.find('"', close + 1);
      }
    }
  });
  const localworld::DataSet data;
  for (auto& [table, file] : data.tables) {
    for (auto& record : data.Records(table)) {
      for (auto& cell : record) {
        bool named = cell.quoted && (cell.name == "imagePath" || cell.name.starts_with("icon") ||
                                     cell.name.find("Icon") != cell.name.npos);
        for (auto& value : cell.values) named ? check(value, table + "." + cell.name) : void();
      }
    }
  }
  EXPECT_EQ(missing, std::set<std::string>());
}
