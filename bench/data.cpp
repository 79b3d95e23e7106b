/*
 * Times reading and searching the master data. `File` makes up records for a table from the
 * table's own columns, `Create` takes the bytes, and `ReadAll` has the elements read at once.
 */
#include <benchmark/benchmark.h>

#include "core/StringTable.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"

namespace {

constexpr TableRow::Version newest{1, 0, 99};

/// Records whose first number counts up, and whose texts are about as long as those of the game.
Bytes File(const DataAbstract<>& table, int32_t count) {
  std::vector<TableCell> cells;
  // Packing without cells gives a blank record, and printing that one fills `cells` with an entry
  // for each column, name and quoting included. So the columns needn't be listed here.
  TableRow row = TableRow::Packing(newest, cells);
  table.Columns(row);
  TableRow printed = TableRow::Printing(newest, row.packed(), cells);
  table.Columns(printed);
  std::vector<Bytes> records;
  for (int32_t i = 1; i <= count; ++i) {
    bool numbered = false;
    for (TableCell& cell : cells) {
      if (cell.quoted) cell.values[0] = fmt::format("{}_{}", cell.name, i);
      // The first column without quotes gets the number, and the flag keeps the others as they
      // are. It counts from 1 up to 29,999 and then goes on from 0.
      if (!cell.quoted && !std::exchange(numbered, true)) cell.values[0] = std::to_string(count < 120 ? i : i % 30000);
    }
    try {
      TableRow packing = TableRow::Packing(newest, cells);
      table.Columns(packing);
      records.push_back(packing.packed());
    } catch (const std::invalid_argument&) {  // the number's column is narrow
      break;
    }
  }
  return DataAbstract<>::WriteFile(newest, records);
}

// C++ lets a derived class name a protected method through itself. The pointer then has the type
// of the base, so it works on any table.
struct ReadAll : DataAbstract<> {
  static void Of(DataAbstract<>& table) { (table.*&ReadAll::ReadAllElement)(); }
};

void ReadItems(benchmark::State& state) {
  Bytes file = File(gr().itemData, state.range(0));
  for (int32_t i = 1; i <= state.range(0); ++i) {
    // The texts come from this dictionary, not from the file, and are filled in before the timing.
    StringTable::XlsDataDictionary[{"Items", i, 1}] = "A sword of the best";
    StringTable::XlsDataDictionary[{"Items", i, 2}] = "Made by a smith who wanted to see the sea once more.";
  }
  for (auto _ : state) {
    ItemData items;
    items.Create(file);
    ReadAll::Of(items);
  }
}
BENCHMARK(ReadItems)->Arg(10'000)->Unit(benchmark::kMillisecond);

void FindItem(benchmark::State& state) {
  ItemData items;
  items.Create(File(items, 10'000));
  ReadAll::Of(items);
  int32_t no = 0;
  // Runs from 1 to 10,000 and round again: 10,000 % 10,000 + 1 is 1.
  for (auto _ : state) benchmark::DoNotOptimize(items.Find(no = no % 10'000 + 1));
}
BENCHMARK(FindItem);

/// About 50 times the local world's data.
void ReadAllTables(benchmark::State& state) {
  std::vector<std::pair<DataAbstract<>*, Bytes>> files;
  int64_t bytes = 0;
  for (auto& table : gr().all()) {
    // These are the global tables themselves, so their contents are replaced by the made-up
    // records.
    auto& filled = dynamic_cast<DataAbstract<>&>(*table);
    bytes += files.emplace_back(&filled, File(filled, state.range(0))).second.size();
  }
  for (auto _ : state) {
    for (auto& [table, file] : files) {
      table->Create(file);
      ReadAll::Of(*table);
    }
  }
  state.counters["MB"] = bytes / 1e6;
}
BENCHMARK(ReadAllTables)->Arg(1'000)->Unit(benchmark::kMillisecond);

}  // namespace
