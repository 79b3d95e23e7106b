#pragma once
#include <gtest/gtest.h>

#include "engine/Hand.h"
#include "engine/Loop.h"
#include "localworld/GameServer.h"
#include "localworld/WebServer.h"

class FieldPlayerController;

/// The whole client from its first scene, played through the screen alone, with a world of its own in the same program.
/// An error in the log fails it, a missing word or picture among them. When it fails, build/stuck holds a picture of
/// the last screen and the log.
struct Journey : testing::Test {
  TestLoop loop;
  LogCapture log;
  std::optional<localworld::GameServer> world;
  std::optional<localworld::WebServer> web;
  double frameTime = 1.0 / 30;  ///< longer where much time has to pass
  Hand hand{[this] { Loop::Frame(frameTime); }};

  Journey();
  void TearDown() override;

  /// Starts the client. After `Quit` it finds account, options and lessons as they were left.
  void Start(bool taught = true);
  void Quit();
  /// Starts as somebody who made a character so many days ago, and has come far since.
  void ComeBack(int days);
  /// From the first scene onto the first field: agrees, makes up a name, and closes what comes up.
  void Enter();
  /// From wherever it is to the home screen: closes all menus, and what comes up there.
  void ComeHome();
  localworld::Account& account() { return world->accounts.SignIn(accountName()); }

  // --- what is seen
  /// Nothing lies over the field, and the player can walk.
  bool IsFree() const;
  /// At home, with nothing open.
  bool IsHome() const;
  /// Waits until this can be read, or throws.
  void See(const std::string& text, double seconds = 20);
  /// With a picture of each screen that is asked for, when PICTURES names a folder.
  void Picture(const std::string& name);

  // --- what players do all the time; each takes as long as it takes
  /// Turns a page, or presses what the spotlight shows. False when nobody explains anything.
  bool Listen();
  /// Listens, or presses what a dialog offers first. False when nothing is open.
  bool Answer();
  /// Does so until then, or throws.
  void AnswerUntil(const Function<bool()>& test, double seconds = 60);
  /// With the stick on the screen, or whatever else a journey is played with.
  virtual void Steer(Vector2 way);
  /// Steers towards a place, around what stands in the way. Stands still there, and gives true.
  bool HeadFor(Vector3 place, float near = 1);
  /// Throws when it doesn't come there.
  void WalkTo(Vector3 place, float near = 1, double seconds = 60);
  /// The button of the next blow: two strikes, then a skill. Null while the screen doesn't show it.
  SceneObject* NextBlow();
  /// The nearest whom it may hit, or null.
  static FieldPlayerController* NearestFoe();
  /// Goes there, and strikes. False when nobody is there.
  bool Fight();
  /// Presses it at once: what flickers or moves is gone before a second look. False when it can't be pressed.
  bool Tap(SceneObject* button);
  void Stand() { Steer({}); }

  /// Presses something that may not be there any more: something else has come up meanwhile, or the player has fallen.
  void Attempt(const Function<void()>& press);

 private:
  static std::string accountName();
  void LeaveTrace();
  size_t blows = 0;
  std::vector<Vector3> way;  // where it still has to pass
};
