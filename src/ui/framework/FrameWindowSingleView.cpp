#include "ui/framework/FrameWindowSingleView.h"

FrameWindowSingleView* FrameWindowSingleView::Create(FrameContentViewAbstract* content, Options options) {
  auto* window = FrameWindowControllerAbstract::Create<FrameWindowSingleView>("FrameWindowSingleView");
  window->options = std::move(options);
  window->content = content;
  window->FrameWindowController::OnCreated();
  window->AddCategory(0, "");
  window->SelectCategoryById(0);
  return window;
}

std::string FrameWindowSingleView::frameTitle() const {
  return options.title.empty() ? FrameWindowController::frameTitle() : options.title;
}

FrameWindowAbstract* FrameWindowSingleView::CreateFrameWindow() {
  return options.overrideFrameWindow ? options.overrideFrameWindow.get() : FrameWindowController::CreateFrameWindow();
}
