#include "social/GuildEditContent.h"

#include "api/CommonUtil.h"
#include "api/Guilds.h"
#include "api/Results.h"
#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "core/Connecting.h"
#include "core/wordings/social.h"
#include "social/GuildDialogs.h"
#include "ui/framework/AnswerOf.h"
#include "ui/widgets/InformTextWindow.h"
#include "ui/widgets/Toast.h"

using Page = GuildEditContentController;

void GuildEditContentView::Widgets(Template& t) {
  t(emblelemTitleText, "emblelemTitleText"), t(emblemSelectButton, "emblemSelectButton");
  t(emblemImage, "emblemImage"), t(nameTitleText, "nameTitleText"), t(nameValueText, "nameValueText");
  t(nameInputButton, "nameInputButton"), t(settingTitleText, "settingTitleText");
  t(lvTitleText, "lvTitleText"), t(lvDropdown, "lvDropdown");
  t(joinTypeTitleText, "joinTypeTitleText"), t(joinTypeDropdown, "joinTypeDropdown");
  t(policyTitleText, "policyTitleText"), t(policyDropdown, "policyDropdown");
  t(messageTitleText, "messageTitleText"), t(messageInputField, "messageInputField"), t(saveButton, "saveButton");
}

Task Page::OnStarted() {
  auto& view = *contentView();
  const GuildInfo& info = guild().info;
  emblemNo = std::clamp(info.icon_id, 1, GuildUtil::GuildEmblemMaxNo);
  view.nameTitleText->text(Say(Text::DGuildUI1)), view.nameValueText->text(info.name);
  view.emblelemTitleText->text(Say(Text::DGuildUI3));
  view.settingTitleText->text(Say(Text::DGuildUI73));
  view.messageTitleText->text(Say(Text::DGuildUI72));
  view.lvTitleText->text(Say(Text::DGuildUI27));
  view.joinTypeTitleText->text(Say(Text::DGuildUI18));
  view.policyTitleText->text(Say(Text::DGuildUI19));
  view.saveButton->SetText(Text::DGuildUI54);
  GuildUtil::Fill(*view.lvDropdown, GuildUtil::GetEditRecruitLvList(), GuildUtil::LevelIndex(info.recruit_lv_min));
  GuildUtil::Fill(*view.joinTypeDropdown, GuildUtil::GetEditGuildAuthList(), info.auth_type - 1);
  GuildUtil::Fill(*view.policyDropdown, GuildUtil::GetEditGuildPolicyList(), info.policy - 1);
  ShowEmblem();

  int32_t longest = GuildUtil::GuildRecruitTextMaxCount();
  view.messageInputField->placeholder(Say(Text::DGuildUI88, longest));
  view.messageInputField->text(info.recruit_message);
  view.messageInputField->ended.Add(this, [=, this](const std::string& typed) {
    editedRecruitMessage = CommonUtil::StringLengthCheck(CommonUtilBase::ReplaceUserInputText(typed, false), longest);
    contentView()->messageInputField->text(*editedRecruitMessage);
  });
  view.nameInputButton->clicked.Add(this, [this] {
    if (!taskBlockGroup.isBlocking()) StartTask(NameChangeTask());
  });
  view.saveButton->button()->clicked.Add(this, [this] {
    if (!taskBlockGroup.isBlocking()) StartTask(SaveTask());
  });
  return {};
}

Task Page::SaveTask() {
  auto busy = taskBlockGroup.Block("SaveTask");
  auto& view = *contentView();
  auto level = static_cast<int16_t>(std::max(1, GuildUtil::ChosenLevel(*view.lvDropdown)));
  GuildInfoSetRequest request(emblemNo, level, static_cast<GuildAuthType>(view.joinTypeDropdown->value() + 1),
                              static_cast<GuildPolicy>(view.policyDropdown->value() + 1), std::nullopt,
                              editedRecruitMessage);
  auto isSaved = [&] {
    const GuildInfo& info = guild().info;
    return info.icon_id == request.icon_id && info.recruit_lv_min == request.recruit_lv_min &&
           info.auth_type == request.auth_type && info.policy == request.policy &&
           info.recruit_message == editedRecruitMessage.value_or(info.recruit_message);
  };
  ServerApiResult result;
  {
    Connecting overlay;
    result = co_await guild().Confirm(ResultOf(co_await Exchange<GuildInfoSetRespons>(request)), isSaved);
  }
  if (result == GAMEAPIRESULT_OK) co_return Toast(Text::DGuildUI74);
  co_await ShowOk({.title = Say(Text::DGuildMenuUI8), .message = Say(ReasonOf(result, Text::DGuildUI79))});
}

Task Page::NameChangeTask() {
  auto busy = taskBlockGroup.Block("SaveTask");
  {
    Connecting overlay;
    co_await GameSystem::inst->gemManager->Update();
  }
  auto typed = co_await AnswerOf<TextInputResult>([this](auto answer) {
    return GuildNameInputDialog::Create(answer, Say(Text::DGuildUI75),
                                        Say(Text::DGuildUI5, GuildUtil::GuildNameMaxCount()), guild().info.name);
  });
  if (!typed.result || typed.input == guild().info.name) co_return;
  if (auto problem = GuildUtil::NameProblem(typed.input)) co_return InformTextWindow::ShowText(*problem);
  co_await Rename(typed.input);
}

Task Page::Rename(std::string name) {
  ServerApiResult result;
  {
    Connecting overlay;
    result = co_await guild().Confirm(ResultOf(co_await CommonApi::SetGuildNameStart(name)),
                                      [&] { return guild().info.name == name; });
    GuildWindow::SetOwnGuild(guild().guildNo, guild().info.name);
    contentView()->nameValueText->text(guild().info.name);
    co_await GameSystem::inst->gemManager->Update();
  }
  InformTextWindow::ShowText(
      Say(result == GAMEAPIRESULT_OK ? Text::DGuildUI76 : GuildUtil::NameError(result, Text::DGuildUI78)));
}
