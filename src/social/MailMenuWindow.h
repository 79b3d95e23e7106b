#pragma once
#include "net/messages/Mail.h"

/// The mail box.
class MailMenuWindow {
 public:
  static constexpr std::array categories{MailBoxCategory_Main, MailBoxCategory_Shop, MailBoxCategory_Bazaar,
                                         MailBoxCategory_GM};
  /// How many mails wait; 0 when the server doesn't say.
  static TaskOf<int32_t> GetMailCount(MailBoxCategory category);
  /// Sets the marks of new mails.
  static Task GetNotYetReadMail();
};

/// Where new mails wait.
class MailNotifyWindow {
 public:
  static void SetNotifyFlag(MailBoxCategory type, bool flag);
  static void InitNotifyFlag() { NotifyFlags = {}; }
  static bool GetNotifyFlag(MailBoxCategory category);
  static int32_t GetNotifyTrueCount() { return static_cast<int32_t>(std::ranges::count(NotifyFlags, true)); }

 private:
  static inline std::array<bool, MailMenuWindow::categories.size()> NotifyFlags{};
};
