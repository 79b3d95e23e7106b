/*
 * Shows tips page by page and offers the closing button only once the last page has been reached.
 * Create fills the dialog and opens page 0; from then on the buttons and the back key go through
 * UpdatePage, which sets texts, buttons and media together. Images appear at once, while videos
 * load in a coroutine that checks on its return whether its page's medium is still wanted.
 */
#include "tutorial/TutorialTipsDialog.h"

#include "core/Wordings.h"
#include "data/tables/TutorialData.h"
#include "field/SceneManager.h"
#include "resources/ResourceBundleManager.h"
#include "settings/SoundConfig.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"

void TutorialTipsDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(imageFrame, "imageFrame"), t(image, "image"), t(videoImage, "videoImage"), t(pageText, "pageText");
  t(prevButton, "prevButton"), t(nextButton, "nextButton");
}

TutorialTipsDialog* TutorialTipsDialog::Create(Function<void(bool)> resultAction, Tips tips) {
  auto* dialog = UIUtil::CreatePanelUI<TutorialTipsDialog>("UGUI/Tutorial/TutorialTipsDialog",
                                                           CanvasManager::Layer::TutorialFinger);
  dialog->Fill(std::move(resultAction), {.yesText = Say(Text::CloseUI1), .bgType = BackgroundType::Tint});
  dialog->tips = std::move(tips);
  bool hasMore = dialog->tips.size() > 1;
  // A single tip shows neither the arrows nor the page count.
  for (auto& widget : {dialog->prevButton, dialog->nextButton}) widget->object().active(hasMore);
  dialog->pageText->object().active(hasMore);
  dialog->UpdatePage(0);
  return dialog;
}

void TutorialTipsDialog::OnCreated() {
  OkDialog::OnCreated();
  auto* audioOutput = object().Add<AudioSource>();
  audioOutput->flat = true;
  // The sound settings are copied once, here; without a scene manager the audio source keeps its
  // defaults.
  if (SceneManager::inst) {
    audioOutput->mute = SceneManager::inst->uiSoundConfig.isMuteUi;
    audioOutput->volume = SceneManager::inst->uiSoundConfig.uiVolume;
  }
  videoPlayer = object().Add<VideoPlayer>();
  videoPlayer->audioOutput = audioOutput;
}

void TutorialTipsDialog::RegistEvent() {
  OkDialog::RegistEvent();
  prevButton->clicked.Add(this, [this] { UpdatePage(pageIndex - 1); });
  nextButton->clicked.Add(this, [this] { UpdatePage(pageIndex + 1); });
}

void TutorialTipsDialog::UpdatePage(size_t page) {
  // Going back from page 0 wraps the unsigned index round to its greatest value, so this one test
  // stops both ends.
  if (page >= tips.size()) return;
  pageIndex = page;
  bool isLast = page + 1 == tips.size();
  titleText()->text(tips[page]->title);
  messageText()->text(tips[page]->message);
  ShowMedia(*tips[page]);
  pageText->text(fmt::format("{} / {}", page + 1, tips.size()));
  prevButton->interactable(page > 0);
  nextButton->interactable(!isLast);
  // Stays set when the player pages back, so with three pages the closing button remains visible
  // on page 2 after page 3 was seen.
  reachLastPage |= isLast;
  button()->object().active(reachLastPage);
  if (isLast) button()->button()->Select();
}

void TutorialTipsDialog::ShowMedia(const TutorialTipsElement& tip) {
  // An image wins when a tip has both.
  const std::string& path = tip.imagePath.empty() ? tip.videoPath : tip.imagePath;
  // Neighbouring pages with the same medium leave it as it is, so a video runs on. The first page
  // always gets past this, even without a medium, since nothing is stored yet.
  if (path == prevMediaPath) return;
  prevMediaPath = path;
  auto sprite = SpritePackManager::instance()->GetSprite(SpritePackManager::AtlasType::Tutorial, tip.imagePath);
  // Has to be tested before the sprite is moved away below.
  image->object().active(sprite != nullptr);
  imageFrame->active(!path.empty());
  image->sprite(std::move(sprite));
  videoPlayer->Play(nullptr);
  videoImage->object().active(false);
  if (tip.imagePath.empty() && !path.empty()) StartTask(ShowVideo(path));
}

Task TutorialTipsDialog::ShowVideo(std::string path) {
  auto bundle = co_await ResourceBundleManager::instance()->LoadUnmanagedResourceBundleStart(path);
  // The player may have turned the page during the load; a late video must not cover the new page.
  if (!bundle || path != prevMediaPath) co_return;
  // The asset is named by the last part of the path: "a/b/clip" gives "clip". Without a slash,
  // npos + 1 is 0 and the whole path is used.
  auto screen = videoPlayer->Play(bundle->LoadAsset<VideoClip>(path.substr(path.rfind('/') + 1)));
  videoImage->object().active(screen != nullptr);
  videoImage->texture(std::move(screen));
}

bool TutorialTipsDialog::OnBackKey() {
  if (reachLastPage) return OkDialog::OnBackKey();
  // Before the last page was seen, the back key turns the page instead.
  UpdatePage(pageIndex + 1);
  return true;
}

// The closing button is still hidden before the last page was reached, so the focus goes to the
// next button.
void TutorialTipsDialog::SelectFirstObject() { reachLastPage ? button()->button()->Select() : nextButton->Select(); }
