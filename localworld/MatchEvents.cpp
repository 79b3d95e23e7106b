#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "data/tables/MotionData.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "data/tables/PvPvEBattleRoyalMessageData.h"
#include "localworld/Items.h"
#include "localworld/Match.h"
#include "net/messages/BinaryCommand.h"

namespace localworld {
namespace {

using Kind = PvPvEBattleRoyalInGameEventElement::AnnounceType;

constexpr double firstEvent = 45, eventInterval = 100, eventTime = 60, bossTime = 330, longestAbsence = 15;
constexpr float bossArea = 12;
constexpr int32_t magicBoxes = 43;

}  // namespace

void Match::UpdateEvent() {
  if (isAlone()) return;
  double passed = now() - start;
  ChangeEvent(passed);
  StrengthenAreas(passed);
  if (passed >= bossTime && !boss) CallBoss();
  WatchBoss();
}

/// One after the other, each for a while.
void Match::ChangeEvent(double passed) {
  auto events = gr().pvPvEBattleRoyalInGameEventData.values();
  double sinceFirst = passed - firstEvent;
  auto turn = static_cast<size_t>(std::max(sinceFirst, 0.) / eventInterval);
  bool runs = sinceFirst >= 0 && turn < events.size() && std::fmod(sinceFirst, eventInterval) < eventTime;
  int32_t next = runs ? events[turn]->id : 0;
  if (std::exchange(scheduled, next) == next) return;
  EndEvent();
  if (next) Begin(*events[turn]);
}

void Match::Begin(const PvPvEBattleRoyalInGameEventElement& next) {
  event = &next;
  Announce(false);
  switch (next.announceType) {
    case Kind::MagicBox:
      AddObject(magicBoxes, {}, 8, 30);
      magicBox = objects.back().object_id;
      return Tell(objects.back());
    case Kind::Scarab:
    case Kind::Guardian:
      fields.Summon(ground(), static_cast<int32_t>(next.announceType));  // each in a group of its own
      for (Monster& monster : field().monsters) {
        if (!monster.kind->popGroupNo || monster.hp <= 0) continue;
        monster.isShy = next.announceType == Kind::Scarab;
        Show(monster);
      }
      return;
    case Kind::Berserk:
      return Enrage(1.5f);
    case Kind::DamageUp:
      field().blows = 2;
      return;
    case Kind::None:
      return;
  }
}

/// It is won, or its time is up. What nobody has found or beaten goes.
void Match::EndEvent() {
  if (!event) return;
  Announce(true);
  event = nullptr;
  field().blows = 1;
  if (field().rage > 1) Enrage(1);
  for (Monster& monster : field().monsters) {
    if (monster.kind->popGroupNo && monster.hp > 0) monster.hp = 0, Send(ForceEnemyRemoveResponse{monster.seat});
  }
  Object* box = FindObject(std::exchange(magicBox, 0));
  if (!box || box->object_status != PvPvEBattleRoyalObjectStatus_Waiting) return;
  box->object_status = PvPvEBattleRoyalObjectStatus_Disabled;
  Tell(*box);
}

void Match::Announce(bool isOver) const {
  Send(PvPvEBattleRoyalDungeonLogEventPacket{
      .event_type = PvPvEBattleRoyalDungeonLogEventType::InGameEvent, .value1 = event->id, .is_finish = isOver});
}

void Match::Enrage(float rage) {
  field().rage = rage;
  for (const Monster& monster : field().monsters) {
    CommandBinaryPacket mood{.session_no = monster.seat};
    mood.commands = {Command_setRageMode{rage > 1}};
    if (monster.hp > 0) Send(mood);
  }
}

void Match::Show(const Monster& monster) const {
  Send(ForceShowSessionResponse{{.ignore_range = true, .force_prefer = true}, monster.seat, monster.position});
}

/// Some areas change the strength of who stands in them.
void Match::StrengthenAreas(double passed) {
  PvPvEBattleRoyalAreaInfoEventPacket areas{GAMEAPIRESULT_OK, {}};
  for (auto* area : gr().pvPvEBattleRoyalFieldAreaData.Find(plan.field)) {
    if (passed < area->areaStartTimeSec || passed >= area->areaEndTimeSec) continue;
    areas.area_buff_no_array.push_back(area->areaBuffNo);
    Vector3 place = who().position;
    bool isInside = place.x >= area->minPointX && place.x <= area->maxPointX && place.z >= area->minPointZ &&
                    place.z <= area->maxPointZ;
    if (isInside) Strengthen(account, area->buffScript, 1, "area ");
  }
  if (std::exchange(strongAreas, areas.area_buff_no_array) != areas.area_buff_no_array) Send(areas);
}

/// The strongest monster guards its place to the end.
void Match::CallBoss() {
  auto& monsters = field().monsters;
  auto strongest =
      std::ranges::max_element(monsters, {}, [](const Monster& monster) { return monster.hp > 0 ? monster.level : 0; });
  if (strongest == monsters.end() || strongest->hp <= 0) return;
  boss = PvPvEBattleRoyalEndBossInfo{.boss_session_no = strongest->seat,
                                     .pos_x = strongest->position.x,
                                     .pos_z = strongest->position.z,
                                     .area_size = bossArea};
  field().prize = strongest->seat;
  auto& walkers = field().walkers;
  for (size_t i = 0; i < walkers.size(); i += 2) walkers[i].home = strongest->position;  // some come for it
  Send(Bosses());
  Show(*strongest);
}

int32_t Match::TeamOf(SeatNo seat) const {
  auto* walker = FindIn(field().walkers, seat, &Walker::seat);
  return walker ? walker->team : Fields::playerTeam;
}

void Match::OnHit(const HitSkillResponsePacket& hit) {
  if (!boss || hit.inHitSeatNumber != boss->boss_session_no) return;
  harm[TeamOf(hit.res_owner_seat_no)] += hit.inDamage;
  boss->is_fighting = true;
}

/// Who fights it and leaves has to come back soon, or its blows count no more.
void Match::WatchBoss() {
  constexpr double interval = 0.5;
  if (!boss || boss->is_finished || now() < nextWatch) return;
  nextWatch = now() + interval;
  PvPvEBattleRoyalEndBossInfoEventPacket news;
  Watch(who(), news);
  for (auto& walker : field().walkers) Watch(walker.character, news);

  std::vector<std::pair<int32_t, int32_t>> teams;
  for (auto [team, points] : harm) teams.emplace_back(-points, team);
  std::ranges::sort(teams);
  auto before = std::exchange(boss->damage_ranking, {});
  for (size_t i = 0; i < std::min(teams.size(), before.size()); ++i) boss->damage_ranking[i] = teams[i].second;
  if (boss->damage_ranking != before) news.end_boss_info_list = {*boss};
  if (!news.end_boss_info_list.empty() || !news.player_info_list.empty()) Send(news);
}

void Match::Watch(const Character& hunter, PvPvEBattleRoyalEndBossInfoEventPacket& news) {
  Vector3 place = hunter.position;
  bool isOutside = std::hypot(place.x - boss->pos_x, place.z - boss->pos_z) > boss->area_size;
  auto known = hunters.find(hunter.number());
  if (known == hunters.end()) {
    if (isOutside) return;
    known = hunters.try_emplace(hunter.number()).first;
    known->second = {boss->boss_session_no, hunter.number(), false, true, 0, true};
  }
  auto& info = known->second;
  bool isOwn = hunter.number() == who().number(),
       hasMoved = std::exchange(info.is_outside_area, isOutside) != isOutside;
  if (hasMoved && isOwn) comeBack = now() + longestAbsence;
  info.outside_area_allowed_time = static_cast<int32_t>(std::max(comeBack - now(), 0.) * 1000);
  bool isLate = isOwn && isOutside && now() >= comeBack && !std::exchange(info.lost_permission, true);
  if (isLate) {
    auto* monster = FindIn(field().monsters, boss->boss_session_no, &Monster::seat);
    if (monster) monster->spurned = hunter.number();
  }
  if (hasMoved || isLate) news.player_info_list.push_back(info);
}

void Match::FinishBoss(const Monster& monster) {
  if (!boss || monster.seat != boss->boss_session_no || boss->is_finished) return;
  boss->is_finished = true;
  Send(Bosses());
}

PvPvEBattleRoyalEndBossInfoEventPacket Match::Bosses() const {
  PvPvEBattleRoyalEndBossInfoEventPacket answer{.is_send_all = true};
  if (boss) answer.end_boss_info_list = {*boss};
  for (auto& [number, hunter] : hunters) answer.player_info_list.push_back(hunter);
  return answer;
}

}  // namespace localworld
