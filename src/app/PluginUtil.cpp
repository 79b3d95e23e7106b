#include "app/PluginUtil.h"

#include "engine/Configuration.h"

std::string PluginUtil::GetAppliName() { return Configuration::Text("googlePlayApplicationId"); }

int64_t PluginUtil::AvailableStorageMB() {
  return static_cast<int64_t>(std::filesystem::space(Configuration::DataFolder()).available >> 20);
}
