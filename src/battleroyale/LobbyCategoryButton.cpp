#include "battleroyale/LobbyCategoryButton.h"

#include "battleroyale/Talks.h"
#include "core/wordings/battleroyale.h"
#include "engine/KeyValueStore.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "field/SceneManager.h"
#include "hud/TweenMessageManager.h"
#include "tutorial/TutorialManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/FadeView.h"
#include "ui/framework/FocusOverlay.h"
#include "ui/framework/MainMenuExec.h"

namespace {

PlayerStatus& Status() { return PlayerController::inst->playerStatus; }
int32_t PlayerNo() { return PlayerController::inst->playerNo; }
int32_t Rank() { return Status().pvpve_rank_info.rank; }

/// Every step since the last time; only the present one for a character that comes from another device.
Task CelebrateSteps(int32_t reached, int32_t now, std::string_view wordingKey, TutorialTipsElement::Type tips) {
  for (int32_t step = reached < 0 ? now : reached + 1; step <= now; ++step) {
    co_await ShowTalkFor(wordingKey, tips, step);
  }
}

}  // namespace

void LobbyCategoryButton::Widgets(Template& t) {
  t(_text, "_text"), t(_lockIcon, "_lockIcon");
  t.optional(_unlockEffectObj, "_unlockEffectObj");
}

void LobbyCategoryButton::OnCreated() {
  ButtonControlBase2::OnCreated();
  _lockIcon->active(false);
  if (_unlockEffectObj) _unlockEffectObj->active(false);
}

void LobbyCategoryButton::SetElement(int32_t newId, const std::string& name) {
  id = newId;
  _text->text(name);
}

// --- what has been reached

int32_t LobbyCategoryButton::Reached(const char* key, int32_t playerNo) {
  return KeyValueStore::Local().GetInt(key + std::to_string(playerNo), -1);
}
void LobbyCategoryButton::Reached(const char* key, int32_t playerNo, int32_t value) {
  KeyValueStore::Local().SetInt(key + std::to_string(playerNo), value);
  KeyValueStore::Local().Save();
}

bool LobbyCategoryButton::IsArenaLocked() {
  return !TutorialManager::isDoneCompel() || !MainMenuExec::CheckUnlock(UIManagerKind::ARENA);
}
bool LobbyCategoryButton::IsArenaRankUpNow() { return !IsArenaLocked() && GetReachedMaxRank(PlayerNo()) < Rank(); }
bool LobbyCategoryButton::IsArenaUnlockNow() { return IsArenaRankUpNow() && GetReachedMaxRank(PlayerNo()) == 0; }
bool LobbyCategoryButton::IsMarketTierUpNow() {
  return TutorialManager::isDoneCompel() && MainMenuExec::CheckUnlock(UIManagerKind::STREET_STALL_MENU) &&
         GetReachedMaxMarketTier(PlayerNo()) < Status().marketTier();
}

void LobbyCategoryButton::SetUnlock() {
  auto category = static_cast<Category>(id);
  bool locked = category == Category::Arena  ? IsArenaUnlockNow() || IsArenaLocked()
                : category == Category::Solo ? !MainMenuExec::CheckUnlock(UIManagerKind::SOLO_DUNGEON)
                                             : false;
  _lockIcon->active(locked);
}

Task LobbyCategoryButton::UpdateUnlock(Category targetCategory) {
  if (static_cast<Category>(id) != targetCategory) co_return;
  int32_t playerNo = PlayerNo();
  if (targetCategory == Category::Normal && IsMarketTierUpNow()) {
    int32_t tier = Status().marketTier();
    co_await CelebrateSteps(GetReachedMaxMarketTier(playerNo), tier, "MarketTierReachText_",
                            TutorialTipsElement::Type::MarketTierReach);
    SetReachedMaxMarketTier(playerNo, tier);
  }
  if (targetCategory != Category::Arena) co_return;
  if (IsArenaUnlockNow()) co_await PlayUnlockEffect();
  if (_unlockEffectObj) _unlockEffectObj->active(false);
  if (!IsArenaRankUpNow()) co_return;
  int32_t rank = Rank();
  co_await CelebrateSteps(GetReachedMaxRank(playerNo), rank, "RankReachText_", TutorialTipsElement::Type::RankReach);
  SetReachedMaxRank(playerNo, rank);
}

/// The button alone stays bright, then a dialog says it.
Task LobbyCategoryButton::PlayUnlockEffect() {
  co_await Until([] { return IFadeView::instance().isIdle(); });
  SceneManager::tweenMessageManager->SetHoldTime(4);
  _lockIcon->active(false);
  {
    FocusOverlay others(object());
    if (_unlockEffectObj) _unlockEffectObj->active(true);
    co_await GameSeconds(3);
  }
  const std::string& name = Say(Text::DPvPvEBattleRoyalCategoryUI1);
  Ref dialog =
      ContentliberationDiaog::CreateContentliberationDiaog({}, {.title = Say(Text::DContentUnlockUI4),
                                                                .message = Say(Text::DContentUnlockUI5, name),
                                                                .bgType = DialogBase::BackgroundType::BlurButton});
  while (dialog) {
    SceneManager::tweenMessageManager->SetHoldTime(1);
    co_await NextFrame();
  }
}
