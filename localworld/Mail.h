#pragma once
#include "net/messages/Mail.h"

namespace localworld {

struct Account;

/// Letters keep what comes with them until the player takes it. The title and the text are keys of wordings, or the
/// texts themselves.
struct NewMail {
  MailBoxCategory category = MailBoxCategory_Main;
  std::string title, text;
  std::vector<std::pair<int32_t, int32_t>> items;  ///< their numbers, and how many
  int64_t gold = 0;
  int64_t gems = 0;   ///< by tens
  int32_t days = 30;  ///< it is kept; 0 for ever
};
void SendMail(Account& account, NewMail mail);
/// They greet a new player.
void SendFirstMails(Account& account);

}  // namespace localworld
