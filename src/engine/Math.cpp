/*
 * Works out angles, turns, matrices, rectangles, colours and curves. Angles are in degrees outside
 * and change to radians around the sine and cosine calls. Quaternions and matrices multiply so
 * that the right one acts first. Matrices lie column by column as in glm, so their numbers cross
 * over unchanged, while glm's quaternion constructor takes w first. Nothing is kept between calls
 * but the fixed table of colour names.
 */
#include "engine/Math.h"

#include <glm/gtc/matrix_inverse.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/gtc/type_ptr.hpp>

namespace engine {
namespace {
constexpr float toDegrees = 1 / degrees;
}

float Angle(Vector3 from, Vector3 to) {
  float lengths = std::sqrt(from.squaredLength() * to.squaredLength());
  // Rounding can push the quotient just past 1, where acos gives NaN, hence the clamp. A vector
  // without length gives 0.
  return lengths < 1e-15f ? 0 : std::acos(std::clamp(Dot(from, to) / lengths, -1.f, 1.f)) * toDegrees;
}

float DeltaAngle(float from, float to) {
  // fmod keeps the sign of what it divides, so one turn more or less is enough afterwards. From
  // 350 to 10 the rest is -340, which becomes 20; -180 itself becomes 180.
  float delta = std::fmod(to - from, 360.f);
  return delta > 180 ? delta - 360 : delta <= -180 ? delta + 360 : delta;
}

Quaternion Quaternion::operator*(Quaternion b) const {
  return {w * b.x + x * b.w + y * b.z - z * b.y, w * b.y + y * b.w + z * b.x - x * b.z,
          w * b.z + z * b.w + x * b.y - y * b.x, w * b.w - x * b.x - y * b.y - z * b.z};
}

// Needs a quaternion of length 1. For 90 degrees about y, `axis` is (0, 0.707, 0) and `w` is
// 0.707: (0, 0, 1) gives t = (1.414, 0, 0), then (0, 0, 1) + (1, 0, 0) + (0, 0, -1) = (1, 0, 0),
// so forward becomes right.
Vector3 Quaternion::operator*(Vector3 v) const {
  Vector3 axis{x, y, z}, t = Cross(axis, v) * 2;
  return v + t * w + Cross(axis, t);
}

Quaternion Quaternion::AngleAxis(float angle, Vector3 axis) {
  float half = angle * degrees / 2;
  Vector3 part = axis.normalized() * std::sin(half);
  return {part.x, part.y, part.z, std::cos(half)};
}

Quaternion Quaternion::Euler(Vector3 angles) {
  return AngleAxis(angles.y, {0, 1, 0}) * AngleAxis(angles.x, {1, 0, 0}) * AngleAxis(angles.z, {0, 0, 1});
}

Vector3 Quaternion::angles() const {
  auto whole = [](float radians) {
    float angle = std::fmod(radians * toDegrees + 360, 360.f);
    return angle > 359.9999f ? 0 : angle;
  };
  float sinX = std::clamp(2 * (w * x - y * z), -1.f, 1.f);
  // The limit is the sine of about 89.74 degrees: closer to the pole than that, x snaps to 90 or
  // 270, z becomes 0 and y takes the whole turn.
  if (std::abs(sinX) > 0.99999f) {  // straight up or down: y and z turn about the same axis
    return {whole(std::copysign(90 * degrees, sinX)), whole(std::atan2(2 * (w * y - x * z), 1 - 2 * (y * y + z * z))),
            0};
  }
  return {whole(std::asin(sinX)), whole(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y))),
          whole(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)))};
}

Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up) {
  Vector3 f = forward.normalized();
  if (f == Vector3{}) return {};
  Vector3 r = Cross(up, f).normalized();
  // `up` is zero or lies along `f`, so the cross product vanished. The axis chosen instead can't
  // be parallel to `f`.
  if (r == Vector3{}) r = Cross(std::abs(f.y) > 0.9f ? Vector3{0, 0, 1} : Vector3{0, 1, 0}, f).normalized();
  Vector3 u = Cross(f, r);
  glm::quat q = glm::quat_cast(glm::mat3(r.x, r.y, r.z, u.x, u.y, u.z, f.x, f.y, f.z));
  return {q.x, q.y, q.z, q.w};
}

Quaternion Quaternion::Slerp(Quaternion a, Quaternion b, float t) {
  glm::quat q = glm::slerp(glm::quat(a.w, a.x, a.y, a.z), glm::quat(b.w, b.x, b.y, b.z), Clamp01(t));
  return {q.x, q.y, q.z, q.w};
}

Matrix Matrix::operator*(const Matrix& b) const {
  Matrix out;
  for (int column = 0; column < 16; column += 4) {
    for (int row = 0; row < 4; ++row) {
      out.m[column + row] = m[row] * b.m[column] + m[4 + row] * b.m[column + 1] + m[8 + row] * b.m[column + 2] +
                            m[12 + row] * b.m[column + 3];
    }
  }
  return out;
}

Matrix Matrix::Inverse() const {
  Matrix out;
  glm::mat4 inverse = glm::inverse(glm::make_mat4(m.data()));
  std::copy_n(glm::value_ptr(inverse), 16, out.m.begin());
  return out;
}

Matrix Matrix::Place(Vector3 position, Quaternion q, Vector3 s) {
  Vector3 x = q * Vector3{s.x, 0, 0}, y = q * Vector3{0, s.y, 0}, z = q * Vector3{0, 0, s.z};
  return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, position.x, position.y, position.z, 1}};
}

// The lone 1 copies z into w, by which the graphics card divides. With near 1 and far 3 the depth
// is 2z - 3 before that: z = 1 gives -1 / 1 = -1, and z = 3 gives 3 / 3 = 1.
Matrix Matrix::Perspective(float verticalDegrees, float aspect, float near, float far) {
  float scale = 1 / std::tan(verticalDegrees * degrees / 2), depth = far - near;
  return {{scale / aspect, 0, 0, 0, 0, scale, 0, 0, 0, 0, (far + near) / depth, 1, 0, 0, -2 * far * near / depth, 0}};
}

Matrix Matrix::Orthographic(float left, float right, float bottom, float top, float near, float far) {
  float w = right - left, h = top - bottom, d = far - near;
  return {
      {2 / w, 0, 0, 0, 0, 2 / h, 0, 0, 0, 0, 2 / d, 0, -(right + left) / w, -(top + bottom) / h, -(far + near) / d, 1}};
}

Rect Rect::Intersection(const Rect& b) const {
  float left = std::max(x, b.x), bottom = std::max(y, b.y);
  return {left, bottom, std::max(0.f, std::min(right(), b.right()) - left),
          std::max(0.f, std::min(top(), b.top()) - bottom)};
}

// --- colours

uint32_t Color::bytes() const {
  auto byte = [](float part) { return static_cast<uint32_t>(Clamp01(part) * 255 + 0.5f); };
  return byte(r) << 24 | byte(g) << 16 | byte(b) << 8 | byte(a);
}

std::string Color::html() const { return fmt::format("{:06X}", bytes() >> 8); }

std::optional<Color> Color::FromHtml(std::string_view text) {
  static const std::map<std::string_view, uint32_t> names = {
      {"red", 0xff0000ff},       {"cyan", 0x00ffffff},   {"blue", 0x0000ffff},   {"darkblue", 0x0000a0ff},
      {"lightblue", 0xadd8e6ff}, {"purple", 0x800080ff}, {"yellow", 0xffff00ff}, {"lime", 0x00ff00ff},
      {"fuchsia", 0xff00ffff},   {"white", 0xffffffff},  {"silver", 0xc0c0c0ff}, {"grey", 0x808080ff},
      {"gray", 0x808080ff},      {"black", 0x000000ff},  {"orange", 0xffa500ff}, {"brown", 0xa52a2aff},
      {"maroon", 0x800000ff},    {"green", 0x008000ff},  {"olive", 0x808000ff},  {"navy", 0x000080ff},
      {"teal", 0x008080ff},      {"aqua", 0x00ffffff},   {"magenta", 0xff00ffff}};
  if (!text.starts_with('#')) {
    std::string lower(text);
    for (char& c : lower) c = static_cast<char>(c >= 'A' && c <= 'Z' ? c + 32 : c);
    auto name = names.find(lower);
    return name == names.end() ? std::nullopt : std::optional(Bytes(name->second));
  }
  text.remove_prefix(1);
  std::string digits(text);
  if (text.size() == 3 || text.size() == 4) {
    digits.clear();
    for (char c : text) digits.append(2, c);
  }
  if (digits.size() == 6) digits += "ff";
  // stoul would accept blanks, a sign or "0x", and throws when it finds no number, so the digits
  // are checked before it runs.
  if (digits.size() != 8 || digits.find_first_not_of("0123456789abcdefABCDEF") != digits.npos) return std::nullopt;
  return Bytes(static_cast<uint32_t>(std::stoul(digits, nullptr, 16)));
}

// `hue` runs from 0 to 1 for a full circle. At hue 0, k is 5 for red, which keeps the full value,
// and 3 and 1 for green and blue, which drop to value * (1 - saturation).
Color Color::FromHsv(float hue, float saturation, float value) {
  auto part = [&](float n) {
    float k = std::fmod(n + hue * 6, 6.f);
    return value - value * saturation * std::clamp(std::min(k, 4 - k), 0.f, 1.f);
  };
  return {part(5), part(3), part(1), 1};
}

// --- curves

Curve Curve::Linear(float startTime, float start, float endTime, float end) {
  float slope = startTime == endTime ? 0 : (end - start) / (endTime - startTime);
  return {{startTime, start, slope, slope}, {endTime, end, slope, slope}};
}

Curve Curve::EaseInOut(float startTime, float start, float endTime, float end) {
  return {{startTime, start, 0, 0}, {endTime, end, 0, 0}};
}

float Curve::At(float time) const {
  if (keys.empty()) return 0;
  float start = keys.front().time, length = keys.back().time - start;
  Wrap wrap = time < start ? before : after;
  if (length <= 0) return keys.front().value;
  if (time < start || time > start + length) {
    // For keys from 0 to 2 and time 3.5, `rounds` is 1.75 and `round` is 1. Loop lands at 0.75 * 2
    // = 1.5; PingPong runs odd rounds backwards and lands at 0.25 * 2 = 0.5. Thanks to floor, time
    // -0.5 falls in round -1, which is odd too.
    float rounds = (time - start) / length, round = std::floor(rounds);
    if (wrap == Wrap::Clamp) return time < start ? keys.front().value : keys.back().value;
    bool back = wrap == Wrap::PingPong && static_cast<int64_t>(round) % 2 != 0;
    time = start + (back ? 1 - (rounds - round) : rounds - round) * length;
  }
  // The first key later than `time`; the search needs keys in ascending order. Of several keys at
  // one time the last becomes `a`, so `span` isn't 0.
  auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
  if (next == keys.end()) return keys.back().value;
  const Key &a = *(next - 1), &b = *next;
  float span = b.time - a.time, t = (time - a.time) / span, t2 = t * t, t3 = t2 * t;
  // An infinite tangent makes a step that holds until the next key. The formula below would turn
  // it into NaN at t = 0.
  if (std::isinf(a.outTangent) || std::isinf(b.inTangent)) return a.value;
  // A cubic Hermite curve. Tangents are per unit of time but `t` runs from 0 to 1, so `span`
  // scales them.
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.outTangent + (3 * t2 - 2 * t3) * b.value +
         (t3 - t2) * span * b.inTangent;
}

}  // namespace engine
