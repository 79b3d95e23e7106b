#pragma once
#include "net/messages/Inventory.h"

class ConsumableEquipChecker;

/// The client's copy of some containers. Its owner loads it, and changes it with what its own requests have changed.
/// Where no container is named, all are meant, in their order.
class InventoryDataController {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;
  using Test = Function<bool(const Bag&)>;
  using Types = std::vector<InventoryType>;

  explicit InventoryDataController(Types inventories);
  virtual ~InventoryDataController() = default;
  const Types& inventories() const { return types; }

  // --- loading; it may outlast this object
  virtual Task Initialize() { return Load(types); }
  /// All at once.
  Task Load(Types inventories);
  Task Load(InventoryType type) { return Load(Types{type}); }
  TaskHandle<void> LoadStart(Types inventories);
  TaskHandle<void> LoadStart(InventoryType type) { return LoadStart(Types{type}); }
  /// Forgets everything, and loads nothing any more.
  virtual void Dispose();

  /// The items of a container, also after they were loaded again; null for one that is not kept here.
  Bags* ItemList(InventoryType type);
  const Bags* ItemList(InventoryType type) const { return const_cast<InventoryDataController*>(this)->ItemList(type); }
  bool IsLoaded(InventoryType type) const { return ItemList(type); }

  // --- asking
  int32_t GetPossessionCount(const Test& func) const { return Count(types, func); }
  int32_t GetPossessionCount(InventoryType type, const Test& func) const { return Count({type}, func); }
  int32_t GetPossessionCount(int32_t itemNo) const { return Count(types, IsItem(itemNo)); }
  int32_t GetPossessionCount(InventoryType type, int32_t itemNo) const { return Count({type}, IsItem(itemNo)); }
  int32_t GetPossessionCountWithoutLocked(int32_t itemNo) const { return Count(types, IsUnlockedItem(itemNo)); }
  int32_t GetPossessionCountWithoutLocked(InventoryType type, int32_t itemNo) const {
    return Count({type}, IsUnlockedItem(itemNo));
  }
  Bags SearchAll(const Test& func) const { return Find(types, func); }
  Bags SearchAll(InventoryType type, const Test& func) const { return Find({type}, func); }
  std::optional<Bag> Search(int32_t itemNo) const { return First(types, IsItem(itemNo)); }
  std::optional<Bag> Search(InventoryType type, int32_t itemNo) const { return First({type}, IsItem(itemNo)); }
  std::optional<Bag> Search(InventoryType type, const Test& func) const { return First({type}, func); }
  std::optional<Bag> SearchUid(int64_t itemUniqueNo) const { return First(types, HasUid(itemUniqueNo)); }
  std::optional<Bag> SearchUid(InventoryType type, int64_t itemUniqueNo) const {
    return First({type}, HasUid(itemUniqueNo));
  }
  bool CheckPossession(int64_t uniqueNo) const { return SearchUid(uniqueNo).has_value(); }
  bool CheckPossession(InventoryType type, int64_t uniqueNo) const { return SearchUid(type, uniqueNo).has_value(); }
  /// Used slots, and all.
  std::pair<int32_t, int32_t> GetFrameAmount(InventoryType type) const;
  float GetFrameFillAmount(InventoryType type) const;

  // --- changing
  /// Into the container that holds the item already.
  void UpdateItemInfo(const Bag& targetItem);
  /// Replaces or adds the item; with a count of 0 it goes.
  void UpdateItemInfo(InventoryType type, const Bag& targetItem);
  /// Takes some of an item, the first stacks first: from each container so many.
  void DumpItem(int32_t itemNo, int32_t subAmount) { Take(types, IsItem(itemNo), subAmount); }
  void DumpItem(InventoryType type, int32_t itemNo, int32_t subAmount) { Take({type}, IsItem(itemNo), subAmount); }
  void DumpUid(int64_t itemUniqueNo, int32_t subAmount) { Take(types, HasUid(itemUniqueNo), subAmount); }
  void DumpUid(InventoryType type, int64_t itemUniqueNo, int32_t subAmount) {
    Take({type}, HasUid(itemUniqueNo), subAmount);
  }

 private:
  using Lists = std::map<InventoryType, InventoryListResponsePacket>;
  static Task LoadInto(std::shared_ptr<Lists> lists, Types types);
  static Test IsItem(int32_t itemNo);
  static Test IsUnlockedItem(int32_t itemNo);
  static Test HasUid(int64_t uniqueNo);
  int32_t Count(const Types& types, const Test& func) const;
  Bags Find(const Types& types, const Test& func) const;
  std::optional<Bag> First(const Types& types, const Test& func) const;
  void Take(const Types& types, const Test& func, int32_t amount);

  const Types types;
  std::shared_ptr<Lists> lists;
};

/// And knows which items are in use.
class InventoryAndEquipDataController : public InventoryDataController {
 public:
  explicit InventoryAndEquipDataController(Types inventories);
  const std::shared_ptr<ConsumableEquipChecker>& EquipChecker() const { return equipChecker; }
  Task Initialize() override;

 private:
  const std::shared_ptr<ConsumableEquipChecker> equipChecker;
};
