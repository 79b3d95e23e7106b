#pragma once
#include "engine/Graphics.h"

class FieldPlayerController;

/// The experience that the player gains in a dungeon, as numbers that rise and fade.
class ExpView : public Component {
 public:
  static ExpView& Instance();
  void AddExpDisp(int32_t inGotExp, FieldPlayerController* targetMob);
  void DestroyAll();

  Ref<Label> labelTemplate;
  void OnUpdate() override;
  void Widgets(Template& t) override { t(labelTemplate, "labelTemplate"); }

 private:
  struct DispLabel {
    int32_t inGotExp = 0;
    Ref<Label> label = {};  // none while it waits
    float lifeTime = 0;
  };
  void Start(DispLabel& entry);
  std::vector<DispLabel> entries;  // the oldest first
  double lastCreateTime = 0;
  static inline Ref<ExpView> inst;
};
