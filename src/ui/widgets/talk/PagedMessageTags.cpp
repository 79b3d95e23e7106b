#include "ui/widgets/talk/PagedMessageTags.h"

#include "core/LoadedText.h"
#include "data/DataText.h"

namespace {

constexpr std::string_view names[] = {"image",         "image_delete",   "image_offset",    "image_color",
                                      "image_fade_in", "image_fade_out", "image_scale",     "sound",
                                      "name",          "shake",          "focus",           "focus_finger",
                                      "window_offset", "window_fade_in", "window_fade_out", "auto",
                                      "skippable_auto"};

template <class T>
T Number(const PagedMessageTag& tag, size_t index, T otherwise) {
  return index < tag.arguments.size() ? ParseNumber<T>(tag.arguments[index]).value_or(otherwise) : otherwise;
}

/// Calls `visit` with the name and the argument of each <name=argument> in one line, and puts what it answers in its
/// place. Everything else stays, and so do the instructions for which it answers nothing.
std::string ReplaceTags(std::string_view text,
                        const Function<std::optional<std::string>(std::string_view, std::string_view)>& visit) {
  std::string result;
  while (!text.empty()) {
    size_t open = std::min(text.find('<'), text.size());
    result += text.substr(0, open);
    text.remove_prefix(open);
    size_t equal = text.find('='), close = text.find('>', equal), lineEnd = text.find('\n');
    if (text.empty()) break;
    std::optional<std::string> replaced;
    if (close != std::string_view::npos && close < lineEnd) {
      replaced = visit(text.substr(1, equal - 1), text.substr(equal + 1, close - equal - 1));
    }
    result += replaced ? *replaced : "<";
    text.remove_prefix(replaced ? close + 1 : 1);
  }
  return result;
}

PagedMessageCell Parse(std::string text, const std::string& playerName, bool isFemale) {
  if (text.starts_with('\n')) text.erase(0, 1);
  ReplaceAll(text, PagedMessageTags::PLAYER_NAME_TAG, playerName);
  text = ReplaceTags(text, [&](std::string_view name, std::string_view words) -> std::optional<std::string> {
    if (name != "m" && name != "f") return {};
    return (name == "f") == isFemale ? std::string(words) : "";
  });
  PagedMessageCell page;
  page.trimedMessage =
      ReplaceTags(text, [&](std::string_view name, std::string_view arguments) -> std::optional<std::string> {
        if (std::ranges::find(names, name) == std::end(names)) return {};
        page.tags.push_back({std::string(name), SplitAll(arguments.substr(0, arguments.find('=')))});
        return "";
      });
  return page;
}

}  // namespace

int32_t PagedMessageTag::Int(size_t index, int32_t otherwise) const { return Number(*this, index, otherwise); }
float PagedMessageTag::Float(size_t index, float otherwise) const { return Number(*this, index, otherwise); }

std::vector<PagedMessageCell> PagedMessageTags::ExtractMessage(std::string_view text, const std::string& playerName,
                                                               bool isFemale) {
  std::vector<PagedMessageCell> pages;
  for (size_t at; (at = text.find(NEXT_TAG)) != text.npos; text.remove_prefix(at + NEXT_TAG.size())) {
    pages.push_back(Parse(std::string(text.substr(0, at)), playerName, isFemale));
  }
  pages.push_back(Parse(std::string(text), playerName, isFemale));
  return pages;
}
