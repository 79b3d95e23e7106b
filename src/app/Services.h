#pragma once
#include "core/SingletonBehaviour.h"
#include "settings/RecordStorageService.h"

/// Makes the services of the platform and holds them for the whole run.
class Services : public SingletonBehaviour<Services> {
 public:
  static const RecordStorageService& localPrefsService() { return *instance()->prefs; }

  void OnCreated() override;

 private:
  std::unique_ptr<RecordStorageService> prefs;
};
