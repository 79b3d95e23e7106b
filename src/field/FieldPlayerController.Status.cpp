/*
 * Applies the values and protections that are set on the character and shows them as icons and
 * effects. Most setters store into buffStatus and then refresh an icon, where zero means no icon.
 * Hiding, super armour, rage and the shield also make or remove effects, and their End methods act
 * only while the state is on. The shield keeps one list of orbs under a common root, which
 * UpdateShieldEffect turns. Invincibility is a point in real time that the frame update compares
 * with the clock.
 */
#include "field/FieldPlayerController.h"
#include "app/GameConstants.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemGroups.h"
#include "data/tables/MonsterData.h"
#include "field/HitReaction.h"
#include "resources/EffectManager.h"
#include "skills/FieldPlayerConditionManager.h"
#include "skills/StatusEffectData.h"

using Icon = BuffIconElement::Target;

namespace {

constexpr int32_t shieldOrbs = 5;
constexpr float orbSpeed = 120;  // degrees a second

}  // namespace

void FieldPlayerController::InitBuffStatus() {
  buffStatus = {};
  m_condition_manager->StartNormal();
  statusEffectData().OnRevive();
}

// --- icons

void FieldPlayerController::StatusValueIconSet(BuffIconElement::Target target, float value) {
  // The old icon goes first, so a changed value replaces it and zero just removes it. The sign
  // picks the picture: 0.2 shows the up icon, -0.2 the down icon. A target without a record
  // changes nothing.
  auto* icon = gr().buffIconData.Find(static_cast<int32_t>(target));
  if (!icon) return;
  statusEffectData().DeleteStatusValue(icon->id);
  if (value != 0) statusEffectData().AddStatusValue(icon->id, value > 0 ? icon->upIconName : icon->downIconName);
}

void FieldPlayerController::BuffIconSet(int32_t buff_index, int32_t status_type, float status_value, float time_sec) {
  // Deleting comes before the checks, so a time or value of zero is the way to take a buff away.
  // The pair of status_type and buff_index identifies it, which lets several buffs of one type
  // stand side by side.
  statusEffectData().DeleteBuff(status_type, buff_index);
  auto* icon = gr().buffIconData.Find(status_type);
  if (time_sec <= 0 || status_value == 0 || !icon) return;
  statusEffectData().AddBuff(status_type, buff_index, status_value > 0 ? icon->upIconName : icon->downIconName,
                             time_sec);
}

// --- values

void FieldPlayerController::SetStatus(float& status, float value, Icon icon) {
  // Values replace one another and don't add up: 0.2 followed by 0.3 leaves 0.3. For a rate that
  // is read as 1 plus the value, 0 is therefore neutral.
  status = value;
  StatusValueIconSet(icon, value);
}

void FieldPlayerController::SetStatus_attackSpeed(float value) {
  SetStatus(buffStatus.attackSpeed, value, Icon::ATTACK_SPEED);
}
void FieldPlayerController::SetStatus_CoolSpeed(float value) {
  SetStatus(buffStatus.coolReductionSpeed, value, Icon::COOL_SPEED);
}
void FieldPlayerController::SetStatus_RangeRate(float value) {
  SetStatus(buffStatus.rangeRate, value, Icon::RANGE_RATE);
}
void FieldPlayerController::SetStatus_CollisionRate(float value) {
  SetStatus(buffStatus.collisionRate, value, Icon::COLLISION_RATE);
}
void FieldPlayerController::SetStatus_BulletNum(int32_t value) {
  // Stored directly because SetStatus takes a float reference and this count is an integer.
  buffStatus.addBulletNum = value;
  StatusValueIconSet(Icon::BULLET_NUM, static_cast<float>(value));
}
void FieldPlayerController::SetStatus_MoveSpeed(float value) { SetStatus(buffStatus.moveSpeed, value, Icon::SPEED); }
void FieldPlayerController::SetStatus_AvatarScaleAdd(float value) {
  SetStatus(buffStatus.avatar_scaleAdd, value, Icon::AVATAR_SCALE);
  // The model has to be scaled again at once. Both additions enter avatarScale, so 0.2 here and
  // 0.1 from vip_chara_scale_add make 1.3.
  ApplyAvatarScale();
}
void FieldPlayerController::SetStatus_VipCharaScaleAdd(float value) {
  // Unlike the other scale addition this one has no icon.
  buffStatus.vip_chara_scale_add = value;
  ApplyAvatarScale();
}
void FieldPlayerController::SetStatus_InteractSpeed(float value) {
  SetStatus(buffStatus.interactSpeed, value, Icon::INTERACT_SPEED);
}
void FieldPlayerController::SetStatus_InteractSpeedDoor(float value) {
  SetStatus(buffStatus.interactSpeed_Door, value, Icon::INTERACT_SPEED_DOOR);
}
void FieldPlayerController::SetStatus_InteractSpeedTreasureBox(float value) {
  SetStatus(buffStatus.interactSpeed_TreasureBox, value, Icon::INTERACT_SPEED_TREASUREBOX);
}
void FieldPlayerController::SetStatus_InteractSpeedReviveBonus(float value) {
  SetStatus(buffStatus.interactSpeed_ReviveBonus, value, Icon::INTERACT_SPEED_REVIVE_BONUS);
}
void FieldPlayerController::SetStatus_InteractSpeedTreasureBoxDisappearVersion(float value) {
  SetStatus(buffStatus.interactSpeed_TreasureBoxDisappearVersion, value,
            Icon::INTERACT_SPEED_TREASUREBOX_DISAPPAR_VERSION);
}
void FieldPlayerController::SetStatus_DefaultAttackSpeed(float value) {
  SetStatus(buffStatus.defaultAttackMoveSpeed, value, Icon::DEFAULT_ATTACK_SPEED);
}
void FieldPlayerController::SetStatus_RollingSpeed(float value) {
  SetStatus(buffStatus.rolling_range_rate, value, Icon::ROLLING_RANGE);
}
void FieldPlayerController::SetStatus_RollingCoolTimeAdd(float value) {
  SetStatus(buffStatus.rolling_coolTimeAdd, value, Icon::ROLLING_COOLTIME);
}
void FieldPlayerController::SetStatus_RollingInvincibleTimeAdd(float value) {
  SetStatus(buffStatus.rolling_invincibleTimeAdd, value, Icon::ROLLING_INVINCIBLE);
}
void FieldPlayerController::SetStatus_OneHitKill(float remain) {
  // Nothing is stored in buffStatus; the remaining amount only decides whether the icon shows.
  StatusValueIconSet(Icon::ONE_PUNCH_KILL, remain > 0 ? 1 : 0);
}

// --- hiding

void FieldPlayerController::SetStatus_hidding(bool on, int32_t tacticalNo) {
  auto* item = gr().tacticalItemData.Find(tacticalNo);
  // Both times are written anew whenever hiding is switched, on or off. An unknown item leaves
  // them at 0.
  buffStatus.hiddingFullTransparentTime = item ? item->hideFullTansparentInterval : 0;
  buffStatus.hiddingHalfTransparentTime = item ? item->hideHalfTansparentInterval : 0;
  buffStatus.hidding = on;
  if (on) MakeEffect(GameConstants::EffectHiddingStartID, 10);
  StatusValueIconSet(Icon::HIDDING, on);
}

void FieldPlayerController::EndHidding() {
  // The check keeps a character that isn't hiding from having its times and icon reset.
  if (isHiding()) SetStatus_hidding(false, 0);
}

// --- super armour and rage

void FieldPlayerController::SetStatus_SuperArmor(bool on) {
  buffStatus.super_armor_enable = on;
  if (!on) {
    RemoveEffect(superArmorEffObj);
  } else if (!superArmorEffObj) {
    // The handle prevents a second effect when the armour is set again while it is on. Without
    // autoDestroy the effect isn't bound to its stay time and lasts until the armour is switched
    // off.
    superArmorEffObj = MakeEffect(GameConstants::EffectSuperArmorID, 10);
    if (superArmorEffObj) superArmorEffObj->autoDestroy = false;
  }
  StatusValueIconSet(Icon::SUPER_ARMOR, on);
}

void FieldPlayerController::EndSuperArmor() {
  if (IsSuperArmor()) SetStatus_SuperArmor(false);
}

void FieldPlayerController::SetStatus_Rage(bool on) {
  // Only monsters show rage, and its effect comes from the monster's own record. Switching off is
  // handled before that record is needed, so it also works without one.
  if (!IsMob()) return;
  if (!on) return RemoveEffect(rageEffObj);
  if (rageEffObj || !monster || monster->ingameEventBuffEffectId.empty()) return;
  rageEffObj = MakeEffect(monster->ingameEventBuffEffectId, 10);
  OccurEffect(rageEffObj, true);
  if (rageEffObj) rageEffObj->autoDestroy = false;
}

// --- the shield: an orb for each hit that it still takes

void FieldPlayerController::SetStatus_ShieldEnable(int32_t remainCount) {
  // The full count is stored, but the orbs are capped. With 8 hits left five orbs show, and the
  // first one disappears when the count falls to 4.
  buffStatus.shield_enable = remainCount;
  SetShieldEffectCount(remainCount);
  StatusValueIconSet(Icon::SHIELD, remainCount >= 1 ? 1 : 0);
}

void FieldPlayerController::EndShield() {
  if (IsShield()) SetStatus_ShieldEnable(0);
}

// Brings the orbs to the wanted number by removing or adding just the difference, then spreads
// them evenly again. Going from 3 to 2 plays the break effect, drops the last orb and leaves the
// others at 0 and 180 degrees. The list of orbs is itself the count of what is shown, so both have
// to change together.
void FieldPlayerController::SetShieldEffectCount(int32_t remainCount) {
  int32_t shown = shieldEffectCount(), wanted = std::clamp(remainCount, 0, shieldOrbs);
  // Losing several orbs in one call plays a single break effect, and none is added while the last
  // one still exists.
  if (wanted < shown && !ShieldBreakEffObj) ShieldBreakEffObj = MakeEffect(GameConstants::EffectShieldBreakID, 1);
  // The root must exist before the orbs are made, since they are attached to it below.
  if (wanted > 0 && !ShieldEffectRoot) ShieldEffectRoot = SceneObject::Create("ShieldEffectRoot", &object());
  for (; shown > wanted; --shown) {
    RemoveEffect(ShieldEffObjs.back());
    ShieldEffObjs.pop_back();
  }
  for (; shown < wanted; ++shown) {
    auto* orb = EffectManager::instance()->MakeEffect(GameConstants::EffectShieldID, {}, {});
    // Without an effect the loop gives up for now. The list then stays shorter, so the next call
    // tries to make the missing orbs again.
    if (!orb) break;
    orb->object().parent(ShieldEffectRoot.get());
    orb->autoDestroy = false;
    ShieldEffObjs.push_back(orb);
  }
  for (size_t i = 0; i < ShieldEffObjs.size(); ++i) {
    // The circle is divided by the orbs really there: five stand 72 degrees apart, three at 0, 120
    // and 240.
    float angle = 360.f / static_cast<float>(ShieldEffObjs.size()) * static_cast<float>(i);
    if (ShieldEffObjs[i]) ShieldEffObjs[i]->object().localRotation(Quaternion::Euler(0, angle, 0));
  }
  // The root goes last, after the orbs that hang on it have been removed one by one.
  if (wanted == 0 && ShieldEffectRoot) Destroy(ShieldEffectRoot.get());
}

void FieldPlayerController::UpdateShieldEffect() {
  if (!ShieldEffectRoot) return;
  // Scaled by the frame's length, so the speed doesn't depend on the frame rate: a frame of 1/60
  // second turns it by 2 degrees, and a full turn takes 3 seconds.
  Quaternion turn = Quaternion::Euler(0, orbSpeed * frameClock.realDelta, 0);
  ShieldEffectRoot->localRotation(turn * ShieldEffectRoot->localRotation());
}

// --- invincible for a time

void FieldPlayerController::InvincibleStart(float time, bool isForce) {
  double end = frameClock.realTime + time;
  // At time 10, a request for 3 seconds ends at 13 and is ignored if the present end is 15. A
  // forced call replaces the end in either direction; with a time of 0 or less, the next check in
  // UpdateCommonTask ends it.
  if (!isForce && (time <= 0 || end <= invincibleEnd.value_or(0))) return;
  invincibleEnd = end;
  SetSilhouetteColor();
}

void FieldPlayerController::InvincibleStop() {
  invincibleEnd.reset();
  SetSilhouetteColor();
}

void FieldPlayerController::StartHitMotion() {
  // A shield, super armour, a skill, the use of an item or a revival suppresses the flinch. An
  // emotion doesn't: it is broken off, and the weapons are drawn before the flinch begins.
  if (IsShield() || IsSuperArmor() || isAnyActionNotEmotion() || isDead) return;
  EmotionInit();
  SheatheCancel();
  Flinch(*this);
}

void FieldPlayerController::EndTransform() {
  if (isTransformed()) EndSummonerTransform();
}
