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

  /// One of the things to filter by. Its "all" toggle is on while nothing is chosen, and can't be switched off.
  struct Section {
    Ref<SceneObject> root;
    Ref<Label> title;
    Ref<Toggle> all;
  };
  void Name(Template& t, Section& section, const char* root, const char* title, const char* all);
  void Start(Section& section, bool isShown, bool isAll, Function<void()> chooseNothing);
  void Changed(Section& section, bool isAll);

  void Init();
  void InitNumbers(Section& section, SceneObject* parent, std::vector<Ref<Toggle>>& toggles, int32_t& bits,
                   std::vector<std::string> names);
  void InitRandomStatus();
  void InitAttribute();
  void InitItemType();
  void InitBuildStatusRate();
  void ShowRates();
  void SelectAttribute(size_t index);
  void OnClickYes();
  void OnClickNo();
  Task ResetTask();

  Section tier, rarity, randomStatus, attribute, itemType, buildStatusRate;
  Ref<SceneObject> _tierToggleRoot, _rarityToggleRoot, _itemTypeToggleRoot;
  Ref<Dropdown> _dropdownTemplate;
  Ref<ButtonTextPair> _attributeCell;
  Ref<TogglePanel> _itemTypeToggle;
  Ref<Dropdown> _buildStatusRateMin, _buildStatusRateMax;
  Ref<ButtonTextPair> _okButton, _resetButton;

  std::vector<Ref<Toggle>> tierToggles, rarityToggles;
  std::vector<Ref<Dropdown>> randomStatusDropdowns;
  std::vector<Ref<ButtonTextPair>> attributeCells;
  std::vector<Ref<TogglePanel>> itemTypeToggles;

  ItemFilterInfo filterInfo;
  Choices choices;
  TaskBlockGroup taskBlockGroup;
};
