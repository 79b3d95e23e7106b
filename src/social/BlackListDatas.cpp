#include "social/BlackListDatas.h"

#include "api/Friends.h"
#include "api/Guilds.h"
#include "app/GameSystem.h"
#include "core/Connecting.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "field/SceneManager.h"
#include "social/FriendDatas.h"
#include "social/FriendManager.h"
#include "ui/framework/Dialogs.h"

using Text = StringTable;

int32_t BlackListDatas::BlackListMax() { return gr().constData.GetValue("BlackListMaxMember", 0); }

bool BlackListDatas::Contains(int32_t charactor_no) const {
  return std::ranges::count(m_BlackList, charactor_no, &BlackListElement::charactor_no) > 0;
}
void BlackListDatas::Remove(int32_t playerNo) {
  std::erase_if(m_BlackList, [=](auto& blocked) { return blocked.charactor_no == playerNo; });
}

Task BlackListDatas::GetBlackListInfo(bool force) {
  if (m_isAlreadyGet && !force) co_return;
  auto answer = co_await CommonApi::BlackListGetStart();
  if (!answer) co_return;
  m_BlackList = answer->infoS;
  m_isAlreadyGet = true;
}

namespace {

/// Refuses what somebody has asked of the player, as long as everything before went well.
Task RefuseRequests(int32_t charaNo, std::shared_ptr<ServerApiResult> result) {
  auto take = [&](const auto& answer) { *result = answer ? answer->result : GAMEAPIRESULT_FAIL; };
  take(co_await CommonApi::DelFriend(charaNo));
  if (*result != GAMEAPIRESULT_OK) co_return;
  GameSystem::inst->friendDatas->DeleteFriend(charaNo);
  if (auto* applications = SceneManager::friendManager.get()) {
    auto& waiting = applications->GetApplyList(FriendManager::ApplyKind::Friend);
    if (std::ranges::count(waiting, charaNo, &FriendManager::ApplyInfo::playerNo)) {
      take(co_await CommonApi::AnswerApplicationFriend(charaNo, false));
      std::erase_if(waiting, [=](auto& info) { return info.playerNo == charaNo; });
      if (*result != GAMEAPIRESULT_OK) co_return;
    }
  }
  auto guild = co_await CommonApi::ListGuildApplicationStart();
  bool applied = guild && std::ranges::any_of(guild->infoS, [=](auto& info) { return info.charactor_no == charaNo; });
  if (applied) take(co_await CommonApi::RefuseGuildApplicationStart(charaNo));
}

}  // namespace

Task BlackListDatas::RegistTask(int32_t charaNo, std::string Name) {
  if (!co_await AskYesNo({.title = Text::GetStringTable(Text::BlackListRegistUI1),
                          .message = Text::GetStringFormat(Text::BlackListRegistUI2, Name),
                          .yesText = Text::GetStringTable(Text::BlackListOtherUI3),
                          .noText = Text::GetStringTable(Text::CancelUI1)})) {
    co_return;
  }
  auto result = std::make_shared<ServerApiResult>(GAMEAPIRESULT_FAIL);
  {
    Connecting overlay;
    if (auto answer = co_await CommonApi::BlackListChangeStart(charaNo, true)) *result = answer->result;
    if (*result == GAMEAPIRESULT_OK) co_await RefuseRequests(charaNo, result);
    co_await GameSystem::inst->blackListDatas->GetBlackListInfo(true);
  }
  bool done = *result == GAMEAPIRESULT_OK, full = *result == GAMEAPIRESULT_TOO_MANY_AMOUNT;
  co_await ShowOk({.title = Text::GetStringTable(done || full ? Text::BlackListRegistUI3 : Text::BlackListRegistUI5),
                   .message = Text::GetStringFormat(full   ? Text::BlackListRegistUI6
                                                    : done ? Text::BlackListRegistUI4
                                                           : Text::BlackListRegistUI7,
                                                    Name)});
}
