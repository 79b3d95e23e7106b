#pragma once
#include "localworld/Terrain.h"
#include "localworld/bundles/Things.h"

namespace localworld {

class Map;

/// Where a map lies, and its light.
struct Landscape {
  const char* floor;                 ///< one of the grounds
  const char *ground, *patch, *rim;  ///< its colours, and that of what lies around it
  float half;                        ///< how far one can walk from the middle
  bool indoors;
  const char *sky, *fog, *ambient, *sun;
  void (*fill)(Map&);
  float shore = -1000;  ///< beyond it, along z, the ground lies under water
  const char* clouds = "#ffffff";
  float haze = 180;  ///< so far away one sees nothing else
  float cliff = 0;   ///< so far from the middle the ground ends, high over the mist; 0: nowhere
};

/// So far from a middle; the angle in degrees, from +z towards +x.
inline Vector2 Around(float angle, float away) {
  return Vector2{std::sin(angle * degrees), std::cos(angle * degrees)} * away;
}

/// The way in which one looks while one plays, and so on arrival: what a place is known for stands there.
constexpr float ahead = 340;

/// A landscape that is being built: what stands there, what lies on its ground, and where nobody can walk.
class Map {
 public:
  explicit Map(const Landscape& field) : field(field) { b.Part("scenery"), bright.Part("bright"); }

  void Put(Thing thing, float x, float z, float turn = 0, float solid = 0);
  void Put(const char* thing, float x, float z, float turn = 0);
  /// What one can't see stops people, too.
  void Wall(float x, float z, float wide, float deep, float high = 6) { Bar({x, high / 2, z}, {wide, high, deep}); }
  void Bar(Vector3 middle, Vector3 size, float turn = 0);
  /// Nobody gets further from the middle.
  void Bound(float radius);
  /// A wall of stone from one place to another, with rounded ends of its own.
  struct Stone {
    const char* color;
    float high = 2.6f, thick = 0.8f;
  };
  void Masonry(Vector2 from, Vector2 to, const Stone& stone);
  /// Part of a wall around a middle; angles in degrees, from +z towards +x.
  void Round(Vector2 middle, float radius, float from, float to, const Stone& stone);
  /// A small room with one gap, which looks to where `turn` says.
  void StrongRoom(float x, float z, float turn, const Stone& stone);
  /// Before the door of a strong room, or in it.
  bool IsAtRoom(float x, float z) const;
  /// Somewhere in the field, but not where people arrive.
  void Scatter(Thing thing, int count, float nearest, float solid = 0);

  /// Trodden earth that winds from one place to the next.
  void Path(const std::vector<Vector2>& places, float wide);
  /// Earth that many feet have trodden, round.
  void Clearing(Vector2 middle, float radius);
  /// Blades and flowers that sway, thick in some places and thin in others, but not where one treads; so far from the
  /// middle.
  void Grass(int count, const char* color, std::initializer_list<const char*> flowers = {}, float reach = 1000);
  /// Corn that stands high, in rows.
  void Corn(Vector2 middle, Vector2 size, float turn);
  /// Another floor, square or round, with a hole in its middle if it likes.
  void Lay(const char* kind, const char* color, Vector2 middle, Vector2 size, float turn = 0);
  void LayRing(const char* kind, const char* color, Vector2 middle, float inner, float outer);
  /// On the slopes around the field, seen from afar.
  void Forest(int count, const char* color);

  /// Lamps on a rope between two places.
  void Garland(Vector3 from, Vector3 to, int lamps, float sag);
  /// A sheet of light that stands upright, with sparks that rise from it.
  void Gleam(Vector3 at, Vector2 size, const char* color, float turn = 0);
  void Torch(float x, float z, float high = 1.8f);
  /// On the ground, and heard.
  void Fire(float x, float z);
  /// A bowl of fire that is seen from afar.
  void Brazier(float x, float z);
  /// Falls on what is near; where walls stand between, it is dark.
  void Light(Vector3 at, Color glow, float reach);

  /// Far and wide, where the ground lies lower.
  void Sea(float level);
  /// One sees its ground, and nobody falls in.
  void Pond(float x, float z, float radius);

  /// Shallow water to wade through: how much of it there is at each place, from 0 to 1.
  void Flood(const char* color, const engine::Function<float(Vector2)>& depth);
  /// Water between low walls; only where there is a flood.
  void Basin(Vector2 middle, Vector2 size, float turn, const Stone& stone);
  /// Water that comes down between two places.
  void Fall(Vector2 from, Vector2 to, float high, float low = 0.1f);

  /// Whoever sits down near it sits on it.
  void Bench(float x, float z, float turn = 0);
  /// Carries whoever steps onto it to the other place and back.
  void Ferry(Vector3 from, Vector3 to, float seconds);
  /// For what the player exhibits.
  void Shelves(float x, float z);
  /// Light and air of each part of a day, and how many seconds it takes to come.
  void Day(const char* stages);

  std::vector<uint8_t> Finish(const std::string& asset);

  const Landscape& field;
  Builder b;
  Builder bright;  ///< the same for what shines by itself
  /// What moves, or has a use of its own: its models and motions, and its objects as a template names them. They may
  /// have the materials "scenery" and "bright".
  Package package;
  std::string more;
  std::vector<Terrain::Block> blocks;
  std::vector<Passage> passages;

 private:
  void Water(Vector3 place, float reach, const char* color, const char* kind, const std::string& floor = "");
  bool IsInPond(float x, float z) const { return std::hypot(x - pond.x, z - pond.y) < pond.z; }
  /// Flat where one walks, hills or walls around it.
  float Height(float x, float z) const;

  /// The mesh of what grows around a place: what isn't seen isn't drawn.
  engine::Mesh& Meadow(Vector3 at);
  /// Its height stands in its picture's y: so far the wind moves it.
  void Leaf(engine::Mesh& mesh, Vector3 a, Vector3 tip, Vector3 c, Color color, float dark = 0.55f);
  void Blade(Vector3 at, float high, Color color);
  void Flower(Vector3 at, Color petals);

  /// A floor where nothing grows.
  struct Paving {
    Vector2 middle, half;
    float turn = 0, round = 0;  ///< round: as wide as this
    float level = 0;
    bool Contains(Vector2 place) const;
  };
  std::vector<Paving> covers, crops;
  /// Lies over those that it covers, and under all that shines on the ground.
  float Cover(Paving floor);
  static Vector2 Laid(Vector3 place, const GroundPicture& ground);
  void Ground();
  void Shore();
  void AddFires();
  void AddFloors();
  void AddFalls();
  /// What stands near a lamp is brighter there.
  void Shine();
  void ShineOn(engine::Mesh& mesh) const;
  /// Whoever comes near a lamp is lit by it, from its side.
  void Probes();
  void Sky();
  void MiniMap();

  Builder ground, roads;
  std::map<std::pair<int, int>, std::shared_ptr<engine::Mesh>> meadows;
  std::string walls;
  float pathLevel = 0.01f;
  bool hasGleam = false;
  struct Lamp {
    Vector3 at;
    Color glow;
    float reach;
    std::vector<Terrain::Block> walls;  ///< those that it may not shine through
    Vector3 On(Vector3 place) const;
  };
  std::vector<Lamp> lamps;
  std::vector<Terrain::Block> shades;  ///< walls that no light gets over
  std::vector<Vector3> fires;
  Builder wicks, pools;  ///< where flames rise, and the light below them
  std::map<std::string, Builder> floors;
  Builder masonry, flood, falls;
  Vector3 pond;  // x, z and how wide it is
};

// Each family of places, by their names.
using Landscapes = std::map<std::string, Landscape>;
const Landscapes& Outdoors();
const Landscapes& Halls();
const Landscapes& Dungeons();
const Landscapes& Depths();
const Landscapes& Towers();
/// The one of this name, or null.
const Landscape* LandscapeOf(const std::string& name);

}  // namespace localworld
