#pragma once
#include <deque>

#include "data/TableRow.h"

/// What the loader sees of a table.
class ICreate {
 public:
  virtual ~ICreate() = default;
  /// Fills the table with its file; without one it is empty and the answer false.
  virtual bool Create(std::optional<Bytes> file) = 0;
  virtual const std::string& dataPath() const = 0;
};

/// Tables: `DataAbstract<>` is the base of all, `DataAbstract<Element>` a list in file order, and with a key it's one
/// of the six `DataParse…Abstract` below. Records and the lists that lookups hand out keep their addresses for the
/// whole run, also when the table is filled again.
template <class...>
class DataAbstract;

template <>
class DataAbstract<> : public ICreate {
 public:
  struct HeaderInfo {
    int32_t elementCount = 0;
    TableRow::Version version;
    std::vector<int32_t> elementOffsets;  ///< from the start of the file
  };
  static HeaderInfo ReadHeader(BinaryStreamReader& reader);
  /// The bytes of one record: up to the next one, or to the end of the file when the next one doesn't follow.
  static std::span<const uint8_t> ReadElementBytes(std::span<const uint8_t> file, std::span<const int32_t> offsets,
                                                   size_t index);
  /// A table file that holds these records.
  static Bytes WriteFile(TableRow::Version version, std::span<const Bytes> records);

  static constexpr DateTime UnlimitStartDate{std::chrono::local_days{std::chrono::year{1} / 1 / 1}};
  static constexpr DateTime UnlimitEndDate{std::chrono::local_days{std::chrono::year{9999} / 12 / 31} +
                                           std::chrono::seconds(86399)};
  /// Year, month and day, then perhaps a time of day: 2023/4/1 or 2023-04-01 12:30:00.
  static DateTime ParseDateTime(std::string_view dateString, DateTime defaultTime);
  // These want their very form: 20230401, 202304011230 and 2023/04/01-12:30.
  static DateTime ParseDateTime_yyyyMMdd(std::string_view dateString, DateTime defaultTime);
  static DateTime ParseDateTime_yyyyMMddHHmm(std::string_view dateString, DateTime defaultTime);
  static DateTime ParseDateTime_Hyphen(std::string_view dateString, DateTime defaultTime);
  /// Whole days, or a time of day, perhaps behind days: 90, 0:01:30, 1.02:03:04.
  static std::chrono::seconds ParseTimeSpan(std::string_view dateString, std::chrono::seconds defaultTime);
  static std::string OptimizeBundlePath(std::string path);
  /// The bundle and the name of a motion.
  static std::pair<std::string, std::string> GetMotionResourceBundlePath(const std::string& assetPhrase);
  static std::optional<Color32> GetColorFromColorCode(const std::string& colorCode);

  const std::string& fileName() const { return _fileName; }
  const std::string& dataPath() const override { return _fileName; }
  int32_t elementCount() const { return headerInfo.elementCount; }
  int32_t buildVersion() const { return headerInfo.version.build(); }
  int32_t majorVer() const { return headerInfo.version.major; }
  int32_t minorVer() const { return headerInfo.version.minor; }
  int32_t revision() const { return headerInfo.version.revision; }

  bool Create(std::optional<Bytes> file) override;
  virtual void Clear();
  /// Tells whether the table was filled again since.
  int32_t fillings() const { return _fillings; }
  /// Lets a new record name its columns, for tools that pack and print tables.
  virtual void Columns(TableRow& row) const = 0;

 protected:
  explicit DataAbstract(std::string fileName) : _fileName(std::move(fileName)) {}
  /// Reads all that was not read yet. Lookups call it when they need it.
  virtual void ReadAllElement() = 0;
  std::span<const uint8_t> ElementBytes(size_t index) const {
    return ReadElementBytes(*bytes, headerInfo.elementOffsets, index);
  }

  HeaderInfo headerInfo;
  std::optional<Bytes> bytes;  ///< the file, as long as something of it is unread

 private:
  const std::string _fileName;
  int32_t _fillings = 0;
};

/// What a table makes of its records once it is asked for it, and again after it was filled anew. What it has handed
/// out stays readable.
template <class Made>
class TableIndex {
 public:
  template <class Make>
  const Made& Get(const DataAbstract<>& table, Make make) {
    if (made.empty() || madeAt != table.fillings()) {
      made.push_back(make());
      madeAt = table.fillings();
    }
    return made.back();
  }

 private:
  std::deque<Made> made;
  int32_t madeAt = 0;
};

/// Two numbers in one key.
constexpr int64_t PackedKey(int32_t high, int32_t low) { return static_cast<int64_t>(high) << 32 | low; }

/// A field of a record that may be missing.
template <class Element, class Value>
Value FieldOf(const Element* element, Value Element::*field, const std::type_identity_t<Value>& missing = {}) {
  return element ? element->*field : missing;
}

/// The first match in a list of records, or null.
template <class Element, std::predicate<const Element&> Match>
const Element* First(const std::vector<const Element*>& elements, Match match) {
  for (const Element* element : elements) {
    if (match(*element)) return element;
  }
  return nullptr;
}

/// Whether a key leads to one record, the last of the file, or to a list of all.
struct OneElement;
struct ElementList;
/// When the records are read.
struct AtOnce;
struct OnFirstUse;
struct KeyByKey;  ///< the key is the record's first column

template <class Key, class Element, class Shape, class When>
class DataAbstract<Key, Element, Shape, When> : public DataAbstract<> {
  static constexpr bool lists = std::same_as<Shape, ElementList>, keyByKey = std::same_as<When, KeyByKey>;

 public:
  using List = std::vector<const Element*>;
  using Kept = std::conditional_t<lists, List, const Element*>;
  using Entry = std::pair<const Key, Kept>;

  bool Create(std::optional<Bytes> file) override {
    if (!DataAbstract<>::Create(std::move(file))) return false;
    if constexpr (std::same_as<When, AtOnce>) ReadAllElement();
    if constexpr (keyByKey) ReadKeys();
    return true;
  }
  void Clear() override {
    DataAbstract<>::Clear();
    if (!entries.empty()) retired.push_back(std::exchange(entries, {}));
    places.clear();
    unread.clear();
    nextUnread = 0;
  }
  void Columns(TableRow& row) const override {
    Element element;
    ReadColumns(element, row);
  }

  /// The key's record or null, or its list, which may be empty. Tables that are read key by key never find key 0 where
  /// a key has one record.
  std::conditional_t<lists, const List&, const Element*> Find(const Key& key) {
    static const Kept nothing{};
    if constexpr (!keyByKey) ReadAllElement();
    if (keyByKey && !lists && key == Key()) return nothing;
    auto place = places.find(key);
    if (place == places.end()) return nothing;
    if (keyByKey && !place->second.entry) Read(unread[place->second.unread]);
    return place->second.entry->second;
  }
  /// The first match. Where records are read key by key, those read earlier come first.
  template <std::predicate<const Element&> Match>
  const Element* Find(Match match) {
    if constexpr (!keyByKey) ReadAllElement();
    for (size_t i = 0; i < entries.size() || ReadNext(); ++i) {
      for (const Element* element : Elements(entries[i])) {
        if (match(*element)) return element;
      }
    }
    return nullptr;
  }
  template <std::predicate<const Element&> Match>
  List FindAll(Match match) {
    List found;
    for (auto& entry : elements()) {
      for (const Element* element : Elements(entry)) {
        if (match(*element)) found.push_back(element);
      }
    }
    return found;
  }
  /// Pairs of key and record, or key and list.
  const std::deque<Entry>& elements() {
    ReadAllElement();
    return entries;
  }
  List values() {
    return FindAll([](const Element&) { return true; });
  }

 protected:
  using DataAbstract<>::DataAbstract;

  /// For tables that share their kind of record with others, but not all columns.
  virtual void ReadColumns(Element& element, TableRow& row) const { element.Columns(row); }
  void ReadAllElement() override {
    if (!bytes) return;
    if constexpr (keyByKey) {
      while (ReadNext()) continue;
    } else {
      try {
        for (int32_t i = 0; i < elementCount(); ++i) {
          const Element* element = ReadElement(i);
          Keep(KeyOf(*element), element);
        }
      } catch (...) {  // the next lookup tries again, from the start
        auto file = std::move(bytes);
        Clear();
        bytes = std::move(file);
        throw;
      }
    }
    bytes.reset();
  }

 private:
  struct Place {
    Entry* entry = nullptr;
    size_t unread = 0;
  };
  struct Unread {
    Key key;
    std::vector<int32_t> rows;  ///< none once they are read
  };

  static Key KeyOf(const Element& element) {
    if constexpr (std::same_as<Key, std::monostate>) return {};
    if constexpr (!std::same_as<Key, std::monostate>) return element.KeyGet();
  }
  static std::span<const Element* const> Elements(const Entry& entry) {
    if constexpr (lists) return entry.second;
    if constexpr (!lists) return {&entry.second, 1};
  }

  const Element* ReadElement(size_t index) {
    TableRow row(headerInfo.version, ElementBytes(index));
    Element& element = everRead.emplace_back();
    ReadColumns(element, row);
    row.Translate(fileName());
    if constexpr (requires { element.Finish(); }) element.Finish();
    return &element;
  }
  void Keep(const Key& key, const Element* element) {
    Entry*& entry = places[key].entry;
    if (!entry) entry = &entries.emplace_back(key, Kept());
    if constexpr (lists) entry->second.push_back(element);
    if constexpr (!lists) entry->second = element;
  }

  void ReadKeys() {
    for (int32_t i = 0; i < elementCount(); ++i) {
      BinaryStreamReader reader(ElementBytes(i));
      Key key;
      if constexpr (std::integral<Key>) key = reader.ReadInt();
      if constexpr (!std::integral<Key>) key = reader.ReadShortString();
      auto [place, isNew] = places.try_emplace(key, Place{nullptr, unread.size()});
      if (isNew) unread.push_back({key});
      auto& rows = unread[place->second.unread].rows;
      if (!lists) rows.clear();
      rows.push_back(i);
    }
  }
  void Read(Unread& from) {
    List read;
    for (int32_t row : from.rows) read.push_back(ReadElement(row));
    for (const Element* element : read) Keep(from.key, element);
    from.rows = {};
  }
  /// Reads the next key that no lookup has read yet.
  bool ReadNext() {
    for (; nextUnread < unread.size(); ++nextUnread) {
      if (unread[nextUnread].rows.empty()) continue;
      Read(unread[nextUnread]);
      return true;
    }
    return false;
  }

  std::unordered_map<Key, Place> places;
  std::deque<Entry> entries;
  std::deque<std::deque<Entry>> retired;  // none of them ever moves
  std::deque<Element> everRead;
  std::vector<Unread> unread;
  size_t nextUnread = 0;
};

/// Records in file order, without keys.
template <class Element>
class DataAbstract<Element> : public DataAbstract<std::monostate, Element, ElementList, OnFirstUse> {
  using Base = DataAbstract<std::monostate, Element, ElementList, OnFirstUse>;

 public:
  const typename Base::List& elements() { return Base::Find(std::monostate()); }
  template <std::predicate<const Element&> Match>
  const Element* FindLast(Match match) {
    auto found = this->FindAll(match);
    return found.empty() ? nullptr : found.back();
  }

 protected:
  using Base::Base;
};

// Classes, not other names for the templates: a table can so call `DataParseAllDicAbstract::Clear()`.
template <class Key, class Element>
class DataParseImmediateDicAbstract : public DataAbstract<Key, Element, OneElement, AtOnce> {
 protected:
  using DataAbstract<Key, Element, OneElement, AtOnce>::DataAbstract;
};
template <class Key, class Element>
class DataParseAllDicAbstract : public DataAbstract<Key, Element, OneElement, OnFirstUse> {
 protected:
  using DataAbstract<Key, Element, OneElement, OnFirstUse>::DataAbstract;
};
template <class Key, class Element>
class DataParseRecordDicAbstract : public DataAbstract<Key, Element, OneElement, KeyByKey> {
 protected:
  using DataAbstract<Key, Element, OneElement, KeyByKey>::DataAbstract;
};
template <class Key, class Element>
class DataParseImmediateListAbstract : public DataAbstract<Key, Element, ElementList, AtOnce> {
 protected:
  using DataAbstract<Key, Element, ElementList, AtOnce>::DataAbstract;
};
template <class Key, class Element>
class DataParseAllListAbstract : public DataAbstract<Key, Element, ElementList, OnFirstUse> {
 protected:
  using DataAbstract<Key, Element, ElementList, OnFirstUse>::DataAbstract;
};
template <class Key, class Element>
class DataParseRecordListAbstract : public DataAbstract<Key, Element, ElementList, KeyByKey> {
 protected:
  using DataAbstract<Key, Element, ElementList, KeyByKey>::DataAbstract;
};
