#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "localworld/Clock.h"
#include "localworld/Match.h"
#include "localworld/Progress.h"

namespace localworld {

constexpr double timeToPick = 25, timeToRejoice = 6;
constexpr size_t cards = 3;

PvPvEBattleRoyalWaveInfoResponsePacket Tower::Wave() const {
  return {.wave_no = wave,
          .wave_start_time = At(began),
          .wave_cleared = offer.has_value(),
          .pop_mob_count = popped,
          .alive_mob_count = Alive()};
}

int32_t Tower::Alive() const {
  return static_cast<int32_t>(
      std::ranges::count_if(field().monsters, [](const Monster& monster) { return monster.hp > 0; }));
}

void Tower::OnEnter() {
  Match::OnEnter();
  Rest();
}

void Tower::Rest() {
  OfferArcana(cards);
  Pause(timeToPick);
}

void Tower::OnPicked() {
  if (restart) restart = now();
}

void Tower::Update() {
  if (isFinished) return;
  if (offer && now() >= *offer) {
    offer.reset();
    auto& kinds = gr().fieldMonsterData.GetMobsInField(plan.field);
    std::ranges::count(kinds, wave + 1, &FieldMonsterElement::popGroupNo) ? Rest() : Escape();
  }
  if (!restart || now() < *restart) return;
  Resume();
  if (isStarted) Next();
}

void Tower::Next() {
  fields.Summon(ground(), ++wave, client() ? client()->seat : SeatNo());
  began = now();
  popped = Alive();
  Send(Wave());
}

void Tower::OnKill(const Monster& monster) {
  Match::OnKill(monster);
  if (Alive() == 0) {
    offer = now() + timeToRejoice;
    if (Client* there = client())
      Count(*there, AchieveType::PvPvEBattleRoyalTowerWaveClear, WaveOfTower(mode.id, wave));
  }
  Send(Wave());
}

std::unique_ptr<Room> MakeMatch(GameServer& server, Account& account, int32_t id) {
  auto* mode = gr().pvPvEBattleRoyalData.Find(id);
  auto& floors = gr().pvPvEBattleRoyalFieldData.FindAll(id);
  if (!mode || floors.empty()) return nullptr;
  if (mode->type == PvPvEBattleRoyalElement::Type::Solo_Weapon) {
    return std::make_unique<Tower>(server, account, *mode, *floors[0]);
  }
  return std::make_unique<Match>(server, account, *mode, *floors[0]);
}

}  // namespace localworld
