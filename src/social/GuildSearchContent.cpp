#include "social/GuildSearchContent.h"

#include "api/Guilds.h"
#include "api/OwnCharacter.h"
#include "api/Results.h"
#include "core/Connecting.h"
#include "core/wordings/items.h"
#include "core/wordings/social.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "social/GuildDialogs.h"
#include "ui/widgets/Toast.h"

using Page = GuildSearchContentViewController;

namespace {

Task Report(std::string message) {
  co_await ShowOk({.title = Say(Text::DGuildMenuUI2), .message = std::move(message)});
}

}  // namespace

void GuildSearchContentView::Widgets(Template& t) {
  t(noneText, "noneText"), t(smartScrollRect, "smartScrollRect");
  t(searchKeywordLabel, "searchKeywordLabel"), t(searchKeywordInput, "searchKeywordInput");
  t(detailSearchButton, "detailSearchButton"), t(updateButton, "updateButton");
}

Task Page::OnStarted() {
  auto& view = *contentView();
  view.searchKeywordLabel->text(Say(Text::AvatarWarehouseUI68));
  view.searchKeywordInput->placeholder(Say(Text::DGuildUI29));
  view.detailSearchButton->SetText(Text::DGuildUI28);
  view.noneText->text(Say(Text::DGuildUI30));
  view.noneText->object().active(false);
  view.detailSearchButton->button()->clicked.Add(this, [this] {
    if (!taskBlockGroup.isBlocking()) StartTask(DetailSearchTask());
  });
  view.searchKeywordInput->ended.Add(this, [this](const std::string& text) {
    currentSearchInfo.keyword = text;
    if (!taskBlockGroup.isBlocking()) StartTask(SearchTask());
  });
  view.updateButton->clicked.Add(this, [this] {
    bool early = frameClock.realTime - lastUpdateTime < UpdateIntervalTime;
    if (!early && !taskBlockGroup.isBlocking()) StartTask(SearchTask());
  });
  view.smartScrollRect->onLoadCellEvent.Add(this, [this](SceneObject* cell, int32_t index, bool) {
    bool exists = index >= 0 && static_cast<size_t>(index) < guildList.size();
    cell->active(exists);
    if (exists) ShowGuild(*cell->GetOrAdd<GuildSearchCell>(), guildList[index]);
  });
  return SearchTask();
}

void Page::ShowGuild(GuildSearchCell& cell, const Found& info) {
  cell.ResetCommand();
  cell.UpdateGuildInfo(info);
  Function<void(int32_t)> open;
  if (info.auth_type == GuildAuthType_Anyone || info.auth_type == GuildAuthType_NeedToApply) {
    open = [this, info](int32_t) {
      if (!taskBlockGroup.isBlocking()) StartTask(JoinRequiestTask(info));
    };
  }
  cell.AddCommand(Say(Text::Label_Detail), open);
}

Task Page::SearchTask() {
  auto busy = taskBlockGroup.Block("SearchTask");
  lastUpdateTime = frameClock.realTime;
  {
    Connecting overlay;
    const SearchInfo& wanted = currentSearchInfo;
    if (wanted.isRecommend()) {
      guildList = co_await CommonApi::ListupRecommendedGuildStart(OwnLevel());
    } else {
      auto answer =
          co_await CommonApi::ListupGuildStart(0, wanted.authType, wanted.policyId, wanted.minLv, wanted.keyword);
      guildList = answer ? answer->infoS : std::vector<Found>();
    }
  }
  auto& view = *contentView();
  auto count = static_cast<int32_t>(guildList.size());
  view.smartScrollRect->Show(count);
  if (count) view.smartScrollRect->SetPosition(0);
  view.noneText->object().active(!count);
}

Task Page::DetailSearchTask() {
  auto busy = taskBlockGroup.Block("DetailSearchTask");
  auto chosen = std::make_shared<std::optional<SearchInfo>>();
  const SearchInfo& now = currentSearchInfo;
  Ref dialog = GuildSearchDetailDialog::Create(
      [chosen, keyword = now.keyword](bool yes, int32_t level, GuildAuthType auth, GuildPolicy policy) {
        if (yes) *chosen = SearchInfo{keyword, level, auth, policy};
      },
      now.minLv, now.authType, now.policyId);
  co_await Gone(dialog);
  if (!*chosen) co_return;
  currentSearchInfo = **chosen;
  co_await SearchTask();
}

// --- joining

Task Page::JoinRequiestTask(Found info) {
  auto busy = taskBlockGroup.Block("JoinRequiestTask");
  bool applied = false;
  {
    Connecting overlay;
    auto pending = co_await CommonApi::GetGuildApplicationStart();
    applied = pending && pending->guild_no == info.guild_no;
  }
  if (!co_await AskToJoin(info, applied)) co_return;
  if (applied) {
    std::shared_ptr<GuildApplicationSetRespons> answer;
    {
      Connecting overlay;
      answer = co_await CommonApi::CancelGuildApplicationStart();
    }
    ServerApiResult result = ResultOf(answer);
    co_return co_await Report(result == GAMEAPIRESULT_OK ? Say(Text::DGuildUI35, info.name)
                                                         : Say(ReasonOf(result, Text::DGuildUI81)));
  }
  co_await Join(info);
}

TaskOf<bool> Page::AskToJoin(Found info, bool applied) {
  std::shared_ptr<GuildInfoGetRespons> details;
  {
    Connecting overlay;
    details = co_await CommonApi::GetGuildInfoStart(info.guild_no, true, true, false);
  }
  if (!details) co_return false;
  auto left = guild().lastQuitDateTime + std::chrono::minutes(GuildUtil::GuildJoinCoolDownMin()) -
              SceneManager::serverTimeManager->SeverTimeInSeconds();
  int32_t level = std::max(GuildUtil::LevelOfGuildJoin(), info.lv_min);
  bool rested = left < std::chrono::seconds(0), able = rested && OwnLevel() >= level;
  auto wants = std::make_shared<bool>(false);
  auto answer = [=](bool yes) {
    if (!yes || applied || able) {
      *wants = yes;
    } else if (!rested) {
      Toast(Text::DGuildUI85, std::chrono::ceil<std::chrono::hours>(left).count());
    } else {
      Toast(Text::DGuildUI91, level);
    }
  };
  auto caption = applied                                  ? Text::DGuildUI33
                 : info.auth_type == GuildAuthType_Anyone ? Text::DGuildUI32
                                                          : Text::DGuildUI31;
  Ref dialog = GuildDetailDialog::Create(answer, Say(Text::DGuildUI34), "", Say(caption), applied || able, *details);
  co_await Gone(dialog);
  co_return *wants;
}

Task Page::Join(Found info) {
  ServerApiResult result;
  bool applies = info.auth_type == GuildAuthType_NeedToApply;
  {
    Connecting overlay;
    if (applies) {
      result = ResultOf(co_await CommonApi::SetGuildApplicationStart(info.guild_no));
    } else {
      result = co_await guild().Confirm(ResultOf(co_await CommonApi::SetGuildDirectJoinStart(info.guild_no)),
                                        [this] { return guild().IsBelong(); });
    }
  }
  if (result == GAMEAPIRESULT_OK && applies) {
    co_await Report(Say(Text::DGuildUI36, info.name));
  } else if (result == GAMEAPIRESULT_OK) {
    Toast(Text::DGuildUI86, info.name);
    GuildWindow::SetOwnGuild(info.guild_no, info.name);
    GuildWindow::ReOpenGuildWindow(window());
  } else {
    co_await Report(
        Say(result == GAMEAPIRESULT_RECRUITMENT_CONDITION ? Text::DGuildUI93 : ReasonOf(result, Text::DGuildUI83)));
  }
}
