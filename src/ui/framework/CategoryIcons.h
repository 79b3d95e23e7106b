#pragma once
#include <span>

class FrameWindowControllerAbstract;

/// Gives the tabs of a menu window their icons, by the numbers of its categories.
void SetCategoryIcons(const FrameWindowControllerAbstract& window, std::span<const char* const> icons);
