#pragma once
#include "api/OwnCharacter.h"
#include "core/wordings/social.h"
#include "net/messages/BattleRoyalResults.h"
#include "social/PlayerListView.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/widgets/DisplayWidgets.h"

struct PvPvEBattleRoyalElement;

// --- rows that the records of all kinds of battles share

/// A battle of the past.
class DungeonRecordContentCell : public ButtonControlBase2<int32_t> {
 public:
  Ref<Label> _dungeonNameText, _dateValueText, _limitValueText, _moneyValueText, _detailButtonText;
  Ref<ButtonTextPair> _goddessButton;
  Event<int32_t> onClick2;
  static DungeonRecordContentCell* Create(SceneObject* parent);
  void SetResult(SpritePackManager::AtlasType atlas, const std::string& sprite);
  void SetDates(DateTime played, DateTime expires);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<Image> _resultImage;
};

/// Somebody who took part.
class DungeonRecordPlayersContentCell : public ButtonControlBase2<int32_t> {
 public:
  std::vector<Ref<IconTextPair>> _scores;
  static DungeonRecordPlayersContentCell* Create(SceneObject* parent);
  /// `sameTeam`: as the local player.
  void SetPlayer(const std::string& name, bool canBefriend, bool sameTeam);
  void SetResult(SpritePackManager::AtlasType atlas, const std::string& sprite);
  void SetScores(std::vector<std::string> texts);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<Image> _resultImage;
  Ref<Label> _nameText;
  Ref<ButtonTextPair> _addFriendButton;
};

namespace records {
/// "01:15"
std::string Minutes(int32_t seconds);
/// Opens somebody's profile; bots have none.
void ShowPlayer(FrameWindowControllerAbstract& window, int32_t character, bool isBot);
/// A page with the players, in a window of its own on top of this one.
Task Push(FrameWindowControllerAbstract& below, FrameContentViewAbstract* page);
int CompareNames(const std::string& a, const std::string& b);
/// As the player's language sorts names; equal ones by number.
template <class Player>
bool ByName(const Player& a, const Player& b) {
  int order = CompareNames(a.character_name, b.character_name);
  return order ? order < 0 : a.character_no < b.character_no;
}
}  // namespace records

/// The players of a battle, as a page shows them.
template <class View, class Player>
class RecordPlayersPage : public FrameContentViewControllerAbstract<View> {
 public:
  int64_t roomNo = 0;

 protected:
  virtual void ShowResult(DungeonRecordPlayersContentCell& cell, const Player& player) = 0;
  void PrepareRows() {
    View& view = *this->contentView();
    view.NoneContentText(Say(Text::BattleRecordUI3));
    view.template SetBars<DungeonRecordPlayersContentCell>(
        this,
        [this](auto& cell, int32_t index) {
          const Player& player = players[index];
          bool befriend = !player.is_bot && player.character_no != OwnNumber();
          cell.SetPlayer(player.character_name, befriend, player.team_type == ownTeam);
          ShowResult(cell, player);
        },
        [this](int32_t index) {
          records::ShowPlayer(*this->frameWindowController, players[index].character_no, players[index].is_bot);
        });
  }
  template <class Answer>
  void Take(const Answer& answer) {
    if (answer) players = answer->records;
    auto own = std::ranges::find(players, OwnNumber(), &Player::character_no);
    ownTeam = own == players.end() ? 0 : own->team_type;
  }
  void ShowRows() {
    this->contentView()->UpdateListView(0, static_cast<int32_t>(players.size()));
    this->contentView()->ScrollReset();
  }
  std::vector<Player> players;

 private:
  int32_t ownTeam = 0;
};

// --- battles royal

class DungeonRecordContentView : public ContentViewBaseWithScrollArea {
 public:
  static constexpr const char* templatePath = "UGUI/Record/DungeonRecordContent";
  Ref<Label> _cautionText;
  void Widgets(Template& t) override;
};

class DungeonRecordContentViewController : public FrameContentViewControllerAbstract<DungeonRecordContentView> {
 public:
  /// After a login: whether the player has lost something in a battle that the connection broke off.
  static Task GetDungeonResultDisped();
  Task OnStarted() override;

 private:
  Task Load(bool all);
  void SetBarInfo(DungeonRecordContentCell& cell, int32_t index);
  Task ShowDetail(int32_t index);
  /// Uses an item for more gold of this battle.
  Task AddGold(int32_t index);
  std::vector<PvPvEBattleRoyalBattleRecord> records;
};

/// The players of a battle royal.
class DungeonRecordPlayersContentView : public ContentViewBaseWithScrollArea {
 public:
  static constexpr const char* templatePath = "UGUI/Record/DungeonRecordPlayersContent";
  Ref<Dropdown> m_pullDownMenu;
  void Widgets(Template& t) override;
};

class DungeonRecordPlayersContentController
    : public RecordPlayersPage<DungeonRecordPlayersContentView, PvPvEBattleRoyalBattleRecordDetail> {
 public:
  enum class SortType : int32_t { Result = 1, AliveTime, AP, Relic, Gold };
  using Player = PvPvEBattleRoyalBattleRecordDetail;
  static std::string ConvertForIDtoName(SortType type);
  /// Whether one stands before the other.
  static bool Before(SortType type, const Player& a, const Player& b);
  const PvPvEBattleRoyalElement* mode = nullptr;
  Task OnStarted() override;

 private:
  void SortExec(SortType type);
  void ShowResult(DungeonRecordPlayersContentCell& cell, const Player& player) override;
  SortType currentSortType{};
};
