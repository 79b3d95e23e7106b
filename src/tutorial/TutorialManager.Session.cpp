#include "tutorial/TutorialManager.h"
#include "field/PlayerController.h"
#include "net/NetManager.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/FieldPresence.h"
#include "net/messages/Profile.h"

// In the first fields of a new player the tutorial stands between the client and the server.

namespace {

/// What neither leaves the client there nor reaches it.
const std::unordered_set<int32_t>& BlockedPackets() {
  static const std::unordered_set<int32_t> blocked = [] {
    std::unordered_set<int32_t> types = {
        5,   13,  17,  21,   25,    26,    32,    33,    34,    36,    38,    40,    41,    42,    43,    46,
        47,  49,  50,  51,   52,    55,    60,    64,    67,    68,    69,    70,    71,    72,    85,    87,
        114, 122, 123, 124,  125,   128,   129,   140,   141,   143,   170,   176,   188,   189,   190,   202,
        466, 640, 641, 9809, 10241, 10577, 13137, 13138, 32816, 32817, 32818, 32819, 32916, 10095, 10097, 10100};
    for (int32_t battleRoyal = 10065; battleRoyal <= 10090; ++battleRoyal) {
      if (battleRoyal != 10073) types.insert(battleRoyal);
    }
    return types;
  }();
  return blocked;
}

/// Questions that get an empty answer at once.
constexpr int32_t answeredHere[] = {60, 85, 87, 129, 170, 176, 188, 189, 190, 466, 567, 9809, 10241, 10577, 13137};

bool IsOfMatch(InventoryType type) {
  return type == InventoryType::PVPVE_IN_MEMORY_SUBBAG || type == InventoryType::PVPVE_IN_MEMORY_POUCH ||
         type == InventoryType::PVPVE_IN_MEMORY_KILLBAG;
}

}  // namespace

void TutorialManager::InstallHooks() {
  NetManager& net = *NetManager::inst;
  net.requestPacketModifer = [this](const AnyRequest& request) { return SendPacketModify(request); };
  net.receivePacketModifer = [this](int32_t type, const PacketPtr& packet) {
    return ReceivePacketModify(type, packet);
  };
  net.externalSendBuffer = [this] { return ExtraSendPacket(); };
  net.externalReceiveBuffer = [this] { return ExtraReceivePacket(); };
}

AnyRequest TutorialManager::SendPacketModify(const AnyRequest& request) {
  if (!enable()) return request;
  globalState.OnSendPacket(request);
  if (currentChapter) currentChapter->OnSendPacket(request);
  if (!isInPacketBlockMap()) return request;

  if (auto* character = RequestOf<ChrInfoRequestPacket>(request)) {
    if (character->outSeatNumber == PlayerController::inst->seatId) return request;
  } else if (auto* move = RequestOf<MoveDetailRequestPacket>(request)) {
    constexpr double interval = 10;  // a sign of life
    if (nextMoveSendTime < frameClock.realTime) {
      nextMoveSendTime = frameClock.realTime + interval;
      return MoveDetailRequestPacket{{}, move->rot};
    }
  } else if (auto* items = RequestOf<InventoryListByPage2Request>(request)) {
    if (!IsOfMatch(items->type)) return request;
  }
  int32_t type = request->packetId();
  if (std::ranges::count(answeredHere, type)) {
    extraReceivePacketQueue.push_back({type, ResponsePacket::CreatePacket(type)});
  }
  return BlockedPackets().contains(type) ? AnyRequest() : request;
}

PacketPtr TutorialManager::ReceivePacketModify(int32_t packetType, const PacketPtr& packet) {
  if (!enable()) return packet;
  globalState.OnReceivePacket(packetType, packet);
  if (currentChapter) currentChapter->OnReceivePacket(packetType, packet);
  if (!isInPacketBlockMap()) return packet;

  if (auto character = MessageIn<ChrInfoResponsePacket>(packet)) {
    if (character->inSeatNumber == PlayerController::inst->seatId) return packet;
  } else if (auto status = MessageIn<ChrStatResponsePacket>(packet)) {
    status->pvpve_rank_info = {};
  } else if (auto profile = MessageIn<GetCharacterProfileRespons>(packet)) {
    profile->info.pvpve_rank_info = {};
  } else if (auto items = MessageIn<InventoryListByPage2ResponsePacket>(packet)) {
    hasUpgradeWeaponItem |= std::ranges::any_of(
        items->dataS, [this](auto& item) { return std::ranges::count(upgradeRequireItemNos, item.itemNo); });
    return packet;
  }
  return BlockedPackets().contains(packetType) ? nullptr : packet;
}

AnyRequest TutorialManager::ExtraSendPacket() {
  if (!enable()) return {};
  if (AnyRequest request = globalState.ExtraSendPacket()) return request;
  return currentChapter ? currentChapter->ExtraSendPacket() : AnyRequest();
}

TutorialPacket TutorialManager::ExtraReceivePacket() {
  if (!enable()) return {};
  if (!extraReceivePacketQueue.empty()) {
    TutorialPacket packet = extraReceivePacketQueue.front();
    extraReceivePacketQueue.pop_front();
    return packet;
  }
  TutorialPacket packet = globalState.ExtraReceivePacket();
  if (packet.type || !currentChapter) return packet;
  return currentChapter->ExtraReceivePacket();
}
