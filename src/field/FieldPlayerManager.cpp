/*
 * Looks up, targets and removes characters by asking the managers that hold them: the local
 * player, the other players, the monsters and the NPCs. Only the staff NPC table is stored here,
 * and it is built on first use. Seat lookup underlies both targeting and removal, so a seat that
 * resolves to nobody yields no self or party hit and makes removal do nothing.
 */
#include "field/FieldPlayerManager.h"

#include "data/tables/AttackCollisionData.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "field/MobManager.h"
#include "field/NPCController.h"
#include "field/NPCManager.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "social/PartyManager.h"

FieldPlayerController* FieldPlayerManager::GetFieldPlayerBySeatId(SeatNo seat) const {
  // The local player is compared first, then the other players; monsters are searched last, so
  // their result, null included, is the final answer.
  if (PlayerController::inst && PlayerController::inst->seatId == seat) return PlayerController::inst;
  if (auto* player = OPCManager::inst->GetOPCBySeatId(seat)) return player;
  return SceneManager::mobManager->FindSpownMonsterBySeatId(seat);
}

FieldPlayerController* FieldPlayerManager::GetFieldPlayerByScreenPosition(Vector2 scPos, float limDist,
                                                                          float adjustRadius,
                                                                          const NpcTest& npcCondition,
                                                                          const Test& opcCondition) const {
  auto* player = OPCManager::inst->GetFieldPlayerByScreenPosition(scPos, limDist, adjustRadius, opcCondition);
  if (player) return player;
  return SceneManager::npcManager->GetFieldPlayerByScreenPosition(scPos, limDist, adjustRadius, npcCondition);
}

// --- whom an attack may hit

FieldPlayerManager::Characters FieldPlayerManager::GetTargets(const FieldPlayerController& owner,
                                                              int32_t hitTgtType) const {
  return GetTargets(hitTgtType, owner.teamType, owner.seatId);
}

FieldPlayerManager::Characters FieldPlayerManager::GetTargets(int32_t hitTgtType, TeamType owner_team,
                                                              SeatNo owner_seat) const {
  Characters list;
  GetTargets(list, hitTgtType, owner_team, owner_seat);
  return list;
}

// Appends to the list without clearing it, so a caller can gather several searches in one list.
// The other overloads end here.
void FieldPlayerManager::GetTargets(Characters& list, int32_t hitTgtType, TeamType owner_team,
                                    SeatNo owner_seat) const {
  using Area = AttackCollisionElement;
  bool enemies = hitTgtType & Area::HIT_TARGET_MASK_ENEMY, friends = hitTgtType & Area::HIT_TARGET_MASK_FRIEND;
  bool party = hitTgtType & Area::HIT_TARGET_MASK_PT;
  // This bit turns into the friend bit or the party bit depending on the field. Set alone where
  // ex-friends cannot be hit, it leaves friends false, so a teammate among the other players is
  // skipped while the local player can still be listed through the party.
  if (hitTgtType & Area::HIT_TARGET_MASK_ExFRIEND) (SceneManager::isExFriendHitField() ? friends : party) = true;
  // The owner's seat is refused here, so the self bit below cannot list the owner twice.
  auto matches = [&](const FieldPlayerController& character) {
    if (character.teamType == TeamType::Empty || character.seatId == owner_seat) return false;
    return character.teamType == owner_team ? friends : enemies;
  };

  FieldPlayerController* owner = GetFieldPlayerBySeatId(owner_seat);
  // A summoned monster counts as a party member through its summoner, who must still resolve to a
  // character.
  auto isInParty = [&] {
    if (!owner || !PartyManager::inst) return false;
    return PartyManager::inst->IsPartyMember(owner->playerNo) ||
           (owner->summonMobInfo.ownerFPC() && PartyManager::inst->IsPartyMember(owner->summonMobInfo.ownerCharaNo));
  };
  PlayerController* player = PlayerController::inst;
  if (player && !player->is_camera_man() && player->seatId != owner_seat && player->teamType != TeamType::Empty) {
    // The party bit is consulted only for the local player; the lists below go by team alone.
    if (matches(*player) || (party && player->teamType == owner_team && isInParty())) list.push_back(player);
  }
  // Self needs no team check, but the owner must have been found by seat.
  if (hitTgtType & Area::HIT_TARGET_MASK_SELF && owner) list.push_back(owner);
  for (auto* others : {&OPCManager::inst->opcList(), &SceneManager::mobManager->spownMonsterList()}) {
    for (auto& character : *others) {
      if (character && matches(*character)) list.push_back(character);
    }
  }
}

// --- the rest

const NPCElement* FieldPlayerManager::GetEventStaffNPC(int32_t playerNo) {
  // An empty optional means not built yet, while an empty map is a valid result that is not
  // rebuilt. The map keeps pointers to table rows, so ClearConstCache has to run before those rows
  // go away.
  if (!eventStaffNPCDict) {
    eventStaffNPCDict.emplace();
    for (auto* element : gr().constData.FindList("EventStaffNpc")) {
      auto player = element->GetValueTry<int32_t>(0), npc = element->GetValueTry<int32_t>(1);
      auto* row = player && npc ? gr().npcData.Find(*npc) : nullptr;
      // Rows with a missing number or an unknown NPC are skipped; if a player number repeats, the
      // last valid row wins.
      if (row) (*eventStaffNPCDict)[*player] = row;
    }
  }
  auto found = eventStaffNPCDict->find(playerNo);
  return found == eventStaffNPCDict->end() ? nullptr : found->second;
}

void FieldPlayerManager::Remove(SeatNo seat, bool ignoreParty) {
  FieldPlayerController* character = GetFieldPlayerBySeatId(seat);
  if (!character) return;
  // Monsters leave through their own manager, where ignoreParty plays no part.
  if (character->IsMob()) return SceneManager::mobManager->RemoveSpownMonster(character);
  OPCManager::inst->Remove(character, ignoreParty);
}

void FieldPlayerManager::Reset() {
  SceneManager::mobManager->Reset();
  OPCManager::inst->Reset();
}

float FieldPlayerManager::GetDrawDist() const {
  // The larger distance covers both monsters and other players.
  return std::max(MobManager::drawMonsterDistance, OPCManager::drawDistance);
}
