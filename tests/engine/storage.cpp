#include <sys/mman.h>
#include <sys/wait.h>

#include <fstream>

#include "engine/Configuration.h"
#include "engine/KeyValueStore.h"

namespace {

void Write(const std::filesystem::path& path, std::string_view text) {
  std::filesystem::create_directories(path.parent_path());
  std::ofstream(path) << text;
}

TEST(engine_storage, ValuesLastFromSaveToSave) {
  auto next = [] { return KeyValueStore(Configuration::DataFolder() / "store"); };
  std::string text("both \0 ' and 日本語", 22);
  {
    KeyValueStore store = next();
    store.SetInt("whole", -3);
    store.SetFloat("broken", 0.1f);
    store.SetText("text", text);
    store.SetInt("gone", 1);
    EXPECT_TRUE(store.Save());
    store.Delete("gone");
    store.SetInt("whole", 4);
    EXPECT_TRUE(store.Save());
    store.SetInt("whole", 5);
  }
  {
    KeyValueStore store = next();
    EXPECT_EQ(store.GetInt("whole"), 4);
    EXPECT_EQ(store.GetFloat("broken"), 0.1f);
    EXPECT_EQ(store.GetText("text"), text);
    EXPECT_FALSE(store.Has("gone"));
    EXPECT_EQ(store.GetInt("gone", 7), 7);
    EXPECT_EQ(store.GetText("whole", "another type"), "another type");
    store.DeleteAll();
    store.SetInt("new", 1);
    EXPECT_TRUE(store.Save());
  }
  EXPECT_FALSE(next().Has("whole"));
  EXPECT_TRUE(next().Has("new"));
}

TEST(engine_storage, ADamagedStoreIsPutAside) {
  auto file = Configuration::DataFolder() / "store";
  Write(file, std::string(5000, '?'));
  LogCapture log;
  {
    KeyValueStore store(file);
    store.SetInt("key", 1);
    EXPECT_TRUE(store.Save());
  }
  EXPECT_EQ(KeyValueStore(file).GetInt("key"), 1);
  EXPECT_EQ(std::filesystem::file_size(file.string() + ".damaged"), 5000u);
  EXPECT_EQ(log.lines.size(), 1u);
}

/// What the writers below share with the one that kills them.
struct Progress {
  std::atomic<int> saved = 0;
  std::atomic<bool> damaged = false;
};

/// Looks at what the writer before left, then saves one state after another.
[[noreturn]] void SaveForEver(const std::filesystem::path& file, Progress& progress) {
  alarm(240);  // if nobody is left to kill it
  KeyValueStore store(file);
  int state = store.GetInt("0");
  bool whole = state == progress.saved || state == progress.saved + 1;
  for (int key = 0; key < 20; ++key) whole &= store.GetInt(std::to_string(key)) == state;
  if (!whole) progress.damaged = true;
  for (;;) {
    ++state;
    for (int key = 0; key < 20; ++key) store.SetInt(std::to_string(key), state);
    if (store.Save()) progress.saved = state;
  }
}

TEST(engine_storage, AProcessKilledAtAnyMomentLeavesTheLastSavedStateWhole) {
  constexpr size_t stores = 8;  // side by side, for the time it takes
  void* shared = mmap(nullptr, sizeof(Progress[stores]), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  auto* progress = new (shared) Progress[stores];
  std::array<pid_t, stores> groups;
  for (size_t i = 0; i < stores; ++i) {
    if ((groups[i] = fork())) continue;
    alarm(240);
    auto file = Configuration::DataFolder() / std::to_string(i);
    std::mt19937 random(static_cast<uint32_t>(i));
    Stopwatch watch;  // a busy machine kills less often
    for (int kills = 0; kills < 125 && watch.seconds() < 60; ++kills) {
      int before = progress[i].saved;
      pid_t writer = fork();
      if (!writer) SaveForEver(file, progress[i]);
      while (progress[i].saved == before) usleep(10);
      usleep(random() % 500);
      kill(writer, SIGKILL);
      waitpid(writer, nullptr, 0);
    }
    _exit(0);
  }
  for (size_t i = 0; i < stores; ++i) {
    waitpid(groups[i], nullptr, 0);
    EXPECT_FALSE(progress[i].damaged);
    EXPECT_GT(progress[i].saved, 5);
  }
  munmap(shared, sizeof(Progress[stores]));
}

TEST(engine_storage, TheUsersSettingsGoOverThoseOfTheDeployment) {
  EXPECT_EQ(Configuration::Text("gameName"), "Waylantern");
  int port = Configuration::Number("gameServerPort");
  auto own = std::filesystem::path(getenv("XDG_CONFIG_HOME")) / "waylantern/client.json";
  Write(own, R"({"gameServerHost": "example.org"})");
  Configuration::Load();
  EXPECT_EQ(Configuration::Text("gameServerHost"), "example.org");
  EXPECT_EQ(Configuration::Number("gameServerPort"), port);
  LogCapture log;
  EXPECT_EQ(Configuration::Text("gameServerPort"), "");
  EXPECT_TRUE(log.Has("gameServerPort"));
  Write(own, R"({"gameServerPort": null})");
  Configuration::Load();
  EXPECT_EQ(Configuration::Number("gameServerPort"), 0);
  Write(own, "{ broken");
  Configuration::Load();
  EXPECT_TRUE(log.Has(own.string()));
  EXPECT_EQ(Configuration::Text("gameServerHost"), "127.0.0.1");
}

}  // namespace
