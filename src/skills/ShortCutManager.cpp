#include "skills/ShortCutManager.h"

#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"

size_t ShortCutManager::standardPageMaxNum() {
  return static_cast<size_t>(std::max(gr().constData.GetValue<int32_t>("ShortcutPageMax", 1, 5), 0));
}
