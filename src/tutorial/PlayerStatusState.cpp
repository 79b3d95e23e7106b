/*
 * Plays the server's part for the player's life, skill points, shield, level and arcana, with hp,
 * nowDLv and lastReceiveChrStat as the shared record. OnSendPacket sorts the requests: enemy hits
 * go to OnDefend and traps to OnTrap, both of which can end in OnHit, while skills, items and
 * picks change the record and send the news back. OnStart asks for the real status, and
 * OnReceivePacket puts the match's values over the answer and keeps it as the base for later
 * sends.
 */
#include "battleroyale/PvPvEBattleRoyalObjectController.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemGroups.h"
#include "data/tables/MonsterData.h"
#include "data/tables/SkillData.h"
#include "engine/Random.h"
#include "field/MobManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "items/ItemInstance.h"
#include "net/AskServer.h"
#include "net/messages/BinaryCommand.h"
#include "net/messages/ItemHandling.h"
#include "net/messages/Session.h"
#include "skills/ShortCutManager.h"
#include "tutorial/MatchSimulation.h"

namespace {

constexpr int32_t maxHp = 1000, spPerHit = 5000;
constexpr float trapDamage = 0.9f;  // of the life that is left
// The order matters: the first entry is the one that is sent as picked and owned, so it must stay
// pickOkArcanaId.
const std::vector<PvPvEBattleRoyalArcanaData> pickableArcana = {{PlayerStatusState::pickOkArcanaId, 1}, {2000, 1}};

/// -1 without a skill.
int32_t PowerOf(const FieldPlayerController& character) {
  auto* skill = character.UsingSkillElement();
  return skill ? static_cast<int32_t>(skill->powerType) : -1;
}

}  // namespace

/// What the server says of the player is shown with the match's own values.
void PlayerStatusState::OnStart() {
  TellServer(ChrStatRequestPacket());
  isFinish(true);
}
void PlayerStatusState::OnReceivePacket(int32_t, const PacketPtr& packet) {
  auto status = MessageIn<ChrStatResponsePacket>(packet);
  if (!status) return;
  status->d_level = nowDLv;
  status->d_exp_now = 0, status->d_exp_next = 1000;
  status->inHP = hp, status->inMaxHP = maxHp;
  // Skill points exist only in the saved packet, so they are copied over before that packet is
  // replaced on the next line.
  status->inSP = lastReceiveChrStat.inSP;
  lastReceiveChrStat = *status;
  SendBuff();
}

void PlayerStatusState::OnSendPacket(const AnyRequest& request) {
  if (auto* defend = RequestOf<HitDefenseRequestPacket>(request)) return OnDefend(*defend);
  if (auto* attack = RequestOf<HitAttackRequestPacket>(request)) {
    auto* skill = gr().skillData.Find(attack->skill_no);
    // Dodges and skills that cost points earn nothing; other known skills add spPerHit for a hit.
    // Using a skill with a cost empties the points, whatever its price.
    bool counts = skill && !skill->isAvoidSkill && !skill->consume_skill_point;
    if (counts) UpdateSp(lastReceiveChrStat.inSP + spPerHit);
  } else if (auto* invoke = RequestOf<InvokeSkillRequestPacket>(request)) {
    auto* skill = gr().skillData.Find(invoke->outSkillNo);
    if (skill && skill->consume_skill_point > 0) UpdateSp(0);
  } else if (auto* use = RequestOf<InventoryUseRequestPacket>(request)) {
    using Answer = InventoryUseResponsePacket;
    // The item is taken from the last cast of the shortcut manager, as the request is only used
    // for its unique number.
    auto* item = ShortCutManager::m_inst->lastUseCastItem;
    OnUseItem(item);
    Receive(Answer{.inResult = TacticalOf(item) ? Answer::OK : Answer::NG, .itemUniqueNo = use->outUniqueNo});
  } else if (auto* potion = RequestOf<PvPvEBattleRoyalUseItemRequestPacket>(request)) {
    OnUseItem(gr().itemData.Find(potion->item_no));
  } else if (auto* object = RequestOf<PvPvEBattleRoyalObjectInteractRequestPacket>(request)) {
    OnTrap(object->object_id);
  } else if (auto* pick = RequestOf<PvPvEBattleRoyalArcanaPickRequestPacket>(request)) {
    OnPick(pick->select_arcana_id);
  } else if (request->packetId() == PACKET_TYPE_PVPVE_BATTLE_ROYAL_ARCANA_GET_INFO) {
    SendArcanaList();
  }
}

// --- hits

void PlayerStatusState::OnDefend(const HitDefenseRequestPacket& hit) {
  auto* area = gr().attackCollisionData.Find(hit.out_hitAraeNo);
  float strength = area ? area->damage_player_coefficient : 0;
  // A coefficient of 1.5 and a roll of 90 give 135 damage. An unknown area has strength 0 and
  // returns on the next line, so area is not null further down.
  auto damage = static_cast<int32_t>(strength * static_cast<float>(Random::Range(80, 100)));
  if (damage < 1) return;
  // A shield charge swallows the whole hit, push included, however strong it is.
  if (remainShieldCount > 0) {
    --remainShieldCount;
    return SendShield();
  }
  auto& player = *PlayerController::inst;
  // The field named after the defender holds the seat of the attacking monster here, and is passed
  // on to OnHit as the attacker.
  auto* mob = SceneManager::mobManager->FindSpownMonsterBySeatId(hit.out_defenderSeatNumber);
  if (mob) {
    bool isBoss = mob->monster && mob->monster->hp_bar_type != MonsterElement::HpBarType::Normal;
    Vector3 way = player.object().position() - mob->object().position();
    // A monster pushes the player back when its skill is at least as powerful as the player's; a
    // boss may be one step weaker. Against power 3, a normal monster needs 3 and a boss 2.
    if (PowerOf(*mob) + isBoss >= PowerOf(player)) Push(way.normalized() * area->knockbackDistance);
  }
  OnHit(damage, area, hit.out_defenderSeatNumber);
}

void PlayerStatusState::OnTrap(int32_t objectId) {
  auto* trap = SceneManager::battleRoyalObjectManager->GetObject(objectId);
  if (!trap || !trap->element->isTrap()) return;
  if (trap->element->isRockFall()) Push(trap->object().forward() * -trap->element->collisionSize);
  // The damage is a share of the current life, rounded down, so a trap alone cannot bring it below
  // 1: 1000 becomes 100, then 10.
  OnHit(static_cast<int32_t>(static_cast<float>(hp) * trapDamage), nullptr, {});
}

void PlayerStatusState::OnHit(int32_t damage, const AttackCollisionElement* area, SeatNo attacker) {
  hp -= damage;
  // A hit that would be fatal is not reported as a hit; the player gets full life instead.
  if (hp < 1) return Heal();
  lastReceiveChrStat.inHP = hp;
  // The percentage is kept at 1 or more, since a life of 5 out of 1000 would otherwise round down
  // to 0 and look like death.
  Receive(HitSkillResponsePacket{.inHitSeatNumber = PlayerController::inst->seatId,
                                 .inHitAreaNo = area ? area->hit_area_no : 0,
                                 .inDamage = damage,
                                 .inHitHpPercent = static_cast<uint8_t>(std::max(hp * 100 / maxHp, 1)),
                                 .res_owner_seat_no = attacker,
                                 .hit_attribute_type = area ? area->hit_attribute_type : uint8_t{}});
}

void PlayerStatusState::Push(Vector3 way) {
  Receive(CommandBinaryPacket{{Command_knockback{way}}, PlayerController::inst->seatId});
}

void PlayerStatusState::Heal() {
  hp = lastReceiveChrStat.inHP = lastReceiveChrStat.inMaxHP = maxHp;
  Receive(lastReceiveChrStat);
}

// --- skills and items

void PlayerStatusState::UpdateSp(int32_t value) {
  lastReceiveChrStat.inSP = value;
  Receive(lastReceiveChrStat);
}

void PlayerStatusState::OnUseItem(const ItemElement* item) {
  auto* tactical = TacticalOf(item);
  if (!tactical) return;
  if (tactical->type == TacticalItemElement::Type::Recover) Heal();
  if (tactical->type != TacticalItemElement::Type::Shield) return;
  // A new shield replaces the charges that are left and does not add to them: 1 left and a new one
  // of 3 makes 3.
  remainShieldCount = tactical->shieldCout;
  SendShield();
}

void PlayerStatusState::SendShield() {
  Receive(CommandBinaryPacket{{Command_setShield{remainShieldCount}}, PlayerController::inst->seatId});
}

// --- levels and arcana

void PlayerStatusState::UpdateLvUp(int32_t upLv) {
  // Levels only go up here, so repeating a call for the same level does not offer the choice
  // again.
  if (nowDLv >= upLv) return;
  nowDLv = lastReceiveChrStat.d_level = upLv;
  lastReceiveChrStat.d_exp_now = 0, lastReceiveChrStat.d_exp_next = 1000;
  Receive(lastReceiveChrStat);
  Receive(CommandPacket{{"UpdateDungeonLevel", fmt::format("{} {} 100", PlayerController::inst->playerNo, nowDLv)}});
  // Must be set before the list is sent, because SendArcanaList decides by the flags what to
  // offer.
  pickingArcana = true;
  SendArcanaList();
}

void PlayerStatusState::Resume(int32_t level, bool hasArcana) {
  nowDLv = level;
  pickedArcana = hasArcana;
  SendArcanaList();
}

void PlayerStatusState::OnPick(int32_t arcanaId) {
  // Any other choice gets no pick answer, just the unchanged list again, so the player can choose
  // anew.
  if (arcanaId == pickOkArcanaId) {
    pickedArcana = true;
    Receive(PvPvEBattleRoyalArcanaPickResponsePacket{.result = GAMEAPIRESULT_OK,
                                                     .picked_arcana_data = pickableArcana[0],
                                                     .character_no = PlayerController::inst->playerNo});
  }
  SendArcanaList();
  SendBuff();
}

void PlayerStatusState::SendArcanaList() {
  PvPvEBattleRoyalArcanaGetInfoResponsePacket answer{.result = GAMEAPIRESULT_OK};
  // A picked arcana comes before an open choice, as pickingArcana stays set after the pick. With
  // neither flag the list goes out empty.
  if (pickedArcana) {
    answer.arcana_info.my_arcana_array = {pickableArcana[0]};
  } else if (pickingArcana) {
    answer.arcana_info.pickable_arcana_array = pickableArcana;
  }
  Receive(std::move(answer));
}

void PlayerStatusState::SendBuff() {
  // The values are sent in full both before and after the pick, with 0 standing for no arcana, so
  // a repeated send does not add up in this state.
  float rate = pickedArcana ? 1 : 0;
  Receive(CommandBinaryPacket{
      {Command_setCoolSpeed{.CoolSpeed = 1}, Command_setRangeRate{.RangeRate = rate},
       Command_setCollisionRate{.CollisionRate = rate}, Command_setBulletNum{.BulletNum = pickedArcana ? 1 : 0}},
      PlayerController::inst->seatId});
}
