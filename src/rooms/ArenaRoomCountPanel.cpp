#include "rooms/ArenaRoomCountPanel.h"

#include "app/GameSystem.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MotionData.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/StatusBar.h"
#include "resources/UISoundManager.h"
#include "rooms/ArenaRoomController.h"
#include "social/ChatDatas.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/DisplayWidgets.h"
#include "ui/widgets/TranslationButton.h"

namespace {

/// What somebody said in the team's chat; it goes by itself.
class ChatBaloon : public Component {
 public:
  static constexpr float shownFor = 4;
  void Say(const std::string& message) {
    text->text(message);
    translate->Init(message, [this](const std::string& translated) { text->text(translated); });
    auto* fade = TweenAlpha::Begin(object(), 1, 0, 0.5f, shownFor);
    fade->finished.Add(this, [this] { Destroy(&object()); });
  }
  void Widgets(Template& t) override { t(text, "text"), t(translate, "translate"); }

 private:
  Ref<Label> text;
  Ref<TranslationButton> translate;
};

}  // namespace

void ArenaRoomCountPanel::Widgets(Template& t) {
  t.list(_memberStatuses, "_memberStatuses", 2);
  t.list(_enemyStatuses, "_enemyStatuses", 3);
  t.list(_memberChat, "_memberChat", 2);
  t(_preparationCountText, "_preparationCountText");
  t.optional(_preparationCountRoot, "_preparationCountRoot");
  t(_timer, "_timer");
}

ArenaRoomCountPanel* ArenaRoomCountPanel::Create(ArenaRoomController* controller) {
  auto* panel = UIUtil::CreateUI<ArenaRoomCountPanel>(resourcePath);
  panel->controller = controller;
  if (!panel->_preparationCountRoot) panel->_preparationCountRoot = panel->_preparationCountText->object().parent();
  for (auto* bars : {&panel->_memberStatuses, &panel->_enemyStatuses}) {
    for (auto& bar : *bars) bar->object().active(false);
  }
  GameSystem::inst->chatDatas->onLogAdded.Add(panel, [panel](const ChatElement& line) { panel->OnChatReveive(line); });
  SceneManager::netManager->onPlayerHpUpdate.Add(
      panel, [panel](int32_t playerNo, int32_t hpPer) { panel->OnHpUpdate(playerNo, hpPer); });
  return panel;
}

// --- time and readiness

void ArenaRoomCountPanel::OnUpdate() {
  if (!controller || !SceneManager::netManager->isLogin()) return;
  _timer->text(TimerText());
  ShowPrepared();
}

std::string ArenaRoomCountPanel::TimerText() const {
  auto& round = controller->roundInfo();
  if (round.now_round < 1) return "--:--";
  float seconds = 0;
  if (round.round_state == ArenaRoundState::Fighting) seconds = static_cast<float>(controller->GetCountTime());
  if (round.round_state == ArenaRoundState::Ready) {
    seconds = std::chrono::duration<float>(round.round_end_time - round.round_start_time).count();
  }
  return controller->GetCountTimeText(seconds);
}

void ArenaRoomCountPanel::OnUpdatePreparationCompleteCount(int32_t count, int32_t max) {
  prepareCompleteCount = count;
  prepareCompleteMax = max;
}

void ArenaRoomCountPanel::ShowPrepared() {
  _preparationCountRoot->active(prepareCompleteMax > 0);
  if (prepareCompleteMax <= 0) return;
  auto dots = 1 + static_cast<size_t>(2 * std::fmod(frameClock.gameTime, 1.5));
  _preparationCountText->text(StringTable::GetStringTable(StringTable::DPvPvEDungeonUI19) + std::string(dots, '.') +
                              fmt::format("\n({}/{})", prepareCompleteCount, prepareCompleteMax));
}

// --- the players

void ArenaRoomCountPanel::UpdatePlayerDatas(const std::vector<ArenaPlayerInfo>& datas) {
  for (auto& data : datas) UpdatePlayerData(data);
}

void ArenaRoomCountPanel::UpdatePlayerData(const ArenaPlayerInfo& data) {
  PlayerController& own = *PlayerController::inst;
  if (data.character_no == own.playerNo) return;
  bool isAlly = data.team_type == static_cast<int32_t>(own.teamType);
  auto& bars = isAlly ? _memberStatuses : _enemyStatuses;
  auto found = std::ranges::find(bars, data.character_no, [](auto& bar) { return bar->playerNo; });
  if (found == bars.end()) found = std::ranges::find(bars, 0, [](auto& bar) { return bar->playerNo; });
  if (found == bars.end()) return;
  ArenaStatusBar& bar = **found;
  bar.playerNo = data.character_no;
  bar.nameText->text(data.character_name);
  auto* category = gr().weaponCategoryData.Find(data.weapon_sub_type);
  auto icon = category
                  ? SpritePackManager::instance()->GetSprite(SpritePackManager::AtlasType::ItemIcon, category->iconName)
                  : nullptr;
  bar.weaponImage->sprite(icon);
  bar.weaponImage->enabled(icon != nullptr);
  UpdateHP(bar, data.hp_per, isAlly);
  bar.object().active(true);
}

void ArenaRoomCountPanel::UpdateHP(ArenaStatusBar& statusBar, int32_t hpPer, bool isAlly) {
  statusBar.hpImage->color(!isAlly || hpPer <= 25 ? StatusBar::hpColor25
                           : hpPer > 50           ? StatusBar::hpColor100
                                                  : StatusBar::hpColor50);
  bool isFirst = !statusBar.hpImage->object().Get<GaugeImage>();
  statusBar.hpImage->object().GetOrAdd<GaugeImage>()->SetValue(static_cast<float>(hpPer) / 100, !isFirst);
  bool wasLow = std::exchange(statusBar.hpWarning, hpPer <= 25);
  UIExtension::CanvasGroup(statusBar.object()).alpha(hpPer < 1 ? 0.5f : 1);
  auto* blink = statusBar.hpImage->object().GetOrAdd<TweenAlpha>();
  if (hpPer < 1 || !statusBar.hpWarning) {
    blink->enabled(false);
    statusBar.hpImage->SetAlpha(1);
  } else if (!wasLow) {
    blink->style = Tween::Style::PingPong;
    TweenAlpha::Begin(statusBar.hpImage->object(), 1, 0.3f, 0.3f);
    UISoundManager::PlaySound(UISoundManager::SoundType::HpWarning);
  }
}

void ArenaRoomCountPanel::OnHpUpdate(int32_t playerNo, int32_t hpPer) {
  for (auto* bars : {&_memberStatuses, &_enemyStatuses}) {
    auto found = std::ranges::find(*bars, playerNo, [](auto& bar) { return bar->playerNo; });
    if (found != bars->end()) return UpdateHP(**found, hpPer, bars == &_memberStatuses);
  }
}

void ArenaRoomCountPanel::OnChatReveive(const ChatElement& element) {
  if (!element.chat_type || element.chat_type->type != ChatType::TEAM) return;
  if (element.character_id == PlayerController::inst->playerNo) {
    return NotBuilt("what the player says, over its head");
  }
  if (GameSystem::isPvPPreparation()) return;
  for (size_t i = 0; i < std::min(_memberStatuses.size(), _memberChat.size()); ++i) {
    if (_memberStatuses[i]->playerNo != element.character_id) continue;
    UIUtil::CreateUI<ChatBaloon>("UGUI/DungeonController/ChatBaloon", _memberChat[i].get())->Say(element.message);
  }
}

SceneObject* ArenaRoomCountPanel::GetTutorialFocusObject(FocusObjectType type) {
  if (type == FocusObjectType::MainUI_MemberStatus) return _memberStatuses[0]->object().parent();
  return type == FocusObjectType::MainUI_Timer ? _timer->object().parent() : nullptr;
}
