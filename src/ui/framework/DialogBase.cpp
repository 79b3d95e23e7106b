#include "ui/framework/DialogBase.h"

#include "api/CommonUtil.h"
#include "core/wordings/progress.h"
#include "ui/framework/UIUtil.h"

void DialogBase::Widgets(Template& t) {
  t(_backgroundButton, "_backgroundButton", Backdrop);
  t(_windowFrame, "_windowFrame", Frame);
}

void DialogBase::OnCreated() {
  Open();
  RegistEvent();
}

void DialogBase::Open() { StartTask(UIUtil::Display(&object(), UIUtil::DefaultFadeSec)); }

void DialogBase::Close() {
  if (std::exchange(closing, true)) return;
  UnregistEvent();
  StartTask([this]() -> Task {
    co_await UIUtil::Hide(&object(), UIUtil::DefaultFadeSec);
    Destroy(&object());
  });
}

void DialogBase::Clicked(Button* button, Function<void()> action) {
  if (!button) return;
  button->clicked.Add(this, std::move(action));
  listened.emplace_back(button);
}

void DialogBase::UnregistEvent() {
  for (auto& button : listened) {
    if (button) button->clicked.Remove(this);
  }
  listened.clear();
}

Color DialogBase::tintColor() const { return UIUtil::DefaultTintColor; }

void DialogBase::SetBackgroundType(BackgroundType type) {
  if (!_backgroundButton) return;
  SceneObject& background = _backgroundButton->object();
  auto paint = [&](Color color) {
    if (auto* image = background.Get<Image>()) image->color(color);
  };
  background.active(type != BackgroundType::None);
  switch (type) {
    case BackgroundType::None:
      return;
    case BackgroundType::Tint:
    case BackgroundType::TintButton:
      paint(tintColor());
      break;
    case BackgroundType::Invisible:
    case BackgroundType::InvisibleButton:
      paint(colors::clear);
      break;
    case BackgroundType::Blur:
    case BackgroundType::BlurButton:
      UIUtil::CreateUI<BlurView>("UGUI/Common/Blur", &object())->object().ToBack();
      break;
  }
  _backgroundButton->enabled(type == BackgroundType::TintButton || type == BackgroundType::InvisibleButton ||
                             type == BackgroundType::BlurButton);
}

// --- title and message

void MessageDialogBase_Rich<>::Widgets(Template& t) {
  DialogBase::Widgets(t);
  t.optional(_titleText, "_titleText", Title);
  t.optional(_scrollRect, "_scrollRect");
  t.optional(_messageText, "_messageText");
}

void MessageDialogBase_Rich<>::SetTitle(const std::string& title) {
  if (!_titleText) return;
  _titleText->text(title.empty() ? Say(Text::Common_Confirm_Title) : CommonUtil::ToFlatText(title, true));
}

void MessageDialogBase_Rich<>::SetMessage(const std::string& message) {
  if (_messageText) _messageText->text(message);
}

Task MessageDialogBase_Rich<>::OnStarted() {
  if (_scrollRect) _scrollRect->ScrollToTop();
  return {};
}
