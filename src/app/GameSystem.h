#pragma once
#include "app/GameSystemBase.h"
#include "net/MaintenanceScheduleManager.h"

class FriendDatas;

/// The one hub of what belongs to the signed-in player. Created once, it lives until the program ends.
class GameSystem : public GameSystemBase {
 public:
  static inline Ref<GameSystem> inst;
  MaintenanceScheduleManager maintenanceScheduleManager;
  const std::unique_ptr<FriendDatas> friendDatas;

  GameSystem();
  ~GameSystem() override;
  void OnCreated() override;
  /// Forgets what belongs to the field.
  void Reset();
};
