/*
 * Loads the tables behind an item's extra statuses, its attributes and the value of relics, and
 * answers lookups in them. Each Columns method takes the fields of a row in stored order, so its
 * calls can't be rearranged. Several lookups fetch the records of an id through the base class and
 * then pick the first that meets a second condition. The status types also keep sorted lists,
 * which give the getters and the Sort methods their order.
 */
#include "data/tables/ItemRandomStatusData.h"

#include "app/GameConstants.h"
#include "core/LoadedText.h"
#include "data/tables/ItemData.h"

void ItemRandomStatusElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(group, "group");
  row.skip(9);
  row.int32(statusType, "statusType");
  row.skip(4);
  row.int32(valueId, "valueId");
  for (int32_t& slot : slotGroups) row.int32(slot, "slotGroups");
}

ItemRandomStatusData::ItemRandomStatusData() : DataParseRecordListAbstract("ItemRandomStatus") {}

// Only the first record of an id counts, even if others hold other slot groups. The result points
// into that record instead of copying it, and is null for an id without records.
const std::array<int32_t, ItemRandomStatusElement::slotMax>* ItemRandomStatusData::FindGroupTable(int32_t id) {
  auto& elements = Find(id);
  return elements.empty() ? nullptr : &elements[0]->slotGroups;
}

void ItemRandomStatusValueElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(index, "index");
  row.int32(rarity, "rarity");
  row.skip(4);
  row.int32(valueInt, "valueInt");
  row.float32(valueFloat, "valueFloat");
  row.skip(4);
  // The column holds a percentage but the field a fraction: 25 is kept as 0.25.
  float percent = 0;
  row.float32(percent, "fightPowerRate");
  fightPowerRate = percent * 0.01f;
}

ItemRandomStatusValueData::ItemRandomStatusValueData() : DataParseAllListAbstract("ItemRandomStatusValue") {}

const ItemRandomStatusValueElement* ItemRandomStatusValueData::Find(int32_t id, int32_t index) {
  return First(Find(id), [=](auto& value) { return value.index == index; });
}

void ItemRandomStatusTypeElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(sortOrder, "sortOrder");
  row.boolean(main, "main");
  row.boolean(sub, "sub");
  row.float32(phyScoreRate, "phyScoreRate");
  row.float32(magScoreRate, "magScoreRate");
  row.boolean(isRateDisp, "isRateDisp");
}

ItemRandomStatusTypeData::ItemRandomStatusTypeData() : DataParseAllDicAbstract("ItemRandomStatusTypes") {}

const ItemRandomStatusTypeData::Sorted& ItemRandomStatusTypeData::sorted() {
  return _sorted.Get(*this, [this] {
    Sorted made;
    made.all = values();
    // The id breaks ties, because the sort alone promises no order for equal elements: with
    // sortOrder 2, id 7 comes before id 9.
    std::ranges::sort(made.all, {}, [](auto* type) { return std::pair(type->sortOrder, type->id); });
    // Filled from the sorted list, so these need no sort of their own.
    for (auto* type : made.all) {
      if (type->main) made.main.push_back(type);
      if (type->sub) made.sub.push_back(type);
      if (type->main || type->sub) made.shown.push_back(type);
    }
    return made;
  });
}

namespace {

// Rebuilds the list by counting instead of comparing. Each type of the order is written as often
// as it occurs in the input, so duplicates survive and types outside the order vanish. With the
// order A, B, C, the input C, X, A, C becomes A, C, C.
void SortLike(const ItemRandomStatusTypeData::List& order, std::vector<RandomStatusType>& types) {
  std::vector<RandomStatusType> sorted;
  for (auto* type : order) sorted.insert(sorted.end(), std::ranges::count(types, type->type()), type->type());
  types = std::move(sorted);
}

}  // namespace

void ItemRandomStatusTypeData::Sort(std::vector<RandomStatusType>& types) { SortLike(sorted().shown, types); }
void ItemRandomStatusTypeData::SortMain(std::vector<RandomStatusType>& types) { SortLike(sorted().main, types); }
void ItemRandomStatusTypeData::SortSub(std::vector<RandomStatusType>& types) { SortLike(sorted().sub, types); }

void ItemRandomStatusRelotteryElement::Columns(TableRow& row) {
  row.int32(tableId, "tableId");
  row.int32(relotteryTimesBegin, "relotteryTimesBegin");
  row.int32(materialCount, "materialCount");
  row.int32(gold, "gold");
  row.int32(materialItemNo, "materialItemNo");
  row.int32(relotteryTimesEnd, "relotteryTimesEnd");
}

ItemRandomStatusRelotteryData::ItemRandomStatusRelotteryData()
    : DataParseAllListAbstract("ItemRandomStatusRelottery") {}

// Both ends of the range count: a record from 1 to 3 fits the times 1, 2 and 3.
const ItemRandomStatusRelotteryElement* ItemRandomStatusRelotteryData::Find(int32_t id, int32_t times) {
  return First(Find(id),
               [=](auto& cost) { return cost.relotteryTimesBegin <= times && times <= cost.relotteryTimesEnd; });
}

void ItemAttributesElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.translated(name, "name", 1);
  row.translatedLong(filledDescription, "description", 2);
  row.int32(rarity, "rarity");
  row.skip(4);
  row.int32(defaultAttackSkillItemNo, "defaultAttackSkillItemNo");
  row.skip(4);
  row.skipLongText();
  row.skipLongText();
  row.int32(elementEffectID, "elementEffectID");
  row.skip(20);
  for (float& value : values) row.float32(value, "values");
  row.int32(filterGroup, "filterGroup");
}

// Puts the values into the description. It needs the whole row, as Columns reads the text before
// the numbers. Tags count from 1, so values[0] replaces [tag1]; a value of 0 leaves its tag as it
// is.
void ItemAttributesElement::Finish() {
  for (size_t i = 0; i < values.size(); ++i) {
    if (values[i] == 0) continue;
    std::string number = fmt::format("{:.3f}", values[i]);
    // Three decimals guarantee a point, where the trimming of zeros stops, so 100.000 can't shrink
    // to 1. 12.500 becomes 12.5, while 3.000 first becomes "3." and then 3.
    number.erase(number.find_last_not_of('0') + 1);
    if (number.ends_with('.')) number.pop_back();
    ReplaceAll(filledDescription, fmt::format("[tag{}]", i + 1), number);
  }
}

std::string ItemAttributesElement::fullName() const {
  std::string text = name + ' ' + GameConstants::attributeRarePrefix + std::to_string(rarity);
  ReplaceAll(text, " ", GameConstants::nonBreakSpace);
  return text;
}

ItemAttributesData::ItemAttributesData() : DataParseAllDicAbstract("ItemAttribute") {}

bool ItemAttributesData::IsMatchGroup(int32_t groupId, const std::vector<int32_t>& attributes) {
  return std::ranges::any_of(attributes, [=, this](int32_t id) {
    // An id that isn't found yields -1, so it can't pass for group 0, which is the field's
    // default.
    return FieldOf(Find(id), &ItemAttributesElement::filterGroup, -1) == groupId;
  });
}

std::string ItemAttributesData::GetGroupName(int32_t filterGroup) {
  return FieldOf(Find([=](const ItemAttributesElement& attribute) { return attribute.filterGroup == filterGroup; }),
                 &ItemAttributesElement::name);
}

void ItemAttributeLotteryElement::Columns(TableRow& row) {
  row.int32(tableId, "tableId");
  row.int32(weight, "weight");
  row.int32(itemAttributeID, "itemAttributeID");
}

ItemAttributeLotteryData::ItemAttributeLotteryData() : DataParseRecordListAbstract("ItemAttributeLottery") {}

// Without a table or slots the result is empty. Otherwise forceDisp decides: false gives one 0 for
// each slot, true the first attributes of the table, in its order and without regard to weight.
// With 3 slots, a table of 5 gives 3 ids and a table of 2 only 2.
ItemAttributeData ItemAttributeLotteryData::GetItemAttribute(const ItemElement& itemElement, bool forceDisp) {
  if (itemElement.attributeTableId == 0 || itemElement.attributeSlotNum <= 0) return {};
  size_t slots = itemElement.attributeSlotNum;
  if (!forceDisp) return {std::vector<int32_t>(slots)};
  std::vector<int32_t> ids;
  for (auto* entry : Find(itemElement.attributeTableId)) {
    if (ids.size() < slots) ids.push_back(entry->itemAttributeID);
  }
  return {ids};
}

void RelicItemValueElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.uint8(rarity, "rarity");
  row.int32(randomstatusMin, "randomstatusMin");
  row.int32(randomstatusMax, "randomstatusMax");
  row.int32(value, "value");
}

RelicItemValueData::RelicItemValueData() : DataParseAllListAbstract("RelicItemValue") {}

const RelicItemValueElement* RelicItemValueData::Find(int32_t id, int32_t rarity, int32_t buildStatusRate) {
  return First(Find(id), [=](auto& relic) {
    return relic.rarity == rarity && relic.randomstatusMin <= buildStatusRate &&
           buildStatusRate <= relic.randomstatusMax;
  });
}
