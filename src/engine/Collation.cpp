/*
 * Orders and folds UTF-8 text by the rules of ICU. Opened collators stay in a map for the rest of
 * the run, since opening one costs far more than comparing.
 */
#include "engine/Collation.h"

#include <unicode/ucasemap.h>
#include <unicode/ucol.h>

namespace {
struct Close {
  void operator()(UCollator* rules) const { ucol_close(rules); }
};
}  // namespace

int engine::Collate(std::string_view a, std::string_view b, std::string_view country) {
  static std::map<std::string, std::unique_ptr<UCollator, Close>, std::less<>> known;
  auto found = known.find(country);
  UErrorCode error = U_ZERO_ERROR;
  if (found == known.end()) {
    std::string name(country);
    found = known.emplace(name, ucol_open(name.c_str(), &error)).first;
  }
  // A collator that couldn't be opened stays in the map as null, so it isn't tried again, and the
  // order falls back to bytes.
  if (!found->second) return a.compare(b);
  // ICU does nothing when it is handed an error code that already reports a failure.
  error = U_ZERO_ERROR;
  return ucol_strcollUTF8(found->second.get(), a.data(), static_cast<int32_t>(a.size()), b.data(),
                          static_cast<int32_t>(b.size()), &error);
}

std::string engine::FoldCase(std::string_view text) {
  UErrorCode error = U_ZERO_ERROR;
  static UCaseMap* rules = ucasemap_open("", U_FOLD_CASE_DEFAULT, &error);
  std::string folded(text.size() * 3, '\0');  // a letter never grows by more
  int32_t length = ucasemap_utf8FoldCase(rules, folded.data(), static_cast<int32_t>(folded.size()), text.data(),
                                         static_cast<int32_t>(text.size()), &error);
  // Text that can't be folded comes back unchanged.
  if (U_FAILURE(error)) return std::string(text);
  folded.resize(static_cast<size_t>(length));
  return folded;
}
