#include "core/StringTable.h"
#include "data/DataAbstract.h"

namespace {

struct Animal {
  int32_t no = 0;
  std::string name;
  int32_t legs = 4;

  int32_t KeyGet() const { return no; }
  void Columns(TableRow& row) {
    row.int32(no, "no");
    row.translated(name, "name", 1);
    row.skip(2);
    row.uint8(legs, "legs");
    if (legs == 13) throw std::runtime_error("bad record");
  }
};

Bytes Record(int32_t no, std::string_view name, int32_t legs) {
  std::vector<TableCell> cells{
      {"no", {std::to_string(no)}}, {"name", {std::string(name)}}, {"legs", {std::to_string(legs)}}};
  TableRow row = TableRow::Packing({1, 0, 99}, cells);
  try {
    Animal().Columns(row);
  } catch (const std::runtime_error&) {  // the bytes stand
  }
  return row.packed();
}

template <template <class...> class Base>
struct Table : Base<int32_t, Animal> {
  Table() : Base<int32_t, Animal>("Animals") {}
  explicit Table(const std::vector<Bytes>& records) : Table() { Fill(records); }
  bool Fill(const std::vector<Bytes>& records) { return this->Create(this->WriteFile({1, 0, 99}, records)); }
};
struct ArrayTable : DataAbstract<Animal> {
  explicit ArrayTable(const std::vector<Bytes>& records) : DataAbstract("Animals") {
    Create(WriteFile({1, 0, 99}, records));
  }
};

std::string Names(const std::vector<const Animal*>& animals) {
  std::string names;
  for (auto* animal : animals) names += animal->name + ' ';
  return names;
}
auto Legs(int32_t legs) {
  return [=](const Animal& animal) { return animal.legs == legs; };
}

const std::vector<Bytes> zoo{Record(7, "cat", 4), Record(5, "hen", 2), Record(7, "dog", 4), Record(0, "eel", 0)};

template <template <class...> class Base>
void FindsOneOfEachKey(bool findsZero) {
  Table<Base> table(zoo);
  EXPECT_EQ(table.Find(7)->name, "dog") << "the last of the file";
  EXPECT_EQ(table.Find(7), table.Find(7));
  EXPECT_EQ(table.Find(8), nullptr);
  EXPECT_EQ(table.Find(0) != nullptr, findsZero);
  EXPECT_EQ(table.Find(Legs(0))->name, "eel");
  EXPECT_EQ(Names(table.values()), "dog hen eel ");
  EXPECT_FALSE(table.Create({}));
  EXPECT_EQ(table.Find(7), nullptr);
}

template <template <class...> class Base>
void FindsAllOfAKey() {
  Table<Base> table(zoo);
  EXPECT_EQ(Names(table.Find(7)), "cat dog ");
  EXPECT_EQ(&table.Find(7), &table.Find(7));
  EXPECT_TRUE(table.Find(8).empty());
  EXPECT_EQ(table.Find(Legs(2))->name, "hen");
  EXPECT_EQ(Names(table.Find(0)), "eel ");
  EXPECT_EQ(Names(table.values()), "cat dog hen eel ");
}

}  // namespace

TEST(data_tables, HeaderTellsWhereRecordsStart) {
  Bytes file{0, 0, 0, 1, 2, 3, 0, 0, 0, 14, 0, 0, 0, 3, 0, 5, 0xFF, 0xFF, 'a', 'b', 'c', 'd', 'e', 'f'};
  BinaryStreamReader reader(file);
  auto header = DataAbstract<>::ReadHeader(reader);
  EXPECT_EQ(header.version.build(), 203);
  EXPECT_EQ(header.elementOffsets, (std::vector{18, 23, 22}));
  auto record = [&](size_t i) { return DataAbstract<>::ReadElementBytes(file, header.elementOffsets, i).size(); };
  EXPECT_EQ(record(0), 5u);
  EXPECT_EQ(record(1), 1u) << "the next one starts before it, so it ends with the file";
  EXPECT_EQ(record(2), 2u);

  Table<DataParseAllDicAbstract> table;
  EXPECT_TRUE(table.Create(Bytes()));
  EXPECT_TRUE(table.values().empty());
  for (uint8_t high : {0x80, 0x7F}) {
    Bytes wrong{0, 0, 0, 1, 0, 0, 0, 0, 0, 10, high, 0, 0, 0};
    EXPECT_THROW(table.Create(wrong), std::length_error);
  }
}

TEST(data_tables, DictionariesHoldOneRecordForAKey) {
  FindsOneOfEachKey<DataParseImmediateDicAbstract>(true);
  FindsOneOfEachKey<DataParseAllDicAbstract>(true);
  FindsOneOfEachKey<DataParseRecordDicAbstract>(false);
}

TEST(data_tables, ListsHoldAllRecordsOfAKey) {
  FindsAllOfAKey<DataParseImmediateListAbstract>();
  FindsAllOfAKey<DataParseAllListAbstract>();
  FindsAllOfAKey<DataParseRecordListAbstract>();
}

TEST(data_tables, ArraysKeepTheOrderOfTheFile) {
  ArrayTable table(zoo);
  EXPECT_EQ(Names(table.elements()), "cat hen dog eel ");
  EXPECT_EQ(table.Find(Legs(4))->name, "cat");
  EXPECT_EQ(table.FindLast(Legs(4))->name, "dog");
  EXPECT_EQ(Names(table.FindAll(Legs(4))), "cat dog ");
}

TEST(data_tables, SearchesLookAtReadRecordsFirst) {
  Table<DataParseRecordDicAbstract> table({Record(1, "cat", 4), Record(2, "dog", 4), Record(3, "cow", 4)});
  table.Find(3);
  EXPECT_EQ(table.Find(Legs(4))->name, "cow");
  // The search's own test may look the table up, and what that reads is searched too.
  Table<DataParseRecordDicAbstract> other({Record(1, "cat", 4), Record(2, "dog", 4), Record(3, "hen", 2)});
  auto* found = other.Find([&](const Animal& animal) { return other.Find(3) && animal.legs == 2; });
  EXPECT_EQ(found->name, "hen");
  EXPECT_EQ(Names(other.values()), "cat hen dog ");
}

TEST(data_tables, BadRecordLeavesTheOthersFindable) {
  std::vector<Bytes> records{Record(1, "cat", 4), Record(2, "bad", 13), Record(1, "dog", 4), Record(3, "hen", 2)};
  Table<DataParseRecordListAbstract> byKey(records);
  EXPECT_THROW(byKey.Find(Legs(2)), std::runtime_error);
  EXPECT_THROW(byKey.Find(2), std::runtime_error);
  EXPECT_EQ(Names(byKey.Find(1)), "cat dog ");
  EXPECT_EQ(Names(byKey.Find(3)), "hen ");

  Table<DataParseAllListAbstract> atOnce(records);
  for (int i = 0; i < 2; ++i) EXPECT_THROW(atOnce.Find(1), std::runtime_error) << "each lookup tries again";
}

TEST(data_tables, RecordsStayWhenTheTableIsFilledAgain) {
  Table<DataParseRecordListAbstract> table(zoo);
  auto& cats = table.Find(7);
  table.Fill({Record(7, "fox", 4)});
  EXPECT_EQ(Names(cats), "cat dog ");
  EXPECT_EQ(Names(table.Find(7)), "fox ");
}

TEST(data_tables, TextsAreTranslated) {
  StringTable::XlsDataDictionary[{"Animals", 5, 1}] = "poule";
  Table<DataParseAllDicAbstract> table({Record(5, "hen", 2), Record(7, "[FF0000]cat\\n", 4)});
  EXPECT_EQ(table.Find(5)->name, "poule");
  EXPECT_EQ(table.Find(7)->name, "<color=#FF0000>cat\n</color>");
  StringTable::XlsDataDictionary.clear();
}

TEST(data_tables, RecordsPrintAsCellsAndPackAgain) {
  std::vector<TableCell> cells;
  Bytes record = Record(5, "hen", 4);
  TableRow row = TableRow::Printing({1, 0, 99}, record, cells);
  Animal().Columns(row);
  ASSERT_EQ(cells.size(), 3u);
  EXPECT_EQ(cells[1].values, std::vector<std::string>{"hen"});
  EXPECT_TRUE(cells[1].quoted);
  EXPECT_FALSE(cells[2].changed) << "what a new record holds may be left out";
  cells.pop_back();
  TableRow again = TableRow::Packing({1, 0, 99}, cells);
  Animal().Columns(again);
  EXPECT_EQ(again.packed(), record);

  cells[0].values = {"2147483648"};
  TableRow tooLarge = TableRow::Packing({1, 0, 99}, cells);
  EXPECT_THROW(Animal().Columns(tooLarge), std::invalid_argument);
}

TEST(data_tables, DatesAreReadTheSameEverywhere) {
  using namespace std::chrono;
  auto missing = DataAbstract<>::UnlimitEndDate;
  auto day = local_days{2023y / 4 / 1};
  struct {
    const char* text;
    DateTime date;
  } cases[] = {{"2023/04/01", day},
               {"2023-4-1", day},
               {"2023/4/1 9:05", day + 9h + 5min},
               {"2023/04/01 23:59:58", day + 23h + 59min + 58s},
               {"", missing},
               {"2023/02/30", missing},
               {"04/01/2023", missing},
               {"2023/04/01 25:00", missing},
               {"2023/04-01", missing},
               {"2023/04/01 x", missing}};
  for (auto& [text, date] : cases) EXPECT_EQ(DataAbstract<>::ParseDateTime(text, missing), date) << text;
  EXPECT_EQ(DataAbstract<>::ParseDateTime_yyyyMMdd("20230401", missing), day);
  EXPECT_EQ(DataAbstract<>::ParseDateTime_yyyyMMdd("2023041", missing), missing);
  EXPECT_EQ(DataAbstract<>::ParseDateTime_Hyphen("2023/04/01-12:30", missing), day + 12h + 30min);
}

TEST(data_tables, PathsAndColors) {
  EXPECT_EQ(DataAbstract<>::OptimizeBundlePath("/Prefab"), "/Prefab");
  EXPECT_EQ(DataAbstract<>::OptimizeBundlePath("a/Prefab/b"), "a/b");
  EXPECT_EQ(DataAbstract<>::OptimizeBundlePath("x/Prefabs/y/Prefab/z"), "x/y/Prefab/z");
  using Motion = std::pair<std::string, std::string>;
  EXPECT_EQ(DataAbstract<>::GetMotionResourceBundlePath("motion/avatar/m@f_run@2"),
            Motion("motion/cm_prefab", "f_run"));
  EXPECT_EQ(DataAbstract<>::GetMotionResourceBundlePath("motion/npc/x"), Motion("", "motion/npc/x"));
  EXPECT_EQ(DataAbstract<>::GetColorFromColorCode("FF0000"), colors::red);
  EXPECT_FALSE(DataAbstract<>::GetColorFromColorCode("12345"));
  EXPECT_FALSE(DataAbstract<>::GetColorFromColorCode(""));
}
