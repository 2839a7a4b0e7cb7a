// A sequence that is sorted by one key after another.
#pragma once

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "foundation/Foundation.h"

namespace Orvane {

template <class T>
class OrderedEnumerable {
 public:
  using Comparison = std::function<bool(const T&, const T&)>;  // the first comes before the second

  OrderedEnumerable(std::vector<T> source, Comparison comparison)
      : source_(std::move(source)), comparison_(std::move(comparison)) {}

  // Sorts anew at each call.
  std::vector<T> Items() const {
    std::vector<T> items = source_;
    std::stable_sort(items.begin(), items.end(), comparison_);
    return items;
  }

  // The key decides where the order so far does not. The comparer tells whether one key comes before another.
  template <class KeySelector, class KeyComparer>
  OrderedEnumerable CreateOrderedEnumerable(KeySelector key, KeyComparer comparer, bool descending) const {
    return {source_, [first = comparison_, key, comparer, descending](const T& a, const T& b) {
              if (first(a, b) || first(b, a)) return first(a, b);
              return descending ? comparer(key(b), key(a)) : comparer(key(a), key(b));
            }};
  }
  template <class KeySelector>
  OrderedEnumerable ThenBy(KeySelector key) const {
    return CreateOrderedEnumerable(key, std::less(), false);
  }
  template <class KeySelector>
  OrderedEnumerable ThenByDescending(KeySelector key) const {
    return CreateOrderedEnumerable(key, std::less(), true);
  }

 private:
  std::vector<T> source_;
  Comparison comparison_;
};

}  // namespace Orvane
