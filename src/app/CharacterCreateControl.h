#pragma once
#include "net/messages/Account.h"
#include "types/AvatarDisplay.h"

class CharacterCreateEditWindowManager;
class CharacterCreateWeaponSelectionWindow;

/// Makes the account's first character: the player only chooses its name.
class CharacterCreateControl : public Component {
 public:
  static CharacterCreateControl* Create();
  Task OnStarted() override;
  /// The long way: first its look, then its weapon, then its name.
  void CreateCharacterCreateWindow();

 private:
  using Answer = std::shared_ptr<ChrAddResponsePacket>;
  TaskOf<bool> CheckCharacterExist();
  /// False when the player backs out.
  TaskOf<bool> NameInputTask();
  TaskOf<Answer> MakeCharaTask();
  static Task AlertNameWindow(ChrAddResponsePacket::ChrAddResult code);
  static Task NoAnswerTask();
  static Task ChangeTitleTask();
  static Task StartLoginTask(int32_t characterNo);

  Task BackTask();
  Task CreateSelectWeaponWindow();
  Task CreateTask();

  std::string name;
  uint8_t selectedWeapon = 1;
  std::optional<AvatarDisplay> chosenLook;
  Ref<CharacterCreateEditWindowManager> editWindow;
  Ref<CharacterCreateWeaponSelectionWindow> weaponWindow;
};

/// The scene that it runs in.
class SceneCharaMaking : public Component {
 public:
  void OnCreated() override;
};
