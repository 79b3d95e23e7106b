#pragma once

/// Holds the main user interface of the scene.
class UIManager : public Component {
 public:
  static inline Ref<UIManager> inst;
  void OnCreated() override { inst = this; }
  void MainUIVisible(bool) { NotBuilt("the main user interface"); }
};
