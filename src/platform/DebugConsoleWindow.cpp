#include "platform/DebugConsoleWindow.h"

#include "ui/framework/CanvasManager.h"

void DebugConsoleWindow::Widgets(Template& t) {
  t(cornerUpperLeft, "cornerUpperLeft"), t(cornerUpperRight, "cornerUpperRight");
  t(cornerBottomLeft, "cornerBottomLeft"), t(cornerBottomRight, "cornerBottomRight");
  t(copyButton, "copyButton"), t(clearButton, "clearButton"), t(closeButton, "closeButton", Cancel);
  t.list(typeToggles, "typeToggles"), t.list(typeStackTraceToggles, "typeStackTraceToggles");
  t(autoOpenToggle, "autoOpenToggle"), t(scroll, "scroll"), t(logTemplate, "logTemplate");
}

Task DebugConsoleWindow::OnStarted() {
  Connect(*cornerUpperLeft, true, true);
  Connect(*cornerUpperRight, false, true);
  Connect(*cornerBottomLeft, true, false);
  Connect(*cornerBottomRight, false, false);
  return {};
}

/// The corner moves two edges of the window, which stays inside its parent.
void DebugConsoleWindow::Connect(SceneObject& handle, bool left, bool top) {
  auto* corner = handle.GetOrAdd<Corner>();
  corner->onBeginDrag.Add(this, [this](Vector2) { scroll->content->object().active(false); });
  corner->onEndDrag.Add(this, [this](Vector2) { scroll->content->object().active(true); });
  corner->onDrag.Add(this, [this, left, top](Vector2 moved) {
    RectTransform& window = *object().children().front()->rect();
    moved = moved * CanvasManager::instance().screenToCanvasScale();
    // How far the edges stand inside the parent's.
    Vector2 low = window.anchoredPosition() -
                  Vector2{window.sizeDelta().x * window.pivot().x, window.sizeDelta().y * window.pivot().y};
    Vector2 high = low + window.sizeDelta();
    left ? low.x = std::max(0.0f, low.x + moved.x) : high.x = std::min(0.0f, high.x + moved.x);
    top ? high.y = std::min(0.0f, high.y + moved.y) : low.y = std::max(0.0f, low.y + moved.y);
    window.Fill(low.x, low.y, -high.x, -high.y);
  });
}

// Nothing calls it yet.
Bitmap TextureResizer::Resized(const Bitmap& picture, int width, int height, int loopCount) {
  int samples = std::max(1, loopCount);
  Bitmap result(width, height);
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      Color sum{0, 0, 0, 0};
      for (int i = 0; i < samples * samples; ++i) {
        int64_t column = int64_t(x) * samples + i % samples, row = int64_t(y) * samples + i / samples;
        sum = sum + picture.At(static_cast<int>(column * picture.width / (int64_t(width) * samples)),
                               static_cast<int>(row * picture.height / (int64_t(height) * samples)));
      }
      uint32_t color = __builtin_bswap32((sum * (1.0f / static_cast<float>(samples * samples))).bytes());
      std::memcpy(&result.pixels[(size_t(y) * size_t(width) + size_t(x)) * 4], &color, 4);
    }
  }
  return result;
}
