#pragma once
#include "engine/Mesh.h"

namespace engine {

/// Many small pictures that fly and fade. Ranges are (lowest, highest).
class ParticleSystem : public Renderer {
 public:
  enum class Shape : uint8_t { Point, Sphere, Cone, Circle, Box, Surface };
  // How it emits.
  float duration = 5, delay = 0;
  bool loop = true, playOnAwake = true;
  Vector2 rate{10, 10};  ///< a second
  int burst = 0;         ///< at once, at the start of each round
  int most = 200;
  Shape shape = Shape::Cone;
  float radius = 0.2f, angle = 25;  ///< the cone opens upwards (+y), in degrees
  Vector3 box{1, 1, 1};
  Ref<Renderer> surface;  ///< they start on its triangles
  // What one does.
  Vector2 lifetime{1, 1}, speed{1, 1}, size{0.1f, 0.1f}, turn{0, 0}, spin{0, 0};  ///< degrees, degrees a second
  Color startColor, endColor{1, 1, 1, 0};
  float endSize = 1;    ///< how many times its size it has at the end
  float gravity = 0;    ///< downwards, in units a second squared
  float drag = 0;       ///< the share of its speed that it loses in a second
  float stretch = 0;    ///< above 0 it lies along its way, longer the faster it is
  bool flat = false;    ///< they lie on the ground instead of facing the camera
  bool inWorld = true;  ///< they stay where they are when the object moves
  float simulationSpeed = 1;

  /// `below`: the systems below this object too.
  void Play(bool below = true);
  void Pause(bool below = true);
  /// No more new ones; those that fly live on.
  void Stop(bool below = true);
  void Clear(bool below = true);
  bool isPlaying() const { return state == State::Playing; }
  bool isEmitting() const;
  bool isAlive() const { return isEmitting() || !particles.empty(); }

  struct Particle {
    Vector3 position, velocity;
    float age = 0, lifetime = 1, size = 1;
    Vector3 turn;  ///< degrees; only z for those that face the camera
    float spin = 0;
    bool turned = false;  ///< lies as `turn` says instead of facing the camera
  };
  std::vector<Particle> particles;

  Bounds bounds() const override;
  void OnEnabled() override;
  void OnDisabled() override;
  void Widgets(Template& t) override;

 protected:
  void Draw(const Camera& camera, size_t material) override;

 private:
  enum class State : uint8_t { Stopped, Playing, Paused } state = State::Stopped;
  static void StepAll();
  void Step(float seconds);
  void Emit();
  template <class Do>
  void Each(bool below, Do act);
  float time = 0, due = 0;
  bool burstDone = false;
};

/// A band through points, as wide as it says, that faces the camera.
class LineRenderer : public Renderer {
 public:
  std::vector<Vector3> points;
  float width = 0.1f;
  bool inWorld = true;
  Bounds bounds() const override;
  void Widgets(Template& t) override;

 protected:
  void Draw(const Camera& camera, size_t material) override;
};

/// The band that a moving object leaves behind: the swing of a weapon, from its place to `tip`.
class TrailRenderer : public Renderer {
 public:
  float time = 0.2f;  ///< how long it lasts
  Vector3 tip{0, 1, 0};
  Bounds bounds() const override;
  void OnLateUpdate() override;
  void OnDisabled() override;
  void Widgets(Template& t) override;

 protected:
  void Draw(const Camera& camera, size_t material) override;

 private:
  struct Edge {
    Vector3 from, to;
    double since;
  };
  std::vector<Edge> edges;
};

}  // namespace engine
