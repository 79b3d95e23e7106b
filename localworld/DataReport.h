#pragma once
#include <string>

namespace localworld {

/// What the client makes of the loaded data: an item's name, price and period; a skill's motions, volumes and effects;
/// a field's portals and monsters with their drops. Empty when there is no such record.
std::string DescribeItem(int32_t itemNo);
std::string DescribeSkill(const std::string& skillId);
std::string DescribeField(int32_t fieldNo);

}  // namespace localworld
