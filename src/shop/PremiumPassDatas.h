#pragma once
#include "net/messages/BattlePass.h"

/// The premium passes that the player has: bonuses for some time.
class PremiumPassDatas {
 public:
  std::vector<PremiumPassData> data;
  Event<const std::vector<PremiumPassData>&> onUpdate;
  /// Asks the server. An answer that is an error changes nothing.
  Task Update();
  /// Null when the player has none of this type.
  const PremiumPassData* Find(PremiumPassType type) const;
  /// One that still works.
  bool Holds(PremiumPassType type) const;

  /// Says once which passes have ended.
  Task ExpireTask();
  bool existUncheckExpirePass() const { return !UncheckedPasses().empty(); }
  static bool isExpired(int64_t unixTimeMS);

  static std::string GetPassName(PremiumPassType type, bool flatText = false);
  static std::string GetEffectText(PremiumPassType type);
  /// "Until:" and the day; empty without such a pass.
  std::string GetExpireText(PremiumPassType type) const;
  void ClickDetail(PremiumPassType type) const;

 private:
  std::vector<PremiumPassType> UncheckedPasses() const;
};
