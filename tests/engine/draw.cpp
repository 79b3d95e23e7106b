#include "engine/Camera.h"
#include "engine/Font.h"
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
                         "Möchtest du diese Freundin wirklich löschen? Größe, Übermut",
                         "คุณต้องการลบเพื่อนคนนี้ใช่หรือไม่ ผู้ที่ยิ้ม ก็น้ำ",
                         "このフレンドを削除しますか？ 直骨 「テキスト」",
                         "이 친구를 삭제하시겠습니까?",
                         "确定要删除这位好友吗？ 標題"};
  float y = 780;
  for (const char* line : lines) {
    Write(line, {100, y, 1100, 60}, {.size = 39, .color = bone});
    y -= 58;
  }
  Write("<i>1,284</i> <color=red>Lv 48</color> Mossback 👍 ★", {1280, 760, 600, 90},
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
}

}  // namespace
