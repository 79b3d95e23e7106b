#pragma once
#include "ui/framework/DialogBase.h"
#include "ui/widgets/DisplayWidgets.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

enum class UIManagerKind : int32_t;
struct PvPvEBattleRoyalDailyBonusInfoResponsePacket;

/// How much more gold, and of which items, the player can still find today.
class DailyBonusStatusDialog : public DialogBase {
 public:
  static DailyBonusStatusDialog* Create(const PvPvEBattleRoyalDailyBonusInfoResponsePacket& packet);
  void RegistEvent() override;
  void SelectFirstObject() override { closeButton->Select(); }
  void Widgets(Template& t) override;

 private:
  void SetTitle(const Ref<Label>& label, UIManagerKind kind, const char* rateName);
  Ref<Label> titleText, goldTitle, itemTitle;
  Ref<LabelTextPair> goldText;
  Ref<ScrollView> itemGrid;
  Ref<Button> helpButton, goldHelpButton, itemHelpButton, closeButton;
  TaskBlockGroup taskBlockGroup;
  ItemDetailPopup itemDetail;
};
