#pragma once
#include "api/Results.h"
#include "core/wordings/social.h"
#include "net/messages/Mail.h"

class ItemAmountView;
class ItemGetDialog;
struct ItemElement;

/// What mails say and bring.
namespace mails {

std::string TextOf(const MailBoxMessageData& message);
/// Empty for mails that stay.
std::string TimeLeft(int64_t expire_span_ms);
bool HasAttachments(const MailBoxData& mail);

/// False for an item that nobody knows.
bool Show(ItemAmountView& icon, const MailBoxItemData& item);
/// An empty slot for other kinds of money.
void Show(ItemAmountView& icon, const MailBoxMoneyData& money);
void AddAttachments(ItemGetDialog& dialog, const std::vector<MailBoxData>& received);

/// Takes what came with a mail.
TaskOf<ServerApiResult> Receive(MailBoxCategory category, int64_t mailNo);
/// What was asked about other mails may still come.
inline auto IsAnswerFor(MailBoxCategory category, bool received) {
  return [=](const auto& answer) {
    return answer.result != GAMEAPIRESULT_OK || (answer.category == category && answer.receive_flg == received);
  };
}

/// Why a request has failed; `usual` where there is no better reason.
std::string ErrorText(ServerApiResult result, TextKey usual);
/// The same in a dialog; true when nothing has failed.
bool Check(ServerApiResult result, TextKey usual = Text::NoticeMailUI14);
template <class Answer>
bool Check(const std::shared_ptr<Answer>& answer, TextKey usual = Text::NoticeMailUI14) {
  return Check(ResultOf(answer), usual);
}

}  // namespace mails
