/*
 * Sends messages to the client's log through `WriteLog`, each method fixing the level. The
 * formatting ones build the text with `Format` first, so `{{` comes out as `{` and a placeholder
 * without a value stays readable; the plain ones write braces just as they come.
 */
#pragma once
#include "core/Format.h"

/// Writes to the client's log, in the words of the client's texts: `Debug::LogFormat("{0:N0} items", count)`.
class Debug {
 public:
  static void Log(std::string_view message) { WriteLog(LogLevel::Info, message); }
  static void LogWarning(std::string_view message) { WriteLog(LogLevel::Warning, message); }
  static void LogError(std::string_view message) { WriteLog(LogLevel::Error, message); }
  static void LogException(const std::exception& exception) { LogError(exception.what()); }
  template <class... Args>
  static void LogFormat(std::string_view format, const Args&... args) {
    Log(Format(format, args...));
  }
  template <class... Args>
  static void LogWarningFormat(std::string_view format, const Args&... args) {
    LogWarning(Format(format, args...));
  }
  template <class... Args>
  static void LogErrorFormat(std::string_view format, const Args&... args) {
    LogError(Format(format, args...));
  }
};
