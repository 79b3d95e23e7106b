#pragma once
#include "engine/Controls.h"

namespace engine {

/// Raised before a control does what the player asked of it.
inline Event<Selectable&> controlUsed;

}  // namespace engine
