#include "hud/PvPvEBlindEffectPanel.h"

#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "engine/Camera.h"

namespace {

/// White, with a soft hole of this size in units of half a side.
std::shared_ptr<Texture> Holed(float width, float height) {
  constexpr int columns = 128, rows = 72;
  Bitmap bitmap(columns, rows, colors::white);
  for (int y = 0; y < rows; ++y) {
    for (int x = 0; x < columns; ++x) {
      float right = (2 * (static_cast<float>(x) + 0.5f) / columns - 1) / width;
      float up = (2 * (static_cast<float>(y) + 0.5f) / rows - 1) / height;
      float shade = Clamp01((std::hypot(right, up) - 0.55f) / 0.6f);
      bitmap.pixels[(size_t(y) * columns + x) * 4 + 3] = static_cast<uint8_t>(shade * shade * (3 - 2 * shade) * 255);
    }
  }
  return std::make_shared<Texture>(std::move(bitmap));
}

}  // namespace

void PvPvEBlindEffectPanel::Widgets(Template& t) { t(image, "image"), t.value(currentSize, "currentSize"); }

void PvPvEBlindEffectPanel::OnCreated() {
  constexpr float usual = 16 / 9.f;
  Camera* camera = Camera::main();
  float aspect = camera ? camera->pixels().x / camera->pixels().y : usual;
  float size = gr().constData.darknessScale() * currentSize;
  image->texture(Holed(size * std::min(1.f, usual / aspect), size * std::min(1.f, aspect / usual)));
  image->raycastTarget = false;
  maxAlpha = image->color().a;
}
