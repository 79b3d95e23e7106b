#include "hud/StatusBar.h"

void ArenaStatusBar::Widgets(Template& t) {
  t(weaponImage, "weaponImage"), t(hpImage, "hpImage"), t(nameText, "nameText");
}
