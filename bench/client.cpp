#include <benchmark/benchmark.h>
#include <epoxy/gl.h>
#include <signal.h>
#include <unistd.h>

#include "app/GameSystem.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "engine/Camera.h"
#include "engine/Configuration.h"
#include "engine/KeyValueStore.h"
#include "engine/Window.h"
#include "field/MobManager.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "localworld/Field.h"
#include "localworld/Items.h"
#include "localworld/Neighbours.h"
#include "net/NetManager.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "social/Chat.h"
#include "tests/Journey.h"
#include "ui/framework/CanvasManager.h"

/// The whole client as a player has it, each figure beside its goal in milliseconds. What is counted is the processor
/// time of its own thread and of the world that it plays in, without what the graphics card does.
namespace {

double ProcessorTime() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

/// Files of a new user, gone at the end.
struct NewUser {
  std::filesystem::path home;
  NewUser() {
    std::string pattern = std::filesystem::temp_directory_path() / "bench.XXXXXX";
    home = mkdtemp(pattern.data());
    for (auto folder : {"XDG_CONFIG_HOME", "XDG_DATA_HOME"}) setenv(folder, home.c_str(), true);
    Configuration::Load();
  }
  ~NewUser() {
    KeyValueStore::CloseLocal();
    std::filesystem::remove_all(home);
  }
};

/// Somebody with some experience, at home.
struct Player : NewUser, Journey {
  void TestBody() override {}

  Player() {
    ComeBack(0);
    ComeHome();
    Window::unseen = false;
    for (int i = 0; i < 3; ++i) Loop::Frame(frameTime);  // the driver's functions are found at their first call
    glDrawElements = [](GLenum, GLsizei, GLenum, const void*) {};
    glDrawArrays = [](GLenum, GLint, GLsizei) {};
    glClear = [](GLbitfield) {};
    glBlitFramebuffer = [](GLint, GLint, GLint, GLint, GLint, GLint, GLint, GLint, GLbitfield, GLenum) {};
  }
  ~Player() override { Quit(); }

  localworld::Character& character() { return account().characters.at(0); }
  /// Seconds of the longest frame on the way.
  double LongestFrame(const Function<void()>& way) {
    double start = 0, longest = 0;
    auto starting = Loop::latch.Listen([&] { start = ProcessorTime(); });
    auto ending = Loop::draw.Listen([&] { longest = std::max(longest, ProcessorTime() - start); });
    way();
    return longest;
  }
  void MeasureFrames(benchmark::State& state) {
    state.counters["goal"] = 4;
    for (auto _ : state) {
      character().wounds = 0;
      state.SetIterationTime(LongestFrame([] { Loop::Frame(1.0 / 60); }));
    }
    state.counters["others"] = OPCManager::inst->opcList().size();
    state.counters["monsters"] = SceneManager::mobManager->spownMonsterList().size();
  }
  /// Opens it from home, time and again.
  void MeasureOpening(benchmark::State& state, std::initializer_list<const char*> taps) {
    state.counters["goal"] = 33;
    for (auto _ : state) {
      state.SetIterationTime(LongestFrame([&] {
        for (auto& tap : taps) hand.Tap(tap);
        hand.Wait(2);
      }));
      ComeHome();
    }
  }
};

/// From the start of the program to a title that can be pressed, by the clock.
void ClientStarts(benchmark::State& state) {
  NewUser user;
  std::string folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  pid_t world = fork();
  if (world == 0) _exit(execl((folder + "/localworld").c_str(), "localworld", nullptr));
  std::string start = folder + "/client --offscreen --until SceneTitle";
  bool works = std::system(start.c_str()) == 0;  // agrees to the terms, and loads what is to be loaded
  state.counters["goal"] = 2000;
  for (auto _ : state) {
    Stopwatch watch;
    works &= std::system(start.c_str()) == 0;
    state.SetIterationTime(watch.seconds() - 1);  // so long it shows what it was to show
  }
  kill(world, SIGTERM);
  if (!works) state.SkipWithError("the client doesn't start");
}
BENCHMARK(ClientStarts)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

/// As many as the client shows, before the camera, moving and fighting.
void ClientOnTheFullestField(benchmark::State& state) {
  constexpr int32_t meadow = 10201;
  constexpr int people = 25, monsters = 25;
  Player player;
  player.world->fields->Send(*player.world->clients.at(0), localworld::Place::Entrance(meadow));
  player.AnswerUntil([&] { return NetManager::inst->fieldNo == meadow && player.IsFree(); }, 100);

  Vector3 ahead = Camera::main()->object().forward();
  ahead = Vector3{ahead.x, 0, ahead.z}.normalized();
  Vector3 from = PlayerController::inst->object().position(), side = Cross({0, 1, 0}, ahead);
  auto place = [&](int i) {
    float away = 3 + 15 * std::sqrt(static_cast<float>(i) / people), across = std::fmod(i * 0.618f, 1.f) - 0.5f;
    return from + ahead * away + side * (across * away);
  };
  localworld::Field& field = player.world->fields->At({meadow});
  field.walkers.clear();
  for (int i = 0; i < people; ++i) {
    localworld::Neighbour who{20000 + i, "Wanderer", 10 + i, 1 + i % 3, 1, 0, "", 0, i % 2};
    localworld::Walker walker{.character = localworld::CharacterOf(who), .seat = 100 + i, .team = 1 + i % 2};
    walker.character.position = walker.home = walker.goal = place(i);
    field.walkers.push_back(walker);
  }
  while (field.monsters.size() < monsters) player.world->fields->Summon({meadow}, 0);
  field.monsters.resize(monsters);
  for (int i = 0; i < monsters; ++i) field.monsters[i].position = field.monsters[i].goal = place(i);
  player.hand.Wait(20);
  player.MeasureFrames(state);
}
BENCHMARK(ClientOnTheFullestField)->UseManualTime()->Iterations(600)->Unit(benchmark::kMillisecond);

void ClientInAMatch(benchmark::State& state) {
  Player player;
  player.hand.Tap("To the lobby");
  auto inLobby = [] {
    UIPanel* panel = CanvasManager::instance().focusedUIPanel();
    return panel && panel->object().name() == "LobbyFrameWindow";
  };
  do {
    player.AnswerUntil(inLobby);
  } while (player.hand.WaitUntil([&] { return !inLobby(); }, 5));
  for (auto what : {"Dungeons", "Start"}) player.hand.Tap(what), player.hand.Wait(2);
  bool begins = player.hand.WaitUntil([&] { return GameSystem::dungeonController && player.IsFree(); }, 300);
  if (!begins) return state.SkipWithError("no match begins");
  player.hand.Wait(20);
  player.MeasureFrames(state);
}
BENCHMARK(ClientInAMatch)->UseManualTime()->Iterations(600)->Unit(benchmark::kMillisecond);

void ClientOpensABag(benchmark::State& state) {
  constexpr int things = 2000;
  Player player;
  auto& bag = player.account().Items(InventoryType::BAG_EQUIP);
  bag.capacity = things;
  while (bag.items.size() < things) {
    auto item = localworld::NewItem(bag.items.at(bag.items.size() % 5).itemNo);
    item.itemUniqueNo = 100000 + bag.items.size();
    bag.items.push_back(item);
  }
  player.MeasureOpening(state, {"Bag"});
}
BENCHMARK(ClientOpensABag)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

void ClientOpensTheMarket(benchmark::State& state) {
  Player player;
  for (int i = 0; i < 1000; ++i) {
    localworld::Offer offer{2000 + i, 9001, localworld::NewItem(2010011), 1};
    offer.item.itemUniqueNo = 1'500'000'000 + i;
    offer.price = 100 + i;
    offer.until = std::time(nullptr) + 200'000;
    player.account().market.push_back(offer);
  }
  player.MeasureOpening(state, {"Market", "Market: buy"});
}
BENCHMARK(ClientOpensTheMarket)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

void ClientOpensTheChat(benchmark::State& state) {
  Player player;
  for (int i = 0; i < 1000; ++i) {
    Chat::AddMessage("Brannoch", fmt::format("Line {}: mind the puddles.", i), ChatType(ChatType::SHOUT), 9001);
  }
  player.MeasureOpening(state, {"_chatButton"});
}
BENCHMARK(ClientOpensTheChat)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

}  // namespace
