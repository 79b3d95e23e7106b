#pragma once

/// The component that holds the game's state for the whole run. Tasks that belong to no screen run on it.
class GameSystemBase : public Component {
 public:
  static inline Ref<GameSystemBase> base_inst;
};
