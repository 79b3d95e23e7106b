#include "net/NetManager.h"

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_HITSKILL(const HitSkillResponsePacket&) {
  NotBuilt("received: applies a hit: HP, damage numbers, death");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_ADJUSTMOVE(const AdjustMoveResponsePacket&) {
  NotBuilt("received: skill movement adjustment of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CASTSPELL(const CastSpellResponsePacket&) {
  NotBuilt("received: cast start of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INVOKESKILL(const InvokeSkillResponsePacket&) {
  NotBuilt("received: skill invocation of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_INVOKESKILL_WITH_DIRECTION(
    const InvokeSkillWithDirectionResponsePacket&) {
  NotBuilt("received: skill invocation with camera direction");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_TRAP_KBN(const TrapInfoResponsePacket&) {
  NotBuilt("received: builds trap hit volumes");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRAVATAR(const ChrAvatarResponsePacket&) {
  NotBuilt("received: look of another character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRSTAT(const ChrStatResponsePacket&) {
  NotBuilt("received: local player's status and HP");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRSTAT_MONEY(const ChrStatMoneyResponsePacket&) {
  NotBuilt("received: local player's money by money type");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBDROP_ITEM(const MobdropResponsePacket&) {
  NotBuilt("received: item gain display");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_LONGTIMESKILLINFO(const LongTimeSkillInfoPacket&) {
  NotBuilt("received: long-lasting skill state of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CHRCOND(const CharConditionPacket&) {
  NotBuilt("received: condition of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_EMOTION_KBN(const EmotionResponsePacket&) {
  NotBuilt("received: emotion start, end or cancel of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_EQUIP_RELOAD(const EquipReloadResponse&) {
  NotBuilt("received: rebuilds a character's look from its equipment");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_TEAM_TYPE_CHANGE_NOTIFY(
    const TeamTypeChangeNotifyResponsePacket&) {
  NotBuilt("received: team of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_SKILL_SHORTCUT_ALL_LIST(
    const SkillShortcutAllListResponsePacket&) {
  NotBuilt("received: preloads effects of other players' skill items");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_TRANSFORM_SKILL_NOTIFY(const ChrTransformResponsePacket&) {
  NotBuilt("received: summoner transformation of a character");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_CANCEL_TRANSFORM_NOTIFY(const ChrCancelTransformResponsePacket&) {
  NotBuilt("received: end of a summoner transformation");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DROP_EVENT(const DropEventPacket&) {
  NotBuilt("received: adds dropped items to the field");
}

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_DROP_PICK(const DropPickResponsePacket&) {
  NotBuilt("received: result of picking up a drop");
}
