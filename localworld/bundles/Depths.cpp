/*
 * Lays out three underground places: a spiral mine, a five-pointed star and a court in rows around
 * a throne. Each landscape is a function that fills a Map: solid things go into m.b, shining ones
 * into m.bright, and walls, floors and lights through the map's own methods. Stand moves the
 * origin for the shapes that follow, so helpers set m.b back to the map's origin, while those that
 * draw into m.bright set its stand first. Places are mostly given as an angle and a distance
 * around a middle, with ahead as the direction one looks on arrival. Depths ties each function to
 * a name, a ground and its colours.
 */
#include "localworld/bundles/Wonders.h"

namespace localworld {
namespace {

// --- The First Descent: a mine that winds around the shaft through which everybody came, with the last daylight in it

/// On sleepers, from one place to the next.
void Rails(Map& m, const std::vector<Vector2>& places) {
  // With fewer than two places nothing is drawn. The sum on the left keeps an empty list from
  // running below zero.
  for (size_t i = 0; i + 1 < places.size(); ++i) {
    Vector2 way = places[i + 1] - places[i], middle = (places[i] + places[i + 1]) * 0.5f;
    float length = way.length();
    // The angle is measured from z towards x, hence x first; the piece's own z then runs along the
    // way.
    m.b.Stand({middle.x, 0, middle.y}, std::atan2(way.x, way.y) / degrees).Paint("#5f4a36");
    // The first sleeper lies half a unit in. A stretch of 5 gets five of them, from -2 to 2.4.
    for (float z = -length / 2 + 0.5f; z < length / 2; z += 1.1f) m.b.Box({0, 0.02f, z}, {1.7f, 0.07f, 0.28f});
    m.b.Paint("#8a8c90");
    // A little longer than the stretch, so the rails still meet where the way bends.
    for (float side : {-0.55f, 0.55f}) m.b.Box({side, 0.09f, 0}, {0.08f, 0.1f, length + 0.12f});
  }
  m.b.Stand({});
}

void Cart(Builder& b) {
  b.Paint("#6a4c32").Box({0, 0.75f, 0}, {1.1f, 0.62f, 1.7f});
  b.Paint("#3f3c3a").Box({0, 0.42f, 0}, {1.18f, 0.1f, 1.8f}).Box({0, 1.06f, 0}, {1.2f, 0.07f, 1.8f});
  for (float x : {-0.55f, 0.55f}) {
    // Equal radii make a wheel out of a cone. Its middle is at 0.26 and its radius 0.24, so it
    // just clears the ground.
    for (float z : {-0.5f, 0.5f}) b.Cone({x - 0.05f, 0.26f, z}, {x + 0.05f, 0.26f, z}, 0.24f, 10, 0.24f);
  }
  // Remembers where the heap begins, so that Grown gets the ore and leaves the cart's boards
  // alone. The gold is added afterwards and stays smooth.
  size_t first = b.mesh->vertices.size();
  b.Paint("#8a8078").Ball({0, 1.05f, 0}, {0.5f, 0.3f, 0.78f}, 9);
  Grown(b, first, 0.12f, 0.6f);
  b.Paint("#ffc95a");
  for (int i = 0; i < 5; ++i) b.Ball({b.Chance(-0.3f, 0.3f), 1.3f, b.Chance(-0.5f, 0.5f)}, {0.07f, 0.06f, 0.07f}, 5);
}

/// Two posts and a beam that hold the roof, with a lantern.
void Timber(Map& m, Vector2 at, float turn, float wide) {
  m.b.Stand({at.x, 0, at.y}, turn).Paint("#84623f").Box({0, 3.5f, 0}, {wide + 0.9f, 0.36f, 0.38f});
  for (float side : {-1.f, 1.f}) {
    m.b.Cone({side * wide / 2, 0, 0}, {side * wide * 0.47f, 3.4f, 0}, 0.22f, 7, 0.18f);
    // A slanting brace from each post to the beam.
    m.b.Cone({side * wide * 0.48f, 2.3f, 0}, {side * (wide / 2 - 1.1f), 3.4f, 0}, 0.1f, 5, 0.1f);
    // Walls are given in the map's own places and don't follow Stand, so the post is worked out
    // again here. Only the posts block the way; one walks between them.
    Vector2 post = at + Around(turn + 90, side * wide / 2);
    m.Wall(post.x, post.y, 0.5f, 0.5f);
  }
  m.b.Paint("#3a3430")
      .Cone({0.7f, 3.4f, 0}, {0.7f, 2.75f, 0}, 0.02f, 4, 0.02f)
      .Cone({0.7f, 2.8f, 0}, {0.7f, 2.68f, 0}, 0.04f, 6, 0.15f);
  m.b.Stand({});
  // The shining mesh has its own stand, so the lantern's glow has to be put at the same place and
  // turn once more.
  m.bright.Stand({at.x, 0, at.y}, turn).Paint("#ffd98a").Ball({0.7f, 2.5f, 0}, {0.13f, 0.18f, 0.13f}, 8);
  m.Light({at.x, 2.5f, at.y}, {1.5f, 0.95f, 0.5f}, 10);
}

/// It goes up into the light and comes down again, under a wheel that turns with it.
void Lift(Map& m, Vector2 at, float turn) {
  constexpr float round = 24, high = 5.4f, deep = 2;
  m.b.Stand({at.x, 0, at.y}, turn).Paint("#7a5a3a");
  for (float x : {-2.f, 2.f}) {
    // The legs lean inwards: at the ground they are 3 from the middle, at the top 1.44.
    for (float z : {-1.f, 1.f}) m.b.Cone({x * 1.5f, 0, z * deep}, {x * 0.72f, high, z * 0.5f}, 0.26f, 7, 0.2f);
    for (float y : {1.8f, 3.7f}) {
      // The same lean as the legs, from 1.5 at the ground to 0.72 at the top. At a height of 1.8
      // it is 1.24, which puts the beam right on the leg.
      float out = 1.5f - 0.78f * y / high;
      m.b.Box({x * out, y, 0}, {0.2f, 0.22f, 2 * deep * (1 - 0.62f * y / high)});
    }
  }
  m.b.Box({0, high, 0}, {4, 0.4f, 1.4f}).Stand({});
  // One block for the whole foot of the tower, so nobody gets in between the legs or under the
  // cage.
  m.Bar({at.x, 1.5f, at.y}, {6.4f, 3, 4.4f}, turn);
  Builder wheel;
  wheel.Part("scenery").Paint("#4a4240");
  // Twelve straight pieces make the rim, and every second one brings a spoke.
  for (int i = 0; i < 12; ++i) {
    float a = static_cast<float>(i) * 30 * degrees, c = a + 30 * degrees;
    constexpr float wide = 1.25f;
    wheel.Cone({std::cos(a) * wide, std::sin(a) * wide, 0}, {std::cos(c) * wide, std::sin(c) * wide, 0}, 0.1f, 5, 0.1f);
    if (i % 2) wheel.Cone({}, {std::cos(a) * wide, std::sin(a) * wide, 0}, 0.05f, 4, 0.05f);
  }
  Builder cage;
  cage.Part("scenery").Paint("#9a7a52").Box({0, 0.15f, 0}, {2.3f, 0.16f, 2}).Box({0, 2.5f, 0}, {2.3f, 0.12f, 2});
  // The rope is part of the cage and moves with it, so it is long enough to reach past the top
  // even when the cage is down.
  cage.Paint("#5a4a3c").Cone({0, 2.5f, 0}, {0, 9, 0}, 0.035f, 4, 0.035f);
  for (float x : {-1.1f, 1.1f}) {
    for (float z : {-0.95f, 0.95f}) cage.Cone({x, 0.2f, z}, {x, 2.5f, z}, 0.05f, 5, 0.05f);
  }
  m.package.Add("liftwheel", wheel), m.package.Add("cage", cage);
  AnimationClip clip{"lift", round, AnimationClip::Wrap::Loop};
  // Up by 7, waiting until 12, down again by 19, then resting for the remainder of the round. It
  // ends as it began, so the loop has no jump. Track names must be those of the objects in the
  // text below.
  clip.tracks = {{"cage", {0, 7, 12, 19}, {}, {{}, {0, 2.4f}, {0, 2.4f}, {}}}};
  AnimationClip::Track turning{"liftwheel", {0, 7, 12, 19}};
  // Stays below half a turn: a quaternion can't tell 190 degrees from -170, and the shorter way
  // between them would turn the wheel backwards.
  for (float angle : {0.f, 170.f, 170.f, 0.f}) turning.turns.push_back(Quaternion::Euler(0, 0, angle));
  clip.tracks.push_back(turning);
  m.package.Add(clip);
  // The wheel's height is on an outer object and the clip turns the inner one, so neither disturbs
  // the other.
  m.more += fmt::format(
      "<object name=\"lift\" at=\"{} 0 {}\" turn=\"0 {} 0\"><Animation clip=\"lift\" clips=\"lift\"/>"
      "<object name=\"cage\"><MeshRenderer mesh=\"cage\" materials=\"scenery\"/></object>"
      "<object name=\"wheel\" at=\"0 {} 0\"><object name=\"liftwheel\"><MeshRenderer mesh=\"liftwheel\" "
      "materials=\"scenery\"/></object></object></object>",
      at.x, at.y, turn, high + 0.4f);
}

void Descent(Map& m) {
  constexpr float shaft = 20, pitch = 12.5f, end = 60;  // each round of the gallery lies further out
  const Map::Stone rock{"#8a745c", 2.6f, 1.1f};
  // A place on the spiral: after a full turn it is 12.5 further out, at 32.5. The second number
  // moves it across the gallery, so half a pitch is its middle.
  auto on = [](float turn, float more = 0) { return Around(ahead + 30 + turn, shaft + pitch * turn / 360 + more); };
  // The bare distance for the same turn, without a shift. It reaches the end at 60 after 1152
  // degrees, a little more than three rounds.
  auto away = [](float turn) { return shaft + pitch * turn / 360; };
  constexpr float piece = 5.2f;
  int count = 0;
  for (float turn = 0; away(turn) < end;) {
    // Turns a length into an angle, so pieces stay 5.2 long while the spiral widens: about 15
    // degrees at the shaft, 5.7 at a distance of 52.
    float next = turn + piece / away(turn) / degrees;
    // Four pieces stand and two are left out, which opens a way about 10 wide to the next round.
    if (count++ % 6 < 4) m.Masonry(on(turn), on(next), rock);  // the rest are ways through
    turn = next;
  }
  // Rails follow the gallery, and lead into the light.
  std::vector<Vector2> track{Around(ahead + 24, 5), on(14, -6), on(34, -3)};
  // Divided by the distance, this keeps the points some 7.3 apart on every round.
  for (float turn = 60; away(turn) < end - 14; turn += 420 / away(turn)) track.push_back(on(turn, pitch / 2));
  Rails(m, track);
  // Each cart is turned towards the next point of the track, so the last point can't have one.
  for (size_t i = 4; i + 1 < track.size(); i += 5) {
    Vector2 way = track[i + 1] - track[i];
    m.Put(Cart, track[i].x, track[i].y, std::atan2(way.x, way.y) / degrees, 1.5f);
  }
  // About 20 between one frame and the next, wherever on the spiral.
  for (float turn = 40; away(turn) < end - 8; turn += 1150 / away(turn)) {
    // The extra 90 degrees lay the beam across the gallery, and the 3 keep its posts off the rock
    // on both sides.
    Timber(m, on(turn, pitch / 2), ahead + 30 + turn + 90, pitch - 3);
  }
  // The last daylight, and what grows in it.
  m.Grass(7600, "#466a2c", {"#c8bc98", "#c89a3c"}, 12.5f);
  m.Light({0, 8, 0}, {1.2f, 1.5f, 1.35f}, 27);
  Vector2 lift = Around(ahead, 15);
  // The light stands nearer to the middle than the lift, on the side one sees on arrival.
  Lift(m, lift, ahead), m.Light({lift.x * 0.7f, 5, lift.y * 0.7f}, {1.1f, 1.1f, 0.9f}, 14);
  for (float side : {-5.f, 0.f, 4.f}) {
    Vector2 beam = Around(ahead, 9) + Around(ahead + 90, side);
    m.Gleam({beam.x, 6, beam.y}, {4, 17}, "#3a3a2a", ahead);
  }
  // These aren't places but pairs of an angle and a distance.
  for (auto [angle, wide] : {Vector2{52, 17}, {-50, 17.4f}, {140, 17}}) {
    Vector2 at = Around(ahead + angle, wide);
    m.Brazier(at.x, at.y);
  }
  for (int i = 0; i < 16; ++i) {
    Vector2 at = Around(ahead + m.b.Chance(-110, 110), m.b.Chance(15, 18));
    m.Put(i % 3 ? Thing(Barrel) : Thing(Crates), at.x, at.y, m.b.Chance(0, 360), 0.9f);
  }
  m.Scatter([](Builder& b) { Rock(b, b.Chance(0.3f, 1.3f), "#7a6a5a"); }, 70, 19, 1);
  m.Scatter(Things().at("bones"), 10, 24);
}

// --- The Starless Deep: five rays around a star that fell

void Crystal(Builder& b, float high, float wide, Vector3 lean) {
  // Six-sided, rooted a little below the ground so no gap shows when it leans. It is thickest at
  // two thirds of its height and runs out into a point.
  b.Tube({{{0, -0.2f, 0}, {wide * 0.7f, wide * 0.7f}},
          {lean * 0.6f + Vector3{0, high * 0.66f, 0}, {wide, wide}},
          {lean + Vector3{0, high, 0}, {0.02f, 0.02f}}},
         {0, 0, 1}, 6);
}

/// Shards that have sprung from the star; they still shine.
void Shards(Map& m, float x, float z, const char* color, float size) {
  // Taken without a check, so the colour must be a valid one.
  Color tone = *Color::FromHtml(color);
  for (int i = 0; i < 5; ++i) {
    float high = size * m.b.Chance(0.5f, 1.5f);
    Vector3 lean{m.b.Chance(-0.4f, 0.4f) * high, 0, m.b.Chance(-0.4f, 0.4f) * high};
    // Dimming a colour touches its alpha as well, so that is set back to 1.
    m.bright.Stand({x + size * m.b.Chance(-0.7f, 0.7f), 0, z + size * m.b.Chance(-0.7f, 0.7f)})
        .Paint((tone * m.b.Chance(0.55f, 1)).WithAlpha(1));
    Crystal(m.bright, high, high * 0.14f, lean);
  }
  // One light for all five, reaching further for bigger ones: 7.8 at a size of 0.7, 11 at 1.5.
  m.Light({x, 1.2f * size, z}, tone * 1.2f, 5 + 4 * size);
}

void Starless(Map& m) {
  constexpr float ray = 72, tip = 66, notch = 25;
  const Map::Stone wall{"#565a78", 2.8f, 1}, room{"#4c506c", 3, 1};
  for (int i = 0; i < 5; ++i) {
    float way = ahead + ray * static_cast<float>(i);
    for (float side : {-1.f, 1.f}) {
      // The outline is a star: tips at 66 in the direction of each ray, and notches at 25 halfway
      // between two of them.
      Vector2 far = Around(way, tip), near = Around(way + side * ray / 2, notch), along = far - near;
      // Each side is about 48 long and has two openings: one at the notch, and one of nearly 7
      // between 0.44 and 0.58.
      m.Masonry(near + along * 0.13f, near + along * 0.44f, wall), m.Masonry(near + along * 0.58f, far, wall);
      Vector2 light = near + along * 0.51f;  // at each way through
      Shards(m, light.x, light.y + side * 2.6f, "#8fb4ff", 0.7f);
    }
    // Runs from 9 to 53 out, so it starts below the round floor in the middle and leaves no gap.
    m.Lay("tiles", "#3f4468", Around(way, 31), {5, 44}, way),
        m.Lay("tiles", "#8088b8", Around(way, 31), {0.7f, 44}, way);
    // The strong rooms lie behind the notches, outside the star, where only the openings lead.
    Vector2 shard = Around(way, 56), between = Around(way + ray / 2, 55);
    Shards(m, shard.x, shard.y, "#c8a8ff", 1.5f);
    m.StrongRoom(between.x, between.y, way + ray / 2, room);
    Vector2 lit = Around(way + ray / 2 + 5, 48);
    m.Torch(lit.x, lit.y, 2.2f);
    Vector2 fire = Around(way + ray / 2, notch - 5);
    m.Brazier(fire.x, fire.y);
  }
  m.LayRing("tiles", "#3f4468", {}, 0, 11), m.LayRing("tiles", "#8088b8", {}, 9.6f, 10.2f),
      m.LayRing("slabs", "#565c80", {}, 0, 7);
  // What fell: one sees from afar where the middle is.
  Vector2 star = Around(ahead, 16);
  m.bright.Stand({star.x, 0, star.y});
  for (int i = 0; i < 9; ++i) {
    // The first one stands upright and is the tallest; the other eight lean outwards around it, 45
    // degrees apart.
    float high = i ? m.b.Chance(2.4f, 4.6f) : 7;
    Vector2 lean = i ? Around(static_cast<float>(i) * 45, high * 0.55f) : Vector2{};
    m.bright.Paint(i % 3 == 1 ? "#b8c8ff" : i % 3 ? "#9aa8ff" : "#e8f0ff");
    Crystal(m.bright, high, i ? 0.42f : 0.9f, {lean.x, 0, lean.y});
  }
  m.Wall(star.x, star.y, 4.6f, 4.6f);
  m.Gleam({star.x, 4, star.y}, {9, 12}, "#4a5ab0", ahead);
  m.Light({star.x * 0.75f, 4, star.y * 0.75f}, {1.2f, 1.4f, 2.3f}, 26);
  Halo(m, {star.x, 4.4f, star.y}, 9, "#3a4aa0"), FallingStars(m);
  const char* tones[] = {"#8fb4ff", "#c8a8ff", "#7fe0e8"};
  for (int i = 0; i < 22; ++i) {
    Vector2 at = Around(m.b.Chance(0, 360), m.b.Chance(28, 76));
    // Shards that would land in a strong room are left out, so there may be fewer than 22. The
    // rooms have to be placed before this.
    if (!m.IsAtRoom(at.x, at.y)) Shards(m, at.x, at.y, tones[i % 3], m.b.Chance(0.35f, 0.9f));
  }
  m.Scatter([](Builder& b) { Rock(b, b.Chance(0.4f, 2), "#4a4e68"); }, 80, 20, 1.3f);
  m.Scatter([](Builder& b) { Column(b, b.Chance(1.2f, 5), "#5c6080"); }, 34, 30, 1.1f);
  m.Scatter(Things().at("bones"), 20, 14);
}

// --- The Sunken Court: rows around a throne, and guests of stone who wait for the music

/// She sits before a fan of pearls, higher than three people.
void Queen(Map& m, Vector2 at, float turn) {
  // She looks along her own -z, so the fan is behind her at +z and turn points away from those she
  // faces.
  Builder& b = m.b;
  b.Stand({at.x, 0, at.y}, turn);
  for (int step = 0; step < 3; ++step) {
    // Each step is 0.8 narrower and 0.3 higher than the one below. The last ends at 0.9, where her
    // gown begins.
    float wide = 5.6f - 0.8f * static_cast<float>(step), high = 0.3f * static_cast<float>(step);
    b.Paint(step % 2 ? "#8478a4" : "#6c6290");
    b.Tube({{{0, high, 0}, {wide, wide}}, {{0, high + 0.3f, 0}, {wide, wide}}}, {0, 0, 1}, 22);
  }
  b.Paint("#5a5080").Box({0, 2, 0.7f}, {3.4f, 2.2f, 2.2f});
  for (float side : {-1.f, 1.f}) b.Box({side * 1.65f, 2.6f, -0.3f}, {0.5f, 1.3f, 2.6f});
  m.bright.Stand({at.x, 0, at.y}, turn);
  constexpr int ribs = 11;
  for (int i = 0; i < ribs; ++i) {
    // Eleven ribs from -78 to 78 degrees, 15.6 apart. The middle one is 6 long and the outermost
    // about 4.9, which rounds off the fan.
    float lean = -78 + 156.f * static_cast<float>(i) / (ribs - 1), high = 6 - std::abs(lean) * 0.014f;
    Vector3 tip{std::sin(lean * degrees) * high, 2.4f + std::cos(lean * degrees) * high, 2.1f};
    b.Paint(i % 2 ? "#9a8cc4" : "#7a6ca8")
        .Tube(
            {{{0, 2, 1.7f}, {0.3f, 0.2f}}, {tip * 0.6f + Vector3{0, 0.9f, 0.8f}, {0.62f, 0.2f}}, {tip, {0.5f, 0.16f}}},
            {0, 0, 1}, 8);
    m.bright.Paint("#ffe6c8").Ball(tip + Vector3{0, 0.1f, -0.1f}, {0.2f, 0.2f, 0.2f}, 9);
  }
  size_t first = b.mesh->vertices.size();
  b.Paint("#c4b8d8").Tube({{{0, 0.9f, -2}, {1.6f, 0.5f}},
                           {{0, 2.6f, -1.6f}, {1.1f, 0.5f}},
                           {{0, 3.2f, -0.9f}, {1, 0.62f}},
                           {{0, 3.5f, 0}, {0.78f, 0.6f}},
                           {{0, 4.4f, 0.2f}, {0.5f, 0.4f}},
                           {{0, 5.2f, 0.15f}, {0.8f, 0.42f}},
                           {{0, 5.6f, 0.1f}, {0.24f, 0.24f}}},
                          {0, 0, 1}, 14);
  b.Ball({0, 6.1f, 0}, {0.42f, 0.54f, 0.46f}, 12);
  for (float side : {-1.f, 1.f}) {
    b.Cone({side * 0.74f, 5.1f, 0.1f}, {side * 1.3f, 4, 0.3f}, 0.24f, 8, 0.2f);
    b.Cone({side * 1.3f, 4, 0.3f}, {side * 1.6f, 3.4f, -1.3f}, 0.2f, 8, 0.13f);
  }
  // Comes before the face and the crown, which are not of stone and keep their own look.
  Grown(b, first, 0.02f, 0.6f);
  b.Paint("#2a2244").Ball({0, 6.05f, -0.26f}, {0.3f, 0.38f, 0.26f}, 10).Stand({});  // nobody knows the face
  for (float side : {-0.11f, 0.11f}) m.bright.Paint("#d8c8ff").Ball({side, 6.1f, -0.5f}, {0.05f, 0.035f, 0.04f}, 6);
  for (int i = 0; i < 9; ++i) {
    Vector2 out = Around(static_cast<float>(i) * 40, 1);
    float high = i % 2 ? 0.5f : 0.85f;
    m.bright.Paint("#ffcf6b").Cone({out.x * 0.4f, 6.45f, out.y * 0.4f}, {out.x * 0.56f, 6.45f + high, out.y * 0.56f},
                                   0.09f, 5);
  }
  m.Bar({at.x, 2, at.y}, {7, 4, 6}, turn);
  // In front of her, so the light falls on the side that is seen.
  Vector2 before = at + Around(turn + 180, 5);
  m.Light({before.x, 4.5f, before.y}, {1.7f, 1.2f, 2.1f}, 22);
}

/// Somebody of stone, dressed for a ball.
void Guest(Builder& b) {
  const char* stones[] = {"#c8c0d8", "#aca8c4", "#d8ccd4", "#a0a0c0"};
  // Six in ten wear a wide gown. Height is scaled but width isn't, so tall guests are slimmer.
  float tall = b.Chance(0.95f, 1.15f), gown = b.Chance(0, 1) < 0.6f ? 0.46f : 0.24f;
  size_t first = b.mesh->vertices.size();
  // Cutting off the fraction gives 0 to 3; a limit of 4 could reach past the last stone.
  b.Paint(stones[static_cast<size_t>(b.Chance(0, 3.99f))]);
  b.Tube({{{0, 0, 0}, {gown, gown}},
          {{0, 0.75f * tall, 0}, {0.21f, 0.17f}},
          {{0, 1.05f * tall, 0}, {0.15f, 0.12f}},
          {{0, 1.36f * tall, 0}, {0.23f, 0.14f}},
          {{0, 1.5f * tall, 0}, {0.07f, 0.07f}}},
         {0, 0, 1}, 9);
  b.Ball({0, 1.66f * tall, 0}, {0.12f, 0.15f, 0.13f}, 8);
  for (float side : {-1.f, 1.f}) {
    b.Cone({side * 0.21f, 1.32f * tall, 0}, {side * 0.27f, 1.02f * tall, -0.12f}, 0.06f, 6, 0.05f);
    // The forearms meet in front at -z, where a partner's would be.
    b.Cone({side * 0.27f, 1.02f * tall, -0.12f}, {side * 0.05f, 1.08f * tall, -0.3f}, 0.05f, 6, 0.04f);
  }
  Grown(b, first, 0.01f, 0.6f);
}

/// An open shell with what has rolled out of it.
void Pearls(Map& m, Vector2 at) {
  float size = m.b.Chance(0.5f, 1);
  m.b.Stand({at.x, 0, at.y}, m.b.Chance(0, 360)).Paint("#c8a4b4");
  m.b.Ball({0, 0.1f, 0}, {size, 0.16f, size * 0.8f}, 10)
      .Ball({0, size * 0.6f, size * 0.75f}, {size, size * 0.7f, 0.14f}, 10);
  m.b.Stand({});
  for (int i = 0; i < 4; ++i) {
    float round = size * m.b.Chance(0.14f, 0.34f);
    // The first pearl stays in the shell and the others have rolled up to one and a half sizes
    // away.
    Vector2 out = Around(m.b.Chance(0, 360), i ? size * m.b.Chance(0.3f, 1.5f) : 0);
    m.bright.Stand({at.x + out.x, 0, at.y + out.y})
        .Paint(i % 2 ? "#ffd8d0" : "#f4e8ff")
        .Ball({0, round + 0.1f, 0}, {round, round, round}, 9);
  }
  m.Light({at.x, 0.9f, at.y}, {1.3f, 0.85f, 1.1f}, 6);
}

void Court(Map& m) {
  constexpr float throne = 30, reach = 78;
  const Map::Stone low{"#8a80a8", 0.8f, 0.5f}, high{"#6e6690", 2.7f, 0.9f};
  const Vector2 queen = Around(ahead, throne);
  // Seen from the throne: so far to the side, in degrees, and so far away.
  auto in = [&](float aside, float away) { return queen + Around(ahead + 180 + aside, away); };
  for (float away : {15.f, 53.f, 70.f}) {  // nothing stands close behind who arrives
    // Half an aisle's width as an angle, so aisles stay 6.4 wide in every row: 12.2 degrees at 15,
    // 3.5 at 53. The near row has fewer aisles.
    float gap = 3.2f / away / degrees, aisle = away < 30 ? 52 : 26;
    for (float from = -reach; from < reach;) {
      // The next aisle after from. At -78 with aisles every 26 this gives -52, so the first
      // stretch ends at about -55.5 and the next starts at -48.5. The extra 0.001 makes sure that
      // a start right on an aisle moves on despite rounding.
      float next = std::floor(from / aisle + 1.001f) * aisle;  // aisles lead to her
      float to = std::min(next - gap, reach);
      // Close to the end a stretch can shrink to nothing and is left out.
      if (to > from) m.Round(queen, away, ahead + 180 + from, ahead + 180 + to, away < 30 ? low : high);
      from = next + gap;
    }
  }
  m.LayRing("tiles", "#5a5670", queen, 16, 52), m.LayRing("tiles", "#8c784c", queen, 50.4f, 51),
      m.LayRing("tiles", "#8c784c", queen, 19, 19.6f), m.LayRing("tiles", "#8a80a8", queen, 28, 33);
  m.LayRing("slabs", "#6c6684", {}, 0, 9), m.LayRing("tiles", "#8c784c", {}, 8.6f, 9.2f),
      m.LayRing("tiles", "#8a80a8", {}, 3.4f, 4.6f);
  // A narrow carpet on a wider one makes the border. Both are centred on the place of arrival and
  // end 4 before the middle of the throne.
  m.Lay("tiles", "#5a2f4c", in(0, 30), {4, 52}, ahead), m.Lay("tiles", "#9a4a5c", in(0, 30), {3.2f, 52}, ahead);
  Queen(m, queen, ahead);
  // Her guests have looked to her for a hundred years, and some still dance.
  auto invite = [&](Vector2 at, float turn) { m.Put(Guest, at.x, at.y, turn, 0.6f); };
  for (float aside = 13; aside < 76; aside += 7.5f) {
    // Keeps the aisle at 52 degrees free: the guests at 43, 50.5 and 58 are left out.
    if (std::abs(aside - 52) < 10) continue;
    for (float side : {-1.f, 1.f}) {
      float way = side * (aside + m.b.Chance(-1, 1));
      invite(in(way, 17.4f + m.b.Chance(-0.3f, 0.3f)), ahead + way);
    }
  }
  for (auto [aside, away] :
       {Vector2{34, 23}, {-30, 24}, {42, 34}, {-44, 33}, {62, 28}, {-62, 30}, {30, 44}, {-28, 43}}) {
    float turn = m.b.Chance(0, 360);
    // A dancing pair: half a turn apart and 0.68 from each other, face to face.
    for (float side : {0.f, 180.f}) invite(in(aside, away) + Around(turn + side, 0.34f), turn + side);
  }
  // Six lanterns hang over the court.
  for (float aside : {-66.f, -40.f, -15.f, 15.f, 40.f, 66.f}) {
    Vector2 at = in(aside, 22);
    m.b.Stand({at.x, 4.4f, at.y}).Paint("#4a3f38").Cone({0, 0, 0}, {0, 0.16f, 0}, 0.62f, 8, 0.5f);
    // Set back before the bars are drawn, because those are given in the map's own places and
    // would otherwise be moved twice.
    m.b.Cone({0, 1.2f, 0}, {0, 1.7f, 0}, 0.62f, 8, 0.06f).Cone({0, 1.6f, 0}, {0, 9, 0}, 0.04f, 4, 0.04f).Stand({});
    for (int i = 0; i < 6; ++i) {
      Vector2 bar = Around(static_cast<float>(i) * 60, 0.52f);
      m.b.Cone({at.x + bar.x, 4.5f, at.y + bar.y}, {at.x + bar.x, 5.6f, at.y + bar.y}, 0.045f, 4, 0.045f);
    }
    m.bright.Stand({at.x, 4.4f, at.y}).Paint("#ffd08a").Ball({0, 0.6f, 0}, {0.3f, 0.42f, 0.3f}, 10);
    m.Light({at.x, 4, at.y}, {1.5f, 1.1f, 0.7f}, 12);
  }
  // Where the tide has come in: behind the throne, and between the rows.
  m.Flood("#5f58b0c0", [&](Vector2 at) {
    Vector2 seen = at - queen;
    // How far a place lies beyond the throne, seen from the arrival; it is negative on the near
    // side.
    float away = seen.length(), behind = seen.x * Around(ahead, 1).x + seen.y * Around(ahead, 1).y;
    float waves = std::sin(at.x * 0.21f + std::sin(at.y * 0.16f) * 2) + std::cos(at.y * 0.23f - at.x * 0.12f);
    // The higher of two waters. One rises above 0 from about 5.3 behind the throne and levels off
    // at 0.9; the other begins beyond the row at 52 and is broken up by the waves.
    return std::max(std::min(behind * 0.3f - 1.6f, 0.9f), std::min((away - 52) * 0.3f, 0.45f + waves * 0.3f));
  });
  for (float side : {-1.f, 1.f}) {
    Vector2 wall = in(180 - side * 46, 14);
    m.Masonry(wall + Around(ahead + 90, -3.f), wall + Around(ahead + 90, 3.f), {"#6e6690", 5, 1.2f});
    // A little before the wall, so the water falls down its face and not inside it.
    Vector2 face = wall + Around(ahead + 180, 0.75f);
    m.Fall(face + Around(ahead + 90, -2.2f), face + Around(ahead + 90, 2.2f), 5);
    Vector2 fire = in(side * 11, 12.6f);
    m.Brazier(fire.x, fire.y);
    for (float aside : {13.f, 39.f}) {
      // At 13 and 39 degrees the rooms lie between the aisles at 0, 26 and 52, and at 62 between
      // the two outer rows.
      Vector2 room = in(side * aside, 62), light = in(side * (aside + 5), 57);
      m.StrongRoom(room.x, room.y, ahead + 180 + side * aside, high), m.Torch(light.x, light.y, 2.2f);
    }
    Vector2 back = in(180 - side * 38, 31), lamp = in(180 - side * 38, 26);
    m.StrongRoom(back.x, back.y, ahead - side * 38, high), m.Torch(lamp.x, lamp.y, 2.2f);
    for (float aside : {26.f, 52.f}) {
      // A torch on both sides of each aisle, just before the row at 53 and wider apart than its
      // opening.
      Vector2 post = in(side * (aside - 4.6f), 51.6f), other = in(side * (aside + 4.6f), 51.6f);
      m.Torch(post.x, post.y, 2.2f), m.Torch(other.x, other.y, 2.2f);
    }
  }
  for (int i = 0; i < 26; ++i) {
    Vector2 at =
        i % 2 ? in(180 + m.b.Chance(-100, 100), m.b.Chance(14, 44)) : Around(m.b.Chance(0, 360), m.b.Chance(52, 76));
    if (!m.IsAtRoom(at.x, at.y)) Pearls(m, at);
  }
  m.Scatter([](Builder& b) { Column(b, b.Chance(1.2f, 5), "#6e6690"); }, 40, 44, 1.1f);
  m.Scatter([](Builder& b) { Rock(b, b.Chance(0.4f, 1.6f), "#5c5678"); }, 60, 40, 1.2f);
  m.Scatter(Things().at("bones"), 16, 14);
}

}  // namespace

// Made once and then shared. The last entry of each is the function that fills the map; the court
// goes by the name "throne".
const Landscapes& Depths() {
  static const Landscapes all{
      {"descent", {"earth", "#7e7058", "#6e624c", "#4a3e32", 80, true, "", "#1c1a16", "#66605a", "#7a7064", Descent}},
      {"throne", {"slabs", "#5f5a78", "#524e6c", "#2c2842", 80, true, "", "#1c1834", "#5e5a7c", "#786c90", Court}},
      {"starless", {"slabs", "#4a4e6c", "#3e4260", "#2a2c44", 80, true, "", "#0a0b18", "#464c70", "#4e5680", Starless}},
  };
  return all;
}

}  // namespace localworld
