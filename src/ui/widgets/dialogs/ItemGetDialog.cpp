/*
 * Gathers rewards into running totals and lists, then turns them into icons and title cells when
 * the dialog starts. The AddItem overloads sort mixed rewards into those members, and CreateView
 * reads them once from OnStarted, so whatever is added later gets no icon. Any add that asks for
 * the effect sets one shared flag, and Close then hands the gold and gem totals to
 * AcquisitionEffect.
 */
#include "ui/widgets/dialogs/ItemGetDialog.h"

#include "app/GameConstants.h"
#include "core/wordings/widgets.h"
#include "data/tables/GlobalResources.h"
#include "items/ItemCellDispData.h"
#include "progress/AchievementCharacterTitleCellView.h"
#include "progress/LoginBonusUtil.h"
#include "resources/UISoundManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/items/AcquisitionEffect.h"

void ItemGetDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(iconRoot, "iconRoot"), t(iconTemplate, "iconTemplate"), t(iconEffect, "iconEffect");
  t(textRoot, "textRoot"), t(titleCellTemplate, "titleCellTemplate");
  t.optional(tapToCloseText, "tapToCloseText");
}

ItemGetDialog* ItemGetDialog::CreateItemGet(Function<void(bool)> resultAction, DialogOptions options) {
  auto* dialog = UIUtil::CreatePanelUI<ItemGetDialog>("UGUI/Dialog/ItemGetDialog", options.layer);
  dialog->Fill(std::move(resultAction), options);
  // The label is optional in the template, so it can be null here.
  if (dialog->tapToCloseText) {
    dialog->tapToCloseText->text(Say(Text::Common_TapToClose));
    TweenAlpha::Begin(dialog->tapToCloseText->object(), 0, 1, UIUtil::DefaultFadeSec, CloseTapInvalidSec);
  }
  return dialog;
}

// --- what was received

void ItemGetDialog::AddItem(const std::vector<AchievementElement::RewardInfo>& rewards) {
  using enum AchievementElement::RewardType;
  // A reward has one type, so at most one of these tests applies; a type not listed is passed over
  // silently.
  for (auto& [type, typeId, amount] : rewards) {
    if (type == Item) AddItem(typeId, amount);
    if (type == Gem) AddGem(amount, true);
    if (type == Exp) AddExp(amount);
    if (type == Money) AddGold(amount, true);
    if (type == Title) AddTitle(typeId);
    if (type == BattlePassExp) AddBattlePassExp(amount, false);
  }
}
void ItemGetDialog::AddItem(const std::vector<LoginBonusExtractionData>& items) {
  for (auto& item : items) {
    if (item.kind == LoginBonusExtractionKind::Item) AddItem(item.itemElement, item.count);
    // Passing false keeps a login bonus from asking for the effect, but one add with true
    // elsewhere still turns it on for the whole total.
    if (item.kind == LoginBonusExtractionKind::MagicStone) AddGem(item.count, false);
    if (item.kind == LoginBonusExtractionKind::Gold) AddGold(item.count, false);
  }
}
void ItemGetDialog::AddItem(int32_t itemNo, int32_t num) {
  if (num != 0) AddItem(gr().itemData.Find(itemNo), num);
}
void ItemGetDialog::AddItem(const ItemElement* element, int32_t num) {
  if (!element) return;
  // Equal item numbers share one entry at the place of the first: 3 of an item and later 2 more
  // give a single icon with 5.
  auto same = std::ranges::find(itemList, element->itemNo, [](auto& item) { return item.itemElement->itemNo; });
  same == itemList.end() ? itemList.push_back({element, num}) : void(same->amount += num);
}

// --- how it is shown

void ItemGetDialog::OnCreated() {
  OkDialog::OnCreated();
  ClosableAfter(CloseTapInvalidSec);
}

Task ItemGetDialog::OnStarted() {
  CreateView();
  UISoundManager::PlaySound(UISoundManager::SoundType::ReceiveReward);
  return OkDialog::OnStarted();
}

void ItemGetDialog::CreateView() {
  iconTemplate->object().active(false);
  titleCellTemplate->object().active(false);
  // Taking the initializer as a member pointer lets one lambda serve all the totals. Zero or less
  // yields no icon. The format groups thousands and appends the unit, so 12500 reads as 12,500
  // plus the unit.
  auto add = [this](auto initialize, auto amount, const std::string& unit = "") {
    if (amount <= 0) return;
    ItemCellDispData data;
    data.stackUnitFormat = "{0:#,0}" + unit;
    (data.*initialize)(amount);
    AddIcon(data);
  };
  add(&ItemCellDispData::InitializeAsGem, gem);
  add(&ItemCellDispData::InitializeAsGold, gold, GameConstants::goldPrefix());
  add(&ItemCellDispData::InitializeAsEXP, exp, GameConstants::expPrefix());
  add(&ItemCellDispData::InitializeAsFlavor, flavorText);
  add(&ItemCellDispData::InitializeAsBattlePassExp, battlePassExp);
  add(&ItemCellDispData::InitializeAsShard, shard);
  add(&ItemCellDispData::InitializeAsArenaCoin, arenaCoin);
  // The capture copies the whole bag entry, so the tap handler does not depend on the list
  // element.
  for (auto& item : uniqueItemList) AddIcon(ItemCellDispData(item), [=, this] { ShowDetail(item); });
  for (auto& [element, amount] : itemList) {
    AddIcon(ItemCellDispData(element, amount), [element = element, this] { ShowDetail(element); });
  }
  for (int32_t title : titleList) {
    SceneObject* cell = titleCellTemplate->object().Copy(textRoot);
    cell->active(true);
    cell->Get<AchievementCharacterTitleCellView>()->Set(title);
  }
}

void ItemGetDialog::AddIcon(const ItemCellDispData& data, Function<void()> tapped) {
  SceneObject* copy = iconTemplate->object().Copy(iconRoot);
  copy->active(true);
  auto* icon = copy->Get<ItemDetailsIcon>();
  // Without a handler the icon gets a null action, which is the case for the totals such as gems
  // and gold.
  icon->Set(data, tapped ? ItemDetailsIcon::ButtonAction([tapped](ItemDetailsIcon*) { tapped(); }) : nullptr);
  icon->SetEffectColor(data);
}

// --- closing

void ItemGetDialog::Close() {
  // Tested before the base class closes, so that a second Close during closing does not launch the
  // effect again.
  if (!isClosing() && showEffect) AcquisitionEffect::CreateEffect(gold, gem);
  OkDialog::Close();
}
