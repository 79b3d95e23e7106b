#pragma once
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/widgets/SmartScrollController.h"

struct ArenaSeasonElement;

struct RankingData {
  struct BarInfo {
    int32_t id = 0;       ///< the player's number
    int32_t ranking = 0;  ///< 0 is outside
    std::string name, guildName;
    int64_t score = 0;
  };
  std::vector<BarInfo> barInfoList;
  BarInfo ownBarInfo;
};

/// A place in a ranking.
class RankingBar : public Component {
 public:
  static constexpr const char* templatePath = "UGUI/Ranking/RankingBar";
  Event<> onClickEvent;
  ButtonTextPair* rewardButton() const { return _rewardButton.get(); }
  void SetInfo(const RankingData::BarInfo& info, bool isOwn);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<Button> button;
  Ref<Image> background, rankIcon;
  Ref<Label> rankText, nameText, descText, pointText;
  Ref<ButtonTextPair> _rewardButton;
};

class RankingContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* templatePath = "UGUI/Ranking/RankingContentView";
  Ref<Dropdown> periodTypeDropdown;
  Ref<SmartScrollController> smartScrollController;
  Ref<Label> seasonName, rankingTitle, nameTitle, guildTitle, pointTitle, noneText;
  Ref<SceneObject> ownBarRoot;
  void Widgets(Template& t) override;
};

/// The places of the arena's seasons, this one and the last.
class RankPoint_RankingContentViewController : public FrameContentViewControllerAbstract<RankingContentView> {
 public:
  void OnCreated() override;

 private:
  void ShowPeriod(int32_t index);
  Task TypeChangeTask(const ArenaSeasonElement* season);
  TaskOf<RankingData> GetBarInfoTask(int32_t seasonId);
  void LoadBar(SceneObject* bar, int32_t index);

  std::vector<const ArenaSeasonElement*> seasons;  ///< the present one first; it may be null
  int32_t shownPeriod = -1;
  std::unordered_map<int32_t, RankingData> rankingCacheList;  ///< by season
  const RankingData* shown = nullptr;
  Ref<RankingBar> ownRankingBar;
};

class RankingController : public FrameWindowController {
 public:
  static RankingController* Create();
  void OnUpdate() override;
};
