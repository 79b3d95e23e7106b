#pragma once
#include "core/Connecting.h"
#include "core/SingletonBehaviour.h"

/// The overlay that says that the client is connecting. It stops touches at once, and shows itself when the wait lasts.
class ConnectingDialogControl : public SingletonBehaviour<ConnectingDialogControl> {
 public:
  static constexpr float DefaultDelay = 0.5f;
  static ConnectingDialogControl* inst() { return instance(); }

  void Create(float delay = DefaultDelay);
  /// Drops every hold at once.
  void Delete() { count = 0; }
  void Reset();
  bool exist() const { return count > 0; }
  void OnUpdate() override;

 private:
  void SetUiActive(bool active);
  Ref<Component> uiInstance;
  std::optional<double> createTime;  ///< when it is to be seen
  int32_t count = 0;
};
