#include "resources/SyncTimeAnimation.h"
#pragma clang diagnostic ignored "-Wunused-parameter"

auto SyncTimeAnimation::Widgets(Template& t) -> void {}
