/*
 * Numbers the places for items in several independent orders and provides arrays indexed by them.
 * Each enum counts from 0, so its MAX is the number of places. The numbers must not be carried
 * from one enum to another: TOP is 3 in EquipParts but 0 in AvatarParts.
 */
#pragma once

enum class EquipParts : int32_t {
  RIGHT,
  LEFT,
  HEAD,
  TOP,
  UNDER,
  ACCESSARY1,
  ACCESSARY2,
  JUEL,
  ACCESSARY3,
  ACCESSARY4,
  ACCESSARY5,
  ACCESSARY6,
  ACCESSARY7,
  ACCESSARY8,
  ACCESSARY9,
  ACCESSARY10,
  MAX,
  // A second name for 11; MAX stays 16.
  CHARM_MAIN = ACCESSARY6
};
enum class AvatarParts : int32_t {
  TOP,
  UNDER,
  HEAD,
  RIGHT,
  LEFT,
  ACCESSARY1,
  ACCESSARY2,
  ACCESSARY3,
  ACCESSARY4,
  ACCESSARY5,
  ACCESSARY6,
  ACCESSARY7,
  ACCESSARY8,
  MAX
};
enum class OtherParts : int32_t { HAIR, FAICE, HAIR_COLOR, SKIN_COLOR, MAX };
enum class AccessoryExtendParts : int32_t { ACCESSARY5, ACCESSARY6, ACCESSARY7, ACCESSARY8, MAX };
enum class ExclusiveAccessoryExtendParts : int32_t {
  PIERCE1,
  PIERCE2,
  NECKLACE1,
  BRACELET1,
  BRACELET2,
  ANKLET1,
  ANKLET2,
  CROWN1,
  BELT1,
  MAX
};

/// The item on each part, by its unique number; 0 is none.
template <class Parts>
struct ItemsOnParts : std::array<int64_t, static_cast<size_t>(Parts::MAX)> {
  using std::array<int64_t, static_cast<size_t>(Parts::MAX)>::operator[];
  // Goes on to the inherited operator, which doesn't check the range: MAX itself would be one past
  // the end.
  int64_t& operator[](Parts part) { return (*this)[static_cast<size_t>(part)]; }
  int64_t operator[](Parts part) const { return (*this)[static_cast<size_t>(part)]; }
};
