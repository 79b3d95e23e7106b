#pragma once
#include "engine/Controls.h"
#include "engine/Template.h"

/// Turns the pages of a list: back, next, or a number that is typed. Nothing uses it yet.
class BarPageControll : public Component {
 public:
  Ref<Button> m_NextPageButton, m_BackPageButton;
  Ref<Label> m_MaxPageText;
  Ref<InputField> m_PageInput;
  int32_t NowPage = 1;
  int32_t MaxPage() const { return m_maxPage; }
  Function<void(int32_t page, bool scrollReset)> PageUpdateFunc;

  void SetPage(int32_t page, bool scrollReset);
  void CalcMaxPage(int32_t eleNum, int32_t maxBarNum);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void Refresh();
  int32_t m_maxPage = 1;
};
