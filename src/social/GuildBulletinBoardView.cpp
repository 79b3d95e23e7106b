#include "social/GuildBulletinBoardView.h"

#include "api/CommonUtil.h"
#include "core/CommonUtilBase.h"
#include "core/Format.h"
#include "core/wordings/social.h"
#include "field/PlayerController.h"
#include "net/messages/GuildBoard.h"
#include "social/ChatDatas.h"
#include "ui/framework/UIUtil.h"

// --- GuildBulletinBoardBar

void GuildBulletinBoardBar::Widgets(Template& t) {
  t(layoutGroup, "layoutGroup");
  t(nameText, "nameText"), t(messageText, "messageText");
  t(translationButton, "translationButton");
}
void GuildBulletinBoardBar::UpdateContent(const GuildMessageElement& element) {
  id = element.message_no;
  std::string date = FormatDate(element.update_date, Say(Text::Common_TimeFormat));
  Show(fmt::format("{} ({})", element.name, date), element.message, element.charactor_no);
}
void GuildBulletinBoardBar::UpdateContent(const ChatElement& element) {
  id = 0;
  Show(element.name, element.message, element.character_id);
}
void GuildBulletinBoardBar::Show(const std::string& name, const std::string& message, int32_t character) {
  nameText->text(name);
  messageText->text(message);
  translationButton->Init(message, Bound<const std::string&>(this, [this](auto& text) { messageText->text(text); }));
  SetMessageSide(PlayerController::inst && PlayerController::inst->playerNo == character);
}
void GuildBulletinBoardBar::SetMessageSide(bool isOwn) {
  layoutGroup->align({isOwn ? 1.f : 0.f, isOwn ? 1.f : 0.f});
  nameText->align(isOwn ? TextAlign::Right : TextAlign::Left);
  translationButton->object().active(!isOwn);
}

// --- GuildBulletinBoardContentView

void GuildBulletinBoardContentView::Widgets(Template& t) {
  t(scrollRect, "scrollRect"), t(noneText, "noneText");
  t(inputField, "inputField"), t(remarkButton, "remarkButton"), t(lockIcon, "lockIcon");
  t.optional(fixedChat, "fixedChat");
}
GuildBulletinBoardBar* GuildBulletinBoardContentView::NewBar() {
  auto* bar =
      UIUtil::CreateUI<GuildBulletinBoardBar>("UGUI/Guild/GuildBulletinBoardBar", &scrollRect->content->object());
  barList.push_back(bar);
  noneText->object().active(false);
  return bar;
}
void GuildBulletinBoardContentView::DeleteBar(size_t index) {
  Destroy(&barList.at(index)->object());
  barList.erase(barList.begin() + static_cast<ptrdiff_t>(index));
}
void GuildBulletinBoardContentView::ResetBarList() {
  while (!barList.empty()) DeleteBar(barList.size() - 1);
  noneText->text(Say(Text::ChatWindowUI32));
  noneText->object().active(true);
}
void GuildBulletinBoardContentView::InitInput(int32_t longest) {
  inputField->characterLimit(longest);
  inputField->ended.Add(this, [=, this](const std::string& typed) {
    inputField->text(CommonUtil::StringLengthCheck(CommonUtilBase::ReplaceUserInputText(typed, true), longest));
  });
  inputField->submitted.Add(this, [this](auto&) {
    remarkButton->button()->Click();
    inputField->Activate();
  });
}
void GuildBulletinBoardContentView::KeepScroll() {
  constexpr float almost = 0.01f;
  Vector2 position = scrollRect->normalizedPosition();
  bool fits = scrollRect->content->size().y <= scrollRect->window().size().y;
  if (fits || position.y < almost) position.y = 0;
  UIExtension::DoEndOfFrame(*this, [this, position] { scrollRect->normalizedPosition(position); });
}
