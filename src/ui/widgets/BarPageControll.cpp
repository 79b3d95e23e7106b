/*
 * Keeps a page number counted from 1 and shows it with the total; buttons and typed numbers go
 * through SetPage, which redraws before it tells PageUpdateFunc.
 */
#include "ui/widgets/BarPageControll.h"

#include "core/CommonUtilBase.h"
#include "engine/Parts.h"

void BarPageControll::Widgets(Template& t) {
  t.optional(m_BackPageButton, "m_BackPageButton");
  t.optional(m_PageInput, "m_PageInput");
  t.optional(m_MaxPageText, "m_MaxPageText");
  t.optional(m_NextPageButton, "m_NextPageButton");
}

void BarPageControll::OnCreated() {
  if (!m_PageInput) BuildParts("UGUI/Common/BarPageControll", *this);
  m_PageInput->contentType(InputField::Content::Integer);
  // Both buttons wrap around: of 3 pages, next leads from 3 to 1 and back from 1 to 3.
  m_NextPageButton->clicked.Add(this, [this] { SetPage(NowPage < m_maxPage ? NowPage + 1 : 1, true); });
  m_BackPageButton->clicked.Add(this, [this] { SetPage(NowPage > 1 ? NowPage - 1 : m_maxPage, true); });
  m_PageInput->ended.Add(this, [this](const std::string& text) {
    int32_t page = CommonUtilBase::StringToInt(0, INT32_MAX, text);
    // A number out of range is dropped, and Refresh puts the current page back.
    page<1 || page> m_maxPage ? Refresh() : SetPage(page, true);
  });
  Refresh();
}

void BarPageControll::Refresh() {
  m_MaxPageText->text(fmt::format("/{}", m_maxPage));
  m_PageInput->SetSilently(std::to_string(NowPage));
}
void BarPageControll::SetPage(int32_t page, bool scrollReset) {
  NowPage = page;
  Refresh();
  PageUpdateFunc(NowPage, scrollReset);
}
void BarPageControll::CalcMaxPage(int32_t eleNum, int32_t maxBarNum) {
  // Rounds up: 21 entries at 10 a page give 30 / 10 = 3. An empty list still has one page.
  m_maxPage = std::max(1, (eleNum + maxBarNum - 1) / std::max(1, maxBarNum));
  Refresh();
}
