#pragma once
#include <string>

#include "engine/Event.h"

namespace engine {

/// Addresses that lead out of the client, and those that lead into it.
class Links {
 public:
  /// Shows the page in the browser, or hands the address to the program it is for. Files are never opened.
  static void Open(const std::string& url);
  /// Takes the browser's place, as in a test.
  static inline Function<void(const std::string&)> browser;

  /// The address that started the client; empty when there was none.
  static inline std::string first;
  /// One that a later start has handed over.
  static inline Event<const std::string&> arrived;
  static void Listen();
  /// Gives the address to the client that runs already, of several to the one that had the focus last; false when there
  /// is none.
  static bool HandOver(const std::string& url);
};

}  // namespace engine
