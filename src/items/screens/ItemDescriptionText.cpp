/*
 * Turns the numbers and flags of an item into wording, most of it as lines appended to a string.
 * Status lines go through a callback instead, so the same code can fill rows on a screen or build
 * plain text, as Summary does. Several methods work from the item's table element alone, while
 * others also take the owned item and add what is particular to it. The helpers at the top color
 * small numbers and skip lines that have nothing to tell. GetEquipSetCount stands apart and only
 * counts the equipped pieces of a set.
 */
#include "api/CommonUtil.h"
#include "api/Equipment.h"
#include "app/GameConstants.h"
#include "core/Collections.h"
#include "core/wordings/items.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "items/EffectScript.h"
#include "items/ItemUtil.h"
#include "items/screens/ItemDescriptionView.h"
#include "ui/framework/UIUtil.h"

using Tag = UIUtil::ColorTag;

namespace {

/// A number that is dangerously small, or getting small.
std::string Warning(int32_t value, bool danger, bool small) {
  // Danger is tested first, so a value that meets both conditions gets the caution color.
  return UIUtil::SetColorTag(danger ? Tag::caution : small ? Tag::note : Tag::normal, std::to_string(value));
}

void AppendKind(std::string& text, const ItemElement& element) {
  std::string kind = ItemUtil::KindName(element), subKind = ItemUtil::SubKindName(element);
  AppendLineFormat(text, subKind.empty() ? "{0}: {1}" : "{0}: {1} {2}", Say(Text::ItemDetailUI5), kind, subKind);
}

void AppendAttribute(std::string& text, const ItemAttributeData& info) {
  auto& ids = info.item_attribute_id_list;
  if (!ids || ids->empty()) return;
  std::vector<std::string> names;
  for (int32_t id : *ids) {
    // An id without a table entry is left out, and the other names are still listed.
    if (auto* attribute = gr().itemAttributeData.Find(id)) names.push_back(attribute->fullName());
  }
  AppendLineFormat(text, "{0}: {1}", Say(Text::ItemDetailUI120_D), ToLinedString(names, ", "));
}

}  // namespace

// --- what equipment gives

std::array<std::pair<TextKey, int64_t>, 9> ItemDescriptionView::StatusNumbers(const EquipStatusData& status) {
  // The order here is the order in which the lines appear.
  return {{{Text::StatusStrUI4, status.Atk},
           {Text::StatusStrUI6, status.MAtk},
           {Text::StatusStrUI9, status.AddDef},
           {Text::StatusStrUI10, status.AddMDef},
           {Text::StatusStrUI1, status.HP},
           {Text::Name_RandomStatusType_CRI_RATE, status.Cri},
           {Text::Name_RandomStatusType_CRI_RATE_RESIST, status.ResistCri},
           {Text::CorrectionEffectUI192_D, status.Block},
           {Text::CorrectionEffectUI193_D, status.Hit}}};
}

void ItemDescriptionView::AppendStatus(const AddText& addText, const ItemElement* element,
                                       const EquipStatusData& status) {
  for (auto& [wording, value] : StatusNumbers(status)) {
    // Zero and negative numbers give no line, so a piece that only adds attack shows a single
    // number.
    if (value > 0) addText(Say(wording), Format("{0:N0}", value));
  }
  // The script effects need the table element; without one, the numbers above are all there is.
  if (!element) return;
  auto addEffect = [&](const CommonUtil::ScriptTextParam& effect) {
    if (effect.name.empty() || effect.value.empty()) return;
    Tag tag = effect.isUp ? Tag::up : Tag::down;
    // Only the direction is shown: the effect's value decides whether there is a line, but an
    // arrow stands in its place.
    addText(UIUtil::SetColorTag(tag, effect.name), UIUtil::SetColorTag(tag, effect.isUp ? "▲" : "▼"));
  };
  CommonUtil::GenerateEquipStatusScriptDescText(addEffect, element->script);
}

void ItemDescriptionView::AppendBaseEffect(const AddText& addText, const ItemElement& element, int32_t upgradeLv) {
  // Without an owned item the numbers are computed from the element and the given upgrade level.
  // The overload for a Bag takes the status that the item already carries.
  AppendStatus(addText, &element, CommonUtil::CalcParam(element, upgradeLv, 0));
}
void ItemDescriptionView::AppendBaseEffect(const AddText& addText, const Bag& item) {
  AppendStatus(addText, item.itemElement(), item.equip_status);
}

std::string ItemDescriptionView::Summary(const ItemElement& element) {
  std::string text = element.jpDescription();
  auto add = [&](const std::string& label, const std::string& value) {
    // The line break goes before a line and not after it, so the text has none at its end, and
    // none at its start when the description is empty.
    text += fmt::format("{}{}: {}", text.empty() ? "" : "\n", label, value);
  };
  // Level 0 gives the numbers of a piece that hasn't been upgraded.
  if (element.isEquipment()) AppendBaseEffect(add, element, 0);
  return text;
}

// --- lines

// Nothing calls it yet.
void ItemDescriptionView::AppendDetailText(const DispData& shown, std::string& text, const Bag& item) {
  auto* element = item.itemElement();
  if (!element) return;
  if (shown.dispOtherDetail) {
    AppendLineFormat(text, "{0}: {1}", Say(Text::Common_Tier), gr().itemTierData.GetName(element->tier));
    AppendKind(text, *element);
    // A stack of one isn't worth a line, so this starts at two.
    if (element->maxStack >= 2) {
      auto [label, most] = MaxStackOf(*element);
      AppendLineFormat(text, "{0}: {1}", label, most);
    }
    if (element->cooltime > 0) {
      AppendLineFormat(text, Say(Text::ItemDetailUI111_D), Format("{0:F0}", element->cooltime));
    }
  }
  if (shown.dispUpgradeLv && element->isUpgradePossibleEquipType()) {
    AppendLineFormat(text, Say(Text::EquipUpgradeItemSelectUI35), item.upgrade_count, element->upgMaxLv);
  }
  if (shown.dispBuildStatusRate && item.build_status_rate >= 1) {
    AppendLineFormat(text, "{0}: {1}%", Say(Text::ItemDetailUI119_D), item.build_status_rate);
  }
  // What follows applies to equipment alone, so other items end here.
  if (!element->isEquipment()) return;
  if (shown.dispDurability) AppendDurability(text, *element, item.durabilityData);
  if (shown.dispAttribute) AppendAttribute(text, item.itemAttributeData);
}

std::pair<std::string, int32_t> ItemDescriptionView::MaxStackOf(const ItemElement& element) {
  using Place = ItemElement::PvPvEPickToSubBagType;
  constexpr int32_t unlimited = 999999;
  switch (static_cast<Place>(element.pvpvePickToSubBag)) {
    case Place::RelicBag:
      return {Say(Text::ItemDetailUI112_D), element.maxStack};
    case Place::PouchDirect:
    case Place::PouchDrop:
      return {Say(Text::ItemDetailUI23), element.maxStack};
    default:
      // Outside the relic bag and the pouch, the table's number only tells whether the item stacks
      // at all: 20 becomes 999999, while 1 stays 1.
      return {Say(Text::ItemDetailUI133_D), element.maxStack > 1 ? unlimited : element.maxStack};
  }
}

void ItemDescriptionView::AppendDurability(std::string& text, const ItemElement& element,
                                           const InventoryListResponsePacket::DurabilityData& info) {
  auto& label = Say(Text::ItemDetailUI109_D);
  if (element.isUnlimitedDurability) {
    // The same word stands on both sides of the slash, as there is no number to show.
    AppendLineFormat(text, "{0}: {1}/{1}", label, Say(Text::ItemDetailUI113_D));
  } else {
    // Goes by the absolute number and not by the share of the maximum: 10 or less is caution, 11
    // to 50 is note, 51 and above is normal. The number in brackets is the maximum the item
    // started with, which can differ from its present one.
    AppendLineFormat(text, "{0}: {1}/{2} ({3})", label,
                     Warning(info.durability, info.durability <= 10, info.durability <= 50), info.max_durability,
                     element.initialMaxDurability);
  }
}

std::string ItemDescriptionView::OtherDetail(const Bag* item, const ItemElement& element) {
  std::string text;
  if (element.isNameChangeItem()) {
    constexpr float day = 24 * 60 * 60;
    auto seconds =
        static_cast<float>(gr().constData.GetValue<int32_t>("CharacterNameChangeInterval", 30 * 24 * 60 * 60));
    // Rounds up, so that the text doesn't promise a shorter wait than the real one. The default of
    // 2592000 seconds gives 30 days; 90000 seconds would give 2.
    AppendLineFormat(text, Say(Text::CharaNameChangeUI1), static_cast<int32_t>(std::ceil(seconds / day)));
  }
  if (element.sellPriceGold > 0) {
    AppendLineFormat(text, "{0}: {1:#,0} {2}", Say(Text::ItemBagMenuUI39), element.sellPriceGold,
                     GameConstants::goldPrefix());
  }
  if (element.upgExp >= 1) {
    AppendLineFormat(text, "{0}: {1:#,0}{2}", Say(Text::ItemBagMenuUI40), element.upgExp,
                     GameConstants::upgradePointPrefix);
  }
  // The warnings below are left out for a bare element, including the two that depend on the
  // element alone.
  if (!item) return text;
  auto caution = [&](TextKey wording) { text += UIUtil::SetColorTag(Tag::caution, Say(wording)) + '\n'; };
  if (item->tradeState == InventoryListResponsePacket::LIMIT) caution(Text::ItemDetailUI76);
  if (item->tradeState == InventoryListResponsePacket::FORBIT) caution(Text::ItemDetailUI77);
  if (!element.isDumpable) caution(Text::ItemDetailUI114_D);
  if (!element.isDecomposable) caution(Text::ItemDetailUI115_D);
  return text;
}

std::string ItemDescriptionView::GetRelotteryText(int32_t amount, int32_t limit) {
  auto& label = Say(Text::DRandomStatusRelotteryUI5);
  // Stops here without a limit, which also keeps the division below from dividing by zero.
  if (limit <= 0) return Format("{0}: {1}/{2}", label, "-", "-");
  // A negative amount is shown as 0 and so gets the caution color.
  amount = std::max(0, amount);
  float ratio = static_cast<float>(amount) / static_cast<float>(limit);
  // Goes by the share that is left. With a limit of 50, 3 is caution (0.06), 25 is note (0.5) and
  // 26 is normal (0.52).
  return Format("{0}: {1}/{2}", label, Warning(amount, ratio <= 0.1f, ratio <= 0.5f), limit);
}

// Counts the pieces of a set that would be worn after a swap. With {11, 12, 13} equipped and the
// second slot replaced, 12 drops out; if 11, 13 and the new piece belong to the set, the answer is
// 3.
int32_t ItemDescriptionView::GetEquipSetCount(int32_t targetSetId, std::span<const int64_t> equipList,
                                              const Bags& bagItemList, const ItemElement* replaceItem,
                                              EquipParts replaceItemParts) {
  auto part = static_cast<size_t>(replaceItemParts);
  // A slot beyond the list gives 0 instead of reading past its end.
  int64_t replaced = part < equipList.size() ? equipList[part] : 0;
  // A null element counts as outside the set, so the caller can pass no replacement and the last
  // line then adds nothing.
  auto inSet = [=](const ItemElement* element) { return element && element->itemSetId == targetSetId; };
  auto count = std::ranges::count_if(bagItemList, [&](const Bag& item) {
    // Tests for presence instead of adding up the matches, so an item listed in two slots still
    // counts once.
    return item.itemUniqueNo != replaced && std::ranges::count(equipList, item.itemUniqueNo) > 0 &&
           inSet(item.itemElement());
  });
  return static_cast<int32_t>(count) + inSet(replaceItem);
}
