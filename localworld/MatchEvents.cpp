#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "data/tables/MotionData.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "data/tables/PvPvEBattleRoyalMessageData.h"
#include "localworld/Items.h"
#include "localworld/Match.h"

namespace localworld {
namespace {

constexpr double firstEvent = 45, eventInterval = 100, eventTime = 60, bossTime = 330;
constexpr float bossArea = 12;

}  // namespace

void Match::Happen() {
  if (mode.isSoloDungeon) return;
  double passed = now() - start;
  AnnounceEvent(passed);
  StrengthenAreas(passed);
  if (passed >= bossTime && !boss) CallBoss();
}

/// One after the other, each for a while.
void Match::AnnounceEvent(double passed) {
  auto events = gr().pvPvEBattleRoyalInGameEventData.values();
  double sinceFirst = passed - firstEvent;
  auto turn = static_cast<size_t>(std::max(sinceFirst, 0.) / eventInterval);
  bool runs = sinceFirst >= 0 && turn < events.size() && std::fmod(sinceFirst, eventInterval) < eventTime;
  int32_t next = runs ? events[turn]->id : 0;
  if (next == event) return;
  using Type = PvPvEBattleRoyalDungeonLogEventType;
  if (event)
    Send(PvPvEBattleRoyalDungeonLogEventPacket{.event_type = Type::InGameEvent, .value1 = event, .is_finish = true});
  event = next;
  if (event) Send(PvPvEBattleRoyalDungeonLogEventPacket{.event_type = Type::InGameEvent, .value1 = event});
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
  Send(Bosses());
  Send(ForceShowSessionResponse{{.ignore_range = true, .force_prefer = true}, strongest->seat, strongest->position});
}

void Match::FinishBoss(const Monster& monster) {
  if (!boss || monster.seat != boss->boss_session_no || boss->is_finished) return;
  boss->is_finished = true;
  Send(Bosses());
}

PvPvEBattleRoyalEndBossInfoEventPacket Match::Bosses() const {
  PvPvEBattleRoyalEndBossInfoEventPacket answer{.is_send_all = true};
  if (boss) answer.end_boss_info_list = {*boss};
  return answer;
}

}  // namespace localworld
