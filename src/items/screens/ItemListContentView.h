#pragma once
#include "items/screens/FilterAndSort.h"
#include "items/screens/ItemList.h"
#include "resources/UISoundManager.h"
#include "ui/framework/FrameWindowAbstract.h"

class AvatarViewer;
class ButtonTextPair;
class FixedDropdown_Rich;
class ItemCell;
class ItemDescriptionView;
class TabButtonGroup;
class TabView;

/// The page of an item window: tabs, the sort bar and the items. What a screen doesn't use may be missing.
class ItemListContentViewBase : public FrameContentViewAbstract {
 public:
  ItemListGrid* itemList() const { return _itemList.get(); }
  FilterAndSort* SortDropDown() const { return _sortDropDown.get(); }
  FixedDropdown_Rich* FilterDownMenu() const { return _filterDownMenu.get(); }
  TabButtonGroup* mainFilterTabGroup() const { return _mainFilterTabGroup.get(); }
  TabButtonGroup* subFilterTabGroup() const { return _subFilterTabGroup.get(); }
  InputField* SearchInputField() const { return _searchInputField.get(); }
  Label* FrameLabelText() const { return _frameLabelText.get(); }  ///< how full the bag is
  Label* FrameCountText() const { return _frameCountText.get(); }
  Button* FrameButton() const { return _frameButton.get(); }
  Label* SelectCountText() const { return _selectCountText.get(); }
  Label* SearchPlaceholderlText() const { return _searchPlaceholderlText.get(); }
  ItemCell* ContentBarTemplate() const { return _contentBarTemplate.get(); }

  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void Widgets(Template& t) override;

 private:
  Ref<FixedDropdown_Rich> _filterDownMenu;
  Ref<FilterAndSort> _sortDropDown;
  Ref<TabButtonGroup> _mainFilterTabGroup, _subFilterTabGroup;
  Ref<InputField> _searchInputField;
  Ref<Label> _frameLabelText, _frameCountText, _selectCountText, _searchPlaceholderlText;
  Ref<Button> _frameButton;
  Ref<ItemCell> _contentBarTemplate;
  Ref<ItemListGrid> _itemList;
};

/// With a panel for the chosen item: its description or a preview, and below what can be done with it.
class ItemListContentView : public ItemListContentViewBase {
 public:
  using Bag = InventoryListResponsePacket::Bag;

  ItemDescriptionView* DescriptionText() const { return _descriptionText.get(); }
  TabView* tab() const { return _tab.get(); }
  SceneObject* ButtonArea() const { return _buttonArea.get(); }
  AvatarViewer* ModelViewer() const { return _modelViewer.get(); }
  ButtonTextPair* AvaterInfomation() const { return _avaterInfomation.get(); }
  Button* DisplayOptionButton() const { return _optionButton.get(); }
  SceneObject* Desc() const { return _desc.get(); }
  SceneObject* Command() const { return _command.get(); }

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
  void Widgets(Template& t) override;

 private:
  Ref<TabView> _tab;
  Ref<ItemDescriptionView> _descriptionText;
  Ref<SceneObject> _buttonArea, _avaterPreview, _desc, _command;
  Ref<ButtonTextPair> _buttonTemplate, _avaterInfomation;
  Ref<AvatarViewer> _modelViewer;
  Ref<Button> _optionButton;
};
