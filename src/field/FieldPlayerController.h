#pragma once
#include "field/SummonMobInfo.h"
#include "settings/GraphicConfig.h"
#include "types/PlayerType.h"
#include "types/TeamType.h"

/// A character on the field.
class FieldPlayerController : public Component {
 public:
  PlayerType playerType{};
  TeamType teamType{};
  int32_t playerNo = 0;
  int32_t guildNo = 0;  ///< 0 without a guild
  SummonMobInfo summonMobInfo;

  bool IsPC() const { return IsOwnPC() || IsOPC(); }
  bool IsOwnPC() const { return playerType == PlayerType::Pc; }
  bool IsOPC() const { return playerType == PlayerType::Opc; }
  bool IsMob() const { return playerType == PlayerType::Mob; }
  bool IsNPC() const { return playerType == PlayerType::Npc; }

  virtual bool isPartyMember() const { return partyMember; }
  void isPartyMember(bool value) { partyMember = value; }
  /// How well its model is drawn.
  GraphicConfig::QualityType UsingGraphicsQuality() const { return currentGraphicQuality; }

 protected:
  GraphicConfig::QualityType currentGraphicQuality{};

 private:
  bool partyMember = false;
};
