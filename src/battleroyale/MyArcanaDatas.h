#pragma once
#include "battleroyale/ArcanaDatas.h"

/// The local player's arcana.
class MyArcanaDatas : public ArcanaDatas {
 public:
  bool initialied = false;              ///< the server has told of them
  Event<const List&> onUpdateUnpicked;  ///< with what is on offer; empty when the offer is over

  using ArcanaDatas::SetData;
  void SetData(const PvPvEBattleRoyalArcanaGetInfoResponsePacket& response) override;
  void SetData(const PvPvEBattleRoyalArcanaInfo& info) override;
  /// What doesn't fit makes it ask for everything anew.
  void SetData(const PvPvEBattleRoyalArcanaPickResponsePacket& response) override;
  void AddArcanaData(const Arcana& arcana) override;
  void Reset() override;
  static void OnPick(int32_t id);
};
