#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"
#include "types/PvPvEBattleRoyalCharacterRankInfo.h"

/// One star of a rank, lit or not.
class RankInfoStar : public Component {
 public:
  bool isOn() const { return rankIcon->enabled(); }
  void isOn(bool value) { rankIcon->enabled(value); }
  void SetAcquireEffect(bool active);
  void SetLossEffect(bool active);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<Image> rankIcon;
  Ref<SceneObject> acquireEffect, lossEffect;
};

/// A player's rank: its icon, its name, its stars.
class RankInfo : public Component {
 public:
  std::vector<Ref<RankInfoStar>> starList;
  virtual void SetInfo(const PvPvEBattleRoyalCharacterRankInfo& rankInfo) {
    SetInfo(rankInfo.rank, rankInfo.sub_rank, rankInfo.num_stars);
  }
  void SetInfo(int32_t rank, int32_t subRank, int32_t stars);
  /// Without a rank.
  virtual void SetInfo();
  void Widgets(Template& t) override;

 protected:
  Ref<Label> nameText, className;
  Ref<Image> rankIcon;
  Ref<SceneObject> starArea;
};

/// With the way to the next rank, or, at the top, points and place.
class RankAPInfo : public RankInfo {
 public:
  bool dispRanking = true;
  using RankInfo::SetInfo;
  void SetInfo(const PvPvEBattleRoyalCharacterRankInfo& rankInfo) override {
    SetInfo(rankInfo.rank, rankInfo.sub_rank, rankInfo.ap, rankInfo.num_stars, rankInfo.ranking);
  }
  void SetInfo(int32_t rank, int32_t subRank, int32_t apOrMrp, int32_t stars, int32_t ranking);
  void SetInfo() override;
  void Widgets(Template& t) override;

 private:
  Ref<SceneObject> apArea, mrpArea;
  Ref<Image> apGauge;
  Ref<Label> apText, mrpText, mrpDiffText;
};
