#include "items/screens/RarityFlash.h"

#include "engine/Look.h"
#include "engine/Shapes.h"
#include "ui/widgets/UIEffects.h"

namespace {

constexpr Color lights[] = {look::mist, look::good, look::link, Color::Bytes(0xc08bffff), look::lamp, look::bad};
constexpr int32_t lowest = 4, highest = 10;  // rarities with a light of their own

size_t StrengthOf(int32_t rarity) {
  if (rarity < lowest || rarity > highest) return 0;
  return static_cast<size_t>(rarity < 8 ? rarity / 2 - 1 : rarity - 5);
}

struct Light {
  Ref<SceneObject> object;
  ~Light() {
    if (object) Destroy(object.get());
  }
};

}  // namespace

Task RarityFlash(Ref<SceneObject> line, int32_t rarity, Function<void()> uncover) {
  constexpr float rise = 0.15f, fall = 0.35f;
  size_t strength = StrengthOf(rarity);
  Light light{shapes::Child(line.get(), "Light")};
  light.object->Add<LayoutElement>()->ignoreLayout(true);
  auto* image = light.object->Add<Image>();
  image->corners(Corners::Board(18));
  image->raycastTarget = false;
  image->color(lights[strength]);
  TweenAlpha::Begin(*light.object, 0, 1, rise);
  co_await Seconds(rise);
  uncover();
  if (strength >= 3) ShakePanel::Begin(line.get(), ShakePanel::Size::Small);
  if (light.object) TweenAlpha::Begin(*light.object, 1, 0, fall);
  co_await Seconds(fall);
}
