#include "ui/widgets/UiParticles.h"

#include "engine/Random.h"

void UiParticles::Widgets(Template& t) {
  Graphic::Widgets(t);
  t.value(most, "most"), t.value(startSize, "startSize"), t.value(lifetime, "lifetime");
  t.value(speed, "speed"), t.value(gravity, "gravity"), t.value(sprite, "sprite");
}

void UiParticles::Emit(int count) {
  if (!sprite) sprite = Sprites::Find("star4");
  for (; count > 0 && static_cast<int>(particles.size()) < most; --count) {
    float angle = Random::Range(0.f, 2 * std::numbers::pi_v<float>), force = speed * Random::Range(0.4f, 1.f);
    particles.push_back({.velocity = {std::cos(angle) * force, std::sin(angle) * force},
                         .lifetime = lifetime * Random::Range(0.75f, 1.25f),
                         .size = startSize * Random::Range(0.8f, 1.2f)});
  }
}

void UiParticles::OnUpdate() {
  if (particles.empty()) return;
  float seconds = frameClock.gameDelta;
  for (Particle& particle : particles) {
    particle.age += seconds;
    particle.velocity.y -= gravity * seconds;
    particle.position += particle.velocity * seconds;
  }
  std::erase_if(particles, [](const Particle& particle) { return particle.age >= particle.lifetime; });
  Redraw();
}

static Color ColorAt(const UiParticles::Gradient& colors, float passed) {
  auto next = std::ranges::upper_bound(colors, passed, {}, [](auto& key) { return key.first; });
  if (next == colors.begin() || next == colors.end()) return next == colors.end() ? colors.back().second : next->second;
  auto& [start, from] = next[-1];
  return Lerp(from, next->second, (passed - start) / (next->first - start));
}

/// Light has no dark: a spark that loses its brightness can be seen through.
static Color Shining(Color color) {
  float light = std::max({color.r, color.g, color.b, 0.01f});
  return (color * (1 / light)).WithAlpha(light);
}

void UiParticles::Draw(DrawList& list) {
  for (const Particle& particle : particles) {
    float size = particle.size, fade = std::min(1.f, (1 - particle.passed()) * 5);
    Vector2 center = particle.position * Vector2{scale3D.x, scale3D.y};
    Color shade = colors.empty() ? Lit().WithAlpha(1) : Shining(ColorAt(colors, particle.passed()));
    list.Picture({center.x - size / 2, center.y - size / 2, size, size}, *sprite,
                 shade.WithAlpha(shade.a * color().a * fade));
  }
}
