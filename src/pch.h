#pragma once
// Every source file sees this. Changing one of these headers rebuilds everything.
#include <algorithm>
#include <array>
#include <chrono>
#include <cmath>
#include <concepts>
#include <coroutine>
#include <cstdint>
#include <cstring>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <variant>
#include <vector>

#include <fmt/format.h>

#include "engine/Clock.h"
#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Function.h"
#include "engine/Log.h"
#include "engine/Loop.h"
#include "engine/Math.h"
#include "engine/OrderedMap.h"
#include "engine/Random.h"
#include "engine/Ref.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "engine/Task.h"
#include "engine/Toolkit.h"

#ifdef TESTING
#include <gtest/gtest.h>
#endif

using namespace engine;
