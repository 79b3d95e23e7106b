#pragma once
#include "net/NetManager.h"

class HomePointReturnDialog;
struct FieldElement;

/// What a dead player can do, by the place where it died. It goes away when the character lives again.
class HomePointReturnControl : public Component {
 public:
  using ReturnType = NetManager::ReturnType;
  static HomePointReturnControl* CreateDialog(Function<void(ReturnType)> returnAction);

  virtual void Init();
  void OnUpdate() override;
  void OnDestroyed() override;

 protected:
  virtual std::string titleText() const;
  virtual float waitTime() const;
  virtual std::string GetRemainTimeText(float remainTime) const = 0;
  /// Where the server brings the player back, it should have done so.
  virtual void OnWaitTimeOver();
  static const FieldElement* fieldElement();
  float passedTime() const { return static_cast<float>(frameClock.realTime - dialogStartTime); }
  void Exit() { Destroy(&object()); }
  /// Tells what was chosen; the dialog is gone then.
  void Report(ReturnType type);
  /// Asks first whether the player really wants to go, then acts as if the time were over.
  void ConfirmReturn();

  Ref<HomePointReturnDialog> dialog;
  double dialogStartTime = 0;

 private:
  Function<void(ReturnType)> returnAction;
};

/// In a battle royale: an ally may help, or the player gives up.
class HomePointReturnControl_PvPvE : public HomePointReturnControl {
 public:
  /// Without a chance to be revived it ends soon.
  void SetRevivable(bool isRevivable);
  void Init() override;
  void OnUpdate() override;

 private:
  std::string titleText() const override { return {}; }
  float waitTime() const override { return m_waitTime; }
  std::string GetRemainTimeText(float remainTime) const override;
  void OnWaitTimeOver() override;
  float dungeonCountTime = 0, m_waitTime = 0;
};

/// Where an item revives.
class HomePointReturnControl_ManualRevive_Item : public HomePointReturnControl {
 public:
  void Init() override;
  /// Lets the player use such an item for a character. Nothing when none was used; false when it was refused.
  static TaskOf<std::optional<bool>> ItemBuyButtonTask(const FieldElement* fieldElement,
                                                       Ref<FieldPlayerController> target,
                                                       Function<bool()> continueCondition = {});

 private:
  std::string GetRemainTimeText(float remainTime) const override;
  void OnWaitTimeOver() override;
  void OnClickItemBuy();
};
