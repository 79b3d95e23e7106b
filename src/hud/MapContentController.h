#pragma once
#include "hud/MapBase.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

class CountPanel;
class MapPanelControl;

/// The page with the whole map.
class MapContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* templatePath = "UGUI/MainUI/MapContentView";
  Ref<MapBase> _mapBehaviour;
  Ref<CountPanel> _countPanel;
  Ref<MapPanelControl> _control;
  Ref<SceneObject> _candidateIcon;
  void Widgets(Template& t) override;
};

/// Moves and zooms it, and pins what is tapped twice.
class MapContentViewController : public FrameContentViewControllerAbstract<MapContentView> {
 public:
  void Init();
  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  static constexpr float defaultScale = 2, minScale = 2, maxScale = 20;
  static constexpr float dragRange = 1000;  // to each side, times the zoom
  static constexpr double candidateSeconds = 2;
  static inline float currentScale = defaultScale;  // the next map opens at it
  void Zoom(float zoom);
  void OnDrag(Vector2 delta);
  void OnTap(Vector2 screenPos);
  void OnReset();
  MapBase& map() { return *contentView()->_mapBehaviour; }
  Vector2 pinCandidatePos;
  double candidateTime = 0;
};

/// The map over the whole screen.
class MapContentController : public FrameWindowController {
 public:
  static MapContentController* Create() {
    return FrameWindowControllerAbstract::Create<MapContentController>("MapContentController");
  }
  using FrameWindowController::frameWindowNavigation;
  /// Who only watches a match sees the HUD all the time.
  FrameWindowNavigation& frameWindowNavigation() override;
  Task OnStarted() override;
  void OnUpdate() override;

 protected:
  FrameWindowAbstract* CreateFrameWindow() override;
  void OnStartContent(CategoryInfo& category) override;
};
