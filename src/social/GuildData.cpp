#include "social/GuildData.h"

#include "api/Guilds.h"
#include "api/OwnCharacter.h"
#include "api/Results.h"
#include "app/GameConstants.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/items.h"
#include "core/wordings/social.h"
#include "data/DataText.h"
#include "data/tables/ConstData.h"
#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/LevelsData.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/widgets/dialogs/ImageDialogs.h"

namespace {

constexpr auto emblems = SpritePackManager::AtlasType::GuildEmblem;

int32_t Constant(const char* name, int32_t usual) { return gr().constData.GetValue(name, usual); }

/// Texts whose wordings follow each other, by their number.
GuildUtil::Texts Numbered(std::string_view name, int32_t count) {
  GuildUtil::Texts texts{""};
  for (int32_t i = 1; i <= count; ++i) texts.push_back(Say(fmt::format("{}{}", name, i)));
  return texts;
}
std::string At(const GuildUtil::Texts& list, int32_t index) {
  return index >= 0 && static_cast<size_t>(index) < list.size() ? list[index] : list[0];
}

}  // namespace

// --- GuildDataController

Task GuildDataController::Load(bool force) {
  if (isInit && !force) co_return;
  auto answer = co_await CommonApi::GetGuildInfoStart(guildNo, true, true, true);
  if (!answer) co_return;
  Take(*answer);
  isInit = true;
}
void GuildDataController::Take(const GuildInfoGetRespons& answer) {
  info = answer.info;
  members = answer.member_infoS;
  leaderInfo = answer.guild_master_info();
}
bool GuildDataController::isMyGuild() const {
  return PlayerController::inst && PlayerController::inst->guildNo == guildNo;
}
int32_t GuildDataController::subLeaderCount() const {
  return static_cast<int32_t>(std::ranges::count(members, 1, &GuildMemberInfo::sub_leader_flg));
}
int32_t GuildDataController::LoginMemberCount() const {
  return static_cast<int32_t>(std::ranges::count(members, true, &GuildMemberInfo::login_active));
}
int32_t GuildDataController::MaxMemberCount() const { return GuildUtil::GuildMemberMax(); }

void MyGuildDataController::Take(const GuildInfoGetRespons& answer) {
  GuildDataController::Take(answer);
  guildNo = info.guild_no;
  lastBreakupDateTime = answer.last_dissolve_guild_date;
  lastQuitDateTime = answer.last_quit_guild_date;
  int32_t player = OwnNumber();
  IsLeader = guildNo != 0 && info.leader_no == player;
  IsSubLeader = guildNo != 0 && std::ranges::any_of(members, [=](auto& member) {
                  return member.sub_leader_flg == 1 && member.charactor_no == player;
                });
}

TaskOf<ServerApiResult> MyGuildDataController::Confirm(ServerApiResult result, Function<bool()> isDone) {
  co_await Load(true);
  if (result == GAMEAPIRESULT_TIMEOUT && isDone()) co_return GAMEAPIRESULT_OK;
  co_return result;
}

// --- GuildUtil

int32_t GuildUtil::GuildMemberMax() { return Constant(GameConstants::GUILD_MEMBER_MAX, 30); }
int32_t GuildUtil::GemOfGuildCreate() { return Constant(GameConstants::GUILD_CREATE_NEED_GEM, 3000); }
int32_t GuildUtil::LevelOfGuildCreate() { return Constant(GameConstants::GUILD_CREATE_NEED_LEVEL, 10); }
int32_t GuildUtil::LevelOfGuildJoin() { return Constant(GameConstants::GUILD_JOIN_NEED_LEVEL, 1); }
int32_t GuildUtil::GemOfGuildNameChange() { return Constant(GameConstants::GUILD_NAME_CHANGE_NEED_GEM, 3000); }
int32_t GuildUtil::DefaultEmblemNo() { return Constant(GameConstants::GUILD_DEFAULT_EMBLEM, 1); }
int32_t GuildUtil::GuildJoinCoolDownMin() { return Constant(GameConstants::GUILD_JOIN_COOLTIME_MIN, 600); }
int32_t GuildUtil::GuildCreateCoolDownMin() { return Constant(GameConstants::GUILD_CREATE_COOLTIME_MIN, 600); }
int32_t GuildUtil::GuildNameMaxCount() { return Constant(GameConstants::GUILD_NAME_CHARACTER_LIMIT, 12); }
int32_t GuildUtil::GuildNoticeTextMaxCount() { return Constant(GameConstants::GUILD_NOTICE_TEXT_MAX_COUNT, 0); }
int32_t GuildUtil::GuildRecruitTextMaxCount() { return Constant(GameConstants::GUILD_RECRUIT_TEXT_MAX_COUNT, 0); }
int32_t GuildUtil::GuildBulletBoardMsgMaxCount() {
  return Constant(GameConstants::GUILD_BULLET_BOARD_MSG_MAX_COUNT, 0);
}
int32_t GuildUtil::GuildSubMasteMax() { return Constant(GameConstants::GUILD_SUB_MASTER_MAX, 2); }

GuildUtil::Texts GuildUtil::GetGuildPolicyList() { return Numbered("DGuildPolicy", 6); }
GuildUtil::Texts GuildUtil::GetGuildAuthList() { return Numbered("DGuildAuthType", 3); }
std::string GuildUtil::GetGuildPolicyName(int32_t policyId) { return At(GetGuildPolicyList(), policyId); }
std::string GuildUtil::GetGuildAuthName(int32_t auth_type) { return At(GetGuildAuthList(), auth_type); }
GuildUtil::Texts GuildUtil::Searched(Texts list) {
  list[0] = Say(Text::DGuildUI2);
  return list;
}

GuildUtil::Texts GuildUtil::GetEditRecruitLvList() {
  constexpr int32_t guildContent = 9;
  auto* content = gr().contentsData.Find(guildContent);
  int32_t unlocked = content ? std::max<int32_t>(1, content->unlockLv) : 1;
  Texts levels{Say(Text::DGuildUI2)};
  for (int32_t i = 1; i <= (gr().levelsData.maxLv() - unlocked - 1) / 5; ++i) {
    levels.push_back(std::to_string(unlocked / 5 * 5 + i * 5));
  }
  return levels;
}

std::string GuildUtil::RegulationCheckForGuildName(const std::string& name) {
  return name.empty() ? name : CommonUtilBase::ReplaceUserInputText(name, false);
}

std::optional<std::string> GuildUtil::NameProblem(const std::string& name) {
  if (name.empty()) return Say(Text::DGuildUI10);
  // A guild is also found by its number.
  return ParseNumber<int64_t>(name) ? std::optional(Say(Text::DGuildUI11)) : std::nullopt;
}
TextKey GuildUtil::NameError(ServerApiResult result, TextKey usual) {
  return result == GAMEAPIRESULT_INVAILD_PARAMETER               ? Text::DGuildUI12
         : result == GAMEAPIRESULT_ALREADY_EXIST_SAME_NAME_GUILD ? Text::DGuildUI13
                                                                 : ReasonOf(result, usual);
}

// --- what several pages show

void GuildUtil::ShowEmblem(Image* image, int32_t number) {
  auto& sprites = *SpritePackManager::instance();
  sprites.CancelRequestSprite(image, emblems);
  image->enabled(false);
  auto show = [image](std::shared_ptr<const Sprite> sprite) {
    image->enabled(sprite != nullptr);
    image->sprite(sprite);
  };
  sprites.RequestSprite(image, show, emblems, std::to_string(number));
}
TaskOf<int32_t> GuildUtil::ChooseEmblem(int32_t number) {
  std::vector<ImageSelectDialog::Element> pictures;
  for (int32_t i = 1; i <= GuildEmblemMaxNo; ++i) pictures.push_back({emblems, std::to_string(i)});
  auto chosen = std::make_shared<int32_t>(number);
  Ref dialog = ImageSelectDialog::Create(
      [chosen](bool yes, int32_t index) {
        if (yes) *chosen = index + 1;
      },
      {.title = Say(Text::DGuildUI7)}, pictures, number - 1);
  co_await Gone(dialog);
  co_return *chosen;
}

void GuildUtil::Fill(Dropdown& dropdown, const Texts& choices, int32_t chosen) {
  dropdown.options(choices);
  dropdown.SetSilently(std::clamp(chosen, 0, static_cast<int32_t>(choices.size()) - 1));
}
int32_t GuildUtil::LevelIndex(int32_t level) {
  Texts levels = GetEditRecruitLvList();
  auto place = std::ranges::find(levels, std::to_string(level));
  return place == levels.end() ? 0 : static_cast<int32_t>(place - levels.begin());
}
int32_t GuildUtil::ChosenLevel(const Dropdown& levels) {
  return levels.value() < 1 ? 0 : std::atoi(levels.options()[levels.value()].c_str());
}

std::string GuildUtil::GetLastLoginTimeString(DateTime login_date) {
  if (login_date == DateTime()) return "-----";
  auto hours =
      std::chrono::duration_cast<std::chrono::hours>(SceneManager::serverTimeManager->EmulationTime() - login_date)
          .count();
  if (hours < 24) return Say(Text::GuildMemberInfoUI12, std::clamp<int64_t>(hours, 1, 24));
  if (hours > 7 * 24) return Say(Text::GuildMemberInfoUI10);
  return Say(Text::GuildMemberInfoUI11, hours / 24);
}
std::string GuildUtil::GetLoginStatus(bool logined, int32_t useAutoType, DateTime loginDate) {
  if (!logined) return GetLastLoginTimeString(loginDate);
  return Say(useAutoType == 1 ? Text::FriendMenuUI8 : Text::ProfileUI25);
}
