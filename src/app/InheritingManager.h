#pragma once
#include "platform/AuthManager.h"
#include "ui/framework/DialogBase.h"

/// Moves the account to another device, through a sign-in that the player has elsewhere.
class InheritingManager {
 public:
  /// From the title. True when this device's account was linked, or another one has come here.
  static TaskOf<bool> ExecuteSms();
  /// Before the first game: true when the player has brought an account along, false for a new player.
  static TaskOf<bool> Execute();
};

/// A dialog whose buttons are choices. Closed without one, it gives nothing.
template <class Choice>
class ChoiceWindow : public MessageDialogBase_Rich<Choice> {
 public:
  template <class Window>
  static TaskOf<std::optional<Choice>> Ask();

 protected:
  void Choose(const Ref<ButtonTextPair>& button, const char* caption, Choice choice) {
    button->SetText(Say(caption));
    this->Clicked(button, [this, choice] { this->Answer(choice); });
  }
};

class SelectAccountActionWindow : public ChoiceWindow<int32_t> {
 public:
  enum ActionType : int32_t { Unknown, Calling, Register };
  static constexpr const char* UI_PATH = "UGUI/Inheriting/SelectAccountActionWindow";
  static TaskOf<std::optional<int32_t>> ShowWindow() { return Ask<SelectAccountActionWindow>(); }
  void RegistEvent() override;
  void Widgets(Template& t) override;

 private:
  Ref<ButtonTextPair> faqButton, callingButton, registerButton;
};

class SelectAuthTypeWindow : public ChoiceWindow<AuthManager::AuthType> {
 public:
  static constexpr const char* UI_PATH = "UGUI/Inheriting/SelectAuthTypeWindow";
  static TaskOf<std::optional<AuthManager::AuthType>> ShowWindow() { return Ask<SelectAuthTypeWindow>(); }
  void RegistEvent() override;
  void Widgets(Template& t) override;

 private:
  Ref<ButtonTextPair> appleButton, googleButton;
};

/// True for those who bring an account along.
class InheritingMainWindow : public ChoiceWindow<bool> {
 public:
  static constexpr const char* UI_PATH = "UGUI/Inheriting/InheritingMainWindow";
  static TaskOf<std::optional<bool>> ShowWindow() { return Ask<InheritingMainWindow>(); }
  void RegistEvent() override;
  void Widgets(Template& t) override;

 private:
  Ref<ButtonTextPair> firstButton, inheritButton;
};
