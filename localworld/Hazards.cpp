#include "data/tables/AttackCollisionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "data/tables/SkillData.h"
#include "localworld/Field.h"

// Skills that last: thorns of a field, and storms around monsters.

namespace localworld {

/// The data gives some fields a skill of their own, such as "TRAP_10201".
void Fields::ShowTraps(Client& client) {
  auto* trap = gr().skillData.Find(fmt::format("TRAP_{}", client.character()->info.inFieldNo));
  if (!trap) return;
  Field& field = Of(client);
  if (!field.traps) field.traps = NewSeat();
  client.Send(TrapInfoResponsePacket{
      {{.trap_uid = 1,
        .owner_teamType = TeamType::Mob,
        .owner_seatId = field.traps,
        .position = gr().attackCollisionGroupData.Find(trap->hit_group_no[0]).at(0)->getPosition(),
        .invokeStartTime = static_cast<float>(frameClock.realTime),
        .skill_id = trap->skill_no}}});
}

/// Beside its blows the data may give a kind of monster one more skill, such as "GOLEM_STORM".
static const SkillElement* StormSkill(const Monster& monster) {
  auto* kind = gr().monsterData.Find(monster.kind->monster_no);
  return kind ? gr().skillData.Find(kind->ai_skill_set_id + "_STORM") : nullptr;
}

void Fields::Surround(Ground ground, Monster& monster) {
  constexpr double pause = 12;
  double now = frameClock.realTime;
  auto* skill = now < monster.nextStorm ? nullptr : StormSkill(monster);
  if (!skill) return;
  monster.storm = now + skill->cool_time;
  monster.nextStorm = monster.storm + pause;
  Tell(ground, LongTimeSkillInfoPacket{monster.seat});  // the last one is over
  Tell(ground, StormOf(monster));
}

LongTimeSkillInfoPacket Fields::StormOf(const Monster& monster) {
  auto* skill = StormSkill(monster);
  return {monster.seat, {{skill ? skill->skill_no : 0, static_cast<float>(monster.storm), monster.position}}};
}

}  // namespace localworld
