#include "progress/PictorialBookAnalysis.h"

#include "api/Exchange.h"
#include "api/Results.h"
#include "core/Connecting.h"
#include "core/Wordings.h"
#include "core/wordings/progress.h"
#include "core/wordings/social.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "hud/MoneyAndGemAndItem.h"
#include "resources/EffectManager.h"
#include "types/UIManagerKind.h"
#include "ui/widgets/Toast.h"
#include "ui/widgets/dialogs/ItemGetDialog.h"

// --- the choice

void PictorialBookAnalysisView::Widgets(Template& t) {
  t(_title, "_title"), t(_analysisResultLabel, "_analysisResultLabel");
  t(_pictorialBookElementIcon, "_pictorialBookElementIcon"), t(_elementName, "_elementName");
  t(_levelLabelText, "_levelLabelText"), t(_currentLevelText, "_currentLevelText"), t(_levelArrow, "_levelArrow");
  t(_afterLevelText, "_afterLevelText"), t(_maxLevelText, "_maxLevelText");
  t(_expText, "_expText"), t(_expGauge, "_expGauge");
  t(_materialTitleLabel, "_materialTitleLabel"), t(_materialIconButton, "_materialIconButton");
  t(_materialItemName, "_materialItemName"), t(_materialNumText, "_materialNumText");
  t(_materialInputSlider, "_materialInputSlider");
  t(_materialResetButton, "_materialResetButton"), t(_materialPlusOneLvButton, "_materialPlusOneLvButton");
  t(_rewardTitleLabel, "_rewardTitleLabel"), t(_rewardNoneText, "_rewardNoneText");
  t(_rewardItemRoot, "_rewardItemRoot");
  t(_cancelButton, "_cancelButton", Cancel), t(_analysisButton, "_analysisButton");
}

void PictorialBookAnalysisView::OnCreated() {
  auto label = [](Ref<Label>& text, TextKey key) { text->text(Say(key)); };
  label(_analysisResultLabel, Text::DPictorialBookUI13);
  label(_levelLabelText, Text::DPictorialBookUI31);
  label(_materialTitleLabel, Text::DPictorialBookUI14);
  label(_rewardTitleLabel, Text::DPictorialBookUI7);
  label(_rewardNoneText, Text::DPictorialBookUI33);
  _materialPlusOneLvButton->SetText(Text::DPictorialBookUI26);
  _materialResetButton->SetText(Text::DPictorialBookUI32);
  _analysisButton->SetText(Text::DPictorialBookUI25);
  _cancelButton->SetText(Text::CancelUI1);
  _materialPlusOneLvButton->button()->clicked.Add(this, [this] { OnPlusOneButtonClicked(); });
  _materialResetButton->button()->clicked.Add(this, [this] { OnResetButtonClicked(); });
  _materialIconButton->onClick.Add(this, [this](auto*) { itemDetail.Open(data->memoryItem->itemNo, *blocks); });
}

int32_t PictorialBookAnalysisView::choiceLimit() const {
  return std::min(haveMaterialItemCount,
                  PictorialBookUtil::CalcMaximumUseableCount(data->pictorial_book_object_id, data->object_lv,
                                                             data->object_exp, data->memoryItemExp));
}

std::pair<int32_t, int32_t> PictorialBookAnalysisView::After(int32_t useNum) const {
  auto [level, rest] = gr().pictorialBookObjectLevelData.FindAddExp(data->pictorial_book_object_id, data->object_lv,
                                                                    data->object_exp, data->memoryItemExp * useNum);
  return {level ? level->level : 1, rest};
}

void PictorialBookAnalysisView::Init(Data displayData, int32_t haveMaterialCount, TaskBlockGroup& windowBlocks) {
  data = std::move(displayData);
  haveMaterialItemCount = haveMaterialCount;
  blocks = &windowBlocks;
  shownRewardLevel.reset();
  const PictorialBookObjectElement& element = *data->pictorialBookObjectElement;
  _title->text(Say(Text::DPictorialBookUI27, PictorialBookUtil::CategoryName(element.categoryType())));
  _elementName->text(element.elementName);
  _pictorialBookElementIcon->SetIcon(element.icon);
  _currentLevelText->text(std::to_string(data->object_lv));
  _maxLevelText->text("/ " + std::to_string(data->maxLevel));
  _expGauge->Init(data->object_lv, data->isMaxLevel() ? 0 : data->expRate(), static_cast<float>(data->maxLevel));
  _materialIconButton->itemIcon->SetItemInfo(data->memoryItem);
  _materialIconButton->amountText->text(Format("{0:N0}", haveMaterialItemCount));
  _materialItemName->text(FieldOf(data->memoryItem, &ItemElement::jpName));
  _materialInputSlider->Initialize(0, choiceLimit(), 0, [this](int32_t count) { UpdateValue(count); });
  UpdateValue(0);
}

void PictorialBookAnalysisView::UpdateValue(int32_t useNum) {
  inputNum = useNum;
  _materialNumText->text(Say(Text::DPictorialBookUI30, Format("{0:N0}", useNum), Format("{0:N0}", choiceLimit())));
  auto [level, rest] = After(useNum);
  UpdateAnalysisResultUI(level, rest);
  UpdateRewardUI(level);
  _analysisButton->interactable(useNum > 0);
  _materialResetButton->interactable(useNum > 0);
  _materialPlusOneLvButton->interactable(useNum < choiceLimit());
}

void PictorialBookAnalysisView::UpdateAnalysisResultUI(int32_t afterLevel, int32_t restExp) {
  bool rises = afterLevel > data->object_lv;
  _afterLevelText->object().active(rises);
  _afterLevelText->text(std::to_string(afterLevel));
  _levelArrow->active(rises);
  auto* next = gr().pictorialBookObjectLevelData.Find(data->pictorial_book_object_id, afterLevel + 1);
  _expGauge->SetAfterParameter(afterLevel,
                               next && next->exp > 0 ? static_cast<float>(restExp) / static_cast<float>(next->exp) : 0);
  int32_t needed = next ? std::max(0, next->exp - restExp) : 0;
  _expText->text(Say(Text::DPictorialBookUI6, needed));
}

void PictorialBookAnalysisView::UpdateRewardUI(int32_t afterLevel) {
  if (shownRewardLevel == afterLevel) return;
  shownRewardLevel = afterLevel;
  for (auto& icon : rewardIconList) Destroy(&icon->object());
  rewardIconList = PictorialBookUtil::CreateRewardItemListUI(
      PictorialBookUtil::CalcTotalRewardItem(data->pictorial_book_object_id, data->object_lv, afterLevel),
      _rewardItemRoot.get(), [this](int32_t itemNo) { itemDetail.Open(itemNo, *blocks); });
  for (auto& icon : rewardIconList) icon->SetSize(140);
  _rewardNoneText->object().active(rewardIconList.empty());
}

void PictorialBookAnalysisView::Choose(int32_t count) {
  _materialInputSlider->SetValueWithoutNotify(count);
  UpdateValue(count);
}

void PictorialBookAnalysisView::OnPlusOneButtonClicked() {
  auto [level, rest] = After(inputNum);
  auto* next = gr().pictorialBookObjectLevelData.Find(data->pictorial_book_object_id, level + 1);
  if (!next || data->memoryItemExp < 1) return;
  int32_t more = (next->exp - rest + data->memoryItemExp - 1) / data->memoryItemExp;
  Choose(std::min(inputNum + more, haveMaterialItemCount));
}

void PictorialBookAnalysisView::OnResetButtonClicked() {
  UISoundManager::PlaySound(UISoundManager::SoundType::No);
  Choose(0);
}

// --- the window

UIManagerKind PictorialBookAnalysisViewController::uiManagerKind() const { return UIManagerKind::PICTORIAL_BOOK; }

PictorialBookAnalysisViewController* PictorialBookAnalysisViewController::Create(Data displayData, int32_t haveCount,
                                                                                 Function<void(Data, Data)> closed) {
  auto* window =
      FrameWindowControllerAbstract::Create<PictorialBookAnalysisViewController>("PictorialBookAnalysisViewController");
  window->beforeData = window->data = std::move(displayData);
  window->haveMaterialItemCount = haveCount;
  window->callback = std::move(closed);
  window->SetHeaderItemIconAmount();
  window->AddCategory<PictorialBookAnalysisView>(0, "", PictorialBookAnalysisView::Path);
  window->SelectCategoryByIndex(0);
  return window;
}
FrameWindowAbstract* PictorialBookAnalysisViewController::CreateFrameWindow() {
  return MoneyAndGemAndItem::CreateFrame();
}

void PictorialBookAnalysisViewController::SetHeaderItemIconAmount() {
  auto* header = MoneyAndGemAndItem::Of(frameWindow());
  if (header && data->memoryItem) header->AddOrUpdateIcon(1, data->memoryItem->iconPath, haveMaterialItemCount);
}

void PictorialBookAnalysisViewController::OnStartContent(CategoryInfo& category) {
  view = category.contentView->object().Get<PictorialBookAnalysisView>();
  view->_analysisButton->button()->clicked.Add(this, [this] { OnOkButtonClicked(); });
  view->_cancelButton->button()->clicked.Add(this, [this] {
    if (!processing) OnClickBackButton();
  });
  view->Init(data, haveMaterialItemCount, taskBlockGroup);
}

void PictorialBookAnalysisViewController::OnOkButtonClicked() {
  if (!std::exchange(processing, true)) StartTask(Send());
}

Task PictorialBookAnalysisViewController::Send() {
  int32_t useCount = view->currentInputNum();
  auto busy = taskBlockGroup.Block("Send");
  std::shared_ptr<PictorialBookUseMemoryItemResponsePacket> answer;
  {
    Connecting overlay;
    answer = co_await Exchange<PictorialBookUseMemoryItemResponsePacket>(
        PictorialBookUseMemoryItemRequestPacket{data->memoryItem->itemNo, data->pictorial_book_object_id, useCount});
  }
  isUpdated = true;
  if (!answer || answer->result != GAMEAPIRESULT_OK) {
    busy.Dispose();
    Toast(ReasonOf(ResultOf(answer), Text::Common_Error_Title));
    co_return OnClickBackButton();
  }
  co_await AfterSendProcess(
      std::make_shared<PictorialBookElementDisplayData>(*data->pictorialBookObjectElement, answer->update_object_data),
      useCount);
  busy.Dispose();
  if (data->isMaxLevel()) {
    Toast(Text::DPictorialBookUI21);
    co_return OnClickBackButton();
  }
  processing = false;
  view->Init(data, haveMaterialItemCount, taskBlockGroup);
}

Task PictorialBookAnalysisViewController::AfterSendProcess(Data afterData, int32_t useCount) {
  auto rewards =
      PictorialBookUtil::CalcTotalRewardItem(data->pictorial_book_object_id, data->object_lv, afterData->object_lv);
  if (afterData->object_lv != data->object_lv) co_await ShowLevelUp(rewards);
  data = afterData;
  haveMaterialItemCount -= useCount;
  for (auto& item : rewards.rewardItemData) {
    if (item.itemNo == data->memoryItem->itemNo) haveMaterialItemCount += item.itemCount;
  }
  SetHeaderItemIconAmount();
}

Task PictorialBookAnalysisViewController::ShowLevelUp(PictorialBookUtil::TotalRewardData rewards) {
  EffectManager::StartSuccessEffect();
  UISoundManager::PlaySound(UISoundManager::SoundType::BuildUp);
  co_await Seconds(2);
  auto* dialog =
      ItemGetDialog::CreateItemGet({}, {.title = Say(Text::Common_GetItem), .message = Say(Text::DPictorialBookUI16)});
  dialog->AddGem(rewards.totalShopCoin, true);
  dialog->AddGold(rewards.totalGold, true);
  for (auto& item : rewards.rewardItemData) dialog->AddItem(item.itemNo, item.itemCount);
  dialog->AddFlavorText(rewards.flavorTextCount);
  co_await Gone(Ref(dialog));
}

void PictorialBookAnalysisViewController::GoBack() {
  auto closed = std::exchange(callback, {});
  if (closed && isUpdated) closed(beforeData, data);
  FrameWindowController::GoBack();
}
