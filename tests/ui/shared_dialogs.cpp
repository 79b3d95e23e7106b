#include "Screens.h"
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "data/tables/GlobalResources.h"
#include "engine/Hand.h"
#include "items/ItemCellDispData.h"
#include "items/screens/ItemCell.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/InformTextWindow.h"
#include "ui/widgets/TabView.h"
#include "ui/widgets/dialogs/ApplyResponseDialog.h"
#include "ui/widgets/dialogs/DetailDialogs.h"
#include "ui/widgets/dialogs/HomePointReturnDialog.h"
#include "ui/widgets/dialogs/ImageDialogs.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"
#include "ui/widgets/dialogs/ItemGainView.h"
#include "ui/widgets/dialogs/ItemGetDialog.h"
#include "ui/widgets/dialogs/ListDialogs.h"
#include "ui/widgets/dialogs/PauseFilter.h"
#include "ui/widgets/dialogs/ValueDialogs.h"
#include "ui/widgets/items/AcquisitionEffect.h"
#include "ui/widgets/items/ItemAmountIcon.h"
#include "ui/widgets/talk/PagedMessageWindow.h"
#include "ui/widgets/talk/PagedMessageWindowControl.h"

namespace {

using Lines = std::vector<std::string>;

TEST(ui_shared_layouts, AreComplete) {
  Lines problems;
  auto check = [&](const char* path, const ComponentType& type) {
    for (auto& problem : LayoutProblems(path, type)) problems.push_back(problem);
  };
  check("UGUI/ApplyCheck/ApplyResponseDialog", componentType<ApplyResponseDialog>);
  check("UGUI/Common/AcquisitionEffect", componentType<AcquisitionEffect>);
  check("UGUI/Common/ExtendedItemDetailsIcon", componentType<ExtendedItemDetailsIcon>);
  check("UGUI/Common/ItemAmountIcon", componentType<ItemAmountIcon>);
  check("UGUI/Common/ItemDetailsIcon", componentType<ItemDetailsIcon>);
  check("UGUI/Common/ItemDetailsIconEnterQuantity", componentType<EnterQuantityItemDetailsIcon>);
  check("UGUI/Common/ItemIconImage", componentType<ItemIconImage>);
  check("UGUI/Common/PauseFilter", componentType<PauseFilter>);
  check("UGUI/Dialog/AvatarPreviewDialog", componentType<AvatarPreviewDialog>);
  check("UGUI/Dialog/ChatInputDialog", componentType<ChatInputDialog>);
  check("UGUI/Dialog/CountInputDialogWithItem", componentType<CountInputDialogWithItem>);
  check("UGUI/Dialog/ImageSelectDialog", componentType<ImageSelectDialog>);
  check("UGUI/Dialog/ImageSelectDialogIcon", componentType<ImageSelectDialogIcon>);
  check("UGUI/Dialog/ItemChangeOkDialog", componentType<ItemChangeOkDialog>);
  check("UGUI/Dialog/ItemDetailsDialog", componentType<ItemDetailsDialog>);
  check("UGUI/Dialog/ItemGetDialog", componentType<ItemGetDialog>);
  check("UGUI/Dialog/LevelUpDiffOkDialog", componentType<LevelUpDiffOkDialog>);
  check("UGUI/Dialog/OkDialogWithList", componentType<OkDialogWithList>);
  check("UGUI/Dialog/OkImageDialog", componentType<OkImageDialog>);
  check("UGUI/Dialog/SkillDetailsDialog", componentType<SkillDetailsDialog>);
  check("UGUI/Dialog/ToggleListDialog", componentType<ToggleListDialog>);
  check("UGUI/Dialog/YesNoDialogWithItemList", componentType<YesNoDialogWithItemList>);
  check("UGUI/Dialog/YesNoGemDialog", componentType<YesNoGemDialog>);
  check("UGUI/Dialog/YesNoImageDialog", componentType<YesNoImageDialog>);
  check("UGUI/GachaResultWindow/ItemDetailWindow", componentType<ItemDetailWindow>);
  check("UGUI/InformTextWindow/InformTextWindow", componentType<InformTextWindow>);
  check("UGUI/InformTextWindow/ItemGainView", componentType<ItemGainView>);
  check("UGUI/Lobby/MatchingMessage", componentType<MatchingMessage>);
  check("UGUI/PagedMessageWindow/PagedMessageWindow", componentType<PagedMessageWindow>);
  check("UGUI/PagedMessageWindow/PagedMessageWindow3", componentType<PagedMessageWindow>);
  check("UGUI/ReturnHomePointDialog/HomePointReturnDialog", componentType<HomePointReturnDialog>);
  EXPECT_EQ(problems, Lines{});
}

// --- talks

TEST(ui_talk, TextsHavePagesAndInstructions) {
  auto read = [](std::string_view text, bool isFemale = false) {
    Lines lines;
    for (auto& page : PagedMessageTags::ExtractMessage(text, "Mirela", isFemale)) {
      for (auto& tag : page.tags) lines.push_back(fmt::format("{}({})", tag.name, fmt::join(tag.arguments, "|")));
      lines.push_back(page.trimedMessage);
    }
    return lines;
  };
  EXPECT_EQ(read("Hello, <pcname>!<next>\nBye.<next>"), (Lines{"Hello, Mirela!", "Bye.", ""}));
  EXPECT_EQ(read("<name=Old <m=Sir><f=Lady>>x", true), (Lines{"name(Old Lady)", "x"}));
  EXPECT_EQ(read("a<m=he><f=she> <color=#fff>b</color>"), Lines{"ahe <color=#fff>b</color>"});
  EXPECT_EQ(read("<image=face><image_offset=face,10,-20><auto=x=y>c"),
            (Lines{"image(face)", "image_offset(face|10|-20)", "auto(x)", "c"}));
  EXPECT_EQ(read("1 < 2 <name=\nx> <name=> <next"), (Lines{"name()", "1 < 2 <name=\nx>  <next"}));
  PagedMessageTag tag{"image_offset", {"face", "10", "far"}};
  EXPECT_EQ(tag.Int(1) + tag.Int(2, 5) + tag.Int(3, 7), 22);
}

struct ui_talk_window : testing::Test {
  TestLoop loop;
  Ref<PagedMessageWindowControl> talk = PagedMessageWindowControl::Create();
  PagedMessageWindow* window() { return CanvasManager::instance().canvas().object().GetBelow<PagedMessageWindow>(); }
  void Tap() {
    window()->onClickNext()();
    loop.Frame();
  }
};

TEST_F(ui_talk_window, ATapCompletesThePageAndTheNextOneTurnsIt) {
  bool read = false;
  talk->SetMessageInfo("<name=Tam>A long first page.<next>Second.");
  talk->resuleAction = [&] { read = true; };
  loop.Frame();
  Label& text = *window()->messageText;
  EXPECT_EQ(window()->npcNameText->text(), "Tam");
  EXPECT_LT(text.visibleCharacters(), 5);
  Tap();
  EXPECT_EQ(text.visibleCharacters(), text.characterCount());
  Tap();
  EXPECT_EQ(text.text(), "Second.");
  loop.Run(1);
  Tap();
  EXPECT_TRUE(read);
  EXPECT_FALSE(talk);
  EXPECT_FALSE(window());
}

TEST_F(ui_talk_window, PagesCanTurnByThemselves) {
  talk->SetMessageInfo("<auto=2>Short.<next><skippable_auto=1>Ten letter<next>End");
  loop.Run(1.8);
  Tap();
  EXPECT_EQ(talk->pageIndex, 0);
  loop.Run(0.4);
  EXPECT_EQ(talk->pageIndex, 1);
  loop.Run(1.2);  // 0.6 to write it, and 1
  EXPECT_EQ(talk->pageIndex, 1);
  loop.Run(0.5);
  EXPECT_EQ(talk->pageIndex, 2);
}

// --- dialogs

TEST(ui_shared_dialogs, ReceivedThingsAreAddedUp) {
  TestLoop loop;
  ItemElement herb;
  herb.itemNo = 100, herb.maxStack = 99;
  bool closed = false;
  Ref<ItemGetDialog> dialog = ItemGetDialog::CreateItemGet([&](bool) { closed = true; }, {});
  dialog->AddItem(&herb, 3);
  dialog->AddItem(&herb, 2);
  dialog->AddItem({{AchievementElement::RewardType::StatusPoint, 0, 5}});
  dialog->AddGold(1500, false);
  loop.Frame();
  Lines amounts;
  for (auto* icon : dialog->object().GetAllBelow<ItemDetailsIcon>()) amounts.push_back(icon->amountText->text->text());
  EXPECT_EQ(amounts, (Lines{"1,500" + GameConstants::goldPrefix(), "5"}));
  loop.Run(1);
  dialog->OnBackKey();
  EXPECT_FALSE(closed);
  loop.Run(0.6);
  Rect board = dialog->windowFrame()->area();
  Hand([&] { loop.Frame(); }).Tap(dialog->windowFrame()->ToScreen({board.x + 5, board.y + 5}));
  EXPECT_TRUE(closed) << "a tap beside the button closes it, too";
}

TEST(ui_shared_dialogs, OneOfAListOrSeveral) {
  TestLoop loop;
  std::vector<int32_t> answer;
  auto* dialog =
      ToggleListDialog::CreateToggleListDialog([&](bool, const std::vector<int32_t>& ids) { answer = ids; }, {});
  dialog->AddToggle(7, "seven", true);
  dialog->SetSingleSelectMode(true);
  dialog->AddToggle(8, "eight", false);
  dialog->toggleList()[1]->toggle->isOn(true);
  EXPECT_EQ(dialog->GetCurrentSelectCount(), 1u);
  dialog->SetSingleSelectMode(false);
  dialog->toggleList()[0]->toggle->isOn(true);
  dialog->OnBackKey();
  EXPECT_EQ(answer, (std::vector<int32_t>{7, 8}));
}

TEST(ui_shared_dialogs, GemsMustSuffice) {
  TestLoop loop;
  SceneObject::Create("system")->Add<GameSystem>();
  GameSystem::inst->gemManager->data = {.gem = 1800, .freeGem = 1000};
  using enum PaidShopConsumeType;
  auto possible = [](int32_t price, PaidShopConsumeType type) {
    auto* dialog = YesNoGemDialog::Create({}, {}, price, type);
    for (auto* button : dialog->object().GetAllBelow<Button>()) {
      if (button->object().name() == "_yesButton") return button->interactable();
    }
    return false;
  };
  EXPECT_TRUE(possible(1000, FreeCoin));
  EXPECT_FALSE(possible(1200, FreeCoin));
  EXPECT_TRUE(possible(1200, BothCoin));
  EXPECT_FALSE(possible(900, PaidCoin));
  EXPECT_FALSE(possible(0, Billing));
}

// --- how they look

TEST(ui_pictures, SharedWidgets) {
  Screens screens;
  auto show = [&](const char* name, const Function<void()>& open) {
    TestLoop loop;
    screens.Ground();
    loop.Frame();
    open();
    screens.Picture(name);
  };
  auto item = [](const char* icon, int rarity) {
    ItemCellDispData data;
    data.iconPath = icon, data.rarity = rarity, data.kind = ItemElement::NewItemKind::USE;
    return data;
  };
  show("icons", [&] {
    auto* grid = shapes::Child(CanvasManager::instance().GetLayer(CanvasManager::Layer::SceneUI), "icons");
    auto* layout = grid->Add<GridLayout>();
    layout->cellSize({156, 156}), layout->spacing({24, 48}), layout->padding({60, 60, 60, 60});
    const char* icons[] = {"herb-green",   "sword-steel", "boots-gold", "shield-blue",
                           "staff-violet", "helm-gold",   "axe-red",    "charm-teal"};
    for (int rarity = 0; rarity < 8; ++rarity) {
      ItemCellDispData data = item(icons[rarity], rarity);
      data.isLock = rarity == 5, data.isBroken = rarity == 6, data.isSelect = rarity == 7, data.isMultiSelect = true;
      data.setStatusIconName = rarity == 3 ? "Text_E" : "";
      if (rarity == 0) data.stackText("12");
      if (rarity == 4) data.invalidReasonText = "In use";
      if (rarity == 2) data.isInSeason = true;
      data.upgradeLvText = rarity == 1 ? "+7" : "";
      ItemDetailsIcon::Create(grid, data, [](auto*) {});
    }
    ItemDetailsIcon::Create(grid)->SetNonItemIcon();
    ItemDetailsIcon::Create(grid)->SetAddItemIcon();
    ItemDetailsIcon::Create(grid)->SetNoneEquipPartsIcon(EquipParts::HEAD, {});
    ItemAmountIcon::Create(grid)->SetMoney(1234567);
    ItemAmountIcon::Create(grid)->SetMagicStone(450);
    auto* many = EnterQuantityItemDetailsIcon::Create(grid);
    ItemCellDispData potion = item("potion-red", 2);
    potion.currentStack = 20, potion.selectCount = 3, potion.stackText("3/20");
    many->Set(potion);
  });
  show("received", [&] {
    auto* dialog = ItemGetDialog::CreateItemGet({}, {.title = "Received", .message = "For your first ten victories:"});
    dialog->AddGold(1500, false), dialog->AddGem(30, false), dialog->AddExp(420);
  });
  show("toasts", [&] {
    InformTextWindow::ShowText("You found Riverglass x 3", false, look::good);
    InformTextWindow::ShowText("You found Charm of the Long Road", false, look::lamp);
    InformTextWindow::ShowText("The gate to the harbour closes in a minute, and won't open again before morning.");
  });
  show("talk", [&] {
    PagedMessageWindowControl::Create()->SetMessageInfo(
        "<name=Ysolde>So you came after all, traveller. The lantern on the hill has been dark for three nights.");
  });
  show("gems",
       [&] { YesNoGemDialog::Create({}, {.message = "Buy this level?"}, 1200, PaidShopConsumeType::BothCoin); });
  show("toggles", [&] {
    auto* dialog = ToggleListDialog::CreateToggleListDialog({}, {.title = "Attributes"});
    for (int i = 0; i < 7; ++i) dialog->AddToggle(i, fmt::format("Attribute {}", i), i % 3 == 0);
  });
  show("answer", [&] {
    ApplyResponseDialog::Create({}, {{.title = "Invitation", .message = "Join this party?"}, "Tam", 3, 42});
  });
  show("count", [&] {
    auto* dialog = CountInputDialogWithItem::Create({}, {{.title = "Use", .message = "How many?"}, 20, 1, 5});
    dialog->itemCell()->SetInfo(item("potion-red", 2));
  });
  show("chat", [&] { ChatInputDialog::Create({}, {{.title = "Say"}, "Write here"}); });
}

}  // namespace
