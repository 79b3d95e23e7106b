#include "localworld/GameServer.h"
#include "net/messages/ItemHandling.h"

namespace {

constexpr size_t itemsOnAPage = 100;

}  // namespace

void localworld::AnswerInventoryRequests(GameServer& server) {
  server.On<InventoryListByPage2Request>([](Client& client, const InventoryListByPage2Request& request) {
    if (!client.account) return;
    auto& container = client.account->Items(request.type);
    auto& items = container.items;
    size_t start = std::min(items.size(), static_cast<size_t>(std::max(request.page, 0)) * itemsOnAPage);
    size_t end = std::min(items.size(), start + itemsOnAPage);
    client.Send(InventoryListByPage2ResponsePacket{
        .result = GAMEAPIRESULT_OK,
        .packet_index = request.packet_index,
        .capacity = container.capacity,
        .maxSplit = static_cast<int32_t>((items.size() + itemsOnAPage - 1) / itemsOnAPage),
        .splitIdx = request.page,
        .dataS = {items.begin() + static_cast<ptrdiff_t>(start), items.begin() + static_cast<ptrdiff_t>(end)}});
  });
  server.OnAccount<InventoryListByUniqueIdRequest>(
      [](Client& client, Account& account, const InventoryListByUniqueIdRequest& request) {
        InventoryListByUniqueIdResponse answer{GAMEAPIRESULT_OK, request.packet_index, {}};
        for (auto& item : account.Items(request.type).items) {
          if (std::ranges::count(request.item_unique_no_array, item.itemUniqueNo)) answer.dataS.push_back(item);
        }
        client.Send(answer);
      });
}

void localworld::TellItemCounts(Client& client) {
  constexpr std::array bags{InventoryType::BAG, InventoryType::BAG_EQUIP, InventoryType::AVATAR_GARAGE};
  std::array<size_t, bags.size()> counts;
  std::ranges::transform(bags, counts.begin(), [&](auto type) { return client.account->Items(type).items.size(); });
  if (std::ranges::equal(client.itemCounts, counts)) return;
  client.itemCounts.assign(counts.begin(), counts.end());
  InventoryCountEventPacket news;
  for (InventoryType type : bags) {
    auto& bag = client.account->Items(type);
    news.inventory_count_info_array.push_back({type, static_cast<int32_t>(bag.items.size()), bag.capacity});
  }
  client.Send(news);
}
