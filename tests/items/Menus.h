#pragma once
#include "items/screens/ItemListController.h"
#include "localworld/DataSet.h"
#include "localworld/Items.h"
#include "tests/Screens.h"
#include "tests/net/Session.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/MainMenuExec.h"

/// For tests of menu windows: the local world with all its data, and a player who is signed in and presses buttons.
struct MenuTest : SessionTest {
  Screens screens;
  MenuTest() {
    localworld::LoadData();
    EXPECT_EQ(SignIn(), AuthResponse::RESULT_OK);
    account().Create({.outName = "Ann"}, 1);
    client().isPlaying = true;
  }
  localworld::Account& account() { return *client().account; }
  std::vector<InventoryListResponsePacket::Bag>& equipment() { return account().Items(InventoryType::BAG_EQUIP).items; }
  /// The unique number of the first such item, 0 without one.
  int64_t Uid(int32_t itemNo) {
    for (auto& container : account().containers) {
      for (auto& item : container.items) {
        if (item.itemNo == itemNo) return item.itemUniqueNo;
      }
    }
    return 0;
  }

  /// Opens a window that lists items.
  template <class T>
  T* Open() {
    T* window = T::Create();
    MainMenuExec::Open(window);
    EXPECT_TRUE(
        loop.RunUntil([&] { return window->itemList() && window->itemList()->displayItemUniqueNoCount() > 0; }));
    Settle();
    return window;
  }

  /// The one that was made last.
  static Button* FindButton(const std::string& caption) {
    Button* found = nullptr;
    for (auto* label : CanvasManager::instance().object().GetAllBelow<Label>()) {
      auto* button = label->text() == caption ? label->object().GetAbove<Button>() : nullptr;
      if (button && button->IsInteractable()) found = button;
    }
    return found;
  }
  /// Presses what says this as soon as it is there.
  void Press(const std::string& caption) {
    if (!loop.RunUntil([&] { return FindButton(caption); })) FAIL() << "there is no button \"" << caption << '"';
    FindButton(caption)->Click();
    Settle();
  }
  /// Waits until the window does nothing more.
  void Ready() {
    EXPECT_TRUE(
        loop.RunUntil([] { return GameSystem::nowWindowManager && GameSystem::nowWindowManager->canGoBack(); }));
    Settle();
  }
  void Settle() {
    for (int i = 0; i < 5; ++i) loop.Frame(0.2);
  }
};
