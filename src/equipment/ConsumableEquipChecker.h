#pragma once
#include "equipment/EquipSet.h"
#include "net/messages/Equipment.h"
#include "types/AvatarDisplay.h"

/// Knows which items the character wears, and which belong to a stored set. Until it is initialised, none.
class ConsumableEquipChecker {
 public:
  using EquipListPtr = std::shared_ptr<const EquipListResponsePacket>;
  using EquipSets = std::vector<std::shared_ptr<EquipSet>>;

  /// Asks the server for what is not given. Changes of the given lists count at once.
  Task Initialize(EquipListPtr equipList = {}, EquipSets equipData = {});

  bool IsUsedEquip(int64_t uid) const { return equipList && Has(equipList->inEquipItemList, uid); }
  bool IsUsedAvatar(int64_t uid) const { return equipList && Has(equipList->avatarItemList, uid); }
  bool CheckConsumable(int64_t uid) const { return IsUsedEquip(uid) || IsUsedAvatar(uid); }
  bool IsUsedEquipSet(int64_t uid) const;
  bool IsUsedAvatarSet(int64_t uid) const;
  /// Worn, or part of any stored set.
  bool IsUsedAnywhere(int64_t uid) const { return CheckConsumable(uid) || IsUsedEquipSet(uid) || IsUsedAvatarSet(uid); }
  /// Where it is worn.
  std::optional<EquipSite> CheckEquipSiteWithEquip(int64_t uid) const;
  std::optional<EquipSite> CheckEquipSiteWithAvatar(int64_t uid) const;

  const EquipListPtr& EquipList() const { return equipList; }
  const EquipSets& equipSetData() const { return sets; }

 private:
  static bool Has(std::span<const int64_t> items, int64_t uid) { return uid > 0 && std::ranges::count(items, uid) > 0; }
  EquipListPtr equipList;
  EquipSets sets;
};
