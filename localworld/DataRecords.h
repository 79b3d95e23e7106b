#pragma once
#include "data/TableRow.h"

namespace localworld {

/// A mistake in a data file: `Items.yaml:2: no column maxStak`.
struct DataError : std::runtime_error {
  DataError(std::string_view file, int line, std::string_view what)
      : std::runtime_error(fmt::format("{}:{}: {}", file, line, what)) {}
};

/// A record as it stands in a data file.
struct DataRecord {
  std::vector<TableCell> cells;
  std::vector<int> lines;  ///< of each cell
  int line = 0;

  /// Of the cell, or else of the record.
  int LineOf(std::string_view cell) const;
};

/// The records of a file: a list of `- column: value` blocks or `- {column: value, …}` lines.
std::vector<DataRecord> ReadRecords(const std::filesystem::path& file);

/// The record on one line if it fits, else with a line for each cell. The remark on a cell stands behind it.
std::string WriteRecord(const std::vector<TableCell>& cells,
                        const Function<std::string(const TableCell&)>& remark = {});

}  // namespace localworld
