#pragma once
#include <memory>
#include <string_view>

namespace engine {

struct Material;

/// For the readers of a template's values: one of its materials, or null.
std::shared_ptr<Material> TemplateMaterial(std::string_view name);

}  // namespace engine
