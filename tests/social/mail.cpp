#include "localworld/Mail.h"
#include "api/Exchange.h"
#include "social/MailAttachments.h"
#include "social/MailWindowController.h"
#include "tests/social/Person.h"

namespace {

struct social_mail : PersonTest {
  size_t Received() {
    return std::ranges::count(account().mails, true, [](auto& letter) { return letter.mail.receive_flg; });
  }
  void Open() {
    MainMenuExec::Open(MailWindowController::Create());
    ASSERT_TRUE(Soon([] { return Shows("For the road"); }));
    Settle();
  }
};

TEST_F(social_mail, IsReadByOpeningIt) {
  Open();
  screens.Picture("mail");
  for (auto* label : CanvasManager::instance().object().GetAllBelow<Label>()) {
    if (label->text() == "Where to find us") label->object().GetAbove<MailHeaderBar>()->detailButton->Click();
  }
  EXPECT_TRUE(Soon([&] { return Received() == 1; }));
  Settle();
  screens.Picture("mail-detail");
  EXPECT_TRUE(Shows("Windmill Meadow"));
  EXPECT_TRUE(Soon([&] { return FindButton("Delete"); }));
}

TEST_F(social_mail, AllAttachmentsAreTakenAtOnce) {
  constexpr int32_t bagOfCoins = 100000012, gemVoucher = 100000014;
  int64_t money = account().money, gems = account().web.freeCoin;
  localworld::SendMail(account(), {.title = "Letter_News1", .items = {{bagOfCoins, 1}, {gemVoucher, 5}}});
  Open();
  Press("Receive all");
  Press("Yes");
  EXPECT_TRUE(Soon([&] { return Received() == 2; })) << "the other has nothing to take";
  EXPECT_TRUE(Soon([] { return Shows("You have received everything."); }));
  screens.Picture("mail-received");
  EXPECT_EQ(account().money, money + 500 + 1000);
  EXPECT_EQ(account().web.freeCoin, gems + 50) << "what was shown as gems came as gems";
}

TEST_F(social_mail, LostAnswersDontHideWhatCame) {
  Open();
  server.link.lost = MailBoxReceiveItemResponsePacket::packetId;
  Press("Receive");
  EXPECT_TRUE(Late([] { return Shows("You have received:"); }));
}

TEST_F(social_mail, ProgressGoesWithTheWindow) {
  auto* window = MailWindowController::Create();
  MainMenuExec::Open(window);
  Settle();
  server.On<MailBoxReceiveItemRequestPacket>([](localworld::Client&, auto&) {});
  Press("Receive all");
  Press("Yes");
  ASSERT_TRUE(Soon([] { return Shows("0 / 2"); }));
  window->ShutDown_Public();
  Settle();
  EXPECT_FALSE(Shows("0 / 2"));
}

TEST_F(social_mail, MarksShowWhereItWaits) {
  Result(MailMenuWindow::GetNotYetReadMail());
  EXPECT_TRUE(MailNotifyWindow::GetNotifyFlag(MailBoxCategory_Main));
  EXPECT_TRUE(MailNotifyWindow::GetNotifyFlag(MailBoxCategory_Shop));
  EXPECT_EQ(MailNotifyWindow::GetNotifyTrueCount(), 2);
  MailNotifyWindow::SetNotifyFlag(static_cast<MailBoxCategory>(4), true);
  EXPECT_EQ(MailNotifyWindow::GetNotifyTrueCount(), 2);
  MailNotifyWindow::InitNotifyFlag();
}

TEST_F(social_mail, WhatWasPaidForDoesNotRunOut) {
  auto letters = [&](MailBoxCategory category) {
    auto answer = Result(Exchange<MailBoxGetCountResponsePacket>(MailBoxGetCountRequestPacket{category, false}));
    return MessageIn<MailBoxGetCountResponsePacket>(answer)->mail_count;
  };
  EXPECT_GT(letters(MailBoxCategory_Main), 0);
  for (auto& letter : account().mails) letter.mail.expire_span_ms = 1;
  EXPECT_EQ(letters(MailBoxCategory_Main), 0);
  EXPECT_EQ(letters(MailBoxCategory_Shop), 1);
}

TEST_F(social_mail, TimeLeftIsRoundedDown) {
  constexpr int64_t hour = 3'600'000;
  EXPECT_EQ(mails::TimeLeft(0), "");
  EXPECT_EQ(mails::TimeLeft(hour), "Less than an hour left");
  EXPECT_EQ(mails::TimeLeft(24 * hour), "24 h left");
  EXPECT_EQ(mails::TimeLeft(49 * hour), "2 d left");
}

}  // namespace
