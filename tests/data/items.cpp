/*
 * Checks how items are found and sorted into kinds, what their columns turn into, how their
 * descriptions are put together and how experience raises their level. Successors, tier names and
 * the like come from other tables, so the first test fills the shared ones behind gr().
 */
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"
#include "tests/data/FillTable.h"

using Kind = ItemElement::NewItemKind;
using SubKind = ItemElement::NewItemSubKind;

TEST(data_items, NumbersOutOfUseLeadToTheirSuccessor) {
  FillTable(gr().itemData, {{{"itemNo", 5}, {"jpName", "Sword"}, {"tier", 2}, {"itemKind", 2}}});
  FillTable(gr().itemGarbageConvertData,
            {{{"targetItemNo", 4}, {"convertItemNo", 5}}, {{"targetItemNo", 3}, {"convertItemNo", 4}}});
  FillTable(gr().itemTierData, {{{"id", 2}, {"equipNameHeader", "Fine"}}});
  // 4 has no row and leads to 5, whose tier 2 puts "Fine" before the name. IsExist asks for the
  // number itself and follows no successor.
  EXPECT_EQ(gr().itemData.Find(4)->fullName(), "Fine Sword");
  EXPECT_FALSE(gr().itemData.IsExist(4));
  // 3 leads to 4, which has no row either, and the search ends there although 4 would lead on to
  // 5.
  EXPECT_EQ(gr().itemData.Find(3), nullptr) << "one step only";
  EXPECT_EQ(gr().itemData.FindAll(4, ItemData::HasUpperItemsLevel).size(), 1u);
}

TEST(data_items, KindsDecideWhatAnItemIs) {
  ItemElement item;
  // Changes the one shared item and returns it. Checks that use the item directly go on with the
  // kinds set last, so the order of the lines matters.
  auto is = [&](Kind kind, SubKind subKind) {
    item.itemKind = static_cast<uint8_t>(kind);
    item.itemsubKind = static_cast<uint8_t>(subKind);
    return &item;
  };
  EXPECT_FALSE(is(Kind::WEAPON, SubKind::TWO_HAND_BLUNT)->isHead()) << "shares the number of head armour";
  EXPECT_TRUE(item.isTwoHandWeapon());
  EXPECT_EQ(item.toInventoryType(), InventoryType::BAG_EQUIP);
  EXPECT_TRUE(is(Kind::ARMOR, SubKind::HEAD)->isHead());
  // A filter is the kind times 1000 plus the sub kind, and a 0 in either part fits anything: 3000
  // takes any armour, 11 takes sub kind 11 of any kind. 2011 has the right sub kind but another
  // kind.
  for (int32_t any : {0, 3000, 3011, 11}) EXPECT_TRUE(item.IsMatch(any)) << any;
  EXPECT_FALSE(item.IsMatch(2011));
  // The same sub kind is an accessory as avatar armour and a charm as armour, so neither number is
  // enough alone.
  EXPECT_TRUE(is(Kind::AVATAR_ARMOR, SubKind::CHARM_CIRCLE)->isAccessory());
  EXPECT_FALSE(item.isCharm());
  EXPECT_TRUE(is(Kind::ARMOR, SubKind::CHARM_CIRCLE)->isCharm());
  EXPECT_TRUE(is(Kind::USE, SubKind::SELL_ITEM)->isMultiUseItem());
  EXPECT_FALSE(item.isCoupon()) << "worth nothing";
}

TEST(data_items, ColumnsDeriveWhatIsMissing) {
  ItemData items;
  FillTable(items, {{{"itemNo", 1},
                     {"itemKind", 7},
                     {"rarity", 4},
                     {"iconPath", "icons/1"},
                     {"modelPath", "a/Prefabs/b"},
                     {"defaultColors", "ff0000", "", "#00ff0080", "red?"},
                     {"randomStatusRelotteryAvgLimit", 3, 4}},
                    {{"itemNo", 2}, {"itemKind", 2}, {"defaultColors", "ff0000"}}});
  auto* item = items.Find(1);
  // No frame and no small icon are filled in: the frame follows from the rarity, the small icon is
  // the normal one.
  EXPECT_EQ(item->iconFrameId, 4);
  EXPECT_EQ(item->smallIconPath, "icons/1");
  EXPECT_EQ(item->modelPath, "a/b");
  EXPECT_EQ(item->defaultColors[0], (Color32{255, 0, 0, 255}));
  // Eight digits include the opacity, 80 in hex being 128. Colours keep their places here, with
  // empty ones between, and the sign before the digits may be missing.
  EXPECT_EQ(item->defaultColors[2], (Color32{0, 255, 0, 128}));
  EXPECT_FALSE(item->defaultColors[1] || item->defaultColors[3]);
  EXPECT_EQ(item->randomStatusRelotteryAvgLimit, 3);
  EXPECT_FALSE(items.Find(2)->hasAnyDefaultColor()) << "a weapon has none";
}

TEST(data_items, DescriptionsTellThePeriods) {
  for (auto [name, text] : {std::pair("ItemDataUI10", "Gone then."),
                            {"ItemDataUI11", "Kept"},
                            {"ItemDataUI12", "Works"},
                            {"ItemDataUI13", "No effect then."}}) {
    StringTable::StringTableSetValue(name, text);
  }
  StringTable::languageType(LanguageType::Japanese);
  ItemData items;
  FillTable(items, {{{"itemNo", 1}, {"jpDescription", "Old."}, {"endTime", "2023/4/1", "9:30"}},
                    {{"itemNo", 2}, {"endTime", "2023/4/1"}, {"affectEndTime", "2023/04/01"}},
                    {{"itemNo", 3}, {"jpDescription", "New."}}});
  // An end time alone gives one line for how long the item is kept. The date is padded with zeros,
  // the hour isn't. A blank line parts this from the description.
  EXPECT_EQ(items.Find(1)->jpDescription(), "Old.\n\nKept: ～2023/04/01 9:30\nGone then.\n");
  // When the effect ends at the same time, one line tells both periods and both hints follow.
  // Without a description there is no blank line in front.
  EXPECT_EQ(items.Find(2)->jpDescription(), "Works: ～2023/04/01 0:00\nGone then.\nNo effect then.\n");
  EXPECT_EQ(items.Find(3)->jpDescription(), "New.");
}

TEST(data_items, ExperienceRaisesLevels) {
  ItemLevelData levels;
  // The rows are out of order on purpose: the level decides, not the place in the file. "exp" is
  // what it costs to leave a level.
  FillTable(levels, {{{"tableId", 7}, {"level", 0}, {"exp", 100}},
                     {{"tableId", 7}, {"level", 2}, {"exp", 300}, {"unlockedSubSlotNum", 2}},
                     {{"tableId", 7}, {"level", 1}, {"exp", 200}, {"unlockedSubSlotNum", 1}}});
  struct {
    int64_t pool;
    int32_t level;
    int64_t left;
  } cases[] = {{99, 0, 99}, {100, 1, 0}, {650, 2, 50}, {700, 2, 100}};
  for (auto& [pool, level, left] : cases) {
    // The two amounts are added up before levels are paid for. 650 pays 100, 200 and 300 and
    // leaves 50. The last price is taken too, although the level stays at 2 because there is no
    // higher one.
    auto [element, remainder] = levels.FindByAddExp(7, 0, pool - 9, 9);
    EXPECT_EQ(element->level, level) << pool;
    EXPECT_EQ(remainder, left) << pool;
  }
  // An unknown table gives no level and hands back the whole sum, 1 + 2.
  EXPECT_EQ(levels.FindByAddExp(8, 0, 1, 2), std::pair(static_cast<const ItemLevelElement*>(nullptr), int64_t{3}));
  // -1 stands for the highest level: 100 + 200 lead from 0 to 2, and the 300 of level 2 itself
  // isn't counted.
  EXPECT_EQ(levels.CalcTotalExp(7, 0, -1), 300);
  // Slots count from 0. Slot 1 needs two unlocked ones, which level 2 is the first to have. Slot 2
  // would need three, which no level offers, hence -1.
  EXPECT_EQ(levels.GetRandomStatusUnlockLevel(7, 1), 2);
  EXPECT_EQ(levels.GetRandomStatusUnlockLevel(7, 2), -1);
  FillTable(levels, {{{"tableId", 7}, {"level", 1}}});
  EXPECT_EQ(levels.GetMaxLv(7), 1) << "nothing is left of the earlier file";
}
