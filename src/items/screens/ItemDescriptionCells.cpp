/*
 * Fills single lines about extra statuses, set bonuses and attributes of items. For an extra
 * status, SetData first asks SetLock: a locked line shows the level it needs, an open one goes on
 * to name, value and explanation. SetLock also stores the unlock level and text that
 * SetScheduledOpenUI reads later, so it has to run before that. The attribute lines look up an id
 * in the tables and hand the result to a small Show method.
 */
#include "items/screens/ItemDescriptionCells.h"

#include "app/GameConstants.h"
#include "core/wordings/items.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemGroups.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "items/RandomStatusUtil.h"
#include "resources/UISoundManager.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/TouchWidgets.h"
#include "ui/framework/UIUtil.h"

// --- extra statuses

void ItemDescriptionRandomStatusCell::Widgets(Template& t) {
  t.optional(_rankImage, "_rankImage");
  t(_nameText, "_nameText");
  t(_valueText, "_valueText");
  t.optional(_detailButton, "_detailButton");
  t.optional(_detailMark, "_detailMark");
  t.optional(_lockPanel, "_lockPanel");
  t.optional(_lockText, "_lockText");
  t.value(_enableColor, "_enableColor");
  t.value(_disableColor, "_disableColor");
}

bool ItemDescriptionRandomStatusCell::SetData(int32_t currentLv, int32_t tableId, int32_t subRandomStatusIndex,
                                              const AdditionalStatus& status, bool unlockEffect) {
  bool locked = SetLock(currentLv, tableId, subRandomStatusIndex, status, unlockEffect);
  // A locked line keeps whatever name and value it had. SetLockUI has disabled both labels, so the
  // old text isn't seen.
  if (!locked) {
    SetData(status.status_type, status.status_value);
    SetDetailText(status.status_type);
  }
  return locked;
}

bool ItemDescriptionRandomStatusCell::SetLock(int32_t currentLv, int32_t tableId, int32_t subRandomStatusIndex,
                                              const AdditionalStatus& status, bool unlockEffect) {
  // Without a lock panel the line has no way to show a lock, so it counts as open at any level.
  if (!_lockPanel) return false;
  if (status.group_type == RandomStatusGroupType_Main) {
    SetLockUI(false);
    return false;
  }
  _unlockLevel = gr().itemLevelData.GetRandomStatusUnlockLevel(tableId, subRandomStatusIndex);
  // The unlock level itself is enough: if it is 5, level 4 is locked and level 5 is open.
  bool locked = currentLv < _unlockLevel;
  // The effect needs a lock that this same line showed before. On first use _isLocked is empty,
  // which doesn't equal true, so the panel is simply set.
  if (unlockEffect && !locked && _isLocked == true) {
    StartTask(PlayUnlockEffect(status.status_rarity));
  } else {
    SetLockUI(locked);
  }
  if (locked) {
    _unlockStr = Say(Text::DRandomStatusRelotteryUI47, _unlockLevel);
    if (_lockText) _lockText->text(_unlockStr);
    // Removes the explanation that a reused line may still hold from another status.
    Explain("");
  }
  _isLocked = locked;
  return locked;
}

void ItemDescriptionRandomStatusCell::SetLockUI(bool locked) {
  // Needs no test for null: SetLock returns early without a panel, and the unlock effect is
  // started from there.
  _lockPanel->active(locked);
  if (_rankImage) _rankImage->object().active(false);
  _nameText->enabled(!locked);
  _valueText->enabled(!locked);
}

Task ItemDescriptionRandomStatusCell::PlayUnlockEffect(int32_t) {
  // The lock fades; what lies below it shows at once.
  constexpr float seconds = 0.6f;
  _nameText->enabled(true);
  _valueText->enabled(true);
  UISoundManager::PlaySound(UISoundManager::SoundType::RandomStatusSlot);
  TweenAlpha::Begin(*_lockPanel, 1, 0, seconds);
  co_await Seconds(seconds);
  // Has to wait for the fade, because it deactivates the panel and would cut the effect short.
  SetLockUI(false);
  // The fade ends at alpha 0. Without this reset, a later lock on the same line would be active
  // but invisible.
  _lockPanel->GetOrAdd<CanvasGroup>()->alpha(1);
}

void ItemDescriptionRandomStatusCell::SetData(RandomStatusType statusType, float effectValue) {
  if (_rankImage) _rankImage->object().active(false);
  _nameText->text(RandomStatusUtil::GetStatusText(statusType));
  _valueText->text(RandomStatusUtil::GetValueStr(statusType, effectValue));
}

void ItemDescriptionRandomStatusCell::SetDetailText(RandomStatusType statusType) {
  Explain(RandomStatusUtil::GetStatusDetailText(statusType));
}

void ItemDescriptionRandomStatusCell::Explain(const std::string& text) {
  if (_detailMark) _detailMark->active(!text.empty());
  if (_detailButton) _detailButton->Init(text);
}

void ItemDescriptionRandomStatusCell::SetData(const ItemRandomStatusElement& element) {
  if (_rankImage) _rankImage->object().active(false);
  auto type = static_cast<RandomStatusType>(element.statusType);
  _nameText->text(RandomStatusUtil::GetStatusText(type));
  _valueText->text("???");
  SetDetailText(type);
}

void ItemDescriptionRandomStatusCell::SetData(const ItemEquipSetElement& element, bool active) {
  Color color = active ? _enableColor : _disableColor;
  if (_rankImage) {
    auto& sprites = *SpritePackManager::instance();
    bool has = sprites.GetSprite(_rankImage.get(), SpritePackManager::AtlasType::D, "Window_CheckMark");
    // If the check mark isn't found, the image is hidden instead of showing an old picture.
    _rankImage->object().active(has);
    _rankImage->color(color);
  }
  _nameText->text(Say(Text::ItemDetailUI118_D, element.requireCount, element.setDesc));
  _nameText->color(color);
  // The other SetData forms neither show the value again nor reset the name's color, so a line
  // used for a set bonus should not be passed on to a status. ItemDescriptionView keeps the two in
  // separate lists.
  _valueText->object().active(false);
}

void ItemDescriptionRandomStatusCell::SetScheduledOpenUI(int32_t afterLevel) {
  if (!_lockText) return;
  // With an unlock level of 6, a planned level of 6 or 7 colors the text and 5 leaves it plain.
  // Each call starts from the stored text, so color tags don't pile up.
  bool opens = afterLevel >= _unlockLevel;
  _lockText->text(opens ? UIUtil::SetColorTag(UIUtil::ColorTag::note, _unlockStr) : _unlockStr);
}

// --- attributes

void ItemAttributeCell::Widgets(Template& t) {
  t.optional(_icon, "_icon");
  t(_nameText, "_nameText");
  t(_valueText, "_valueText");
}

void ItemAttributeCell::Show(std::string name, std::string value, std::optional<bool> icon) {
  _nameText->text(std::move(name));
  _valueText->text(std::move(value));
  // No value means the icon stays as it is, which differs from false, which hides it.
  if (_icon && icon) _icon->object().active(*icon);
}

void ItemAttributeCell::SetData(int32_t id) {
  if (id == 0) return SetUnknown();
  auto* attribute = gr().itemAttributeData.Find(id);
  // An id that the table doesn't know gives a dash, unlike id 0, which gives question marks.
  if (!attribute) return Show("-", "");
  Show(attribute->name, GameConstants::attributeRarePrefix + std::to_string(attribute->rarity), true);
}
void ItemAttributeCell::SetUnknown() { Show("???", "", true); }
void ItemAttributeCell::SetNone() { Show(Say(Text::AvatarChangeUI15), "", false); }
void ItemAttributeCell::SetSeasonEffect(float value) {
  Show(Say(Text::CorrectionEffectUI199_D), Format("{0:F1}%", value));
}

void ItemAttributeDetail::Widgets(Template& t) {
  t.optional(_nameText, "_nameText");
  t.optional(_valueText, "_valueText");
  t.optional(_descriptionText, "_descriptionText");
}

void ItemAttributeDetail::Show(const std::string& name, const std::string& value, const std::string& description) {
  if (_nameText) _nameText->text(name);
  if (_valueText) _valueText->text(value);
  if (_descriptionText) _descriptionText->text(description);
}

void ItemAttributeDetail::SetData(int32_t id) {
  auto* attribute = gr().itemAttributeData.Find(id);
  if (!attribute) return Show("", "", "");
  Show(attribute->name, GameConstants::attributeRarePrefix + std::to_string(attribute->rarity),
       attribute->description());
}
void ItemAttributeDetail::SetNone() { Show(Say(Text::AvatarChangeUI15), "", ""); }
