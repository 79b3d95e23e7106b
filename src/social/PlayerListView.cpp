#include "social/PlayerListView.h"

void ContentViewBaseWithScrollArea::Widgets(Template& t) {
  t(m_scrollRect, "m_scrollRect");
  t.optional(m_noneContentText, "m_noneContentText");
}

Task ContentViewBaseWithScrollArea::OnStarted() {
  m_scrollRect->moved.Add(this, [this](Vector2 position) {
    if (!m_scrollRect->vertical && !m_scrollRect->horizontal) return;
    float place = m_scrollRect->vertical ? position.y : position.x;
    if (place <= 0) OnArrivedScrollEnd();
    if (place >= 1) OnArrivedScrollTop();
  });
  return {};
}

void ContentViewBaseWithScrollArea::UpdateListView(int32_t beginIndex, int32_t endIndex) {
  int32_t count = endIndex - beginIndex;
  for (int32_t i = 0; i < count; ++i) {
    if (static_cast<size_t>(i) < m_barList.size()) {
      m_barList[i]->active(true);
      UpdateBarFunc(m_barList[i], beginIndex + i);
    } else if (SceneObject* bar = CreateBarFunc(beginIndex + i, &m_scrollRect->content->object())) {
      m_barList.push_back(bar);
    }
  }
  for (size_t i = static_cast<size_t>(std::max(0, count)); i < m_barList.size(); ++i) m_barList[i]->active(false);
  if (m_noneContentText) m_noneContentText->object().active(count < 1);
}

void ContentViewBaseWithScrollArea::NoneContentText(const std::string& text) {
  if (!m_noneContentText) return;
  m_noneContentText->object().active(!text.empty());
  if (!text.empty()) m_noneContentText->text(text);
}

void FriendListContentView::Widgets(Template& t) {
  ContentViewBaseWithScrollArea::Widgets(t);
  t(m_friendCountText, "m_friendCountText"), t(m_pullDownMenu, "m_pullDownMenu");
  t(orderButton, "orderButton"), t(orderIcon, "orderIcon");
}
void AddFriendContentView::Widgets(Template& t) {
  ContentViewBaseWithScrollArea::Widgets(t);
  t(headerArea, "headerArea"), t(descriptionText, "descriptionText"), t(idSearchButton, "idSearchButton");
  t(countText, "countText"), t(okButton, "okButton"), t(cancelButton, "cancelButton");
}
void BlackListContentView::Widgets(Template& t) {
  ContentViewBaseWithScrollArea::Widgets(t);
  t(m_friendCountText, "m_friendCountText"), t(m_pullDownMenu, "m_pullDownMenu");
}
