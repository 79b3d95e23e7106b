/*
 * Declares a paged dialog that keeps only pointers to its tips, so the elements must outlive it.
 */
#pragma once
#include "engine/Video.h"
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
  void OnCreated() override;
  void RegistEvent() override;
  void Widgets(Template& t) override;

 private:
  void UpdatePage(size_t page);
  void ShowMedia(const TutorialTipsElement& tip);
  // Takes the path by value, because the coroutine goes on after its caller has returned.
  Task ShowVideo(std::string path);
  Tips tips;
  Ref<Button> prevButton, nextButton;
  Ref<Label> pageText;
  Ref<SceneObject> imageFrame;
  Ref<Image> image;
  Ref<RawImage> videoImage;
  Ref<VideoPlayer> videoPlayer;
  // No value means that no page was shown yet; an empty string means a page without a medium.
  std::optional<std::string> prevMediaPath;
  size_t pageIndex = 0;
  // Only ever set, never cleared, while the dialog lives.
  bool reachLastPage = false;
};
