#pragma once
#include "core/TaskBlockGroup.h"
#include "engine/Controls.h"
#include "engine/Template.h"
#include "engine/Tween.h"

/// Controls a panel, one task at a time. Logging out removes it.
class UIPanelControl : public Component {
 public:
  TaskBlockGroup taskBlockGroup;
  virtual bool isBusy() const { return taskBlockGroup.isBlocking(); }
  /// Starts nothing while it is busy.
  virtual TaskHandle<void> StartTask(Function<Task()> task);
  virtual void Close() { Destroy(&object()); }
  void OnCreated() override;

 protected:
  virtual Task StartTaskInternal(Function<Task()> task);
};

/// Shows one of several pages. Buttons turn them, and they fade or glide. Nothing uses it yet.
class PagePanelControl : public Component {
 public:
  /// A page's tweens stand on its object.
  struct Page {
    Ref<SceneObject> contentPanel;
    Ref<TweenAlpha> alphaTween;
    Ref<TweenPosition> positionTween;
    Vector3 openFrom, closeTo;
    Ref<Tween> longestTween;  ///< its end is the end of the change
  };
  Ref<Button> minusButton, plusButton;
  std::vector<Ref<SceneObject>> pageObjects;
  int32_t defaultIndex = 0;
  bool closeFlipX = false, closeFlipY = false;
  bool forceOpen = false;  ///< also while a change is running
  bool alwaysOpen = true;  ///< else the pages can all be closed, which is page -1
  Event<int32_t> onPageChangeStarted, onPageChanged;

  void PageChangeStart(int32_t pageIndex);
  void PageChangeImmediate(int32_t pageIndex);
  Page* currentPage();
  int32_t currentIndex() const { return current; }
  bool animationing();
  std::vector<Page> pages;

  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  int32_t First() const { return alwaysOpen ? 0 : -1; }
  int32_t Limited(int32_t index) const;
  void Step(int32_t by);
  void Begin(Page* before, bool atOnce);
  void Turn(Page& page, bool open, bool atOnce);
  void Finish(Page& page, bool opened);
  int32_t current = -1;
  bool endEventRequest = false;
};
