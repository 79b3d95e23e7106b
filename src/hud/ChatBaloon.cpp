#include "hud/ChatBaloon.h"

#include "engine/Tween.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/TranslationButton.h"

ChatBaloon* ChatBaloon::Create(SceneObject& parent, const std::string& message, bool canTranslate) {
  auto* baloon = UIUtil::CreateUI<ChatBaloon>(path, &parent);
  Label* text = baloon->text.get();
  text->text(message);
  baloon->translate->object().active(canTranslate);
  if (canTranslate) baloon->translate->Init(message, [text](const std::string& translated) { text->text(translated); });
  TweenAlpha::Begin(baloon->object(), 1, 0, 0.5f, shownFor)->finished.Add(baloon, [baloon] {
    baloon->onFinished();
    Destroy(&baloon->object());
  });
  return baloon;
}

void ChatBaloon::Widgets(Template& t) { t(text, "text"), t(translate, "translate"); }
