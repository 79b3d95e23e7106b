#include "improvement/CharmEvolutionScreens.h"

#include "api/Account.h"
#include "api/CommonUtil.h"
#include "api/Results.h"
#include "app/GameConstants.h"
#include "core/Connecting.h"
#include "core/Format.h"
#include "core/Wordings.h"
#include "core/wordings/improvement.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemGroups.h"
#include "field/PlayerController.h"
#include "items/Costs.h"
#include "items/screens/ItemDescriptionView.h"
#include "resources/EffectManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/InformTextWindow.h"
#include "ui/widgets/Toast.h"
#include "ui/widgets/UIEffects.h"

using SoundType = UISoundManager::SoundType;
using Layer = CanvasManager::Layer;

namespace {

std::string GoldText(int64_t gold) {
  return CommonUtil::GetColoredAmountText(gold) + " " + GameConstants::goldPrefix();
}

void ShowFailure(ServerApiResult result) {
  auto reason = result == GAMEAPIRESULT_TOO_LOW_MONEY      ? Text::DEvolutionUI13
                : result == GAMEAPIRESULT_TOO_LOW_COSTITEM ? Text::DEvolutionUI15
                                                           : ReasonOf(result, Text::DEvolutionUI17);
  Toast(reason);
  UISoundManager::PlaySound(SoundType::Error);
}

}  // namespace

// --- choosing a charm

std::vector<SortFilterUtil::SortKind> CharmEvolutionTargetSelectWindowController::sortTypes() const {
  using enum SortKind;
  return {ALPHABETCharmUpgradable, Tier, Rarity, HP, ItemAvgAtk, ItemAvgMatk, ItemAddDef, ItemAddMdef};
}

bool CharmEvolutionTargetSelectWindowController::isUpgradable() const {
  return data->RecipeOf(itemList()->GetItem(itemList()->selectingCellItemUniqueNo()));
}

void CharmEvolutionTargetSelectWindowController::CreateCommand(const Bag& item) {
  ItemListController::CreateCommand(item);
  AddButton(Say(Text::DEvolutionUI5), item, [this](const Bag&) { StartTask(BulkCommand()); });
  AddMainButton(
      Say(Text::DEvolutionUI4), item,
      [this](const Bag& charm) { StartTask(Improve(CharmEvolutionWindowController::Create(data, charm))); },
      data->RecipeOf(item));
}

Task CharmEvolutionTargetSelectWindowController::BulkCommand() {
  if (taskBlockGroup.isBlocking()) co_return;
  auto busy = taskBlockGroup.Block("BulkCommand");
  auto requests = data->ChooseAll(Costs::Gold());
  if (requests.empty()) co_return Toast(Text::DEvolutionUI20);
  Bags charms, materials;
  int64_t gold = 0;
  for (auto& request : requests) {
    charms.push_back(request.base);
    std::ranges::copy(request.materials, std::back_inserter(materials));
    gold += data->RecipeOf(request.base)->evolveRequireGold;
  }
  if (!co_await CharmEvolutionBulkConfirmDialog::Confirm(charms, gold)) co_return;

  auto connecting = std::make_unique<Connecting>();
  auto result = co_await data->Evolve(requests, 0);
  connecting.reset();
  if (result.result == GAMEAPIRESULT_OK) {
    constexpr float effectSeconds = 2;
    EffectManager::StartSuccessEffect();
    UISoundManager::PlaySound(SoundType::CharmEvolution2);
    co_await Seconds(effectSeconds);
    Bags evolved;
    for (auto& info : result.evolved) evolved.push_back(info.newItem);
    co_await CharmEvolutionBulkConfirmDialog::ShowResult(Text::DEvolutionUI12, evolved, materials, 0, gold);
  } else {
    ShowFailure(result.result);
  }
  co_await CommonApi::GetCharaMoneyStart();
  co_await data->ShowInspectionDialog();
  ShowTargets(0);
}

// --- the list of charms

void CharmEvolutionBulkConfirmDialog::Widgets(Template& t) {
  YesNoDialog::Widgets(t);
  t(tagetItemRoot, "tagetItemRoot"), t(materialPanel, "materialPanel"), t(materialItemRoot, "materialItemRoot");
  t(messageText2, "messageText2"), t(costMoneyLabel, "costMoneyLabel"), t(costValue, "costValue");
}

CharmEvolutionBulkConfirmDialog* CharmEvolutionBulkConfirmDialog::Make(int64_t costMoney) {
  auto* dialog = UIUtil::CreatePanelUI<CharmEvolutionBulkConfirmDialog>(
      "UGUI/CharmEvolution/CharmEvolutionBulkConfirmDialog", Layer::Dialog);
  dialog->costMoneyLabel->text(Say(Text::Common_GoldCostLabel));
  dialog->costValue->text(GoldText(costMoney));
  return dialog;
}

void CharmEvolutionBulkConfirmDialog::AddIcons(SceneObject* place, const Bags& items) {
  for (auto& item : items) {
    ItemDetailsIcon::Create(place, ItemCellDispData(item), [this, item](ItemDetailsIcon*) { itemDetail.Open(item); });
  }
}

TaskOf<bool> CharmEvolutionBulkConfirmDialog::Confirm(Bags charms, int64_t costMoney) {
  auto answer = std::make_shared<bool>(false);
  Ref<CharmEvolutionBulkConfirmDialog> dialog = Make(costMoney);
  dialog->Fill(
      [answer](bool yes) { *answer = yes; },
      {.title = Say(Text::DEvolutionUI8), .message = Say(Text::DEvolutionUI21), .yesText = Say(Text::DEvolutionUI7)});
  dialog->messageText2->text(Say(Text::DEvolutionUI22));
  dialog->materialPanel->active(false);
  dialog->AddIcons(dialog->tagetItemRoot, charms);
  co_await Gone(dialog);
  co_return *answer;
}

Task CharmEvolutionBulkConfirmDialog::ShowResult(TextKey title, Bags charms, Bags materials, int32_t pieces,
                                                 int64_t costMoney) {
  Ref<CharmEvolutionBulkConfirmDialog> dialog = Make(costMoney);
  dialog->Fill({}, {.title = Say(title), .noText = Say(Text::CloseUI1)});
  dialog->_yesButton->object().active(false);
  dialog->messageText2->text(Say(Text::EquipUogradeResultUI17));
  dialog->AddIcons(dialog->tagetItemRoot, charms);
  dialog->AddIcons(dialog->materialItemRoot, materials);
  auto* piece = pieces > 0 ? gr().itemData.Find(CharmEvolutionDataController::PieceItemNo()) : nullptr;
  if (piece) ItemDetailsIcon::Create(dialog->materialItemRoot, ItemCellDispData(piece, pieces));
  co_await Gone(dialog);
}

// --- one evolution

void CharmEvolutionContentView::Widgets(Template& t) {
  t(beforeItemTitle, "beforeItemTitle"), t(afterItemTitle, "afterItemTitle"), t(materialTitle, "materialTitle");
  t(materialItemNumText, "materialItemNumText"), t(commonMaterialItemTitle, "commonMaterialItemTitle");
  t(commonMaterialItemNumText, "commonMaterialItemNumText");
  t(commonMaterialInvalidText, "commonMaterialInvalidText"), t(costGoldTitle, "costGoldTitle");
  t(costGoldValue, "costGoldValue"), t(beforeItemDescription, "beforeItemDescription");
  t(afterItemDescription, "afterItemDescription"), t(materialIcon, "materialIcon");
  t(commonMaterialIcon, "commonMaterialIcon"), t(commonMaterialInfoButton, "commonMaterialInfoButton");
  t(evolveNormalButton, "evolveNormalButton");
}

SceneObject* CharmEvolutionContentView::GetTutorialFocusObject(FocusObjectType type) {
  using enum FocusObjectType;
  if (type == CharmEvolution_Before) return beforeItemDescription->object().parent();
  if (type == CharmEvolution_After) return afterItemDescription->object().parent();
  if (type == CharmEvolution_Material) return materialTitle->object().parent();
  return type == CharmEvolution_Exec ? &evolveNormalButton->object() : nullptr;
}

UIManagerKind CharmEvolutionWindowController::uiManagerKind() const { return UIManagerKind::EVOLUTION; }

CharmEvolutionWindowController* CharmEvolutionWindowController::Create(Data dataController, Bag upgradeTarget) {
  auto* window =
      FrameWindowControllerAbstract::Create<CharmEvolutionWindowController>("CharmEvolutionWindowController");
  window->data = std::move(dataController);
  window->SetTarget(std::move(upgradeTarget));
  return window;
}

Task CharmEvolutionWindowController::OnStarted() {
  AddCategory<CharmEvolutionContentView>(0, "", CharmEvolutionContentView::Path);
  SelectCategoryById(0);
  return {};
}

void CharmEvolutionWindowController::SetTarget(Bag newTarget) {
  target = std::move(newTarget);
  recipe = data->RecipeOf(target);
  materials = data->GetMaterialItemList(target);
  int32_t missing = recipe ? recipe->evolveMaterialItemNum - static_cast<int32_t>(materials.size()) : 0;
  pieces = data->GetReplaceItemNum();
  neededPieces = recipe ? std::max(0, missing) * recipe->evolveReplacementItemNumPerMaterial : 0;
}

void CharmEvolutionWindowController::OnStartContent(CategoryInfo& category) {
  view = dynamic_cast<CharmEvolutionContentView*>(category.contentView.get());
  view->beforeItemTitle->text(Say(Text::DEvolutionUI1));
  view->afterItemTitle->text(Say(Text::DEvolutionUI2));
  view->materialTitle->text(Say(Text::DEvolutionUI3));
  view->costGoldTitle->text(Say(Text::Common_GoldCostLabel));
  view->commonMaterialItemTitle->text(Say(Text::DEvolutionUI23));
  view->evolveNormalButton->SetText(Text::DEvolutionUI6);
  view->beforeItemDescription->Init();
  view->afterItemDescription->Init();
  view->evolveNormalButton->button()->clicked.Add(this, [this] { StartTask(Evolve()); });
  view->commonMaterialInfoButton->clicked.Add(this,
                                              [] { OkDialog::Create({}, {.message = Say(Text::DEvolutionUI24)}); });
  UpdateView();
}

std::string CharmEvolutionWindowController::Refusal() const {
  auto* piece = gr().itemData.Find(data->PieceItemNo());
  std::string pieceName = piece ? piece->fullName() : "";
  if (recipe->evolveRequireGold > Costs::Gold()) return Say(Text::DEvolutionUI13);
  if (neededPieces > 0 && materials.empty()) return Say(Text::DEvolutionUI19, pieceName);
  return neededPieces > pieces ? Say(Text::DEvolutionUI14, pieceName) : "";
}

void CharmEvolutionWindowController::UpdateView() {
  bool enough = std::ssize(materials) >= recipe->evolveMaterialItemNum;
  bool replaceable = neededPieces <= pieces && !materials.empty();
  auto* piece = gr().itemData.Find(data->PieceItemNo());
  std::string pieceName = piece ? piece->fullName() : "";

  view->materialIcon->Set(ItemCellDispData(target.itemElement()));
  view->materialItemNumText->text(Costs::Warn(!enough && !replaceable, std::to_string(materials.size())) + " / " +
                                  Format("{0:N0}", recipe->evolveMaterialItemNum));
  if (piece) view->commonMaterialIcon->Set(ItemCellDispData(piece));
  std::string held = enough ? "--" : Costs::Warn(neededPieces > pieces, std::to_string(pieces));
  view->commonMaterialItemNumText->text(held + " / " + Format("{0:N0}", neededPieces));
  std::string note = enough              ? Say(Text::DEvolutionUI18, pieceName)
                     : materials.empty() ? Say(Text::DEvolutionUI19, pieceName)
                     : replaceable       ? ""
                                         : Say(Text::DEvolutionUI25);
  view->commonMaterialInvalidText->text(Costs::Warn(!enough, note));
  view->costGoldValue->text(
      Costs::Warn(recipe->evolveRequireGold > Costs::Gold(), GoldText(recipe->evolveRequireGold)));
  view->evolveNormalButton->color(Refusal().empty() ? UIUtil::DefaultAvailableColor : UIUtil::DefaultUnavailableColor);
  view->beforeItemDescription->SetData(target);
  view->afterItemDescription->SetData(*gr().itemData.Find(recipe->evolutionItemNo), 0, 0);
}

Task CharmEvolutionWindowController::Evolve() {
  if (taskBlockGroup.isBlocking()) co_return;
  std::string refusal = Refusal();
  if (!refusal.empty()) co_return InformTextWindow::ShowText(refusal);
  {
    auto busy = taskBlockGroup.Block("UpgradeCommand");
    if (!co_await AskYesNo({.message = Say(Text::DEvolutionUI10)})) co_return;
    auto connecting = std::make_unique<Connecting>();
    auto result = co_await data->Evolve({{target, materials}}, neededPieces);
    connecting.reset();
    Bag evolved;
    if (result.result == GAMEAPIRESULT_OK && !result.evolved.empty()) {
      evolved = result.evolved.front().newItem;
      co_await Gone(Ref(CharmEvolutionSuccessDialog::CreateCharmEvolutionSuccessDialog(target, evolved)));
      co_await CharmEvolutionBulkConfirmDialog::ShowResult(Text::DEvolutionUI11, {evolved}, materials, neededPieces,
                                                           recipe->evolveRequireGold);
    } else {
      ShowFailure(result.result);
    }
    co_await CommonApi::GetCharaMoneyStart();
    co_await data->ShowInspectionDialog();
    SetTarget(evolved);
  }
  recipe ? UpdateView() : Close();
}

// --- the new charm appears

void CharmEvolutionSuccessDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(beforeIcon, "beforeIcon"), t(afterIcon, "afterIcon"), t(iconRoot, "iconRoot");
}

CharmEvolutionSuccessDialog* CharmEvolutionSuccessDialog::CreateCharmEvolutionSuccessDialog(const Bag& beforeItem,
                                                                                            const Bag& afterItem) {
  auto* dialog = UIUtil::CreatePanelUI<CharmEvolutionSuccessDialog>("UGUI/CharmEvolution/CharmEvolutionSuccessDialog",
                                                                    Layer::Dialog);
  dialog->Fill({}, {.title = Say(Text::DEvolutionUI26)});
  dialog->ClosableAfter(patience);
  dialog->beforeIcon->Set(ItemCellDispData(beforeItem));
  dialog->afterIcon->Set(ItemCellDispData(afterItem));
  dialog->afterIcon->object().active(false);
  dialog->titleText()->SetAlpha(0);
  dialog->StartTask(dialog->Play());
  return dialog;
}

Task CharmEvolutionSuccessDialog::Play() {
  constexpr float shakeSeconds = 2, growSeconds = 0.4f;
  UISoundManager::PlaySound(SoundType::CharmEvolution1);
  TweenRotation::Begin(*iconRoot, {0, 0, -4}, {0, 0, 4}, 0.08f)->style = Tween::Style::PingPong;
  co_await Seconds(shakeSeconds);
  UISoundManager::PlaySound(SoundType::CharmEvolution2);
  iconRoot->Get<TweenRotation>()->enabled(false);
  iconRoot->localRotation({});
  beforeIcon->object().active(false);
  afterIcon->object().active(true);
  TweenScale::Begin(*iconRoot, {1, 1, 1}, {1.5f, 1.5f, 1}, growSeconds);
  co_await Seconds(growSeconds);
  titleText()->SetAlpha(1);
  ClosableAfter(0);
}
