#pragma once
#include "engine/Animation.h"

/// Animations that run alike for everybody, by the server's clock.
class SyncTimeAnimation : public Component {
 public:
  float timeSec = 0;  ///< the length of a round
  std::vector<Ref<Animation>> animations;
  void Widgets(Template& t) override;
};
