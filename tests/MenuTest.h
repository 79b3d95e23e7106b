#pragma once
#include "localworld/DataSet.h"
#include "tests/Screens.h"
#include "tests/net/Session.h"

/// A player who has signed in and looks at menus, with the whole data set.
struct MenuTest : SessionTest {
  Screens screens;
  MenuTest() {
    localworld::LoadData();
    EXPECT_EQ(SignIn(), AuthResponse::RESULT_OK);
  }
  localworld::Account& account() { return *client().account; }

  static Button* FindButton(const std::string& caption) {
    for (auto* label : CanvasManager::instance().object().GetAllBelow<Label>()) {
      auto* button = label->text() == caption ? label->object().GetAbove<Button>() : nullptr;
      if (button && button->IsInteractable()) return button;
    }
    return nullptr;
  }
  /// Presses what says this as soon as it is there.
  void Press(const std::string& caption) {
    if (!loop.RunUntil([&] { return FindButton(caption); })) FAIL() << "there is no button \"" << caption << '"';
    FindButton(caption)->Click();
    Settle();
  }
  /// Lets what moves come to rest.
  void Settle() {
    for (int i = 0; i < 5; ++i) loop.Frame(0.2);
  }
};
