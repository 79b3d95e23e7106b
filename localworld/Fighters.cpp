#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "data/tables/MotionData.h"
#include "data/tables/SkillData.h"
#include "data/tables/SkillItemData.h"
#include "items/ItemUtil.h"
#include "localworld/Field.h"

namespace localworld {
namespace {

constexpr float sight = 14, reach = 2, speed = 4;

/// The blow that everybody with such a weapon knows.
const SkillElement* BlowOf(const Character& who) {
  auto* weapon = ItemUtil::GetWeaponCategoryElement_Item(who.look.inRightweapon_no);
  auto* learnt = weapon ? gr().skillItemData.Find(weapon->defaultSkillItemNo) : nullptr;
  return learnt ? gr().skillData.Find(learnt->charge0_normal_skill_id) : nullptr;
}

/// One at a time fights a newcomer; later there are more.
bool HasEnoughFoes(const Field& field, const Walker& walker, const Client& player) {
  auto others = std::ranges::count_if(
      field.walkers, [&](const Walker& other) { return &other != &walker && other.player == player.seat; });
  return others > player.character()->info.inLv / 10;
}

}  // namespace

bool Fields::Attack(Ground ground, Walker& walker, Vector3 target, float reach) {
  Character& who = walker.character;
  if (Distance(target, who.position) > reach) {
    auto side = static_cast<float>(walker.seat % 3 - 1) * 40;  // nobody stands in a friend
    Vector3 away = Quaternion::Euler({0, side, 0}) * (who.position - target).normalized();
    Step(ground, walker.seat, who.position, target + away * (reach * 0.8f), speed);
    return false;
  }
  auto* blow = BlowOf(who);
  if (!blow || frameClock.realTime < walker.nextAttack) return false;
  walker.nextAttack = frameClock.realTime + Random::Range(1.5f, 3.f);
  InvokeSkillResponsePacket message;
  static_cast<InvokedSkill&>(message) = {walker.seat, blow->skill_no, target, who.position};
  Tell(ground, message);
  return true;
}

/// The last blow is left to the player.
bool Fields::Hunt(Ground ground, Walker& walker) {
  auto& monsters = fields[ground].monsters;
  auto prey = std::ranges::find(monsters, fields[ground].prize, &Monster::seat);
  bool isNear = prey != monsters.end() && prey->hp > 0 && Distance(prey->position, walker.character.position) < sight;
  if (!isNear) return false;
  auto* element = gr().monsterData.Find(prey->kind->monster_no);
  float body = element ? element->damage_area[0].damage_radius : 0;
  if (!Attack(ground, walker, prey->position, reach + body)) return true;
  HitSkillResponsePacket hit{.inHitSeatNumber = prey->seat, .res_owner_seat_no = walker.seat, .hit_attribute_type = 1};
  int32_t strength = std::min(walker.strength(), prey->hp / 2);
  if (strength > 0) prey->hp -= Hit(ground, hit, strength, prey->hp, prey->maxHp());
  return true;
}

bool Fields::Fight(Ground ground, Walker& walker) {
  Field& field = fields[ground];
  Character& who = walker.character;
  walker.player = {};
  bool lies = who.hp() <= 0;
  if (lies && walker.team != playerTeam) return true;  // clients forget whom they hear nothing of
  if (lies || field.truce) return Step(ground, walker.seat, who.position, who.position, speed), true;
  if (field.prize && Hunt(ground, walker)) return true;
  Walker* rival = nullptr;
  Vector3 target;
  float nearest = sight;
  auto look = [&](const Character& other, Walker* asWalker, SeatNo player = {}) {
    float distance = Distance(other.position, who.position);
    if (other.hp() <= 0 || distance >= nearest) return;
    nearest = distance, target = other.position, rival = asWalker, walker.player = player;
  };
  for (auto& client : server.clients) {
    if (walker.team == playerTeam || !IsSeen(*client, ground) || HasEnoughFoes(field, walker, *client)) continue;
    look(*client->character(), nullptr, client->seat);
  }
  for (Walker& other : field.walkers) {
    if (other.team && other.team != walker.team) look(other.character, &other);
  }
  if (nearest == sight) return false;
  if (!Attack(ground, walker, target, reach)) return true;
  if (!rival) return true;  // players say themselves what has hit them
  Character& struck = rival->character;
  HitSkillResponsePacket hit{.inHitSeatNumber = rival->seat, .res_owner_seat_no = walker.seat, .hit_attribute_type = 1};
  struck.wounds += Hit(ground, hit, walker.strength(), struck.hp(), struck.maxHp());
  if (struck.hp() <= 0) onDefeat(ground, walker.seat, *rival);
  return true;
}

}  // namespace localworld
