/*
 * Keeps a local copy of the list of blocked players and carries out the blocking of another.
 * RegistTask asks the player first, sends the change, has Part cut the ties with the blocked one,
 * reloads the list and reports how it went. That report rests on the reloaded list as well as on
 * the server's answer.
 */
#include "social/BlackListDatas.h"

#include "api/Friends.h"
#include "api/Guilds.h"
#include "api/Results.h"
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "core/Connecting.h"
#include "core/Wordings.h"
#include "core/wordings/social.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "field/SceneManager.h"
#include "social/FriendDatas.h"
#include "social/FriendManager.h"
#include "ui/framework/Dialogs.h"

int32_t BlackListDatas::BlackListMax() {
  return gr().constData.GetValue(GameConstants::BLACKLIST_MAX_MEMBER_CONST_NAME, 0);
}

bool BlackListDatas::Contains(int32_t charactor_no) const {
  return std::ranges::count(m_BlackList, charactor_no, &BlackListElement::charactor_no) > 0;
}
void BlackListDatas::Remove(int32_t playerNo) {
  std::erase_if(m_BlackList, [=](auto& blocked) { return blocked.charactor_no == playerNo; });
}

Task BlackListDatas::GetBlackListInfo(bool force) {
  // A failed request leaves both the list and the flag as they were, so the next call asks again
  // even without force.
  if (m_isAlreadyGet && !force) co_return;
  auto answer = co_await CommonApi::BlackListGetStart();
  if (!answer) co_return;
  m_BlackList = answer->infoS;
  m_isAlreadyGet = true;
}

namespace {

/// Ends what binds the player to somebody who is blocked now, and refuses what he has asked.
Task Part(int32_t charaNo) {
  auto removed = co_await CommonApi::DelFriend(charaNo);
  // The local friend list follows only when the server has agreed.
  if (removed && removed->result == GAMEAPIRESULT_OK) GameSystem::inst->friendDatas->DeleteFriend(charaNo);
  if (auto* applications = SceneManager::friendManager.get()) {
    auto& waiting = applications->GetApplyList(FriendManager::ApplyKind::Friend);
    // The server is asked only when his application is in the local list, and the entry goes
    // whatever the answer is.
    if (std::ranges::count(waiting, charaNo, &FriendManager::ApplyInfo::playerNo)) {
      co_await CommonApi::AnswerApplicationFriend(charaNo, false);
      std::erase_if(waiting, [=](auto& info) { return info.playerNo == charaNo; });
    }
  }
  auto guild = co_await CommonApi::ListGuildApplicationStart();
  // No answer counts as no application, and then nothing is refused.
  bool applied = guild && std::ranges::any_of(guild->infoS, [=](auto& info) { return info.charactor_no == charaNo; });
  if (applied) co_await CommonApi::RefuseGuildApplicationStart(charaNo);
}

}  // namespace

// Name is taken by value because it is still needed after several waits, when a caller's string
// could be gone.
Task BlackListDatas::RegistTask(int32_t charaNo, std::string Name) {
  if (!co_await AskYesNo({.title = Say(Text::BlackListRegistUI1),
                          .message = Say(Text::BlackListRegistUI2, Name),
                          .yesText = Say(Text::BlackListOtherUI3),
                          .noText = Say(Text::CancelUI1)})) {
    co_return;
  }
  ServerApiResult result;
  {
    Connecting overlay;
    result = ResultOf(co_await CommonApi::BlackListChangeStart(charaNo, true));
    // Ties are cut only once the server has accepted the block.
    if (result == GAMEAPIRESULT_OK) co_await Part(charaNo);
    // Reloads after a refusal too, since the check below needs the server's present list.
    co_await GameSystem::inst->blackListDatas->GetBlackListInfo(true);
  }
  // Somebody who is on the list already counts as done even if the request was refused. A full
  // list takes precedence in the message, and the server's reason is given only when neither
  // holds.
  bool done = GameSystem::inst->blackListDatas->Contains(charaNo), full = result == GAMEAPIRESULT_TOO_MANY_AMOUNT;
  co_await ShowOk({.title = Say(done || full ? Text::BlackListRegistUI3 : Text::BlackListRegistUI5),
                   .message = Say(full   ? Text::BlackListRegistUI6
                                  : done ? Text::BlackListRegistUI4
                                         : ReasonOf(result, Text::BlackListRegistUI7),
                                  Name)});
}
