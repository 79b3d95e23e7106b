#pragma once
#include "engine/Controls.h"
#include "social/CharacterDetailBar.h"
#include "ui/framework/FrameWindowAbstract.h"

/// A page with one list. Its rows are made as they are needed, and kept.
class ContentViewBaseWithScrollArea : public FrameContentViewAbstract {
 public:
  Ref<ScrollView> m_scrollRect;
  Ref<Label> m_noneContentText;  ///< shown while the list is empty
  std::vector<Ref<SceneObject>> m_barList;
  Function<SceneObject*(int32_t index, SceneObject* root)> CreateBarFunc;
  Function<void(SceneObject* bar, int32_t index)> UpdateBarFunc;
  Function<void()> OnArrivedScrollTop, OnArrivedScrollEnd;

  /// Rows of this class: `fill` shows what belongs to an index, `clicked` hears of taps.
  template <class Bar>
  void SetBars(const Component* owner, Function<void(Bar&, int32_t)> fill, Function<void(int32_t)> clicked) {
    CreateBarFunc = [=](int32_t index, SceneObject* root) {
      Bar* bar = Bar::Create(root);
      bar->id = index;
      fill(*bar, index);
      bar->onClick.Add(owner, clicked);
      return &bar->object();
    };
    UpdateBarFunc = [=](SceneObject* row, int32_t index) {
      Bar* bar = row->Get<Bar>();
      bar->id = index;
      fill(*bar, index);
    };
  }
  /// Up to, but not including, `endIndex`.
  virtual void UpdateListView(int32_t beginIndex, int32_t endIndex);
  void ScrollReset() { m_scrollRect->normalizedPosition({1, 1}); }
  void NoneContentText(const std::string& text);

  Task OnStarted() override;
  void Widgets(Template& t) override;
};

/// With a way to sort it.
class FriendListContentView : public ContentViewBaseWithScrollArea {
 public:
  static constexpr const char* path = "UGUI/Friend/FriendListContent";
  Ref<Label> m_friendCountText;
  Ref<Dropdown> m_pullDownMenu;
  Ref<Button> orderButton;
  Ref<Image> orderIcon;
  void ShowOrder(bool isDesc) { orderIcon->object().localScale({1, isDesc ? -1.f : 1.f, 1}); }
  void Widgets(Template& t) override;
};

class AddFriendContentView : public ContentViewBaseWithScrollArea {
 public:
  static constexpr const char* path = "UGUI/Friend/AddFriendContentView";
  Ref<SceneObject> headerArea;
  Ref<ButtonTextPair> idSearchButton, okButton, cancelButton;
  Ref<Label> descriptionText, countText;
  void ShowFooterButtons(bool show) { okButton->object().active(show), cancelButton->object().active(show); }
  void Widgets(Template& t) override;
};

class BlackListContentView : public ContentViewBaseWithScrollArea {
 public:
  static constexpr const char* templatePath = "UGUI/Friend/BlackListContent";
  Ref<Label> m_friendCountText;
  Ref<Dropdown> m_pullDownMenu;
  void Widgets(Template& t) override;
};
