#pragma once
#include "items/screens/ItemListController.h"

class PvPvEBattleRoyalController;

/// The page of the bags of a match.
class PvPvERelicBagListView : public ItemListContentView {
 public:
  static constexpr const char* resourcePath = "UGUI/PvPvEBattleRoyal/PvPvERelicBagListView";
};

/// What the player has taken from the fallen, behind what is in the pouch.
class PvPvEKillBagListController : public ItemListController {
 public:
  static PvPvEKillBagListController* Create() {
    return FrameWindowControllerAbstract::Create<PvPvEKillBagListController>("PvPvEKillBagListController");
  }
  std::vector<SortKind> sortTypes() const override {
    return {SortKind::Tier, SortKind::GetDate, SortKind::RelicItemValue};
  }
  Task OnStarted() override;

 protected:
  void CreateFilteringElement() override {}
  void CreateSortElement() override;
};

/// The pouch of a match, from which items can be thrown away.
class PvPvESubbagListController : public ItemListController {
 public:
  static PvPvESubbagListController* Create() {
    return FrameWindowControllerAbstract::Create<PvPvESubbagListController>("PvPvESubbagListController");
  }
  std::string sortKindSaveKeyName() const override { return "PvPvESubbagListController"; }
  std::vector<SortKind> sortTypes() const override { return {SortKind::Tier, SortKind::GetDate}; }
  UISoundManager::SoundType openSE() const override { return UISoundManager::SoundType::OpenBag; }
  Task OnStarted() override;

 protected:
  void GoBack() override;
  void SettingFilteringType() override { filteringTypes = {FilteringType::COLLECTION}; }
  void CreateCommand(const Bag& item) override;

 private:
  Task DestroyCommand(Bag item);
};
