/*
 * Turns incoming messages into log lines and shows new lines outside the chat window. AddMessage
 * settles the text and the channel, then hands the line to ChatDatas; OnChatLog takes a finished
 * line and makes a toast, a notice or a speech balloon of it, depending on the channel.
 */
#include "social/Chat.h"

#include "app/GameSystem.h"
#include "core/CommonUtilBase.h"
#include "core/Format.h"
#include "core/LanguageNames.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "hud/OverheadPanelFPC.h"
#include "social/ChatDatas.h"
#include "types/UIManagerKind.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/widgets/InformTextWindow.h"

namespace {

/// Announcements can name a wording, followed by what stands in it: "ServerMaintenance 20:00".
std::string Announcement(const std::string& message) {
  std::vector<FormatValue> values;
  std::vector<std::string> words;
  std::string_view rest = message;
  // Cuts off one word per space: "ServerMaintenance 20:00" gives "ServerMaintenance" here and
  // leaves "20:00" for the line after the loop. Even an empty message yields one word, so words[0]
  // exists.
  for (size_t space; (space = rest.find(' ')) != std::string_view::npos; rest.remove_prefix(space + 1)) {
    words.emplace_back(rest.substr(0, space));
  }
  words.emplace_back(rest);
  if (!HasWording(words[0])) return message;
  std::string text = Say(words[0]);
  for (size_t i = 1; i < words.size(); ++i) values.emplace_back(words[i]);
  return values.empty() ? text : FormatWith(text, values);
}

}  // namespace

void Chat::AddMessage(std::string name, std::string message, ChatType chatType, int32_t charaNo, bool isGm,
                      int32_t targetCharaNo) {
  if (!GameSystem::inst) return;
  if (chatType == ChatType::ANNOUNCE) message = Announcement(message);
  // A game master whose name starts otherwise stays in the channel the message came in. The switch
  // comes before the lookup, so that the line gets the new channel's rules, such as keeping its
  // tags.
  if (isGm && (name.starts_with("GM") || name.starts_with("ＧＭ"))) chatType = ChatType::GAME_MASTER;
  auto* type = ChatTypeInfo::GetChatTypeInfo(chatType);
  // Channels without an entry in the table are dropped here, so logged lines have a chat_type.
  if (!type) return;
  message = CommonUtilBase::ReplaceInvalidChars(std::move(message));
  if (!type->isSystem) message = WithoutTags(std::move(message));  // last: what is left out may have parted a tag
  GameSystem::inst->chatDatas->AddLog({type, std::move(name), std::move(message), charaNo, targetCharaNo});
}

void Chat::AddPartyLogMessage(const std::string& message) { InformTextWindow::ShowText(message); }

void Chat::OnChatLog(const ChatElement& line) {
  ChatType type = line.chat_type->type;
  // Game master lines and announcements get a toast, in dungeons too; plain system lines don't.
  if (line.chat_type->isSystem && type != ChatType::SYSTEM) {
    float seconds = GameSystemBase::DevelopFlag ? 10 : InformTextWindow::CONTENT_LIFE_TIME;
    InformTextWindow::ShowText(fmt::format("{}: {}", line.name, line.message), false, seconds);
  }
  if (GameSystem::dungeonController) return;
  if (type == ChatType::PARTY) MainMenuExec::SetNoticeState(UIManagerKind::LOBBY_CHAT, true);
  if (type != ChatType::SAY) return;
  PlayerController* player = PlayerController::inst;
  // The player's own character is tried first, then the others; with neither, no balloon appears.
  FieldPlayerController* speaker = player && player->playerNo == line.character_id ? player
                                   : OPCManager::inst ? OPCManager::inst->GetOPCByPlayerNo(line.character_id)
                                                      : nullptr;
  if (speaker && speaker->overheadPanel) speaker->overheadPanel->AddChatMessage(line);
}
