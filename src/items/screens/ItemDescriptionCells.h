#pragma once
#include "net/messages/Inventory.h"

class DetailTextButton;
struct ItemAttributesElement;
struct ItemEquipSetElement;
struct ItemRandomStatusElement;

/// A line about one extra status of an item. Until the item is upgraded, a lock may lie on it.
class ItemDescriptionRandomStatusCell : public Component {
 public:
  using AdditionalStatus = InventoryListResponsePacket::AdditionalStatus_New;

  /// `subRandomStatusIndex` counts the statuses before it that are not main ones. A lock that is gone now may leave
  /// with an effect. Answers whether it is locked.
  bool SetData(int32_t currentLv, int32_t tableId, int32_t subRandomStatusIndex, const AdditionalStatus& status,
               bool unlockEffect);
  void SetData(RandomStatusType statusType, float effectValue);
  /// One that an item may get.
  void SetData(const ItemRandomStatusElement& element);
  /// What a set of equipment gives.
  void SetData(const ItemEquipSetElement& element, bool active);
  void SetDetailText(RandomStatusType statusType);
  /// Marks a lock that this level would open.
  void SetScheduledOpenUI(int32_t afterLevel);
  void Widgets(Template& t) override;

 private:
  bool SetLock(int32_t currentLv, int32_t tableId, int32_t subRandomStatusIndex, const AdditionalStatus& status,
               bool unlockEffect);
  void SetLockUI(bool locked);
  Task PlayUnlockEffect(int32_t rarity);
  /// What it says while it is held; empty for nothing.
  void Explain(const std::string& text);

  Ref<Image> _rankImage;
  Ref<Label> _nameText, _valueText, _lockText;
  Ref<DetailTextButton> _detailButton;
  Ref<SceneObject> _lockPanel, _detailMark;
  Color _enableColor = look::good, _disableColor = colors::white;
  std::string _unlockStr;
  std::optional<bool> _isLocked;
  int32_t _unlockLevel = -1;  ///< -1: none
};

/// A line about an attribute.
class ItemAttributeCell : public Component {
 public:
  Label* nameText() const { return _nameText.get(); }
  Label* valueText() const { return _valueText.get(); }
  /// 0 is one that nobody knows yet.
  void SetData(int32_t id);
  void SetUnknown();
  void SetSeasonEffect(float value);
  void SetNone();
  void Widgets(Template& t) override;

 private:
  void Show(std::string name, std::string value, std::optional<bool> icon = {});
  Ref<Image> _icon;
  Ref<Label> _nameText, _valueText;
};

/// An attribute with its description.
class ItemAttributeDetail : public Component {
 public:
  void SetData(int32_t id);
  void SetNone();
  void Widgets(Template& t) override;

 private:
  void Show(const std::string& name, const std::string& value, const std::string& description);
  Ref<Label> _nameText, _valueText, _descriptionText;
};
