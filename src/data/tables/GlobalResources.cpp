/*
 * Creates the tables and holds the one GlobalResources object. The header only forward-declares
 * the table classes, so their full definitions are included here, where they are constructed; a
 * table added to Tables.inc needs its header in this list.
 */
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
  // The cast back from ICreate is valid because the object was just made as a Table. The reference
  // survives growth of the vector, since only the pointers move.
  return static_cast<Table&>(*tables.emplace_back(std::make_unique<Table>()));
}

GlobalResources& GlobalResources::instance() {
  // Built on the first call, once even with several threads. A table's constructor mustn't call
  // gr(), as that would enter this initialization again.
  static GlobalResources resources;
  return resources;
}

// Runs the header's Add calls in declaration order; the tables vector is declared before them and
// so already exists.
GlobalResources::GlobalResources() = default;
