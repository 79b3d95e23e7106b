#include "tutorial/TutorialTipsDialog.h"

#include "core/Wordings.h"
#include "data/tables/TutorialData.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"

void TutorialTipsDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(image, "image"), t(pageText, "pageText");
  t(prevButton, "prevButton"), t(nextButton, "nextButton");
}

TutorialTipsDialog* TutorialTipsDialog::Create(Function<void(bool)> resultAction, Tips tips) {
  auto* dialog = UIUtil::CreatePanelUI<TutorialTipsDialog>("UGUI/Tutorial/TutorialTipsDialog",
                                                           CanvasManager::Layer::TutorialFinger);
  dialog->Fill(std::move(resultAction), {.yesText = Say(Text::CloseUI1), .bgType = BackgroundType::Tint});
  dialog->tips = std::move(tips);
  bool hasMore = dialog->tips.size() > 1;
  for (auto& widget : {dialog->prevButton, dialog->nextButton}) widget->object().active(hasMore);
  dialog->pageText->object().active(hasMore);
  dialog->UpdatePage(0);
  return dialog;
}

void TutorialTipsDialog::RegistEvent() {
  OkDialog::RegistEvent();
  prevButton->clicked.Add(this, [this] { UpdatePage(pageIndex - 1); });
  nextButton->clicked.Add(this, [this] { UpdatePage(pageIndex + 1); });
}

void TutorialTipsDialog::UpdatePage(size_t page) {
  if (page >= tips.size()) return;
  pageIndex = page;
  bool isLast = page + 1 == tips.size();
  titleText()->text(tips[page]->title);
  messageText()->text(tips[page]->message);
  ShowPicture(tips[page]->imagePath);
  pageText->text(fmt::format("{} / {}", page + 1, tips.size()));
  prevButton->interactable(page > 0);
  nextButton->interactable(!isLast);
  reachLastPage |= isLast;
  button()->object().active(reachLastPage);
  if (isLast) button()->button()->Select();
}

void TutorialTipsDialog::ShowPicture(const std::string& path) {
  auto sprite = SpritePackManager::instance()->GetSprite(SpritePackManager::AtlasType::Tutorial, path);
  image->object().active(sprite != nullptr);
  image->sprite(std::move(sprite));
}

bool TutorialTipsDialog::OnBackKey() {
  if (reachLastPage) return OkDialog::OnBackKey();
  UpdatePage(pageIndex + 1);
  return true;
}

void TutorialTipsDialog::SelectFirstObject() { reachLastPage ? button()->button()->Select() : nextButton->Select(); }
