#include "resources/UISoundManager.h"

void UISoundManager::PlaySound(SoundType) { NotBuilt("the sounds of the user interface"); }
