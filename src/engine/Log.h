#pragma once
#include <fmt/format.h>

#include <string_view>
#include <vector>

namespace engine {

enum class LogLevel : uint8_t { Info, Warning, Error };

void WriteLog(LogLevel level, std::string_view line);

template <class... Args>
void LogInfo(fmt::format_string<Args...> text, Args&&... args) {
  WriteLog(LogLevel::Info, fmt::vformat(text, fmt::make_format_args(args...)));
}
template <class... Args>
void LogWarning(fmt::format_string<Args...> text, Args&&... args) {
  WriteLog(LogLevel::Warning, fmt::vformat(text, fmt::make_format_args(args...)));
}
template <class... Args>
void LogError(fmt::format_string<Args...> text, Args&&... args) {
  WriteLog(LogLevel::Error, fmt::vformat(text, fmt::make_format_args(args...)));
}

/// Keeps the log's lines while it exists, instead of printing them.
class LogCapture {
 public:
  LogCapture();
  ~LogCapture();
  LogCapture(const LogCapture&) = delete;
  bool Has(std::string_view text) const;
  std::vector<std::string> lines, errors;

 private:
  LogCapture* outer;
};

}  // namespace engine
