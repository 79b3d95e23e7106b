#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "engine/KeyValueStore.h"
#include "tests/Screens.h"
#include "tests/data/FillTable.h"
#include "types/UIManagerKind.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/FrameWindowNavigation.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/PadInput.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIUtil.h"

namespace {

using Kind = UIManagerKind;

struct OfferPage : FrameContentViewAbstract {
  Ref<Image> itemIcon;
  Ref<Label> itemText, lowestOfferText;
  Ref<InputField> priceInput;
  Ref<Slider> amountSlider;
  Ref<Toggle> hideMyName;
  Ref<Button> offerButton, cancelButton;
  void Widgets(Template& t) override {
    t(itemIcon, "itemIcon"), t(itemText, "itemText"), t(lowestOfferText, "lowestOfferText");
    t(priceInput, "priceInput"), t(amountSlider, "amountSlider"), t(hideMyName, "hideMyName");
    t(offerButton, "offerButton"), t(cancelButton, "cancelButton", Cancel);
  }
};
struct OfferController : FrameContentViewControllerAbstract<OfferPage> {};

struct ShopWindow : FrameWindowController {
  std::vector<std::string> log;
  Kind uiManagerKind() const override { return Kind::STREET_STALL_MENU; }
  Task OnStarted() override {
    AddCategory<OfferPage, OfferController>(7, "Offers").categoryView->SetIcon("coin");
    return {};
  }
  void OnStartContent(CategoryInfo& category) override {
    log.push_back("start " + category.name);
    if (auto* page = dynamic_cast<OfferPage*>(category.contentView.get())) {
      page->itemIcon->look("bow-violet");
      page->itemText->text("Duskwillow Bow");
      page->lowestOfferText->text("18,400");
      page->priceInput->text("17900");
      page->amountSlider->wholeNumbers(true), page->amountSlider->Range(1, 5), page->amountSlider->value(3);
    }
  }
  void OnBackController() override { log.push_back("back"); }
  using FrameWindowController::OnClickCategory;
};

/// Leaves the main UI as it is, as the settings do.
struct QuietWindow : FrameWindowControllerAbstract {
  Kind uiManagerKind() const override { return Kind::CONFIG; }
};

struct ui_frames : testing::Test {
  TestLoop loop;
  ui_frames() {
    KeyValueStore::Local().DeleteAll();
    FillTable(gr().contentsData, {{{"id", 22}, {"name", "Market"}, {"helpURL", "market.html"}}});
  }
  template <class T = ShopWindow>
  T* Open() {
    auto* window = FrameWindowControllerAbstract::Create<T>("Window");
    MainMenuExec::Open(window);
    loop.Run(0.6);  // until it can be closed again
    return window;
  }
};

TEST_F(ui_frames, TabsAreSeenWhenThereAreSeveral) {
  ShopWindow* window = Open();
  auto& frame = *window->frameWindow();
  EXPECT_FALSE(frame.categoryArea->object().active());
  window->AddCategory(8, "Mine");
  EXPECT_TRUE(frame.categoryArea->object().active());
  window->SelectCategoryById(7);
  EXPECT_TRUE(frame.helpButton->object().active());

  Ref<FrameContentViewAbstract> offers = window->currentCategoryInfo()->contentView;
  {
    auto busy = window->currentCategoryInfo()->contentViewController->taskBlockGroup.Block("sending");
    window->FindCategoryInfoById(8)->categoryView->button->Click();
    EXPECT_EQ(window->currentCategoryInfo()->id, 7);
  }
  window->FindCategoryInfoById(8)->categoryView->button->Click();
  EXPECT_EQ(window->currentCategoryInfo()->id, 8);
  loop.Run(0.5);
  EXPECT_FALSE(offers);
  EXPECT_EQ(window->log, (std::vector<std::string>{"start Offers", "start Mine"}));
  window->RemoveCategory(8);
  EXPECT_FALSE(frame.categoryArea->object().active());
}

TEST_F(ui_frames, KeysGoOnBesideWhatIsGoneAndNotOutOfTheWindow) {
  ShopWindow* window = Open();
  window->SelectCategoryById(7);
  PadInput::inst->inputMode(PadInput::InputDeviceType::Keyboard);
  auto& page = dynamic_cast<OfferPage&>(*window->currentCategoryInfo()->contentView);
  loop.Frame();
  EXPECT_TRUE(window->frameWindow()->backButton->selected());
  page.offerButton->Select();
  loop.Frame();
  Destroy(&page.offerButton->object());
  loop.Frame();
  EXPECT_TRUE(page.cancelButton->selected());
}

TEST_F(ui_frames, CloseOneByOneOrAllAtOnce) {
  Ref<ShopWindow> first = Open(), second = Open(), third = Open();
  auto seen = [](auto& window) { return UIUtil::IsVisible(&window->frameWindow()->object()); };
  EXPECT_FALSE(seen(first) || seen(second));
  EXPECT_EQ(third->frameWindow()->titleText->text(), "Market");
  third->frameWindow()->OnBackKey();
  EXPECT_FALSE(third);
  EXPECT_TRUE(seen(second));
  EXPECT_EQ(second->log, std::vector<std::string>{"back"});

  third = FrameWindowControllerAbstract::Create<ShopWindow>("Shop");
  MainMenuExec::Open(third.get());
  third->Close();  // the same tap can't have meant this
  EXPECT_TRUE(third);
  loop.Run(0.6);
  third->frameWindow()->homeButton->Click();
  EXPECT_FALSE(first || second || third);
  EXPECT_TRUE(UIManager::MainUIVisible());
}

TEST_F(ui_frames, TheControlsAreThereAgainWhicheverWindowCameFirst) {
  for (bool quietFirst : {true, false}) {
    UIManager::MainUIVisible(true);
    auto openQuiet = [this] { return Ref<FrameWindowControllerAbstract>(Open<QuietWindow>()); };
    auto openShop = [this] { return Ref<FrameWindowControllerAbstract>(Open()); };
    auto first = quietFirst ? openQuiet() : openShop(), second = quietFirst ? openShop() : openQuiet();
    EXPECT_EQ(UIManager::MainUIVisible(), quietFirst);
    second->Close();
    first->Close();
    EXPECT_FALSE(first || second);
    EXPECT_TRUE(UIManager::MainUIVisible());
  }
}

TEST(ui_pictures, MenuWindows) {
  for (auto [name, width, height, notch] : {std::tuple("menu", 1280, 720, 0), {"menu-wide", 2400, 1080, 100}}) {
    Screens screens(width, height, notch);
    TestLoop loop;
    FillTable(gr().contentsData, {{{"id", 22}, {"name", "Offer for sale"}, {"helpURL", "market.html"}}});
    auto* window = FrameWindowControllerAbstract::Create<ShopWindow>("Shop");
    MainMenuExec::Open(window);
    loop.Frame();
    for (auto [title, icon] : {std::pair("Armour", "armor"), {"Charms", "ring"}, {"Supplies", "potion"}}) {
      window->AddCategory(title[0], title).categoryView->SetIcon(icon);
    }
    window->SelectCategoryById(7);
    screens.Picture(name);
  }
}

}  // namespace
