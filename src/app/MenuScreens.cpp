#include "api/CommonApi.h"
#include "api/OwnCharacter.h"
#include "api/WebPages.h"
#include "app/GameSystem.h"
#include "avatar/SalonWindowManager.h"
#include "avatar/StandbyPoseMenu.h"
#include "battleroyale/BagLists.h"
#include "battleroyale/LobbyDialogs.h"
#include "battleroyale/PvPvEBattleRoyalShop.h"
#include "core/CommonUtilBase.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "equipment/AvatarColorSelectController.h"
#include "equipment/EquipSetManager.h"
#include "equipment/SkillMenu.h"
#include "field/PlayerController.h"
#include "hud/HomeMenus.h"
#include "hud/MapContentController.h"
#include "improvement/CharmEvolutionScreens.h"
#include "improvement/EquipUpgradeTargetSelectWindowController.h"
#include "improvement/ItemDecomposeController.h"
#include "improvement/RandomStatusRelotteryScreens.h"
#include "improvement/RecipeWindows.h"
#include "items/screens/DurabilityRepairController.h"
#include "items/screens/ItemBagController.h"
#include "progress/AchievementWindowController.h"
#include "progress/BattlePassWindowController.h"
#include "progress/PictorialBookExhibition.h"
#include "progress/PictorialBookWindowController.h"
#include "progress/RankingController.h"
#include "settings/screens/ConfigEditManager.h"
#include "settings/screens/FixedChatConfigWindow.h"
#include "shop/ItemBuyController.h"
#include "shop/LuckyBoxController.h"
#include "shop/PaidShopController.h"
#include "shop/ProductsBuy.h"
#include "shop/ProductsRegist.h"
#include "shop/ProductsUnRegist.h"
#include "shop/UserMarketWindow.h"
#include "skills/EmotionMenu.h"
#include "social/FriendMenuController.h"
#include "social/GuildWindows.h"
#include "social/HomeChatContentViewController.h"
#include "social/MailWindowController.h"
#include "social/ProfileWindowController.h"
#include "tutorial/TutorialManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/MainMenuExec.h"

namespace {

using Arguments = MainMenuExec::Arguments;
using Window = FrameWindowControllerAbstract*;
using Kind = UIManagerKind;
using UpgradeTab = EquipUpgradeTargetSelectWindowController::SelectType;

Window Settings() { return ConfigEditManager::Create({}, !IsOnline()); }

Window LogOut(const Arguments& arguments) {
  CommonApi::CreateLogoutDialog(arguments.Get<Function<void(bool)>>(0));
  return nullptr;
}

Window News() {
  CommonUtil::ShowInfomation();
  return nullptr;
}

Window SkipTutorial() {
  CommonUtilBase::StartTask(TutorialManager::SkipConfirm());
  return nullptr;
}

template <Kind kind>
Window Missions(const Arguments& arguments) {
  return AchievementWindowController::Create(kind, arguments.Get<int32_t>(0));
}

template <class T>
Window MarketScreen(const Arguments& arguments) {
  auto market = arguments.Get<Ref<UserMarketData>>(0);
  return market ? T::Create(market.get()) : nullptr;
}

template <Kind kind>
Window Hub(const Arguments&) {
  return HomeHubWindow::Create(kind);
}

/// The arguments: whether what is bought goes into the bag; then what to open, as a product, a category or an item.
Window Shop(const Arguments& arguments) {
  bool intoBag = arguments.Get<bool>(0);
  auto category = arguments.Get<std::string>(2);
  if (auto product = arguments.Get<int32_t>(1)) return PaidShopController::CreateAndOpenProductId(product, intoBag);
  if (auto item = arguments.Get<int32_t>(3)) return PaidShopController::CreateAndOpenItemNo(item, intoBag);
  return category.empty() ? PaidShopController::Create(intoBag)
                          : PaidShopController::CreateAndOpenCategory(category, intoBag);
}

Window Guild() {
  bool isMember = PlayerController::inst && PlayerController::inst->guildNo;
  return isMember ? Window(GuildManagerWindowController::Create()) : Window(GuildSearchWindowCntroller::Create());
}

using Open = Window (*)(const Arguments&);
struct Screen {
  template <std::convertible_to<Open> Maker>
  Screen(Maker open, const std::type_info* window = nullptr) : open(open), window(window) {}
  Open open;
  const std::type_info* window;  ///< the class of its window, where no other screen has such
};
template <class T>
Screen Of(Open open = [](const Arguments&) { return Window(T::Create()); }) {
  return {open, &typeid(T)};
}

/// How each screen is made; `Of` a class that needs to say nothing of its kind itself. The kinds that don't stand here
/// are keys of buttons, badges and help pages.
const std::map<Kind, Screen> screens{
    {Kind::STATUS, Of<ProfileWindowController>(
                       [](const Arguments&) { return Window(ProfileWindowController::Create(OwnNumber())); })},
    {Kind::SKILL, Of<SkillMenuController>()},
    {Kind::EMOTION, Of<EmotionMenuController>()},
    {Kind::EQUIP, [](const Arguments&) { return EquipSetManager::Create(EquipSetManager::UI_TYPE::EQUIP); }},
    {Kind::AVATAR, [](const Arguments&) { return EquipSetManager::Create(EquipSetManager::UI_TYPE::AVATAR); }},
    {Kind::EQUIP_ACCESSORY,
     [](const Arguments&) { return EquipSetManager::Create(EquipSetManager::UI_TYPE::EQUIP_ACCESSORY); }},
    {Kind::MY_SET, [](const Arguments&) { return EquipSetManager::Create(EquipSetManager::UI_TYPE::MY_SET); }},
    {Kind::ITEM_BAG, Of<ItemBagController>()},
    {Kind::FRIEND, Of<FriendMenuController>()},
    {Kind::MAIL, Of<MailWindowController>()},
    {Kind::GUILD, [](const Arguments&) { return Guild(); }},
    {Kind::CONFIG, [](const Arguments&) { return Settings(); }},
    {Kind::ACHIEVE, Missions<Kind::ACHIEVE>},
    {Kind::STARTDASH_ACHIEVE, Missions<Kind::STARTDASH_ACHIEVE>},
    {Kind::RANKED_ACHIEVE, Missions<Kind::RANKED_ACHIEVE>},
    {Kind::BEGINNER_ACHIEVE, Missions<Kind::BEGINNER_ACHIEVE>},
    {Kind::LOG_OUT, LogOut},
    {Kind::WEB_SHOP, &Shop},
    {Kind::ADD_GEM,
     [](const Arguments&) {
       return Window(PaidShopController::CreateAndOpenCategory(gr().constData.addGemCategoryCode(), false));
     }},
    {Kind::INFORMATION, [](const Arguments&) { return News(); }},
    {Kind::PVPVE_POUCH, Of<PvPvESubbagListController>()},
    {Kind::PVPVE_KILLBAG, Of<PvPvEKillBagListController>()},
    {Kind::RANDOMSTATUS_RELOTTERY, Of<TargetSelectWindowController>()},
    {Kind::ITEM_BUY,
     Of<ItemBuyController>([](const Arguments& a) { return Window(ItemBuyController::Create(a.Get<int32_t>(0))); })},
    {Kind::STREET_STALL_MENU, Of<UserMarketWindow>()},
    {Kind::STREET_STALL_BUY, Of<ProductsBuyController>(MarketScreen<ProductsBuyController>)},
    {Kind::STREET_STALL_REGIST,
     Of<ProductsRegistContentViewController>(MarketScreen<ProductsRegistContentViewController>)},
    {Kind::STREET_STALL_UNREGIST, Of<ProductsUnRegistController>(MarketScreen<ProductsUnRegistController>)},
    {Kind::PRODUCTION, Of<RecipeCategoryWindowController>([](const Arguments& a) {
       return Window(RecipeCategoryWindowController::Create(a.Get<int32_t>(0)));
     })},
    {Kind::BLACKSMITH, Hub<Kind::BLACKSMITH>},
    {Kind::UPGRADE,
     [](const Arguments&) { return Window(EquipUpgradeTargetSelectWindowController::Create(UpgradeTab::Upgrade)); }},
    {Kind::DURABILITY_REPAIR, Of<DurabilityRepairController>()},
    {Kind::HAIR_SALON, Of<SalonWindowManager>()},
    {Kind::AVATAR_COLOR, Of<AvatarColorSelectController>()},
    {Kind::HOME_EQUIP, Hub<Kind::HOME_EQUIP>},
    {Kind::HOME_CHARA, Hub<Kind::HOME_CHARA>},
    {Kind::HOME_SHOP, Hub<Kind::HOME_SHOP>},
    {Kind::HOME_ETC, Of<HomeEtcMenu>()},
    {Kind::DECOMPOSE, Of<ItemDecomposeController>()},
    {Kind::MAP, Of<MapContentController>()},
    {Kind::STAND_BY_POSE, Of<StandbyPoseMenuController>()},
    {Kind::TUTORIAL_SKIP, [](const Arguments&) { return SkipTutorial(); }},
    {Kind::LUCKY_BOX, Of<LuckyBoxController>()},
    {Kind::FIXED_CHAT_EDIT, Of<FixedChatConfigWindowController>()},
    {Kind::GENERAL_CHAT, [](const Arguments&) { return Window(HomeChatContentViewController::Create()); }},
    {Kind::RANKING, Of<RankingController>()},
    {Kind::LOBBY_CHAT, [](const Arguments&) { return Window(LobbyChatContentViewController::Create()); }},
    {Kind::PICTORIAL_BOOK, Of<PictorialBookWindowController>()},
    {Kind::EXHIBITION, Of<PictorialBookExhibitionWindowController>()},
    {Kind::GALLERY, Hub<Kind::GALLERY>},
    {Kind::BUILD_STATUS_RATE,
     [](const Arguments&) {
       return Window(EquipUpgradeTargetSelectWindowController::Create(UpgradeTab::BuildStatusRate));
     }},
    {Kind::EVOLUTION, Of<CharmEvolutionTargetSelectWindowController>()},
    {Kind::ARCANA_SHOP,
     [](const Arguments& a) {
       using Shop = PvPvEBattleRoyalShopViewController;
       return Window(Shop::Create(a.Get<Shop::Lineup>(0), a.Get<int32_t>(1)));
     }},
    {Kind::BATTLE_PASS, Of<BattlePassWindowController>([](const Arguments& a) {
       return Window(BattlePassWindowController::Create(a.Get<int32_t>(0)));
     })},
};

}  // namespace

FrameWindowControllerAbstract* MainMenuExec::CreateUIManagerForce(Kind kind, const Arguments& arguments) {
  auto screen = screens.find(kind);
  Window window = screen == screens.end() ? nullptr : screen->second.open(arguments);
  onCreateMenu(kind, window);
  return window;
}

Kind MainMenuExec::KindOf(const FrameWindowControllerAbstract& window) {
  for (auto& [kind, screen] : screens) {
    if (screen.window && *screen.window == typeid(window)) return kind;
  }
  return Kind::None;
}
