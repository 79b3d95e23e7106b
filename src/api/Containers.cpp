/*
 * Fetches the items of a container, either all of them page by page or a few by their unique
 * numbers. Both ways take an index from NextRequestIndex and accept only answers that carry it.
 * Complete listings also register their type in isGetInventories, so two of the same container run
 * one after the other, while different containers can be listed side by side.
 */
#include "api/Containers.h"

#include "api/CommonApi.h"
#include "core/CommonUtilBase.h"

namespace CommonApi {
namespace {

using Page = InventoryListByPage2ResponsePacket;

/// Numbers the requests for items from 1 on, so that each finds its own answer.
int32_t NextRequestIndex() {
  // Starting over here avoids a signed overflow; the number after INT32_MAX is 1, so 0 is never
  // given out.
  if (inventoryRequestIndex == INT32_MAX) inventoryRequestIndex = 0;
  return ++inventoryRequestIndex;
}

ExchangeHandle<Page> AskPage(InventoryType type, int32_t index, int32_t page) {
  return Exchange<Page>(InventoryListByPage2Request{index, type, page},
                        [=](const Page& answer) { return answer.packet_index == index && answer.splitIdx == page; });
}

// Marks a container as being listed for as long as it lives, so each way out of List releases it.
// A copy would release the container too early.
struct Listing {
  explicit Listing(InventoryType type) : type(type) { isGetInventories.insert(type); }
  ~Listing() { isGetInventories.erase(type); }
  InventoryType type;
};

TaskOf<ItemList> List(InventoryType type) {
  co_await Until([type] { return !isGetInventories.contains(type); });
  // Has to follow the wait directly: with another wait in between, two listings could both find
  // the container free.
  Listing listing(type);
  int32_t index = NextRequestIndex();
  // Page 0 is asked for alone, because only its answer tells how many pages there are.
  auto first = co_await AskPage(type, index, 0);
  if (!first) co_return nullptr;

  constexpr int32_t mostPages = 1000;
  std::vector<ExchangeHandle<Page>> others;
  // A maxSplit of 3 asks for pages 1 and 2; 0 or 1 asks for none. The upper bound keeps a huge
  // number from the server from flooding it with requests.
  for (int32_t page = 1; page < std::min(first->maxSplit, mostPages); ++page) {
    others.push_back(AskPage(type, index, page));
    // Spreads the requests over frames, one in each, without waiting for the answers.
    co_await NextFrame();
  }
  auto all = std::make_shared<InventoryListResponsePacket>(first->capacity, first->dataS);
  for (auto& other : others) {
    // The pages are awaited in the order of their numbers, so the items keep that order however
    // the answers arrive.
    auto page = co_await other;
    // One missing page discards the whole listing, so callers never take a part for everything.
    if (!page) co_return nullptr;
    all->inBag.insert(all->inBag.end(), page->dataS.begin(), page->dataS.end());
  }
  co_return all;
}

}  // namespace

TaskHandle<ItemList> GetItemListStart(InventoryType type) { return CommonUtilBase::StartTask(List(type)); }

TaskHandle<PvPvEBags> ListupPvPvEBagStart() {
  return CommonUtilBase::StartTask([]() -> TaskOf<PvPvEBags> {
    // The bags are listed one after the other, and either can be null without the other.
    ItemList subbag = co_await List(InventoryType::PVPVE_IN_MEMORY_SUBBAG);
    ItemList killbag = co_await List(InventoryType::PVPVE_IN_MEMORY_KILLBAG);
    co_return PvPvEBags{subbag, killbag};
  });
}

Items GetInventoryItemsStart(InventoryType type, Uids uids) {
  int32_t index = NextRequestIndex();
  return Exchange<InventoryListByUniqueIdResponse>(InventoryListByUniqueIdRequest{index, type, std::move(uids)},
                                                   [=](auto& answer) { return answer.packet_index == index; });
}

Item GetInventoryItem(InventoryType type, int64_t uid) {
  auto answer = co_await GetInventoryItemsStart(type, {uid});
  // No answer and an unknown item give the same empty Bag, so callers can't tell them apart.
  co_return !answer || answer->dataS.empty() ? InventoryListResponsePacket::Bag() : answer->dataS[0];
}

}  // namespace CommonApi
