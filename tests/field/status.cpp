#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "field/PlayerStatus.h"
#include "net/messages/CharacterStatus.h"
#include "tests/data/FillTable.h"

TEST(field_status, AnnouncesWhatTheServerTells) {
  PlayerStatus status;
  std::vector<std::string> heard;
  auto hp = status.onUpdateHP.Listen([&](int now, int most) { heard.push_back(fmt::format("hp {}/{}", now, most)); });
  auto money = status.onUpdateMoney.Listen([&](int64_t value) { heard.push_back(fmt::format("money {}", value)); });
  auto coins = status.onUpdateGX.Listen([&](int64_t value) { heard.push_back(fmt::format("coins {}", value)); });
  auto all = status.onUpdateStatus.Listen([&](const PlayerStatus& s, bool atLogin) {
    heard.push_back(fmt::format("level {}{}", s.level, atLogin ? " at login" : ""));
  });
  status.SetStatus({.inHP = 80, .inMaxHP = 100, .inBaseLv = 7, .inspection = 50, .inAccountMoney = 5, .arenaCoin = 3});
  EXPECT_EQ(heard, (std::vector<std::string>{"money 5", "hp 80/100", "coins 3", "level 7 at login"}));

  heard.clear();
  status.hp(200);
  status.maxHp(60);
  status.hp(-1);
  EXPECT_EQ(heard, (std::vector<std::string>{"hp 100/100", "hp 100/60", "hp 0/60"}));

  status.Inspection(40);
  EXPECT_EQ(status.MaxInspection(), 50);
  status.Inspection(70);
  EXPECT_EQ(status.MaxInspection(), 70);
}

TEST(field_status, TheBestPowerOpensMarkets) {
  auto mode = [](int id, int type, int power, int tier) {
    return FilledRecord{{"id", id}, {"type", type}, {"needInspection", power}, {"marketTier", tier}};
  };
  FillTable(gr().pvPvEBattleRoyalData, {mode(1, 1, 100, 1), mode(2, 1, 200, 2), mode(3, 3, 0, 9)});
  PlayerStatus status;
  EXPECT_EQ(status.marketTier(), 0);
  status.Inspection(250);
  status.Inspection(50);
  EXPECT_EQ(status.marketTier(), 2);
  gr().pvPvEBattleRoyalData.Clear();
}
