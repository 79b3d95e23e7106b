#include "battleroyale/PvPvEBattleRoyalRetryDialog.h"

#include "app/GameSystem.h"
#include "core/Connecting.h"
#include "core/Wordings.h"
#include "core/wordings/battleroyale.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "rooms/MatchingManager.h"
#include "ui/framework/UIUtil.h"

using Controller = PvPvEBattleRoyalRetryDialogController;

void PvPvEBattleRoyalRetryDialog::Widgets(Template& t) {
  t(titleText, "titleText", Title), t(messageText, "messageText"), t(cautionText, "cautionText");
  t(okButton, "okButton"), t(cancelButton, "cancelButton");
}

PvPvEBattleRoyalRetryDialog* PvPvEBattleRoyalRetryDialog::Create() {
  return UIUtil::CreatePanelUI<PvPvEBattleRoyalRetryDialog>("UGUI/PvPvEBattleRoyal/PvPvEBattleRoyalRetryDialog",
                                                            CanvasManager::Layer::SceneUI);
}

Controller* Controller::Create(PvPvEBattleRoyalRetryDialog* dialog, const PvPvEBattleRoyalElement& element) {
  auto* controller = dialog->object().Add<Controller>();
  controller->dialog = dialog;
  controller->element = &element;
  controller->StartTask(UIUtil::Display(&dialog->object(), UIUtil::DefaultFadeSec));
  dialog->titleText->text(Say(Text::DPvPvEDungeonUI13));
  dialog->messageText->text(Say(Text::DPvPvEDungeonUI26));
  dialog->cautionText->text(element.enterItemNo ? Say(Text::DPvPvEDungeonUI14) : "");
  dialog->okButton->SetText(Text::YesNoUI1);
  dialog->cancelButton->SetText(Text::YesNoUI2);
  dialog->okButton->button()->clicked.Add(controller, &Controller::OnClickYes);
  dialog->cancelButton->button()->clicked.Add(controller, &Controller::OnClickNo);
  return controller;
}

void Controller::OnClickNo() {
  if (taskBlockGroup.isBlocking()) return;
  dialog->okButton->button()->clicked.Remove(this);
  dialog->cancelButton->button()->clicked.Remove(this);
  StartTask(CloseTask());
}

Task Controller::CloseTask() {
  co_await UIUtil::Hide(&object(), UIUtil::DefaultFadeSec);
  Destroy(&object());
}

void Controller::OnClickYes() {
  if (!taskBlockGroup.isBlocking()) StartTask(RetryTask());
}

/// A room that is found takes the player away from here.
Task Controller::RetryTask() {
  auto busy = taskBlockGroup.Block("RetryTask");
  Connecting connecting;
  MatchingManager& matching = *GameSystem::inst->matchingManager;
  if (matching.latestMatchingNow()) matching.MatchingCancel();
  co_await matching.MatchingStartExchange(PvpRoomMode::Dungeon, element->id, false, false);
  co_await Until([&] { return !matching.latestMatchingNow(); });
}
