#pragma once
// All that a screen needs.
#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "engine/Layout.h"
#include "engine/Template.h"
#include "engine/Tween.h"
