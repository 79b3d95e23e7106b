#pragma once
#include "data/tables/TutorialData.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/UIPanel.h"
#include "ui/widgets/PanelControls.h"

/// Pictures that glide by, and words below them. A tap shows the button that skips them.
class TutorialIntroPanel : public UIPanel {
 public:
  Event<>& onClickSkip() { return skipButton->button()->clicked; }
  /// The one before fades out. Null for no picture.
  void ShowPicture(const TutorialIntroElement* element);
  void ShowText(const std::string& words);

  bool OnBackKey() override;
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void ShowSkipButton();
  Ref<Button> backGroundButton;
  Ref<ButtonTextPair> skipButton;
  Ref<Image> imageTemplate, currentImage;
  Ref<Label> text;
};

/// Tells the story before the first lesson. It is over when its object is gone.
class TutorialIntroPanelControl : public UIPanelControl {
 public:
  static TutorialIntroPanelControl* Create();
  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  struct Track {
    std::vector<const TutorialIntroElement*> elements;
    size_t index = 0;
    float timer = 0;
    /// Null after the last.
    const TutorialIntroElement* now() const { return index < elements.size() ? elements[index] : nullptr; }
    /// Whether another one begins.
    bool Advance();
  };
  void Init();
  Task SkipTask();
  Ref<TutorialIntroPanel> window;
  Track images, texts;
};
