#pragma once
#include "hud/DrawerControl.h"
#include "hud/MenuButton.h"
#include "settings/FixedChatMessageList.h"

/// A phrase that one tap says.
class FixedChatCell : public ButtonControlBase<FixedChatCell> {
 public:
  const std::string& message() const { return messageText->text(); }
  void SetData(int32_t index, const std::string& message);
  bool buttonEnable() const { return isEnabled; }
  void buttonEnable(bool value);
  void Widgets(Template& t) override { t(indexText, "indexText"), t(messageText, "messageText"); }

 private:
  Ref<Label> indexText, messageText;
  bool isEnabled = true;
};

/// A drawer with the player's phrases.
class FixedChat : public DrawerControl {
 public:
  bool isLobby = false;
  Ref<MenuPanel> menuPanel;  ///< has the button that opens it
  Event<const std::string&> onFixedRemark;
  void RegistEvent() override;
  void UnregistEvent() override;
  void OnEnabled() override;
  void Widgets(Template& t) override;

 protected:
  void OnClickButton() override;
  void OnOpenStart() override;

 private:
  FixedChatMessageList& Phrases() const;
  void OnFixedChatEdited(const FixedChatMessageList::Messages& messages);
  std::vector<Ref<FixedChatCell>> fixedChatCells;
  Ref<MenuButton> menuButton;
};
