/*
 * Reads the crafting recipes and their categories, and groups the recipes by type for display. A
 * row is taken cell by cell in the table's order, with some parts skipped and a few values derived
 * on the way. Names and achievements are looked up in other tables through `gr()` only when asked
 * for, so those tables need not be there while the recipes are read.
 */
#include "data/tables/ClientRecipesData.h"

#include "core/CommonUtilBase.h"
#include "data/tables/AchievementData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"

void ClientRecipesCategoryElement::Columns(TableRow& row) {
  row.int32(categoryId, "categoryId");
  row.translated(categoryName, "categoryName", 1);
}

ClientRecipesCategoryData::ClientRecipesCategoryData() : DataParseAllDicAbstract("RecipesCategory") {}

void ClientRecipesElement::Columns(TableRow& row) {
  row.int32(recipe_no, "recipe_no");
  row.translated(storedName, "recipe_name", 2);
  row.int32(usable_skill, "usable_skill");
  row.int32(materialInfo_item_no, "materialInfo_item_no");
  row.int32(materialInfo_need_count, "materialInfo_need_count");
  // Passed over without being stored. The amount has to match the table exactly, or the product
  // columns would be read from the wrong place; the same goes for the other skips.
  row.skip(32);
  row.int32(productInfo_item_no, "productInfo_item_no");
  row.int32(productInfo_min_num, "productInfo_min_num");
  row.int32(productInfo_max_num, "productInfo_max_num");
  row.float32(productInfo_probability, "productInfo_probability");
  row.skip(64);
  row.text(success_effect_id, "success_effect_id");
  row.float32(success_effect_start_time, "success_effect_start_time");
  row.float32(success_effect_disp_time, "success_effect_disp_time");
  row.text(success_sound_id, "success_sound_id");
  row.float32(success_sound_start_time, "success_sound_start_time");
  row.text(failue_effect_id, "failue_effect_id");
  row.float32(failue_effect_start_time, "failue_effect_start_time");
  row.float32(failue_effect_disp_time, "failue_effect_disp_time");
  row.text(failue_sound_id, "failue_sound_id");
  row.float32(failue_sound_start_time, "failue_sound_start_time");
  row.translated(category_name, "category_name", 1);
  row.int32(key_material_info_item_no, "key_material_info_item_no");
  row.int32(key_material_info_need_count, "key_material_info_need_count");
  row.int32(key_material_info_item_level, "key_material_info_item_level");
  // The level of the material stands far from its number and count, next to that of the key
  // material, because the calls follow the table and not the meaning.
  row.int32(materialInfo_item_level, "materialInfo_item_level");
  row.skip(16);
  row.int64(create_cost, "create_cost");
  row.uint8(hide, "hide");
  row.int32(shop_no, "shop_no");
  row.uint8(recipeType, "recipeType");
  row.int16(releas_level_min, "releas_level_min");
  row.int16(releas_level_max, "releas_level_max");
  row.skip(1);
  row.text(permitLangCSV, "permitLangCSV");
  row.date(startPeriod, "startPeriod");
  row.date(endPeriod, "endPeriod");
  row.boolean(is_origin_check, "is_origin_check");
  row.int32(sortPriority, "sortPriority");
  // Without a priority, the recipe's number takes its place, so it has to be read first. Recipe
  // 1205 with priority 0 sorts as 1205 and thus ahead of one with an explicit 50.
  if (sortPriority <= 0) sortPriority = recipe_no;
  row.skip(1);
  row.int64(limitAmount, "limitAmount");
  // Not a column but derived from the amount: 10 gives `Amount`, 0 or less gives `None`. `Times`
  // is never set here.
  limitType = limitAmount > 0 ? LimitType::Amount : LimitType::None;
  row.ids(triggerAchieveIds, "triggerAchieveIds");
  row.boolean(isORtriggerAchieve, "isORtriggerAchieve");
  row.uint8(resetType, "resetType");
  row.int32(costType, "costType");
  row.int32(minMarketTier, "minMarketTier");
  row.int32(maxMarketTier, "maxMarketTier");
  row.int32(category_id, "category_id");
}

std::string ClientRecipesElement::recipe_name() const {
  // The item table is asked only if the recipe has no name. If the product is not found either,
  // the result is the empty stored name.
  auto* product = storedName.empty() ? gr().itemData.Find(productInfo_item_no) : nullptr;
  return product ? product->fullName() : storedName;
}

std::vector<const AchievementElement*> ClientRecipesElement::triggerAchieveElements() const {
  // Resolves the ids on each call and keeps nothing.
  return gr().achievementData.FindAll(triggerAchieveIds);
}

bool ClientRecipesElement::isPermitLocale() const { return CommonUtilBase::CheckPermitLocale(permitLangCSV); }

ClientRecipesData::ClientRecipesData() : DataParseAllDicAbstract("Recipes") {}

const ClientRecipesData::List& ClientRecipesData::GetCategorizedRecipes(RecipeType type) {
  // Static, so that a type without recipes can also be answered with a reference that stays valid.
  static const List none;
  // Passes a builder to the index, which hands back the groups by reference. Recipes that are
  // hidden, out of their period or not meant for the locale are in there too, so callers have to
  // filter.
  auto& types = categorizedRecipes.Get(*this, [this] {
    std::unordered_map<RecipeType, List> made;
    for (auto* recipe : values()) made[recipe->recipeType].push_back(recipe);
    // Sorted once per group while building, highest first. Equal priorities have no fixed order.
    for (auto& [type, recipes] : made) std::ranges::sort(recipes, std::greater(), &ClientRecipesElement::sortPriority);
    return made;
  });
  auto found = types.find(type);
  return found == types.end() ? none : found->second;
}
