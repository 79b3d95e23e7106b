#pragma once
#include "net/messages/BattleRoyalItems.h"
#include "net/messages/BattleRoyalResults.h"
#include "ui/widgets/PanelControls.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

class ApprisalItemIcon;
class ApprisalWindow;
struct PvPvEBattleRoyalElement;

/// Shows after a match what the found boxes hold, and how much gold the rest is worth. It exists until the player
/// leaves.
class ApprisalController : public UIPanelControl {
 public:
  enum class State : int32_t {
    RelicPreOpen,
    RelicOpening,
    RelicOpened,
    PouchPreOpen,
    PouchOpening,
    GoldOpening,
    GoldOpened,
    Close
  };
  using Result = PvPvEBattleRoyalResultResponsePacket;
  static constexpr Color GoddessBoostColor{1, 0.7f, 0.3f, 1};
  /// Null when there is nothing to appraise.
  static ApprisalController* Create(const Result& result, const PvPvEBattleRoyalElement& element);

  State state() const { return now; }
  bool existGoldBonus() const { return toGoldRes && toGoldRes->gain_gold_boost_gold; }
  bool exisItemBonus() const { return !resultResponse->dungeon_item_boost_data_list.empty(); }
  bool IsGetItem(int32_t itemNo) const;
  bool IsGetAnyItem(const std::vector<int32_t>& itemNos) const;
  void TutorialBuffButtonActive();
  void Close() override;
  void OnDestroyed() override;

 private:
  using Icons = std::vector<Ref<ApprisalItemIcon>>;
  static constexpr int32_t iconsPerRow = 7, columnPerPage = 5, initialSkipRarity = 4;
  Task Init();
  void SortLoot();
  void CreateWindow();
  void CreateRelicIcons();
  ApprisalItemIcon* AddIcon(Icons& icons, std::optional<PvPvEBattleRoyalApprisalData> data, bool saved);
  void SetState(State value);
  void UpdateCountText();

  // --- opening
  Task AllOpenTask(bool isRelic);
  Task ScrollToPage(size_t index, size_t count);
  Task OpenIcon(Ref<ApprisalItemIcon> icon);
  Task OpenDailyBonus();
  Task ToPouch();
  void PreparePouch();
  void ShowGold();

  // --- more about an item
  void OnClickIcon(ApprisalItemIcon* icon);
  void OnClickPouchIcon(ApprisalItemIcon* icon);
  void ShowDetails(ApprisalItemIcon& icon);
  void ShowPreview(bool on);

  // --- the goddess
  Task UpdateGold();
  Task AddBuffTask();
  void UpdateAddBuffButton();

  std::shared_ptr<const Result> resultResponse;
  std::shared_ptr<PvPvEBattleRoyalSubbagToGoldResponsePacket> toGoldRes;
  const PvPvEBattleRoyalElement* battleRoyalElement = nullptr;
  Ref<ApprisalWindow> window;
  std::vector<PvPvEBattleRoyalApprisalData> apprisalAllItemList, pouchAllItemList;
  State now{};
  bool skipOpen = false, skipApprisal = false, previewing = false;
  int32_t skipRarityMax = initialSkipRarity, maxRarity = 0, passBonusSlotCount = 0;
  size_t openedCount = 0;
  ItemDetailPopup itemDetail;
};
