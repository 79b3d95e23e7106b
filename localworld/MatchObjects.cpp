#include "core/Collections.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "localworld/Clock.h"
#include "localworld/Dungeons.h"
#include "localworld/Match.h"
#include "localworld/Parties.h"
#include "localworld/Progress.h"
#include "localworld/Strength.h"
#include "localworld/Terrain.h"
#include "net/messages/BinaryCommand.h"

namespace localworld {

using Element = PvPvEBattleRoyalObjectElement;
using Kind = Element::ObjectType;
using Log = PvPvEBattleRoyalDungeonLogEventType;

Vector3 Somewhere(Vector3 center, float nearest, float farthest) {
  float angle = Random::Range(0.f, 360.f) * degrees;
  return center + Vector3{std::sin(angle), 0, std::cos(angle)} * Random::Range(nearest, farthest);
}

const Element* Match::ElementOf(const Object& object) {
  return gr().pvPvEBattleRoyalObjectData.Find(object.object_master_id, 0);
}

bool Match::IsClosedChest(const Object& object) {
  auto* element = ElementOf(object);
  return element && element->isTreasureBox() && object.object_status == PvPvEBattleRoyalObjectStatus_Waiting;
}

// --- what lies there

/// Some of it closes a strong room, with something behind it.
void Match::Furnish() {
  auto passages = TerrainOf(ground()).passages;
  auto lots = dungeonObjects().Find(mode.id);
  for (auto* lot : lots) {  // strong rooms first: nothing else lies in their doors
    if (!lot->behind) continue;
    for (int32_t i = 0; i < lot->count && !passages.empty(); ++i) {
      auto room = passages.begin() + Random::Range(0, static_cast<int32_t>(passages.size()));
      Put(lot->objectId, room->place, room->turn);
      Put(lot->behind, room->behind, room->turn);
      passages.erase(room);
    }
  }
  for (auto* lot : lots) {
    if (lot->behind) continue;
    for (int32_t i = 0; i < lot->count; ++i) {
      Object& object = AddObject(lot->objectId, {}, lot->nearest, lot->farthest);
      if (auto* element = ElementOf(object); element && element->keeperId) Guard(object);
    }
  }
}

Match::Object& Match::Put(int32_t master, Vector3 place, float angle) {
  objects.push_back({.object_id = static_cast<int32_t>(objects.size()) + 1,
                     .object_master_id = master,
                     .object_status = PvPvEBattleRoyalObjectStatus_Waiting,
                     .pop_pos = place,
                     .angle = angle});
  auto* element = ElementOf(objects.back());
  bool isLocked = element && element->isDoor() && element->requireKeyItem();
  if (isLocked) objects.back().object_status = PvPvEBattleRoyalObjectStatus_DoorLocked;
  return objects.back();
}

/// How far other things are from it. Whoever works on them should be out of a trap's reach.
static float RoomAround(const Element* element) {
  constexpr float apart = 3, arm = 1;
  return element && element->isTrap() ? std::max(apart, element->collisionSize + arm) : apart;
}

Match::Object& Match::AddObject(int32_t master, Vector3 center, float nearest, float farthest) {
  constexpr int tries = 30;  // a crowded place takes two
  const Terrain& terrain = TerrainOf(ground());
  Vector3 place;
  auto* element = gr().pvPvEBattleRoyalObjectData.Find(master, 0);
  auto isClose = [&](const Object& other) {
    return Distance(other.pop_pos, place) < std::max(RoomAround(element), RoomAround(ElementOf(other)));
  };
  auto isBehindWall = [&](Vector3 side) { return !terrain.IsClear(place, place + side * element->collisionSize); };
  auto isHalfHidden = [&] {
    constexpr Vector3 sides[] = {{1, 0, 0}, {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}};
    return element && element->isTrap() && std::ranges::any_of(sides, isBehindWall);
  };
  for (int i = 0; i == 0 || (i < tries && (std::ranges::any_of(objects, isClose) || isHalfHidden())); ++i) {
    place = terrain.InTheOpen(Somewhere(center, nearest, farthest));
  }
  return Put(master, place, Random::Range(0.f, 360.f));
}

/// As far from each other as the circle lets them: one has to choose where to run.
void Match::AddPortals(int32_t blue, int32_t red, float circle) {
  constexpr float nearest = 0.5f, farthest = 0.8f, around = 6;
  size_t known = objects.size();
  float turn = Random::Range(0.f, 360.f), apart = 360 / static_cast<float>(std::max(blue + red, 1));
  for (int32_t i = 0; i < blue + red; ++i, turn += apart) {
    Vector3 way = Quaternion::Euler({0, turn, 0}) * Vector3{0, 0, circle * Random::Range(nearest, farthest)};
    AddObject(i < blue ? bluePortal : redPortal, to + way, 0, around);
  }
  Send(PvPvEBattleRoyalObjectDataResponsePacket{GAMEAPIRESULT_OK,
                                                {objects.begin() + static_cast<ptrdiff_t>(known), objects.end()}});
}

/// It lies among monsters, and opens once those who guard it are dead.
void Match::Guard(Object& chest) {
  constexpr float reach = 8;
  constexpr size_t most = 3;
  std::vector<const Monster*> idle;
  for (auto& monster : field().monsters) {
    bool isBusy = std::ranges::any_of(
        objects, [&](auto& other) { return std::ranges::count(other.keeper_mob_session_no_list, monster.seat) > 0; });
    if (!isBusy) idle.push_back(&monster);
  }
  if (idle.empty()) return;
  chest.pop_pos = TerrainOf(ground()).InTheOpen(Somewhere(OneOf(idle)->position, 1, 3));
  for (auto* monster : idle) {
    bool guards = chest.keeper_mob_session_no_list.size() < most && Distance(monster->position, chest.pop_pos) < reach;
    if (guards) chest.keeper_mob_session_no_list.push_back(monster->seat);
  }
}

void Match::Relieve(SeatNo guard) {
  for (Object& object : objects) {
    if (std::erase(object.keeper_mob_session_no_list, guard)) Tell(object);
  }
}

void Match::Tell(const Object& object) const {
  Send(PvPvEBattleRoyalObjectDataResponsePacket{GAMEAPIRESULT_OK, {object}});
}

// --- leading there

/// To one that comes within reach, and to each only once.
void Match::PointToChests() {
  auto reach = static_cast<float>(Power(Arcana::TreasureNose));
  for (const Object& object : objects) {
    bool isNear = IsClosedChest(object) && Distance(who().position, object.pop_pos) <= reach;
    if (isNear && pointedOut.insert(object.object_id).second) return PointTo(object);
  }
}

void Match::PointTo(const Object& object) const {
  CommandBinaryPacket arrow{.session_no = client()->seat};
  arrow.commands = {Command_indicateTreasureLocation{object.object_id}};
  Send(arrow);
}

// --- using it

/// Keys lie in both bags; some break in the lock.
bool Match::TakeKey(const Element& lock, int32_t& used) {
  for (auto type : {InventoryType::PVPVE_IN_MEMORY_SUBBAG, InventoryType::PVPVE_IN_MEMORY_POUCH}) {
    for (int32_t key : {lock.interactCondition2, lock.interactCondition1}) {
      auto& items = account.Items(type).items;
      auto found = std::ranges::find(items, key, &InventoryListResponsePacket::Bag::itemNo);
      if (!key || found == items.end()) continue;
      if (!std::ranges::count(gr().pvPvEBattleRoyalObjectData.consumeKeyItemNos(), key)) return true;
      used = key;
      if (--found->itemCount <= 0) items.erase(found);
      Send(Players());  // how many keys are left
      return true;
    }
  }
  return false;
}

/// The best keys don't last.
void Match::Crumble() {
  for (auto type : {InventoryType::PVPVE_IN_MEMORY_SUBBAG, InventoryType::PVPVE_IN_MEMORY_POUCH}) {
    auto& items = account.Items(type).items;
    auto old = std::ranges::find_if(items, [](auto& item) { return !item.IsValiditySubbagItem(Now()); });
    if (old == items.end()) continue;
    Send(PvPvEBattleRoyalItemExpireEventPacket{old->itemNo});
    items.erase(old);
    Send(Players());
  }
}

ServerApiResult Match::Touch(int32_t objectId) {
  const Object* object = FindObject(objectId);
  auto* element = object ? ElementOf(*object) : nullptr;
  if (!element || !isPlaying()) return GAMEAPIRESULT_FAIL;
  bool waits =
      object->object_status == PvPvEBattleRoyalObjectStatus_Waiting && object->keeper_mob_session_no_list.empty();
  return waits || element->isDoor() ? GAMEAPIRESULT_OK : GAMEAPIRESULT_FAIL;
}

bool Match::IsShop(int32_t objectId) const {
  const Object* object = FindObject(objectId);
  auto* element = object ? ElementOf(*object) : nullptr;
  return element && element->type == Kind::Shop;
}

PvPvEBattleRoyalObjectInteractResponsePacket Match::Open(int32_t objectId) {
  PvPvEBattleRoyalObjectInteractResponsePacket answer{.result = Touch(objectId), .object_id = objectId};
  if (answer.result != GAMEAPIRESULT_OK) return answer;
  Object& object = *FindObject(objectId);
  const Element& element = *ElementOf(object);
  bool isLocked = element.requireKeyItem() &&
                  (!element.isDoor() || object.object_status == PvPvEBattleRoyalObjectStatus_DoorLocked);
  if (isLocked && !TakeKey(element, answer.used_item_no)) return {GAMEAPIRESULT_FAIL, objectId};
  if (isLocked) {
    Match::Log(element.isDoor() ? Log::UnlockDoor : Log::UnlockTreasureBox, {who().info.inCharaName}, 0,
               who().number());
  }
  Act(object, element);
  return answer;
}

void Match::Act(Object& object, const Element& element) {
  if (element.isTrap()) return Spring(object, element);
  switch (element.type) {
    case Kind::PortalBlue:
    case Kind::PortalRed:
      return Escape();
    case Kind::Shop:
      return;
    case Kind::Sonar:
      return RevealPlayers(object.pop_pos, element.sonarRaidus);
    case Kind::DeadBodyPlayer:
      searched = object.object_id;
      return Search(object);
    case Kind::Door: {
      bool isOpen = object.object_status == PvPvEBattleRoyalObjectStatus_Enabled;
      object.object_status = isOpen ? PvPvEBattleRoyalObjectStatus_Waiting : PvPvEBattleRoyalObjectStatus_Enabled;
      return Tell(object);
    }
    default:
      Use(object);
  }
  if (object.object_id == magicBox) EndEvent();
  if (element.type == Kind::BuffAdd) Revive();
  if (element.type == Kind::Switch) OpenNext(Kind::Wall);
  if (element.type == Kind::StoneStatue && !Waits(Kind::StoneStatue)) OpenNext(Kind::Door_Auto);
  if (int32_t drops = dungeonObjects().DropTableOf(mode.id, object.object_master_id)) Empty(object, element, drops);
}

/// A shared chest has something for each of the party.
void Match::Empty(const Object& chest, const Element& element, int32_t drops) {
  ++cleared.treasure_box_count;
  Send(PvPvEBattleRoyalClearConditionDataResponsePacket{cleared});
  if (Client* there = client()) {
    // Missions ask for chests, whether they fade or are shared.
    auto kind = element.type == Kind::EventObject ? element.type : Kind::TreasureBox;
    Count(*there, AchieveType::PvPvEBattleRoyalInteract, static_cast<int64_t>(kind));
  }
  const Party* party = server.accounts.PartyOf(account.playing);
  size_t shares = party && element.type == Kind::TreasureBox_Party ? party->members.size() : 1;
  int32_t rarity = 0;
  for (size_t i = 0; i < shares; ++i) {
    rarity = std::max(rarity, fields.Scatter(account, ContentsOf(drops), chest.pop_pos, element.id));
  }
  Send(PvPvEBattleRoyalTreasureBoxEffectEventPacket{chest.object_id, rarity});
}

/// Nobody can use it again.
void Match::Use(Object& object) {
  auto* element = ElementOf(object);
  bool vanishes = object.dead_box_owner_character_no || (element && element->type == Kind::TreasureBox_Disappear);
  object.object_status = vanishes ? PvPvEBattleRoyalObjectStatus_Disabled : PvPvEBattleRoyalObjectStatus_Enabled;
  Tell(object);
}

bool Match::Waits(Kind kind) const {
  return std::ranges::any_of(objects, [kind](const Object& object) {
    auto* element = ElementOf(object);
    return element && element->type == kind && object.object_status == PvPvEBattleRoyalObjectStatus_Waiting;
  });
}

/// An arrow leads to what was closed.
void Match::OpenNext(Kind kind) {
  for (Object& object : objects) {
    auto* element = ElementOf(object);
    bool fits = element && element->type == kind && object.object_status == PvPvEBattleRoyalObjectStatus_Waiting;
    if (!fits) continue;
    Use(object);
    return PointTo(object);
  }
}

// --- traps

/// Who comes too near is hurt, again and again. Only rocks fall once, and leave time to get away.
void Match::Spring(Object& trap, const Element& element) {
  constexpr double fallTime = 3;
  if (element.isRockFall()) {
    rocks[trap.object_id] = now() + fallTime;
    return Use(trap);
  }
  constexpr int32_t tough = 8, tougher = 25;  // so many hits one survives
  Client* there = client();
  Vector3 place = trap.pop_pos;  // whoever falls leaves something, and the trap may move in memory
  if (!there || !fields.Wound(*there, who().maxHp() / (element.isSwamp() ? tougher : tough))) return;
  element.isSwamp() ? Wade(*there) : ThrowOff(*there, place);
}

/// One gets on slowly there.
void Match::Wade(Client& there) {
  constexpr double nextBeat = 1.5;
  if (!std::exchange(wadesUntil, now() + nextBeat)) {
    CommandBinaryPacket pace{.session_no = there.seat};
    pace.commands = {Command_setMoveSpeed{.MoveSpeedRate = -0.4f}};
    Send(pace);
  }
}

void Match::WadeOut() {
  Client* there = client();
  if (!there || !wadesUntil || now() < wadesUntil) return;
  wadesUntil = 0;
  TellPace(*there);
}

void Match::ThrowOff(Client& there, Vector3 trap) {
  constexpr float distance = 1.2f;
  Vector3 way = who().position - trap;
  way.y = 0;
  CommandBinaryPacket push{.session_no = there.seat};
  push.commands = {Command_knockback{way.normalized() * distance}};
  if (who().hp() > 0) Send(push);
}

void Match::DropRocks() {
  constexpr int32_t tough = 3;
  std::erase_if(rocks, [this](auto& rock) {
    if (now() < rock.second) return false;
    const Object& trap = *FindObject(rock.first);
    Client* there = client();
    if (there && Distance(who().position, trap.pop_pos) < ElementOf(trap)->collisionSize) {
      fields.Wound(*there, who().maxHp() / tough);
    }
    return true;
  });
}

}  // namespace localworld
