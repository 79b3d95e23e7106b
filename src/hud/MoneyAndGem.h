#pragma once
#include "app/GemManager.h"
#include "ui/framework/MainUIPart.h"
#include "ui/widgets/items/AcquisitionEffect.h"

/// What the player has of gold and gems. While coins fly in it counts up, else it shows each new amount at once.
class MoneyAndGem : public MainUIPart, public IMoneyAndGemParts {
 public:
  static constexpr const char* path = "UGUI/FrameWindow/MoneyAndGem";

  void Init() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void OnEnabled() override { UpdateAddMark(); }
  void Widgets(Template& t) override;

  Vector3 GetMoneyIconPosition() override { return _moneyImage->object().position(); }
  Vector3 GetGemIconPosition() override { return _gemImage->object().position(); }
  void StartEffect() override { isDisplayEffects = true; }
  void UpdateMoneyEffect(float rate) override;
  void UpdateGemEffect(float rate) override;
  void SetMoneyIconScale(float rate) override { Scale(_moneyImage.get(), rate); }
  void SetGemIconScale(float rate) override { Scale(_gemImage.get(), rate); }
  void EndEffect() override;

 private:
  struct Amount {
    int64_t from = 0, to = 0;
    int64_t At(float rate) const { return from + static_cast<int64_t>(static_cast<float>(to - from) * rate); }
  };
  void Set(Amount& amount, Label* text, int64_t value);
  void UpdateAddMark();
  static void Scale(Image* icon, float rate);
  static void Show(Label* text, int64_t value);

  Ref<Button> _addGemButton;
  Ref<Image> _addImage, _gemImage, _moneyImage;
  Ref<Label> _gem, _money;
  Amount money, gem;
  bool isDisplayEffects = false;
};
