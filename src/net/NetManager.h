#pragma once
#include "engine/SceneObject.h"
#include "net/AskServer.h"
#include "net/LastEnteredInfo.h"
#include "net/TcpSocketWrapper.h"
#include "net/messages/Session.h"
#include "settings/LocalRecords.h"
#include "types/SeatNo.h"
#include "types/TeamType.h"

class FieldPlayerController;
class HomePointReturnControl;
class LoadingWindow;
class PvPvEBattleRoyalController;
struct LoginSequence;
struct FieldElement;
struct ItemElement;
struct MapRadarResponsePacket;
struct MobfieldChangeResponsePacket;
struct MobfieldInResponse;
struct PlayerInfo;
struct PvpNotifyResponsePacket;
struct PvpRoomDetailInfo;

/// The session with the game server: its connection, what is sent and received over it, and the state that lasts as
/// long as the session. Everything received goes to the handler of its number first, then to `packetRecieveEvent`.
class NetManager : public Component {
 public:
  static inline Ref<NetManager> inst;

  void OnCreated() override;
  void OnUpdate() override;

  // --- sending and receiving

  /// False without a connection.
  bool SendPacket(AnyRequest requestPaket, bool flush = true);
  Event<const AnyRequest&> packetSendEvent;
  Event<int32_t, const PacketPtr&> packetRecieveEvent;

  using ReceivePacketInfo = ::ReceivePacketInfo;
  // Through these the tutorial filters what is sent and received, and adds its own.
  Function<AnyRequest(const AnyRequest&)> requestPacketModifer;
  Function<AnyRequest()> externalSendBuffer;
  Function<PacketPtr(int32_t type, const PacketPtr& packet)> receivePacketModifer;
  Function<ReceivePacketInfo()> externalReceiveBuffer;

  static float allPacketExecMaxTime();  ///< milliseconds of a frame
  static float systemPacketExecMaxTime() { return allPacketExecMaxTime() * 0.7f; }

  // --- exchanges: a request and the wait for its answer. Without a connection nothing is sent. `dst` is called only
  // with an answer; it may be absent.

  template <class T>
  using AnswerTo = Function<void(const std::shared_ptr<T>& answer)>;
  template <class T>
  using Match = Function<bool(const T& answer)>;

  /// Takes the first `T` that arrives.
  template <class T>
  ExchangeHandle<T> ExchangePacket(AnswerTo<T> dst, AnyRequest requestPaket, std::optional<double> timeOut = {}) {
    return StartExchange(this, {std::move(requestPaket), IsMessage<T>, {}, Erased(std::move(dst)), timeOut});
  }
  /// Ends with another component than this one.
  template <class T>
  ExchangeHandle<T> ExchangePacketWithOwner(AnswerTo<T> dst, AnyRequest requestPaket, Component* owner) {
    return StartExchange(owner, {std::move(requestPaket), IsMessage<T>, {}, Erased(std::move(dst))});
  }
  /// Takes the first `T` that `match` accepts, and calls `dst` before anybody else sees the message.
  template <class T>
  ExchangeHandle<T> ExchangePacketWithTrap(AnswerTo<T> dst, AnyRequest requestPaket, Match<T> match,
                                           std::optional<double> timeOut = {}) {
    return StartExchange(this, {std::move(requestPaket), IsMessage<T>, Erased(std::move(match)), Erased(std::move(dst)),
                                timeOut, 1, ExchangeKind::Trap});
  }
  /// Sends the request several times and calls `dst` for every answer, as it arrives.
  template <class T>
  ExchangeHandle<T> ExchangePacketParallel(AnswerTo<T> dst, AnyRequest requestPaket, int parallelCount,
                                           Match<T> match = {}) {
    return StartExchange(this, {std::move(requestPaket),
                                IsMessage<T>,
                                Erased(std::move(match)),
                                Erased(std::move(dst)),
                                {},
                                parallelCount,
                                ExchangeKind::Parallel});
  }

  // --- the connection

  std::shared_ptr<TcpSocketWrapper> socketWapper;
  HostAndPort hostAndPort;  ///< the server of the open session
  bool isAuthLogin() const { return socketWapper != nullptr; }
  bool isLogin() const { return socketWapper && isLogined; }
  void CloseSocket();
  void ClearResponsePacket();

  bool isWaitSendPingInterval() const;
  void SendPing();
  int64_t pingMs() const { return m_pingMs; }
  Event<int64_t> onPingUpdated;
  static int64_t pingTimeout();

  // --- authentication, login, and the ways in and out of a field

  enum class ReloginState : uint8_t { Observe, WaitInput, Relogining };
  ReloginState reloginState{};
  ForceDisconnectEventPacket::ForceLogoutType forceLogoutType{};  ///< why the server is about to end the session
  bool isLogined = false;                                         ///< the character is in a field
  bool isLoginProgress = false;
  bool isLoginWorking = false;
  bool duringFieldChange = false;
  bool isLostConnectionInField() const;
  bool isLostConnectionInLoginWorking();
  void StartReloginWithConfirmation();
  void StartConnectionLost();
  TaskHandle<void> ReloginStart(bool in_isLogin = true, bool isAvaUpdate = false);

  /// Signs in at one of the servers, by default the title servers of the world. Gives 16 on success, 0 while another
  /// attempt runs, 3 during a maintenance, 4097 without an answer. With dialogs it goes on until it succeeds.
  TaskHandle<int32_t> StartAuth(std::vector<HostAndPort> candidacyHosts = {}, bool isNoDialog = false);
  void EndAuth() { CloseSocket(); }
  /// Enters the game. Without `info` it is the character that plays already; channel 0 leaves the choice to the server.
  TaskHandle<void> StartLogin(std::shared_ptr<PlayerInfo> info, bool isLogin, bool isTitleLogin, int32_t channel,
                              int32_t mapNo, bool isCheckAppVersion, bool skipBackTitle);
  /// Tells the operators how far a first start has come.
  Task FirstLoginLog(ApplicationConfig::FirstLaunchState state);
  /// Covers the screen, unless it is covered.
  static void FadeOutTask();
  void StartChangeField(const MobfieldChangeResponsePacket& response);
  TaskHandle<void> ChannelChange(int32_t in_ChannelNo);
  TaskHandle<void> StartLobbyMapChange(int32_t mapNo, int32_t channel, bool dialog);
  /// Whether players fight each other there.
  static bool CheckPvPField(const FieldElement* fieldElement);
  static bool CheckPvPField(int32_t fieldNo);
  TaskHandle<void> LoadHomeFieldNo();
  TaskHandle<void> StartReturnHomePointDialog();
  TaskHandle<void> LogoutStart();

  int32_t channelNo = 0;
  int32_t fieldNo = 0;
  int32_t homeFieldNo = 0;
  SeatNo m_seatNo;                                                   ///< the player's own
  int32_t startMobSeatNo = 0;                                        ///< from here on seats are monsters'
  std::shared_ptr<MobfieldChangeResponsePacket> fieldChangePacket;   ///< came during a login
  std::shared_ptr<PvpNotifyResponsePacket> pvpNotifyResponsePacket;  ///< came before its room
  std::shared_ptr<MapRadarResponsePacket> radar;                     ///< whom it last found on this field
  double radarEndTime = 0;
  bool isMapStackHomeReturnReqesting = false;
  bool MailWaitCheck = false;
  int64_t lastChatHistoryNo = 0;
  LastEnteredInfo lastEnteredInfo;
  /// What a dead player chose, or what was left to it.
  enum class ReturnType : int32_t { Return, Revive, ReviveItem, Retry, Watch };
  Ref<HomePointReturnControl> returnHomeDialog;
  std::string causeOfDeathText;     ///< for the dialog after a death
  bool delayedForceGiveUp = false;  ///< the same
  std::vector<std::pair<std::string, std::vector<std::string>>> reservePortralCommands;  ///< came during a login
  static inline std::vector<int32_t> deletePortalId;                                     ///< the same
  int32_t opcDispMaxCount = 25;                                                          ///< other players in sight
  /// Builds the character's look anew from what the server knows of its equipment. False when it doesn't tell.
  TaskHandle<bool> AvatarUpdate(Ref<FieldPlayerController> fieldPlayerCtrl, std::shared_ptr<PlayerInfo> info = {});
  /// When the page with news was shown last, and for which data.
  static DateTime lastInfomationDispDate();
  static void lastInfomationDispDate(DateTime value);
  static std::string lastInfomationDispDatRevision();
  static void lastInfomationDispDatRevision(const std::string& value);
  static inline float moveSendInterval = 0.5f;

  // What the authentication said of the account.
  int32_t banLv = 0;
  int32_t dispBanLv = 0;
  bool isBanAccountMove = false;
  int32_t banLostHour = 0;
  int32_t banTradeLostHour = 0;
  DateTime banStartTime;
  bool isInspection = false;
  std::optional<DateTime> firstBootDateTime;
  std::string termAgreeTime;
  bool isTermAgreeTime() const { return !termAgreeTime.empty(); }

  // --- hits that don't count

  bool isDamageAnnul() const { return damageAnnul || isTimedDamageAnnul(); }
  void isDamageAnnul(bool value) { damageAnnul = value; }
  bool isTimedDamageAnnul() const { return frameClock.realTime < damageAnnulEnd; }
  /// Never cuts a longer time short, unless forced.
  void SpecifiedSecondDamageAnnul(float time, bool isForce);
  void SpecifiedSecondDamageAnnulStop() { damageAnnulEnd = 0; }

  // --- the loaded map, and the window over its loading

  struct MapSpecialState {
    bool show_staff_hitpoint = false;
  };
  MapSpecialState mapSpcState;
  static const uint32_t cameraCullingMask;  ///< what the field's camera sees
  SceneObject* currentMapObj() const { return mapObject; }
  SceneObject* currentMapCol() const { return mapGround; }  ///< the ground's collider
  void currentMapObj(SceneObject* value);
  Event<SceneObject*> onMapObjectUpdate;

  Ref<LoadingWindow> loadingComponent;
  int32_t progress_max = 0;
  int32_t progress_current = 0;
  /// A file's name as error messages show it, so that players don't read names of things to come.
  static std::string EncodeResourceName(const std::string& name);
  void InitProgressIndex() { progress_max = progress_current = 0; }
  void CreateLoadingWindow(std::optional<int32_t> fieldNo = {});
  void DestroyLoadingWindow();
  void DestroyLoadingWindowNow();
  void UpdateProgress();

  // --- the other characters of the field. The server names them by their seats; who isn't known yet is asked for, and
  // comes when there is room. Rotations are angles in degrees.

  enum class CharaInfoPlayerType : int32_t { Unknown, Opc, Mob };
  struct CharaInfoRequest {
    SeatNo seatId;
    double waitEndTime;
    Vector3 position;
    CharaInfoPlayerType playerType;
    bool ignore_range = false;
    std::optional<Vector3> chrInfoReqRot;
    bool forcePrefer = false;
    bool isSpawnNow = false;  ///< it appears with an effect
    bool isFinishWaitTime() const { return waitEndTime < frameClock.realTime; }
  };
  struct ChrInfoRetryWait {
    SeatNo seatId;
    double waitEndTime;
    bool forcePrefer = false;
    bool isFinishWaitTime() const { return waitEndTime < frameClock.realTime; }
  };
  std::vector<CharaInfoRequest> charaInfoRequestList;
  std::vector<ChrInfoRetryWait> chrInfoReqRetryWaitList;  ///< seats that are not asked for again so soon
  void ClearInfoReqRetryWaitList() { chrInfoReqRetryWaitList.clear(); }
  int32_t GetCharaInfoRequestCount(CharaInfoPlayerType type) const;
  /// Null while it isn't there; then the server is asked for it.
  FieldPlayerController* GetFieldPlayerCtrlWithRequest(SeatNo seatId, Vector3 position, bool isForcePrefer,
                                                       bool ignore_range, std::optional<Vector3> rot, bool isSpawnNow);
  void MoveCharacter(SeatNo seat, std::optional<Vector3> pos, std::optional<Vector3> rot, bool force_prefer,
                     bool ignore_range);
  void MoveCharacterImmediate(SeatNo seat, std::optional<Vector3> pos, bool force_prefer, bool ignore_range);
  /// Places the local player; on home and lobby fields where the menus want it.
  static void SetCharacterPosition(const FieldElement& fieldElement, Vector3 position, Vector3 rotation,
                                   bool adjustHeight);

  // --- what the local player does; nothing is sent while it may not do it

  void SendAttack(int32_t skill_no, int64_t hitAreaNo, SeatNo seatId, float length, Vector3 hit_pos, Vector3 col_angle,
                  int32_t partNumber);
  void SendDefense(int32_t skill_no, int64_t hitAreaNo, SeatNo seatId, float length, Vector3 hit_pos, Vector3 col_angle,
                   bool isAllyHit);
  void SendSummonMobAttack(int32_t skill_no, int64_t hitAreaNo, SeatNo attacker, SeatNo defender, float length,
                           Vector3 hit_pos, Vector3 col_angle, int32_t partNumber);
  void SendSummonMobDefense(int32_t skill_no, int64_t hitAreaNo, SeatNo attacker, SeatNo defender, float length,
                            Vector3 hit_pos, Vector3 col_angle, bool isAllyHit);
  void SendMove(Vector3 pos, Vector3 rot);
  void SendJump(Vector2 input, Vector3 pos);
  void SendAdjustMove(int32_t skillNo, Vector3 target, Vector3 pos, bool tgtPosSelected);
  void SendCastSpell(int32_t skillNo, Vector3 target, Vector3 pos, bool tgtPosSelected);
  void SendInvokeSkill(int32_t skillNo, Vector3 target, Vector3 pos, bool tgtPosSelected, int64_t consumeItemUid);
  void SendUIOpen(bool open);

  // --- text commands of the server
  using Arguments = std::vector<std::string>;
  void DoCommand(const std::string& command, const Arguments& argS);
  /// Notices that come as such a command.
  void DoSystemNotifyChatLog(const std::string& command, const Arguments& argS);

  // --- work that waits its turn

  std::deque<Function<Task()>> asyncProcessOrderQueue;
  void ClearAsycnOrderProcess();

  // --- handlers of what the server sends on its own

  Event<int32_t, int32_t> onPlayerHpUpdate;      ///< player, percent
  Event<int32_t, int32_t> onPlayerDLevelUpdate;  ///< player, level
  Event<> onRadarUpdate;
  Event<> onGuildUpdated;

  struct SystemPacketMeta {
    bool isBlocked;
    void (*action)(NetManager& manager, const PacketPtr& packet);
  };
  static const std::unordered_map<int32_t, SystemPacketMeta>& systemPacketMetaDictionary();

#define PUSH(number, Message, isBlocked) void ExcuteSystemPacketEvent_##number(const struct Message& message);
#include "net/Pushes.inc"
#undef PUSH
  void ExecuteSystemPacketEvent_PACKET_TYPE_COMMAND_BIN(const struct CommandBinaryPacket& message);
  void ExcuteSystemPacketEvent_PACKET_TYPE_CHRINFO(const struct ChrInfoResponsePacket& message);
  void ExcuteSystemPacketEvent_PACKET_TYPE_DUNGEON_ENEMY_COUNT_NOTIFY(const struct DungeonEnemyRest& message);

 private:
  friend struct LoginSequence;
  friend TaskHandle<PacketPtr> AskServer(AnyRequest request, PacketTest isAnswer, std::optional<double> timeOut);
  bool MayHit() const;
  bool MayAct() const;
  /// Replaces the world's servers by what the server knows of them.
  Task UpdateServerMapping();
  void StopPing() { pingSentTime.reset(); }
  TaskHandle<void> StartLogin(LoginSequence login);
  TaskHandle<void> loginTask;  ///< the last one: there is one at a time
  static std::string FailureText(int32_t authResult);
  static constexpr const char* noSuchMap = "404_NF_MAP";
  /// Gives what can't be loaded, or an empty text.
  TaskOf<std::string> ChangeField(std::shared_ptr<MobfieldInResponse> entry, std::shared_ptr<PvpRoomDetailInfo> room);
  static void LeaveRoom();
  Task ReturnHomePoint();
  Task Logout();
  void ForgetPlayer();
  Task LobbyMapChange(int32_t mapNo, int32_t channel, bool dialog);
  TaskOf<std::shared_ptr<MobfieldInResponse>> EnterLobby(std::vector<HostAndPort> hosts, int32_t channel);
  void TellConnectionLost(const char* message, bool backToTitle);
  std::array<double, 3> reloginLastTimes{};  // the oldest first; 0: none
  TaskOf<int32_t> Authenticate(std::vector<HostAndPort> hosts);
  TaskOf<int32_t> AuthenticateWithDialogs(std::vector<HostAndPort> hosts);
  std::optional<double> lastAuthTryTime;  // while an authentication runs

  enum class ExchangeKind : uint8_t { First, Trap, Parallel };
  struct Expected {
    AnyRequest request;
    PacketTest isAnswer;
    PacketTest match;
    Function<void(const PacketPtr&)> dst;
    std::optional<double> timeOut = {};
    int count = 1;
    ExchangeKind kind = ExchangeKind::First;
  };
  TaskHandle<PacketPtr> StartExchange(Component* owner, Expected expected);
  TaskOf<PacketPtr> Exchange(Expected expected);
  template <class T>
  static Function<void(const PacketPtr&)> Erased(AnswerTo<T> dst) {
    if (!dst) return {};
    return [dst](const PacketPtr& packet) { dst(MessageIn<T>(packet)); };
  }
  template <class T>
  static PacketTest Erased(Match<T> match) {
    if (!match) return {};
    return [match](const PacketPtr& packet) { return match(*MessageIn<T>(packet)); };
  }

  void ExecuteReceivePacket();
  void TakeReceivedPackets();
  bool Execute(const ReceivePacketInfo& received, double elapsed);
  void SendPacketExternal();
  void CheckStartAsyncProcess();
  void Resume();
  void StartPingInterval();
  int64_t pingWait() const;  ///< milliseconds since a ping that has no answer yet
  bool linkIsLost() const;
  bool isLostAtTitle() const;

  std::vector<ReceivePacketInfo> responsePacketBufferCurrent, responsePacketBufferNext;
  std::optional<double> pingSentTime;  // while its answer is awaited
  double pingSendNextTime = 0;
  int64_t m_pingMs = 0;
  std::optional<double> connectionLostTime;
  using Characters = std::vector<Ref<FieldPlayerController>>;
  struct Newcomer;
  bool CheckSendCharaInfoRequest(CharaInfoPlayerType type, const Newcomer& newcomer);
  bool CheckAddOtherPlayer(const Newcomer& newcomer);
  bool CheckAddOtherPlayer(const Newcomer& newcomer, TeamType teamType);
  bool CheckAddMob(const Newcomer& newcomer, bool isOwnSummonMob);
  static FieldPlayerController* FindWhoGivesWay(const Characters& shown, const Newcomer& newcomer,
                                                std::optional<TeamType> allyTeamType = {});
  std::optional<CharaInfoRequest> TakeCharaInfoRequest(SeatNo seat);
  void WaitForRetry(SeatNo seat, bool forcePrefer, double seconds = 1);
  void EndSessionWithUnknownData();
  double lastOpcRemoveTime = 0;

  template <class Act>
  void LetAct(SeatNo seat, Vector3 position, bool force_prefer, bool ignore_range, const Act& act);
  void Die(FieldPlayerController& character, const HitSkillResponsePacket& message);
  static void AfterMatchGain(PvPvEBattleRoyalController& match, const ItemElement& item, bool toPouch);
  static void OnPickedUp(int32_t dropUid);
  static void TellPickFailed(const DropPickResponsePacket& message);

  bool damageAnnul = false;
  double damageAnnulEnd = 0;
  Ref<SceneObject> mapObject, mapGround;
  bool isDuringAsyncProcessing = false;
};
