#include "social/ProfileWindowController.h"

#include "ui/framework/FrameWindowNavigation.h"

ProfileWindowController* ProfileWindowController::Create(int32_t, CategoryType, std::vector<CategoryType>) {
  NotBuilt("the profile of a player");
  return nullptr;
}

void ProfileWindowController::Push(FrameWindowControllerAbstract& below, int32_t playerNo,
                                   std::vector<CategoryType> showCategories) {
  auto* window = Create(playerNo, CategoryType::Profile, std::move(showCategories));
  if (window) below.frameWindowNavigation().PushFrameWindow(window);
}
