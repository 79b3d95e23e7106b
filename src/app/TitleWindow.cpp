#include "app/TitleWindow.h"

#include "app/GameConstants.h"
#include "avatar/AvatarViewer.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/app.h"
#include "data/tables/AttackCollisionData.h"
#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Canvas.h"
#include "hud/DrawerControl.h"
#include "platform/WWWUtil.h"
#include "resources/EffectManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/CanvasManager.h"
#include "ui/framework/FadeView.h"

namespace {

constexpr float drawerTime = 0.15f;

}  // namespace

// --- TitleBanner

void TitleBanner::Widgets(Template& t) {
  t(image, "image");
  t.own(layout, "layout");
}

void TitleBanner::data(OtherLinkAppInfoItem value) {
  item = std::move(value);
  image->texture(nullptr);
  layout->wanted({layout->wanted().y, layout->wanted().y});
  StartTask(LoadImage(item.imgUrl));
}

Task TitleBanner::LoadImage(std::string url) {
  image->object().active(false);
  auto loaded = co_await WWWUtil::LoadWWWTexture(url);
  if (!loaded.texture || url != item.imgUrl) co_return;
  image->texture(loaded.texture);
  image->object().active(true);
  float height = layout->wanted().y;
  float shape = static_cast<float>(loaded.texture->width()) / static_cast<float>(loaded.texture->height());
  layout->wanted({std::ceil(height * shape), height});
}

// --- TitleWindow

void TitleWindow::Widgets(Template& t) {
  t(tapToStartButton, "tapToStartButton"), t(tapToStartText, "tapToStartText");
  t(menuButton, "menuButton"), t(faqButton, "faqButton");
  t(funcButtonTemplate, "funcButtonTemplate"), t(bannerTemplate, "bannerTemplate");
  t(versionText, "versionText"), t(characterInfoText, "characterInfoText");
  t(menuDrawerLeft, "menuDrawerLeft"), t(contentLeftRoot, "contentLeftRoot"), t(avatarViewer, "avatarViewer");
}

void TitleWindow::OnCreated() {
  funcButtonTemplate->object().active(false);
  bannerTemplate->object().active(false);
  characterInfoText->object().active(false);
  tapToStartText->text(Say(Text::TitleUI17));
  menuButton->SetText(Text::TitleUI7);
  faqButton->SetText(gr().contentsData.GetName(UIManagerKind::INFORMATION));
  tapToStartButton->clicked.Add(this, [this] { onClickStart(); });
  faqButton->button()->clicked.Add(this, [this] { onClickInfo(); });
  menuButton->button()->clicked.Add(this, [this] {
    if (menuDrawerLeft->animationing()) return;
    menuDrawerLeft->isOpen() ? menuDrawerLeft->CloseStart() : menuDrawerLeft->OpenStart();
  });
  SceneObject* panel = menuDrawerLeft->contentPanel();
  panel->GetOrAdd<CanvasGroup>();
  auto* fade = panel->Add<TweenAlpha>();
  fade->from = 0, fade->to = 1, fade->duration = drawerTime;
  menuDrawerLeft->contentPanel(panel);
  StartTask(ShowLights());
}

/// They come once they are loaded.
Task TitleWindow::ShowLights() {
  constexpr const char* id = "TITLE_EFFECT";
  if (auto* effect = gr().effectData.Find(id)) co_await EffectManager::LoadSystemEffect(effect->effect_path);
  co_await Until([this] { return (lights = EffectManager::StartUIEffect(id, 0, 0, 1, 0, &object())).alive(); });
  lights->ToBack();
}

/// Effects are drawn over everything: none while another window or the menu is open, or the screen is covered.
void TitleWindow::OnUpdate() {
  if (!lights) return;
  lights->active(CanvasManager::instance().focusedUIPanel() == this && !menuDrawerLeft->isOpen() &&
                 IFadeView::instance().value() <= 0);
}

void TitleWindow::SetVersion(const std::string& ver) { versionText->text(Say("TitleVersion") + " " + ver); }

void TitleWindow::SetCharaInfo(const CharacterListDatas::CharaInfo& charaInfo) {
  characterInfoText->text(Format("ID: {0:N0} {1} {2}", charaInfo.inCharaNo, charaInfo.inCharaName,
                                 GameConstants::playerLvPrefix() + std::to_string(charaInfo.inLv)));
  characterInfoText->object().active(true);
}

void TitleWindow::ShowCharacter(const AvatarDisplay& look) { avatarViewer->PreviewStart(look); }

void TitleWindow::AddLeftButton(const std::string& title, Function<void()> clickAction) {
  auto* button = funcButtonTemplate->object().Copy(contentLeftRoot.get())->Get<ButtonTextPair>();
  button->SetText(title);
  button->button()->clicked.Add(this, std::move(clickAction));
  button->button()->clicked.Add(this, [this] { menuDrawerLeft->CloseImmediate(); });
  button->object().active(true);
}

void TitleWindow::AddBanner(OtherLinkAppInfoItem data) {
  SceneObject& pattern = bannerTemplate->object();
  auto* banner = pattern.Copy(pattern.parent())->Get<TitleBanner>();
  banner->onClick.Add(this, [this](TitleBanner* clicked) {
    onClickBanner(clicked->data());
    menuDrawerLeft->CloseImmediate();
  });
  banner->object().active(true);
  banner->data(std::move(data));
  tapToStartButton->onRight = banner->button();
}

void TitleWindow::RemoveAllFuncButton() {
  for (SceneObject* root : {contentLeftRoot.get(), bannerTemplate->object().parent()}) {
    for (Button* button : root->GetAllBelow<Button>()) button->clicked.Clear();
  }
}

bool TitleWindow::CloseDrawer() { return menuDrawerLeft->OnBackKey(); }

bool TitleWindow::OnBackKey() {
  if (!menuDrawerLeft->animationing() && !CloseDrawer()) onClickBackKey();
  return true;
}
