#pragma once
#include "ui/framework/ButtonWidgets.h"

/// Who takes part in a tournament.
struct TournamentEntryInfo {
  int32_t entryNo = 0;
  std::string entryName;
};

/// A match of a tournament, with the earlier ones from which its teams come.
struct TournamentMatchingInfo {
  using Entry = std::optional<TournamentEntryInfo>;
  using Child = std::shared_ptr<const TournamentMatchingInfo>;
  int32_t matchingNo = 0;  ///< even on the left side
  int32_t winTeamNo = 0;   ///< 0 until it is decided
  Entry teamInfo1, teamInfo2;
  Child child1, child2;  ///< none in the first round

  bool isMatchingLeft() const { return matchingNo % 2 == 0; }
  bool isTeam(int32_t entryNo) const { return IsEntry(teamInfo1, entryNo) || IsEntry(teamInfo2, entryNo); }
  int32_t teamCount() const;
  /// The side from which the winner comes: 1, 2, or 0 until that is known.
  int32_t winSide() const;

 private:
  static bool IsEntry(const Entry& entry, int32_t no) { return entry && no && entry->entryNo == no; }
};

/// Somebody's name at the end of a line.
class TournamentGraphEntry : public Component {
 public:
  Ref<Button> button;
  Ref<Image> frameImage, highLightImage;
  Ref<Label> entryName;
  void Widgets(Template& t) override;
};

/// Draws a tournament: the final in the middle under a crown, and the matches before it to both sides.
/// Nothing uses it yet.
class TournamentGraphViewController : public Component {
 public:
  using Match = TournamentMatchingInfo;
  Event<const Match::Entry&> onClickEntry;
  static TournamentGraphViewController* Create(SceneObject* parent = nullptr);
  /// These entries are pointed out.
  void UpdateContent(const Match& root, std::vector<int32_t> highLightNos);
  void Widgets(Template& t) override;

 private:
  struct Cell {
    int32_t column = 0, row = 0;  ///< from the middle, to the right and down
  };
  enum class Piece : uint8_t;
  void MakeTournamentBattle(const Match& match, Cell at, bool isRight, int32_t survivingTeam);
  void MakeTournamentGraph(int32_t length, Cell at, bool isRight, bool isUp, bool isWinColor);
  void MakeTournamentEntryLabel(Cell at, const Match::Entry& entry, bool isRight, bool isWinTeam);
  void Draw(Piece piece, Cell at, bool isInverseX, bool isInverseY, bool isWin);
  Vector2 PlaceOf(Cell cell) const;

  Ref<SceneObject> graphRoot, graphCrown;
  std::vector<int32_t> highLights;
};
