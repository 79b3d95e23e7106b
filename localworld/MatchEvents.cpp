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

constexpr double firstEvent = 45, eventInterval = 100, eventTime = 60, bossTime = 330;
constexpr int32_t magicBoxes = 43;

}  // namespace

void Match::UpdateEvent() {
  if (isAlone()) return;
  double passed = now() - start;
  if (who().gifts.might && now() >= who().gifts.might) TakeMight(0);
  ChangeEvent(passed);
  StrengthenAreas(passed);
  if (passed >= bossTime && !hunt.hasBegun()) {
    if (const Monster* boss = hunt.Begin(field())) Send(Bosses()), Show(*boss);
  }
  if (auto news = hunt.Watch(field(), who())) Send(std::move(*news));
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

/// For a while one blow of whoever has beaten it fells every lesser monster.
void Match::TakeMight(double seconds) {
  character().gifts.might = seconds > 0 ? now() + seconds : 0;
  CommandBinaryPacket might{.session_no = client()->seat};
  might.commands = {Command_setOneHitKill{static_cast<int32_t>(seconds)}};
  Send(might);
}

void Match::WinEvent() {
  constexpr double mightTime = 20;
  if (event && event->announceType == Kind::Guardian) TakeMight(mightTime);
  EndEvent();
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

}  // namespace localworld
