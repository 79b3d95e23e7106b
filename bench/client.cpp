/*
 * Plays the client against a world in a second process and reports processor time per frame or
 * time until something appears. `main` either becomes that world, when `World` starts this same
 * executable with `--world`, or runs the benchmarks. A `Player` prepares folder, ports and
 * account, starts the world, then subscribes to the latch and the draw of the loop, between which
 * a frame's cost is measured. `Press` and `GoTo` restart the clock and the sums, so figures must
 * be read before the next of them. Times are kept in seconds; goals and counters of time are in
 * milliseconds.
 */
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include "api/Maps.h"
#include "api/OwnCharacter.h"
#include "app/AccountInfo.h"
#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "app/SceneStart.h"
#include "core/LoadedText.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "engine/Configuration.h"
#include "engine/File.h"
#include "engine/KeyValueStore.h"
#include "engine/Network.h"
#include "engine/Window.h"
#include "field/MobManager.h"
#include "field/OPCManager.h"
#include "field/SceneManager.h"
#include "localworld/Bundles.h"
#include "localworld/DataSet.h"
#include "localworld/Field.h"
#include "localworld/Items.h"
#include "localworld/Neighbours.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "social/Chat.h"
#include "tests/Journey.h"
#include "ui/framework/CanvasManager.h"

/// The whole client as a player has it, each figure beside its goal, in
/// milliseconds. The world is a process of its own, and frames last as long as
/// on a screen. What a frame costs is the processor time of the client's own
/// thread, without what the graphics card does.
namespace {

using localworld::GameServer;
constexpr int32_t home = 10101, meadow = 10201;

// Counts the calling thread alone, so sleeping and the work of other threads add nothing.
// Differences of two calls have a meaning, single values don't.
double ProcessorTime() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

/// Files and ports that nobody else has, gone at the end.
struct NewUser {
  std::filesystem::path folder;
  NewUser() {
    // `mkdtemp` writes the chosen name over the six X's, so it needs a string that can be changed.
    std::string pattern = std::filesystem::temp_directory_path() / "bench.XXXXXX";
    folder = mkdtemp(pattern.data());
    // Set before the settings are loaded, and inherited by the processes started later, which is
    // how client and world come to share one folder.
    for (auto place : {"XDG_CONFIG_HOME", "XDG_DATA_HOME"}) setenv(place, folder.c_str(), true);
    // The path is relative, so the benchmarks have to be started where `assets` lies.
    auto file = ReadFile("assets/client.json").value();
    std::string settings(file.begin(), file.end());
    // Both listeners are open at once, so the two ports can't be the same.
    TcpListener game, web;
    // The ports are exchanged as plain text: these very digits have to stand in the settings file,
    // or the client keeps the ports it finds there.
    ReplaceAll(settings, "30501", std::to_string(game.port()));
    ReplaceAll(settings, "30502", std::to_string(web.port()));
    std::filesystem::create_directories(folder / "waylantern");
    ReplaceFile(folder / "waylantern/client.json", settings);
    Configuration::Load();
  }
  ~NewUser() {
    // The store is closed before its folder is removed.
    KeyValueStore::CloseLocal();
    std::filesystem::remove_all(folder);
  }
};

using Life = void(GameServer&);
void Usual(GameServer&) {}
// Runs in each round of the world, so wounds don't add up over a long fight.
void Protect(GameServer& game) { game.clients[0]->character()->wounds = 0; }
void Crowd(GameServer& game);

/// The world, in a process that shares nothing with the client: this program
/// once more, see `main`.
struct World {
  pid_t process;
  // A function pointer means nothing to another process, so the hook travels as a word that `main`
  // turns back into a function. A new hook has to be added in both places; one that is missing
  // here becomes "usual".
  explicit World(Life* live) {
    const char* arguments[] = {"benchmarks", "--world",
                               live == Crowd     ? "crowd"
                               : live == Protect ? "safe"
                                                 : "usual",
                               nullptr};
    // `posix_spawn` returns an error number instead of setting `errno`, so anything but zero is a
    // failure. `environ` hands on the folders that `NewUser` has set.
    if (posix_spawn(&process, "/proc/self/exe", nullptr, nullptr, const_cast<char**>(arguments), environ)) {
      throw std::runtime_error("the world doesn't start");
    }
  }
  // `Run` has no way out of its loop, so the process is killed. Waiting for it leaves no zombie
  // behind.
  ~World() { kill(process, SIGKILL), waitpid(process, nullptr, 0); }

  /// `live` is called in each frame in which somebody plays.
  static void Run(Life* live) {
    // If the benchmarks crash, no destructor runs; the kernel then ends the world along with its
    // parent.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    localworld::LoadData();
    GameServer game(Configuration::Number("gameServerPort"), Configuration::DataFolder() / "accounts");
    std::string host = Configuration::Text("webApiHost");
    // Takes the port behind the colon: "host:40123" gives 40123. Without a colon, `npos + 1` is 0
    // and the whole text is parsed.
    localworld::WebServer web(game, std::stoi(host.substr(host.find(':') + 1)));
    localworld::ServeBundles(web);
    localworld::ServeArchives(web, Configuration::DataFolder() / "data");
    AwaitedAnswer questions;
    for (Stopwatch watch;;) {
      // The rest has a deadline 5 ms ahead, and the watch tells how long the round really took, so
      // the world keeps pace with the clock even when a round takes longer.
      HttpRequest::Rest(std::chrono::steady_clock::now() + std::chrono::milliseconds(5));
      double passed = watch.seconds();
      watch.Restart();
      Loop::Frame(passed);
      Loop::Frame(0);  // what has just arrived is answered, too
      if (!game.clients.empty() && game.clients[0]->character()) live(game);
    }
  }
};

/// What the graphics card has to do, and the processor does here, counts for nothing.
struct CardsWork {
  // Static, because the lambdas put in place of GL functions capture nothing. It is zeroed when a
  // frame begins and taken off when it ends: 5 ms with 2 ms of texture storage in them count as 3.
  static inline double time = 0;
  double begun = ProcessorTime();
  ~CardsWork() { time += ProcessorTime() - begun; }
};

/// Somebody with some experience and a full bag, at home.
struct Player : NewUser, Journey {
  // A GoogleTest fixture leaves this pure virtual; without a body no `Player` could be created.
  void TestBody() override {}

  explicit Player(Life* live = Usual) {
    // The first visit takes place in this process, where `account()` can be reached. It has to be
    // furnished and left before the world starts elsewhere, with memory of its own.
    ComeBack(0);
    ComeHome();
    Furnish(account());
    Quit();
    Configuration::Load();
    outside.emplace(live);
    // The state of the first visit is set back and the start scenes are loaded again, so that the
    // second one begins like a fresh client.
    ServerInfo::currentServerInfo = GameConstants::PublicServerInfo();
    AccountInfo::inst() = {};
    Scenes::Load(RegisterStartScenes());
    // A frame costs what happens between latch and draw. Both listeners hold `this`, and as
    // members they end with it.
    starting = Loop::latch.Listen([this] { begun = ProcessorTime(), CardsWork::time = 0; });
    ending = Loop::draw.Listen([this] { EndFrame(); });
    ComeHome();
    Window::unseen = false;
    hand.Wait(1);  // the driver's functions are found at their first call
    longest = 0;
    // In libepoxy these names are function pointers, and the first call puts the driver's function
    // there. From here on nothing is drawn, just counted: 36 corners are one draw and 12
    // triangles. The replacements stay for later players, too.
    glDrawElements = [](GLenum, GLsizei corners, GLenum, const void*) { ++draws, triangles += corners / 3; };
    glDrawArrays = [](GLenum, GLint, GLsizei corners) { ++draws, triangles += corners / 3; };
    glClear = [](GLbitfield) {};
    glBlitFramebuffer = [](GLint, GLint, GLint, GLint, GLint, GLint, GLint, GLint, GLbitfield, GLenum) {};
    glGenerateMipmap = [](GLenum) {};
    // Being static, it is filled by the first `Player` alone. A second one would find the
    // replacement here, which would then call itself without end. Calling a pointer that epoxy
    // hasn't resolved yet would overwrite the replacement, hence the second of waiting above.
    static auto storage2D = glTexStorage2D;
    glTexStorage2D = [](GLenum target, GLsizei levels, GLenum format, GLsizei width, GLsizei height) {
      CardsWork memory;
      storage2D(target, levels, format, width, height);
    };
    static auto storage3D = glTexStorage3D;
    glTexStorage3D = [](GLenum target, GLsizei levels, GLenum format, GLsizei width, GLsizei height, GLsizei depth) {
      CardsWork memory;
      storage3D(target, levels, format, width, height, depth);
    };
  }
  ~Player() override { Quit(); }

  // Fills the bag up to 2,000 pieces of equipment and puts 1,000 offers on the market. The game
  // data must be loaded and contain some equipment, since the kinds are dealt out with a modulo.
  static void Furnish(localworld::Account& account) {
    constexpr int things = 2000, offers = 1000;
    std::vector<int32_t> kinds;
    for (auto* element : gr().itemData.values()) {
      if (element->isEquipment()) kinds.push_back(element->itemNo);
    }
    auto& bag = account.Items(InventoryType::BAG_EQUIP);
    bag.capacity = 2 * things;  // nobody goes into battle with a full one
    // Counts from what is already in the bag: with 5 items there, the first new one has index 5
    // and the unique number 100,005. So the numbers given here don't repeat.
    for (size_t i = bag.items.size(); i < things; ++i) {
      bag.items.push_back(localworld::NewItem(kinds[i % kinds.size()]));
      bag.items.back().itemUniqueNo = 100'000 + static_cast<int64_t>(i);
    }
    for (int i = 0; i < offers; ++i) {
      localworld::Offer offer{2000 + i, 9001, localworld::NewItem(2010011), 1};
      // A range far from that of the bag, 1,500,000,000 to 1,500,000,999, which still fits into an
      // `int`.
      offer.item.itemUniqueNo = 1'500'000'000 + i;
      offer.price = 100 + i;
      // A little more than two days from now, so no offer runs out during a measurement.
      offer.until = static_cast<int32_t>(std::time(nullptr)) + 200'000;
      account.market.push_back(offer);
    }
  }

  // Called at each draw. The cost is taken first, so counting texts and waiting for the next frame
  // aren't part of it.
  void EndFrame() {
    cost = ProcessorTime() - begun - CardsWork::time, spent += cost;
    longest = std::max(longest, cost);
    // Just a growing count moves the time: going from 12 to 15 texts at 0.4 s sets 0.4, going back
    // to 14 changes nothing. After things have settled, this is when the last text came.
    if (size_t count = Hand::Reads().size(); std::exchange(texts, count) < count) lastText = released.seconds();
    if (size_t count = Written(); std::exchange(written, count) < count) lastWritten = released.seconds();
    if (isBusy)
      while (frame.seconds() < 1.0 / 60) continue;
    if (!isBusy) Window::Present();
    // Read after the waiting, so it is the full length of the frame; the measuring loops pass it
    // to the next `Loop::Frame`.
    frameTime = frame.seconds();
    frame.Restart();
  }
  /// How many texts there are, whether or not they have faded in yet.
  static size_t Written() {
    return std::ranges::count_if(CanvasManager::instance().object().GetAllBelow<Label>(),
                                 [](Label* label) { return !label->text().empty(); });
  }
  /// Seconds from the release until it is true.
  double Until(const Function<bool()>& test) {
    // The exception ends this benchmark by way of `Try`, which marks it as skipped.
    if (!hand.WaitUntil(test, 60)) throw Hand::Stuck("it takes too long");
    return released.seconds();
  }
  // Waits up to 20 seconds until the thing is seen with nothing in front of it, then touches it
  // for 0.05 s.
  void Press(const char* what) {
    constexpr int finger = 5;
    auto isFree = [&] { return hand.Sees(what) && Hand::Obstacle(*hand.Find(what)).empty(); };
    if (!hand.WaitUntil(isFree, 20)) throw Hand::Stuck(fmt::format("\"{}\" can't be pressed", what));
    hand.Wait(0.3);
    // Looked up again, since it may have moved during the wait.
    Input::script.Touch(finger, Hand::MiddleOf(*hand.Find(what)));
    hand.Wait(0.05);
    Input::script.Lift(finger);
    // The clock starts at the release, so neither the waiting nor the touch counts.
    Restart();
  }
  // `longest` is left alone: it covers everything since somebody last set it to zero.
  void Restart() { released.Restart(), lastText = lastWritten = spent = 0, draws = triangles = 0; }
  // Returns when the field has changed, which may be before one can walk. A following `Until`
  // still counts from the order to go.
  void GoTo(int32_t field) {
    Restart();
    CommonApi::MapChange(field);
    Until([=] { return OwnField() == field; });
  }

  // Optional, because the world may start only after the first visit. Declared before the
  // subscriptions, so it outlives them.
  std::optional<World> outside;
  Subscription starting, ending;
  Stopwatch frame, released;
  bool isBusy = false;  ///< between frames, so that figures don't tell how well
                        ///< this machine wakes up
  double begun = 0, cost = 0, spent = 0, longest = 0, lastText = 0, lastWritten = 0;
  size_t texts = 0, written = 0;
  static inline int64_t draws = 0, triangles = 0;
};

void Report(benchmark::State& state, double goal, const Player& player) {
  state.counters["goal"] = goal;
  state.counters["longest frame"] = player.longest * 1000;
}

/// What goes wrong ends one of them, not all.
template <auto measure>
void Try(benchmark::State& state, const auto&... arguments) {
  // `measure` creates its `Player` in here, so a failed login is caught as well, and the
  // destructors have cleaned up before the next benchmark.
  try {
    measure(state, arguments...);
  } catch (const std::exception& error) {
    state.SkipWithError(error.what());
  }
}

// The function is a template argument, so each gets a wrapper of its own, and `Name` gives it back
// a readable name. The count is fixed because the library would otherwise choose one, and rounds
// take real seconds.
#define MEASURE(function, times) \
  BENCHMARK(Try<function>)->Name(#function)->UseManualTime()->Iterations(times)->Unit(benchmark::kMillisecond)

/// From the start of the program to a title that can be pressed.
void ClientStarts(benchmark::State& state) {
  NewUser user;
  std::filesystem::path programs = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  pid_t world = fork();
  // `execl` returns only if it fails; `_exit` then keeps the child from going on as a second
  // benchmark.
  if (world == 0) _exit(execl((programs / "localworld").c_str(), "localworld", nullptr));
  auto start = [&, watch = Stopwatch()]() mutable {
    watch.Restart();
    double ready = 0;
    FILE* said = popen(((programs / "client").string() + " --offscreen --until SceneTitle 2>&1").c_str(), "r");
    for (char line[1000]; fgets(line, sizeof line, said);) {
      // The time is taken when the line arrives, so closing the client isn't counted. Reading goes
      // on to the end, or `pclose` could wait for a client stuck on a full pipe.
      if (strstr(line, "is ready")) ready = watch.seconds();
    }
    if (pclose(said) || !ready) state.SkipWithError("the client doesn't start");
    return ready;
  };
  start();  // agrees to the terms, and loads what is to be loaded
  state.counters["goal"] = 1000;
  for (auto _ : state) state.SetIterationTime(start());
  kill(world, SIGTERM), waitpid(world, nullptr, 0);
}
MEASURE(ClientStarts, 5);

/// From the release of the press until the last text stands there.
void Open(benchmark::State& state, double goal, const std::vector<const char*>& taps) {
  Player player;
  for (int i = 0; i < 1000; ++i) {
    Chat::AddMessage("Brannoch", fmt::format("Line {}: mind the puddles.", i), ChatType(ChatType::SHOUT), 9001);
  }
  for (auto _ : state) {
    // Each press restarts the clock, so with "Market" and "Market: buy" the second one is
    // measured. The 2.5 seconds leave time for texts to come in.
    for (auto* tap : taps) player.Press(tap), player.hand.Wait(2.5);
    state.SetIterationTime(player.lastText);
    state.counters["before they fade in"] = player.lastWritten * 1000;
    Report(state, goal, player);
    player.ComeHome();
  }
}
// `BENCHMARK_CAPTURE` needs a plain function, so the exceptions are caught here instead of in
// `MEASURE`.
void ClientOpens(benchmark::State& state, double goal, std::vector<const char*> taps) { Try<Open>(state, goal, taps); }
#define OPENS(name, goal, ...)                              \
  BENCHMARK_CAPTURE(ClientOpens, name, goal, {__VA_ARGS__}) \
      ->UseManualTime()                                     \
      ->Iterations(5)                                       \
      ->Unit(benchmark::kMillisecond)
OPENS(Bag, 450, "Bag");
OPENS(Market, 1000, "Market", "Market: buy");
OPENS(SeasonPass, 450, "Season pass");
OPENS(Chat, 450, "_chatButton");

/// From the order to go until the player can walk there, or press something.
void ClientChangesFields(benchmark::State& state) {
  Player player;
  bool isHome = true;
  for (auto _ : state) {
    // Turned before the trip, so the first goes to the meadow; six rounds are three there and
    // three back.
    isHome = !isHome;
    player.GoTo(isHome ? home : meadow);
    state.SetIterationTime(player.Until([&] { return isHome ? player.IsHome() : player.IsFree(); }));
    Report(state, 1000, player);
    // The time is already set, so settling down for the next trip doesn't count.
    isHome ? player.ComeHome() : player.hand.Wait(2);
  }
}
MEASURE(ClientChangesFields, 6);

// The player must already be where it shall be measured. Ten seconds let loading die down, then
// one iteration is one frame, whose cost `EndFrame` leaves in `player.cost`.
void MeasureFrames(benchmark::State& state, Player& player, double goal) {
  player.isBusy = true;
  player.hand.Wait(10);
  player.longest = 0;
  for (auto _ : state) {
    Loop::Frame(player.frameTime);
    state.SetIterationTime(player.cost);
  }
  Report(state, goal, player);
  state.counters["others"] = static_cast<double>(OPCManager::inst->opcList().size());
  state.counters["monsters"] = static_cast<double>(SceneManager::mobManager->spownMonsterList().size());
}

/// As many as the client shows, before the camera, moving and fighting.
void Crowd(GameServer& game) {
  constexpr int people = 25, monsters = 25;
  localworld::Character& player = *game.clients[0]->character();
  player.wounds = 0;
  // Called in every round, but nothing can be placed before the client is ready in the meadow.
  if (player.ground().field != meadow || !game.clients[0]->isReady) return;
  localworld::Field& field = game.fields->At({meadow});
  // With 25 people there the work is done; any other number has the field filled anew.
  if (field.walkers.size() == people) return;
  Quaternion view = Quaternion::Euler({0, gr().constData.quarterViewAngle().y, 0});
  auto place = [&](int i) {
    // The root spreads them evenly over a wedge that widens with the distance, and the multiples
    // of 0.618 keep neighbours in the list apart. For i = 10, away is 3 + 15 * 0.632 = 12.5 and
    // across 0.18 - 0.5 = -0.32, which is 4 units to the side.
    float away = 3 + 15 * std::sqrt(static_cast<float>(i) / people), across = std::fmod(i * 0.618f, 1.f) - 0.5f;
    return player.position + view * Vector3{across * away, 0, away};
  };
  field.walkers.clear();
  for (int i = 0; i < people; ++i) {
    localworld::Neighbour who{20000 + i, "Wanderer", 10 + i, 1 + i % 3, 1, 0, "", 0, i % 2};
    game.fields->Join({meadow}, who, 1 + i % 2, place(i));
  }
  while (field.monsters.size() < monsters) game.fields->Summon({meadow}, 0);
  // Summoning may bring more than one at a time, so the surplus is cut off.
  field.monsters.resize(monsters);
  // With its old goal, a monster would set off from its new place at once.
  for (int i = 0; i < monsters; ++i) field.monsters[i].position = field.monsters[i].goal = place(i);
}
void ClientOnTheFullestField(benchmark::State& state) {
  Player player(Crowd);
  player.GoTo(meadow);
  player.Until([&] { return player.IsFree(); });
  MeasureFrames(state, player, 0.8);
}
MEASURE(ClientOnTheFullestField, 600);

void EnterAMatch(Player& player) {
  player.hand.Tap("To the lobby");
  auto inLobby = [] {
    UIPanel* panel = CanvasManager::instance().focusedUIPanel();
    return panel && panel->object().name() == "LobbyFrameWindow";
  };
  // Windows may still open over the lobby. It counts as reached when it has kept the focus for
  // five seconds; otherwise the questions are answered again.
  do {
    player.AnswerUntil(inLobby);
  } while (player.hand.WaitUntil([&] { return !inLobby(); }, 5));
  player.hand.Tap("Dungeons");
  player.hand.Wait(2);
  // From here on, the longest frame is that of the way into the match.
  player.longest = 0;
  player.Press("Start");
  player.Until([&] { return player.hand.Sees("Ready"); });
  player.Press("Ready");  // or the others wait for a minute
  player.Until([&] { return GameSystem::dungeonController && player.IsFree(); });
}
void ClientInAMatch(benchmark::State& state) {
  Player player(Protect);
  EnterAMatch(player);
  state.counters["longest frame of the way"] = player.longest * 1000;
  MeasureFrames(state, player, 0.3);
}
MEASURE(ClientInAMatch, 600);

/// The longest frame of all that one does.
void ClientForAQuarterOfAnHour(benchmark::State& state) {
  Player player(Protect);
  for (auto _ : state) {
    // The time is checked between rounds, so the last round is played to its end.
    for (Stopwatch time; time.seconds() < 900;) {
      for (auto* menu : {"Bag", "Shop", "Season pass", "Friends", "Gallery"}) {
        player.Press(menu);
        player.hand.Wait(3);
        player.ComeHome();
      }
      player.GoTo(meadow);
      for (double end = frameClock.realTime + 60; frameClock.realTime < end;) {
        // With nothing to fight, frames have to pass all the same, or the clock of this loop would
        // stand still.
        if (!player.Fight()) player.hand.Wait(0.2);
      }
      player.Stand();
      player.GoTo(home);
      player.ComeHome();
    }
    state.SetIterationTime(player.longest);
  }
  state.counters["goal"] = 16.7;
}
MEASURE(ClientForAQuarterOfAnHour, 1);

/// The processor time of a second, and what a frame draws.
void StayAtHome(benchmark::State& state, const char* menu) {
  Player player;
  if (menu) player.Press(menu);
  player.hand.Wait(5);
  for (auto _ : state) {
    Window::frameRate = static_cast<int>(state.range(0));
    player.Restart();
    int frames = 0;
    for (; player.released.seconds() < 5; ++frames) Loop::Frame(player.frameTime);
    // Processor time per second of real time: 0.03 s spent in 5 s are 6 ms, just the goal at 30
    // frames.
    state.SetIterationTime(player.spent / 5);
    state.counters["draws"] = static_cast<double>(player.draws / frames);
    state.counters["triangles"] = static_cast<double>(player.triangles / frames);
  }
  Report(state, state.range(0) == 30 ? 6 : 10, player);
}
void ClientAtHome(benchmark::State& state, const char* menu) { Try<StayAtHome>(state, menu); }
BENCHMARK_CAPTURE(ClientAtHome, Alone, nullptr)
    ->Arg(30)
    ->Arg(60)
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ClientAtHome, WithABag, "Bag")
    ->Arg(30)
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

}  // namespace

int main(int count, char** arguments) {
  // Asked before the library sees the arguments, because it would refuse `--world`. `Run` doesn't
  // return, so a world never gets to the benchmarks.
  if (count > 2 && arguments[1] == std::string_view("--world")) {
    std::string_view life = arguments[2];
    World::Run(life == "crowd" ? Crowd : life == "safe" ? Protect : Usual);
  }
  benchmark::Initialize(&count, arguments);
  if (benchmark::ReportUnrecognizedArguments(count, arguments)) return 1;
  benchmark::RunSpecifiedBenchmarks();
}
