#pragma once
#include "engine/Component.h"

/// Lets people of the field do something now and then.
class NpcRandomAction : public Component {
 public:
  std::vector<std::string> excludeMotionNames;  ///< never played
  Task OnStarted() override;
  void OnFixedUpdate() override;

 private:
  double m_nextActionTime = 0;
  std::vector<std::string> m_actionMotionNames;
};
