#pragma once
#include "app/ServerInfo.h"
#include "core/wordings/api.h"
#include "core/wordings/battleroyale.h"
#include "core/wordings/widgets.h"
#include "types/RuntimePlatform.h"

/// What is built into the client: its servers, the codes of its platforms and languages, and named values of the game.
class GameConstants {
 public:
  // The server, and what lies on it.
  static ServerInfo PublicServerInfo();  ///< for the display language
  static std::string WebAPIHttpHost();
  static std::string WebResURL();
  static std::string MarketURL();
  static std::string GetTermURL(LanguageType language, bool isReview);
  static std::string GetResourceDirPath(RuntimePlatform platform);
  static const std::string& ResourceDirPath();
  static void SetResourceDirPath(RuntimePlatform platform) { SelResDirPath = GetResourceDirPath(platform); }
  static int LoginBonusResetHour();  ///< on the server's clock

  // Codes.
  static std::string WebAPIPlatformCode();
  static std::string WebAPIDistributionCode();
  static int GetPlatformSettingIndex();
  static int GetLocaleSettingIndex(LanguageType language = StringTable::languageType());
  static bool EnableLocaleOnPlatform(LanguageType language);
  static int32_t GetChatLanguageType(LanguageType language);
  static std::string ToLanguageCode(LanguageType language);
  /// As its speakers call it.
  static std::string GetLanguageName(LanguageType language);
  static std::string multiLangResPrefix();
  static std::string multiAllLangResPrefix();

  // What stands beside numbers.
  static const std::string& expPrefix() { return Say(Text::StatusMainUI39); }
  static const std::string& dungeonExpPrefix() { return expPrefix(); }
  static const std::string& goldPrefix() { return Say(Text::Common_GoldPrefix); }
  static const std::string& shardPrefix() { return Say(Text::Common_ShardPrefix); }
  static const std::string& arenaCoinPrefix() { return Say(Text::Common_AremaCoinPrefix); }
  static const std::string& playerLvPrefix() { return Say(Text::Common_PlayerLvShort); }
  static constexpr const char* upgradePointPrefix = "pt";
  static constexpr const char* dungeonLvPrefix = "Lv";
  static constexpr const char* skillLvPrefix = "Lv";
  static constexpr const char* arcanaLvPrefix = "Lv";
  static constexpr const char* attributeRarePrefix = "Lv";
  static constexpr const char* battlePassLvPrefix = "Lv";
  static constexpr const char* relicValueFormat = " +{0}";
  static constexpr const char* treasurePointPrefix = "TP";

  // Identity and limits.
  static constexpr int32_t FEATURE_ID_COMMON = 0;
  static constexpr int32_t FEATURE_ID_NOVICE = 1;
  static constexpr int32_t FEATURE_ID_GM = 255;
  static constexpr int32_t DEFAULT_AVATAR_ID_MALE = 1;
  static constexpr int32_t DEFAULT_AVATAR_ID_FEMALE = 2;
  static constexpr int32_t SEX_MALE = 0;
  static constexpr int32_t SEX_FEMALE = 1;
  static constexpr int64_t MONEY_MIN = 0;
  static constexpr int64_t MONEY_MAX = 20'000'000'000;
  static constexpr int32_t ITEM_INVENTORY_MAX_STACK = 999'999;
  static constexpr int32_t CHAT_SEND_COMMAND_CHAR_MAX = 999;
  static constexpr int32_t INVENTORY_WARNING_PERCENT = 90;
  static constexpr float INVENTORY_WARNING_FILL_RATE = 0.9f;
  static constexpr int32_t DEFAULT_RIGHT_WEAPON_NO = 2010011;
  static constexpr int32_t CastFinishTacticalNo = -1;

  // Time and space.
  static constexpr int32_t LoopMaxMsPerFrame = 33;  ///< for loading, in a frame
  static constexpr float MOVE_SEND_INTERVAL = 0.5f;
  static constexpr float GROUND_ADJUST_Y = 10;

  // Shortcuts.
  static constexpr int32_t oldSlotMax = 6;
  static constexpr int32_t oldPageMax = 5;
  static constexpr int32_t old_ShortcutMaxCount = oldSlotMax * oldPageMax;
  static constexpr int32_t CURRENT_SKILL_SHORTCUT_GROUP_NO = 1;
  static constexpr int32_t SHORTCUT_GROUP_SYSTEM_RESERVED = 2;

  // Emotions of the countdown before a room battle.
  static constexpr int32_t DungeonCountDownEmoitonPre = 2012;
  static constexpr int32_t DungeonCountDownEmoitonAfter = 2013;
  static constexpr float DungeonCountDownAnglePre = 135;
  static constexpr float DungeonCountDownAngleAfter = 315;

  // Resources.
  static constexpr const char* RESOURCE_PATH_SLASH = "/";
  static constexpr const char* RESOURCE_PATH_EFFECT = "effect/";
  static constexpr const char* RESOURCE_PATH_MOB = "monster/";
  static constexpr const char* LOW_QUALITY_SUFFIX = "_low";
  static constexpr const char* resourceBundleClearVersion = "0.0.0.0";  ///< an older download cache is dropped

  // Sprites and colours.
  static constexpr const char* ICON_FRAME_NORMAL_SKILL = "waku";
  static constexpr const char* ICON_FRAME_EMOTION = "waku";
  static constexpr const char* ICON_FRAME_ITEM = "waku_square_01";
  static constexpr const char* ICON_RARITY_FRAME_ITEM[] = {"UIframe_item_n",  "UIframe_item_n",  "UIframe_item_hn",
                                                           "UIframe_item_r",  "UIframe_item_sr", "UIframe_item_ssr",
                                                           "UIframe_item_ur", "UIframe_item_lr"};
  static constexpr Color EMark_Color_Main{1, 0, 0, 1};
  static constexpr Color EMark_Color_Effect{0, 0, 0, 1};
  static constexpr Color EMark_Sub_Color_Main{1, 1, 0, 1};
  static constexpr Color EMark_Sub_Color_Effect{0, 0, 0, 1};
  static constexpr const char* nonBreakSpace = "\u00A0";

  // Entries of the constants table.
  static constexpr const char* PARTY_MAX_MEMBER_CONST_NAME = "PartyMaxMember";
  static constexpr const char* FRIEND_MAX_MEMBER_CONST_NAME = "FriendMaxMember";
  static constexpr const char* BLACKLIST_MAX_MEMBER_CONST_NAME = "BlackListMaxMember";
  static constexpr const char* GUILD_SUB_MASTER_MAX = "GuildSubMasterMax";
  static constexpr const char* GUILD_JOIN_NEED_LEVEL = "GuildJoinNeedLv";
  static constexpr const char* GUILD_CREATE_NEED_LEVEL = "GuildCreateNeedLv";
  static constexpr const char* GUILD_CREATE_NEED_GEM = "GuildCreateCostShopCoin";
  static constexpr const char* GUILD_NAME_CHANGE_NEED_GEM = "GuildChangeNameCostShopCoin";
  static constexpr const char* GUILD_DEFAULT_EMBLEM = "GuildDefaltEmblemNo";
  static constexpr const char* GUILD_MEMBER_MAX = "GuildMemberMax";
  static constexpr const char* GUILD_JOIN_COOLTIME_MIN = "GuildJoinCoolDownMin";
  static constexpr const char* GUILD_CREATE_COOLTIME_MIN = "GuildCreateCoolDownMin";
  static constexpr const char* GUILD_NAME_CHARACTER_LIMIT = "GuildNameMaxCount";
  static constexpr const char* GUILD_BULLET_BOARD_LOG_MAX_COUNT = "GuildBulletBoardLogMaxCount";
  static constexpr const char* GUILD_BULLET_BOARD_MSG_MAX_COUNT = "GuildBulletBoardMsgMaxCount";
  static constexpr const char* GUILD_NOTICE_TEXT_MAX_COUNT = "GuildNoticeTextMaxCount";
  static constexpr const char* GUILD_RECRUIT_TEXT_MAX_COUNT = "GuildRecruitTextMaxCount";
  static constexpr const char* SALON_GENDER_CHANGE_ITEM_NO = "SalonGenderChangeItemNo";
  static constexpr const char* DEFAULT_ITEMS_SET_NO = "DefaultItemsSetNo";
  static constexpr const char* RARE_DROP_THRESHOLD_ITEM_RANK = "RareDropThresholdItemRank";
  static constexpr const char* EQUIP_UPGRADE_SELECT_ITEM_MAX = "BuildupMaxSendItem";
  static constexpr const char* EQUIP_ACCESSORY_EXPANSION = "EquipAccessoriesExpansion";
  static constexpr const char* AVATAR_ACCESSORY_EXPANSION = "AvatarAccessoriesExpansion";
  static constexpr const char* AVATAR_ACCESSORY_EXTEND_ITEMNO = "AvatarAccessoryExtendItemNo";
  static constexpr const char* EQUIP_SET_DEFAULT_SET_NO_MAX = "EquipSetDefaultSetNoMax";
  static constexpr const char* EQUIP_SET_NAME_MAX_CHAR = "EquipSetMaxChar";
  static constexpr const char* MAX_PLAYER_NAME_CHAR = "MaxPlayerNameChar";
  static constexpr const char* LOAD_MONSTERRESOURCE_MAX_NUMBER = "LoadMonsterResourceMaxNumber";
  static constexpr const char* PLAYER_RUN_SPEED_BASE = "PlayerRunSpeedBase";
  static constexpr const char* PLAYER_WALK_SPEED_BASE = "PlayerWalkSpeedBase";
  static constexpr const char* FIGHTING_POWER_COEF_ITEM_RARE = "FightingPowerCoef_ItemRare";
  static constexpr const char* FIGHTING_POWER_COEF_BUILD_UP = "FightingPowerCoef_Buildup";
  static constexpr const char* FIGHTING_POWER_COEF_BUILD_STATUS_RATE = "FightingPowerCoef_BuildStatusRate";
  static constexpr const char* REPAIR_MATERIAL_ITEM_NO = "RepairMaterialItemNo";
  static constexpr const char* ARCAAN_BUILD_COIN_ITEM_NO = "Arcana_BuildCoinItemNo";

  // Effects of the system.
  static constexpr const char* EffectShieldID = "TACTICS_SHIELD";
  static constexpr const char* EffectShieldBreakID = "TACTICS_SHIELD_BREAK";
  static constexpr const char* EffectTransformStartID = "TACTICS_CAHGE";
  static constexpr const char* EffectTransformID = "TACTICS_CAHGE_RING";
  static constexpr const char* EffectHiddingStartID = "TACTICS_SMOKE";
  static constexpr const char* EffectPotionCastID = "TACTICS_POTION";
  static constexpr const char* EffectPotionCastFinishID = "TACTICS_POTION_INVOKE";
  static constexpr const char* EffectTreasureBoxOpenIDBase = "CHEST_OPEN_";
  static constexpr const char* EffectOnePunchKillID = "ONE_HIT_KILL_DEATH";
  static constexpr const char* EffectSuperArmorID = "SUPER_ARMOR";
  static constexpr const char* EffectPickUpItemID = "PICK_UP_ITEM";
  static constexpr const char* EffectPortalCompasID = "EXITPORTAL_ARROW";
  static constexpr const char* EffectPortalCompasTextID = "EXITPORTAL_ARROW_TEXT";

 private:
  static inline std::string SelResDirPath;
};
