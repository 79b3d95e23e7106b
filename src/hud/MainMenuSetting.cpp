#include "hud/MainMenuSetting.h"

#include "core/wordings/widgets.h"
#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "types/UIManagerKind.h"

using Kind = UIManagerKind;

namespace {
constexpr auto MenuIcon = SpritePackManager::AtlasType::MenuIcon;
constexpr const char *plate = "UGUI/MainUI/MenuButton", *small = "UGUI/MainUI/MenuButton3",
                     *word = "UGUI/MainUI/MenuButton5";
}  // namespace

const MainMenuSetting& MainMenuSetting::inst() {
  static TableIndex<MainMenuSetting> settings;
  return settings.Get(gr().contentsData, [] { return MainMenuSetting(); });
}

MainMenuSetting::MainMenuSetting()
    : topMenus{{Kind::INFORMATION, "", MenuIcon, "Menu_News", "", small},
               {Kind::MAIL, "", MenuIcon, "Menu_Mail", "", small},
               {Kind::HOME_ETC, "", MenuIcon, "Menu_Option", "", small}},
      bottomMenus{{Kind::GALLERY, MenuIcon, "Menu_Gallery", "", plate},
                  {Kind::LUCKY_BOX, MenuIcon, "Menu_LuckyBox", "", plate}},
      topLeftMenus{{Kind::STARTDASH_ACHIEVE, MenuIcon, "Menu_StartDashMission", "", plate}},
      leftMenus{{Kind::ACHIEVE, MenuIcon, "Menu_Mission", "", plate},
                {Kind::WEB_SHOP, MenuIcon, "Menu_Shop", "", plate},
                {Kind::FRIEND, MenuIcon, "Menu_Friend", "", plate},
                {Kind::GUILD, MenuIcon, "Menu_Guild", "", plate},
                {Kind::STREET_STALL_MENU, MenuIcon, "Menu_Auction", "", plate}},
      rightMenus{{Kind::ITEM_BAG, MenuIcon, "Menu_Inventory", "", plate},
                 {Kind::HOME_CHARA, MenuIcon, "Menu_Chara", "", plate},
                 {Kind::HOME_EQUIP, MenuIcon, "Menu_Home_Equip", "", plate},
                 {Kind::BLACKSMITH, MenuIcon, "Menu_Blacksmith", "", plate},
                 {Kind::PRODUCTION, MenuIcon, "Menu_Production", "", plate}},
      homeCharaMenu{{Kind::HAIR_SALON, MenuIcon, "Panel_Dresser", "Panel_Base_01", ""},
                    {Kind::EMOTION, MenuIcon, "Panel_Emotion", "Panel_Base_01", ""},
                    {Kind::STAND_BY_POSE, MenuIcon, "Panel_Pose", "Panel_Base_01", ""},
                    {Kind::FIXED_CHAT_EDIT, MenuIcon, "Panel_ChatEdit", "Panel_Base_01", ""}},
      homeEquipMenu{{Kind::EQUIP, MenuIcon, "Panel_Equipment", "Panel_Base_02", ""},
                    {Kind::AVATAR, MenuIcon, "Panel_Avatar", "Panel_Base_02", ""},
                    {Kind::SKILL, MenuIcon, "Panel_Skill", "Panel_Base_02", ""},
                    {Kind::MY_SET, MenuIcon, "Panel_Myset", "Panel_Base_02", ""}},
      homeShopMenu{{Kind::ITEM_BUY, MenuIcon, "Menu_ItemShop", "", ""},
                   {Kind::ITEM_SELL, MenuIcon, "Menu_ItemShop", "", ""},
                   {Kind::PRODUCTION, MenuIcon, "Menu_Production", "", ""}},
      homeStallMenu{{Kind::STREET_STALL_BUY, MenuIcon, "Panel_Purchase", "Panel_Base_04", ""},
                    {Kind::STREET_STALL_REGIST, MenuIcon, "Panel_Putup", "Panel_Base_04", ""},
                    {Kind::STREET_STALL_UNREGIST, MenuIcon, "Panel_Cancel", "Panel_Base_04", ""}},
      homeBlacksmithMenu{{Kind::UPGRADE, MenuIcon, "Panel_Reinforce", "Panel_Base_03", ""},
                         {Kind::RANDOMSTATUS_RELOTTERY, MenuIcon, "Panel_Repair", "Panel_Base_03", ""},
                         {Kind::EVOLUTION, MenuIcon, "Panel_Processing", "Panel_Base_03", ""},
                         {Kind::DURABILITY_REPAIR, MenuIcon, "Panel_Restoration", "Panel_Base_03", ""},
                         {Kind::DECOMPOSE, MenuIcon, "Panel_Disassembly", "Panel_Base_03", ""}},
      homeGalleryMenu{{Kind::PICTORIAL_BOOK, MenuIcon, "Panel_Zukan", "Panel_Base_05", ""},
                      {Kind::EXHIBITION, MenuIcon, "Panel_Display", "Panel_Base_05", ""}},
      dungeonBottomLeftMenu{{Kind::CONFIG, "", MenuIcon, "Menu_Option2", "clear", "UGUI/MainUI/GearButton"}},
      dungeonBottomRightMenu{{Kind::DUNGEON_FIXEDCHAT, "", MenuIcon, "Menu_Chat", "clear", small}},
      dungeonMenu{{Kind::PVPVE_KILLBAG, "", MenuIcon, "clear", "Menu_KillBag", "UGUI/MainUI/InventoryMenuButton2"},
                  {Kind::PVPVE_SUBBAG, "", MenuIcon, "clear", "Menu_Subbag", "UGUI/MainUI/RelicBagButton"}},
      dungeonMenu_Tutorial{},
      dungeonTutorialMenu{{Kind::TUTORIAL_SKIP, Say(Text::PagedMessageWindowUI1), std::nullopt, "", "", word}},
      dungeonMenu2{} {}
