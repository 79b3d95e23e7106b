#include "social/MailDetailWindow.h"

#include "api/Exchange.h"
#include "core/CommonUtilBase.h"
#include "core/Connecting.h"
#include "core/Format.h"
#include "core/wordings/social.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "social/MailAttachments.h"
#include "types/UIManagerKind.h"
#include "ui/framework/AskLoss.h"
#include "ui/widgets/items/ItemAmountIcon.h"

void MailDetailContentView::Widgets(Template& t) {
  t(titleLabel, "titleLabel"), t(dateLabel, "dateLabel"), t(limitLabel, "limitLabel");
  t(titleText, "titleText"), t(dateText, "dateText"), t(limitText, "limitText"), t(messageText, "messageText");
  t(limitArea, "limitArea"), t(attachmentArea, "attachmentArea"), t(attachmentLayout, "attachmentLayout");
  t(deleteButton, "deleteButton"), t(receiveButton, "receiveButton"), t(iconTemplate, "iconTemplate");
}

UIManagerKind MailDetailWindowController::uiManagerKind() const { return UIManagerKind::MAIL; }

MailDetailWindowController* MailDetailWindowController::Create(MailBoxCategory category, const MailBoxData& info,
                                                               Function<void(int64_t)> received,
                                                               Function<void(int64_t)> removed) {
  auto* window = FrameWindowControllerAbstract::Create<MailDetailWindowController>("MailDetailWindowController");
  window->mailBoxCategory = category;
  window->mailBoxData = info;
  window->onReceivedAction = std::move(received);
  window->onRemovedAction = std::move(removed);
  return window;
}
std::string MailDetailWindowController::frameTitle() const { return mails::TextOf(mailBoxData.title_data); }

Task MailDetailWindowController::OnStarted() {
  AddCategory<MailDetailContentView>(0, "", "UGUI/MailWindow/MailDetailContent");
  SelectCategoryById(0);
  return {};
}
void MailDetailWindowController::OnStartContent(CategoryInfo& category) {
  view = static_cast<MailDetailContentView*>(category.contentView.get());
  auto set = [](Label* label, TextKey key) { label->text(Say(key)); };
  set(view->titleLabel, Text::NoticeMailUI5), set(view->dateLabel, Text::NoticeMailUI24);
  set(view->limitLabel, Text::NoticeMailUI41);
  view->receiveButton->SetText(Text::NoticeMailUI7);
  view->deleteButton->SetText(Text::NoticeMailUI2);
  view->titleText->text(frameTitle());
  view->messageText->text(mails::TextOf(mailBoxData.message_data));
  view->dateText->text(FormatDate(CommonUtilBase::UnixTimeStampToDateTime_msec(mailBoxData.create_span_ms),
                                  Say(Text::Common_TimeFormat)));
  view->limitText->text(mails::TimeLeft(mailBoxData.expire_span_ms));
  view->limitArea->active(mailBoxData.expire_span_ms > 0);
  AddAttachments();
  auto ask = [this](ButtonTextPair* button, TextKey question, auto action) {
    button->button()->clicked.Add(this, [=, this] {
      if (!taskBlockGroup.isBlocking()) StartTask(Ask(question, action));
    });
  };
  ask(view->receiveButton, Text::MailMenuUI36, &MailDetailWindowController::Receive);
  ask(view->deleteButton, Text::MailMenuUI34, &MailDetailWindowController::Delete);
  UpdateButtons();
  if (!mailBoxData.receive_flg && !mails::HasAttachments(mailBoxData)) StartTask(Receive());
}

// --- what came with it

void MailDetailWindowController::AddAttachments() {
  view->iconTemplate->object().active(false);
  view->attachmentArea->active(mails::HasAttachments(mailBoxData));
  for (auto& item : mailBoxData.item_data_array) {
    auto* element = gr().itemData.Find(item.item_no);
    if (!element) continue;
    auto* icon = AddIcon();
    mails::Show(*icon, item);
    if (!element->isCoupon()) icon->button()->clicked.Add(this, [this, item] { ShowDetail(item); });
  }
  for (auto& money : mailBoxData.money_data_array) mails::Show(*AddIcon(), money);
}

ItemAmountIconButton* MailDetailWindowController::AddIcon() {
  SceneObject* icon = view->iconTemplate->object().Copy(view->attachmentLayout);
  icon->active(true);
  return icons.emplace_back(icon->Get<ItemAmountIconButton>()).get();
}

void MailDetailWindowController::ShowDetail(const MailBoxItemData& item) {
  item.item_data ? itemDetail.Open(*item.item_data) : itemDetail.Open(*gr().itemData.Find(item.item_no));
}

// --- receiving and deleting

void MailDetailWindowController::UpdateButtons() {
  bool received = mailBoxData.receive_flg;
  view->deleteButton->object().active(received);
  view->receiveButton->object().active(!received && mails::HasAttachments(mailBoxData));
  for (auto& icon : icons) icon->SetGrayScale(received);
}

Task MailDetailWindowController::Ask(TextKey question, Task (MailDetailWindowController::*action)()) {
  {
    auto busy = taskBlockGroup.Block("MailDetailWindowController");
    DialogOptions options{.message = Say(question)};
    bool deletes = mailBoxData.receive_flg;
    if (!co_await (deletes ? AskLoss(options) : AskYesNo(options))) co_return;
  }
  co_await (this->*action)();
}

Task MailDetailWindowController::Receive() {
  auto busy = taskBlockGroup.Block("Receive");
  Connecting overlay;
  if (!mails::Check(co_await mails::Receive(mailBoxCategory, mailBoxData.mail_no))) co_return;
  mailBoxData.receive_flg = true;
  onReceivedAction(mailBoxData.mail_no);
  UpdateButtons();
}

Task MailDetailWindowController::Delete() {
  Connecting overlay;
  auto answer = co_await Exchange<MailBoxDeleteResponsePacket>(MailBoxDeleteRequestPacket{{mailBoxData.mail_no}});
  if (!mails::Check(answer, Text::NoticeMailUI14)) co_return;
  onRemovedAction(mailBoxData.mail_no);
  Close();
}
