#pragma once
#include "types/ServerMapping.h"

class ICreate;
class AISkillSetData;
class AchievementData;
class AttackCollisionData;
class AttackCollisionGroupData;
class BuffIconData;
class CharmBonusData;
class CharmData;
class ClientRecipesCategoryData;
class ClientRecipesData;
class ConstData;
class DefaultItemsData;
class DefaultShortcutData;
class EffectData;
class EmotionData;
class EmotionEffectData;
class ItemAttributeLotteryData;
class ItemAttributesData;
class ItemBuildStatusRateData;
class ItemBuildUpMaterialData;
class ItemData;
class ItemEquipSetData;
class ItemFilterGroupData;
class ItemGarbageConvertData;
class ItemLevelData;
class ItemRandomStatusData;
class ItemRandomStatusRelotteryData;
class ItemRandomStatusTypeData;
class ItemRandomStatusValueData;
class ItemRarityData;
class ItemSearchTypeData;
class ItemTierData;
class LuckyBoxApprisalIconData;
class MotionData;
class MotionMoveData;
class RandomBoxData;
class RelicItemValueData;
class SheatheSettingsData;
class ShopItemData;
class SkillData;
class SkillItemData;
class SkillMotionData;
class SkillTreeNodeData;
class StandbyEmotionData;
class StandbyPoseData;
class SysmotionData;
class TacticalItemData;
class TipsData;
class TutorialData;
class TutorialIntroData;
class TutorialTipsData;
class WeaponCategoryData;
class WebViewUrlData;
class WordNGChatData;
class WordOKData;

/// The master data: one object of each table for the whole run, which the loader fills in this order.
class GlobalResources {
  std::vector<std::unique_ptr<ICreate>> tables;
  template <class Table>
  Table& Add();

 public:
  static GlobalResources& instance();
  const std::vector<std::unique_ptr<ICreate>>& all() const { return tables; }

  ServerMappingInfoList serverMappingInfoList;  ///< where the game servers are

  WordOKData& wordOKData;
  WordNGChatData& wordNGChatData;
  ConstData& constData;
  AttackCollisionData& attackCollisionData;
  AttackCollisionGroupData& attackCollisionGroupData;
  EffectData& effectData;
  SkillData& skillData;
  SkillItemData& skillItemData;
  SysmotionData& sysMotionData;
  ItemGarbageConvertData& itemGarbageConvertData;
  ItemData& itemData;
  WeaponCategoryData& weaponCategoryData;
  SkillTreeNodeData& skillTreeNodeList;
  ShopItemData& shopItemData;
  MotionMoveData& motionMoveData;
  MotionData& motionData;
  SkillMotionData& skillMotionData;
  EmotionData& emotionData;
  ClientRecipesData& clientRecipesData;
  ClientRecipesCategoryData& clientRecipesCategoryData;
  AchievementData& achievementData;
  ItemLevelData& itemLevelData;
  AISkillSetData& aiSkillSetData;
  WebViewUrlData& webViewUrlData;
  SheatheSettingsData& sheatheSettingsData;
  BuffIconData& buffIconData;
  TipsData& tipsData;
  EmotionEffectData& emotionEffectData;
  DefaultShortcutData& defaultShortcutData;
  DefaultItemsData& defaultItemsData;
  StandbyEmotionData& standbyEmotionData;
  ItemEquipSetData& itemEquipSetData;
  ItemRandomStatusData& itemRandomStatusData;
  ItemRandomStatusValueData& itemRandomStatusValueData;
  ItemRandomStatusTypeData& itemRandomStatusTypeData;
  ItemBuildStatusRateData& itemBuildStatusRateData;
  TacticalItemData& tacticalItemData;
  ItemFilterGroupData& itemFilterGroupData;
  StandbyPoseData& standbyPoseData;
  TutorialData& tutorialData;
  TutorialTipsData& tutorialTipsData;
  TutorialIntroData& tutorialIntroData;
  ItemSearchTypeData& itemSearchTypeData;
  RandomBoxData& randomBoxData;
  LuckyBoxApprisalIconData& luckyBoxApprisalIconData;
  ItemRandomStatusRelotteryData& itemRandomStatusRelotteryData;
  ItemTierData& itemTierData;
  ItemRarityData& itemRarityData;
  ItemAttributesData& itemAttributeData;
  ItemAttributeLotteryData& itemAttributeLotteryData;
  RelicItemValueData& relicItemValueData;
  ItemBuildUpMaterialData& itemBuildUpMaterialData;
  CharmData& charmData;
  CharmBonusData& charmBonusData;

 private:
  GlobalResources();
};

/// `gr().itemData.Find(itemNo)`
inline GlobalResources& gr() { return GlobalResources::instance(); }
