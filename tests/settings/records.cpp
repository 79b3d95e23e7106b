#include "engine/KeyValueStore.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "settings/LocalRecords.h"

namespace {

using State = ApplicationConfig::FirstLaunchState;
using Group = ShortcutConfig::GroupType;

struct settings_records : testing::Test {
  TestLoop loop;
  KeyValueStore& Store() { return KeyValueStore::Local(); }
  void Play(int32_t number) {
    auto* player = SceneObject::Create("player")->Add<PlayerController>();
    player->playerNo = player->playerStatus.charaNo = number;
  }
};

TEST_F(settings_records, ValuesOfEveryTypeComeBack) {
  auto service = RecordStorageService::CreateLocalPrefsService();
  auto check = [&]<class T>(const char* key, const T& value, const T& other) {
    auto block = service->GetRecordBlock("block");
    block.Set(key, value);
    EXPECT_TRUE(block.Get(key, other) == value) << key;
    EXPECT_TRUE(block.Get("absent", other) == other) << key;
    RecordStorageService().GetRecordBlock("block").Set(key, other);
    EXPECT_TRUE(block.Get(key, other) == value) << "a service of the base class keeps nothing";
  };
  check("bool", true, false);
  check("byte", uint8_t{255}, uint8_t{1});
  check("short", int16_t{-300}, int16_t{1});
  check("int", 70'000, 1);
  check("long", int64_t{1} << 40, int64_t{1});
  check("float", 0.1f, 1.f);
  check("double", 0.1, 1.);
  check("text", std::string("a"), std::string("b"));
  check("pair", Vector2{1, 2}, Vector2{});
  check("date", DateTime(std::chrono::seconds(253402300799)), DateTime());
  check("enumeration", PlayerType(77), PlayerType::Pc);
  EXPECT_EQ(Store().GetText("block/bool"), "True");
  EXPECT_EQ(Store().GetText("block/date"), "9999-12-31 23:59:59");
  EXPECT_EQ(Store().GetText("block/double"), "0.1");

  auto root = service->GetRecordBlock();
  EXPECT_EQ(root.GetRecordBlock("block").Get<int32_t>("int"), 70'000);
  Store().SetFloat("p.x", 1);
  EXPECT_EQ(root.Get("p", Vector3{0, 5, 6}), (Vector3{1, 5, 6}));
  for (auto text : {"yes", "12a", "1,5", ""}) {
    Store().SetText("odd", text);
    EXPECT_TRUE(root.Get("odd", true)) << text;
    EXPECT_EQ(root.Get("odd", int64_t{3}), 3) << text;
    EXPECT_EQ(root.Get("odd", 2.5), 2.5) << text;
  }
  Store().SetText("odd", " TRUE ");
  EXPECT_TRUE(root.Get("odd", false));
}

TEST_F(settings_records, TwoCharactersKeepTheirPlacesAndShortcutsApart) {
  ShortcutConfig::ShortcutInfo jump{ShortcutKind::Jump, "high", 1, 2}, item{ShortcutKind::Item, "33"};
  Play(123);
  CharacterConfig::lastStayPosition({1, 2, 3});
  ShortcutConfig::SaveShortcutInfo(Group::Emotion, 0, 2, jump);
  Play(456);
  EXPECT_EQ(CharacterConfig::lastStayPosition(), Vector3());
  EXPECT_FALSE(ShortcutConfig::LoadShortcutInfo(Group::Emotion, 0, 2));
  CharacterConfig::lastStayPosition({4, 5, 6});
  ShortcutConfig::SaveShortcutInfo(Group::Emotion, 0, 2, item);
  KeyValueStore::CloseLocal();
  EXPECT_EQ(CharacterConfig::lastStayPosition(), (Vector3{4, 5, 6}));
  EXPECT_EQ(ShortcutConfig::LoadShortcutInfo(Group::Emotion, 0, 2), item);
  Play(123);
  EXPECT_EQ(CharacterConfig::lastStayPosition(), (Vector3{1, 2, 3}));
  EXPECT_EQ(ShortcutConfig::LoadShortcutInfo("123/Shortcut/Emotion/0/2"), jump);
}

TEST_F(settings_records, ACharacterWithoutANumberKeepsNothing) {
  for (bool there : {false, true}) {
    if (there) Play(0);
    CharacterConfig::partyMatch(false);
    EXPECT_TRUE(CharacterConfig::partyMatch());
    ShortcutConfig::SaveShortcutInfo(Group::Normal, 0, 0, {ShortcutKind::Skill, "1"});
    EXPECT_FALSE(ShortcutConfig::LoadShortcutInfo(Group::Normal, 0, 0));
  }
}

TEST_F(settings_records, TheFirstLaunchIsFollowed) {
  EXPECT_TRUE(ApplicationConfig::isFirstLaunch());
  EXPECT_FALSE(ApplicationConfig::isInherited());
  EXPECT_EQ(ApplicationConfig::lastCacheAbortVersion().ToText(), "0.0.0");
  ApplicationConfig::firstLaunchState(State::FinishLoading);
  EXPECT_EQ(Store().GetInt("isFirstLaunch"), 1);
  Store().SetInt("LonginStatusReporter_State", 2);  // as the session reports it
  EXPECT_EQ(ApplicationConfig::firstLaunchState(), State::TitleDisp);
  EXPECT_TRUE(ApplicationConfig::isInherited());
  ApplicationConfig::firstLaunchState(State::Finish);
  EXPECT_FALSE(ApplicationConfig::isFirstLaunch());
  ApplicationConfig::lastCacheAbortVersion(*Version::Parse("1.2.3"));
  EXPECT_EQ(ApplicationConfig::lastCacheAbortVersion().ToText(), "1.2.3");
}

TEST_F(settings_records, PopUpsCountForTheDeviceAndAskOnce) {
  using Counts = PopUpConditionConfig;
  Play(1);
  Counts::loseCount(-5);
  Counts::winCount(3);
  Store().Save();
  KeyValueStore::CloseLocal();
  Play(2);
  EXPECT_EQ(Counts::loseCount(), 0);
  EXPECT_EQ(Counts::winCount(), 3);
  Counts::checkedWinCount(-1);  // as at the start of a run
  EXPECT_EQ(Counts::checkedWinCount(), 3);
  Counts::winCount(4);
  EXPECT_NE(Counts::checkedWinCount(), Counts::winCount());
  Counts::checkedWinCount(4);
  EXPECT_EQ(Counts::checkedWinCount(), Counts::winCount());
}

}  // namespace
