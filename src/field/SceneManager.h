#pragma once
#include "net/NetManager.h"
#include "net/ServerTimeManager.h"

/// Creates the managers of the field and of the session, and holds them for the whole run.
class SceneManager : public Component {
 public:
  static inline Ref<SceneManager> inst;
  static inline Ref<NetManager> netManager;
  static inline Ref<ServerTimeManager> serverTimeManager;

  void OnCreated() override;
};
