#pragma once
#include "core/StringTable.h"
#include "net/messages/Inventory.h"
#include "ui/framework/FrameWindowAbstract.h"

// Giving items away. Each asks the player, tells what came of it, and answers how many went; 0 for none, nothing when
// the server didn't tell.

TaskOf<std::optional<int32_t>> ItemCountConfirmAndSellTask(InventoryListResponsePacket::Bag item);
TaskOf<std::optional<int32_t>> ItemCountConfirmAndDestroyTask(InventoryListResponsePacket::Bag item);

/// Asks how many of a stack. With `sells` it shows what they bring.
TaskOf<int32_t> AskItemCount(InventoryListResponsePacket::Bag item, int32_t most, TextKey title, TextKey message,
                             bool sells = false);

/// How many of a stack the player really wants to throw away; 0 for none.
TaskOf<int32_t> AskDestroyCount(InventoryListResponsePacket::Bag item);
Task ShowDestroyed(InventoryListResponsePacket::Bag item, int32_t count);

/// Hides a menu window while its dialogs are open.
class WindowHider {
 public:
  explicit WindowHider(FrameWindowAbstract* frame) : frame(frame) { Show(false); }
  ~WindowHider() { Show(true); }
  WindowHider(const WindowHider&) = delete;

 private:
  void Show(bool shown);
  Ref<FrameWindowAbstract> frame;
};
