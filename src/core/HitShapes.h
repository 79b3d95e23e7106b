#pragma once

// The areas that attacks and characters are hit in. Angles are in radians.

struct Sphere3 {
  Vector3 Center;
  float Radius = 0;
};

struct Cone3 {
  Vector3 Vertex, Axis;  ///< the tip, and the unit vector from it into the cone
  float Angle = 0;       ///< the whole opening
  float Height = 0;      ///< how far it reaches from the tip
};

struct Capsule {
  Vector3 position, direction;  ///< one end, and the way from it to the other
  float radius = 0;
  Vector3 EndPosition() const { return position + direction; }
  /// Touching is a hit.
  bool Hit(const Sphere3& sphere) const;
};

/// Stands upright.
struct Cylinder {
  Vector3 Center;
  float Radius = 0, HalfHeight = 0;
  int32_t PartsID = 0;  ///< the owner's number for this area

  // Whether a body touches it whose middle stands at `pos`.
  bool isHit(Vector3 pos, float colisionRadius, float height) const;
  /// With its radius changed by a factor, and without regard to the height once the two stand at one level.
  bool isHit(float adjust, Vector3 pos, float colisionRadius, float height) const;
};
