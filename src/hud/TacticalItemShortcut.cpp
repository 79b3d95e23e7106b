#include "hud/TacticalItemShortcut.h"

#include "app/GameSystem.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "field/SceneManager.h"
#include "items/ItemInstance.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "skills/ShortCutManager.h"
#include "ui/framework/PadInput.h"
#include "ui/framework/UIManager.h"

void TacticalItemShortcut::Init() {
  mainIcon->emptyIcon = "Battle_Item";
  mainIcon->SetItem(nullptr);
  mainIcon->exGrayoutFunc = PotionShortcutButton::IsBusy;
}

void TacticalItemShortcut::RegistEvent() {
  OnMapChanged(SceneManager::currentField());
  SceneManager::onCurrentFieldChanged.Add(this, &TacticalItemShortcut::OnMapChanged);
  OnUpdateBag(GameSystem::pvPvEBattleRoyalPouchItems());
  GameSystem::inst->onPvPvEBattleRoyalPouchItemsChanged.Add(this, &TacticalItemShortcut::OnUpdateBag);
  mainIcon->onClick.Add(this, [](PotionShortcutButton* button) { button->Use(); });
  ShortCutManager::m_inst->onItemUsed.Add(this, &TacticalItemShortcut::OnItemUsed);
  ShortCutManager::m_inst->onResetCoolTime.Add(this, [this] { mainIcon->coolEndTime = 0; });
}

void TacticalItemShortcut::UnregistEvent() {
  SceneManager::onCurrentFieldChanged.Remove(this);
  GameSystem::inst->onPvPvEBattleRoyalPouchItemsChanged.Remove(this);
  mainIcon->onClick.Remove(this);
  ShortCutManager::m_inst->onItemUsed.Remove(this);
  ShortCutManager::m_inst->onResetCoolTime.Remove(this);
}

void TacticalItemShortcut::OnMapChanged(const FieldElement* field) { object().active(field && field->heal_item_use); }

void TacticalItemShortcut::CheckMenuButtonEnable() {
  object().active(GameSystem::dungeonController && GameSystem::dungeonController->enableTacticalItem());
}

void TacticalItemShortcut::OnUpdate() {
  if (PadInput::GetButtonUp(PadInput::ActionType::Item2Use) && UIManager::MainUIPlays()) mainIcon->OnClick();
}

/// Transforming, shields and smoke; what heals is in the potion drawer.
void TacticalItemShortcut::OnUpdateBag(const Items& items) {
  auto fits = [](const InventoryListResponsePacket::Bag& item) {
    auto* element = item.locked || item.itemUniqueNo <= 0 ? nullptr : gr().itemData.Find(item.itemNo);
    auto* tactical = TacticalOf(element);
    using Type = TacticalItemElement::Type;
    return tactical && tactical->type != Type::None && tactical->type != Type::Recover;
  };
  auto chosen = std::ranges::find_if(items, fits);
  bool exists = chosen != items.end() && chosen->itemCount >= 1;
  mainIcon->SetItem(exists ? gr().itemData.Find(chosen->itemNo) : nullptr);
  mainIcon->itemCount(exists ? chosen->itemCount : 0);
}

/// The count follows with the pouch.
void TacticalItemShortcut::OnItemUsed(int32_t itemNo, int64_t, int32_t) {
  const ItemElement* item = mainIcon->element;
  if (item && item->itemNo == itemNo && item->cooltime > 0)
    mainIcon->coolEndTime = frameClock.realTime + item->cooltime;
}
