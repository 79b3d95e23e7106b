/*
 * Moves one table record between bytes, fields and text cells. The same column calls serve three
 * modes, told apart by `packing` and `cells`: plain reading, printing to cells and packing from
 * cells. Whole, Text, boolean and float32 do the actual reading and writing, and the richer column
 * types convert what these give. Reader and writer only move forward, so the calls must follow the
 * file's column order in each mode. Translated texts are merely noted on the way, for Translate to
 * replace afterwards.
 */
#include "data/TableRow.h"

#include "core/LoadedText.h"
#include "core/StringTable.h"
#include "data/DataAbstract.h"
#include "data/DataText.h"

namespace {

template <class T>
T Number(const std::string& text, const char* name) {
  // A value outside T's range fails as well: "300" for a uint8_t throws instead of wrapping.
  if (auto number = ParseNumber<T>(text)) return *number;
  throw std::invalid_argument(fmt::format("{}: \"{}\" is no number that fits", name, text));
}

}  // namespace

int64_t TableRow::Whole(Width width, int64_t now, const char* name) {
  // The argument only carries the type T; its value is not used.
  auto column = [&]<class T>(T) -> int64_t {
    if (!packing) return reader.Read<T>();
    const std::string* value = NextValue(name);
    T number = value ? Number<T>(*value, name) : static_cast<T>(now);
    writer.Write(number);
    return number;
  };
  int64_t value = width == Width::Int32    ? column(int32_t())
                  : width == Width::UInt8  ? column(uint8_t())
                  : width == Width::Int16  ? column(int16_t())
                  : width == Width::UInt16 ? column(uint16_t())
                  : width == Width::Int64  ? column(int64_t())
                                           : column(int8_t());
  // Packing has cells too, but they are its input, so nothing may be printed into them.
  if (cells && !packing) Print(name, fmt::to_string(value), value != now);
  // The first whole number becomes the id for translations, unless textId set one before. Bools,
  // floats and texts don't count.
  if (!translationId) translationId = static_cast<int32_t>(value);
  return value;
}

void TableRow::boolean(bool& field, const char* name) {
  // Kept before the field is overwritten, to tell later whether the value in the file differs.
  bool now = field;
  if (packing) {
    if (const std::string* value = NextValue(name)) {
      // Stricter than ParseBool: "True" or " true" throws.
      if (*value != "true" && *value != "false") {
        throw std::invalid_argument(fmt::format("{}: \"{}\" is neither true nor false", name, *value));
      }
      field = *value == "true";
    }
    writer.Write<uint8_t>(field);
  } else {
    field = reader.ReadBool();
    if (cells) Print(name, field ? "true" : "false", field != now);
  }
}

void TableRow::float32(float& field, const char* name) {
  float now = field;
  if (packing) {
    if (const std::string* value = NextValue(name)) field = Number<float>(*value, name);
    writer.Write(field);
  } else {
    field = reader.ReadFloat();
    if (cells) Print(name, fmt::to_string(field), field != now);
  }
}

void TableRow::vector3(Vector3& field, const char* name) {
  // Three columns under one name: the cell [12, 0, -4.5] gives x = 12, y = 0, z = -4.5, in this
  // order.
  float32(field.x, name);
  float32(field.y, name);
  float32(field.z, name);
}

std::string TableRow::Text(bool isLong, const std::string& now, const char* name) {
  if (packing) {
    const std::string* value = NextValue(name);
    std::string text = value ? *value : now;
    isLong ? writer.WriteString(text) : writer.WriteShortString(text);
    return text;
  }
  // An unnamed text is passed over without decoding, and the caller gets an empty one.
  if (!name) {
    isLong ? reader.SkipString() : reader.SkipShortString();
    return {};
  }
  std::string text = isLong ? reader.ReadString() : reader.ReadShortString();
  if (cells) Print(name, text, text != now, true);
  return text;
}

void TableRow::translated(std::string& field, const char* name, int32_t number) {
  text(field, name);
  translation(field, name, number);
}

void TableRow::translatedLong(std::string& field, const char* name, int32_t number) {
  longText(field, name);
  translation(field, name, number);
}

void TableRow::translation(std::string& field, const char* name, int32_t number) {
  if (texts.empty()) texts.reserve(5);
  // Holds the field's address, so the record must not move or go away before Translate has run.
  texts.push_back({&field, name, number});
}

void TableRow::path(std::string& field, const char* name) { field = DataAbstract<>::OptimizeBundlePath(text(name)); }

// The list can't stand in for its text, so a left-out cell is packed as an empty text and empties
// the field.
void TableRow::numbers(std::vector<int32_t>& field, const char* name) { field = SplitNumbers(Text(true, {}, name)); }

void TableRow::ids(std::vector<int32_t>& field, const char* name) {
  numbers(field, name);
  // Only the field is filtered: "5,0,-1,7" gives 5 and 7, while packing still writes the whole
  // text.
  std::erase_if(field, [](int32_t id) { return id <= 0; });
}

void TableRow::color(std::optional<Color32>& field, const char* name) {
  field = DataAbstract<>::GetColorFromColorCode(text(name));
}

void TableRow::htmlColor(std::optional<Color32>& field, const char* name) {
  // Unlike the optional `color` above, an unreadable text leaves the field untouched.
  if (auto color = Color::FromHtml(text(name))) field = Color32::From(*color);
}

void TableRow::color(Color& field, const char* name) {
  if (auto color = DataAbstract<>::GetColorFromColorCode(text(name))) field = *color;
}

std::string TableRow::DateText(const char* name, bool withTime) {
  // The time column is read even when the date is empty, or the next column would start at the
  // wrong place.
  std::string date = text(name), time = withTime ? text(name) : "";
  // Without a date the time is dropped, so the result is empty and the optional fields stay as
  // they are.
  return date.empty() || time.empty() ? date : date + ' ' + time;
}

void TableRow::date(DateTime& field, const char* name) {
  field = DataAbstract<>::ParseDateTime(DateText(name, false), field);
}

void TableRow::date(std::optional<DateTime>& field, const char* name, DateTime unreadable) {
  std::string date = DateText(name, false);
  if (!date.empty()) field = DataAbstract<>::ParseDateTime(date, unreadable);
}

void TableRow::dateAndTime(DateTime& field, const char* name) {
  field = DataAbstract<>::ParseDateTime(DateText(name, true), field);
}

void TableRow::dateAndTime(std::optional<DateTime>& field, const char* name, DateTime unreadable) {
  std::string date = DateText(name, true);
  if (!date.empty()) field = DataAbstract<>::ParseDateTime(date, unreadable);
}

void TableRow::skip(int32_t size) {
  if (packing) {
    // Zeros keep the later columns at their offsets. Skipped bytes are never printed, so their old
    // content doesn't return.
    for (int32_t i = 0; i < size; ++i) writer.Write<uint8_t>(0);
  } else {
    reader.Skip(size);
  }
}

void TableRow::Translate(const std::string& fileName) {
  if (texts.empty()) return;
  StringTable::XlsDataKey key{fileName, textId(), 0};
  for (auto& [field, name, number] : texts) {
    key.offset = number;
    // Without a translation the record's own text stays, passed through GetModifiedMessage.
    auto text = StringTable::XlsDataDictionary.find(key);
    *field = text != StringTable::XlsDataDictionary.end() ? text->second : GetModifiedMessage(std::move(*field));
  }
}

TableCell* TableRow::Cell(std::string_view name) {
  auto cell = std::ranges::find(*cells, name, &TableCell::name);
  return cell == cells->end() ? nullptr : &*cell;
}

const std::string* TableRow::NextValue(const char* name) {
  TableCell* cell = name ? Cell(name) : nullptr;
  if (!cell) return nullptr;
  // Each call takes the next value of the list. `used` also counts requests past the end: three
  // calls on [12, 0] leave it at 3, and the third gets null.
  size_t index = cell->used++;
  return index < cell->values.size() ? &cell->values[index] : nullptr;
}

void TableRow::Print(const char* name, std::string value, bool changed, bool quoted) {
  if (!name) return;
  TableCell* cell = Cell(name);
  if (!cell) cell = &cells->emplace_back(TableCell{name});
  cell->values.push_back(std::move(value));
  cell->quoted = quoted;
  // One differing value marks the whole list as changed; later equal ones don't clear it.
  cell->changed |= changed;
}
