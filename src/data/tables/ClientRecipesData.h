/*
 * Declares the recipes, their categories and the conditions that limit them. The element only
 * answers questions about itself, such as period, locale and achievements; it is up to the caller
 * to combine them. The table finds a recipe by its number or a sorted list by its type.
 */
#pragma once
#include "data/DataAbstract.h"

// Declared only, which is enough for the pointers below and saves including the achievement table
// here.
struct AchievementElement;

struct ClientRecipesCategoryElement {
  int32_t categoryId = 0;
  std::string categoryName;
  int32_t KeyGet() const { return categoryId; }
  void Columns(TableRow& row);
};

class ClientRecipesCategoryData : public DataParseAllDicAbstract<int32_t, ClientRecipesCategoryElement> {
 public:
  ClientRecipesCategoryData();
};

/// What players can craft, and from what.
class ClientRecipesElement {
 public:
  // The default `Non` is a type like the others for the grouping, so such recipes form a list of
  // their own.
  enum class RecipeType : int32_t { Non, Npc, Skill, Evolution };
  enum class ResetType : int32_t { None, Daily, Weekly, Monthly };
  enum class LimitType : int32_t { None, Times, Amount };

  int32_t recipe_no = 0;
  RecipeType recipeType = RecipeType::Non;
  std::string recipe_description;
  int32_t category_id = 0;
  std::string category_name;
  int32_t shop_no = 0;
  uint8_t hide = 0;  ///< shown only above 1
  int32_t sortPriority = 0;
  int32_t usable_skill = 0;
  int32_t materialInfo_item_no = 0, materialInfo_need_count = 0, materialInfo_item_level = 0;
  int32_t key_material_info_item_no = 0, key_material_info_need_count = 0, key_material_info_item_level = 0;
  int32_t productInfo_item_no = 0, productInfo_min_num = 0, productInfo_max_num = 0;
  float productInfo_probability = 0;
  int64_t create_cost = 0;
  int32_t costType = 0;  ///< a `MoneyType`
  std::string success_effect_id, success_sound_id;
  float success_effect_start_time = 0, success_effect_disp_time = 0, success_sound_start_time = 0;
  std::string failue_effect_id, failue_sound_id;
  float failue_effect_start_time = 0, failue_effect_disp_time = 0, failue_sound_start_time = 0;
  int16_t releas_level_min = 0, releas_level_max = 0;
  int32_t minMarketTier = 0, maxMarketTier = 0;
  std::string permitLangCSV;
  DateTime startPeriod = DataAbstract<>::UnlimitStartDate, endPeriod = DataAbstract<>::UnlimitEndDate;
  bool is_origin_check = false;
  // Set by `Columns` from `limitAmount`; code that changes one has to change the other.
  LimitType limitType = LimitType::None;
  int64_t limitAmount = 0;
  // Tells when the limit starts anew, so it matters only together with `limitAmount`.
  ResetType resetType = ResetType::None;
  std::vector<int32_t> triggerAchieveIds;
  bool isORtriggerAchieve = false;  ///< one of them is enough
  int32_t KeyGet() const { return recipe_no; }
  void Columns(TableRow& row);

  /// Without a name of its own, that of the product.
  std::string recipe_name() const;
  std::vector<const AchievementElement*> triggerAchieveElements() const;
  // If false, there are no achievements to check, and `isORtriggerAchieve` has no meaning.
  bool needCheckTrigerAchieves() const { return !triggerAchieveIds.empty(); }
  bool isPermitLocale() const;
  // Both ends count as inside. A recipe without dates keeps the unlimited ones.
  bool isPeriod(DateTime date) const { return startPeriod <= date && date <= endPeriod; }

 private:
  // Private because it may be empty; from outside, `recipe_name()` puts the product's name in its
  // place.
  std::string storedName;
};

class ClientRecipesData : public DataParseAllDicAbstract<int32_t, ClientRecipesElement> {
 public:
  using RecipeType = ClientRecipesElement::RecipeType;

  ClientRecipesData();
  using DataParseAllDicAbstract::Find;
  // A scoped enum does not convert to `int32_t`, so `Find` with a number yields one recipe and
  // with a type a whole list, without confusion.
  const List& Find(RecipeType type) { return GetCategorizedRecipes(type); }
  /// The highest priority first.
  const List& GetCategorizedRecipes(RecipeType type);
  // A reference into the table's index and not a copy, so it must not outlive the table.
  const List& evolutionRecipes() { return GetCategorizedRecipes(RecipeType::Evolution); }

 private:
  // Holds pointers to the table's own elements, grouped by type. `GetCategorizedRecipes` supplies
  // the code that fills it.
  TableIndex<std::unordered_map<RecipeType, List>> categorizedRecipes;
};
