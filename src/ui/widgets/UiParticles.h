#pragma once
#include "engine/Graphics.h"
#include "engine/Sprites.h"

/// Small pictures that fly over the user interface. They stand in the object's own space, but for their scale.
class UiParticles : public Graphic {
 public:
  struct Particle {
    Vector2 position, velocity;
    float age = 0, lifetime = 1, size = 1;
    float passed() const { return age / lifetime; }
  };
  std::vector<Particle> particles;
  int most = 100;
  float startSize = 40, lifetime = 1, speed = 300, gravity = 0;  ///< canvas units, seconds
  Vector3 scale3D{1, 1, 1};                                      ///< spreads them
  const Sprite* sprite = nullptr;                                ///< stars if none is given
  using Gradient = std::vector<std::pair<float, Color>>;         ///< parts of a life, and the colours there
  Gradient colors;                                               ///< in place of its own colour; they are light

  void Emit(int count);
  void OnUpdate() override;
  void Draw(DrawList& list) override;
  void Widgets(Template& t) override;
};
