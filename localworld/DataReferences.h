#pragma once
#include "localworld/DataSet.h"

namespace localworld {

/// Which columns hold the numbers or names of other records.
class DataReferences {
 public:
  using Cells = std::vector<TableCell>;
  explicit DataReferences(const DataSet& data) : data(data) {}

  /// What the numbers in a record's cell mean: the names of other records.
  std::string Remark(const std::string& table, const Cells& record, const TableCell& cell) const;
  /// All that points nowhere, each on a line.
  std::string Dangling() const;

 private:
  /// The names of a table's records, by the values of one of their columns.
  using Names = std::unordered_map<std::string, std::string>;
  struct Pointer {
    std::string value;
    const char* target;
    const std::string* name;  ///< of the record there; null when there is none
  };
  std::vector<Pointer> Pointers(const std::string& table, const Cells& record, const TableCell& cell) const;
  const Names& NamesOf(const char* target) const;

  const DataSet& data;
  mutable std::map<std::string, Names> names;
};

/// Packs a folder's data, and tells on the console what points nowhere.
void PackData(const std::filesystem::path& folder, const std::filesystem::path& archive);

}  // namespace localworld
