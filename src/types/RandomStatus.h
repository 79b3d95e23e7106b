/*
 * Numbers the extra statuses and their slots by position, so a new entry in the middle would shift
 * all later ones. Both enums are unscoped: their values turn into integers without a cast, and the
 * long prefixes keep the names apart.
 */
#pragma once

/// What an extra status of an item raises.
enum RandomStatusType : int32_t {
  RandomStatusType_NONE,
  RandomStatusType_ATK,
  RandomStatusType_MATK,
  RandomStatusType_RESIST_PHYS,
  RandomStatusType_RESIST_MAG,
  RandomStatusType_COOL_SPEED,
  RandomStatusType_MOVE_SPEED,
  RandomStatusType_INTERACT_SPEED,
  RandomStatusType_PLAYER_DAMAGE_RATE,
  RandomStatusType_MONSTER_DAMAGE_RATE,
  RandomStatusType_HEAL_RECV_RATE,
  RandomStatusType_CRI_RATE,
  RandomStatusType_CRI_RATE_RESIST,
  // A rate has no fixed distance from its plain status: ATK is 1 and ATK_RATE 13, while HP and
  // HP_RATE are 15 and 16.
  RandomStatusType_ATK_RATE,
  RandomStatusType_MATK_RATE,
  RandomStatusType_HP,
  RandomStatusType_HP_RATE,
  RandomStatusType_ARCANA,
  RandomStatusType_SP_RECOVERY,
  RandomStatusType_ARCANA_DAMAGE_RATE,
  RandomStatusType_ARCANA_BAD_COND_RATE,
  RandomStatusType_RESIST_ARCANA_DAMAGE_RATE,
  RandomStatusType_BOSS_DAMAGE_RATE,
  RandomStatusType_SKILL_DAMAGE_RATE,
  RandomStatusType_PHYS_ATTACK_DAMAGE_RATE,
  RandomStatusType_MAG_ATTACK_DAMAGE_RATE,
  RandomStatusType_CRI_DAMAGE_RATE,
  RandomStatusType_D_EXP_RATE,
  RandomStatusType_SP_RECOVERY_RATE,
  RandomStatusType_ITEM_HP_RECOVERY_RATE,
  RandomStatusType_RESIST_ARCANA_BAD_COND_RATE,
  RandomStatusType_CRI,
  RandomStatusType_CRI_RESIST,
  RandomStatusType_BLOCK,
  RandomStatusType_BLOCK_RATE,
  RandomStatusType_HIT,
  RandomStatusType_HIT_RATE,
  RandomStatusType_ADD_DEF,
  RandomStatusType_ADD_DEF_RATE,
  RandomStatusType_ADD_MDEF,
  // The last value, 40; there is no MAX entry to give the count.
  RandomStatusType_ADD_MDEF_RATE
};

/// The slot of an item that an extra status fills.
enum RandomStatusGroupType : int32_t {
  // Here 0 is a real slot, unlike NONE above, and each Sub_n has the value n.
  RandomStatusGroupType_Main,
  RandomStatusGroupType_Sub_1,
  RandomStatusGroupType_Sub_2,
  RandomStatusGroupType_Sub_3,
  RandomStatusGroupType_Sub_4,
  RandomStatusGroupType_Sub_5,
  RandomStatusGroupType_Sub_6
};
