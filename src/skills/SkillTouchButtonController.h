#pragma once
#include "skills/SkillTouchButton.h"

/// One shortcut of the local player: what lies on it, whether it can be used now, and how it is being pressed.
class SkillTouchButtonController : public Object {
 public:
  using NumberType = SkillTouchButton::NumberType;
  using EffectType = SkillTouchButton::EffectType;
  using Content = SkillTouchButton::Content;
  enum class CountMode : uint8_t { None, Time, Sp };

  explicit SkillTouchButtonController(uint8_t priority) : priority(priority) {}
  const uint8_t priority;  ///< the slot's number, from 1

  // --- what lies on it
  void ShortCutSet();
  void ShortCutSet(std::shared_ptr<ItemInstance> item);
  void ShortCutSet(std::shared_ptr<SkillInstance> skill, float forceNotUseSkillTime);
  void ShortCutSet(const EmotionElement* emotion);
  void ShortCutSet(ShortcutKind kind, const SkillItemElement* element);
  void ButtonReset() { ShortCutSet(); }
  ShortcutKind kind{};
  std::shared_ptr<SkillInstance> skillInstance;
  const SkillItemElement* skillItemElement = nullptr;
  std::shared_ptr<ItemInstance> itemInstance;
  const EmotionElement* emotionElement = nullptr;

  // --- its press
  bool isPressing = false;
  bool pressCancel = false;  ///< the press, or the last one, does not count
  Vector2 dragDir;           ///< pixels; zero when it was not dragged
  void ButtonPushExec();
  void ButtonReleaseExec() { isPressing = false; }
  void OnDrag(Vector2 dir);
  void OnCancel() { pressCancel = true; }
  void ButtonCancel();
  double TouchStartTime() const { return m_TouchStartTime; }
  double TouchedTime() const { return frameClock.realTime - m_TouchStartTime; }

  // --- whether it can be used
  bool notUseButton = false;
  bool sealedSkill = false;    ///< a condition forbids it
  bool forbidGMSkill = false;  ///< only for game masters
  /// Each frame.
  void Update();
  void SetForceNotUseSkill(float seconds);
  void ResetForceNotUseSkill();

  // --- its rest
  void SetCoolTime(double start, double end, bool forceSet);
  /// That of a skill in the middle of a chain waits until the chain is over.
  void SetSkillCoolTime(double start, double end);
  void SetSp(float sp);
  void SetNeedSp(float need);
  bool IsFinishCounting() const;
  double CooltimeRemain() const { return m_CoolEndTime - frameClock.realTime; }
  void DispNumberSet(NumberType type, const std::string& text = {});

  // --- its view
  Content content() const;
  Event<ShortcutKind, const Content&> onInitialized;
  Event<bool> onUseableChanged, onCountEnableChanged;
  Event<double, double, double> onCoolTimeChanged;  ///< now, start, end
  Event<float, float> onSpChanged;                  ///< there is, it takes
  Event<NumberType, const std::string&> onTextChanged;
  Event<EffectType> onEffectEmit;
  void RegistEvent(SkillTouchButton* button);
  void UnRegistEvent(SkillTouchButton* button);

 private:
  struct Rules;
  void Become(ShortcutKind newKind, const Rules& newRules);
  void Finish(const Content& content);
  void CancelPress();
  void UseButtonCheck();
  void UpdateCount();
  void UpdateCoolTime();
  void UpdateSp();
  bool CanUseSkill() const;
  void ShowSkillNumber();
  const Rules* rules = nullptr;
  CountMode countMode = CountMode::Time;
  double m_CoolStartTime = 0, m_CoolEndTime = 0;  // an end of 0: it is ready
  float m_NeedSp = 0, m_CurrentSp = 0;
  bool m_FullSp = false;
  bool m_Continuous = false;  // these times wait for the end of a chain
  double m_ContinuousCoolStartTime = 0, m_ContinuousCoolEndTime = 0;
  double m_TouchStartTime = 0;
  bool forceNotUseSkill = false, isRecoveryInvalid = false;
  float forceNotUseSkillTime = 0;
  NumberType lastDispNumberType{};
  std::string lastDispNumberText;
};
