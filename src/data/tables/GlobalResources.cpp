#include "data/tables/GlobalResources.h"

#include "data/tables/AchievementData.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/ClientRecipesData.h"
#include "data/tables/ConstData.h"
#include "data/tables/EmotionData.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemGroups.h"
#include "data/tables/ItemLevelData.h"
#include "data/tables/ItemRandomStatusData.h"
#include "data/tables/MotionData.h"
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
      skillData(Add<SkillData>()),
      skillItemData(Add<SkillItemData>()),
      sysMotionData(Add<SysmotionData>()),
      itemGarbageConvertData(Add<ItemGarbageConvertData>()),
      itemData(Add<ItemData>()),
      weaponCategoryData(Add<WeaponCategoryData>()),
      skillTreeNodeList(Add<SkillTreeNodeData>()),
      shopItemData(Add<ShopItemData>()),
      motionMoveData(Add<MotionMoveData>()),
      motionData(Add<MotionData>()),
      skillMotionData(Add<SkillMotionData>()),
      emotionData(Add<EmotionData>()),
      clientRecipesData(Add<ClientRecipesData>()),
      clientRecipesCategoryData(Add<ClientRecipesCategoryData>()),
      achievementData(Add<AchievementData>()),
      itemLevelData(Add<ItemLevelData>()),
      aiSkillSetData(Add<AISkillSetData>()),
      webViewUrlData(Add<WebViewUrlData>()),
      sheatheSettingsData(Add<SheatheSettingsData>()),
      buffIconData(Add<BuffIconData>()),
      tipsData(Add<TipsData>()),
      emotionEffectData(Add<EmotionEffectData>()),
      defaultShortcutData(Add<DefaultShortcutData>()),
      defaultItemsData(Add<DefaultItemsData>()),
      standbyEmotionData(Add<StandbyEmotionData>()),
      itemEquipSetData(Add<ItemEquipSetData>()),
      itemRandomStatusData(Add<ItemRandomStatusData>()),
      itemRandomStatusValueData(Add<ItemRandomStatusValueData>()),
      itemRandomStatusTypeData(Add<ItemRandomStatusTypeData>()),
      itemBuildStatusRateData(Add<ItemBuildStatusRateData>()),
      tacticalItemData(Add<TacticalItemData>()),
      itemFilterGroupData(Add<ItemFilterGroupData>()),
      standbyPoseData(Add<StandbyPoseData>()),
      tutorialData(Add<TutorialData>()),
      tutorialTipsData(Add<TutorialTipsData>()),
      tutorialIntroData(Add<TutorialIntroData>()),
      itemSearchTypeData(Add<ItemSearchTypeData>()),
      randomBoxData(Add<RandomBoxData>()),
      luckyBoxApprisalIconData(Add<LuckyBoxApprisalIconData>()),
      itemRandomStatusRelotteryData(Add<ItemRandomStatusRelotteryData>()),
      itemTierData(Add<ItemTierData>()),
      itemRarityData(Add<ItemRarityData>()),
      itemAttributeData(Add<ItemAttributesData>()),
      itemAttributeLotteryData(Add<ItemAttributeLotteryData>()),
      relicItemValueData(Add<RelicItemValueData>()),
      itemBuildUpMaterialData(Add<ItemBuildUpMaterialData>()),
      charmData(Add<CharmData>()),
      charmBonusData(Add<CharmBonusData>()) {}
