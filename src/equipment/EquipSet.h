#pragma once
#include "types/EquipParts.h"

struct EquipListResponsePacket;
struct EquipSetLoadResponse;

/// A stored set of equipment, by the items' unique numbers.
struct EquipSet {
  int32_t setNo = 0;  ///< from 1 on
  ItemsOnParts<EquipParts> equipItemList{};
  ItemsOnParts<AvatarParts> avatarItemList{};
  std::string mySetName;
  int64_t inspection = 0;  ///< how strong it is
  int32_t equipSeason = 0;

  void Set(int32_t number, const EquipSetLoadResponse& answer);
  void Set(const EquipListResponsePacket& list);
};
