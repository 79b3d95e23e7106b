#include "core/ScreenResolution.h"

#include "engine/Window.h"

int32_t ScreenResolution::DeviceScreenWidth() { return Window::deviceWidth(); }
int32_t ScreenResolution::DeviceScreenHeight() { return Window::deviceHeight(); }

void ScreenResolution::SetResolution(ScreenSizeType screenSizeType) {
  screenRate = screenSizeType == LOW ? 0.5f : screenSizeType == MIDDLE ? 0.75f : 1;
  Window::resolution(screenRate);
}

void ScreenResolution::SetResolution(int32_t height) {
  Window::resolution(std::min(static_cast<float>(height) / static_cast<float>(DeviceScreenHeight()), 1.f));
}

Rect ScreenResolution::Symmetric(Rect free, float screenWidth) {
  if (free.height > free.width) return free;
  float inset = std::max(free.x, screenWidth - free.right());
  return {inset, free.y, screenWidth - 2 * inset, free.height};
}

Rect ScreenResolution::safeArea() { return Symmetric(Window::safeArea(), static_cast<float>(Window::width())); }

Rect ScreenResolution::safeArea01() {
  Rect area = safeArea();
  float width = static_cast<float>(Window::width()), height = static_cast<float>(Window::height());
  return {area.x / width, area.y / height, area.width / width, area.height / height};
}

Rect ScreenResolution::safeAreaDeviceScreen() {
  Rect area = safeArea();
  auto whole = [](float pixels) { return std::nearbyint(pixels / screenRate); };  // halves to the even neighbour
  return {whole(area.x), whole(area.y), whole(area.width), whole(area.height)};
}
