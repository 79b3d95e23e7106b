/*
 * Turns one ItemCellDispData into the visible state of an item cell, with flags choosing the marks
 * and texts. Set runs a series of helpers that hide parts as well as show them, so a cell can be
 * filled again for another item. Empty cells go through SetEmpty instead. Both ways end in
 * SetAction, which replaces the click handler and reads disableClick, so that has to be settled
 * before. The two derived cells call the base Set first and then add their quantity buttons or
 * attribute lines.
 */
#include "ui/widgets/items/ItemDetailsIcon.h"

#include "app/GameConstants.h"
#include "core/Format.h"
#include "core/wordings/items.h"
#include "core/wordings/widgets.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemLevelData.h"
#include "engine/Parts.h"
#include "items/ItemCellDispData.h"
#include "items/ItemUtil.h"
#include "items/screens/ItemDescriptionCells.h"
#include "resources/UISoundManager.h"
#include "ui/framework/UIUtil.h"

using Atlas = SpritePackManager::AtlasType;
using Kind = ItemElement::NewItemKind;
using Stack = ItemCellDispData::StackDispType;

namespace {
void Active(const Ref<Image>& mark, bool on) {
  if (mark) mark->object().active(on);
}
void SetText(const Ref<Label>& label, const std::string& text) {
  if (label) label->text(text);
}
bool IsEquipment(const ItemCellDispData& data) { return data.kind == Kind::WEAPON || data.kind == Kind::ARMOR; }
}  // namespace

// --- its parts

void ItemDetailsIcon::Widgets(Template& t) {
  t.optional(itemIcon, "itemIcon");
  t.optional(lockIcon, "lockIcon"), t.optional(equipIcon, "equipIcon"), t.optional(brokenIcon, "brokenIcon");
  t.optional(selectBG, "selectBG"), t.optional(selectCheckMark, "selectCheckMark");
  t.optional(randomStatusScore, "randomStatusScore"), t.optional(amountText, "amountText");
  t.optional(upgradeCountText, "upgradeCountText"), t.optional(durability, "durability");
  t.optional(relottery, "relottery"), t.optional(infoText, "infoText"), t.optional(buildStatusRate, "buildStatusRate");
  t.optional(titleText, "titleText"), t.optional(descriptionText, "descriptionText");
  t.optional(invalidRoot, "invalidRoot"), t.optional(invalidReasonText, "invalidReasonText");
  t.optional(seasonEffect, "seasonEffect");
}

void ItemDetailsIcon::OnCreated() {
  // resource() is virtual, so a derived cell builds its own layout here. Parts that are already
  // bound are kept.
  if (!itemIcon) BuildParts(resource(), *this);
  ButtonControlBase::OnCreated();
}

ItemDetailsIcon* ItemDetailsIcon::Create(SceneObject* parent) {
  return UIUtil::CreateUI<ItemDetailsIcon>("UGUI/Common/ItemDetailsIcon", parent);
}
ItemDetailsIcon* ItemDetailsIcon::Create(SceneObject* parent, const ItemCellDispData& dispData,
                                         ButtonAction buttonAction, IconDisplayFlags dispFlags, InfoType infoType) {
  ItemDetailsIcon* icon = Create(parent);
  icon->Set(dispData, std::move(buttonAction), dispFlags, infoType);
  return icon;
}

// --- an item

void ItemDetailsIcon::Set(const ItemCellDispData& data, ButtonAction buttonAction, IconDisplayFlags flags,
                          InfoType infoType) {
  itemNo = data.itemNo;
  SetSeasonEffect(data.isInSeason);
  if (flags & ItemIcon) itemIcon->SetIcon(data.iconPath, data.rarity);
  // SetIcon switches the picture on again through NormalState, so the flag has to be applied after
  // it.
  itemIcon->SetIconEnable(flags & ItemIcon);
  SetDurability(data, flags);
  bool rerolled = data.kind == Kind::WEAPON ||
                  (data.kind == Kind::ARMOR && data.subkind != ItemElement::NewItemSubKind::TACTICAL_ITEM);
  Show(relottery, flags & Relottery && rerolled && data.relottery != "-" ? data.relottery : "");
  SetMarks(data, flags);
  SetTier(data, flags);
  SetAmount(data, flags);
  Show(upgradeCountText, flags & UpgradeCount ? data.upgradeLvText : "");
  // This has to come before SetBuildStatusRate, which may append the rate to infoText. As SetInfo
  // rewrites that text each time, filling the cell again doesn't add the line twice.
  SetInfo(data, flags, infoType);
  SetText(titleText, data.name);
  SetText(descriptionText, data.optionalText);
  // A reason, even an empty one, blocks the cell. SetAction below reads disableClick for the
  // button's interactable state.
  disableClick = data.invalidReasonText.has_value();
  if (invalidRoot) invalidRoot->active(disableClick);
  SetText(invalidReasonText, data.invalidReasonText.value_or(""));
  SetSelect(data.isSelect, data.isMultiSelect);
  SetBuildStatusRate(data, flags);
  SetAction(std::move(buttonAction), true);
}

void ItemDetailsIcon::Show(const Ref<IconTextPair>& pair, const std::string& text) {
  if (!pair) return;
  pair->SetText(text);
  pair->object().active(!text.empty());
}

void ItemDetailsIcon::SetDurability(const ItemCellDispData& data, IconDisplayFlags flags) {
  // A subkind with a charm mark never gets as far as the durability texts: without CharmTypes its
  // text stays empty and the pair is hidden. For equipment DurabilityInfo wins over Durability, so
  // with both set, as in _Repair, 12 of 30 reads "12/30" and not "12".
  std::string shape(ItemUtil::GetCharmMark(data.subkind)), text;
  if (!shape.empty()) {
    if (flags & CharmTypes) text = shape;
  } else if (IsEquipment(data) && flags & DurabilityInfo) {
    text = data.durability + "/" + data.maxDurability;
  } else if (IsEquipment(data) && flags & Durability) {
    text = data.durability;
  }
  Show(durability, text);
  if (durability) Active(durability->image, shape.empty());
}

void ItemDetailsIcon::SetMarks(const ItemCellDispData& data, IconDisplayFlags flags) {
  // A broken mark that is shown takes the place of the equipped one.
  bool broken = flags & BrokenIcon && data.isBroken;
  bool used = flags & EquippedIcon && !broken && !data.setStatusIconName.empty();
  Active(lockIcon, flags & LockIcon && data.isLock);
  Active(brokenIcon, broken);
  Active(equipIcon, used);
  if (used) SpritePackManager::instance()->GetSprite(equipIcon, Atlas::D, data.setStatusIconName);
}

void ItemDetailsIcon::SetTier(const ItemCellDispData& data, IconDisplayFlags flags) {
  // A relic value of 1 or more goes before the equipment tier. A tier that the table doesn't hold
  // leaves the text empty, which hides the pair.
  std::string text;
  Color color = colors::white;
  if (flags & Tier && data.relicItemValue >= 1) {
    text = std::to_string(data.relicItemValue);
  } else if (flags & Tier && data.equipTier >= 1) {
    if (auto* tier = gr().itemTierData.Find(data.equipTier)) text = tier->name, color = tier->effectColor;
  }
  Show(randomStatusScore, text);
  // The colour is set on each call, since white has to replace the tier colour of an item shown
  // here before.
  if (randomStatusScore) randomStatusScore->text->color(color);
}

void ItemDetailsIcon::SetAmount(const ItemCellDispData& data, IconDisplayFlags flags) {
  // The stack text goes into one of two places: Stack::Normal fills amountText,
  // Stack::BuildStatusRate fills buildStatusRate and leaves amountText hidden. Equipment shows no
  // amount in either.
  bool shown = flags & Amount && !IsEquipment(data);
  Show(amountText, shown && data.displayStack == Stack::Normal ? data.stackText() : "");
  if (shown && data.displayStack == Stack::BuildStatusRate) Show(buildStatusRate, data.stackText());
}

void ItemDetailsIcon::SetInfo(const ItemCellDispData& data, IconDisplayFlags flags, InfoType infoType) {
  auto with = [](int64_t amount, const std::string& unit) { return fmt::format("{} {}", amount, unit); };
  // An override under the Amount flag beats the price or points of the info type. Types without a
  // branch here, such as normal, gp or Buyback, leave the text empty and so hide the pair. A
  // buyAmount of 1200 gives "1200", a space and the gold unit, with no digit grouping.
  std::string text;
  if (flags & Amount && !data.overrideAmountText.empty()) {
    text = data.overrideAmountText;
  } else if (infoType == InfoType::buy) {
    text = with(data.buyAmount, GameConstants::goldPrefix());
  } else if (infoType == InfoType::sell) {
    text = with(data.sellAmount, GameConstants::goldPrefix());
  } else if (infoType == InfoType::upgrade) {
    text = with(data.upgradeAmount, GameConstants::upgradePointPrefix);
  } else if (infoType == InfoType::exp) {
    text = with(data.upgradeAmount, GameConstants::expPrefix());
  } else if (infoType == InfoType::Repair || infoType == InfoType::Recover) {
    text = with(data.upgradeAmount, GameConstants::goldPrefix());
  }
  Show(infoText, text);
}

void ItemDetailsIcon::SetBuildStatusRate(const ItemCellDispData& data, IconDisplayFlags flags) {
  // Its place may be taken by the amount.
  if (data.displayStack == Stack::BuildStatusRate && !data.stackText().empty()) return;
  ShowRate(data, flags);
  // When both the info text and the rate are showing, they are merged: the rate's own pair is
  // hidden and its text becomes a further line of infoText, in the colour of ColorTag::up.
  // Otherwise each stays where it is.
  auto isShown = [](auto& pair) { return pair && pair->object().activeSelf(); };
  if (!isShown(infoText) || !isShown(buildStatusRate)) return;
  buildStatusRate->object().active(false);  // below the price it leaves the picture free
  infoText->text->text(infoText->text->text() + "\n" +
                       UIUtil::SetColorTag(UIUtil::ColorTag::up, buildStatusRate->text->text()));
}
void ItemDetailsIcon::ShowRate(const ItemCellDispData& data, IconDisplayFlags flags) {
  bool shown = flags & BuildStatusRate && data.build_status_rate != 0;
  Show(buildStatusRate, shown ? Say(Text::DBuildStatusRateUI3, data.build_status_rate) : "");
}

void ItemDetailsIcon::SetAction(ButtonAction buttonAction, bool sound) {
  // Clearing first keeps a reused cell from calling the actions of earlier items.
  onClick.Clear();
  if (button()) button()->enabled(static_cast<bool>(buttonAction)), button()->interactable(!disableClick);
  if (!buttonAction) return;
  onClick.Add(this, [buttonAction, sound](ItemDetailsIcon* icon) {
    if (sound) UISoundManager::PlaySound(UISoundManager::SoundType::ItemSelect);
    buttonAction(icon);
  });
}

// --- empty cells

void ItemDetailsIcon::SetEmpty(ButtonAction buttonAction) {
  itemNo = 0;
  SetSelect(false);
  SetSeasonEffect(false);
  for (auto* pair :
       {&durability, &relottery, &randomStatusScore, &amountText, &upgradeCountText, &infoText, &buildStatusRate}) {
    Show(*pair, "");
  }
  for (auto* mark : {&lockIcon, &brokenIcon, &equipIcon}) Active(*mark, false);
  disableClick = false;
  if (invalidRoot) invalidRoot->active(false);
  SetAction(std::move(buttonAction), false);
}
void ItemDetailsIcon::SetNonItemIcon(ButtonAction buttonAction) {
  itemIcon->SetNonItemIcon();
  SetEmpty(std::move(buttonAction));
}
void ItemDetailsIcon::SetAddItemIcon(ButtonAction buttonAction) {
  itemIcon->SetEmptyAddItemIcon();
  SetEmpty(std::move(buttonAction));
}

const char* ItemDetailsIcon::DefaultIcon(EquipParts part) {
  static constexpr const char* defaultIconNameTable[] = {"Dagger_26",   "Dagger_26",   "Mail1_head",  "Mail1_Chest",
                                                         "Mail1_Boots", "Belt_00",     "RingS",       "item_none",
                                                         "RingS",       "Neck_b_02",   "Neck_b_02",   "Charm_Blank",
                                                         "Charm_Blank", "Charm_Blank", "Charm_Blank", "Charm_Blank"};
  // The assertion ties the number of names to the enum, not their order, so a new part needs its
  // name at the matching index. The argument has to be below MAX.
  static_assert(std::size(defaultIconNameTable) == static_cast<size_t>(EquipParts::MAX));
  return defaultIconNameTable[static_cast<size_t>(part)];
}

void ItemDetailsIcon::SetNoneEquipPartsIcon(EquipParts part, float alpha, const std::string& background,
                                            ButtonAction buttonAction) {
  // The order counts: SetNonItemIcon clears the cell, SetIcon then brings full alpha and a rarity
  // frame, and the last two calls replace those. Rarity 1 draws no marks.
  SetNonItemIcon(std::move(buttonAction));
  itemIcon->SetIcon(DefaultIcon(part), 1);
  itemIcon->SetIconAlpha(alpha);
  itemIcon->SetBackground(background);
}

// --- single marks

void ItemDetailsIcon::SetSelect(bool select, bool checkMode) {
  Active(selectBG, select);
  Active(selectCheckMark, select && checkMode);
}
void ItemDetailsIcon::SetSeasonEffect(bool on) {
  if (seasonEffect) seasonEffect->active(on);
}
void ItemDetailsIcon::SetEffectColor(const ItemCellDispData& data) {
  if (auto* effect = object().GetBelow<ItemIconEffect>(Inactive::Include)) effect->SetColor(data.rarity);
}
void ItemDetailsIcon::SetInputCountAction(Function<void()> plus, Function<void()> minus,
                                          Function<void(bool)> plusButtonPointer) {
  onPlusButtonClicked = std::move(plus);
  onMinusButtonClicked = std::move(minus);
  onPlusButtonPointerChanged = std::move(plusButtonPointer);
}
void ItemDetailsIcon::FadeIn(float duration, float delay) {
  // Hidden at once, so that the cell doesn't show at full strength while the delay runs.
  UIExtension::CanvasGroup(object()).alpha(0);
  TweenAlpha::Begin(object(), 0, 1, duration, delay);
}
void ItemDetailsIcon::StopAnim() {
  auto* tween = object().Get<TweenAlpha>();
  if (!tween) return;
  // Sampling at 1 jumps to the end of the fade, so a stopped cell is fully visible and not stuck
  // half transparent.
  tween->Sample(1, true);
  tween->enabled(false);
}
void ItemDetailsIcon::SetIconSize(float width, float height) {
  if (auto* element = object().Get<LayoutElement>()) element->least({}), element->wanted({width, height});
}

// --- EnterQuantityItemDetailsIcon

void EnterQuantityItemDetailsIcon::Widgets(Template& t) {
  ItemDetailsIcon::Widgets(t);
  t.optional(plusButton, "plusButton"), t.optional(minusButton, "minusButton");
  t.optional(quantityTextRoot, "quantityTextRoot"), t.optional(quantityText, "quantityText");
  t.value(isDisableQuantityCheck, "isDisableQuantityCheck");
}
EnterQuantityItemDetailsIcon* EnterQuantityItemDetailsIcon::Create(SceneObject* parent) {
  return UIUtil::CreateUI<EnterQuantityItemDetailsIcon>("UGUI/Common/ItemDetailsIconEnterQuantity", parent);
}

void EnterQuantityItemDetailsIcon::Set(const ItemCellDispData& data, ButtonAction, IconDisplayFlags flags,
                                       InfoType infoType) {
  // The caller's action isn't used: the cell itself gets none, and input goes through the two
  // buttons.
  ItemDetailsIcon::Set(data, {}, flags, infoType);
  maxQuantity = data.currentStack;
  // The inner max keeps the upper bound from falling below the lower one, which std::clamp doesn't
  // allow. A stack of 5 with 7 selected gives 5, a stack of -1 gives 0.
  quantity = std::clamp(data.selectCount, 0, std::max(0, maxQuantity));
  minusButton->object().active(quantity > 0);
  plusButton->onUp = quantity > 0 ? minusButton.get() : nullptr;  // it lies on this one, where no way would lead
  // Set runs again for each new quantity, so the old handlers have to go, or one tap would count
  // several times.
  plusButton->clicked.Clear(), plusButton->held.Clear(), minusButton->clicked.Clear();
  plusButton->clicked.Add(this, [this] {
    if (disableClick || (!isDisableQuantityCheck && quantity >= maxQuantity)) return;
    // At quantity 2 of 5 a click counts whether it was a tap or not; at 0, or with a maximum of 1,
    // only a tap does.
    if ((quantity == 0 || maxQuantity == 1) && !plusButton->wasTap()) return;  // held only to read about it
    UISoundManager::PlaySound(UISoundManager::SoundType::Plus);
    onPlusButtonClicked();
  });
  minusButton->clicked.Add(this, [this] {
    if (!isDisableQuantityCheck && quantity <= 0) return;
    UISoundManager::PlaySound(UISoundManager::SoundType::Minus);
    onMinusButtonClicked();
  });
  plusButton->held.Add(this, [this](bool down) { onPlusButtonPointerChanged(down); });
}

// --- ExtendedItemDetailsIcon

void ExtendedItemDetailsIcon::Widgets(Template& t) {
  ItemDetailsIcon::Widgets(t);
  t.optional(buildStatusRateLabel, "buildStatusRateLabel"), t.optional(priceLabel, "priceLabel");
  t.optional(attributeRoot, "attributeRoot"), t.optional(attributeCellTemplate, "attributeCellTemplate");
}
ExtendedItemDetailsIcon* ExtendedItemDetailsIcon::Create(SceneObject* parent) {
  return UIUtil::CreateUI<ExtendedItemDetailsIcon>("UGUI/Common/ExtendedItemDetailsIcon", parent);
}

void ExtendedItemDetailsIcon::Set(const ItemCellDispData& data, ButtonAction buttonAction, IconDisplayFlags flags,
                                  InfoType infoType) {
  ItemDetailsIcon::Set(data, std::move(buttonAction), flags, infoType);
  // AttributeCell switches on the cells it hands out, so hiding them first leaves just the ones
  // this item needs. No list shows one cell in its none state, an empty list shows no cell, and a
  // list of 7 shows the first 5.
  for (auto& cell : attributeCells) cell->object().active(false);
  if (!data.itemAttributeIdList) AttributeCell(0)->SetNone();
  size_t count = data.itemAttributeIdList ? std::min(data.itemAttributeIdList->size(), maxAttributes) : 0;
  for (size_t i = 0; i < count; ++i) AttributeCell(i)->SetData((*data.itemAttributeIdList)[i]);
  SetText(buildStatusRateLabel, Say(Text::ItemDetailUI119_D));
  SetText(priceLabel, Say(Text::StreetStallSelectUI11));
}

ItemAttributeCell* ExtendedItemDetailsIcon::AttributeCell(size_t index) {
  // Cells are made on demand and kept for reuse. The index may be at most the current size, so
  // callers count up from 0: with 3 cells, index 3 copies the template and index 1 reuses a cell.
  if (index == attributeCells.size()) {
    attributeCells.push_back(attributeCellTemplate->object().Copy(attributeRoot)->Get<ItemAttributeCell>());
  }
  attributeCells[index]->object().active(true);
  return attributeCells[index];
}

void ExtendedItemDetailsIcon::SetBuildStatusRate(const ItemCellDispData& data, IconDisplayFlags flags) {
  // Here the rate keeps its own pair, and isn't merged into the price text as in the base class.
  ShowRate(data, flags);
}
