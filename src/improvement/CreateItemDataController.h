#pragma once
#include "core/StringTable.h"
#include "data/tables/ClientRecipesData.h"
#include "items/InventoryDataController.h"
#include "net/messages/Improvement.h"

struct ItemUses;

/// What a crafting shop offers, and what it takes.
class CreateItemDataController {
 public:
  using Recipe = const ClientRecipesElement*;
  enum class DispType : int32_t { Item, Gold, ArenaCoin, Shard, Gem };
  /// The price of a recipe, for one unit.
  struct MaterialInfo {
    DispType moneyType = DispType::Item;
    const ItemElement* itemElement = nullptr;  ///< null for currencies
    InventoryDataController::Bags stacks;      ///< what pays, the first one first
    int32_t canCreateNum = 0;                  ///< how many units the player can pay
    int64_t possessionNum = 0, requireNumPerUnit = 0;
    /// Takes one unit's material off the stacks, and tells which ones gave it.
    std::vector<int64_t> TakeUnit();
  };
  /// What comes out.
  struct CreateInfo {
    DispType moneyType = DispType::Item;
    const ItemElement* itemElement = nullptr;
    int64_t possessionNum = 0;
    int64_t createNumPerUnit = 1;  ///< a coupon is worth its money
    int64_t createdNum = 0;
  };

  Task Initialize(int32_t shopNo);
  Task UpdateInfo();
  /// By category.
  std::vector<std::vector<Recipe>> categorizeRecipeList;

  bool EnableRecipe(const ClientRecipesElement& recipe) const;
  MaterialInfo GetMaterialInfo(const ClientRecipesElement& recipe) const;
  CreateInfo GetCreateInfo(const ClientRecipesElement& recipe) const;
  /// Without a limit there is none.
  std::optional<int64_t> Remaining(const ClientRecipesElement& recipe) const;
  /// Why it can't be used at present; empty when it can.
  std::string Refusal(const ClientRecipesElement& recipe) const;
  /// Shows what came of it.
  Task Create(Recipe recipe, int32_t count);

 private:
  bool HasKeyMaterial(const ClientRecipesElement& recipe) const;
  static Task OpenBoxes(std::shared_ptr<ItemUses> uses, std::vector<int64_t> boxes, int32_t count);
  int32_t shopNo = 0;
  InventoryAndEquipDataController inventory{
      {InventoryType::BAG, InventoryType::BAG_EQUIP, InventoryType::AVATAR_GARAGE}};
  std::map<int32_t, int64_t> createdCount;  // by recipe, in the current period
};

/// The rules that all crafting screens share.
class RecipeUtil {
 public:
  static bool CheckOpenByAchieveRecipe(const ClientRecipesElement& recipe);
  /// What was made in all, and how it ended.
  static std::pair<std::vector<AmountItemInfo>, ServerApiResult> CollectCreationResult(
      const std::vector<CreationListResponsePacket::CreationList>& infos);
  static TextKey FailureOf(ServerApiResult result);
};
