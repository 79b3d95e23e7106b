/*
 * Links equip sites, item fields and model parts through one table, from which both the single
 * setter and the accessory lists work. Whether a colour may be changed is looked up in the global
 * hair and face lists instead.
 */
#include "types/AvatarDisplay.h"

#include "data/tables/AvatarsData.h"
#include "data/tables/GlobalResources.h"

namespace {

struct Shown {
  EquipSite site;
  // A pointer to a member, so one row serves every AvatarDisplay.
  int32_t AvatarDisplay::*item;
  AvatarObjectParts part;
};
// The eight accessories must stay last and in order, since the span below takes them by position.
// Sites without a row, such as Jewel, Accessory9 and Accessory10, don't show.
constexpr Shown shownSites[] = {
    {EquipSite::RightHand, &AvatarDisplay::rightweapon_id_org, AvatarObjectParts::RightHand},
    {EquipSite::LeftHand, &AvatarDisplay::leftweapon_id_org, AvatarObjectParts::LeftHand},
    {EquipSite::Head, &AvatarDisplay::head_id_org, AvatarObjectParts::Head},
    {EquipSite::Tops, &AvatarDisplay::tops_id_org, AvatarObjectParts::Tops},
    {EquipSite::Bottoms, &AvatarDisplay::bottoms_id_org, AvatarObjectParts::Bottoms},
    {EquipSite::LevelMaxAura, &AvatarDisplay::aura_id_org, AvatarObjectParts::LevelMaxAura},
    {EquipSite::Accessory1, &AvatarDisplay::acce1_id_org, AvatarObjectParts::Accessory1},
    {EquipSite::Accessory2, &AvatarDisplay::acce2_id_org, AvatarObjectParts::Accessory2},
    {EquipSite::Accessory3, &AvatarDisplay::acce3_id_org, AvatarObjectParts::Accessory3},
    {EquipSite::Accessory4, &AvatarDisplay::acce4_id_org, AvatarObjectParts::Accessory4},
    {EquipSite::Accessory5, &AvatarDisplay::acce5_id_org, AvatarObjectParts::Accessory5},
    {EquipSite::Accessory6, &AvatarDisplay::acce6_id_org, AvatarObjectParts::Accessory6},
    {EquipSite::Accessory7, &AvatarDisplay::acce7_id_org, AvatarObjectParts::Accessory7},
    {EquipSite::Accessory8, &AvatarDisplay::acce8_id_org, AvatarObjectParts::Accessory8},
};
constexpr auto accessories = std::span(shownSites).last<8>();

}  // namespace

std::array<int32_t, 8> AvatarDisplay::all_acce() const {
  std::array<int32_t, 8> items;
  for (size_t i = 0; i < items.size(); ++i) items[i] = this->*accessories[i].item;
  return items;
}

void AvatarDisplay::all_acce(const std::array<int32_t, 8>& items) {
  // Unlike SetEquipItemId, this leaves the chosen colours in colorList alone.
  for (size_t i = 0; i < items.size(); ++i) this->*accessories[i].item = items[i];
}

void AvatarDisplay::SetEquipItemId(int32_t itemId, EquipSite eqSite) {
  auto* shown = std::ranges::find(shownSites, eqSite, &Shown::site);
  if (shown == std::end(shownSites)) return;
  this->*shown->item = itemId;
  // The colours were chosen for the item worn before, so the entries for this part are dropped,
  // even when the same item is set again.
  std::erase_if(colorList, [=](auto& color) { return color.part == shown->part; });
}

bool AvatarDisplay::IsChangeable(AvatarObjectParts part, size_t index) const {
  const CharacterPartElement* element = part == AvatarObjectParts::Hair   ? gr().charaHairTypeList.Find(hair_id_org)
                                        : part == AvatarObjectParts::Face ? gr().charaFaceTypeList.Find(face_id_org)
                                                                          : nullptr;
  // Other parts, unknown ids and channels from 4 on count as changeable. A known hair or face
  // locks a channel only if it is neither marked changeable nor has a default colour. The index is
  // tested before the lists are read.
  return !element || index >= 4 || element->isColorChangeables[index] || element->defaultColors[index];
}
