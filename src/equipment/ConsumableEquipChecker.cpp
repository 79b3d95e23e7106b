#include "equipment/ConsumableEquipChecker.h"

#include "api/Exchange.h"
#include "equipment/EquipEnumConverter.h"
#include "field/PlayerController.h"

namespace {
/// The part on which an item is, as a site.
template <class Parts>
std::optional<EquipSite> SiteOf(const ItemsOnParts<Parts>& items, int64_t uid,
                                std::optional<EquipSite> (*toSite)(Parts)) {
  auto found = uid > 0 ? std::ranges::find(items, uid) : items.end();
  return found == items.end() ? std::nullopt : toSite(static_cast<Parts>(found - items.begin()));
}
}  // namespace

Task ConsumableEquipChecker::Initialize(EquipListPtr newList, EquipSets newSets) {
  if (!newList) newList = co_await Exchange<EquipListResponsePacket>(EquipListRequestPacket());
  if (newList) equipList = newList;
  if (newSets.empty() && PlayerController::inst) {
    if (PlayerController::inst->equipSetData.empty()) co_await PlayerController::inst->FetchEquipSet();
    if (PlayerController::inst) newSets = PlayerController::inst->equipSetData;
  }
  sets = newSets;
}

bool ConsumableEquipChecker::IsUsedEquipSet(int64_t uid) const {
  return std::ranges::any_of(sets, [&](auto& set) { return set && Has(set->equipItemList, uid); });
}
bool ConsumableEquipChecker::IsUsedAvatarSet(int64_t uid) const {
  return std::ranges::any_of(sets, [&](auto& set) { return set && Has(set->avatarItemList, uid); });
}

std::optional<EquipSite> ConsumableEquipChecker::CheckEquipSiteWithEquip(int64_t uid) const {
  if (!equipList) return {};
  return SiteOf(equipList->inEquipItemList, uid, EquipEnumConverter::EquipPartsToEquipSite);
}
std::optional<EquipSite> ConsumableEquipChecker::CheckEquipSiteWithAvatar(int64_t uid) const {
  if (!equipList) return {};
  return SiteOf(equipList->avatarItemList, uid, EquipEnumConverter::AvatarPartsToEquipSite);
}
