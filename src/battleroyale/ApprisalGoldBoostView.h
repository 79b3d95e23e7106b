#pragma once
#include "engine/Tween.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/widgets/DisplayWidgets.h"

class ItemIconImage;
struct PvPvEBattleRoyalSubbagToGoldResponsePacket;

/// How much gold the loot has brought, and what has raised it.
class ApprisalGoldBoostView : public Component {
 public:
  using Packet = PvPvEBattleRoyalSubbagToGoldResponsePacket;
  /// Amounts in gold; a rate of 0.3 is 30 %.
  struct Values {
    int64_t total = 0, base = 0;
    float passRate = 0, goddessRate = 0, boostRate = 0;
    int32_t goddessItem = 0;
    bool canUseGoddess = false;
    int64_t boostToday = 0, boostLimit = 0;
  };
  static Values ValuesOf(const Packet& packet);
  void SetView(const Values& values);
  /// Counts up after a while; `skips` may hurry it. The end is told once.
  void SetViewWithAnimation(const Values& values, float delayTime, Function<void()> onEnd, Function<bool()> skips);
  void SetInfoText(const std::string& text) { noteText->text(text); }
  ButtonTextPair* goddessButton() const { return goddessUseButton.get(); }
  SceneObject& total() const { return *totalGoldValueText->object().parent()->parent(); }
  SceneObject& dailyBoost() const { return *dailyBoostRoot->parent(); }
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  static void ShowGold(const Ref<Label>& text, int64_t amount);
  Task Animate(Values values, float delayTime, Function<bool()> skips);
  void FinishAnimation();
  Ref<Label> totalGoldTitleLabelText, totalGoldValueText, baseGoldLabelText, baseGoldValueText;
  Ref<SceneObject> totalGoldEffect, dailyBoostRoot;
  Ref<Label> premiumPassLabelText, premiumPassValueText, goddessLabelText, goddessValueText;
  Ref<IconTextPair> premiumPassStatusEnable, premiumPassStatusDisable, goddessStatusEnable;
  Ref<ItemIconImage> goddessIcon;
  Ref<ButtonTextPair> goddessUseButton;
  Ref<Label> dailyBoostLabelText, dailyBoostLimitLabelText, dailyBoostLimitValueText, dailyBoostValueText, noteText;
  TaskHandle<void> animation;
  Function<void()> onAnimationEnd;
};
