#include "tutorial/EndChapters.h"

#include "api/Account.h"
#include "api/Maps.h"
#include "api/OwnCharacter.h"
#include "api/Results.h"
#include "core/Wordings.h"
#include "core/wordings/progress.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/TutorialData.h"
#include "field/PlayerController.h"
#include "net/ConnectingDialogControl.h"
#include "net/NetManager.h"
#include "ui/framework/Dialogs.h"

class TutorialEndState::EndState : public WaitTaskState {
 public:
  explicit EndState(TutorialEndState& chapter)
      : WaitTaskState([&chapter] { return chapter.ClearTask(); }), chapter(chapter) {}
  void OnFinish() override {
    if (chapter.goesHome) CommonApi::MapChange(NetManager::inst->homeFieldNo);
  }
  void OnFinally() override { TutorialManager::ClearOverlays(); }

 private:
  TutorialEndState& chapter;
};

TutorialSteps TutorialEndState::CreateState() { return Steps(std::make_shared<EndState>(*this)); }

/// A player whose server doesn't know of it can't go on.
Task TutorialEndState::ClearTask() {
  TutorialID cleared = id;  // the chapter may be gone before the answer
  if (!IsOnline()) co_return;
  std::shared_ptr<TutorialClearResponsePacket> answer;
  {
    Connecting connecting;
    answer = co_await CommonApi::TutorialClearRequestStart(static_cast<int32_t>(cleared));
  }
  bool isDone = answer && (answer->result == GAMEAPIRESULT_OK || answer->result == GAMEAPIRESULT_ALREADY_CLEAR_QUEST);
  if (!isDone) {
    if (answer || IsOnline()) {  // else the lesson ends again after the way back
      co_await ShowOk({.title = Say(TitleOf(ResultOf(answer), Text::Common_Error_Title)),
                       .message = Say(Text::SystemUI1),
                       .bgType = DialogBase::BackgroundType::BlurButton});
      NetManager::inst->LogoutStart();
    }
    co_await Until([] { return false; });
  }
  TutorialManager::AddClear(cleared);
  if (cleared == TutorialID::ClearTutorial) {
    NetManager::inst->MailWaitCheck = false;
    NetManager::inst->homeFieldNo = TutorialManager::HomeAfterTutorial();
    TutorialManager::firstLoginAfterDoneCompel = true;
    co_return;
  }
  auto* element =
      gr().tutorialData.Find(static_cast<int32_t>(cleared), 1, PlayerController::inst->GetEquipWeaponCategory());
  if (element && element->nextMapNo > 0) NetManager::inst->homeFieldNo = element->nextMapNo;
}
