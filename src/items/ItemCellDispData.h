#pragma once
#include "data/tables/ItemData.h"
#include "items/DiffParameter.h"
#include "net/messages/Inventory.h"

class ConsumableEquipChecker;

/// What an item's cell shows, as texts and marks.
struct ItemCellDispData {
  using Bag = InventoryListResponsePacket::Bag;
  using EquipStatusData = InventoryListResponsePacket::EquipStatusData;

  int32_t itemNo = 0;
  std::string iconPath, name;
  std::string upgradeLvText;
  int64_t uniqueNo = 0;
  ItemElement::NewItemKind kind{};
  ItemElement::NewItemSubKind subkind{};
  std::vector<std::string> values;  ///< lines about its effects and prices
  std::vector<DiffParameter> diffs;
  bool isSelect = false, isMultiSelect = false;
  int32_t currentStack = 0, maxStack = 0, selectCount = 0;
  int64_t sellAmount = 0, buyAmount = 0;
  int64_t upgradeAmount = 0;  ///< experience, or a cost, or a count, as the screen wants it
  int64_t upgradeMax = 0;
  uint8_t build_status_rate = 0;

  enum class StackDispType : uint8_t {
    None,
    Normal,
    BuildStatusRate  ///< in the place of the build-status rate
  };
  StackDispType displayStack = StackDispType::Normal;
  std::string stackUnitFormat = "{0}";
  std::string stackText() const { return displayStack == StackDispType::None ? "" : _stackText; }
  void stackText(std::string value) { _stackText = std::move(value); }

  bool isLock = false;
  std::string setStatusIconName;  ///< the mark of items in use
  std::optional<std::vector<int32_t>> itemAttributeIdList;
  int32_t rarity = 0, equipTier = 0;
  std::string relottery;  ///< how often an owned item can still be drawn for
  std::string durability = "0", maxDurability = "0";
  bool isBroken = false;
  int32_t relicItemValue = -1;  ///< of an item in a relic box
  bool isEquip = false, isMySet = false;
  bool isInSeason = false;
  std::string overrideAmountText;  ///< in place of a price or an amount
  std::string optionalText;
  std::optional<std::string> invalidReasonText;  ///< then it can't be chosen

  ItemCellDispData() = default;
  explicit ItemCellDispData(const ItemElement* element, int32_t stack = 0) { Initialize(element, 0, stack); }
  /// With a checker it shows whether the item is in use.
  explicit ItemCellDispData(const Bag& item, const ConsumableEquipChecker* equipChecker = nullptr) {
    Initialize(item, equipChecker);
  }

  void Initialize(const ItemElement* element, float styleBonusRate, int32_t stack);
  void Initialize(const Bag& item, const ConsumableEquipChecker* equipChecker, float styleBonusRate = 0);
  /// For what has a picture and an amount, but is no item.
  void Initialize(std::string icon, int32_t rarity, int64_t stack);
  void InitializeAsGem(int64_t amount) { Initialize("jewel", 5, amount); }
  void InitializeAsGold(int64_t amount) { Initialize("coin", 1, amount); }
  void InitializeAsEXP(int32_t amount) { Initialize("drink", 1, amount); }
  void InitializeAsFlavor(int32_t amount) { Initialize("Book_3", 1, amount); }
  void InitializeAsShard(int64_t amount) { Initialize("Mining_46_ancient_shards", 1, amount); }
  void InitializeAsArenaCoin(int64_t amount) { Initialize("arenacoin", 1, amount); }
  void InitializeAsBattlePassExp(int64_t amount) { Initialize("battlepass_exp", 1, amount); }

  void UpdateStackText(int32_t selectCount, bool isMultiSelect);
  /// What a new build-status rate, or any change, makes of the item.
  void SetDiff(const Bag& before, int32_t buildStatusRate);
  void SetDiff(const Bag& before, const Bag& after) { SetDiff(before, after.equip_status); }
  void SetDiff(const Bag& before, const EquipStatusData& after);
  void AddDiffText(std::string name, std::string before, std::string after, DiffParameter::DiffType type) {
    diffs.emplace_back(std::move(name), std::move(before), std::move(after), type);
  }
  void AddValue(std::string value, bool nonBreak = true, bool newLine = false);
  void AddValue(const std::string& name, const std::string& value) { AddValue(name + ":" + value); }
  /// Items in use or locked can't be chosen.
  void SetInvalid(bool checkEquip, bool checkInSet, bool checkLock);

 private:
  void AddEffects(const ItemElement& element, const Bag* owned);
  void AddPrice(const ItemElement& element);
  void ShowUse(bool equipped, bool inSet);
  std::string _stackText;
};
