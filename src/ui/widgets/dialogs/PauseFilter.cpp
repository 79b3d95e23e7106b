/*
 * Funnels a tap on the full-screen button and the back key into one callback: Create connects it
 * to the button, and OnBackKey raises the same click and reports the key as handled.
 */
#include "ui/widgets/dialogs/PauseFilter.h"

#include "core/StringTable.h"
#include "core/wordings/hud.h"
#include "ui/framework/UIUtil.h"

void PauseFilter::Widgets(Template& t) {
  t(_closeButton, "closeButton", Backdrop);
  t(titleLabel, "titleLabel");
}
PauseFilter* PauseFilter::Create(Function<void()> onClick) {
  auto* filter = UIUtil::CreatePanelUI<PauseFilter>("UGUI/Common/PauseFilter", CanvasManager::Layer::PauseFilter);
  filter->_closeButton->clicked.Add(filter, std::move(onClick));
  return filter;
}
void PauseFilter::OnCreated() { titleLabel->text(Say(Text::PauseUI1)); }
bool PauseFilter::OnBackKey() {
  _closeButton->clicked();
  return true;
}
