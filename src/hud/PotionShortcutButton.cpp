#include "hud/PotionShortcutButton.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "items/ItemInstance.h"
#include "skills/ShortCutManager.h"

void PotionShortcutButton::SetItem(const ItemElement* item, int32_t emptyFrame) {
  element = item;
  tacticalItemElement = TacticalOf(item);
  item ? icon->itemIcon->SetItemInfo(item) : icon->itemIcon->SetNoneItemIconWithFrame(emptyFrame, emptyIcon);
  itemCount(item ? count : 0);
}

void PotionShortcutButton::itemCount(int32_t value) {
  count = value;
  icon->amountText->text(element && element->maxStack >= 2 ? std::to_string(value) : "");
}

void PotionShortcutButton::OnUpdate() {
  double remaining = coolEndTime - frameClock.realTime;
  coolText->object().active(remaining > 0);
  if (remaining > 0) {
    coolText->text(fmt::format("{:.{}f}s", std::min(remaining, 999.9), remaining >= 100 ? 0 : 1));
  }
  bool gray = remaining > 0 || count < 1 || (exGrayoutFunc && exGrayoutFunc());
  if (std::exchange(isGrayImage, gray) != gray) icon->SetGrayScale(gray);
}

bool PotionShortcutButton::IsBusy() {
  ShortCutManager& shortcuts = *ShortCutManager::m_inst;
  return shortcuts.isItemCasting() || shortcuts.isItemUsing || !PlayerController::inst->isCanItemUse();
}

void PotionShortcutButton::Use() {
  if (SceneManager::invalidInput || !element || inCoolTime() || count < 1 || IsBusy()) return;
  ShortCutManager::m_inst->TacticalItemCastStart(element, 0);
}
