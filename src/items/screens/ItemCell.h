/*
 * Declares two kinds of list row over one shared base. The base holds the button, icon, title and
 * amount and remembers the data it was given, while each derived cell adds its own way to show
 * values. Callers use the public SetInfo of a derived cell, whose short forms fill in defaults and
 * pass on to the longest one; the protected Show takes the shared part. The base learns the
 * resource path of the concrete cell through a virtual method.
 */
#pragma once
#include "items/ItemCellDispData.h"
#include "ui/widgets/items/ItemDetailsIcon.h"

class ItemParameterDiffView;

/// A row that shows an item: its icon, name, price and values.
class ItemCellBase : public Component {
 public:
  using InfoType = ItemDetailsIcon::InfoType;
  using IconDisplayFlags = ItemDetailsIcon::IconDisplayFlags;

  Button* button() const { return _button.get(); }
  Image* activeBG() const { return _activeBG.get(); }
  ItemDetailsIcon* icon() const { return _icon.get(); }
  Label* titleText() const { return _titleText.get(); }
  Label* amountText() const { return _amountText.get(); }
  /// The amount on the icon.
  Label* StackText() const;
  void ResetAttachmentIconList();
  /// What it showed last.
  const ItemCellDispData& data() const { return _data; }
  void OnCreated() override;
  void Widgets(Template& t) override;

 protected:
  // Lets the base get at the path of the concrete cell, since the static path constants of the
  // derived classes can't be reached from here.
  virtual const char* resource() const = 0;
  /// Without an action the one before stays.
  void Show(ItemCellDispData data, InfoType textInfoType, InfoType iconInfoType, Function<void()> buttonAction,
            IconDisplayFlags dispFlags);

 private:
  Ref<Button> _button;
  Ref<Image> _activeBG;
  Ref<ItemDetailsIcon> _icon;
  Ref<Label> _titleText, _amountText;
  Ref<SceneObject> _attachmentIconArea;
  // data() hands this out by reference, so a caller that must keep the old state over a change has
  // to copy it.
  ItemCellDispData _data;
};

class ItemCell : public ItemCellBase {
 public:
  static constexpr const char* path = "UGUI/ItemList/ItemCell";
  using Action = Function<void(ItemCell*)>;

  void SetInfo(const ItemCellDispData& data, Action buttonAction = {}) {
    SetInfo(data, InfoType::normal, std::move(buttonAction), ItemDetailsIcon::_All);
  }
  // The one type given here governs the text, while the icon stays at normal. The two-argument
  // form comes through here as well, so it ends with normal for both.
  void SetInfo(const ItemCellDispData& data, InfoType infoType, Action buttonAction, IconDisplayFlags dispFlags) {
    SetInfo(data, infoType, InfoType::normal, std::move(buttonAction), dispFlags);
  }
  void SetInfo(const ItemCellDispData& data, InfoType textInfoType, InfoType iconInfoType, Action buttonAction,
               IconDisplayFlags dispFlags);
  void Widgets(Template& t) override;

 protected:
  const char* resource() const override { return path; }

 private:
  Ref<Label> _valueText;
};

/// With what a change makes of the item, instead of its values.
class ItemDiffCell : public ItemCellBase {
 public:
  static constexpr const char* path = "UGUI/ItemList/ItemDiffCell";
  using Action = Function<void(ItemDiffCell*)>;

  void SetInfo(const ItemCellDispData& data, Action buttonAction = {}) {
    SetInfo(data, InfoType::normal, std::move(buttonAction), ItemDetailsIcon::_All);
  }
  void SetInfo(const ItemCellDispData& data, InfoType infoType, Action buttonAction, IconDisplayFlags dispFlags);
  void Widgets(Template& t) override;

 protected:
  const char* resource() const override { return path; }

 private:
  Ref<SceneObject> _diffValueTextArea;
  Ref<ItemParameterDiffView> _diffValueTextPrefab;
  std::vector<Ref<ItemParameterDiffView>> diffValueTexts;
};
