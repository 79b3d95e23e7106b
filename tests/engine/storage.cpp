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

/// Starts a process that saves one state after another, kills it at a random moment, and looks at what it left.
void KillWhileSaving(int times, uint32_t seed) {
  auto file = Configuration::DataFolder() / std::to_string(seed);
  auto* saved = static_cast<std::atomic<int>*>(
      mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  std::mt19937 random(seed);
  while (times--) {
    int before = *saved;
    pid_t writer = fork();
    if (!writer) {
      KeyValueStore store(file);
      for (int state = before + 1;; ++state) {
        for (int key = 0; key < 20; ++key) store.SetInt(std::to_string(key), state);
        store.Save();
        *saved = state;
      }
    }
    while (*saved == before) usleep(10);
    usleep(random() % 500);
    kill(writer, SIGKILL);
    waitpid(writer, nullptr, 0);
    KeyValueStore store(file);
    int state = store.GetInt("0");
    ASSERT_TRUE(state == *saved || state == *saved + 1) << state << " after " << *saved;
    for (int key = 0; key < 20; ++key) ASSERT_EQ(store.GetInt(std::to_string(key)), state);
    *saved = state;
  }
}

TEST(engine_storage, AProcessKilledAtAnyMomentLeavesTheLastSavedStateWhole) {
  std::vector<pid_t> groups;  // side by side, for the time it takes
  for (uint32_t group = 0; group < 8; ++group) {
    groups.push_back(fork());
    if (groups.back()) continue;
    KillWhileSaving(125, group);
    _exit(HasFailure());
  }
  for (pid_t group : groups) {
    int status = -1;
    waitpid(group, &status, 0);
    EXPECT_EQ(status, 0);
  }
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
  Write(own, "{ broken");
  Configuration::Load();
  EXPECT_TRUE(log.Has(own.string()));
  EXPECT_EQ(Configuration::Text("gameServerHost"), "127.0.0.1");
}

}  // namespace
