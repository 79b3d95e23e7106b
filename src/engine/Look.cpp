#include "engine/Look.h"

namespace engine::look {
namespace {

float Luminance(Color color) {
  auto linear = [](float part) { return part <= 0.04045f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f); };
  return 0.2126f * linear(color.r) + 0.7152f * linear(color.g) + 0.0722f * linear(color.b);
}

}  // namespace

Color Readable(Color text) {
  static const float enough = 4.5f * (Luminance(board) + 0.05f) - 0.05f;
  Color readable = text;
  for (int step = 1; step <= 10 && Luminance(readable) < enough; ++step) {
    readable = Lerp(text, colors::white, static_cast<float>(step) / 10).WithAlpha(text.a);
  }
  return readable;
}

std::string ReadableTags(std::string text) {
  constexpr std::string_view open = "<color=";
  for (size_t at = text.find(open); at != std::string::npos; at = text.find(open, at)) {
    at += open.size();
    size_t end = text.find('>', at);
    if (end == std::string::npos) break;
    std::string name = text.substr(at, end - at);
    std::erase(name, '"');
    if (auto color = Color::FromHtml(name); color && Readable(*color) != *color) {
      text.replace(at, end - at, "#" + Readable(*color).html());
    }
  }
  return text;
}

}  // namespace engine::look
