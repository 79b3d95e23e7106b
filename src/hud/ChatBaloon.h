#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"

class TranslationButton;

/// What somebody has just said. It goes by itself.
class ChatBaloon : public Component {
 public:
  static constexpr const char* path = "UGUI/DungeonController/ChatBaloon";
  static constexpr float shownFor = 4;
  static ChatBaloon* Create(SceneObject& parent, const std::string& message, bool canTranslate);
  Event<> onFinished;
  void Widgets(Template& t) override;

 private:
  Ref<Label> text;
  Ref<TranslationButton> translate;
};
