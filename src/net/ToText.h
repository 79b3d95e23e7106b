#pragma once

/// Writes down all fields of a message with their names, for logs and failed tests:
/// `{party_id=5 memberInfoS=[{playerNo=7 seatNo={seatNo=3} name="Ann"}]}`. The compiler lists the fields.
class FieldPrinter {
 public:
  template <class T>
  void Value(const T& value) {
    if constexpr (std::is_enum_v<T>) {
      Value(static_cast<std::underlying_type_t<T>>(value));
    } else if constexpr (std::is_arithmetic_v<T>) {
      text += fmt::format("{}", value);
    } else if constexpr (std::is_convertible_v<T, std::string_view>) {
      text += fmt::format("\"{}\"", std::string_view(value));
    } else if constexpr (requires { value.time_since_epoch(); }) {
      Value(value.time_since_epoch().count());
    } else if constexpr (requires { value.has_value(); }) {
      value ? Value(*value) : void(text += "none");
    } else if constexpr (requires { value.begin(); }) {
      text += '[';
      for (const auto& element : value) Separate(), Value(element);
      text += ']';
    } else {
      __builtin_dump_struct(&value, *this);
    }
  }

  /// The compiler calls this for every field and every brace.
  template <class... Args>
  void operator()(const char* format, Args&&... args) {
    if constexpr (sizeof...(args) >= 3) {
      Field(args...);
    } else if (std::string_view part = format; part.find_first_of("{}") != part.npos) {
      text += part[part.find_first_of("{}")];
    }
  }

  std::string text;

 private:
  void Separate() {
    if (!text.ends_with('{') && !text.ends_with('[')) text += ' ';
  }
  template <class... T>
  void Field(const char*, const char*, const char* name, T&... value) {
    Separate();
    text += name;
    text += '=';
    (Pointed(value), ...);
  }
  template <class T>
  void Pointed(T& value) {
    if constexpr (std::is_pointer_v<T>) {
      Value(*value);
    } else {
      Value(value);
    }
  }
};

template <class T>
std::string ToText(const T& message) {
  FieldPrinter printer;
  printer.Value(message);
  return printer.text;
}
