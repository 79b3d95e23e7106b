/*
 * Runs one task at a time for a control, and switches between pages with tweens. A page change
 * sets current, then Begin turns the old page away and the new one in. Turn starts the tweens or
 * jumps to their end, and Finish settles the page when its longest tween is done. The first Finish
 * after a change reports it through onPageChanged.
 */
#include "ui/widgets/PanelControls.h"

#include "ui/framework/UIExtension.h"
#include "ui/framework/UIManager.h"

// --- UIPanelControl

void UIPanelControl::OnCreated() { UIManager::AddDeleteUIObject(&object(), false); }

TaskHandle<void> UIPanelControl::StartTask(Function<Task()> task) {
  // While busy, the task isn't started and the caller gets an empty handle.
  return isBusy() ? TaskHandle<void>() : Component::StartTask(StartTaskInternal(std::move(task)));
}
Task UIPanelControl::StartTaskInternal(Function<Task()> task) {
  // Held in the coroutine's frame, the block lasts until the task is over. The function is taken
  // by value for the same reason: it must outlive the wait.
  auto busy = taskBlockGroup.Block(object().name());
  co_await task();
}

// --- PagePanelControl

void PagePanelControl::Widgets(Template& t) {
  t.list(pageObjects, "pageObjects");
  t.optional(minusButton, "minusButton"), t.optional(plusButton, "plusButton");
  t.value(defaultIndex, "defaultIndex");
  t.value(closeFlipX, "closeFlipX"), t.value(closeFlipY, "closeFlipY");
  t.value(forceOpen, "forceOpen"), t.value(alwaysOpen, "alwaysOpen");
}

void PagePanelControl::OnCreated() {
  for (auto& content : pageObjects) {
    Page page{.contentPanel = content,
              .alphaTween = content->Get<TweenAlpha>(),
              .positionTween = content->Get<TweenPosition>()};
    if (page.positionTween) {
      page.openFrom = page.closeTo = page.positionTween->from;
      // Closing plays back towards closeTo: a page that comes in from x 200 leaves towards -200
      // when closeFlipX is set.
      if (closeFlipX) page.closeTo.x *= -1;
      if (closeFlipY) page.closeTo.y *= -1;
      page.longestTween = page.positionTween;
    }
    bool longer = page.alphaTween && (!page.longestTween || page.alphaTween->duration > page.longestTween->duration);
    if (longer) page.longestTween = page.alphaTween;
    UIExtension::CanvasGroup(*content).blocksRaycasts = false;
    content->active(false);
    pages.push_back(page);
  }
  PageChangeImmediate(defaultIndex);
  if (minusButton) minusButton->clicked.Add(this, [this] { Step(-1); });
  if (plusButton) plusButton->clicked.Add(this, [this] { Step(1); });
}

PagePanelControl::Page* PagePanelControl::currentPage() {
  return current >= 0 && current < static_cast<int32_t>(pages.size()) ? &pages[current] : nullptr;
}
bool PagePanelControl::animationing() {
  Page* page = currentPage();
  auto plays = [](const auto& tween) { return tween && tween->enabled(); };
  return page && page->contentPanel && page->contentPanel->active() &&
         (plays(page->alphaTween) || plays(page->positionTween));
}

void PagePanelControl::Step(int32_t by) {
  int32_t index = current + by, last = static_cast<int32_t>(pages.size()) - 1;
  // Wraps at both ends: from the last of three pages, index 2, a step of 1 leads to First().
  PageChangeStart(index < First() ? last : index > last ? First() : index);
}

void PagePanelControl::PageChangeStart(int32_t pageIndex) {
  if (!forceOpen && animationing()) return;
  Page* before = currentPage();
  current = Limited(pageIndex);
  if (currentPage() == before) return;
  Begin(before, false);
}
void PagePanelControl::PageChangeImmediate(int32_t pageIndex) {
  Page* before = currentPage();
  current = Limited(pageIndex);
  // When the page stays the same, none is closed, yet it is opened again. That way the default
  // page also appears at the start.
  Begin(before == currentPage() ? nullptr : before, true);
}
int32_t PagePanelControl::Limited(int32_t index) const {
  return std::max(First(), std::min(index, static_cast<int32_t>(pages.size()) - 1));
}

void PagePanelControl::Begin(Page* before, bool atOnce) {
  onPageChangeStarted(current);
  // Set before the turns, as Finish may run inside them.
  endEventRequest = true;
  if (before) Turn(*before, false, atOnce);
  if (Page* page = currentPage()) Turn(*page, true, atOnce);
}

void PagePanelControl::Turn(Page& page, bool open, bool atOnce) {
  // A closing page stops taking clicks at once; an opening one takes them from Finish on.
  open ? page.contentPanel->active(true) : void(UIExtension::CanvasGroup(*page.contentPanel).blocksRaycasts = false);
  if (page.positionTween) page.positionTween->from = open ? page.openFrom : page.closeTo;
  for (Tween* tween : {static_cast<Tween*>(page.alphaTween), static_cast<Tween*>(page.positionTween)}) {
    if (!tween) continue;
    // An interrupted turn may have left its Finish here, which would hide a page that is opening
    // again.
    tween->finished.Clear();
    if (atOnce) {
      tween->Sample(open ? 1 : 0, true);
      tween->enabled(false);
    } else {
      tween->Play(open);
    }
  }
  // Without a tween nothing would call back later, so the turn ends here.
  if (atOnce || !page.longestTween) return Finish(page, open);
  page.longestTween->finished.Add(this, [this, index = &page - pages.data(), open] { Finish(pages[index], open); });
}

void PagePanelControl::Finish(Page& page, bool opened) {
  if (opened) {
    UIExtension::CanvasGroup(*page.contentPanel).blocksRaycasts = true;
  } else {
    page.contentPanel->active(false);
  }
  if (std::exchange(endEventRequest, false)) onPageChanged(current);
}
