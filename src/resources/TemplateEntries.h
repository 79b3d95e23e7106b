#pragma once
#include <sstream>

#include "engine/Bundle.h"
#include "engine/BundleMaterials.h"
#include "engine/Material.h"

/// How templates write lists: entries between ";", their parts between spaces.
struct TemplateWords {
  std::istringstream stream;
  template <class T>
  TemplateWords& operator()(T& value) {
    if constexpr (std::is_enum_v<T>) {
      int32_t number = 0;
      stream >> number;
      value = static_cast<T>(number);
    } else if constexpr (requires { stream >> value; }) {
      stream >> value;
    } else {
      Read(value);
    }
    return *this;
  }

 private:
  void Read(Vector2& value) { stream >> value.x >> value.y; }
  void Read(Color& value) {
    std::string word;
    if (!(stream >> word) || !engine::ReadValue(value, word)) stream.setstate(std::ios::failbit);
  }
  /// One of the template's, by its name.
  void Read(std::shared_ptr<Material>& value) {
    std::string name;
    stream >> name;
    value = engine::TemplateMaterial(name);
    if (!value) stream.setstate(std::ios::failbit);
  }
};

template <class T, void (*read)(T&, TemplateWords&)>
bool ReadEntries(std::vector<T>& entries, std::string_view text) {
  std::istringstream all{std::string(text)};
  for (std::string part; std::getline(all, part, ';');) {
    TemplateWords words{std::istringstream(part)};
    read(entries.emplace_back(), words);
    if (!words.stream) return false;
  }
  return true;
}
