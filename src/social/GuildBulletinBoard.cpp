#include "social/GuildBulletinBoard.h"

#include "api/Guilds.h"
#include "api/Results.h"
#include "app/GameConstants.h"
#include "core/Connecting.h"
#include "core/wordings/social.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "resources/UISoundManager.h"
#include "ui/widgets/Toast.h"

using Page = GuildBulletinBoardContentController;

Task Page::OnStarted() {
  auto& view = *contentView();
  LogDispMaxCount =
      static_cast<size_t>(std::max(0, gr().constData.GetValue(GameConstants::GUILD_BULLET_BOARD_LOG_MAX_COUNT, 50)));
  int32_t longest = GuildUtil::GuildBulletBoardMsgMaxCount();
  view.remarkButton->SetText(Text::ChatWindowUI1);
  view.remarkButton->button()->clicked.Add(this, [this] {
    std::string text = contentView()->inputField->text();
    if (!text.empty() && !taskBlockGroup.isBlocking()) StartTask(RemarkTask(std::move(text)));
  });
  view.inputField->placeholder(Say(Text::DGuildUI55, longest));
  view.InitInput(longest);
  view.ResetBarList();
  Connecting overlay;
  co_await GetBulletinBoard();
}

void Page::OnUpdate() {
  if (nextGetTime < frameClock.realTime && !taskBlockGroup.isBlocking()) StartTask(GetBulletinBoard());
}

Task Page::GetBulletinBoard() {
  auto busy = taskBlockGroup.Block("GetBulletinBoard");
  nextGetTime = frameClock.realTime + RequestInterval;
  Posts fresh = messageElements.empty() ? co_await FetchAll() : co_await FetchNew();
  if (fresh.empty()) co_return;
  messageElements.insert(messageElements.begin(), fresh.begin(), fresh.end());
  messageElements.resize(std::min(messageElements.size(), LogDispMaxCount));
  fresh.resize(std::min(fresh.size(), LogDispMaxCount));
  auto& view = *contentView();
  view.KeepScroll();
  for (auto post = fresh.rbegin(); post != fresh.rend(); ++post) {
    view.CreateBar(*post);
    if (view.barList.size() > LogDispMaxCount) view.DeleteBar(0);
  }
}

TaskOf<Page::Posts> Page::FetchAll() {
  Posts all;
  int32_t count = std::min(static_cast<int32_t>(LogDispMaxCount), GetCountPerPacket);
  for (int32_t start = 0; all.size() < LogDispMaxCount; start += count) {
    auto answer = co_await CommonApi::GuildMessageListStart(start, count);
    if (!answer || answer->infoS.empty()) break;
    all.insert(all.end(), answer->infoS.begin(), answer->infoS.end());
    if (!answer->isNext) break;
  }
  co_return all;
}

TaskOf<Page::Posts> Page::FetchNew() {
  Posts fresh;
  int16_t last = messageElements[0].message_no;
  int32_t count = 10;
  for (int32_t start = 0; fresh.size() < LogDispMaxCount;) {
    auto answer = co_await CommonApi::GuildMessageListStart(start, count);
    if (!answer || answer->infoS.empty()) break;
    fresh.insert(fresh.end(), answer->infoS.begin(), answer->infoS.end());
    if (!answer->isNext || answer->infoS.back().message_no <= last) break;
    start += count;
    count = std::min(static_cast<int32_t>(LogDispMaxCount), GetCountPerPacket);
  }
  std::erase_if(fresh, [last](auto& post) { return post.message_no <= last; });
  co_return fresh;
}

Task Page::RemarkTask(std::string message) {
  auto busy = taskBlockGroup.Block("RemarkTask");
  InputField& input = *contentView()->inputField;
  input.text("");  // the next line may be written meanwhile
  Connecting overlay;
  auto result = ResultOf(co_await CommonApi::GuildMessagePostStart(message));
  nextGetTime = 0;
  if (result != GAMEAPIRESULT_OK) {
    bool isRefused = result != GAMEAPIRESULT_TIMEOUT;  // else it may stand there
    if (isRefused && input.text().empty()) input.text(message);
    co_return Toast(ReasonOf(result, Text::DGuildUI81));
  }
  UISoundManager::PlaySound(UISoundManager::SoundType::SendChat);
}
