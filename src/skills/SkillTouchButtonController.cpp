#include "skills/SkillTouchButtonController.h"

#include "api/CommonApi.h"
#include "app/GameConstants.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "field/SceneManager.h"
#include "items/ItemInstance.h"
#include "resources/UISoundManager.h"
#include "skills/FieldPlayerConditionManager.h"
#include "skills/ShortCutManager.h"

/// When a content of this kind can be used, beside its rest.
struct SkillTouchButtonController::Rules {
  std::optional<ConditionRestrictType> forbiddenBy = {};
  bool knowsSkill = true;  ///< conditions can also forbid single skills
  bool (*isUsable)(const SkillTouchButtonController&) = [](auto&) { return true; };
};

namespace {

bool IsWatching() { return ShortCutManager::m_inst && ShortCutManager::m_inst->isPvpWatching(); }

}  // namespace

// --- what lies on it

void SkillTouchButtonController::Become(ShortcutKind newKind, const Rules& newRules) {
  kind = newKind;
  rules = &newRules;
  skillInstance = nullptr;
  skillItemElement = nullptr;
  itemInstance = nullptr;
  emotionElement = nullptr;
  countMode = CountMode::Time;
  forbidGMSkill = isRecoveryInvalid = false;
}

void SkillTouchButtonController::Finish(const Content& content) {
  onInitialized(kind, content);
  UseButtonCheck();
}

SkillTouchButtonController::Content SkillTouchButtonController::content() const {
  switch (kind) {
    case ShortcutKind::Skill:
      return skillInstance;
    case ShortcutKind::Item:
      return itemInstance;
    case ShortcutKind::Emotion:
      return emotionElement;
    case ShortcutKind::Non:
      return {};
    default:
      return skillItemElement;
  }
}

void SkillTouchButtonController::ShortCutSet() {
  static const Rules never{.isUsable = [](auto&) { return false; }};
  Become(ShortcutKind::Non, never);
  m_NeedSp = m_CurrentSp = 0;
  m_CoolStartTime = m_CoolEndTime = 0;
  m_Continuous = forceNotUseSkill = false;
  m_TouchStartTime = frameClock.realTime;
  DispNumberSet(NumberType::None);
  Finish({});
}

void SkillTouchButtonController::ShortCutSet(std::shared_ptr<ItemInstance> item) {
  if (!item || item->amount < 1 || !item->element) return ShortCutSet();
  static const Rules itemRules{ConditionRestrictType::Item, false, [](auto& button) {
                                 return !button.isRecoveryInvalid && button.itemInstance->amount > 0;
                               }};
  Become(ShortcutKind::Item, itemRules);
  itemInstance = item;
  const FieldElement* field = SceneManager::currentField();
  isRecoveryInvalid = !field || !field->heal_item_use;
  SetCoolTime(item->CoolStartTime(), item->CoolEndTime(), true);
  UpdateCount();
  item->element->isUseItem() ? DispNumberSet(NumberType::ItemCount, std::to_string(item->amount))
                             : DispNumberSet(NumberType::None);
  Finish(item);
}

void SkillTouchButtonController::ShortCutSet(std::shared_ptr<SkillInstance> skill, float forceNotUseTime) {
  bool isUsedUp = skill && skill->isScroll() && skill->scrollRemainCount < 1;
  if (!skill || !skill->skill || !skill->skillitem || isUsedUp) return ShortCutSet();
  static const auto canUse = [](const SkillTouchButtonController& button) { return button.CanUseSkill(); };
  static const Rules dash{ConditionRestrictType::Dash, true, canUse}, usual{ConditionRestrictType::Skill, true, canUse};
  Become(ShortcutKind::Skill, skill->skillitem->IsDashSkill ? dash : usual);
  skillInstance = skill;
  skillItemElement = skill->skillitem;
  if (forceNotUseTime > 0) SetForceNotUseSkill(forceNotUseTime);
  auto* node = gr().skillTreeNodeList.FindBySkillItemNo(skill->skillItemNo);
  forbidGMSkill = node && node->jobNo == SkillTreeNodeElement::HIDDEN_JOB && !CommonApi::isLastAuthGm;

  int32_t cost = skill->skill->consume_skill_point;
  if (cost >= 1) countMode = CountMode::Sp;
  SetNeedSp(static_cast<float>(cost));
  if (auto* rest = skill->coolTimeInfo()) SetCoolTime(rest->CoolStartTime(), rest->CoolEndTime(), true);
  UpdateCount();
  ShowSkillNumber();
  Finish(skill);
}

void SkillTouchButtonController::ShortCutSet(const EmotionElement* emotion) {
  if (!emotion) return ShortCutSet();
  static const Rules emotionRules{ConditionRestrictType::Emotion, false};
  Become(ShortcutKind::Emotion, emotionRules);
  emotionElement = emotion;
  SetCoolTime(0, 0, true);
  DispNumberSet(NumberType::None);
  Finish(emotion);
}

void SkillTouchButtonController::ShortCutSet(ShortcutKind newKind, const SkillItemElement* element) {
  static const Rules attack{ConditionRestrictType::Attack, true, [](auto&) { return !IsWatching(); }};
  static const Rules jump{ConditionRestrictType::Jump}, step{ConditionRestrictType::Step};
  static const Rules never{.isUsable = [](auto&) { return false; }};
  Become(newKind, newKind == ShortcutKind::Attack ? attack
                  : newKind == ShortcutKind::Jump ? jump
                  : newKind == ShortcutKind::Step ? step
                                                  : never);
  skillItemElement = element;
  SetCoolTime(0, 0, true);
  PlayerController* player = PlayerController::inst;
  if (newKind == ShortcutKind::Step && player && !player->isFixedAvatarMonster()) {
    skillInstance = player->DefaultStepSkill();
    auto* rest = skillInstance ? skillInstance->coolTimeInfo() : nullptr;
    if (rest) SetCoolTime(rest->CoolStartTime(), rest->CoolEndTime(), true);
    UpdateCount();
  }
  DispNumberSet(NumberType::None);
  Finish(element);
}

void SkillTouchButtonController::ShowSkillNumber() {
  const SkillItemElement& item = *skillItemElement;
  auto level = [](int32_t number) { return GameConstants::dungeonLvPrefix + std::to_string(number); };
  auto next = gr().skillItemData.FindNextLevelSkill(item);
  if (skillInstance->isScroll()) {
    DispNumberSet(NumberType::ItemCount, std::to_string(skillInstance->scrollRemainCount));
  } else if (!skillInstance->SkillLearnDungeonLvCheck()) {
    DispNumberSet(NumberType::SkilLocked, level(item.unlockDungeonLv));
  } else if (item.skill_level > 1) {
    DispNumberSet(NumberType::SkillUpgraded, "UP");
  } else if (!next.empty() && PlayerController::inst->playerStatus.dungeonLv > 0) {
    DispNumberSet(NumberType::SkilNextLv, level(next.front()->unlockDungeonLv));
  } else {
    DispNumberSet(NumberType::None);
  }
}

void SkillTouchButtonController::DispNumberSet(NumberType type, const std::string& text) {
  lastDispNumberType = type;
  lastDispNumberText = text;
  onTextChanged(type, text);
}

// --- whether it can be used

bool SkillTouchButtonController::CanUseSkill() const {
  return !forbidGMSkill && !forceNotUseSkill && !IsWatching() && skillInstance->SkillUsedCheck();
}

void SkillTouchButtonController::UseButtonCheck() {
  PlayerController* player = PlayerController::inst;
  int32_t skill = skillItemElement ? skillItemElement->skill_item_no : 0;
  sealedSkill =
      rules && rules->forbiddenBy && player &&
      (player->IsRestrictActionCondition(*rules->forbiddenBy) || (rules->knowsSkill && player->IsRestrictSkill(skill)));
  bool usable = rules && !sealedSkill && rules->isUsable(*this);
  if (!usable && isPressing) CancelPress();
  if (usable == !notUseButton) return;
  if (IsFinishCounting()) onUseableChanged(usable);
  notUseButton = !usable;
}

void SkillTouchButtonController::SetForceNotUseSkill(float seconds) {
  forceNotUseSkill = true;
  forceNotUseSkillTime = seconds;
}
void SkillTouchButtonController::ResetForceNotUseSkill() {
  forceNotUseSkill = false;
  forceNotUseSkillTime = 0;
}

void SkillTouchButtonController::Update() {
  if (PlayerController::inst && PlayerController::inst->isDead) return CancelPress();
  UseButtonCheck();
  bool counts = (kind == ShortcutKind::Skill && skillInstance) || kind == ShortcutKind::Item ||
                kind == ShortcutKind::Step || kind == ShortcutKind::Mount;
  if (counts) UpdateCount();
  if (forceNotUseSkillTime > 0 && (forceNotUseSkillTime -= frameClock.realDelta) <= 0) ResetForceNotUseSkill();
}

// --- its rest

bool SkillTouchButtonController::IsFinishCounting() const {
  if (countMode == CountMode::Sp) return m_NeedSp <= m_CurrentSp;
  return countMode == CountMode::None || m_CoolEndTime <= 0 || frameClock.realTime > m_CoolEndTime;
}

void SkillTouchButtonController::UpdateCount() {
  if (countMode == CountMode::Sp) UpdateSp();
  if (countMode == CountMode::Time) UpdateCoolTime();
}

void SkillTouchButtonController::UpdateCoolTime() {
  if (m_Continuous) {
    if (skillInstance && PlayerController::inst->IsChain(skillInstance->skillItemNo)) return;
    m_Continuous = false;
    return SetCoolTime(m_ContinuousCoolStartTime, m_ContinuousCoolEndTime, false);
  }
  if (m_CoolEndTime <= 0) return;
  if (frameClock.realTime < m_CoolEndTime) {
    return onCoolTimeChanged(frameClock.realTime, m_CoolStartTime, m_CoolEndTime);
  }
  m_CoolEndTime = 0;
  onCountEnableChanged(false);
  onEffectEmit(EffectType::CoolTimeFinish);
  onUseableChanged(!notUseButton);
}

void SkillTouchButtonController::UpdateSp() {
  if (m_FullSp) return;
  if (m_NeedSp > m_CurrentSp) return onSpChanged(m_CurrentSp, m_NeedSp);
  m_FullSp = true;
  onCountEnableChanged(false);
  onEffectEmit(EffectType::CoolTimeFinish);
  UISoundManager::PlaySound(UISoundManager::SoundType::SkillCharged);
  onUseableChanged(!notUseButton);
}

void SkillTouchButtonController::SetCoolTime(double start, double end, bool forceSet) {
  if (countMode != CountMode::Time || (!forceSet && start == m_CoolStartTime)) return;
  bool rests = frameClock.realTime < end;
  onCountEnableChanged(rests);
  onUseableChanged(!rests && !notUseButton);
  m_CoolStartTime = start;
  m_CoolEndTime = rests ? end : 0;
}

void SkillTouchButtonController::SetSkillCoolTime(double start, double end) {
  if (!skillInstance || start == m_CoolStartTime) return;
  bool continues =
      skillInstance->skill && skillInstance->skill->derivation_type == SkillElement::DERIVATION_TYPE_CONTINUOUS;
  if (start <= m_CoolStartTime || !continues) return SetCoolTime(start, end, false);
  m_Continuous = true;
  m_ContinuousCoolStartTime = start;
  m_ContinuousCoolEndTime = end;
}

void SkillTouchButtonController::SetSp(float sp) {
  if (countMode != CountMode::Sp) return;
  m_CurrentSp = sp;
  if (sp >= m_NeedSp || !m_FullSp) return;
  onCountEnableChanged(true);
  onUseableChanged(false);
  m_FullSp = false;
}

void SkillTouchButtonController::SetNeedSp(float need) {
  bool lacks = need > m_CurrentSp;
  onCountEnableChanged(lacks);
  onUseableChanged(!lacks && !notUseButton);
  m_NeedSp = need;
}

// --- its press

void SkillTouchButtonController::CancelPress() {
  isPressing = false;
  pressCancel = true;
  dragDir = {};
}

void SkillTouchButtonController::ButtonPushExec() {
  pressCancel = false;
  isPressing = true;
  dragDir = {};
  m_TouchStartTime = frameClock.realTime;
  bool isHeldElsewhere = ShortCutManager::m_inst && ShortCutManager::m_inst->SameButtonPressCheck(*this);
  bool isDead = PlayerController::inst && PlayerController::inst->isDead;
  if (!IsFinishCounting() || isHeldElsewhere || isDead) CancelPress();
}

void SkillTouchButtonController::OnDrag(Vector2 dir) {
  if (isPressing && !pressCancel) dragDir = dir;
}

void SkillTouchButtonController::ButtonCancel() {
  if (!isPressing) return;
  CancelPress();
  m_TouchStartTime = 0;
}

// --- its view

void SkillTouchButtonController::RegistEvent(SkillTouchButton* button) {
  if (!button) return;
  button->onButtonDown.Add(this, [this] { ButtonPushExec(); });
  button->onButtonUp.Add(this, [this] { ButtonReleaseExec(); });
  button->Initialized(kind, content());
  button->SetUse(IsFinishCounting() && !notUseButton);
  button->SetChargeEnable(false);
  button->SetCoolTimeEnable(!IsFinishCounting());
  button->SetText(lastDispNumberType, lastDispNumberText);
  button->onDrag.Add(this, [this](Vector2 dir) { OnDrag(dir); });
  button->onCancel.Add(this, [this] { OnCancel(); });

  onInitialized.Add(button, [button](ShortcutKind shown, const Content& what) { button->Initialized(shown, what); });
  onUseableChanged.Add(button, [button](bool usable) { button->SetUse(usable); });
  onCountEnableChanged.Add(button, [button](bool counts) { button->SetCoolTimeEnable(counts); });
  onCoolTimeChanged.Add(button,
                        [button](double now, double start, double end) { button->SetCoolTime(now, start, end); });
  onSpChanged.Add(button, [button](float current, float need) { button->SetSp(current, need); });
  onEffectEmit.Add(button, [button](EffectType type) { button->StartEventEffect(type); });
  onTextChanged.Add(button, [button](NumberType type, const std::string& text) { button->SetText(type, text); });
}

void SkillTouchButtonController::UnRegistEvent(SkillTouchButton* button) {
  if (!button) return;
  button->onButtonDown.Remove(this);
  button->onButtonUp.Remove(this);
  button->onDrag.Remove(this);
  button->onCancel.Remove(this);
  onInitialized.Remove(button);
  onUseableChanged.Remove(button);
  onCountEnableChanged.Remove(button);
  onCoolTimeChanged.Remove(button);
  onSpChanged.Remove(button);
  onEffectEmit.Remove(button);
  onTextChanged.Remove(button);
}
