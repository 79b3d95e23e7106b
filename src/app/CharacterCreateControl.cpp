#include "app/CharacterCreateControl.h"

#include "api/Account.h"
#include "api/CommonApi.h"
#include "app/CharacterListDatas.h"
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "avatar/CharacterCreateWindows.h"
#include "avatar/NewCharacterLook.h"
#include "battleroyale/LobbyCategoryButton.h"
#include "core/Connecting.h"
#include "core/Wordings.h"
#include "core/wordings/app.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Application.h"
#include "net/NetManager.h"
#include "settings/LocalRecords.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/AnswerOf.h"
#include "ui/framework/FadeView.h"
#include "ui/framework/InputDialogs.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIUtil.h"

namespace {

using Background = DialogOptions::BackgroundType;
using State = ApplicationConfig::FirstLaunchState;

}  // namespace

void SceneCharaMaking::OnCreated() {
  CharacterCreateControl::Create();
  StartTask(TutorialManager::LoadTutorialResource2());
}

CharacterCreateControl* CharacterCreateControl::Create() {
  return SceneObject::Create("CharacterCreateControl")->Add<CharacterCreateControl>();
}

Task CharacterCreateControl::OnStarted() {
  NetManager& net = *NetManager::inst;
  co_await net.StartAuth();
  co_await net.FirstLoginLog(State::TitleDisp);
  co_await CommonApi::KpiCallTaskNoAuth(KpiEventRequest::KpiType::MakingSetup);
  if (!co_await CheckCharacterExist()) co_return co_await ChangeTitleTask();
  StartTask(net.FirstLoginLog(State::BeginCharMake));
  net.EndAuth();
  CreateUI("UGUI/CharacterCreate/CharacterCreateNameBackground",
           CanvasManager::instance().GetLayer(CanvasManager::Layer::SceneUI));
  co_await IFadeView::instance().FadeInTask(IFadeView::StandardFadeTime);
  Application::SceneReady("SceneCharaMaking");
  for (;;) {
    if (!co_await NameInputTask()) co_return co_await ChangeTitleTask();
    Answer answer = co_await MakeCharaTask();
    if (!answer) co_return co_await NoAnswerTask();
    if (answer->inResult == ChrAddResponsePacket::SUCCESS) co_return co_await StartLoginTask(answer->characterNo);
    co_await AlertNameWindow(answer->inResult);
    if (answer->inResult == ChrAddResponsePacket::FAILED) co_return co_await ChangeTitleTask();
  }
}

/// False when there is one, or when nobody can tell: a second one could never be played.
TaskOf<bool> CharacterCreateControl::CheckCharacterExist() {
  CharacterListDatas& characters = *GameSystem::inst->charaListDatas;
  if (!characters.initialized()) co_await characters.UpdateCharaInfo();
  co_return characters.initialized() && characters.charaListRes->inChrNum() == 0;
}

TaskOf<bool> CharacterCreateControl::NameInputTask() {
  std::string typed;
  for (;;) {
    auto input = co_await AnswerOf<TextInputResult>([&](auto answer) {
      return PlayerNameInputDialog::Create(answer, {{.title = Say(Text::CharacterCreateUI2),
                                                     .message = Say(Text::CharacterCreateUI20),
                                                     .yesText = Say(Text::EnterUI1),
                                                     .noText = Say(Text::BackUI1),
                                                     .bgType = Background::Invisible},
                                                    Say(Text::CharacterCreateUI1),
                                                    typed});
    });
    if (!input.result) co_return false;
    typed = input.input;
    if (typed.empty()) {
      co_await ShowOk({.title = Say(Text::CharacterCreateUI19),
                       .message = Say(Text::CharacterCreateUI20),
                       .bgType = Background::BlurButton});
    } else if (co_await AskYesNo({.title = Say(Text::CharacterCreateUI15),
                                  .message = Format(Say(Text::CharacterCreateUI16), typed),
                                  .bgType = Background::Blur})) {
      name = typed;
      co_return true;
    }
  }
}

TaskOf<CharacterCreateControl::Answer> CharacterCreateControl::MakeCharaTask() {
  AvatarDisplay look = chosenLook.value_or(NewCharacterLook(GameConstants::SEX_MALE));
  ChrAddRequestPacket request{.outName = name,
                              .outGender = static_cast<uint8_t>(look.sex_no),
                              .outHairStyle = static_cast<uint8_t>(look.hair_id_org),
                              .outJobNo = 1,
                              .faceNo = static_cast<uint8_t>(look.face_id_org),
                              .setNo = gr().constData.GetValue<int32_t>(GameConstants::DEFAULT_ITEMS_SET_NO),
                              .weaponNo = selectedWeapon,
                              .hairBodyColorInfo = ColorsOf(look)};
  Answer answer;
  {
    Connecting overlay;
    answer = co_await CommonApi::MakePlayerStart(request);
  }
  co_await NextFrame();
  co_return answer;
}

// --- the long way

void CharacterCreateControl::CreateCharacterCreateWindow() {
  if (editWindow) Destroy(&editWindow->object());
  editWindow = CharacterCreateEditWindowManager::Create();
  editWindow->onBack = [this] { StartTask(BackTask()); };
  editWindow->onNext = [this] { StartTask(CreateSelectWeaponWindow()); };
  MainMenuExec::Open(editWindow.get());
}

Task CharacterCreateControl::BackTask() {
  if (co_await AskYesNo({.title = Say(Text::CharacterCreateUI13),
                         .message = Say(Text::CharacterCreateUI14),
                         .bgType = Background::Blur})) {
    co_await ChangeTitleTask();
  }
}

// Nothing calls it yet.
Task CharacterCreateControl::CreateSelectWeaponWindow() {
  if (weaponWindow) Destroy(&weaponWindow->object());
  weaponWindow = CharacterCreateWeaponSelectionWindow::Create();
  weaponWindow->onNext = [this](uint8_t weapon) {
    selectedWeapon = weapon;
    StartTask(CreateTask());
  };
  weaponWindow->onBack = [this] {
    Destroy(&weaponWindow->object());
    editWindow->SetEnablePreview(true);
  };
  chosenLook = editWindow->EditAvatar();
  co_await weaponWindow->Init(*chosenLook);
}

Task CharacterCreateControl::CreateTask() {
  co_await weaponWindow->FadeOut(UIUtil::DefaultFadeSec);
  if (co_await NameInputTask()) {
    Answer answer = co_await MakeCharaTask();
    if (!answer) co_return co_await NoAnswerTask();
    if (answer->inResult == ChrAddResponsePacket::SUCCESS) co_return co_await StartLoginTask(answer->characterNo);
    co_await AlertNameWindow(answer->inResult);
  }
  co_await weaponWindow->FadeIn(UIUtil::DefaultFadeSec);
}

Task CharacterCreateControl::AlertNameWindow(ChrAddResponsePacket::ChrAddResult code) {
  bool refused = code == ChrAddResponsePacket::NAME_FAILED;
  return ShowOk({.title = Say(Text::CharacterCreateUI19),
                 .message = Say(refused ? "CharacterCreateUI22" : "CharacterCreateUI21"),
                 .bgType = Background::BlurButton});
}

/// Perhaps the character is there all the same: the title will know.
Task CharacterCreateControl::NoAnswerTask() {
  co_await ShowOk({.message = Say(Text::SystemUI1), .bgType = Background::BlurButton});
  co_await ChangeTitleTask();
}

Task CharacterCreateControl::ChangeTitleTask() {
  co_await IFadeView::instance().FadeOutTask(IFadeView::StandardFadeTime);
  Scenes::Load("SceneTitle");
}

Task CharacterCreateControl::StartLoginTask(int32_t characterNo) {
  LobbyCategoryButton::SetReachedMaxRank(characterNo, 0);
  LobbyCategoryButton::SetReachedMaxMarketTier(characterNo, 0);
  CharacterListDatas& characters = *GameSystem::inst->charaListDatas;
  co_await characters.UpdateCharaInfoWithAuth();
  auto chara = characters.initialized() ? characters.FindCharaInfo(characterNo) : CharacterListDatas::CharaInfo();
  if (chara.inCharaNo == 0 || !characters.FindAvatarInfo(characterNo)) co_return co_await NoAnswerTask();
  IFadeView::instance().SetColor(colors::black);
  IFadeView::instance().FadeOut(IFadeView::StandardFadeTime);
  co_await NetManager::inst->StartLogin(characters.CreatePlayerInfo(chara), true, true, 0, 0, false, false);
}
