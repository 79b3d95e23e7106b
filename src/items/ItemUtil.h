#pragma once
#include "data/tables/ItemData.h"
#include "net/messages/Inventory.h"
#include "types/AvatarDisplay.h"

class PlayerStatus;
struct CharacterBuffAffectInfoResponsePacket;
struct ChrStatResponsePacket;
struct WeaponCategoryElement;

namespace CommonUtil {
/// How strong an item makes its owner.
int32_t CalcInspection(const InventoryListResponsePacket::Bag& bag);
}  // namespace CommonUtil

/// Names of items and their kinds, and rules about them.
class ItemUtil {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  using Bags = std::vector<Bag>;
  using AdditionalStatus = InventoryListResponsePacket::AdditionalStatus_New;

  // --- weapons
  static constexpr int32_t bareHands = 18;  ///< their category
  static int32_t GetWeaponCategoryNo(int32_t itemNo);
  /// That of bare hands when there is no such category; null before the master data is loaded.
  static const WeaponCategoryElement* GetWeaponCategoryElement(int32_t cateNo);
  /// Of the weapon that the player holds.
  static const WeaponCategoryElement* GetWeaponCategoryElement();
  static const WeaponCategoryElement* GetWeaponCategoryElement_Item(int32_t itemNo) {
    return GetWeaponCategoryElement(GetWeaponCategoryNo(itemNo));
  }

  /// From this rarity on equipment is too good to be used up by mistake.
  static constexpr int32_t precious = 4;
  /// It belongs to the arena's season, which makes it stronger.
  static bool IsInSeason(const ItemElement& element);

  enum class UseRecoveryItemState : uint8_t { OK, HPMAX };
  static UseRecoveryItemState UseCheckRecoveryItem(const ItemElement& itemEle, bool isHPMax);
  /// False, and says why, when the player needs no healing.
  static bool MayUseWithPopUp(const ItemElement& itemEle, bool isHPMax);

  /// The gold for a battle's finds, without those that come home.
  static int64_t PriceOfWhatIsSold(const Bags& items);

  // --- names
  static std::string NameOfEquip(EquipSite equipSite);
  static std::string KindName(const ItemElement& element) { return KindName(element.itemKind, element.itemsubKind); }
  static std::string KindName(uint8_t itemKind, uint8_t subKind);
  static std::string SubKindName(const ItemElement& element) {
    return SubKindName(element.itemKind, element.itemsubKind);
  }
  static std::string SubKindName(uint8_t itemKind, uint8_t subKind);
  /// The shape of a charm; empty for everything else.
  static std::string_view GetCharmMark(ItemElement::NewItemSubKind subKind);
  static std::string GetDropItemName(const ItemElement* itemElement, int32_t itemAmount, int32_t relicItemValue);

  /// Some extra statuses wait until the item is upgraded.
  static bool IsLockedRandomStatus(const Bag& bag, const AdditionalStatus& status);
  static bool IsSameCharmType(const Bag& item1, const Bag& item2);
  /// The groups of all attributes that these items have.
  static std::vector<int32_t> GetHaveAttributeGroups(const Bags& bags);

  /// What an item, or everything that a character wears, adds up to.
  struct ItemParameter {
    int64_t inspection = 0, hp = 0;
    int32_t atk = 0, matk = 0, def = 0, mdef = 0;
    int32_t upAtkCritical = 0, upDefCritical = 0;
    float criticalDamage = 0;
    int32_t block = 0, hit = 0;
    float seasonEffect = 0;

    void Reset() { *this = {}; }
    void Copy(const ItemParameter& source) { *this = source; }
    void SetTotalStatus(const CharacterBuffAffectInfoResponsePacket& buff, int64_t inspection);
    void SetTotalStatus(const CharacterBuffAffectInfoResponsePacket& buff, const PlayerStatus& status);
    void SetTotalStatus(const CharacterBuffAffectInfoResponsePacket& buff, const ChrStatResponsePacket& status);
    /// With what the season adds to the items.
    void SetTotalStatus(const CharacterBuffAffectInfoResponsePacket& buff, const PlayerStatus& status,
                        const Bags& equipItems);
    void SetItemStatus(const Bag& item) { Reset(), AddItemStatus(item); }
    void AddItemStatus(const Bag& item);
    void AddRandomStatus(const Bag& item);
    void AddScriptStatus(const Bag& item);
    void SetDiff(const ItemParameter& current, const ItemParameter& next);
    void AddSeasonEffect(const ItemElement* element);
  };
};
