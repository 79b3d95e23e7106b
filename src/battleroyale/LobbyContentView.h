/*
 * Declares the lobby's page as a view that holds the widgets and a controller that works on them.
 * The view's Ref fields are bound in Widgets, while its vectors grow through the controller's Add
 * methods. Calls on the controller change the page, and its events carry taps out to whoever
 * listens. What must outlast a single call, such as the ranked hours, the season's icons and the
 * two halves of the start condition, is kept in the controller's private fields.
 */
#pragma once
#include "api/DateUtil.h"
#include "battleroyale/LobbyCategoryButton.h"
#include "battleroyale/LobbyNormalDungeonCell.h"
#include "battleroyale/SoloDungeonCell.h"
#include "net/messages/Inventory.h"
#include "rooms/MatchingManager.h"
#include "types/EquipParts.h"
#include "ui/framework/FrameWindowAbstract.h"
#include "ui/widgets/items/ItemDetailsIcon.h"

// Can be declared ahead because its underlying type is fixed; that type must be the same as in the
// full definition.
enum class UIManagerKind : int32_t;
// Names are enough for the Ref fields below. The source file includes the full types, so this
// header does not pull them into every file that uses it.
class BattlePassPanel;
class DrawerControl;
class EmotionShortcutList;
class HomeCharacterControl;
class MainUIPart;
class MaintenanceNotice;
class PremiumPassPanel;
class RankAPInfo;
struct ArenaSeasonElement;

/// The season of the arena, and the player's rank in it.
class LobbyArenaPanel : public Component {
 public:
  // The second text is filled only while _seasonPeriod is empty, and the reverse, so one of the
  // two speaks at a time.
  Ref<Label> _seasonValueText, _seasonOutofPeriodText;
  // Each pair has a fixed label and a changing text. For all but _seasonPeriod, OnStartContent
  // sets the label once; _seasonPeriod gets both parts from SetSeasonInfo.
  Ref<LabelTextPair> _seasonPeriod, _exploreLevel, _needInspection, _haveArenaCoin, _remainArenaCoin;
  Ref<RankAPInfo> _rankInfo;
  Ref<Button> _rankDetailButton;
  void Widgets(Template& t) override;
};

/// All that stands on the lobby's page.
class LobbyContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/Lobby/LobbyContentView";
  Ref<ButtonTextPair> startButton, exitButton, readyButton, soloShopButton, dailyBonusButton;
  Ref<SceneObject> seasonEquipRoot, seasonEquipUpperRow, seasonEquipLowerRow;
  Ref<Label> seasonEquipInfoText, partyId, partyMatchText, dungeonDescText, soloDungeonDescText;
  // Holds the ranked hours or, outside a season, a fixed notice.
  Ref<LabelTextPair> arenaInfo;
  Ref<Button> arenaInfoButton, rankingButton, missionButton, chatButton, partyIdButton, partyIdCopyButton;
  Ref<SceneObject> rankingButtonBadge, missionButtonBadge, chatButtonBadge;
  Ref<SceneObject> addPlayerRoot, categoryRoot, partyIdPanel;
  Ref<Toggle> partyMatchToggle;
  Ref<DrawerControl> emotionButton;
  Ref<EmotionShortcutList> emotionShortcutButtons;
  Ref<HomeCharacterControl> characterControl;
  Ref<PremiumPassPanel> premiumPassPanel;
  Ref<BattlePassPanel> battlePassPanel;
  Ref<MaintenanceNotice> maintenanceNotice;
  Ref<LobbyArenaPanel> arenaPanel;
  Ref<SceneObject> normalPanel, soloDungeonPanel;
  Ref<LobbyNormalDungeonCell> normalDungeonCell;
  Ref<ScrollView> soloPanel, soloCategory2, soloDungeonCellRoot;

  // Entry i stands for place i + 1 of the lobby, so the order must not change.
  std::vector<Ref<Button>> addPlayerButtons;
  std::vector<Ref<LobbyCategoryButton>> categoryButtons;
  // Ids are indices: in the first list into all groups, in the second into the subgroups of the
  // chosen group. The second list has to be rebuilt when the group changes, or its ids would point
  // into the wrong one.
  std::vector<Ref<SoloCategoryButton>> soloCategoryButtons1, soloCategoryButtons2;
  std::vector<Ref<SoloDungeonCell>> soloDungeonCells;

  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void Widgets(Template& t) override;
};

/// Shows what the lobby's window tells it, and reports the player's taps.
class LobbyContentViewController : public FrameContentViewControllerAbstract<LobbyContentView> {
 public:
  using Category = LobbyCategory;
  using Dungeon = PvPvEBattleRoyalElement;
  using Dungeons = std::vector<const Dungeon*>;
  using Items = std::vector<InventoryListResponsePacket::Bag>;
  Event<Category> onClickCategory;
  // Solo categories report the id they were added with. onClickAddPlayer reports the index of the
  // button, which is one less than the place that PlayerAt expects.
  Event<int32_t> onClickSoloCategory1, onClickSoloCategory2, onClickAddPlayer;
  Event<const Dungeon*> onClickSoloDungeon, onClickSoloDungeonDetail, onClickSoloDungeonItem;

  // Belongs before RegistEvent and before the methods that show seasons or hours, as it reads the
  // data they work with.
  void OnStartContent();
  void RegistEvent();
  void UnregistEvent();

  // --- modes and dungeons
  void AddCategory(Category category, const std::string& name);
  void SwitchCategoryPanel(Category category);
  void SetCategoryUnlock();
  Task UpdateCategoryUnlock(Category target);
  /// The buttons of the modes are dim for so long.
  void DungeonSelectInterval(float interval);
  void SetDungeonSettingEditable(bool on);
  void SetDungeonDetail(const std::string& text);
  void AddSoloCategory(int32_t id, const std::vector<Dungeons>& elements);
  void AddSoloCategory2(int32_t id, const Dungeons& elements);
  SoloDungeonCell* AddSoloDungeon(const Dungeon& element);
  // Destroys the buttons as well as emptying the list, so pointers to them must not be used
  // afterwards. The same holds for the cells and the pointer that AddSoloDungeon returns.
  void ClearSoloCategory2() { Clear(contentView()->soloCategoryButtons2); }
  void ClearSoloDungeon() { Clear(contentView()->soloDungeonCells); }
  void OnSelectSoloCategory1(int32_t id) { Select(contentView()->soloCategoryButtons1, id); }
  void OnSelectSoloCategory2(int32_t id) { Select(contentView()->soloCategoryButtons2, id); }
  void OnSelectSoloDungeon(const Dungeon* element);
  void UpdateSoloEnterCount(InventoryAndMailItem& items);
  void UpdateSoloDungeonNotify(const std::vector<std::vector<Dungeons>>& elements, int32_t index1, int32_t index2);

  // --- the arena
  void SetSeasonInfo(const ArenaSeasonElement* season);
  // Needs repeated calls while the line is visible, since the remaining time is written as plain
  // text and does not run by itself.
  void UpdateArenaInfo(std::optional<bool> disp = {});
  void SetRankInfo(const PvPvEBattleRoyalCharacterRankInfo& rankInfo);
  /// Which equipment of this season the player wears; 0 when none is needed.
  void SetSeasonEquipInfo(int32_t needEquipSeasonId, const Items& equipItems);

  // --- the party
  /// In this place of the lobby; 0 when it is free.
  static int32_t PlayerAt(int32_t place);
  void AddPlayerButton(int32_t index);
  // Reads the party, the matching and the field anew but is not connected to them, so it has to be
  // called after a change in any of the three.
  void UpdateAddButton();
  void SetPartyIdButtonText();
  void TogglePartySearchIDDisp();
  /// With its words, which stand beside it.
  void SetPartyMatchAvailable(bool on) { contentView()->partyMatchToggle->object().parent()->active(on); }
  void SetPartyMatchInteractable(bool on);
  // Reads the toggle itself. A tap is also saved to CharacterConfig by the handler from
  // RegistEvent, so the two agree while that is connected.
  bool isPartyMatchIsOn() { return contentView()->partyMatchToggle->isOn(); }
  void SetExitRoomAvailable(bool on) { contentView()->exitButton->object().active(on); }
  void SetChatButtonColor(bool enable);
  void SetReadyButton(bool isParty, bool isLeader, bool isReady);

  // --- the start
  void SetMatchingState(MatchingManager::MatchingState state);
  void SetStartAvailable(bool on) { contentView()->startButton->object().active(on); }
  /// What is not given stays as it is.
  void SetStartInteractable(std::optional<bool> enable, std::optional<bool> partyPreparation);
  void SetPremiumPassEnable(bool premium, bool battlePass);

 private:
  template <class T>
  static void Clear(std::vector<Ref<T>>& widgets) {
    // The list is emptied before the first widget is destroyed, so code that runs during Destroy
    // finds no entry that is half gone. The old vector lives until the loop ends.
    for (auto& widget : std::exchange(widgets, {})) Destroy(&widget->object());
  }
  static void Select(std::vector<Ref<SoloCategoryButton>>& buttons, int32_t id);
  std::vector<MainUIPart*> Parts();
  void OnNoticeChanged(UIManagerKind kind, int32_t count);
  void PlaceOverLobby(RectTransform& widget, Vector3 place);
  void ShowSeason();
  std::string RankedMatchText() const;
  // Start and end of each daily span; empty until OnStartContent.
  std::vector<std::pair<DateUtil::TimeOfDay, DateUtil::TimeOfDay>> rankMatchTime;
  // One icon for each part, kept between updates of the equipment.
  std::map<EquipParts, Ref<ItemDetailsIcon>> seasonEquipIcons;
  // The party's number starts hidden, and only TogglePartySearchIDDisp reveals it.
  bool isDuringSeason = false, dispPartySearchId = false;
  // The start needs both. As both begin false, the first call that completes the pair also selects
  // the button.
  bool startButtonEnable = false, startButtonPartyPreparation = false;
};
