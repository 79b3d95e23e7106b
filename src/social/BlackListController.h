#pragma once
#include "net/messages/Friend.h"
#include "social/PlayerListView.h"

/// The page with the players whom the player has blocked.
class BlackListController : public FrameContentViewControllerAbstract<BlackListContentView> {
 public:
  enum class SortID : int32_t { ENTRY, LAST_LOGIN, NAME };
  static std::string ConvertForIDtoName(SortID id);
  Task ContentUpdate();
  void OnCreated() override;
  Task OnStarted() override { return ContentUpdate(); }
  void OnBecomeActive() override { StartTask(ContentUpdate()); }

 private:
  void SortExec(SortID id);
  SortID m_currentSortID = SortID::ENTRY;
  std::vector<BlackListElement> blocked;  // as they are shown
};
