#pragma once
#include "ui/framework/Dialogs.h"

struct TutorialTipsElement;

/// Pages that explain something when it first matters. They can be closed once the last one was seen.
class TutorialTipsDialog : public OkDialog {
 public:
  using Tips = std::vector<const TutorialTipsElement*>;
  static TutorialTipsDialog* Create(Function<void(bool)> resultAction, Tips tips);
  static TutorialTipsDialog* Create(Tips tips) { return Create({}, std::move(tips)); }

  bool OnBackKey() override;
  void SelectFirstObject() override;
  void RegistEvent() override;
  void Widgets(Template& t) override;

 private:
  void UpdatePage(size_t page);
  void ShowPicture(const std::string& path);
  Tips tips;
  Ref<Button> prevButton, nextButton;
  Ref<Label> pageText;
  Ref<Image> image;
  size_t pageIndex = 0;
  bool reachLastPage = false;
};
