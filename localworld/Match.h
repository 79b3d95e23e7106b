#pragma once
#include "core/Collections.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "localworld/BossHunt.h"
#include "localworld/ExploredMap.h"
#include "localworld/Reckoning.h"
#include "localworld/Rooms.h"
#include "net/messages/BattleRoyalItems.h"
#include "net/messages/CharacterStatus.h"

struct PvPvEBattleRoyalElement;
struct PvPvEBattleRoyalFieldElement;
struct PvPvEBattleRoyalInGameEventElement;

namespace localworld {

Vector3 Somewhere(Vector3 center, float nearest, float farthest);

/// A descent: find relics, and a way out before the light has shrunk to nothing.
class Match : public Room {
 public:
  using Object = PvPvEBattleRoyalObjectData;
  using Element = PvPvEBattleRoyalObjectElement;
  using Player = PvPvEBattleRoyalGlobalsPlayerData;
  using Result = PvPvEBattleRoyalResultResponsePacket;
  Match(GameServer& server, Account& account, const PvPvEBattleRoyalElement& mode,
        const PvPvEBattleRoyalFieldElement& floor);

  // What clients ask for.

  PvPvEBattleRoyalPlayerDataResponsePacket Players();
  PvPvEBattleRoyalCircleDataResponsePacket Circle() const;
  PvPvEBattleRoyalObjectDataResponsePacket Objects() const { return {GAMEAPIRESULT_OK, objects, true}; }
  MapFillGetResponsePacket Map() const { return explored.All(); }
  BossHunt::News Bosses() const { return hunt.All(); }
  ServerApiResult Touch(int32_t objectId);
  PvPvEBattleRoyalObjectInteractResponsePacket Open(int32_t objectId);
  bool IsShop(int32_t objectId) const;
  /// Settles what the player has gained, once.
  const Result& Reckon();
  void GiveUp();
  /// The player has pinned a place on the map, for its party.
  void MeetAt(const PvPvEBattleRoyalMapPinRequestPacket& pin);
  /// Helps a fallen member of the party up.
  ServerApiResult Rescue(int32_t number);

  PvPvEBattleRoyalClearConditionData cleared;
  Reckoning reckoning;

  void Remind() override;
  void OnKill(const Monster& monster) override;
  void OnFall(SeatNo by) override;
  void OnHit(const HitSkillResponsePacket& hit) override;
  void OnDefeat(SeatNo by, const Walker& fallen) override;
  void OnEnd() override {
    if (isFinished) Reckon();
  }

 protected:
  void OnEnter() override;
  void OnStart() override;
  void OnPicked() override;
  void Update() override;
  void OnTimeUp() override { GiveUp(); }
  void Forfeit() override;
  bool usesArcana() const override;
  bool hasChests() const override { return !objects.empty(); }
  void Escape();
  void CountTime();
  /// Nobody else is there, and nothing happens but what the player does.
  bool isAlone() const;
  bool IsCleared() const;
  void Besiege();

  const PvPvEBattleRoyalElement& mode;
  const PvPvEBattleRoyalFieldElement& floor;
  static constexpr int32_t bluePortal = 1, redPortal = 2;  // the ways out
  Object& Put(int32_t master, Vector3 place, float angle);
  using Room::Tell;
  void Tell(const Object& object) const;

 private:
  Player& Self() { return players[0]; }
  // Null when there is none of that number.
  Player* FindPlayer(int32_t number) { return FindIn(players, number, &Player::character_no); }
  Object* FindObject(int32_t id) { return FindIn(objects, id, &Object::object_id); }
  const Object* FindObject(int32_t id) const { return FindIn(objects, id, &Object::object_id); }
  static const Element* ElementOf(const Object& object);
  /// Nobody has opened it yet.
  static bool IsClosedChest(const Object& object);
  void Furnish();
  Object& AddObject(int32_t master, Vector3 center, float nearest, float farthest);
  void AddPortals(int32_t blue, int32_t red, float circle);
  void Guard(Object& chest);
  void Relieve(SeatNo guard);
  void Tell(const Player& player) const;
  bool TakeKey(const Element& lock, int32_t& used);
  void Act(Object& object, const Element& element);
  void Empty(const Object& chest, const Element& element, int32_t drops);
  bool Waits(Element::ObjectType kind) const;
  void OpenNext(Element::ObjectType kind);
  void LeaveBody(const Character& fallen);
  void Search(const Object& body);
  void Gain(int32_t itemNo, int32_t count, InventoryType type);
  /// For a kill. True when it has led to the next level.
  bool GainExp();
  void Crumble();
  void Use(Object& object);
  void Spring(Object& trap, const Element& element);
  void DropRocks();
  void Wade(Client& there);
  void WadeOut();
  void ThrowOff(Client& there, Vector3 trap);
  void WarpIn();
  void NextCircle();
  void BurnOutside();
  void UpdateEvent();
  void ChangeEvent(double passed);
  void Begin(const PvPvEBattleRoyalInGameEventElement& next);
  void WinEvent();
  void EndEvent();
  void Announce(bool isOver) const;
  void Enrage(float rage);
  void TakeMight(double seconds);
  /// However far away it is.
  void Show(const Monster& monster) const;
  void StrengthenAreas(double passed);
  void Accompany();
  void HelpUp();
  void TakeIn(Walker& rival);
  void PlanTheWay();
  void PointOut(int32_t mate, Vector3 from);
  void LetOthersAct();
  void Drink(Walker& wounded);
  void LetOneOut();
  void LetOut(Player& other);
  void Leave(Player& mate);
  void RevealPlayers(Vector3 bell, float reach);
  void Explore();
  void PointToChests();
  void PointTo(const Object& object) const;
  void Uncover(Vector3 center, float reach);
  void Log(PvPvEBattleRoyalDungeonLogEventType type, std::vector<std::string> names, int32_t value, int32_t who) const;
  void Die(Player& player);

  std::vector<Player> players;           // the own one first
  int32_t offersLeft = 0;                // of arcana, which come when the player has chosen from the one before
  std::map<int32_t, double> leaveTimes;  // of fallen members of the party whom nobody helps, by their numbers
  double helpedUp = 0;                   // when the player will stand again; 0 while nobody is there to help
  std::vector<InventoryListResponsePacket::Bag> lost;  // lies where the player has fallen
  int32_t searched = 0;                                // a body that goes once the player has heard what it held
  double nextPin = 0, meetingEnd = 0;
  Vector3 meeting;
  int32_t planner = 0;               // the member of the party that looks at the map
  std::map<int32_t, double> drinks;  // when others have emptied their potions, by their numbers
  double nextFind = 0, nextEscape = 0;
  std::vector<Object> objects;
  std::map<int32_t, double> rocks;  // when they reach the ground
  double wadesUntil = 0;            // through a swamp; 0 on firm ground
  size_t wave = 0;                  // of the circle, from 1
  Vector3 from, to;                 // its middle, before and after it has shrunk
  double nextBurn = 0, nextLook = 0;
  ExploredMap explored;
  bool isWarped = false, isEscaped = false, isForfeited = false;
  std::set<int32_t> pointedOut;  // chests that the player was led to
  int32_t scheduled = 0, magicBox = 0;
  int32_t attackers = 0;                                      // the last group of those who besiege the player
  const PvPvEBattleRoyalInGameEventElement* event = nullptr;  // that runs
  std::vector<int32_t> strongAreas;
  BossHunt hunt;
};

/// Waves of monsters; between them the clock stands, and the player picks an arcana.
class Tower : public Match {
 public:
  using Match::Match;
  PvPvEBattleRoyalWaveInfoResponsePacket Wave() const;
  void OnKill(const Monster& monster) override;

 protected:
  void OnEnter() override;
  void OnStart() override { Next(); }
  void Update() override;
  void OnPicked() override;

 private:
  void Rest();
  void Next();
  void OpenGate();
  int32_t Alive() const;
  int32_t wave = 0, popped = 0;
  std::optional<Vector3> gate;
  double gateEnd = 0;
  double began = 0;
  std::optional<double> offer;    // when the clock stops
  std::optional<double> harvest;  // what the wave has dropped comes to the player
};

}  // namespace localworld
