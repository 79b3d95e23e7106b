#pragma once
#include "net/messages/Friend.h"

/// The players whom the player has blocked.
class BlackListDatas {
 public:
  static int32_t BlackListMax();
  const std::vector<BlackListElement>& BlackList() const { return m_BlackList; }
  bool IsAlreadyGet() const { return m_isAlreadyGet; }
  bool Contains(int32_t charactor_no) const;
  /// Asks for them, unless they are known.
  Task GetBlackListInfo(bool force);
  /// Only here; the server knows it already.
  void Remove(int32_t playerNo);
  /// Asks the player, then blocks somebody: who was a friend or wanted to be one is none any more.
  static Task RegistTask(int32_t charaNo, std::string Name);

 private:
  std::vector<BlackListElement> m_BlackList;
  bool m_isAlreadyGet = false;
};
