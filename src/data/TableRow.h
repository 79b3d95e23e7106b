#pragma once
#include "data/BinaryStreamReader.h"
#include "data/BinaryStreamWriter.h"
#include "types/Color32.h"
#include "types/DateTime.h"

/// A named value of a record as text, or a list of them: `position: [12, 0, -4.5]`.
struct TableCell {
  std::string name;
  std::vector<std::string> values;
  bool quoted = false;   ///< a text, not a number
  bool changed = false;  ///< printed: some value differs from a new record's
  size_t used = 0;       ///< packed: this many values were asked for
};

/// One record of a table file. The record's `Columns` names the columns in file order; the row reads them, packs them
/// from cells or prints them to cells, and sets the fields each time, so that `Columns` may look at them. Columns that
/// share a name are one list. A cell that is left out holds the new record's value.
class TableRow {
 public:
  struct Version {
    uint8_t major = 0, minor = 0, revision = 0;
    int32_t build() const { return minor * 100 + revision; }
  };
  /// A text to be replaced by its translation once the columns are read.
  struct Translated {
    std::string* field;
    const char* name;
    int32_t number;  ///< counts the record's translated texts
  };

  TableRow(Version version, std::span<const uint8_t> record) : version(version), reader(record) {}
  static TableRow Packing(Version version, std::vector<TableCell>& cells) {
    for (TableCell& cell : cells) cell.used = 0;
    return {version, {}, &cells, true};
  }
  static TableRow Printing(Version version, std::span<const uint8_t> record, std::vector<TableCell>& cells) {
    return {version, record, &cells, false};
  }
  const Bytes& packed() const { return writer.ToBytes(); }

  int32_t build() const { return version.build(); }
  int32_t revision() const { return version.revision; }

  // The names tell the width in the file; the field may have any type that holds numbers. A column without a name
  // repeats what the field holds.
  template <class T>
  void int8(T& field, const char* name) {
    field = static_cast<T>(Whole(Width::Int8, static_cast<int64_t>(field), name));
  }
  template <class T>
  void uint8(T& field, const char* name) {
    field = static_cast<T>(Whole(Width::UInt8, static_cast<int64_t>(field), name));
  }
  template <class T>
  void int16(T& field, const char* name) {
    field = static_cast<T>(Whole(Width::Int16, static_cast<int64_t>(field), name));
  }
  template <class T>
  void uint16(T& field, const char* name) {
    field = static_cast<T>(Whole(Width::UInt16, static_cast<int64_t>(field), name));
  }
  template <class T>
  void int32(T& field, const char* name) {
    field = static_cast<T>(Whole(Width::Int32, static_cast<int64_t>(field), name));
  }
  template <class T>
  void int64(T& field, const char* name) {
    field = static_cast<T>(Whole(Width::Int64, static_cast<int64_t>(field), name));
  }
  void boolean(bool& field, const char* name);
  void float32(float& field, const char* name);
  void vector3(Vector3& field, const char* name);
  void text(std::string& field, const char* name) { field = Text(false, field, name); }
  void longText(std::string& field, const char* name) { field = Text(true, field, name); }

  void translated(std::string& field, const char* name, int32_t number);
  void translatedLong(std::string& field, const char* name, int32_t number);
  /// A translated text that has no column in the file.
  void translation(std::string& field, const char* name, int32_t number);
  /// The id of the record's translations, where it isn't the record's first number.
  void textId(int32_t id) { translationId = id; }

  // Texts of the file that the record keeps in another form.
  std::string text(const char* name) { return Text(false, {}, name); }
  std::string longText(const char* name) { return Text(true, {}, name); }
  void path(std::string& field, const char* name);
  /// "12,7", in a long text. What is no number is left out.
  void numbers(std::vector<int32_t>& field, const char* name);
  /// The same; only numbers above 0 count.
  void ids(std::vector<int32_t>& field, const char* name);
  /// "ff0000", "#ff0000" or a colour's name.
  void color(std::optional<Color32>& field, const char* name);
  /// The same, but digits count only behind the "#".
  void htmlColor(std::optional<Color32>& field, const char* name);
  /// A text that is no colour leaves the field as it is.
  void color(Color& field, const char* name);
  /// A text that is no date leaves the field as it is.
  void date(DateTime& field, const char* name);
  /// An empty text is no date.
  void date(std::optional<DateTime>& field, const char* name, DateTime unreadable);
  // A date and a time of day, in two columns.
  void dateAndTime(DateTime& field, const char* name);
  void dateAndTime(std::optional<DateTime>& field, const char* name, DateTime unreadable);

  void skip(int32_t size);
  void skipText() { Text(false, {}, nullptr); }
  void skipLongText() { Text(true, {}, nullptr); }

  /// Puts the translations from the language's texts of this table into the record.
  void Translate(const std::string& fileName);
  std::span<const Translated> translations() const { return texts; }
  int32_t textId() const { return translationId.value_or(0); }

 private:
  enum class Width : uint8_t { Int8, UInt8, Int16, UInt16, Int32, Int64 };

  TableRow(Version version, std::span<const uint8_t> record, std::vector<TableCell>* cells, bool packing)
      : version(version), reader(record), cells(cells), packing(packing) {}

  int64_t Whole(Width width, int64_t now, const char* name);
  std::string Text(bool isLong, const std::string& now, const char* name);
  std::string DateText(const char* name, bool withTime);
  TableCell* Cell(std::string_view name);
  /// The cell's next value, or null when none was given.
  const std::string* NextValue(const char* name);
  void Print(const char* name, std::string value, bool changed, bool quoted = false);

  Version version;
  BinaryStreamReader reader;
  BinaryStreamWriter writer;
  std::vector<TableCell>* cells = nullptr;
  bool packing = false;
  std::optional<int32_t> translationId;
  std::vector<Translated> texts;
};
