#pragma once
#include "ui/framework/FrameWindowAbstract.h"
#include "ui/widgets/TabView.h"

/// A page with a title, tabs and rows: the achievements of a tower, the rewards of a season.
class TowerAchievementContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* templatePath = "UGUI/Achievement/TowerAchievementContentView";
  Ref<Label> _titleText, _messageText;
  Ref<TabView> _tabView;
  Ref<ScrollView> _scrollRect;
  Ref<ButtonTextPair> _closeButton;
  std::vector<Ref<SceneObject>> cellList;
  void Widgets(Template& t) override;
};
