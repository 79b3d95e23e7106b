/*
 * Times what the engine spends on tasks and components, apart from any work they do. `TestLoop`
 * supplies the frames.
 */
#include <benchmark/benchmark.h>

namespace {

struct Host : Component {};
struct Ticks : Component {
  int count = 0;
  void OnUpdate() override { ++count; }
};

void WaitingTasks(benchmark::State& state) {
  TestLoop loop;
  auto* host = SceneObject::Create("host")->Add<Host>();
  // Half of them wait for a time and half for a condition that is asked about. Neither comes true,
  // so the number of tasks stays the same.
  for (int i = 0; i < state.range(0); ++i) {
    if (i % 2) {
      host->StartTask([]() -> Task { co_await Seconds(1e9); });
    } else {
      host->StartTask([i]() -> Task { co_await Until([i] { return i < 0; }); });
    }
  }
  for (auto _ : state) loop.Frame();
}
BENCHMARK(WaitingTasks)->Arg(10'000)->Unit(benchmark::kMicrosecond);

Task Nothing(int value) {
  benchmark::DoNotOptimize(value);
  co_return;
}
void StartedAndEndedTask(benchmark::State& state) {
  TestLoop loop;
  auto* host = SceneObject::Create("host")->Add<Host>();
  for (auto _ : state) host->StartTask(Nothing(1));
}
BENCHMARK(StartedAndEndedTask);

void ComponentUpdates(benchmark::State& state) {
  TestLoop loop;
  for (int i = 0; i < state.range(0); ++i) SceneObject::Create("")->Add<Ticks>();
  // The first frame of new components stays out of the timing.
  loop.Frame();
  for (auto _ : state) loop.Frame();
}
BENCHMARK(ComponentUpdates)->Arg(100'000)->Unit(benchmark::kMicrosecond);

}  // namespace
