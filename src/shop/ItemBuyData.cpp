#include "shop/ItemBuyData.h"

#include "api/Account.h"
#include "core/wordings/items.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "items/ItemUtil.h"
#include "progress/AchievementManager.h"

ItemBuyData::Kinds::Kinds(const ItemElement& item)
    : mainKind(item.itemKindType()), subKind(item.isEquippable() ? item.itemsubKind : uint8_t{0}) {}

std::string ItemBuyData::Kinds::name() const {
  using SubKind = ItemElement::NewItemSubKind;
  auto kind = static_cast<uint8_t>(mainKind);
  bool isAccessory =
      mainKind == ItemElement::NewItemKind::ARMOR &&
      (subKind == static_cast<uint8_t>(SubKind::ACCESSORY) ||
       (subKind >= static_cast<uint8_t>(SubKind::RING) && subKind <= static_cast<uint8_t>(SubKind::CHARM_STAR)));
  if (isAccessory) return Say(Text::ItemDetailUI16);
  std::string part = subKind ? ItemUtil::SubKindName(kind, subKind) : "";
  if (part.empty()) return ItemUtil::KindName(kind, subKind);
  bool isAvatar =
      mainKind == ItemElement::NewItemKind::AVATAR_WEAPON || mainKind == ItemElement::NewItemKind::AVATAR_ARMOR;
  return isAvatar ? ItemUtil::KindName(kind, subKind) + " " + part : part;
}

bool ItemBuyData::CheckOpenByAchieveShopItem(const ShopItemElement& row) {
  auto& needed = row.triggerAchieveIds;
  if (needed.empty()) return true;
  return row.isORtriggerAchieve ? std::ranges::any_of(needed, &AchievementManager::ContainsCleared)
                                : std::ranges::all_of(needed, &AchievementManager::ContainsCleared);
}

ItemBuyData::ItemBuyData(int32_t shopNo) : maxFrameCount(gr().constData.GetValue("ItemBuyMaxFrameCount", 999)) {
  for (auto* row : gr().shopItemData.Find(shopNo)) {
    auto* item = gr().itemData.Find(row->itemNo);
    if (!item || !CheckOpenByAchieveShopItem(*row)) continue;
    Kinds kinds(*item);
    auto category = std::ranges::find(contents, kinds, &Category::kinds);
    if (category == contents.end()) category = contents.insert(category, {kinds, {}});
    category->items.push_back(item);
  }
}

Task ItemBuyData::InitTask() {
  auto money = co_await CommonApi::GetCharaMoneyStart();
  if (money) haveMoney = money->inAccountMoney;
}

ItemBuyData::AddBasketResult ItemBuyData::AddBasket(const ItemElement& item, int32_t stack) {
  if (stack < 1) return AddBasketResult::DataMistake;
  if (item.buyPrice > 0) {
    stack = static_cast<int32_t>(std::min<int64_t>(stack, (haveMoney - amount) / item.buyPrice));
    if (stack < 1) return AddBasketResult::NotEnoughMoney;
  }
  int32_t most = std::max<int32_t>(1, item.maxStack), left = stack;
  for (auto& row : basketItemInfoList) {
    if (row.itemElement != &item) continue;
    int32_t added = std::min(left, std::max(0, most - row.stack));
    row.stack += added, left -= added;
  }
  while (left > 0 && currentFrameCount() < maxFrameCount) {
    basketItemInfoList.push_back({&item, std::min(left, most)});
    left -= basketItemInfoList.back().stack;
  }
  amount += item.buyPrice * (stack - left);
  return left == stack ? AddBasketResult::NotEnoughFrameCount : AddBasketResult::Success;
}

void ItemBuyData::SubBasket(const ItemElement& item, int32_t stack) {
  for (auto& row : basketItemInfoList) {
    if (row.itemElement != &item) continue;
    int32_t taken = std::min(stack, row.stack);
    row.stack -= taken, stack -= taken;
    amount -= item.buyPrice * taken;
  }
  std::erase_if(basketItemInfoList, [](auto& row) { return row.stack == 0; });
}
