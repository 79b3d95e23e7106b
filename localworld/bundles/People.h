#pragma once
#include "localworld/bundles/Figures.h"

namespace localworld {

/// The colours that players can change, as the shader counts them.
enum Channel { Main = 1, Second, Trim, Accent };

/// What clothes look like: four colours, and what hangs on them.
struct Outfit {
  std::vector<std::string> colors;
  float coat = 0;  ///< how far down it reaches, in metres from the waist
  bool plates = false, collar = false, cape = false;
};

/// Those that can be bought, by their numbers.
const Outfit& OutfitOf(int number);

/// Something round that stands upright: how wide, how deep and how far forward it is at each height.
class Lathe {
 public:
  struct Ring {
    float y, wide, deep, forward = 0;
  };
  explicit Lathe(std::vector<Ring> rings) : rings(std::move(rings)) {}
  /// On its surface, or so far outside; in degrees from the front to the right.
  Builder::Point At(float angle, float y, float out = 0) const;

 private:
  Ring RingAt(float y) const;
  std::vector<Ring> rings;
};

/// A piece of cloth around a lathe.
struct Band {
  float low, high, out = 0;
  float from = -180, to = 180;
  int rows = 1, columns = 20;
};
Builder& Wrap(Builder& b, const Lathe& body, const Band& band);

/// Does the same for the left side (-1) and the right one (1).
template <class Make>
void BothSides(Make make) {
  make("Left", -1.f), make("Right", 1.f);
}

// Each adds a part of a person, with materials that begin with its name.
void AddBody(Builder& b, bool woman, const Outfit& outfit, const std::string& name);
void AddLegs(Builder& b, bool woman, const Outfit& outfit, const std::string& name);
void AddFace(Builder& b, int number, bool woman, const std::string& name);
void AddHair(Builder& b, int number, bool woman, const std::string& name);
void AddCap(Builder& b, int number, const std::string& name);

}  // namespace localworld
