#pragma once
#include "types/DateTime.h"

/// Dates and times of day. The server's clock is nine hours ahead of UTC, the device's is its own.
class DateUtil {
 public:
  using TimeOfDay = std::chrono::seconds;

  /// Seconds since 1970, as the device's clock on the wall shows them.
  static int64_t GetUnixTime();
  static int64_t GetUnixTime(DateTime time) { return time.time_since_epoch().count(); }
  static std::string DateTextFromSeconds(int64_t seconds, std::string_view format = "yyyy/MM/dd");

  // From the server's clock to the device's.
  static DateTime GetLocalTime(DateTime serverTime);
  static TimeOfDay GetLocalTime(TimeOfDay timeOfDay);
  static std::string GetLocalTimeString(TimeOfDay timeOfDay);

  /// Both ends count, and a window may reach over midnight.
  static bool IsInTimeTimeOfDay(DateTime currentTime, TimeOfDay begin, TimeOfDay end);
  /// Until it is that time again; a whole day when it is that time now.
  static TimeOfDay GetRemainingTimeOfDay(DateTime currentTime, TimeOfDay timeOfDay);

  /// From and to, for each of the hours in which rank matches are open.
  static std::vector<std::pair<TimeOfDay, TimeOfDay>> GetRankMatchTime();
};
