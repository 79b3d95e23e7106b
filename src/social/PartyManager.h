#pragma once
#include "net/messages/Party.h"

class FieldPlayerController;

/// The party that the player is in, and the number by which others find it.
class PartyManager : public Component {
 public:
  static inline Ref<PartyManager> inst;
  static inline int32_t PARTY_MEMBER_MAX = 3;
  static constexpr double UpdateInterval = 5;
  Event<const PartyInfoResponse&> onPartyInfoUpdated;
  Event<bool> onChangedIsPartyCreated, onChangedIsPartyPlaying;

  const PartyInfoResponse& partyInfo() const { return info; }
  bool partyInfoInitialized = false;  ///< the server has told of the party since the login
  const std::vector<PartyMemberInfo>& memberInfoS() const { return info.memberInfoS; }
  int32_t partyNum() const { return static_cast<int32_t>(info.memberInfoS.size()); }
  bool isPartyCreated() const { return partyNum() > 0; }
  /// With somebody else.
  bool isPartyPlaying() const { return partyNum() > 1; }
  int32_t leaderCharaNo() const { return info.leaderInfo.playerNo; }
  /// By somebody else.
  bool isLed() const;
  /// Null without a leader.
  const PartyMemberInfo* leaderInfo() const { return leaderCharaNo() ? &info.leaderInfo : nullptr; }
  bool IsPartyMember(int32_t playerNo) const;
  /// On this field and channel.
  static bool IsHere(const PartyMemberInfo& member);
  /// Of those who are here.
  bool IsPartyMemberBySeatId(SeatNo seat) const;
  /// Where the member stands in the lobby.
  std::optional<int32_t> GetPartyMemberIndex(int32_t playerNo) const;
  static bool isMyRecruit(const PartyAcceptInfo& recruit);
  static void RemoveBlackListFromPartyAcceptInfos(std::vector<PartyAcceptInfo>& infos);

  // --- what the session tells
  TaskHandle<void> GetPartyInfoExec();
  void SetPartyInfo(const PartyInfoResponse& value);
  void MyPartyInfoReset() { SetPartyInfo({}); }
  void PartyReset();
  /// Somebody came or went: the party is asked for soon.
  void OnNoticeSomePartyCommand() { nextInfoGetTime -= UpdateInterval / 2; }

  // --- founding and leaving
  TaskOf<bool> PartyOrganize();
  Task PartySecede();
  /// False when nobody was asked; the player has been told then.
  TaskHandle<bool> Invite(int32_t playerNo, std::string name, std::string message = "");

  // --- the search number; nothing when there is none or it has run out
  static std::optional<int32_t> partySearchID();
  static Task FetchPartySearchNo();
  Task CreatePartySearchNo(bool showMessage);
  static void DisablePartySearchNoRequest();
  /// Asks for a number and joins its party.
  static void PartySearchExec();

  Task OnStarted() override;
  void OnCreated() override { inst = this; }
  void OnUpdate() override;

 private:
  void UpdateRows();
  void ShowMembersInLobby();
  static void ShowPower(FieldPlayerController& character, const PartyMemberInfo& member);
  bool RequestCharaInfo(const PartyMemberInfo& member);
  Task ShowLooks(Ref<FieldPlayerController> character, int32_t playerNo);
  void CheckSyncLeaderMap();
  static void OnChangedIsPartyPlaying(bool playing);
  static void SetSearchNo(std::optional<int32_t> number, int32_t seconds);
  static void ShowPartySearchIdCreateMessage(int32_t seconds);
  static void ShowErrorMessage(ServerApiResult result);
  TaskOf<bool> InviteTask(int32_t playerNo, std::string name, std::string message);
  static Task PartySearchTask();

  static inline std::optional<int32_t> _partySearchID;
  static inline double searchIdExpireTime = 0;
  PartyInfoResponse info;
  std::vector<int32_t> partyMemberRows;  // the player in each place; 0 is free
  double nextInfoGetTime = 0;
};
