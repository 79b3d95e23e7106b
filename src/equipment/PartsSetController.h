#pragma once
#include "items/ItemUtil.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

/// The base of the windows in which something is worn on a part. Some slots for accessories are closed at first.
class PartsSetController : public FrameWindowController {
 public:
  /// Why a slot is closed.
  enum class AccessaryKind : int32_t {
    Close,
    Open,
    Close_ExtendedBook,
    Close_FullJoinBonus,
    Close_ExtendedCondition1,
    Close_ExtendedCondition2,
    Close_ExtendedCondition3
  };

 protected:
  /// Opens a slot with an item; a constant of this name has its number. True when it is open now.
  static TaskOf<bool> ExtendAccessoryTask(std::string constName);
  /// One of three slots that need an achievement or an item of their own. Says which, when the player has it not.
  static TaskOf<bool> ExtendConditionAccessoryTask(int32_t conditionIndex);

 private:
  static TaskOf<bool> UsePartsExtensionItem(InventoryListResponsePacket::Bag item);
};

/// The state of a slot in a row of them.
struct ItemInfo {
  enum class SlotStateType : int32_t { NoneSlot, AttachedSlot, SpaceSlot, LockedSlot };
  static SlotStateType GetSlotStateType(int32_t slotNo, int32_t capacity, int32_t unlocked, int32_t attached);
};
