/*
 * Times the steps from widgets to the screen: filling a draw list per widget, joining the lists
 * into one batch, shaping texts and drawing letters at new sizes. `Screen` fills its lists on
 * construction, so `Join` can be measured by itself.
 */
#include <benchmark/benchmark.h>

#include "engine/Font.h"
#include "engine/Painter.h"
#include "engine/Sprites.h"

namespace {

constexpr int widgets = 5000;  // three of five have a frame, two a text of twelve letters

const Rect box{0, 0, 280, 60};

TextLayout Caption() {
  TextLayout caption;
  caption.Set("Caption 1234", {.size = 39});
  caption.Fit(box);
  return caption;
}

void Fill(DrawList& list, int i, const TextLayout& caption) {
  // Looked up once, so the search for the sprite isn't measured.
  static const Sprite& frame = *Sprites::Find("btn");
  list.Clear();
  i % 5 < 3 ? list.Frame(box, frame) : caption.Draw(list);
}

struct Screen {
  std::vector<DrawList> lists{widgets};
  TextLayout caption = Caption();
  DrawBatch batch;
  Screen() { Build(); }
  void Build() {
    for (int i = 0; i < widgets; ++i) Fill(lists[i], i, caption);
  }
  void Join() {
    batch.Clear();
    Matrix place;
    for (int i = 0; i < widgets; ++i) {
      // Elements 12 and 13 shift to the right and down, 50 widgets to a row: number 123 gets 23 *
      // 30 = 690 and 2 * 10 = 20.
      place.m[12] = i % 50 * 30, place.m[13] = i / 50 * 10;
      batch.Add(lists[i], place);
    }
  }
};

void ListsRebuilt(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) screen.Build();
}
BENCHMARK(ListsRebuilt)->Unit(benchmark::kMicrosecond);

void ListsJoined(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) screen.Join();
}
BENCHMARK(ListsJoined)->Unit(benchmark::kMicrosecond);

void TextShaped(benchmark::State& state) {
  const char* texts[] = {"Caption 1234", "Remove this friend from your list?", "このフレンドを削除しますか？",
                         "คุณต้องการลบเพื่อนคนนี้ใช่หรือไม่"};
  TextLayout text;
  for (auto _ : state) {
    text.Set(texts[state.range(0)], {.size = 39});
    // Emptied, so that no round begins with the text it is about to set.
    text.Set("", {});
  }
}
BENCHMARK(TextShaped)->DenseRange(0, 3)->Unit(benchmark::kMicrosecond);

void LettersDrawnForTheFirstTime(benchmark::State& state) {
  TextLayout text;
  text.Set("削除確定要好友標題直骨設定装備強化素材合成", {.size = 39});
  DrawList list;
  float size = 10;
  for (auto _ : state) {
    // Each round is a quarter of a pixel larger, so letters drawn before don't fit. The 200 fixed
    // rounds go from 10.25 to 60 pixels.
    Fonts::pixelsPerUnit = (size += 0.25f) / 39;
    text.Draw(list);
  }
  // Shared by everything that draws, so it is set back for the benchmarks that follow.
  Fonts::pixelsPerUnit = 1;
  // The text has 21 letters.
  state.SetItemsProcessed(state.iterations() * 21);
}
BENCHMARK(LettersDrawnForTheFirstTime)->Iterations(200)->Unit(benchmark::kMicrosecond);

}  // namespace
