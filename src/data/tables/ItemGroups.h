/*
 * Declares the small tables that surround the items: set bonuses, filter groups, market
 * categories, starting items, charms, tactical items and box icons. The base class chosen for a
 * table decides how it is searched: the dictionary ones give one element for a key, the list ones
 * all elements that share it. Where an element has a KeyGet, that method names the field or fields
 * which form the key. ItemSearchTypeData has no key and goes through its rows instead.
 */
#pragma once
#include "data/tables/ItemData.h"

/// What a set of equipment gives to those who wear so many of its items.
struct ItemEquipSetElement {
  int32_t setNo = 0;
  std::string setName, setDesc;
  int32_t requireCount = 0;
  // Several rows share a setNo, one for each number of worn items, which is why the table is a
  // list per key and not a dictionary.
  int32_t KeyGet() const { return setNo; }
  void Columns(TableRow& row);
};

class ItemEquipSetData : public DataParseAllListAbstract<int32_t, ItemEquipSetElement> {
 public:
  ItemEquipSetData();
  using DataParseAllListAbstract::Find;
  using DataParseAllListAbstract::FindAll;
  // Gives all stages of a set, whereas the two-argument Find picks the one that applies.
  const List& FindAll(int32_t setNo) { return Find(setNo); }
  const ItemEquipSetElement* Find(int32_t setNo, int32_t equipCount);
};

struct ItemFilterGroupElement {
  // After NONE the values run on from 10001, so POUCH_ITEM is 10005. An entry added in between
  // would renumber those behind it.
  enum class GroupType : int32_t { NONE, RELIC_WEAPON = 10001, RELIC_ARMOR, RELIC_ACCESSORY, RELIC_GOLD, POUCH_ITEM };
  int32_t groupNo = 0;
  std::string groupName;
  int32_t sortPriority = 0;
  int32_t KeyGet() const { return groupNo; }
  void Columns(TableRow& row);
};

class ItemFilterGroupData : public DataParseAllDicAbstract<int32_t, ItemFilterGroupElement> {
 public:
  ItemFilterGroupData();
};

/// A category by which the market is searched.
struct ItemSearchTypeElement {
  int32_t id = 0;
  uint8_t mainCategory = 0;
  std::string mainCategoryName, subCategoryName;
  uint8_t minItemKind = 0, minItemSubKind = 0;
  uint8_t maxItemKind = 0, maxItemSubKind = 0;  ///< 0: no upper bound
  void Columns(TableRow& row);

  ItemElement::NewItemKind minItemKindType() const { return static_cast<ItemElement::NewItemKind>(minItemKind); }
  // An open upper bound is stored as 0 and therefore comes back as ASTERISK. Don't compare it as a
  // largest kind; IsMatch treats it separately.
  ItemElement::NewItemKind maxItemKindType() const { return static_cast<ItemElement::NewItemKind>(maxItemKind); }
  ItemElement::NewItemSubKind minItemSubKindType() const {
    return static_cast<ItemElement::NewItemSubKind>(minItemSubKind);
  }
  ItemElement::NewItemSubKind maxItemSubKindType() const {
    return static_cast<ItemElement::NewItemSubKind>(maxItemSubKind);
  }
  bool IsMatch(const ItemElement& itemElement) const;
};

class ItemSearchTypeData : public DataAbstract<ItemSearchTypeElement> {
 public:
  ItemSearchTypeData();
  /// The main categories in the order of the file.
  std::vector<uint8_t> GetAllKey();
  List Find(uint8_t mainCategory);
};

/// What a new character owns.
struct DefaultItemsElement {
  int32_t itemNo = 0;
  // A byte, so one row can give at most 255 of an item.
  uint8_t itemAmount = 0;
  bool isEquip = false;
  int32_t setNo = 0, jobNo = 0;
  // Set and job together form the key. The order of the arguments must be the same as in
  // DefaultItemsData::Find, or lookups would miss their rows.
  int64_t KeyGet() const { return PackedKey(setNo, jobNo); }
  void Columns(TableRow& row);
};

class DefaultItemsData : public DataParseAllListAbstract<int64_t, DefaultItemsElement> {
 public:
  DefaultItemsData();
  // Hides the base Find, so callers pass the two numbers and need not know how the key is packed.
  const List& Find(int32_t setNo, int32_t jobNo) { return DataParseAllListAbstract::Find(PackedKey(setNo, jobNo)); }
};

struct CharmElement {
  int32_t id = 0;
  int32_t evolutionItemNo = 0;  ///< what it becomes
  int32_t evolveMaterialItemNum = 0;
  int32_t evolveReplacementItemNumPerMaterial = 0;
  // Wider than its column: Columns reads 32 bits into this 64-bit field, which leaves room for
  // multiplying the price by an amount.
  int64_t evolveRequireGold = 0;
  int32_t decomposeEarnItemNum = 0;
  int64_t decomposeEarnGold = 0;
  int32_t charmCategoryId = 0;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class CharmData : public DataParseAllDicAbstract<int32_t, CharmElement> {
 public:
  CharmData();
};

struct CharmBonusElement {
  int32_t charmCategoryId = 0;
  int32_t tier = 0, rarity = 0;
  std::string description;
  float charmBonus = 0;
  int32_t textId = 0;
  // Only the category is the key, so one lookup brings the bonuses of all tiers and rarities,
  // which the longer Find overloads then filter.
  int32_t KeyGet() const { return charmCategoryId; }
  void Columns(TableRow& row);
};

class CharmBonusData : public DataParseImmediateListAbstract<int32_t, CharmBonusElement> {
 public:
  CharmBonusData();
  using DataParseImmediateListAbstract::Find;
  // Returned by value, as the result is a filtered list that exists nowhere else.
  List Find(int32_t categoryId, int32_t tier);
  const CharmBonusElement* Find(int32_t categoryId, int32_t tier, int32_t rarity);
};

/// An item that is cast in a fight.
struct TacticalItemElement {
  // Filled directly from a number in the row, so the order of the names is part of the table's
  // format: Transform is 1 and Recover is 4.
  enum class Type : int32_t { None, Transform, Shield, Smoke, Recover };
  int32_t id = 0;
  Type type = Type::None;
  std::array<std::pair<int32_t, int32_t>, 3> transformInfos{};
  int32_t shieldCout = 0;
  int32_t hideSec = 0;
  float blowRange = 0, blowDistance = 0;
  float hideHalfTansparentInterval = 0, hideFullTansparentInterval = 0;
  int32_t castEmotion = 0;
  float castTimeSec = 0, castMoveSpeed = 0;
  void Columns(TableRow& row);
};

class TacticalItemData : public DataParseRecordDicAbstract<int32_t, TacticalItemElement> {
 public:
  TacticalItemData();
};

struct LuckyBoxApprisalIconElement {
  int32_t itemId = 0;
  std::string iconPath;
  int32_t KeyGet() const { return itemId; }
  void Columns(TableRow& row);
};

class LuckyBoxApprisalIconData : public DataParseAllDicAbstract<int32_t, LuckyBoxApprisalIconElement> {
 public:
  LuckyBoxApprisalIconData();
  /// Nothing for items that keep their own.
  std::optional<std::string> GetItemIconPath(int32_t itemNo) {
    auto* icon = Find(itemNo);
    // No row gives nullopt, while a row with an empty path gives an optional that holds an empty
    // string. Callers that need a usable path should test for both.
    return icon ? std::optional(icon->iconPath) : std::nullopt;
  }
};
