#include "core/CommonApiBase.h"

#include "core/Utf16.h"
#include "ui/framework/Dialogs.h"

namespace {

/// The caller's caption, the one that ships with the client, or plain English.
std::string Caption(std::string given, const char* key, const char* last) {
  if (given.empty()) given = StringTable::GetSystemString(key);
  return given.empty() ? last : given;
}

DialogOptions OnTop(std::string title, std::string message) {
  return {.title = std::move(title),
          .message = std::move(message),
          .bgType = DialogBase::BackgroundType::Invisible,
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

std::string CommonApiBase::GetWebAPIResponseText(std::string_view text) {
  std::string out;
  for (size_t i = 0; i < text.size(); ++i) {
    if (text.substr(i, 4) == "<br>") {
      out += '\n';
      i += 3;
    } else if (text[i] != '\\' || i + 1 == text.size()) {
      out += text[i];
    } else if (char code = text[++i]; code == 'u' || code == 'x') {
      size_t digits = code == 'u' ? 4 : 2;
      uint32_t unit = 0;
      auto [end, error] = std::from_chars(text.data() + i + 1, text.data() + std::min(i + 1 + digits, text.size()), unit, 16);
      if (end != text.data() + i + 1 + digits) {  // not an escape after all
        out += code;
        continue;
      }
      i += digits;
      out += Utf16Character(unit, text, i);
    } else {
      constexpr std::string_view codes = "ntrfvae0", meant{"\n\t\r\f\v\a\x1b\0", 8};
      size_t known = codes.find(code);
      out += known == codes.npos ? code : meant[known];
    }
  }
  return out;
}
