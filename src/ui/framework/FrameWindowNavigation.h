#pragma once

class FrameWindowControllerAbstract;

/// The menu windows that lie on each other. Only the top one is seen. It lives on the first window's object.
class FrameWindowNavigation : public Component {
 public:
  using Window = FrameWindowControllerAbstract;

  /// The top one first.
  std::vector<Ref<Window>> frameWindows() const { return {frameWindowStack.rbegin(), frameWindowStack.rend()}; }
  Window* currentWindow() const { return frameWindowStack.empty() ? nullptr : frameWindowStack.back().get(); }
  /// The one below the top one.
  Window* prevFrameWindow() const { return canGoBack() ? frameWindowStack.end()[-2].get() : nullptr; }
  bool canGoBack() const { return frameWindowStack.size() > 1; }
  bool CanReturnToHome() const;
  bool closeAll = false;  ///< every window below closes too

  void PushFrameWindow(Window* window);
  /// Closes the top window and gives the one that is on top now; null when it is the last.
  Window* PopFrameWindow();
  /// Destroys all windows, when there are several.
  void CloseFrameWindow();
  void UpdateTitle(Window& window);
  /// Runs when the last window closes.
  virtual void DestroyFrameWindow() {}

 private:
  std::vector<Ref<Window>> frameWindowStack;
};

/// Hides the main UI as long as a window is open.
class FrameWindowNavigationMainUIVisible : public FrameWindowNavigation {
 public:
  void OnCreated() override;
  void DestroyFrameWindow() override;
};
