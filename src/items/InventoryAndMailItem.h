#pragma once
#include "net/messages/Mail.h"

struct ItemElement;

/// Items that a screen needs, in the bag and in mails that are still to be received.
class InventoryAndMailItem {
 public:
  using Bag = InventoryListResponsePacket::Bag;

  struct TargetItemInfo {
    const ItemElement* itemElement;
    int32_t requireNum;
    std::vector<Bag> inventory;
    std::vector<MailBoxData> mail;

    int32_t haveCountInventory() const;
    int32_t haveCountMail() const;
    int32_t haveCount() const { return haveCountInventory() + haveCountMail(); }
    bool enough() const { return haveCount() >= requireNum; }
  };

  /// Numbers of items, and how many are needed. Unknown items are left out.
  explicit InventoryAndMailItem(const std::vector<std::pair<int32_t, int32_t>>& checkitems);
  std::vector<TargetItemInfo>& targetItems() { return targets; }

  // The owner lives until these have ended.
  Task Update();
  Task UpdateInventory();
  Task UpdateMail();
  /// Receives mails until they hold so many.
  Task ReceiveMail(TargetItemInfo* info, int32_t count);
  /// The bag's first one, which may lie in a mail until now; 0 when there is none.
  TaskOf<int64_t> TakeOne(TargetItemInfo* info);
  /// What the bag lacks, or everything.
  Task ReceiveMail(TargetItemInfo* info, bool requireAmountOnly);
  /// After the server has taken them.
  static void ConsumeInventory(TargetItemInfo* info, int64_t uid, int32_t count);

 private:
  std::vector<TargetItemInfo> targets;
};
