#pragma once
#include "data/DataAbstract.h"
#include "types/ItemRecords.h"
#include "types/RandomStatus.h"

struct ItemElement;

/// One of the extra statuses that an item may get.
struct ItemRandomStatusElement {
  static constexpr int32_t slotMax = 7;
  int32_t id = 0;
  int32_t group = 0;
  int32_t statusType = 0;
  int32_t valueId = 0;                        ///< the table of its values
  std::array<int32_t, slotMax> slotGroups{};  ///< the group that fills each slot; counts for the first record of an id
  void Columns(TableRow& row);
};

class ItemRandomStatusData : public DataParseRecordListAbstract<int32_t, ItemRandomStatusElement> {
 public:
  ItemRandomStatusData();
  const std::array<int32_t, ItemRandomStatusElement::slotMax>* FindGroupTable(int32_t id);
};

struct ItemRandomStatusValueElement {
  int32_t id = 0;
  int32_t index = 0;
  int32_t rarity = 0;
  int32_t valueInt = 0;
  float valueFloat = 0;  ///< for display
  float fightPowerRate = 0;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class ItemRandomStatusValueData : public DataParseAllListAbstract<int32_t, ItemRandomStatusValueElement> {
 public:
  ItemRandomStatusValueData();
  using DataParseAllListAbstract::Find;
  const ItemRandomStatusValueElement* Find(int32_t id, int32_t index);
};

struct ItemRandomStatusTypeElement {
  int32_t id = 0;
  int32_t sortOrder = 0;
  bool main = false, sub = false;  ///< whether it can be a main or a sub-status
  float phyScoreRate = 0, magScoreRate = 0;
  bool isRateDisp = false;
  int32_t KeyGet() const { return id; }
  RandomStatusType type() const { return static_cast<RandomStatusType>(id); }
  void Columns(TableRow& row);
};

class ItemRandomStatusTypeData : public DataParseAllDicAbstract<int32_t, ItemRandomStatusTypeElement> {
 public:
  ItemRandomStatusTypeData();
  // In the order of display.
  const List& GetAllMainRandomStatusType() { return sorted().main; }
  const List& GetAllSubRandomStatusType() { return sorted().sub; }
  const List& GetAllDispRandomStatusType() { return sorted().shown; }
  const List& GetAllRandomStatusType() { return sorted().all; }
  // They sort a list and take out what isn't shown, or is no main or sub-status.
  void Sort(std::vector<RandomStatusType>& randomStatusTypes);
  void SortMain(std::vector<RandomStatusType>& randomStatusTypes);
  void SortSub(std::vector<RandomStatusType>& randomStatusTypes);

 private:
  struct Sorted {
    List main, sub, shown, all;
  };
  const Sorted& sorted();
  TableIndex<Sorted> _sorted;
};

/// What a new roll of the extra statuses costs, which depends on how many there were.
struct ItemRandomStatusRelotteryElement {
  int32_t tableId = 0;
  int32_t relotteryTimesBegin = 0, relotteryTimesEnd = 0;
  int32_t materialItemNo = 0, materialCount = 0;
  int32_t gold = 0;
  int32_t KeyGet() const { return tableId; }
  void Columns(TableRow& row);
};

class ItemRandomStatusRelotteryData : public DataParseAllListAbstract<int32_t, ItemRandomStatusRelotteryElement> {
 public:
  ItemRandomStatusRelotteryData();
  using DataParseAllListAbstract::Find;
  const ItemRandomStatusRelotteryElement* Find(int32_t id, int32_t times);
};

struct ItemAttributesElement {
  int32_t id = 0;
  std::string name;
  int32_t rarity = 0;
  int32_t defaultAttackSkillItemNo = 0;  ///< replaces the usual attack
  int32_t elementEffectID = 0;           ///< an arcana's effect
  std::array<float, 5> values{};
  int32_t filterGroup = 0;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
  void Finish();

  std::string fullName() const;
  const std::string& description() const { return filledDescription; }

 private:
  std::string filledDescription;
};

class ItemAttributesData : public DataParseAllDicAbstract<int32_t, ItemAttributesElement> {
 public:
  ItemAttributesData();
  bool IsMatchGroup(int32_t groupId, const std::vector<int32_t>& attributes);
  /// The name of the group's first attribute.
  std::string GetGroupName(int32_t filterGroup);
};

struct ItemAttributeLotteryElement {
  int32_t tableId = 0;
  int32_t weight = 0;
  int32_t itemAttributeID = 0;
  void Columns(TableRow& row);
};

class ItemAttributeLotteryData : public DataParseRecordListAbstract<int32_t, ItemAttributeLotteryElement> {
 public:
  ItemAttributeLotteryData();
  /// What the item's slots show: empty ones, or those that it may get.
  ItemAttributeData GetItemAttribute(const ItemElement& itemElement, bool forceDisp);
};

struct RelicItemValueElement {
  int32_t id = 0;
  uint8_t rarity = 0;
  int32_t randomstatusMin = 0, randomstatusMax = 0;
  int32_t value = 0;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class RelicItemValueData : public DataParseAllListAbstract<int32_t, RelicItemValueElement> {
 public:
  RelicItemValueData();
  using DataParseAllListAbstract::Find;
  const RelicItemValueElement* Find(int32_t id, int32_t rarity, int32_t buildStatusRate);
  int32_t GetValue(int32_t relicValueId, int32_t rarity, int32_t buildStatusRate) {
    return FieldOf(Find(relicValueId, rarity, buildStatusRate), &RelicItemValueElement::value);
  }
};
