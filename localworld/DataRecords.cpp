#include "localworld/DataRecords.h"

#include <yaml-cpp/eventhandler.h>
#include <yaml-cpp/exceptions.h>
#include <yaml-cpp/parser.h>

#include <fstream>

namespace localworld {
namespace {

/// Takes the records as the parser meets them: a list of maps, whose values are texts or lists of texts.
class Records : public YAML::EventHandler {
 public:
  std::vector<DataRecord> records;

  void OnDocumentStart(const YAML::Mark&) override {}
  void OnDocumentEnd() override {}
  void OnNull(const YAML::Mark& mark, YAML::anchor_t) override { Text(mark, "", true); }
  void OnAlias(const YAML::Mark& mark, YAML::anchor_t) override { Refuse(mark, "a text with * needs quotes"); }
  void OnScalar(const YAML::Mark& mark, const std::string& tag, YAML::anchor_t, const std::string& text) override {
    Text(mark, text, tag == "!");
  }
  void OnSequenceStart(const YAML::Mark& mark, const std::string&, YAML::anchor_t, YAML::EmitterStyle::value) override {
    if (++depth != 1 && !(depth == 3 && named)) Refuse(mark, "a list stands only behind a column's name");
  }
  void OnSequenceEnd() override {
    if (--depth == 2) named = false;
  }
  void OnMapStart(const YAML::Mark& mark, const std::string&, YAML::anchor_t, YAML::EmitterStyle::value) override {
    if (++depth != 2) Refuse(mark, "each record starts with \"- \" at the start of a line");
    records.emplace_back().line = mark.line + 1;
  }
  void OnMapEnd() override { --depth; }

 private:
  [[noreturn]] static void Refuse(const YAML::Mark& mark, const char* why) { throw YAML::ParserException(mark, why); }
  void Text(const YAML::Mark& mark, const std::string& text, bool quoted) {
    if (depth < 2) Refuse(mark, "a record is a list of \"column: value\"");
    auto& [cells, lines, line] = records.back();
    if (!named) {
      if (std::ranges::count(cells, text, &TableCell::name)) Refuse(mark, "the column stands twice in this record");
      cells.push_back({text});
      lines.push_back(mark.line + 1);
      named = true;
      return;
    }
    cells.back().values.push_back(text);
    cells.back().quoted = quoted;
    if (depth == 2) named = false;
  }
  int depth = 0;
  bool named = false;  ///< the column's name was read, its value not yet
};

std::string Quoted(const std::string& text) {
  std::string quoted = "\"";
  for (char c : text) {
    if (c == '"' || c == '\\') quoted += '\\';
    c == '\n' ? quoted += "\\n" : quoted += c;
  }
  return quoted + '"';
}

std::string CellText(const TableCell& cell) {
  std::string text;
  for (auto& value : cell.values) text += (text.empty() ? "" : ", ") + (cell.quoted ? Quoted(value) : value);
  return cell.name + ": " + (cell.values.size() == 1 ? text : '[' + text + ']');
}

}  // namespace

int DataRecord::LineOf(std::string_view cell) const {
  auto found = std::ranges::find(cells, cell, &TableCell::name);
  return found == cells.end() ? line : lines[found - cells.begin()];
}

std::vector<DataRecord> ReadRecords(const std::filesystem::path& file) {
  std::ifstream stream(file);
  if (!stream) throw std::runtime_error("there is no file " + file.string());
  Records found;
  try {
    YAML::Parser(stream).HandleNextDocument(found);
  } catch (const YAML::Exception& error) {
    throw DataError(file.filename().string(), error.mark.line + 1, error.msg);
  }
  return std::move(found.records);
}

std::string WriteRecord(const std::vector<TableCell>& cells, const Function<std::string(const TableCell&)>& remark) {
  constexpr size_t widest = 110;
  std::string line, lines, remarks;
  for (auto& cell : cells) {
    std::string text = CellText(cell), behind = remark(cell);
    line += (line.empty() ? "- {" : ", ") + text;
    lines += (lines.empty() ? "- " : "  ") + text + (behind.empty() ? "" : "  # " + behind) + '\n';
    if (!behind.empty()) remarks += (remarks.empty() ? "  # " : ", ") + behind;
  }
  line += '}' + remarks;
  return line.size() <= widest ? line + '\n' : lines;
}

}  // namespace localworld
