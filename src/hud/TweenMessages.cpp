#include "hud/TweenMessages.h"

#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "battleroyale/LobbyController.h"
#include "core/KestroLayerMask.h"
#include "data/tables/FieldData.h"
#include "engine/Names.h"
#include "field/SceneManager.h"
#include "progress/AchievementManager.h"
#include "resources/EffectManager.h"
#include "rooms/MatchingManager.h"
#include "tutorial/TutorialManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIUtil.h"

double TweenMessageBase::dispTime() const {
  float longest = 0;
  for (auto* tween : object().GetAllBelow<Tween>(Inactive::Include))
    longest = std::max(longest, tween->delay + tween->duration);
  return longest;
}

void TweenMessageBase::Slide() {
  TweenPosition::Begin(object(), {0, 60, 0}, {}, 0.25f)->ease = Ease::Out;
  TweenAlpha::Begin(object(), 1, 0, 0.25f, 3.5f);
}

// --- news

ApplyMessage* ApplyMessage::Create(const Info& info, SceneObject* parent) {
  auto* notice = UIUtil::CreateUI<ApplyMessage>("UGUI/TweenMessage/ApplyMessage", parent);
  notice->type = info.type;
  notice->message->text(info.message);
  notice->Slide();
  return notice;
}

bool ApplyMessage::IsPermit() { return AchieveMessage::IsPermit(); }

bool ApplyMessage::OnTap() {
  if (!IsPermit()) return false;
  if (type == TYPE::Apply_Friend) MainMenuExec::CreateUIManager(UIManagerKind::FRIEND);
  if (type == TYPE::Apply_Guild) MainMenuExec::CreateUIManager(UIManagerKind::GUILD);
  if (type == TYPE::MAIL || type == TYPE::GM_MAIL) MainMenuExec::CreateUIManager(UIManagerKind::MAIL);
  return true;
}

// --- achievements

AchieveMessage* AchieveMessage::Create(const Info& info, SceneObject* parent) {
  auto* notice = UIUtil::CreateUI<AchieveMessage>("UGUI/TweenMessage/AchieveMessage", parent);
  notice->achieveNo = info.achieveNo;
  notice->message->text(info.message);
  notice->Slide();
  return notice;
}

/// On the home screen and in the lobby, while nothing else is going on.
bool AchieveMessage::IsPermit() {
  const FieldElement* field = SceneManager::currentField();
  if (!field || !field->isHomeOrLobby()) return false;
  bool isOnMainUI = UIManager::MainUIVisible() && UIManager::MainUIFocused();
  if (!isOnMainUI && !UIManager::isMatchingLobby()) return false;
  return !TutorialManager::isInTutorialMap() && !TutorialManager::enable() &&
         !TutorialManager::firstLoginAfterDoneCompel && !MatchingManager::latestMatchingNow();
}

bool AchieveMessage::OnTap() {
  if (!IsPermit()) return false;
  AchievementManager::AchiveMessageWindow(achieveNo);
  return true;
}

// --- events of a match

bool SafeCircleMessage::IsPermit() { return GameSystem::isPvPvEDungeonPlayingOrWatching(); }

SafeCircleMessage* SafeCircleMessage::Create(const Info& info, SceneObject* parent) {
  auto* notice = UIUtil::CreateUI<SafeCircleMessage>("UGUI/TweenMessage/SafeCircleMessage", parent);
  notice->message->text(Say(fmt::format("SafeCircleMessage{}", static_cast<int32_t>(info.type))));
  notice->Slide();
  notice->StartTask(notice->ShowEffect(info.type));
  return notice;
}

Task SafeCircleMessage::ShowEffect(TYPE type) {
  constexpr const char* effects[] = {"",       "SAFEAREA", "MAGICBOX", "GUARDIAN",
                                     "SCARAB", "BERSERK",  "ENDBOSS",  "LUCKYMONSTER"};
  static_assert(hasRowForEach<TYPE, std::size(effects)>);
  std::string name = std::string("INGAMEEVENT_") + effects[static_cast<size_t>(type)];
  auto effect = co_await EffectManager::instance()->StartEffect(name + GameConstants::multiAllLangResPrefix(), 10, 0);
  if (!effect) co_return;
  effect->object().SetLayerBelow(KestroLayerMask::UGUI);
  effect->object().parent(&object());
}
