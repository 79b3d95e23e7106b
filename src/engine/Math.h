/*
 * Gives the engine its small value types for places, turns, areas, colours and curves, with the
 * short operations inline and the longer ones in the source file. A turn and a scale usually come
 * together in `Matrix::Place`, whose result then moves points and directions. Operators return new
 * values, and the assigning ones are built on them. Lengths close to 0 give a zero vector instead
 * of a division, and other functions test for exactly that zero.
 */
#pragma once
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The world is left-handed: x right, y up, z forward.

struct Vector2 {
  float x = 0, y = 0;
  bool operator==(const Vector2&) const = default;
  Vector2 operator+(Vector2 b) const { return {x + b.x, y + b.y}; }
  Vector2 operator-(Vector2 b) const { return {x - b.x, y - b.y}; }
  Vector2 operator*(Vector2 b) const { return {x * b.x, y * b.y}; }
  Vector2 operator/(Vector2 b) const { return {x / b.x, y / b.y}; }
  Vector2 operator*(float s) const { return {x * s, y * s}; }
  Vector2 operator/(float s) const { return {x / s, y / s}; }
  Vector2 operator-() const { return {-x, -y}; }
  Vector2& operator+=(Vector2 b) { return *this = *this + b; }
  Vector2& operator-=(Vector2 b) { return *this = *this - b; }
  Vector2& operator*=(float s) { return *this = *this * s; }
  float squaredLength() const { return x * x + y * y; }
  float length() const { return std::sqrt(squaredLength()); }
  // Anything no longer than 1e-5 becomes exactly zero, so callers can compare with `Vector2{}`
  // instead of meeting infinity or NaN.
  Vector2 normalized() const { return length() > 1e-5f ? *this / length() : Vector2{}; }
};

struct Vector3 {
  float x = 0, y = 0, z = 0;
  bool operator==(const Vector3&) const = default;
  Vector3 operator+(Vector3 b) const { return {x + b.x, y + b.y, z + b.z}; }
  Vector3 operator-(Vector3 b) const { return {x - b.x, y - b.y, z - b.z}; }
  Vector3 operator*(Vector3 b) const { return {x * b.x, y * b.y, z * b.z}; }
  Vector3 operator*(float s) const { return {x * s, y * s, z * s}; }
  Vector3 operator/(float s) const { return {x / s, y / s, z / s}; }
  Vector3 operator-() const { return {-x, -y, -z}; }
  Vector3& operator+=(Vector3 b) { return *this = *this + b; }
  Vector3& operator-=(Vector3 b) { return *this = *this - b; }
  Vector3& operator*=(float s) { return *this = *this * s; }
  float squaredLength() const { return x * x + y * y + z * z; }
  float length() const { return std::sqrt(squaredLength()); }
  Vector3 normalized() const { return length() > 1e-5f ? *this / length() : Vector3{}; }
};
using Vector4 = std::array<float, 4>;

inline float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
inline float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// The order matters: up with forward gives right, (0, 1, 0) and (0, 0, 1) making (1, 0, 0).
// Swapping them flips the sign.
inline Vector3 Cross(Vector3 a, Vector3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(Vector2 a, Vector2 b) { return (a - b).length(); }
inline float Distance(Vector3 a, Vector3 b) { return (a - b).length(); }
inline float Clamp01(float value) { return std::clamp(value, 0.f, 1.f); }
// `t` is held to 0 to 1, so it can't run past either end: 1.5 gives `b`. `T` needs +, - and a
// product with a float.
template <class T>
T Lerp(const T& a, const T& b, float t) {
  return a + (b - a) * Clamp01(t);
}
constexpr float degrees = std::numbers::pi_v<float> / 180;  ///< `90 * degrees` is in radians
/// In degrees, 0 to 180.
float Angle(Vector3 from, Vector3 to);
/// The difference between two angles in degrees, -180 to 180.
float DeltaAngle(float from, float to);

// A turn, kept at length 1; turning vectors and `Inverse` rely on that. The default turns nothing.
// A quaternion and its negative are the same turn, yet == tells them apart.
struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;
  bool operator==(const Quaternion&) const = default;
  // The right one turns first: `parent * child` applies the child's turn, then the parent's.
  Quaternion operator*(Quaternion b) const;
  Vector3 operator*(Vector3 v) const;
  // Flipping the axis is enough at length 1; other lengths would also need a division by the
  // squared length.
  Quaternion Inverse() const { return {-x, -y, -z, w}; }
  /// Angles in degrees, turned about z, then x, then y.
  static Quaternion Euler(Vector3 angles);
  static Quaternion Euler(float x, float y, float z) { return Euler(Vector3{x, y, z}); }
  // Undoes `Euler`, with results from 0 up to 360: an x of -90 reads back as 270. Near x = 90 or
  // 270 the split between y and z is lost, and z comes back as 0.
  Vector3 angles() const;
  static Quaternion AngleAxis(float angle, Vector3 axis);
  static Quaternion LookRotation(Vector3 forward, Vector3 up = {0, 1, 0});
  static Quaternion Slerp(Quaternion a, Quaternion b, float t);
};

/// Four columns; `m[column * 4 + row]`.
struct Matrix {
  std::array<float, 16> m{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
  Matrix operator*(const Matrix& b) const;
  // Doesn't divide by w, so it suits matrices that place things, not those from `Perspective`.
  Vector3 Point(Vector3 p) const {
    return {m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12], m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13],
            m[2] * p.x + m[6] * p.y + m[10] * p.z + m[14]};
  }
  // Leaves out the offset in `m[12]` to `m[14]`. Scale still applies, so a direction of length 1
  // may come out longer or shorter.
  Vector3 Direction(Vector3 d) const {
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
  }
  Matrix Inverse() const;
  // Scales first, then turns, then moves. The first three columns are the turned and scaled axes,
  // the last is the position.
  static Matrix Place(Vector3 position, Quaternion rotation, Vector3 scale);
  /// Looks along +z; depth runs from -1 (near) to 1 (far).
  static Matrix Perspective(float verticalDegrees, float aspect, float near, float far);
  static Matrix Orthographic(float left, float right, float bottom, float top, float near, float far);
};

struct Rect {
  // `x` and `y` are the lower left corner, as y points up. The tests below expect a width and
  // height that aren't negative.
  float x = 0, y = 0, width = 0, height = 0;
  bool operator==(const Rect&) const = default;
  float right() const { return x + width; }
  float top() const { return y + height; }
  Vector2 position() const { return {x, y}; }
  Vector2 size() const { return {width, height}; }
  Vector2 center() const { return {x + width / 2, y + height / 2}; }
  // The right and top edges don't belong to it, so a point on the border of two neighbours is in
  // one of them: with x 0 and width 10, 0 is inside and 10 isn't.
  bool Contains(Vector2 p) const { return p.x >= x && p.x < right() && p.y >= y && p.y < top(); }
  bool Overlaps(const Rect& b) const { return x < b.right() && b.x < right() && y < b.top() && b.y < top(); }
  Rect Intersection(const Rect& b) const;
};

// Channels run from 0 to 1, but sums and products may leave that range; `bytes` clamps them.
// Multiplying by a number scales alpha as well.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  bool operator==(const Color&) const = default;
  Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
  Color operator*(float s) const { return {r * s, g * s, b * s, a * s}; }
  Color operator+(Color o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
  Color operator-(Color o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  // Red is in the highest byte: 0xffa500ff gives r = 1, g = 165 / 255 = 0.647, b = 0 and a = 1.
  static constexpr Color Bytes(uint32_t rrggbbaa) {
    return {(rrggbbaa >> 24) / 255.f, (rrggbbaa >> 16 & 255) / 255.f, (rrggbbaa >> 8 & 255) / 255.f,
            (rrggbbaa & 255) / 255.f};
  }
  uint32_t bytes() const;
  /// "#rgb", "#rgba", "#rrggbb", "#rrggbbaa" or one of the well-known names; nothing when it is none of these.
  static std::optional<Color> FromHtml(std::string_view text);
  /// "rrggbb", in capitals.
  std::string html() const;
  static Color FromHsv(float hue, float saturation, float value);
};
namespace colors {
// Not the same as the names in `Color::FromHtml`: green is at full strength here but 0x80 there,
// and this yellow is a little warmer.
constexpr Color white{1, 1, 1, 1}, black{0, 0, 0, 1}, clear{0, 0, 0, 0}, red{1, 0, 0, 1}, green{0, 1, 0, 1},
    blue{0, 0, 1, 1}, gray{0.5f, 0.5f, 0.5f, 1}, yellow{1, 0.92f, 0.016f, 1};
}

/// A value over time, through keys with tangents.
class Curve {
 public:
  // Tangents are slopes, in value per unit of time: `inTangent` shapes the stretch before the key,
  // `outTangent` the one after. An infinite one makes the value jump.
  struct Key {
    float time = 0, value = 0, inTangent = 0, outTangent = 0;
  };
  enum class Wrap : uint8_t { Clamp, Loop, PingPong };

  Curve() = default;
  Curve(std::initializer_list<Key> keys) : keys(keys) {}
  static Curve Linear(float startTime, float start, float endTime, float end);
  static Curve EaseInOut(float startTime, float start, float endTime, float end);
  float At(float time) const;

  // Must be in ascending order of time, which `At` relies on and nothing here sorts. Without keys
  // the value is 0.
  std::vector<Key> keys;
  Wrap before = Wrap::Clamp, after = Wrap::Clamp;
};

}  // namespace engine
