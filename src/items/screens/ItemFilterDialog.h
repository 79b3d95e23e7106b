#pragma once
#include "core/TaskBlockGroup.h"
#include "items/screens/ItemFilter.h"
#include "ui/framework/DialogBase.h"

class TogglePanel;

/// Asks which items the player wants to see.
class ItemFilterDialog : public MessageDialogBase_Rich<std::optional<ItemFilterInfo>> {
 public:
  /// What there is to choose; a section without choices is hidden.
  struct Choices {
    std::vector<RandomStatusType> randomStatuses;
    std::vector<int32_t> attributes;
    ItemTypeChoices itemKinds;
    bool enableBuildStatsRate = false;
  };
  /// Answers nothing when the player leaves without confirming.
  static ItemFilterDialog* Create(Function<void(std::optional<ItemFilterInfo>)> resultAction, ItemFilterInfo filterInfo,
                                  Choices choices);

  bool OnBackKey() override;
  void SelectFirstObject() override;
  void SelectCancelObject() override;
  void Open() override {}  // it shows at once
  void RegistEvent() override;
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  static constexpr int32_t RANDOM_STATUS_FILTER_MAX = 2, ATTRIBUTE_FILTER_MAX = 2, MaxRate = 100;

  /// One of the things to filter by. Its "all" toggle is on while nothing is chosen.
  struct Section {
    Ref<SceneObject> root;
    Ref<Label> title;
    Ref<Toggle> all;
  };
  void Start(Section& section, bool isShown, Function<void()> chooseNothing);
  void Changed();

  void Init();
  /// Tiers or rarities; their toggles are copies of the "all" toggle.
  void InitNumbers(Section& section, std::vector<Ref<Toggle>>& toggles, int32_t ItemFilterInfo::*bits,
                   const std::vector<std::string>& names);
  void InitRandomStatus();
  void InitAttribute();
  void ShowAttributes();
  void SelectAttribute(size_t index);
  void InitItemType();
  void ChooseItemTypes();
  void InitBuildStatusRate();
  void ShowRates();
  Task ResetTask();

  Section tier, rarity, randomStatus, attribute, itemType, buildStatusRate;
  Ref<Dropdown> _dropdownTemplate, _buildStatusRateMin, _buildStatusRateMax;
  Ref<ButtonTextPair> _attributeCell;
  Ref<TogglePanel> _itemTypeToggle;
  Ref<ButtonTextPair> _okButton, _resetButton;

  std::vector<Ref<Toggle>> tierToggles, rarityToggles;
  std::vector<Ref<Dropdown>> randomStatusDropdowns;
  std::vector<Ref<ButtonTextPair>> attributeCells;
  std::vector<Ref<TogglePanel>> itemTypeToggles;

  ItemFilterInfo filterInfo;
  Choices choices;
  TaskBlockGroup taskBlockGroup;
};
