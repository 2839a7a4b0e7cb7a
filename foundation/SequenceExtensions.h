// Short words for what is done with lists, maps and other sequences all over the game. Sequences are walked
// in their own order.
#pragma once

#include <cmath>
#include <concepts>
#include <cstdint>
#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <ranges>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <unordered_set>
#include <utility>
#include <vector>

#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/core/Record.h"
#include "foundation/Containers.h"

namespace Orvane {

template <class Sequence>
using ItemOf = std::ranges::range_value_t<Sequence>;

// ---- Any sequence

template <std::ranges::range Sequence, class Result, class Function>
Result Aggregate(const Sequence& items, Result seed, Function function) {
  for (const auto& item : items) seed = function(std::move(seed), item);
  return seed;
}

template <std::ranges::range Sequence>
std::int32_t CalculateHash(const Sequence& items) {
  std::uint32_t hash = 0;
  for (const auto& item : items)
    hash = hash * 31 + static_cast<std::uint32_t>(std::hash<ItemOf<Sequence>>()(item));
  return static_cast<std::int32_t>(hash);
}

// -1 when there is none.
template <std::ranges::range Sequence, class Predicate>
int FirstIndex(const Sequence& items, Predicate predicate) {
  int index = 0;
  for (const auto& item : items) {
    if (predicate(item)) return index;
    ++index;
  }
  return -1;
}

template <std::ranges::range Sequence, class Action>
void ForEach(Sequence&& items, Action action) {
  for (auto&& item : items) action(item);
}

// The lowest number for an empty sequence. What is not a number never counts.
template <std::ranges::range Sequence, class Selector = std::identity>
auto Max(const Sequence& items, Selector selector = {}) {
  using Number = std::decay_t<decltype(selector(*std::ranges::begin(items)))>;
  Number most = std::numeric_limits<Number>::lowest();
  for (const auto& item : items) {
    if (const Number number = selector(item); number > most) most = number;
  }
  return most;
}

// Wraps around when it grows too large.
template <std::ranges::range Sequence, class Selector = std::identity>
std::int32_t Sum(const Sequence& items, Selector selector = {}) {
  std::uint32_t sum = 0;
  for (const auto& item : items) sum += static_cast<std::uint32_t>(selector(item));
  return static_cast<std::int32_t>(sum);
}

// The first item of each key.
template <std::ranges::range Sequence, class KeySelector>
std::vector<ItemOf<Sequence>> SelectDistinct(const Sequence& items, KeySelector keySelector) {
  std::unordered_set<std::decay_t<decltype(keySelector(*std::ranges::begin(items)))>> keys;
  std::vector<ItemOf<Sequence>> distinct;
  for (const auto& item : items) {
    if (keys.insert(keySelector(item)).second) distinct.push_back(item);
  }
  return distinct;
}

// The last item of each key, in the place of the first.
template <std::ranges::range Sequence, class KeySelector, class ValueSelector = std::identity>
auto ToDefaultingDictionary(
    const Sequence& items, KeySelector keySelector, ValueSelector valueSelector = {},
    std::decay_t<std::invoke_result_t<ValueSelector&, const ItemOf<Sequence>&>> defaultValue = {}) {
  using Key = std::decay_t<decltype(keySelector(*std::ranges::begin(items)))>;
  DefaultingDictionary<Key, decltype(defaultValue)> dictionary(std::move(defaultValue));
  for (const auto& item : items) dictionary.Set(keySelector(item), valueSelector(item));
  return dictionary;
}

// ---- Collections

template <std::ranges::range Collection, class Selector>
auto Select(const Collection& items, Selector selector) {
  std::vector<std::decay_t<decltype(selector(*std::ranges::begin(items)))>> selected;
  for (const auto& item : items) selected.push_back(selector(item));
  return selected;
}

// Those that are an S, out of a list of Refs or shared pointers.
template <class S, std::ranges::range Collection>
auto OfType(const Collection& items) {
  const auto cast = [](const auto& item) {
    if constexpr (requires { item.template As<S>(); }) {
      return item.template As<S>();
    } else {
      return std::dynamic_pointer_cast<S>(item);
    }
  };
  std::vector<decltype(cast(*std::ranges::begin(items)))> found;
  for (const auto& item : items) {
    if (auto match = cast(item)) found.push_back(std::move(match));
  }
  return found;
}

// "[a,b]"; "null" for a collection that is missing. An item is written by its own ToString, if it has one.
template <class Collection>
std::string ArrayString(const Collection& items) {
  if constexpr (std::ranges::range<const Collection>) {
    std::string text = "[";
    const char* separator = "";
    for (const auto& item : items) {
      text += std::exchange(separator, ",");
      if constexpr (requires { item.ToString(); }) {
        text += item.ToString();
      } else if constexpr (requires { item->ToString(); }) {
        text += item ? item->ToString() : "";
      } else {
        text += Format("{0}", item);
      }
    }
    return text + "]";
  } else {
    return items ? ArrayString(*items) : "null";
  }
}

// A list of copies of its own, down to the records behind shared pointers.
template <class T>
std::vector<T> Clone(const std::vector<T>& items) {
  return items;
}
template <class T>
std::vector<std::shared_ptr<T>> Clone(const std::vector<std::shared_ptr<T>>& items) {
  return Select(items, [](const std::shared_ptr<T>& item) {
    if constexpr (requires { std::shared_ptr<T>(item->Clone()); }) {
      return item ? std::shared_ptr<T>(item->Clone()) : nullptr;
    } else {
      return item ? Copy(*item) : nullptr;
    }
  });
}
template <class T>
std::optional<std::vector<T>> Clone(const std::optional<std::vector<T>>& items) {
  return items ? std::optional(Clone(*items)) : std::nullopt;
}

// ---- Lists

template <class T>
const T& GetRandomItem(const std::vector<T>& list) {
  return list.at(static_cast<std::size_t>(Random::Int(0, static_cast<int>(list.size()))));
}

// Asks from the last item to the first.
template <class T, class Predicate>
void RemoveAll(std::vector<T>& list, Predicate predicate) {
  for (std::size_t i = list.size(); i-- > 0;) {
    if (predicate(list[i])) list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
  }
}

struct ListUtils {
  template <class T>
  static void Shuffle(std::vector<T>& list) {
    for (int count = static_cast<int>(list.size()); count > 1; --count) {
      std::swap(list[static_cast<std::size_t>(Random::Int(0, count))],
                list[static_cast<std::size_t>(count - 1)]);
    }
  }
};

// A copy in random order.
template <class T>
std::vector<T> Shuffle(std::vector<T> list) {
  ListUtils::Shuffle(list);
  return list;
}

// The entries whose keys the other map lacks.
template <class Key, class Value, class Other>
OrderedMap<Key, Value> Minus(const OrderedMap<Key, Value>& map, const OrderedMap<Key, Other>& subtrahend) {
  OrderedMap<Key, Value> rest;
  for (const auto& [key, value] : map) {
    if (!subtrahend.Has(key)) rest[key] = value;
  }
  return rest;
}

// From the mean of all values; 0 for an empty list.
inline double StandardDeviation(const std::vector<double>& values) {
  if (values.empty()) return 0;
  const double count = static_cast<double>(values.size());
  const double mean = Aggregate(values, 0.0, std::plus()) / count;
  const double squares = Aggregate(
      values, 0.0, [mean](double sum, double value) { return sum + (value - mean) * (value - mean); });
  return std::sqrt(squares / count);
}

}  // namespace Orvane
