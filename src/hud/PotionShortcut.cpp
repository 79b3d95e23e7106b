#include "hud/PotionShortcut.h"

#include "app/GameSystem.h"
#include "core/Collections.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "engine/Layout.h"
#include "field/SceneManager.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "skills/ShortCutManager.h"
#include "ui/framework/PadInput.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIUtil.h"

namespace {
constexpr int32_t emptyFrame = 5;
constexpr float slideSeconds = 0.2f;
}  // namespace

void PotionShortcut::Widgets(Template& t) {
  DrawerControl::Widgets(t);
  t(mainIcon, "mainIcon"), t.optional(buttonImage, "buttonImage"), t.optional(padIcon, "padIcon");
}

void PotionShortcut::Init() {
  icons.clear();
  mainIcon->SetItem(nullptr, emptyFrame);
  mainIcon->exGrayoutFunc = PotionShortcutButton::IsBusy;
}

void PotionShortcut::SetElements(const std::vector<int32_t>& itemNos, int32_t slotIndex, bool reselect) {
  shortcutIndex = slotIndex;
  autoReselect = reselect;
  for (int32_t number : itemNos) {
    auto* item = gr().itemData.Find(number);
    if (!item) continue;
    auto* button = UIUtil::CreateUI<PotionShortcutButton>("UGUI/MainUI/PotionShortcutButton", contentPanel());
    button->SetItem(item);
    icons.push_back(button);
  }
  if (_button) _button->object().active(itemNos.size() > 1);
}

void PotionShortcut::RegistEvent() {
  DrawerControl::RegistEvent();
  OnMapChanged(SceneManager::currentField());
  SceneManager::onCurrentFieldChanged.Add(this, &PotionShortcut::OnMapChanged);
  OnUpdateBag(GameSystem::pvPvEBattleRoyalPouchItems());
  GameSystem::inst->onPvPvEBattleRoyalPouchItemsChanged.Add(this, &PotionShortcut::OnUpdateBag);
  for (auto& icon : icons) icon->onClick.Add(this, &PotionShortcut::OnClickCandidateItem);
  mainIcon->onClick.Add(this, [](PotionShortcutButton* button) { button->Use(); });
  ShortCutManager::m_inst->onItemUsed.Add(this, &PotionShortcut::OnItemUsed);
  ShortCutManager::m_inst->onResetCoolTime.Add(this, [this] {
    mainIcon->coolEndTime = 0;
    for (auto& icon : icons) icon->coolEndTime = 0;
  });
}

void PotionShortcut::UnregistEvent() {
  DrawerControl::UnregistEvent();
  SceneManager::onCurrentFieldChanged.Remove(this);
  GameSystem::inst->onPvPvEBattleRoyalPouchItemsChanged.Remove(this);
  for (auto& icon : icons) icon->onClick.Remove(this);
  mainIcon->onClick.Remove(this);
  ShortCutManager::m_inst->onItemUsed.Remove(this);
  ShortCutManager::m_inst->onResetCoolTime.Remove(this);
}

void PotionShortcut::OnMapChanged(const FieldElement* field) { object().active(field && field->heal_item_use); }

void PotionShortcut::CheckMenuButtonEnable() {
  object().active(GameSystem::dungeonController && GameSystem::dungeonController->enablePotionItem());
}

void PotionShortcut::OnUpdate() {
  auto action = shortcutIndex == 0 ? PadInput::ActionType::Item1Use : PadInput::ActionType::Item2Use;
  if (PadInput::GetButtonUp(action) && UIManager::MainUIPlays()) mainIcon->OnClick();
}

// --- the pouch

PotionShortcutButton* PotionShortcut::FirstWithItems() const {
  return FindWhere(icons, [](auto& icon) { return icon->itemCount() > 0; });
}

void PotionShortcut::OnUpdateBag(const Items& items) {
  bool wasEmpty = !FirstWithItems();
  for (auto& icon : icons) {
    auto entry =
        std::ranges::find_if(items, [&](auto& item) { return item.itemNo == icon->element->itemNo && !item.locked; });
    icon->itemCount(entry == items.end() ? 0 : entry->itemCount);
  }
  if (auto* first = FirstWithItems(); first && wasEmpty) {
    OnClickCandidateItem(first);
  } else {
    ShowCount();
  }
}

void PotionShortcut::OnClickCandidateItem(PotionShortcutButton* button) {
  selectedIcon = button;
  mainIcon->SetItem(button->element);
  mainIcon->coolEndTime = button->coolEndTime;
  ShowCount();
  if (!isOpen()) return;
  CloseStart();
  mainIcon->button()->Select();
}

void PotionShortcut::OnItemUsed(int32_t itemNo, int64_t, int32_t itemCount) {
  auto used = std::ranges::find(icons, itemNo, [](auto& icon) { return icon->element->itemNo; });
  if (used == icons.end()) return ShowCount();
  (*used)->itemCount(itemCount);
  auto* other = itemCount < 1 && autoReselect ? FirstWithItems() : nullptr;
  if (other) return OnClickCandidateItem(other);
  ShowCount();
  float seconds = (*used)->element->cooltime;
  if (seconds <= 0) return;
  std::vector<Ref<PotionShortcutButton>> all = icons;
  all.push_back(mainIcon);
  for (auto& icon : all) {
    if (icon->tacticalType() == (*used)->tacticalType()) icon->coolEndTime = frameClock.realTime + seconds;
  }
}

// --- the drawer

void PotionShortcut::OnEnabled() {
  if (isOpen() || animationing()) CloseImmediate();
}

void PotionShortcut::OnOpenStart() {
  if (icons.size() < 2 || isOpen()) return;
  MeasureDrawer();
  DrawerControl::OnOpenStart();
}

void PotionShortcut::OpenImmediate() {
  MeasureDrawer();
  DrawerControl::OpenImmediate();
}

std::vector<Ref<Tween>> PotionShortcut::GetDrawerTweens() {
  auto tween = [](Tween* found) {
    found->duration = slideSeconds;
    found->enabled(false);
    return Ref(found);
  };
  std::vector<Ref<Tween>> tweens{tween(contentPanel()->GetOrAdd<TweenSize>())};
  if (_button) tweens.push_back(tween(_button->object().GetOrAdd<TweenPosition>()));
  return tweens;
}

/// The list is as high as its items, and the button rides on top of it.
void PotionShortcut::MeasureDrawer() {
  if (!contentPanel()) return;
  auto* grid = contentPanel()->Get<GridLayout>();
  auto count = static_cast<float>(icons.size());
  float height = !grid ? 0
                       : grid->cellSize().y * count + grid->spacing().y * std::max(count - 1, 0.f) +
                             grid->padding().both(Axis::Height);
  auto* size = contentPanel()->GetOrAdd<TweenSize>();
  float width = contentPanel()->rect()->sizeDelta().x;
  size->from = {width, 0}, size->to = {width, height};
  if (_button) _button->object().GetOrAdd<TweenPosition>()->to = {0, height, 0};
}
