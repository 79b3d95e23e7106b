#include "items/screens/ItemFilterDialog.h"

#include "core/Wordings.h"
#include "core/wordings/items.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "items/RandomStatusUtil.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/TabView.h"
#include "ui/widgets/dialogs/ListDialogs.h"

namespace {

/// Rows of an earlier filter go.
template <class Row>
void Clear(std::vector<Ref<Row>>& rows) {
  for (auto& row : std::exchange(rows, {})) Destroy(&row->object());
}
template <class Row>
Row* Another(const Ref<Row>& row) {
  SceneObject* copy = row->object().Copy(row->object().parent());
  copy->active(true);
  return copy->template Get<Row>();
}

/// "1" to "100", or back.
std::vector<std::string> Rates(int32_t from, int32_t to) {
  std::vector<std::string> texts;
  for (int32_t rate = from;; rate += from < to ? 1 : -1) {
    texts.push_back(std::to_string(rate));
    if (rate == to) return texts;
  }
}

}  // namespace

ItemFilterDialog* ItemFilterDialog::Create(Function<void(std::optional<ItemFilterInfo>)> resultAction,
                                           ItemFilterInfo filterInfo, Choices choices) {
  auto* dialog =
      UIUtil::CreatePanelUI<ItemFilterDialog>("UGUI/ItemList/ItemFilterDialog", CanvasManager::Layer::Dialog);
  dialog->resultAction = std::move(resultAction);
  dialog->filterInfo = std::move(filterInfo);
  dialog->choices = std::move(choices);
  dialog->Init();
  return dialog;
}

void ItemFilterDialog::Widgets(Template& t) {
  MessageDialogBase_Rich::Widgets(t);
  auto section = [&](Section& part, const char* root, const char* title, const char* all) {
    t(part.root, root), t(part.title, title), t(part.all, all);
  };
  section(tier, "_tierRoot", "_tierTitle", "_tierAllToggle");
  section(rarity, "_rarityRoot", "_rarityTitle", "_rarityAllToggle");
  section(randomStatus, "_randomStatusRoot", "_randomStatusTitle", "_randomStatusAllToggle");
  t(_dropdownTemplate, "_dropdownTemplate");
  section(attribute, "_attributeRoot", "_attributeTitle", "_attributeAllToggle");
  t(_attributeCell, "_attributeCell");
  section(itemType, "_itemTypeRoot", "_itemTypeTitle", "_itemTypeAllToggle");
  t(_itemTypeToggle, "_itemTypeToggle");
  section(buildStatusRate, "_buildStatusRateRoot", "_buildStatusRateTitle", "_buildStatusRateAllToggle");
  t(_buildStatusRateMin, "_buildStatusRateMin"), t(_buildStatusRateMax, "_buildStatusRateMax");
  t(_okButton, "_okButton");
  t(_resetButton, "_resetButton", Cancel);
}

void ItemFilterDialog::OnCreated() {
  MessageDialogBase_Rich::OnCreated();
  SetTitle(Say(Text::FilterTitle));
  SetBackgroundType(BackgroundType::TintButton);
  _okButton->SetText(Text::EnterUI1);
  _resetButton->SetText(Text::FilterResetUI1);
  for (auto [section, title] : {std::pair(&tier, Text::Common_Tier),
                                {&rarity, Text::Common_Rarity},
                                {&randomStatus, Text::Label_RandomStatus},
                                {&attribute, Text::ItemDetailUI120_D},
                                {&itemType, Text::ItemDetailUI5},
                                {&buildStatusRate, Text::ItemDetailUI119_D}}) {
    section->title->text(Say(title));
    if (auto* caption = section->all->object().GetBelow<Label>(Inactive::Include)) {
      caption->text(Say(Text::FilterName_All));
    }
  }
  _dropdownTemplate->object().active(false);
  _attributeCell->object().active(false);
  _itemTypeToggle->object().active(false);
}

void ItemFilterDialog::RegistEvent() {
  Clicked(_okButton, [this] {
    if (!taskBlockGroup.isBlocking()) Answer(filterInfo);
  });
  Clicked(_resetButton, [this] {
    if (!taskBlockGroup.isBlocking()) StartTask(ResetTask());
  });
  Clicked(backgroundButton(), [this] { OnBackKey(); });
}

bool ItemFilterDialog::OnBackKey() {
  if (!taskBlockGroup.isBlocking()) Answer(std::nullopt);
  return true;
}
void ItemFilterDialog::SelectFirstObject() { _okButton->button()->Select(); }
void ItemFilterDialog::SelectCancelObject() { _resetButton->button()->Select(); }

Task ItemFilterDialog::ResetTask() {
  auto busy = taskBlockGroup.Block("ResetTask");
  if (!co_await AskYesNo({.message = Say(Text::FilterResetUI2)})) co_return;
  filterInfo = {};
  Init();
}

// --- sections

void ItemFilterDialog::Init() {
  std::vector<std::string> tiers, rarities;
  for (int32_t i = 1; i <= gr().itemTierData.MaxTier(); ++i) tiers.push_back(gr().itemTierData.GetName(i));
  for (int32_t i = 1; i <= gr().itemRarityData.MaxRarity(); ++i) rarities.push_back(gr().itemRarityData.GetName(i));
  InitNumbers(tier, tierToggles, &ItemFilterInfo::tierBit, tiers);
  InitNumbers(rarity, rarityToggles, &ItemFilterInfo::rarityBit, rarities);
  InitRandomStatus();
  InitAttribute();
  InitItemType();
  InitBuildStatusRate();
  Changed();
}

void ItemFilterDialog::Changed() {
  tier.all->SetSilently(filterInfo.tierBit == 0);
  rarity.all->SetSilently(filterInfo.rarityBit == 0);
  randomStatus.all->SetSilently(!filterInfo.enableRandomStatusFilter());
  attribute.all->SetSilently(!filterInfo.enableAttributeFilter());
  itemType.all->SetSilently(!filterInfo.isItemKindFilter());
  buildStatusRate.all->SetSilently(!filterInfo.buildStatusRateRange);
  _resetButton->interactable(filterInfo.isEnableFilter());
}

void ItemFilterDialog::Start(Section& section, bool isShown, Function<void()> chooseNothing) {
  section.root->active(isShown);
  section.all->changed.Clear();
  section.all->changed.Add(this, [this, chooseNothing](bool isOn) {
    if (isOn) chooseNothing();
    Changed();  // it goes off only when something is chosen
  });
}

void ItemFilterDialog::InitNumbers(Section& section, std::vector<Ref<Toggle>>& toggles, int32_t ItemFilterInfo::*bits,
                                   const std::vector<std::string>& names) {
  Clear(toggles);
  Start(section, true, [this, &toggles, bits] {
    filterInfo.*bits = 0;
    for (auto& toggle : toggles) toggle->SetSilently(false);
  });
  for (size_t i = 0; i < names.size(); ++i) {
    int32_t bit = 1 << (i + 1);
    auto* toggle = toggles.emplace_back(Another(section.all)).get();
    if (auto* caption = toggle->object().GetBelow<Label>(Inactive::Include)) caption->text(names[i]);
    toggle->SetSilently(filterInfo.*bits & bit);
    toggle->changed.Add(this, [this, bits, bit](bool isOn) {
      filterInfo.*bits = isOn ? filterInfo.*bits | bit : filterInfo.*bits & ~bit;
      Changed();
    });
  }
}

void ItemFilterDialog::InitRandomStatus() {
  auto& offered = choices.randomStatuses;
  Clear(randomStatusDropdowns);
  Start(randomStatus, !offered.empty(), [this] {
    std::ranges::fill(filterInfo.randomStatusFilters, RandomStatusType_NONE);
    for (auto& dropdown : randomStatusDropdowns) dropdown->SetSilently(0);
  });
  std::vector<std::string> names{Say(Text::DGuildUI2)};
  for (RandomStatusType type : offered) names.push_back(RandomStatusUtil::GetStatusShortText(type));
  filterInfo.randomStatusFilters.resize(RANDOM_STATUS_FILTER_MAX);
  for (RandomStatusType& chosen : filterInfo.randomStatusFilters) {
    auto at = std::ranges::find(offered, chosen);
    if (at == offered.end()) chosen = RandomStatusType_NONE;
    if (offered.empty()) continue;
    auto* dropdown = randomStatusDropdowns.emplace_back(Another(_dropdownTemplate)).get();
    dropdown->options(names);
    dropdown->SetSilently(at == offered.end() ? 0 : static_cast<int>(at - offered.begin()) + 1);
    dropdown->changed.Add(this, [this, &chosen](int index) {
      chosen = index > 0 ? choices.randomStatuses[index - 1] : RandomStatusType_NONE;
      Changed();
    });
  }
}

void ItemFilterDialog::InitAttribute() {
  Clear(attributeCells);
  Start(attribute, !choices.attributes.empty(), [this] {
    std::ranges::fill(filterInfo.attributeGroupFilters, 0);
    ShowAttributes();
  });
  filterInfo.attributeGroupFilters.resize(ATTRIBUTE_FILTER_MAX);
  for (size_t i = 0; i < ATTRIBUTE_FILTER_MAX; ++i) {
    auto* cell = attributeCells.emplace_back(Another(_attributeCell)).get();
    cell->button()->clicked.Add(this, [this, i] { SelectAttribute(i); });
  }
  ShowAttributes();
}

void ItemFilterDialog::ShowAttributes() {
  for (size_t i = 0; i < attributeCells.size(); ++i) {
    int32_t group = filterInfo.attributeGroupFilters[i];
    std::string name = group ? gr().itemAttributeData.GetGroupName(group) : "";
    attributeCells[i]->SetText(name.empty() ? Say(Text::StreetStallBuySearchPageUI66) : name);
  }
}

void ItemFilterDialog::SelectAttribute(size_t index) {
  int32_t chosen = filterInfo.attributeGroupFilters[index];
  auto result = Bound<bool, const std::vector<int32_t>&>(this, [this, index](bool confirmed, auto& groups) {
    if (!confirmed) return;
    filterInfo.attributeGroupFilters[index] = groups.empty() ? 0 : groups[0];
    ShowAttributes();
    Changed();
  });
  auto* list = ToggleListDialog::CreateToggleListDialog(result, {.title = Say(Text::StreetStallBuySearchPageUI67)});
  list->SetSingleSelectMode(true);
  list->AddToggle(0, Text::StreetStallBuySearchPageUI66, chosen == 0);
  for (int32_t group : choices.attributes) {
    list->AddToggle(group, gr().itemAttributeData.GetGroupName(group), group == chosen);
  }
  list->SetScrollToTop();
}

void ItemFilterDialog::InitItemType() {
  Clear(itemTypeToggles);
  Start(itemType, !choices.itemKinds.empty(), [this] {
    for (auto& toggle : itemTypeToggles) toggle->SetIsOnWithoutNotify(false);
    filterInfo.itemKindFilters.clear();
  });
  auto isChosen = [this](const ItemKindData& kind) { return filterInfo.itemKindFilters.contains(kind.itemKindId()); };
  for (auto& [label, kinds] : choices.itemKinds) {
    auto* toggle = itemTypeToggles.emplace_back(Another(_itemTypeToggle)).get();
    toggle->Init(static_cast<int32_t>(itemTypeToggles.size()) - 1, label, std::ranges::all_of(kinds, isChosen));
    toggle->onValueChanged.Add(this, [this](bool, int32_t) { ChooseItemTypes(); });
  }
}

void ItemFilterDialog::ChooseItemTypes() {
  filterInfo.itemKindFilters.clear();
  bool all = std::ranges::all_of(itemTypeToggles, [](auto& toggle) { return toggle->isOn(); });
  for (size_t i = 0; i < itemTypeToggles.size() && !all; ++i) {
    if (!itemTypeToggles[i]->isOn()) continue;
    for (auto& kind : choices.itemKinds[i].second) filterInfo.itemKindFilters.insert(kind.itemKindId());
  }
  Changed();
}

void ItemFilterDialog::InitBuildStatusRate() {
  Start(buildStatusRate, choices.enableBuildStatsRate, [this] {
    filterInfo.buildStatusRateRange.reset();
    ShowRates();
  });
  _buildStatusRateMin->changed.Clear();
  _buildStatusRateMax->changed.Clear();
  auto change = [this](int) {
    std::pair range(_buildStatusRateMin->value() + 1, MaxRate - _buildStatusRateMax->value());
    filterInfo.buildStatusRateRange.reset();
    if (range != std::pair(1, MaxRate)) filterInfo.buildStatusRateRange = range;
    ShowRates();
    Changed();
  };
  _buildStatusRateMin->changed.Add(this, change);
  _buildStatusRateMax->changed.Add(this, change);
  ShowRates();
}

/// Neither end can pass the other.
void ItemFilterDialog::ShowRates() {
  auto [least, most] = filterInfo.buildStatusRateRange.value_or(std::pair(1, MaxRate));
  _buildStatusRateMin->options(Rates(1, most));
  _buildStatusRateMax->options(Rates(MaxRate, least));
  _buildStatusRateMin->SetSilently(least - 1);
  _buildStatusRateMax->SetSilently(MaxRate - most);
}
