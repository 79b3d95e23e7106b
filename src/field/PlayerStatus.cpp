/*
 * Copies a status packet into the character's numbers, sending some values through setters that
 * tell their listeners and announcing the whole at the end, and works out the market tier only
 * when it is asked for.
 */
#include "field/PlayerStatus.h"

#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/Event.h"

void PlayerStatus::hp(int32_t value) {
  m_hp = std::max(std::min(value, m_maxHp), 0);
  onUpdateHP(m_hp, m_maxHp);
}

void PlayerStatus::Inspection(int32_t value) {
  inspection = value;
  if (value > maxInspection) MaxInspection(value);
}

void PlayerStatus::MaxInspection(int32_t value) {
  // A changed best, even a lower one, drops the remembered tier, so that marketTier() searches the
  // table again.
  if (value != maxInspection) knownMarketTier.reset();
  maxInspection = value;
}

int32_t PlayerStatus::marketTier() {
  if (!knownMarketTier) {
    knownMarketTier = 0;
    for (auto* mode : gr().pvPvEBattleRoyalData.FindAll(PvPvEBattleRoyalData::Type::Normal)) {
      if (mode->needInspection <= maxInspection) knownMarketTier = std::max(*knownMarketTier, mode->marketTier);
    }
  }
  return *knownMarketTier;
}

void PlayerStatus::SetMaxInspection(const InspectionNotifyResponsePacket& packet) {
  MaxInspection(packet.bestInspection);
}

void PlayerStatus::Set(const ChrStatResponsePacket& packet, bool atLogin) {
  money(packet.inAccountMoney);
  experience = packet.inNowExp;
  needExperience = packet.inNeedExp;
  level = packet.inBaseLv;
  // Written directly because hp() would cut it to the old maximum: 150 of 200 would become 100 if
  // the old maximum was 100. maxHp() below then announces both.
  m_hp = packet.inHP;
  sp = packet.inSP;
  maxHp(packet.inMaxHP);
  appendBagStackSize = packet.inBagStackAdd;
  appendGarageStackSize = packet.inGarageStackAdd;
  Inspection(packet.inspection);
  dungeonLv = packet.d_level;
  dungeonExp = packet.d_exp_now;
  dungeonNeedExp = packet.d_exp_next;
  pvpve_rank_info = packet.pvpve_rank_info;
  gx(packet.arenaCoin);
  gxTodayEarned = packet.arenaCoinTodayAmount;
  gxTodayEarnedLimit = packet.arenaCoinDailyLimit;
  onUpdateStatus(*this, atLogin);
}
