#pragma once

struct WeaponCategoryElement;

class ItemUtil {
 public:
  /// That of category 18 when there is no such category; null before the master data is loaded.
  static const WeaponCategoryElement* GetWeaponCategoryElement(int32_t cateNo);
};
