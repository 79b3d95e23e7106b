#include "app/SceneStart.h"

#include "api/ViewUtil.h"
#include "app/CharacterCreateControl.h"
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "app/InitGameSystem.h"
#include "app/LoadingWindow.h"
#include "app/TitleControl.h"
#include "battleroyale/StageAnimators.h"
#include "core/CommonUtilBase.h"
#include "core/FontFallbackController.h"
#include "engine/Camera.h"
#include "engine/Configuration.h"
#include "engine/Window.h"
#include "field/EventComponents.h"
#include "field/PlayerController.h"
#include "resources/EffectBehaviours.h"
#include "resources/ResourceBundleManager.h"
#include "resources/SoundManager.h"
#include "ui/framework/UIUtil.h"

std::string RegisterStartScenes() {
  Template::wording = [](const std::string& key) { return Say(key); };
  RegisterEffectBehaviours(), RegisterFieldBehaviours(), RegisterStageAnimators();
  Scenes::Register("SceneStart", [] { SceneObject::Create("SceneStart")->Add<SceneStart>(); });
  Scenes::Register("SceneGameLogo", [] { SceneObject::Create("GameLogoScene")->Add<GameLogoScene>(); });
  Scenes::Register("SceneInitGameSystem", [] {
    SceneObject::Create("GameSystem")->Add<GameSystem>();
    PlayerController::Create();
  });
  Scenes::Register("SceneField", [] {
    SceneObject* camera = SceneObject::Create("Main Camera");
    camera->tag = "MainCamera";
    camera->Add<Camera>();
  });
  Scenes::Register("SceneTitle", [] { SceneObject::Create("SceneTitle")->Add<SceneTitle>(); });
  Scenes::Register("SceneCharaMaking", [] { SceneObject::Create("SceneCharaMaking")->Add<SceneCharaMaking>(); });
  return "SceneStart";
}

/// A lamp's flame.
static Bitmap WindowIcon() {
  Bitmap icon = Sprites::Find("fire")->bitmap();
  for (size_t i = 0; i < icon.pixels.size(); i += 4) {
    icon.pixels[i] = 0xff, icon.pixels[i + 1] = 0xd3, icon.pixels[i + 2] = 0x6b;
  }
  return icon;
}

Task SceneStart::OnStarted() {
  Window::frameRate = 60;
  if (Window::isOpen()) Window::icon(WindowIcon());
  if (!GameSystemBase::DevelopFlag) StringTable::languageType(CommonUtilBase::GetTerminalLocale());
  FontFallbackController::SetFallbackFontAssetTable(StringTable::languageType());
  StringTable::SystemWordingDataLoad();
  if (!ServerInfo::currentServerInfo) ServerInfo::currentServerInfo = GameConstants::PublicServerInfo();
  Scenes::Load("SceneGameLogo");
  return {};
}

void GameLogoScene::ShowLogoPanel() {
  if (gameLogoPanel) return;
  auto* layer = CanvasManager::instance().GetLayer(CanvasManager::Layer::LoadingBackground);
  gameLogoPanel = CreateUI("UGUI/Loading/LoadingBackground", layer);
  ViewUtil::FindComponent<Label>(gameLogoPanel, "gameName")->text(Configuration::Text("gameName"));
}

void GameLogoScene::OnCreated() {
  Instance = this;
  ShowLogoPanel();
  LoadingWindow = ::LoadingWindow::Create(CanvasManager::Layer::SceneUI);
  initGameSystem = object().Add<InitGameSystem>();
}

/// The fade leaves time to unpack the sheets that hold these, or they would hold up the first screens that want them.
static Task UnpackSprites() {
  for (const char* sprite : {"home", "sword-steel", "heading", "icon_controller_1", "ground", "chest"}) {
    Sprites::Find(sprite);
    co_await NextFrame();
  }
}

Task GameLogoScene::OnStarted() {
  StartTask(UnpackSprites());
  IFadeView::SetNoLogoFade();
  IFadeView::instance().SetColor(colors::black);
  co_await IFadeView::instance().FadeInTask(IFadeView::StandardFadeTime);
  initGameSystem->AllowShowDialog = true;
  StartTask(DeleteLogo());
  StartTask(PlayBGM());
}

Task GameLogoScene::DeleteLogo() {
  co_await Until([this] { return initGameSystem->IsDoneInit; });
  QuickFrames untilTitle;
  co_await Seconds(0.2);
  Scenes::Load(SCENE_TITLE);
}

/// Only loads it; the title plays it.
Task GameLogoScene::PlayBGM() {
  co_await Until([] { return ResourceBundleManager::isInitialized(); });
  ResourceBundleManager::instance()->LoadResourceBundleObject(TITLE_BGM_ASSET_PATH, false,
                                                              ResourceBundleManager::CacheLifeTime::Transient);
}

void GameLogoScene::OnDestroyed() {
  if (LoadingWindow) Destroy(&LoadingWindow->object());
}

void SceneTitle::OnCreated() { TitleControl::Create(); }
