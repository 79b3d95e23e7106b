#include "core/CommonApiBase.h"

#include <charconv>

#include "core/Utf16.h"
#include "ui/framework/Dialogs.h"

namespace {

/// The caller's caption, the one that ships with the client, or plain English.
std::string Caption(std::string given, const char* key, const char* last) {
  if (given.empty()) given = Say(key);
  return given.empty() ? last : given;
}

DialogOptions OnTop(std::string title, std::string message) {
  return {.title = std::move(title),
          .message = std::move(message),
          .bgType = DialogBase::BackgroundType::Tint,
          .layer = CanvasManager::Layer::Alert};
}

}  // namespace

Gone CommonApiBase::MessageBoxTask(Function<void()> callback, std::string title, std::string message, std::string ok) {
  DialogOptions options = OnTop(std::move(title), std::move(message));
  options.yesText = Caption(std::move(ok), "OkUI1", "OK");
  return Gone(Ref(OkDialog::Create([callback](bool) { callback(); }, std::move(options))));
}

Gone CommonApiBase::YesNoDialogTask(Function<void(bool)> callback, std::string title, std::string message,
                                    std::string yes, std::string no) {
  DialogOptions options = OnTop(std::move(title), std::move(message));
  options.yesText = Caption(std::move(yes), "YesNoUI1", "Yes");
  options.noText = Caption(std::move(no), "YesNoUI2", "No");
  return Gone(Ref(YesNoDialog::Create(std::move(callback), std::move(options))));
}

void CommonApiBase::DoActionRecursivelyChildren(const Function<void(SceneObject&)>& action, SceneObject& object) {
  std::vector<Ref<SceneObject>> children(object.children().begin(), object.children().end());
  for (size_t i = children.size(); i-- > 0;) {
    if (children[i]) action(*children[i]);
    if (children[i]) DoActionRecursivelyChildren(action, *children[i]);
  }
}

void CommonApiBase::DoActionRecursivelyParent(const Function<void(SceneObject&)>& action, SceneObject& object) {
  for (SceneObject* at = object.parent(); at; at = at->parent()) action(*at);
}

/// The unit that "u3042" stands for; nothing when it is no escape.
static std::optional<char32_t> ReadUnit(std::string_view text) {
  uint32_t unit = 0;
  if (text.size() < 5 || text[0] != 'u') return std::nullopt;
  auto [end, error] = std::from_chars(text.data() + 1, text.data() + 5, unit, 16);
  return error == std::errc() && end == text.data() + 5 ? std::optional<char32_t>(unit) : std::nullopt;
}

std::string CommonApiBase::GetWebAPIResponseText(std::string_view text) {
  constexpr std::string_view codes = "ntrfvae", meant = "\n\t\r\f\v\a\x1b";
  std::string out;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text.substr(i, 4) == "<br>") {
      out += '\n';
      i += 3;
      continue;
    }
    if (text[i] != '\\' || i + 1 == text.size()) {
      out += text[i];
      continue;
    }
    ++i;
    if (auto unit = ReadUnit(text.substr(i))) {
      i += 4;
      bool high = *unit >= 0xD800 && *unit < 0xDC00;
      auto low = high && text.substr(i + 1, 1) == "\\" ? ReadUnit(text.substr(i + 2)) : std::nullopt;
      if (low) i += 6;
      if (high) unit = low ? 0x10000 + ((*unit - 0xD800) << 10) + (*low & 0x3FF) : 0xFFFD;
      AppendCharacter(out, *unit);
    } else {
      size_t known = codes.find(text[i]);
      out += known == codes.npos ? text[i] : meant[known];
    }
  }
  return out;
}
