/*
 * Times layout, collecting and touch on a canvas with many widgets. `Screen` builds it in an
 * offscreen window and runs one frame, so the benchmarks start from a finished layout and measure
 * what their own change costs.
 */
#include <benchmark/benchmark.h>

#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "engine/Layout.h"
#include "engine/Window.h"

namespace {

/// A screen of rows, each with a frame, an icon, two texts and a button: 5,000 widgets that show something.
struct Screen {
  TestLoop loop;
  Canvas* canvas;
  std::vector<Label*> labels;
  Screen() {
    Window::Open({.width = 1280, .height = 720, .offscreen = true});
    canvas = Canvas::Create("Canvas");
    canvas->object().Add<GridLayout>()->cellSize({190, 10});
    // 1,000 rows with five visible widgets each, of which two are texts that end up in `labels`.
    for (int i = 0; i < 1000; ++i) {
      auto* row = SceneObject::Create("Row", &canvas->object());
      row->Add<HorizontalLayout>();
      row->Add<Image>()->look("row");
      SceneObject::Create("Icon", row)->Add<Image>()->look("sword");
      for (const char* text : {"Ysolde of the Fens", "Lv 55"}) {
        labels.push_back(SceneObject::Create("Text", row)->Add<Label>());
        labels.back()->fontSize(9);
        labels.back()->text(text);
      }
      SceneObject::Create("Button", row)->Add<Button>()->look("btn");
    }
    loop.Frame();
  }
  // Layout comes first, since the places it gives are what the canvas then collects.
  void LayOutAndCollect() {
    Canvas::LayOutAll();
    canvas->Refresh();
  }
};

void UnchangedWidgets(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) screen.LayOutAndCollect();
  state.counters["draw calls"] = screen.canvas->drawCalls();
}
BENCHMARK(UnchangedWidgets)->Unit(benchmark::kMicrosecond);

void AllWidgetsRebuilt(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) {
    // Nothing has really changed, but the layout is asked for again from the canvas downwards.
    screen.canvas->rect().Relayout();
    screen.LayOutAndCollect();
  }
}
BENCHMARK(AllWidgetsRebuilt)->Unit(benchmark::kMicrosecond);

void AllTextsChanged(benchmark::State& state) {
  Screen screen;
  int count = 0;
  for (auto _ : state) {
    ++count;
    // The two names alternate, so a round never sets the text that is already there. The levels
    // are overwritten, too.
    for (Label* label : screen.labels) label->text(count % 2 ? "Владислава" : "Ysolde of the Fens");
    screen.LayOutAndCollect();
  }
}
BENCHMARK(AllTextsChanged)->Unit(benchmark::kMicrosecond);

void TouchedWidget(benchmark::State& state) {
  Screen screen;
  for (auto _ : state) benchmark::DoNotOptimize(Canvas::At({100, 100}));
}
BENCHMARK(TouchedWidget)->Unit(benchmark::kMicrosecond);

}  // namespace
