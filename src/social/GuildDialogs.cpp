#include "social/GuildDialogs.h"

#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "core/Format.h"
#include "core/Wordings.h"
#include "core/wordings/social.h"
#include "social/CharacterDetailBar.h"
#include "social/GuildData.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/SelectBar.h"

using Background = DialogBase::BackgroundType;

namespace {

std::string LevelText(int32_t level) {
  return level < 1 ? "" : fmt::format("{}: {}", GameConstants::playerLvPrefix(), level);
}

}  // namespace

// --- a guild and its members

void GuildDetailDialog::Widgets(Template& t) {
  YesNoDialog::Widgets(t);
  t(cell, "cell"), t(memberScrollRect, "memberScrollRect");
}

GuildDetailDialog* GuildDetailDialog::Create(Function<void()> resultAction, std::string title, std::string message,
                                             const GuildInfoGetRespons& respons) {
  auto* dialog =
      Create([resultAction](bool) { resultAction(); }, std::move(title), std::move(message), "", true, respons);
  dialog->_yesButton->object().active(false);
  return dialog;
}
GuildDetailDialog* GuildDetailDialog::Create(Function<void(bool)> resultAction, std::string title, std::string message,
                                             std::string yesText, bool activeYes, const GuildInfoGetRespons& respons) {
  auto* dialog = UIUtil::CreatePanelUI<GuildDetailDialog>("UGUI/Guild/GuildDetailDialog", CanvasManager::Layer::Dialog);
  dialog->report = resultAction;
  dialog->activeYesButton = activeYes;
  dialog->Fill(std::move(resultAction), {.title = std::move(title),
                                         .message = std::move(message),
                                         .yesText = std::move(yesText),
                                         .noText = Say(Text::CloseUI1),
                                         .bgType = Background::TintButton});
  dialog->_yesButton->button()->look(activeYes ? "btn-go" : "btn-off");
  dialog->SetInfo(respons);
  return dialog;
}

void GuildDetailDialog::RegistEvent() {
  YesNoDialog::RegistEvent();
  if (activeYesButton) return;
  _yesButton->button()->clicked.Clear();
  Clicked(_yesButton, [this] { report(true); });
}

void GuildDetailDialog::SetInfo(const GuildInfoGetRespons& respons) {
  cell->UpdateGuildInfo(respons);
  if (!respons.info.enable) return;
  auto members = respons.member_infoS;
  std::ranges::sort(members, [](const GuildMemberInfo& a, const GuildMemberInfo& b) {
    return a.sub_leader_flg != b.sub_leader_flg ? a.sub_leader_flg > b.sub_leader_flg : a.name < b.name;
  });
  for (const GuildMemberInfo& member : members) {
    CharacterDetailBarBase::Create(&memberScrollRect->content->object())->SetMember(member);
  }
}

// --- what becomes of a member

void GuildAppointDetailDialog::Widgets(Template& t) {
  MessageDialogBase_Rich::Widgets(t);
  t(rankIcon, "rankIcon"), t(nameText, "nameText"), t(lvText, "lvText"), t.list(options, "options");
  t(_yesButton, "_yesButton"), t(_noButton, "_noButton", Cancel);
}

GuildAppointDetailDialog* GuildAppointDetailDialog::Create(Function<void(Result)> resultAction,
                                                           const GuildMemberInfo& info) {
  auto* dialog = UIUtil::CreatePanelUI<GuildAppointDetailDialog>("UGUI/Guild/GuildAppointDetailDialog",
                                                                 CanvasManager::Layer::Dialog);
  dialog->resultAction = std::move(resultAction);
  dialog->SetTitle(Say(Text::DGuildMenuUI9));
  dialog->SetMessage(Say(Text::DGuildUI56, info.name));
  dialog->SetBackgroundType(Background::TintButton);
  dialog->_yesButton->SetText(Text::EnterUI1);
  dialog->_yesButton->interactable(false);
  dialog->_noButton->SetText(Text::CancelUI1);
  SpritePackManager::instance()->SetRankIcon(dialog->rankIcon, info.rank);
  dialog->nameText->text(info.name);
  dialog->lvText->text(LevelText(info.lv));
  TextKey captions[] = {Text::DGuildUI57, info.sub_leader_flg == 1 ? Text::DGuildUI59 : Text::DGuildUI58,
                        Text::DGuildUI60};
  for (size_t i = 0; i < std::size(captions); ++i) {
    dialog->options[i]->object().GetBelow<Label>()->text(Say(captions[i]));
  }
  return dialog;
}

void GuildAppointDetailDialog::RegistEvent() {
  for (size_t i = 0; i < options.size(); ++i) options[i]->changed.Add(this, [=, this](bool on) { Choose(i, on); });
  Clicked(_yesButton, [this] { Answer(Chosen()); });
  Clicked(_noButton, [this] { OnBackKey(); });
  Clicked(backgroundButton(), [this] { OnBackKey(); });
}
bool GuildAppointDetailDialog::OnBackKey() {
  Answer(Result::Cancel);
  return true;
}

void GuildAppointDetailDialog::Choose(size_t option, bool on) {
  for (size_t i = 0; i < options.size(); ++i) {
    if (i != option) options[i]->SetSilently(false);
    UIExtension::CanvasGroup(options[i]->object()).alpha(on && i != option ? 0.5f : 1);
  }
  _yesButton->interactable(on);
  SelectBar::Select(_yesButton->button(), !(on && option == 2));
}
GuildAppointResult GuildAppointDetailDialog::Chosen() const {
  auto on = std::ranges::find(options, true, [](auto& option) { return option->isOn(); });
  return on == options.end() ? Result::Cancel : static_cast<Result>(on - options.begin() + 1);
}

// --- the search

void GuildSearchDetailDialog::Widgets(Template& t) {
  MessageDialogBase_Rich::Widgets(t);
  t(lvLabel, "lvLabel"), t(joinTypeLabel, "joinTypeLabel"), t(policyLabel, "policyLabel");
  t(lvDropdown, "lvDropdown"), t(joinTypeDropdown, "joinTypeDropdown"), t(policyDropdown, "policyDropdown");
  t(_yesButton, "_yesButton"), t(_noButton, "_noButton", Cancel);
}

GuildSearchDetailDialog* GuildSearchDetailDialog::Create(
    Function<void(bool, int32_t, GuildAuthType, GuildPolicy)> resultAction, int32_t currentLv,
    GuildAuthType currentAuthType, GuildPolicy currentPolicy) {
  auto* dialog = UIUtil::CreatePanelUI<GuildSearchDetailDialog>("UGUI/Guild/GuildSearchDetailDialog",
                                                                CanvasManager::Layer::Dialog);
  dialog->resultAction = std::move(resultAction);
  dialog->SetTitle(Say(Text::DGuildUI28));
  dialog->SetBackgroundType(Background::TintButton);
  dialog->_yesButton->SetText(Text::PartyMenuUI8);
  dialog->_noButton->SetText(Text::CancelUI1);
  dialog->lvLabel->text(Say(Text::DGuildUI27));
  dialog->joinTypeLabel->text(Say(Text::DGuildUI18));
  dialog->policyLabel->text(Say(Text::DGuildUI19));
  GuildUtil::Fill(*dialog->lvDropdown, GuildUtil::GetEditRecruitLvList(), GuildUtil::LevelIndex(currentLv));
  GuildUtil::Fill(*dialog->joinTypeDropdown, GuildUtil::GetSearchGuildAuthList(), currentAuthType);
  GuildUtil::Fill(*dialog->policyDropdown, GuildUtil::GetSearchGuildPolicyList(), currentPolicy);
  return dialog;
}

void GuildSearchDetailDialog::RegistEvent() {
  Clicked(_yesButton, [this] { Report(true); });
  Clicked(_noButton, [this] { Report(false); });
  Clicked(backgroundButton(), [this] { Report(false); });
}
bool GuildSearchDetailDialog::OnBackKey() {
  Report(false);
  return true;
}
void GuildSearchDetailDialog::Report(bool yes) {
  Answer(yes, GuildUtil::ChosenLevel(*lvDropdown), static_cast<GuildAuthType>(joinTypeDropdown->value()),
         static_cast<GuildPolicy>(policyDropdown->value()));
}

// --- a new name

void GuildNameInputDialog::Widgets(Template& t) {
  TextInputDialog::Widgets(t);
  t(_gemText, "_gemText");
}

GuildNameInputDialog* GuildNameInputDialog::Create(Function<void(TextInputResult)> resultAction, std::string title,
                                                   std::string placeholderText, std::string preInputText) {
  auto* dialog =
      UIUtil::CreatePanelUI<GuildNameInputDialog>("UGUI/Guild/GuildNameInputDialog", CanvasManager::Layer::Dialog);
  TextInputOptions options;
  options.title = std::move(title), options.yesText = Say(Text::Label_Change);
  options.placeholderText = std::move(placeholderText), options.preInputText = std::move(preInputText);
  dialog->Fill(std::move(resultAction), options);
  dialog->SetBackgroundType(Background::TintButton);
  InputField& input = *dialog->inputField();
  input.characterLimit(GuildUtil::GuildNameMaxCount());
  input.ended.Add(dialog, [dialog](const std::string& typed) {
    dialog->inputField()->text(GuildUtil::RegulationCheckForGuildName(typed));
  });
  dialog->_gemText->text(Format("{0:#,0}", GuildUtil::GemOfGuildNameChange()));
  dialog->_okButton->interactable(GameSystem::inst->gemManager->data.gem >= GuildUtil::GemOfGuildNameChange());
  return dialog;
}
