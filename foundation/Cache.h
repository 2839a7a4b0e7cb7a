// A small cache. Values that somebody retains stay; of the others, the one that was asked for least often in
// its time leaves when room is needed. It may grow past its size while all values are retained.
#pragma once

#include <functional>
#include <limits>
#include <utility>

#include "engine/core/OrderedMap.h"
#include "engine/scene/Time.h"
#include "foundation/Foundation.h"

namespace Orvane {

template <class Key, class Value>
class ICache {
 public:
  virtual ~ICache() = default;
  virtual void Add(const Key& key) = 0;
  virtual void Add(const Key& key, Value value) = 0;
  virtual Value Get(const Key& key, bool retain) = 0;
  // Gives back what Get retained.
  virtual void Release(const Key& key) = 0;
  virtual void ReleaseValue(const Value& value) = 0;
  virtual bool ContainsKey(const Key& key) const = 0;
  // None when it is not here. Does not count as asking.
  virtual const Value* TryGetValue(const Key& key) const = 0;
};

// Of values that were asked for equally often, the first leaves: by the order of keys when isSorted is on,
// else by the order of coming.
template <class Key, class Value, bool isSorted>
class Cache : public ICache<Key, Value> {
 public:
  static constexpr int DefaultMaxSize = 20;

  explicit Cache(std::function<Value(const Key&)> factory,
                 std::function<void(const Value&)> destroyer = nullptr, int maxSize = DefaultMaxSize)
      : factory_(std::move(factory)), destroyer_(std::move(destroyer)), maxSize_(maxSize) {}

  int MaxSize() const { return maxSize_; }
  // Removes nothing by itself.
  void SetMaxSize(int size) { maxSize_ = size; }
  int Count() const { return static_cast<int>(data_.Size()); }

  void Add(const Key& key) override {
    if (!data_.Has(key)) Insert(key, factory_);
  }
  void Add(const Key& key, Value value) override {
    if (!data_.Has(key)) Insert(key, [&](const Key&) { return std::move(value); });
  }

  Value Get(const Key& key, bool retain) override {
    CacheEntry* entry = data_.Find(key);
    if (entry) {
      ++entry->requestCount;
    } else {
      entry = &Insert(key, factory_);
    }
    if (retain) entry->Retain();
    return entry->value;
  }

  void Release(const Key& key) override {
    if (CacheEntry* entry = data_.Find(key)) entry->Release();
  }
  void ReleaseValue(const Value& value) override {
    for (auto& [key, entry] : data_) {
      if (entry.value == value) entry.Release();
    }
  }

  bool ContainsKey(const Key& key) const override { return data_.Has(key); }
  const Value* TryGetValue(const Key& key) const override {
    const CacheEntry* entry = data_.Find(key);
    return entry ? &entry->value : nullptr;
  }

 private:
  struct CacheEntry {
    Value value{};
    int refCount = 0;
    int requestCount = 1;
    float creationTime = Time::Now();

    void Retain() { ++refCount; }
    void Release() { --refCount; }
    bool ReadyForGabage() const { return refCount == 0; }
    float RequestFrequency() const { return static_cast<float>(requestCount) / (Time::Now() - creationTime); }
  };

  template <class Factory>
  CacheEntry& Insert(const Key& key, const Factory& make) {
    if (Count() >= maxSize_) Evict();
    Value value = make(key);
    CacheEntry& entry = data_[key];
    entry.value = std::move(value);
    return entry;
  }

  void Evict() {
    const std::pair<const Key, CacheEntry>* least = nullptr;
    // What came in this frame has an endless frequency and stays.
    float lowest = std::numeric_limits<float>::max();
    for (const auto& candidate : data_) {
      if (!candidate.second.ReadyForGabage()) continue;
      const float frequency = candidate.second.RequestFrequency();
      bool isBetter = frequency < lowest;
      if constexpr (isSorted) isBetter |= least && frequency == lowest && candidate.first < least->first;
      if (!isBetter) continue;
      least = &candidate;
      lowest = frequency;
    }
    if (!least) return;
    const Key key = least->first;
    if (destroyer_) destroyer_(least->second.value);
    data_.Remove(key);
  }

  OrderedMap<Key, CacheEntry> data_;
  std::function<Value(const Key&)> factory_;
  std::function<void(const Value&)> destroyer_;
  int maxSize_;
};

template <class Key, class Value>
using SortedCache = Cache<Key, Value, true>;
template <class Key, class Value>
using MapCache = Cache<Key, Value, false>;

}  // namespace Orvane
