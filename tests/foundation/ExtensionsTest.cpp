#include <gmock/gmock.h>

#include "engine/core/Random.h"
#include "foundation/Cache.h"
#include "foundation/OrderedEnumerable.h"
#include "foundation/Range.h"
#include "foundation/SequenceExtensions.h"
#include "foundation/StringExtensions.h"
#include "tests/support/GameTest.h"

namespace Orvane {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAreArray;

// ---- Containers

TEST(ContainersTest, DictionariesAnswerForMissingKeys) {
  DefaultingDictionary<std::string, int> defaulting(7);
  EXPECT_EQ(defaulting["a"], 7);
  EXPECT_TRUE(defaulting.AddIfMissing("a", 1));
  EXPECT_FALSE(defaulting.AddIfMissing("a", 2));
  EXPECT_EQ(defaulting["a"], 1);
  EXPECT_EQ(defaulting.Size(), 1u);

  const auto length = [](const std::string& key) { return static_cast<int>(key.size()); };
  DictionaryMapper<std::string, int> mapper(length);
  CachedMapper<std::string, int> cached(length);
  EXPECT_EQ(mapper["four"] + cached["four"], 8);
  EXPECT_EQ(mapper.Size(), 0u);
  EXPECT_EQ(cached.Size(), 1u);

  Index<std::string, int> index;
  index["a"].push_back(1);
  index["a"].push_back(2);
  EXPECT_THAT(index["a"], ElementsAre(1, 2));
}

class CacheTest : public GameTest {};

TEST_F(CacheTest, LosesWhatIsAskedForLeast) {
  std::vector<std::string> destroyed;
  const auto make = [](const int& key) { return std::to_string(key); };
  MapCache<int, std::string> cache(
      make, [&](const std::string& value) { destroyed.push_back(value); }, 2);
  for (const int key : {1, 2}) {
    cache.Get(key, false);
    Frames(1);
  }
  cache.Get(3, true);
  EXPECT_THAT(destroyed, ElementsAre("1"));
  Frames(1);
  cache.Get(2, true);
  cache.Get(4, false);
  EXPECT_EQ(cache.Count(), 3) << "all others are retained";
  cache.Get(5, false);
  EXPECT_EQ(cache.Count(), 4) << "what came in this frame stays";
  cache.Release(3);
  cache.Add(6);
  EXPECT_THAT(destroyed, ElementsAre("1", "3"));
}

TEST_F(CacheTest, SortedOnesLoseTheLowestKeyOfEquals) {
  const auto make = [](const int& key) { return key; };
  SortedCache<int, int> sorted(make, nullptr, 2);
  MapCache<int, int> map(make, nullptr, 2);
  for (const int key : {2, 1}) sorted.Add(key), map.Add(key);
  Frames(1);
  sorted.Add(3), map.Add(3);
  EXPECT_FALSE(sorted.ContainsKey(1));
  EXPECT_FALSE(map.ContainsKey(2));
}

// ---- Sequences

TEST(SequenceTest, CountsAndFinds) {
  const std::vector<int> none, numbers{3, 1, 2};
  EXPECT_EQ(FirstIndex(numbers, [](int n) { return n < 3; }), 1);
  EXPECT_EQ(FirstIndex(none, [](int) { return true; }), -1);
  EXPECT_EQ(Max(none), std::numeric_limits<int>::min());
  EXPECT_EQ(Max(std::vector{std::nan("")}), std::numeric_limits<double>::lowest());
  EXPECT_EQ(Max(numbers, [](int n) { return -n; }), -1);
  EXPECT_EQ(Sum(std::vector{2147483647, 1}), std::numeric_limits<int>::min());
  EXPECT_EQ(CalculateHash(std::vector{1, 2}), 33);
  EXPECT_DOUBLE_EQ(StandardDeviation({2, 4, 4, 4, 5, 5, 7, 9}), 2);
}

TEST(SequenceTest, GroupsByKey) {
  const std::vector<std::string> words{"ape", "bee", "ant", "bat"};
  const auto initial = [](const std::string& word) { return word[0]; };
  EXPECT_THAT(SelectDistinct(words, initial), ElementsAre("ape", "bee"));
  const auto last = ToDefaultingDictionary(words, initial);
  EXPECT_EQ(last['a'] + last['b'] + last['c'], "antbat");
  EXPECT_EQ(last.begin()->first, 'a');
  const auto order =
      OrderedEnumerable<std::string>(words, [&](auto& a, auto& b) { return initial(a) < initial(b); });
  EXPECT_THAT(order.ThenByDescending(std::identity()).Items(), ElementsAre("ape", "ant", "bee", "bat"));
}

struct Item {
  int amount = 0;
  std::string ToString() const { return "item " + std::to_string(amount); }
  void Members(MemberList& list) { list("amount", amount); }
};

TEST(SequenceTest, WritesAndCopiesLists) {
  using Items = std::vector<std::shared_ptr<Item>>;
  const Items items{std::make_shared<Item>(Item{1}), nullptr};
  EXPECT_EQ(ArrayString(items), "[item 1,]");
  EXPECT_EQ(ArrayString(std::vector{1, 2}), "[1,2]");
  EXPECT_EQ(ArrayString(std::vector<std::string>()), "[]");
  EXPECT_EQ(ArrayString(std::vector<std::string>{"", "a"}), "[,a]");
  EXPECT_EQ(ArrayString(std::optional<Items>()), "null");
  const Items copies = Clone(items);
  items[0]->amount = 2;
  EXPECT_EQ(copies[0]->amount, 1);
  EXPECT_EQ(copies[1], nullptr);
}

TEST(SequenceTest, RemovesFromTheEnd) {
  std::vector<int> list{1, 2, 3}, asked;
  RemoveAll(list, [&](int item) {
    asked.push_back(item);
    return item != 2;
  });
  EXPECT_THAT(list, ElementsAre(2));
  EXPECT_THAT(asked, ElementsAre(3, 2, 1));
}

TEST(SequenceTest, DrawsEveryItem) {
  Random::SetSeed(1);
  const std::vector<int> list{1, 2, 3};
  std::vector<int> counts(4), firsts(4);
  for (int i = 0; i < 300; ++i) {
    ++counts[static_cast<std::size_t>(GetRandomItem(list))];
    const auto shuffled = Shuffle(list);
    EXPECT_THAT(shuffled, UnorderedElementsAreArray(list));
    ++firsts[static_cast<std::size_t>(shuffled[0])];
  }
  for (std::size_t item = 1; item < 4; ++item) {
    EXPECT_GT(counts[item], 60);
    EXPECT_GT(firsts[item], 60);
  }
  EXPECT_THROW(GetRandomItem(std::vector<int>()), std::out_of_range);
}

// ---- Texts

TEST(StringTest, ShortensNumbers) {
  const std::pair<int, const char*> cases[] = {
      {-5000, "-5000"},    {999, "999"},        {1000, "1.000K"},    {1500, "1.500K"},      {10000, "10.0K"},
      {999950, "1000.0K"}, {1234567, "1.235M"}, {12345678, "12.3M"}, {1500000000, "1.500G"}};
  for (const auto& [number, text] : cases) EXPECT_EQ(KiloFormat(number), text);
  EXPECT_EQ(KiloFormat(-0.5f), "-1");
  EXPECT_EQ(KiloFormat(1e20f), "2.147G");
}

TEST(StringTest, CutsAndEncodes) {
  EXPECT_TRUE(IsNullOrEmpty(std::string()) && IsNullOrEmpty("") && IsNullOrEmpty(std::nullopt));
  EXPECT_EQ(SSubstring("héllo wörld", 11), "héllo wörld");
  EXPECT_EQ(SSubstring("héllo wörld", 4), "héll... TRUNCATED");
  EXPECT_THROW(SSubstring("x", -1), std::invalid_argument);
  EXPECT_EQ(ToByteArray("aé😀"), "a???");
  EXPECT_EQ(ToByteArray("aé😀", Encoding::UTF8), "aé😀");
  EXPECT_EQ(ToTitle("the GIRL's new-look"), "The Girl's New-Look");
}

// ---- Range

TEST(RangeTest, KeepsItsCurrentValueInside) {
  EXPECT_EQ(Range(2, 5, 9).current(), 5);
  EXPECT_EQ(Range(0, 5, 3).current(), 3);
  EXPECT_EQ(Range(2, 5, 0).current(), 0) << "equal to the one before";
  const Range turned(std::pair(5.0f, 2.0f));
  EXPECT_EQ(turned.ToString(), "[Min - 2 , Max - 5]");
  EXPECT_EQ(turned.current(), 2);
  EXPECT_EQ(Range(0, 0.5f).ToString(), "[Min -  , Max - .5]");
  EXPECT_EQ(Range(3, 3).Percentage(9), 0);
  EXPECT_EQ(Range(10, 20).Percentage(12.5f), 0.25f);
  Range range(1, 4);
  range.Negate();
  EXPECT_EQ(range[0], -4);
  EXPECT_EQ(range[1], -1);
  EXPECT_EQ(Range(2.9f, 3.9f).IntRandom(), 2);
}

}  // namespace
}  // namespace Orvane
