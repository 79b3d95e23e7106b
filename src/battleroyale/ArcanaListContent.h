#pragma once
#include "battleroyale/ArcanaIcons.h"
#include "social/PlayerListView.h"

class ArcanaListContentCell : public ButtonControlBase2<int32_t> {
 public:
  static ArcanaListContentCell* Create(SceneObject* parent);
  Ref<ArcanaDescription> description;
  void Widgets(Template& t) override { t(description, "description"); }
};

class ArcanaListContentView : public ContentViewBaseWithScrollArea {
 public:
  static constexpr const char* path = "UGUI/Arcana/ArcanaListContent";
  Ref<Label> cautionText;
  void Widgets(Template& t) override;
};

/// The page of the player's profile with the arcana of the running match.
class ArcanaListCContentViewController : public FrameContentViewControllerAbstract<ArcanaListContentView> {
 public:
  void OnCreated() override;
};
