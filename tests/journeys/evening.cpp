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

  hand.Tap("Bag");
  hand.Tap("staff-gold");
  hand.Tap("Lock / unlock");
  See("lockIcon");
  hand.Tap("bow-violet");
  hand.Tap("Sell");
  hand.Tap("Yes");
  See("is sold.");
  Picture("sold");
  ComeHome();
  hand.Tap("Blacksmith");
  hand.Tap("Upgrade");
  hand.Tap("staff-gold");
  hand.Tap("Upgrade");
  hand.Tap("Choose for me");
  Picture("upgrade");
  hand.Tap("upgradeButton");
  See("Upgraded");
  Picture("upgraded");
  ComeHome();

  hand.Tap("Shop");
  hand.Tap("Weapon crates");
  hand.Tap("Buy");
  hand.Tap("Yes");
  See("You have bought Weapon crates.");
  Picture("bought");
  ComeHome();
  hand.Tap("Market");
  See("Market: buy");
  Picture("hub");
  hand.Tap("Market: buy");
  hand.Tap("sword-blue");
  hand.Tap("Buy");
  hand.Tap("Yes");
  See("You have bought it.");
  Picture("market");
  ComeHome();
}

}  // namespace
