#pragma once
#include "net/messages/Equipment.h"
#include "types/AvatarDisplay.h"

/// The places of equipment have a number in each list, in put-on requests, in the data of items and on the model. What
/// has no counterpart gives nothing.
class EquipEnumConverter {
 public:
  using EquipPoint = EquipPutOnRequestPacket::EquipPoint;

  static std::optional<EquipSite> EquipPartsToEquipSite(EquipParts part);
  static std::optional<EquipParts> EquipSiteToEquipParts(EquipSite site);
  static std::optional<EquipSite> AvatarPartsToEquipSite(AvatarParts part);
  static std::optional<AvatarParts> EquipSiteToAvatarParts(EquipSite site);
  static std::optional<AvatarObjectParts> EquipSiteToAvatarObjectInfoPart(EquipSite site);
  /// Most armour finds its place itself.
  static EquipPoint EquipPartsToEquipPoint(EquipParts part);
  static EquipPoint AvatarPartsToEquipPoint(AvatarParts part);
};
