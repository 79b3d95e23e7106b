#pragma once

/// The party that the player is in.
class PartyManager : public Component {
 public:
  void OnCreated() override { inst = this; }
  static inline Ref<PartyManager> inst;
  /// Asks for the members.
  void GetPartyInfoExec() { NotBuilt("the party"); }
  void SetPartyInfo(const struct PartyInfoResponse&) { NotBuilt("the party"); }
  /// The player is in no party any more.
  void MyPartyInfoReset() {}
  /// Somebody came or went: the party is asked for soon.
  void OnNoticeSomePartyCommand() {}
  /// The party has more than one member.
  bool isPartyPlaying() const { return false; }
  Event<bool> onChangedIsPartyPlaying;
  bool isPartyCreated() const { return false; }
  int32_t leaderCharaNo() const { return 0; }
  bool IsPartyMember(int32_t /*playerNo*/) const { return false; }
  bool IsPartyMemberBySeatId(int32_t) const { return false; }
  /// Where the member stands in the lobby.
  std::optional<int32_t> GetPartyMemberIndex(int32_t /*playerNo*/) const { return {}; }
};
