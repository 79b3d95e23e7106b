#pragma once
#include "types/Color32.h"

/// The parts of a character's model.
enum class AvatarObjectParts : int32_t {
  Hair,
  Face,
  Skin,
  RightHand,
  LeftHand,
  Head,
  Tops,
  Bottoms,
  Accessory1,
  Accessory2,
  Accessory3,
  Accessory4,
  Accessory5,
  Accessory6,
  Accessory7,
  Accessory8,
  LevelMaxAura
};

/// Where items are worn.
enum class EquipSite : int32_t {
  RightHand,
  LeftHand,
  Head,
  Tops,
  Bottoms,
  Accessory1,
  Accessory2,
  Jewel,
  Accessory3,
  Accessory4,
  Accessory5,
  Accessory6,
  Accessory7,
  Accessory8,
  Accessory9,
  Accessory10,
  LevelMaxAura
};

/// The colours of a model's four channels; without one it keeps its own.
using AvatarColors = std::array<std::optional<Color32>, 4>;

struct AvatarObjectColorInfo {
  AvatarObjectParts part = AvatarObjectParts::Hair;
  AvatarColors color32s;
};

/// A character's look. Numbers of items; 0 is none.
struct AvatarDisplay {
  int32_t sex_no = 0;  ///< 0: a man, 1: a woman, -1: no look
  int32_t face_id_org = 0, hair_id_org = 0;
  AvatarColors hair_color, face_color, skin_color;
  int32_t head_id_org = 0, tops_id_org = 0, bottoms_id_org = 0;
  int32_t rightweapon_id_org = 0, leftweapon_id_org = 0;
  int32_t acce1_id_org = 0, acce2_id_org = 0, acce3_id_org = 0, acce4_id_org = 0;
  int32_t acce5_id_org = 0, acce6_id_org = 0, acce7_id_org = 0, acce8_id_org = 0;
  int32_t aura_id_org = 0;
  std::vector<AvatarObjectColorInfo> colorList;  ///< chosen by the player
  bool isPrevModel = false;

  std::array<int32_t, 8> all_acce() const;
  void all_acce(const std::array<int32_t, 8>& items);
  /// The item on a site takes the player's colours of the one before with it. Some sites don't show.
  void SetEquipItemId(int32_t itemId, EquipSite eqSite);
  /// Whether the colour of a hair's or face's channel is for the player to choose.
  bool IsChangeable(AvatarObjectParts part, size_t index) const;
};
