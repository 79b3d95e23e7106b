#include "ui/widgets/dialogs/ApplyResponseDialog.h"

#include "app/GameConstants.h"
#include "core/Wordings.h"
#include "core/wordings/widgets.h"
#include "data/tables/ArenaData.h"
#include "data/tables/GlobalResources.h"
#include "social/CharacterDetailBar.h"
#include "ui/framework/AnswerOf.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/SelectBar.h"

void ApplyResponseDialog::Widgets(Template& t) {
  MessageDialogBase_Rich::Widgets(t);
  t(characterDetailBar, "characterDetailBar");
  t(yes, "yes"), t(no, "no", Cancel);
}

ApplyResponseDialog* ApplyResponseDialog::Create(Function<void(Result)> resultAction, ApplyResponseOptions options) {
  auto* dialog = UIUtil::CreatePanelUI<ApplyResponseDialog>("UGUI/ApplyCheck/ApplyResponseDialog", options.layer);
  dialog->SetTitle(options.title);
  dialog->SetMessage(options.message);
  dialog->yes->SetText(Text::YesNoUI1);
  dialog->no->SetText(Text::YesNoUI2);
  dialog->resultAction = std::move(resultAction);
  dialog->SetBackgroundType(options.bgType.value_or(BackgroundType::Blur));
  CharacterDetailBarBase& bar = *dialog->characterDetailBar;
  bar.nameText->text(options.name);
  bar.SetRankIcon(options.rank);
  bar.rankText->text(options.lv >= 1 ? fmt::format("{}: {}", GameConstants::playerLvPrefix(), options.lv)
                     : options.rank >= 1
                         ? fmt::format("{}: {}", Say(Text::Common_Rank), gr().arenaRankData.GetRankName(options.rank))
                         : "");
  bar.loginText->text("");
  UIUtil::Interactable(&bar.object(), false);
  if (!options.negativeAction) SelectBar::Select(dialog->yes);
  return dialog;
}

TaskOf<YesNoCancelResult> ApplyResponseDialog::Ask(ApplyResponseOptions options) {
  co_return co_await AnswerOf([&](auto answer) { return Create(answer, std::move(options)); }, Result::Cancel);
}

void ApplyResponseDialog::RegistEvent() {
  Clicked(yes, [this] { Answer(Result::Yes); });
  Clicked(no, [this] { Answer(Result::No); });
}
bool ApplyResponseDialog::OnBackKey() {
  Answer(Result::No);
  return true;
}
