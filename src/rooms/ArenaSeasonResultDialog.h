#pragma once
#include "types/PvPvEBattleRoyalCharacterRankInfo.h"
#include "ui/framework/Dialogs.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

class ItemAmountIconButton;

/// How an arena season ended for the player, and where the next one begins.
class ArenaSeasonResultDialog : public OkDialog {
 public:
  static ArenaSeasonResultDialog* Create(Function<void(bool)> resultAction,
                                         const PvPvEBattleRoyalCharacterRankInfo& oldSeason,
                                         const PvPvEBattleRoyalCharacterRankInfo& newSeason);
  void UpdatePage(size_t index);
  void SetElement(const PvPvEBattleRoyalCharacterRankInfo& oldSeason,
                  const PvPvEBattleRoyalCharacterRankInfo& newSeason);
  void Widgets(Template& t) override;

 private:
  struct Rewards {
    Ref<SceneObject> grid;
    Ref<Label> noneText;
  };
  void OnClick() override;
  void ShowRewards(const Rewards& place, const std::pair<int32_t, std::vector<struct AmountItemInfo>>& rewards);
  std::vector<Ref<SceneObject>> pages;
  size_t pageIndex = 0;
  struct {
    Ref<Label> uppperMessage, rankTitle, rankName, rankingTitle, rankingName, lowerMessage;
    Ref<Image> rankIcon, rankingIcon;
    Rewards rank, ranking;
  } page1;
  struct {
    Ref<Label> uppperMessage, beforeTitle, beforeRankName, afterTitle, afterRankName, seasonTitle, seasonPeriod,
        lowerMessage;
    Ref<Image> beforeRankIcon, afterRankIcon;
  } page2;
  TaskBlockGroup taskBlockGroup;
  ItemDetailPopup detail;
};
