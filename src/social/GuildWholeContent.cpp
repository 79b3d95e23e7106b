#include "social/GuildWholeContent.h"

#include "api/CommonUtil.h"
#include "api/Guilds.h"
#include "api/Results.h"
#include "core/Connecting.h"
#include "core/wordings/social.h"
#include "ui/framework/AskLoss.h"
#include "ui/widgets/Toast.h"

using Page = GuildWholeContentController;

void GuildWholeContentView::Widgets(Template& t) {
  t(emblemIcon, "emblemIcon"), t(nameText, "nameText");
  t(leaderTitleText, "leaderTitleText"), t(leaderValueText, "leaderValueText");
  t(memberTitleText, "memberTitleText"), t(memberValueText, "memberValueText");
  t(joinTypeTitleText, "joinTypeTitleText"), t(joinTypeValueText, "joinTypeValueText");
  t(styleTitleText, "styleTitleText"), t(styleValueText, "styleValueText");
  t(idTitleText, "idTitleText"), t(idValueText, "idValueText"), t(idCopyButton, "idCopyButton");
  t(boardInputField, "boardInputField"), t(breakUpButton, "breakUpButton");
}

Task Page::OnStarted() {
  auto& view = *contentView();
  view.leaderTitleText->text(Say(Text::DGuildUI16));
  view.memberTitleText->text(Say(Text::DGuildUI17));
  view.joinTypeTitleText->text(Say(Text::DGuildUI18));
  view.styleTitleText->text(Say(Text::DGuildUI19));
  view.idTitleText->text(Say(Text::DGuildUI20));
  view.breakUpButton->SetText(Text::DGuildUI22);
  view.idCopyButton->clicked.Add(this, [this] {
    Input::clipboard(std::to_string(guild().info.guild_no));
    Toast(Text::DGuildUI23);
  });
  view.boardInputField->ended.Add(this, [this](const std::string& typed) {
    if (guild().CanEditNotice() && !taskBlockGroup.isBlocking()) StartTask(SaveNotice(typed));
  });
  view.breakUpButton->button()->clicked.Add(this, [this] {
    if (!taskBlockGroup.isBlocking()) StartTask(BreakUp());
  });
  ShowInfo();
  return {};
}

void Page::ShowInfo() {
  auto& view = *contentView();
  const GuildInfo& info = guild().info;
  bool leads = guild().CanEditNotice();
  view.nameText->text(info.name);
  view.leaderValueText->text(guild().leaderInfo.name);
  view.memberValueText->text(fmt::format("{}/{}", guild().MemberCount(), GuildUtil::GuildMemberMax()));
  view.joinTypeValueText->text(GuildUtil::GetGuildAuthName(info.auth_type));
  view.styleValueText->text(GuildUtil::GetGuildPolicyName(info.policy));
  view.idValueText->text(CommonUtil::GetColoredAmountText(info.guild_no));
  view.boardInputField->placeholder(leads ? Say(Text::DGuildUI89, GuildUtil::GuildNoticeTextMaxCount()) : "");
  view.boardInputField->text(info.message);
  view.boardInputField->readOnly = !leads;
  view.breakUpButton->object().active(guild().CanBreakup());
  GuildUtil::ShowEmblem(view.emblemIcon, info.icon_id);
}

Task Page::SaveNotice(std::string message) {
  auto busy = taskBlockGroup.Block("OnEndEditBoard");
  message = CommonUtil::StringLengthCheck(CommonUtilBase::ReplaceUserInputText(message, true),
                                          GuildUtil::GuildNoticeTextMaxCount());
  if (message == guild().info.message) co_return;
  Connecting overlay;
  auto result = co_await guild().Confirm(ResultOf(co_await CommonApi::SetGuildMessageStart(message)),
                                         [&] { return guild().info.message == message; });
  // What was refused stays in the field, to be sent again.
  if (result != GAMEAPIRESULT_OK) co_return Toast(ReasonOf(result, Text::DGuildUI79));
  contentView()->boardInputField->text(guild().info.message);  // what the server has
}

Task Page::BreakUp() {
  auto busy = taskBlockGroup.Block("OnClickBreakUp");
  const std::string name = guild().info.name;
  if (!co_await AskLoss({.title = Say(Text::DGuildUI22),
                         .message = Say(Text::DGuildUI24, name, GuildUtil::GuildCreateCoolDownHour())})) {
    co_return;
  }
  ServerApiResult result{};
  {
    Connecting overlay;
    result = co_await guild().Confirm(ResultOf(co_await CommonApi::DeleteGuildStart()),
                                      [this] { return !guild().IsBelong(); });
  }
  if (result != GAMEAPIRESULT_OK) co_return Toast(ReasonOf(result, Text::DGuildUI26));
  Toast(Text::DGuildUI25, name);
  GuildWindow::SetOwnGuild(0, "");
  busy = {};
  GuildWindow::ReOpenGuildWindow(window());
}
