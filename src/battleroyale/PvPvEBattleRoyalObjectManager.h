#pragma once
#include "battleroyale/PvPvEBattleRoyalObjectController.h"

/// All that the server has put on a battle royale's field: it makes and moves them, and lets the player act on the
/// nearest one.
class PvPvEBattleRoyalObjectManager : public Component {
 public:
  using ObjectController = PvPvEBattleRoyalObjectController;
  using ObjectType = PvPvEBattleRoyalObjectElement::ObjectType;
  using Data = PvPvEBattleRoyalObjectData;

  std::vector<Ref<ObjectController>> objectList;
  Event<ObjectController*> onAdd, onSelect;
  float SonarSearchDist_Minimap = 300, SonarSearchDist_MapSqr = 35 * 35;
  int32_t lastInteractShop = 0;
  int32_t interactEmotionNo = 0;  ///< what the player does meanwhile

  // --- what the server tells
  /// `requested`: it is the whole list.
  void UpdateObjects(std::vector<Data> datas, bool requested);
  void UpdateObject(const PvPvEBattleRoyalObjectInteractFinishResponsePacket& data);
  void UpdateObject(const PvPvEBattleRoyalTreasureBoxEffectEventPacket& data);
  void Remove(int32_t uid);
  void Reset(bool exDeadBody);

  // --- acting
  ObjectController* selectCandidate() const { return candidate.get(); }
  void OnAction(ISelectableObject* selectable);
  bool isCanInteract() const;
  bool isInteracting() const { return candidate && candidate->isIntaracting; }

  // --- asking
  ObjectController* GetObject(int32_t uid) const;
  std::vector<ObjectController*> GetObjects(const Function<bool(ObjectController&)>& predicate) const;
  /// Null when there is none within `maxDist`.
  ObjectController* GetNearObject(ObjectType type, bool isIntaractableOnly, float maxDist) const;
  /// Which object a monster guards; 0 for none.
  int32_t KeptObject(SeatNo monster) const;
  /// Beside the trap that the place lies in; nothing for other places, or when there is no room.
  std::optional<Vector3> FindTrapOutsidePosition(Vector3 pos) const;

  // --- teammates who are down
  void AddDeadBody(FieldPlayerController& fpc);
  void RemoveDeadBody(const FieldPlayerController& fpc);

  // --- arrows on the screen
  void DispExitPortalUIEffect();
  void CreateTreasureBoxEffect(int32_t objectId);
  static Task CreateObjectDirectionEffect(Vector3 pos, std::string effectName, int32_t directionDiv);

  void OnCreated() override;
  void OnUpdate() override;

 private:
  struct Moment;  // what the objects are told in a frame
  void UpdateObject(const Data& data, bool requested);
  std::optional<uint8_t> VariantFor(const Data& data) const;
  void Adopt(ObjectController& object);
  void OnCreateObject(const ObjectController& object);
  void UpdateExistObject();
  void CheckEmotion(FieldPlayerController& player);
  bool RemoveCheckAndUpdate(ObjectController& object, Moment& moment);
  void StartInteract(ObjectController& object, FieldPlayerController& player);
  void CancelInteract(ObjectController* object, FieldPlayerController& player);
  void FinishInteract(ObjectController& object, FieldPlayerController& player);
  void Select(ObjectController* object);
  void Remove(ObjectController& object);
  void UpdateKeepers(int32_t objectUid, const std::vector<SeatNo>& seats);
  void UpdateNearestSonar();
  bool IsInteractEmotion(const FieldPlayerController& player) const;
  const ObjectController* TrapAt(Vector3 pos) const;
  SceneObject& spawnBattleRoyalObjRoot();
  void StartDirectionUIEffect(Task routine, int32_t priority);
  Task CreateExitPortalUIEffect();
  static SceneObject* CreateDirectionEffect(Vector3 targetPos, int32_t directionDiv, const std::string& effectName);

  Ref<SceneObject> root;
  std::deque<std::pair<Data, bool>> dataQueue;
  std::map<int32_t, std::vector<SeatNo>> objectKeepers;
  std::map<SeatNo, int32_t> keeperMobs;
  Ref<ObjectController> candidate, prevNearestSonar;
  double nextSonarUpdateTime = 0;
  TaskHandle<void> directionEffectTask;
  int32_t directionEffectPriority = 0;
  static inline Ref<SceneObject> directionEffectObj;
};
