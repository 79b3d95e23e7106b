#include "app/CharacterListDatas.h"

#include "api/Exchange.h"
#include "core/Collections.h"
#include "net/NetManager.h"

Task CharacterListDatas::UpdateCharaInfo() {
  constexpr double timeOut = 60;
  chrAvatar2Packets.clear();
  charaListRes.reset();
  auto listening = NetManager::inst->packetRecieveEvent.Listen([this](int32_t, const PacketPtr& packet) {
    if (auto look = MessageIn<ChrAvatar2ResponsePacket>(packet)) chrAvatar2Packets.push_back(*look);
  });
  charaListRes = co_await Exchange<ChrListResponsePacket>(ChrListRequestPacket(), timeOut);
  if (!charaListRes) chrAvatar2Packets.clear();
}

Task CharacterListDatas::UpdateCharaInfoWithAuth() {
  co_await NetManager::inst->StartAuth();
  co_await UpdateCharaInfo();
  NetManager::inst->EndAuth();
}

CharacterListDatas::CharaInfo CharacterListDatas::FindCharaInfo(int32_t playerNo) const {
  auto& all = charaListRes->inCharaInfo;
  auto found = std::ranges::find(all, playerNo, &CharaInfo::inCharaNo);
  return found == all.end() ? CharaInfo() : *found;
}

const ChrAvatar2ResponsePacket* CharacterListDatas::FindAvatarInfo(int32_t playerNo) const {
  return FindIn(chrAvatar2Packets, playerNo, &ChrAvatar2ResponsePacket::inCharactorNumber);
}

std::shared_ptr<PlayerInfo> CharacterListDatas::CreatePlayerInfo(const CharaInfo& chara) const {
  auto info = std::make_shared<PlayerInfo>();
  info->SetInfo(chara);
  if (auto* look = FindAvatarInfo(chara.inCharaNo)) info->SetInfo(*look);
  return info;
}
