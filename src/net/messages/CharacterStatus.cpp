/*
 * Lists the character status messages for the packet registry and defines the order and width in
 * which their fields pass through a Wire. One Fields method serves both directions, so the order
 * of calls is the message layout, and the few places that must act differently ask w.reading().
 * Newer or optional values sit at the end behind w.more(); when it returns false the members keep
 * what they had, which is zero or empty in a fresh object. Nested data is handled by calling the
 * inner Fields or by w.record.
 */
#include "net/messages/CharacterStatus.h"

#include "net/Packets.h"

// The direction matters because a request and its response often share a number, as both
// StatusApply packets do with 150. A type must therefore go into the list for its own direction.
void RegisterCharacterStatusMessages(PacketRegistry& registry) {
  registry
      .Requests<ChrStatRequestPacket, ChrStatMoneyRequestPacket, StatusApplyRequestPacket, ChrStatCalcRequestPacket,
                CharacterBuffAffectInfoRequestPacket, EnableItemSpecialBuffRequestPacket, DropPickRequest,
                MapFillGetRequestPacket, MapRadarRequest, ReliefSetingsRequestPacket, ReliefListRequestPacket,
                ReliefMoveMapRequestPacket, MainTowerTransportRequest, TranslateUpRequestPacket, SelRequestPacket>();
  registry
      .Responses<ChrStatResponsePacket, ChrStatMoneyResponsePacket, StatusApplyResponsepPacket,
                 ChrStatCalcResponsePacket, ExpResponsePacket, CharacterBuffAffectInfoResponsePacket,
                 EnableItemSpecialBuffResponsePacket, MobdropResponsePacket, DropEventPacket, DropPickResponsePacket,
                 MapFillGetResponsePacket, MapFillDiffEventPacket, MapRadarResponsePacket, ReliefSetingsResponsePacket,
                 ReliefMoveMapResponsePacket, ReliefListResponsePacket, ReliefForcedMoveMapNoticeResponsePacket,
                 MainTowerTransportResponsePacket, TranslateUpResponsePacket, SelResponsePacket>();
}

void MapFillDiffData::Fields(Wire& w) { w.int16(index_x, index_z); }

void ChrStatMoneyRequestPacket::Fields(Wire& w) { w.int32(money_type); }

// The five points pass twice, first as 16-bit and then as 32-bit values. On reading, the wide pass
// comes last and overwrites the narrow one, so 40000, which is over the int16_t limit of 32767,
// ends up whole. Swapping the two lines would leave the narrow values in the members.
void StatusApplyRequestPacket::Fields(Wire& w) {
  w.int16(outDEX, outSTR, outINT, outMEN, outVIT);
  w.int32(outDEX, outSTR, outINT, outMEN, outVIT);
}

void ChrStatCalcRequestPacket::Fields(Wire& w) {
  w.int16(outDEX, outSTR, outINT, outMEN, outVIT);
  // The flag sits between the narrow and the wide copy of the points, so this layout is not
  // StatusApplyRequestPacket with a flag added at the end.
  w.boolean(wvw_mode);
  w.int32(outDEX, outSTR, outINT, outMEN, outVIT);
}

void DropPickRequest::Fields(Wire& w) { w.int32(drop_unique_id); }

// The larger radius goes first. Both are floats, so a swap would compile and go unnoticed.
void MapRadarRequest::Fields(Wire& w) { w.float32(radius_max, radius_min); }

void ReliefSetingsRequestPacket::Fields(Wire& w) {
  w.int64(room_uid);
  w.boolean(relief);
}

void ReliefMoveMapRequestPacket::Fields(Wire& w) {
  // The cross field comes before the base field here, while ReliefListResponsePacket has the base
  // field first. The types are all int32_t, so copying the order from one to the other would swap
  // the values silently.
  w.int32(crossFieldNo, baseFieldNo, portNo);
  w.int64(room_uid);
}

void MainTowerTransportRequest::Fields(Wire& w) {
  w.int32(transport_id);
  // The optional itself is passed to more(), and the dereference relies on it holding a value
  // whenever that call returns true.
  if (w.more(item_uid)) w.int64(*item_uid);
}

void TranslateUpRequestPacket::Fields(Wire& w) {
  w.string1(toLangCode);
  w.string2(srcText);
}

void SelRequestPacket::Fields(Wire& w) {
  w.int64(item_uid);
  w.int32(amount);
}

void ChrStatResponsePacket::Fields(Wire& w) {
  w.int32(inHP, inMaxHP);
  w.int16(inBaseLv);
  w.int64(inNeedExp, inNowExp);
  w.int32(inspection);
  w.skip(1);
  w.int64(inAccountMoney);
  w.int32(skill_point, inBagStackAdd, inGarageStackAdd, inJobNo, max_skill_point, d_level);
  w.int64(d_exp_now, d_exp_next);
  w.record(pvpve_rank_info);
  w.int32(inSP);
  // The two arena coin values stand or fall together, while the daily limit has a check of its
  // own. A message that ends between them leaves the limit at its default of 0.
  if (w.more()) {
    w.int64(arenaCoin);
    w.int32(arenaCoinTodayAmount);
  }
  if (w.more()) w.int32(arenaCoinDailyLimit);
}

void ChrStatMoneyResponsePacket::Fields(Wire& w) {
  w.int32(money_type);
  w.int64(inAccountMoney);
}

void StatusApplyResponsepPacket::Fields(Wire& w) { w.uint8(inResult); }

void ChrStatCalcResponsePacket::Fields(Wire& w) {
  w.uint8(result);
  // The status must stay last: its own Fields ends in parts guarded by w.more(), and anything
  // placed after it could be taken for them.
  status.Fields(w);
}

void ExpResponsePacket::Fields(Wire& w) {
  w.int32(inGotExp);
  w.int8(inExpPercent);
  w.int32(inGotJobExp);
  w.int8(inJobExpPercent);
  w.int32(inLevel);
  if (w.more()) w.int32(inGotExpPlus, inGotJobExpPlus);
  if (w.more()) {
    w.boolean(inIsMobSeatNumber);
    w.seatLow(inMobSeatNumber);
  }
  // The seat number is split: its low part belongs to the group above and its high part follows as
  // a later addition. A message that ends after the low part leaves the high part as it was.
  if (w.more()) w.seatHigh(inMobSeatNumber);
}

void CharacterBuffAffectInfoResponsePacket::Fields(Wire& w) { total.Fields(w); }

void EnableItemSpecialBuffResponsePacket::Fields(Wire& w) {
  w.int32(result);
  // With any other result the list is neither read nor written, so infoList keeps its earlier
  // content, which is empty in a fresh packet.
  if (result != GAMEAPIRESULT_OK) return;
  for (auto& info : w.list32(infoList)) w.int64(info.itemUid, info.remainingTime);
}

void MobdropResponsePacket::Fields(Wire& w) {
  w.uint8(gainInventoryType);
  w.record(new_inv_item);
  w.int32(stack_delta);
}

void DropEventPacket::Fields(Wire& w) {
  for (auto& entry : w.list32(drop_data_array)) w.record(entry);
}

void DropPickResponsePacket::Fields(Wire& w) {
  w.int32(result, DropUniqueId);
  // Each field has its own check, so a message may end after any of them. The order still binds:
  // leftCount can only follow inventoryType and characterNoPickedUp.
  if (w.more()) w.int32(inventoryType);
  if (w.more()) w.int32(characterNoPickedUp);
  if (w.more()) w.int32(leftCount);
}

void MapFillGetResponsePacket::Fields(Wire& w) {
  w.int32(map_one_side_num);
  w.float32(one_data_width, offset_x, offset_z);
  w.record(map_fill_data);
}

void MapFillDiffEventPacket::Fields(Wire& w) {
  for (auto& entry : w.list32(diff_data_list)) w.record(entry);
}

void MapRadarResponsePacket::Fields(Wire& w) {
  for (auto& entry : w.list8(dataS)) {
    // The team goes before the seat, although the struct declares them the other way round. Both
    // parts of the seat number are adjacent here and neither is optional.
    w.uint8(entry.teamType);
    w.seatLow(entry.seatNo);
    w.seatHigh(entry.seatNo);
    w.vector(entry.pos);
  }
  w.int32(remain_time_sec);
}

void ReliefListResponsePacket::Fields(Wire& w) {
  for (auto& info : w.list32(infoS)) {
    w.int64(info.room_uid);
    w.int32(info.questNo, info.createCharacterNo, info.currentJoin, info.maxJoin);
    w.int32(info.baseFieldNo, info.crossFieldNo, info.portNo);
  }
}

void TranslateUpResponsePacket::Fields(Wire& w) {
  w.int32(result);
  w.typed2(transText);
}

void BuffAffectInfo::Fields(Wire& w) {
  // Lets an int32_t member travel as a float. On writing the member is left unchanged, but the
  // float cannot hold every integer above 16777216, so 16777217 is sent as 16777216.
  auto rounded = [&](int32_t& field) {  // a float on the wire
    auto value = static_cast<float>(field);
    w.float32(value);
    // lrint rounds by the current mode, to nearest by default, so 12.7 becomes 13 and 2.5 becomes
    // 2. The clamp matters where long has 64 bits: 3000000000 would not fit the member and becomes
    // 2147483647.
    if (w.reading()) field = static_cast<int32_t>(std::clamp<long>(std::lrint(value), INT32_MIN, INT32_MAX));
  };
  w.int64(addMHP, addMSP);
  // No member holds the skipped stretches, but their sizes are part of the layout. Changing one
  // would shift all the fields after it.
  w.skip(12);
  w.int32(block, hit, addMinAtk, addMaxAtk, addMinMatk, addMaxMatk, addDef, addMdef);
  w.float32(addCoolTimeSpeedRate);
  rounded(addCritical);
  w.float32(addAttackSpeedRate, addCastSpeedRate, addMoveSpeedRate, addExpRate, addDExpRate, addItemDropRate);
  w.int32(addSpCost);
  w.float32(addSpCostRate);
  w.int32(addBagWeight);
  w.float32(addStunResistRate, addPoisonResistRate, addSleepResistRate);
  w.skip(4);
  w.float32(addConfuseResistRate, addSilenceResistRate);
  w.skip(24);
  w.float32(addFlashResistRate);
  w.skip(12);
  w.float32(addSpeedDownResistRate, addAtkSpdDownResistRate, addRestrictDashResistRate, addBlowResistRate);
  w.skip(24);
  w.float32(addAllElementResist, addPlayerRaceResistRate, addAnimalRaceResistRate, addInsectRaceResistRate);
  w.float32(addPlantRaceResistRate, addAquaticRaceResistRate, addSpiritRaceResistRate, addAsmodianRaceResistRate);
  w.float32(addPhantomRaceResistRate, addPhyResistRate, addMagRaceResistRate);
  rounded(addCriticalResist);
  w.float32(addFireElementUp, addIceElementUp, addThunderElementUp, addPoisonElementUp, addAllElementDamageUpRate);
  w.float32(addAllElementDamageResistRate, addMobDamageUpRate, addPlayerRaceDamageUpRate);
  w.float32(addAnimalRaceDamageUpRate, addInsectRaceDamageUpRate, addPlantRaceDamageUpRate);
  w.float32(addAquaticRaceDamageUpRate, addSpiritRaceDamageUpRate, addAsmodianRaceDamageUpRate);
  w.float32(addPhantomRaceDamageUpRate, addPhyDamageUpRate, addMagDamageUpRate, addInvalidRaceResistRate);
  w.float32(addInvalidRaceDamageUpRate);
  w.int32(addBagFrame, addBagItemStack, addGarageFrame, addCrystalCaseFrame, addElementCaseFrame);
  w.int32(addResistCaseFrame, addPetBoxFrame, addPetCaseFrame, addCharacterCap, addEquipAccCap, addAvatarAccCap);
  w.float32(addSellBonusRate, addPlayerAtkRate, addPlayerDefRate, addMobAtkRate, addMobDefRate);
  // Everything above is unconditional; from here on the groups are optional. They are told apart
  // by position alone, so new ones belong at the end and the existing order must not change.
  if (w.more()) w.int32(addGarageItemStack, addMyRoomSpecialSlot);
  if (w.more()) w.int32(add_AddDef, add_AddMdef);
  if (w.more()) {
    w.int32(addPlayerRaceResistFix, addAnimalRaceResistFix, addInsectRaceResistFix, addPlantRaceResistFix);
    w.int32(addAquaticRaceResistFix, addSpiritRaceResistFix, addAsmodianRaceResistFix, addPhantomRaceResistFix);
    w.int32(addInvalidRaceResistFix, addPlayerRaceDamageUpFix, addAnimalRaceDamageUpFix, addInsectRaceDamageUpFix);
    w.int32(addPlantRaceDamageUpFix, addAquaticRaceDamageUpFix, addSpiritRaceDamageUpFix);
    w.int32(addAsmodianRaceDamageUpFix, addPhantomRaceDamageUpFix, addInvalidRaceDamageUpFix);
  }
  if (w.more()) w.int32(addPhyDamageBaseMax, addMagDamageBaseMax, addHealDamageBaseMax);
  if (w.more()) {
    // The two addLimit rates of JobBuffInfo do not pass through here, so an entry freshly made by
    // a read has them at 0.
    for (auto& job : w.list32(jobBuffS)) {
      w.int32(job.jobNo);
      w.float32(job.addDamageUpRate, job.addResistRate);
      w.int32(job.addDamageUpFix, job.addResistFix);
    }
  }
  if (w.more()) {
    w.float32(addRangeTypeShortDamageUpRate, addRangeTypeShortResistRate);
    w.int32(addRangeTypeShortDamageUpFix, addRangeTypeShortResistFix);
    w.float32(addRangeTypeMediumDamageUpRate, addRangeTypeMediumResistRate);
    w.int32(addRangeTypeMediumDamageUpFix, addRangeTypeMediumResistFix);
    w.float32(addRangeTypeLongDamageUpRate, addRangeTypeLongResistRate);
    w.int32(addRangeTypeLongDamageUpFix, addRangeTypeLongResistFix);
  }
  if (w.more()) {
    for (auto& set : w.list32(itemEquipSetInfoS)) w.record(set);
  }
  if (w.more()) w.float32(addCastSpeedDownResistRate, addWeaponBreakResistRate, addArmorBreakResistRate);
  if (w.more()) w.float32(addCriticalDamageRate, addCriticalDamageResistRate);
  if (w.more()) w.float32(interactSpeedRate);
  if (w.more()) w.float32(healRecvRate);
  if (w.more()) w.int32(physicsMaxAtkPower, magicMaxAtkPower);
}

void MapFillData::Fields(Wire& w) {
  // Each cell takes a uint8 of its own, with no packing of several cells into one byte.
  for (auto& cell : w.list32(fill_map)) w.uint8(cell);
}
