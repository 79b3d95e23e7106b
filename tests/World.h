#pragma once
#include "Screens.h"
#include "engine/Hand.h"
#include "field/PlayerController.h"
#include "localworld/DataSet.h"
#include "net/Session.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIManager.h"

struct WithData {
  WithData() { localworld::LoadData(); }
};

/// A player before its first step into the local world: everything that a start of the client loads is there.
/// Only with PICTURES in the environment there is a window, and it is drawn only for its pictures.
struct WorldTest : WithData, SessionTest {
  std::optional<Screens> screens;
  Hand hand{[this] { loop.Frame(); }};

  WorldTest();
  ~WorldTest() override;

  localworld::Character& character() { return server.accounts.SignIn("ann").characters.at(0); }
  std::shared_ptr<PlayerInfo> CreateCharacter();
  static bool IsOn(int32_t field);
  /// The screens that stay, on a field and in a lobby. Their golden button would lead on.
  static bool IsPlace(UIPanel& panel);
  /// On the way the player reads and closes whatever comes up.
  bool Arrives(int32_t field);
  /// A new character, on this field at once.
  bool Enter(int32_t field);
  /// Leaves all menus.
  void GoBack();
  void Picture(const std::string& name) {
    if (screens) screens->Picture(name);
  }
};
