#include "net/ToText.h"

std::string FieldPrinter::DateText(std::chrono::seconds sinceEpoch) {
  using namespace std::chrono;
  if (abs(sinceEpoch) > days(3'000'000)) return std::to_string(sinceEpoch.count());  // no date of the game
  auto day = floor<days>(sinceEpoch);
  year_month_day date{local_days(day)};
  hh_mm_ss time{sinceEpoch - day};
  return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", int(date.year()), unsigned(date.month()),
                     unsigned(date.day()), time.hours().count(), time.minutes().count(), time.seconds().count());
}
