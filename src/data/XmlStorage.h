#pragma once
#include "core/TypeName.h"
#include "data/DataText.h"
#include "engine/Xml.h"

/// Keeps objects as XML. A class names what is kept, in one function for both ways:
///   void Fields(XmlFields& x) { x(name, "name"), x(scores, "scores"); }
class XmlFields {
 public:
  template <class T>
  void operator()(T& field, const char* name) {
    if (to) to->children.push_back(Write(field, name));
    if (auto* child = from ? from->Child(name) : nullptr) Read(field, *child);
  }

  template <class T>
  static XmlElement Write(const T& value, std::string name) {
    XmlElement written{std::move(name)};
    if constexpr (requires(T & object, XmlFields & x) { object.Fields(x); }) {
      T copy = value;
      XmlFields fields(&written, nullptr);
      copy.Fields(fields);
    } else if constexpr (std::ranges::range<T> && !std::is_same_v<T, std::string>) {
      for (auto& item : value) written.children.push_back(Write(item, "item"));
    } else {
      written.text = fmt::to_string(value);
    }
    return written;
  }

  /// Throws when the element holds something else.
  template <class T>
  static void Read(T& value, const XmlElement& from) {
    if constexpr (requires(XmlFields & x) { value.Fields(x); }) {
      XmlFields fields(nullptr, &from);
      value.Fields(fields);
    } else if constexpr (std::is_same_v<T, std::string>) {
      value = from.text;
    } else if constexpr (std::is_same_v<T, bool>) {
      value = from.text == "true";
    } else if constexpr (std::is_arithmetic_v<T>) {
      value = ParseNumber<T>(from.text).value();
    } else {
      value.clear();
      for (auto& item : from.children) Read(value.emplace_back(), item);
    }
  }

 private:
  XmlFields(XmlElement* to, const XmlElement* from) : to(to), from(from) {}
  XmlElement* to;
  const XmlElement* from;
};

/// The file is only replaced once the new one is complete; false when that failed.
bool SaveXmlFile(const std::filesystem::path& path, const XmlElement& root);
/// Throws when there is no such file, or none of this kind.
XmlElement LoadXmlFile(const std::filesystem::path& path, std::string_view rootName);

template <class T>
bool SaveToXml(const std::filesystem::path& path, const T& object) {
  return SaveXmlFile(path, XmlFields::Write(object, TypeName<T>()));
}
/// A new object when nothing usable was saved there.
template <class T>
T LoadFromXml(const std::filesystem::path& path) try {
  T object;
  XmlFields::Read(object, LoadXmlFile(path, TypeName<T>()));
  return object;
} catch (const std::exception&) {
  return T();
}
