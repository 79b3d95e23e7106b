/*
 * Declares the two pages of arena records, each as a view that names its template and a controller
 * that loads the data and fills the rows.
 */
#pragma once
#include "net/messages/Arena.h"
#include "social/DungeonRecords.h"

/// The player's battles in the arena.
class ArenaRecordContentView : public ContentViewBaseWithScrollArea {
 public:
  static constexpr const char* templatePath = "UGUI/Record/ArenaRecordContent";
};

class ArenaRecordContentViewController : public FrameContentViewControllerAbstract<ArenaRecordContentView> {
 public:
  Task OnStarted() override;

 private:
  void SetBarInfo(DungeonRecordContentCell& cell, int32_t index);
  Task ShowDetail(int32_t index);
  // Bars and taps refer to these by index, so a change of order or size needs a new
  // UpdateListView.
  std::vector<ArenaBattleRecord> battles;
};

/// The players of a battle in the arena.
class ArenaRecordPlayersContentView : public ContentViewBaseWithScrollArea {
 public:
  static constexpr const char* templatePath = "UGUI/Record/ArenaRecordPlayersContent";
};

class ArenaRecordPlayersContentController
    : public RecordPlayersPage<ArenaRecordPlayersContentView, ArenaBattleRecordDetail> {
 public:
  // Gives the name of a sprite in the Arena atlas; the list of battles uses it as well.
  static std::string GetArenaResultImage(int32_t arena_result);
  /// Medals for the best three.
  static void SetRankIcon(Image* image, int32_t rank);
  // Needs roomNo, which whoever adds this controller has to set beforehand.
  Task OnStarted() override;

 private:
  void ShowResult(DungeonRecordPlayersContentCell& cell, const ArenaBattleRecordDetail& player) override;
};
