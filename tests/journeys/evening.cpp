#include "tests/Journey.h"

namespace {

/// Somebody who comes home from work and plays for a while.
struct journeys : Journey {
  /// Yesterday the character was made, and has come far since.
  void ComeBack() {
    Start();
    ComeHome();
    account().progress.day -= 1;
    account().characters.at(0).info.inLv = 30;
    world->accounts.Save();
    Quit();
    Start();
  }
};

TEST_F(journeys, AnEvening) {
  ComeBack();
  hand.patience = 60;  // until the title is there
  hand.Tap("Tap to start");
  hand.patience = 20;
  See("Your gift for today", 60);
  Picture("gift");
  ComeHome();
  hand.Tap("Menu_Mail");
  hand.Tap("Receive all");
  hand.Tap("Yes");
  See("You have received everything.");
  Picture("mail");
  ComeHome();
  hand.Tap("First steps");
  hand.Tap("Receive");
  See("You received these items.");
  Picture("missions");
  ComeHome();
}

}  // namespace
