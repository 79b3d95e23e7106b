#pragma once
#include "net/messages/Account.h"

/// The characters of the account, with their looks, as the game server last told them.
class CharacterListDatas {
 public:
  using CharaInfo = ChrListResponsePacket::LoginCharacterInfo;
  std::shared_ptr<ChrListResponsePacket> charaListRes;  ///< null until an answer has come
  std::vector<ChrAvatar2ResponsePacket> chrAvatar2Packets;
  bool initialized() const { return charaListRes != nullptr; }

  /// Over the session that is open.
  Task UpdateCharaInfo();
  /// Over one of its own.
  Task UpdateCharaInfoWithAuth();

  /// Empty when there is no such character.
  CharaInfo FindCharaInfo(int32_t playerNo) const;
  const ChrAvatar2ResponsePacket* FindAvatarInfo(int32_t playerNo) const;
  /// With which it enters the game.
  std::shared_ptr<PlayerInfo> CreatePlayerInfo(const CharaInfo& chara) const;
};
