#include "progress/RankPoint_RankingBarController.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"

ItemAmountIconButton* RankPoint_RankingBarController::CreateIcon(SceneObject* parent, int32_t itemNo, int32_t amount,
                                                                 Function<void(ItemAmountIconButton*)> onClick) {
  const ItemElement* item = gr().itemData.Find(itemNo);
  if (!item || amount <= 0) return nullptr;
  auto* icon = ItemAmountIconButton::Create(parent);
  icon->id = itemNo;
  if (item->isGemCoupon()) {
    icon->SetMagicStone(int64_t{amount} * item->generalValue1);
  } else if (item->isGoldCoupon()) {
    icon->SetMoney(int64_t{amount} * item->sellPriceGold);
  } else {
    icon->itemIcon->SetItemInfo(item);
    icon->amountText->text(amount > 1 ? Format("{0:N0}", amount) : "");
  }
  if (!item->isCoupon()) icon->onClick.Add(icon, std::move(onClick));
  return icon;
}

ItemAmountIconButton* RankPoint_RankingBarController::CreateGoldIcon(SceneObject* parent, int32_t amount) {
  if (amount < 1) return nullptr;
  auto* icon = ItemAmountIconButton::Create(parent);
  icon->id = -1;
  icon->SetMoney(amount);
  return icon;
}
