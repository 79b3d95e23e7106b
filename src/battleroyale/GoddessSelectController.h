#pragma once
#include "battleroyale/ApprisalGoldBoostView.h"
#include "core/TaskBlockGroup.h"
#include "items/InventoryAndMailItem.h"
#include "ui/framework/DialogBase.h"

class ItemAmountIcon;
struct PvPvEBattleRoyalBattleRecord;

/// An item that raises the gold of a match.
class GoddessItemCell : public ButtonControlBase<GoddessItemCell> {
 public:
  static constexpr const char* resourcePath = "UGUI/Apprisal/GoddessItemCell";
  Ref<ItemAmountIcon> itemAmountIcon;
  Ref<Label> nameText;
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

/// Lets the player use one of these items, for the match that has just ended or for a past one.
class GoddessSelectController : public Component {
 public:
  using Packet = PvPvEBattleRoyalSubbagToGoldResponsePacket;
  /// `dest` hears the item that was used, or 0.
  static GoddessSelectController* Create(Function<void(int32_t)> dest, const Packet& toGoldRes);
  static GoddessSelectController* Create(Function<void(int32_t)> dest, const PvPvEBattleRoyalBattleRecord& record);
  void Close(int32_t itemNo);

 private:
  /// Of the match.
  struct Gold {
    int64_t base = 0, total = 0, boost = 0;
    bool earned = false;  ///< a past match; `total` is what it gave
    bool enabledPremiumPass = false;
    float passRate = 0, boostRate = 0;
    int64_t boostToday = 0, boostLimit = 0;
  };
  static GoddessSelectController* Open(Function<void(int32_t)> dest, const Gold& gold, int64_t dungeonUid);
  Task Init();
  InventoryAndMailItem::TargetItemInfo* Find(int32_t itemNo);
  void OnClickItem(GoddessItemCell* cell);
  void UpdateScreen();
  void UpdateGoldLabel();
  Task UseTask();
  TaskOf<ServerApiResult> Use(int32_t itemNo);
  Task ShopTask();
  Gold gold;
  int64_t targetDungeonUid = 0;
  std::unique_ptr<InventoryAndMailItem> inventoryAndMailItem;
  Ref<GoddessSelectDialog> dialog;
  Ref<GoddessItemCell> selectItemCell;
  TaskBlockGroup taskBlockGroup;
  Function<void(int32_t)> resultAction;
};
