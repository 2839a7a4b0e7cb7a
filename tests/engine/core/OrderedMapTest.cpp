#include "engine/core/OrderedMap.h"

#include <gtest/gtest.h>

#include "engine/core/Random.h"

namespace engine {
namespace {

// Beside the plainest thing that keeps the same order: a list of places, and the freed ones on a pile.
TEST(OrderedMap, KeepsItsOrderThroughAllChanges) {
  Random::Generator random(3);
  for (const int keys : {4, 9, 40}) {
    OrderedMap<int, int> map;
    std::vector<std::optional<std::pair<int, int>>> places;
    std::vector<std::size_t> freed;
    for (int step = 0; step < 3000; ++step) {
      const int key = random.Int(0, keys);
      const auto same =
          std::find_if(places.begin(), places.end(), [&](auto& p) { return p && p->first == key; });
      ASSERT_EQ(map.Has(key), same != places.end());
      if (random.Int(0, 2) == 0) {
        ASSERT_EQ(map.Remove(key), same != places.end());
        if (same == places.end()) continue;
        same->reset();
        freed.push_back(static_cast<std::size_t>(same - places.begin()));
      } else {
        map[key] = step;
        if (same != places.end()) {
          (*same)->second = step;
        } else if (freed.empty()) {
          places.emplace_back(std::pair(key, step));
        } else {
          places[freed.back()] = std::pair(key, step);
          freed.pop_back();
        }
      }
      if (step % 50 == 0) map = OrderedMap<int, int>(map);
      auto at = map.begin();
      for (const auto& place : places) {
        if (!place) continue;
        ASSERT_EQ(at->first, place->first);
        ASSERT_EQ((at++)->second, place->second);
      }
      ASSERT_EQ(at, map.end());
    }
  }
}

// As "map[map["Ann"]]": the list of places moves when it grows, and with it the key.
TEST(OrderedMap, AKeyMayBeAValueOfTheSameMap) {
  TextMap<std::string> map;
  std::string last = "the first name, too long to be kept in place";
  map[last];
  for (int i = 0; i < 40; ++i) {
    map[last] = "another name that is too long, number " + std::to_string(i);
    map[map.At(last)];
    last = map.At(last);
    ASSERT_TRUE(map.Has(last)) << i;
  }
}

}  // namespace
}  // namespace engine
