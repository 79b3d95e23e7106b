#include "improvement/EquipUpgradeTargetSelectWindowController.h"

#include "core/wordings/improvement.h"
#include "improvement/BuildStatusRateScreens.h"
#include "improvement/EquipUpgradeWindowController.h"
#include "types/UIManagerKind.h"

EquipUpgradeTargetSelectWindowController* EquipUpgradeTargetSelectWindowController::Create(SelectType firstTab) {
  auto* window = FrameWindowControllerAbstract::Create<EquipUpgradeTargetSelectWindowController>(
      "EquipUpgradeTargetSelectWindowController");
  window->currentTab = firstTab;
  return window;
}

UIManagerKind EquipUpgradeTargetSelectWindowController::uiManagerKind() const {
  return currentTab == SelectType::Upgrade ? UIManagerKind::UPGRADE : UIManagerKind::BUILD_STATUS_RATE;
}

std::string EquipUpgradeTargetSelectWindowController::sortKindSaveKeyName() const {
  return currentTab == SelectType::Upgrade ? "EquipUpgradeTargetSelectWindowController_Upgrade"
                                           : "EquipUpgradeTargetSelectWindowController_BuildStatusRate";
}

std::vector<SortFilterUtil::SortKind> EquipUpgradeTargetSelectWindowController::sortTypes() const {
  using enum SortKind;
  if (currentTab == SelectType::Upgrade) {
    return {LevelUpgradable, Tier, BuildStatusRate, ItemAvgAtk, ItemAvgMatk, ItemAddDef,
            ItemAddMdef,     HP,   RelotteryRemain, Durability, GetDate};
  }
  return {
      BuildStatusRateUpgradable, BuildStatusRate, Tier,   ItemAvgAtk, ItemAvgMatk, ItemAddDef, ItemAddMdef, HP, Level,
      RelotteryRemain,           Durability,      GetDate};
}

bool EquipUpgradeTargetSelectWindowController::isUpgradable() const {
  auto item = itemList()->GetItem(itemList()->selectingCellItemUniqueNo());
  return item.itemElement() && item.upgrade_count == 0 && item.itemElement()->upgMaxLv > 0;
}

void EquipUpgradeTargetSelectWindowController::CreateFilteringElement() {
  auto& tabs = *currentContent()->mainFilterTabGroup();
  tabs.TabButtonGroup::Init(
      {Say(Text::EquipUpgradeItemSelectUI1), Say(Text::DBuildStatusRateUI5)},
      [this](int32_t index) { return OnSwitchTab(index); }, static_cast<int32_t>(currentTab));
  tabs.SetIcons({"fire", "turn"});
  CreateKindTabs();
}

bool EquipUpgradeTargetSelectWindowController::OnSwitchTab(int32_t tabIndex) {
  auto tab = static_cast<SelectType>(tabIndex);
  if (taskBlockGroup.isBlocking()) return false;
  if (tab == currentTab) return true;
  currentTab = tab;
  frameWindow()->titleText->text(frameTitle());
  currentContent()->SortDropDown()->onSortChanged.Clear();
  currentContent()->SortDropDown()->onApplyFilter.Clear();
  CreateSortElement();
  ShowTargets(0);
  return true;
}

EquipUpgradeTargetSelectWindowController::Bags EquipUpgradeTargetSelectWindowController::Targets() {
  bool upgrade = currentTab == SelectType::Upgrade;
  itemList()->iconDisplayFlags = upgrade ? ItemDetailsIcon::_All : ItemDetailsIcon::_BuildStatusRate;
  return upgrade ? data->GetTargetItemList() : BuildStatusRateInheritance::GetTargetItemList(*data);
}

void EquipUpgradeTargetSelectWindowController::CreateCommand(const Bag& item) {
  ItemListController::CreateCommand(item);
  if (currentTab == SelectType::Upgrade) {
    AddMainButton(
        Say(Text::EquipUpgradeItemSelectUI1), item,
        [this](const Bag& target) { StartTask(Improve(EquipUpgradeWindowController::Create(data, target))); },
        item.upgrade_count < item.itemElement()->upgMaxLv);
  } else {
    AddMainButton(
        Say(Text::DBuildStatusRateUI5), item,
        [this](const Bag& target) {
          auto inheritance = std::make_shared<BuildStatusRateInheritance>(data, target);
          StartTask(Improve(BuildStatusRateMaterialSelectController::Create(inheritance)));
        },
        item.build_status_rate_upgradable.value_or(true));
  }
}
