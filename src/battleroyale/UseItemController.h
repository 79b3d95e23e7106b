#pragma once
#include "core/TaskBlockGroup.h"
#include "items/InventoryAndMailItem.h"
#include "ui/framework/DialogBase.h"

class ApprisalGoldBoostView;
class ItemAmountIcon;

/// An item that can be used.
class GoddessItemCell : public ButtonControlBase<GoddessItemCell> {
 public:
  static constexpr const char* resourcePath = "UGUI/Apprisal/GoddessItemCell";
  Ref<ItemAmountIcon> itemAmountIcon;
  Ref<Label> nameText, descriptionText;
  Ref<Image> checkImage, inactiveImage;
  int32_t id = 0;
  void ShowAmount(int32_t count);
  void Widgets(Template& t) override;
};

class GoddessSelectDialog : public DialogBase {
 public:
  static constexpr const char* resourcePath = "UGUI/Apprisal/GoddessSelectContentView";
  Ref<Label> titleText, descText, goToShopText1, goToShopText2, goldTitleText, goldValueText, goldCautionText;
  Ref<SceneObject> gotoShopRoot, itemCellRoot;
  Ref<ButtonTextPair> useButton, shopButton;
  Ref<ApprisalGoldBoostView> goldBoostView;
  Ref<Button> closeButton;
  std::vector<Ref<GoddessItemCell>> itemCells;
  bool OnBackKey() override;
  void SelectFirstObject() override { closeButton->Select(); }
  void SelectCancelObject() override { closeButton->Select(); }
  void OnCreated() override;
  void Widgets(Template& t) override;
};

/// Asks which of some items to use, and uses it. An item may still lie in the mailbox; to those who have none the shop
/// is offered.
class UseItemController : public Component {
 public:
  void Close(int32_t itemNo = 0);

 protected:
  struct Texts {
    TextKey title, none, choose, chosen, shopHint1, shopHint2, effect, use;
  };

  /// A new dialog with this component. `dest` hears the item that was used, or 0.
  template <class T>
  static T* Open(Function<void(int32_t)> dest) {
    auto* dialog = OpenDialog();
    T* controller = dialog->object().template Add<T>();
    controller->dialog = dialog;
    controller->resultAction = std::move(dest);
    return controller;
  }
  /// `shopCategory` sells the items.
  Task Init(Texts texts, std::vector<int32_t> itemNos, std::string shopCategory);
  /// 0 while none is chosen.
  int32_t chosenItemNo() const { return selectItemCell ? selectItemCell->id : 0; }

  virtual std::string DescriptionOf(int32_t itemNo) const = 0;
  /// What the chosen item would do.
  virtual void ShowEffect() = 0;
  virtual TaskOf<ServerApiResult> Use(int32_t itemNo) = 0;

  Ref<GoddessSelectDialog> dialog;

 private:
  static GoddessSelectDialog* OpenDialog();
  InventoryAndMailItem::TargetItemInfo* Find(int32_t itemNo);
  void Clicked(Button* button, Function<void()> action);
  void OnClickItem(GoddessItemCell* cell);
  void UpdateScreen();
  Task UseTask();
  Task ShopTask();

  Texts texts{};
  std::string shopCategory;
  std::unique_ptr<InventoryAndMailItem> inventoryAndMailItem;
  Ref<GoddessItemCell> selectItemCell;
  TaskBlockGroup taskBlockGroup;
  Function<void(int32_t)> resultAction;
};
