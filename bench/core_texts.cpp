/*
 * Times what happens to texts: looking up a wording, filling in its values, cleaning a chat line
 * and loading a file of translations. Input is prepared before the timed loops.
 */
#include <benchmark/benchmark.h>

#include "core/CommonUtilBase.h"
#include "core/wordings/widgets.h"
#include "data/DataAbstract.h"

namespace {

void WordingByKey(benchmark::State& state) {
  // The wording is set here, so the benchmark needs no loaded table.
  StringTable::StringTableSetValue("Common_Rank", "Rank {0:N0} of {1}");
  for (auto _ : state) benchmark::DoNotOptimize(Say(Text::Common_Rank));
}
BENCHMARK(WordingByKey);

void FormatWording(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(Format("Rank {0:N0} of {1}", 12345, "all"));
}
BENCHMARK(FormatWording);

void CleanChatLine(benchmark::State& state) {
  std::string line;
  // Five characters in seven bytes, one of them outside ASCII; the whole line has 700 bytes.
  for (int i = 0; i < 100; ++i) line += "abcあ ";
  for (auto _ : state) benchmark::DoNotOptimize(CommonUtilBase::ReplaceInvalidChars(line));
}
BENCHMARK(CleanChatLine)->Unit(benchmark::kMicrosecond);

/// Translations of the master data, from bytes to texts that can be looked up.
void LoadTranslations(benchmark::State& state) {
  std::vector<Bytes> records;
  for (int i = 0; i < state.range(0); ++i) {
    // Two short strings as the key, then five texts, in the order they are written to the file.
    BinaryStreamWriter record;
    record.WriteShortString("Items");
    record.WriteShortString(std::to_string(i));
    for (const char* text : {"A sword for beginners", "Light and [ff0000]sharp[-].", "", "", ""})
      record.WriteString(text);
    records.push_back(record.ToBytes());
  }
  Bytes file = DataAbstract<>::WriteFile({}, records);
  for (auto _ : state) {
    // Loading is a task spread over frames, so each round needs a loop and a host of its own and
    // runs until the task has ended.
    TestLoop loop;
    auto* host = SceneObject::Create("host")->Add<Component>();
    auto task = host->StartTask(StringTable::StringTableLoad(file));
    while (!task.ended()) loop.Frame();
  }
}
BENCHMARK(LoadTranslations)->Arg(50'000)->Unit(benchmark::kMillisecond);

}  // namespace
