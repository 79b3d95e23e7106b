#include "hud/SmallWidgets.h"

#include "engine/Window.h"
#include "ui/framework/UIExtension.h"

// --- LongClickButton

void LongClickButton::OnPointerDown(PointerEvent& event) {
  Button::OnPointerDown(event);
  pressingSeconds = 0;
  isLongPressed = false;
}

void LongClickButton::OnUpdate() {
  if (!pressed() || isLongPressed) return;
  pressingSeconds += frameClock.gameDelta;
  if (pressingSeconds < longPressIntervalSeconds) return;
  isLongPressed = true;
  onLongPress();
}

void LongClickButton::OnPointerClick(PointerEvent& event) {
  if (!std::exchange(isLongPressed, false)) Button::OnPointerClick(event);
}

// --- ChatLogExtensionButton

void ChatLogExtensionButton::OnPointerClick(PointerEvent& event) {
  if (!event.dragging) Button::OnPointerClick(event);
}

// --- UIViewport

void UIViewport::Widgets(Template& t) {
  t(topLeft, "topLeft"), t(bottomRight, "bottomRight");
  t.value(fullSize, "fullSize");
}

void UIViewport::OnLateUpdate() {
  if (!viewCamera || !topLeft || !bottomRight) return;
  Vector2 screen = Window::size();
  Vector2 low{topLeft->rect()->ToScreen().x, bottomRight->rect()->ToScreen().y};
  Vector2 high{bottomRight->rect()->ToScreen().x, topLeft->rect()->ToScreen().y};
  viewCamera->viewport = {low.x / screen.x, low.y / screen.y, (high.x - low.x) / screen.x, (high.y - low.y) / screen.y};
  viewCamera->orthographicSize = fullSize * viewCamera->viewport.height;
}
