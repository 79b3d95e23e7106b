#pragma once

/// Writes down all fields of a message with their names, for logs and failed tests:
/// `{party_id=5 memberInfoS=[{playerNo=7 seatNo=3 name="Ann"}]}`. The compiler lists the fields.
class FieldPrinter {
 public:
  template <class T>
  void Value(const T& value) {
    if constexpr (std::is_enum_v<T>) {
      Value(static_cast<std::underlying_type_t<T>>(value));
    } else if constexpr (std::is_arithmetic_v<T>) {
      text += fmt::format("{}", value);
    } else if constexpr (std::is_convertible_v<T, std::string_view>) {
      text += fmt::format("{:?}", std::string_view(value));
    } else if constexpr (std::is_convertible_v<T, int32_t>) {
      Value(static_cast<int32_t>(value));
    } else if constexpr (requires { value.count(); }) {
      Value(value.count());
    } else if constexpr (requires { value.time_since_epoch(); }) {
      text += DateText(std::chrono::floor<std::chrono::seconds>(value.time_since_epoch()));
    } else if constexpr (requires { value.has_value(); }) {
      value ? Value(*value) : void(text += "none");
    } else if constexpr (requires { value.valueless_by_exception(); }) {
      std::visit([&](const auto& held) { Value(held); }, value);
    } else if constexpr (requires { std::begin(value); }) {
      text += '[';
      for (const auto& element : value) Separate(), Value(element);
      text += ']';
    } else {
      expected = true;
      __builtin_dump_struct(&value, *this);
    }
  }

  // The compiler calls these: for every brace, for every record in the record, and for every other field.
  void operator()(const char* format, const char* = "", const char* = "") {
    std::string_view part = format;
    if (part.find('{') != part.npos) {
      braces.push_back(std::exchange(expected, false));  // a base class has fields, but no braces of its own
      if (braces.back()) text += '{';
    } else if (part.find('}') != part.npos) {
      if (braces.back()) text += '}';
      braces.pop_back();
    }
  }
  void operator()(const char*, const char*, const char*, const char* name) { Name(name); }
  template <class T>
  void operator()(const char*, const char*, const char*, const char* name, const T& value) {
    Name(name);
    if constexpr (std::is_pointer_v<T>) {
      Value(*value);
    } else {
      Value(value);
    }
  }

  std::string text;

 private:
  static std::string DateText(std::chrono::seconds sinceEpoch);
  void Name(std::string_view name) {
    if (name == "_M_elems") {  // all that a std::array has
      if (braces.back()) text.pop_back();
      braces.back() = false;
      return;
    }
    Separate();
    text += name;
    text += '=';
    expected = true;
  }
  void Separate() {
    if (!text.ends_with('{') && !text.ends_with('[')) text += ' ';
  }
  std::vector<char> braces;  // whether each open record shows its braces
  bool expected = false;
};

template <class T>
std::string ToText(const T& message) {
  FieldPrinter printer;
  printer.Value(message);
  return printer.text;
}

/// Such a text taken apart: a line for each field, what belongs to it further in.
std::string InLines(std::string_view text);
