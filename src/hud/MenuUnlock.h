#pragma once
#include "ui/framework/IMenuButton.h"

using MenuButtons = std::vector<Ref<IMenuButton>>;

/// Shows, one after the other, which of these screens have been unlocked since they were shown last.
Task CheckMenuButtonsUnlock(MenuButtons buttons);
/// The same without a word.
void CheckMenuButtonsUnlockImmediate(const MenuButtons& buttons);
