#include "improvement/CreateItemDataController.h"

#include "api/Items.h"
#include "app/GameSystem.h"
#include "core/CommonUtilBase.h"
#include "core/Format.h"
#include "data/tables/AchievementData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "net/ServerTimeManager.h"
#include "progress/AchievementManager.h"
#include "shop/GemManager.h"
#include "ui/widgets/InformTextWindow.h"
#include "ui/widgets/dialogs/ItemGetDialog.h"

using Table = StringTable;
using SubKind = ItemElement::NewItemSubKind;

// --- the shared rules

bool RecipeUtil::CheckOpenByAchieveRecipe(const ClientRecipesElement& recipe) {
  auto cleared = [](int32_t id) { return AchievementManager::ContainsCleared(id); };
  auto& triggers = recipe.triggerAchieveIds;
  return triggers.empty() ||
         (recipe.isORtriggerAchieve ? std::ranges::any_of(triggers, cleared) : std::ranges::all_of(triggers, cleared));
}

std::pair<std::vector<AmountItemInfo>, ServerApiResult> RecipeUtil::CollectCreationResult(
    const std::vector<CreationListResponsePacket::CreationList>& infos) {
  std::vector<AmountItemInfo> made;
  auto result = GAMEAPIRESULT_OK;
  for (auto& info : infos) {
    if (info.result != GAMEAPIRESULT_OK) {
      result = info.result;
      continue;
    }
    auto known = std::ranges::find(made, info.item_no, &AmountItemInfo::item_no);
    if (known == made.end()) known = made.insert(made.end(), {info.item_no, 0});
    known->item_amount += info.amount;
  }
  return {made, result};
}

Table::TableData RecipeUtil::FailureOf(ServerApiResult result) {
  switch (result) {
    case GAMEAPIRESULT_INVAILD_STATE:
    case GAMEAPIRESULT_INVENTRY_STACK_OVERFLOW:
    case GAMEAPIRESULT_INVENTRY_WEIGHT_OVER:
    case GAMEAPIRESULT_INVENTRY_MAYBE_STACK_OVERFLOW:
      return Table::ItemDetailUI50;
    case GAMEAPIRESULT_CREATE_LIMIT_COUNT_MAX:
      return Table::CreateUI28;
    case GAMEAPIRESULT_CREATE_AUTO_USE_FAILED:
      return Table::CreateUI65;
    default:
      return Table::ItemCreateSkillUI3;
  }
}

// --- which recipes there are

Task CreateItemDataController::Initialize(int32_t shop) {
  shopNo = shop;
  return UpdateInfo();
}

Task CreateItemDataController::UpdateInfo() {
  co_await inventory.Initialize();
  createdCount.clear();
  if (auto limits = co_await CommonApi::GetCreationLimitStart()) {
    for (auto& entry : limits->list) createdCount[entry.recipeNo] = entry.amount;
  }
  categorizeRecipeList.clear();
  for (Recipe recipe : gr().clientRecipesData.Find(ClientRecipesElement::RecipeType::Npc)) {
    if (!EnableRecipe(*recipe) || !HasKeyMaterial(*recipe)) continue;
    auto group = std::ranges::find_if(
        categorizeRecipeList, [&](auto& recipes) { return recipes.front()->category_id == recipe->category_id; });
    group == categorizeRecipeList.end() ? void(categorizeRecipeList.push_back({recipe})) : group->push_back(recipe);
  }
}

bool CreateItemDataController::EnableRecipe(const ClientRecipesElement& recipe) const {
  constexpr uint8_t shown = 2;
  int32_t tier = PlayerController::inst ? PlayerController::inst->playerStatus.marketTier() : 0;
  bool outgrown = recipe.maxMarketTier > 0 && recipe.maxMarketTier < tier;
  return recipe.shop_no == shopNo && recipe.isPermitLocale() && recipe.hide >= shown &&
         recipe.isPeriod(SceneManager::serverTimeManager->EmulationTime()) && !outgrown && recipe.usable_skill < 1;
}

bool CreateItemDataController::HasKeyMaterial(const ClientRecipesElement& recipe) const {
  if (recipe.key_material_info_item_no < 1 || recipe.key_material_info_need_count < 1) return true;
  return inventory.GetPossessionCount([&](const InventoryListResponsePacket::Bag& item) {
    bool upgraded = !item.itemElement() || !item.itemElement()->isEquipment() ||
                    item.upgrade_count >= recipe.key_material_info_item_level;
    return item.itemNo == recipe.key_material_info_item_no && upgraded;
  }) >= recipe.key_material_info_need_count;
}

std::optional<int64_t> CreateItemDataController::Remaining(const ClientRecipesElement& recipe) const {
  if (recipe.limitType == ClientRecipesElement::LimitType::None) return {};
  auto created = createdCount.find(recipe.recipe_no);
  return std::max<int64_t>(0, recipe.limitAmount - (created == createdCount.end() ? 0 : created->second));
}

std::string CreateItemDataController::Refusal(const ClientRecipesElement& recipe) const {
  if (Remaining(recipe).value_or(1) < 1) return Table::GetStringTable(Table::CreateUI17);
  if (!RecipeUtil::CheckOpenByAchieveRecipe(recipe)) {
    std::string names;
    for (auto* achievement : recipe.triggerAchieveElements()) {
      names += (names.empty() ? "" : "\n") + (achievement ? achievement->name : "???");
    }
    return Table::GetStringFormat(Table::AchievementMenuUI5, " ", names, " ");
  }
  int32_t tier = PlayerController::inst ? PlayerController::inst->playerStatus.marketTier() : 0;
  if (recipe.minMarketTier < 1 || tier >= recipe.minMarketTier) return {};
  auto* mode = gr().pvPvEBattleRoyalData.FindInTier(recipe.minMarketTier);
  return Table::GetStringFormat(Table::CreateUI71, mode ? Format("{0:N0}", mode->needInspection) : "???");
}

// --- one recipe

CreateItemDataController::MaterialInfo CreateItemDataController::GetMaterialInfo(
    const ClientRecipesElement& recipe) const {
  MaterialInfo info;
  if (recipe.create_cost < 1) {
    info.itemElement = gr().itemData.Find(recipe.materialInfo_item_no);
    info.requireNumPerUnit = recipe.materialInfo_need_count;
    if (auto held = inventory.Search(recipe.materialInfo_item_no)) {
      info.itemUid = held->itemUniqueNo, info.possessionNum = held->itemCount;
    }
  } else if (PlayerController::inst) {
    auto& status = PlayerController::inst->playerStatus;
    info.requireNumPerUnit = recipe.create_cost;
    switch (static_cast<MoneyType>(recipe.costType)) {
      case MoneyType::Gold:
        info.moneyType = DispType::Gold, info.possessionNum = status.money();
        break;
      case MoneyType::ArenaCoin:
        info.moneyType = DispType::ArenaCoin, info.possessionNum = status.gx();
        break;
      case MoneyType::Shard:
        info.moneyType = DispType::Shard, info.possessionNum = status.shard();
        break;
      default:
        break;
    }
  }
  if (info.requireNumPerUnit > 0) info.canCreateNum = static_cast<int32_t>(info.possessionNum / info.requireNumPerUnit);
  return info;
}

CreateItemDataController::CreateInfo CreateItemDataController::GetCreateInfo(const ClientRecipesElement& recipe) const {
  CreateInfo info;
  auto created = createdCount.find(recipe.recipe_no);
  if (created != createdCount.end()) info.createdNum = created->second;
  auto* product = info.itemElement = gr().itemData.Find(recipe.productInfo_item_no);
  if (!product) return info;
  if (product->isGoldCoupon()) {
    info.moneyType = DispType::Gold, info.createNumPerUnit = product->sellPriceGold;
    info.possessionNum = PlayerController::inst ? PlayerController::inst->playerStatus.money() : 0;
  } else if (product->isGemCoupon()) {
    info.moneyType = DispType::Gem, info.createNumPerUnit = product->generalValue1;
    info.possessionNum = GameSystem::inst->gemManager->data.gem;
  } else if (product->itemSubKindType() != SubKind::RANDOM_BOX) {
    auto held = inventory.Search(product->itemNo);
    info.possessionNum = held ? held->itemCount : 0;
  }
  return info;
}

// --- making it

TaskOf<bool> CreateItemDataController::Create(Recipe recipe, int32_t count) {
  int64_t material = GetMaterialInfo(*recipe).itemUid;
  CreatinListRequest request{recipe->recipe_no, {}};
  for (int32_t i = 0; i < count; ++i) request.Add(material ? std::vector{material} : std::vector<int64_t>(), false);
  CommonUtilBase::CreateConnectDialog(0.5f);
  auto answer = co_await CommonApi::CreationStart(request);
  std::vector<AmountItemInfo> made;
  auto result = GAMEAPIRESULT_FAIL;
  if (answer) std::tie(made, result) = RecipeUtil::CollectCreationResult(answer->list);

  auto* product = gr().itemData.Find(recipe->productInfo_item_no);
  std::vector<InventoryListResponsePacket::Bag> contents;
  if (result == GAMEAPIRESULT_OK && product && product->itemSubKindType() == SubKind::RANDOM_BOX) {
    contents = co_await OpenBoxes(answer->gain_item_uid);
    if (!contents.empty()) made.clear();
  }
  CommonUtilBase::DeleteConnectDialog();
  if (made.empty() && contents.empty()) {
    InformTextWindow::ShowText(Table::GetStringTable(RecipeUtil::FailureOf(result)));
    co_return false;
  }
  auto* dialog = ItemGetDialog::CreateItemGet(
      {}, {.title = Table::GetStringTable(Table::Common_GetItem), .message = Table::GetStringTable(Table::CreateUI69)});
  for (auto& item : made) dialog->AddItem(item.item_no, item.item_amount);
  for (auto& item : contents) dialog->AddItem(item);
  co_return true;
}

TaskOf<std::vector<InventoryListResponsePacket::Bag>> CreateItemDataController::OpenBoxes(std::vector<int64_t> boxes) {
  std::vector<InventoryListResponsePacket::Bag> gained;
  for (int64_t box : boxes) {
    auto answer = co_await CommonApi::UseItemStart(box, false, 0);
    if (answer && answer->inResult == InventoryUseResponsePacket::OK) {
      std::ranges::copy(answer->gain_itemS, std::back_inserter(gained));
    }
  }
  co_return gained;
}
