#include "data/tables/GlobalResources.h"

#include "data/tables/AchievementData.h"
#include "data/tables/ArenaData.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/AvatarsData.h"
#include "data/tables/BannerData.h"
#include "data/tables/BattlePassData.h"
#include "data/tables/ClientRecipesData.h"
#include "data/tables/ConstData.h"
#include "data/tables/ContentsData.h"
#include "data/tables/EmotionData.h"
#include "data/tables/FieldData.h"
#include "data/tables/FieldObjectData.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemGroups.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "data/tables/LevelsData.h"
#include "data/tables/LoginBonusData.h"
#include "data/tables/MonsterData.h"
#include "data/tables/MotionData.h"
#include "data/tables/PictorialBookData.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "data/tables/PvPvEBattleRoyalMessageData.h"
#include "data/tables/PvPvEBattleRoyalObjectsData.h"
#include "data/tables/ShopItemData.h"
#include "data/tables/SkillData.h"
#include "data/tables/SkillItemData.h"
#include "data/tables/TutorialData.h"
#include "data/tables/WordData.h"

template <class Table>
Table& GlobalResources::Add() {
  return static_cast<Table&>(*tables.emplace_back(std::make_unique<Table>()));
}

GlobalResources& GlobalResources::instance() {
  static GlobalResources resources;
  return resources;
}

GlobalResources::GlobalResources()
    : wordOKData(Add<WordOKData>()),
      wordNGChatData(Add<WordNGChatData>()),
      constData(Add<ConstData>()),
      attackCollisionData(Add<AttackCollisionData>()),
      attackCollisionGroupData(Add<AttackCollisionGroupData>()),
      effectData(Add<EffectData>()),
      monsterData(Add<MonsterData>()),
      npcData(Add<NPCData>()),
      skillData(Add<SkillData>()),
      skillItemData(Add<SkillItemData>()),
      sysMotionData(Add<SysmotionData>()),
      fieldMonsterData(Add<FieldMonsterData>()),
      fieldMonsterStatusData(Add<FieldMonsterStatusData>()),
      fieldPortalData(Add<FieldPortalData>()),
      fieldData(Add<FieldData>()),
      itemGarbageConvertData(Add<ItemGarbageConvertData>()),
      itemData(Add<ItemData>()),
      weaponCategoryData(Add<WeaponCategoryData>()),
      skillTreeNodeList(Add<SkillTreeNodeData>()),
      charaHairTypeList(Add<CharaHairPartData>()),
      charaFaceTypeList(Add<CharaFacePartData>()),
      shopItemData(Add<ShopItemData>()),
      motionMoveData(Add<MotionMoveData>()),
      motionData(Add<MotionData>()),
      skillMotionData(Add<SkillMotionData>()),
      emotionData(Add<EmotionData>()),
      clientRecipesData(Add<ClientRecipesData>()),
      clientRecipesCategoryData(Add<ClientRecipesCategoryData>()),
      achievementData(Add<AchievementData>()),
      fieldEntranceData(Add<FieldEntranceData>()),
      fieldSpecialData(Add<FieldSpecialData>()),
      itemLevelData(Add<ItemLevelData>()),
      aiSkillSetData(Add<AISkillSetData>()),
      loginBonusDetailData(Add<LoginBonusDetailData>()),
      loginBonusEventData(Add<LoginBonusEventData>()),
      webViewUrlData(Add<WebViewUrlData>()),
      hairSalonTypeData(Add<HairSalonTypeListData>()),
      hairSalonFaceTypeData(Add<HairSalonFaceListData>()),
      sheatheSettingsData(Add<SheatheSettingsData>()),
      charaCreateWeaponData(Add<CharacterCreateWeaponData>()),
      monsterDropData(Add<MonsterDropTableData>()),
      buffIconData(Add<BuffIconData>()),
      tipsData(Add<TipsData>()),
      fixedCameraSettingsData(Add<FixedCameraSettingsData>()),
      previewSettingData(Add<PreviewSettingData>()),
      emotionEffectData(Add<EmotionEffectData>()),
      defaultShortcutData(Add<DefaultShortcutData>()),
      defaultItemsData(Add<DefaultItemsData>()),
      fieldStatusData(Add<FieldStatusData>()),
      fieldObjectData(Add<FieldObjectData>()),
      contentsData(Add<ContentsData>()),
      avatarsData(Add<AvatarsData>()),
      standbyEmotionData(Add<StandbyEmotionData>()),
      pvPvEBattleRoyalData(Add<PvPvEBattleRoyalData>()),
      pvPvEBattleRoyalFieldData(Add<PvPvEBattleRoyalFieldData>()),
      pvPvEBattleRoyalObjectData(Add<PvPvEBattleRoyalObjectsData>()),
      pvPvEBattleRoyalObjectKeeperData(Add<PvPvEBattleRoyalObjectKeeperData>()),
      pvPvEBattleRoyalEnterCountGroupData(Add<PvPvEBattleRoyalEnterCountGroupData>()),
      pvPvEBattleRoyalInGameEventData(Add<PvPvEBattleRoyalInGameEventData>()),
      pvPvEBattleRoyalInGameEventMessageData(Add<PvPvEBattleRoyalInGameEventMessageData>()),
      pvPvEBattleRoyalItemBoostData(Add<PvPvEBattleRoyalItemBoostData>()),
      pvPvEBattleRoyalArcanaData(Add<PvPvEBattleRoyalArcanasData>()),
      pvPvEBattleRoyalArcanaEffectData(Add<PvPvEBattleRoyalArcanaEffectData>()),
      pvPvEBattleRoyalShopObjectLineupData(Add<PvPvEBattleRoyalShopObjectLineupData>()),
      levelsData(Add<LevelsData>()),
      itemEquipSetData(Add<ItemEquipSetData>()),
      itemRandomStatusData(Add<ItemRandomStatusData>()),
      itemRandomStatusValueData(Add<ItemRandomStatusValueData>()),
      itemRandomStatusTypeData(Add<ItemRandomStatusTypeData>()),
      itemBuildStatusRateData(Add<ItemBuildStatusRateData>()),
      tacticalItemData(Add<TacticalItemData>()),
      itemFilterGroupData(Add<ItemFilterGroupData>()),
      characterTitleData(Add<CharacterTitleData>()),
      standbyPoseData(Add<StandbyPoseData>()),
      tutorialData(Add<TutorialData>()),
      tutorialTipsData(Add<TutorialTipsData>()),
      tutorialIntroData(Add<TutorialIntroData>()),
      itemSearchTypeData(Add<ItemSearchTypeData>()),
      randomBoxData(Add<RandomBoxData>()),
      colorData(Add<ColorData>()),
      luckyBoxApprisalIconData(Add<LuckyBoxApprisalIconData>()),
      bannerData(Add<BannerData>()),
      itemRandomStatusRelotteryData(Add<ItemRandomStatusRelotteryData>()),
      itemTierData(Add<ItemTierData>()),
      itemRarityData(Add<ItemRarityData>()),
      itemAttributeData(Add<ItemAttributesData>()),
      itemAttributeLotteryData(Add<ItemAttributeLotteryData>()),
      relicItemValueData(Add<RelicItemValueData>()),
      pvPvEBattleRoyalInGameMessageData(Add<PvPvEBattleRoyalInGameMessageData>()),
      pictorialBookObjectData(Add<PictorialBookData>()),
      pictorialBookObjectLevelData(Add<PictorialBookObjectLevelData>()),
      pvPvEBattleRoyalFieldAreaData(Add<PvPvEBattleRoyalFieldAreaData>()),
      arenaRankData(Add<ArenaRankData>()),
      arenaFieldData(Add<ArenaFieldData>()),
      scoreAttackArenaData(Add<ScoreAttackArenaData>()),
      arenaRewardData(Add<ArenaRewardData>()),
      arenaSeasonData(Add<ArenaSeasonData>()),
      itemBuildUpMaterialData(Add<ItemBuildUpMaterialData>()),
      charmData(Add<CharmData>()),
      charmBonusData(Add<CharmBonusData>()),
      battlePassSeasonData(Add<BattlePassSeasonData>()),
      battlePassSeasonLevelsData(Add<BattlePassSeasonLevelsData>()) {}
