#pragma once
#include "hud/MoneyAndGem.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/widgets/DisplayWidgets.h"

class FrameWindowAbstract;

/// With the numbers of items that a screen needs, and a line about it.
class MoneyAndGemAndItem : public MoneyAndGem {
 public:
  static constexpr const char* path = "UGUI/FrameWindow/MoneyAndGemAndItem";
  /// A frame with it in its header.
  static FrameWindowAbstract* CreateFrame();
  /// That of a window's frame, or null.
  static MoneyAndGemAndItem* Of(const FrameWindowAbstract* frame);

  void ShowGold(bool visible) { _goldRoot->active(visible); }
  void ShowGem(bool visible) { _gemRoot->active(visible); }
  void AddOrUpdateIcon(int32_t id, const std::string& iconName, int64_t amount);
  void UpdateAmount(int32_t id, int64_t amount);
  void RemoveIcon(int32_t id);
  void RemoveAllItemIcon();
  void ShowInfo(bool visible, const std::string& text = "", std::optional<SpritePackManager::AtlasType> iconType = {},
                const std::string& iconName = "");
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<IconTextPair> _info, itemTemplate;
  Ref<SceneObject> _gemRoot, _goldRoot, _itemsRoot;
  OrderedMap<int32_t, Ref<IconTextPair>> items;
};
