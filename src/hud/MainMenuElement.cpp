#include "hud/MainMenuElement.h"

#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"

MainMenuElement::MainMenuElement(UIManagerKind id, std::string name, std::optional<AtlasType> atlasType,
                                 std::string iconName, std::string frameName, std::string buttonPath)
    : id(id),
      name(std::move(name)),
      atlasType(atlasType),
      iconName(std::move(iconName)),
      frameName(std::move(frameName)),
      buttonPath(std::move(buttonPath)) {}

MainMenuElement::MainMenuElement(UIManagerKind id, std::optional<AtlasType> atlasType, std::string iconName,
                                 std::string frameName, std::string buttonPath)
    : MainMenuElement(id, "", atlasType, std::move(iconName), std::move(frameName), std::move(buttonPath)) {
  if (auto* content = gr().contentsData.Find(id)) name = content->name, description = content->description;
}
