#pragma once
#include "engine/Template.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/CanvasManager.h"

/// Fades in when it is created, answers once, fades out and is gone. `co_await Gone(dialog)` waits for that.
class DialogBase : public UIPanel {
 public:
  /// The ones that end in Button can be clicked.
  enum class BackgroundType : uint8_t { None, Tint, TintButton, Invisible, InvisibleButton, Blur, BlurButton };

  Button* backgroundButton() const { return _backgroundButton.get(); }
  RectTransform* windowFrame() const { return _windowFrame.get(); }
  virtual Color tintColor() const;
  virtual void SetBackgroundType(BackgroundType type);

  virtual void Open();
  /// Takes no more clicks, fades out and destroys itself.
  virtual void Close();
  bool isClosing() const { return closing; }
  /// Where a dialog ties its buttons to what they do, with `Clicked`.
  virtual void RegistEvent() {}
  virtual void UnregistEvent();

  bool OnBackKey() override {
    Close();
    return true;
  }
  void OnCreated() override;
  void Widgets(Template& t) override;

 protected:
  /// Until the dialog closes.
  void Clicked(Button* button, Function<void()> action);
  void Clicked(const Ref<ButtonTextPair>& button, Function<void()> action) {
    if (button) Clicked(button->button(), std::move(action));
  }

 private:
  Ref<Button> _backgroundButton;
  Ref<RectTransform> _windowFrame;
  std::vector<Ref<Button>> listened;
  bool closing = false;
};

template <class... Result>
class MessageDialogBase_Rich;

/// With a title and a message that scrolls when it is long.
template <>
class MessageDialogBase_Rich<> : public DialogBase {
 public:
  Label* titleText() const { return _titleText.get(); }
  Label* messageText() const { return _messageText.get(); }
  /// On one line. Without a title it says "Confirm", in the player's language.
  virtual void SetTitle(const std::string& title);
  virtual void SetMessage(const std::string& message);
  Task OnStarted() override;
  void Widgets(Template& t) override;

 protected:
  Ref<Label> _titleText, _messageText;
  Ref<ScrollView> _scrollRect;
};

/// And an answer, which is given once.
template <class... Result>
requires(sizeof...(Result) > 0) class MessageDialogBase_Rich<Result...> : public MessageDialogBase_Rich<> {
 public:
  Function<void(Result...)> resultAction;

 protected:
  void Answer(Result... result) {
    if (isClosing()) return;
    resultAction(std::move(result)...);
    Close();
  }
};
