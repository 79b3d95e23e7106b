#pragma once
#include "ui/framework/ButtonWidgets.h"

/// The modes of the lobby. Each has fields of its own.
enum class LobbyCategory : int32_t { None, Arena, Normal, Solo };

/// Opens a mode. The first time that the player reaches something there, it says so.
class LobbyCategoryButton : public ButtonControlBase2<int32_t> {
 public:
  using Category = LobbyCategory;
  void SetElement(int32_t newId, const std::string& name);

  // The highest rank and market tier that were celebrated; -1 for a character that was never here.
  static int32_t GetReachedMaxRank(int32_t playerNo) { return Reached(RankKey, playerNo); }
  static void SetReachedMaxRank(int32_t playerNo, int32_t rank) { Reached(RankKey, playerNo, rank); }
  static int32_t GetReachedMaxMarketTier(int32_t playerNo) { return Reached(TierKey, playerNo); }
  static void SetReachedMaxMarketTier(int32_t playerNo, int32_t tier) { Reached(TierKey, playerNo, tier); }

  static bool IsArenaLocked();
  static bool IsArenaRankUpNow();
  static bool IsArenaUnlockNow();
  static bool IsMarketTierUpNow();

  void SetUnlock();
  /// Celebrates what is new in this mode, if it is the button's.
  Task UpdateUnlock(Category targetCategory);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  static constexpr const char *RankKey = "ReachedMaxRank_02_", *TierKey = "MaxMarketTier_";
  static int32_t Reached(const char* key, int32_t playerNo);
  static void Reached(const char* key, int32_t playerNo, int32_t value);
  Task PlayUnlockEffect();
  Ref<Label> _text;
  Ref<SceneObject> _lockIcon, _unlockEffectObj;
};
