#pragma once
#include "items/screens/FilterAndSort.h"
#include "items/screens/ItemList.h"
#include "resources/UISoundManager.h"
#include "ui/framework/FrameWindowAbstract.h"
#include "ui/widgets/TabView.h"

class AvatarViewer;
class FixedDropdown_Rich;
class ItemDescriptionView;

/// Tabs with the icon of a kind, and a mark.
class ItemTabButtonGroup : public TabButtonGroup {
 public:
  using TabButtonGroup::Init;
  /// For `ItemKindFilter::FilteringType` and everything else that has icons there.
  template <class FilterType>
  requires std::is_enum_v<FilterType>
  void Init(const std::vector<FilterType>& types, Function<bool(int32_t)> onClick, int32_t firstSelect = 0) {
    auto setIcon = [&](int32_t index, Image* image) { SortFilterUtil::SetFilterIcon(types[index], image); };
    Init(types.size(), setIcon, std::move(onClick), firstSelect);
  }
  void Widgets(Template& t) override;

 private:
  Ref<ButtonIconNoticeText> iconTab;
};

/// The page of an item window: tabs, the sort bar and the items. What a screen doesn't use may be missing.
class ItemListContentViewBase : public FrameContentViewAbstract {
 public:
  ItemListGrid* itemList() const { return _itemList.get(); }
  FilterAndSort* SortDropDown() const { return _sortDropDown.get(); }
  FixedDropdown_Rich* FilterDownMenu() const { return _filterDownMenu.get(); }
  ItemTabButtonGroup* mainFilterTabGroup() const { return _mainFilterTabGroup.get(); }
  ItemTabButtonGroup* subFilterTabGroup() const { return _subFilterTabGroup.get(); }
  InputField* SearchInputField() const { return _searchInputField.get(); }
  Label* FrameLabelText() const { return _frameLabelText.get(); }  ///< how full the bag is
  Label* FrameCountText() const { return _frameCountText.get(); }
  Button* FrameButton() const { return _frameButton.get(); }
  Label* SelectCountText() const { return _selectCountText.get(); }
  Label* SearchPlaceholderlText() const { return _searchPlaceholderlText.get(); }
  /// For a list of one kind.
  void HideTabs();

  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void Widgets(Template& t) override;

 private:
  Ref<FixedDropdown_Rich> _filterDownMenu;
  Ref<FilterAndSort> _sortDropDown;
  Ref<ItemTabButtonGroup> _mainFilterTabGroup, _subFilterTabGroup;
  Ref<InputField> _searchInputField;
  Ref<Label> _frameLabelText, _frameCountText, _selectCountText, _searchPlaceholderlText;
  Ref<Button> _frameButton;
  Ref<ItemListGrid> _itemList;
};

/// With a panel for the chosen item: its description or a preview, and below what can be done with it.
class ItemListContentView : public ItemListContentViewBase {
 public:
  using Bag = InventoryListResponsePacket::Bag;

  ItemDescriptionView* DescriptionText() const { return _descriptionText.get(); }
  SceneObject* ButtonArea() const { return _buttonArea.get(); }
  AvatarViewer* ModelViewer() const { return _modelViewer.get(); }
  ButtonTextPair* AvaterInfomation() const { return _avaterInfomation.get(); }

  /// Whether the preview takes the place of the description.
  bool previewEnable() const;
  void previewEnable(bool value);
  void SetDispPreview() { previewEnable(true); }
  void SetDispDesc() { previewEnable(false); }
  void SetPermitPreview(bool permit);

  void ResetButtonList();
  ButtonTextPair* AddButton(const std::string& name, const Bag& item, Function<void(const Bag&)> action,
                            bool isActive = true, std::optional<UISoundManager::SoundType> sound = {});

  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<ItemDescriptionView> _descriptionText;
  Ref<SceneObject> _buttonArea, _avaterPreview;
  Ref<ButtonTextPair> _buttonTemplate, _avaterInfomation;
  Ref<AvatarViewer> _modelViewer;
  std::string chosenCommand;  ///< keys rest on it, also when the buttons are made anew
};
