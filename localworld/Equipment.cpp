#include "api/Equipment.h"

#include "core/Collections.h"
#include "equipment/EquipEnumConverter.h"
#include "equipment/EquipSetManager.h"
#include "localworld/GameServer.h"
#include "localworld/Items.h"

namespace localworld {
namespace {

using Bag = InventoryListResponsePacket::Bag;
using EquipPoint = EquipPutOnRequestPacket::EquipPoint;
using Worn = ItemUtil::ItemParameter;

std::optional<AvatarParts> AvatarPartOf(const ItemElement& element, EquipPoint point) {
  using SubKind = ItemElement::NewItemSubKind;
  if (element.isAvatarWeapon()) return AvatarParts::RIGHT;
  for (auto part = AvatarParts::ACCESSARY1; part < AvatarParts::MAX; part = static_cast<AvatarParts>(int(part) + 1)) {
    if (point != EquipPoint::AUTO && EquipEnumConverter::AvatarPartsToEquipPoint(part) == point) return part;
  }
  auto kind = element.itemSubKindType();
  return kind == SubKind::HEAD         ? AvatarParts::HEAD
         : kind == SubKind::UNDER_BODY ? AvatarParts::UNDER
                                       : AvatarParts::TOP;
}

std::optional<EquipParts> EquipPartOf(const ItemElement& element, EquipPoint point) {
  auto parts = EquipSetManager::GetEquipParts(&element);
  auto named = std::ranges::find(parts, point, EquipEnumConverter::EquipPartsToEquipPoint);
  if (named != parts.end()) return *named;
  return parts.empty() ? std::nullopt : std::optional(parts.front());
}

/// Wherever it is worn.
void Clear(Account& account, int64_t uid) {
  std::ranges::replace(account.equipment.inEquipItemList, uid, 0);
  std::ranges::replace(account.equipment.avatarItemList, uid, 0);
}

void TakeOff(Account& account, int64_t uid) {
  auto& equipment = account.equipment.inEquipItemList;
  if (uid > 0 && equipment[EquipParts::CHARM_MAIN] == uid) {
    for (EquipParts charm : EquipSetManager::charmEquipParts) equipment[charm] = 0;  // the others need it
  }
  Clear(account, uid);
}

bool PutOn(Account& account, int64_t uid, EquipPoint point) {
  auto item = Find(account, uid);
  auto* element = item ? item->itemElement() : nullptr;
  if (!element || !element->isEquippable()) return false;
  bool broken = element->isEquipment() && !element->isUnlimitedDurability && item->durabilityData.durability < 1;
  if (broken) return false;
  if (element->isAvatar()) {
    auto part = AvatarPartOf(*element, point);
    Clear(account, uid);
    account.equipment.avatarItemList[*part] = uid;
    return true;
  }
  auto part = EquipPartOf(*element, point);
  if (!part) return false;
  Clear(account, uid);
  account.equipment.inEquipItemList[*part] = uid;
  return true;
}

/// What everything that is worn adds up to.
Worn Total(Account& account, const ItemsOnParts<EquipParts>& equipment) {
  Worn total;
  for (int64_t uid : equipment) {
    if (auto item = Find(account, uid)) total.AddItemStatus(*item.operator->());
  }
  return total;
}

BuffAffectInfo Affect(Account& account) {
  constexpr int32_t ownHp = 1000, ownAttack = 20, ownDefence = 10;
  Worn total = Total(account, account.equipment.inEquipItemList);
  BuffAffectInfo info;
  info.addMHP = ownHp + total.hp;
  info.physicsMaxAtkPower = ownAttack + total.atk;
  info.magicMaxAtkPower = ownAttack + total.matk;
  info.add_AddDef = ownDefence + total.def;
  info.add_AddMdef = ownDefence + total.mdef;
  info.addCritical = total.upAtkCritical;
  info.addCriticalResist = total.upDefCritical;
  info.addCriticalDamageRate = 1 + total.criticalDamage;
  info.block = total.block;
  info.hit = total.hit;
  return info;
}

void Save(Account& account, const EquipSetSaveRequest& r) {
  auto& set = account.equipSets[r.setNo];
  set = {r.topsUID,
         r.bottomsUID,
         r.capsUID,
         r.weapon1UID,
         r.weapon2UID,
         r.accessory1UID,
         r.accessory2UID,
         r.accessory3UID,
         r.accessory4UID,
         r.avatarTopsUID,
         r.avatarBottomsUID,
         r.avatarCapsUID,
         r.avatarWeapon1UID,
         r.avatarWeapon2UID,
         r.avatarAccessory1UID,
         r.avatarAccessory2UID,
         r.avatarAccessory3UID,
         r.avatarAccessory4UID,
         r.accessory5UID,
         r.accessory6UID,
         r.accessory7UID,
         r.accessory8UID,
         r.avatarAccessory5UID,
         r.avatarAccessory6UID,
         r.avatarAccessory7UID,
         r.avatarAccessory8UID,
         r.accessory9UID,
         r.accessory10UID,
         set.name};
  ::EquipSet lists;
  lists.Set(r.setNo, set);
  set.inspection = Total(account, lists.equipItemList).inspection;
}

void Wear(Account& account, const EquipSetEquipRequest& request) {
  ::EquipSet lists;
  lists.Set(request.setNo, account.equipSets[request.setNo]);
  if (!request.isAvatarOnly) account.equipment.inEquipItemList = lists.equipItemList;
  if (!request.isEquipOnly) account.equipment.avatarItemList = lists.avatarItemList;
}

PacketShortcut::GroupInfo* FindGroup(Account& account, int32_t number) {
  auto group = std::ranges::find(account.shortcuts, number, &PacketShortcut::GroupInfo::group_set_no);
  return group == account.shortcuts.end() ? nullptr : &*group;
}

}  // namespace

int32_t PowerOf(Account& account) {
  return static_cast<int32_t>(Total(account, account.equipment.inEquipItemList).inspection);
}

void AnswerEquipmentRequests(GameServer& server) {
  server.On<EquipListRequestPacket>([](Client& client, auto&) {
    if (client.account) client.Send(client.account->equipment);
  });
  server.On<EquipPutOnRequestPacket>([](Client& client, const EquipPutOnRequestPacket& request) {
    bool done = client.account && PutOn(*client.account, request.outUniqueNo, request.outEquipPoint);
    client.Send(EquipPutOnResponsePacket{{done ? EquipChanged::SUCCESS : EquipChanged::FAILED, request.outUniqueNo}});
  });
  server.On<EquipTakeOffRequestPacket>([](Client& client, const EquipTakeOffRequestPacket& request) {
    if (client.account) TakeOff(*client.account, request.outTakeoffParts);
    client.Send(EquipTakeOffResponsePacket{{EquipChanged::SUCCESS, request.outTakeoffParts}});
  });
  server.On<CharacterBuffAffectInfoRequestPacket>([](Client& client, auto&) {
    if (client.account) client.Send(CharacterBuffAffectInfoResponsePacket{Affect(*client.account)});
  });

  server.On<EquipSetLoadRequest>([](Client& client, const EquipSetLoadRequest& request) {
    if (client.account) client.Send(client.account->equipSets[request.setNo]);
  });
  server.On<EquipSetSaveRequest>([](Client& client, const EquipSetSaveRequest& request) {
    if (client.account) Save(*client.account, request);
    client.Send(EquipSetSaveResponse{GAMEAPIRESULT_OK});
  });
  server.On<EquipSetEquipRequest>([](Client& client, const EquipSetEquipRequest& request) {
    if (client.account) Wear(*client.account, request);
    client.Send(EquipSetEquipResponse{GAMEAPIRESULT_OK});
  });
  server.On<EquipSetRenameRequest>([](Client& client, const EquipSetRenameRequest& request) {
    if (client.account) client.account->equipSets[request.setNo].name = request.name;
    client.Send(EquipSetRenameResponse{GAMEAPIRESULT_OK});
  });

  server.On<ShortcutGroupInfoRequestPacket>([](Client& client, const ShortcutGroupInfoRequestPacket& request) {
    auto* group = client.account ? FindGroup(*client.account, request.group_set_no) : nullptr;
    ShortcutGroupInfoRsponsePacket answer{group ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL, request.character_no,
                                          request.group_set_no};
    if (group) answer.group = *group;
    client.Send(answer);
  });
  server.On<ShortcutAllGroupInfoRequestPacket>([](Client& client, auto&) {
    if (client.account) client.Send(ShortcutAllGroupInfoRsponsePacket{client.account->shortcuts});
  });
  server.On<ShortcutGroupUpdateRequestPacket>([](Client& client, const ShortcutGroupUpdateRequestPacket& request) {
    if (client.account) {
      auto* group = FindGroup(*client.account, request.group.group_set_no);
      (group ? *group : client.account->shortcuts.emplace_back()) = request.group;
    }
    client.Send(ShortcutGroupUpdateRsponsePacket{GAMEAPIRESULT_OK});
  });
}

}  // namespace localworld
