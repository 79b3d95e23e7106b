#include "hud/TweenMessageManager.h"

#include "api/OwnCharacter.h"
#include "data/tables/FieldData.h"
#include "field/SceneManager.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/InformTextWindow.h"

void TweenMessageManager::AddApplyMessageQueue(ApplyMessage::Info info) {
  auto* shown = dynamic_cast<ApplyMessage*>(dispMessage.get());
  if (shown && shown->type == info.type) return;
  if (!std::ranges::count(applyMessageQueue, info)) applyMessageQueue.push_back(std::move(info));
}

void TweenMessageManager::Reset(bool achieveClear) {
  if (dispMessage) Destroy(&dispMessage->object());
  safeCircleMessageQueue.clear();
  inGameEventMessageQueue.clear();
  if (!achieveClear) return;
  achieveMessageQueue.clear();
  applyMessageQueue.clear();
}

void TweenMessageManager::OnUpdate() {
  for (auto* notice : {dispMessage.get(), inGameDispMessage.get()}) {
    if (notice && notice->finished()) Destroy(&notice->object());
  }
  if (dispMessage && dispMessage->object().parent() == homeMessageRoot.get() && !UIManager::MainUIFocused()) {
    // Over a window it moves into the title's line, and so off the tabs.
    dispMessage->object().parent(&Root(lobbyMessageRoot, "UGUI/TweenMessage/LobbyMessageRoot"));
  }
  if (!IsSettled()) return SetHoldTime(2);
  if (holdTime > frameClock.realTime) return;

  SceneObject& events = Root(inGameEventRoot, "UGUI/TweenMessage/MessageRoot2");
  UIExtension::RectTransform(events).anchoredPosition({0, -InformTextWindow::BelowHeader()});
  if (!existInGameMessage()) ShowNext<SafeCircleMessage>(inGameEventMessageQueue, inGameDispMessage, events);
  if (existDispMessage()) return;
  const FieldElement* field = SceneManager::currentField();
  SceneObject& root = UIManager::isMatchingLobby()
                          ? Root(lobbyMessageRoot, "UGUI/TweenMessage/LobbyMessageRoot")  // in the title's line
                      : field && field->isHomeOrLobby()
                          ? Root(homeMessageRoot, "UGUI/TweenMessage/HomeMessageRoot")  // above the people
                          : Root(messageRoot, "UGUI/TweenMessage/MessageRoot");
  ShowNext<SafeCircleMessage>(safeCircleMessageQueue, dispMessage, events) ||
      ShowNext<ApplyMessage>(applyMessageQueue, dispMessage, root) ||
      ShowNext<AchieveMessage>(achieveMessageQueue, dispMessage, root);
}

float TweenMessageManager::eventsHeight() const {
  constexpr float line = 48 * look::px;
  return inGameEventRoot ? line * static_cast<float>(inGameEventRoot->children().size()) : 0;
}

SceneObject& TweenMessageManager::Root(Ref<SceneObject>& root, const char* path) {
  if (!root) root = engine::CreateUI(path, CanvasManager::instance().GetLayer(CanvasManager::Layer::Notify));
  return *root;
}

template <class Notice, class Info>
bool TweenMessageManager::ShowNext(std::deque<Info>& queue, Ref<TweenMessageBase>& place, SceneObject& root) {
  if (queue.empty() || !Notice::IsPermit()) return false;
  auto* notice = Notice::Create(queue.front(), &root);
  queue.pop_front();
  notice->onClick.Add(this, [](TweenMessageBase* tapped) {
    if (tapped->OnTap()) Destroy(&tapped->object());
  });
  place = notice;
  return true;
}
