#pragma once

/// The name of a class that stands in no namespace.
template <class T>
std::string TypeName() {
  std::string_view name = typeid(T).name();  // "8Services"
  return std::string(name.substr(name.find_first_not_of("0123456789")));
}
