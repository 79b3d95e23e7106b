#pragma once
#include "hud/MainMenuElement.h"

/// What each menu of the game offers. Built anew when the data that names the screens is.
class MainMenuSetting {
 public:
  using Menu = std::vector<MainMenuElement>;
  static const MainMenuSetting& inst();
  const Menu topMenus, bottomMenus, topLeftMenus, leftMenus, rightMenus, homeCharaMenu, homeEquipMenu, homeShopMenu,
      homeStallMenu, homeBlacksmithMenu, homeGalleryMenu, dungeonBottomLeftMenu, dungeonBottomRightMenu, dungeonMenu,
      dungeonMenu_Tutorial, dungeonTutorialMenu, dungeonMenu2;

  /// The screen to whose button a finger points, if any.
  static const std::optional<UIManagerKind>& fingerGuide() { return finger; }
  static void SetFinger(UIManagerKind id) { onUpdateFinger(finger = id); }
  static void ClearFinger() { onUpdateFinger(finger = {}); }
  static inline Event<std::optional<UIManagerKind>> onUpdateFinger;

 private:
  MainMenuSetting();
  static inline std::optional<UIManagerKind> finger;
};
