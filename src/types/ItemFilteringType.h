#pragma once

// The tabs by which items are looked through: kinds, their sub-kinds, and both in one row.

enum class ItemFilteringType : int32_t {
  ASTERISK,  ///< everything
  USE,
  WEAPON,
  ARMOR,
  ACCESSORY,
  AVATAR,
  COLLECTION,
  AvatarWeapon,
  AvatarArmor
};
enum class ItemSubFilteringType : int32_t {
  ASTERISK,
  SWORD,
  BLUNT,
  BOW,
  CANE,
  ALL_ARMOR,
  ALL_ACCESSORY_EXCLUDING_CHARM,
  ALL_ACCESSORY,
  HEAD,
  TOP_BODY,
  UNDER_BODY,
  SOUL_ARMOR,
  RING,
  AMULET,
  CHARM,
  AVATAR_SWORD,
  AVATAR_BLUNT,
  AVATAR_BOW,
  AVATAR_CANE,
  AVATAR_BODY,
  AVATAR_ACCESSORY
};
enum class ItemCombiFilteringType : int32_t {
  ALL,
  ALL_WEAPON,
  SWORD,
  BLUNT,
  BOW,
  CANE,
  ALL_ARMOR,
  HEAD,
  TOP_BODY,
  UNDER_BODY,
  ALL_ACCESSORY,
  SOUL_ARMOR,
  RING,
  AMULET,
  CHARM
};
