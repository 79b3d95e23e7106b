#pragma once
#include "ui/framework/Dialogs.h"
#include "ui/widgets/TabView.h"
#include "ui/widgets/items/ItemIconImage.h"

class AvatarViewer;
class ItemDescriptionView;
class ItemListGrid;
struct LoginBonusExtractionData;

/// Asks which of several things; reports the ids of those that are on.
class ToggleListDialog : public YesNoDialog {
 public:
  using Result = Function<void(bool, const std::vector<int32_t>&)>;
  static ToggleListDialog* CreateToggleListDialog(Result result, DialogOptions options);
  Function<void()> onToggleChanged;

  void SetSingleSelectMode(bool singleSelect);
  void AddToggle(int32_t id, TextKey key, bool enable) { AddToggle(id, Say(key), enable); }
  void AddToggle(int32_t id, const std::string& labelText, bool enable);
  const std::vector<Ref<TogglePanel>>& toggleList() const { return toggles; }
  void SetScrollToTop() { _scrollRect->ScrollToTop(); }
  size_t GetCurrentSelectCount() const { return Selected().size(); }
  void Widgets(Template& t) override;

 private:
  std::vector<int32_t> Selected() const;
  Ref<SceneObject> checkToggleListView;
  Ref<TogglePanel> toggleTemplate;
  std::vector<Ref<TogglePanel>> toggles;
  Ref<ToggleGroup> toggleGroup;
};

/// A grid of items; the chosen one is described beside it. Nothing uses it yet.
class DialogWithItemList : public Component {
 public:
  using Bag = InventoryListResponsePacket::Bag;
  bool showDetail = true;
  void AddItem(std::vector<Bag> items) { bags = std::move(items); }
  void AddItem(const std::vector<const ItemElement*>& items);
  void AddItem(const std::vector<LoginBonusExtractionData>& items);
  Task OnStarted() override;
  void Widgets(Template& t) override;

 private:
  void OnSelectItem(const Bag* item);
  void SetItemDescriptionPosition(bool left);
  Ref<ItemListGrid> itemListGrid;
  Ref<ItemDescriptionView> itemDescription;
  std::vector<Bag> bags;
};

/// A question about several items, which the caller puts into the list. Nothing uses it yet.
class YesNoDialogWithItemList : public YesNoDialog {
 public:
  static YesNoDialogWithItemList* Create(Function<void(bool)> resultAction, DialogOptions options);
  DialogWithItemList* dialogWithItemList() const { return list.get(); }
  void Widgets(Template& t) override;

 private:
  Ref<DialogWithItemList> list;
};

/// Shows a look or an item on a character; the caller fills the viewer.
class AvatarPreviewDialog : public OkDialog {
 public:
  static AvatarPreviewDialog* Create(Function<void(bool)> resultAction, DialogOptions options);
  AvatarViewer* avatarViewer() const;
  void Widgets(Template& t) override;

 private:
  Ref<AvatarViewer> viewer;
};
