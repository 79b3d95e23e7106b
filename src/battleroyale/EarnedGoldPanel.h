#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"
#include "net/messages/Inventory.h"
#include "ui/widgets/items/AcquisitionEffect.h"

/// What the player would earn by what is in the pouch. During an effect the numbers count up from outside.
class EarnedGoldPanel : public Component, public IMoneyAndGemParts {
 public:
  void SetMoney(int64_t value);
  void SetGem(int32_t value);
  void StartEffect() override { isDisplayEffects = true; }
  void UpdateMoneyEffect(float rate) override { money.Show(rate); }
  void UpdateGemEffect(float rate) override { gem.Show(rate); }
  void EndEffect() override;
  Vector3 GetMoneyIconPosition() override { return moneyImage->object().position(); }
  Vector3 GetGemIconPosition() override { return gemImage->object().position(); }
  void SetMoneyIconScale(float s) override { moneyImage->object().localScale({s, s, 1}); }
  void SetGemIconScale(float s) override { gemImage->object().localScale({s, s, 1}); }
  void OnPouchUpdated(const std::vector<InventoryListResponsePacket::Bag>& items);
  void Widgets(Template& t) override;

 private:
  struct Counter {
    Ref<Label> text;
    int64_t from = 0, to = 0, shown = 0;
    void Show(float rate);
    void Finish();
  };
  void Set(Counter& counter, int64_t value);
  Ref<Image> gemImage, moneyImage;
  Counter gem, money;
  bool isDisplayEffects = false;
};
