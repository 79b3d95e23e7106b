#include "core/Collections.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "data/tables/SkillData.h"
#include "localworld/Field.h"
#include "localworld/Neighbours.h"
#include "localworld/Terrain.h"
#include "net/NetManager.h"
#include "net/messages/BinaryCommand.h"

namespace localworld {

const Terrain& TerrainOf(Ground ground) {
  auto* field = gr().fieldData.Find(ground.field);
  return Terrain::Of(field ? field->landscape : "");
}

float BodyOf(const Monster& monster) {
  auto* element = gr().monsterData.Find(monster.kind->monster_no);
  return element ? element->damage_area[0].damage_radius : 0;
}

namespace {

constexpr double stepTime = 0.5;
constexpr float walkingSpeed = 2, farthestChase = 25;
constexpr int32_t firstWalkerSeat = 901;

Vector3 Between(Vector3 a, Vector3 b) {
  return {Random::Range(a.x, b.x), Random::Range(a.y, b.y), Random::Range(a.z, b.z)};
}

/// Which way to look, in degrees.
float Towards(Vector3 way) { return std::atan2(way.x, way.z) / degrees; }

/// Half of the time it stays where it is.
Vector3 Stroll(Vector3 from, Vector3 to, Vector3 position) {
  return Random::Range(0, 6) == 0 ? Between(from, to) : position;
}

bool Attacks(const MonsterElement& monster) {
  using Type = MonsterElement::ActionType;
  return monster.monsteraction_no == Type::ActiveFix || monster.monsteraction_no == Type::ActiveMove ||
         monster.monsteraction_no == Type::ActiveRouteMove;
}

bool IsTaken(Vector3 place, const Monster& own, const std::vector<Monster>& monsters) {
  constexpr float close = 1;
  return std::ranges::any_of(monsters, [&](const Monster& other) {
    bool isThere =
        std::min(Distance(other.goal, place), Distance(other.position, place)) < (BodyOf(own) + BodyOf(other)) * close;
    return &other != &own && other.hp > 0 && isThere;
  });
}

bool StandsInAnother(const Monster& own, const std::vector<Monster>& monsters) {
  return std::ranges::any_of(monsters, [&](const Monster& other) {
    return &other != &own && other.hp > 0 && Distance(other.position, own.position) < BodyOf(own) + BodyOf(other);
  });
}

/// The nearest free place around the target. Where there is none so close, it waits behind the others. Nobody hides the
/// target from its player.
Vector3 PlaceAround(Ground ground, Vector3 target, float distance, const Monster& own, const Field& field) {
  auto& monsters = field.monsters;
  constexpr float close = 1, widest = 0.7f;
  float view = gr().constData.quarterViewAngle().y + field.view;
  Vector3 toCamera = Quaternion::Euler({0, view, 0}) * Vector3{0, 0, -1};
  const Terrain& terrain = TerrainOf(ground);
  Vector3 open = terrain.OutOfWalls(target);
  auto isFree = [&](Vector3 place) {
    if (terrain.OutOfWalls(place) != place || !terrain.IsClear(open, place)) return false;
    return std::ranges::none_of(monsters, [&](const Monster& other) {
      Vector3 taken = other.enemy ? other.goal : other.position;  // or it is on its way there
      return &other != &own && other.hp > 0 && Distance(taken, place) < (BodyOf(own) + BodyOf(other)) * close;
    });
  };
  float width = 2 * close * BodyOf(own) + 0.1f;
  constexpr float farthest = 8;
  for (float end = distance + farthest; distance < end; distance += width) {
    std::optional<Vector3> best;
    auto places = std::floor(360 * degrees * distance / width);
    for (float i = 0; i < places; ++i) {
      Vector3 way = Quaternion::Euler({0, i * 360 / places, 0}) * Vector3{0, 0, 1};
      Vector3 place = target + way * distance;
      bool isNearer = !best || Distance(place, own.position) < Distance(*best, own.position);
      if (isNearer && Dot(way, toCamera) < widest && isFree(place)) best = place;
    }
    if (best) return *best;
  }
  return own.position;  // walls all around
}

/// At home and in lobbies one doesn't see who else is there.
bool AreSeen(Ground ground) {
  auto* field = gr().fieldData.Find(ground.field);
  return field && !field->isHomeOrLobby();
}

Walker Invite(const Neighbour& neighbour, SeatNo seat, Vector3 home) {
  Character who = CharacterOf(neighbour);
  who.position = home;
  return {.character = who, .seat = seat, .home = home, .goal = home};
}

}  // namespace

Walker& Fields::Join(Ground ground, const Neighbour& neighbour, int32_t team, Vector3 place) {
  Walker walker = Invite(neighbour, NewSeat(), place);
  walker.team = team;
  return At(ground).walkers.emplace_back(std::move(walker));
}

void Fields::Clear(Ground ground) {
  for (auto& monster : std::exchange(At(ground).monsters, {})) Tell(ground, ForceEnemyRemoveResponse{monster.seat});
}

Walker* Fields::Find(Ground ground, int32_t number) {
  return FindIn(At(ground).walkers, number, [](auto& walker) { return walker.character.number(); });
}

void Fields::Dismiss(Ground ground, SeatNo seat) {
  std::erase_if(At(ground).walkers, [=](auto& walker) { return walker.seat == seat; });
  Tell(ground, MobfieldOutResponse{seat});
}

Fields::Fields(GameServer& server) : server(server), living(Loop::poll.Listen([this] { Update(); })) {}

Client* Fields::BySeat(SeatNo seat) {
  return FindWhere(server.clients, [=](auto& client) { return client->seat == seat && client->character(); });
}

void Fields::Update() {
  std::set<Ground> played;
  for (auto& client : server.clients) {
    if (!client->seat || !client->character()) continue;
    played.insert(client->character()->ground());
    GiveSign(*client);
    LiftUp(*client);
    Rest(*client);
    auto trick = tricks.find(client->seat);
    if (trick != tricks.end() && trick->second.end < frameClock.realTime) End(*client);
  }
  Ache();
  for (Ground ground : played) {
    Field& field = At(ground);
    for (Monster& monster : field.monsters) MoveMonster(ground, monster);
    for (Walker& walker : field.walkers) MoveWalker(ground, walker);
    for (Companion& companion : field.companions) MoveCompanion(ground, companion);
    std::erase_if(field.drops, [](const Drop& drop) { return drop.end < frameClock.realTime; });
  }
}

void Fields::GiveSign(Client& client) {
  constexpr double interval = 1;
  auto& [next, place] = signs[client.seat];
  if (frameClock.realTime < next) return;
  next = frameClock.realTime + interval;
  Vector3 now = client.character()->position;
  bool stands = std::exchange(place, now) == now;
  if (stands && AreSeen(client.character()->ground()))
    TellOthers(client, MovePosShortResponsePacket{{}, client.seat, now});
}

Field& Fields::At(Ground ground) {
  auto [place, isNew] = fields.try_emplace(ground);
  if (isNew) Populate(ground, place->second);
  return place->second;
}

void Fields::Summon(Ground ground, int32_t group, SeatNo enemy) {
  auto& monsters = fields[ground].monsters;
  for (auto* kind : gr().fieldMonsterData.GetMobsInField(ground.field)) {
    if (kind->popGroupNo != group) continue;
    for (int32_t i = 0; i < kind->spawnCount; ++i) {
      Monster& monster = monsters.emplace_back(Monster{.kind = kind});
      Revive(ground, monster);
      monster.enemy = enemy;
    }
  }
}

void Fields::Populate(Ground ground, Field& field) {
  Summon(ground, 0);
  auto* element = gr().fieldData.Find(ground.field);
  if (!element || ground.room || element->isHomeOrLobby() || NetManager::CheckPvPField(element)) return;
  SeatNo seat = firstWalkerSeat;
  Vector3 entrance = Place::Entrance(ground.field).position;
  const Vector3 homes[] = {{9, 0, -1}, {-9, 0, 1}, {13, 0, 8}, {-13, 0, 9}};  // nobody stands before the camera
  size_t next = 0;
  for (const Neighbour& neighbour : Neighbours()) {
    if (neighbour.there() && next < std::size(homes)) {
      field.walkers.push_back(Invite(neighbour, seat++, entrance + homes[next++]));
    }
  }
}

void Fields::Revive(Ground ground, Monster& monster) {
  auto* status = gr().fieldMonsterStatusData.Find(monster.kind->mobstatus_no);
  monster.level = status ? status->lv : 1;
  monster.hp = monster.maxHp();
  monster.seat = NewSeat();
  monster.enemy = {};
  constexpr int tries = 8;  // for a place of its own
  for (int i = 0; i < tries; ++i) {
    monster.position = TerrainOf(ground).InTheOpen(Between(monster.kind->respawn_begin, monster.kind->respawn_end));
    if (!IsTaken(monster.position, monster, fields[ground].monsters)) break;
  }
  monster.goal = monster.position;
  Tell(ground, MobPopEventPacket{{}, monster.seat, monster.position});
}

void Fields::Calm(Ground ground) {
  if (ground.room || std::ranges::any_of(server.clients, [=](auto& client) { return IsOn(*client, ground); })) return;
  for (Monster& monster : At(ground).monsters) {
    monster.enemy = {};
    monster.position = monster.goal =
        TerrainOf(ground).InTheOpen(Between(monster.kind->respawn_begin, monster.kind->respawn_end));
  }
}

void Fields::MoveMonster(Ground ground, Monster& monster) {
  double now = frameClock.realTime;
  if (now < monster.nextStep) return;
  monster.nextStep = now + stepTime;
  if (monster.hp <= 0) {
    if (now < monster.birth || monster.kind->popGroupNo) return;
    Revive(ground, monster);
  }
  if (IsHeld(monster.seat)) return;
  auto* element = gr().monsterData.Find(monster.kind->monster_no);
  if (!element || (monster.isShy && Flee(ground, monster, element->status_mspd))) return;
  constexpr float watch = 8;
  if (!monster.enemy && Attacks(*element)) {
    if (Client* near = Nearest(ground, monster.position, watch)) monster.enemy = near->seat;
  }
  Client* enemy = BySeat(monster.enemy);
  bool fights = enemy && !fields[ground].truce && IsSeen(*enemy, ground) && enemy->character()->hp() > 0 &&
                Distance(enemy->character()->position, monster.position) < farthestChase;
  if (fights) return AttackPlayer(ground, monster, *enemy);
  monster.enemy = {};
  Vector3 goal = Stroll(monster.kind->respawn_begin, monster.kind->respawn_end, monster.goal);
  if (!IsTaken(goal, monster, fields[ground].monsters)) monster.goal = goal;
  Step(ground, monster.seat, monster.position, monster.goal, element->status_mspd / 2);
}

bool Fields::Flee(Ground ground, Monster& monster, float speed) {
  constexpr float sight = 9;
  Client* pursuer = Nearest(ground, monster.position, sight);
  if (!pursuer) return false;
  Vector3 way = monster.position - pursuer->character()->position;
  Vector3 from = monster.kind->respawn_begin, to = monster.kind->respawn_end;
  monster.goal = monster.position + way.normalized() * sight;
  monster.goal = {std::clamp(monster.goal.x, from.x, to.x), 0, std::clamp(monster.goal.z, from.z, to.z)};
  Step(ground, monster.seat, monster.position, monster.goal, speed);
  return true;
}

Client* Fields::Nearest(Ground ground, Vector3 from, float within) {
  Client* nearest = nullptr;
  for (auto& client : server.clients) {
    if (!IsSeen(*client, ground)) continue;
    float distance = Distance(client->character()->position, from);
    if (distance < within) nearest = client.get(), within = distance;
  }
  return nearest;
}

void Fields::StepAside(Client& client) {
  constexpr float elbow = 0.8f, room = 1.2f;
  Ground here = client.character()->ground();
  if (!AreSeen(here)) return;
  Vector3& own = client.character()->position;
  auto isTaken = [&](Vector3 place) {
    return std::ranges::any_of(server.clients, [&](auto& other) {
      return other.get() != &client && IsOn(*other, here) && Distance(other->character()->position, place) < elbow;
    });
  };
  const Terrain& terrain = TerrainOf(here);
  for (float turn = 0; isTaken(own) && turn < 360; turn += 60) {
    Vector3 beside = own + Quaternion::Euler({0, turn, 0}) * Vector3{room, 0, 0};
    if (!isTaken(beside) && terrain.OutOfWalls(beside) == beside) own = beside;
  }
}

void Fields::AttackPlayer(Ground ground, Monster& monster, Client& enemy) {
  auto& element = *gr().monsterData.Find(monster.kind->monster_no);
  Vector3 target = enemy.character()->position;
  float distance = Distance(target, monster.position), reach = BodyOf(monster) + 1.5f;
  double now = frameClock.realTime;
  Surround(ground, monster);
  double& nextBlow = fields[ground].nextBlow;
  bool strikes = distance <= reach && now >= monster.nextAttack && now >= nextBlow &&
                 TerrainOf(ground).Reaches(monster.position, target);
  if (!strikes || StandsInAnother(monster, fields[ground].monsters)) {
    monster.goal = PlaceAround(ground, target, reach - 0.5f, monster, fields[ground]);
    constexpr float shortest = 0.3f;
    bool hasArrived = Distance(monster.goal, monster.position) <= shortest;
    bool isTooFar = strikes && Distance(monster.goal, target) > reach;  // it would lose its turn
    if (!hasArrived && !isTooFar) {
      return Step(ground, monster.seat, monster.position, monster.goal, element.status_mspd);
    }
    // It keeps an eye on its enemy.
    if (!strikes) return Tell(ground, MoveDirResponsePacket{{}, monster.seat, Towards(target - monster.position)});
  }
  auto& skills = gr().aiSkillSetData.Find(element.ai_skill_set_id);
  auto* skill = skills.empty() ? nullptr : gr().skillData.Find(OneOf(skills)->skill_id);
  if (!skill) return;
  float ease = 1.7f - 0.05f * static_cast<float>(enemy.character()->info.inLv);
  nextBlow = now + std::max(ease, 0.7f);  // so that each blow can be seen coming, by newcomers above all
  monster.nextStep = now + skill->invoke_time;
  monster.nextAttack = monster.nextStep + Random::Range(1.f, 3.f);
  Invoke(ground, monster.seat, *skill, target, monster.position);
  monster.position = TerrainOf(ground).Carried(monster.position, CarriedBy(*skill, target - monster.position));
}

void Fields::Push(Ground ground, SeatNo seat, Vector3& place, Vector3 from, float distance) {
  Vector3 way = place - from;
  way.y = 0;
  place = TerrainOf(ground).Carried(place, way.normalized() * distance);
  Tell(ground, CommandBinaryPacket{{Command_knockback_pos{place}}, seat});
}

void Fields::MoveWalker(Ground ground, Walker& walker) {
  if (frameClock.realTime < walker.nextStep) return;
  walker.nextStep = frameClock.realTime + stepTime;
  if (IsHeld(walker.seat)) return;
  if (walker.team && AttackFoe(ground, walker)) return;
  constexpr Vector3 around{3, 0, 3};
  walker.goal = Stroll(walker.home - around, walker.home + around, walker.goal);
  Step(ground, walker.seat, walker.character.position, walker.goal, walkingSpeed);
}

void Fields::Step(Ground ground, SeatNo seat, Vector3& position, Vector3 goal, float speed) {
  float step = speed * static_cast<float>(stepTime) * (IsSlowed(seat) ? 0.4f : 1);
  if (Distance(position, goal) < 0.01f) {
    if (Random::Range(0, 4) == 0) Tell(ground, MovePosShortResponsePacket{{}, seat, position});
    return;
  }
  const Terrain& terrain = TerrainOf(ground);
  Vector3 way = terrain.Towards(position, goal) - position;
  position = terrain.OutOfWalls(position + way * std::min(1.f, step / std::max(way.length(), 0.01f)));
  Tell(ground, MoveLightResponsePacket{{}, seat, position, Towards(way)});
}

}  // namespace localworld
