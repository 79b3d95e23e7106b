/*
 * Writes an XML tree through engine::ReplaceFile and loads one back, throwing when the text
 * doesn't parse or the root has another name.
 */
#include "data/XmlStorage.h"

#include "engine/File.h"

bool SaveXmlFile(const std::filesystem::path& path, const XmlElement& root) {
  return engine::ReplaceFile(path, root.ToText());
}

XmlElement LoadXmlFile(const std::filesystem::path& path, std::string_view rootName) {
  auto root = XmlElement::Parse(engine::ReadText(path));
  if (!root || root->name != rootName) throw std::runtime_error(fmt::format("{} holds no {}", path.string(), rootName));
  return std::move(*root);
}
