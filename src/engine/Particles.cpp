/*
 * Moves and draws particles, lines and trails as quads that are built anew for each drawing.
 * Enabled particle systems stand in one list, which `StepAll` walks on every animation step:
 * `Step` ages and moves the particles, then `Emit` adds new ones while the system plays. Drawing
 * only reads that state. The three renderers fill the same mesh, so each must fill and show it
 * before another begins. Particles and lines live either in the object's space or, with `inWorld`,
 * in the world's; trails are always in the world's.
 */
#include "engine/Particles.h"

#include "engine/Camera.h"
#include "engine/Random.h"
#include "engine/SurfaceProgram.h"
#include "engine/Template.h"

namespace engine {
namespace {

// A disabled system leaves a null here until the end of the next `StepAll`.
std::vector<Ref<ParticleSystem>> systems;

/// What changes every frame goes through one mesh.
Mesh& Fresh() {
  static Mesh mesh;
  mesh.vertices.clear();
  mesh.triangles.clear();
  return mesh;
}

// The corners go around: two at the start of a band, then two at its end. The first two get
// `from`, the others `to`; `start` and `end` run along the band in the texture.
void AddQuad(Mesh& mesh, const std::array<Vector3, 4>& corners, Color from, Color to, float start = 0, float end = 1) {
  auto first = static_cast<uint32_t>(mesh.vertices.size());
  const Vector2 uv[] = {{start, 0}, {start, 1}, {end, 1}, {end, 0}};
  for (int i = 0; i < 4; ++i) mesh.vertices.push_back({corners[i], {0, 1, 0}, uv[i], i < 2 ? from : to});
  mesh.triangles.insert(mesh.triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

void Show(Mesh& mesh, const Matrix& place) {
  if (mesh.vertices.empty()) return;
  mesh.Changed();
  SurfaceProgram::Get().Place(place);
  mesh.Draw();
}

Vector3 OnSphere() {
  // Equal slices of a sphere's height have equal surface, so an even choice of height spreads the
  // points evenly.
  float height = Random::Range(-1.f, 1.f), around = Random::Value() * 360 * degrees;
  float out = std::sqrt(1 - height * height);
  return {out * std::cos(around), height, out * std::sin(around)};
}

float In(Vector2 range) { return Random::Range(range.x, range.y); }

template <class T>
T& AnyOf(std::vector<T>& list) {
  // The list must not be empty; both callers check that first.
  return list[Random::Range(0, static_cast<int32_t>(list.size()))];
}

/// Somewhere on a body. Where one has bones, it is beside a bone: a whole pose would cost too much for a spark.
std::optional<Vector3> OnSurface(Renderer& body, float radius) {
  if (auto* skinned = dynamic_cast<SkinnedMeshRenderer*>(&body)) {
    SceneObject* bone = skinned->bones.empty() ? nullptr : AnyOf(skinned->bones).get();
    if (!bone) return {};
    return bone->position() + OnSphere() * radius;
  }
  auto* stiff = dynamic_cast<MeshRenderer*>(&body);
  // A body without a mesh to pick from gives the middle of its bounds instead.
  if (!stiff || !stiff->mesh) return body.bounds().center;
  if (stiff->mesh->vertices.empty()) return {};
  return body.object().world().Point(AnyOf(stiff->mesh->vertices).position);
}

}  // namespace

// --- playing

template <class Do>
void ParticleSystem::Each(bool below, Do act) {
  if (!below) return act(*this);
  for (ParticleSystem* system : object().GetAllBelow<ParticleSystem>(Inactive::Include)) act(*system);
}

void ParticleSystem::Play(bool below) {
  Each(below, [](ParticleSystem& system) {
    // Just a stopped system starts afresh; a paused one goes on where it was. The time begins
    // below zero by the delay.
    if (system.state == State::Stopped) system.time = -system.delay, system.due = 0, system.burstDone = false;
    system.state = State::Playing;
  });
}
void ParticleSystem::Pause(bool below) {
  Each(below, [](ParticleSystem& system) {
    if (system.state == State::Playing) system.state = State::Paused;
  });
}
void ParticleSystem::Stop(bool below) {
  // Particles already in the air go on moving until their lifetime ends; `Clear` removes them.
  Each(below, [](ParticleSystem& system) { system.state = State::Stopped; });
}
void ParticleSystem::Clear(bool below) {
  Each(below, [](ParticleSystem& system) { system.particles.clear(); });
}
// A paused system counts as emitting too.
bool ParticleSystem::isEmitting() const { return state != State::Stopped; }

void ParticleSystem::OnEnabled() {
  // Being static, it is made when the first system is enabled and serves all of them.
  static Subscription steps = Loop::animation.Listen(&ParticleSystem::StepAll);
  Renderer::OnEnabled();
  systems.push_back(this);
  if (playOnAwake) Play(false);
}
void ParticleSystem::OnDisabled() {
  Renderer::OnDisabled();
  // The slot is emptied, not erased, so that a system disabled during `StepAll` doesn't shift the
  // ones still to come.
  std::ranges::replace(systems, Ref<ParticleSystem>(this), Ref<ParticleSystem>());
  state = State::Stopped;
  particles.clear();
}

void ParticleSystem::StepAll() {
  // Goes by index and asks for the size each time, because a step may enable a system and so make
  // the list grow.
  for (size_t i = 0; i < systems.size(); ++i) {
    if (systems[i]) systems[i]->Step(frameClock.gameDelta * systems[i]->simulationSpeed);
  }
  std::erase_if(systems, [](auto& system) { return !system; });
}

void ParticleSystem::Step(float seconds) {
  if (state == State::Paused) return;
  // The test also ages the particles, once each, so that they are walked a single time.
  std::erase_if(particles, [seconds](Particle& p) { return (p.age += seconds) >= p.lifetime; });
  // Held at zero, so that a long frame stops a particle and doesn't turn it back. A drag of 2 over
  // 0.1 seconds leaves 0.8 of the speed.
  float slower = std::max(1 - drag * seconds, 0.f);
  for (Particle& p : particles) {
    p.velocity.y -= gravity * seconds;
    p.velocity *= slower;
    p.position += p.velocity * seconds;
    p.turn.z += p.spin * seconds;
  }
  // A stopped system gets this far: its particles move, but no new ones come.
  if (state != State::Playing) return;
  time += seconds;
  // The delay isn't over yet.
  if (time < 0) return;
  if (!std::exchange(burstDone, true)) {
    for (int i = 0; i < burst; ++i) Emit();
  }
  // Fractions are carried on: a rate of 10 at 0.05 seconds a step adds 0.5, so one particle leaves
  // every second step. The limit keeps a long frame from piling up more than the system can hold.
  due = std::min(due + In(rate) * seconds, static_cast<float>(most));
  for (; due >= 1; --due) Emit();
  if (time < duration) return;
  if (loop) {
    // The next round has its burst again but not the delay.
    time = 0, burstDone = false;
  } else {
    state = State::Stopped;
  }
}

// Chooses a place and a direction in the object's space, and moves both into the world at the end
// if `inWorld` is set. A full system drops the new particle.
void ParticleSystem::Emit() {
  if (static_cast<int>(particles.size()) >= most) return;
  Particle p;
  Vector3 way{0, 1, 0};
  switch (shape) {
    case Shape::Point:
      way = OnSphere();
      break;
    case Shape::Sphere:
      way = OnSphere();
      p.position = way * radius;
      break;
    case Shape::Cone: {
      Vector3 out = OnSphere();
      // Flattening a point of the sphere gives one inside the disc. The farther out it is, the
      // more its direction leans: at an angle of 45 it is 45 degrees at the rim, about 27 halfway
      // and straight up in the middle.
      out.y = 0;
      p.position = out * radius;
      way = (Vector3{0, 1, 0} + out * std::tan(angle * degrees)).normalized();
      break;
    }
    case Shape::Circle:
      way = OnSphere();
      way.y = 0;
      // Stretched back to length 1, the point lies on the rim and flies outwards.
      way = way.normalized();
      p.position = way * radius;
      break;
    case Shape::Box:
      p.position = box * Vector3{Random::Value() - 0.5f, Random::Value() - 0.5f, Random::Value() - 0.5f};
      break;
    case Shape::Surface: {
      auto place = surface ? OnSurface(*surface, radius) : std::nullopt;
      // Without a body or a place on it, there is no particle.
      if (!place) return;
      // Back into the object's space, as with the other shapes, because the step below expects it
      // there.
      p.position = object().ToLocal(*place);
      break;
    }
  }
  p.lifetime = In(lifetime);
  p.size = In(size);
  p.turn.z = In(turn);
  p.spin = In(spin);
  p.velocity = way * In(speed);
  // Done once, at the start: later movements of the object don't carry the particle along.
  if (inWorld) {
    const Matrix& world = object().world();
    p.position = world.Point(p.position);
    p.velocity = world.Direction(p.velocity);
    // The length of the first column is the object's scale along x, which stands for all
    // directions.
    p.size *= Vector3{world.m[0], world.m[1], world.m[2]}.length();
  }
  particles.push_back(p);
}

// --- drawing

Bounds ParticleSystem::bounds() const {
  if (particles.empty()) return nowhere;
  static std::vector<Vector3> points;
  points.clear();
  float largest = 0;
  for (const Particle& p : particles) {
    points.push_back(p.position);
    largest = std::max(largest, p.size * std::max(endSize, 1.f) * (1 + stretch));
  }
  Bounds box = Bounds::Of(points);
  box.size += Vector3{largest, largest, largest} * 2;
  return inWorld ? box : box.In(object().world());
}

void ParticleSystem::Draw(const Camera& camera, size_t material) {
  // The quads are drawn once, for the first material; the calls for further ones do nothing.
  if (material) return;
  Mesh& mesh = Fresh();
  Matrix place = inWorld ? Matrix{} : object().world();
  // `place` will turn the quads along with the object. Bringing the camera's axes into the
  // object's space first makes them face the camera after that.
  Quaternion toHere = inWorld ? Quaternion{} : object().rotation().Inverse();
  Vector3 right = toHere * camera.object().right(), up = toHere * camera.object().up(), toCamera = Cross(right, up);
  for (const Particle& p : particles) {
    // `endSize` is a factor: a size of 2 with an `endSize` of 0.5 is 1.5 at half its life, and
    // `half` is 0.75.
    float part = p.age / p.lifetime, half = p.size * std::lerp(1.f, endSize, part) / 2;
    Vector3 x = right, y = up;
    if (flat) {
      x = {1, 0, 0}, y = {0, 0, 1};
    } else if (p.turned) {
      Quaternion lies = Quaternion::Euler(p.turn);
      x = lies * Vector3{1, 0, 0}, y = lies * Vector3{0, 1, 0};
    } else if (stretch > 0 && p.velocity.squaredLength() > 1e-6f) {
      // The long side follows the flight and the other stays across the view. With a stretch of
      // 0.5 and a speed of 4 the quad is three times as long.
      y = p.velocity.normalized();
      x = Cross(y, toCamera).normalized();
      y = y * (1 + stretch * p.velocity.length());
    } else if (p.turn.z != 0) {
      float c = std::cos(p.turn.z * degrees), s = std::sin(p.turn.z * degrees);
      x = right * c + up * s, y = up * c - right * s;
    }
    x = x * half, y = y * half;
    Color color = startColor + (endColor - startColor) * part;
    AddQuad(mesh, {p.position - x - y, p.position - x + y, p.position + x + y, p.position + x - y}, color, color);
  }
  Show(mesh, place);
}

void ParticleSystem::Widgets(Template& t) {
  Renderer::Widgets(t);
  t.value(duration, "duration"), t.value(delay, "delay"), t.value(loop, "loop"), t.value(playOnAwake, "playOnAwake");
  t.value(rate, "rate"), t.value(burst, "burst"), t.value(most, "most"), t.value(shape, "shape");
  t.value(radius, "radius"), t.value(angle, "angle"), t.value(box, "box"), t.optional(surface, "surface");
  t.value(lifetime, "lifetime"), t.value(speed, "speed"), t.value(size, "size"), t.value(turn, "turn");
  t.value(spin, "spin"), t.value(startColor, "startColor"), t.value(endColor, "endColor"), t.value(endSize, "endSize");
  t.value(gravity, "gravity"), t.value(drag, "drag"), t.value(stretch, "stretch"), t.value(inWorld, "inWorld");
  t.value(flat, "flat"), t.value(simulationSpeed, "simulationSpeed");
}

// --- bands

Bounds LineRenderer::bounds() const {
  if (points.size() < 2) return nowhere;
  Bounds box = Bounds::Of(points);
  box.size += Vector3{width, width, width};
  return inWorld ? box : box.In(object().world());
}

void LineRenderer::Draw(const Camera& camera, size_t material) {
  if (material) return;
  Mesh& mesh = Fresh();
  Matrix place = inWorld ? Matrix{} : object().world();
  Vector3 eye = place.Inverse().Point(camera.object().position());
  float along = 0;
  for (size_t i = 0; i + 1 < points.size(); ++i) {
    // Perpendicular to both the piece and the view, so the band shows its broad side to the
    // camera.
    Vector3 a = points[i], b = points[i + 1], side = Cross(b - a, eye - a).normalized() * (width / 2);
    // Measured in widths, so the texture keeps its proportions: a piece 2 long and 0.5 wide
    // advances by 4. The lower limit avoids a division by zero.
    float next = along + Distance(a, b) / std::max(width, 1e-3f);
    AddQuad(mesh, {a - side, a + side, b + side, b - side}, colors::white, colors::white, along, next);
    along = next;
  }
  Show(mesh, place);
}

void LineRenderer::Widgets(Template& t) {
  Renderer::Widgets(t);
  t.value(width, "width"), t.value(inWorld, "inWorld"), t.value(points, "points");
}

void TrailRenderer::OnLateUpdate() {
  // Edges come in order of time, the oldest in front. `since` and `time` decide how long one
  // stays.
  std::erase_if(edges, [this](const Edge& edge) { return edge.since + time < frameClock.gameTime; });
  edges.push_back({object().position(), object().ToWorld(tip), frameClock.gameTime});
}
void TrailRenderer::OnDisabled() {
  Renderer::OnDisabled();
  // Otherwise a band would lead from the old place to the new one after enabling.
  edges.clear();
}

Bounds TrailRenderer::bounds() const {
  std::vector<Vector3> points;
  for (const Edge& edge : edges) points.insert(points.end(), {edge.from, edge.to});
  // Every edge gives two points, so a band needs four.
  return points.size() < 4 ? nowhere : Bounds::Of(points);
}

void TrailRenderer::Draw(const Camera&, size_t material) {
  if (material) return;
  Mesh& mesh = Fresh();
  auto alpha = [this](size_t edge) {  // it begins thin
    float age = static_cast<float>(frameClock.gameTime - edges[edge].since);
    // Fades with age, and also towards the oldest end: edges 0, 1 and 2 get at most 0, 0.5 and 1.
    return colors::white.WithAlpha(Clamp01(1 - age / time) * Clamp01(static_cast<float>(edge) / 2));
  };
  // A quick swing takes a few frames only, and is round all the same.
  auto between = [](Vector3 before, Vector3 a, Vector3 b, Vector3 after, float t) {
    // A Catmull-Rom curve: it passes through `a` at 0 and `b` at 1, and the outer two points shape
    // its bend, so neighbouring pieces join smoothly.
    return a +
           ((b - before) + ((before * 2 - a * 5 + b * 4 - after) + (a * 3 - before - b * 3 + after) * t) * t) * (t / 2);
  };
  constexpr int pieces = 5;
  for (size_t i = 0; i + 1 < edges.size(); ++i) {
    // At the ends of the trail the edge itself stands in for the missing neighbour.
    const Edge &a = edges[i], &b = edges[i + 1], &before = edges[i ? i - 1 : 0];
    const Edge& after = edges[std::min(i + 2, edges.size() - 1)];
    // Standing still leaves no band.
    if ((a.to - b.to).squaredLength() < 1e-4f) continue;
    Vector3 from = a.from, to = a.to;
    Color first = alpha(i), last = alpha(i + 1), shade = first;
    for (int piece = 1; piece <= pieces; ++piece) {
      float t = static_cast<float>(piece) / pieces;
      Vector3 nextFrom = between(before.from, a.from, b.from, after.from, t);
      Vector3 nextTo = between(before.to, a.to, b.to, after.to, t);
      Color next = Lerp(first, last, t);
      AddQuad(mesh, {from, to, nextTo, nextFrom}, shade, next);
      // These are the first and the last corner of the new quad, the two on the `from` side.
      mesh.vertices.end()[-4].color.a = mesh.vertices.back().color.a = 0;  // near the hand it ends in nothing
      from = nextFrom, to = nextTo, shade = next;
    }
  }
  // The edges are already in the world's space, so nothing has to be moved.
  Show(mesh, {});
}

void TrailRenderer::Widgets(Template& t) {
  Renderer::Widgets(t);
  t.value(time, "time"), t.value(tip, "tip");
}

}  // namespace engine
