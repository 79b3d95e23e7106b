#include "social/MailAttachments.h"

#include "api/Exchange.h"
#include "core/Collections.h"
#include "core/Format.h"
#include "core/LanguageNames.h"
#include "core/wordings/progress.h"
#include "core/wordings/social.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "ui/widgets/dialogs/ItemGetDialog.h"
#include "ui/widgets/items/ItemAmountIcon.h"

std::string mails::TextOf(const MailBoxMessageData& message) {
  return HasWording(message.text) ? Say(message.text) : message.text;
}

std::string mails::TimeLeft(int64_t expire_span_ms) {
  constexpr int64_t hour = 3'600'000, day = 24 * hour;
  if (expire_span_ms < 1) return "";
  if (expire_span_ms > day) return Say(Text::MailMenuUI25, expire_span_ms / day);
  if (expire_span_ms > hour) return Say(Text::MailMenuUI26, expire_span_ms / hour);
  return Say(Text::MailMenuUI28);
}

bool mails::HasAttachments(const MailBoxData& mail) {
  return !mail.item_data_array.empty() || !mail.money_data_array.empty();
}

// --- what came with them

bool mails::Show(ItemAmountView& icon, const MailBoxItemData& item) {
  auto* element = gr().itemData.Find(item.item_no);
  if (!element) return false;
  if (element->isGoldCoupon()) {
    icon.SetMoney(item.item_stack * element->sellPriceGold);
  } else if (element->isGemCoupon()) {
    icon.SetMagicStone(int64_t{item.item_stack} * element->generalValue1);
  } else {
    icon.itemIcon->SetItemInfo(element);
    icon.amountText->text(element->maxStack > 1 ? Format("{0:N0}", item.item_stack) : "");
  }
  return true;
}

void mails::Show(ItemAmountView& icon, const MailBoxMoneyData& money) {
  switch (money.money_type) {
    case MoneyType::Gold:
      return icon.SetMoney(money.money);
    case MoneyType::ArenaCoin:
      return icon.SetArenaCoin(money.money);
    case MoneyType::Shard:
      return icon.SetShard(money.money);
    default:
      icon.itemIcon->SetNonItemIcon(), icon.amountText->text("");
  }
}

void mails::AddAttachments(ItemGetDialog& dialog, const std::vector<MailBoxData>& received) {
  for (auto& mail : received) {
    for (auto& money : mail.money_data_array) {
      if (money.money_type == MoneyType::Gold) dialog.AddGold(money.money, true);
      if (money.money_type == MoneyType::ArenaCoin) dialog.AddArenaCoin(money.money, true);
      if (money.money_type == MoneyType::Shard) dialog.AddShard(money.money, true);
    }
    for (auto& item : mail.item_data_array) {
      auto* element = item.item_data ? item.item_data->itemElement() : gr().itemData.Find(item.item_no);
      int32_t count = item.item_data ? item.item_data->itemCount : item.item_stack;
      if (element && element->isGemCoupon()) {
        dialog.AddGem(int64_t{count} * element->generalValue1, false);
      } else if (element && element->isGoldCoupon()) {
        dialog.AddGold(count * element->sellPriceGold, false);
      } else if (item.item_data) {
        dialog.AddItem(*item.item_data);
      } else if (element) {
        dialog.AddItem(element, count);
      }
    }
  }
}

// --- receiving them

TaskOf<ServerApiResult> mails::Receive(MailBoxCategory category, int64_t mailNo) {
  auto answer = co_await Exchange<MailBoxReceiveItemResponsePacket>(MailBoxReceiveItemRequestPacket{mailNo});
  if (answer) co_return answer->result;
  auto received = co_await Exchange<MailBoxGetResponsePacket>(MailBoxGetRequestPacket{category, 0, true},
                                                              IsAnswerFor(category, true));
  bool isThere = received && FindIn(received->mail_box_data_array, mailNo, &MailBoxData::mail_no);
  co_return isThere ? GAMEAPIRESULT_OK : GAMEAPIRESULT_TIMEOUT;
}

// --- errors

std::string mails::ErrorText(ServerApiResult result, TextKey usual) {
  static const std::map<ServerApiResult, TextKey> texts{{GAMEAPIRESULT_TOO_MANY_MONEY, Text::NoticeMailUI42},
                                                        {GAMEAPIRESULT_INVENTRY_STACK_OVERFLOW, Text::MailMenuUI40},
                                                        {GAMEAPIRESULT_INVENTRY_STACK_TOO_MANY, Text::MailMenuUI40},
                                                        {GAMEAPIRESULT_LOGIN_BONUS_MAIL_EXPIRED, Text::NoticeMailUI40}};
  auto text = texts.find(result);
  return Say(text == texts.end() ? ReasonOf(result, usual) : text->second);
}
bool mails::Check(ServerApiResult result, TextKey usual) {
  if (result == GAMEAPIRESULT_OK) return true;
  OkDialog::Create({}, {.title = Say(TitleOf(result, Text::Common_Error_Title)), .message = ErrorText(result, usual)});
  return false;
}
