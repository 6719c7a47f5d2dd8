#include "TableComparison.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <random>
#include <string>
#include <string_view>
#include <vector>

namespace {

std::vector<std::string> Split(std::string_view text, std::string_view by) {
  std::vector<std::string> parts;
  for (std::size_t end; (end = text.find(by)) != text.npos; text.remove_prefix(end + by.size()))
    parts.emplace_back(text.substr(0, end));
  parts.emplace_back(text);
  return parts;
}

TableComparison::Row RowOf(std::string_view text) {
  TableComparison::Row row;
  for (const std::string& value : Split(text, ", ")) row.emplace_back(value);
  return row;
}

// Rows as "Anna, 1; *Ben, 2". Of the chosen one, with a star, "Ben>Benno" says what was entered.
struct Table {
  explicit Table(std::string_view text) {
    for (const std::string& row : Split(text, "; ")) {
      if (!row.starts_with('*')) {
        former.others.push_back(RowOf(row));
      } else {
        former.record = former.count;
        for (const std::string& value : Split(std::string_view(row).substr(1), ", ")) {
          former.before.emplace_back(Split(value, ">").front());
          former.values.emplace_back(Split(value, ">").back());
        }
      }
      ++former.count;
    }
  }
  TcxFormerRecord former;
};

struct Case {
  const char* before;
  const char* now;
  int place;
};

void Compare(std::string_view what, const std::vector<Case>& cases) {
  SCOPED_TRACE(what);
  for (const auto& [before, now, place] : cases) {
    std::vector<TableComparison::Row> rows;
    for (const std::string& row : Split(now, "; ")) rows.push_back(RowOf(row));
    const Table table(before);
    EXPECT_EQ(TableComparison(table.former, rows).FindMostAlike(), place) << before << "\n" << now;
  }
}

TEST(TableComparisonTest, TheChosenRowIsFoundAgain) {
  Compare("others come and go, or have changed",
          {
              {"Anna; *Ben; Cora", "Anna; Cora", -1},
              {"Maier, Lamp, 2; Maier, Chair, 2; Huber, Chair, 5; *Huber, Lamp, 1",
               "Maier, Lamp, 2; Maier, Chair, 2; Huber, Lamp, 1; Huber, Chair, 5", 2},
              {"1, Ann; *2, Ben; 3, Cora", "1, Ben; 2, Cora; 3, Dan", 0},
              {"1, letter, 9; *2, photo, 7; 3, bill, 5", "1, photo, 9; 2, bill, 7; 3, list, 5", 0},
          });
  Compare("it is edited, here or in a field beside",
          {
              {"Anna; *Ben; Cora", "Anna; Benj; Cora", 1},
              {"Anna, 12; *Ben, 17; Cora, 44", "Anna, 12; B, 17; Cora, 44", 1},
              {"Anna, 12; *, 17; Cora, 44", "Anna, 12; D, 17; Cora, 44", 1},
              {"3, Ann; 8, Cora; *5, Ben", "5, Dan; 3, Ann; 8, Cora", 0},
              {"*Ben, Bonn, 1; Ben, Linz, 1; Cora, Bonn, 3; Eva, Bonn, 1",
               "Ben, Linz, 1; Cora, Bonn, 1; Cora, Bonn, 3; Eva, Bonn, 1", 1},
              {"*1, Ben>Dan, 3; 2, Cora, 5; 3, Cora, 7", "1, Cora, 5; 2, Cora, 7; 3, Dan, 3", 2},
              {"*Open, 1; Done, 2; Open, 3", "Done, 1; Done, 2; Open, 3", 0},
          });
  Compare(
      "all is measured anew",
      {
          {"Anna, 1; *Ben, 2; Cora, 3", "Anna, 4; Ben, 5; Cora, 6", 1},
          {"3270; *98; 7", "3273; 99; 7", 1},
          {"1, 40; *2, 50; 3, 60", "1, 50; 2, 52; 3, 61", 1},
          {"50, 11700, V; *61, 11778, H; 55, 11900, V", "52, 11700, V; 50, 11778, H; 61, 11900, V",
           1},
          {"Tuner A, 62.1, locked; *Tuner B, 0.0, searching",
           "Tuner A, 0.0, searching; Tuner B, 61.4, locked", 1},
          {"4 min, Anna; *3 min, Anna; 2 min, Ben", "5 min, Anna; 4 min, Anna; 3 min, Ben", 1},
          {"*1, 30; 2, 23; 3, 13; 4, 60", "1, 60; 2, 30; 3, 23; 4, 13", 1},  // the greatest first
      });
  Compare("one of many that are alike",
          {{"*, 12:03, ok; , 12:02, ok; , 12:01, ok", ", 12:04, ok; , 12:03, ok; , 12:02, ok", 1},
           {"1, ok, 0; *2, ok, 0", "1, ok, 0; 2, error, 5", 1},
           {"7, saved; 7, retry; *6, retry; 6, retry; 5, lost",
            "8, retry; 7, saved; 7, retry; 6, retry; 6, retry", 3}});
}

TEST(TableComparisonTest, NoOtherRowIsTakenForIt) {
  Compare("it has gone", {
                             {"*20101, Smith, 12.50; 20102, Berg, 7.00; 20103, Kaya, 9.00",
                              "20102, Berg, 7.00; 20103, Kaya, 9.00; 20104, Smith, 80.00", -1},
                             {"301, init, 0.1; *321, make, 9.0; 330, java, 0.0; 331, vim, 1.0",
                              "301, init, 0.1; 330, java, 17.2; 331, vim, 1.0; 333, make, 8.0", -1},
                             {"*1003, Kaya, 12.00; 1002, Huber, 35.50; 1001, Meier, 20.00",
                              "1004, Kaya, 9.00; 1002, Huber, 35.50; 1001, Meier, 20.00", -1},
                             {"Satellite 1, a; *Satellite 2, b; Satellite 3, b",
                              "Satellite 1, a; Satellite 3, b; Satellite 4, b", -1},
                         });
  Compare("another table has come",
          {
              {"Anna, 1; *Ben, 2", "Anna, 1; Dan, 7", -1},
              {"..; *Docs", "..; Letters", -1},
              {"1, Anna; *2, Ben; 3, Cora", "1, Dan; 2, Eva; 3, Fred", -1},
              {"Anna, 1; Ben, 2; *, ", "Rome, 1; , ; Oslo, 2", -1},
          });
}

// Who shows it beside the table hears of it.
TEST(TableComparisonTest, AListOfValuesIsAValue) {
  const auto rowOf = [](const char* second) {
    Variant list = Variant::Array(0, 1);
    list.SetElement(0, "Red");
    list.SetElement(1, second);
    return TableComparison::Row{"Ben", list};
  };
  const TcxFormerRecord former{.count = 1, .values = rowOf("Blue"), .before = rowOf("Blue")};
  const TableComparison table(former, {{"Anna", Variant()}, rowOf("Blue"), rowOf("Green")});
  EXPECT_EQ(table.FindMostAlike(), 1);
  EXPECT_TRUE(table.IsSame(1));
  EXPECT_FALSE(table.IsSame(2));
}

// What a meter counts has no name, people have the same one: the weights of the comparison show
// here.
TEST(TableComparisonTest, FewRowsAreLostThatNothingNames) {
  constexpr int kTables = 2000;
  std::mt19937 random(1);
  const auto upTo = [&](int most) { return static_cast<int>(random() % (most + 1U)); };
  int wrong = 0;
  for (int table = 0; table < kTables; ++table) {
    struct Line {
      std::string name;
      int count;
    };
    const bool areNamed = table % 2;
    const auto line = [&] {
      const std::string name{"ABCDE"[upTo(4)]};
      return Line{areNamed ? name : "", upTo(9999)};
    };
    std::vector<Line> lines;
    for (int i = 3 + upTo(9); i >= 0; --i) lines.push_back(line());
    const auto rows = [&] {
      std::vector<TableComparison::Row> all;
      for (const Line& here : lines) all.push_back({here.name, here.count});
      return all;
    };
    TcxFormerRecord former{.record = upTo(static_cast<int>(std::ssize(lines)) - 1),
                           .count = static_cast<int>(std::ssize(lines))};
    former.others = rows();
    former.values = former.before = former.others[static_cast<std::size_t>(former.record)];
    former.others.erase(former.others.begin() + former.record);
    for (Line& here : lines) here.count += upTo(5);
    const int added = upTo(1);  // in front, as in a log
    if (added) lines.insert(lines.begin(), line());
    wrong += TableComparison(former, rows()).FindMostAlike() != former.record + added;
  }
  EXPECT_LE(wrong, kTables / 100);
}

}  // namespace
