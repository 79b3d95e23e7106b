#include "localworld/bundles/Map.h"

namespace localworld {
namespace {

void Hall(Map& m) {
  for (float side : {-1.f, 1.f}) {
    for (int i = 0; i < 6; ++i) {
      float z = -20 + static_cast<float>(i) * 8;
      m.Put([](Builder& b) { Column(b, 6, "#d8d0bc"); }, side * 12, z, 0, 1.1f);
      m.Put("banner", side * 14.5f, z + 4);
      m.Torch(side * 11, z + 4);
    }
  }
  m.b.Paint("#84302a")
      .Box({0, 0.015f, 0}, {5, 0.03f, 46})
      .Paint("#b8934a")
      .Box({-2.6f, 0.015f, 0}, {0.2f, 0.032f, 46})
      .Box({2.6f, 0.015f, 0}, {0.2f, 0.032f, 46});
}

void Deepgate(Map& m) {
  m.Bench(0, 18.8f, 180);  // a step behind who waits there for a match
  m.b.Paint("#66757a").Box({0, 0.08f, 26}, {10, 0.16f, 6}).Box({0, 0.2f, 26.4f}, {8, 0.3f, 4.4f});
  m.Put("gateway", 0, 26);
  m.Gleam({0, 2.2f, 26.2f}, {6, 7}, "#3fc0c0"), m.Gleam({0, 2.2f, 26.1f}, {4.4f, 5.6f}, "#4f9a98");
  for (float side : {-1.f, 1.f}) m.Torch(side * 4.4f, 24, 3), m.Torch(side * 4.3f, 18.6f, 1.5f);
  for (float side : {-1.f, 1.f}) {
    for (int i = 0; i < 5; ++i)
      m.Torch(side * 7, -20 + static_cast<float>(i) * 10, 2.2f),
          m.Put([](Builder& b) { Column(b, 8, "#5f6f78"); }, side * 14, -20 + static_cast<float>(i) * 10, 0, 1.1f);
  }
  m.Scatter([](Builder& b) { Rock(b, b.Chance(0.5f, 1.6f), "#4f5f66"); }, 26, 12, 1.2f);
}

void Court(Map& m) {
  auto ring = [&](const char* color, float inner, float outer) {
    m.b.Paint(color).Sheet(1, 48, [=](float row, float column) {
      float around = column * 360 * degrees, away = std::lerp(inner, outer, row);
      return Builder::Point{{std::sin(around) * away, 0.014f, std::cos(around) * away}, {0, 1, 0}};
    });
  };
  ring("#b0a888", 16.4f, 17), ring("#b0a070", 4.7f, 5.1f), ring("#4f8a88", 0, 3), ring("#b0a070", 3, 3.2f);
  for (int i = 0; i < 12; ++i) {
    float around = static_cast<float>(i) * 30 * degrees, x = std::sin(around) * 20, z = std::cos(around) * 20;
    m.Put(i % 3 ? Thing([](Builder& b) { Column(b, 5, "#a8bcb4"); })
                : Thing([](Builder& b) { Column(b, 2.4f, "#8fa8a0"); }),
          x, z, 0, 1.1f);
  }
}

}  // namespace

const Landscapes& Halls() {
  static const Landscapes all{
      {"hall", {"slabs", "#b8ac94", "#a89a80", "#6a5f50", 30, true, "", "#3a3028", "#80766c", "#d0a878", Hall}},
      {"deepgate", {"slabs", "#5f6f74", "#55646a", "#3a4a52", 45, true, "", "#2b3d4a", "#64788c", "#a0b8c8", Deepgate}},
      {"court",
       {"slabs", "#6f7f74", "#65756a", "#3f6658", 30, false, "#4f90a8", "#a8c8c4", "#6a7a84", "#d0ccb0", Court}},
  };
  return all;
}

}  // namespace localworld
