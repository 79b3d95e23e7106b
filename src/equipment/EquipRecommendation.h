#pragma once
#include "items/ItemUtil.h"
#include "types/EquipParts.h"

struct WeaponCategoryElement;

/// What the player looks for in the best equipment.
struct RecommendationWish {
  enum class PerformanceType : int32_t { Tier, Rare, TierRare, CharmType, CharmBonus, Status, Inspection };
  enum class StatusType : int32_t { HP, ATK, MATK, DEF, MDEF, CRITICAL, RESIST_CRITICAL, CRITICAL_DAMAGE, BLOCK, HIT };
  PerformanceType performance = PerformanceType::Tier;
  StatusType status = StatusType::HP;  ///< for `PerformanceType::Status`
  int32_t charmCategoryId = 0;         ///< for `PerformanceType::CharmType`
  uint8_t weaponType = 0;              ///< a category of weapons; 0 for the best
};

/// Finds the best of the items that the player has.
class EquipRecommendation {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;
  using EquipItems = ItemsOnParts<EquipParts>;

  /// The weapon, armour and accessories, or the charms. The other parts stay as they are.
  static EquipItems BestEquipment(const Bags& items, const EquipItems& current, const RecommendationWish& wish);
  static EquipItems BestCharms(const Bags& items, const EquipItems& current, const RecommendationWish& wish);
  /// The kinds of weapons that are there.
  static std::vector<const WeaponCategoryElement*> PossessedWeaponCategories(const Bags& items);
};
