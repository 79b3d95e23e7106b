#pragma once
#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "ui/framework/UIPanel.h"

/// The pointing hand that glides to the control which keys or a pad have selected.
class SelectCursor : public Component {
 public:
  static SelectCursor* Create();
  /// Null, or an object without a usable control, hides it.
  void SetTarget(SceneObject* target);
  SceneObject* selectObject() const { return targetSelectable ? &targetSelectable->object() : nullptr; }
  void OnCreated() override;
  void OnLateUpdate() override;

 private:
  bool Usable() const;
  void FitTarget();
  static constexpr float _leapSpeed = 20;
  Ref<Selectable> targetSelectable;
  std::array<Vector3, 4> cachedCorners{};
  Vector2 destinationPos;
};

/// The one UI root: 22 ordered layers on which every screen lies, the focus, the back key and the selection cursor.
class CanvasManager : public Component {
 public:
  enum class Layer : int32_t {
    TouchPanel = 1,
    LifeBar,
    ConditionEffect,
    DeadDialog,
    MainUI,
    ExpView,
    LoadingBackground,
    SceneUI,
    Dialog,
    TutorialFinger,
    TutorialDialog,
    Notify,
    UIEffect,
    ConnectDialog,
    Copyright,
    FPS,
    Fade,
    Overlay,
    Alert,
    PauseFilter,
    TapEffect,
    Debug,
  };

  /// Made on first use; it survives scenes.
  static CanvasManager& instance();
  static bool existInstance() { return _instance.alive(); }

  Canvas& canvas() const { return *_canvas; }
  Camera& uiCamera() const { return *_uiCamera; }
  EventSystem& eventSystem() const { return EventSystem::current(); }
  UIPanel* focusedUIPanel() const { return focused.get(); }

  Vector2 canvasSize() const { return _canvas->rect().size(); }
  float canvasToScreenScale() const { return _canvas->scale(); }
  float screenToCanvasScale() const { return 1 / _canvas->scale(); }
  /// A menu hides the whole world.
  static bool IsWorldCovered();
  float canvasToDeviceScreenScale() const;
  float deviceScreenToCanvasScale() const { return 1 / canvasToDeviceScreenScale(); }

  /// The layer's root, made on first use.
  SceneObject* GetLayer(Layer layer);
  void RegistPanel(Layer layer, UIPanel* panel, bool isSetParent = true);
  void UnregistPanel(Layer layer, UIPanel* panel);
  /// With everything on them; they come back empty.
  void DestroyLayer(const std::vector<Layer>& layers);
  void SetLayerVisible(bool visible, const std::vector<Layer>& layers);
  /// Bit n stands for the layer of value n.
  void SetLayerVisible(int32_t bitMask, bool visible);
  bool GetLayerVisible(Layer target) const;
  /// 0 for what lies on none.
  Layer LayerOf(const SceneObject& object) const;
  void ForceUpdateForwardPanel();
  /// After a change of the safe area.
  void UpdateCanvasSize();
  void Reset();
  SceneObject* GetTutorialFocusObject(FocusObjectType type) const;

  static constexpr int order = INT32_MAX;  // after everything that may open or close a panel
  void OnCreated() override;
  void OnLateUpdate() override;

 private:
  enum class UnloadTiming : uint8_t { None, UnloadEveryScene, UnloadTitleScene };
  struct LayerInfo {
    Ref<SceneObject> root;
    std::vector<Ref<UIPanel>> panelList;
  };
  /// Where the cursor rested on a panel.
  struct Rest {
    Ref<UIPanel> panel;
    Ref<SceneObject> object;
    Vector3 place;
  };
  static UnloadTiming UnloadTimingOf(Layer layer);
  LayerInfo& GetLayerInternal(Layer layer);
  void OnSceneUnloaded(const std::string& name);
  /// From the topmost panel down, until `visit` returns true.
  bool FindPanel(const Function<bool(Layer, UIPanel&)>& visit) const;
  static bool IsPanelActive(const UIPanel& panel);
  void UpdateBackKey();
  void UpdateForwardPanel();
  void UpdateCursor();
  void SelectCursorHistory(UIPanel* panel);

  static inline Ref<CanvasManager> _instance;
  Ref<Canvas> _canvas, _overlayCanvas;
  Ref<Camera> _uiCamera;
  Ref<SelectCursor> _cursor;
  Ref<UIPanel> focused;
  bool requestCheckForwardPanel = false;
  std::map<Layer, LayerInfo> _layerList;
  std::vector<Rest> _cursorHistoryList;
};

/// Takes the focus and stops touches while something waits.
class BlockPanel : public UIPanel {
 public:
  static BlockPanel* Create(CanvasManager::Layer layer = CanvasManager::Layer::Dialog);
  void OnCreated() override;
};

/// The screen as it was, blurred: the ground of dialogs.
class BlurView : public Component {
 public:
  void Capture();
  void OnCreated() override;
};
