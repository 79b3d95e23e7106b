#include "battleroyale/LobbyController.h"
#include "battleroyale/LobbyContentView.h"
#include "battleroyale/Talks.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/PvPvEBattleRoyalData.h"
#include "engine/KeyValueStore.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "field/SceneManager.h"
#include "progress/AchievementManager.h"
#include "progress/TowerAchievementContentView.h"
#include "tutorial/TutorialManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/FrameWindowSingleView.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

using Type = PvPvEBattleRoyalElement::Type;

// --- which there are

LobbyController::SoloDungeons LobbyController::GetReceptionalSoloDungeons() {
  SoloDungeons groups;
  if (TutorialManager::enable()) return groups;
  const PlayerStatus& status = PlayerController::inst->playerStatus;
  auto groupOf = [](auto& all, auto&& belongs) -> auto& {
    auto found = std::ranges::find_if(all, belongs);
    return found == all.end() ? all.emplace_back() : *found;
  };
  for (Type type : {Type::Solo_Weapon, Type::Solo_Gold}) {
    for (auto* dungeon : gr().pvPvEBattleRoyalData.FindAllInRank(type, status.pvpve_rank_info.rank)) {
      if (dungeon->needInspection > status.MaxInspection()) continue;
      auto& category = groupOf(groups, [&](auto& group) { return group[0][0]->categoryName == dungeon->categoryName; });
      auto& dungeons =
          groupOf(category, [&](auto& group) { return group[0]->categoryName2 == dungeon->categoryName2; });
      // The hardest of its name takes the place of the others.
      std::erase_if(dungeons, [&](auto* other) {
        return other->name == dungeon->name && other->needInspection < dungeon->needInspection;
      });
      dungeons.push_back(dungeon);
    }
  }
  return groups;
}

// --- choosing one

Task LobbyController::SelectSoloCategory1(int32_t index) {
  auto busy = taskBlockGroup.Block("SelectSoloCategory");
  if (!inventoryAndMailItem) {
    std::map<int32_t, int32_t> needed;
    for (auto* dungeon : gr().pvPvEBattleRoyalData.FindAll(Type::Solo_Gold)) {
      int32_t& amount = needed[dungeon->enterItemNo];
      amount = std::max(amount, dungeon->enterItemAmount);
    }
    needed.erase(0);
    inventoryAndMailItem =
        std::make_unique<InventoryAndMailItem>(std::vector<std::pair<int32_t, int32_t>>(needed.begin(), needed.end()));
    co_await inventoryAndMailItem->Update();
  }
  selectedSoloCategory1 = index;
  view().OnSelectSoloCategory1(index);
  view().ClearSoloCategory2();
  // That of the player's weapon opens first.
  int32_t chosen = 0, weapon = PlayerController::inst->GetEquipWeaponCategory();
  auto& groups = soloDungeonElements.at(static_cast<size_t>(index));
  for (size_t i = 0; i < groups.size(); ++i) {
    view().AddSoloCategory2(static_cast<int32_t>(i), groups[i]);
    if (groups[i][0]->useWeaponCategoryNo && groups[i][0]->useWeaponCategoryNo == weapon) {
      chosen = static_cast<int32_t>(i);
    }
  }
  co_await SelectSoloCategory2(chosen);
}

/// Shows the dungeons up to the first that is still locked.
Task LobbyController::SelectSoloCategory2(int32_t index) {
  selectedSoloCategory2 = index;
  view().OnSelectSoloCategory2(index);
  view().ClearSoloDungeon();
  Ref<SoloDungeonCell> lastOpen;
  for (auto* dungeon :
       soloDungeonElements.at(static_cast<size_t>(selectedSoloCategory1)).at(static_cast<size_t>(index))) {
    auto* cell = view().AddSoloDungeon(*dungeon);
    if (cell->IsLockedByAchieve()) break;
    lastOpen = cell;
  }
  view().UpdateSoloEnterCount(*inventoryAndMailItem);
  SelectSoloDungeon(nullptr);
  co_await NextFrame();
  if (!lastOpen) co_return;
  frame->firstSelectObject = lastOpen->button();  // "Start" is off until one is chosen
  if (frame->backButton->selected()) frame->SelectFirstObject();  // the lobby was open before
  UIUtil::ScrollHorizontalToBeRight(content->contentView()->soloDungeonCellRoot.get(),
                                    &RectTransform::Of(lastOpen->object()));
}

/// A second click on the chosen one leaves the choice.
void LobbyController::SelectSoloDungeon(const Dungeon* dungeon) {
  selectedSoloDungeon = dungeon == selectedSoloDungeon ? nullptr : dungeon;
  view().OnSelectSoloDungeon(selectedSoloDungeon);
  view().SetStartInteractable(selectedSoloDungeon, selectedSoloDungeon);
}

// --- more about one

Task LobbyController::SoloDungeonDetailTask(const Dungeon* dungeon) {
  auto busy = taskBlockGroup.Block("SoloDungeonDetailTask");
  if (dungeon->type == Type::Solo_Weapon) {
    co_await Gone(Ref(SoloDungeonDetailDialog::Create(*dungeon)));
  } else {
    co_await ShowOk({.title = dungeon->name, .message = dungeon->description});
  }
}

/// What a tower gives, or the item that another dungeon takes.
Task LobbyController::SoloDungeonAchieveDetailTask(const Dungeon* dungeon) {
  if (dungeon->type != Type::Solo_Weapon) {
    if (!itemDetail) itemDetail = std::make_unique<ItemDetailPopup>();
    itemDetail->Open(dungeon->enterItemNo, taskBlockGroup);
    co_return;
  }
  auto busy = taskBlockGroup.Block("ItemDetailTask");
  auto* page = TowerAchievementContentViewController::Create();
  auto* window = FrameWindowSingleView::Create(page->contentView(), {.kind = UIManagerKind::TOWER_ACHIEVE});
  page->frameWindowController = window;
  page->StartContent(*dungeon);
  MainMenuExec::Open(window);
  co_await Gone(Ref(window));
  view().UpdateSoloDungeonNotify(soloDungeonElements, selectedSoloCategory1, selectedSoloCategory2);
  SceneManager::achievementManager->BadgeCheck();
}

/// Another window may have changed what the player owns.
Task LobbyController::BackControllerTask() {
  if (!content || selectedCategory != Category::Solo || taskBlockGroup.CheckBlock("SelectSoloCategory")) co_return;
  auto busy = taskBlockGroup.Block("BackControllerTask");
  SelectSoloDungeon(nullptr);
  if (!inventoryAndMailItem) co_return;
  co_await inventoryAndMailItem->Update();
  view().UpdateSoloEnterCount(*inventoryAndMailItem);
}

// --- the tips about a season's equipment, once for each character

namespace {

std::string SeasonTipsKey() {
  constexpr auto type = static_cast<int32_t>(TutorialTipsElement::Type::SeasonDungeon);
  return fmt::format("TutorialTipsViewHistory_{}_{}_0", PlayerController::inst->playerNo, type);
}

}  // namespace

bool LobbyController::SeasonTipsSeen() { return KeyValueStore::Local().GetInt(SeasonTipsKey()) > 0; }

Task LobbyController::SeasonDungeonTutorial() {
  if (SeasonTipsSeen()) co_return;
  co_await ShowTalk("SeasonDungeonText_1", gr().tutorialTipsData.Find(TutorialTipsElement::Type::SeasonDungeon));
  KeyValueStore::Local().SetInt(SeasonTipsKey(), 1);
  KeyValueStore::Local().Save();
}
