#pragma once
#include "net/messages/Inventory.h"
#include "ui/framework/SpritePackManager.h"

struct ItemElement;
struct SkillItemElement;

/// An item's picture in the frame of its rarity; also skills, currencies and empty slots.
class ItemIconImage : public Widget {
 public:
  using AtlasType = SpritePackManager::AtlasType;
  Ref<Image> itemSprite, bgSprite;
  Color astraColor;  ///< the frame's usual one

  static ItemIconImage* Create(SceneObject* parent);

  void SetIcon(const std::string& iconPath, AtlasType atlasType, int32_t rarity);
  void SetIcon(const std::string& iconPath, int32_t rarity) { SetIcon(iconPath, AtlasType::ItemIcon, rarity); }
  /// Without an item, the empty slot.
  void SetItemInfo(const ItemElement* item);
  void SetItemInfo(int32_t itemNo);
  void SetItemInfo(const InventoryListResponsePacket::Bag& bag) { SetItemInfo(bag.itemElement()); }
  void SetSkillIcon(const SkillItemElement& skill);
  void SetPictorialBookIcon(const std::string& iconPath);
  void SetFramelessIcon(const std::string& iconPath, AtlasType atlasType);

  void SetMoney() { SetIcon("coin", 1); }
  void SetMagicStone() { SetIcon("jewel", 5); }
  void SetExp() { SetIcon("drink", 1); }
  void SetShard() { SetIcon("Mining_46_ancient_shards", 1); }
  void SetArenaCoin() { SetIcon("arenacoin", 1); }
  void SetPictorialBookFlavorText() { SetIcon("Book_3", 1); }
  void SetBattlePassExp() { SetIcon("battlepass_exp", 1); }
  void SetMission() { SetIcon("Blacksmith_56_royal_casket", 1); }

  // --- slots without an item
  void SetNonItemIcon();
  void SetEmptyAddItemIcon();
  void SetNoneItemIconWithFrame(int32_t rarity, const char* icon = "item_none2");
  void SetEmptyFrame();
  void SetNoneSkillIcon();

  void SetFrame(bool isSkill);
  /// A frame by its name; empty for none.
  void SetBackground(const std::string& name);
  void NormalState();
  /// Nothing at all is seen.
  void NonItemState();
  void SetIconEnable(bool enable) { object().active(enable); }
  void SetIconAlpha(float alpha);
  void SetColor(Color color);
  void SetNormalColor();
  void SetDarkColor();
  void SetGrayScale(bool enable);

  void OnCreated() override;
  void DrawAbove(DrawList& list) override;
  void Widgets(Template& t) override;

 private:
  void Show(const std::string& iconPath, AtlasType atlasType);
  void SetEmpty(const char* icon, bool isSkill);
  int32_t marks = 0;  // the rarity that they show
};

/// Tints the glow of an item's cell in the colour of its rarity.
class ItemIconEffect : public Component {
 public:
  std::vector<Ref<Image>> rarityColorImages, rarityDarkColorImages;
  void SetColor(int32_t rarity);
  void Widgets(Template& t) override;
};

/// An item's name behind the icon of its kind.
class ItemTypeIconName : public Component {
 public:
  Ref<Image> typeIconImage;
  Ref<Label> nameText;
  void Set(const ItemElement& item, const std::string& additional = "");
  void SetNone();
  /// Null for kinds without one.
  static SpritePackManager::SpritePtr GetKindIcon(const ItemElement& item);
  void OnCreated() override;
  void Widgets(Template& t) override;
};
