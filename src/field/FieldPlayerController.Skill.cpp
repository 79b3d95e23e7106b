/*
 * Ties the character to its skill controller and to the effects of using items. Stopping, state
 * queries and lasting skills go through that controller and the attack collisions, while the speed
 * and range rates combine buffStatus with what the condition manager allows. Equipping a weapon
 * resolves its attribute ids into the effects in elementAttributes. StartCast and EndCast belong
 * together: they share isCasting, the base walking speed and the one castEffect handle.
 */
#include "field/FieldPlayerController.h"
#include "api/AttackCollisions.h"
#include "api/CommonApi.h"
#include "app/GameConstants.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemRandomStatusData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "data/tables/SkillData.h"
#include "field/AttackCollisionManager.h"
#include "items/ItemUtil.h"
#include "net/messages/Combat.h"
#include "resources/EffectManager.h"
#include "skills/FieldPlayerConditionManager.h"
#include "skills/SkillControler.h"

// The movement is cleared even when no skill runs, and the collisions are treated independently of
// it. With NotDeleteCollision the volumes already placed go on hitting after the skill has
// stopped.
void FieldPlayerController::StopSkill(StopSkillType type) {
  if (skillContoroler->isAttacking()) skillContoroler->StopSkill(true);
  moveDirection = {};
  if (type == StopSkillType::DeleteCollisionAll) attackCollisionManager->Dispose();
  if (type == StopSkillType::DeleteCollisionReserved) attackCollisionManager->DisposeReserved();
}

bool FieldPlayerController::IsAppersSkill() const {
  return skillContoroler->CheckSkillState(SkillControler::SkillState::Appears);
}
const SkillElement* FieldPlayerController::UsingSkillElement() const { return skillContoroler->UsingSkillElement; }
bool FieldPlayerController::IsStepping() const {
  return skillContoroler->isAttacking() && UsingSkillElement() && UsingSkillElement()->isAvoidSkill;
}
uint8_t FieldPlayerController::GetEquipWeaponCategory() const {
  return static_cast<uint8_t>(ItemUtil::GetWeaponCategoryNo(equipWeaponItemNo));
}

float FieldPlayerController::attackSpeed() const {
  // The buff is added to 1 and the condition multiplies the sum: a buff of 0.2 under a condition
  // rate of 0.5 gives 1.2 * 0.5 = 0.6.
  return (1 + buffStatus.attackSpeed) * m_condition_manager->AttackSpeedRate();
}
float FieldPlayerController::rollingRangeRate() const {
  return (1 + buffStatus.rolling_range_rate) * m_condition_manager->MoveSpeedRate();
}

void FieldPlayerController::SetDefaultSkill(int32_t weaponItemNo, const ItemAttributeData& attributeData) {
  equipWeaponItemNo = weaponItemNo;
  itemAttributeData = attributeData;
  // Cleared before the early return, so a weapon without attributes doesn't keep the effects of
  // the one before.
  elementAttributes.clear();
  if (!attributeData.item_attribute_id_list) return;
  for (int32_t id : *attributeData.item_attribute_id_list) {
    auto* attribute = gr().itemAttributeData.Find(id);
    if (!attribute || !attribute->elementEffectID) continue;
    if (auto* effect = gr().pvPvEBattleRoyalArcanaEffectData.Find(attribute->elementEffectID)) {
      elementAttributes.push_back(effect);
    }
  }
}

// --- using items

void FieldPlayerController::RemoveEffect(Ref<EffectController>& effect) {
  // Takes the handle by reference and empties it, so that the checks for a running effect
  // elsewhere allow a new one.
  if (effect) EffectManager::instance()->RemoveEffect(effect);
  effect = nullptr;
}

EffectController* FieldPlayerController::MakeEffect(const std::string& effectId, float stayTime) {
  return EffectManager::instance()->MakeEffect(effectId, object().position(), object().rotation(), stayTime, 0, 1,
                                               &object(), this);
}

void FieldPlayerController::StartCast(bool withEffect, float moveSpeed) {
  isCasting = true;
  ConstantData.walkSpeed = moveSpeed;
  if (!withEffect) return RemoveEffect(castEffect);
  // A second start keeps the running effect. The long stay time means that in practice EndCast or
  // a start without effect removes it.
  if (!castEffect) castEffect = MakeEffect(GameConstants::EffectPotionCastID, 3600);
}

void FieldPlayerController::EndCast(bool withEffect) {
  isCasting = false;
  ConstantData.walkSpeed = gr().constData.playerWalkSpeedBase;
  RemoveEffect(castEffect);
  if (withEffect) MakeEffect(GameConstants::EffectPotionCastFinishID, 10);
}

// --- skills that last

/// Those that had begun before the character came into view begin to hit now.
void FieldPlayerController::SetLogTimeSkill(const LongTimeSkillInfoPacket& packet) {
  // The packet replaces the whole list, while the old one is kept for comparison. An id is noted
  // even if its skill is unknown or over.
  auto held = std::exchange(usingLongTimeSkillS, {});
  for (const LongTimeSkillInfo& info : packet.infoS) {
    usingLongTimeSkillS.push_back(info.skillElemId);
    auto* skill = gr().skillData.Find(info.skillElemId);
    // A skill that was already in the last packet has its collisions, and making them again would
    // let it hit twice.
    if (!skill || std::ranges::count(held, info.skillElemId) || info.endTime <= frameClock.realTime) continue;
    // The start is counted back from the end: with an end at 100 and a cool_time of 8 it lies at
    // 92.
    CommonApi::GenerateSkillAttackCollisions(*this, *skill, info.endTime - skill->cool_time, nullptr, true, info.pos,
                                             1);
  }
}
