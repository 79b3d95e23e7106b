#include "tutorial/FieldStates.h"

#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/MonsterData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "data/tables/SkillData.h"
#include "engine/Random.h"
#include "field/MobManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "net/messages/BinaryCommand.h"
#include "net/messages/FieldPresence.h"

namespace {

constexpr double existInterval = 1;  // seconds between a monster's signs of life
constexpr int32_t dropsPerObject = 100;
constexpr DisplayFlags everywhere{.ignore_range = true, .force_prefer = true};

Vector3 PlayerPosition() { return PlayerController::inst->object().position(); }

std::vector<const MonsterDropTableElement*> DropsOf(const PvPvEBattleRoyalObjectElement* object) {
  std::vector<const MonsterDropTableElement*> drops;
  if (!object || !object->dropTableId) return drops;
  for (auto* drop : gr().monsterDropData.Find(object->dropTableId)) {
    if (gr().itemData.Find(drop->itemNo)) drops.push_back(drop);
  }
  return drops;
}

}  // namespace

// --- monsters

SpawnMobState::SpawnMobState(SeatNo seatNo, int32_t mobNo, int32_t maxHp, Vector3 startPos, float startAngle)
    : maxHp(maxHp),
      startPos(startPos),
      seatNo(seatNo),
      monsterElement(gr().monsterData.Find(mobNo)),
      angle(startAngle) {}

void SpawnMobState::OnStart() { SendMobSpawn(); }

void SpawnMobState::SendMobSpawn() {
  Receive(MobPopEventPacket{everywhere, seatNo, pos, angle});
  nextExistSendTime = frameClock.realTime + existInterval;
}
void SpawnMobState::SendMobMove() { Receive(MoveLightResponsePacket{everywhere, seatNo, pos, angle}); }

void SpawnMobState::OnUpdate() {
  if (hp < 1 || nextExistSendTime >= frameClock.realTime) return;
  SendMobMove();
  if (!SceneManager::mobManager->FindSpownMonsterBySeatId(seatNo)) SendMobSpawn();
  nextExistSendTime = frameClock.realTime + existInterval;
}

void SpawnMobState::OnSendPacket(const AnyRequest& request) {
  if (!monsterElement) return;
  if (auto* attack = RequestOf<HitAttackRequestPacket>(request)) {
    auto* area = gr().attackCollisionData.Find(attack->out_hitAraeNo);
    if (attack->out_defenderSeatNumber == seatNo && area) OnHit(*area);
  } else if (auto* question = RequestOf<ChrInfoRequestPacket>(request)) {
    if (question->outSeatNumber != seatNo) return;
    Receive(MobInfoResponsePacket{.inSeatNumber = seatNo,
                                  .inMonsterNumber = monsterElement->monster_no,
                                  .teamType = TeamType::Mob,
                                  .hp_rate_100 = hpPer()});
  }
}

void SpawnMobState::OnHit(const AttackCollisionElement& area) {
  auto damage = static_cast<int32_t>(area.damage_monster_coefficient * static_cast<float>(Random::Range(80, 100)));
  if (damage < 1) return;
  hp = std::clamp(hp - damage, 0, maxHp);
  bool isSteady = monsterElement->hp_bar_type != MonsterElement::HpBarType::Normal;
  if (!isSteady && area.knockbackDistance > 0) {
    Vector3 push = (pos - PlayerPosition()).normalized() * area.knockbackDistance;
    Receive(CommandBinaryPacket{{Command_knockback{push}}, seatNo});
    pos = pos + push;
  }
  Receive(HitSkillResponsePacket{.inHitSeatNumber = seatNo,
                                 .inHitAreaNo = area.hit_area_no,
                                 .inDamage = damage,
                                 .inHitHpPercent = static_cast<uint8_t>(hpPer()),
                                 .res_owner_seat_no = PlayerController::inst->seatId,
                                 .hit_attribute_type = area.hit_attribute_type});
}

void DefeatMobState::OnUpdate() {
  SpawnMobState::OnUpdate();
  isFinish(hp < 1);
}

void RepeatSpawnMobState::OnStart() {
  SpawnMobState::OnStart();
  isFinish(true);
}
void RepeatSpawnMobState::OnUpdate() {
  SpawnMobState::OnUpdate();
  if (hp > 0) return;
  deadTimer += frameClock.gameDelta;
  if (deadTimer < respawnInterval) return;
  deadTimer = 0;
  hp = maxHp;
  pos = startPos;
  SendMobSpawn();
}

DeleteMobState::DeleteMobState()
    : ActionState([] {
        auto monsters = SceneManager::mobManager->spownMonsterList();
        for (auto& monster : monsters) {
          if (monster && !monster->isDead) monster->KillException();
        }
      }) {}

// --- things

SpawnInteractObjectState::SpawnInteractObjectState(int32_t uid, int32_t masterId, Vector3 pos, float angleY,
                                                   bool finishImmediate)
    : element(gr().pvPvEBattleRoyalObjectData.Find(masterId, 0)), objUid(uid), objPos(pos), objAngleY(angleY) {
  isFinish(!element || finishImmediate);
}

std::optional<Vector3> SpawnInteractObjectState::markerPos() const {
  return isFinish() ? std::optional<Vector3>() : objPos;
}

void SpawnInteractObjectState::OnStart() {
  bool isLocked = element && element->isDoor() && element->requireKeyItem();
  ChangeStatus(isLocked ? PvPvEBattleRoyalObjectStatus_DoorLocked : PvPvEBattleRoyalObjectStatus_Waiting);
}

void SpawnInteractObjectState::ChangeStatus(PvPvEBattleRoyalObjectStatus value) {
  if (!element) return;
  status = value;
  PvPvEBattleRoyalObjectData data{.object_id = objUid,
                                  .object_master_id = element->id,
                                  .object_status = status,
                                  .pop_pos = objPos,
                                  .angle = objAngleY};
  Receive(PvPvEBattleRoyalObjectDataResponsePacket{.result = GAMEAPIRESULT_OK, .object_data_array = {data}});
}

/// It has ended when it was used up or opened, and the client knows.
void SpawnInteractObjectState::OnUpdate() {
  bool isUsed = status == PvPvEBattleRoyalObjectStatus_Disabled || status == PvPvEBattleRoyalObjectStatus_Enabled;
  if (isUsed && extraReceivePacketQueue.empty()) isFinish(true);
}

void SpawnInteractObjectState::OnSendPacket(const AnyRequest& request) {
  if (!element) return;
  if (auto* interact = RequestOf<PvPvEBattleRoyalObjectInteractRequestPacket>(request)) {
    if (interact->object_id == objUid) OnInteract();
  } else if (auto* pick = RequestOf<DropPickRequest>(request)) {
    OnPick(pick->drop_unique_id);
  }
}

void SpawnInteractObjectState::OnInteract() {
  if (element->dropTableId > 0 && status == PvPvEBattleRoyalObjectStatus_Waiting) DropItems();
  bool opens = element->isTreasureBox() || (element->isDoor() && status != PvPvEBattleRoyalObjectStatus_Enabled);
  if (opens) return ChangeStatus(PvPvEBattleRoyalObjectStatus_Enabled);
  ChangeStatus(element->isDoor() ? PvPvEBattleRoyalObjectStatus_Waiting : PvPvEBattleRoyalObjectStatus_Disabled);
}

void SpawnInteractObjectState::DropItems() {
  dropDatas.clear();
  for (auto* drop : DropsOf(element)) {
    auto number = static_cast<int32_t>(dropDatas.size()) + 1;
    dropDatas.push_back({.DropUniqueId = objUid * dropsPerObject + number,
                         .ItemNo = drop->itemNo,
                         .ItemCount = drop->itemCount,
                         .DropPos = objPos,
                         .DropRemainTimeSec = INT32_MAX,
                         .DropReason = DropItemData::DropItemReason_PvPvEBattleRoyalObject,
                         .DropReasonValue1 = element->id});
  }
  Receive(DropEventPacket{dropDatas});
}

void SpawnInteractObjectState::OnPick(int32_t dropId) {
  auto drop = std::ranges::find(dropDatas, dropId, &DropItemData::DropUniqueId);
  if (drop == dropDatas.end()) return;
  auto bag = gr().itemData.Find(drop->ItemNo)->toInventoryType();
  Receive(DropPickResponsePacket{.result = GAMEAPIRESULT_OK, .DropUniqueId = dropId, .inventoryType = bag});
  Receive(MobdropResponsePacket{
      .gainInventoryType = bag,
      .new_inv_item = {.itemUniqueNo = drop->ItemNo, .itemNo = drop->ItemNo, .itemCount = drop->ItemCount},
      .stack_delta = drop->ItemCount});
}

DoorsState::DoorsState() {
  using Door = SpawnInteractObjectState;
  coStates = {std::make_shared<Door>(10925, 9924, positions[0], 180.f),
              std::make_shared<Door>(10926, 9924, positions[1], 90.f),
              std::make_shared<Door>(10927, 9925, positions[2], 0.f)};
}
void DoorsState::Open(size_t count) {
  for (size_t i = 0; i < coStates.size(); ++i) {
    static_cast<SpawnInteractObjectState&>(*coStates[i])
        .ChangeStatus(i < count ? PvPvEBattleRoyalObjectStatus_Enabled : PvPvEBattleRoyalObjectStatus_Waiting);
  }
}

PortalState::PortalState()
    : ParallelState({std::make_shared<SpawnInteractObjectState>(portalID, portalID, portalPos, 0.f)}) {}
void PortalState::SetVisible(bool visible, bool interactive) {
  auto shown = visible ? PvPvEBattleRoyalObjectStatus_Enabled : PvPvEBattleRoyalObjectStatus_Disabled;
  GetState()->ChangeStatus(interactive ? PvPvEBattleRoyalObjectStatus_Waiting : shown);
}

// --- places

InitPlayerPosState::InitPlayerPosState(TutorialRoom room)
    : ActionState([room] {
        auto& player = *PlayerController::inst;
        bool isNear = Distance(PlayerPosition(), room.initPos) <= ObservePlayerPosState::DefaultRange;
        if (!isNear) player.SetMoveImmediate(room.initPos, {0, room.initAngle, 0});
        player.StartIdling();
      }) {}

/// Also once when it begins.
void ObservePlayerPosState::OnUpdate() {
  if (isFinish() && Distance(PlayerPosition(), origin) <= range) return;
  auto& player = *PlayerController::inst;
  player.SetMoveImmediate(origin, player.object().rotation().angles());
  isFinish(true);
}

WalkNearState::WalkNearState(Vector3 destination, float range)
    : WaitUntilState([destination, range] { return Distance(PlayerPosition(), destination) <= range; }) {}

// --- missions

void SkillUseMissionState::OnSendPacket(const AnyRequest& request) {
  auto* attack = RequestOf<HitAttackRequestPacket>(request);
  auto* skill = attack ? gr().skillData.Find(attack->skill_no) : nullptr;
  if (skill && !skill->isAvoidSkill && counts(*skill)) done = std::min(done + 1, times);
}
void SkillUseMissionState::OnUpdate() {
  constexpr double pause = 0.1;
  if (willFinishTime > 0) {
    isFinish(frameClock.realTime > willFinishTime);
  } else if (done == times && !PlayerController::inst->IsAttacking()) {
    willFinishTime = frameClock.realTime + pause;
  }
}

DropItemPickState::DropItemPickState(TextKey task, std::vector<int32_t> objects, Vector3 pos) : task(task), pos(pos) {
  for (int32_t uid : objects) {
    auto drops = DropsOf(gr().pvPvEBattleRoyalObjectData.Find(uid, 0));
    targets.push_back({uid, static_cast<int32_t>(drops.size()), 0});
  }
}

int32_t DropItemPickState::current() const {
  int32_t sum = 0;
  for (auto& target : targets) sum += target.picked;
  return sum;
}
int32_t DropItemPickState::max() const {
  int32_t sum = 0;
  for (auto& target : targets) sum += target.max();
  return sum;
}
std::optional<Vector3> DropItemPickState::markerPos() const { return isFinish() ? std::optional<Vector3>() : pos; }

void DropItemPickState::OnSendPacket(const AnyRequest& request) {
  auto* interact = RequestOf<PvPvEBattleRoyalObjectInteractRequestPacket>(request);
  auto* pick = RequestOf<DropPickRequest>(request);
  for (auto& target : targets) {
    bool isOpened = interact && interact->object_id == target.uid && !target.items;
    bool isPicked = pick && pick->drop_unique_id / dropsPerObject == target.uid;
    if (isOpened || isPicked) target.picked = std::min(target.picked + 1, target.max());
  }
}
