#include "improvement/RandomStatusRelotteryScreens.h"

#include "api/CommonUtil.h"
#include "api/Results.h"
#include "app/GameConstants.h"
#include "core/Connecting.h"
#include "core/Format.h"
#include "core/Wordings.h"
#include "core/wordings/improvement.h"
#include "core/wordings/items.h"
#include "core/wordings/progress.h"
#include "core/wordings/shop.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemRandomStatusData.h"
#include "equipment/ConsumableEquipChecker.h"
#include "field/PlayerController.h"
#include "improvement/RandomStatusRecovery.h"
#include "items/Costs.h"
#include "items/RandomStatusUtil.h"
#include "items/screens/ItemDescriptionCells.h"
#include "items/screens/ItemDescriptionView.h"
#include "items/screens/RarityFlash.h"
#include "tutorial/TutorialManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/AskLoss.h"
#include "ui/framework/FrameWindowNavigation.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/SelectBar.h"
#include "ui/widgets/Toast.h"
#include "ui/widgets/UIEffects.h"

using Bag = InventoryListResponsePacket::Bag;
using SoundType = UISoundManager::SoundType;

namespace {

void Refuse(TextKey reason) {
  Toast(reason);
  UISoundManager::PlaySound(SoundType::Error);
}

/// The place of a status among those that are no main ones.
int32_t SubIndex(const RandomStatusRelotteryData::Statuses& statuses, size_t index) {
  return static_cast<int32_t>(std::ranges::count_if(
      statuses.begin(), statuses.begin() + static_cast<ptrdiff_t>(std::min(index, statuses.size())),
      [](auto& status) { return status.group_type != RandomStatusGroupType_Main; }));
}

}  // namespace

// --- choosing an item

std::vector<SortFilterUtil::SortKind> TargetSelectWindowController::sortTypes() const {
  using enum SortKind;
  return {RelotteriableAndRemain,
          Tier,
          BuildStatusRate,
          ItemAvgAtk,
          ItemAvgMatk,
          ItemAddDef,
          ItemAddMdef,
          HP,
          Level,
          Durability,
          GetDate};
}

bool TargetSelectWindowController::isRelotteriable() const {
  auto draws = itemList()->GetItem(itemList()->selectingCellItemUniqueNo()).relotteryData;
  return draws.left_amount > 0 && draws.left_amount == draws.amount_limit;
}

Task TargetSelectWindowController::StartContent(Ref<FrameContentViewAbstract> page) {
  currentContent()->DescriptionText()->priorityTab = ItemDescriptionView::TabType::RandomStatus;
  itemList()->infoType = ItemDetailsIcon::InfoType::Relottery;
  itemList()->onLoadCell.Add(this, [](ItemCellDispData& cell, const Bag& item) {
    cell.upgradeAmount = item.relotteryData.left_amount, cell.upgradeMax = item.relotteryData.amount_limit;
  });
  co_await ImprovementTargetController::StartContent(page);
  itemList()->noneText()->text(Say(Text::DRandomStatusRelotteryUI8));
  if (!data->isUndecided()) co_return;
  co_await ShowOk({.message = Say(Text::DRandomStatusRelotteryUI41)});
  co_await OpenRelottery(*data->SearchUid(data->lastDrawn.item_unique_no));
}

void TargetSelectWindowController::CreateCommand(const Bag& item) {
  ItemListController::CreateCommand(item);
  AddButton(
      Say(Text::DRandomStatusRelotteryUI22), item,
      [this](const Bag& target) {
        if (target.relotteryData.left_amount > 0) return Refuse(Text::DRandomStatusRelotteryUI37);
        if (!RandomStatusRelotteryData::CanRecover(target)) return Refuse(Text::DRandomStatusRelotteryUI36);
        StartTask(Recover(target));
      },
      RandomStatusRelotteryData::CanRecover(item));
  AddMainButton(
      Say(Text::DRandomStatusRelotteryUI11), item,
      [this](const Bag& target) {
        if (target.relotteryData.left_amount < 1) return Refuse(Text::DRandomStatusRelotteryUI7);
        StartTask(OpenRelottery(target));
      },
      item.relotteryData.left_amount > 0);
}

Task TargetSelectWindowController::OpenRelottery(Bag item) {
  data->target = std::move(item);
  return Improve(RandomStatusRelotteryController::Create(data));
}

Task TargetSelectWindowController::Recover(Bag item) {
  if (taskBlockGroup.isBlocking()) co_return;
  auto busy = taskBlockGroup.Block("OnClickUseTask");
  data->target = std::move(item);
  co_await RecoverDraws(data);
  ShowTargets(0);
}

// --- one status

void RandomStatusRelotteryEffect::Widgets(Template& t) {
  t(beforeValue, "beforeValue"), t(afterValue, "afterValue"), t(applyToggle, "applyToggle"),
      t(helpButton, "helpButton");
}

void RandomStatusRelotteryEffect::SetBeforeData(const Bag& item, size_t index) {
  auto& statuses = item.additional_status_array;
  bool locked = beforeValue->SetData(item.upgrade_count, item.itemElement()->upgTableId, SubIndex(statuses, index),
                                     statuses[index], false);
  applyToggle->enabled(!locked);
  SetAfterNone();
}

void RandomStatusRelotteryEffect::SetAfterNone() {
  afterValue->object().active(false);
  applyToggle->SetSilently(false);
  applyToggle->interactable(false);
}

void RandomStatusRelotteryEffect::SetAfterData(const Bag& item, const AdditionalStatus& drawn, size_t index) {
  afterValue->object().active(true);
  afterValue->SetData(item.upgrade_count, item.itemElement()->upgTableId, SubIndex(item.additional_status_array, index),
                      drawn, false);
  isApplyInteactable(true);
}

void RandomStatusRelotteryEffect::isApplyInteactable(bool value) {
  UIExtension::CanvasGroup(afterValue->object()).alpha(value ? 1 : 0.5f);
  applyToggle->interactable(value && afterValue->object().activeSelf());
}

Task RandomStatusRelotteryEffect::FadeIn(int32_t rarity) {
  constexpr int32_t rare = 5, precious = 8;
  UISoundManager::PlaySound(rarity >= precious ? SoundType::RelotteryDraw3
                            : rarity >= rare   ? SoundType::RelotteryDraw2
                                               : SoundType::RelotteryDraw1);
  return RarityFlash(afterValue->object().parent(), rarity,
                     [this] { UIExtension::CanvasGroup(afterValue->object()).alpha(1); });
}

// --- drawing

void RandomStatusRelotteryContentView::Widgets(Template& t) {
  t(beforeTitle, "beforeTitle"), t(afterTitle, "afterTitle"), t(infoText, "infoText"), t(countTitle, "countTitle");
  t(countValue, "countValue"), t(needAmountTitle, "needAmountTitle"), t(needAmountValue, "needAmountValue");
  t(haveAmountTitle, "haveAmountTitle"), t(haveAmountValue, "haveAmountValue"), t(itemName, "itemName");
  t(selectItemLabel, "selectItemLabel"), t(optionTitle, "optionTitle");
  t(materialNameText, "materialNameText"), t(materialCountText, "materialCountText");
  t(selectItemCell, "selectItemCell"), t(materialIcon, "materialIcon"), t(relotteryButton, "relotteryButton");
  t(applyButton, "applyButton"), t(skipButton, "skipButton"), t(line, "line");
}

UIManagerKind RandomStatusRelotteryController::uiManagerKind() const { return UIManagerKind::RANDOMSTATUS_RELOTTERY; }

RandomStatusRelotteryController* RandomStatusRelotteryController::Create(
    std::shared_ptr<RandomStatusRelotteryData> data) {
  auto* window =
      FrameWindowControllerAbstract::Create<RandomStatusRelotteryController>("RandomStatusRelotteryController");
  window->data = std::move(data);
  return window;
}

Task RandomStatusRelotteryController::OnStarted() {
  AddCategory<RandomStatusRelotteryContentView>(1, "", RandomStatusRelotteryContentView::path);
  SelectCategoryById(1);
  if (!data->EquipChecker()->IsUsedEquip(data->target.itemUniqueNo)) co_return;
  inspectionNotifyData.emplace();
  co_await inspectionNotifyData->Set_Before();
}

void RandomStatusRelotteryController::OnStartContent(CategoryInfo& category) {
  view = dynamic_cast<RandomStatusRelotteryContentView*>(category.contentView.get());
  view->beforeTitle->text(Say(Text::DRandomStatusRelotteryUI16));
  view->afterTitle->text(Say(Text::DRandomStatusRelotteryUI17));
  view->infoText->text(Say(Text::DRandomStatusRelotteryUI40));
  view->selectItemLabel->text(Say(Text::DRandomStatusRelotteryUI39));
  view->optionTitle->text(Say(Text::DRandomStatusRelotteryUI3));
  view->countTitle->text(Say(Text::DRandomStatusRelotteryUI5));
  view->needAmountTitle->text(Say(Text::Common_GoldCostLabel));
  view->haveAmountTitle->text(Say(Text::Common_HaveGoldLabel));
  view->relotteryButton->SetText(Text::DRandomStatusRelotteryUI11);
  view->applyButton->SetText(Text::DRandomStatusRelotteryUI12);
  view->skipButton->SetText(Text::LoginBonusUI24);
  view->relotteryButton->button()->clicked.Add(this, [this] { StartTask(Relottery()); });
  view->applyButton->button()->clicked.Add(this, [this] { StartTask(Apply()); });
  ShowItem();
  if (data->lastDrawn.item_unique_no == data->target.itemUniqueNo) ShowDrawn();
  UpdateChoice();
}

void RandomStatusRelotteryController::ShowItem() {
  auto& item = data->target;
  view->itemName->text(item.itemElement()->fullName());
  view->lines.Show(view->line, item.additional_status_array.size(), [&](RandomStatusRelotteryEffect& row, size_t i) {
    row.SetBeforeData(item, i);
    row.applyToggle->changed.Clear();
    row.applyToggle->changed.Add(this, [this](bool) { UpdateChoice(); });
    row.helpButton->clicked.Clear();
    row.helpButton->clicked.Add(this, [this, i] {
      auto& target = data->target;
      if (taskBlockGroup.isBlocking() || target.itemElement()->relotteryRandomstatusId == 0) return;
      RandomStatusRelotteryDetailDialog::CreateRandomStatusRelotteryDetailDialog(
          target.itemElement()->relotteryRandomstatusId, target.additional_status_array[i].group_type, i);
    });
  });
  UpdateCost();
}

void RandomStatusRelotteryController::ShowDrawn() {
  auto& drawn = data->lastDrawn.additional_status_array;
  auto& rows = view->lines.all();
  for (size_t i = 0; i < std::min(rows.size(), drawn.size()); ++i) rows[i]->SetAfterData(data->target, drawn[i], i);
}

bool RandomStatusRelotteryController::enoughCost() const {
  auto* cost = RandomStatusRelotteryData::CostOf(data->target);
  return cost && Costs::Gold() >= cost->gold && data->HeldMaterial(data->target) >= cost->materialCount;
}

void RandomStatusRelotteryController::UpdateCost() {
  auto* cost = RandomStatusRelotteryData::CostOf(data->target);
  int32_t gold = cost ? cost->gold : 0, count = cost ? cost->materialCount : 0, held = data->HeldMaterial(data->target);
  int32_t left = data->target.relotteryData.left_amount;
  auto* material = cost ? gr().itemData.Find(cost->materialItemNo) : nullptr;
  const std::string& unit = GameConstants::goldPrefix();
  view->selectItemCell->Set(ItemCellDispData(data->target));
  view->needAmountValue->text(Costs::Warn(gold > Costs::Gold(), CommonUtil::GetColoredAmountText(gold)) + " " + unit);
  view->haveAmountValue->text(Costs::Warn(gold > Costs::Gold(), CommonUtil::GetColoredAmountText(Costs::Gold())) + " " +
                              unit);
  view->materialNameText->text(material ? material->fullName() : "");
  view->materialCountText->text(fmt::format("{} / {}", Costs::Warn(held < count, held), count));
  material ? view->materialIcon->Set(ItemCellDispData(material)) : view->materialIcon->SetNonItemIcon();
  view->countValue->text(Costs::Warn(left < 1, fmt::format("{} ➡ {}", left, std::max(0, left - 1))));
}

std::vector<uint8_t> RandomStatusRelotteryController::Chosen() const {
  std::vector<uint8_t> chosen;
  auto& rows = view->lines.all();
  for (size_t i = 0; i < data->target.additional_status_array.size(); ++i) {
    if (rows[i]->applyToggle->isOn()) chosen.push_back(static_cast<uint8_t>(i));
  }
  return chosen;
}

void RandomStatusRelotteryController::UpdateChoice() {
  static constexpr int32_t usualMost = 1;
  int32_t most = gr().constData.GetValue("RandomStatusRelotteryChangeNumMax", usualMost);
  auto count = static_cast<int32_t>(Chosen().size());
  view->applyButton->button()->interactable(data->isUndecided() && count > 0);
  view->relotteryButton->button()->interactable(count == 0 && enoughCost() &&
                                                data->target.relotteryData.left_amount > 0);
  view->infoText->object().active(data->isUndecided() && count == 0);
  for (auto& row : view->lines.all()) {
    if (!row->applyToggle->isOn()) row->isApplyInteactable(most == 0 || count < most);
  }
}

Task RandomStatusRelotteryController::Relottery() {
  if (taskBlockGroup.isBlocking()) co_return;
  if (!Chosen().empty()) co_return Refuse(Text::DRandomStatusRelotteryUI19);
  if (!enoughCost()) co_return Refuse(Text::DRandomStatusRelotteryUI6);
  if (data->target.relotteryData.left_amount < 1) co_return Refuse(Text::DRandomStatusRelotteryUI7);
  auto busy = taskBlockGroup.Block("Relottery");
  bool agreed = co_await (data->isUndecided() ? AskLoss({.message = Say(Text::DRandomStatusRelotteryUI15)})
                                              : AskYesNo({.message = Say(Text::DRandomStatusRelotteryUI18)}));
  if (!agreed) co_return;
  for (auto& row : view->lines.all()) row->SetAfterNone();
  auto connecting = std::make_unique<Connecting>();
  auto result = co_await data->Draw();
  connecting.reset();
  UpdateCost();
  if (result == GAMEAPIRESULT_OK) {
    co_await Reveal();
  } else {
    if (data->isUndecided()) ShowDrawn();
    Refuse(result == GAMEAPIRESULT_TOO_LOW_MONEY || result == GAMEAPIRESULT_TOO_LOW_COSTITEM
               ? Text::DRandomStatusRelotteryUI6
               : ReasonOf(result, Text::Common_Error_Title));
  }
  UpdateChoice();
}

Task RandomStatusRelotteryController::Reveal() {
  ShowDrawn();
  auto drawn = data->lastDrawn.additional_status_array;
  auto rows = view->lines.all();
  size_t count = std::min(rows.size(), drawn.size());
  for (size_t i = 0; i < count; ++i) UIExtension::CanvasGroup(rows[i]->afterValue->object()).alpha(0);
  auto skips = std::make_shared<bool>(false);
  Button& skip = *view->skipButton->button();
  skip.clicked.Clear();
  skip.clicked.Add(this, [skips] { *skips = true; });
  view->skipButton->object().active(true);
  for (size_t i = 0; i < count; ++i) {
    auto shown = rows[i]->StartTask(rows[i]->FadeIn(drawn[i].status_rarity));
    co_await Until([&] { return *skips || shown.ended(); });
  }
  view->skipButton->object().active(false);
}

Task RandomStatusRelotteryController::Apply() {
  if (taskBlockGroup.isBlocking()) co_return;
  auto busy = taskBlockGroup.Block("Apply");
  auto chosen = Chosen();
  if (!data->isUndecided()) co_return Refuse(Text::DRandomStatusRelotteryUI10);
  if (chosen.empty()) co_return Refuse(Text::DRandomStatusRelotteryUI20);
  bool losesRarer = std::ranges::any_of(chosen, [&](uint8_t i) {
    return data->target.additional_status_array[i].status_rarity >
           data->lastDrawn.additional_status_array[i].status_rarity;
  });
  if (losesRarer && !TutorialManager::enable() &&
      !co_await AskLoss({.message = Say(Text::DRandomStatusRelotteryUI38)})) {
    co_return;
  }
  auto connecting = std::make_unique<Connecting>();
  auto result = co_await data->Keep(chosen);
  connecting.reset();
  if (result != GAMEAPIRESULT_OK) {
    UISoundManager::PlaySound(SoundType::Error);
    auto code = fmt::format("{:08x}", static_cast<uint32_t>(result));
    co_await ShowOk({.message = Say(ReasonOf(result, Text::DRandomStatusRelotteryUI13), code)});
    ShowItem();
    if (data->isUndecided()) ShowDrawn();
    co_return UpdateChoice();
  }
  UISoundManager::PlaySound(SoundType::RelotteryApply);
  ShowItem();
  for (uint8_t i : chosen) {
    auto& row = view->lines.all()[i];
    row->StartTask(
        RarityFlash(row->beforeValue->object().parent(), data->target.additional_status_array[i].status_rarity));
  }
  UpdateChoice();
  if (inspectionNotifyData) co_await inspectionNotifyData->ShowChange();
}

TaskOf<bool> RandomStatusRelotteryController::AskToLeave() {
  if (!data->isUndecided()) co_return true;
  bool sure = co_await AskLoss({.message = Say(Text::DRandomStatusRelotteryUI14)});
  if (sure) data->Discard();
  co_return sure;
}

// --- what can be drawn

void RandomStatusRelotteryDetailDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(statusLabelText, "statusLabelText"), t(effectLabelText, "effectLabelText"), t(statusTemplate, "buttonPrefab");
  t(valueTemplate, "iconTextPrefab");
}

RandomStatusRelotteryDetailDialog* RandomStatusRelotteryDetailDialog::CreateRandomStatusRelotteryDetailDialog(
    int32_t randomStatusId, RandomStatusGroupType groupType, size_t index) {
  auto* dialog = UIUtil::CreatePanelUI<RandomStatusRelotteryDetailDialog>(
      "UGUI/RandomStatusRelottery/RandomStatusRelotteryDetailDialog", CanvasManager::Layer::Dialog);
  dialog->Fill({}, {.title = groupType == RandomStatusGroupType_Main ? Say(Text::DRandomStatusRelotteryUI42)
                                                                     : Say(Text::DRandomStatusRelotteryUI43, index),
                    .message = Say(Text::DRandomStatusRelotteryUI44),
                    .yesText = Say(Text::CloseUI1)});
  dialog->statusLabelText->text(Say(Text::DRandomStatusRelotteryUI45));
  dialog->effectLabelText->text(Say(Text::DRandomStatusRelotteryUI46));
  for (auto* status : gr().itemRandomStatusData.Find(randomStatusId)) {
    if (status->group == groupType) dialog->statuses.push_back(status);
  }
  dialog->statusButtons.Show(
      dialog->statusTemplate, dialog->statuses.size(), [dialog](ButtonTextPair& button, size_t i) {
        button.SetText(
            RandomStatusUtil::GetStatusShortText(static_cast<RandomStatusType>(dialog->statuses[i]->statusType)));
        button.button()->clicked.Add(dialog, [dialog, i] { dialog->Choose(i); });
      });
  dialog->valueTemplate->object().active(false);
  if (!dialog->statuses.empty()) dialog->Choose(0);
  return dialog;
}

void RandomStatusRelotteryDetailDialog::Choose(size_t index) {
  auto& buttons = statusButtons.all();
  for (size_t i = 0; i < buttons.size(); ++i) SelectBar::Select(buttons[i], i == index);
  auto type = static_cast<RandomStatusType>(statuses[index]->statusType);
  auto possible = gr().itemRandomStatusValueData.Find(statuses[index]->valueId);
  std::ranges::sort(possible, std::greater(), &ItemRandomStatusValueElement::rarity);
  values.Show(valueTemplate, possible.size(), [&](Label& label, size_t i) {
    label.text(RandomStatusUtil::GetStatusText(type, possible[i]->valueFloat));
  });
}
