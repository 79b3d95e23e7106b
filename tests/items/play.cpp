#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "improvement/InspectionNotifyDialog.h"
#include "items/screens/ItemDescriptionView.h"
#include "tests/World.h"
#include "tests/items/Menus.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

namespace {

/// Looks at items as they are seen in the game, on the player's own character.
struct items_play : WorldTest {
  localworld::Account& account() { return server.accounts.SignIn("ann"); }
  void Wait(double seconds) {
    for (double passed = 0; passed < seconds; passed += 0.05) loop.Frame(0.05);
  }
  void Press(const std::string& caption) {
    ASSERT_TRUE(loop.RunUntil([&] { return MenuTest::FindButton(caption); })) << caption;
    MenuTest::FindButton(caption)->Click();
    Wait(3);
  }
  template <class T>
  T* Shown() {
    return CanvasManager::instance().object().GetBelow<T>();
  }
  void ScrollDown() {
    for (auto* view : Shown<ItemDescriptionView>()->object().GetAllBelow<ScrollView>()) view->normalizedPosition({0, 0});
  }
};

TEST_F(items_play, Pictures) {
  if (!screens) GTEST_SKIP() << "only with PICTURES";
  ASSERT_TRUE(Enter(gr().fieldSpecialData.SystemFieldLoby().fieldId));
  GoBack();
  for (int i = 0; i < 3; ++i) account().Give(3100001, 1);
  MainMenuExec::CreateUIManager(UIManagerKind::ITEM_BAG);
  Wait(3);
  ScrollDown();
  Picture("play-bag");
  for (const char* tab : {"Extras", "More"}) {
    Press(tab);
    ScrollDown();
    Picture(std::string("play-bag-") + tab);
  }
  Press("Costumes");
  Picture("play-costume");
  MenuTest::FindButton("Details")->Click();
  for (auto* icon : Shown<ItemListGrid>()->object().GetAllBelow<ItemDetailsIcon>()) {
    if (icon->itemNo == 7000001) icon->button()->Click();
  }
  Wait(3);
  Picture("play-costume-2");
  MainMenuExec::Open(MainMenuExec::CreateUIManagerForce(UIManagerKind::EVOLUTION));
  Press("Evolve all");
  Picture("play-evolve-all");
  ItemDetailPopup popup(CanvasManager::Layer::Dialog);
  popup.Open(*gr().itemData.Find(7000001));
  Wait(3);
  Picture("play-detail");
  popup.Open(*gr().itemData.Find(100050001));
  Wait(3);
  Picture("play-detail-box");
}

}  // namespace
