#include "items/ItemUses.h"

#include "net/NetManager.h"

Task ItemUses::Use(std::shared_ptr<ItemUses> uses, int64_t uid, int32_t count) {
  if (!NetManager::inst) co_return;
  auto add = [uses](const std::shared_ptr<InventoryUseResponsePacket>& answer) {
    if (answer->inResult != InventoryUseResponsePacket::OK) {
      uses->failure = answer;
      return;
    }
    ++uses->done;
    std::ranges::copy(answer->gain_itemS, std::back_inserter(uses->gained));
  };
  co_await NetManager::inst->ExchangePacketParallel<InventoryUseResponsePacket>(
      add, InventoryUseRequestPacket{uid, false, 0}, count,
      [uid](const InventoryUseResponsePacket& answer) { return answer.CheckUseItemUniqueNo(uid); });
}
