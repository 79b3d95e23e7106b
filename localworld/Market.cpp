#include "net/messages/Market.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "localworld/Clock.h"
#include "localworld/GameServer.h"
#include "localworld/Items.h"
#include "localworld/Mail.h"
#include "localworld/Progress.h"
#include "localworld/Shop.h"
#include "shop/UserMarketData.h"

namespace localworld {
namespace {

using Bag = InventoryListResponsePacket::Bag;
constexpr int32_t daysOnSale = 3;
constexpr int64_t firstOffered = 1'000'000'000;  ///< unique numbers of things on the market

int32_t UnixNow() { return static_cast<int32_t>(SinceEpoch() / std::chrono::seconds(1)); }

AuctionDisplayInfo Describe(const Offer& offer) {
  AuctionDisplayInfo info;
  info.productsNo = offer.number, info.ownerNo = offer.owner;
  info.itemNo = offer.item.itemNo, info.itemUid = offer.item.itemUniqueNo;
  info.totalItemCount = offer.count, info.currentItemCount = offer.sold ? 0 : offer.count;
  info.price = offer.price;
  info.buildCount = offer.item.upgrade_count, info.buildStatusRate = offer.item.build_status_rate;
  info.createdDate = offer.until - daysOnSale * 86400, info.expireDate = offer.until;
  return info;
}

/// The neighbours buy, too: what is cheap within a minute, what is as dear as their own within a day.
void SellToNeighbours(Account& account) {
  constexpr double soonest = 60, latest = 86400;
  account.fame.StartDay();
  for (auto& offer : account.market) {
    auto* element = offer.item.itemElement();
    if (offer.owner || offer.sold || !element || element->userMarketMaxPrice <= 0) continue;
    double dearness = static_cast<double>(offer.price) / offer.count / MarketValue(*element);
    double since = UnixNow() - (offer.until - daysOnSale * 86400);
    bool isWanted = dearness <= 1 && since >= soonest + std::pow(dearness, 3) * (latest - soonest);
    bool isDear = offer.price > Fame::cheap;
    offer.sold = isWanted && (!isDear || account.fame.dearSales < Fame::dearSalesADay);
    account.fame.dearSales += offer.sold && isDear;
  }
}

/// The neighbours always sell one of everything.
void StockUp(std::vector<Offer>& offers) {
  std::erase_if(offers, [](auto& offer) { return offer.owner && offer.until < UnixNow(); });
  int64_t number = 1000;
  std::set<int32_t> there;
  for (auto& offer : offers) {
    number = std::max(number, offer.number);
    if (offer.owner) there.insert(offer.item.itemNo);
  }
  for (auto* element : gr().itemData.values()) {
    if (!element->isEquipment() || element->userMarketMaxPrice <= 0 || there.contains(element->itemNo)) continue;
    Offer offer{++number, 9001 + Random::Range(0, 8), NewItem(element->itemNo), 1};
    offer.item.itemUniqueNo = firstOffered + number;
    offer.price = Random::Range(MarketValue(*element), static_cast<int32_t>(element->userMarketMaxPrice) + 1);
    offer.until = UnixNow() + daysOnSale * 86400;
    offers.push_back(std::move(offer));
  }
}

bool HasStatuses(const UserMarketProductsSearchRequest& wanted, const Bag& item) {
  return std::ranges::all_of(wanted.search_item_random_status_types_list, [&](auto& group) {
    return std::ranges::any_of(item.additional_status_array, [&](auto& status) {
      return std::ranges::count(group, static_cast<int32_t>(status.status_type)) > 0;
    });
  });
}

bool HasAttributes(const UserMarketProductsSearchRequest& wanted, const Bag& item) {
  auto has = item.itemAttributeData.item_attribute_id_list.value_or(std::vector<int32_t>());
  return std::ranges::all_of(wanted.search_item_attribute_id_array,
                             [&](int32_t id) { return id == 0 || std::ranges::count(has, id) > 0; });
}

bool Matches(const UserMarketProductsSearchRequest& wanted, const Offer& offer) {
  auto* element = offer.item.itemElement();
  auto within = [](auto value, auto low, auto high) { return value >= low && (!high || value <= high); };
  if (!element || offer.sold || offer.until < UnixNow()) return false;
  auto& items = wanted.searchItemNos;
  return (items.empty() || std::ranges::count(items, element->itemNo)) &&
         within(element->ItemKindId(), wanted.fullCategoryMin, wanted.fullCategoryMax) &&
         within(element->tier, wanted.search_item_tier_min, wanted.search_item_tier_max) &&
         within(element->rarity, wanted.search_item_rarity_min, wanted.search_item_rarity_max) &&
         within(offer.price, wanted.minPrice, wanted.maxPrice) &&
         within(offer.item.upgrade_count, wanted.search_item_build_lv, 0) &&
         within(offer.item.build_status_rate, wanted.search_item_build_status_rate_min,
                wanted.search_item_build_status_rate_max) &&
         HasStatuses(wanted, offer.item) && HasAttributes(wanted, offer.item) &&
         (!wanted.season_id || wanted.season_id == element->seasonId) &&
         (!wanted.search_display_no || wanted.search_display_no == offer.number) &&
         (!wanted.search_owner_character_no || wanted.search_owner_character_no == offer.owner);
}

int64_t Rank(AuctionOrder order, const Offer& offer) {
  auto* element = offer.item.itemElement();
  bool isDescending = static_cast<int32_t>(order) % 2 == 0;
  int64_t value = offer.number;
  switch (isDescending ? static_cast<AuctionOrder>(static_cast<int32_t>(order) - 1) : order) {
    case AuctionOrder::PriceAsc:
      value = offer.price;
      break;
    case AuctionOrder::ItemTierAsc:
      value = element->tier;
      break;
    case AuctionOrder::ItemRarityAsc:
      value = element->rarity;
      break;
    case AuctionOrder::ItemBuildLvAsc:
      value = offer.item.upgrade_count;
      break;
    case AuctionOrder::ItemBuildStatusRateAsc:
      value = offer.item.build_status_rate;
      break;
    default:
      break;
  }
  return isDescending ? -value : value;
}

UserMarketProductsSearchResponse Search(Account& account, const UserMarketProductsSearchRequest& wanted) {
  std::vector<const Offer*> found;
  StockUp(account.market);
  SellToNeighbours(account);
  for (auto& offer : account.market) {
    if (wanted.onlyOwn ? offer.owner == 0 : offer.owner && Matches(wanted, offer)) found.push_back(&offer);
  }
  std::ranges::sort(found, {}, [&](auto* offer) { return std::pair(Rank(wanted.order1, *offer), offer->number); });
  UserMarketProductsSearchResponse answer;
  for (auto* offer : found) {
    if (std::ssize(answer.infos) < wanted.limit) answer.infos.push_back(Describe(*offer));
  }
  return answer;
}

ServerApiResult Sell(Account& account, const UserMarketRegistProductsRequest& request) {
  auto item = FindSpare(account, request.itemUid);
  if (!item || request.price < 1) return GAMEAPIRESULT_ITEM_NOTFOUND_UID;
  if (item->tradeState == InventoryListResponsePacket::FORBIT) return GAMEAPIRESULT_ITEMMAS_PERMISSION;
  Offer offer{.item = *item.operator->(), .count = request.amount, .price = request.price};
  if (!item.Take(request.amount)) return GAMEAPIRESULT_TOO_LOW_AMOUNT;
  for (auto& other : account.market) offer.number = std::max(offer.number, other.number + 1);
  offer.item.itemUniqueNo = firstOffered + offer.number;  // the rest of the stack keeps its own
  offer.item.itemCount = request.amount;
  offer.until = UnixNow() + daysOnSale * 86400;
  account.market.push_back(std::move(offer));
  return GAMEAPIRESULT_OK;
}

/// The money of what was sold, or the thing itself.
UserMarketUnRegistProductsResponse TakeBack(Account& account, int64_t number) {
  auto offer = std::ranges::find(account.market, number, &Offer::number);
  if (offer == account.market.end() || offer->owner) return {GAMEAPIRESULT_AUCTION_DISPLAY_NOT_EXIST, 0, number};
  int64_t gain = offer->sold ? offer->price : 0;
  account.money += gain;
  if (!offer->sold) account.Return(offer->item);
  account.market.erase(offer);
  return {GAMEAPIRESULT_OK, gain, number};
}

UserMarketBuyProductsResponse Buy(Account& account, int64_t number) {
  auto offer = std::ranges::find(account.market, number, &Offer::number);
  if (offer == account.market.end()) return {GAMEAPIRESULT_AUCTION_SOLD_OUT, 0, number};
  if (offer->price > account.money) return {GAMEAPIRESULT_TOO_LOW_MONEY, 0, number};
  if (!account.HasRoom(offer->item.itemNo, offer->count)) return {GAMEAPIRESULT_INVENTRY_STACK_OVERFLOW, 0, number};
  auto* element = offer->item.itemElement();
  auto isCleared = [&](int32_t no) { return HasReached(account, no); };
  if (element && UserMarketUtil::Missing(*element, account.fame.rank.season_id, isCleared)) {
    return {GAMEAPIRESULT_AUCTION_NOT_CLEAR_ACHIEVE, 0, number};
  }
  int64_t price = offer->price;
  account.money -= price;
  account.Return(offer->item);
  account.market.erase(offer);
  return {GAMEAPIRESULT_OK, price, number};
}

}  // namespace

int32_t MarketValue(const ItemElement& item) { return std::max(1, static_cast<int32_t>(item.userMarketMaxPrice / 2)); }

void Offer::Fields(Wire& w) {
  w.int64(number);
  w.int32(owner);
  w.record(item);
  w.int32(count);
  w.int64(price);
  w.int32(until);
  w.boolean(sold);
}

void AnswerMarketRequests(GameServer& server) {
  server.OnAccount<UserMarketProductsSearchRequest>(
      [](Client& client, Account& account, const UserMarketProductsSearchRequest& request) {
        client.Send(Search(account, request));
      });
  server.OnAccount<UserMarketItemDetailRequest>(
      [](Client& client, Account& account, const UserMarketItemDetailRequest& request) {
        auto offer = std::ranges::find(account.market, request.productsNo, &Offer::number);
        bool exists = offer != account.market.end();
        client.Send(UserMarketItemDetailResponse{exists ? GAMEAPIRESULT_OK : GAMEAPIRESULT_AUCTION_DISPLAY_NOT_EXIST,
                                                 request.itemUid, exists ? offer->item : Bag()});
      });
  server.OnAccount<UserMarketRegistProductsRequest>(
      [](Client& client, Account& account, const UserMarketRegistProductsRequest& request) {
        auto result = Sell(account, request);
        client.Send(UserMarketRegistProductsResponse{{result}});
        if (result == GAMEAPIRESULT_OK) Count(client, AchieveType::PutOnMarket);
        client.server.accounts.Save();
      });
  server.OnAccount<UserMarketUnRegistProductsRequest>(
      [](Client& client, Account& account, const UserMarketUnRegistProductsRequest& request) {
        client.Send(TakeBack(account, request.productsNo));
        client.server.accounts.Save();
      });
  server.OnAccount<UserMarketBuyProductsRequest>(
      [](Client& client, Account& account, const UserMarketBuyProductsRequest& request) {
        client.Send(Buy(account, request.productsNo));
        client.server.accounts.Save();
      });
}

}  // namespace localworld
