/*
 * Gives a large set of field classes method bodies that do no work: each passes its own name to
 * NotBuilt and, where a result is due, hands back a default one. The definitions at the top are
 * the exception, since they construct and destroy the objects for real. What is said below about
 * results holds when NotBuilt returns to its caller. Methods that return a reference have no
 * default to give and end in std::abort. No body here is a coroutine, so even those returning a
 * Task report at the call itself, not when the Task is awaited.
 */
#include "battleroyale/ArcanaDatas.h"
#include "equipment/EquipSet.h"
#include "field/AnimationClipManager.h"
#include "field/AttackCollisionManager.h"
#include "field/CameraEffectController.h"
#include "field/DisplayItems.h"
#include "field/EventComponents.h"
#include "field/FieldObjectManager.h"
#include "field/FieldPlayerController.h"
#include "field/FieldPlayerManager.h"
#include "field/GuideLineObject.h"
#include "field/HeadIK.h"
#include "field/HomePointReturnControl.h"
#include "field/MobDropManager.h"
#include "engine/Bundle.h"
#include "field/MobManager.h"
#include "field/MoveFloor.h"
#include "field/NPCController.h"
#include "field/NPCManager.h"
#include "field/OPCManager.h"
#include "field/ObjectManager.h"
#include "field/PlayerCamera.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "field/SceneManager.h"
#include "field/SceneRenderSettings.h"
#include "field/SummonMobInfo.h"
#include "field/TargetCameraWork.h"
#include "skills/FieldPlayerConditionManager.h"
#include "skills/SkillControler.h"
#include "skills/SkillInstance.h"
#include "skills/StatusEffectData.h"
// The empty body makes the nested type complete before the constructor and destructor that follow,
// which a member owning a Model would need in order to destroy it.
struct MobManager::Model {};
MobManager::MobManager() = default;
// Defaulted here rather than left to the compiler in other units, so member destructors are
// generated where Model is a complete type.
MobManager::~MobManager() = default;
// Running is 2.25 times as fast as walking: 4.5 against 2. Each PlayerConstantData starts with
// these two values.
FieldPlayerController::PlayerConstantData::PlayerConstantData() : walkSpeed(2), runSpeed(4.5f) {}
MoveFloor::~MoveFloor() = default;
// Runs for NPCController objects too, as they derive from this class. The skill and condition
// helpers receive *this while the object is still being built, so their constructors must not rely
// on members that are initialised later. Members are initialised in the order of their declaration
// in the class, not in the order of this list.
FieldPlayerController::FieldPlayerController()
    : skillContoroler(std::make_unique<SkillControler>(*this)),
      m_condition_manager(std::make_unique<FieldPlayerConditionManager>(*this)),
      attackCollisionManager(std::make_unique<AttackCollisionManager>()),
      stashAvatar(std::make_unique<StashAvatar>()),
      m_statusEffectData(std::make_unique<StatusEffectData>()),
      m_arcanaData(std::make_unique<ArcanaDatas>()) {}
// The helpers made by the constructor are released here, where the included headers make their
// types complete. Moving the default into a header that only forward-declares them would stop it
// compiling.
FieldPlayerController::~FieldPlayerController() = default;
PlayerController::PlayerController() = default;
PlayerController::~PlayerController() = default;
// Numbering starts from 0 in each manager, so equal numbers from two managers do not mean the same
// thing.
AttackCollisionManager::AttackCollisionManager() : createNo(0) {}
// This class and AttackCollisionInstance refer to each other in their methods; both destructors
// are generated here, after the full header has been read.
AttackCollisionGroupInstance::~AttackCollisionGroupInstance() = default;
AttackCollisionInstance::~AttackCollisionInstance() = default;
CameraEffectController::CameraEffectController() = default;
// The callback arrives by value and is dropped on return without being called, so a caller that
// waits for a string from it gets none.
auto AnimationClipManager::Init(Function<void(const std::string&)>) -> Task {
  NotBuilt("AnimationClipManager::Init");
  return {};
}
// Gives a null shared_ptr whatever the name, so a caller has to test it before reading bone data.
auto AnimationClipManager::GetMasterBone(const std::string&) const -> std::shared_ptr<MasterBoneData> {
  NotBuilt("AnimationClipManager::GetMasterBone");
  return {};
}
// The three sound hooks report under separate names, which tells them apart when an animation
// triggers one.
auto AnimationEventHandler::PlaySE(const std::string&) -> void { NotBuilt("AnimationEventHandler::PlaySE"); }
auto AnimationEventHandler::PlayUISound(const std::string&) -> void { NotBuilt("AnimationEventHandler::PlayUISound"); }
auto AnimationEventHandler::PlayFootStepSE() -> void { NotBuilt("AnimationEventHandler::PlayFootStepSE"); }
// Returns an empty unique_ptr: no group comes into being, and the AttackCollisionParam copy is
// gone once the call ends.
auto AttackCollisionGroupInstance::Create(AttackCollisionParam) -> std::unique_ptr<AttackCollisionGroupInstance> {
  NotBuilt("AttackCollisionGroupInstance::Create");
  return {};
}
// Update and UpdateOnly are separate entry points with separate labels; neither calls the other
// here.
auto AttackCollisionGroupInstance::Update() -> void { NotBuilt("AttackCollisionGroupInstance::Update"); }
auto AttackCollisionGroupInstance::UpdateOnly() -> void { NotBuilt("AttackCollisionGroupInstance::UpdateOnly"); }
// Does not go through Dispose, so a call to this one reports a single name.
auto AttackCollisionGroupInstance::DisposeReserved() -> void {
  NotBuilt("AttackCollisionGroupInstance::DisposeReserved");
}
auto AttackCollisionGroupInstance::Dispose() -> void { NotBuilt("AttackCollisionGroupInstance::Dispose"); }
// `{}` for a bool is false, so the answer is no for each character and position.
auto AttackCollisionGroupInstance::IsHitEffectCreate(const FieldPlayerController&, Vector3) -> bool {
  NotBuilt("AttackCollisionGroupInstance::IsHitEffectCreate");
  return {};
}
auto AttackCollisionGroupInstance::InitStartPos() -> void { NotBuilt("AttackCollisionGroupInstance::InitStartPos"); }
// Takes the instance by non-const reference, while ShowHit, Report, ReportBystander and
// AttackShake take it const. Only this one could change the instance through its parameter.
auto AttackCollisionGroupInstance::Judge(AttackCollisionInstance&) -> void {
  NotBuilt("AttackCollisionGroupInstance::Judge");
}
auto AttackCollisionGroupInstance::ShowHit(const AttackCollisionInstance&, const Hit&) -> void {
  NotBuilt("AttackCollisionGroupInstance::ShowHit");
}
auto AttackCollisionGroupInstance::Report(const AttackCollisionInstance&, const Hit&) -> void {
  NotBuilt("AttackCollisionGroupInstance::Report");
}
auto AttackCollisionGroupInstance::ReportBystander(const AttackCollisionInstance&, const Hit&) -> void {
  NotBuilt("AttackCollisionGroupInstance::ReportBystander");
}
// The float comes back as 0, so a caller that takes the largest of several results is not moved by
// it.
auto AttackCollisionGroupInstance::AttackShake(const AttackCollisionInstance&, const Hit&) -> float {
  NotBuilt("AttackCollisionGroupInstance::AttackShake");
  return {};
}
auto AttackCollisionInstance::Update() -> void { NotBuilt("AttackCollisionInstance::Update"); }
// An empty vector, so a loop over the hits runs no rounds and front() must not be called on it.
auto AttackCollisionInstance::GetHitList() const -> std::vector<AttackHitResult> {
  NotBuilt("AttackCollisionInstance::GetHitList");
  return {};
}
// An empty optional means no result at all, which is different from an AttackHitResult filled with
// defaults. It agrees with the empty list from GetHitList.
auto AttackCollisionInstance::checkHitTest(FieldPlayerController&) const -> std::optional<AttackHitResult> {
  NotBuilt("AttackCollisionInstance::checkHitTest");
  return {};
}
auto AttackCollisionInstance::InitPos() -> void { NotBuilt("AttackCollisionInstance::InitPos"); }
auto AttackCollisionInstance::ShowEffect() -> void { NotBuilt("AttackCollisionInstance::ShowEffect"); }
auto AttackCollisionInstance::ClientProcess() const -> void { NotBuilt("AttackCollisionInstance::ClientProcess"); }
// Reports false and leaves the instance where it is, whatever float is passed.
auto AttackCollisionInstance::Move(float) -> bool {
  NotBuilt("AttackCollisionInstance::Move");
  return {};
}
// Home and StopAtWall return nothing, so unlike with Move the caller cannot tell from a result
// whether anything happened.
auto AttackCollisionInstance::Home(float) -> void { NotBuilt("AttackCollisionInstance::Home"); }
auto AttackCollisionInstance::StopAtWall(Vector3) -> void { NotBuilt("AttackCollisionInstance::StopAtWall"); }
// The unique_ptr is taken by value, so ownership leaves the caller. No list receives it here, and
// the group is destroyed when the parameter goes away; a raw pointer kept by the caller is
// dangling from then on.
auto AttackCollisionManager::AddAttackCollisionGroup(std::unique_ptr<AttackCollisionGroupInstance>) -> void {
  NotBuilt("AttackCollisionManager::AddAttackCollisionGroup");
}
auto AttackCollisionManager::Update() -> void { NotBuilt("AttackCollisionManager::Update"); }
auto AttackCollisionManager::DisposeReserved() -> void { NotBuilt("AttackCollisionManager::DisposeReserved"); }
// The result is 0, which must not be used as an integer divisor or on the right of a % operator.
auto AttackCollisionManager::updateIntervalFrame() -> int32_t {
  NotBuilt("AttackCollisionManager::updateIntervalFrame");
  return {};
}
// Only reads nothing and stores nothing: the CameraShake reference is not kept, so a temporary may
// be passed.
auto CameraEffectController::CallShake(const CameraShake&) -> void { NotBuilt("CameraEffectController::CallShake"); }
auto CameraEffectController::Shake() -> void { NotBuilt("CameraEffectController::Shake"); }
// The created, enabled and disabled hooks keep no state between them, so their order and number of
// calls make no difference here.
auto CameraEffectAttach::OnCreated() -> void { NotBuilt("CameraEffectAttach::OnCreated"); }
auto CameraEffectAttach::OnEnabled() -> void { NotBuilt("CameraEffectAttach::OnEnabled"); }
auto CameraEffectAttach::OnDisabled() -> void { NotBuilt("CameraEffectAttach::OnDisabled"); }
// Takes no arguments, unlike EventComponent::EventStart, which needs a mode and a component. The
// two are unrelated by signature.
auto EventCameraComponent::EventStart() -> void { NotBuilt("EventCameraComponent::EventStart"); }
auto EventCameraComponent::EventEnd() -> void { NotBuilt("EventCameraComponent::EventEnd"); }
auto EventCameraComponent::OnCreated() -> void { NotBuilt("EventCameraComponent::OnCreated"); }
auto EventCameraComponent::OnFixedUpdate() -> void { NotBuilt("EventCameraComponent::OnFixedUpdate"); }
auto EventCameraComponent::OnLateUpdate() -> void { NotBuilt("EventCameraComponent::OnLateUpdate"); }
auto DisplayItems::UpdateDisplayItems() -> void { NotBuilt("DisplayItems::UpdateDisplayItems"); }
// The item pointer is not read, so a null one passes through without harm.
auto DisplayItems::GenerateIcon(int32_t, const ItemElement*) -> void { NotBuilt("DisplayItems::GenerateIcon"); }
auto DisplayItems::UnloadAllObject() -> void { NotBuilt("DisplayItems::UnloadAllObject"); }
// The Task is default-made and has no coroutine frame of this method behind it.
auto DisplayItems::Refresh() -> Task {
  NotBuilt("DisplayItems::Refresh");
  return {};
}
// Starting this component schedules no work, so nothing here sets up state for its OnFixedUpdate.
auto NpcRandomAction::OnStarted() -> Task {
  NotBuilt("NpcRandomAction::OnStarted");
  return {};
}
auto NpcRandomAction::OnFixedUpdate() -> void { NotBuilt("NpcRandomAction::OnFixedUpdate"); }
// Takes the component by reference, so a caller must have a live one at hand; null cannot be
// expressed.
auto EventComponent::EventStart(EventMode, Component&) -> void { NotBuilt("EventComponent::EventStart"); }
auto EventComponent::OnCreated() -> void { NotBuilt("EventComponent::OnCreated"); }
auto EventComponent::OnFixedUpdate() -> void { NotBuilt("EventComponent::OnFixedUpdate"); }
auto EventComponent::Act(const ActionObjectData&) -> void { NotBuilt("EventComponent::Act"); }
// The manager has both a fixed-step hook and a per-frame one below. Their labels differ, so
// reports show which of the two loops is running.
auto EventComponentManager::OnStarted() -> Task {
  NotBuilt("EventComponentManager::OnStarted");
  return {};
}
auto EventComponentManager::OnFixedUpdate() -> void { NotBuilt("EventComponentManager::OnFixedUpdate"); }
auto EventComponentManager::OnUpdate() -> void { NotBuilt("EventComponentManager::OnUpdate"); }
// Both the action and the text are by-value copies that die at the end of the call. OnFixedUpdate
// therefore has nothing from here to fire.
auto EvolutionDungionEventTriger::SetInfo(Function<void()>, std::string) -> void {
  NotBuilt("EvolutionDungionEventTriger::SetInfo");
}
auto EvolutionDungionEventTriger::OnFixedUpdate() -> void { NotBuilt("EvolutionDungionEventTriger::OnFixedUpdate"); }
// Both arguments are references and so cannot be null, but the result is: no controller is
// attached to the object that was passed in.
auto FieldObjectController::Create(SceneObject&, const FieldObjectElement&) -> FieldObjectController* {
  NotBuilt("FieldObjectController::Create");
  return {};
}
// Returns at once, with no objects removed or placed, so awaiting code must not take completion as
// proof of a reset.
auto FieldObjectManager::ResetFieldObjects(int32_t) -> Task {
  NotBuilt("FieldObjectManager::ResetFieldObjects");
  return {};
}
auto FieldObjectManager::CreateFieldFixedObject(const FieldElement*, int32_t) -> Task {
  NotBuilt("FieldObjectManager::CreateFieldFixedObject");
  return {};
}
auto FieldObjectManager::ClearObjectData() -> void { NotBuilt("FieldObjectManager::ClearObjectData"); }
auto FieldObjectManager::UpdateTimes() -> void { NotBuilt("FieldObjectManager::UpdateTimes"); }
// The string is taken by value. For a Task that matters once a body suspends, because a coroutine
// frame keeps its own copy of a value but only the reference of a reference parameter.
auto FieldObjectManager::ArrangementObject(const FieldObjectElement*, std::string) -> Task {
  NotBuilt("FieldObjectManager::ArrangementObject");
  return {};
}
// Reports its own name and does not forward to ArrangementObject, although the parameters are the
// same.
auto FieldObjectManager::ArrangementHideObject(const FieldObjectElement*, std::string) -> Task {
  NotBuilt("FieldObjectManager::ArrangementHideObject");
  return {};
}
// The pointer is passed over unread, so null and a dying object are treated alike.
auto FieldObjectManager::Announce(FieldObjectController*) -> void { NotBuilt("FieldObjectManager::Announce"); }
// A null owner for each summon, so code that follows a summon back to its summoner has to handle
// having none.
auto SummonMobInfo::ownerFPC() const -> FieldPlayerController* {
  NotBuilt("SummonMobInfo::ownerFPC");
  return {};
}
// The flag is not stored. RenderChange(true) followed by IsModelRender() still gives false.
auto FieldPlayerController::RenderChange(bool) -> void { NotBuilt("FieldPlayerController::RenderChange"); }
auto FieldPlayerController::IsModelRender() const -> bool {
  NotBuilt("FieldPlayerController::IsModelRender");
  return {};
}
// False for all, so a search that filters by this finds no one to target.
auto FieldPlayerController::isTargetable() const -> bool {
  NotBuilt("FieldPlayerController::isTargetable");
  return {};
}
// Answers false without looking at a camera or a position.
auto FieldPlayerController::IsInScreen() const -> bool {
  NotBuilt("FieldPlayerController::IsInScreen");
  return {};
}
// The optional separates a miss from a distance of 0: this result is empty, so has_value() is
// false, and dereferencing it is undefined behaviour.
auto FieldPlayerController::IsHitScreenPosition(Vector2, float, float) -> std::optional<float> {
  NotBuilt("FieldPlayerController::IsHitScreenPosition");
  return {};
}
// Two Vector3 arguments stand side by side, here and in several setters below. Swapped values
// still compile, so their order has to be checked at the call.
auto FieldPlayerController::SetAdjustMove(Vector3, Vector3, int32_t, bool) -> void {
  NotBuilt("FieldPlayerController::SetAdjustMove");
}
auto FieldPlayerController::SetCastSpell(Vector3, Vector3, int32_t, bool) -> void {
  NotBuilt("FieldPlayerController::SetCastSpell");
}
// Has one Vector3 more than SetCastSpell, so a call with four arguments does not fit unless the
// declaration gives a default.
auto FieldPlayerController::SetInvokeSkill(Vector3, Vector3, int32_t, bool, Vector3) -> void {
  NotBuilt("FieldPlayerController::SetInvokeSkill");
}
auto FieldPlayerController::SetEmotionStartFrom(int32_t, int32_t) -> void {
  NotBuilt("FieldPlayerController::SetEmotionStartFrom");
}
// SetMoveTo and SetMoveImmediate share a parameter list, so exchanging one for the other is a
// change the compiler will not notice.
auto FieldPlayerController::SetMoveTo(Vector3, Vector3) -> void { NotBuilt("FieldPlayerController::SetMoveTo"); }
auto FieldPlayerController::SetMoveImmediate(Vector3, Vector3) -> void {
  NotBuilt("FieldPlayerController::SetMoveImmediate");
}
// StartBlowed and StartKnockback both take a Vector3 and a float, while StartKnockbackPos takes
// the Vector3 alone.
auto FieldPlayerController::StartBlowed(Vector3, float) -> void { NotBuilt("FieldPlayerController::StartBlowed"); }
auto FieldPlayerController::StartKnockback(Vector3, float) -> void {
  NotBuilt("FieldPlayerController::StartKnockback");
}
auto FieldPlayerController::StartKnockbackPos(Vector3) -> void { NotBuilt("FieldPlayerController::StartKnockbackPos"); }
// Does not call DoIdling, so each is reported only when it is called itself.
auto FieldPlayerController::StartIdling() -> void { NotBuilt("FieldPlayerController::StartIdling"); }
auto FieldPlayerController::DoIdling() -> void { NotBuilt("FieldPlayerController::DoIdling"); }
auto FieldPlayerController::UpdateMoveFloorController(bool) -> void {
  NotBuilt("FieldPlayerController::UpdateMoveFloorController");
}
// Returns a const reference, and `return {}` would bind it to a temporary that dies with the call.
// Ending the program avoids handing out a dangling reference.
auto FieldPlayerController::damage_areaS() -> const std::vector<Cylinder>& {
  NotBuilt("FieldPlayerController::damage_areaS");
  std::abort();
}
// A default-made Vector3, not the position of the object, so two characters far apart give the
// same centre.
auto FieldPlayerController::GetCenter() const -> Vector3 {
  NotBuilt("FieldPlayerController::GetCenter");
  return {};
}
// Both corners are default-made and therefore equal, which describes a box without extent.
auto FieldPlayerController::CalculateHitBounds() -> std::pair<Vector3, Vector3> {
  NotBuilt("FieldPlayerController::CalculateHitBounds");
  return {};
}
// The flag is ignored, and no sphere is created that DestroyDebugHitSphere would have to remove.
auto FieldPlayerController::ShowDebugHitSphere(bool) -> void { NotBuilt("FieldPlayerController::ShowDebugHitSphere"); }
auto FieldPlayerController::DestroyDebugHitSphere() -> void {
  NotBuilt("FieldPlayerController::DestroyDebugHitSphere");
}
// Stays false after StartEmotion too, because that method records nothing.
auto FieldPlayerController::isLoopEmotioning() const -> bool {
  NotBuilt("FieldPlayerController::isLoopEmotioning");
  return {};
}
// Does not start StartEmotionInternal, the Task further down, so no emotion is left running for
// EndEmotion.
auto FieldPlayerController::StartEmotion(const EmotionElement*) -> void {
  NotBuilt("FieldPlayerController::StartEmotion");
}
auto FieldPlayerController::EndEmotion() -> void { NotBuilt("FieldPlayerController::EndEmotion"); }
auto FieldPlayerController::EmotionInit() -> void { NotBuilt("FieldPlayerController::EmotionInit"); }
// Two int32_t in a row: exchanged arguments compile without a complaint.
auto FieldPlayerController::SetArenaResultEmotion(int32_t, int32_t) -> void {
  NotBuilt("FieldPlayerController::SetArenaResultEmotion");
}
auto FieldPlayerController::SetMobEmotion(int32_t) -> void { NotBuilt("FieldPlayerController::SetMobEmotion"); }
// The answer is false, which a caller reads as no action standing in the way of an emotion.
auto FieldPlayerController::isAnyActionNotEmotion() const -> bool {
  NotBuilt("FieldPlayerController::isAnyActionNotEmotion");
  return {};
}
// The three Kill variants do not share a path here; the label tells which one was called.
auto FieldPlayerController::Kill() -> void { NotBuilt("FieldPlayerController::Kill"); }
auto FieldPlayerController::KillException() -> void { NotBuilt("FieldPlayerController::KillException"); }
auto FieldPlayerController::KillOnePunch() -> void { NotBuilt("FieldPlayerController::KillOnePunch"); }
// Has the same parameter as Revive but does not call it, and it changes no health.
auto FieldPlayerController::ReviveNoEffect(int32_t) -> void { NotBuilt("FieldPlayerController::ReviveNoEffect"); }
auto FieldPlayerController::Revive(int32_t) -> void { NotBuilt("FieldPlayerController::Revive"); }
// False even right after Kill, as no life state is kept by these methods.
auto FieldPlayerController::isRescuable() const -> bool {
  NotBuilt("FieldPlayerController::isRescuable");
  return {};
}
auto FieldPlayerController::ResetAliveTime() -> void { NotBuilt("FieldPlayerController::ResetAliveTime"); }
auto FieldPlayerController::StopSkill(StopSkillType) -> void { NotBuilt("FieldPlayerController::StopSkill"); }
// This false and the null from UsingSkillElement agree with each other: both describe a character
// with no skill under way.
auto FieldPlayerController::IsAppersSkill() const -> bool {
  NotBuilt("FieldPlayerController::IsAppersSkill");
  return {};
}
auto FieldPlayerController::UsingSkillElement() const -> const SkillElement* {
  NotBuilt("FieldPlayerController::UsingSkillElement");
  return {};
}
// Never reports a step in progress, so a wait that loops until this is true would not end.
auto FieldPlayerController::IsStepping() const -> bool {
  NotBuilt("FieldPlayerController::IsStepping");
  return {};
}
auto FieldPlayerController::SetDefaultSkill(int32_t, const ItemAttributeData&) -> void {
  NotBuilt("FieldPlayerController::SetDefaultSkill");
}
// The value is 0 in a uint8_t, returned without reading the equipment.
// NPCManager::BuildCustomModel does not use it and takes its category from ItemUtil.
auto FieldPlayerController::GetEquipWeaponCategory() const -> uint8_t {
  NotBuilt("FieldPlayerController::GetEquipWeaponCategory");
  return {};
}
// The bool and float are dropped, so EndCast has no cast to close.
auto FieldPlayerController::StartCast(bool, float) -> void { NotBuilt("FieldPlayerController::StartCast"); }
auto FieldPlayerController::EndCast(bool) -> void { NotBuilt("FieldPlayerController::EndCast"); }
auto FieldPlayerController::SetLogTimeSkill(const LongTimeSkillInfoPacket&) -> void {
  NotBuilt("FieldPlayerController::SetLogTimeSkill");
}
// The speed comes back as 0. Dividing a duration by it gives infinity for a positive float, so it
// is usable only as a factor.
auto FieldPlayerController::attackSpeed() const -> float {
  NotBuilt("FieldPlayerController::attackSpeed");
  return {};
}
// As a factor, 0 turns a range of 5 into 0.
auto FieldPlayerController::rollingRangeRate() const -> float {
  NotBuilt("FieldPlayerController::rollingRangeRate");
  return {};
}
// The packet is read by reference and not kept, so the three queries below do not change after it.
auto FieldPlayerController::SetCondition(const CharConditionPacket&) -> void {
  NotBuilt("FieldPlayerController::SetCondition");
}
auto FieldPlayerController::IsCondtion() const -> bool {
  NotBuilt("FieldPlayerController::IsCondtion");
  return {};
}
// False means the action is not restricted. With IsRestrictSkill giving false as well, checks of
// this kind let everything through.
auto FieldPlayerController::IsRestrictActionCondition(ConditionRestrictType) const -> bool {
  NotBuilt("FieldPlayerController::IsRestrictActionCondition");
  return {};
}
auto FieldPlayerController::IsRestrictSkill(int32_t) const -> bool {
  NotBuilt("FieldPlayerController::IsRestrictSkill");
  return {};
}
auto FieldPlayerController::InitBuffStatus() -> void { NotBuilt("FieldPlayerController::InitBuffStatus"); }
// The value is not stored: after SetStatus_attackSpeed(1.5f), attackSpeed() still returns 0. The
// float setters that follow drop their argument in the same way.
auto FieldPlayerController::SetStatus_attackSpeed(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_attackSpeed");
}
auto FieldPlayerController::SetStatus_CoolSpeed(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_CoolSpeed");
}
auto FieldPlayerController::SetStatus_RangeRate(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_RangeRate");
}
auto FieldPlayerController::SetStatus_CollisionRate(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_CollisionRate");
}
// Takes an int32_t among neighbours that take a float. A float argument is converted and loses its
// fraction, so 2.7 arrives as 2.
auto FieldPlayerController::SetStatus_BulletNum(int32_t) -> void {
  NotBuilt("FieldPlayerController::SetStatus_BulletNum");
}
auto FieldPlayerController::SetStatus_MoveSpeed(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_MoveSpeed");
}
auto FieldPlayerController::SetStatus_AvatarScaleAdd(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_AvatarScaleAdd");
}
auto FieldPlayerController::SetStatus_InteractSpeed(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_InteractSpeed");
}
// Doors, treasure boxes and the revive bonus have separate setters beside SetStatus_InteractSpeed.
// None of them calls the general one here.
auto FieldPlayerController::SetStatus_InteractSpeedDoor(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_InteractSpeedDoor");
}
auto FieldPlayerController::SetStatus_InteractSpeedTreasureBox(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_InteractSpeedTreasureBox");
}
auto FieldPlayerController::SetStatus_InteractSpeedReviveBonus(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_InteractSpeedReviveBonus");
}
auto FieldPlayerController::SetStatus_InteractSpeedTreasureBoxDisappearVersion(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_InteractSpeedTreasureBoxDisappearVersion");
}
auto FieldPlayerController::SetStatus_DefaultAttackSpeed(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_DefaultAttackSpeed");
}
auto FieldPlayerController::SetStatus_RollingSpeed(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_RollingSpeed");
}
auto FieldPlayerController::SetStatus_RollingCoolTimeAdd(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_RollingCoolTimeAdd");
}
auto FieldPlayerController::SetStatus_RollingInvincibleTimeAdd(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_RollingInvincibleTimeAdd");
}
// Takes a float, so a bool passed by habit is converted: true arrives as 1.
auto FieldPlayerController::SetStatus_OneHitKill(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_OneHitKill");
}
auto FieldPlayerController::SetStatus_VipCharaScaleAdd(float) -> void {
  NotBuilt("FieldPlayerController::SetStatus_VipCharaScaleAdd");
}
// Takes an int32_t besides the flag, unlike the one-flag setters for super armour and rage.
auto FieldPlayerController::SetStatus_hidding(bool, int32_t) -> void {
  NotBuilt("FieldPlayerController::SetStatus_hidding");
}
auto FieldPlayerController::SetStatus_SuperArmor(bool) -> void {
  NotBuilt("FieldPlayerController::SetStatus_SuperArmor");
}
auto FieldPlayerController::SetStatus_Rage(bool) -> void { NotBuilt("FieldPlayerController::SetStatus_Rage"); }
// Takes an int32_t and not a bool: a call with true compiles and means 1.
auto FieldPlayerController::SetStatus_ShieldEnable(int32_t) -> void {
  NotBuilt("FieldPlayerController::SetStatus_ShieldEnable");
}
// Has an id and one float, where BuffIconSet has two ids and two floats. The order of each
// like-typed pair is not checked by the compiler.
auto FieldPlayerController::StatusValueIconSet(int32_t, float) -> void {
  NotBuilt("FieldPlayerController::StatusValueIconSet");
}
auto FieldPlayerController::BuffIconSet(int32_t, int32_t, float, float) -> void {
  NotBuilt("FieldPlayerController::BuffIconSet");
}
// The End methods take no arguments and have no state to undo here, so calling one twice is the
// same as calling it once.
auto FieldPlayerController::EndHidding() -> void { NotBuilt("FieldPlayerController::EndHidding"); }
auto FieldPlayerController::EndShield() -> void { NotBuilt("FieldPlayerController::EndShield"); }
auto FieldPlayerController::EndSuperArmor() -> void { NotBuilt("FieldPlayerController::EndSuperArmor"); }
auto FieldPlayerController::EndTransform() -> void { NotBuilt("FieldPlayerController::EndTransform"); }
// No timer is started from the float, so there is nothing for InvincibleStop to cut short.
auto FieldPlayerController::InvincibleStart(float, bool) -> void { NotBuilt("FieldPlayerController::InvincibleStart"); }
auto FieldPlayerController::InvincibleStop() -> void { NotBuilt("FieldPlayerController::InvincibleStop"); }
auto FieldPlayerController::StartHitMotion() -> void { NotBuilt("FieldPlayerController::StartHitMotion"); }
// Both this and isFixedAvatarMonster give false, so a branch on the two falls through to the case
// that is neither.
auto FieldPlayerController::isFixedAvatarPlayer() const -> bool {
  NotBuilt("FieldPlayerController::isFixedAvatarPlayer");
  return {};
}
auto FieldPlayerController::isFixedAvatarMonster() const -> bool {
  NotBuilt("FieldPlayerController::isFixedAvatarMonster");
  return {};
}
// Null here and in UsingAvatarDisplay; neither falls back on the other, so callers must be ready
// for having no display data at all.
auto FieldPlayerController::avatarDisplay() const -> const AvatarDisplay* {
  NotBuilt("FieldPlayerController::avatarDisplay");
  return {};
}
auto FieldPlayerController::UsingAvatarDisplay() const -> const AvatarDisplay* {
  NotBuilt("FieldPlayerController::UsingAvatarDisplay");
  return {};
}
// `{}` yields the enumerator whose value is 0, whichever quality that is, and the option settings
// are not consulted.
auto FieldPlayerController::UsingGraphicsQuality() const -> GraphicConfig::QualityType {
  NotBuilt("FieldPlayerController::UsingGraphicsQuality");
  return {};
}
// The shared_ptr comes by value, so this call holds a share for its duration. If the caller moved
// in the last one, the avatar info is released on return.
auto FieldPlayerController::SetAvatar(std::shared_ptr<AvatarObjectInfo>, GraphicConfig::QualityType, FixedAvatarType)
    -> void {
  NotBuilt("FieldPlayerController::SetAvatar");
}
// Takes the display by const reference, while OverWriteReserveAvatarTask takes its own copy. In
// both cases nothing is queued for UpdateSetAvatarTask.
auto FieldPlayerController::ReserveSetAvatarTask(const AvatarDisplay&, int32_t, const ItemAttributeData&,
                                                 GraphicConfig::QualityType) -> void {
  NotBuilt("FieldPlayerController::ReserveSetAvatarTask");
}
auto FieldPlayerController::OverWriteReserveAvatarTask(AvatarDisplay, int32_t, const ItemAttributeData&,
                                                       GraphicConfig::QualityType) -> void {
  NotBuilt("FieldPlayerController::OverWriteReserveAvatarTask");
}
// The quality is not stored, so UsingGraphicsQuality returns the same value before and after this
// call.
auto FieldPlayerController::UpdateGraphicsQuality(GraphicConfig::QualityType) -> void {
  NotBuilt("FieldPlayerController::UpdateGraphicsQuality");
}
auto FieldPlayerController::UpdateGraphicsQualityByOptionSetting() -> void {
  NotBuilt("FieldPlayerController::UpdateGraphicsQualityByOptionSetting");
}
// Both overloads report the same name, so the label does not tell which was called. A literal 0
// picks this int32_t version, while nullptr picks the MonsterElement one.
auto FieldPlayerController::StartSummonerTransform(int32_t) -> TaskHandle<void> {
  NotBuilt("FieldPlayerController::StartSummonerTransform");
  return {};
}
auto FieldPlayerController::StartSummonerTransform(const MonsterElement*) -> TaskHandle<void> {
  NotBuilt("FieldPlayerController::StartSummonerTransform");
  return {};
}
// The handle is default-made. No StartTask call lies behind it, in contrast to
// NPCManager::AddNewNPCStart, whose handle belongs to a running task.
auto FieldPlayerController::EndSummonerTransform() -> TaskHandle<void> {
  NotBuilt("FieldPlayerController::EndSummonerTransform");
  return {};
}
// Null for each name, so attaching something to a bone needs a test first.
auto FieldPlayerController::getBone(const std::string&) const -> SceneObject* {
  NotBuilt("FieldPlayerController::getBone");
  return {};
}
auto FieldPlayerController::allTransforms(SceneObject*) -> void { NotBuilt("FieldPlayerController::allTransforms"); }
// Takes the model by reference and leaves its materials as they are, as does SetMonsterAura.
auto FieldPlayerController::SetModelColor(const MonsterElement&, SceneObject&) -> void {
  NotBuilt("FieldPlayerController::SetModelColor");
}
auto FieldPlayerController::SetMonsterAura(const MonsterElement&, SceneObject&) -> void {
  NotBuilt("FieldPlayerController::SetMonsterAura");
}
// Does not go on to SheatheMotionPlay, so one call gives one report.
auto FieldPlayerController::SheatheWeapon(bool) -> void { NotBuilt("FieldPlayerController::SheatheWeapon"); }
auto FieldPlayerController::SheatheMotionPlay() -> void { NotBuilt("FieldPlayerController::SheatheMotionPlay"); }
auto FieldPlayerController::SheatheCancel() -> void { NotBuilt("FieldPlayerController::SheatheCancel"); }
auto FieldPlayerController::InitWeaponTrans() -> void { NotBuilt("FieldPlayerController::InitWeaponTrans"); }
auto FieldPlayerController::WeaponDispChange(bool) -> void { NotBuilt("FieldPlayerController::WeaponDispChange"); }
auto FieldPlayerController::WeaponTrailDispChange(bool) -> void {
  NotBuilt("FieldPlayerController::WeaponTrailDispChange");
}
auto FieldPlayerController::FindWeaponObject() -> void { NotBuilt("FieldPlayerController::FindWeaponObject"); }
// Stays null after FindWeaponObject too, because that method stores no object.
auto FieldPlayerController::rightWeaponObj() const -> SceneObject* {
  NotBuilt("FieldPlayerController::rightWeaponObj");
  return {};
}
// A null element can be passed straight to AnimPlayWrapper below, whose body does not read it.
auto FieldPlayerController::GetSysMotion(ActionAnimationType) const -> const SysmotionElement* {
  NotBuilt("FieldPlayerController::GetSysMotion");
  return {};
}
// An empty name, which is a valid std::string and not a null; size() is 0 and c_str() may be
// called.
auto FieldPlayerController::GetAnimationName(ActionAnimationType) const -> std::string {
  NotBuilt("FieldPlayerController::GetAnimationName");
  return {};
}
// The string form can tell the caller of failure, and does so with false. The overload for a
// SysmotionElement returns void and cannot.
auto FieldPlayerController::AnimPlayWrapper(const std::string&, bool) -> bool {
  NotBuilt("FieldPlayerController::AnimPlayWrapper");
  return {};
}
// Shares its label with the four-argument overload below, so reports of the two look alike.
auto FieldPlayerController::AnimCrossFadeWrapper(const std::string&, float, bool) -> bool {
  NotBuilt("FieldPlayerController::AnimCrossFadeWrapper");
  return {};
}
auto FieldPlayerController::AnimPlayWrapper(const SysmotionElement*) -> void {
  NotBuilt("FieldPlayerController::AnimPlayWrapper");
}
// The motions and floats alternate: element, float, element, float. Unlike the string form there
// is no result to test.
auto FieldPlayerController::AnimCrossFadeWrapper(const SysmotionElement*, float, const SysmotionElement*, float)
    -> void {
  NotBuilt("FieldPlayerController::AnimCrossFadeWrapper");
}
// Separate from the cross fade above: two floats follow one element, and swapping them still
// compiles.
auto FieldPlayerController::AnimCrossFadeQueuedWrapper(const SysmotionElement*, float, float) -> void {
  NotBuilt("FieldPlayerController::AnimCrossFadeQueuedWrapper");
}
auto FieldPlayerController::SetStandbyAnimation() -> void { NotBuilt("FieldPlayerController::SetStandbyAnimation"); }
auto FieldPlayerController::UpdateSysmotionSound() -> void { NotBuilt("FieldPlayerController::UpdateSysmotionSound"); }
// Changes no material, so ResetSilhouetteColor has nothing to put back.
auto FieldPlayerController::SetSilhouetteColor() -> void { NotBuilt("FieldPlayerController::SetSilhouetteColor"); }
auto FieldPlayerController::ResetSilhouetteColor() -> void { NotBuilt("FieldPlayerController::ResetSilhouetteColor"); }
// No shadow object is made here, which leaves ChangeShadowObject and UpdateShadowPosition without
// one from this source.
auto FieldPlayerController::InitShadowObject() -> void { NotBuilt("FieldPlayerController::InitShadowObject"); }
auto FieldPlayerController::ChangeShadowObject() -> void { NotBuilt("FieldPlayerController::ChangeShadowObject"); }
// The controller is a raw pointer that is neither kept nor destroyed, so it stays in the hands of
// the caller.
auto FieldPlayerController::OccurEffect(EffectController*, bool) -> void {
  NotBuilt("FieldPlayerController::OccurEffect");
}
auto FieldPlayerController::ShowUiOperationEffect(bool) -> void {
  NotBuilt("FieldPlayerController::ShowUiOperationEffect");
}
// Takes two Vector3, whose order is not checked by the compiler.
auto FieldPlayerController::DispWarpEffect(Vector3, Vector3) -> void {
  NotBuilt("FieldPlayerController::DispWarpEffect");
}
auto FieldPlayerController::SetPickUpEffect() -> void { NotBuilt("FieldPlayerController::SetPickUpEffect"); }
// The pointer is not remembered, so UpdateKeeper has no keeper from this call.
auto FieldPlayerController::SetKeeper(PvPvEBattleRoyalObjectController*) -> void {
  NotBuilt("FieldPlayerController::SetKeeper");
}
auto FieldPlayerController::UpdateKeeper() -> void { NotBuilt("FieldPlayerController::UpdateKeeper"); }
auto FieldPlayerController::IsInHpBarViewDist(bool) -> void { NotBuilt("FieldPlayerController::IsInHpBarViewDist"); }
auto FieldPlayerController::LifeBarUpdate(bool, bool) -> void { NotBuilt("FieldPlayerController::LifeBarUpdate"); }
// Returns a handle with no guild request behind it.
auto FieldPlayerController::GuildInfoUpdate() -> TaskHandle<void> {
  NotBuilt("FieldPlayerController::GuildInfoUpdate");
  return {};
}
auto FieldPlayerController::UpdateKillCountIcon() -> void { NotBuilt("FieldPlayerController::UpdateKillCountIcon"); }
// The optional gives three inputs: empty, false and true. All three end the same way here.
auto FieldPlayerController::UpdateToggleIcon(std::optional<bool>) -> void {
  NotBuilt("FieldPlayerController::UpdateToggleIcon");
}
auto FieldPlayerController::UpdateHasKeyIcon() -> void { NotBuilt("FieldPlayerController::UpdateHasKeyIcon"); }
auto FieldPlayerController::UpdateEndBossRanking() -> void { NotBuilt("FieldPlayerController::UpdateEndBossRanking"); }
auto FieldPlayerController::InitPC() -> void { NotBuilt("FieldPlayerController::InitPC"); }
// This overload returns a bool and the packet-only one returns void, yet both report one label.
// False tells the caller that nothing was set up.
auto FieldPlayerController::InitOPC(const AvatarDisplay*, int32_t, const ItemAttributeData&,
                                    const ChrInfoResponsePacket&, bool) -> bool {
  NotBuilt("FieldPlayerController::InitOPC");
  return {};
}
auto FieldPlayerController::InitOPC(const ChrInfoResponsePacket&) -> void {
  NotBuilt("FieldPlayerController::InitOPC");
}
// False, and the packet is not applied. A caller that goes on regardless works with a character
// that has only its constructor values.
auto FieldPlayerController::InitMob(const MobInfoResponsePacket&, const MonsterElement*) -> bool {
  NotBuilt("FieldPlayerController::InitMob");
  return {};
}
// NPCController declares no override of its own, so a created hook called on an NPC arrives here.
auto FieldPlayerController::OnCreated() -> void { NotBuilt("FieldPlayerController::OnCreated"); }
// NPCController overrides this one, so on an NPC its own OnStarted is chosen instead.
auto FieldPlayerController::OnStarted() -> Task {
  NotBuilt("FieldPlayerController::OnStarted");
  return {};
}
// NPCController replaces this with an empty body, so a frame update called on an NPC does not
// reach the report.
auto FieldPlayerController::OnUpdate() -> void { NotBuilt("FieldPlayerController::OnUpdate"); }
auto FieldPlayerController::OnLateUpdate() -> void { NotBuilt("FieldPlayerController::OnLateUpdate"); }
// Does not release the helpers; the destructor does that when the object itself goes.
auto FieldPlayerController::OnDestroyed() -> void { NotBuilt("FieldPlayerController::OnDestroyed"); }
// None of the small Update methods below is called from here, so each appears in a report only
// through a direct call.
auto FieldPlayerController::UpdateCommonTask() -> void { NotBuilt("FieldPlayerController::UpdateCommonTask"); }
auto FieldPlayerController::UpdateAnimationEnable() -> void {
  NotBuilt("FieldPlayerController::UpdateAnimationEnable");
}
auto FieldPlayerController::UpdateSetAvatarTask() -> void { NotBuilt("FieldPlayerController::UpdateSetAvatarTask"); }
auto FieldPlayerController::UpdateShieldEffect() -> void { NotBuilt("FieldPlayerController::UpdateShieldEffect"); }
auto FieldPlayerController::UpdateEmotion() -> void { NotBuilt("FieldPlayerController::UpdateEmotion"); }
auto FieldPlayerController::DoWalking() -> void { NotBuilt("FieldPlayerController::DoWalking"); }
auto FieldPlayerController::DoSkillWalking() -> void { NotBuilt("FieldPlayerController::DoSkillWalking"); }
// False from this and from enableCharacterControllerMove: neither a ground test nor controller
// movement is asked for.
auto FieldPlayerController::isCalcGround() -> bool {
  NotBuilt("FieldPlayerController::isCalcGround");
  return {};
}
auto FieldPlayerController::enableCharacterControllerMove() const -> bool {
  NotBuilt("FieldPlayerController::enableCharacterControllerMove");
  return {};
}
// The Vector3 is passed by reference for changing in place, but it keeps the value the caller gave
// it. The false result goes with that.
auto FieldPlayerController::AdjustVelocity(Vector3&) -> bool {
  NotBuilt("FieldPlayerController::AdjustVelocity");
  return {};
}
// A separate method from AdjustVelocity and AdjustVelocity_Mob; none of the three hands over to
// another.
auto FieldPlayerController::AdjustVelocity_PC(Vector3&) -> bool {
  NotBuilt("FieldPlayerController::AdjustVelocity_PC");
  return {};
}
auto FieldPlayerController::SheatheCountCancel() -> void { NotBuilt("FieldPlayerController::SheatheCountCancel"); }
// Returns a Task, while the public pair above returns a TaskHandle. In this form the public
// methods do not start these.
auto FieldPlayerController::StartSummonerTransformTask(const MonsterElement*) -> Task {
  NotBuilt("FieldPlayerController::StartSummonerTransformTask");
  return {};
}
auto FieldPlayerController::EndSummonerTransformTask() -> Task {
  NotBuilt("FieldPlayerController::EndSummonerTransformTask");
  return {};
}
auto FieldPlayerController::PlaySysmotionSound(const SysmotionElement*, float) -> void {
  NotBuilt("FieldPlayerController::PlaySysmotionSound");
}
// The flag is not kept, so a second call with the same value reports again.
auto FieldPlayerController::SetSuperArmorEffect(bool) -> void {
  NotBuilt("FieldPlayerController::SetSuperArmorEffect");
}
auto FieldPlayerController::SetShieldEffectCount(int32_t) -> void {
  NotBuilt("FieldPlayerController::SetShieldEffectCount");
}
// The label lacks the outer class: search the reports for "Push::Start", not for
// FieldPlayerController. Advance is labelled the same way.
auto FieldPlayerController::Push::Start(Vector3, float, float) -> void { NotBuilt("Push::Start"); }
// Gives a default-made Vector3 that does not depend on what Start received.
auto FieldPlayerController::Push::Advance() -> Vector3 {
  NotBuilt("Push::Advance");
  return {};
}
// Takes the reservation by value and lets it go, so ExecuteInput receives nothing from here. That
// method takes a reference and keeps none.
auto FieldPlayerController::EnqueueInputType(ReserveSkillInfo) -> void {
  NotBuilt("FieldPlayerController::EnqueueInputType");
}
auto FieldPlayerController::ExecuteInput(const ReserveSkillInfo&) -> void {
  NotBuilt("FieldPlayerController::ExecuteInput");
}
auto FieldPlayerController::ExecuteSkillInput(const ReserveSkillInfo&) -> void {
  NotBuilt("FieldPlayerController::ExecuteSkillInput");
}
auto FieldPlayerController::UpdateActions() -> void { NotBuilt("FieldPlayerController::UpdateActions"); }
// False, so a caller that asks before updating goes on with each frame.
auto FieldPlayerController::SkipsFrame() -> bool {
  NotBuilt("FieldPlayerController::SkipsFrame");
  return {};
}
// Dead state, party mark and sheathing each have an update of their own, and UpdateActions does
// not call them here.
auto FieldPlayerController::UpdateDead() -> void { NotBuilt("FieldPlayerController::UpdateDead"); }
auto FieldPlayerController::UpdateDeadEffect() -> void { NotBuilt("FieldPlayerController::UpdateDeadEffect"); }
auto FieldPlayerController::UpdatePartyMark() -> void { NotBuilt("FieldPlayerController::UpdatePartyMark"); }
auto FieldPlayerController::UpdateSheathe() -> void { NotBuilt("FieldPlayerController::UpdateSheathe"); }
auto FieldPlayerController::Move() -> void { NotBuilt("FieldPlayerController::Move"); }
// Returns 0 without a ray or a position, so the result is the same on a hill and in a valley.
auto FieldPlayerController::GroundHeight() -> float {
  NotBuilt("FieldPlayerController::GroundHeight");
  return {};
}
// The target is ignored and the transform stays where it was.
auto FieldPlayerController::TransformWarp(Vector3) -> void { NotBuilt("FieldPlayerController::TransformWarp"); }
auto FieldPlayerController::Knockback() -> void { NotBuilt("FieldPlayerController::Knockback"); }
auto FieldPlayerController::AdjustVelocity_Mob(Vector3&) -> bool {
  NotBuilt("FieldPlayerController::AdjustVelocity_Mob");
  return {};
}
// The last Vector3 is an output by reference and stays untouched, so a caller must initialise it.
// False says that no hit was found.
auto FieldPlayerController::HitCheck(FieldPlayerController&, Vector3, Vector3&) -> bool {
  NotBuilt("FieldPlayerController::HitCheck");
  return {};
}
// False for null as well, since the pointer is not examined.
auto FieldPlayerController::IsObstacle(const FieldPlayerController*) const -> bool {
  NotBuilt("FieldPlayerController::IsObstacle");
  return {};
}
auto FieldPlayerController::EmotionEffectInit() -> void { NotBuilt("FieldPlayerController::EmotionEffectInit"); }
// Reports when it is called, before anything could await it, because it is an ordinary function
// that returns a Task.
auto FieldPlayerController::StartEmotionInternal(const EmotionElement*) -> Task {
  NotBuilt("FieldPlayerController::StartEmotionInternal");
  return {};
}
auto FieldPlayerController::StartMimesisEmotion(int32_t) -> void {
  NotBuilt("FieldPlayerController::StartMimesisEmotion");
}
auto FieldPlayerController::OnEndMimesisEmotion() -> void { NotBuilt("FieldPlayerController::OnEndMimesisEmotion"); }
// Null for each name, so no SysmotionElement results from an emotion.
auto FieldPlayerController::EmotionMotion(const std::string&) const -> const SysmotionElement* {
  NotBuilt("FieldPlayerController::EmotionMotion");
  return {};
}
// AvatarInfo is taken by value, so the caller may change or destroy its own at once.
auto FieldPlayerController::SetAvatarTask(AvatarInfo) -> Task {
  NotBuilt("FieldPlayerController::SetAvatarTask");
  return {};
}
// The first parameter is the float to be changed and the second a value. The reference is left as
// it was: a status of 1 stays 1 whatever is passed second.
auto FieldPlayerController::SetStatus(float&, float, int32_t) -> void { NotBuilt("FieldPlayerController::SetStatus"); }
auto FieldPlayerController::LateUpdateAlpha(float) -> void { NotBuilt("FieldPlayerController::LateUpdateAlpha"); }
// An alpha of 0, and it does not flow into LateUpdateAlpha from here; a caller has to pass it on.
auto FieldPlayerController::HiddingAlpha() -> float {
  NotBuilt("FieldPlayerController::HiddingAlpha");
  return {};
}
auto FieldPlayerController::UpdateShadowPosition(float) -> void {
  NotBuilt("FieldPlayerController::UpdateShadowPosition");
}
auto FieldPlayerController::UpdateWaterEffect(float) -> void { NotBuilt("FieldPlayerController::UpdateWaterEffect"); }
// Empty means no water, which a plain Vector3 could not express. UpdateWaterEffect does not ask
// for it here.
auto FieldPlayerController::GetWaterHeight() const -> std::optional<Vector3> {
  NotBuilt("FieldPlayerController::GetWaterHeight");
  return {};
}
auto FieldPlayerController::ShowSplash(Vector3) -> void { NotBuilt("FieldPlayerController::ShowSplash"); }
// False for each clip name, so the caller must not expect the clip to be playable afterwards.
auto FieldPlayerController::AddClip(const std::string&, bool) -> bool {
  NotBuilt("FieldPlayerController::AddClip");
  return {};
}
auto FieldPlayerController::FindOrCreateMasterBone() -> void {
  NotBuilt("FieldPlayerController::FindOrCreateMasterBone");
}
// Two objects and two Vector3 stand in pairs of like type, so a swap within either pair compiles
// unnoticed.
auto FieldPlayerController::SetWeaponPlace(SceneObject*, SceneObject*, Vector3, Vector3, bool) -> void {
  NotBuilt("FieldPlayerController::SetWeaponPlace");
}
// Puts nothing aside, so a following Pop restores nothing and the character keeps the avatar it
// has.
auto StashAvatar::Stash(FieldPlayerController&) -> void { NotBuilt("StashAvatar::Stash"); }
auto StashAvatar::Pop(FieldPlayerController&) -> void { NotBuilt("StashAvatar::Pop"); }
auto StashAvatar::Clear() -> void { NotBuilt("StashAvatar::Clear"); }
// The shared_ptr parameter is released on return; the stash gains no share in the avatar.
auto StashAvatar::Overwrite(std::shared_ptr<AvatarObjectInfo>, int32_t, const ItemAttributeData&) -> void {
  NotBuilt("StashAvatar::Overwrite");
}
// Null for each seat, the same answer a lookup gives for a seat that no one holds.
auto FieldPlayerManager::GetFieldPlayerBySeatId(SeatNo) const -> FieldPlayerController* {
  NotBuilt("FieldPlayerManager::GetFieldPlayerBySeatId");
  return {};
}
// The two tests are not called, so a condition with side effects sees no candidates.
auto FieldPlayerManager::GetFieldPlayerByScreenPosition(Vector2, float, float, const NpcTest&, const Test&) const
    -> FieldPlayerController* {
  NotBuilt("FieldPlayerManager::GetFieldPlayerByScreenPosition");
  return {};
}
// The two overloads with a result hand back a default-made Characters, while the third writes into
// a list of the caller. The trailing return type is looked up in the class, so Characters would
// need no prefix even if nested.
auto FieldPlayerManager::GetTargets(const FieldPlayerController&, int32_t) const -> Characters {
  NotBuilt("FieldPlayerManager::GetTargets");
  return {};
}
auto FieldPlayerManager::GetTargets(int32_t, TeamType, SeatNo) const -> Characters {
  NotBuilt("FieldPlayerManager::GetTargets");
  return {};
}
// The list is not cleared, so entries from an earlier search remain in it.
auto FieldPlayerManager::GetTargets(Characters&, int32_t, TeamType, SeatNo) const -> void {
  NotBuilt("FieldPlayerManager::GetTargets");
}
// Null for each number, so no character is treated as staff on the strength of this.
auto FieldPlayerManager::GetEventStaffNPC(int32_t) -> const NPCElement* {
  NotBuilt("FieldPlayerManager::GetEventStaffNPC");
  return {};
}
auto FieldPlayerManager::Remove(SeatNo, bool) -> void { NotBuilt("FieldPlayerManager::Remove"); }
auto FieldPlayerManager::Reset() -> void { NotBuilt("FieldPlayerManager::Reset"); }
// Returns 0, whose square is 0 as well. NPCManager::OnUpdate is not affected, as it uses
// MobManager::drawMonsterDistance.
auto FieldPlayerManager::GetDrawDist() const -> float {
  NotBuilt("FieldPlayerManager::GetDrawDist");
  return {};
}
auto GuideLineObject::OnCreated() -> void { NotBuilt("GuideLineObject::OnCreated"); }
auto GuideLineObject::OnUpdate() -> void { NotBuilt("GuideLineObject::OnUpdate"); }
auto GuideLineObject::OnDestroyed() -> void { NotBuilt("GuideLineObject::OnDestroyed"); }
// The label is "HermiteInfo::At", without the outer class. The float has no influence, so points
// taken along a curve all coincide.
auto GuideLineObject::HermiteInfo::At(float) const -> Vector3 {
  NotBuilt("HermiteInfo::At");
  return {};
}
// Draws nothing, so OnDestroyed has no line from here to clean up.
auto GuideLineObject::Draw(const HermiteInfo&, float) -> void { NotBuilt("GuideLineObject::Draw"); }
// The SceneObject may be null by its type, but the controller is a reference and has to exist.
auto LeadObject::Init(SceneObject*, const PvPvEBattleRoyalObjectController&) -> void { NotBuilt("LeadObject::Init"); }
auto LeadObject::OnUpdate() -> void { NotBuilt("LeadObject::OnUpdate"); }
auto TwoBoneIK::Init(SceneObject*) -> void { NotBuilt("TwoBoneIK::Init"); }
auto TwoBoneIK::SetWeight(float, float) -> void { NotBuilt("TwoBoneIK::SetWeight"); }
auto TwoBoneIK::Solve() -> void { NotBuilt("TwoBoneIK::Solve"); }
// Does not use the two floats, so the joint is a default-made Vector3 for any pair.
auto TwoBoneIK::Joint(float, float) const -> Vector3 {
  NotBuilt("TwoBoneIK::Joint");
  return {};
}
// Null: no component is added to the character, and the const reference leaves the character
// itself unchanged.
auto HandIK::SetUpHandIK(const FieldPlayerController&, PosType) -> HandIK* {
  NotBuilt("HandIK::SetUpHandIK");
  return {};
}
auto HandIK::OnLateUpdate() -> void { NotBuilt("HandIK::OnLateUpdate"); }
// Matches SetUpHandIK in its parameters but gives a LegIK; null here as well.
auto LegIK::SetUpLegIK(const FieldPlayerController&, PosType) -> LegIK* {
  NotBuilt("LegIK::SetUpLegIK");
  return {};
}
auto LegIK::FindGround() -> void { NotBuilt("LegIK::FindGround"); }
auto LegIK::CustomLateUpdate() -> void { NotBuilt("LegIK::CustomLateUpdate"); }
// Takes the character by non-const reference, unlike the hand and leg versions. It does not call
// LegIK::SetUpLegIK, so no legs are made on the way to its null.
auto BothLegsIK::Setup(FieldPlayerController&) -> BothLegsIK* {
  NotBuilt("BothLegsIK::Setup");
  return {};
}
auto BothLegsIK::OnLateUpdate() -> void { NotBuilt("BothLegsIK::OnLateUpdate"); }
auto HeadIKBase::Init() -> void { NotBuilt("HeadIKBase::Init"); }
// Both SetTarget overloads report the same name. Neither stores its target, so ResetTarget finds
// none to forget.
auto HeadIKBase::SetTarget(Vector3) -> void { NotBuilt("HeadIKBase::SetTarget"); }
auto HeadIKBase::SetTarget(SceneObject*) -> void { NotBuilt("HeadIKBase::SetTarget"); }
auto HeadIKBase::ResetTarget() -> void { NotBuilt("HeadIKBase::ResetTarget"); }
auto HeadIKBase::OnLateUpdate() -> void { NotBuilt("HeadIKBase::OnLateUpdate"); }
// A default-made Quaternion; what rotation that is depends on the type, so it must not be taken
// for the identity unchecked.
auto HeadIKBase::LookRotation() -> Quaternion {
  NotBuilt("HeadIKBase::LookRotation");
  return {};
}
// No dialog appears, the pointer is null and the callback is destroyed uncalled. Code waiting for
// a ReturnType through it receives none.
auto HomePointReturnControl::CreateDialog(Function<void(ReturnType)>) -> HomePointReturnControl* {
  NotBuilt("HomePointReturnControl::CreateDialog");
  return {};
}
auto HomePointReturnControl::Init() -> void { NotBuilt("HomePointReturnControl::Init"); }
auto HomePointReturnControl::OnUpdate() -> void { NotBuilt("HomePointReturnControl::OnUpdate"); }
auto HomePointReturnControl::OnDestroyed() -> void { NotBuilt("HomePointReturnControl::OnDestroyed"); }
// The text is empty, and since the method is const it could not have cached one in an ordinary
// member.
auto HomePointReturnControl::titleText() const -> std::string {
  NotBuilt("HomePointReturnControl::titleText");
  return {};
}
// A wait of 0, which a countdown reads as already over.
auto HomePointReturnControl::waitTime() const -> float {
  NotBuilt("HomePointReturnControl::waitTime");
  return {};
}
// Null, so the dialog has no FieldElement to take its texts or rules from.
auto HomePointReturnControl::fieldElement() -> const FieldElement* {
  NotBuilt("HomePointReturnControl::fieldElement");
  return {};
}
// Does not run the callback that CreateDialog was given.
auto HomePointReturnControl::Report(ReturnType) -> void { NotBuilt("HomePointReturnControl::Report"); }
// Returns a default-made TaskOf<bool>, which is not the same as an answer of false: no coroutine
// exists that could produce either answer.
auto HomePointReturnControl::ConfirmReturn(bool) -> TaskOf<bool> {
  NotBuilt("HomePointReturnControl::ConfirmReturn");
  return {};
}
// The flag is not stored, so OnUpdate and the button handler of this variant do not see it.
auto HomePointReturnControl_PvPvE::SetRevivable(bool) -> void {
  NotBuilt("HomePointReturnControl_PvPvE::SetRevivable");
}
// Reports the derived name alone, as it does not call HomePointReturnControl::Init.
auto HomePointReturnControl_PvPvE::Init() -> void { NotBuilt("HomePointReturnControl_PvPvE::Init"); }
auto HomePointReturnControl_PvPvE::OnUpdate() -> void { NotBuilt("HomePointReturnControl_PvPvE::OnUpdate"); }
// Gives the same empty text for 30 seconds and for 0; the float is not formatted.
auto HomePointReturnControl_PvPvE::GetRemainTimeText(float) const -> std::string {
  NotBuilt("HomePointReturnControl_PvPvE::GetRemainTimeText");
  return {};
}
auto HomePointReturnControl_PvPvE::OnWaitTimeOver() -> void {
  NotBuilt("HomePointReturnControl_PvPvE::OnWaitTimeOver");
}
auto HomePointReturnControl_PvPvE::OnClickReturn() -> void { NotBuilt("HomePointReturnControl_PvPvE::OnClickReturn"); }
auto HomePointReturnControl_ManualRevive_Item::Init() -> void {
  NotBuilt("HomePointReturnControl_ManualRevive_Item::Init");
}
// The optional<bool> inside the task is meant for three outcomes: empty, false and true. The
// default-made task carries none of them, and the condition passed as a Function is not asked.
auto HomePointReturnControl_ManualRevive_Item::ItemBuyButtonTask(const FieldElement*, Ref<FieldPlayerController>,
                                                                 Function<bool()>) -> TaskOf<std::optional<bool>> {
  NotBuilt("HomePointReturnControl_ManualRevive_Item::ItemBuyButtonTask");
  return {};
}
auto HomePointReturnControl_ManualRevive_Item::GetRemainTimeText(float) const -> std::string {
  NotBuilt("HomePointReturnControl_ManualRevive_Item::GetRemainTimeText");
  return {};
}
auto HomePointReturnControl_ManualRevive_Item::OnWaitTimeOver() -> void {
  NotBuilt("HomePointReturnControl_ManualRevive_Item::OnWaitTimeOver");
}
auto HomePointReturnControl_ManualRevive_Item::OnClickReturn() -> void {
  NotBuilt("HomePointReturnControl_ManualRevive_Item::OnClickReturn");
}
// Does not start ItemBuyButtonTask, so a click leads to this one report only.
auto HomePointReturnControl_ManualRevive_Item::OnClickItemBuy() -> void {
  NotBuilt("HomePointReturnControl_ManualRevive_Item::OnClickItemBuy");
}
// An empty name, whatever the drop contains.
auto MobDropObject::overheadName() const -> std::string {
  NotBuilt("MobDropObject::overheadName");
  return {};
}
// The squared distance is 0, so it passes any limit test: with a reach of 3, 0 <= 9 holds. It must
// be compared with a square, not with the reach itself.
auto MobDropObject::toPlayerDistSqr() const -> float {
  NotBuilt("MobDropObject::toPlayerDistSqr");
  return {};
}
// Does not split the packet into calls of the DropItemData overload below. Both use the same
// label.
auto MobDropManager::Add(const DropEventPacket&) -> void { NotBuilt("MobDropManager::Add"); }
auto MobDropManager::Add(const DropItemData&, int32_t) -> void { NotBuilt("MobDropManager::Add"); }
// The object may be null, as it is not read, and it is not passed on to Touch.
auto MobDropManager::OnAction(ISelectableObject*) -> void { NotBuilt("MobDropManager::OnAction"); }
auto MobDropManager::Touch(MobDropObject&) -> void { NotBuilt("MobDropManager::Touch"); }
// The packet form does not forward to the int32_t form, although both carry the label
// "MobDropManager::Remove".
auto MobDropManager::Remove(const DropPickResponsePacket&) -> void { NotBuilt("MobDropManager::Remove"); }
auto MobDropManager::Remove(int32_t) -> void { NotBuilt("MobDropManager::Remove"); }
auto MobDropManager::Reset() -> void { NotBuilt("MobDropManager::Reset"); }
// Null, even though toPlayerDistSqr reports 0 for each drop; the two do not consult each other.
auto MobDropManager::GetNearestObject(Vector3, float) const -> MobDropObject* {
  NotBuilt("MobDropManager::GetNearestObject");
  return {};
}
// A default-made Color for each item, which ApplyColor in turn does not put on an object.
auto MobDropManager::GetColor(const ItemElement&) -> Color {
  NotBuilt("MobDropManager::GetColor");
  return {};
}
auto MobDropManager::ApplyColor(SceneObject&, Color) -> void { NotBuilt("MobDropManager::ApplyColor"); }
auto MobDropManager::OnUpdate() -> void { NotBuilt("MobDropManager::OnUpdate"); }
// Returns a default-made Vector3, not the one passed in, so drops placed by it would all share one
// spot.
auto MobDropManager::GetDropPosition(Vector3, float, int32_t) const -> Vector3 {
  NotBuilt("MobDropManager::GetDropPosition");
  return {};
}
// Empty means that no slot was found. That fits IsFree, which says false for each pair of
// positions.
auto MobDropManager::FreeSlot(Vector3, int32_t) const -> std::optional<Vector3> {
  NotBuilt("MobDropManager::FreeSlot");
  return {};
}
auto MobDropManager::IsFree(Vector3, Vector3) const -> bool {
  NotBuilt("MobDropManager::IsFree");
  return {};
}
auto MobDropManager::UpdateFlight(MobDropObject&) -> void { NotBuilt("MobDropManager::UpdateFlight"); }
// False for each drop, so a filter by this leaves an empty selection.
auto MobDropManager::IsCandidate(const MobDropObject&) const -> bool {
  NotBuilt("MobDropManager::IsCandidate");
  return {};
}
// Returns null and creates no monster, so the caller must not set anything on the result untested.
auto MobManager::AddNewMob(SeatNo, int32_t, Vector3, Vector3) -> FieldPlayerController* {
  NotBuilt("MobManager::AddNewMob");
  return {};
}
auto MobManager::RemoveSpownMonster(FieldPlayerController*) -> void { NotBuilt("MobManager::RemoveSpownMonster"); }
// Null for each seat, which agrees with AddNewMob adding no one.
auto MobManager::FindSpownMonsterBySeatId(SeatNo) const -> FieldPlayerController* {
  NotBuilt("MobManager::FindSpownMonsterBySeatId");
  return {};
}
// Takes the same search values as NPCManager::GetFieldPlayerByScreenPosition, but the condition
// here gets a FieldPlayerController and is not called.
auto MobManager::GetFieldPlayerByScreenPosition(Vector2, float, float,
                                                const Function<bool(FieldPlayerController&)>&) const
    -> FieldPlayerController* {
  NotBuilt("MobManager::GetFieldPlayerByScreenPosition");
  return {};
}
auto MobManager::UpdateLifeBarPanel(bool, bool) -> void { NotBuilt("MobManager::UpdateLifeBarPanel"); }
auto MobManager::Reset() -> void { NotBuilt("MobManager::Reset"); }
// The path is moved or copied into the parameter and then discarded. Nothing enters the cache, so
// ClearCache has nothing of it to free.
auto MobManager::LoadMonsterResourceToCache(std::string) -> Task {
  NotBuilt("MobManager::LoadMonsterResourceToCache");
  return {};
}
auto MobManager::ClearCache() -> void { NotBuilt("MobManager::ClearCache"); }
auto MobManager::OnUpdate() -> void { NotBuilt("MobManager::OnUpdate"); }
// False, so a clean-up that asks this keeps each character.
auto MobManager::IsGone(FieldPlayerController&) const -> bool {
  NotBuilt("MobManager::IsGone");
  return {};
}
auto MobManager::UpdateRendering(FieldPlayerController&) -> void { NotBuilt("MobManager::UpdateRendering"); }
auto MoveFloor::Update() -> void { NotBuilt("MoveFloor::Update"); }
auto MoveFloor::LateUpdate() -> void { NotBuilt("MoveFloor::LateUpdate"); }
auto MoveFloor::ResetPosition() -> void { NotBuilt("MoveFloor::ResetPosition"); }
// A default-made movement, unaffected by Update and LateUpdate, which record no positions here.
auto MoveFloor::moveDelta() const -> Vector3 {
  NotBuilt("MoveFloor::moveDelta");
  return {};
}
// Leaves m_npcElement at its initial null, so the getter of the same name goes on returning null
// whatever element is passed.
auto NPCController::npcElement(const NPCElement*) -> void { NotBuilt("NPCController::npcElement"); }
// InitEmptyNPCTask calls this after enabling the NPC and before choosing a model, so no model can
// be expected at this point.
auto NPCController::Init() -> void { NotBuilt("NPCController::Init"); }
// BuildCustomModel calls this last, also when no avatar could be generated, so it can run on an
// NPC without a model.
auto NPCController::InitCustomNPC() -> void { NotBuilt("NPCController::InitCustomNPC"); }
auto NPCController::SetName(const std::string&) -> void { NotBuilt("NPCController::SetName"); }
// isRendering is not changed. When it differs from isSeen, NPCManager::OnUpdate therefore makes
// the same call again at its next check, a little over a second later.
auto NPCController::SetVisible(bool) -> void { NotBuilt("NPCController::SetVisible"); }
// isDisplayableTime stays false, so IsForceDisp is false and NPCManager::OnUpdate works out isSeen
// as false even at distance 0.
auto NPCController::CheckDispAtLevelAndTime() -> void { NotBuilt("NPCController::CheckDispAtLevelAndTime"); }
// Does not start ExecNPCTapTask, and m_isUpdateTask is left alone.
auto NPCController::ExecNPCTap() -> void { NotBuilt("NPCController::ExecNPCTap"); }
// Static in the class, so element and character come as arguments and the character need not be an
// NPCController. The Ref is by value, which would keep it testable after a suspension.
auto NPCController::ExecNPCFunctionTask(const NPCElement*, Ref<FieldPlayerController>) -> Task {
  NotBuilt("NPCController::ExecNPCFunctionTask");
  return {};
}
// False makes each NPC count as a person: tap radii stay at adjustRadius without the factor of
// 2.5, and at Low quality no NPC is exempt from the LOD model.
auto NPCController::isObjNPC() const -> bool {
  NotBuilt("NPCController::isObjNPC");
  return {};
}
// Does not call FieldPlayerController::OnStarted, so starting an NPC yields only this report.
auto NPCController::OnStarted() -> Task {
  NotBuilt("NPCController::OnStarted");
  return {};
}
// Overrides the base version without calling it, so the common late work of a character is not
// requested for an NPC.
auto NPCController::OnLateUpdate() -> void { NotBuilt("NPCController::OnLateUpdate"); }
auto NPCController::ExecNPCTapTask() -> Task {
  NotBuilt("NPCController::ExecNPCTapTask");
  return {};
}
// The motion name is passed by value, so a caller may hand in a temporary. The wait flag has no
// effect, as no clip is started.
auto NPCController::AnimationPlay(std::string, bool) -> Task {
  NotBuilt("NPCController::AnimationPlay");
  return {};
}
auto NPCController::AddResidentEffect() -> void { NotBuilt("NPCController::AddResidentEffect"); }
auto NPCManager::CreateEmptyNPC(const NPCElement*) -> NPCController* {
  NotBuilt("NPCManager::CreateEmptyNPC");
  return {};
}
auto NPCManager::InitEmptyNPCTask(Function<void(NPCController*)>, Ref<NPCController>) -> Task {
  NotBuilt("NPCManager::InitEmptyNPCTask");
  return {};
}
auto NPCManager::AddNewNPCStart(Function<void(NPCController*)>, const NPCElement*) -> TaskHandle<void> {
  NotBuilt("NPCManager::AddNewNPCStart");
  return {};
}
auto NPCManager::AddNPCTask(Function<void(NPCController*)>, const NPCElement*) -> Task {
  NotBuilt("NPCManager::AddNPCTask");
  return {};
}
auto NPCManager::GetFieldPlayerByScreenPosition(Vector2, float, float, const Function<bool(NPCController&)>&) const
    -> NPCController* {
  NotBuilt("NPCManager::GetFieldPlayerByScreenPosition");
  return {};
}
auto NPCManager::Reset() -> void { NotBuilt("NPCManager::Reset"); }
auto NPCManager::OnUpdate() -> void { NotBuilt("NPCManager::OnUpdate"); }
auto NPCManager::CreateDrawNPCList() -> void { NotBuilt("NPCManager::CreateDrawNPCList"); }
auto NPCManager::CheckDisplayAtLevelAndTime() -> void { NotBuilt("NPCManager::CheckDisplayAtLevelAndTime"); }
auto NPCManager::LoadModel(Ref<NPCController>) -> TaskOf<bool> {
  NotBuilt("NPCManager::LoadModel");
  return {};
}
auto NPCManager::BuildCustomModel(Ref<NPCController>) -> TaskOf<bool> {
  NotBuilt("NPCManager::BuildCustomModel");
  return {};
}
// Null, and the packet is not stored, so a later GetOPCBySeatId does not find the player either.
auto OPCManager::AddNewOPC(const ChrInfoResponsePacket&, Vector3, Vector3, bool) -> FieldPlayerController* {
  NotBuilt("OPCManager::AddNewOPC");
  return {};
}
// Keeps none of the display data, so nothing waits here for a player who arrives later.
auto OPCManager::AddAvatarInfoTemp(SeatNo, const AvatarDisplay&, int32_t, const ItemAttributeData&) -> void {
  NotBuilt("OPCManager::AddAvatarInfoTemp");
}
auto OPCManager::GetOPCBySeatId(SeatNo) const -> FieldPlayerController* {
  NotBuilt("OPCManager::GetOPCBySeatId");
  return {};
}
// Looks up by player number where GetOPCBySeatId uses a SeatNo. Both give null, so neither can
// serve as a fallback for the other.
auto OPCManager::GetOPCByPlayerNo(int32_t) const -> FieldPlayerController* {
  NotBuilt("OPCManager::GetOPCByPlayerNo");
  return {};
}
// An empty list of raw pointers. Such pointers give no sign when their object dies, so they should
// not be kept across frames.
auto OPCManager::GetTeamMember() const -> std::vector<FieldPlayerController*> {
  NotBuilt("OPCManager::GetTeamMember");
  return {};
}
auto OPCManager::GetFieldPlayerByScreenPosition(Vector2, float, float,
                                                const Function<bool(FieldPlayerController&)>&) const
    -> FieldPlayerController* {
  NotBuilt("OPCManager::GetFieldPlayerByScreenPosition");
  return {};
}
auto OPCManager::Remove(FieldPlayerController*, bool) -> void { NotBuilt("OPCManager::Remove"); }
auto OPCManager::Reset() -> void { NotBuilt("OPCManager::Reset"); }
auto OPCManager::UpdateLifeBarPanel(bool, bool) -> void { NotBuilt("OPCManager::UpdateLifeBarPanel"); }
// The optional team may be empty; empty and filled alike give false.
auto OPCManager::IsSpectator(std::optional<TeamType>) const -> bool {
  NotBuilt("OPCManager::IsSpectator");
  return {};
}
// A count of 0, so a limit on drawn players taken from it admits none.
auto OPCManager::GetDrawPersonNum() const -> int32_t {
  NotBuilt("OPCManager::GetDrawPersonNum");
  return {};
}
auto OPCManager::CheckPvField() -> void { NotBuilt("OPCManager::CheckPvField"); }
auto OPCManager::OnCreated() -> void { NotBuilt("OPCManager::OnCreated"); }
auto OPCManager::OnUpdate() -> void { NotBuilt("OPCManager::OnUpdate"); }
// Not reached from AddNewOPC, which returns null by itself.
auto OPCManager::CreateOPC(SeatNo, Vector3, Vector3) -> FieldPlayerController* {
  NotBuilt("OPCManager::CreateOPC");
  return {};
}
// False for each player, so a list filled by this test stays empty.
auto OPCManager::IsInRange(const FieldPlayerController&) const -> bool {
  NotBuilt("OPCManager::IsInRange");
  return {};
}
auto OPCManager::UpdateExistOPCIdList() -> void { NotBuilt("OPCManager::UpdateExistOPCIdList"); }
auto OPCManager::CreateDrawOPCList() -> void { NotBuilt("OPCManager::CreateDrawOPCList"); }
// A maximum of 0, independent of the draw count above.
auto OPCManager::MaxPvpPersonNum() const -> int32_t {
  NotBuilt("OPCManager::MaxPvpPersonNum");
  return {};
}
// This and TagToObjectType do not undo each other here: a type of value 3 gives an empty tag, and
// any tag gives the type of value 0.
auto ObjectManager::ObjectTypeToTag(ObjectType) -> std::string {
  NotBuilt("ObjectManager::ObjectTypeToTag");
  return {};
}
// The view is not copied, so the text behind it has to live only for the length of the call.
auto ObjectManager::TagToObjectType(std::string_view) -> ObjectType {
  NotBuilt("ObjectManager::TagToObjectType");
  return {};
}
// The pointer overload does not forward to the one with tags, and both report one label.
auto ObjectManager::AddObject(SceneObject*) -> void { NotBuilt("ObjectManager::AddObject"); }
auto ObjectManager::AddObject(SceneObject&, std::span<const std::string_view>) -> void {
  NotBuilt("ObjectManager::AddObject");
}
auto ObjectManager::Remove(SceneObject&) -> void { NotBuilt("ObjectManager::Remove"); }
auto ObjectManager::Cleanup() -> void { NotBuilt("ObjectManager::Cleanup"); }
// Null for each tag and range, so a search never names an object that Remove should have dropped.
auto ObjectManager::GetNearPosObject(Vector3, float, std::string_view) const -> SceneObject* {
  NotBuilt("ObjectManager::GetNearPosObject");
  return {};
}
// A default-made position, not that of the chair object passed in.
auto ObjectManager::GetSitdownChairPosition(const SceneObject&) -> Vector3 {
  NotBuilt("ObjectManager::GetSitdownChairPosition");
  return {};
}
// No target is stored, so MoveImmediate and OnLateUpdate have none to follow.
auto PlayerCamera::SetEventTarget(SceneObject*, float, bool) -> void { NotBuilt("PlayerCamera::SetEventTarget"); }
auto PlayerCamera::ResetRotation() -> void { NotBuilt("PlayerCamera::ResetRotation"); }
auto PlayerCamera::Reposition(Quaternion) -> void { NotBuilt("PlayerCamera::Reposition"); }
auto PlayerCamera::MoveImmediate() -> void { NotBuilt("PlayerCamera::MoveImmediate"); }
auto PlayerCamera::MoveForward() -> void { NotBuilt("PlayerCamera::MoveForward"); }
auto PlayerCamera::setSkillMode(Vector3, Vector3, float) -> void { NotBuilt("PlayerCamera::setSkillMode"); }
auto PlayerCamera::CheckFixedCameraMode(int32_t) -> void { NotBuilt("PlayerCamera::CheckFixedCameraMode"); }
// Three floats in a row: the compiler cannot notice an exchanged pair.
auto PlayerCamera::SetFixedCameraData(float, float, float) -> void { NotBuilt("PlayerCamera::SetFixedCameraData"); }
// The pair is 0 and 0, so a distance clamped between the two becomes 0.
auto PlayerCamera::distanceLimits() const -> std::pair<float, float> {
  NotBuilt("PlayerCamera::distanceLimits");
  return {};
}
auto PlayerCamera::CallShake() -> void { NotBuilt("PlayerCamera::CallShake"); }
// The parameter is a uint8_t, so an int argument is narrowed: 256 arrives as 0. The version
// without arguments has the same label.
auto PlayerCamera::CallShake(uint8_t) -> void { NotBuilt("PlayerCamera::CallShake"); }
auto PlayerCamera::OnCreated() -> void { NotBuilt("PlayerCamera::OnCreated"); }
auto PlayerCamera::OnStarted() -> Task {
  NotBuilt("PlayerCamera::OnStarted");
  return {};
}
auto PlayerCamera::OnLateUpdate() -> void { NotBuilt("PlayerCamera::OnLateUpdate"); }
// False, so a caller that asks first leaves the camera where it is.
auto PlayerCamera::CanMove() const -> bool {
  NotBuilt("PlayerCamera::CanMove");
  return {};
}
auto PlayerCamera::Place() -> void { NotBuilt("PlayerCamera::Place"); }
// A yaw speed of 0, as in the two methods below, means no turn however much time passes.
auto PlayerCamera::YawSpeed(float) -> float {
  NotBuilt("PlayerCamera::YawSpeed");
  return {};
}
auto PlayerCamera::SkillYawSpeed() -> float {
  NotBuilt("PlayerCamera::SkillYawSpeed");
  return {};
}
auto PlayerCamera::ForwardYawSpeed() -> float {
  NotBuilt("PlayerCamera::ForwardYawSpeed");
  return {};
}
auto PlayerCamera::Turn(Vector2) -> void { NotBuilt("PlayerCamera::Turn"); }
// The word `class` is needed: inside PlayerController the plain name TargetCameraWork finds this
// method, and only the elaborated form finds the type. The result is null.
auto PlayerController::TargetCameraWork() const -> class TargetCameraWork* {
  NotBuilt("PlayerController::TargetCameraWork");
  return {};
}
// The result is a reference to a shared_ptr, so even a null one would need an object that outlives
// the call. With none at hand, the program ends instead.
auto PlayerController::DefaultAttackSkill() const -> const std::shared_ptr<SkillInstance>& {
  NotBuilt("PlayerController::DefaultAttackSkill");
  std::abort();
}
// Ends the program like DefaultAttackSkill, so a caller cannot test its way round it with a null
// check.
auto PlayerController::DefaultStepSkill() const -> const std::shared_ptr<SkillInstance>& {
  NotBuilt("PlayerController::DefaultStepSkill");
  std::abort();
}
// False tells the caller that the skill did not start. The shared_ptr is taken by reference, so
// its count does not change.
auto PlayerController::StartSkill(const std::shared_ptr<SkillInstance>&, const std::string&, Vector2) -> bool {
  NotBuilt("PlayerController::StartSkill");
  return {};
}
// The three queries here all say false, which describes a player free to act.
auto PlayerController::IsInvokingSkill() const -> bool {
  NotBuilt("PlayerController::IsInvokingSkill");
  return {};
}
auto PlayerController::IsAttacking() const -> bool {
  NotBuilt("PlayerController::IsAttacking");
  return {};
}
auto PlayerController::IsChain(int32_t) const -> bool {
  NotBuilt("PlayerController::IsChain");
  return {};
}
// A cool time of 0 for each SkillElement, so a skill would count as ready again at once.
auto PlayerController::CalcSkillCoolTime(const SkillElement&, bool) const -> float {
  NotBuilt("PlayerController::CalcSkillCoolTime");
  return {};
}
// False here and in ConsumeSkillCost: the cost cannot be met and nothing is deducted.
auto PlayerController::HasSkillCost(const SkillElement&) const -> bool {
  NotBuilt("PlayerController::HasSkillCost");
  return {};
}
auto PlayerController::ConsumeSkillCost(const SkillElement&) -> bool {
  NotBuilt("PlayerController::ConsumeSkillCost");
  return {};
}
// Has the parameters of FieldPlayerController::SetDefaultSkill but its own label, so the report
// shows which class was reached.
auto PlayerController::SetDefaultSkill(int32_t, const ItemAttributeData&) -> void {
  NotBuilt("PlayerController::SetDefaultSkill");
}
// Both overloads give a default-made Vector3 and the same label. The one with two floats ignores
// them, so pushing a stick fully makes no difference.
auto PlayerController::GetInputDirection() const -> Vector3 {
  NotBuilt("PlayerController::GetInputDirection");
  return {};
}
auto PlayerController::GetInputDirection(float, float) -> Vector3 {
  NotBuilt("PlayerController::GetInputDirection");
  return {};
}
auto PlayerController::SetMoveImmediate(Vector3, Vector3) -> void { NotBuilt("PlayerController::SetMoveImmediate"); }
auto PlayerController::DoIdling() -> void { NotBuilt("PlayerController::DoIdling"); }
auto PlayerController::SendPosToNetwork(Vector3) -> void { NotBuilt("PlayerController::SendPosToNetwork"); }
auto PlayerController::TapPanel(Vector2) -> void { NotBuilt("PlayerController::TapPanel"); }
auto PlayerController::SetEmotionStartFrom(int32_t, int32_t) -> void {
  NotBuilt("PlayerController::SetEmotionStartFrom");
}
// Overloaded with the int32_t form above: a literal 0 selects the number, nullptr selects the
// element.
auto PlayerController::SetEmotionStartFrom(const EmotionElement*, int32_t) -> void {
  NotBuilt("PlayerController::SetEmotionStartFrom");
}
auto PlayerController::SetEmotionEndFrom() -> void { NotBuilt("PlayerController::SetEmotionEndFrom"); }
auto PlayerController::SetEmotionCancelFrom() -> void { NotBuilt("PlayerController::SetEmotionCancelFrom"); }
// Does not call SendEmotion, so a tap is not passed on to the network from here.
auto PlayerController::TapEmotion(const EmotionElement&) -> void { NotBuilt("PlayerController::TapEmotion"); }
// Takes an int32_t and returns bool, while FieldPlayerController::StartCast takes a bool and
// returns nothing. The signatures differ, so neither can override the other.
auto PlayerController::StartCast(int32_t, float) -> bool {
  NotBuilt("PlayerController::StartCast");
  return {};
}
auto PlayerController::UpdateStandbyEmotionController(bool) -> void {
  NotBuilt("PlayerController::UpdateStandbyEmotionController");
}
// The bool parameter makes this a different function from FieldPlayerController::Kill, which has
// none.
auto PlayerController::Kill(bool) -> void { NotBuilt("PlayerController::Kill"); }
auto PlayerController::Revive(int32_t) -> void { NotBuilt("PlayerController::Revive"); }
// Two int32_t whose order the compiler cannot check. No division takes place here, so a zero in
// either is harmless.
auto PlayerController::SetHpRate(int32_t, int32_t) -> void { NotBuilt("PlayerController::SetHpRate"); }
auto PlayerController::currentArenaSeasonId() const -> int32_t {
  NotBuilt("PlayerController::currentArenaSeasonId");
  return {};
}
auto PlayerController::is_camera_man(bool) -> void { NotBuilt("PlayerController::is_camera_man"); }
auto PlayerController::EndHidding() -> void { NotBuilt("PlayerController::EndHidding"); }
auto PlayerController::EndShield() -> void { NotBuilt("PlayerController::EndShield"); }
auto PlayerController::EndTransform() -> void { NotBuilt("PlayerController::EndTransform"); }
auto PlayerController::StartHitMotion() -> void { NotBuilt("PlayerController::StartHitMotion"); }
auto PlayerController::SetStatus_ShieldEnable(int32_t) -> void { NotBuilt("PlayerController::SetStatus_ShieldEnable"); }
auto PlayerController::StartEffect(EffectType, const std::string&, float) -> void {
  NotBuilt("PlayerController::StartEffect");
}
// The handle belongs to no request, and SetEquipSet is not called as a result of it.
auto PlayerController::FetchEquipSet() -> TaskHandle<void> {
  NotBuilt("PlayerController::FetchEquipSet");
  return {};
}
// The two overloads differ only in the type of the response and share a label. The index is not
// checked against any range here.
auto PlayerController::SetEquipSet(size_t, const EquipListResponsePacket&) -> void {
  NotBuilt("PlayerController::SetEquipSet");
}
auto PlayerController::SetEquipSet(size_t, const EquipSetLoadResponse&) -> void {
  NotBuilt("PlayerController::SetEquipSet");
}
// A non-const reference cannot bind to `{}` at all, so std::abort is what lets this compile
// without an object to return.
auto PlayerController::statusEffectData() -> StatusEffectData& {
  NotBuilt("PlayerController::statusEffectData");
  std::abort();
}
// FieldPlayerController builds an ArcanaDatas of its own in its constructor, but this accessor
// does not hand it out and ends the program.
auto PlayerController::arcanaData() -> ArcanaDatas& {
  NotBuilt("PlayerController::arcanaData");
  std::abort();
}
auto PlayerController::isPartyMember() const -> bool {
  NotBuilt("PlayerController::isPartyMember");
  return {};
}
// False, in line with isPartyMember: someone outside a party does not lead one.
auto PlayerController::isMyPartyLeader() const -> bool {
  NotBuilt("PlayerController::isMyPartyLeader");
  return {};
}
// False for interacting and for using items, so callers that ask first do neither.
auto PlayerController::isCanInteract() const -> bool {
  NotBuilt("PlayerController::isCanInteract");
  return {};
}
auto PlayerController::isCanItemUse() const -> bool {
  NotBuilt("PlayerController::isCanItemUse");
  return {};
}
auto PlayerController::isUsingItem() const -> bool {
  NotBuilt("PlayerController::isUsingItem");
  return {};
}
// An interaction speed of 0. Used as a factor it gives no progress; used as a divisor it has to be
// guarded.
auto PlayerController::GetInteractSpeed(int32_t) const -> float {
  NotBuilt("PlayerController::GetInteractSpeed");
  return {};
}
auto PlayerController::SetSilhouetteColor() -> void { NotBuilt("PlayerController::SetSilhouetteColor"); }
auto PlayerController::ResetSilhouetteColor() -> void { NotBuilt("PlayerController::ResetSilhouetteColor"); }
// A default-made Vector3, not where the player stands, so distances measured from it do not follow
// the player.
auto PlayerController::position() const -> Vector3 {
  NotBuilt("PlayerController::position");
  return {};
}
auto PlayerController::OnStarted() -> Task {
  NotBuilt("PlayerController::OnStarted");
  return {};
}
auto PlayerController::OnUpdate() -> void { NotBuilt("PlayerController::OnUpdate"); }
auto PlayerController::OnLateUpdate() -> void { NotBuilt("PlayerController::OnLateUpdate"); }
auto PlayerController::UpdateCoolTimes() -> void { NotBuilt("PlayerController::UpdateCoolTimes"); }
// Returns a fresh, default-made Input and does not call ReadButton, so no button state gets into
// it.
auto PlayerController::ReadButtons() -> Input {
  NotBuilt("PlayerController::ReadButtons");
  return {};
}
// The Input is an output parameter and keeps what the caller put in it.
auto PlayerController::ReadButton(size_t, SkillTouchButtonController&, Input&) -> void {
  NotBuilt("PlayerController::ReadButton");
}
auto PlayerController::ReserveSkill(const Input&) -> void { NotBuilt("PlayerController::ReserveSkill"); }
auto PlayerController::Act(const Input&) -> void { NotBuilt("PlayerController::Act"); }
// False says that no skill goes on. Act does not ask for it here, nor does it fall through to
// Idle.
auto PlayerController::ContinueSkill() -> bool {
  NotBuilt("PlayerController::ContinueSkill");
  return {};
}
auto PlayerController::Idle() -> void { NotBuilt("PlayerController::Idle"); }
auto PlayerController::UpdateAOE(const Skill&, Vector2) -> void { NotBuilt("PlayerController::UpdateAOE"); }
auto PlayerController::isSkillDraging(bool) -> void { NotBuilt("PlayerController::isSkillDraging"); }
// SetMoveImmediate above does not call this, so the two are reported independently.
auto PlayerController::SetMoveImmediateInternal(Vector3, Vector3) -> void {
  NotBuilt("PlayerController::SetMoveImmediateInternal");
}
auto PlayerController::SendPosUpdate() -> void { NotBuilt("PlayerController::SendPosUpdate"); }
auto PlayerController::CheckPortal() -> void { NotBuilt("PlayerController::CheckPortal"); }
// Two int32_t stand on either side of a bool. A number passed in place of the bool is converted,
// so a slip in the order can compile.
auto PlayerController::SendEmotion(int32_t, bool, int32_t) -> void { NotBuilt("PlayerController::SendEmotion"); }
auto PlayerController::SendMoveObjectPos(const EmotionElement&) -> void {
  NotBuilt("PlayerController::SendMoveObjectPos");
}
auto PlayerController::UpdateStandbyEmotion() -> void { NotBuilt("PlayerController::UpdateStandbyEmotion"); }
auto PlayerController::StartStandbyEmotion() -> void { NotBuilt("PlayerController::StartStandbyEmotion"); }
auto PlayerController::SetShaderPlayerPosition() -> void { NotBuilt("PlayerController::SetShaderPlayerPosition"); }
auto PlayerController::CancelTacticalItem(int32_t) -> void { NotBuilt("PlayerController::CancelTacticalItem"); }
// Leaves the velocity unchanged and returns false, without consulting AdjustVelocity_PC of
// FieldPlayerController.
auto PlayerController::AdjustVelocity(Vector3&) -> bool {
  NotBuilt("PlayerController::AdjustVelocity");
  return {};
}
auto PlayerController::DoWalking() -> void { NotBuilt("PlayerController::DoWalking"); }
auto PlayerController::DoSkillWalking() -> void { NotBuilt("PlayerController::DoSkillWalking"); }
// The element may be null, since it is not read. FieldPlayerController has a Task of the same name
// and parameters with a separate label.
auto PlayerController::StartSummonerTransformTask(const MonsterElement*) -> Task {
  NotBuilt("PlayerController::StartSummonerTransformTask");
  return {};
}
auto PlayerController::EndSummonerTransformTask() -> Task {
  NotBuilt("PlayerController::EndSummonerTransformTask");
  return {};
}
// Neither writes to the render settings nor reads them; FromRenderSettings for the other direction
// copies nothing either, so a round trip alters no value.
auto SceneRenderSettings::SetRenderSettings() -> void { NotBuilt("SceneRenderSettings::SetRenderSettings"); }
auto SceneRenderSettings::FromRenderSettings() -> void { NotBuilt("SceneRenderSettings::FromRenderSettings"); }
auto SceneRenderSettings::OnCreated() -> void { NotBuilt("SceneRenderSettings::OnCreated"); }
auto SceneRenderSettings::OnStarted() -> Task {
  NotBuilt("SceneRenderSettings::OnStarted");
  return {};
}
auto TraceScale::OnLateUpdate() -> void { NotBuilt("TraceScale::OnLateUpdate"); }
// False without looking at a setting, so automatic targeting counts as off.
auto TargetCameraWork::autoTargetEnable() -> bool {
  NotBuilt("TargetCameraWork::autoTargetEnable");
  return {};
}
auto TargetCameraWork::SetTarget(FieldPlayerController*) -> void { NotBuilt("TargetCameraWork::SetTarget"); }
auto TargetCameraWork::TargetInit() -> void { NotBuilt("TargetCameraWork::TargetInit"); }
auto TargetCameraWork::OnStarted() -> Task {
  NotBuilt("TargetCameraWork::OnStarted");
  return {};
}
auto TargetCameraWork::OnLateUpdate() -> void { NotBuilt("TargetCameraWork::OnLateUpdate"); }
auto TargetCameraWork::OnHitEvent(FieldPlayerController*, FieldPlayerController*) -> void {
  NotBuilt("TargetCameraWork::OnHitEvent");
}
// The Ref is passed by reference so that it could be replaced, but it keeps pointing at its former
// character.
auto TargetCameraWork::Change(Ref<FieldPlayerController>&, FieldPlayerController*) -> void {
  NotBuilt("TargetCameraWork::Change");
}
// False for each character, null included, so a search bound to this test reaches no one.
auto TargetCameraWork::CanReach(const FieldPlayerController*) const -> bool {
  NotBuilt("TargetCameraWork::CanReach");
  return {};
}
// The comma operator runs NotBuilt first and then yields the default-made Asset, which is allowed
// even when the left side is void. Only the Asset is the return value, and the name passed in is
// not looked up.
Asset MobManager::GetMonsterMeshOrLoad(const std::string&) {
  return NotBuilt("MobManager::GetMonsterMeshOrLoad"), Asset();
}
