#pragma once

/// An instruction in a talk's text, such as <image_offset=face,10,-20>.
struct PagedMessageTag {
  std::string name;
  std::vector<std::string> arguments;  ///< at least one, which may be empty
  const std::string& text() const { return arguments[0]; }
  /// The default for what was left out or is no number.
  int32_t Int(size_t index, int32_t otherwise = 0) const;
  float Float(size_t index, float otherwise = 0) const;
  bool operator==(const PagedMessageTag&) const = default;
};

struct PagedMessageCell {
  std::string trimedMessage;  ///< what is read
  std::vector<PagedMessageTag> tags;
};

/// The text of a talk: pages, the player's name, what depends on the player's sex, and instructions.
class PagedMessageTags {
 public:
  static constexpr std::string_view NEXT_TAG = "<next>", PLAYER_NAME_TAG = "<pcname>";
  static std::vector<PagedMessageCell> ExtractMessage(std::string_view text, const std::string& playerName,
                                                      bool isFemale);
};
