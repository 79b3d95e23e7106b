/*
 * Holds the item table: an ItemElement carries the stats, models, prices, periods and upgrade
 * settings of one item, and ItemData finds it by number. Kind and sub-kind stay raw bytes in the
 * row, and the small predicates turn them into answers such as "is a shield" or "is a coupon".
 * Most of those predicates rest on the private helpers at the end of the struct, which check the
 * kind before they trust the sub-kind. ItemGarbageConvertData holds pairs of item numbers in which
 * one stands in for the other.
 */
#pragma once
#include "data/DataAbstract.h"
#include "types/Color32.h"
#include "types/InventoryType.h"

struct ItemElement {
  // The byte in itemKind is cast straight to this enum, so position is meaning: WEAPON is 2 and
  // ARMOR is 3. An entry inserted in the middle would renumber all that follow it.
  enum class NewItemKind : uint8_t {
    ASTERISK,  ///< any kind
    USE,
    WEAPON,
    ARMOR,
    COLLECTION,
    QUEST,
    AVATAR_WEAPON,
    AVATAR_ARMOR
  };
  /// Weapons and armour share the numbers 11 to 14.
  enum class NewItemSubKind : uint8_t {
    Non,
    SHORT_SWORD,
    SWORD,
    TWO_HAND_SWORD,
    BLUNT,
    AX,
    GUN,
    TWO_HAND_BOW,
    CANE,
    BOW,
    TWO_HAND_GUN,
    TWO_HAND_BLUNT,
    TWO_HAND_AX,
    TWO_HAND_SPEAR,
    SPEAR,
    KATANA,
    TWO_HAND_KATANA,
    MAGIC_TOOL,
    KNUCKLE,
    ONE_HAND_CANE,
    // Counting starts again at 11 here, so HEAD equals TWO_HAND_BLUNT and ACCESSORY equals SPEAR.
    // Comparing the sub-kind alone cannot tell them apart; the kind has to be tested too, as
    // IsArmor does.
    HEAD = 11,
    TOP_BODY,
    UNDER_BODY,
    ACCESSORY,
    // From here on, explicit numbers keep the gaps in the sequence: SLOT_ATTACH_SHIELD comes out
    // as 53, and the next entry is set to 55. An entry without a number is one above its
    // neighbour, so an insertion shifts the rest up to the next explicit value.
    RANDOM_BOX = 35,
    SETS_BOX,
    BILLING_BUFF,
    ACCOUNT_BUFF,
    ELEMENT_GRANR,
    ELEMENT_STRENGTHENING,
    AROUSAL_MATERIAL,
    JEWEL,
    SLOT_DETACH,
    SLOT_UNLOCK,
    SLOT_ATTACH_WEAPON,
    SLOT_ATTACH_HEAD,
    SLOT_ATTACH_TOP_BODY,
    SLOT_ATTACH_UNDER_BODY,
    SLOT_ATTACH_ARMOR,
    SLOT_ATTACH_ALL,
    SLOT_ATTACH_BODY,
    SHIELD,
    SLOT_ATTACH_SHIELD,
    EQUIP_EVO_SUCCESS_ITEM = 55,
    PET_ITEM,
    PET_FOOD,
    USER_RAID_START,
    PET_BOX_FRAME_EXPAND,
    EQUIP_AROUSAL_SUCCESS_ITEM,
    COMPOSITE_HEAD_TOP_UNDER,
    COMPOSITE_HEAD_TOP,
    COMPOSITE_TOP_UNDER,
    CRYSTALCASE_FRAME_EXPAND,
    LEAGUE_STAMINA_RECOVER = 66,
    VOICE,
    EMOTION,
    HOUSING_MATERIAL,
    GUILD_FURNITURE,
    GUILD_ROOM_SHORT_TIME,
    COMPOSITE_ALL,
    ELEMENT_STRENGTHENING2 = 74,
    ELEMENTCASE_FRAME_EXPAND = 77,
    ACCESSORY_FRAME_EXPAND,
    AVATAR_ACCESSORY_FRAME_EXPAND,
    CHARACTER_NAME_CHANGE,
    RESTORATION_DELETED_CHARACTER,
    SELL_ITEM = 85,
    ENHANCE_STONE,
    GP_EXCHANGE,
    GENDER_CHANGE,
    DEFENSE_STAMINA_RECOVER,
    TOTAL_POINT_RANKING_EVENT_STAMINA_RECOVER,
    SLOT_ATTACH_ACCESSORY,
    PET_CASE_FRAME_EXPAND,
    BADSTATUS_RESIST_CASE_FRAME_EXPAND,
    GEM_COUPON = 95,
    MY_ROOM_FURNITURE_GARAGE_EXPAND,
    BAG_ITEM_STACK_EXPAND,
    AVATAR_ACCESSORY_FRAME_EXPAND_678,
    OTHER,
    GARAGE_ITEM_STACK_EXPAND,
    FEATURE_RESET,
    SLOT_ATTACH,
    SLOT_ATTACH_FULL,
    SOUL_ARMOR,
    RING,
    AMULET,
    CHARM_CIRCLE,
    CHARM_TRIANGLE,
    CHARM_SQUARE,
    CHARM_DIAMOND,
    CHARM_STAR,
    SKILL_SCROLL = 117,
    PREMIUM_PASS,
    TACTICAL_ITEM,
    STANDBY_POSE,
    TITLE_GET,
    BATTLE_PASS,
    // Same value as Non, so the two cannot both be case labels in one switch.
    ASTERISK = 0
  };
  /// Where an item goes that is picked up in a battle royale.
  enum class PvPvEPickToSubBagType : uint8_t { None, RelicBag, PouchDirect, PouchDrop };

  int32_t itemNo = 0;
  // Raw bytes; itemKindType and itemSubKindType cast them without a range check. A number that the
  // enums do not list is still a valid enum value, it just equals none of the names.
  uint8_t itemKind = 0, itemsubKind = 0;
  std::string jpName;
  std::string hurigana;  ///< how the name is spoken
  int32_t itemFilterGroup = 0;
  uint8_t tier = 0, rarity = 0;
  int16_t maxStack = 0;
  uint8_t itemLv = 0;
  bool canToInventory = true;
  bool isDisplyable = false, isGoldItemGainDisp = false;

  int32_t maxATK = 0, maxMATK = 0, adjustHP = 0, cri = 0, resistCri = 0, block = 0, hit = 0, adddef = 0, addmagdef = 0;
  bool dualEquip = false;  ///< fits the left hand too; other weapons take both
  int32_t itemSetId = 0;

  std::string modelPath, modelPathMan, modelPathWoman;
  std::string iconPath, smallIconPath;
  float iconScale = 0;
  int32_t iconFrameId = 0;
  int32_t modelGroupID = 0;
  uint8_t isHairDisp = 0;  ///< hair shows under it; 1: and both sexes wear the common model
  bool isFaceDisp = false, isHairWigDisp = true;
  std::array<bool, 4> isColorChangeables{};
  // An empty entry means that there is no default, which differs from a default colour that
  // happens to be black or transparent. hasAnyDefaultColor asks only whether an entry is set.
  std::array<std::optional<Color32>, 4> defaultColors;  ///< of avatar items only

  int32_t generalValue1 = 0, generalValue2 = 0;  ///< their meaning depends on the kind
  std::string script;                            ///< what it does
  float cooltime = 0;                            ///< seconds

  std::optional<DateTime> startTime, endTime;
  std::optional<DateTime> affectStartTime, affectEndTime;
  int32_t gettingExpirationMinits = 0;
  int32_t subbagExpireTimeSec = 0;

  int64_t buyPrice = 0, sellPriceGold = 0;
  float userMarketMinPrice = 0, userMarketMaxPrice = 0;

  bool isUnlimitedDurability = false;
  int32_t initialMaxDurability = 0, repairUnitPrice = 0, repairUnitPriceMaterial = 0;

  bool isDumpable = false, isDecomposable = false;
  int32_t decomposePieceAmountA = 0, decomposePieceAmountB = 0, decomposePieceAmountC = 0;
  int32_t decomposeGold = 0, maxDecomposeScore = 0;

  int64_t upgExp = 0;
  int16_t upgMaxLv = 0;
  int32_t upgTableId = 0;
  int32_t buildUpMaterialTableId = 0;
  float buildUpCost = 0;
  float buildUpExpReturnRate = 0, buildUpExpSameTierReturnRate = 0;
  int32_t buildStatusRateId = 0;
  int32_t buildStatusRateChangeGroupId = 0;  ///< rates pass only between items of one group

  int32_t randomStatusId = 0, relotteryRandomstatusId = 0, relotteryCostId = 0;
  int32_t randomStatusRelotteryRecoverLimit = 0, randomStatusRelotteryAvgLimit = 0;
  int32_t attributeTableId = 0, attributeSlotNum = 0;
  int32_t charmTableId = 0;
  int32_t relicItemValueId = 0;
  int32_t inspectionBaseVal = 0;
  uint8_t pvpvePickToSubBag = 0;
  int32_t seasonId = 0;
  float seasonEffect = 0;

  void Columns(TableRow& row);

  NewItemKind itemKindType() const { return static_cast<NewItemKind>(itemKind); }
  NewItemSubKind itemSubKindType() const { return static_cast<NewItemSubKind>(itemsubKind); }
  int32_t ItemSubKindId() const { return itemsubKind; }
  /// Kind and sub-kind in one number; in a search, 0 stands for any.
  int32_t ItemKindId() const { return CalcItemKindId(itemKind, itemsubKind); }
  // The sub-kind is a byte and stays below 1000, so two different pairs never share a number.
  // Armour (3) with HEAD (11) gives 3011, and the largest possible result is 255255.
  static int32_t CalcItemKindId(uint8_t itemKind, uint8_t itemsubKind) { return itemKind * 1000 + itemsubKind; }
  // Reverses CalcItemKindId: 3011 gives 3 and 11. Both parts are narrowed to a byte, so only
  // numbers built by that method come back unchanged.
  static std::pair<uint8_t, uint8_t> SplitKindId(int32_t kindId) { return {kindId / 1000, kindId % 1000}; }
  bool IsMatch(int32_t kindId) const;

  bool isUseItem() const { return Is(NewItemKind::USE); }
  bool isCollectItem() const { return Is(NewItemKind::COLLECTION); }
  bool isWeapon() const { return Is(NewItemKind::WEAPON); }
  bool isArmor() const { return Is(NewItemKind::ARMOR); }
  bool isAvatarWeapon() const { return Is(NewItemKind::AVATAR_WEAPON); }
  bool isAvatarArmor() const { return Is(NewItemKind::AVATAR_ARMOR); }
  bool isEquipment() const { return isWeapon() || isArmor(); }
  bool isAvatar() const { return isAvatarWeapon() || isAvatarArmor(); }
  bool isWeaponCategory() const { return isWeapon() || isAvatarWeapon(); }
  bool isArmorCategory() const { return isArmor() || isAvatarArmor(); }
  bool isEquippable() const { return isEquipment() || isAvatar(); }
  // Goes by dualEquip and not by the TWO_HAND_ sub-kinds: a SWORD whose dualEquip is false counts
  // as two-handed here.
  bool isTwoHandWeapon() const { return isWeaponCategory() && !dualEquip; }
  // A shield qualifies whatever its dualEquip says, since it belongs to the armour kinds and not
  // to the weapons.
  bool isLeftHandAllow() const { return dualEquip || isShield(); }
  bool isHead() const { return IsArmor(NewItemSubKind::HEAD); }
  bool isTop() const { return IsArmor(NewItemSubKind::TOP_BODY); }
  bool isBottom() const { return IsArmor(NewItemSubKind::UNDER_BODY); }
  bool isAccessory() const;
  bool isCharm() const;
  bool isShield() const { return IsArmor(NewItemSubKind::SHIELD); }
  bool isJewel() const { return IsArmor(NewItemSubKind::JEWEL); }
  bool isCompositeHTU() const { return IsArmor(NewItemSubKind::COMPOSITE_HEAD_TOP_UNDER); }
  bool isCompositeHT() const { return IsArmor(NewItemSubKind::COMPOSITE_HEAD_TOP); }
  bool isCompositeTU() const { return IsArmor(NewItemSubKind::COMPOSITE_TOP_UNDER); }
  bool isCompositeALL() const { return IsArmor(NewItemSubKind::COMPOSITE_ALL); }
  bool isCompositeArmor() const { return isCompositeHTU() || isCompositeHT() || isCompositeTU() || isCompositeALL(); }
  // Tests the sub-kind alone, as isStarndbyPose does. That works because 68 and 120 each have a
  // single name in the enum, unlike 11 to 14.
  bool isEmotion() const { return itemSubKindType() == NewItemSubKind::EMOTION; }
  bool isStarndbyPose() const { return itemSubKindType() == NewItemSubKind::STANDBY_POSE; }
  bool isNameChangeItem() const { return IsUse(NewItemSubKind::CHARACTER_NAME_CHANGE); }
  bool isGenderChangeItem() const { return IsUse(NewItemSubKind::GENDER_CHANGE); }
  bool isTacticalItem() const { return IsUse(NewItemSubKind::TACTICAL_ITEM); }
  bool isGemCoupon() const { return IsUse(NewItemSubKind::GEM_COUPON); }
  // The sub-kind is not enough: a SELL_ITEM with a price of 0 is no gold coupon, and so isCoupon
  // is false for it as well.
  bool isGoldCoupon() const { return IsUse(NewItemSubKind::SELL_ITEM) && sellPriceGold > 0; }
  bool isCoupon() const { return isGemCoupon() || isGoldCoupon(); }
  /// Several can be used at a time.
  bool isMultiUseItem() const;
  // Avatar items are left out even when they have an upgMaxLv, because isEquipment covers only the
  // WEAPON and ARMOR kinds.
  bool isUpgradePossibleEquipType() const { return isEquipment() && upgMaxLv >= 1; }
  bool isPvpvePickToRelicBag() const { return PickTo(PvPvEPickToSubBagType::RelicBag); }
  bool isPvpvePickToPouch() const {
    return PickTo(PvPvEPickToSubBagType::PouchDirect) || PickTo(PvPvEPickToSubBagType::PouchDrop);
  }
  /// Has a model that a preview can show.
  bool isPrev() const { return isAvatar() && !(GetModelPath(0).empty() && GetModelPath(1).empty()); }
  bool canDecompose() const;
  bool isAnyColorChangeable() const { return std::ranges::count(isColorChangeables, true) > 0; }
  bool hasAnyDefaultColor() const {
    return std::ranges::any_of(defaultColors, [](auto& color) { return color.has_value(); });
  }
  bool IsRareDrop() const;

  /// The container that receives it.
  InventoryType toInventoryType() const;
  /// For men (0) or women (1).
  const std::string& GetModelPath(int32_t sex) const;
  // The comparison is exact, including upper and lower case. An empty path matches any item that
  // leaves one of the three fields empty.
  bool FindPath(std::string_view path) const {
    return path == modelPath || path == modelPathMan || path == modelPathWoman;
  }
  /// The name behind the header of its tier.
  std::string fullName() const;
  /// With lines that tell its periods.
  std::string jpDescription() const;

 private:
  bool Is(NewItemKind kind) const { return itemKindType() == kind; }
  bool IsUse(NewItemSubKind kind) const { return isUseItem() && itemSubKindType() == kind; }
  // Accepts armour and avatar armour alike, so isHead is true for both. The check on the kind
  // keeps a TWO_HAND_BLUNT weapon, also 11, from passing as a HEAD.
  bool IsArmor(NewItemSubKind kind) const { return isArmorCategory() && itemSubKindType() == kind; }
  bool PickTo(PvPvEPickToSubBagType type) const { return pvpvePickToSubBag == static_cast<uint8_t>(type); }

  std::string storedDescription;
};

// Find is declared again here with a key parameter, which hides a base version with the same
// parameters. Code that needs the plain lookup has to name the base class, as IsExist does.
class ItemData : public DataParseRecordDicAbstract<int32_t, ItemElement> {
 public:
  ItemData();
  using DataParseRecordDicAbstract::Find;
  using DataParseRecordDicAbstract::FindAll;
  /// A number that is out of use leads to the item that replaced it.
  const ItemElement* Find(const int32_t& itemNo);
  // Asks the base lookup directly, so the answer is about the number itself and not about an item
  // that replaced it.
  bool IsExist(int32_t itemNo) { return DataParseRecordDicAbstract::Find(itemNo); }
  /// All items that match when compared with this one.
  template <class Match>
  List FindAll(int32_t item_no, Match match) {
    // The reference item is looked up once, when the lambda is made, and the same pointer is then
    // passed to match for each candidate. It can be null for an unknown number, so match must cope
    // with that.
    return FindAll([item = Find(item_no), match](const ItemElement& other) { return match(item, other); });
  }
  // Made to be passed to FindAll as match. Equal levels count, so with level 30 as reference, 30
  // and 31 match but 29 does not, and the reference item matches itself. A null reference matches
  // nothing, which leaves the list empty.
  static bool HasUpperItemsLevel(const ItemElement* a, const ItemElement& b) { return a && b.itemLv >= a->itemLv; }
};

struct ItemGarbageConvertElement {
  // The number to be replaced; convertItemNo is the one to use instead.
  int32_t targetItemNo = 0;
  int32_t convertItemNo = 0;  ///< takes the place of the other
  void Columns(TableRow& row);
};

class ItemGarbageConvertData : public DataParseRecordDicAbstract<int32_t, ItemGarbageConvertElement> {
 public:
  ItemGarbageConvertData();
};
