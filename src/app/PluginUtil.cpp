#include "app/PluginUtil.h"

#include "engine/Configuration.h"

std::string PluginUtil::GetAppliName() { return Configuration::Text("googlePlayApplicationId"); }
