#include "hud/FixedChat.h"

#include "app/GameSystem.h"
#include "social/FixedChatManager.h"
#include "types/UIManagerKind.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIUtil.h"

void FixedChatCell::SetData(int32_t index, const std::string& message) {
  indexText->text(std::to_string(index));
  messageText->text(message);
}

void FixedChatCell::buttonEnable(bool value) {
  isEnabled = value;
  button()->interactable(value);
  for (auto& text : {indexText, messageText}) {
    text->color(value ? UIUtil::DefaultAvailableColor2 : UIUtil::DefaultUnavailableColor2);
  }
}

void FixedChat::Widgets(Template& t) {
  DrawerControl::Widgets(t);
  t.list(fixedChatCells, "fixedChatCells", FixedChatMessageList::FixedChatCount);
}

FixedChatMessageList& FixedChat::Phrases() const {
  GameSystem& game = *GameSystem::inst;
  if (isLobby) return *game.fixedChatMessageListLobby;
  return *game.fixedChatMessageListDungeon;
}

void FixedChat::RegistEvent() {
  DrawerControl::RegistEvent();
  menuButton = menuPanel ? menuPanel->Find(UIManagerKind::DUNGEON_FIXEDCHAT) : nullptr;
  if (menuButton) menuButton->button()->clicked.Add(this, [this] { OnClickButton(); });
  OnFixedChatEdited(Phrases().data);
  Phrases().onEdited.Add(this, &FixedChat::OnFixedChatEdited);
  FixedChatManager& manager = *GameSystem::inst->fixedChatManager;
  manager.onRemarkChanged.Add(this, [this](bool remarkOkay) {
    for (auto& cell : fixedChatCells) cell->buttonEnable(remarkOkay);
  });
  onFixedRemark.Add(this, [&manager](const std::string& text) { manager.Remark(text); });
  for (auto& cell : fixedChatCells) {
    cell->onClick.Add(this, [this](FixedChatCell* chosen) {
      if (!chosen->buttonEnable()) return;
      onFixedRemark(chosen->message());
      CloseStart();
    });
  }
}

void FixedChat::UnregistEvent() {
  DrawerControl::UnregistEvent();
  if (menuButton) menuButton->button()->clicked.Remove(this);
  Phrases().onEdited.Remove(this);
  GameSystem::inst->fixedChatManager->onRemarkChanged.Remove(this);
  onFixedRemark.Remove(this);
  for (auto& cell : fixedChatCells) cell->onClick.Remove(this);
}

void FixedChat::OnFixedChatEdited(const FixedChatMessageList::Messages& messages) {
  for (size_t i = 0; i < fixedChatCells.size(); ++i) {
    fixedChatCells[i]->SetData(static_cast<int32_t>(i) + 1, i < messages.size() ? messages[i] : "");
  }
}

void FixedChat::OnClickButton() {
  if (MainMenuExec::CheckEnable(UIManagerKind::DUNGEON_FIXEDCHAT)) DrawerControl::OnClickButton();
}

void FixedChat::OnOpenStart() {
  if (!isOpen()) DrawerControl::OnOpenStart();
}

void FixedChat::OnEnabled() {
  if (isOpen() || animationing()) CloseImmediate();
}
