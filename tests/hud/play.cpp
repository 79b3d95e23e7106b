#include "World.h"
#include "field/MobManager.h"
#include "field/TargetCameraWork.h"
#include "hud/BannerListView.h"
#include "hud/MenuButton.h"
#include "hud/TweenMessageManager.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/Combat.h"
#include "social/Chat.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/widgets/InformTextWindow.h"

namespace {

/// Somebody who looks at the screen.
struct hud_play : WorldTest {
  PlayerController* player = PlayerController::inst;
  hud_play() {
    if (!screens) screens.emplace(320, 180);  // with all texts
    Window::unseen = true;
  }
  void GoBack() {
    bool isBack = loop.RunUntil([] {
      bool focused = UIManager::MainUIFocused();
      if (!focused) CanvasManager::instance().focusedUIPanel()->OnBackKey();
      return focused;
    });
    EXPECT_TRUE(isBack);
  }
  static bool Shows(const std::string& text) {
    return std::ranges::any_of(CanvasManager::instance().object().GetAllBelow<Label>(),
                               [&](Label* label) { return label->text().find(text) != std::string::npos; });
  }
  static void Press(UIManagerKind kind) {
    for (auto* button : CanvasManager::instance().object().GetAllBelow<MenuButton>()) {
      if (button->element() && button->element()->id == kind) return button->button()->Click();
    }
    ADD_FAILURE() << "there is no such button";
  }
};

TEST_F(hud_play, FromHomeAllMenusAreReached) {
  ASSERT_TRUE(Enter(10101));
  GoBack();
  EXPECT_TRUE(loop.RunUntil([] {
    auto banners = CanvasManager::instance().object().GetAllBelow<BannerView>();
    return !banners.empty() && banners[0]->object().GetBelow<RawImage>()->texture();
  }));
  SceneManager::tweenMessageManager->AddApplyMessageQueue({"A letter has come", ApplyMessage::TYPE::MAIL});
  Chat::AddMessage("Brannoch", "Who comes to the marsh?", ChatType::SHOUT, 99);
  EXPECT_TRUE(loop.RunUntil([] { return Shows("A letter has come") && Shows("Brannoch: Who"); }));
  Picture("home");
  for (auto [kind, entry] : {std::pair(UIManagerKind::HOME_CHARA, "Salon"),
                             {UIManagerKind::HOME_ETC, "Log out"},
                             {UIManagerKind::GALLERY, "Collection book"}}) {
    Press(kind);
    EXPECT_TRUE(loop.RunUntil([entry] { return Shows(entry); })) << entry;
    Picture(entry);
    GoBack();
  }
}

TEST_F(hud_play, TheFieldTellsWhoIsWhoAndWhatHappens) {
  ASSERT_TRUE(Enter(10201));
  for (auto text : {"1,050 / 1,050", "To the Harbour", "Brannoch"}) {
    EXPECT_TRUE(loop.RunUntil([text] { return Shows(text); })) << text;
  }
  Picture("field");
  Press(UIManagerKind::DUNGEON_FIXEDCHAT);
  Chat::AddMessage("Mira", "Here I am!", ChatType::SAY, player->playerNo);
  auto* prey = SceneManager::mobManager->spownMonsterList().at(0).get();
  player->SetMoveImmediate(prey->object().position() + Vector3{0, 0, -4}, {});
  player->TargetCameraWork()->SetTarget(prey);
  client().Send(HitSkillResponsePacket{.inHitSeatNumber = prey->seatId, .inDamage = 157, .hit_attribute_type = 1});
  InformTextWindow::ShowText("You found a Healing potion!");
  std::set<std::string> unseen{"Here I am!", "157", "You found"};  // one may be gone before the other comes
  EXPECT_TRUE(loop.RunUntil([&] { return std::erase_if(unseen, Shows), unseen.empty(); }));
  Picture("fight");
  MainMenuExec::CreateUIManager(UIManagerKind::MAP);
  EXPECT_TRUE(loop.RunUntil([] { return !UIManager::MainUIVisible(); }));
  Picture("map");
}

}  // namespace
