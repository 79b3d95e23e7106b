#include "core/Collections.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "data/tables/SkillData.h"
#include "localworld/Field.h"
#include "localworld/Strength.h"
#include "localworld/Terrain.h"

namespace localworld {

void Fields::Befriend(Client& client, int32_t share) {
  auto& companions = Of(client).companions;
  int32_t master = client.character()->number();
  auto* own = FindIn(companions, master, &Companion::master);
  if (!own) own = &companions.emplace_back(Companion{.master = master});
  own->share = share;
}

std::optional<Vector3> Fields::Threat(Ground ground, const Client& client) {
  std::optional<Vector3> foe;
  float nearest = 10;
  auto look = [&](SeatNo fights, int32_t hp, Vector3 place) {
    float distance = Distance(place, client.character()->position);
    if (fights == client.seat && hp > 0 && distance < nearest) nearest = distance, foe = place;
  };
  for (auto& monster : fields[ground].monsters) look(monster.enemy, monster.hp, monster.position);
  for (auto& rival : fields[ground].walkers) look(rival.player, rival.character.hp(), rival.character.position);
  return foe;
}

void Fields::MoveCompanion(Ground ground, Companion& companion) {
  constexpr double stepTime = 0.5, rest = 1.5;
  constexpr float speed = 5, reach = 2.2f;
  constexpr Vector3 aside{-1.4f, 0, 0.8f};
  double now = frameClock.realTime;
  Client* master = server.Playing(companion.master);
  if (now < companion.nextStep || !master || !IsOn(*master, ground)) return;
  companion.nextStep = now + stepTime;
  Vector3 home = TerrainOf(ground).OutOfWalls(master->character()->position + aside);
  if (companion.hp <= 0) {
    if (now < companion.birth) return;
    companion.hp = companion.maxHp = master->character()->maxHp() / 2;
    companion.seat = NewSeat(), companion.position = home;
    return Tell(ground, MobPopEventPacket{{}, companion.seat, home});
  }
  auto foe = fields[ground].truce ? std::nullopt : Threat(ground, *master);
  auto* kind = gr().monsterData.Find(Companion::kind);
  auto& skills = gr().aiSkillSetData.Find(kind ? kind->ai_skill_set_id : "");
  auto* blow = skills.empty() ? nullptr : gr().skillData.Find(skills[0]->skill_id);
  if (foe && blow && now >= companion.nextAttack && Distance(*foe, companion.position) <= reach) {
    companion.nextStep = now + blow->invoke_time;
    companion.nextAttack = companion.nextStep + rest;
    return Invoke(ground, companion.seat, *blow, *foe, companion.position);
  }
  Vector3 goal = foe ? *foe + (companion.position - *foe).normalized() * (reach * 0.8f) : home;
  Step(ground, companion.seat, companion.position, goal, speed);
}

void Fields::StrikeWithCompanion(Client& client, const SummonAttackRequestPacket& hit) {
  auto* own = FindIn(Of(client).companions, hit.attackerSeatNumber, &Companion::seat);
  if (!own || own->hp <= 0 || own->master != client.character()->number()) return;
  Strength strength = StrengthOf(*client.account);
  LandBlow(
      client, strength,
      {.inHitSeatNumber = hit.out_defenderSeatNumber, .inHitAreaNo = hit.out_hitAraeNo, .res_owner_seat_no = own->seat},
      std::max(1, strength.attack() * own->share / 100));
}

void Fields::StrikeCompanion(Client& client, const SummonHitRequestPacket& hit) {
  constexpr double absence = 20;
  Field& field = Of(client);
  auto* own = FindIn(field.companions, hit.out_defenderSeatNumber, &Companion::seat);
  auto* monster = FindIn(field.monsters, hit.attackerSeatNumber, &Monster::seat);
  auto* rival = FindIn(field.walkers, hit.attackerSeatNumber, &Walker::seat);
  if (!own || own->hp <= 0 || (!monster && !rival)) return;
  own->hp -=
      Hit(client.character()->ground(),
          {.inHitSeatNumber = own->seat, .inHitAreaNo = hit.out_hitAraeNo, .res_owner_seat_no = hit.attackerSeatNumber},
          monster ? monster->strength() : rival->strength(), own->hp, own->maxHp);
  if (own->hp <= 0) own->birth = frameClock.realTime + absence;
}

}  // namespace localworld
