#pragma once
#include "net/messages/Session.h"

/// The next maintenance that the server has announced.
class MaintenanceScheduleManager {
 public:
  /// Raised with every notice, also when nothing changed.
  Event<MaintenanceType, DateTime> onUpdate;

  MaintenanceType maintenanceType() const { return notice.maintenance_type; }
  DateTime startDate() const { return notice.maintenance_start_time; }
  bool reserved() const { return maintenanceType() != MaintenanceType::None; }

  void OnUpdate(const MaintenanceInfoEvent& response) {
    notice = response;
    onUpdate(maintenanceType(), startDate());
  }
  void Reset() { OnUpdate({}); }

 private:
  MaintenanceInfoEvent notice;
};
