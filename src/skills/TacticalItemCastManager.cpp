/*
 * Runs the wait between the use of an item and its effect. Start reports an item without a cast
 * time at once, and otherwise notes it with the time at which it is due. Update then ends the
 * cast, by interruption or because the time is up, and both ways go through End. A set
 * tacticalItem is what marks a running cast.
 */
#include "skills/TacticalItemCastManager.h"

#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemGroups.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/OverheadPanels.h"
#include "items/ItemInstance.h"
#include "net/AskServer.h"
#include "net/messages/BattleRoyalMatch.h"

namespace {

constexpr int32_t noEffect = 0, finished = -1;

/// Other players see that an item is being used.
void ShowOthers(int32_t effect) { TellServer(PvPvEBattleRoyalNoticePlayerEffectRequestPacket{effect}); }

}  // namespace

int32_t TacticalItemCastManager::castEmotionNo() const { return tacticalItem ? tacticalItem->castEmotion : 0; }

void TacticalItemCastManager::Start(const ItemElement* item, int64_t uid) {
  PlayerController& player = *PlayerController::inst;
  if (casting() || !item || !player.isCanItemUse() || SceneManager::invalidInput) return;
  const TacticalItemElement* row = TacticalOf(item);
  if (item->isTacticalItem() && !row) return;
  if (!row || row->castTimeSec <= 0) return onFinishCast(item, uid);

  itemElement = item;
  itemUniqueNo = uid;
  tacticalItem = row;
  castEndTime = frameClock.realTime + row->castTimeSec;
  if (!player.StartCast(row->castEmotion, row->castMoveSpeed)) return;
  if (overheadPanel) overheadPanel->UpdateItem(item, frameClock.realTime, castEndTime);
  if (!row->castEmotion) ShowOthers(row->id);
}

void TacticalItemCastManager::Update() {
  PlayerController* player = PlayerController::inst;
  if (!player) return;
  // Both sides have to agree: a cast goes on while the player may use items and is still casting,
  // and a player who casts with no item noted here is stopped too.
  if (casting() ? !player->isCanItemUse() || !player->isCasting : player->isCasting) CancelCast();
  if (casting() && castEndTime < frameClock.realTime) FinishCast();
}

void TacticalItemCastManager::CancelCast() { End(false); }

void TacticalItemCastManager::FinishCast() {
  // End clears these fields, so they are copied first. Listeners of onFinishCast then find
  // casting() false.
  auto* item = itemElement;
  int64_t uid = itemUniqueNo;
  End(true);
  onFinishCast(item, uid);
}

void TacticalItemCastManager::End(bool withEffect) {
  if (!casting() && !PlayerController::inst->isCasting) return;
  PlayerController& player = *PlayerController::inst;
  if (overheadPanel) overheadPanel->UpdateItem(nullptr, 0, 0);
  player.EndCast(withEffect);
  // Read from tacticalItem, so it has to come before the fields are cleared.
  int32_t emotion = castEmotionNo();
  bool isPlaying = emotion && player.emotionEle && player.emotionEle->emotion_no == emotion;
  if (isPlaying) withEffect ? player.SetEmotionEndFrom() : player.SetEmotionCancelFrom();
  if (!emotion) ShowOthers(withEffect ? finished : noEffect);
  itemElement = nullptr;
  itemUniqueNo = 0;
  tacticalItem = nullptr;
  castEndTime = 0;
}
