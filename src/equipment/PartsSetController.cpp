#include "equipment/PartsSetController.h"

#include "api/CommonUtil.h"
#include "api/Containers.h"
#include "api/Items.h"
#include "core/Collections.h"
#include "core/Connecting.h"
#include "core/Wordings.h"
#include "core/wordings/api.h"
#include "core/wordings/equipment.h"
#include "core/wordings/items.h"
#include "data/tables/AchievementData.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "ui/framework/Dialogs.h"

using Bag = InventoryListResponsePacket::Bag;

namespace {

Task Tell(std::string message) { return ShowOk({.title = Say(Text::ItemCheckUI1), .message = std::move(message)}); }

/// What lies in the ordinary bag. Says so when the list doesn't come.
TaskOf<CommonApi::ItemList> ListBag() {
  CommonApi::ItemList bag;
  {
    Connecting overlay;
    bag = co_await CommonApi::ListupBagStart();
  }
  if (!bag) co_await Tell(Say(Text::SystemUI1));
  co_return bag;
}

}  // namespace

TaskOf<bool> PartsSetController::UsePartsExtensionItem(Bag item) {
  std::string name = item.itemElement()->fullName();
  if (item.locked) {
    co_await Tell(Say(Text::ItemCheckUI30, name));
    co_return false;
  }
  std::string question = Say(Text::ItemCheckUI7, name) + "\n" + Say(Text::ItemCheckUI11);
  if (!co_await AskYesNo({.title = Say(Text::ItemCheckUI1), .message = question})) co_return false;
  std::shared_ptr<InventoryUseResponsePacket> answer;
  {
    Connecting overlay;
    answer = co_await CommonApi::UseItemStart(item.itemUniqueNo, false, 0);
  }
  bool opened = answer && answer->inResult == InventoryUseResponsePacket::OK;
  co_await Tell(opened ? Say(Text::GuildSkillMenuUI11, name) : Say(answer ? Text::ItemCheckUI12 : Text::AnswerLost));
  co_return opened;
}

TaskOf<bool> PartsSetController::ExtendAccessoryTask(std::string constName) {
  auto* element = gr().itemData.Find(gr().constData.GetValue<int32_t>(constName));
  auto bag = element ? co_await ListBag() : nullptr;
  if (!bag) co_return false;
  if (auto* item = FindIn(bag->inBag, element->itemNo, &Bag::itemNo)) co_return co_await UsePartsExtensionItem(*item);
  co_await Tell(Say(Text::ChallengeDungeonRewardUI31, element->fullName()));
  co_return false;
}

// Nothing calls it yet.
TaskOf<bool> PartsSetController::ExtendConditionAccessoryTask(int32_t conditionIndex) {
  auto* condition = gr().constData.Find(fmt::format("AvatarSlotExtendConditionId{}", conditionIndex + 1));
  if (!condition) co_return false;
  auto* element = gr().itemData.Find(condition->GetValue(1, 0));
  auto bag = co_await ListBag();
  if (!bag) co_return false;
  auto* item = element ? FindIn(bag->inBag, element->itemNo, &Bag::itemNo) : nullptr;
  if (item) co_return co_await UsePartsExtensionItem(*item);

  auto* achievement = gr().achievementData.Find(condition->GetValue(0, 0));
  std::string text = Say(fmt::format("EquipMainUI{}", conditionIndex + 50));
  if (text.empty()) text = Say(Text::EquipMainUI30);
  if (achievement) {
    text = Say(Text::EquipMainUI31, achievement->name);
  } else if (element) {
    text = Say(Text::ChallengeDungeonRewardUI31, element->fullName());
  }
  co_await ShowOk({.message = text});
  co_return false;
}

ItemInfo::SlotStateType ItemInfo::GetSlotStateType(int32_t slotNo, int32_t capacity, int32_t unlocked,
                                                   int32_t attached) {
  if (slotNo >= capacity) return SlotStateType::NoneSlot;
  if (slotNo < attached) return SlotStateType::AttachedSlot;
  return slotNo >= unlocked ? SlotStateType::LockedSlot : SlotStateType::SpaceSlot;
}
