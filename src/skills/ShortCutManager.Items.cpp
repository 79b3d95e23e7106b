#include "skills/ShortCutManager.h"
#include "api/BattleRoyal.h"
#include "api/Items.h"
#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "core/RaisedFlag.h"
#include "core/wordings/skills.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemGroups.h"
#include "field/PlayerController.h"
#include "items/ItemInstance.h"
#include "items/ItemUtil.h"
#include "resources/UISoundManager.h"
#include "social/Chat.h"
#include "ui/widgets/Toast.h"

namespace {

using Type = TacticalItemElement::Type;

/// Only one of these protects the player at a time.
void EndOthers(Type type) {
  PlayerController& player = *PlayerController::inst;
  bool isExclusive = type == Type::Transform || type == Type::Shield || type == Type::Smoke;
  if (!isExclusive) return;
  if (type != Type::Transform) player.EndTransform();
  if (type != Type::Shield) player.EndShield();
  if (type != Type::Smoke) player.EndHidding();
}

}  // namespace

void ShortCutManager::TacticalItemCastStart(const ItemElement* itemElement, int64_t uid) {
  PlayerController& player = *PlayerController::inst;
  if (!itemElement || !ItemUtil::MayUseWithPopUp(*itemElement, player.isHPMax())) return;
  const TacticalItemElement* row = TacticalOf(itemElement);
  if (itemElement->isTacticalItem() && !row) return;
  if (row && row->type == Type::Shield && player.IsShield()) {
    return Toast(Text::ItemCheckUI47);
  }
  AllButtonCancel();
  tacticalItemCastManager.Start(itemElement, uid);
}

void ShortCutManager::TacticalItemUseStart(const ItemElement* itemElement, int64_t uid) {
  if (itemElement) StartTask(UseTacticalItem(itemElement, uid));
}

Task ShortCutManager::UseTacticalItem(const ItemElement* item, int64_t uid) {
  lastUseCastItem = item;
  const TacticalItemElement* row = TacticalOf(item);
  EndOthers(row ? row->type : Type::None);

  int32_t result = 0, count = 1;
  if (RaisedFlag waits(isItemUsing); uid < 1) {
    auto answer = co_await CommonApi::PvPvEBattleRoyalUseItemRequest(item->itemNo, false, 0);
    if (!answer) {
      if (auto* match = GameSystem::battleRoyal()) match->UpdatePouchRequset();  // it may be drunk all the same
      co_return;
    }
    result = answer->result;
    count = answer->result_item_count;
  } else {
    auto answer = co_await CommonApi::UseItemStart(uid, false, 0);
    if (!answer) co_return;
    result = answer->inResult;
  }
  if (result != GAMEAPIRESULT_OK) co_return;
  if (item->isUseItem()) {
    Chat::AddSystemMessage(Say(Text::ShortcutItemUseUI6, item->fullName()));
  }
  if (auto known = tacItemShortcut->GetRegistedItemInstance(item->itemNo)) known->StartCoolTimeCount(item->cooltime);
  using Sound = UISoundManager::SoundType;
  UISoundManager::PlaySound(item->isArmor() ? Sound::UseTacticalItems : Sound::UsePotion);
  onItemUsed(item->itemNo, uid, count);
}

void ShortCutManager::ItemConsume(int64_t itemUid, int32_t consumeCount) {
  auto places = normalShortcut->GetIndexs_ItemUniqueID(itemUid);
  if (places.empty()) return;
  auto* first = dynamic_cast<ItemShortcutData*>(normalShortcut->At(places[0].page, places[0].slot));
  if (!first || !first->itemInstance) return;
  std::shared_ptr<ItemInstance> item = first->itemInstance;
  item->amount -= consumeCount;
  for (size_t i = 0; i < controllers.size(); ++i) {
    auto* content = dynamic_cast<ItemShortcutData*>(normalShortcut->At(shortCutPageIndex, static_cast<int32_t>(i)));
    if (!content || content->uniqueId() != itemUid) continue;
    content->SetItemInfo(item);
    Show(*controllers[i], *content);
  }
}

std::pair<bool, bool> ShortCutManager::GetIsEquipTacticalItem(int32_t itemNo) const {
  return GetIsEquipTacticalItem(gr().itemData.Find(itemNo));
}

std::pair<bool, bool> ShortCutManager::GetIsEquipTacticalItem(const ItemElement* itemElement) const {
  if (!itemElement || !itemElement->isTacticalItem() || !tacItemShortcut) return {};
  auto* content = tacItemShortcut->At(shortCutPageIndex, 0);
  return {content && content->uniqueId() == itemElement->itemNo, false};
}
