#pragma once
#include <string>
#include <vector>

#include "engine/Math.h"

namespace localworld {

/// A gap in a map's walls that a door or a wall can close, and the small room behind it.
struct Passage {
  engine::Vector3 place;   ///< on the ground, in the middle of the gap, which is 2.5 m wide
  float turn = 0;          ///< of what stands in it, which looks out of the room; in degrees
  engine::Vector3 behind;  ///< the middle of the room
};

/// Where one can walk on a map.
class Terrain {
 public:
  /// What one can't walk through.
  struct Block {
    engine::Vector3 middle, size;
    float turn = 0;
    /// Seen from it: its own place, unturned.
    engine::Vector3 Seen(engine::Vector3 place) const;
    float Reach() const;
    /// The straight way leads through it, when it is wider by `more` on each side.
    bool Crosses(engine::Vector3 from, engine::Vector3 to, float more) const;
  };
  /// That of a field's landscape, such as "map/meadow". Without one it is an open plain.
  static const Terrain& Of(const std::string& landscape);
  Terrain(float half, std::vector<Block> blocks, std::vector<Passage> passages);

  /// All that this map has.
  const std::vector<Passage> passages;
  /// The nearest place where a body of this radius stands in no wall.
  engine::Vector3 OutOfWalls(engine::Vector3 place, float body = 0.5f) const;
  /// The nearest one that everybody can reach, even with all passages closed: for what is strewn about.
  engine::Vector3 InTheOpen(engine::Vector3 place) const;
  /// Nothing stands between these places.
  bool IsClear(engine::Vector3 from, engine::Vector3 to) const;
  /// Whoever stands at one can strike at the other. Who leans on a wall isn't behind it.
  bool Reaches(engine::Vector3 from, engine::Vector3 to) const { return IsClear(OutOfWalls(from), OutOfWalls(to)); }
  /// Where a leap or a push this way ends: walls stop it.
  engine::Vector3 Carried(engine::Vector3 from, engine::Vector3 way) const;
  /// Where to go first on the way there: to the place itself, or to the next corner.
  engine::Vector3 Towards(engine::Vector3 from, engine::Vector3 to) const;

 private:
  /// The ground is looked at in squares of 1 m.
  using Square = int;
  Square SquareAt(engine::Vector3 place) const;
  engine::Vector3 MiddleOf(Square square) const;
  /// The nearest one that is `kind`, or -1.
  Square Nearest(engine::Vector3 place, const std::vector<bool>& kind) const;
  void Flood(Square from);

  std::vector<Block> blocks;
  int across = 0;
  std::vector<bool> free, open;  // nothing stands there; everybody can reach it
};

}  // namespace localworld
