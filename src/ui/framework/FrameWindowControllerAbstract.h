#pragma once
#include "ui/framework/UIPanel.h"

/// The base of menu windows.
class FrameWindowControllerAbstract : public UIPanel {};
