/*
 * Declares the objects that players act on and the kinds that differ in how. The caller refreshes
 * the distance with CalcRange, which the range checks read. An interaction then goes from
 * StartInteract through repeated UpdateInteract calls until isFinishInteract is true, and ends
 * with FinishInteract, or earlier with CancelInteract. Kinds change single steps by overriding
 * virtual methods; the shared state, such as progress, cool time and status, stays in the base.
 */
#pragma once
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "engine/Animation.h"
#include "net/messages/BattleRoyalMatch.h"
#include "types/IPinTarget.h"
#include "types/ISelectableObject.h"
#include "types/RoomType.h"

class FieldPlayerController;
struct PvPvEBattleRoyalObjectInteractResponsePacket;

/// Something that the server has put on a battle royale's field. Players act on it for a while, then the server
/// decides.
class PvPvEBattleRoyalObjectController : public Component, public ISelectableObject, public IPinTarget {
 public:
  using Element = PvPvEBattleRoyalObjectElement;
  using Status = PvPvEBattleRoyalObjectStatus;
  /// On its own object, of the kind that the element asks for.
  static PvPvEBattleRoyalObjectController* Create(SceneObject& object, const Element& element);

  int32_t uid = 0;
  // Has to be set before most other calls: the name, the interaction time and the range are read
  // through it without a check for null.
  const Element* element = nullptr;
  Ref<SceneObject> modelObject, shadowObject;
  Ref<Animation> modelAnimation;
  // While it has entries, isIntaractable says no.
  std::vector<SeatNo> keeperMobSessionNoList;  ///< monsters that guard it
  TeamType lastInteractTeamType{};
  bool lastIsOwnPCInteract = false;
  bool isNearestSonar = false;
  // True from StartInteract until it is finished or cancelled, or until Init takes new data.
  // Meanwhile the object also forces its own selection.
  bool isIntaracting = false;
  // Progress is measured in seconds at speed 1: at speed 2, an interaction of 4 seconds is through
  // after about 2.
  float interactProgressSec = 0, interactingSpeed = 1;
  // A moment on the clock's real time, not a duration; 0 leaves the object free from the start.
  double coolTimeEnd = 0;

  Type selectableType() const override { return Type::InteractObject; }
  bool selected() const override { return isSelected; }
  void selected(bool value) override { isSelected = value; }
  Vector3 position() const override { return place; }
  bool forceSelect() const override { return isIntaracting; }
  PinType pinType() const override { return PinType::InteractObject; }
  int32_t pinTypeId() const override { return uid; }
  float candidatePinSize() const override { return 1; }
  bool isRendering() const { return rendering; }
  void isRendering(bool value);

  // --- what the kinds change
  virtual bool isEnabled() const { return status() != Status::PvPvEBattleRoyalObjectStatus_Disabled; }
  Status status() const { return currentStatus; }
  // Virtual so that a kind can react to a change; Init sets the status through it, too.
  virtual void status(Status value) { currentStatus = value; }
  bool isPinable() const override { return false; }
  float toPlayerDistSqr() const override { return distanceSqr; }
  virtual std::string overheadName() const { return element->overheadName; }
  virtual bool overheadNameChangeable() const { return false; }
  // Asks the status and not isEnabled, so a kind that overrides isEnabled does not change this
  // answer.
  bool visibleInMinimap() const { return status() != Status::PvPvEBattleRoyalObjectStatus_Disabled; }
  virtual bool isIntaractable() const;
  virtual bool isIgnorePlayerCanInteract() const { return false; }
  virtual float interactMaxTimeSec() const { return element->interactTimeSec; }
  virtual bool isLocked() const { return false; }
  /// Whether the player carries one of its keys.
  bool HasKey() const;
  // Builds on isLocked, so a kind that can be locked overrides that one and gets the key check
  // with it.
  bool hasInteractCondition() const override;
  bool enableAutoInteract() const override { return !isLocked(); }
  // A time of 0 is fulfilled as soon as the interaction has started. Without a running interaction
  // the answer is no, whatever progress is left over.
  bool isFinishInteract() const { return isIntaracting && interactProgressSec >= interactMaxTimeSec(); }

  virtual void StartInteract(FieldPlayerController& owner);
  virtual void CancelInteract();
  virtual void UpdateInteract(float deltaTime);
  virtual void FinishInteract();
  virtual void OnInteractFinish(TeamType interactorTeamType, bool isOwnPCInteract);
  // For the first placement: it sets the element, place and angle, then goes on to the overload
  // below. That one takes new server data for an object that already stands, and leaves its place
  // alone.
  virtual void Init(const Element& element, const PvPvEBattleRoyalObjectData& data);
  virtual void Init(const PvPvEBattleRoyalObjectData& data);
  // A hook with the match's state and times, empty for kinds that need no updates. The using line
  // keeps Component's own OnUpdate from being hidden by it.
  virtual void OnUpdate(PvController::PvState, float /*playTime*/, float /*remainTime*/) {}
  using Component::OnUpdate;
  virtual bool IsInInteractRange(FieldPlayerController* player);
  // Squares again: at a distance of exactly 25 both sides are 625, which is still in range.
  bool IsInRenderingRange() const { return distanceSqr <= 25 * 25; }
  // To be called whenever the player or the object has moved. Before the first call the squared
  // distance is 0, so the object counts as within range.
  void CalcRange(Vector3 playerPos) { distanceSqr = (place - playerPos).squaredLength(); }
  virtual void LoadResourceStart();
  void SetModel(SceneObject* model);
  virtual void SetModelState();

 protected:
  virtual void OnInteractFinishResult(const PvPvEBattleRoyalObjectInteractResponsePacket& res);
  virtual void ApplyIsRendering(bool isRender);
  void SetPlace(Vector3 value);
  /// When the model has it.
  bool PlayClip(std::string_view name, float speed = 1);
  void PlayClipFromStart(std::string_view name, float time = 0, float speed = 1);
  // Replaces an earlier end rather than adding to it: Cool(1) at 100 blocks until 101.
  void Cool(double seconds) { coolTimeEnd = frameClock.realTime + seconds; }
  // True when the cool time is over, not while it runs.
  bool IsCool() const { return coolTimeEnd <= frameClock.realTime; }

 private:
  Task AskToFinish();
  Task AskToStart(Vector3 from);
  Task LoadModel();
  void ShowFinish(bool isOwnPCInteract);
  void TakeFromBody();
  Status currentStatus{};
  // Changed through SetPlace, which moves the object along with it.
  Vector3 place;
  bool isSelected = false, rendering = false;
  float distanceSqr = 0;
};

/// With a circle around it that shows how it is; it can be tapped and pinned. Keys open what is locked.
class PvPvEBattleRoyalObjectController_Normal : public PvPvEBattleRoyalObjectController {
 public:
  // isIntaractable is false during an interaction, so that case is added to keep the object
  // pinable while someone acts on it.
  bool isPinable() const override { return isEnabled() && (isIntaracting || isIntaractable()); }
  void StartInteract(FieldPlayerController& owner) override;
  void CancelInteract() override;
  void FinishInteract() override;
  using PvPvEBattleRoyalObjectController::Init;
  // Overriding one overload hides the other, which is what the using line above makes up for.
  void Init(const PvPvEBattleRoyalObjectData& data) override;
  void LoadResourceStart() override;

 protected:
  void ApplyIsRendering(bool isRender) override;
  virtual void SetInteractAreaModelState();

 private:
  std::vector<std::pair<std::string, Ref<SceneObject>>> effects;
};

/// Can be used again and again.
class PvPvEBattleRoyalObjectController_Door : public PvPvEBattleRoyalObjectController_Normal {
 public:
  bool isIntaractable() const override;
  // The base's hasInteractCondition asks this, so a locked door calls for a key in a PvPvE
  // dungeon.
  bool isLocked() const override;
  bool enableAutoInteract() const override;
  void FinishInteract() override;
  void SetModelState() override;

 protected:
  void SetInteractAreaModelState() override;
};

/// Only the server moves it.
class PvPvEBattleRoyalObjectController_Door_Auto : public PvPvEBattleRoyalObjectController_Door {
 public:
  // This also rules out pins through the inherited isPinable, unless an interaction is running.
  bool isIntaractable() const override { return false; }
  bool enableAutoInteract() const override { return false; }
};

class PvPvEBattleRoyalObjectController_TreasureBox : public PvPvEBattleRoyalObjectController_Normal {
 public:
  // As with the door, answering yes here is enough to bring in the base's key check.
  bool isLocked() const override;
};

class PvPvEBattleRoyalObjectController_Portal : public PvPvEBattleRoyalObjectController_Normal {
 public:
  void UpdateInteract(float deltaTime) override;
};

/// Lies on a teammate who is down. It is the client's own: the server only hears of the revival.
class PvPvEBattleRoyalObjectController_PartyRevive : public PvPvEBattleRoyalObjectController_Normal {
 public:
  using PvPvEBattleRoyalObjectController_Normal::Init;
  // An overload of its own and not an override: it starts from a player instead of server data, so
  // the caller has to know this type.
  void Init(const Element& element, FieldPlayerController& fpc);
  bool isEnabled() const override;
  // The base looks at the status but not at isEnabled, which this kind defines anew; hence both
  // are asked. Naming the base class makes the call go straight to its version.
  bool isIntaractable() const override { return isEnabled() && PvPvEBattleRoyalObjectController::isIntaractable(); }
  std::string overheadName() const override;
  bool overheadNameChangeable() const override { return true; }
  void StartInteract(FieldPlayerController& owner) override;
  void CancelInteract() override;
  void FinishInteract() override;
  void OnUpdate(PvController::PvState, float playTime, float remainTime) override;

 private:
  Vector3 BodyPlace() const;
  Ref<FieldPlayerController> targetFPC;
};

/// Stands in the way.
class PvPvEBattleRoyalObjectController_Wall : public PvPvEBattleRoyalObjectController {
 public:
  // Keeps the placement, model and status of the base and shuts off the acting part.
  bool isIntaractable() const override { return false; }
  // Has to be said, because the base answers yes for whatever is not locked.
  bool hasInteractCondition() const override { return false; }
  bool enableAutoInteract() const override { return false; }
  void StartInteract(FieldPlayerController&) override {}
  void CancelInteract() override {}
  void UpdateInteract(float) override {}
  void FinishInteract() override {}
  // Empty, so a finish neither plays anything nor changes the last interactor.
  void OnInteractFinish(TeamType, bool) override {}
};
