/*
 * Draws the picture of an item or skill with its frame and rarity marks, and supplies the effect
 * colours and the type icon that go with an item. The picture setters start from NormalState,
 * which switches both images on and clears the marks, then choose sprites, and last replace or
 * switch off what doesn't fit; that order lets one icon be reused for different contents.
 * astraColor is the frame's tint, which the colour setters read. DrawAbove paints from the marks
 * value, so a change to it needs a Redraw.
 */
#include "ui/widgets/items/ItemIconImage.h"

#include "app/GameConstants.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/SkillItemData.h"
#include "engine/Parts.h"
#include "ui/framework/UIUtil.h"

namespace {
constexpr const char* resource = "UGUI/Common/ItemIconImage";
}

void ItemIconImage::Widgets(Template& t) {
  t.optional(itemSprite, "itemSprite");
  t.optional(bgSprite, "bgSprite");
  t.value(astraColor, "astraColor");
}
void ItemIconImage::OnCreated() {
  if (!itemSprite) BuildParts(resource, *this);
  constexpr float margin = 0.15f;  // of the frame, however small it is
  RectTransform& picture = *itemSprite->object().rect();
  // Anchored to the frame with no size of its own, the picture follows each resize: in a frame 100
  // wide it runs from 15 to 85.
  picture.Anchors({margin, margin}, {1 - margin, 1 - margin}), picture.sizeDelta({}), picture.anchoredPosition({});
}
ItemIconImage* ItemIconImage::Create(SceneObject* parent) { return UIUtil::CreateUI<ItemIconImage>(resource, parent); }

// --- the picture and its frame

void ItemIconImage::Show(const std::string& iconPath, AtlasType atlasType) {
  auto& packs = *SpritePackManager::instance();
  // GetSprite reports whether it found the sprite. If not, the item atlas falls back to item_none
  // and the others to skill, both from the Common atlas.
  if (packs.GetSprite(itemSprite, atlasType, iconPath)) return;
  packs.GetSprite(itemSprite, AtlasType::Common, atlasType == AtlasType::ItemIcon ? "item_none" : "skill");
}

void ItemIconImage::SetIcon(const std::string& iconPath, AtlasType atlasType, int32_t rarity) {
  NormalState();
  Show(iconPath, atlasType);
  // Only the frame index is clamped to 0..7; the marks get the raw rarity, and DrawAbove limits
  // their number. Rarity 9 takes frame 7 and three golden marks.
  SetBackground(GameConstants::ICON_RARITY_FRAME_ITEM[std::clamp(rarity, 0, 7)]);
  SetIconAlpha(1);
  marks = rarity, Redraw();
}

void ItemIconImage::SetItemInfo(const ItemElement* item) {
  item ? SetIcon(item->iconPath, item->rarity) : SetNonItemIcon();
}
// If Find gives null, the other overload shows the empty slot.
void ItemIconImage::SetItemInfo(int32_t itemNo) { SetItemInfo(gr().itemData.Find(itemNo)); }

void ItemIconImage::SetSkillIcon(const SkillItemElement& skill) {
  NormalState();
  Show(skill.icon_texture_name, AtlasType::SkillIcon);
  astraColor = colors::white;
  bgSprite->enabled(false);
}

void ItemIconImage::SetPictorialBookIcon(const std::string& iconPath) {
  NormalState();
  Show(iconPath, AtlasType::PictorialBook);
  SetBackground("zukan_frame_01");
}

void ItemIconImage::SetFramelessIcon(const std::string& iconPath, AtlasType atlasType) {
  NormalState();
  Show(iconPath, atlasType);
  bgSprite->enabled(false);
}

// --- slots without an item

void ItemIconImage::SetEmpty(const char* icon, bool isSkill) {
  NormalState();
  Show(icon, AtlasType::Common);
  SetFrame(isSkill);
}
void ItemIconImage::SetNonItemIcon() { SetEmpty("item_none", false); }
void ItemIconImage::SetEmptyAddItemIcon() { SetEmpty("item_add", false); }
// Goes through SetIcon and not SetEmpty, so a slot without an item gets the frame and marks of a
// rarity.
void ItemIconImage::SetNoneItemIconWithFrame(int32_t rarity, const char* icon) {
  SetIcon(icon, AtlasType::Common, rarity);
}
void ItemIconImage::SetEmptyFrame() {
  SetEmpty("Battle_Item", false);
  // SetEmpty has just switched the frame on, so this comes after it.
  bgSprite->enabled(false);
}
void ItemIconImage::SetNoneSkillIcon() {
  SetEmpty("skill", true);
  bgSprite->enabled(false);
}

void ItemIconImage::SetFrame(bool isSkill) {
  const char* frame = isSkill ? GameConstants::ICON_FRAME_NORMAL_SKILL : GameConstants::ICON_FRAME_ITEM;
  SpritePackManager::instance()->GetSprite(bgSprite, AtlasType::Common, frame);
}
void ItemIconImage::SetBackground(const std::string& name) {
  bgSprite->enabled(!name.empty());
  SpritePackManager::instance()->GetSprite(bgSprite, AtlasType::Common, name);
}
void ItemIconImage::NormalState() {
  itemSprite->enabled(true);
  bgSprite->enabled(true);
  marks = 0, Redraw();
}
void ItemIconImage::NonItemState() {
  // SetNonItemIcon switches both images on, so they are switched off after it; the next picture
  // setter brings them back through NormalState.
  SetNonItemIcon();
  itemSprite->enabled(false);
  bgSprite->enabled(false);
}

// --- colours

void ItemIconImage::SetIconAlpha(float alpha) { itemSprite->SetAlpha(alpha); }
void ItemIconImage::SetColor(Color color) {
  itemSprite->color(color);
  bgSprite->color(color);
}
void ItemIconImage::SetNormalColor() {
  SetColor(colors::white);
  bgSprite->color(astraColor);
}
void ItemIconImage::SetDarkColor() {
  constexpr Color dark{0.5f, 0.5f, 0.5f, 1};
  SetColor(dark);
  // The frame goes halfway from its tint to the grey: a white tint of 1 gives 0.75, while the
  // picture gets 0.5.
  bgSprite->color(Lerp(astraColor, dark, 0.5f));
}
void ItemIconImage::SetGrayScale(bool enable) { itemSprite->gray(enable); }

/// Rarity is no matter of colour alone: up to three white marks, then up to three golden ones.
void ItemIconImage::DrawAbove(DrawList& list) {
  // A disabled frame hides the marks as well, and rarities 0 and 1 have none.
  if (marks < 2 || !bgSprite || !bgSprite->enabled()) return;
  Rect box = rect().area();
  // Sizes are in units of 1/104 of the width, so the marks grow with the icon: 104 wide gives
  // marks of 11 or 16, 52 wide gives half of that.
  float unit = box.width / 104, side = (marks > 4 ? 16 : 11) * unit;
  // Rarity 2 to 4 gives one to three small marks, 5 to 7 one to three large ones, and more stays
  // at three.
  int count = marks > 4 ? std::min(marks - 4, 3) : marks - 1;
  for (int i = 0; i < count; ++i) {
    Rect mark{box.x + 7 * unit + static_cast<float>(i) * side, box.y + 7 * unit, side, side};
    constexpr Corners diamond{Corners::Cut, Corners::full, Corners::full, Corners::full, Corners::full};
    list.Box(mark, look::ground, diamond);
    float edge = 2 * unit;
    // The smaller box on top leaves a rim of look::ground, 2 units wide: a mark of 11 has a core
    // of 7.
    list.Box({mark.x + edge, mark.y + edge, side - 2 * edge, side - 2 * edge}, marks > 4 ? look::lamp : look::bone,
             diamond);
  }
}

// --- companions

void ItemIconEffect::Widgets(Template& t) {
  t.list(rarityColorImages, "rarityColorImages");
  t.list(rarityDarkColorImages, "rarityDarkColorImages");
}
void ItemIconEffect::SetColor(int32_t rarity) {
  Color color = gr().itemRarityData.GetEffectColor(rarity);
  for (auto& image : rarityColorImages) {
    if (image) image->color(color);
  }
  for (auto& image : rarityDarkColorImages) {
    if (image) image->color(color * 0.5f);
  }
}

void ItemTypeIconName::Widgets(Template& t) {
  t.optional(typeIconImage, "typeIconImage");
  t.optional(nameText, "nameText");
}
void ItemTypeIconName::OnCreated() {
  if (!nameText) BuildParts("UGUI/Common/ItemTypeIconName", *this);
}
void ItemTypeIconName::Set(const ItemElement& item, const std::string& additional) {
  auto icon = GetKindIcon(item);
  typeIconImage->sprite(icon);
  // An item without a type icon hides the image; both parts are set active here because SetNone
  // may have hidden them.
  typeIconImage->object().active(icon != nullptr);
  nameText->object().active(true);
  nameText->text(item.fullName() + additional);
}
void ItemTypeIconName::SetNone() {
  typeIconImage->object().active(false);
  nameText->object().active(false);
}

SpritePackManager::SpritePtr ItemTypeIconName::GetKindIcon(const ItemElement& item) {
  using Kind = ItemElement::NewItemSubKind;
  static const std::map<Kind, const char*> weapons{
      {Kind::TWO_HAND_SWORD, "Sword"}, {Kind::BLUNT, "Blunt"}, {Kind::TWO_HAND_BOW, "Bow"}, {Kind::CANE, "Cane"}};
  static const std::map<Kind, const char*> armors{{Kind::HEAD, "Head"},
                                                  {Kind::TOP_BODY, "Armor"},
                                                  {Kind::COMPOSITE_HEAD_TOP_UNDER, "Armor"},
                                                  {Kind::COMPOSITE_HEAD_TOP, "Armor"},
                                                  {Kind::COMPOSITE_TOP_UNDER, "Armor"},
                                                  {Kind::COMPOSITE_ALL, "Armor"},
                                                  {Kind::UNDER_BODY, "UnderBody"},
                                                  {Kind::SOUL_ARMOR, "SoulArmor"},
                                                  {Kind::RING, "Accessory"},
                                                  {Kind::AMULET, "Amulet"},
                                                  {Kind::CHARM_CIRCLE, "Charm_Circle"},
                                                  {Kind::CHARM_TRIANGLE, "Charm_Triangle"},
                                                  {Kind::CHARM_SQUARE, "Charm_Square"},
                                                  {Kind::CHARM_DIAMOND, "Charm_Diamond"},
                                                  {Kind::CHARM_STAR, "Charm_Star"}};
  std::string name;
  auto find = [&](auto& names) {
    auto found = names.find(item.itemSubKindType());
    if (found != names.end()) name = found->second;
  };
  // Later tests overwrite earlier ones, and find changes the name only when the subkind is listed.
  // A BLUNT weapon ends as FilterIcon_Blunt; a subkind that the maps lack, such as TACTICAL_ITEM,
  // keeps the name from Use or Collection, or gives nullptr if there is none.
  if (item.isUseItem()) name = "Use";
  if (item.isCollectItem()) name = "Collection";
  if (item.isWeaponCategory()) find(weapons);
  if (item.isArmorCategory()) find(armors);
  if (name.empty()) return nullptr;
  return SpritePackManager::instance()->GetSprite(SpritePackManager::AtlasType::D, "FilterIcon_" + name);
}
