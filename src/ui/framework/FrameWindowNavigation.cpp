#include "ui/framework/FrameWindowNavigation.h"

#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIUtil.h"

namespace {

void Show(FrameWindowControllerAbstract& window, bool visible) {
  if (window.frameWindow()) UIUtil::Visible(&window.frameWindow()->object(), visible);
}

}  // namespace

bool FrameWindowNavigation::CanReturnToHome() const {
  return std::ranges::all_of(frameWindowStack, [](auto& window) { return !window || window->canReturnToHome(); });
}

void FrameWindowNavigation::PushFrameWindow(Window* window) {
  if (!window) return;
  if (Window* below = currentWindow()) {
    Show(*below, false);
    below->OnLeaveActiveNavigationWindow();
  }
  window->OnBecomeActiveNavigationWindow();
  Show(*window, true);
  frameWindowStack.push_back(window);
  window->frameWindowNavigation(this);
  if (auto* frame = window->frameWindow()) canGoBack() ? frame->ChangeBackButton() : frame->ChangeCloseButton();
  UpdateTitle(*window);
}

FrameWindowNavigation::Window* FrameWindowNavigation::PopFrameWindow() {
  if (!canGoBack()) return nullptr;
  Ref<Window> closed = frameWindowStack.back();
  frameWindowStack.pop_back();
  Ref<Window> top = frameWindowStack.back();
  if (closed) {
    closed->OnLeaveActiveNavigationWindow();
    closed->DestroyWithFrame();
  }
  if (!top || closeAll) return top.get();
  top->OnBecomeActiveNavigationWindow();
  Show(*top, true);
  top->BackController();
  if (auto* frame = top->frameWindow()) frame->ChangeCloseButton();
  UpdateTitle(*top);
  return top.get();
}

void FrameWindowNavigation::CloseFrameWindow() {
  if (!canGoBack()) return;
  for (auto& window : frameWindows()) {
    if (!window) continue;
    window->OnLeaveActiveNavigationWindow();
    window->DestroyWithFrame();
  }
}

void FrameWindowNavigation::UpdateTitle(Window& window) {
  if (window.frameWindow() && window.frameWindow()->titleText) {
    window.frameWindow()->titleText->text(window.frameTitle());
  }
}

void FrameWindowNavigationMainUIVisible::OnCreated() {
  UIManager::MainUIVisible(false);
  UIManager::fullScreenUINotification(true);
}

void FrameWindowNavigationMainUIVisible::DestroyFrameWindow() {
  UIManager::MainUIVisible(true);
  UIManager::fullScreenUINotification(false);
}
