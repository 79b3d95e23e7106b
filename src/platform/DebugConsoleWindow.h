#pragma once
#include "engine/Controls.h"
#include "ui/framework/UIPanel.h"

/// A window for log lines whose size the corners change. Only its frame works: nothing writes into it yet.
class DebugConsoleWindow : public UIPanel {
 public:
  /// A handle that tells how far it was dragged, in pixels.
  class Corner : public Component, public IBeginDrag, public IDrag, public IEndDrag {
   public:
    Event<Vector2> onBeginDrag, onDrag, onEndDrag;
    void OnBeginDrag(PointerEvent& event) override { onBeginDrag(event.delta); }
    void OnDrag(PointerEvent& event) override { onDrag(event.delta); }
    void OnEndDrag(PointerEvent& event) override { onEndDrag(event.delta); }
  };
  Ref<SceneObject> cornerUpperLeft, cornerUpperRight, cornerBottomLeft, cornerBottomRight;
  Ref<Button> copyButton, clearButton, closeButton;
  std::vector<Ref<Toggle>> typeToggles, typeStackTraceToggles;
  Ref<Toggle> autoOpenToggle;
  Ref<ScrollView> scroll;
  Ref<Label> logTemplate;
  std::vector<Ref<Label>> cellInstanceList;

  Task OnStarted() override;
  void Widgets(Template& t) override;

 private:
  void Connect(SceneObject& handle, bool left, bool top);
};

/// When this client was built.
struct BuildDate {
  static constexpr const char* value = "2025/10/22 15:45:56";
};

/// Makes pictures smaller or larger.
struct TextureResizer {
  /// Each pixel is the middle of `loopCount` times `loopCount` samples of the picture.
  static Bitmap Resized(const Bitmap& picture, int width, int height, int loopCount);
};
