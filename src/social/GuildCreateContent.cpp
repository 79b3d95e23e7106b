#include "social/GuildCreateContent.h"

#include "api/Guilds.h"
#include "api/Results.h"
#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "core/Connecting.h"
#include "core/Format.h"
#include "core/wordings/social.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "field/SceneManager.h"
#include "ui/framework/Dialogs.h"
#include "ui/widgets/InformTextWindow.h"

using Page = GuildCreateContentController;

void GuildCreateContentView::Widgets(Template& t) {
  t(emblemTitleText, "emblemTitleText"), t(nameTitleText, "nameTitleText"), t(cautionText, "cautionText");
  t(emblemSelectButton, "emblemSelectButton"), t(emblemImage, "emblemImage");
  t(nameInputField, "nameInputField"), t(createButton, "createButton");
}

Task Page::OnStarted() {
  auto busy = taskBlockGroup.Block("StartContent");
  auto& view = *contentView();
  view.emblemTitleText->text(Say(Text::DGuildUI3));
  view.nameTitleText->text(Say(Text::DGuildUI1));
  view.cautionText->text(Say(Text::DGuildUI4));
  view.createButton->SetText(Text::DGuildUI6);
  view.createButton->gemText()->text(Format("{0:#,0}", GuildUtil::GemOfGuildCreate()));
  view.nameInputField->placeholder(Say(Text::DGuildUI5, GuildUtil::GuildNameMaxCount()));
  view.nameInputField->characterLimit(GuildUtil::GuildNameMaxCount());
  view.nameInputField->ended.Add(this, [this](const std::string& typed) {
    contentView()->nameInputField->text(GuildUtil::RegulationCheckForGuildName(typed));
  });
  emblemNo = GuildUtil::DefaultEmblemNo();
  ShowEmblem();
  view.createButton->button()->clicked.Add(this, [this] {
    if (!taskBlockGroup.isBlocking()) StartTask(CreateTask());
  });
  Connecting overlay;
  co_await GameSystem::inst->gemManager->Update();
  UpdateCreateButtonActive();
}

std::chrono::seconds Page::WaitLeft() {
  return guild().lastBreakupDateTime + std::chrono::minutes(GuildUtil::GuildCreateCoolDownMin()) -
         SceneManager::serverTimeManager->EmulationTime();
}
void Page::UpdateCreateButtonActive() {
  bool able = GameSystem::inst->gemManager->data.gem >= GuildUtil::GemOfGuildCreate() && WaitLeft().count() < 0;
  contentView()->createButton->button()->look(able ? "btn-go" : "btn-off");
}

std::optional<std::string> Page::Obstacle(const std::string& name) {
  PlayerController* player = PlayerController::inst;
  int32_t level = player ? player->playerStatus.level : 0, needed = GuildUtil::LevelOfGuildCreate();
  if (level < needed) return Say(Text::DGuildUI90, needed);
  if (GameSystem::inst->gemManager->data.gem < GuildUtil::GemOfGuildCreate()) return Say(Text::GXShopItemBuyUI7);
  if (auto left = WaitLeft(); left.count() >= 0) {
    return Say(Text::DGuildUI84, std::chrono::ceil<std::chrono::hours>(left).count());
  }
  return GuildUtil::NameProblem(name);
}

Task Page::CreateTask() {
  auto busy = taskBlockGroup.Block("CreateTask");
  const std::string name = GuildUtil::RegulationCheckForGuildName(contentView()->nameInputField->text());
  if (auto obstacle = Obstacle(name)) co_return InformTextWindow::ShowText(*obstacle);
  ServerApiResult result;
  {
    Connecting overlay;
    result = co_await guild().Confirm(ResultOf(co_await CommonApi::MakeGuildStart(name, emblemNo)),
                                      [this] { return guild().IsBelong(); });
    co_await GameSystem::inst->gemManager->Update();
  }
  std::string message =
      result == GAMEAPIRESULT_OK ? Say(Text::DGuildUI8, name) : Say(GuildUtil::NameError(result, Text::DGuildUI14));
  co_await ShowOk({.title = Say(Text::DGuildMenuUI1), .message = std::move(message)});
  if (result != GAMEAPIRESULT_OK) co_return;
  GuildWindow::SetOwnGuild(guild().guildNo, name);
  busy = {};
  GuildWindow::ReOpenGuildWindow(window());
}
