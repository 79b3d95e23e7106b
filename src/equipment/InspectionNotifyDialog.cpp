#include "equipment/InspectionNotifyDialog.h"

#include "api/Account.h"
#include "api/Equipment.h"
#include "core/Format.h"
#include "core/wordings/equipment.h"
#include "core/wordings/items.h"
#include "equipment/StatusComparisonViews.h"
#include "field/SceneManager.h"
#include "settings/UIConfig.h"
#include "ui/framework/UIUtil.h"

using ColorTag = UIUtil::ColorTag;

// --- what it compares

Task InspectionNotifyDialog::InspectionNotifyData::Set(ItemUtil::ItemParameter* parameter) {
  auto buff = co_await CommonApi::GetBuffAffectInfoStart();
  auto status = co_await CommonApi::GetCharaStatusStart();
  if (buff && status) parameter->SetTotalStatus(*buff, *status);
}

InspectionNotifyDialog* InspectionNotifyDialog::InspectionNotifyData::Notify() {
  bool isKnown = before.hp > 0 && after.hp > 0;  // else an answer was lost
  bool wanted = isKnown && SceneManager::inst && SceneManager::inst->uiConfig.powerChangeNotify &&
                before.inspection != after.inspection;
  auto* dialog = wanted ? Create({}, *this) : nullptr;
  before = after;
  return dialog;
}

Task InspectionNotifyDialog::InspectionNotifyData::ShowChange() {
  co_await Set_After();
  co_await Gone(Ref(Notify()));
}

// --- the dialog

void InspectionNotifyDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(_inspectionTitle, "_inspectionTitle"), t(_inspectionValue, "_inspectionValue");
  t(_inspectionDiff, "_inspectionDiff"), t.optional(_inspectionArrow, "_inspectionArrow");
  t(_statusTitle, "_statusTitle"), t(_statusGrid, "_statusGrid"), t(_statusTemplate, "_statusTemplate");
}

InspectionNotifyDialog* InspectionNotifyDialog::Create(Function<void(bool)> resultAction,
                                                       const InspectionNotifyData& data, DialogOptions options) {
  if (!options.bgType) options.bgType = BackgroundType::BlurButton;
  auto* dialog = UIUtil::CreatePanelUI<InspectionNotifyDialog>("UGUI/Dialog/InspectionNotifyDialog", options.layer);
  dialog->Fill(std::move(resultAction), options);
  dialog->SetStatusView(data);
  dialog->StartTask(dialog->CloseAutomatically());
  return dialog;
}

Task InspectionNotifyDialog::CloseAutomatically() {
  co_await Seconds(displaySeconds);
  OnBackKey();  // a click does nothing while something else lies above
}

void InspectionNotifyDialog::SetStatusView(const InspectionNotifyData& data) {
  auto colored = [](int sign, const std::string& text) {
    auto tag = sign == 0 ? ColorTag::normal : sign < 0 ? ColorTag::down : ColorTag::up2;
    return UIUtil::SetColorTag(tag, text);
  };
  int64_t change = data.after.inspection - data.before.inspection;
  int sign = change == 0 ? 0 : change < 0 ? -1 : 1;
  const char* signText = sign == 0 ? "±" : sign < 0 ? "-" : "+";
  _inspectionTitle->text(Say(Text::Common_CombatPowerLabel));
  _inspectionValue->text(Format("{0:N0}", data.after.inspection));
  _inspectionDiff->text(colored(sign, signText + Format("{0:N0}", std::abs(change))));
  if (_inspectionArrow) {
    constexpr Color yellow{1, 235 / 255.f, 4 / 255.f};
    _inspectionArrow->object().localScale({1, sign < 0 ? -1.f : 1.f, 1});
    _inspectionArrow->color(sign < 0 ? colors::red : yellow);
  }

  _statusTitle->text(Say(Text::CorrectionEffectUI170_D));
  _statusTemplate->object().active(false);
  // The power stands above, and the season's bonus doesn't change.
  for (auto& number : std::span(CharacterNumber::all).subspan(1, CharacterNumber::all.size() - 2)) {
    double before = number.of(data.before), after = number.of(data.after);
    int direction = number.Sign(after - before);
    if (diffOnly && direction == 0) continue;
    auto* line = _statusTemplate->object().Copy(_statusGrid)->Get<EquipTotalStatusElement>();
    line->object().active(true);
    line->nameText->text(Say(number.name));
    line->valueText->text(number.Text(before));
    line->diffValueText->text(colored(direction, number.Text(after)));
    line->diffValueText->object().active(direction != 0);
    if (line->arrowImage) line->arrowImage->object().active(direction != 0);
  }
  _statusTitle->object().active(_statusGrid->GetBelow<EquipTotalStatusElement>());
}
