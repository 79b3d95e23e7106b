#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/PictorialBookData.h"
#include "localworld/GameServer.h"
#include "localworld/Items.h"
#include "localworld/Progress.h"
#include "net/messages/Progress.h"
#include "progress/PictorialBookUtil.h"

namespace localworld {
namespace {

PictorialBookObjectData& BookEntry(Account& account, int32_t id) {
  auto& book = account.progress.book;
  auto found = std::ranges::find(book, id, &PictorialBookObjectData::pictorial_book_object_id);
  return found == book.end() ? book.emplace_back(PictorialBookObjectData{id, 1, 0}) : *found;
}

/// What a level brings is given at once.
PictorialBookUseMemoryItemResponsePacket Analyse(Account& account,
                                                 const PictorialBookUseMemoryItemRequestPacket& request) {
  using Reward = AchievementElement::RewardType;
  int32_t id = request.target_pictorial_book_object_id;
  auto* element = gr().pictorialBookObjectData.Find(id);
  if (!element || request.use_count < 1) return {GAMEAPIRESULT_INVAILD_PARAMETER, {}};
  PictorialBookObjectData& entry = BookEntry(account, id);
  auto [item, exp] = PictorialBookUtil::GetMemoryItemInfo(element->categoryType());
  if (!item || item->itemNo != request.use_item_no || !TakeFromBag(account, item->itemNo, request.use_count)) {
    return {GAMEAPIRESULT_TOO_LOW_COSTITEM, entry};
  }
  auto [level, rest] =
      gr().pictorialBookObjectLevelData.FindAddExp(id, entry.object_lv, entry.object_exp, exp * request.use_count);
  int32_t reached = level ? level->level : entry.object_lv;
  auto rewards = PictorialBookUtil::CalcTotalRewardItem(id, entry.object_lv, reached);
  Give(account, {Reward::Money, 0, rewards.totalGold});
  Give(account, {Reward::Gem, 0, rewards.totalShopCoin});
  for (auto& reward : rewards.rewardItemData) Give(account, {Reward::Item, reward.itemNo, reward.itemCount});
  entry.object_lv = reached, entry.object_exp = rest;
  return {GAMEAPIRESULT_OK, entry};
}

}  // namespace

void AnswerCollectionRequests(GameServer& server) {
  server.OnAccount<PictorialBookGetObjectRequestPacket>([](Client& client, Account& account, auto&) {
    client.Send(PictorialBookGetObjectResponsePacket{{account.progress.book}});
  });
  server.OnAccount<PictorialBookBadgeControlRequestPacket>(
      [](Client& client, Account& account, const PictorialBookBadgeControlRequestPacket& request) {
        size_t known = account.progress.book.size();
        BookEntry(account, request.pictorial_book_object_id);
        auto* found = gr().pictorialBookObjectData.Find(request.pictorial_book_object_id);
        if (found && account.progress.book.size() > known) {
          Count(client, AchieveType::CollectBookRegistCount, static_cast<int64_t>(found->categoryType()));
        }
        client.Send(PictorialBookBadgeControlResponsePacket{GAMEAPIRESULT_OK, request.pictorial_book_object_id});
      });
  server.OnAccount<PictorialBookUseMemoryItemRequestPacket>(
      [](Client& client, Account& account, const PictorialBookUseMemoryItemRequestPacket& request) {
        client.Send(Analyse(account, request));
        client.server.accounts.Save();
      });
  server.OnAccount<DisplayItemTableGetRequestPacket>([](Client& client, Account& account, auto&) {
    client.Send(DisplayItemTableGetResponsePacket{GAMEAPIRESULT_OK, {account.progress.shelves}});
  });
  server.OnAccount<DisplayItemTableSetRequestPacket>(
      [](Client& client, Account& account, const DisplayItemTableSetRequestPacket& request) {
        auto& shelves = account.progress.shelves;
        std::erase_if(shelves, [&](auto& shelf) { return shelf.display_index == request.display_index; });
        if (request.item_unique_no) shelves.push_back({request.display_index, request.item_unique_no});
        client.Send(DisplayItemTableSetResponsePacket{{GAMEAPIRESULT_OK}});
        client.server.accounts.Save();
      });
}

}  // namespace localworld
