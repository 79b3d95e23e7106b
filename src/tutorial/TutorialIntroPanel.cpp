#include "tutorial/TutorialIntroPanel.h"

#include "core/Wordings.h"
#include "core/wordings/widgets.h"
#include "data/tables/GlobalResources.h"
#include "engine/Canvas.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"

namespace {

constexpr float ImageFadeDuration = 1, textFadeDuration = 0.5f;
constexpr float skipShownTime = 2.5f, skipFadeDuration = 0.5f;
const TutorialIntroElement blank{.duration = 1};  // in which the last picture fades out

/// Which way a picture glides that is larger than the screen.
Vector2 Way(TutorialIntroElement::Direction scroll) {
  using enum TutorialIntroElement::Direction;
  switch (scroll) {
    case Right:
      return {1, 0};
    case Left:
      return {-1, 0};
    case Up:
      return {0, 1};
    case Down:
      return {0, -1};
    default:
      return {};
  }
}

}  // namespace

// --- what is seen

void TutorialIntroPanel::Widgets(Template& t) {
  UIPanel::Widgets(t);
  t(backGroundButton, "backGroundButton"), t(skipButton, "skipButton");
  t(imageTemplate, "imageTemplate"), t(text, "text");
}

void TutorialIntroPanel::OnCreated() {
  UIPanel::OnCreated();
  imageTemplate->object().active(false);
  skipButton->object().active(false);
  skipButton->SetText(Text::PagedMessageWindowUI1);
  backGroundButton->clicked.Add(this, [this] { ShowSkipButton(); });
}

void TutorialIntroPanel::ShowSkipButton() {
  SceneObject& button = skipButton->object();
  button.active(true);
  auto* fade = TweenAlpha::Begin(button, 1, 0, skipFadeDuration, skipShownTime);
  fade->finished.Clear();
  fade->finished.Add(this, [&button] { button.active(false); });
}

bool TutorialIntroPanel::OnBackKey() {
  onClickSkip()();
  return true;
}

void TutorialIntroPanel::ShowPicture(const TutorialIntroElement* element) {
  if (Ref old = std::exchange(currentImage, nullptr)) {
    TweenAlpha::Begin(old->object(), 1, 0, ImageFadeDuration)->finished.Add(this, [old] { Destroy(&old->object()); });
  }
  using Atlas = SpritePackManager::AtlasType;
  auto sprite = element ? SpritePackManager::instance()->GetSprite(Atlas::Tutorial, element->imagePath) : nullptr;
  if (!sprite) return;
  currentImage = imageTemplate->object().Copy(imageTemplate->object().parent())->Get<Image>();
  currentImage->object().ToBack();
  currentImage->object().active(true);

  // It covers the screen, beside a notch too, and glides by as much as it is larger.
  Vector2 screen = object().rect()->canvas()->root().rect().size(), picture = sprite->size();
  Vector2 size = picture * std::max(screen.x / picture.x, screen.y / picture.y);
  Vector2 way = Way(element->scroll), slack{(size.x - screen.x) / 2 * way.x, (size.y - screen.y) / 2 * way.y};
  currentImage->sprite(std::move(sprite));
  currentImage->rect().Pin({0.5f, 0.5f}, size, slack);
  TweenPosition::Begin(currentImage->object(), {slack.x, slack.y}, {-slack.x, -slack.y},
                       element->duration + ImageFadeDuration);
}

/// Old words stay while they fade.
void TutorialIntroPanel::ShowText(const std::string& words) {
  if (!words.empty()) text->text(words);
  TweenAlpha::Begin(text->object(), words.empty() ? 1 : 0, words.empty() ? 0 : 1, textFadeDuration);
}

// --- its course

TutorialIntroPanelControl* TutorialIntroPanelControl::Create() {
  auto* control = SceneObject::Create("TutorialIntroPanelControl")->Add<TutorialIntroPanelControl>();
  control->Init();
  return control;
}

void TutorialIntroPanelControl::Init() {
  for (auto* element : gr().tutorialIntroData.values()) {
    if (!element->imagePath.empty()) images.elements.push_back(element);
    if (!element->text.empty() || element->imagePath.empty()) texts.elements.push_back(element);
  }
  for (Track* track : {&images, &texts}) std::ranges::stable_sort(track->elements, {}, &TutorialIntroElement::id);
  if (!images.elements.empty()) images.elements.push_back(&blank);
  window = UIUtil::CreatePanelUI<TutorialIntroPanel>("UGUI/Tutorial/TutorialIntroPanel",
                                                     CanvasManager::Layer::TutorialFinger);
  window->onClickSkip().Add(this, [this] { StartTask([this] { return SkipTask(); }); });
  window->ShowPicture(images.now());
  window->ShowText(texts.now() ? texts.now()->text : "");
}

bool TutorialIntroPanelControl::Track::Advance() {
  if (!now()) return false;
  timer += frameClock.realDelta;
  if (timer < now()->duration) return false;
  timer -= now()->duration;
  ++index;
  return true;
}

void TutorialIntroPanelControl::OnUpdate() {
  if (images.Advance()) window->ShowPicture(images.now());
  if (texts.Advance()) window->ShowText(texts.now() ? texts.now()->text : "");
  if (!images.now() && !texts.now() && !isBusy()) Close();  // not below the question whether to skip it
}

Task TutorialIntroPanelControl::SkipTask() {
  if (co_await AskYesNo({.message = Say(Text::PagedMessageWindowUI3),
                         .yesText = Say(Text::YesNoUI1),
                         .noText = Say(Text::YesNoUI2),
                         .bgType = DialogBase::BackgroundType::TintButton,
                         .layer = CanvasManager::Layer::TutorialFinger})) {
    Close();
  }
}

void TutorialIntroPanelControl::OnDestroyed() {
  if (window) Destroy(&window->object());
}
