/*
 * Checks that an inventory item finds its table rows, by its own number at first and by
 * relic_box_item_no once that is set. The tables belong to the shared GlobalResources instance, so
 * they are filled before the item is asked.
 */
#include "data/FillTable.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "net/messages/Inventory.h"

TEST(net_messages, ItemsKnowTheirRecords) {
  auto& tables = GlobalResources::instance();
  FillTable(tables.itemData, {{{"itemNo", 7}, {"gettingExpirationMinits", 10}, {"rarity", 3}},
                              {{"itemNo", 8}, {"relicItemValueId", 1}}});
  FillTable(tables.relicItemValueData,
            {{{"id", 1}, {"rarity", 3}, {"randomstatusMin", 0}, {"randomstatusMax", 50}, {"value", 900}}});
  DateTime received(std::chrono::hours(1));
  InventoryListResponsePacket::Bag item{.itemNo = 7, .build_status_rate = 50, .getDate = received};
  EXPECT_EQ(item.overwrittenItemElement()->itemNo, 7);
  EXPECT_EQ(item.relicItemValue(), 0);
  // The ten minutes of row 7 count from getDate and include their last moment: 10:00 is still
  // valid, 10:01 is not.
  EXPECT_TRUE(item.IsValidityItem(received + std::chrono::minutes(10)));
  EXPECT_FALSE(item.IsValidityItem(received + std::chrono::minutes(10) + std::chrono::seconds(1)));
  EXPECT_TRUE(item.IsValiditySubbagItem(received + std::chrono::hours(9)));

  item.relic_box_item_no = 8;
  EXPECT_EQ(item.overwrittenItemElement()->itemNo, 8);
  EXPECT_EQ(item.relicItemValue(), 900);
}
