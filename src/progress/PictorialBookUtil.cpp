#include "progress/PictorialBookUtil.h"

#include "api/Exchange.h"
#include "api/OwnCharacter.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/progress.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "field/PlayerController.h"
#include "types/UIManagerKind.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/widgets/items/ItemAmountIcon.h"

using Category = PictorialBookObjectCategory;
using Level = PictorialBookObjectLevelElement;

namespace {

int32_t TextsAt(int32_t objectId, int32_t level) {
  auto* element = gr().pictorialBookObjectLevelData.Find(objectId, level);
  return element ? element->flavorTextLevel : 1;
}

}  // namespace

PictorialBookElementDisplayData::PictorialBookElementDisplayData(const PictorialBookObjectElement& element,
                                                                 std::optional<PictorialBookObjectData> known)
    : pictorialBookObjectElement(&element),
      pictorial_book_object_id(element.id),
      viewed(known),
      unlocked(OwnLevel() >= element.needPlayerLevel),
      badge(unlocked && !viewed) {
  if (known) object_lv = known->object_lv, object_exp = known->object_exp;
  auto& table = gr().pictorialBookObjectLevelData;
  for (auto* level : table.Find(element.id)) maxLevel = std::max(maxLevel, level->level);
  currentLevelElement = table.Find(element.id, object_lv);
  nextLevelElement = table.Find(element.id, object_lv + 1);
  flavorTextLevel = TextsAt(element.id, object_lv);
  std::tie(memoryItem, memoryItemExp) = PictorialBookUtil::GetMemoryItemInfo(element.categoryType());
}

float PictorialBookElementDisplayData::expRate() const {
  if (!nextLevelElement) return 1;
  return Clamp01(static_cast<float>(object_exp) / static_cast<float>(std::max(1, nextLevelElement->exp)));
}

// --- the items of analyses

const char* PictorialBookUtil::GetMemoryItemKey(Category category) {
  switch (category) {
    case Category::MONSTER:
      return "GuardiansMemoryItem";
    case Category::TREASURE:
      return "TreasuresMemoryItem";
    case Category::RUINUS:
      return "RestosMemoryItem";
    default:
      return "";
  }
}

std::pair<const ItemElement*, int32_t> PictorialBookUtil::GetMemoryItemInfo(Category category) {
  auto value = [&](size_t index) { return gr().constData.GetValue(GetMemoryItemKey(category), index, 0); };
  return {gr().itemData.Find(value(0)), value(1)};
}

std::vector<int32_t> PictorialBookUtil::GetMemoryItemNos() {
  std::vector<int32_t> numbers;
  for (Category category : categories) {
    if (auto* item = GetMemoryItemInfo(category).first) numbers.push_back(item->itemNo);
  }
  return numbers;
}

int32_t PictorialBookUtil::CalcMaximumUseableCount(int32_t objectId, int32_t currentLv, int32_t currentExp,
                                                   int32_t perExp) {
  int32_t exp = -currentExp;
  for (auto* level : gr().pictorialBookObjectLevelData.Find(objectId)) {
    if (level->level > currentLv) exp += level->exp;
  }
  return perExp > 0 ? std::max(0, exp + perExp - 1) / perExp : 0;
}

// --- what is new

void PictorialBookUtil::NeedBadge(int32_t value) {
  MainMenuExec::SetNoticeState(UIManagerKind::GALLERY, value);
  _needBadge = value;
}

void PictorialBookUtil::UpdateBadge() {
  CommonUtilBase::StartTask([]() -> Task {
    auto answer = co_await Exchange<PictorialBookGetObjectResponsePacket>(PictorialBookGetObjectRequestPacket());
    if (!answer) co_return;
    auto known = static_cast<int32_t>(answer->pictorial_book_user_data.object_list.size());
    NeedBadge(std::max(0, gr().pictorialBookObjectData.GetUnlockCount(OwnLevel()) - known));
  });
}

// --- rewards

PictorialBookUtil::TotalRewardData PictorialBookUtil::CalcTotalRewardItem(int32_t objectId, int32_t beforeLv,
                                                                          int32_t afterLv) {
  TotalRewardData total;
  for (int32_t lv = beforeLv + 1; lv <= afterLv; ++lv) {
    auto* level = gr().pictorialBookObjectLevelData.Find(objectId, lv);
    if (!level) continue;
    total.totalGold += level->rewardGold, total.totalShopCoin += level->rewardShopCoin;
    for (auto& item : level->rewardItems) {
      if (item.itemNo <= 0 || item.itemCount <= 0) continue;
      auto same = std::ranges::find(total.rewardItemData, item.itemNo, &Level::RewardItemData::itemNo);
      same == total.rewardItemData.end() ? total.rewardItemData.push_back(item)
                                         : void(same->itemCount += item.itemCount);
    }
    if (TextsAt(objectId, lv - 1) < level->flavorTextLevel) ++total.flavorTextCount;
  }
  return total;
}

std::vector<Ref<ItemAmountIconButton>> PictorialBookUtil::CreateRewardItemListUI(
    const TotalRewardData& rewards, SceneObject* rewardItemRoot, Function<void(int32_t itemNo)> onClick) {
  std::vector<Ref<ItemAmountIconButton>> icons;
  auto next = [&]() -> ItemAmountIconButton& {
    return *icons.emplace_back(ItemAmountIconButton::Create(rewardItemRoot));
  };
  if (rewards.totalGold > 0) next().SetMoney(rewards.totalGold);
  if (rewards.totalShopCoin > 0) next().SetMagicStone(rewards.totalShopCoin);
  for (auto& item : rewards.rewardItemData) {
    ItemAmountIconButton& icon = next();
    icon.itemIcon->SetItemInfo(item.itemNo);
    icon.amountText->text(Format("{0:N0}", item.itemCount));
    icon.onClick.Add(&icon, [onClick, no = item.itemNo](auto*) { onClick(no); });
  }
  if (rewards.flavorTextCount > 0) next().SetPictorialBookFlavorText(rewards.flavorTextCount);
  return icons;
}

std::string PictorialBookUtil::CategoryName(Category category) {
  switch (category) {
    case Category::MONSTER:
      return Say(Text::DPictorialBookUI1);
    case Category::TREASURE:
      return Say(Text::DPictorialBookUI2);
    case Category::RUINUS:
      return Say(Text::DPictorialBookUI3);
    default:
      return "";
  }
}
