#include "data/tables/GlobalResources.h"
#include "items/screens/DurabilityRepairController.h"
#include "items/screens/ItemBagController.h"
#include "items/screens/ItemDescriptionView.h"
#include "localworld/DataSet.h"
#include "localworld/Items.h"
#include "tests/Screens.h"
#include "tests/net/Session.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/MainMenuExec.h"

namespace {

struct items_bag : SessionTest {
  Screens screens;
  items_bag() {
    localworld::LoadData();
    EXPECT_EQ(SignIn(), AuthResponse::RESULT_OK);
  }
  localworld::Account& account() { return *client().account; }

  template <class T>
  T* Open() {
    T* window = T::Create();
    MainMenuExec::Open(window);
    EXPECT_TRUE(loop.RunUntil([&] { return window->itemList() && window->itemList()->displayItemUniqueNoCount() > 0; }));
    loop.Run(1);
    return window;
  }
  /// Presses the button that says this, wherever it is.
  void Press(const std::string& caption) {
    for (auto* button : CanvasManager::instance().object().GetAllBelow<ButtonTextPair>()) {
      if (button->text() && button->text()->text() == caption && button->button()->IsInteractable()) {
        button->button()->Click();
        return loop.Run(1);
      }
    }
    ADD_FAILURE() << "there is no button \"" << caption << '"';
  }
};

TEST_F(items_bag, WeaponsAreSoldAndThePlayerIsPaid) {
  auto* bag = Open<ItemBagController>();
  screens.Picture("bag");
  int32_t before = bag->itemList()->frameCount();
  int64_t money = account().money, uid = bag->itemList()->selectingCellItemUniqueNo();
  int64_t price = bag->itemList()->GetItem(uid).itemElement()->sellPriceGold;
  Press("Sell");
  screens.Picture("bag-sell");
  Press("Yes");
  Press("Close");
  EXPECT_EQ(account().money, money + price);
  EXPECT_FALSE(localworld::Find(account(), uid));
  EXPECT_EQ(bag->itemList()->frameCount(), before - 1);
  EXPECT_FALSE(bag->itemList()->ContainsItem(uid));
}

}  // namespace
