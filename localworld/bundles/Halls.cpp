/*
 * Furnishes three halls: each has a function that draws on a Map, and Halls lists that function
 * last in the row with the hall's settings. They share the builder m.b, where Stand sets the frame
 * for the shapes that follow, so pieces drawn in a frame of their own end with an empty Stand
 * before map coordinates are used again. The crowd and the moving stage have separate builders,
 * whose meshes go into m.package and whose object text ends up in m.more.
 */
#include "localworld/bundles/Map.h"

namespace localworld {
namespace {

/// Somebody of stone in a long robe, three times as tall as people, who leans on a sword.
void Keeper(Builder& b, const char* stone, const char* metal) {
  b.Paint(stone).Box({0, 0.3f, 0}, {2.6f, 0.6f, 2.2f}).Box({0, 0.7f, 0}, {2.1f, 0.3f, 1.7f});
  // Marks where the figure begins, so that Grown below is told to start after the plinth. The
  // hood, face and sword are added after that call and keep their plain shapes.
  size_t first = b.mesh->vertices.size();
  b.Tube({{{0, 0.8f, 0}, {0.95f, 0.72f}},
          {{0, 2, 0}, {0.72f, 0.56f}},
          {{0, 3.4f, 0}, {0.7f, 0.5f}},
          {{0, 4.3f, 0}, {0.86f, 0.52f}},
          {{0, 4.8f, 0}, {0.5f, 0.4f}},
          {{0, 5, 0}, {0.2f, 0.2f}}},
         {0, 0, 1}, 12);
  b.Ball({0, 5.3f, -0.06f}, {0.4f, 0.5f, 0.44f}, 10);
  for (float side : {-1.f, 1.f}) {
    b.Cone({side * 0.8f, 4.4f, 0}, {side * 0.86f, 3.5f, -0.35f}, 0.26f, 8, 0.22f);
    // Both forearms end at 0.12 beside the middle, at height 3.3 and z -0.86, which is where the
    // grip of the sword begins.
    b.Cone({side * 0.86f, 3.5f, -0.35f}, {side * 0.12f, 3.3f, -0.86f}, 0.21f, 8, 0.15f);
  }
  Grown(b, first, 0.04f, 0.6f);
  constexpr int hem = 14;  // of the hood
  for (int i = 0; i < hem; ++i) {
    // A point on the hood's oval rim, 0.27 wide and 0.37 high from its middle; z leans the upper
    // part forward, towards -z. Index 14 is 360 degrees, the same place as 0, so the last piece
    // closes the ring.
    auto at = [](int i) {
      Vector2 way = Around(static_cast<float>(i) * 360 / hem, 1);
      return Vector3{way.x * 0.27f, 5.26f + way.y * 0.37f, -0.44f - 0.06f * way.y};
    };
    b.Cone(at(i), at(i + 1), 0.07f, 6, 0.07f);
  }
  b.Paint("#16181c").Ball({0, 5.26f, -0.4f}, {0.26f, 0.36f, 0.13f}, hem);  // nobody knows the face
  // The blade reaches from 0.75 to 3.15 and the guard from 3.12 to 3.28, so they overlap.
  b.Paint(metal).Box({0, 1.95f, -0.9f}, {0.3f, 2.4f, 0.08f}).Box({0, 3.2f, -0.9f}, {1.2f, 0.16f, 0.16f});
  b.Cone({0, 3.2f, -0.9f}, {0, 3.8f, -0.9f}, 0.07f, 7, 0.07f).Ball({0, 3.86f, -0.9f}, {0.13f, 0.13f, 0.13f}, 7);
}

// --- The Arena Hall: round, with a ring of sand for those who can't wait

void Hall(Map& m) {
  constexpr float wall = 24;
  // The sand lies 5 off the middle of the hall; its outermost ring reaches 5 + 9.4 = 14.4 and
  // stays well inside the wall at 24.
  const Vector2 ring = Around(ahead, 5);
  m.Round({}, wall, 0, 360, {"#b8a888", 3, 1.2f});
  // Each ring is smaller than the one before on the same middle, which leaves a border of the
  // earlier one: 1.2 wide here, then 0.6 and 1.2 around the sand.
  m.LayRing("tiles", "#7a342c", {}, 0, wall - 1), m.LayRing("slabs", "#c0b090", {}, 0, wall - 2.2f);
  m.LayRing("tiles", "#b8934a", ring, 0, 9.4f), m.LayRing("tiles", "#7a342c", ring, 0, 8.8f),
      m.LayRing("sand", "#c8b080", ring, 0, 7.6f);
  for (int i = 0; i < 12; ++i) {  // posts with a rope around the sand
    float angle = ahead + 15 + static_cast<float>(i) * 30;
    Vector2 post = ring + Around(angle, 8.2f), next = ring + Around(angle + 30, 8.2f);
    // The post is drawn in a frame at its foot. That frame is given up before the rope, whose ends
    // are map coordinates.
    m.b.Stand({post.x, 0, post.y}).Paint(i % 2 ? "#b0432c" : "#2f5f8a").Cone({}, {0, 1.1f, 0}, 0.11f, 7, 0.09f);
    m.b.Paint("#ffd36b").Ball({0, 1.16f, 0}, {0.13f, 0.13f, 0.13f}, 7).Stand({});
    // Leaves out the ropes after posts 1, 4, 7 and 10, which makes four openings a quarter turn
    // apart.
    if (i % 3 == 1) continue;  // here one steps in
    // The rope sags: it hangs from 0.95 at the posts to 0.79 halfway, as two straight pieces.
    Vector3 a{post.x, 0.95f, post.y}, c{next.x, 0.95f, next.y}, low = (a + c) * 0.5f - Vector3{0, 0.16f, 0};
    m.b.Paint("#e8dcc0").Cone(a, low, 0.035f, 5, 0.035f).Cone(low, c, 0.035f, 5, 0.035f);
  }
  // Two who never stopped, and between them the cup.
  for (float side : {-1.f, 1.f}) {
    Vector2 at = Around(ahead + side * 15, wall - 3.4f), fire = Around(ahead + side * 29, wall - 3);
    m.b.Stand({at.x, 0, at.y}, ahead + side * 15);
    Keeper(m.b, side < 0 ? "#a08878" : "#8c98a4", "#d8dce0");
    m.b.Stand({});
    m.Wall(at.x, at.y, 2.6f, 2.6f), m.Brazier(fire.x, fire.y);
  }
  Vector2 cup = Around(ahead, wall - 3);
  m.b.Stand({cup.x, 0, cup.y}, ahead).Paint("#8a7c64").Cone({}, {0, 1.5f, 0}, 0.9f, 8, 0.7f);
  m.b.Paint("#ffc94a")
      .Cone({0, 1.5f, 0}, {0, 1.7f, 0}, 0.46f, 12, 0.3f)
      .Cone({0, 1.7f, 0}, {0, 2.2f, 0}, 0.12f, 10, 0.12f)
      .Cone({0, 2.2f, 0}, {0, 3.2f, 0}, 0.26f, 14, 0.72f);
  for (float side : {-1.f, 1.f})
    m.b.Tube({{{side * 0.6f, 3, 0}, {0.07f, 0.07f}},
              {{side * 1.05f, 2.85f, 0}, {0.07f, 0.07f}},
              {{side * 0.4f, 2.4f, 0}, {0.07f, 0.07f}}},
             {0, 0, 1}, 6);
  m.b.Stand({});
  m.Wall(cup.x, cup.y, 1.8f, 1.8f), m.Light({cup.x * 0.9f, 3.4f, cup.y * 0.9f}, {1.5f, 1.1f, 0.5f}, 12);
  // Nine columns from 60 to 300 degrees off `ahead`; the free part holds the cup, the stone
  // figures at 15 degrees and their fires at 29.
  for (int i = 2; i < 11; ++i) {  // columns, with the colours of both sides between them
    float angle = ahead + static_cast<float>(i) * 30;
    Vector2 post = Around(angle, wall - 4), flag = Around(angle + 15, wall - 1.4f);
    m.Put([](Builder& b) { Column(b, 6, "#d8d0bc"); }, post.x, post.y, 0, 1.1f);
    // The last column has no successor to share a banner with, so there are eight banners and
    // torches.
    if (i == 10) continue;
    m.b.Stand({flag.x, 0, flag.y}, angle + 15).Paint(i % 2 ? "#b0432c" : "#2f5f8a");
    m.b.Flat({{-0.9f, 2, 0}, {-0.9f, 5.4f, 0}, {0.9f, 5.4f, 0}, {0.9f, 2, 0}, {0, 1.3f, 0}}, true);
    m.b.Paint("#ffd36b").Ball({0, 3.7f, 0}, {0.42f, 0.42f, 0.04f}, 8).Stand({});
    Vector2 torch = Around(angle + 15, wall - 3.4f);
    m.Torch(torch.x, torch.y, 2.2f);
  }
  m.Light({ring.x, 8, ring.y}, {1.1f, 1, 0.8f}, 17);  // from the round window in the roof
  m.Gleam({ring.x, 6, ring.y}, {12, 17}, "#2c261a", ahead);
}

// --- Deepgate: two keepers of stone before the gate, and the water that goes down with everybody

/// Many people on their seats, as an object. They sway a little.
std::string Crowd(Map& m, const std::vector<std::pair<Vector3, float>>& seats, Color light = colors::white) {
  const char *clothes[] = {"#b0432c", "#35506e", "#c89a3c", "#4f7a4a", "#7a4a7a", "#d8c8a8", "#3f8a88"},
             *skins[] = {"#f0c8a0", "#c88a5c", "#8a5a3a", "#e8b890"},
             *hairs[] = {"#3a2a1e", "#8a5a2c", "#1f1c1a", "#c8a060", "#9a9a94"};
  Builder people;
  people.Part("crowd");
  size_t who = 0;
  for (auto [seat, turn] : seats) {
    float tall = people.Chance(0.85f, 1.1f);
    // Steps of 5 visit all seven clothes before one returns, and who / 7 moves each round on by
    // one: the first round is 0, 5, 3, 1, 6, 4, 2 and the second begins with 1. Neighbours thus
    // differ and no column of one colour forms.
    people.Stand(seat, turn + people.Chance(-25, 25)).Paint(clothes[(who * 5 + who / 7) % std::size(clothes)]);
    people.Cone({0, 0, 0}, {0, 0.72f * tall, 0}, 0.27f, 6, 0.13f);
    if (who % 5 == 0) {  // somebody cheers
      for (float side : {-1.f, 1.f})
        people.Cone({side * 0.15f, 0.62f * tall, 0}, {side * 0.34f, 1.15f * tall, -0.05f}, 0.06f, 4, 0.05f);
    }
    people.Paint(skins[who % std::size(skins)]).Ball({0, 0.88f * tall, 0}, {0.15f, 0.17f, 0.15f}, 7);
    people.Paint(hairs[who / 2 % std::size(hairs)]).Ball({0, 0.95f * tall, 0.04f}, {0.17f, 0.14f, 0.16f}, 6);
    ++who;
  }
  // Replaces the uv that the shapes brought along, so the whole crowd shares one value.
  for (auto& corner : people.mesh->vertices) corner.uv = {0, 0.25f}, corner.color = corner.color * light;
  m.package.Add("crowd", people);
  m.more += "<material name=\"crowd\" bothSides=\"1\" keywords=\"GROUND BLADES\"/>";
  return "<object name=\"crowd\"><MeshRenderer mesh=\"crowd\" materials=\"crowd\"/></object>";
}

/// The hall becomes an arena for who looks for a fight there, and its gate calls while teams are sought.
void Stage(Map& m) {
  constexpr float seconds = 0.9f;
  const char* colors[] = {"#b0432c", "#2f5f8a"};
  Builder stands, cloths, sand, call;
  stands.Part("scenery"), cloths.Part("scenery"), sand.Part("scenery"), call.Part("bright");
  std::vector<std::pair<Vector3, float>> seats;
  for (int side : {0, 1}) {
    float x = side ? 6.4f : -6.4f, inner = side ? 0.05f : -0.05f, outer = side ? 2.9f : -2.9f;
    for (int tier = 0; tier < 4; ++tier) {
      // Tiers are 0.5, 1.1, 1.7 and 2.3 high, and each box is centred at half its height so that
      // it stands on the floor.
      float high = 0.5f + 0.6f * static_cast<float>(tier), z = 21.6f + 1.1f * static_cast<float>(tier);
      stands.Paint(tier ? "#8a6a48" : colors[side]).Box({x, high / 2, z}, {6, high, 1.1f});
      stands.Paint("#b8935c").Box({x, high, z - 0.5f}, {6, 0.1f, 0.12f});
      // Gives eight places, from -2.6 to 2.44, of which about 85 percent are taken.
      for (float seat = -2.6f; seat < 2.8f; seat += 0.72f) {
        if (stands.Chance(0, 1) < 0.85f) seats.push_back({{x + seat, high, z}, 0});
      }
    }
    cloths.Paint(colors[side]).Flat({{inner, 0.4f, 25}, {inner, 5.6f, 25}, {outer, 5.6f, 25}, {outer, 0.9f, 25}}, true);
    cloths.Paint("#ffd36b").Ball({outer * 0.5f, 3.4f, 24.96f}, {0.7f, 0.7f, 0.04f}, 14);
    // Smaller than the golden disc and 0.03 nearer to the viewer, so that gold remains as a rim.
    cloths.Paint(colors[side]).Ball({outer * 0.5f, 3.4f, 24.93f}, {0.5f, 0.5f, 0.04f}, 14);
  }
  cloths.Paint("#c8a050").Box({0, 5.7f, 25}, {6.4f, 0.22f, 0.22f});
  // The inner disc is narrower and 0.02 higher, which keeps the two surfaces from flickering into
  // each other.
  for (auto [color, wide, high] : {std::tuple("#7a6234", 5.7f, 0.05f), {"#7e7052", 5.3f, 0.07f}}) {
    sand.Paint(color).Tube({{{0, high - 0.1f, 16}, {wide, wide}}, {{0, high, 16}, {wide, wide}}}, {0, 0, 1}, 32);
  }
  for (int i = 0; i < 12; ++i) {
    Vector2 at = Around(static_cast<float>(i) * 30, 2.5f);
    call.Paint("#bff4f0").Ball({at.x, at.y, 0}, {0.16f, 0.16f, 0.16f}, 8);
  }
  constexpr Color torchlight{2.6f, 2, 1.5f, 1};
  // The calling ring is left out and keeps its own colour. The crowd has a builder of its own and
  // gets the same light as an argument.
  for (Builder* part : {&stands, &cloths, &sand}) {
    for (auto& corner : part->mesh->vertices) corner.color = corner.color * torchlight;
  }
  m.package.Add("stands", stands), m.package.Add("cloths", cloths), m.package.Add("sand", sand),
      m.package.Add("call", call);
  // One clip for each switch that the lobby sets, and one without them.
  auto clip = [&](const char* name, bool isArena) {
    AnimationClip clip{name, seconds, AnimationClip::Wrap::ClampForever};
    // The offset at which each part is out of sight: stands with their crowd sink by 4, more than
    // the highest raised arm at about 3.6, the cloths go up by 14 and the sand down by 0.3. With
    // isArena the second key is 0, so they glide into place within 0.9 seconds and stay there.
    for (auto [what, away] : {std::pair("stands", -4.f), {"cloths", 14.f}, {"sand", -0.3f}}) {
      clip.tracks.push_back({what, {0, seconds}, {}, {{0, away, 0}, {0, isArena ? 0 : away, 0}}});
    }
    // Size zero in both clips hides the ring, which shows only while isMatching plays.
    clip.tracks.push_back({"call", {0, seconds}, {}, {}, {{}, {}}});
    m.package.Add(clip);
  };
  clip("gate", false), clip("isArena", true);
  AnimationClip calling{"isMatching", 3, AnimationClip::Wrap::Loop};
  calling.tracks = {{"call", {0, 1, 2, 3}, {}, {}, {{1, 1, 1}, {1.15f, 1.15f, 1}, {0.9f, 0.9f, 1}, {1, 1, 1}}}};
  // Turns are keyed by thirds, because blending between quaternions for 0 and 360 degrees, the
  // same attitude, would not turn at all. There is one turn for each of the four times, and the
  // last key equals the first, so the loop has no jump.
  for (float angle : {0.f, 120.f, 240.f, 360.f}) calling.tracks[0].turns.push_back(Quaternion::Euler(0, 0, angle));
  m.package.Add(calling);
  auto part = [](const char* name, const char* material, const std::string& more = "") {
    return fmt::format("<object name=\"{0}\"><MeshRenderer mesh=\"{0}\" materials=\"{1}\"/>{2}</object>", name,
                       material, more);
  };
  // Crowd adds its material to m.more while this text is still being put together, so the material
  // comes before the stage. Being inside the object of the stands, the crowd moves with them.
  m.more += "<object name=\"stage\"><Animation clip=\"gate\" clips=\"gate isArena isMatching\"/><Animator/>" +
            part("stands", "scenery", Crowd(m, seats, torchlight)) + part("cloths", "scenery") +
            part("sand", "scenery") + "<object name=\"gate\" at=\"0 2.6 24.6\">" + part("call", "bright") +
            "</object></object>";
}

void Deepgate(Map& m) {
  const Map::Stone rim{"#5f7078", 0.55f, 0.5f};
  Stage(m);
  m.Bench(0, 18.8f, 180);  // a step behind who waits there for a match
  // The second strip is 1.4 narrower, so 0.7 of the darker tiles stays visible along each side.
  m.Lay("tiles", "#3f6a70", {0, -4}, {5.4f, 52}), m.Lay("tiles", "#7f8f8c", {0, -4}, {4, 52});
  m.LayRing("tiles", "#3f6a70", {0, 16}, 0, 6.4f), m.LayRing("slabs", "#4c5a5e", {0, 16}, 0, 5.6f);
  m.b.Paint("#66757a").Box({0, 0.08f, 26}, {10, 0.16f, 6}).Box({0, 0.2f, 26.4f}, {8, 0.3f, 4.4f});
  m.Put("gateway", 0, 26);
  m.Gleam({0, 2.2f, 26.2f}, {6, 7}, "#3fc0c0"), m.Gleam({0, 2.2f, 26.1f}, {4.4f, 5.6f}, "#4f9a98");
  m.Light({0, 2.4f, 23}, {0.4f, 1.5f, 1.5f}, 13);
  for (float side : {-1.f, 1.f}) {
    m.b.Stand({side * 6.4f, 0, 25}, side * 12);
    Keeper(m.b, "#66777c", "#8fd0cc");
    m.b.Stand({});
    m.Wall(side * 6.4f, 25, 2.6f, 2.6f);
    m.Torch(side * 4.4f, 24, 3), m.Torch(side * 4.3f, 18.6f, 1.5f);
    // Water runs beside the way and falls out of the walls.
    m.Basin({side * 7, -2}, {3, 26}, 0, rim);
    m.Masonry({side * 12, -28}, {side * 12, 20}, {"#4c5c64", 3, 1.2f});
    // The water comes down at 11.3, just in front of the masonry at 12.
    for (float z : {-9.f, 4.f}) m.Fall({side * 11.3f, z - 1.2f}, {side * 11.3f, z + 1.2f}, 3);
    for (int i = 0; i < 5; ++i) {
      float z = -20 + static_cast<float>(i) * 10;
      m.Torch(side * 4.4f, z, 2.2f), m.Put([](Builder& b) { Column(b, 8, "#5f6f78"); }, side * 10.4f, z, 0, 1.1f);
    }
  }
  // Gives 0.9 in a strip on either side, from 8.7 out to the masonry, and 0 elsewhere, so the way
  // in the middle stays dry.
  m.Flood("#2f7f88f0", [](Vector2 at) {
    float aside = std::abs(at.x);
    return aside > 8.7f && aside < 12 && at.y > -26 && at.y < 18 ? 0.9f : 0;
  });
  m.Scatter([](Builder& b) { Rock(b, b.Chance(0.5f, 1.6f), "#4f5f66"); }, 40, 15, 1.2f);
}

// --- The Sunken Court: a ring of sand in the water, with half the harbour around it

/// A shell as large as a house, where whoever judges sits.
void Shell(Builder& b) {
  constexpr int ribs = 11;
  for (int i = 0; i < ribs; ++i) {
    // Eleven ribs fan out from -80 to 80 degrees in steps of 16. They shorten from 5.2 in the
    // middle to 4.24 at the sides, which rounds the outline.
    float angle = -80 + 160.f * static_cast<float>(i) / (ribs - 1);
    float high = 5.2f - std::abs(angle) * 0.012f;
    Vector3 tip{std::sin(angle * degrees) * high, 0.6f + std::cos(angle * degrees) * high, 1.4f};
    // All ribs grow from one point and bulge at 0.55 of their length. Near the tips they are 1.56
    // wide but only about 1.4 apart, so they overlap and the shell has no slits.
    b.Paint(i % 2 ? "#f0c8b4" : "#e4a898")
        .Tube({{{0, 0.5f, 0}, {0.3f, 0.2f}},
               {tip * 0.55f + Vector3{0, 0.3f, 0.5f}, {0.62f, 0.34f}},
               {tip, {0.78f, 0.3f}},
               {tip * 1.04f, {0.3f, 0.1f}}},
              {0, 0, 1}, 9);
  }
  b.Paint("#c8a76b").Box({0, 0.5f, -1}, {2, 1, 1.4f}).Box({0, 1.6f, -0.5f}, {1.6f, 1.8f, 0.3f});
}

void Court(Map& m) {
  constexpr float ring = 17.5f;
  // Half a unit inside the edge of the sand.
  m.Bound(ring - 0.5f);
  m.LayRing("sand", "#b09c74", {}, 0, ring), m.LayRing("tiles", "#4f7a78", {}, 14.6f, 15.6f);
  m.LayRing("tiles", "#b8a070", {}, 3, 3.8f), m.LayRing("tiles", "#2f8a88", {}, 0, 3),
      m.LayRing("tiles", "#e0d0a0", {}, 0, 1.2f);
  m.Round({}, ring, 0, 360, {"#86948a", 0.8f, 0.7f});
  m.Flood("#2f8f96f0", [](Vector2 at) {
    float away = at.length();
    // Positive only between 17.5 and 24.5, and greatest at 21 with 3.5 * 0.8 = 2.8. The water goes
    // on below the first tier, which starts at 23.2, so no gap opens at its foot.
    return std::min(away - 17.5f, 24.5f - away) * 0.8f;
  });
  std::vector<std::pair<Vector3, float>> seats;
  constexpr int tiers = 5;
  for (int tier = 0; tier < tiers; ++tier) {
    float away = 23.2f + 1.7f * static_cast<float>(tier), high = 0.5f + 0.62f * static_cast<float>(tier);
    m.b.Stand({}).Paint(tier % 2 ? "#a8aea0" : "#98a296");
    // The tread: a flat ring 1.7 deep, as far as the next tier is away, so the steps meet.
    m.b.Sheet(1, 60, [=](float row, float column) {
      Vector2 at = Around(column * 360, away + 1.7f * row);
      return Builder::Point{{at.x, high, at.y}, {0, 1, 0}};
    });
    // The riser, with its normal towards the middle. It starts 0.62 lower, at the height of the
    // tier before: for tier 1 it goes from 0.5 to 1.12.
    m.b.Paint("#7f8a80").Sheet(1, 60, [=](float row, float column) {
      Vector2 at = Around(column * 360, away), in = Around(column * 360, -1);
      return Builder::Point{{at.x, high - 0.62f * (1 - row), at.y}, {in.x, 0, in.y}};
    });
    // The angle shrinks with the distance so that seats keep about 1.5 between them on every tier:
    // 3.8 degrees at 23.2, but 2.9 at 30.
    for (float angle = 0; angle < 360; angle += 55 / away * 1.6f) {
      // An aisle every 45 degrees, counted from `ahead`, 3.2 degrees to either side.
      // std::remainder gives the signed distance to the nearest one, so it works for angles on
      // both sides.
      bool isStair = std::abs(std::remainder(angle - ahead, 45)) < 3.2f;
      if (isStair || m.b.Chance(0, 1) > 0.85f) continue;
      Vector2 at = Around(angle, away + 0.9f);
      seats.push_back({{at.x, high, at.y}, angle});
    }
  }
  m.more += Crowd(m, seats);
  Vector2 shell = Around(ahead, 25.5f);
  m.b.Stand({shell.x, 0.4f, shell.y}, ahead);
  Shell(m.b);
  m.b.Stand({});
  for (float side : {-14.f, 14.f}) {
    Vector2 post = Around(ahead + side, 23);
    m.b.Stand({post.x, 0, post.y}, ahead + side).Paint("#a8b4a4").Box({0, 2.4f, 0.4f}, {2.6f, 4.8f, 1.2f}).Stand({});
    // The front of the stone block is at 23 - 0.2 = 22.8, so the water at 22.7 runs just before
    // it.
    m.Fall(Around(ahead + side - 2.2f, 22.7f), Around(ahead + side + 2.2f, 22.7f), 4.2f);
  }
  for (int i = 0; i < 8; ++i) {  // the colours of both sides
    float angle = ahead + 22.5f + 45 * static_cast<float>(i);
    // The remainder folds the angle into -180 to 180 around the side opposite `ahead`. Two of the
    // eight, 22.5 degrees to either side of it, are dropped; the next ones, at 67.5, stay.
    if (std::abs(std::remainder(angle - ahead - 180, 360)) < 60) continue;  // it would hang before the viewer
    Vector2 at = Around(angle, ring);
    bool isNorth = at.y > 0;
    m.b.Stand({at.x, 0, at.y}, angle + 180)
        .Paint("#6b4f35")
        .Cone({0, 0, 0}, {0, 4.2f, 0}, 0.08f, 6, 0.06f)
        .Box({0, 4, 0}, {1.5f, 0.07f, 0.07f});
    m.b.Paint(isNorth ? "#b0432c" : "#2f5f8a")
        .Flat({{-0.65f, 1.9f, 0}, {-0.65f, 3.95f, 0}, {0.65f, 3.95f, 0}, {0.65f, 1.9f, 0}, {0, 1.4f, 0}}, true);
    m.b.Paint("#ffd36b").Ball({0, 3, 0}, {0.26f, 0.26f, 0.03f}, 8).Stand({});
  }
}

}  // namespace

const Landscapes& Halls() {
  // Built once, at the first call; the functions named here are only stored, not run.
  static const Landscapes all{
      {"hall", {"slabs", "#b8ac94", "#a89a80", "#6a5f50", 30, true, "", "#2a221c", "#5f564e", "#8f7658", Hall}},
      {"deepgate", {"slabs", "#5f6f74", "#55646a", "#3a4a52", 45, true, "", "#22323f", "#4a5c70", "#76909f", Deepgate}},
      {"court",
       {"grass", "#7a9470", "#6f8a68", "#5f8a64", 34, false, "#4f98c0", "#b4d4d4", "#74848e", "#dcd0ac", Court}},
  };
  return all;
}

}  // namespace localworld
