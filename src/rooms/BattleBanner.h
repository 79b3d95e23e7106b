#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"

/// Large letters over the scene: the last seconds before a battle, its start, its end. It takes itself away.
class BattleBanner : public Component {
 public:
  /// For so many seconds of real time. The last `count` seconds of the first `countFrom` are counted down.
  static void Show(const char* path, float seconds, float count = 0);
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  Ref<Label> word;
  std::string ending;  // what stands there when nothing is counted
  double zero = 0;
};
