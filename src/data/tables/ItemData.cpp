/*
 * Reads the item table and answers questions about an item: what category it belongs to, which
 * inventory takes it, and which model, name and description to show. Columns fills an element and
 * settles its fallbacks, and the other methods work from those values. Rare rank and name prefixes
 * come from other tables through gr(), so they have to be loaded before such questions are asked.
 * ItemData::Find also accepts numbers that have been replaced and leads them to the item that took
 * their place.
 */
#include "data/tables/ItemData.h"

#include "core/CommonUtilBase.h"
#include "core/wordings/data.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemLevelData.h"

// The reads follow the order of the columns, and skip() passes over those that aren't kept.
// Adding, dropping or moving a read without adjusting the skips shifts every value after it.
void ItemElement::Columns(TableRow& row) {
  row.translation(jpName, "jpName", 1);
  // Stored apart from what players see: jpDescription() adds the time limits to a copy of this
  // text on each call.
  row.translation(storedDescription, "jpDescription", 2);
  row.int32(itemNo, "itemNo");
  row.uint8(itemKind, "itemKind");
  row.uint8(itemsubKind, "itemsubKind");
  row.skip(1);
  row.boolean(canToInventory, "canToInventory");
  row.skip(1);
  row.int16(maxStack, "maxStack");
  row.uint8(itemLv, "itemLv");
  row.int32(maxATK, "maxATK");
  row.int32(maxMATK, "maxMATK");
  row.int32(adjustHP, "adjustHP");
  row.skip(4);
  row.path(modelPath, "modelPath");
  row.path(modelPathMan, "modelPathMan");
  row.path(modelPathWoman, "modelPathWoman");
  row.text(iconPath, "iconPath");
  row.int32(generalValue1, "generalValue1");
  row.int32(generalValue2, "generalValue2");
  row.longText(script, "script");
  row.uint8(isHairDisp, "isHairDisp");
  row.int32(upgExp, "upgExp");
  row.int16(upgMaxLv, "upgMaxLv");
  row.float32(cooltime, "cooltime");
  row.boolean(dualEquip, "dualEquip");
  row.int32(modelGroupID, "modelGroupID");
  row.uint8(tier, "tier");
  row.dateAndTime(startTime, "startTime", DataAbstract<>::UnlimitStartDate);
  row.dateAndTime(endTime, "endTime", DataAbstract<>::UnlimitEndDate);
  row.translated(hurigana, "hurigana", 3);
  row.boolean(isFaceDisp, "isFaceDisp");
  row.boolean(isHairWigDisp, "isHairWigDisp");
  row.skip(4);
  row.int32(adddef, "adddef");
  row.int32(addmagdef, "addmagdef");
  row.int64(buyPrice, "buyPrice");
  row.int64(sellPriceGold, "sellPriceGold");
  row.skip(8);
  row.float32(userMarketMaxPrice, "userMarketMaxPrice");
  row.date(affectStartTime, "affectStartTime", DataAbstract<>::UnlimitStartDate);
  row.date(affectEndTime, "affectEndTime", DataAbstract<>::UnlimitEndDate);
  row.int32(gettingExpirationMinits, "gettingExpirationMinits");
  row.int32(itemSetId, "itemSetId");
  for (auto& color : defaultColors) {
    // Both branches consume one column, so the reads that follow stay aligned whether or not the
    // colour is wanted. isAvatar() is asked of an element still being filled and can rely only on
    // columns read above. The void() gives both sides of the conditional the same type.
    isAvatar() ? row.color(color, "defaultColors") : void(row.text("defaultColors"));
  }
  row.int32(itemFilterGroup, "itemFilterGroup");
  for (bool& changeable : isColorChangeables) row.boolean(changeable, "isColorChangeables");
  row.skip(1);
  row.int32(randomStatusId, "randomStatusId");
  row.uint8(pvpvePickToSubBag, "pvpvePickToSubBag");
  row.skip(8);
  row.int32(repairUnitPrice, "repairUnitPrice");
  row.int32(initialMaxDurability, "initialMaxDurability");
  // Two columns are folded into their average by integer division, so 10 and 15 give 12.
  std::array<int32_t, 2> limits{};
  for (int32_t& limit : limits) row.int32(limit, "randomStatusRelotteryAvgLimit");
  randomStatusRelotteryAvgLimit = (limits[0] + limits[1]) / 2;
  row.int32(decomposePieceAmountA, "decomposePieceAmountA");
  row.int32(decomposePieceAmountB, "decomposePieceAmountB");
  row.int32(decomposeGold, "decomposeGold");
  row.int32(maxDecomposeScore, "maxDecomposeScore");
  row.int32(upgTableId, "upgTableId");
  row.skip(4);
  row.float32(iconScale, "iconScale");
  row.skip(5);
  row.float32(userMarketMinPrice, "userMarketMinPrice");
  row.boolean(isUnlimitedDurability, "isUnlimitedDurability");
  row.boolean(isDumpable, "isDumpable");
  row.boolean(isDecomposable, "isDecomposable");
  row.int32(relotteryRandomstatusId, "relotteryRandomstatusId");
  row.int32(randomStatusRelotteryRecoverLimit, "randomStatusRelotteryRecoverLimit");
  row.int32(subbagExpireTimeSec, "subbagExpireTimeSec");
  row.int32(buildUpMaterialTableId, "buildUpMaterialTableId");
  row.float32(buildUpCost, "buildUpCost");
  row.int32(relotteryCostId, "relotteryCostId");
  row.int32(decomposePieceAmountC, "decomposePieceAmountC");
  row.boolean(isGoldItemGainDisp, "isGoldItemGainDisp");
  row.int32(iconFrameId, "iconFrameId");
  row.int32(relicItemValueId, "relicItemValueId");
  row.boolean(isDisplyable, "isDisplyable");
  row.int32(buildStatusRateId, "buildStatusRateId");
  row.int32(buildStatusRateChangeGroupId, "buildStatusRateChangeGroupId");
  row.int32(attributeTableId, "attributeTableId");
  row.int32(rarity, "rarity");
  row.int32(inspectionBaseVal, "inspectionBaseVal");
  row.float32(buildUpExpReturnRate, "buildUpExpReturnRate");
  row.text(smallIconPath, "smallIconPath");
  row.int32(cri, "cri");
  row.int32(resistCri, "resistCri");
  row.int32(block, "block");
  row.int32(hit, "hit");
  row.int32(attributeSlotNum, "attributeSlotNum");
  row.int32(charmTableId, "charmTableId");
  row.int32(repairUnitPriceMaterial, "repairUnitPriceMaterial");
  row.float32(buildUpExpSameTierReturnRate, "buildUpExpSameTierReturnRate");
  row.skip(8);
  row.int32(seasonId, "seasonId");
  row.float32(seasonEffect, "seasonEffect");
  // A frame below 1 means the item has none of its own: with iconFrameId 0 and rarity 3 the frame
  // becomes 3. This has to wait until both columns are read.
  if (iconFrameId < 1) iconFrameId = rarity;
  if (smallIconPath.empty()) smallIconPath = iconPath;
}

// Zero in either part matches anything. A kind with sub kind 0 takes in all items of that kind,
// and an id that splits into two zeros matches every item.
bool ItemElement::IsMatch(int32_t kindId) const {
  auto [kind, subKind] = SplitKindId(kindId);
  return (kind == 0 || kind == itemKind) && (subKind == 0 || subKind == itemsubKind);
}

// Besides ACCESSORY itself, this takes the whole range from RING to CHARM_STAR, so it depends on
// the order of the enumerators: a sub kind placed between those two becomes an accessory.
bool ItemElement::isAccessory() const {
  return IsArmor(NewItemSubKind::ACCESSORY) || (isArmorCategory() && itemSubKindType() >= NewItemSubKind::RING &&
                                                itemSubKindType() <= NewItemSubKind::CHARM_STAR);
}

// Also a range over the enum, so the charm sub kinds must stay together between CHARM_CIRCLE and
// CHARM_STAR.
bool ItemElement::isCharm() const {
  return isArmor() && itemSubKindType() >= NewItemSubKind::CHARM_CIRCLE &&
         itemSubKindType() <= NewItemSubKind::CHARM_STAR;
}

// A sub kind not listed counts as single use, so a new one that can be used several at a time has
// to be added here.
bool ItemElement::isMultiUseItem() const {
  switch (itemSubKindType()) {
    case NewItemSubKind::RANDOM_BOX:
    case NewItemSubKind::SETS_BOX:
    case NewItemSubKind::PET_ITEM:
    case NewItemSubKind::PET_BOX_FRAME_EXPAND:
    case NewItemSubKind::CRYSTALCASE_FRAME_EXPAND:
    case NewItemSubKind::GUILD_FURNITURE:
    case NewItemSubKind::ELEMENTCASE_FRAME_EXPAND:
    case NewItemSubKind::SELL_ITEM:
    case NewItemSubKind::PET_CASE_FRAME_EXPAND:
    case NewItemSubKind::BADSTATUS_RESIST_CASE_FRAME_EXPAND:
    case NewItemSubKind::GEM_COUPON:
    case NewItemSubKind::MY_ROOM_FURNITURE_GARAGE_EXPAND:
    case NewItemSubKind::BAG_ITEM_STACK_EXPAND:
    case NewItemSubKind::GARAGE_ITEM_STACK_EXPAND:
      return true;
    default:
      return false;
  }
}

// The flag alone isn't enough; decomposing must also have something to yield. An item with the
// flag set but charmTableId, gold, pieces and score all 0 gives false, while a non-zero
// charmTableId is enough on its own.
bool ItemElement::canDecompose() const {
  return isDecomposable && (charmTableId != 0 || decomposeGold > 0 || decomposePieceAmountA > 0 ||
                            decomposePieceAmountB > 0 || decomposePieceAmountC > 0 || maxDecomposeScore > 0);
}

// An item exactly at the threshold counts as rare.
bool ItemElement::IsRareDrop() const { return rarity >= gr().constData.rareDropRank(); }

// The order decides where an item goes that fits several tests. The two PvPvE pick-up tests come
// first, so equipment meant for the relic bag or pouch goes there and not to BAG_EQUIP.
InventoryType ItemElement::toInventoryType() const {
  if (isPvpvePickToRelicBag()) return InventoryType::PVPVE_IN_MEMORY_SUBBAG;
  if (isPvpvePickToPouch()) return InventoryType::PVPVE_IN_MEMORY_POUCH;
  if (isEquipment()) return InventoryType::BAG_EQUIP;
  return isAvatar() ? InventoryType::AVATAR_GARAGE : InventoryType::BAG;
}

// Head armour with isHairDisp 1 uses the shared model for both sexes if there is one. Otherwise 0
// picks the man's path and 1 the woman's, and an empty path or another value of sex falls back to
// modelPath, which may itself be empty. The reference points into this element and lasts no longer
// than it does.
const std::string& ItemElement::GetModelPath(int32_t sex) const {
  if (isArmor() && isHead() && isHairDisp == 1 && !modelPath.empty()) return modelPath;
  if (sex == 0 && !modelPathMan.empty()) return modelPathMan;
  if (sex == 1 && !modelPathWoman.empty()) return modelPathWoman;
  return modelPath;
}

// Equipment is tested first, so an item that also has a relicItemValueId gets the equipment
// prefix. Both prefixes depend on the tier.
std::string ItemElement::fullName() const {
  if (isEquipment()) return gr().itemTierData.GetEquipNameHeader(tier) + jpName;
  if (relicItemValueId != 0) return gr().itemTierData.GetRelicNameHeader(tier) + jpName;
  return jpName;
}

namespace {

// Appends a labelled period and its notes to the text, or nothing at all when neither date is set.
// With only one date, the other side of the ～ stays blank.
void AddFixedDescForTimeLimit(std::string& text, TextKey labelTitle, const std::optional<DateTime>& startDate,
                              const std::optional<DateTime>& endDate, std::initializer_list<TextKey> descs) {
  if (!startDate && !endDate) return;
  auto date = [&](const std::optional<DateTime>& time) {
    return time ? FormatDate(*time, "g", CommonUtilBase::GetDateCultureInfo()) : "";
  };
  // Leaves one blank line before the block: a text already ending in a newline gets one more, any
  // other gets two. An empty text gets none, so the block doesn't start with a gap.
  if (!text.empty()) text += text.ends_with('\n') ? "\n" : "\n\n";
  text += fmt::format("{}: {}～{}\n", Say(labelTitle), date(startDate), date(endDate));
  for (TextKey desc : descs) text += Say(desc) + '\n';
}

}  // namespace

std::string ItemElement::jpDescription() const {
  std::string text = storedDescription;
  // When both periods agree, one block carries both notes instead of showing the same dates twice.
  // Empty optionals compare equal, so an item without any dates also comes this way and keeps its
  // text unchanged.
  if (startTime == affectStartTime && endTime == affectEndTime) {
    AddFixedDescForTimeLimit(text, Text::ItemDataUI12, startTime, endTime, {Text::ItemDataUI10, Text::ItemDataUI13});
  } else {
    // Either period may be missing here; its call then adds nothing, and only the other block
    // appears.
    AddFixedDescForTimeLimit(text, Text::ItemDataUI11, startTime, endTime, {Text::ItemDataUI10});
    AddFixedDescForTimeLimit(text, Text::ItemDataUI12, affectStartTime, affectEndTime, {Text::ItemDataUI13});
  }
  return text;
}

ItemData::ItemData() : DataParseRecordDicAbstract("Items") {}

// An item in the table wins over a replacement. Otherwise the number is converted once and looked
// up with the base's Find, so chains aren't followed: if 100 becomes 200 and 200 becomes 300,
// asking for 100 gives item 200 or null. The itemNo of the result can therefore differ from the
// one asked for.
const ItemElement* ItemData::Find(const int32_t& itemNo) {
  if (auto* item = DataParseRecordDicAbstract::Find(itemNo)) return item;
  auto* replaced = gr().itemGarbageConvertData.Find(itemNo);
  return replaced ? DataParseRecordDicAbstract::Find(replaced->convertItemNo) : nullptr;
}

// targetItemNo is the number being replaced, the one ItemData::Find looks up; convertItemNo is the
// item given in its place.
void ItemGarbageConvertElement::Columns(TableRow& row) {
  row.int32(targetItemNo, "targetItemNo");
  row.int32(convertItemNo, "convertItemNo");
}

ItemGarbageConvertData::ItemGarbageConvertData() : DataParseRecordDicAbstract("ItemGarbageConvert") {}
