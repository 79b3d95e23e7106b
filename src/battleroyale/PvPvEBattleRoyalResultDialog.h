#pragma once
#include "engine/Tween.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/UIPanel.h"

class AvatarViewer;
class DialogBase;
struct PvPvEBattleRoyalElement;
struct PvPvEBattleRoyalResultResponsePacket;

/// One line of a result. Lines take turns in two shades.
class PvPvEBattleRoyalResultBar : public Component {
 public:
  static constexpr const char* resourcePath = "UGUI/PvPvEBattleRoyal/PvPvEBattleRoyalResultBar";
  static constexpr Color barGray = Color::Bytes(0xaf987366), barClear = Color::Bytes(0x87755966);
  Ref<Label> titleText, valueText;
  /// Without a value it has no background.
  void SetBackgroundColor(std::optional<bool> isGray);
  void Widgets(Template& t) override { t(titleText, "titleText"), t(valueText, "valueText"); }
};

/// What a match has brought: points, experience, levels.
class PvPvEBattleRoyalResultDialog : public UIPanel {
 public:
  static PvPvEBattleRoyalResultDialog* Create();
  void SelectFirstObject() override { closeButton->button()->Select(); }
  void Widgets(Template& t) override;

  Ref<Label> titleText;
  Ref<Button> backgroundButton;  ///< skips what still moves
  Ref<ButtonTextPair> closeButton;
  Ref<SceneObject> tpRoot, tpBarRoot, lvRoot, lvBarRoot;
  Ref<Label> tpTitleText, tpMessageText, tpValueText;
  Ref<Label> lvTitleText, nextLvText, lvValueText;
  Ref<Image> expGauge;
  Ref<AvatarViewer> avatarViewer;
};

/// Fills it, line after line. It exists until the player closes the dialog.
class PvPvEBattleRoyalResultDialogController : public Component {
 public:
  using Packet = PvPvEBattleRoyalResultResponsePacket;
  static constexpr float TweenDuration = 0.5f;
  static PvPvEBattleRoyalResultDialogController* Create(PvPvEBattleRoyalResultDialog* dialog, const Packet& packet,
                                                        const PvPvEBattleRoyalElement& element);
  void Close();

 private:
  struct Line {
    std::string title;
    int64_t value;
  };
  Task Exec();
  void AddLines(SceneObject& root, const std::vector<Line>& lines);
  void ShowTreasurePoints();
  void ShowExperience();
  void MoveGauge(double from, double to);
  /// Begins when all that came before has ended.
  float NextDelay() const { return TweenDuration * static_cast<float>(tweeenList.size()); }
  void FinishTweens();

  Ref<PvPvEBattleRoyalResultDialog> dialog;
  const PvPvEBattleRoyalElement* element = nullptr;
  std::shared_ptr<const Packet> packet;
  std::vector<Ref<Tween>> tweeenList;
  std::vector<Ref<DialogBase>> levelUpDialogs;
  bool skip = false;
};
