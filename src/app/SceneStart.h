#pragma once
#include "ui/framework/FadeView.h"

class InitGameSystem;
class LoadingWindow;

/// The scenes before the title screen. Gives the name of the first one.
std::string RegisterStartScenes();

/// The boot scene: language, fonts, the wordings that ship with the client, and the server to begin with.
class SceneStart : public Component {
 public:
  Task OnStarted() override;
};

/// The logo scene, behind which the start-up runs.
class GameLogoScene : public Component {
 public:
  static constexpr const char* TITLE_BGM_ASSET_PATH = "bgm/IMPERIAL CAPITAL - FULL";
  static constexpr const char* SCENE_TITLE = "SceneTitle";

  static inline Ref<GameLogoScene> Instance;
  static inline Ref<SceneObject> gameLogoPanel;  ///< stays until the title has gone
  /// The ground of the loading window and of the title, made when there is none.
  static void ShowLogoPanel();
  Ref<::LoadingWindow> LoadingWindow;
  Ref<InitGameSystem> initGameSystem;

  void OnCreated() override;
  Task OnStarted() override;
  void OnDestroyed() override;

 private:
  Task PlayBGM();
  Task DeleteLogo();
};

class SceneTitle : public Component {
 public:
  void OnCreated() override;
};
