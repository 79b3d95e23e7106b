#pragma once
#include "engine/Template.h"

namespace engine {

/// For widgets that many screens hold, such as an item's icon: builds them from assets/ui/<path>.xml, as if its root
/// element were the component's own object. Their fields are optional, and `OnCreated` calls this when they are unset,
/// so that screens only say where the widget stands.
void BuildParts(std::string_view path, Component& component);

}  // namespace engine
