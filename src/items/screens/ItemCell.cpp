#include "items/screens/ItemCell.h"

#include "api/CommonUtil.h"
#include "app/GameConstants.h"
#include "core/wordings/items.h"
#include "engine/Parts.h"
#include "items/screens/ItemDescriptionView.h"
#include "items/screens/ItemParameterDiffView.h"

namespace {

std::string PriceText(int64_t amount, const std::string& unit) {
  return CommonUtil::GetColoredAmountText(amount) + " " + unit;
}

std::string AmountText(const ItemCellDispData& data, ItemDetailsIcon::InfoType type) {
  using Type = ItemDetailsIcon::InfoType;
  if (!data.overrideAmountText.empty()) return data.overrideAmountText;
  auto& gold = GameConstants::goldPrefix();
  switch (type) {
    case Type::buy:
      return PriceText(data.buyAmount, gold);
    case Type::sell:
      return PriceText(data.sellAmount, gold);
    case Type::upgrade:
      return PriceText(data.upgradeAmount, GameConstants::upgradePointPrefix);
    case Type::exp:
      return PriceText(data.upgradeAmount, GameConstants::expPrefix());
    case Type::Repair:
      return Say(Text::DDurabilityUI8) + ": " + PriceText(data.upgradeAmount, gold);
    case Type::Recover:
      return Say(Text::DDurabilityUI9) + ": " + PriceText(data.upgradeAmount, gold);
    case Type::Relottery:
      return ItemDescriptionView::GetRelotteryText(static_cast<int32_t>(data.upgradeAmount),
                                                   static_cast<int32_t>(data.upgradeMax));
    default:
      return {};
  }
}

}  // namespace

// --- what both cells have

void ItemCellBase::Widgets(Template& t) {
  t.own(_button, "_button");
  t.optional(_activeBG, "_activeBG");
  t.optional(_icon, "_icon");
  t.optional(_titleText, "_titleText");
  t.optional(_amountText, "_amountText");
  t.optional(_attachmentIconArea, "_attachmentIconArea");
}

void ItemCellBase::OnCreated() {
  if (!_icon) BuildParts(resource(), *this);
}

Label* ItemCellBase::StackText() const { return _icon->amountText ? _icon->amountText->text.get() : nullptr; }

void ItemCellBase::ResetAttachmentIconList() {
  if (!_attachmentIconArea) return;
  for (SceneObject* icon : std::vector(_attachmentIconArea->children())) Destroy(icon);
}

void ItemCellBase::Show(ItemCellDispData data, InfoType textInfoType, InfoType iconInfoType,
                        Function<void()> buttonAction, IconDisplayFlags dispFlags) {
  _data = std::move(data);
  if (_data.iconPath.empty()) _data.iconPath = "collect";
  _titleText->text(_data.name);
  if (_amountText) _amountText->text(AmountText(_data, textInfoType));
  _icon->Set(_data, {}, dispFlags, iconInfoType);
  if (_activeBG) {
    _activeBG->object().active(_data.isSelect);
    if (_icon->selectBG) _icon->selectBG->object().active(false);  // one frame is enough
  }
  if (buttonAction) {
    _button->clicked.Clear();
    _button->clicked.Add(this, std::move(buttonAction));
  }
}

// --- ItemCell

void ItemCell::Widgets(Template& t) {
  ItemCellBase::Widgets(t);
  t.optional(_valueText, "_valueTexts");
}

void ItemCell::SetInfo(const ItemCellDispData& shown, InfoType textInfoType, InfoType iconInfoType, Action action,
                       IconDisplayFlags dispFlags) {
  auto clicked = action ? Function<void()>([this, action] { action(this); }) : Function<void()>();
  Show(shown, textInfoType, iconInfoType, std::move(clicked), dispFlags);
  if (_valueText) _valueText->text(fmt::format("{}", fmt::join(data().values, " ")));
}

// --- ItemDiffCell

void ItemDiffCell::Widgets(Template& t) {
  ItemCellBase::Widgets(t);
  t.optional(_diffValueTextArea, "_diffValueTextArea");
  t.optional(_diffValueTextPrefab, "_diffValueTextPrefab");
}

void ItemDiffCell::SetInfo(const ItemCellDispData& shown, InfoType infoType, Action action,
                           IconDisplayFlags dispFlags) {
  auto clicked = action ? Function<void()>([this, action] { action(this); }) : Function<void()>();
  Show(shown, infoType, InfoType::normal, std::move(clicked), dispFlags);
  _diffValueTextPrefab->object().active(false);
  for (auto& row : diffValueTexts) Destroy(&row->object());
  diffValueTexts.clear();
  for (auto& diff : data().diffs) {
    auto* row = _diffValueTextPrefab->object().Copy(_diffValueTextArea.get())->Get<ItemParameterDiffView>();
    row->SetValue(diff);
    row->object().active(true);
    diffValueTexts.push_back(row);
  }
}

// --- ItemParameterDiffView

void ItemParameterDiffView::Widgets(Template& t) {
  t(_parameterNameText, "_parameterNameText");
  t(_beforeValueText, "_beforeValueText");
  t(_arrowObject, "_arrowObject");
  t(_afterValueText, "_afterValueText");
}

void ItemParameterDiffView::SetValue(const DiffParameter& diff) {
  bool changes = diff.diffType != DiffParameter::DiffType::Equal;
  _parameterNameText->text(diff.parameterName);
  _beforeValueText->text(diff.beforeValue);
  _afterValueText->text(diff.afterValue);
  _afterValueText->object().active(changes);
  _arrowObject->active(changes);
}
