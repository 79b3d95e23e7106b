#include "equipment/SuggestedDialogs.h"

#include "core/Collections.h"
#include "core/Wordings.h"
#include "core/wordings/equipment.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemGroups.h"
#include "data/tables/ItemRandomStatusData.h"
#include "data/tables/MotionData.h"
#include "equipment/EquipSetManager.h"
#include "equipment/StatusComparisonViews.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/SelectBar.h"
#include "ui/widgets/TabView.h"

using Answer = SuggestedYesNoDialog::Answer;

namespace {

/// Attributes come in strengths: "Flame", "Flame II". Their charms are one category.
std::string WithoutNumeral(std::string name) {
  size_t last = name.find_last_of(' ');
  bool numeral = last != std::string::npos && name.find_first_not_of("IVX", last + 1) == std::string::npos;
  return numeral ? name.substr(0, last) : name;
}

}  // namespace

// --- what both have

void SuggestedYesNoDialog::Widgets(Template& t) {
  YesNoDialog::Widgets(t);
  t(_performanceTypeLabel, "_performanceTypeLabel");
}

SceneObject* SuggestedYesNoDialog::GetTutorialFocusObject(FocusObjectType type) {
  return type == FocusObjectType::Equip_RecommendExec ? &_yesButton->object() : nullptr;
}

TaskOf<Answer> SuggestedYesNoDialog::Ask(Measures shownMeasures, PerformanceType first) {
  auto answer = std::make_shared<bool>(false);
  Fill([answer](bool yes) { *answer = yes; },
       {.title = Say(Text::RecommendEquipUI1), .yesText = Say(Text::EquipMainUI11), .noText = Say(Text::CancelUI1)});
  _performanceTypeLabel->text(Say(Text::RecommendEquipUI10));
  measures = std::move(shownMeasures);
  for (auto& [type, button, name] : measures) {
    button->SetText(name);
    Clicked(button, [this, type] { SelectPerformance(type); });
  }
  SelectPerformance(first);
  auto wanted = wish;  // the dialog is gone before its answer
  co_await Gone(Ref(this));
  co_return *answer ? Answer(*wanted) : Answer();
}

void SuggestedYesNoDialog::SelectPerformance(PerformanceType chosen) {
  wish->performance = chosen;
  for (auto& [type, button, name] : measures) SelectBar::Select(button.get(), type == chosen);
}

// --- equipment

void SuggestedEquipmentYesNoDialog::Widgets(Template& t) {
  SuggestedYesNoDialog::Widgets(t);
  t(_weaponTypeLabel, "_weaponTypeLabel"), t(_weaponTypeListPanel, "_weaponTypeListPanel");
  t(_performanceTypeTierButton, "_performanceTypeTierButton");
  t(_performanceTypeRareButton, "_performanceTypeRareButton");
  t(_performanceTypeInspectionButton, "_performanceTypeInspectionButton");
}

TaskOf<Answer> SuggestedEquipmentYesNoDialog::Ask(std::vector<const WeaponCategoryElement*> weaponCategories,
                                                  uint8_t firstSelect) {
  auto* dialog = UIUtil::CreatePanelUI<SuggestedEquipmentYesNoDialog>("UGUI/Dialog/SuggestedEquipmentYesNoDialog",
                                                                      CanvasManager::Layer::Dialog);
  dialog->InitWeaponCategoryTab(std::move(weaponCategories), firstSelect);
  return dialog->SuggestedYesNoDialog::Ask(
      {{PerformanceType::Tier, dialog->_performanceTypeTierButton, Text::RecommendEquipUI11},
       {PerformanceType::Rare, dialog->_performanceTypeRareButton, Text::RecommendEquipUI12},
       {PerformanceType::Inspection, dialog->_performanceTypeInspectionButton, Text::RecommendEquipUI13}},
      PerformanceType::Tier);
}

void SuggestedEquipmentYesNoDialog::InitWeaponCategoryTab(std::vector<const WeaponCategoryElement*> options,
                                                          uint8_t firstSelect) {
  _weaponTypeLabel->text(Say(Text::RecommendEquipUI8));
  wish->weaponType = firstSelect;
  auto add = [this](uint8_t category, const std::string& name) {
    _weaponTypeListPanel->AddTab(category, name, [this, category](int32_t) {
      wish->weaponType = category;
      return true;
    });
  };
  add(0, Say(Text::RecommendEquipUI9));
  std::ranges::sort(options, {}, &WeaponCategoryElement::weaponIndex);
  for (auto* category : options) add(category->weaponCategoryNo, category->weaponCategoryName);
  _weaponTypeListPanel->SetTabWithoutEvent(firstSelect);
}

// --- charms

void SuggestedCharmYesNoDialog::Widgets(Template& t) {
  SuggestedYesNoDialog::Widgets(t);
  t(_performanceTypeCharmTypeButton, "_performanceTypeCharmTypeButton");
  t(_performanceTypeTierRareButton, "_performanceTypeTierRareButton");
  t(_performanceTypeBonusButton, "_performanceTypeBonusButton");
  t(_performanceTypeStatusButton, "_performanceTypeStatusButton");
  t(_charmTypeSelectRoot, "_charmTypeSelectRoot"), t(_charmTypeSelectDropdown, "_charmTypeSelectDropdown");
  t(_charmTypesSelectName, "_charmTypesSelectName"), t(_statusTypesSelectRoot, "_statusTypesSelectRoot");
  t(_statusTypesSelectDropdown, "_statusTypesSelectDropdown"), t(_statusTypesSelectName, "_statusTypesSelectName");
}

TaskOf<Answer> SuggestedCharmYesNoDialog::Ask(const Bags& allItems) {
  auto* dialog = UIUtil::CreatePanelUI<SuggestedCharmYesNoDialog>("UGUI/Dialog/SuggestedCharmYesNoDialog",
                                                                  CanvasManager::Layer::Dialog);
  dialog->InitCharmTypes(allItems);
  dialog->InitStatusTypes();
  return dialog->SuggestedYesNoDialog::Ask(
      {{PerformanceType::CharmType, dialog->_performanceTypeCharmTypeButton, Text::RecommendEquipUI16},
       {PerformanceType::TierRare, dialog->_performanceTypeTierRareButton, Text::RecommendEquipUI17},
       {PerformanceType::CharmBonus, dialog->_performanceTypeBonusButton, Text::RecommendEquipUI18},
       {PerformanceType::Status, dialog->_performanceTypeStatusButton, Text::RecommendEquipUI19}},
      PerformanceType::TierRare);
}

void SuggestedCharmYesNoDialog::InitCharmTypes(const Bags& allItems) {
  std::vector<int32_t> categories;
  std::vector<std::string> names;
  for (auto& item : allItems) {
    auto* element = item.itemElement();
    auto& attributes = item.itemAttributeData.item_attribute_id_list;
    if (!EquipSetManager::IsWhole(item) || !element->isCharm() || !attributes || attributes->empty()) continue;
    auto* charm = gr().charmData.Find(element->charmTableId);
    auto* attribute = gr().itemAttributeData.Find(attributes->front());
    if (!charm || !attribute || std::ranges::count(categories, charm->charmCategoryId) > 0) continue;
    categories.push_back(charm->charmCategoryId);
    names.push_back(WithoutNumeral(attribute->name));
  }
  if (names.empty()) names.push_back(Say(Text::RecommendEquipUI15));
  wish->charmCategoryId = categories.empty() ? 0 : categories.front();
  _charmTypesSelectName->text(Say(Text::RecommendEquipUI20));
  _charmTypeSelectDropdown->options(std::move(names));
  _charmTypeSelectDropdown->changed.Add(this, [this, categories](int index) {
    if (InRange(categories, index)) wish->charmCategoryId = categories[static_cast<size_t>(index)];
  });
}

void SuggestedCharmYesNoDialog::InitStatusTypes() {
  using Status = RecommendationWish::StatusType;
  std::vector<std::string> names;
  for (size_t i = 0; i <= static_cast<size_t>(Status::HIT); ++i) names.push_back(Say(CharacterNumber::all[i + 1].name));
  _statusTypesSelectName->text(Say(Text::RecommendEquipUI21));
  _statusTypesSelectDropdown->options(std::move(names));
  _statusTypesSelectDropdown->changed.Add(this, [this](int index) { wish->status = static_cast<Status>(index); });
}

void SuggestedCharmYesNoDialog::SelectPerformance(PerformanceType type) {
  SuggestedYesNoDialog::SelectPerformance(type);
  _charmTypeSelectRoot->active(type == PerformanceType::CharmType);
  _statusTypesSelectRoot->active(type == PerformanceType::Status);
}
