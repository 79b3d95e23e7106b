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

}  // namespace

int main(int count, char** arguments) {
  testing::InitGoogleTest(&count, arguments);
  return SuitesAreNamedAfterTheirFolders() ? RUN_ALL_TESTS() : 1;
}
