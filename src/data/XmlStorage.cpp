#include "data/XmlStorage.h"

#include <fstream>
#include <sstream>

bool SaveXmlFile(const std::filesystem::path& path, const XmlElement& root) {
  std::filesystem::path beside = path;
  beside += ".new";
  std::ofstream file(beside);
  file << root.ToText();
  file.close();
  std::error_code error;
  if (file) std::filesystem::rename(beside, path, error);
  if (file && !error) return true;
  std::filesystem::remove(beside, error);
  return false;
}

XmlElement LoadXmlFile(const std::filesystem::path& path, std::string_view rootName) {
  std::ifstream file(path);
  std::stringstream text;
  text << file.rdbuf();
  auto root = XmlElement::Parse(text.str());
  if (!root || root->name != rootName) throw std::runtime_error(fmt::format("{} holds no {}", path.string(), rootName));
  return std::move(*root);
}
