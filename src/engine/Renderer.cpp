/*
 * Draws the scene for a camera with one shader program that serves all kinds of surfaces. Enabled
 * renderers sit in a shared list; for each picture those in view are sorted into ground, figures
 * and transparent surfaces. For each surface the program takes the material, then the renderer
 * hands over its place or its bones and draws its mesh. `DrawShadows` has to run before `DrawAll`,
 * since it forgets the poses of the last picture and draws the depths that `Begin` then binds.
 * Much OpenGL state is carried from one step to the next, so the order within a picture matters.
 */
#include "engine/Camera.h"
#include "engine/Packed.h"
#include "engine/SurfaceProgram.h"
#include "engine/Template.h"

namespace engine {
namespace {

// Puts points on the screen. A bone takes three rows of `bones`, so 192 rows hold 64 bones, and
// they lead straight into the world; without bones `place` does. A `channel` of 1 to 4 multiplies
// the paint by one of `channels`, 0 leaves it alone. A `swell` above 0 pushes points out along
// their normals in proportion to their distance, so that a line looks equally wide near and far.
// Blades sway by `where.y`, so their feet, at 0, stand still.
constexpr char vertexShader[] = R"(
uniform mat4 screen, place;
uniform vec4 bones[192];
uniform int boneCount;
uniform float swell;
uniform vec4 channels[4], laid;
uniform int manner;
uniform float time;
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 facing;
layout(location = 2) in vec2 where;
layout(location = 3) in vec4 paint;
layout(location = 4) in float channel;
layout(location = 5) in uvec4 bone;
layout(location = 6) in vec4 weight;
out vec3 normal, at;
out vec2 uv;
out vec4 color;
out vec4 seen;
void main() {
  vec4 p = vec4(position, 1);
  if (boneCount > 0) {
    vec4 x = vec4(0), y = vec4(0), z = vec4(0);
    for (int i = 0; i < 4; ++i) {
      int b = min(int(bone[i]), boneCount - 1) * 3;
      x += bones[b] * weight[i];
      y += bones[b + 1] * weight[i];
      z += bones[b + 2] * weight[i];
    }
    at = vec3(dot(x, p), dot(y, p), dot(z, p));
    normal = vec3(dot(x.xyz, facing), dot(y.xyz, facing), dot(z.xyz, facing));
  } else {
    at = (place * p).xyz;
    normal = mat3(place) * facing;
  }
  if (manner == 6) at.xz += sin(time * vec2(1.7, 1.3) + at.xz * 0.6) * where.y * 0.3;
  gl_Position = screen * vec4(at, 1);
  if (swell > 0.0) gl_Position = screen * vec4(at + normalize(normal) * swell * gl_Position.w, 1);
  seen = gl_Position;
  uv = where * laid.xy + laid.zw;
  color = paint;
  if (channel > 0.5) color *= channels[int(channel + 0.5) - 1];
})";

// Colours a point. The paint is multiplied by its alpha before pictures, light and fog come in,
// which is why rim and fog are multiplied by it too and why the blending in `Take` starts from
// GL_ONE. A `flatColor` with alpha ends the work early, without light or fog; if `swell` is
// negative as well, it fades towards the middle of a shape: full at the very edge, an eighth where
// `edge` is 0.5. The discards come before that, so they hold for flat colours too.
constexpr char fragmentShader[] = R"(
uniform sampler2D picture;
uniform bool textured, lit;
uniform int mirror;  // 1: shows the picture, 2: also what lies below, which is the picture's right half
uniform mat4x3 around;
uniform vec4 tint, rim, fog, clip, flatColor;
uniform vec3 toSun, sun, shadow, eye;
uniform vec2 fogRange;
uniform float cut, time, swell;
uniform highp int manner;  // 1: a soft spot, 2: a ring, 3: rough, 4: rough with ragged edges, 5: clouds, 6: blades
uniform highp sampler2DShadow shades;
uniform mat4 sunView;
uniform float shaded;  // how far there are shadows; 0 without them
uniform sampler2D surround;
uniform float shine;
uniform vec4 hole, foeHole;  // places that walls don't hide, and how wide they open
uniform bool wall, before;   // a figure before the first place; it doesn't hide that either
in vec3 normal, at;
in vec2 uv;
in vec4 color;
in vec4 seen;
out vec4 result;
float Dice(vec2 cell) {
  vec3 mixed = fract(cell.xyx * 0.1031);
  mixed += dot(mixed, mixed.yzx + 33.33);
  return fract((mixed.x + mixed.y) * mixed.z);
}
float Noise(vec2 p) {
  vec2 cell = floor(p), part = fract(p);
  part *= part * (3.0 - 2.0 * part);
  return mix(mix(Dice(cell), Dice(cell + vec2(1, 0)), part.x),
             mix(Dice(cell + vec2(0, 1)), Dice(cell + vec2(1, 1)), part.x), part.y);
}
float Mottled(vec2 p) { return Noise(p) * 0.5 + Noise(p * 3.1 + 7.3) * 0.3 + Noise(p * 11.7 + 3.1) * 0.2; }
/// Where the sun doesn't reach, 0.
float Sunlit(vec3 facing) {
  if (shaded <= 0.0) return 1.0;
  vec3 place = (sunView * vec4(at + facing * 0.06, 1)).xyz;
  vec2 fromMiddle = abs(place.xy);
  float here = smoothstep(1.0, 0.85, max(fromMiddle.x, fromMiddle.y));
  if (here <= 0.0) return 1.0;
  place = place * 0.5 + 0.5;
  vec2 aside = vec2(0.7, 0.4) / float(textureSize(shades, 0).x);
  float light = texture(shades, place + vec3(aside, -0.0005)) + texture(shades, place - vec3(aside, 0.0005));
  return mix(1.0, light * 0.5, here);
}
/// In front of a place that is to be seen; the rim is frayed. Figures become a mesh there, about as wide as a person.
bool IsBefore(vec4 hole) {
  vec3 way = hole.xyz - eye, here = at - eye;
  float along = dot(here, way) / dot(way, way);
  vec2 pixel = floor(gl_FragCoord.xy);
  float away = length(here - way * along) / (hole.w * along);
  // Near the eye a pillar would fill the picture. It goes in its whole height, or its sides would stand like horns.
  float near = dot(here.xz, way.xz) / max(dot(way.xz, way.xz), 0.01);
  float open = 0.75 + 9.5 * smoothstep(0.6, 0.3, near);
  if (wall) return along > 0.0 && along < 0.93 && at.y > hole.y - 0.8 && away < open + 0.25 * Dice(pixel);
  return away < 0.6 + 0.25 * Dice(pixel) && mod(pixel.x, 2.0) + mod(pixel.y, 2.0) > 0.5;
}
void main() {
  if (dot(clip, vec4(at, 1)) < 0.0) discard;
  if ((wall || before) && hole.w > 0.0 && IsBefore(hole)) discard;
  if (wall && foeHole.w > 0.0 && IsBefore(foeHole)) discard;
  if (cut > 0.0 && fract(sin(dot(floor(at * 24.0), vec3(12.99, 78.23, 37.72))) * 43758.5) < cut) discard;
  if (flatColor.a > 0.0) {
    float edge = 1.0 - max(dot(normalize(normal), normalize(eye - at)), 0.0);
    result = vec4(flatColor.rgb, 1) * (swell < 0.0 ? edge * edge * edge * flatColor.a : flatColor.a);
    return;
  }
  vec4 paint = color * tint;
  if (manner == 5) {
    vec3 way = normalize(at - eye);
    vec2 above = way.xz / (max(way.y, 0.0) + 0.12);
    vec2 wisp = above * 1.3 + time * 0.01;
    wisp += vec2(Noise(wisp * 1.9), Noise(wisp * 1.9 + 5.2)) * 0.4;  // torn by the wind
    float cover = Noise(wisp) * 0.5 + Noise(wisp * 2.7) * 0.26 + Noise(wisp * 6.1 - time * 0.02) * 0.15 + Noise(wisp * 14.0) * 0.09;
    paint.rgb = mix(paint.rgb, tint.rgb * (1.05 - 0.3 * cover), smoothstep(0.48, 0.72, cover) * 0.85);
    paint.rgb *= min(around * vec4(0, 2, 0, 2), vec3(1));  // dark at night
  } else if (manner == 3 || manner == 4) {
    if (manner == 4) paint.a = smoothstep(0.25, 0.7, paint.a + (Mottled(at.xz * 1.7) - 0.5) * 0.9);
    if (!textured) paint.rgb *= 0.7 + 0.6 * Mottled(at.xz * 0.45 + at.y * vec2(0.61, 0.37));
  } else if (manner == 1 || manner == 2) {
    float away = length(uv * 2.0 - 1.0);
    paint.a *= manner == 1 ? pow(max(1.0 - away, 0.0), 1.5) : smoothstep(0.72, 0.92, away) * smoothstep(1.0, 0.95, away);
  }
  paint.rgb *= paint.a;
  if (mirror > 0) {
    vec2 screen = seen.xy / seen.w * 0.5 + 0.5 + sin(at.zx * 1.9 + uv * 6.283) * 0.006;  // waves
    screen = clamp(screen, 0.002, 0.998);
    vec2 part = vec2(mirror == 2 ? 0.5 : 1.0, 1);
    vec3 above = texture(picture, vec2(1.0 - screen.x, screen.y) * part).rgb;
    if (mirror == 2) {
      float slant = 1.0 - normalize(eye - at).y;  // the flatter one looks at it, the more it mirrors
      vec3 below = texture(picture, vec2(0.5 + screen.x * 0.5, screen.y)).rgb;
      paint = vec4(mix(mix(below, paint.rgb, 0.35), above, 0.1 + 0.6 * slant * slant), 1);
    } else {
      paint.rgb = mix(paint.rgb, above * paint.a, 0.5);
    }
  } else if (textured) {
    paint *= texture(picture, uv);
  }
  if (lit && mirror < 2) {  // what shows through is lit already
    vec3 facing = normalize(gl_FrontFacing || manner == 6 ? normal : -normal);
    if (shine > 0.0) {
      vec3 way = reflect(normalize(at - eye), facing);
      vec2 place = way.xz / (2.0 * sqrt(dot(way.xz, way.xz) + (way.y + 1.0) * (way.y + 1.0)) + 0.001) + 0.5;
      paint.rgb = mix(paint.rgb, texture(surround, place).rgb * paint.a, shine);
    }
    float light = dot(facing, toSun);
    float sunlit = min(smoothstep(-0.1, 0.2, light), Sunlit(facing));
    paint.rgb *= (max(around * vec4(facing, 1), 0.0) + sun * max(light, 0.0) * sunlit) * mix(shadow, vec3(1), sunlit);
    paint.rgb += rim.rgb * paint.a * pow(1.0 - max(dot(facing, normalize(eye - at)), 0.0), 3.0);
  }
  if (fog.a > 0.0) paint.rgb = mix(paint.rgb, fog.rgb * paint.a, clamp((seen.w - fogRange.x) * fogRange.y, 0.0, 1.0));
  result = paint;
})";

// What materials are asked for.
const int32_t mainColor = Material::Id("_Color"), baseColor = Material::Id("_BaseColor"),
              tintColor = Material::Id("_TintColor"), elementColor = Material::Id("_ElementColor"),
              distanceAlpha = Material::Id("_DistanceAlpha"), rimColor = Material::Id("_RimColor"),
              silhouetteColor = Material::Id("_SilhouetteColor"), cutOff = Material::Id("_CutOff"),
              shadowColor = Material::Id("_GlobalShadowColor"), wallHole = Material::Id("_MapWallHole"),
              foeSight = Material::Id("_MapWallHoleTarget"), shining = Material::Id("_Shine"),
              outlineColor = Material::Id("_OutlineColor"), colorA = Material::Id("_ColorA"),
              colorB = Material::Id("_ColorB"), colorC = Material::Id("_ColorC"), colorD = Material::Id("_ColorD");

// The line around figures whose material names no colour for it.
constexpr Color ink{0.07f, 0.09f, 0.1f, 1};

// Owns nothing: a renderer is listed while it is enabled. `DrawShadows` and `Collect` walk through
// the list, so nothing may be enabled or disabled while they run.
std::vector<Renderer*> renderers;
// Used where a renderer has no material. Surfaces keep a pointer to it, so it has to outlive each
// picture.
const Material plainMaterial;

Color Tint(const Material& m) {
  // An alpha of 1 with a distance alpha of 0.4 gives 0.4. That alone moves a surface to the
  // transparent ones in `Add` and takes its shadow away in `DrawShadows`.
  Color all =
      m.color * m.GetColor(mainColor) * m.GetColor(baseColor) * m.GetColor(tintColor) * m.GetColor(elementColor);
  return all.WithAlpha(all.a * m.GetFloat(distanceAlpha, 1));
}

/// Somebody, or what somebody wears.
bool IsFigure(const Material& m) { return m.passes.contains("Outline"); }

constexpr Vector4 noMirror{0, 0, 0, 1};  // a clip plane that leaves everything

/// What a camera sees, as planes that look inwards.
class Frustum {
 public:
  // A point is inside where -w <= x <= w, and likewise for y and z, so each side is the last row
  // of the matrix plus or minus one of the others. `part` narrows this to a piece of the picture,
  // from 0 to 1: a left edge of 0.5 makes the first factor 0, which leaves x >= 0, the right half.
  explicit Frustum(const Matrix& screen, Vector4 clip = noMirror, Rect part = {0, 0, 1, 1}) {
    // The seventh plane is the mirror's. `noMirror` gives 1 for any point and so shuts nothing
    // out.
    planes[6] = clip;
    auto row = [&](int r) { return Vector4{screen.m[r], screen.m[4 + r], screen.m[8 + r], screen.m[12 + r]}; };
    Vector4 w = row(3);
    const float edges[] = {1 - 2 * part.x, 2 * part.right() - 1, 1 - 2 * part.y, 2 * part.top() - 1, 1, 1};
    for (int side = 0; side < 6; ++side) {
      Vector4 r = row(side / 2);
      for (int i = 0; i < 4; ++i) planes[side][i] = edges[side] * w[i] + (side % 2 ? -r[i] : r[i]);
    }
  }
  bool Sees(const Bounds& box) const {
    return std::ranges::all_of(planes, [&](const Vector4& p) {
      // Half the length of the box along the plane's normal. The planes needn't be normalized, as
      // both sides of the comparison grow alike. With the plane (1, 0, 0, 5), a box 4 wide around
      // x = -6 gives -1 against a reach of 2, so it is still seen. A box near a corner may pass
      // though it lies outside; that only costs time.
      float reach = (std::abs(p[0]) * box.size.x + std::abs(p[1]) * box.size.y + std::abs(p[2]) * box.size.z) / 2;
      return p[0] * box.center.x + p[1] * box.center.y + p[2] * box.center.z + p[3] >= -reach;
    });
  }

 private:
  std::array<Vector4, 7> planes;
};

/// How far from the sun everything lies around one camera.
struct Shadows {
  static constexpr int size = 2048;
  // Whose picture this is; `Begin` gives shadows to this camera alone. Null while there is no
  // picture to use.
  const Camera* camera = nullptr;
  // From the world to -1 to 1 across the picture. It is used to draw the depths and again to look
  // them up, so it mustn't change in between.
  Matrix view;
  /// Made when it is first needed.
  uint32_t picture() {
    if (texture) return texture;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, size, size);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // The shader reads this through a `sampler2DShadow`, which needs the comparison turned on: it
    // then gets how much of the spot is lit instead of a depth.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    return texture;
  }
  // Leaves its own framebuffer and viewport set, and `DrawAll` doesn't set them back, so the
  // camera's target has to be bound in between.
  void Begin() {
    uint32_t depths = picture();
    if (!buffer) {
      glGenFramebuffers(1, &buffer);
      glBindFramebuffer(GL_FRAMEBUFFER, buffer);
      glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depths, 0);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, buffer);
    glViewport(0, 0, size, size);
    // A scissor left on would also limit what `glClear` clears.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_BLEND);
    // Both sides throw shadows. It stays off for the whole pass, because `Take`, which would set
    // it, isn't called there.
    glDisable(GL_CULL_FACE);
    glEnable(GL_DEPTH_TEST);
    // Has to come before the clearing: the last picture ended with depth writing off, and
    // `glClear` obeys that.
    glDepthMask(true);
    glClear(GL_DEPTH_BUFFER_BIT);
  }

 private:
  uint32_t texture = 0, buffer = 0;
} shadows;

/// How figures stand. A picture needs it for their shadows, their silhouettes and themselves.
class Poses {
 public:
  using Figure = std::pair<const Renderer*, uint32_t>;  // and the part of its mesh
  // Gives the rows of a figure, and calls `add` only if they aren't known in this picture yet.
  // `add` must append to the vector and depend on nothing but the figure. With 120 rows there
  // already, a figure of 30 bones gets the 90 rows from 120 on. The span holds until the next
  // call, which may make the vector grow and move.
  std::span<const Vector4> Of(Figure figure, const auto& add) {
    Known& known = all[(reinterpret_cast<size_t>(figure.first) / 64 + figure.second) % all.size()];
    // Another figure may have taken this place. Then the rows are worked out once more and
    // appended again; the old ones lie idle until `Forget`.
    if (known.figure != figure || known.picture != picture) {
      known = {figure, picture, rows.size(), 0};
      add(rows);
      known.size = rows.size() - known.first;
    }
    return std::span(rows).subspan(known.first, known.size);
  }
  /// They may have moved.
  void Forget() { ++picture, rows.clear(); }

 private:
  struct Known {
    Figure figure;
    uint64_t picture = 0;
    size_t first = 0, size = 0;
  };
  std::array<Known, 1021> all;  // two that share a place only cost time
  std::vector<Vector4> rows;    // keeps its memory
  uint64_t picture = 1;
} poses;

/// What the sun shines on in front of a camera: a box as wide as shadows reach, moved in whole steps, or they'd
/// flicker.
Matrix SunView(const Camera& camera) {
  float reach = Renderer::shadowDistance * 0.5f;
  // Three axes at right angles, with `way` along the light. The sun mustn't shine straight up or
  // down, or the first cross product is zero.
  Vector3 way = sceneLight.direction.normalized(), side = Cross({0, 1, 0}, way).normalized(), up = Cross(way, side);
  Vector3 ahead = camera.object().rotation() * Vector3{0, 0, 1};
  // Most of the box lies ahead, where the camera looks: with a `shadowDistance` of 40, `reach` is
  // 20 and the middle lies 16 ahead, measured level.
  Vector3 middle = camera.object().position() + Vector3{ahead.x, 0, ahead.z}.normalized() * (reach * 0.8f);
  // The width of one dot of the shadow picture: 40 / 2048, about 0.02. The middle moves by whole
  // dots, so a thing that stands still keeps falling on the same ones.
  float step = 2 * reach / Shadows::size;
  auto snapped = [&](Vector3 axis) { return std::round(Dot(middle, axis) / step) * step; };
  // Depth needs no snapping, as it doesn't decide which dot is hit. The box reaches 60 to both
  // sides of the middle, along the light.
  float deep = 60, along = Dot(middle, way);
  Matrix view;
  for (auto [row, axis, from, size] :
       {std::tuple(0, side, snapped(side), reach), {1, up, snapped(up), reach}, {2, way, along, deep}}) {
    // Each row gives (axis * point - from) / size, so a point `reach` to the side of the middle
    // comes out at 1, the edge of the picture.
    view.m[row] = axis.x / size, view.m[4 + row] = axis.y / size, view.m[8 + row] = axis.z / size;
    view.m[12 + row] = -from / size;
  }
  return view;
}

}  // namespace

// --- the program

SurfaceProgram::SurfaceProgram() : Shader(vertexShader, fragmentShader) {}

const SurfaceProgram& SurfaceProgram::Get() {
  // Made on the first call, not at the start of the program.
  static const SurfaceProgram program;
  return program;
}

void SurfaceProgram::Place(const Matrix& value) const {
  const auto& m = value.m;
  // The sign of the determinant. A scale of (-1, 1, 1) makes it negative and turns the triangles
  // round, so the other winding has to count as the front, or culling would take the wrong sides.
  bool mirrored = Dot(Cross({m[0], m[1], m[2]}, {m[4], m[5], m[6]}), {m[8], m[9], m[10]}) < 0;
  glFrontFace(mirrored ? GL_CCW : GL_CW);
  // Tells the shader to use `place`; the bones of the last figure are still set.
  boneCount(0);
  place(m);
}

void SurfaceProgram::Bones(std::span<const Vector4> rows) const {
  // The last `Place` may have been a mirrored one.
  glFrontFace(GL_CW);
  // Three rows to a bone: 90 rows are 30 bones. There must be no more rows than the shader has
  // room for; the caller sees to that.
  boneCount(static_cast<int>(rows.size()) / 3);
  glUniform4fv(bones, static_cast<int>(rows.size()), rows.data()->data());
}

void SurfaceProgram::BeginShadows(const Matrix& view) const {
  Use();
  // Samplers of different kinds mustn't share a texture unit in one draw call, even if one isn't
  // read, so this one has a unit of its own.
  shades(1);
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, 0);  // it is being drawn
  glActiveTexture(GL_TEXTURE0);
  screen(view.m);
  // Uniforms keep their values between passes. What the last picture left here would cut holes
  // into the shadows.
  clip(noMirror);
  cut(0);
  wall(false);
  Opens(false);
  Flat(colors::black);
}

// Sets what holds for the whole picture and has to come before the first `Take`. It leaves texture
// unit 0 active, since `Take` binds the material's picture to whichever unit is active.
void SurfaceProgram::Begin(const Camera& camera) const {
  Use();
  // Another camera may draw while the main one's shadows are kept; it gets none.
  bool hasShadows = shadows.camera == &camera;
  shaded(hasShadows);
  sunView(shadows.view.m);
  shades(1);
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, hasShadows ? shadows.picture() : 0);
  surroundings(2);
  glActiveTexture(GL_TEXTURE2);
  glBindTexture(GL_TEXTURE_2D, surround ? surround->handle() : 0);
  glActiveTexture(GL_TEXTURE0);
  // The remainder is taken before the number becomes a float, which would grow too coarse for
  // smooth waves. 123456.5 becomes 3456.5.
  time(static_cast<float>(std::fmod(frameClock.gameTime, 10000)));
  screen((camera.projection() * camera.view()).m);
  eye(camera.object().position());
  // An alpha of 0 turns the fog off. Cameras that draw into a texture have neither fog nor holes.
  fog(sceneLight.fogColor.WithAlpha(sceneLight.fog && !camera.target));
  clip(Renderer::clipPlane);
  hole(camera.target ? colors::clear : Material::Global(wallHole));
  foeHole(camera.target ? colors::clear : Material::Global(foeSight));
  Color shade = Material::Global(shadowColor);
  shadow({shade.r, shade.g, shade.b});
  // Undoes the flat colour of the shadow pass, which would otherwise still be set.
  Flat({});
}

/// The shader knows them by their numbers, from 1 on.
constexpr std::string_view manners[] = {"SOFT", "RING", "ROUGH", "RAGGED", "CLOUDS", "BLADES"};

// Sets what depends on the material, also where it asks for nothing special, so that nothing is
// left over from the surface before. Light from probes, holes and flat colours aren't the
// material's and are set by the callers.
void SurfaceProgram::Take(const Material& m) const {
  bool preview = false, isWall = false, isSky = false, mirrors = false, refracts = false;
  int drawnAs = 0;
  for (std::string_view word : m.keywords) {  // few have any, so this is quicker than to look for each
    preview |= word == "PREVIEW_MODEL", isWall |= word == "WALL", isSky |= word == "SKY";
    mirrors |= word == "MIRROR", refracts |= word == "WATER_REFRACTIVE";
    auto* known = std::ranges::find(manners, word);
    // `ROUGH` is the third and becomes 3; 0 means none. If a material has several, the last one
    // met counts.
    if (known != std::end(manners)) drawnAs = static_cast<int>(known - manners) + 1;
  }
  Color light = preview ? Color{0.62f, 0.6f, 0.56f} : sceneLight.sun;
  Color sky = preview ? Color{0.52f, 0.54f, 0.58f} : sceneLight.ambient;
  toSun(-(preview ? Vector3{-0.3f, -0.6f, 0.7f} : sceneLight.direction).normalized());
  sun({light.r, light.g, light.b});
  Vector3 even{sky.r, sky.g, sky.b};
  if (IsFigure(m) && !preview) even *= 1.4f;         // a face is seen with the sun behind it, too
  // The columns are for x, y, z and the constant part, so this gives 0.9 + 0.2 * y of the sky's
  // colour: 1.1 for a side that faces up, 0.9 for an upright one, 0.7 for one that faces down.
  Light({Vector3{}, even * 0.2f, {}, even * 0.9f});  // more comes from the sky than from the ground
  tint(Tint(m));
  rim(m.GetColor(rimColor, colors::clear));
  channels({m.GetColor(colorA), m.GetColor(colorB), m.GetColor(colorC), m.GetColor(colorD)});
  Vector2 scale = m.textureScale(), offset = m.textureOffset();
  laid({scale.x, scale.y, offset.x, offset.y});
  cut(m.GetFloat(cutOff));
  lit(m.lit);
  shine(surround ? m.GetFloat(shining) : 0);
  wall(isWall);
  manner(drawnAs);
  // What the fog gains per unit of distance. From 20 to 60 it is 0.025, so at 40 half the colour
  // is fog. The lower limit keeps equal ends from dividing by zero.
  float thickness = 1 / std::max(sceneLight.fogEnd - sceneLight.fogStart, 0.01f);
  // With a slope of 0 the fog never reaches the sky, however far away it is.
  fogRange({sceneLight.fogStart, isSky ? 0 : thickness});
  textured(bool(m.texture));
  // Both kinds of mirror need a picture; `WATER_REFRACTIVE` does nothing without `MIRROR`.
  mirror(!m.texture || !mirrors ? 0 : refracts ? 2 : 1);
  // Without a picture the last one stays bound, but with `textured` and `mirror` off the shader
  // doesn't read it.
  if (m.texture) glBindTexture(GL_TEXTURE_2D, m.texture->handle());
  (m.bothSides ? glDisable : glEnable)(GL_CULL_FACE);
  // The shader has multiplied by alpha already. What glows is added and darkens nothing behind it.
  // This has an effect only while blending is on.
  glBlendFunc(GL_ONE, m.glows ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
}

void SurfaceProgram::Light(const LightAround& light) const { around(light); }

void SurfaceProgram::Opens(bool value) const { before(value); }

void SurfaceProgram::Flat(std::optional<Color> color, float wider) const {
  // No colour means an alpha of 0, by which the shader knows to paint the material. `wider` above
  // 0 swells the shape; below 0 it keeps the size and shows the edges only.
  flatColor(color.value_or(colors::clear));
  swell(wider);
}

/// A little wider, the far sides leave a line.
void SurfaceProgram::Draw(Mesh& mesh, const Mesh::Part* part) const {
  // Draws the shape itself first. With a line, it follows swollen and with its near sides culled:
  // the far sides are hidden behind the shape, except where they stick out around it.
  mesh.Draw(part);
  if (line.a <= 0) return;
  // A material with both sides has culling off, and that has to be so again for its next part.
  bool isCulled = glIsEnabled(GL_CULL_FACE);
  glEnable(GL_CULL_FACE);
  glCullFace(GL_FRONT);
  // The shader multiplies this by the distance: 10 away the shape grows by 0.022, 20 away by
  // 0.044, which looks the same on the screen.
  Flat(line, 0.0022f);
  mesh.Draw(part);
  // Back to the material's own paint. A flat colour set by the caller would be lost here, so
  // silhouettes are drawn while there is no line.
  Flat({});
  glCullFace(GL_BACK);
  if (!isCulled) glDisable(GL_CULL_FACE);
}

// --- renderers

void Renderer::OnEnabled() { renderers.push_back(this); }
void Renderer::OnDisabled() { std::erase(renderers, this); }

const std::vector<std::shared_ptr<Material>>& Renderer::materials() {
  // `ownMaterials` counts the slots from the front that were dealt with. With 3 materials and a
  // count of 1, the second and third are copied now; a further call copies nothing, so changes to
  // the copies last. Empty slots stay empty.
  for (; ownMaterials < sharedMaterials.size(); ++ownMaterials) {
    auto& material = sharedMaterials[ownMaterials];
    if (!material) continue;
    material = std::make_shared<Material>(*material);
    material->name += " (Instance)";
  }
  // The list may have become shorter. Without this, materials added later would be taken for
  // copies and a change would reach everybody who shares them.
  ownMaterials = std::min(ownMaterials, sharedMaterials.size());
  return sharedMaterials;
}

Material& Renderer::material() {
  // Makes sure that there is a first slot to copy and return.
  if (sharedMaterials.empty()) sharedMaterials.push_back(std::make_shared<Material>());
  return *materials()[0];
}

void Renderer::DrawShadows(const Camera& camera) {
  // Done for each camera, before anything asks for a pose. Otherwise figures would be drawn as
  // they stood in the last picture.
  poses.Forget();
  if (&camera != Camera::main()) return;
  // From here on the old picture doesn't count. If shadows are off or nothing throws one, it stays
  // null and `Begin` turns them off in the shader.
  shadows.camera = nullptr;
  if (shadowDistance <= 0) return;
  shadows.view = SunView(camera);
  Frustum lit(shadows.view);
  const SurfaceProgram* program = nullptr;
  for (Renderer* renderer : renderers) {
    if (!(camera.cullingMask >> renderer->object().layer & 1) || !lit.Sees(renderer->bounds())) continue;
    for (size_t i = 0; i < renderer->sharedMaterials.size(); ++i) {
      const Material* m = renderer->sharedMaterials[i].get();
      // Only solid, lit surfaces throw shadows. An empty slot throws none, though `Add` draws it
      // with the plain material.
      if (!m || !m->lit || m->transparent || m->glows || m->keywords.contains("GROUND") || Tint(*m).a < 1) continue;
      // The target is set up and cleared for the first surface that throws a shadow; without one,
      // no OpenGL state is touched.
      if (!program) {
        program = &SurfaceProgram::Get();
        shadows.Begin();
        program->BeginShadows(shadows.view);
      }
      renderer->Draw(camera, i);
    }
  }
  if (program) shadows.camera = &camera;
}

// --- a picture of the scene

/// What a camera sees, in the order in which it is drawn.
struct ScenePicture {
  struct Surface {
    int order;
    float distance;
    Renderer* renderer;
    size_t number;
    const Material* material;
    // Compares the members from top to bottom, so their order here is the drawing order: `order`,
    // then `distance`. The rest settles ties, so that surfaces at one distance don't swap places
    // between pictures.
    auto operator<=>(const Surface&) const = default;
  };
  using Surfaces = std::vector<Surface>;
  using Figures = std::span<const Surface>;
  // Shared by all cameras: a picture has to be drawn before the next one is collected.
  static inline Surfaces ground, figures, transparent;  // they keep their memory

  const Camera& camera;
  const SurfaceProgram& program;
  /// How far away the two places are that are to be seen; 0 without one.
  const float sought = SoughtFrom(camera, wallHole), foe = SoughtFrom(camera, foeSight);

  static float SoughtFrom(const Camera& camera, int32_t hole);
  static void Collect(const Camera& camera);
  static void Add(Renderer& renderer, float distance);
  void Draw() const;
  void Draw(Figures surfaces, bool lined = false) const;
  void DrawFigures() const;
  /// A figure that stands before the place which is to be seen.
  bool Hides(const Surface& surface) const;
  void DrawSilhouettes() const;
  void DrawMarked(Figures shown) const;
  void DrawHidden(Figures shown, const Function<void(const Surface&)>& draw) const;
  /// Far ones, and those in a mirror, have none.
  Color LineAround(const Surface& surface) const;
};

void Renderer::DrawAll(const Camera& camera) {
  ScenePicture::Collect(camera);
  // `Collect` has just set `drawn`. An empty view needs no program and changes no state.
  if (drawn) ScenePicture{camera, SurfaceProgram::Get()}.Draw();
}

void ScenePicture::Collect(const Camera& camera) {
  for (auto* surfaces : {&ground, &figures, &transparent}) surfaces->clear();
  Matrix view = camera.view();
  Frustum frustum(camera.projection() * view, Renderer::clipPlane, Renderer::neededPart);
  Renderer::drawn = 0;
  for (Renderer* renderer : renderers) {
    // One bit for each layer: a renderer on layer 3 is drawn if bit 3 of the mask is set.
    if (!(camera.cullingMask >> renderer->object().layer & 1)) continue;
    Bounds box = renderer->bounds();
    if (!frustum.Sees(box)) continue;
    // Notes the frame in which some camera last had it in view.
    renderer->seen = frameClock.frame;
    ++Renderer::drawn;
    // Depth along the camera's view, not the straight distance. It is positive ahead of the
    // camera.
    Add(*renderer, view.Point(box.center).z);
  }
  for (auto* surfaces : {&ground, &figures, &transparent}) std::ranges::sort(*surfaces);
}

void ScenePicture::Add(Renderer& renderer, float distance) {
  auto& materials = renderer.sharedMaterials;
  // Goes round at least once, so a renderer without materials is drawn with the plain one.
  for (size_t i = 0; i < std::max<size_t>(materials.size(), 1); ++i) {
    const Material* m = i < materials.size() ? materials[i].get() : nullptr;
    if (!m) m = &plainMaterial;
    float alpha = Tint(*m).a;
    if (alpha <= 0 || (distance > Renderer::shadowDistance && m->keywords.contains("SHADOW"))) continue;
    if (m->transparent || m->glows || alpha < 1) {
      // The negative distance puts far ones first, as blending needs: 30 and 10 away become -30
      // and -10. `sortingOrder` outweighs distance.
      transparent.push_back({renderer.sortingOrder, -distance, &renderer, i, m});
    } else {
      (IsFigure(*m) ? figures : ground).push_back({0, distance, &renderer, i, m});
    }
  }
}

void ScenePicture::Draw() const {
  program.Begin(camera);
  glActiveTexture(GL_TEXTURE0);
  glEnable(GL_DEPTH_TEST);
  glDisable(GL_BLEND);
  // The last picture, or the last pass, may have left depth writing off.
  glDepthMask(true);
  Draw(ground);
  // Has to come between ground and figures: only the ground's depths are there yet, so a figure
  // shows through walls but not through itself or its neighbours. Mirrors do without.
  if (Renderer::clipPlane == noMirror) DrawSilhouettes();
  DrawFigures();
  glEnable(GL_BLEND);
  // Transparent surfaces are tested against the solid ones but don't hide each other; their
  // sorting takes care of that.
  glDepthMask(false);
  Draw(transparent);
}

/// The edges of the foe shine through whoever stands before it, and so through the player who strikes it.
void ScenePicture::DrawFigures() const {
  constexpr float beside = 0.7f;
  auto first = [](float distance) {
    // Finds the first figure at least this far away. With the foe at 8, the figures from 7.3 up to
    // 8.7 are taken for the foe and what it wears.
    return std::ranges::lower_bound(figures, distance, {}, &Surface::distance) - figures.begin();
  };
  Figures all = figures;
  auto near = first(foe - beside), far = first(foe + beside);
  // Those nearer than the foe come first, so that their depths are there when the foe's edges are
  // tested against them. Then the foe itself and all behind it are drawn as usual. Without a foe
  // nothing is marked, and the two calls together still draw each figure once.
  Draw(all.first(near), true);
  if (foe > 0) DrawMarked(all.subspan(near, far - near));
  Draw(all.subspan(near), true);
}

float ScenePicture::SoughtFrom(const Camera& camera, int32_t hole) {
  Color place = Material::Global(hole);
  // The colour carries a place: red, green and blue are x, y and z, and an alpha above 0 says that
  // there is one.
  return place.a > 0 && !camera.target ? camera.view().Point({place.r, place.g, place.b}).z : 0;
}

bool ScenePicture::Hides(const Surface& surface) const {
  constexpr float weapon = 1;  // in the hand of whoever is to be seen
  // Transparent surfaces keep their distance negated, hence `abs`. With the place 6 away, a figure
  // 4 away is before it, one at 5.5 isn't. Without a place the limit is -1, which nothing is
  // below.
  return std::abs(surface.distance) < sought - weapon && IsFigure(*surface.material);
}

void ScenePicture::Draw(Figures surfaces, bool lined) const {
  auto* probes = LightProbes::map ? LightProbes::installed.get() : nullptr;
  for (auto& surface : surfaces) {
    // Comes before `Light`, because it sets the even light of the scene, which the probes then
    // replace.
    program.Take(*surface.material);
    program.Opens(Hides(surface));
    // Surfaces below the map, and models in a preview, keep the light that `Take` gave them.
    if (probes && surface.material->lit && !surface.renderer->object().IsBelow(LightProbes::map.get()) &&
        !surface.material->keywords.contains("PREVIEW_MODEL"))
      program.Light(probes->At(surface.renderer->bounds().center));
    if (lined) SurfaceProgram::line = LineAround(surface);
    surface.renderer->Draw(camera, surface.number);
  }
  // The line is shared by all drawing. Left on, it would also surround transparent surfaces,
  // silhouettes and the next shadows.
  SurfaceProgram::line = colors::clear;
}

Color ScenePicture::LineAround(const Surface& surface) const {
  constexpr float farthest = 25;
  if (surface.distance > farthest || Renderer::clipPlane != noMirror) return colors::clear;
  return surface.material->GetColor(outlineColor, ink);
}

/// Only what lies behind something else. Where limbs of a figure lie over each other, the light doesn't add up.
void ScenePicture::DrawHidden(Figures shown, const Function<void(const Surface&)>& draw) const {
  glEnable(GL_BLEND);
  // Keeps the larger value of each channel: 0.3 over 0.3 stays 0.3. The factors that `Take` sets
  // don't matter in this mode.
  glBlendEquation(GL_MAX);
  glDepthMask(false);
  // Passes where something nearer has been drawn already. With depth writing off, the figures can
  // still be drawn properly afterwards.
  glDepthFunc(GL_GREATER);
  for (auto& figure : shown) draw(figure);
  // From here on, the state that the solid figures need is put back. A flat colour left on would
  // paint them flat.
  program.Flat({});
  glBlendEquation(GL_FUNC_ADD);
  glDepthFunc(GL_LESS);
  glDepthMask(true);
  glDisable(GL_BLEND);
}

/// Figures show through what lies before them.
void ScenePicture::DrawSilhouettes() const {
  constexpr float brighter = 1.5f;
  DrawHidden(figures, [&](const Surface& figure) {
    Color shade = figure.material->GetColor(silhouetteColor, colors::clear);
    // An alpha of 0 has to be left out here, as `Flat` would take it for no colour and the whole
    // material would shine through.
    if (shade.a <= 0 || !figure.material->passes.contains("Silhouette")) return;
    program.Take(*figure.material);
    // An alpha of 0.5 becomes 0.75, and 0.8 would become 1.2 and is held at 1.
    program.Flat(shade.WithAlpha(std::min(shade.a * brighter, 1.f)));
    figure.renderer->Draw(camera, figure.number);
  });
}

void ScenePicture::DrawMarked(Figures shown) const {
  // Below 0, so the shader leaves the size alone and paints only the edges.
  constexpr float edges = -1;
  DrawHidden(shown, [&](const Surface& figure) {
    // Here, unlike in `LineAround`, there is no ink to fall back on: whoever names no outline
    // isn't marked.
    if (!figure.material->Has(outlineColor)) return;
    program.Take(*figure.material);
    program.Flat(figure.material->GetColor(outlineColor), edges);
    figure.renderer->Draw(camera, figure.number);
  });
}

// --- meshes

/// Those that this material covers. Parts beyond the last material share it.
static std::span<const Mesh::Part> PartsOf(std::span<const Mesh::Part> parts, size_t material, size_t materials) {
  // With 5 parts and 3 materials, the first two cover one part each and the third covers the last
  // three. With more materials than parts, those left over get an empty span. Without materials,
  // number 0 covers everything.
  size_t first = std::min(material, parts.size()), end = material + 1 < materials ? first + 1 : parts.size();
  return parts.subspan(first, std::min(end, parts.size()) - first);
}

void MeshRenderer::Draw(const Camera&, size_t material) {
  SurfaceProgram::Get().Place(object().world());
  if (mesh->parts.empty()) {
    // A mesh without parts is drawn once, with the first material; each further one would draw it
    // whole again.
    if (material == 0) SurfaceProgram::Get().Draw(*mesh);
    return;
  }
  for (auto& part : PartsOf(mesh->parts, material, sharedMaterials.size())) SurfaceProgram::Get().Draw(*mesh, &part);
}

// `Draw` needs a mesh and doesn't ask for one. It is reached only by renderers whose bounds a
// frustum sees, and one without a mesh is `nowhere`.
Bounds MeshRenderer::bounds() const { return mesh ? mesh->bounds().In(object().world()) : nowhere; }

Matrix SkinnedMeshRenderer::BonePose(size_t bone) const {
  // A bone that is missing or gone follows the renderer's own object, so its part of the mesh
  // stays with the figure.
  const SceneObject* at = bone < bones.size() && bones[bone] ? bones[bone].get() : &object();
  // First from the mesh to the bone as it was bound, then to where the bone is now. The result
  // lies in the world, so the object's own place isn't applied again.
  return at->world() * mesh->bindPoses[bone];
}

void SkinnedMeshRenderer::Draw(const Camera&, size_t material) {
  auto& program = SurfaceProgram::Get();
  // Lets a mesh without parts go the same way as the others: all its triangles and all its bones.
  Mesh::Part whole{0, static_cast<uint32_t>(mesh->triangles.size()), 0, static_cast<uint32_t>(mesh->bindPoses.size())};
  std::span parts = mesh->parts.empty() ? std::span(&whole, 1) : std::span(mesh->parts);
  for (const Mesh::Part& part : PartsOf(parts, material, sharedMaterials.size())) {
    // A count of 0 stands for the bones from the first one to the end: 20 poses from bone 5 on
    // make 15.
    size_t count = part.boneCount ? part.boneCount : mesh->bindPoses.size() - part.firstBone;
    // Without bones or weights it is drawn like a rigid mesh.
    if (!count || mesh->skin.empty()) {
      program.Place(object().world());
    } else {
      // A part is known by where its triangles start. Shadows, silhouettes and the figure itself
      // share these rows, so the bones are worked out once a picture, unless another figure took
      // the entry.
      program.Bones(poses.Of({this, part.start}, [&](std::vector<Vector4>& rows) {
        for (size_t bone = 0; bone < std::min(count, Mesh::boneLimit); ++bone) {
          Matrix pose = BonePose(part.firstBone + bone);
          for (int row = 0; row < 3; ++row) {
            // The upper three rows; the fourth is the same for each pose, so the shader does
            // without it.
            rows.push_back({pose.m[row], pose.m[4 + row], pose.m[8 + row], pose.m[12 + row]});
          }
        }
      }));
    }
    program.Draw(*mesh, &part);
  }
}

Bounds SkinnedMeshRenderer::bounds() const {
  if (!mesh) return nowhere;
  // The first bone moves with the figure, while the object may stay where it was.
  const SceneObject& middle = !bones.empty() && bones[0] ? *bones[0] : object();
  Bounds box = localBounds.value_or(mesh->bounds()).In(object().world());
  if (localBounds) return box;
  // Limbs reach further than in the pose the mesh was made in.
  float reach = std::max({box.size.x, box.size.y, box.size.z}) * 1.2f;
  return {middle.position(), {reach, reach, reach}};
}

// Does on the processor what the vertex shader does with bones, and returns a new mesh in the pose
// of this moment. Without a mesh the result is empty; without weights the points are copied as
// they are.
std::shared_ptr<Mesh> SkinnedMeshRenderer::Bake() const {
  auto baked = std::make_shared<Mesh>();
  if (!mesh) return baked;
  baked->name = mesh->name;
  baked->vertices = mesh->vertices;
  baked->triangles = mesh->triangles;
  baked->parts = mesh->parts;
  if (mesh->skin.empty()) return baked;
  // Without the object's scale, which is thus already in the baked points: the result belongs at
  // the same position and rotation with a scale of 1.
  Matrix toHere = Matrix::Place(object().position(), object().rotation(), {1, 1, 1}).Inverse();
  std::vector<Matrix> poses;
  for (size_t bone = 0; bone < mesh->bindPoses.size(); ++bone) poses.push_back(toHere * BonePose(bone));
  // Skins count their bones from the start of the part that they are in.
  std::vector<uint32_t> firstBone(mesh->vertices.size());
  // Bone 2 of a vertex in a part that starts at bone 30 is pose 32. A vertex that several parts
  // use gets the start of the last one.
  for (const Mesh::Part& part : mesh->parts) {
    for (uint32_t i = part.start; i < part.start + part.count; ++i) firstBone[mesh->triangles[i]] = part.firstBone;
  }
  for (size_t i = 0; i < mesh->vertices.size(); ++i) {
    auto &from = mesh->vertices[i], &to = baked->vertices[i];
    to.position = to.normal = {};
    for (int n = 0; n < 4; ++n) {
      size_t bone = firstBone[i] + mesh->skin[i].bones[n];
      // Weights of 0 and bones beyond the last pose add nothing.
      if (!mesh->skin[i].weights[n] || bone >= poses.size()) continue;
      // Weights are bytes, with 255 for the whole: 204 and 51 are 0.8 and 0.2.
      float weight = mesh->skin[i].weights[n] / 255.f;
      to.position += poses[bone].Point(from.position) * weight;
      to.normal += poses[bone].Direction(from.normal) * weight;
    }
    // Blending and scaling change the length of a normal, and light needs it to be 1.
    to.normal = to.normal.normalized();
  }
  return baked;
}

// The renderers for meshes call this first and then add their own fields.
void Renderer::Widgets(Template& t) {
  t.value(sharedMaterials, "materials"), t.value(sortingOrder, "sortingOrder");
  t.value(renderingLayers, "renderingLayers");
}
void MeshRenderer::Widgets(Template& t) {
  Renderer::Widgets(t);
  t.value(mesh, "mesh");
}
void SkinnedMeshRenderer::Widgets(Template& t) {
  Renderer::Widgets(t);
  t.value(mesh, "mesh"), t.list(bones, "bones"), t.value(localBounds, "localBounds");
}

}  // namespace engine
