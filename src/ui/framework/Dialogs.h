#pragma once
#include "ui/framework/DialogBase.h"

/// What every message dialog can be told. An empty caption gives the usual one.
struct DialogOptions {
  using BackgroundType = DialogBase::BackgroundType;
  std::string title, message;
  std::string yesText, noText, cancelText;
  std::optional<BackgroundType> bgType = {};  ///< each dialog has its usual one
  CanvasManager::Layer layer = CanvasManager::Layer::Dialog;
  bool isLoss = false;    ///< "yes" can't be undone: it has the colour of danger
  bool isNoMain = false;  ///< "no" is what most want: it is golden, and the hand begins there
};

/// One button. Reports true, also for the back key and a click beside it.
class OkDialog : public MessageDialogBase_Rich<bool> {
 public:
  static constexpr bool DefaultResult = true;
  static OkDialog* Create(Function<void(bool)> resultAction, DialogOptions options);

  ButtonTextPair* button() const { return _button.get(); }
  ScrollView* scrollRect() const { return _scrollRect.get(); }
  void RegistEvent() override;
  bool OnBackKey() override;
  void SelectFirstObject() override { _button->button()->Select(); }
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void Widgets(Template& t) override;

 protected:
  void Fill(Function<void(bool)> resultAction, const DialogOptions& options);
  Ref<ButtonTextPair> _button;
  /// All ways to close the dialog lead here.
  virtual void OnClick();
  /// Earlier taps were meant for the screen below. The button appears when it works.
  void ClosableAfter(float seconds);
  double closableFrom = 0;
};

/// Says that a menu has been unlocked. Its title may have several lines.
class ContentliberationDiaog : public OkDialog {
 public:
  static ContentliberationDiaog* CreateContentliberationDiaog(Function<void(bool)> resultAction, DialogOptions options);
};

/// Two buttons. The back key and a click beside it mean no.
class YesNoDialog : public MessageDialogBase_Rich<bool> {
 public:
  static YesNoDialog* Create(Function<void(bool)> resultAction, DialogOptions options);

  void RegistEvent() override;
  bool OnBackKey() override;
  void SelectFirstObject() override { (isNoMain ? _noButton : _yesButton)->button()->Select(); }
  void SelectCancelObject() override { _noButton->button()->Select(); }
  /// From then on only "yes" answers.
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void Widgets(Template& t) override;

 protected:
  void Fill(Function<void(bool)> resultAction, const DialogOptions& options);
  Ref<ButtonTextPair> _yesButton, _noButton;
  bool isNoMain = false;
};

enum class YesNoCancelResult : uint8_t { Yes, No, Cancel };

/// Nothing uses it yet.
class YesNoCancelDialog : public MessageDialogBase_Rich<YesNoCancelResult> {
 public:
  using Result = YesNoCancelResult;
  /// The back key reports `defaultResult`.
  static YesNoCancelDialog* Create(Function<void(Result)> resultAction, DialogOptions options,
                                   Result defaultResult = Result::Cancel);

  void RegistEvent() override;
  bool OnBackKey() override;
  void SelectFirstObject() override { _yesButton->button()->Select(); }
  void SelectCancelObject() override { _cancelButton->button()->Select(); }
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void Widgets(Template& t) override;

 private:
  Ref<ButtonTextPair> _yesButton, _noButton, _cancelButton;
  Result defaultResult = Result::Cancel;
};

/// No button: it stays until its maker closes it.
class WindowDialog : public MessageDialogBase_Rich<> {
 public:
  static WindowDialog* Create(DialogOptions options);
  bool OnBackKey() override { return true; }
};

enum class MaintenanceResult : uint8_t { Close, Info, SNS };

/// With the ways to the official page and the social network.
class MaintenanceDialog : public MessageDialogBase_Rich<MaintenanceResult> {
 public:
  using Result = MaintenanceResult;
  static MaintenanceDialog* Create(Function<void(Result)> resultAction, const std::string& message, bool enableInfo,
                                   bool enableSNS);

  void RegistEvent() override;
  bool OnBackKey() override;
  void SelectFirstObject() override { _closeButton->button()->Select(); }
  void Widgets(Template& t) override;

 private:
  Ref<ButtonTextPair> _closeButton, _officialButton, _snsButton;
};

/// Asks the player, and goes on with the answer:
///     if (!co_await AskYesNo({.message = question})) co_return;
TaskOf<bool> AskYesNo(DialogOptions options);
Task ShowOk(DialogOptions options);
