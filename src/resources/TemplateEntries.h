#pragma once
#include <sstream>

#include "engine/Mesh.h"

// How maps and effects write lists of records: entries between ";", their parts between spaces.

struct EntryWords {
  std::istringstream stream;
  template <class T>
  EntryWords& operator()(T& value) {
    stream >> value;
    return *this;
  }
  template <class T>
  requires std::is_enum_v<T> EntryWords& operator()(T& value) {
    int32_t number = 0;
    stream >> number;
    value = static_cast<T>(number);
    return *this;
  }
  EntryWords& operator()(Vector2& value) { return (*this)(value.x)(value.y); }
  EntryWords& operator()(Color& value) {
    std::string text;
    stream >> text;
    if (!ReadValue(value, text)) stream.setstate(std::ios::failbit);
    return *this;
  }
};

/// Needs a function `Read(T&, EntryWords&)` for the record, outside of any namespace.
template <class T>
bool ReadEntries(std::vector<T>& entries, std::string_view text) {
  std::istringstream all{std::string(text)};
  entries.clear();
  for (std::string part; std::getline(all, part, ';');) {
    EntryWords words{std::istringstream(part)};
    Read(entries.emplace_back(), words);
    if (!words.stream) return false;
  }
  return true;
}

/// The object's own copy of a material whose name begins so, or null.
inline std::shared_ptr<Material> OwnMaterial(SceneObject& object, std::string_view name) {
  auto* shown = object.GetBelow<Renderer>();
  if (!shown || name.empty()) return nullptr;
  auto& all = shown->materials();
  auto found = std::ranges::find_if(all, [&](auto& material) { return material->name.starts_with(name); });
  return found == all.end() ? nullptr : *found;
}
