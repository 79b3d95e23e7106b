#pragma once
#include "net/BinaryStream.h"
#include "net/PacketType.h"
#include "types/DateTime.h"
#include "types/SeatNo.h"

/// What a message's `Fields` function talks to. It names the fields in the order in which they travel, each with its
/// width on the wire, whatever the field's own type; whoever calls it decides whether they are read or written.
///
///     void PartyInviteAskRespons::Fields(Wire& w) {
///       w.int32(result, userResult, charactor_no);
///     }
///
/// - A message is read into a fresh one, so fields that didn't arrive keep their defaults.
/// - What `Fields` assigns itself stands behind `if (w.reading())`.
/// - Every count goes through a list operation, which checks it. Written, a list that is too long for it is cut.
/// - `ToText(message)` of net/ToText.h prints all of it, with the names of the fields.
class Wire {
 public:
  explicit Wire(BinaryInputStream& in) : in(&in) {}
  explicit Wire(BinaryOutputStream& out) : out(&out) {}
  /// Reads made-up values: every optional part is there, and every list has a few elements.
  explicit Wire(std::mt19937& random) : random(&random) {}
  bool reading() const { return !out; }

  // Numbers. The fields can be of any number type, enumerations or bools.
  void int8(auto&... fields) { (Number(&fields, storedAs<decltype(fields)>, Width::Int8), ...); }
  void uint8(auto&... fields) { (Number(&fields, storedAs<decltype(fields)>, Width::UInt8), ...); }
  void int16(auto&... fields) { (Number(&fields, storedAs<decltype(fields)>, Width::Int16), ...); }
  void uint16(auto&... fields) { (Number(&fields, storedAs<decltype(fields)>, Width::UInt16), ...); }
  void int32(auto&... fields) { (Number(&fields, storedAs<decltype(fields)>, Width::Int32), ...); }
  void int64(auto&... fields) { (Number(&fields, storedAs<decltype(fields)>, Width::Int64), ...); }
  void boolean(auto&... fields) { (Number(&fields, storedAs<decltype(fields)>, Width::Bool), ...); }
  void float32(auto&... fields) { (Number(&fields, storedAs<decltype(fields)>, Width::Float), ...); }
  void float64(auto&... fields) { (Number(&fields, storedAs<decltype(fields)>, Width::Double), ...); }

  // Numbers that mean something else on the wire.
  void tenths(float& field);        ///< int16, ten times the value
  void percent(float& field);       ///< uint8, a hundred times the value
  void milliseconds(float& field);  ///< int32; the field holds seconds
  void vector(Vector2& field);      ///< two float32
  void vector(Vector3& field);      ///< three float32
  template <class... T>
  requires(sizeof...(T) > 1) void vector(T&... fields) { (vector(fields), ...); }

  void boolOrNone(std::optional<bool>& field);  ///< uint8, from 128 on it is none

  void string1(auto&... fields) { (Text(fields, false), ...); }  ///< at most 255 bytes
  void string2(auto&... fields) { (Text(fields, true), ...); }
  // What players have typed: whatever their clients let through, it is read without tags.
  void typed1(auto&... fields) { (Typed(fields, false), ...); }
  void typed2(auto&... fields) { (Typed(fields, true), ...); }

  /// A seat is one word, or its low byte first and its high byte later in the message.
  void seat(SeatNo& field) { uint16(field.seatNo); }
  void seatLow(SeatNo& field);
  void seatHigh(SeatNo& field);

  // Moments, in server time. "None" is a field's default.
  void date(DateTime& field);        ///< int64 milliseconds since 1970
  void dateOrNone(DateTime& field);  ///< the same, where a value below 1 is none
  void seconds(DateTime& field);     ///< int64 seconds since 1970, where a value below 1 is none

  /// Bytes that mean nothing to us. Written, they are the number `value`.
  void skip(int bytes, int64_t value = 0);

  /// How many bytes are left to read, for a list without a count.
  size_t left() const { return in ? in->available() : 0; }
  /// Whether there is anything left, for what was added to a message over time. Written, all of it is there.
  bool more() { return in ? !in->EndOfStream() : !cut; }
  /// The same for an optional field. A written message ends at its first absent one; none may be set behind it.
  ///     if (w.more(party_no)) w.int64(*party_no);
  template <class T>
  bool more(std::optional<T>& field) {
    return Engage(field, out ? Sends(field.has_value()) : more());
  }
  /// A bool on the wire says whether a value follows: `if (w.present(info)) info->Fields(w);`
  template <class T>
  bool present(std::optional<T>& field) {
    return Engage(field, present(field.has_value()));
  }
  /// The same where no field tells it; `written` is what to write.
  bool present(bool written) { return boolean(written), written; }

  /// A record with its own size and version: what its `Fields` doesn't know is skipped.
  template <class T>
  void record(T& value) {
    Envelope outer;
    if (Open(outer)) value.Fields(*this);
    Close(outer);
  }
  /// Whether the record's version has what follows. Written, it has the newest.
  bool since(int version);

  /// Lists, by the width of their count: `for (auto& member : w.list8(members)) w.record(member);`
  /// Lists that share one count are named together, and walked one after the other:
  ///     w.list32(ids, names);
  ///     for (auto& id : ids) w.int32(id);
  ///     for (auto& name : names) w.string1(name);
  template <class T, class... Others>
  std::vector<T>& list8(std::vector<T>& list, Others&... others) {
    return Lists(Width::UInt8, list, others...);
  }
  template <class T, class... Others>
  std::vector<T>& list16(std::vector<T>& list, Others&... others) {
    return Lists(Width::UInt16, list, others...);
  }
  template <class T, class... Others>
  std::vector<T>& listS16(std::vector<T>& list, Others&... others) {
    return Lists(Width::Int16, list, others...);
  }
  template <class T, class... Others>
  std::vector<T>& list32(std::vector<T>& list, Others&... others) {
    return Lists(Width::Int32, list, others...);
  }
  template <class T, class... Others>
  std::vector<T>& list64(std::vector<T>& list, Others&... others) {
    return Lists(Width::Int64, list, others...);
  }
  /// Lists whose negative count means an empty one; elsewhere it makes the message malformed.
  template <class T>
  std::vector<T>& listOrNoneS16(std::vector<T>& list) {
    return Resize(list, std::max<int64_t>(0, Count(Width::Int16, list.size())));
  }
  template <class T>
  std::vector<T>& listOrNone32(std::vector<T>& list) {
    return Resize(list, std::max<int64_t>(0, Count(Width::Int32, list.size())));
  }
  /// uint16, the place of an element in a list of this size; any other makes the message malformed.
  void index16(size_t& index, size_t size);
  /// A later block about the first elements of a list, with a count of its own.
  template <class T>
  std::span<T> first8(std::vector<T>& list) {
    return {list.data(), First(Width::UInt8, list.size())};
  }
  template <class T>
  std::span<T> first16(std::vector<T>& list) {
    return {list.data(), First(Width::UInt16, list.size())};
  }
  template <class T>
  std::span<T> first32(std::vector<T>& list) {
    return {list.data(), First(Width::Int32, list.size())};
  }

 private:
  enum class Width : uint8_t { Int8, UInt8, Int16, UInt16, Int32, Int64, Bool, Float, Double };
  enum class Stored : uint8_t { Bool, Int8, UInt8, Int16, UInt16, Int32, UInt32, Int64, UInt64, Float, Double };
  struct Envelope {
    size_t start = 0, end = 0;
    int version = 0;
  };

  template <class Reference>
  static constexpr Stored StoredAs() {
    using T = std::remove_cvref_t<Reference>;
    if constexpr (std::is_enum_v<T>) {
      return StoredAs<std::underlying_type_t<T>>();
    } else if constexpr (std::is_same_v<T, SeatNo>) {
      return Stored::Int32;
    } else {
      static_assert(std::is_arithmetic_v<T>, "name the fields of a record one by one, or call its Fields");
      if (std::is_same_v<T, bool>) return Stored::Bool;
      if (std::is_floating_point_v<T>) return sizeof(T) == 4 ? Stored::Float : Stored::Double;
      constexpr Stored bySize[] = {Stored::Int8, Stored::Int16, Stored::Int32, Stored::Int64};
      return static_cast<Stored>(static_cast<int>(bySize[std::bit_width(sizeof(T)) - 1]) + std::is_unsigned_v<T>);
    }
  }
  template <class Reference>
  static constexpr Stored storedAs = StoredAs<Reference>();

  void Number(void* field, Stored stored, Width width);
  void Convert(void* field, Stored stored, Width width);
  void MakeUp(void* field, Stored stored, Width width);
  void Text(std::string& field, bool lengthUseTwoBytes);
  void Typed(std::string& field, bool lengthUseTwoBytes);
  bool Sends(bool set);
  bool Open(Envelope& outer);
  void Close(const Envelope& outer);
  int64_t Count(Width width, size_t size);
  void Claim(int64_t count, size_t elementSize);
  size_t First(Width width, size_t size);

  template <class T>
  bool Engage(std::optional<T>& field, bool there) {
    if (!there) {
      field.reset();
    } else if (!field) {
      field.emplace();
    }
    return there;
  }
  template <class T, class... Others>
  std::vector<T>& Lists(Width width, std::vector<T>& list, Others&... others) {
    int64_t count = Count(width, list.size());
    (Resize(others, count), ...);
    return Resize(list, count);
  }
  template <class T>
  std::vector<T>& Resize(std::vector<T>& list, int64_t count) {
    Claim(count, sizeof(T));
    if (reading()) list.clear();
    if (out && list.size() < static_cast<size_t>(count)) throw BadMessage("a list is shorter than the one before it");
    list.resize(static_cast<size_t>(count));
    return list;
  }

  BinaryInputStream* in = nullptr;
  BinaryOutputStream* out = nullptr;
  std::mt19937* random = nullptr;
  Envelope record_;
  size_t claimed = 0;  // memory of all lists
  bool cut = false;    // an optional field was absent
};
