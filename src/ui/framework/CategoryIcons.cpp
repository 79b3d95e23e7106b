#include "ui/framework/CategoryIcons.h"

#include "ui/framework/FrameWindowControllerAbstract.h"

void SetCategoryIcons(const FrameWindowControllerAbstract& window, std::span<const char* const> icons) {
  for (auto& category : window.categoryInfoList()) {
    auto number = static_cast<size_t>(category->id);
    if (number < icons.size()) category->categoryView->SetIcon(icons[number]);
  }
}
