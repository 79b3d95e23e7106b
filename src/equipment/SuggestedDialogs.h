#pragma once
#include "equipment/EquipRecommendation.h"
#include "ui/framework/Dialogs.h"

class TabView;

/// Asks what counts as the best equipment.
class SuggestedYesNoDialog : public YesNoDialog {
 public:
  using PerformanceType = RecommendationWish::PerformanceType;
  using Answer = std::optional<RecommendationWish>;  ///< nothing when the player does not want it
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void Widgets(Template& t) override;

 protected:
  using Measures = std::vector<std::tuple<PerformanceType, Ref<ButtonTextPair>, TextKey>>;
  /// Asks with these measures.
  TaskOf<Answer> Ask(Measures shownMeasures, PerformanceType first);
  virtual void SelectPerformance(PerformanceType type);
  std::shared_ptr<RecommendationWish> wish = std::make_shared<RecommendationWish>();

 private:
  Ref<Label> _performanceTypeLabel;
  Measures measures;
};

/// And for which weapon.
class SuggestedEquipmentYesNoDialog : public SuggestedYesNoDialog {
 public:
  /// `firstSelect`: the kind of weapon that is chosen at first, 0 for any.
  static TaskOf<Answer> Ask(std::vector<const WeaponCategoryElement*> weaponCategories, uint8_t firstSelect);
  void Widgets(Template& t) override;

 private:
  void InitWeaponCategoryTab(std::vector<const WeaponCategoryElement*> options, uint8_t firstSelect);
  Ref<Label> _weaponTypeLabel;
  Ref<TabView> _weaponTypeListPanel;
  Ref<ButtonTextPair> _performanceTypeTierButton, _performanceTypeRareButton, _performanceTypeInspectionButton;
};

/// The same for charms, of one category or with one strength if the player wants.
class SuggestedCharmYesNoDialog : public SuggestedYesNoDialog {
 public:
  using Bags = std::vector<InventoryListResponsePacket::Bag>;
  static TaskOf<Answer> Ask(const Bags& allItems);
  void Widgets(Template& t) override;

 protected:
  void SelectPerformance(PerformanceType type) override;

 private:
  void InitCharmTypes(const Bags& allItems);
  void InitStatusTypes();
  Ref<Label> _charmTypesSelectName, _statusTypesSelectName;
  Ref<ButtonTextPair> _performanceTypeCharmTypeButton, _performanceTypeTierRareButton, _performanceTypeBonusButton,
      _performanceTypeStatusButton;
  Ref<SceneObject> _charmTypeSelectRoot, _statusTypesSelectRoot;
  Ref<Dropdown> _charmTypeSelectDropdown, _statusTypesSelectDropdown;
};
