#pragma once

/// What monsters leave behind.
class MobDropManager : public Component {
 public:
  void Reset() { NotBuilt("drops"); }
  void OnAction(SceneObject*) {}
};
