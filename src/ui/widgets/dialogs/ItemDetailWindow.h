#pragma once
#include "core/TaskBlockGroup.h"
#include "ui/framework/CanvasManager.h"
#include "ui/widgets/items/ItemDetailsIcon.h"

class AvatarViewer;
class ItemDescriptionView;
class ItemIconListView;

/// Shows an item in detail over any screen: its description, and how it is worn or what the box may hold. Its owner
/// makes it once; for each item it activates it, sets the item and runs `OpenTask`.
class ItemDetailWindow : public UIPanel {
 public:
  static constexpr const char *RESOURCES_PATH = "UGUI/GachaResultWindow/ItemDetailWindow", *enableBlockKey = "ENABLE";
  enum class PREVIEW_TYPE : int32_t { NO_PREVIEW, AVATAR, RANDOMBOX };
  Function<void()> callBack;  ///< after every close
  TaskBlockGroup taskBlockGroup;

  static ItemDetailWindow* CreateAsPanel(Function<void()> res, CanvasManager::Layer layer) {
    return CreateAsPanel(std::move(res), {}, layer);
  }
  static ItemDetailWindow* CreateAsPanel(Function<void()> res, const ItemDescriptionDispData& dispData,
                                         CanvasManager::Layer layer);
  /// False without an item.
  bool SetItemInfo(const ItemElement* element, int32_t itemCount = 0);
  bool SetItemInfo(const InventoryListResponsePacket::Bag& item);
  static PREVIEW_TYPE GetPreviewType(const ItemElement* itemElement);
  Task OpenTask();
  Task CloseTask();

  void OnCreated() override;
  bool OnBackKey() override;
  void SelectFirstObject() override;
  void SelectCancelObject() override { SelectFirstObject(); }
  void Widgets(Template& t) override;

 private:
  void Clean();
  void UpdateScreens();
  Task AvatarPreviewStart(const ItemElement* element);
  Task UpdateItemIconList(int32_t itemNo);
  void ShowPreview(bool on);

  Ref<Button> closingBackGround;
  Ref<ItemDescriptionView> description;
  Ref<SceneObject> previewPanel, boxItemPanel;
  Ref<AvatarViewer> avatarViewer;
  Ref<Label> itemListTitle;
  Ref<ItemIconListView> itemList;
  PREVIEW_TYPE previewType{};
  InventoryListResponsePacket::Bag bag;
  bool isInfoUpdate = false;
  TaskHandle<void> preview;
  TaskBlockGroup::TaskBlockNode enabling;  // until it can be used
};

/// The description of an item that a screen's icons open. It goes with the screen.
class ItemDetailPopup {
 public:
  explicit ItemDetailPopup(CanvasManager::Layer layer = CanvasManager::Layer::SceneUI) : layer(layer) {}
  ItemDetailPopup(const ItemDetailPopup&) = delete;
  ItemDetailPopup& operator=(const ItemDetailPopup&) = delete;
  ~ItemDetailPopup();
  Function<int32_t(int32_t itemNo)> haveAmount;  ///< tells how many the player has, where that is shown
  void Open(const InventoryListResponsePacket::Bag& item);
  void Open(const ItemElement& element);
  // Nothing for an item that there isn't, or while the page is busy. The page is busy until it closes.
  void Open(int32_t itemNo, TaskBlockGroup& page);
  void Open(const InventoryListResponsePacket::Bag& item, TaskBlockGroup& page);

 private:
  ItemDetailWindow& Window();
  CanvasManager::Layer layer;
  Ref<ItemDetailWindow> window;
  std::shared_ptr<TaskBlockGroup::TaskBlockNode> busy = std::make_shared<TaskBlockGroup::TaskBlockNode>();
};
