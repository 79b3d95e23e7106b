#pragma once
#include "engine/Controls.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/FrameWindowAbstract.h"
#include "ui/widgets/TranslationButton.h"

struct ChatElement;
struct GuildMessageElement;

/// What somebody has said, in a bubble: the player's own at the right, others' at the left.
class GuildBulletinBoardBar : public Component {
 public:
  int32_t id = 0;  ///< the number of a post; 0 for a line of chat
  void UpdateContent(const GuildMessageElement& element);
  void UpdateContent(const ChatElement& element);
  void SetMessageSide(bool isOwn);
  void Widgets(Template& t) override;

 private:
  void Show(const std::string& name, const std::string& message, int32_t character);
  Ref<Label> nameText, messageText;
  Ref<LayoutGroup> layoutGroup;
  Ref<TranslationButton> translationButton;
};

/// Posts or lines of chat, the newest at the bottom, and a field for another one.
class GuildBulletinBoardContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/Guild/GuildBulletinBoardContentView";
  Ref<ScrollView> scrollRect;
  Ref<InputField> inputField;
  Ref<ButtonTextPair> remarkButton;
  Ref<Image> lockIcon;
  Ref<ScrollView> fixedChat;  ///< where preset phrases stand
  Ref<Label> noneText;
  std::vector<Ref<GuildBulletinBoardBar>> barList;

  template <class Line>
  void CreateBar(const Line& line) {
    NewBar()->UpdateContent(line);
  }
  void DeleteBar(size_t index);
  void ResetBarList();
  /// What is typed is cleaned; the return key sends it, and the next line can follow.
  void InitInput(int32_t longest);
  /// Before the list changes: who reads its newest line goes on doing so, others stay where they are.
  void KeepScroll();
  void Widgets(Template& t) override;

 private:
  GuildBulletinBoardBar* NewBar();
};
