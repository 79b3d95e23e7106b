/*
 * Reads and writes the header of a table file, cuts the file into records, and parses dates, time
 * spans, paths and colour codes. Create clears the table, reads the header and then keeps the
 * file's bytes; the class templates later fetch records through ReadElementBytes, with the offsets
 * that ReadHeader worked out. WriteFile has to keep the layout that ReadHeader expects. The date
 * parsers share TimeOf for their range checks and give back the caller's default for text they
 * can't read.
 */
#include "data/DataAbstract.h"

#include "data/DataText.h"

DataAbstract<>::HeaderInfo DataAbstract<>::ReadHeader(BinaryStreamReader& reader) {
  HeaderInfo header;
  reader.Skip(3);
  header.version.major = reader.ReadByte();
  header.version.minor = reader.ReadByte();
  header.version.revision = reader.ReadByte();
  // The stored number counts from byte 4. For three records WriteFile stores 14, and the first one
  // starts at 18, behind 14 bytes of header and two 2-byte distances.
  int32_t offset = reader.ReadInt() + 4;
  header.elementCount = reader.ReadInt();
  // Each record after the first needs a 2-byte distance, so 4 bytes left allow at most 3 records.
  // The check comes before reserve, so that a broken count can't ask for a huge amount of memory.
  // In a file of under 3 bytes the position lies past the end, hence the max with 0.
  int64_t most = std::max<int64_t>(0, reader.length() - reader.position()) / 2 + 1;
  if (header.elementCount < 0 || header.elementCount > most) throw std::length_error("impossible count of records");
  header.elementOffsets.reserve(header.elementCount);
  for (int32_t i = 0; i < header.elementCount; ++i) {
    if (i > 0) offset += reader.ReadShort();
    header.elementOffsets.push_back(offset);
  }
  return header;
}

std::span<const uint8_t> DataAbstract<>::ReadElementBytes(std::span<const uint8_t> file,
                                                          std::span<const int32_t> offsets, size_t index) {
  int64_t size = static_cast<int64_t>(file.size());
  // An offset beyond the file is moved to its end and gives an empty record, since subspan must
  // not start any further.
  int64_t start = std::clamp<int64_t>(offsets[index], 0, size), end = size;
  if (index + 1 < offsets.size() && offsets[index + 1] >= start) end = std::min<int64_t>(offsets[index + 1], size);
  return file.subspan(start, end - start);
}

Bytes DataAbstract<>::WriteFile(TableRow::Version version, std::span<const Bytes> records) {
  BinaryStreamWriter file;
  for (uint8_t byte : {uint8_t(), uint8_t(), uint8_t(), version.major, version.minor, version.revision}) {
    file.Write(byte);
  }
  // Without the case for an empty table, 0 - 1 would wrap to a huge number.
  size_t deltas = records.empty() ? 0 : records.size() - 1;
  file.Write(static_cast<int32_t>(10 + 2 * deltas));
  file.Write(static_cast<int32_t>(records.size()));
  for (const Bytes& record : records.first(deltas)) {
    // The length serves as the distance to the next record and must fit 16 signed bits. The last
    // record has no such number and may be longer.
    if (record.size() > INT16_MAX) throw std::length_error("a record is too long for a table file");
    file.Write(static_cast<int16_t>(record.size()));
  }
  for (const Bytes& record : records) file.WriteRaw(record);
  return file.ToBytes();
}

// Clear is virtual, so a table with keys drops its lookups here as well. The bytes are stored only
// after the header was read: when ReadHeader throws, the table is left without a file.
bool DataAbstract<>::Create(std::optional<Bytes> file) {
  Clear();
  if (!file) return false;
  BinaryStreamReader reader(*file);
  headerInfo = ReadHeader(reader);
  bytes = std::move(file);
  return true;
}

void DataAbstract<>::Clear() {
  bytes.reset();
  // TableIndex compares this number to see that what it made is out of date.
  ++_fillings;
}

namespace {

/// The time made of these numbers, or the default when there is no such time.
DateTime TimeOf(std::array<int32_t, 6> numbers, DateTime defaultTime) {
  auto [year, month, day, hour, minute, second] = numbers;
  auto date = std::chrono::year(year) / month / day;
  auto below = [](int32_t value, int32_t end) { return value >= 0 && value < end; };
  // chrono counts year 0 as valid, so it is ruled out by hand, while ok() rejects days such as 30
  // February.
  if (year < 1 || !date.ok() || !below(hour, 24) || !below(minute, 60) || !below(second, 60)) return defaultTime;
  return std::chrono::local_days(date) + std::chrono::hours(hour) + std::chrono::minutes(minute) +
         std::chrono::seconds(second);
}

/// Each letter of the pattern stands for a digit of the year, the month and so on.
DateTime ParseExactly(std::string_view text, std::string_view pattern, DateTime defaultTime) {
  std::array<int32_t, 6> numbers{};
  if (text.size() != pattern.size()) return defaultTime;
  for (size_t i = 0; i < text.size(); ++i) {
    // The place of the letter in yMdHms is the index into numbers, so case matters: M is 1, the
    // month, and m is 4, the minute. Other pattern characters must stand in the text as they are.
    size_t number = std::string_view("yMdHms").find(pattern[i]);
    bool digit = text[i] >= '0' && text[i] <= '9';
    if (number == std::string_view::npos ? text[i] != pattern[i] : !digit) return defaultTime;
    if (number != std::string_view::npos) numbers[number] = numbers[number] * 10 + text[i] - '0';
  }
  return TimeOf(numbers, defaultTime);
}

}  // namespace

DateTime DataAbstract<>::ParseDateTime_yyyyMMdd(std::string_view dateString, DateTime defaultTime) {
  return ParseExactly(dateString, "yyyyMMdd", defaultTime);
}
DateTime DataAbstract<>::ParseDateTime_yyyyMMddHHmm(std::string_view dateString, DateTime defaultTime) {
  return ParseExactly(dateString, "yyyyMMddHHmm", defaultTime);
}
DateTime DataAbstract<>::ParseDateTime_Hyphen(std::string_view dateString, DateTime defaultTime) {
  return ParseExactly(dateString, "yyyy/MM/dd-HH:mm", defaultTime);
}

DateTime DataAbstract<>::ParseDateTime(std::string_view dateString, DateTime defaultTime) {
  // Takes up to most digits off the front, or gives -1 when there are none, which TimeOf refuses.
  // From 20230401 the year takes 2023, and the 0401 left over makes the whole text fail.
  auto number = [&](size_t most) {
    size_t digits = 0;
    int32_t value = 0;
    for (; digits < std::min(most, dateString.size()); ++digits) {
      int32_t digit = dateString[digits] - '0';
      if (digit < 0 || digit > 9) break;
      value = value * 10 + digit;
    }
    dateString.remove_prefix(digits);
    return digits ? value : -1;
  };
  auto next = [&](char separator) {
    if (!dateString.starts_with(separator)) return false;
    dateString.remove_prefix(1);
    return true;
  };
  int32_t year = number(4), month = 0, day = 0, hour = 0, minute = 0, second = 0;
  // The separator is chosen once, so 2023-04/01 leaves /01 unread and gives the default.
  char separator = dateString.starts_with('-') ? '-' : '/';
  if (next(separator)) month = number(2);
  if (next(separator)) day = number(2);
  if (next(' ')) {
    hour = number(2);
    // A time needs its minutes: after an hour alone, the -1 leads to the default. Seconds may be
    // left out and stay 0.
    minute = next(':') ? number(2) : -1;
    if (next(':')) second = number(2);
  }
  return dateString.empty() ? TimeOf({year, month, day, hour, minute, second}, defaultTime) : defaultTime;
}

std::chrono::seconds DataAbstract<>::ParseTimeSpan(std::string_view dateString, std::chrono::seconds defaultTime) {
  bool negative = dateString.starts_with('-');
  if (negative) dateString.remove_prefix(1);
  auto parts = SplitText(dateString, ':');
  if (parts.empty() || parts.size() > 3) return defaultTime;
  // A single part means days. Otherwise the first part is the hour, perhaps with days before a
  // point: 1.02:03:04 is 1 day and 2 hours, in all 93784 seconds.
  std::string days = parts.size() == 1 ? parts[0] : "0", hours = parts.size() == 1 ? "0" : parts[0];
  if (size_t point = hours.find('.'); point != hours.npos) {
    days = hours.substr(0, point);
    hours.erase(0, point + 1);
  }
  auto number = [](const std::string& text, int32_t end) {
    auto value = ParseNumber<int32_t>(text);
    return value && *value >= 0 && *value < end ? value : std::nullopt;
  };
  auto day = number(days, 10675200), hour = number(hours, 24);
  auto minute = number(parts.size() > 1 ? parts[1] : "0", 60);
  // A fraction of a second is cut off, so 0:00:01.75 counts as 1 second.
  auto second = number(parts.size() > 2 ? parts[2].substr(0, parts[2].find('.')) : "0", 60);
  if (!day || !hour || !minute || !second) return defaultTime;
  // The ll makes the sum 64 bits wide, as the largest day allowed above, times 86400, doesn't fit
  // 32.
  std::chrono::seconds span(*day * 86400ll + *hour * 3600 + *minute * 60 + *second);
  return negative ? -span : span;
}

std::string DataAbstract<>::OptimizeBundlePath(std::string path) {
  if (path.size() <= std::string_view("/Prefab").size()) return path;
  // The longer name goes first, or removing /Prefab from ui/Prefabs/a would leave uis/a in place
  // of ui/a. Once one name was found, the other is not tried.
  for (std::string_view folder : {"/Prefabs", "/Prefab"}) {
    size_t before = path.size();
    for (size_t at = 0; (at = path.find(folder, at)) != path.npos;) path.erase(at, folder.size());
    if (path.size() < before) break;
  }
  return path;
}

std::pair<std::string, std::string> DataAbstract<>::GetMotionResourceBundlePath(const std::string& assetPhrase) {
  constexpr std::string_view avatars = "motion/avatar/m@";
  if (!assetPhrase.starts_with(avatars)) return {"", assetPhrase};
  std::string name = assetPhrase.substr(avatars.size());
  name.resize(std::min(name.size(), name.find('@')));
  // For motion/avatar/m@f_idle@loop the name is f_idle and this part f, which becomes cm, so the
  // result is motion/cm_prefab and f_idle.
  std::string bundle = name.substr(0, name.find('_'));
  if (bundle == "f" || bundle == "m") bundle = "cm";
  return {"motion/" + bundle + "_prefab", name};
}

std::optional<Color32> DataAbstract<>::GetColorFromColorCode(const std::string& colorCode) {
  // One to eight bare hex digits get a # in front, so ff8800 is passed on as #ff8800; other text
  // goes to FromHtml unchanged.
  bool hexadecimal = !colorCode.empty() && colorCode.size() <= 8 &&
                     std::ranges::all_of(colorCode, [](unsigned char c) { return std::isxdigit(c); });
  auto color = Color::FromHtml(hexadecimal ? '#' + colorCode : colorCode);
  return color ? std::optional(Color32::From(*color)) : std::nullopt;
}
