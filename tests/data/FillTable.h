#pragma once
#include "core/StringTable.h"
#include "data/DataAbstract.h"

/// A column's value in a test: {"no", 5}, {"name", "hen"} or {"position", 1, 0, -2.5}.
struct FilledCell : TableCell {
  template <class... T>
  FilledCell(const char* name, const T&... values) : TableCell{name, {fmt::format("{}", values)...}} {}
};
using FilledRecord = std::vector<FilledCell>;

/// Fills a table through a real table file. Columns left out hold what a new record holds. Texts that have no column,
/// such as an item's name, go into the language's texts.
inline void FillTable(DataAbstract<>& table, const std::vector<FilledRecord>& records) {
  constexpr TableRow::Version newest{1, 0, 99};
  std::vector<Bytes> packed;
  for (auto& record : records) {
    std::vector<TableCell> cells(record.begin(), record.end());
    TableRow row = TableRow::Packing(newest, cells);
    table.Columns(row);
    for (auto& cell : cells) {
      if (cell.used >= cell.values.size()) continue;
      auto text = std::ranges::find(row.translations(), cell.name, &TableRow::Translated::name);
      if (text == row.translations().end()) throw std::invalid_argument("no column " + cell.name);
      StringTable::XlsDataDictionary[{table.fileName(), row.textId(), text->number}] = cell.values[0];
    }
    packed.push_back(row.packed());
  }
  table.Create(DataAbstract<>::WriteFile(newest, packed));
}
