/*
 * Declares a chat line's cell and the list that shows such cells. The list moves cells between
 * cellList and poolList, while lines not yet laid out wait in tempAddDatas.
 */
#pragma once
#include <deque>

#include "engine/Controls.h"
#include "social/ChatDatas.h"
#include "ui/framework/MainUIPart.h"
#include "ui/widgets/TranslationButton.h"

/// A line of the chat.
class ChatLogCell : public Component {
 public:
  void SetData(const ChatElement& line);
  // Compares name and text alone, so of several equal lines the first match is taken; they look
  // the same.
  bool Shows(const ChatElement& line) const { return data.name == line.name && data.message == line.message; }
  void SetSize(int32_t charSize) { messText->fontSize(static_cast<float>(charSize) * look::px); }
  void Widgets(Template& t) override { t(messText, "messText"), t(translationButton, "translationButton"); }

 private:
  static std::string TextOf(const ChatElement& line, const std::string& message);
  ChatElement data;
  Ref<Label> messText;
  Ref<TranslationButton> translationButton;
};

/// The latest lines of some channels. Its cells are used again.
class ChatLog : public MainUIPart {
 public:
  // Limits cells and pending lines together: with 28 shown and 5 pending, OnUpdate hides the 3
  // oldest.
  static constexpr size_t LogCountMax = 30;
  int32_t dispMask = 0xffff;
  int32_t characterSize = 22;
  void SetCharacterSize(int32_t size);
  void Init() override;
  void RegistEvent() override;
  void UnregistEvent() override;
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  // The channel's bit has to be set in dispMask; a line without a channel is not shown.
  bool IsShown(const ChatElement& line) const { return line.chat_type && line.chat_type->maskBit & dispMask; }
  void OnAddLog(const ChatElement& line);
  void OnRemoveLog(const ChatElement& line);
  void OnLogChanged();
  Ref<ScrollView> scrollView;
  Ref<Label> emptyText;
  using Cells = std::deque<Ref<ChatLogCell>>;
  Cells cellList;  // the oldest first
  std::vector<Ref<ChatLogCell>> poolList;
  std::deque<ChatElement> tempAddDatas;
  void Hide(Cells::iterator cell);
};
