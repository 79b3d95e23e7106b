#pragma once
#include "ui/framework/SpritePackManager.h"

enum class UIManagerKind : int32_t;

/// An entry of a menu: the screen that it opens, and how its button looks.
struct MainMenuElement {
  using AtlasType = SpritePackManager::AtlasType;

  MainMenuElement(UIManagerKind id, std::string name, std::optional<AtlasType> atlasType, std::string iconName,
                  std::string frameName, std::string buttonPath);
  /// With the name and description that the master data gives to the screen.
  MainMenuElement(UIManagerKind id, std::optional<AtlasType> atlasType, std::string iconName, std::string frameName,
                  std::string buttonPath);

  UIManagerKind id{};
  std::string name, description;
  std::optional<AtlasType> atlasType;  ///< none: the icon ships with the client
  std::string iconName, frameName;
  std::string buttonPath;
};
