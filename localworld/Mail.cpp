#include "localworld/Mail.h"

#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "localworld/Clock.h"
#include "localworld/GameServer.h"
#include "localworld/Items.h"

namespace localworld {
namespace {

std::vector<MailBoxData> MailsOf(const Account& account, MailBoxCategory category, bool received) {
  std::vector<MailBoxData> found;
  for (auto& letter : account.mails) {
    if (letter.category != category || letter.mail.receive_flg != received) continue;
    MailBoxData mail = letter.mail;
    if (category == MailBoxCategory_Shop) mail.expire_span_ms = 0;  // it was paid for
    if (mail.expire_span_ms && (mail.expire_span_ms -= SinceEpoch().count()) <= 0) continue;
    found.push_back(std::move(mail));
  }
  std::ranges::reverse(found);  // the newest first
  return found;
}

ServerApiResult Receive(Account& account, int64_t no) {
  auto letter = std::ranges::find(account.mails, no, [](auto& one) { return one.mail.mail_no; });
  if (letter == account.mails.end() || letter->mail.receive_flg) return GAMEAPIRESULT_ALREADY_GAINED;
  std::vector<AmountItemInfo> items;
  for (auto& item : letter->mail.item_data_array) items.push_back({item.item_no, item.item_stack});
  if (!account.HasRoom(items)) return GAMEAPIRESULT_INVENTRY_STACK_OVERFLOW;
  letter->mail.receive_flg = true;
  for (auto& item : items) {
    if (!Redeem(account, item.item_no, item.item_amount)) account.Give(item.item_no, item.item_amount);
  }
  for (auto& money : letter->mail.money_data_array) account.money += money.money;
  return GAMEAPIRESULT_OK;
}

}  // namespace

void Letter::Fields(Wire& w) {
  w.int32(category);
  w.record(mail);
}

void SendMail(Account& account, NewMail mail) {
  constexpr int32_t voucher = 100000014, gemsOfVoucher = 10;
  mail.items.emplace_back(voucher, static_cast<int32_t>(mail.gems / gemsOfVoucher));
  Letter letter{mail.category};
  letter.mail.mail_no = account.mails.empty() ? 1 : account.mails.back().mail.mail_no + 1;
  letter.mail.title_data.text = std::move(mail.title), letter.mail.message_data.text = std::move(mail.text);
  for (auto [no, count] : mail.items) {
    if (no && count > 0) letter.mail.item_data_array.push_back({no, count, {}});
  }
  if (mail.gold > 0) letter.mail.money_data_array.push_back({MoneyType::Gold, mail.gold});
  letter.mail.create_span_ms = SinceEpoch().count();
  if (mail.days) letter.mail.expire_span_ms = SinceEpoch().count() + mail.days * int64_t{86'400'000};
  account.mails.push_back(std::move(letter));
  (mail.category == MailBoxCategory_GM ? account.hasNewMailFromTeam : account.hasNewMail) = true;
}

void SendFirstMails(Account& account) {
  SendMail(account, {.title = "Letter_News1", .text = "Letter_News2"});
  SendMail(account, {.title = "Letter_Road1", .text = "Letter_Road2", .items = {{100000002, 10}}, .gold = 500});
  SendMail(account, {.category = MailBoxCategory_Shop,
                     .title = "Letter_Visit1",
                     .text = "Letter_Visit2",
                     .items = {{100000003, 5}, {400000001, 20}}});
}

void AnswerMailRequests(GameServer& server) {
  server.OnAccount<MailBoxGetCountRequestPacket>(
      [](Client& client, Account& account, const MailBoxGetCountRequestPacket& request) {
        auto count = static_cast<int32_t>(MailsOf(account, request.category, request.receive_flg).size());
        client.Send(MailBoxGetCountResponsePacket{GAMEAPIRESULT_OK, request.category, count, request.receive_flg});
      });
  server.OnAccount<MailBoxGetRequestPacket>(
      [](Client& client, Account& account, const MailBoxGetRequestPacket& request) {
        auto mails = MailsOf(account, request.category, request.receive_flg);
        int32_t mailsOnAPage = gr().constData.GetValue("MailBoxGetOnePageCount", 50);
        auto start = std::min(std::ssize(mails), std::max<ptrdiff_t>(0, request.page) * mailsOnAPage);
        auto end = std::min(std::ssize(mails), start + mailsOnAPage);
        client.Send(MailBoxGetResponsePacket{GAMEAPIRESULT_OK,
                                             request.category,
                                             request.page,
                                             request.receive_flg,
                                             {mails.begin() + start, mails.begin() + end}});
      });
  server.OnAccount<MailBoxReceiveItemRequestPacket>(
      [](Client& client, Account& account, const MailBoxReceiveItemRequestPacket& request) {
        client.Send(MailBoxReceiveItemResponsePacket{Receive(account, request.mail_no), request.mail_no});
        client.server.accounts.Save();
      });
  server.OnAccount<MailBoxDeleteRequestPacket>(
      [](Client& client, Account& account, const MailBoxDeleteRequestPacket& request) {
        std::erase_if(account.mails,
                      [&](auto& letter) { return std::ranges::count(request.mail_no_array, letter.mail.mail_no) > 0; });
        client.Send(MailBoxDeleteResponsePacket{{GAMEAPIRESULT_OK}});
      });
  server.OnAccount<MailBoxDeleteReceivedMailRequestPacket>(
      [](Client& client, Account& account, const MailBoxDeleteReceivedMailRequestPacket& request) {
        std::erase_if(account.mails,
                      [&](auto& letter) { return letter.category == request.category && letter.mail.receive_flg; });
        client.Send(MailBoxDeleteReceivedMailResponsePacket{{GAMEAPIRESULT_OK}});
      });
}

}  // namespace localworld
