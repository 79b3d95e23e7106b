#include "api/DateUtil.h"

#include <ctime>

#include "core/wordings/battleroyale.h"
#include "data/DataText.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"

namespace {

using std::chrono::days;
using std::chrono::hours;
using std::chrono::seconds;

/// How far the device's clock is ahead of UTC at that moment.
seconds DeviceZone(std::time_t moment = std::time(nullptr)) {
  std::tm local{};
  localtime_r(&moment, &local);
  return seconds(local.tm_gmtoff);
}

seconds TimeOf(DateTime time) { return time - std::chrono::floor<days>(time); }

/// "9:30" or "9:30:00".
std::optional<seconds> ParseTimeOfDay(const std::string& text) {
  auto parts = SplitNumbers(text, ':');
  if (parts.size() == 2) parts.push_back(0);
  if (parts.size() != 3 || std::ranges::count(text, ':') > 2) return {};
  auto [hour, minute, second] = std::tuple(parts[0], parts[1], parts[2]);
  if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59) return {};
  return seconds(hour * 3600 + minute * 60 + second);
}

}  // namespace

int64_t DateUtil::GetUnixTime() { return std::time(nullptr) + DeviceZone().count(); }

std::string DateUtil::DateTextFromSeconds(int64_t unixSeconds, std::string_view format) {
  return FormatDate(DateTime(seconds(unixSeconds) + DeviceZone(unixSeconds)), format);
}

DateTime DateUtil::GetLocalTime(DateTime serverTime) { return serverTime - serverTimeZone + DeviceZone(); }

DateUtil::TimeOfDay DateUtil::GetLocalTime(TimeOfDay timeOfDay) {
  seconds local = timeOfDay - serverTimeZone + DeviceZone();
  if (local < seconds(0)) return local + days(1);
  return local > days(1) ? local - days(1) : local;
}

std::string DateUtil::GetLocalTimeString(TimeOfDay timeOfDay) {
  return FormatDate(DateTime(GetLocalTime(timeOfDay)), Say(Text::Common_TimeFormat4));
}

bool DateUtil::IsInTimeTimeOfDay(DateTime currentTime, TimeOfDay begin, TimeOfDay end) {
  seconds time = TimeOf(currentTime);
  if (begin > end) end += days(1);
  if (time < begin) time += days(1);
  return time <= end;
}

DateUtil::TimeOfDay DateUtil::GetRemainingTimeOfDay(DateTime currentTime, TimeOfDay timeOfDay) {
  seconds left = timeOfDay - TimeOf(currentTime);
  return left > seconds(0) ? left : left + days(1);
}

std::vector<std::pair<DateUtil::TimeOfDay, DateUtil::TimeOfDay>> DateUtil::GetRankMatchTime() {
  std::vector<std::pair<TimeOfDay, TimeOfDay>> windows;
  for (auto* row : gr().constData.FindList("Arena_RankMatchTime")) {
    auto times = SplitText(row->value[0], '-');
    if (times.size() != 2) continue;
    auto begin = ParseTimeOfDay(times[0]), end = ParseTimeOfDay(times[1]);
    if (begin && end) windows.emplace_back(*begin, *end);
  }
  return windows;
}
