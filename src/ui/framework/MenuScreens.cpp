#include "api/CommonApi.h"
#include "api/WebPages.h"
#include "app/GameSystem.h"
#include "avatar/AvatarColorSelectController.h"
#include "avatar/SalonWindowManager.h"
#include "avatar/StandbyPoseMenu.h"
#include "equipment/EquipSetManager.h"
#include "equipment/SkillMenu.h"
#include "improvement/CharmEvolutionScreens.h"
#include "improvement/EquipUpgradeTargetSelectWindowController.h"
#include "improvement/ItemDecomposeController.h"
#include "improvement/RandomStatusRelotteryScreens.h"
#include "improvement/RecipeWindows.h"
#include "items/screens/DurabilityRepairController.h"
#include "items/screens/ItemBagController.h"
#include "net/NetManager.h"
#include "progress/AchievementWindowController.h"
#include "progress/BattlePassWindowController.h"
#include "progress/PictorialBookExhibition.h"
#include "progress/PictorialBookWindowController.h"
#include "progress/RankingController.h"
#include "settings/screens/ConfigEditManager.h"
#include "settings/screens/FixedChatConfigWindow.h"
#include "social/FriendMenuController.h"
#include "social/HomeChatContentViewController.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/MainMenuExec.h"

namespace {

using Arguments = MainMenuExec::Arguments;
using Window = FrameWindowControllerAbstract*;
using Kind = UIManagerKind;
using UpgradeTab = EquipUpgradeTargetSelectWindowController::SelectType;

Window Missing(const char* screen) {
  NotBuilt(screen);
  return nullptr;
}

Window Settings() { return ConfigEditManager::Create({}, !NetManager::inst || !NetManager::inst->isLogin()); }

Window LogOut(const Arguments& arguments) {
  CommonApi::CreateLogoutDialog(arguments.Get<Function<void(bool)>>(0));
  return nullptr;
}

Window News() {
  CommonUtil::ShowInfomation();
  return nullptr;
}

template <Kind kind>
Window Missions(const Arguments& arguments) {
  return AchievementWindowController::Create(kind, arguments.Get<int32_t>(0));
}

/// How each screen is made. The kinds that don't stand here are keys of buttons, badges and help pages.
const std::map<Kind, Window (*)(const Arguments&)> screens{
    {Kind::STATUS, [](const Arguments&) { return Missing("the player's profile"); }},
    {Kind::SKILL, [](const Arguments&) { return Window(SkillMenuController::Create()); }},
    {Kind::EMOTION, [](const Arguments&) { return Missing("the emotion menu"); }},
    {Kind::EQUIP, [](const Arguments&) { return EquipSetManager::Create(EquipSetManager::UI_TYPE::EQUIP); }},
    {Kind::AVATAR, [](const Arguments&) { return EquipSetManager::Create(EquipSetManager::UI_TYPE::AVATAR); }},
    {Kind::EQUIP_ACCESSORY,
     [](const Arguments&) { return EquipSetManager::Create(EquipSetManager::UI_TYPE::EQUIP_ACCESSORY); }},
    {Kind::MY_SET, [](const Arguments&) { return EquipSetManager::Create(EquipSetManager::UI_TYPE::MY_SET); }},
    {Kind::ITEM_BAG, [](const Arguments&) { return Window(ItemBagController::Create()); }},
    {Kind::FRIEND, [](const Arguments&) { return Window(FriendMenuController::Create()); }},
    {Kind::MAIL, [](const Arguments&) { return Missing("the mail"); }},
    {Kind::GUILD, [](const Arguments&) { return Missing("the guild"); }},
    {Kind::CONFIG, [](const Arguments&) { return Settings(); }},
    {Kind::ACHIEVE, Missions<Kind::ACHIEVE>},
    {Kind::STARTDASH_ACHIEVE, Missions<Kind::STARTDASH_ACHIEVE>},
    {Kind::RANKED_ACHIEVE, Missions<Kind::RANKED_ACHIEVE>},
    {Kind::BEGINNER_ACHIEVE, Missions<Kind::BEGINNER_ACHIEVE>},
    {Kind::LOG_OUT, LogOut},
    {Kind::WEB_SHOP, [](const Arguments&) { return Missing("the shop"); }},
    {Kind::ADD_GEM, [](const Arguments&) { return Missing("buying gems"); }},
    {Kind::INFORMATION, [](const Arguments&) { return News(); }},
    {Kind::PVPVE_POUCH, [](const Arguments&) { return Missing("the pouch"); }},
    {Kind::PVPVE_KILLBAG, [](const Arguments&) { return Missing("the bag of the fallen"); }},
    {Kind::RANDOMSTATUS_RELOTTERY, [](const Arguments&) { return Window(TargetSelectWindowController::Create()); }},
    {Kind::ITEM_BUY, [](const Arguments&) { return Missing("a shop for items"); }},
    {Kind::STREET_STALL_MENU, [](const Arguments&) { return Missing("the market"); }},
    {Kind::STREET_STALL_BUY, [](const Arguments&) { return Missing("buying on the market"); }},
    {Kind::STREET_STALL_REGIST, [](const Arguments&) { return Missing("selling on the market"); }},
    {Kind::STREET_STALL_UNREGIST, [](const Arguments&) { return Missing("the player's offers on the market"); }},
    {Kind::PRODUCTION,
     [](const Arguments& a) { return Window(RecipeCategoryWindowController::Create(a.Get<int32_t>(0))); }},
    {Kind::BLACKSMITH, [](const Arguments&) { return Missing("the blacksmith"); }},
    {Kind::UPGRADE,
     [](const Arguments&) { return Window(EquipUpgradeTargetSelectWindowController::Create(UpgradeTab::Upgrade)); }},
    {Kind::DURABILITY_REPAIR, [](const Arguments&) { return Window(DurabilityRepairController::Create()); }},
    {Kind::HAIR_SALON, [](const Arguments&) { return Window(SalonWindowManager::Create()); }},
    {Kind::AVATAR_COLOR, [](const Arguments&) { return Window(AvatarColorSelectController::Create()); }},
    {Kind::HOME_EQUIP, [](const Arguments&) { return Missing("the equipment menu"); }},
    {Kind::HOME_CHARA, [](const Arguments&) { return Missing("the character menu"); }},
    {Kind::HOME_SHOP, [](const Arguments&) { return Missing("the shop menu"); }},
    {Kind::HOME_ETC, [](const Arguments&) { return Missing("the menu of everything else"); }},
    {Kind::DECOMPOSE, [](const Arguments&) { return Window(ItemDecomposeController::Create()); }},
    {Kind::MAP, [](const Arguments&) { return Missing("the large map"); }},
    {Kind::STAND_BY_POSE, [](const Arguments&) { return Window(StandbyPoseMenuController::Create()); }},
    {Kind::TUTORIAL_SKIP, [](const Arguments&) { return Missing("skipping the tutorial"); }},
    {Kind::LUCKY_BOX, [](const Arguments&) { return Missing("the lucky box"); }},
    {Kind::FIXED_CHAT_EDIT, [](const Arguments&) { return Window(FixedChatConfigWindowController::Create()); }},
    {Kind::GENERAL_CHAT, [](const Arguments&) { return Window(HomeChatContentViewController::Create()); }},
    {Kind::RANKING, [](const Arguments&) { return Window(RankingController::Create()); }},
    {Kind::LOBBY_CHAT, [](const Arguments&) { return Missing("the chat of the lobby"); }},
    {Kind::GALLERY, [](const Arguments&) { return Missing("the gallery"); }},
    {Kind::PICTORIAL_BOOK, [](const Arguments&) { return Window(PictorialBookWindowController::Create()); }},
    {Kind::EXHIBITION, [](const Arguments&) { return Window(PictorialBookExhibitionWindowController::Create()); }},
    {Kind::BUILD_STATUS_RATE,
     [](const Arguments&) {
       return Window(EquipUpgradeTargetSelectWindowController::Create(UpgradeTab::BuildStatusRate));
     }},
    {Kind::EVOLUTION, [](const Arguments&) { return Window(CharmEvolutionTargetSelectWindowController::Create()); }},
    {Kind::ARCANA_SHOP, [](const Arguments&) { return Missing("the arcana shop"); }},
    {Kind::BATTLE_PASS,
     [](const Arguments& a) { return Window(BattlePassWindowController::Create(a.Get<int32_t>(0))); }},
};

}  // namespace

FrameWindowControllerAbstract* MainMenuExec::CreateUIManagerForce(Kind kind, const Arguments& arguments) {
  auto screen = screens.find(kind);
  Window window = screen == screens.end() ? nullptr : screen->second(arguments);
  onCreateMenu(kind, window);
  return window;
}
