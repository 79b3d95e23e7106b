/*
 * Translates the numbers of equipment places between enums by indexing small tables, where the
 * position is the source value and the entry is the target. Only EquipParts and EquipSite convert
 * by a plain cast after a range check. Conversions to a place can come back empty, while those to
 * an EquipPoint fall back to AUTO.
 */
#include "equipment/EquipEnumConverter.h"

namespace {

constexpr int none = -1;
// This is the inverse of avatarParts below, so the two must change together: entry 0 is 3 here,
// and entry 3 is 0 there.
constexpr int avatarSites[] = {3, 4, 2, 0, 1, 5, 6, 8, 9, 10, 11, 12, 13};                         // by AvatarParts
constexpr int avatarParts[] = {3, 4, 2, 0, 1, 5, 6, none, 7, 8, 9, 10, 11, 12};                    // by EquipSite
constexpr int modelParts[] = {3, 4, 5, 6, 7, 8, 9, none, 10, 11, 12, 13, 14, 15, none, none, 16};  // by EquipSite
constexpr int equipPoints[] = {3, 4, 0, 0, 0, 1, 2, 0, 5, 6, 7, 8, 9, 10, 11, 12};                 // by EquipParts
constexpr int avatarPoints[] = {0, 0, 0, 3, 4, 1, 2, 5, 6, 7, 8, 9, 10};                           // by AvatarParts

template <class To, class From>
std::optional<To> Look(std::span<const int> table, From from) {
  // A negative value becomes a huge index here, so the single bounds test catches both ends.
  auto index = static_cast<size_t>(from);
  if (index >= table.size() || table[index] == none) return {};
  return static_cast<To>(table[index]);
}

}  // namespace

std::optional<EquipSite> EquipEnumConverter::EquipPartsToEquipSite(EquipParts part) {
  if (part < EquipParts::RIGHT || part >= EquipParts::MAX) return {};
  return static_cast<EquipSite>(part);  // they have the same numbers
}
std::optional<EquipParts> EquipEnumConverter::EquipSiteToEquipParts(EquipSite site) {
  if (site < EquipSite::RightHand || site > EquipSite::Accessory10) return {};
  return static_cast<EquipParts>(site);
}
std::optional<EquipSite> EquipEnumConverter::AvatarPartsToEquipSite(AvatarParts part) {
  return Look<EquipSite>(avatarSites, part);
}
std::optional<AvatarParts> EquipEnumConverter::EquipSiteToAvatarParts(EquipSite site) {
  return Look<AvatarParts>(avatarParts, site);
}
std::optional<AvatarObjectParts> EquipEnumConverter::EquipSiteToAvatarObjectInfoPart(EquipSite site) {
  return Look<AvatarObjectParts>(modelParts, site);
}
EquipEnumConverter::EquipPoint EquipEnumConverter::EquipPartsToEquipPoint(EquipParts part) {
  // AUTO stands in for values beyond the end of the table; the zeros inside it are passed on as
  // they are.
  return Look<EquipPoint>(equipPoints, part).value_or(EquipPoint::AUTO);
}
EquipEnumConverter::EquipPoint EquipEnumConverter::AvatarPartsToEquipPoint(AvatarParts part) {
  return Look<EquipPoint>(avatarPoints, part).value_or(EquipPoint::AUTO);
}
