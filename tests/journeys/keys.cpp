#include "api/OwnCharacter.h"
#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalObjectController.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "engine/Canvas.h"
#include "engine/Controls.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/IMainUI.h"
#include "localworld/Field.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "tests/Journey.h"
#include "ui/framework/CanvasManager.h"
#include "ui/framework/FrameWindowAbstract.h"

namespace {

/// A device without pointing: four ways, one to choose, one to leave; for a battle one to strike, and one for what
/// lies at one's feet.
struct Device {
  const char* name;
  Function<void(Hand&)> up, down, left, right, choose, leave, strike, use;
  Function<void(Hand&, Vector2)> steer;
};
template <class Control>
Device With(const char* name, std::array<Control, 8> controls, Function<void(Hand&, Vector2)> steer) {
  auto strike = [&](size_t i) { return [control = controls[i]](Hand& hand) { hand.Strike(control); }; };
  return {name, strike(0), strike(1), strike(2), strike(3), strike(4), strike(5), strike(6), strike(7), steer};
}

std::vector<Device> Devices() {
  auto hold = [](Key key, bool down) { down ? Input::script.Press(key) : Input::script.Release(key); };
  auto walk = [=](Hand&, Vector2 way) {
    constexpr float aslant = 0.4f;
    hold(Key::W, way.y > aslant), hold(Key::S, way.y < -aslant);
    hold(Key::D, way.x > aslant), hold(Key::A, way.x < -aslant);
  };
  auto tilt = [](Hand& hand, Vector2 way) { hand.Tilt(Pad::LeftX, way.x), hand.Tilt(Pad::LeftY, -way.y); };
  using enum Pad::Button;
  return {With<Key>(
              "keyboard",
              {Key::UpArrow, Key::DownArrow, Key::LeftArrow, Key::RightArrow, Key::Return, Key::Escape, Key::Z, Key::E},
              walk),
          With<Pad::Button>("pad", {DpadUp, DpadDown, DpadLeft, DpadRight, South, East, East, LeftShoulder}, tilt)};
}

struct journeys_keys : Journey {
  const Device* played = nullptr;

  void Steer(Vector2 way) override { played ? played->steer(hand, way) : Journey::Steer(way); }
  static SceneObject* chosen() { return EventSystem::current().selected(); }

  /// Moves towards what is seen there, one step after the other.
  bool Reach(const Device& device, const std::string& text) {
    SceneObject* goal = hand.Find(text);
    for (; goal && !goal->Get<Selectable>(); goal = goal->parent()) {
    }
    for (int steps = 0; goal && steps < 30; ++steps) {
      SceneObject* before = chosen();
      if (before == goal) return true;
      Vector2 way = before ? Hand::MiddleOf(*goal) - Hand::MiddleOf(*before) : Vector2{0, 1};
      auto& beside = way.x > 0 ? device.right : device.left;
      auto& above = way.y > 0 ? device.up : device.down;
      bool isWide = std::abs(way.x) > std::abs(way.y);
      (isWide ? beside : above)(hand);
      if (chosen() == before) (isWide ? above : beside)(hand);
    }
    return false;
  }

  /// From every control that keys lead to, presses all four ways. Tells where the hand gets lost, from where nothing
  /// leads back, and what can be pressed by a finger alone.
  std::vector<std::string> Lost(const Device& device) {
    std::vector<std::string> faults;
    auto tell = [&](SceneObject& object, const char* fault) {
      auto* label = object.GetBelow<Label>();
      faults.push_back(fmt::format("{} \"{}\" {}", object.name(), label ? label->text() : "", fault));
    };
    device.down(hand);  // the first press only wakes the cursor
    std::vector<Ref<SceneObject>> found{chosen()};
    std::vector<std::pair<size_t, size_t>> ways;
    auto place = [&](SceneObject* object) {
      return static_cast<size_t>(std::ranges::find_if(found, [=](auto& one) { return one == object; }) - found.begin());
    };
    for (size_t i = 0; i < found.size(); ++i) {
      for (auto* move : {&device.up, &device.down, &device.left, &device.right}) {
        if (!found[i] || !found[i]->active()) break;
        found[i]->Get<Selectable>()->Select();
        hand.Wait(0.05);
        (*move)(hand);
        if (!chosen() || !chosen()->Get<Selectable>()->IsInteractable()) {
          tell(*found[i], "loses the hand");
          continue;
        }
        size_t next = place(chosen());
        if (next == found.size()) found.emplace_back(chosen());
        ways.emplace_back(i, next);
      }
    }
    std::set<size_t> leadBack{0};
    for (size_t before = 0; before != leadBack.size();) {
      before = leadBack.size();
      for (auto [from, to] : ways) {
        if (leadBack.contains(to)) leadBack.insert(from);
      }
    }
    for (size_t i = 0; i < found.size(); ++i) {
      if (found[i] && !leadBack.contains(i)) tell(*found[i], "leads nowhere back");
    }
    for (Canvas* canvas : Canvas::roots()) {
      for (auto* control : canvas->object().GetAllBelow<Selectable>()) {
        SceneObject& object = control->object();
        bool isPart = object.parent()->GetAbove<Selectable>();  // of a row that says the same
        if (!isPart && Hand::Obstacle(object).empty() && place(&object) == found.size())
          tell(object, "is out of reach");
      }
    }
    return faults;
  }

  /// Defeats somebody, opens a chest, takes the first way out, and answers what is asked until all is said. Gives
  /// whether it got out.
  bool PlayMatch(const Device& device) {
    using enum PvPvEBattleRoyalObjectElement::ObjectType;
    frameTime = 1.0 / 15;
    bool hasFought = false, isRich = false, isOut = false;
    Ref<FieldPlayerController> foe;
    Vector3 stood;
    for (double end = frameClock.realTime + 900; GameSystem::dungeonController; hand.Wait(0.1)) {
      if (frameClock.realTime > end) throw Hand::Stuck("the match has no end");
      isOut |= hand.Sees("Escaped");
      if (!dynamic_cast<IMainUI*>(CanvasManager::instance().focusedUIPanel())) {
        hand.Sees("Close") ? void(Reach(device, "Close")) : device.up(hand);
        (hand.Sees("Watch the others?") ? device.leave : device.choose)(hand);
        hand.Wait(0.5);
        continue;
      }
      if (!IsFree()) continue;
      // No blow and no dark breaks off what it does: how it ends is no matter of luck.
      world->fields->At(world->clients.at(0)->character()->ground()).isWatched = true;
      if (!hasFought) {
        bool isFoe = foe && foe->teamType != PlayerController::inst->teamType;  // it may have changed sides
        if (!isFoe) foe = NearestFoe();
        if (foe && HeadFor(foe->object().position(), 1.8f)) device.strike(hand), hand.Wait(0.3);
        hasFought = foe && foe->isDead;
        continue;
      }
      Vector3 here = PlayerController::inst->object().position();
      if (Distance(here, std::exchange(stood, here)) < 0.1f) {  // a wall or somebody bars the way
        Steer({Random::Range(-1.f, 1.f), Random::Range(-1.f, 1.f)});
        hand.Wait(Random::Range(0.5f, 2.f));
      }
      auto goals = SceneManager::battleRoyalObjectManager->GetObjects([&](auto& object) {
        auto kind = object.element->type;
        return object.isIntaractable() && object.hasInteractCondition() &&
               (isRich ? kind == PortalBlue || kind == PortalRed : kind == TreasureBox);
      });
      auto goal = std::ranges::min_element(goals, {}, [](auto* one) { return one->toPlayerDistSqr(); });
      if (goal == goals.end() || !HeadFor((*goal)->position(), 1)) continue;
      device.use(hand);
      constexpr double longest = 8;
      isRich |=
          hand.WaitUntil([&, goal = Ref(*goal)] { return !IsFree() || !goal || !goal->isIntaractable(); }, longest);
    }
    frameTime = 1.0 / 30;
    return isOut;
  }
};

TEST_F(journeys_keys, ReachUseAndLeaveEachMenu) {
  Start();
  ComeHome();
  for (auto& device : Devices()) {
    for (const char* menu : {"Missions", "Shop", "Friends", "Bag", "Character", "Equipment", "Blacksmith", "Workshop",
                             "Gallery", "Lucky box", "Season pass", "First steps", "Menu_Mail"}) {
      SCOPED_TRACE(fmt::format("{} with the {}", menu, device.name));
      device.down(hand);  // the first press only wakes the cursor
      ASSERT_TRUE(Reach(device, menu)) << "it stays at " << (chosen() ? chosen()->name() : "nothing");
      device.choose(hand);
      auto window = [] { return dynamic_cast<FrameWindowAbstract*>(CanvasManager::instance().focusedUIPanel()); };
      ASSERT_TRUE(hand.WaitUntil(window, 20)) << "it doesn't open";
      bool isChosen = false;
      for (int tries = 0; tries < 5 && !isChosen; ++tries) {  // not while it loads
        hand.Wait(1);
        device.down(hand);
        device.right(hand);
        isChosen = chosen() && window() && chosen()->IsBelow(&window()->object());
      }
      EXPECT_TRUE(isChosen) << "nothing is chosen";
      if (device.name == std::string("keyboard")) EXPECT_EQ(Lost(device), std::vector<std::string>{});
      Picture(fmt::format("{}-{}", device.name, menu));
      for (int tries = 0; tries < 5 && !IsHome(); ++tries) {
        device.leave(hand);
        hand.WaitUntil([this] { return IsHome(); }, 2);
      }
      ASSERT_TRUE(IsHome()) << "it doesn't close";
    }
  }
}

TEST_F(journeys_keys, SpeakToSomebody) {
  constexpr int32_t harbour = 10101, meadow = 10201;
  for (auto& device : Devices()) {
    SCOPED_TRACE(device.name);
    Start();
    ComeHome();
    auto speaks = [this] { return hand.Sees("I sail to the Windmill Meadow."); };
    for (int times = 0; times < 2; ++times) {
      device.down(hand);
      ASSERT_TRUE(Reach(device, "Ferryman")) << "it stays at " << (chosen() ? chosen()->name() : "nothing");
      Picture(fmt::format("{}-person", device.name));
      device.choose(hand);
      EXPECT_TRUE(hand.WaitUntil(speaks, 10));
      for (int tries = 0; tries < 20 && speaks(); ++tries) device.choose(hand), hand.Wait(1);
    }
    EXPECT_TRUE(hand.WaitUntil([] { return OwnField() == meadow; }, 20));
    account().characters.at(0).Move(localworld::Place::Entrance(harbour));
    world->accounts.Save();
    Quit();
  }
}

TEST_F(journeys_keys, AWholeMatch) {
  for (auto& device : Devices()) {
    SCOPED_TRACE(device.name);
    Start();
    ComeHome();
    played = &device;
    device.down(hand);
    ASSERT_TRUE(Reach(device, "To the lobby"));
    device.choose(hand);
    auto panel = [] { return CanvasManager::instance().focusedUIPanel(); };
    auto inLobby = [&] { return panel() && panel()->object().name() == "LobbyFrameWindow" && hand.Sees("Dungeons"); };
    double end = frameClock.realTime + 100;
    while (!GameSystem::dungeonController && frameClock.realTime < end) {
      hand.Wait(1);
      if (!inLobby()) {
        device.leave(hand);
      } else if (device.down(hand), !hand.Sees("Cancel") && Reach(device, "Start")) {
        device.choose(hand);
      }
    }
    ASSERT_TRUE(GameSystem::dungeonController) << "no battle begins";
    Picture(fmt::format("{}-battle", device.name));
    EXPECT_TRUE(PlayMatch(device));
    EXPECT_TRUE(hand.WaitUntil(inLobby, 30));
    played = nullptr;
    Quit();
  }
}

}  // namespace
