#pragma once
#include "core/StringTable.h"
#include "engine/Controls.h"
#include "net/messages/Guild.h"

/// A guild and its members.
class GuildDataController {
 public:
  explicit GuildDataController(int32_t guildNo = 0) : guildNo(guildNo) {}
  virtual ~GuildDataController() = default;
  int32_t guildNo;
  GuildInfo info;
  GuildMemberInfo leaderInfo;
  std::vector<GuildMemberInfo> members;
  bool isInit = false;  ///< the server has told of it

  Task Load(bool force = false);
  int32_t subLeaderCount() const;
  int32_t MemberCount() const { return static_cast<int32_t>(members.size()); }
  int32_t LoginMemberCount() const;
  int32_t MaxMemberCount() const;

  // --- what the player may do in it
  virtual bool isMyGuild() const;
  virtual bool CanSendMessage() const { return false; }
  virtual bool CanEditNotice() const { return false; }
  virtual bool CanBreakup() const { return false; }
  virtual bool CanJudgeApply() const { return false; }
  virtual bool CanEditConfig() const { return false; }
  virtual bool CanAppoint() const { return false; }

 protected:
  virtual void Take(const GuildInfoGetRespons& answer);
};

/// The player's own.
class MyGuildDataController : public GuildDataController {
 public:
  DateTime lastBreakupDateTime, lastQuitDateTime;
  bool IsLeader = false, IsSubLeader = false;
  bool IsBelong() const { return info.guild_no != 0; }
  /// Asks how the guild is after a request, and gives what became of that: when its answer was lost, `isDone` looks.
  TaskOf<ServerApiResult> Confirm(ServerApiResult result, Function<bool()> isDone);

  bool isMyGuild() const override { return true; }
  bool CanSendMessage() const override { return IsBelong(); }
  bool CanEditNotice() const override { return IsLeader; }
  bool CanBreakup() const override { return IsLeader; }
  bool CanJudgeApply() const override { return IsLeader || IsSubLeader; }
  bool CanEditConfig() const override { return IsLeader; }
  bool CanAppoint() const override { return IsLeader; }

 protected:
  void Take(const GuildInfoGetRespons& answer) override;
};

/// Limits, costs and texts of guilds.
class GuildUtil {
 public:
  static int32_t GuildMemberMax();
  static int32_t GemOfGuildCreate();
  static int32_t LevelOfGuildCreate();
  static int32_t LevelOfGuildJoin();
  static int32_t GemOfGuildNameChange();
  static int32_t DefaultEmblemNo();
  static constexpr int32_t GuildEmblemMaxNo = 144;
  static int32_t GuildJoinCoolDownMin();
  static int32_t GuildCreateCoolDownMin();
  static int32_t GuildJoinCoolDownHour() { return (GuildJoinCoolDownMin() + 59) / 60; }
  static int32_t GuildCreateCoolDownHour() { return (GuildCreateCoolDownMin() + 59) / 60; }
  static int32_t GuildNameMaxCount();
  static int32_t GuildNoticeTextMaxCount();
  static int32_t GuildRecruitTextMaxCount();
  static int32_t GuildBulletBoardMsgMaxCount();
  static int32_t GuildSubMasteMax();

  using Texts = std::vector<std::string>;
  /// By number; the first one is empty.
  static Texts GetGuildPolicyList();
  static Texts GetGuildAuthList();
  /// Empty for a number that there isn't.
  static std::string GetGuildPolicyName(int32_t policyId);
  static std::string GetGuildAuthName(int32_t auth_type);
  /// The first one says that it plays no part.
  static Texts GetSearchGuildPolicyList() { return Searched(GetGuildPolicyList()); }
  static Texts GetSearchGuildAuthList() { return Searched(GetGuildAuthList()); }
  /// Without the first one.
  static Texts GetEditGuildPolicyList() { return Edited(GetGuildPolicyList()); }
  static Texts GetEditGuildAuthList() { return Edited(GetGuildAuthList()); }
  static Texts GetEditRecruitLvList();
  static std::string RegulationCheckForGuildName(const std::string& name);
  /// Why a guild can't have this name, or nothing.
  static std::optional<std::string> NameProblem(const std::string& name);
  /// Why the server refused a name; `usual` for other reasons.
  static TextKey NameError(ServerApiResult result, TextKey usual);

  // --- what several pages show
  /// Once its picture has come.
  static void ShowEmblem(Image* image, int32_t number);
  /// Lets the player choose; the same one when nothing changes.
  static TaskOf<int32_t> ChooseEmblem(int32_t number);
  /// The nearest choice that there is.
  static void Fill(Dropdown& dropdown, const Texts& choices, int32_t chosen);
  static int32_t LevelIndex(int32_t level);
  /// 0 for any level.
  static int32_t ChosenLevel(const Dropdown& levels);
  static std::string GetLastLoginTimeString(DateTime login_date);
  static std::string GetLoginStatus(bool logined, int32_t useAutoType, DateTime loginDate);

 private:
  static Texts Searched(Texts list);
  static Texts Edited(const Texts& list) { return {list.begin() + 1, list.end()}; }
};
