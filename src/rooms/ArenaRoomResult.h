#pragma once
#include "net/messages/Arena.h"
#include "ui/framework/DialogBase.h"
#include "ui/widgets/DisplayWidgets.h"
#include "ui/widgets/RankInfo.h"

struct ArenaFieldElement;
struct ArenaRankElement;

/// A line of the result.
class ArenaRoomResultBar : public Component {
 public:
  static constexpr const char* resourcePath = "UGUI/Arena/ArenaRoomResultBar";
  Ref<Label> titleText, valueText, expText;
  void Widgets(Template& t) override;
};

/// What an arena battle brought, once it is over.
class ArenaRoomResultDialog : public UIPanel {
 public:
  static ArenaRoomResultDialog* Create();
  Ref<SceneObject> judgeImage;
  Ref<Label> scoreTitle, scoreGridTitle, apTitle, apGaugeText, gxTitle, gxLimitText, rankPaneTitle, freeMatchText;
  Ref<SceneObject> scoreGrid, apGrid, gxGrid, apRoot, mrpRoot, gxLimitRoot;
  Ref<LabelTextPair> apSum, haveMrp, mrpRanking, earnMrp, haveGX, remainGX;
  Ref<Image> apGauge, mrpRankingLoadIcon;
  Ref<Button> backgroundButton;
  Ref<ButtonTextPair> closeButton;
  Ref<RankInfo> rankInfo;
  void SelectFirstObject() override { closeButton->button()->Select(); }
  void Widgets(Template& t) override;
};

/// Reveals the result block by block. A tap ends what is fading in.
class ArenaRoomResultPanelController : public Component {
 public:
  static constexpr float TweenDuration = 0.5f;
  static ArenaRoomResultPanelController* Create(ArenaRoomResultDialog* dialog, const ArenaResultEventPacket& packet,
                                                const ArenaFieldElement& element);
  Task Exec();
  void OnSkip() { skip = true; }
  void Close();

 private:
  void Init();
  void ShowPoints();
  ArenaRoomResultBar* AddExpBar(const std::string& title, const std::string& value, const std::string& exp,
                                SceneObject* parent, bool tween);
  void AddScoreBar(TextKey title, const std::string& exp);
  void AddRankingBar(int32_t ranking);
  void AddAmountBar(TextKey title, int32_t amount, SceneObject* parent, bool tween);
  void FadeIn(Component& widget);
  Task WaitTween();
  void Score();
  int32_t AP();
  void FillGauge(int32_t earned);
  void MRP();
  void GX();
  Task StarNumChange(int32_t delta);
  Task StartRankUpDialog();
  TextKey VerdictKey() const;
  int32_t ByVerdict(int32_t win, int32_t lose, int32_t draw) const;

  Ref<ArenaRoomResultDialog> dialog;
  const ArenaFieldElement* element = nullptr;
  ArenaResultEventPacket packet;
  std::vector<Ref<Tween>> tweeenList;
  Ref<DialogBase> lvUpDialog;
  bool skip = false;
  const ArenaRankElement *oldRankElement = nullptr, *nextRankElement = nullptr;
};

class ArenaRoomResultDialogController : public Component {
 public:
  static ArenaRoomResultDialogController* Create(ArenaRoomResultDialog* dialog, const ArenaResultEventPacket& packet,
                                                 const std::optional<ArenaResultRankingEventPacket>& rankingPacket,
                                                 const ArenaFieldElement& element);
  /// The place may become known later.
  void UpdateRanking(const std::optional<ArenaResultRankingEventPacket>& rankingPacket);
  void Close();

 private:
  void Init(ArenaResultEventPacket::ArenaResult verdict);
  Task Exec();
  Ref<ArenaRoomResultDialog> dialog;
  Ref<ArenaRoomResultPanelController> apController;
};
