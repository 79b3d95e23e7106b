/*
 * Keeps the chat log, with a limit for each channel, and decides whether the player may write and
 * how much. AddLog stores a line, reports it, and drops the channel's oldest line once the limit
 * is passed. Shouting starts a delay that GetUnblockTime and the checks built on it read. Limits
 * and delays come from the constant table, with defaults given here.
 */
#include "social/ChatDatas.h"

#include "api/CommonApi.h"
#include "core/wordings/social.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "social/PartyManager.h"

namespace {

// The bits must stay distinct powers of two, as a display mask combines them: mask 10 shows SAY
// (2) and PARTY (8). Lines point at these entries, and the log tells channels apart by that
// address.
constexpr ChatTypeInfo kChatTypeInfos[] = {{ChatType::SYSTEM, 1, true},       {ChatType::SAY, 2, false},
                                           {ChatType::SHOUT, 4, false},       {ChatType::PARTY, 8, false},
                                           {ChatType::GAME_MASTER, 32, true}, {ChatType::GUILD, 64, false},
                                           {ChatType::ANNOUNCE, 512, true},   {ChatType::TEAM, 2048, false}};

template <class T>
T Constant(const char* name, T usual) {
  return gr().constData.GetValue(name, usual);
}

}  // namespace

const ChatTypeInfo* ChatTypeInfo::GetChatTypeInfo(ChatType type) {
  auto found = std::ranges::find(kChatTypeInfos, type, &ChatTypeInfo::type);
  return found == std::end(kChatTypeInfos) ? nullptr : found;
}

ChatDatas::ChatDatas()
    : shoutInputDelaySeconds(Constant("Chat_Shout_InputDelaySeconds", 5.f)),
      shoutNeedPlayerLevel(Constant("Chat_Shout_NeedPlayerLevel", 0)),
      chatCharacterMax(Constant("ChatCharacterMax", 60)),
      fixedChatCharacterMax(Constant("FixedChatCharacterMax", 30)) {
  using enum ChatType;
  for (auto [type, name] : {std::pair(SYSTEM, "System"),
                            {SHOUT, "Shout"},
                            {PARTY, "Party"},
                            {TEAM, "Team"},
                            {GAME_MASTER, "GameMaster"},
                            {GUILD, "Guild"},
                            {ANNOUNCE, "Announce"}}) {
    // A negative constant becomes 0; cast directly to size_t it would turn into a huge limit.
    chatLogMaxList[type] = static_cast<size_t>(std::max(0, Constant(("ChatLogMax_" + std::string(name)).c_str(), 50)));
  }
}

// --- the log

void ChatDatas::AddLog(ChatElement element) {
  auto* type = element.chat_type;
  // A channel the constructor doesn't list, such as SAY, gets its limit of 50 with its first line.
  size_t most = chatLogMaxList.try_emplace(type->type, 50).first->second;
  allLogList.push_back(std::move(element));
  // Passes a copy, so a handler that changes the log can't pull the line away from the others.
  onLogAdded(ChatElement(allLogList.back()));
  // With a limit of 50, the 51st party line removes the oldest party line and leaves other
  // channels alone.
  if (static_cast<size_t>(std::ranges::count(allLogList, type, &ChatElement::chat_type)) <= most) return;
  auto oldest = std::ranges::find(allLogList, type, &ChatElement::chat_type);
  ChatElement removed = std::move(*oldest);
  allLogList.erase(oldest);
  // Comes after the erase: ChatLog counts the lines that are left.
  onLogRemoved(removed);
}

void ChatDatas::LogClear() {
  allLogList.clear();
  lastSentWhisperCharaNo = 0;
  onDispLogChanged();
}
void ChatDatas::LogClear(ChatType type) {
  auto* info = ChatTypeInfo::GetChatTypeInfo(type);
  if (!info) return;
  std::erase_if(allLogList, [&](auto& line) { return line.chat_type == info; });
  lastSentWhisperCharaNo = 0;
  onDispLogChanged();
}

// --- writing

int32_t ChatDatas::GetMaxCharacter(std::string_view text) const {
  return CommonApi::isLastAuthGm && text.starts_with('/') ? 999 : chatCharacterMax;
}

void ChatDatas::StartInputDelaySeconds(ChatType chatType) {
  if (chatType != ChatType::SHOUT || shoutInputDelaySeconds <= 0) return;
  float end = static_cast<float>(frameClock.realTime) + shoutInputDelaySeconds;
  // A shout at 100 seconds with a delay of 5 blocks the channel until 105.
  inputDelaySecondsDic[chatType] = end;
  onChangeBlackout(chatType, end);
}
float ChatDatas::GetUnblockTime(ChatType chatType) const {
  auto found = inputDelaySecondsDic.find(chatType);
  // 0 means no delay was started, which CheckBlock takes as free.
  return found == inputDelaySecondsDic.end() ? 0 : found->second;
}

std::optional<std::string> ChatDatas::GetSayFailedMessage(ChatType chatType) const {
  if (CommonApi::isLastAuthGm || !CheckBlock(chatType)) return {};
  std::string text = Say(Text::ChatWindowUI27);
  // If the text is nothing but blanks, npos + 1 is 0 and the whole text goes.
  text.erase(text.find_last_not_of(" \t\r\n") + 1);
  return text;
}
std::optional<std::string> ChatDatas::GetLockedRemarkMessage(ChatType chatType) const {
  if (CommonApi::isLastAuthGm) return {};
  PlayerController* player = PlayerController::inst;
  // Without a player the level counts as 0, so shouting is locked whenever a level above 0 is
  // needed.
  if (chatType == ChatType::SHOUT && (player ? player->playerStatus.level : 0) < shoutNeedPlayerLevel) {
    return Say(Text::ChatWindowUI28, shoutNeedPlayerLevel);
  }
  if (chatType == ChatType::PARTY && !(PartyManager::inst && PartyManager::inst->isPartyPlaying())) {
    return Say(Text::ChatWindowUI29);
  }
  return {};
}
