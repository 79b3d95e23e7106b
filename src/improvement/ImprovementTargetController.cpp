#include "improvement/ImprovementTargetController.h"

#include "api/Account.h"
#include "core/Connecting.h"
#include "items/InventoryDataController.h"
#include "items/RandomStatusUtil.h"
#include "items/screens/ItemDescriptionView.h"
#include "ui/framework/FrameWindowNavigation.h"

Task ImprovementTargetController::OnStarted() {
  auto busy = taskBlockGroup.Block("Start");
  auto connecting = std::make_unique<Connecting>();
  CommonApi::GetCharaMoneyStart();
  co_await Data()->Initialize();
  connecting.reset();
  equipChecker = Data()->EquipChecker();
  AddPage();
  SelectCategoryById(0);
}

void ImprovementTargetController::SettingFilteringType() { filteringTypes = equipmentKinds; }

Task ImprovementTargetController::StartContent(Ref<FrameContentViewAbstract> page) {
  co_await ItemListController::StartContent(page);
  if (currentContent()->FrameLabelText()) currentContent()->FrameLabelText()->object().active(false);
  ShowTargets(0);
}

void ImprovementTargetController::ShowTargets(int64_t selectItemUniqueNo) {
  auto selection = itemList()->GetSelectItemUniqueNos();
  if (selectItemUniqueNo) selection.selectingItemUniqueNo = selectItemUniqueNo;
  Bags targets = Targets();
  AddItems(targets);
  SetInitialized();
  InitFilter(targets);
  SortAndFiltering(true);
  itemList()->InitialSelectionSetting(selection, true);
}

void ImprovementTargetController::InitFilter(const Bags& targets) {
  currentContent()->SortDropDown()->InitFilter(RandomStatusUtil::GetHaveStatuses(targets), true);
}

Task ImprovementTargetController::Improve(Ref<FrameWindowControllerAbstract> window) {
  frameWindowNavigation().PushFrameWindow(window);
  co_await Gone(window);
  ShowTargets(0);
}
