#pragma once
#include "progress/PictorialBookViews.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

class PictorialBookView : public FrameContentViewAbstract {
 public:
  static constexpr const char* Path = "UGUI/PictorialBook/PictorialBook/PictorialBookView";
  Ref<PictorialBookElementIconList> _iconList;
  Ref<PictorialBookElementDetailView> _detailView;
  void Widgets(Template& t) override;
};

/// The collection book: monsters, treasures and ruins that players learn more about.
class PictorialBookWindowController : public FrameWindowController {
 public:
  using Data = std::shared_ptr<PictorialBookElementDisplayData>;
  static PictorialBookWindowController* Create();
  Task OnStarted() override;

 protected:
  FrameWindowAbstract* CreateFrameWindow() override;
  void OnStartContent(CategoryInfo& category) override;

 private:
  Task FetchPictorialBookData();
  Task UpdateInventory();
  void SetHeaderItemIconAmount();
  std::vector<Data> ItemsOf(PictorialBookObjectCategory category) const;
  void UpdateCategoryBadge();
  void OnClickCell(const Data& data);
  void OnAnalysisButtonClicked();
  Task UpdateView(Data beforeData, Data afterData);

  Ref<PictorialBookView> view;
  OrderedMap<int32_t, Data> displayData;
  PictorialBookObjectCategory currentContent{};
  Data currentDisplayData;
  std::map<PictorialBookObjectCategory, int32_t> haveMaterialCount;  ///< how many items for analyses
};
