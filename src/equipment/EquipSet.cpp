#include "equipment/EquipSet.h"

#include "net/messages/Equipment.h"

void EquipSet::Set(int32_t number, const EquipSetLoadResponse& a) {
  setNo = number;
  int64_t jewel = equipItemList[EquipParts::JUEL];
  equipItemList = {{a.Weapon1UID, a.Weapon2UID, a.CapsUID, a.TopsUID, a.BottomsUID, a.Accessory1UID, a.Accessory2UID,
                    jewel, a.Accessory3UID, a.Accessory4UID, a.Accessory5UID, a.Accessory6UID, a.Accessory7UID,
                    a.Accessory8UID, a.Accessory9UID, a.Accessory10UID}};
  avatarItemList = {{a.avatarTopsUID, a.avatarBottomsUID, a.avatarCapsUID, a.avatarWeapon1UID, a.avatarWeapon2UID,
                     a.avatarAccessory1UID, a.avatarAccessory2UID, a.avatarAccessory3UID, a.avatarAccessory4UID,
                     a.avatarAccessory5UID, a.avatarAccessory6UID, a.avatarAccessory7UID, a.avatarAccessory8UID}};
  mySetName = a.name;
  inspection = a.inspection;
}

void EquipSet::Set(const EquipListResponsePacket& list) {
  equipItemList = list.inEquipItemList;
  avatarItemList = list.avatarItemList;
}
