#include "progress/TournamentGraph.h"

#include "engine/Shapes.h"
#include "ui/framework/UIUtil.h"

namespace {
constexpr Vector2 cellSize{120, 60};
constexpr float lineWidth = 4;
}  // namespace

int32_t TournamentMatchingInfo::teamCount() const {
  if (!child1 && !child2) return 2;
  return (child1 ? child1->teamCount() : 0) + (child2 ? child2->teamCount() : 0);
}

int32_t TournamentMatchingInfo::winSide() const {
  if (!winTeamNo) return 0;
  if (child1 ? child1->isTeam(winTeamNo) : IsEntry(teamInfo1, winTeamNo)) return 1;
  return (child2 ? child2->isTeam(winTeamNo) : IsEntry(teamInfo2, winTeamNo)) ? 2 : 0;
}

void TournamentGraphEntry::Widgets(Template& t) {
  t.own(button, "button"), t(frameImage, "frameImage"), t(highLightImage, "highLightImage"), t(entryName, "entryName");
}

// --- the graph

/// Lines of a cell.
enum class TournamentGraphViewController::Piece : uint8_t { Across, Final, Corner, Side, HalfSide };

TournamentGraphViewController* TournamentGraphViewController::Create(SceneObject* parent) {
  return UIUtil::CreateUI<TournamentGraphViewController>("UGUI/TournamentGraph/TournamentGraphView", parent);
}
void TournamentGraphViewController::Widgets(Template& t) { t(graphRoot, "graphRoot"), t(graphCrown, "graphCrown"); }

Vector2 TournamentGraphViewController::PlaceOf(Cell cell) const {
  return {static_cast<float>(cell.column) * cellSize.x, static_cast<float>(-cell.row) * cellSize.y};
}

void TournamentGraphViewController::UpdateContent(const Match& root, std::vector<int32_t> highLightNos) {
  highLights = std::move(highLightNos);
  for (SceneObject* old : std::vector(graphRoot->children())) Destroy(old);
  graphCrown->rect()->anchoredPosition(PlaceOf({0, -1}));
  for (int32_t side : {1, 2}) {
    const Match* child = (side == 1 ? root.child1 : root.child2).get();
    if (!child) continue;
    int32_t column = side == 1 ? -1 : 1;
    MakeTournamentBattle(*child, {column, 0}, !child->isMatchingLeft(), root.winTeamNo);
    Draw(Piece::Final, {0, 0}, side == 1, false, root.winSide() == side);
    Draw(Piece::Across, {column, 0}, false, false, root.winSide() == side);
  }
}

void TournamentGraphViewController::MakeTournamentBattle(const Match& match, Cell at, bool isRight,
                                                         int32_t survivingTeam) {
  int32_t rows = match.teamCount() / 2, outwards = isRight ? 1 : -1;
  if (!survivingTeam) survivingTeam = match.winTeamNo;
  // The winner's line lies over the other one.
  for (int32_t side : match.winSide() == 1 ? std::array{2, 1} : std::array{1, 2}) {
    bool isUp = side == 1, wins = match.winSide() == side;
    Cell next{at.column + outwards, at.row + (isUp ? rows : -rows)};
    MakeTournamentGraph(rows - 1, at, isRight, isUp, wins);
    if (const Match* child = (isUp ? match.child1 : match.child2).get()) {
      MakeTournamentBattle(*child, next, isRight, survivingTeam);
      continue;
    }
    auto& entry = isUp ? match.teamInfo1 : match.teamInfo2;
    Draw(Piece::Across, next, false, false, wins);
    MakeTournamentEntryLabel({next.column + outwards, next.row}, entry, isRight,
                             entry && (!survivingTeam || survivingTeam == entry->entryNo));
  }
}

void TournamentGraphViewController::MakeTournamentGraph(int32_t length, Cell at, bool isRight, bool isUp,
                                                        bool isWinColor) {
  int32_t step = isUp ? 1 : -1;
  Draw(Piece::Corner, at, isRight, isUp, isWinColor);
  for (int32_t i = 1; i <= length; ++i) {
    Draw(Piece::Side, {at.column, at.row + i * step}, isRight, false, isWinColor);
  }
  Draw(Piece::HalfSide, {at.column, at.row + (length + 1) * step}, isRight, !isUp, isWinColor);
}

void TournamentGraphViewController::Draw(Piece piece, Cell at, bool isInverseX, bool isInverseY, bool isWin) {
  using Line = std::pair<Vector2, Vector2>;  // in cells, from the middle
  static const std::map<Piece, std::vector<Line>> lines{
      {Piece::Across, {{{-0.5f, 0}, {0.5f, 0}}}},
      {Piece::Final, {{{0, 0}, {0.5f, 0}}, {{0, 0}, {0, 0.5f}}}},
      {Piece::Corner, {{{-0.5f, 0}, {0.5f, 0}}, {{-0.5f, 0}, {-0.5f, 0.5f}}}},
      {Piece::Side, {{{-0.5f, -0.5f}, {-0.5f, 0.5f}}}},
      {Piece::HalfSide, {{{-0.5f, 0}, {-0.5f, 0.5f}}}},
  };
  Vector2 turn{isInverseX ? -1.f : 1.f, isInverseY ? -1.f : 1.f};
  for (auto& [from, to] : lines.at(piece)) {
    auto* image = shapes::Child(graphRoot.get(), "LineImage")->Add<Image>();
    image->color(isWin ? colors::red : colors::white);
    Vector2 length = (to - from) * cellSize;
    image->rect().Pin({0.5f, 0.5f}, {length.x + lineWidth, length.y + lineWidth},
                      PlaceOf(at) + (from + to) * 0.5f * turn * cellSize);
  }
}

void TournamentGraphViewController::MakeTournamentEntryLabel(Cell at, const Match::Entry& entry, bool isRight,
                                                             bool isWinTeam) {
  auto* label = UIUtil::CreateUI<TournamentGraphEntry>("UGUI/TournamentGraph/TournamentGraphEntry", graphRoot.get());
  float edge = cellSize.x * (isRight ? -0.5f : 0.5f);
  label->object().rect()->Pin({0.5f, 0.5f}, label->object().rect()->size());
  label->object().rect()->pivot({isRight ? 0.f : 1.f, 0.5f});
  label->object().rect()->anchoredPosition(PlaceOf(at) + Vector2{edge, 0});
  Color color = isWinTeam ? colors::white : Color{0.5f, 0.5f, 0.5f, 1};
  label->frameImage->color(color);
  label->entryName->color(color);
  label->entryName->text(entry ? entry->entryName : "");
  label->highLightImage->object().active(entry && entry->entryNo && std::ranges::count(highLights, entry->entryNo));
  label->button->clicked.Add(this, [this, entry] { onClickEntry(entry); });
}
