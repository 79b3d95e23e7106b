#pragma once
#include "engine/Camera.h"
#include "engine/Controls.h"
#include "settings/screens/ConfigComponent.h"

/// Held long enough it does something else; the click is then left out. Nothing uses it yet.
class LongClickButton : public Button {
 public:
  Event<> onLongPress;
  float longPressIntervalSeconds = 1;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;
  void OnUpdate() override;

 private:
  float pressingSeconds = 0;
  bool isLongPressed = false;
};

/// On a list that is scrolled by drags and opened by a tap. Nothing uses it yet.
class ChatLogExtensionButton : public Button, public IBeginDrag, public IDrag {
 public:
  Event<PointerEvent&> onDrag;
  void OnBeginDrag(PointerEvent& event) override { onDrag(event); }
  void OnDrag(PointerEvent& event) override { onDrag(event); }
  void OnPointerClick(PointerEvent& event) override;
};

/// Fits the picture of a camera into a rectangle of the user interface. Nothing uses it yet.
class UIViewport : public Component {
 public:
  Ref<Camera> viewCamera;
  Ref<SceneObject> topLeft, bottomRight;  ///< its corners
  float fullSize = 1;                     ///< what an orthographic camera sees over the whole screen's height
  void OnLateUpdate() override;
  void Widgets(Template& t) override;
  static constexpr int order = 40;  // after the layout's owners
};

/// Rows of options by which items are searched.
class InventorySearchOptionView : public Component {
 public:
  void Init(const ConfigElements& elements) { rows.Set(contentRoot.get(), elements); }
  void Widgets(Template& t) override { t(contentRoot, "contentRoot"); }

 private:
  Ref<SceneObject> contentRoot;
  ConfigComponents rows;
};
