#include "engine/Configuration.h"
#include "engine/KeyValueStore.h"
#include "engine/Window.h"

namespace {

/// CTest runs a folder's tests by name, so a suite that isn't named after its folder would never run.
bool SuitesAreNamedAfterTheirFolders() {
  bool fine = true;
  auto& tests = *testing::UnitTest::GetInstance();
  for (int i = 0; i < tests.total_test_suite_count(); ++i) {
    const testing::TestSuite& suite = *tests.GetTestSuite(i);
    std::string name = suite.name(), file = suite.GetTestInfo(0)->file();
    size_t start = file.rfind("tests/") + 6;
    std::string folder = file.substr(start, file.find('/', start) - start);
    if (name == folder || name.starts_with(folder + "_")) continue;
    fmt::print(stderr, "{}: the suite \"{}\" must be named {} or {}_…\n", file, name, folder, folder);
    fine = false;
  }
  return fine;
}

/// Each test finds the folders of a new user, and never those of the developer.
class NewUser : public testing::EmptyTestEventListener {
 public:
  NewUser() {
    std::string pattern = std::filesystem::temp_directory_path() / "tests.XXXXXX";
    home = mkdtemp(pattern.data());
    setenv("XDG_CONFIG_HOME", (home / "config").c_str(), true);
    setenv("XDG_DATA_HOME", (home / "data").c_str(), true);
  }
  ~NewUser() override { std::filesystem::remove_all(home); }

 private:
  void OnTestEnd(const testing::TestInfo&) override {
    KeyValueStore::CloseLocal();
    Window::unseen = false;  // also when the fixture that set it has failed
    for (auto& folder : std::filesystem::directory_iterator(home)) std::filesystem::remove_all(folder);
    Configuration::Load();
  }
  std::filesystem::path home;
};

}  // namespace

int main(int count, char** arguments) {
  setenv("LP_NUM_THREADS", "0", 0);  // threads that draw in software would leave leaks behind
  testing::InitGoogleTest(&count, arguments);
  testing::UnitTest::GetInstance()->listeners().Append(new NewUser);
  if (!SuitesAreNamedAfterTheirFolders()) return 1;
  int result = RUN_ALL_TESTS();
  if (testing::UnitTest::GetInstance()->test_to_run_count()) return result;
  fmt::print(stderr, "No test has such a name\n");
  return 1;
}
