#pragma once
#include "engine/Layout.h"
#include "engine/Tween.h"
#include "ui/framework/SpritePackManager.h"

/// A picture over a head.
struct OverheadIcon : Component {
  static constexpr const char *normal = "UGUI/OverheadPanel/NormalIcon", *framed = "UGUI/OverheadPanel/FrameIcon",
                              *blinking = "UGUI/OverheadPanel/BlinkIcon";
  Ref<Image> icon;
  void Show(SpritePackManager::AtlasType atlas, const std::string& spriteName) {
    SpritePackManager::instance()->ShowSprite(icon.get(), atlas, spriteName);
  }
  void Resize(Vector2 size) { object().GetOrAdd<LayoutElement>()->wanted(size); }
  void Widgets(Template& t) override { t(icon, "icon"); }
};

/// A condition, on which a shade shows how much of it is over.
struct ConditionIcon : Component {
  static constexpr const char* path = "UGUI/OverheadPanel/ConditionIcon";
  Ref<Image> background, icon;
  /// Without a duration it stays whole.
  void Show(const std::string& spriteName, float seconds) {
    for (auto& image : {background, icon}) {
      SpritePackManager::instance()->ShowSprite(image.get(), SpritePackManager::AtlasType::Icon, spriteName);
    }
    if (seconds > 0) TweenFill::Begin(icon->object(), 1, 0, seconds);
  }
  void Widgets(Template& t) override { t(background, "background"), t(icon, "icon"); }
};

/// How many players somebody has beaten.
struct KillCountIcon : Component {
  static constexpr const char* path = "UGUI/OverheadPanel/KillCountIcon";
  Ref<Image> killIcon;
  Ref<Label> countText;
  void Widgets(Template& t) override { t(killIcon, "killIcon"), t(countText, "countText"); }
};
