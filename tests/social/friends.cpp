#include "field/PlayerController.h"
#include "social/CharacterTitleEditDialog.h"
#include "social/FriendMenuController.h"
#include "tests/items/Menus.h"

namespace {

/// Whether this can be read anywhere, in a text of its own or inside one.
bool Shows(const std::string& text) {
  return std::ranges::any_of(CanvasManager::instance().object().GetAllBelow<Label>(),
                             [&](Label* label) { return label->text().find(text) != std::string::npos; });
}

struct social_friends : MenuTest {
  bool Knows(int32_t number) { return std::ranges::count(account().social.friends, number); }
  void Open() {
    MainMenuExec::Open(FriendMenuController::Create());
    ASSERT_TRUE(loop.RunUntil([&] { return Shows("Brannoch"); }));
    Settle();
  }
};

TEST_F(social_friends, AreRemovedFromTheList) {
  Open();
  screens.Picture("friends");
  Press("Remove");
  screens.Picture("friend-remove");
  Press("Yes");
  EXPECT_TRUE(loop.RunUntil([&] { return !Knows(9001); }));
}

TEST_F(social_friends, AskAndAreAsked) {
  SceneObject::Create("player")->Add<PlayerController>()->playerStatus.level = 10;
  Open();
  Press("Received");
  screens.Picture("friends-received");
  Press("Accept");
  screens.Picture("friend-accept");
  Press("Yes");
  EXPECT_TRUE(loop.RunUntil([&] { return Knows(9007); }));
  Settle();
  Settle();
  Press("Find");
  screens.Picture("friends-find");
  Press("Ask");
  Press("Yes");
  EXPECT_TRUE(loop.RunUntil([&] { return Knows(9006); })) << "who is there answers at once";
}

TEST_F(social_friends, TitlesArePutTogether) {
  CharacterTitleEditDialog::Create([](auto...) {}, 101, 202);
  ASSERT_TRUE(loop.RunUntil([&] { return Shows("Lamplighter"); }));
  screens.Picture("title-words");
  Press("Sleepless");
  Press("Confirm");
  EXPECT_TRUE(loop.RunUntil([&] { return account().social.adjective == 104; }));
  EXPECT_EQ(account().social.noun, 202);
}

}  // namespace
