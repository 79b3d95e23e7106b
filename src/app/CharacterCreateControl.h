#pragma once
#include "net/messages/Account.h"

/// Makes the account's first character: the player only chooses its name.
class CharacterCreateControl : public Component {
 public:
  static CharacterCreateControl* Create();
  Task OnStarted() override;

 private:
  using Answer = std::shared_ptr<ChrAddResponsePacket>;
  Task CheckCharacterExist();
  /// False when the player backs out.
  TaskOf<bool> NameInputTask();
  TaskOf<Answer> MakeCharaTask();
  static Task AlertNameWindow(ChrAddResponsePacket::ChrAddResult code);
  static Task ChangeTitleTask();
  static Task StartLoginTask(int32_t characterNo);

  std::string name;
  uint8_t selectedWeapon = 1;
};

/// The scene that it runs in.
class SceneCharaMaking : public Component {
 public:
  void OnCreated() override;
};
