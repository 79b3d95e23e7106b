#include "app/Services.h"

void Services::OnCreated() {
  SingletonBehaviour::OnCreated();
  prefs = RecordStorageService::CreateLocalPrefsService();
}
