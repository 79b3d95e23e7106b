/*
 * Shows one item in full: icon and name on top, base values below, and the rest in blocks that
 * tabs switch between. The public setters pack their work into a fill function and give it to
 * Show, which runs it at once when the view is inactive and otherwise between a fade out and a
 * fade in. Fill clears everything, writes each part and notes in `filled` which blocks have
 * content; SetTabs and OpenTab then decide from that what is seen. Rows are hidden and taken again
 * instead of being destroyed, so each list has to be hidden before it is filled.
 */
#include "items/screens/ItemDescriptionView.h"

#include "api/CommonUtil.h"
#include "app/GameConstants.h"
#include "core/wordings/improvement.h"
#include "core/wordings/items.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemGroups.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "engine/Parts.h"
#include "items/ItemCellDispData.h"
#include "items/ItemUtil.h"
#include "items/screens/ItemDescriptionCells.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/SelectBar.h"
#include "ui/widgets/dialogs/DetailDialogs.h"

using Tag = UIUtil::ColorTag;

namespace {

constexpr float fadeSec = 0.12f;

/// A line is seen when it has something to say.
void SetLine(const Ref<LabelTextPair>& line, TextKey label, const std::string& value, bool shown = true) {
  // The lines are bound as optional, so a layout may leave some out.
  if (!line) return;
  line->SetText(Say(label), value);
  line->object().active(shown && !value.empty());
}

template <class Row>
void HideRows(const std::vector<Ref<Row>>& rows) {
  for (auto& row : rows) row->object().active(false);
}
/// Rows are used again for the next item.
template <class Row>
Row* TakeRow(std::vector<Ref<Row>>& rows, const Function<Row*()>& create) {
  // An inactive row counts as free. A caller that forgets HideRows would therefore add new rows
  // below the old ones.
  auto free = std::ranges::find_if(rows, [](auto& row) { return !row->object().activeSelf(); });
  // The new row goes to the end, and insert returns its place, so both cases go on with a valid
  // iterator.
  if (free == rows.end()) free = rows.insert(rows.end(), create());
  (*free)->object().active(true);
  return *free;
}
template <class Row>
Row* TakeRow(std::vector<Ref<Row>>& rows, const char* path, const Ref<SceneObject>& parent) {
  return TakeRow<Row>(rows, [&] { return UIUtil::CreateUI<Row>(path, parent.get()); });
}

std::string Part(int32_t amount, int32_t all, bool warns) {
  return UIUtil::SetColorTag(warns ? Tag::caution : Tag::normal, std::to_string(amount)) + "/" + std::to_string(all);
}

}  // namespace

void ItemDescriptionView::Widgets(Template& t) {
  t.optional(_scrollRect, "_scrollRect");
  t.optional(_iconRoot, "_iconRoot"), t.optional(_itemIcon, "_itemIcon");
  t.optional(_typeIconName, "_typeIconName"), t.optional(_rarity, "_rarity");
  t.optional(_subKind, "_subKind"), t.optional(_inspection, "_inspection");
  t.optional(_baseStatusRoot, "_baseStatusRoot"), t.optional(_baseStatus, "_baseStatus");
  t.optional(_buildStatusRate, "_buildStatusRate"), t.optional(_durability, "_durability");
  t.optional(_durabilityGauge, "_durabilityGauge");
  t.optional(_maxStack, "_maxStack"), t.optional(_upgradeCount, "_upgradeCount");
  t.optional(_relotteryAmount, "_relotteryAmount"), t.optional(_relotteryRepair, "_relotteryRepair");
  t.optional(_haveAmount, "_haveAmount"), t.optional(_tabRoot, "_tabRoot");
  t.optional(blocks[Attributes], "_attributeRoot"), t.optional(blocks[SeasonEffect], "_seasonEffectRoot");
  // Binds the same node as the attribute block, so a click on the block itself opens the details.
  t.optional(_attributeButton, "_attributeRoot"), t.optional(_attributeHelp, "_attributeHelp");
  t.optional(blocks[RandomStatuses], "_randomStatusRoot"), t.optional(_subStatusRoot, "_subStatusRoot");
  t.optional(blocks[SetEffects], "_setEffectRoot"), t.optional(_setEffectTitle, "_setEffectTitle");
  t.optional(blocks[OtherDetails], "_otherDetailRoot"), t.optional(_otherDetailValue, "_otherDetailValue");
  t.optional(blocks[FlavorText], "_flavorTextRoot"), t.optional(_flavorText, "_flavorText");
  t.value(dispCharmDetail, "_dispCharmDetail");
}

void ItemDescriptionView::OnCreated() {
  // A missing scroll area is the sign that the layout hasn't been bound yet, and the default one
  // is built.
  if (!_scrollRect) BuildParts("UGUI/ItemList/ItemDescriptionView", *this);
  // This row serves as the pattern that SetEquipment copies, so it stays hidden itself.
  _baseStatus->object().active(false);
  for (auto name : {Text::ItemDetailUI121_D, Text::ItemDetailUI122_D, Text::ItemDetailUI123_D}) {
    // Taken before the push, so it equals the index of the new tab. The wordings above must
    // therefore keep the order of TabType.
    auto type = static_cast<TabType>(tabs.size());
    tabs.push_back(UIUtil::CreateUI<ButtonTextPair>("UGUI/Common/CommonTabButton", _tabRoot.get()));
    tabs.back()->SetText(name);
    tabs.back()->button()->clicked.Add(this, [this, type] { OpenTab(type); });
  }
  _attributeButton->clicked.Add(this, &ItemDescriptionView::OnClickAttributeDetail);
  Clear();
}

void ItemDescriptionView::Init(DispData flags) {
  dispData = flags;
  // There is no old item to fade out after this, so the next one only fades in.
  appears = true;
  Clear();
}

// --- from item to item

void ItemDescriptionView::SetData(const Bag& item, int32_t equipSetCount) {
  auto* element = item.itemElement();
  auto* box = item.relic_box_item_no > 0 ? item.relicBoxItemElement() : nullptr;
  // A box that holds a relic is shown as the element from relicBoxItemElement, with the relic's
  // value behind its name, and not as the item itself.
  if (box) return SetRelicData(*box, item.relicItemValue());
  if (!element) return SetNone();
  // The capture copies the item, so &item points into the closure and stays valid through the fade
  // even if the bag changes meanwhile.
  Show([=, this] { Fill(&item, *element, "", equipSetCount, item.itemCount); });
}

void ItemDescriptionView::SetData(const ItemElement& element, int32_t equipSetCount, int32_t haveAmount) {
  // The element is captured by reference, unlike the item above, so it must live until the fill
  // has run.
  Show([=, this, &element] { Fill(nullptr, element, "", equipSetCount, haveAmount); });
}

void ItemDescriptionView::SetRelicData(const ItemElement& element, int32_t relicScore) {
  std::string suffix = relicScore >= 1 ? Format(GameConstants::relicValueFormat, relicScore) : "";
  Show([=, this, &element] { Fill(nullptr, element, suffix, 0, 0); });
}

void ItemDescriptionView::SetNone() {
  // Drops an item that still waits for its turn, so that it can't take the place of the notice.
  waitingFill = {};
  Clear();
  _flavorText->text(Say(Text::ItemSelectUI2)), _flavorText->align(TextAlign::Center);
  asks = true;
  // Shown directly, since Clear has hidden the tabs and marked each block as not filled. Without a
  // choice, the view stays empty.
  blocks[FlavorText]->active(hasChoice);
}

void ItemDescriptionView::SetChoice(bool exists) {
  hasChoice = exists;
  // While an item is shown, the block belongs to its flavor text, so the new value is only
  // remembered for the next SetNone.
  if (asks) blocks[FlavorText]->active(exists);
}

void ItemDescriptionView::Show(Function<void()> fill) {
  if (!object().active()) return fill();
  // If a fill was already waiting, its transition is still running and will pick up the new one.
  // Going quickly from A to B to C thus starts one fade and fills in only C.
  if (!std::exchange(waitingFill, std::move(fill))) StartTask(Transition());
}

Task ItemDescriptionView::Transition() {
  SceneObject& content = _scrollRect->content->object();
  // On first appearance the fade out is skipped; the flag is used up here, so the next item gets
  // the full change.
  if (!std::exchange(appears, false)) {
    TweenAlpha::Begin(content, 1, 0, fadeSec);
    co_await Seconds(fadeSec);
  }
  // Read only after the wait, so it is the newest request. The member is emptied before the call,
  // which lets the next Show start a transition of its own.
  std::exchange(waitingFill, {})();
  TweenAlpha::Begin(content, 0, 1, fadeSec);
}

void ItemDescriptionView::OnDisabled() {
  // When the view comes back, it fades in without first fading out the old item.
  appears = true;
  CloseDialog();
  std::exchange(waitingFill, {})();
}

void ItemDescriptionView::Clear() {
  // From here on SetChoice leaves the flavor block alone; SetNone sets the flag again after its
  // own call to Clear.
  asks = false;
  CloseDialog();
  attributes.clear();
  // Must be reset, because the setters below mostly set a flag to true and would otherwise keep a
  // block of the previous item.
  filled.fill(false);
  _iconRoot->active(false);
  _baseStatusRoot->active(false);
  _tabRoot->active(false);
  for (auto& block : blocks) block->active(false);
  for (auto* line : {&_subKind, &_inspection, &_buildStatusRate, &_durability, &_maxStack, &_upgradeCount,
                     &_relotteryAmount, &_relotteryRepair, &_haveAmount}) {
    if (*line) (*line)->object().active(false);
  }
  // SetNone centers its notice in this same label, so the alignment has to be put back.
  _flavorText->align(TextAlign::Left);
  _scrollRect->ScrollToTop();
}

// --- one item

void ItemDescriptionView::Fill(const Bag* item, const ItemElement& element, const std::string& suffix,
                               int32_t equipSetCount, int32_t haveAmount) {
  // Comes first: the steps below only turn on what this item has and rely on the rest being
  // hidden.
  Clear();
  _iconRoot->active(true);
  _typeIconName->Set(element, suffix);
  ItemCellDispData icon = item ? ItemCellDispData(*item) : ItemCellDispData(&element);
  icon.invalidReasonText.reset();  // it would cover the picture
  _itemIcon->Set(icon, {}, dispData.iconDisplayFlags);
  _rarity->SetText(Say(Text::Common_Rarity) + ": " + gr().itemRarityData.GetName(element.rarity));
  if (_rarity->image) _rarity->image->color(gr().itemRarityData.GetEffectColor(element.rarity));

  element.isEquipment() ? SetEquipment(item, element) : SetOtherItem(element);
  bool held = dispData.dispHaveAmount && element.toInventoryType() == InventoryType::BAG;
  SetLine(_haveAmount, Text::CreateUI68, CommonUtil::GetColoredAmountText(haveAmount), held);

  auto owned =
      item ? item->itemAttributeData : gr().itemAttributeLotteryData.GetItemAttribute(element, element.isCharm());
  // A missing list is treated like an empty one.
  SetAttribute(element, owned.item_attribute_id_list.value_or(std::vector<int32_t>()));
  if (dispData.dispRandomStatus) item ? SetRandomStatus(*item, element) : SetRandomStatusPreview(element);
  if (dispData.dispSetEffect) SetSetEffect(element, equipSetCount);
  _otherDetailValue->text(dispData.dispOtherDetail ? OtherDetail(item, element) : "");
  filled[OtherDetails] = !_otherDetailValue->text().empty();
  _flavorText->text(element.jpDescription());
  filled[FlavorText] = dispData.dispFlavorText;
  // Has to be last, as it reads the flags that the steps above have set.
  SetTabs();
}

void ItemDescriptionView::SetEquipment(const Bag* item, const ItemElement& element) {
  int32_t power = item ? CommonUtil::CalcInspection(*item) : element.inspectionBaseVal;
  SetLine(_inspection, Text::Common_CombatPowerLabel, Format("{0:N0}", power), dispData.dispInspection);

  HideRows(baseStatusList);
  auto addStatus = [this](const std::string& label, const std::string& value) {
    TakeRow<LabelTextPair>(baseStatusList, [this] {
      // A new row is a copy of the hidden pattern; TakeRow activates it afterwards.
      return _baseStatus->object().Copy(_baseStatusRoot.get())->Get<LabelTextPair>();
    })->SetText(label, value);
    // Turned on with the first row, so an item without any base values shows no empty frame.
    _baseStatusRoot->active(true);
  };
  item ? AppendBaseEffect(addStatus, *item) : AppendBaseEffect(addStatus, element, 0);

  // A bare element has no rate, and 0 hides the line.
  int32_t rate = item ? item->build_status_rate : 0;
  SetLine(_buildStatusRate, Text::ItemDetailUI119_D, fmt::format("{}%", rate),
          dispData.dispBuildStatusRate && rate > 0);

  int32_t most = item ? item->durabilityData.max_durability : element.initialMaxDurability;
  // A bare element is shown as unused, so both numbers are its initial maximum.
  int32_t now = item ? item->durabilityData.durability : most;
  bool unlimited = element.isUnlimitedDurability;
  SetLine(_durability, Text::ItemDetailUI109_D,
          unlimited ? Say(Text::ItemDetailUI113_D) : fmt::format("{}/{}", now, most),
          dispData.dispDurability && !element.isCharm());
  if (_durabilityGauge) {
    // Unlimited fills the gauge, and a maximum of 0 empties it without dividing. Otherwise 30 of
    // 40 gives 0.75, and the clamp keeps odd data inside the frame.
    float part = unlimited ? 1 : most > 0 ? static_cast<float>(now) / static_cast<float>(most) : 0;
    UIExtension::SetAnchorMaxX(_durabilityGauge->rect(), Clamp01(part));
  }

  SetLine(_upgradeCount, Text::StreetStallBuySearchPageUI51,
          fmt::format("{}/{}", item ? item->upgrade_count : 0, element.upgMaxLv),
          dispData.dispUpgradeLv && element.isUpgradePossibleEquipType());
  // The lines for this were hidden by Clear and stay so for a bare element, which has no draws to
  // count.
  if (item) SetRelottery(item, element);
}

void ItemDescriptionView::SetOtherItem(const ItemElement& element) {
  auto [label, most] = MaxStackOf(element);
  if (_maxStack) {
    _maxStack->SetText(label, Format("{0:N0}", most));
    _maxStack->object().active(true);
  }
  SetLine(_subKind, Text::ItemDetailUI5, ItemUtil::KindName(element));
}

void ItemDescriptionView::SetRelottery(const Bag* item, const ItemElement& element) {
  auto& draws = item->relotteryData;
  // What is left is the limit minus the repairs already used: 3 with 1 used shows 2/3.
  int32_t limit = element.randomStatusRelotteryRecoverLimit, left = limit - draws.relottery_recover_count;
  bool drawn = draws.amount_limit >= 1, shown = dispData.dispRelottery && !element.isCharm();
  SetLine(_relotteryAmount, Text::DRandomStatusRelotteryUI5,
          drawn ? Part(draws.left_amount, draws.amount_limit, draws.left_amount < 1) : "-/-", shown);
  // Caution marks repairs that have run out, as in 0/3. A limit of 0 shows 0/0 in the normal
  // color, since there was nothing to use up.
  SetLine(_relotteryRepair, Text::DRandomStatusRelotteryUI29, drawn ? Part(left, limit, left < 1 && limit != 0) : "-/-",
          shown);
}

// --- the blocks behind the tabs

void ItemDescriptionView::SetAttribute(const ItemElement& element, std::vector<int32_t> ids) {
  constexpr const char* cell = "UGUI/ItemList/ItemAttributeCell";
  attributes = std::move(ids);
  // An element with an attribute table keeps the block even if no attribute is there; the block
  // then holds a single line for none.
  filled[Attributes] = dispData.dispAttribute && (element.attributeTableId != 0 || !attributes.empty());
  if (filled[Attributes]) {
    HideRows(attributeList);
    for (int32_t id : attributes) TakeRow(attributeList, cell, blocks[Attributes])->SetData(id);
    if (attributes.empty()) TakeRow(attributeList, cell, blocks[Attributes])->SetNone();
    // A charm with exactly one attribute gets its description right in the block; with more than
    // one, the dialog has to explain them.
    bool explained = dispCharmDetail && element.isCharm() && attributes.size() == 1;
    if (explained && !attributeDetail) {
      attributeDetail =
          UIUtil::CreateUI<ItemAttributeDetail>("UGUI/ItemList/ItemAttributeDetailText", blocks[Attributes].get());
    }
    // The detail text is kept from item to item, so it must also be turned off when this item
    // doesn't use it.
    if (attributeDetail) attributeDetail->object().active(explained);
    if (explained) {
      attributeDetail->SetData(attributes[0]);
      // Attribute rows may have been created after the detail text, so its place among them is set
      // anew.
      attributeDetail->object().ToFront();
    }
    // The hint belongs to the click on the block, and OnClickAttributeDetail does nothing in just
    // these cases.
    _attributeHelp->active(!attributes.empty() && !explained);
  }
  filled[SeasonEffect] = dispData.dispAttribute && ItemUtil::IsInSeason(element);
  if (filled[SeasonEffect]) {
    if (!seasonEffectCell) seasonEffectCell = UIUtil::CreateUI<ItemAttributeCell>(cell, blocks[SeasonEffect].get());
    seasonEffectCell->SetSeasonEffect(element.seasonEffect);
  }
}

void ItemDescriptionView::SetRandomStatus(const Bag& item, const ItemElement& element) {
  HideRows(randomSubStatusList);
  int32_t subStatuses = 0;
  for (auto& status : item.additional_status_array) {
    TakeRow(randomSubStatusList, "UGUI/ItemList/RandomStatus", _subStatusRoot)
        ->SetData(item.upgrade_count, element.upgTableId, subStatuses, status, false);
    // Counted after the row is filled, so each status gets the number of non-main ones before it.
    // For main, sub, main, sub the indexes are 0, 0, 1, 1.
    if (status.group_type != RandomStatusGroupType_Main) ++subStatuses;
    filled[RandomStatuses] = true;
  }
}

void ItemDescriptionView::SetRandomStatusPreview(const ItemElement& element) {
  HideRows(randomSubStatusList);
  if (element.randomStatusId == 0) return;
  for (auto* status : gr().itemRandomStatusData.Find(element.randomStatusId)) {
    // Other groups are passed over, so the preview lists only possible main statuses.
    if (status->group != RandomStatusGroupType_Main) continue;
    TakeRow(randomSubStatusList, "UGUI/ItemList/RandomStatus", _subStatusRoot)->SetData(*status);
    filled[RandomStatuses] = true;
  }
}

void ItemDescriptionView::SetSetEffect(const ItemElement& element, int32_t equipSetCount) {
  HideRows(setEffectList);
  if (element.itemSetId <= 0) return;
  auto& bonuses = gr().itemEquipSetData.FindAll(element.itemSetId);
  bool reached = false;
  for (auto* bonus : bonuses) {
    bool active = equipSetCount >= bonus->requireCount;
    // One bonus that is reached is enough for the title. With 3 pieces and bonuses at 2 and 4, the
    // first row is active, the second is not, and the title is highlighted.
    reached |= active;
    TakeRow(setEffectList, "UGUI/ItemList/RandomStatus", blocks[SetEffects])->SetData(*bonus, active);
  }
  filled[SetEffects] = !bonuses.empty();
  // The title is taken from the first bonus, so there must be one.
  if (bonuses.empty()) return;
  _setEffectTitle->text(bonuses[0]->setName + " " + Say(Text::ItemDetailUI110_D));
  _setEffectTitle->color(reached ? look::good : UIUtil::DefaultAvailableColor);
}

void ItemDescriptionView::SetTabs() {
  // The third tab counts as filled at all times, which guarantees that the search below finds
  // something to open.
  bool has[] = {filled[Attributes] || filled[SeasonEffect], filled[RandomStatuses], true};
  // If only the third tab has content there is nothing to choose, and the bar stays hidden while
  // its blocks are shown.
  _tabRoot->active(has[0] || has[1]);
  for (size_t i = 0; i < tabs.size(); ++i) tabs[i]->object().active(has[i]);
  // The preferred tab is tried first and then the others in order. If it is RandomStatus and the
  // item has none, Attribute opens, or else Other.
  TabType order[] = {priorityTab, TabType::Attribute, TabType::RandomStatus, TabType::Other};
  OpenTab(*std::ranges::find_if(order, [&](TabType type) { return has[static_cast<size_t>(type)]; }));
}

void ItemDescriptionView::OpenTab(TabType type) {
  // Entry i belongs to block i, so a new block needs its entry at the same position.
  constexpr TabType tabOf[BlockCount] = {TabType::Attribute, TabType::Attribute, TabType::RandomStatus,
                                         TabType::Other,     TabType::Other,     TabType::Other};
  for (size_t i = 0; i < BlockCount; ++i) blocks[i]->active(filled[i] && tabOf[i] == type);
  for (size_t i = 0; i < tabs.size(); ++i) SelectBar::Select(tabs[i].get(), static_cast<TabType>(i) == type);
}

void ItemDescriptionView::OnClickAttributeDetail() {
  bool explained = attributeDetail && attributeDetail->object().activeSelf();
  // One dialog at a time, and none when there is nothing to explain or the description already
  // stands in the block.
  if (dialog || attributes.empty() || explained) return;
  dialog = OkDialogWithList::CreateWithAttributeDesc({}, {.title = Say(Text::ItemDetailUI134_D)}, attributes);
}

void ItemDescriptionView::CloseDialog() {
  // Called from Clear and when the view is disabled, so a dialog about the old item doesn't
  // outlast it.
  if (dialog) Destroy(&dialog->object());
}
