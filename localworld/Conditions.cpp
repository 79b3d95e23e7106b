#include "data/tables/GlobalResources.h"
#include "data/tables/SkillData.h"
#include "localworld/Field.h"
#include "localworld/Strength.h"

namespace localworld {
namespace {

constexpr double painInterval = 1;

/// What a skill can leave besides the wound, whatever its level.
struct Aftermath {
  ConditionInfo condition;
  int32_t oneOf = 1;  ///< so many blows
};
const Aftermath* AftermathOf(const SkillElement& skill) {
  static const std::map<std::string, Aftermath> left{
      {"STAFF_SKILL1", {{.burn_restTime = 6}}},   {"STAFF_SKILL2", {{.freeze_restTime = 3}}},
      {"BOW_SKILL1", {{.paralyze_restTime = 6}}}, {"BOW_SKILL2", {{.poison_restTime = 8}}},
      {"AXE_SKILL4", {{.stun_restTime = 3}}},     {"SLUG", {{.poison_restTime = 8}, 4}},
      {"BOAR", {{.stun_restTime = 1.5f}, 4}},     {"MOTH", {{.freeze_restTime = 2}, 4}}};
  auto found = left.find(skill.skill_id.substr(0, skill.skill_id.rfind('_')));
  return found == left.end() ? nullptr : &found->second;
}

bool Holds(const ConditionInfo& condition) { return condition.stun_restTime > 0 || condition.freeze_restTime > 0; }

}  // namespace

void Fields::Afflict(Ground ground, SeatNo victim, SeatNo by, int32_t skillNo, int32_t damage) {
  auto* skill = gr().skillData.Find(skillNo);
  auto* left = skill ? AftermathOf(*skill) : nullptr;
  if (!left || Random::Range(0, left->oneOf)) return;
  const ConditionInfo& with = left->condition;
  float seconds = std::max(
      {with.stun_restTime, with.freeze_restTime, with.paralyze_restTime, with.poison_restTime, with.burn_restTime});
  bool hurts = with.poison_restTime > 0 || with.burn_restTime > 0;
  double now = frameClock.realTime;
  if (BySeat(victim) && Holds(with)) {
    constexpr double freedom = 8;
    double& next = steady[victim];
    if (now < next) return;
    next = now + seconds + freedom;
  }
  afflictions[victim] = {with, by, hurts ? std::max(damage / 5, 1) : 0, now + seconds, now + painInterval};
  Tell(ground, CharConditionPacket{victim, with});
}

void Fields::Burn(Ground ground, SeatNo victim, SeatNo by, int32_t damage, int32_t spread) {
  constexpr int32_t seconds = 3;
  if (spread) {
    std::vector<std::pair<SeatNo, Vector3>> foes;
    for (auto& monster : fields[ground].monsters) {
      if (monster.hp > 0) foes.emplace_back(monster.seat, monster.position);
    }
    for (auto& walker : fields[ground].walkers) {
      if (walker.team > playerTeam && walker.character.hp() > 0)
        foes.emplace_back(walker.seat, walker.character.position);
    }
    auto first = std::ranges::find(foes, victim, &std::pair<SeatNo, Vector3>::first);
    for (auto& [seat, place] : foes) {
      bool catches =
          seat != victim && first != foes.end() && Distance(place, first->second) < static_cast<float>(spread);
      if (catches) Burn(ground, seat, by, damage);
    }
  }
  if (afflictions.contains(victim)) return;
  ConditionInfo burning{.burn_restTime = seconds};
  double now = frameClock.realTime;
  afflictions[victim] = {burning, by, damage / seconds, now + seconds + painInterval / 2, now + painInterval};
  Tell(ground, CharConditionPacket{victim, burning});
}

void Fields::Ache() {
  double now = frameClock.realTime;
  std::erase_if(afflictions, [=](auto& entry) { return entry.second.end < now; });
  for (auto [victim, affliction] : std::map(afflictions)) {  // who dies of it is no longer there
    if (!affliction.pain || affliction.nextPain > now) continue;
    afflictions[victim].nextPain += painInterval;
    Client *sufferer = BySeat(victim), *cause = BySeat(affliction.by);
    if (sufferer && !Of(*sufferer).truce) Wound(*sufferer, affliction.pain);
    if (!sufferer && cause) {
      LandBlow(*cause, StrengthOf(*cause->account), {.inHitSeatNumber = victim, .res_owner_seat_no = cause->seat},
               affliction.pain);
    }
  }
}

bool Fields::IsHeld(SeatNo seat) const {
  auto found = afflictions.find(seat);
  return found != afflictions.end() && Holds(found->second.condition);
}

bool Fields::IsSlowed(SeatNo seat) const {
  auto found = afflictions.find(seat);
  return found != afflictions.end() && found->second.condition.paralyze_restTime > 0;
}

}  // namespace localworld
