#include "net/ToText.h"

namespace {

class Lines {
 public:
  explicit Lines(std::string_view text) : text(text) { Record(0); }
  std::string lines;

 private:
  void Add(int depth, std::string_view words) { lines += fmt::format("{:{}}{}", "", depth * 2, words); }
  void Record(int depth) {
    for (++at; text[at] != '}'; at += text[at] == ' ') {
      size_t nameEnd = text.find_first_of("={[\"} ", at);
      bool isNamed = text[nameEnd] == '=';
      Add(depth, isNamed ? text.substr(at, nameEnd - at) : "(no name)");
      if (isNamed) at = nameEnd + 1;
      Value(depth);
    }
    ++at;
  }
  void Value(int depth) {
    if (text[at] == '{') {
      lines += '\n';
      Record(depth + 1);
    } else if (text.substr(at, 2) == "[{") {
      lines += '\n';
      for (int number = 1; text[at] != ']'; ++number) {
        Add(depth + 1, fmt::format("{}\n", number));
        ++at;
        Record(depth + 2);
      }
      ++at;
    } else {
      size_t end = PlainEnd();
      lines += fmt::format(" = {}\n", text.substr(at, end - at));
      at = end;
    }
  }
  /// The end of a number, a text or a list of such.
  size_t PlainEnd() const {
    bool quoted = false;
    int lists = 0;
    for (size_t i = at; i < text.size(); ++i) {
      char c = text[i];
      if (c == '\\') {
        ++i;
      } else if (c == '"') {
        quoted = !quoted;
      } else if (!quoted) {
        lists += (c == '[') - (c == ']');
        if (!lists && (c == ' ' || c == '}')) return i;
      }
    }
    return text.size();
  }
  std::string_view text;
  size_t at = 0;
};

}  // namespace

std::string InLines(std::string_view text) { return Lines(text).lines; }

std::string FieldPrinter::DateText(std::chrono::seconds sinceEpoch) {
  using namespace std::chrono;
  if (abs(sinceEpoch) > days(3'000'000)) return std::to_string(sinceEpoch.count());  // no date of the game
  auto day = floor<days>(sinceEpoch);
  year_month_day date{local_days(day)};
  hh_mm_ss time{sinceEpoch - day};
  return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", int(date.year()), unsigned(date.month()),
                     unsigned(date.day()), time.hours().count(), time.minutes().count(), time.seconds().count());
}
