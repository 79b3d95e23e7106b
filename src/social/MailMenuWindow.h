#pragma once
#include "net/messages/Mail.h"

/// The mail box.
class MailMenuWindow {
 public:
  /// Asks how many mails are unread, for the menu's badges.
  static Task GetNotYetReadMail() { return NotBuilt("mails"), Task(); }
};

/// Tells of new mails.
class MailNotifyWindow {
 public:
  static void InitNotifyFlag() {}
  static void SetNotifyFlag(MailBoxCategory, bool) { NotBuilt("mails"); }
};
