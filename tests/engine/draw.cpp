#include "engine/Camera.h"
#include "engine/Canvas.h"
#include "engine/Font.h"
#include "engine/Graphics.h"
#include "engine/Mesh.h"
#include "engine/Painter.h"
#include "engine/Sprites.h"
#include "engine/Window.h"

namespace {

/// A canvas of 1920 x 1080 units on a screen of 1280 x 720 pixels; pictures land in build/pictures/.
class engine_draw : public testing::Test {
 protected:
  engine_draw() {
    Window::Open({.width = 1280, .height = 720, .offscreen = true});
    Fonts::pixelsPerUnit = batch.pixelsPerUnit = 1 / 1.5f;
    showing = Window::overlay.Listen([this] { batch.Draw(Matrix::Orthographic(0, 1920, 0, 1080, -1, 1)); });
  }
  ~engine_draw() { Fonts::pixelsPerUnit = 1; }
  Bitmap Show(const std::string& name) {
    batch.Clear();
    batch.Add(list, {});
    loop.Frame();
    Bitmap picture = Window::Read();
    std::filesystem::create_directories("build/pictures");
    picture.Save("build/pictures/" + name + ".png");
    return picture;
  }
  void Write(std::string_view text, Rect box, TextStyle style) {
    TextLayout layout;
    layout.Set(text, style);
    layout.Fit(box);
    layout.Draw(list);
  }

  TestLoop loop;
  DrawList list;
  DrawBatch batch;
  Subscription showing;
};

const Color bone = *Color::FromHtml("#f4efe0"), mist = *Color::FromHtml("#b4c8bf"), lamp = *Color::FromHtml("#ffd36b");

TEST_F(engine_draw, A_screen_of_frames_icons_and_texts_in_many_scripts) {
  list.Picture({0, 0, 1920, 1080}, *Sprites::Find("ground"));
  float x = 40;
  for (const char* frame : {"btn", "btn-go", "btn-no", "btn-off", "input"}) {
    Rect box{x, 920, 300, 132};
    list.Frame(box, *Sprites::Find(frame));
    Write(frame, box, {.size = 42, .color = bone, .bold = true, .align = TextAlign::Center, .row = TextRow::Middle});
    x += 330;
  }
  list.Frame({10, 360, 1260, 520}, *Sprites::Find("shadow"));
  list.Frame({40, 400, 1200, 480}, *Sprites::Find("window"));
  const char* lines[] = {"Remove <color=#ffd36b><b>Ysolde</b></color> from your friends?",
                         "Вы действительно хотите удалить этого друга из списка?",
                         "Möchtest du diese Freundin wirklich löschen?",
                         "คุณต้องการลบเพื่อนคนนี้ใช่หรือไม่ ผู้ที่ยิ้ม ก็น้ำ",
                         "このフレンドを削除しますか？ 直骨 「テキスト」",
                         "이 친구를 삭제하시겠습니까?",
                         "确定要删除这位好友吗？ 標題"};
  float y = 780;
  for (const char* line : lines) {
    Write(line, {100, y, 1100, 60}, {.size = 39, .color = bone});
    y -= 58;
  }
  Write("<i>1,284</i> <color=red>Lv 48</color> ★", {1280, 760, 600, 90},
        {.size = 66, .color = colors::white, .bold = true, .outline = 3.75f});
  list.Box({1280, 600, 200, 120}, {lamp, *Color::FromHtml("#f0a132")}, Corners::Board(36));
  list.Box({1500, 600, 200, 120}, bone, Corners::Rounded(30));
  list.Box({1720, 600, 120, 120}, mist, Corners::Rounded(Corners::full));
  x = 1280;
  for (float amount : {0.1f, 0.4f, 0.6f, 0.9f}) {
    list.Filled({x, 440, 130, 130}, *Sprites::Find("r3"), Fill::Clockwise, amount);
    list.Filled({x, 420, 130, 12}, Fill::FromLeft, amount, lamp);
    x += 150;
  }
  x = 40;
  for (const char* name : {"sword-steel", "potion-red", "chest-gold", "meat"}) {
    list.Frame({x, 200, 156, 156}, *Sprites::Find("r4"));
    list.Picture({x + 24, 224, 108, 108}, *Sprites::Find(name));
    x += 180;
  }
  for (const char* name : {"settings", "sword", "fire", "heal", "map"}) {
    list.Picture({x, 240, 66, 66}, *Sprites::Find(name), lamp);
    x += 90;
  }
  Write(
      "A longer text that breaks its lines where it has to, and keeps its <color=darkblue>dark words</color> legible.",
      {40, 20, 560, 170}, {.size = 33, .color = mist, .ground = *Color::FromHtml("#0c1614")});
  Write("長い文章は、禁則処理に従って、正しいところで改行されます。「そうですね。」", {640, 20, 560, 170},
        {.size = 33, .color = mist});
  Write("ข้อความยาวจะตัดบรรทัดระหว่างคำไม่ใช่กลางคำ", {1240, 20, 400, 170},
        {.size = 33, .color = mist, .align = TextAlign::Right});
  Show("screen");
  EXPECT_EQ(batch.drawCalls(), 1);

  list.Clear();
  list.Picture({0, 0, 1920, 1080}, Window::screen().Blurred(), Color{0.38f, 0.38f, 0.38f});
  Show("blurred");
}

int Difference(Color a, Color b) {
  return static_cast<int>(255 * std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)}));
}

TEST_F(engine_draw, ListsArePlacedTintedAndCutToTheirClip) {
  DrawList box;
  box.Box({-30, -30, 60, 60}, colors::red);
  Matrix place = Matrix::Place({300, 300, 0}, Quaternion::Euler(0, 0, 45), {10, 10, 1});
  Rect clip{300, 0, 900, 1080};
  batch.Add(box, place, {1, 1, 1, 0.5f}, &clip);
  loop.Frame();
  Bitmap picture = Window::Read();
  auto at = [&](float x, float y) { return picture.At(x / 1.5f, 719 - y / 1.5f); };
  EXPECT_LE(Difference(at(310, 300), {0.5f, 0, 0}), 1);
  EXPECT_LE(Difference(at(700, 300), {0.5f, 0, 0}), 1) << "a corner of the turned box";
  EXPECT_LE(Difference(at(600, 600), colors::black), 1);
  EXPECT_LE(Difference(at(290, 300), colors::black), 1) << "outside the clip";
}

TEST_F(engine_draw, CamerasShowMeshesWhereTheirPointsLieAndTheirPicturesCanBeWidgets) {
  auto* eye = SceneObject::Create("eye")->Add<Camera>();
  eye->object().localPosition({0, 2, -5});
  eye->object().localRotation(Quaternion::Euler(15, 10, 0));
  eye->target = std::make_shared<RenderTexture>(400, 300, 4);
  eye->background = colors::clear;
  auto add = [](std::shared_ptr<Mesh> mesh, Vector3 place, Material material) {
    auto* shown = SceneObject::Create("mesh")->Add<MeshRenderer>();
    shown->object().localPosition(place);
    shown->mesh = std::move(mesh);
    shown->material(std::move(material));
    return shown;
  };
  add(Mesh::Plane({8, 8}), {}, {.color = *Color::FromHtml("#4a7a4a")});
  add(Mesh::Ball(0.7f), {1, 0.7f, 0.5f}, {.color = *Color::FromHtml("#b0432c")});
  add(Mesh::Box({1, 2, 1}), {-1.2f, 1, 0}, {.texture = std::make_shared<Texture>(Sprites::Find("r7")->bitmap())});
  add(Mesh::Ball(0.2f), {0, 1, -1}, {.color = colors::blue, .lit = false});
  auto* hidden = add(Mesh::Ball(3), {}, {});
  hidden->object().layer = 5;
  eye->cullingMask = ~(1u << 5);

  list.Box({0, 0, 1920, 1080}, *Color::FromHtml("#203a35"));
  list.Picture({360, 90, 1200, 900}, eye->target);
  list.Box({0, 0, 100, 100}, lamp);
  Bitmap picture = Show("camera");
  EXPECT_EQ(batch.drawCalls(), 1);

  Vector3 ball = eye->WorldToScreen({0, 1, -1});
  EXPECT_LE(Difference(picture.At((360 + ball.x * 3) / 1.5f, 719 - (90 + ball.y * 3) / 1.5f), colors::blue), 1);
  EXPECT_LT(Distance(eye->ScreenToWorld(ball), {0, 1, -1}), 1e-4f);
  Ray ray = eye->ScreenRay({ball.x, ball.y});
  EXPECT_LT(Distance(ray.At(Distance(ray.origin, {0, 1, -1})), {0, 1, -1}), 1e-4f);
  EXPECT_LE(Difference(picture.At(250, 70), *Color::FromHtml("#203a35")), 1) << "a clear ground lets the rest through";
}

TEST_F(engine_draw, APictureTooLargeForTheSharedTextureIsShrunk) {
  Bitmap halves(5000, 10, colors::red);
  for (size_t i = 0; i < halves.pixels.size(); i += 4) {
    if (i / 4 % 5000 >= 2500) halves.pixels[i] = 0, halves.pixels[i + 2] = 255;
  }
  Sprite sprite(halves);
  EXPECT_EQ(sprite.size(), (Vector2{5000, 10}));
  list.Picture({0, 0, 1920, 1080}, sprite);
  Bitmap picture = Show("large");
  EXPECT_LE(Difference(picture.At(630, 300), colors::red), 1);
  EXPECT_LE(Difference(picture.At(650, 300), colors::blue), 1);
}

TEST_F(engine_draw, AFullTextureStartsAnewBetweenFrames) {
  uint32_t version = DrawBatch::textureVersion();
  std::vector<std::unique_ptr<Sprite>> sprites;
  for (int i = 0; i < 6; ++i) sprites.push_back(std::make_unique<Sprite>(Bitmap(1100, 1100, colors::red)));
  for (auto& sprite : sprites) list.Picture({0, 0, 1920, 1080}, *sprite);
  EXPECT_EQ(DrawBatch::textureVersion(), version);
  EXPECT_LE(Difference(Show("full").At(600, 300), colors::red), 1);
  EXPECT_GT(DrawBatch::textureVersion(), version);
  list.Clear();
  list.Picture({0, 0, 1920, 1080}, *sprites[0], colors::white * 0.5f);
  EXPECT_LE(Difference(Show("anew").At(600, 300), {0.25f, 0, 0}), 1);
}

TEST_F(engine_draw, WhatWasHiddenMeanwhileIsDrawnAnewToo) {
  auto* hidden = SceneObject::Create("hidden", &Canvas::Create("Canvas")->object())->Add<Image>();
  hidden->rect().Fill();
  hidden->sprite(std::make_shared<Sprite>(Bitmap(1100, 1100, colors::blue)));
  EXPECT_LE(Difference(Show("before").At(600, 300), colors::blue), 1);
  hidden->object().active(false);
  std::vector<std::unique_ptr<Sprite>> sprites;
  for (int i = 0; i < 6; ++i) sprites.push_back(std::make_unique<Sprite>(Bitmap(1100, 1100, colors::red)));
  for (int round = 0; round < 2; ++round) {
    list.Clear();
    for (auto& sprite : sprites) list.Picture({0, 0, 1920, 1080}, *sprite);
    Show("full");
  }
  list.Clear();
  hidden->object().active(true);
  EXPECT_LE(Difference(Show("after").At(600, 300), colors::blue), 1);
}

}  // namespace
