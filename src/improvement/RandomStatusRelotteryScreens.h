#pragma once
#include "equipment/InspectionNotifyDialog.h"
#include "improvement/ImprovementTargetController.h"
#include "improvement/RandomStatusRelotteryData.h"
#include "ui/framework/RowList.h"

class ItemAmountIcon;
class ItemDescriptionRandomStatusCell;
struct ItemRandomStatusElement;

/// Chooses the item whose extra statuses are drawn anew.
class TargetSelectWindowController : public ImprovementTargetController {
 public:
  static TargetSelectWindowController* Create() {
    return FrameWindowControllerAbstract::Create<TargetSelectWindowController>("TargetSelectWindowController");
  }
  /// Whether no draw of the chosen item has been used.
  bool isRelotteriable() const;
  std::string sortKindSaveKeyName() const override { return "TargetSelectWindowController"; }
  std::vector<SortKind> sortTypes() const override;

 protected:
  std::shared_ptr<InventoryAndEquipDataController> Data() const override { return data; }
  Bags Targets() override { return data->GetTargetItemList(); }
  Task StartContent(Ref<FrameContentViewAbstract> page) override;
  void CreateCommand(const Bag& item) override;

 private:
  Task OpenRelottery(Bag item);
  Task Recover(Bag item);
  const std::shared_ptr<RandomStatusRelotteryData> data = std::make_shared<RandomStatusRelotteryData>();
};

/// One status: what the item has, and what was drawn for it.
class RandomStatusRelotteryEffect : public Component {
 public:
  using AdditionalStatus = InventoryListResponsePacket::AdditionalStatus_New;
  Ref<ItemDescriptionRandomStatusCell> beforeValue, afterValue;
  Ref<Toggle> applyToggle;
  Ref<Button> helpButton;

  void SetBeforeData(const InventoryListResponsePacket::Bag& item, size_t index);
  void SetAfterNone();
  void SetAfterData(const InventoryListResponsePacket::Bag& item, const AdditionalStatus& drawn, size_t index);
  /// Faint and without effect while no more can be chosen.
  void isApplyInteactable(bool value);
  Task FadeIn(int32_t rarity);
  void Widgets(Template& t) override;
};

class RandomStatusRelotteryContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/RandomStatusRelottery/RandomStatusRelotteryContentView";
  Ref<Label> beforeTitle, afterTitle, infoText, countTitle, countValue, needAmountTitle, needAmountValue;
  Ref<Label> haveAmountTitle, haveAmountValue, itemName, selectItemLabel, optionTitle, materialNameText,
      materialCountText;
  Ref<ItemDetailsIcon> selectItemCell, materialIcon;
  Ref<ButtonTextPair> relotteryButton, applyButton, skipButton;
  Ref<RandomStatusRelotteryEffect> line;
  RowList<RandomStatusRelotteryEffect> lines;
  void Widgets(Template& t) override;
};

/// Draws, compares and keeps.
class RandomStatusRelotteryController : public FrameWindowController {
 public:
  static RandomStatusRelotteryController* Create(std::shared_ptr<RandomStatusRelotteryData> data);
  UIManagerKind uiManagerKind() const override;
  Task OnStarted() override;

 protected:
  void OnStartContent(CategoryInfo& category) override;
  TaskOf<bool> AskToLeave() override;

 private:
  void ShowItem();
  void ShowDrawn();
  void UpdateCost();
  void UpdateChoice();
  std::vector<uint8_t> Chosen() const;
  bool enoughCost() const;
  Task Relottery();
  Task Reveal();
  Task Apply();

  std::shared_ptr<RandomStatusRelotteryData> data;
  Ref<RandomStatusRelotteryContentView> view;
  std::optional<InspectionNotifyDialog::InspectionNotifyData> inspectionNotifyData;  // for an item that is worn
};

/// What a draw can bring: the kinds of statuses, and the values of the chosen one.
class RandomStatusRelotteryDetailDialog : public OkDialog {
 public:
  /// `index` is the place of the status on the item.
  static RandomStatusRelotteryDetailDialog* CreateRandomStatusRelotteryDetailDialog(int32_t randomStatusId,
                                                                                    RandomStatusGroupType groupType,
                                                                                    size_t index);
  void Widgets(Template& t) override;

 private:
  void Choose(size_t index);
  Ref<Label> statusLabelText, effectLabelText, valueTemplate;
  Ref<ButtonTextPair> statusTemplate;
  RowList<ButtonTextPair> statusButtons;
  RowList<Label> values;
  std::vector<const ItemRandomStatusElement*> statuses;
};
