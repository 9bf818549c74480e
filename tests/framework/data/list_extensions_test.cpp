/*
 * Checks the helpers for lists: comparing a list with an older one, inserting in order, taking the
 * first or last element, and shuffling. The expected values also pin down what a caller could come
 * to rely on, such as the order of results and the exact shuffle for a seed.
 */
#include "framework/data/base/list_extensions.h"

#include <gtest/gtest.h>

#include <numeric>

namespace Veltrane {
namespace {

using Numbers = std::vector<int>;

TEST(Lists, AreComparedWithOlderOnes) {
  // Duplicates are reported once, in the order of their first appearance: of 1, 2, 2, 3, 1 without
  // 2, there remain 1 and 3.
  EXPECT_EQ(ListExtensions::NewElements(Numbers{1, 2, 2, 3, 1}, {2}), (Numbers{1, 3}));
  EXPECT_EQ(ListExtensions::RemovedElements(Numbers{1}, {1, 4, 4}), Numbers{4});
  EXPECT_EQ(ListExtensions::IntersectedElements(Numbers{3, 1, 3}, {1, 3}), (Numbers{3, 1}));
}

TEST(Lists, StaySorted) {
  struct Item {
    int Number;
    char Letter;  // does not count
    bool operator<(const Item& other) const { return Number < other.Number; }
  };
  std::vector<Item> sorted;
  for (const Item& item : {Item{5, 'a'}, {1, 'b'}, {9, 'c'}, {5, 'd'}, {9, 'e'}, {1, 'f'}})
    ListExtensions::AddSorted(sorted, item);
  std::string order;
  for (const Item& item : sorted) order += item.Letter;
  // Where an equal item lands depends on the place: f goes before b at the front, d before a in
  // the middle, but e after c at the end.
  EXPECT_EQ(order, "fbdace");

  std::vector<std::string> words;
  EXPECT_EQ(ListExtensions::First(words, "none"), "none");
  for (const char* word : {"bee", "ant"}) ListExtensions::AddSorted(words, word);
  EXPECT_EQ(ListExtensions::Last(words), "bee");
}

TEST(Lists, AreShuffledTheSameWayForASeed) {
  const std::pair<int, Numbers> orders[] = {{1, {2, 1, 5, 8, 7, 4, 0, 9, 3, 6}},
                                            {-7, {3, 8, 7, 0, 6, 1, 4, 9, 2, 5}},
                                            {INT32_MAX, {7, 8, 1, 6, 5, 0, 9, 2, 3, 4}},
                                            {1'700'000'000, {8, 7, 6, 2, 0, 9, 5, 1, 3, 4}}};
  for (const auto& [seed, order] : orders) {
    Numbers numbers(10);
    std::iota(numbers.begin(), numbers.end(), 0);
    ListExtensions::Shuffle(numbers, seed);
    EXPECT_EQ(numbers, order) << seed;
  }
  Numbers many(1000);
  std::iota(many.begin(), many.end(), 0);
  const Numbers before = many;
  ListExtensions::Shuffle(many);
  EXPECT_NE(many, before);
  // Sorting brings back the numbers from 0 to 999 only if the shuffle lost and doubled none.
  std::sort(many.begin(), many.end());
  EXPECT_EQ(many, before);
  Numbers none;
  ListExtensions::Shuffle(none, 1);
}

}  // namespace
}  // namespace Veltrane
