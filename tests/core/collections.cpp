#include "core/Collections.h"

#include <fstream>
#include <queue>

#include "core/Caches.h"
#include "core/SerializableRandom.h"
#include "data/XmlStorage.h"

TEST(core_collections, ElementsAreMoved) {
  std::vector<char> list{'a', 'b', 'c', 'd', 'e'};
  auto text = [&] { return std::string(list.begin(), list.end()); };
  ChangeOrder(list, 1, 3);
  EXPECT_EQ(text(), "acdbe");
  ChangeOrder(list, 3, 0);
  EXPECT_EQ(text(), "bacde");
  for (int64_t wrong : {-1, 5}) {
    EXPECT_THROW(ChangeOrder(list, 0, wrong), std::out_of_range);
    EXPECT_THROW(ChangeOrder(list, wrong, 0), std::out_of_range);
    EXPECT_THROW(ChangeOrder(
                     list, [](char) { return false; }, wrong),
                 std::out_of_range);
  }
  EXPECT_EQ(text(), "bacde");
  ChangeOrder(
      list, [](char c) { return c == 'd'; }, 0);
  EXPECT_EQ(text(), "dbace");
  ChangeOrder(
      list, [](char c) { return c == 'd'; }, 2);  // the first one stays
  EXPECT_EQ(text(), "dbace");
}

TEST(core_collections, ShufflingKeepsAllElements) {
  Random::Seed(7);
  const std::vector<int> list{1, 2, 3};
  std::map<std::vector<int>, int> orders;
  for (int i = 0; i < 6000; ++i) ++orders[Shuffled(list)];
  EXPECT_EQ(orders.size(), 6u);
  for (auto& [order, count] : orders) EXPECT_NEAR(count, 1000, 150);
  EXPECT_EQ(Shuffled(std::vector<int>{}), std::vector<int>{});
}

TEST(core_collections, MapsAndQueuesAnswerWithoutAnEntry) {
  OrderedMap<int, std::string> map{{3, "c"}, {1, "a"}};
  for (int key : GetKeys(map)) map.erase(key);
  EXPECT_TRUE(map.empty());
  EXPECT_EQ(TryGetValue(map, 3), "");
  EXPECT_EQ(TryGetValue(map, 3, "none"), "none");
  std::queue<int> queue({4});
  EXPECT_EQ(PeekTry(queue), 4);
  EXPECT_EQ(DequeueTry(queue), 4);
  EXPECT_EQ(DequeueTry(queue), 0);
}

TEST(core_collections, LinesAreJoined) {
  std::vector<std::string> lines{"", "a", "", "\n", ""};
  EXPECT_EQ(ToLinedStringWithStripEmptyLast(lines), "\na");
  EXPECT_EQ(lines.size(), 2u);
  lines = {"", "\n"};
  EXPECT_EQ(ToLinedStringWithStripEmptyLast(lines), "");
  std::string text;
  AppendLineFormat(text, "{0:N0}", 1000);
  AppendLineFormat(text, "b");
  EXPECT_EQ(text, "1,000\nb\n");
}

template <class Cache>
void ExpectOldestGoesFirst() {
  Cache cache;
  for (auto [entry, isNew] : {std::pair("A", true), {"B", true}, {"C", true}, {"A", false}}) {
    EXPECT_EQ(cache.Add(entry), isNew);
  }
  cache.max = 2;
  EXPECT_FALSE(cache.Add("D"));
  EXPECT_EQ(cache.RemoveLowestPriority(), "B");
  EXPECT_EQ(cache.RemoveLowestPriority(), "C");
  EXPECT_TRUE(cache.Add("D"));
  EXPECT_EQ(cache.RemoveLowestPriority(), "A");
  cache.Clear();
  EXPECT_TRUE(cache.empty());
  EXPECT_EQ(cache.RemoveLowestPriority(), "");
}

TEST(core_collections, CachesForgetTheOldestUseFirst) {
  ExpectOldestGoesFirst<ListCacheManager<std::string>>();
  ExpectOldestGoesFirst<LDCacheManager<std::string>>();
}

struct SavedThing {
  struct Part {
    float weight = 0;
    void Fields(XmlFields& x) { x(weight, "weight"); }
  };
  std::string name = "new";
  bool good = false;
  std::vector<Part> parts;
  void Fields(XmlFields& x) { x(name, "name"), x(good, "good"), x(parts, "parts"); }
};

TEST(core_xml, ObjectsComeBack) {
  std::string folder = std::filesystem::temp_directory_path() / "xml.XXXXXX";
  mkdtemp(folder.data());
  auto path = std::filesystem::path(folder) / "thing.xml";
  EXPECT_EQ(LoadFromXml<SavedThing>(path).name, "new");
  EXPECT_TRUE(SaveToXml(path, SavedThing{" <ü> & ", true, {{1.5f}, {0.1f}}}));
  auto thing = LoadFromXml<SavedThing>(path);
  EXPECT_EQ(thing.name, " <ü> & ");
  EXPECT_TRUE(thing.good);
  ASSERT_EQ(thing.parts.size(), 2u);
  EXPECT_EQ(thing.parts[1].weight, 0.1f);
  EXPECT_EQ(LoadFromXml<SavedThing::Part>(path).weight, 0);  // holds another class

  std::filesystem::create_directory(path.string() + ".new");  // so that nothing can be written beside it
  EXPECT_FALSE(SaveToXml(path, SavedThing{}));
  EXPECT_EQ(LoadFromXml<SavedThing>(path).parts.size(), 2u);
  std::ofstream(path) << "<SavedThing><parts><item><weight>heavy";
  EXPECT_EQ(LoadFromXml<SavedThing>(path).name, "new");
  std::filesystem::remove_all(folder);
}

TEST(core_random, ASequenceGoesOnWhereItStopped) {
  SerializableRandom random(42);
  EXPECT_EQ(random.Next(), 1434747710);
  XmlElement state;
  random.WriteXml(state);
  SerializableRandom other(1);
  other.ReadXml(state);
  for (int i = 0; i < 100; ++i) {
    int32_t wide = random.Next(-2000000000, 2000000000);
    EXPECT_TRUE(wide >= -2000000000 && wide < 2000000000);
    EXPECT_EQ(other.Next(-2000000000, 2000000000), wide);
  }
  EXPECT_EQ(random.Next(5, 5), 5);
  EXPECT_THROW(random.Next(-1), std::out_of_range);
  EXPECT_THROW(random.Next(3, 2), std::out_of_range);
  EXPECT_THROW(other.ReadXml({}), std::invalid_argument);
  EXPECT_FLOAT_EQ(EaseCurve::ExpInOut(0.5f), 0.5f);
  EXPECT_NEAR(EaseCurve::ExpOutIn(0.5f), 0.49663, 1e-5);
  EXPECT_NEAR(EaseCurve::ExpIn(0), 0.00674, 1e-5);
}
