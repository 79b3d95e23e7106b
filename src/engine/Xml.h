#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// An element of an XML file with everything in it.
struct XmlElement {
  std::string name, text;
  std::vector<std::pair<std::string, std::string>> attributes;
  std::vector<XmlElement> children;

  /// The attribute's or the child's text, or null.
  const std::string* Attribute(std::string_view name) const;
  const XmlElement* Child(std::string_view name) const;

  /// The top element; nothing when the text is no XML.
  static std::optional<XmlElement> Parse(std::string_view text);
  std::string ToText() const;
};

}  // namespace engine
