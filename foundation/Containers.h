// Small containers. All dictionaries keep the order in which keys came.
#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/OrderedMap.h"
#include "foundation/Foundation.h"

namespace Orvane {

// Missing keys read as a default value. Reading adds nothing.
template <class Key, class Value>
class DefaultingDictionary : public OrderedMap<Key, Value> {
 public:
  explicit DefaultingDictionary(Value defaultValue = Value()) : default_(std::move(defaultValue)) {}

  const Value& operator[](const Key& key) const {
    const Value* value = this->Find(key);
    return value ? *value : default_;
  }
  void Set(const Key& key, Value value) { OrderedMap<Key, Value>::operator[](key) = std::move(value); }
  // False, with the old value kept, when the key is there.
  bool AddIfMissing(const Key& key, Value value) {
    if (this->Has(key)) return false;
    Set(key, std::move(value));
    return true;
  }
  bool AddIfMissing(const std::pair<const Key, Value>& entry) {
    return AddIfMissing(entry.first, entry.second);
  }

  const Value& Default() const { return default_; }
  void SetDefault(Value value) { default_ = std::move(value); }

 private:
  Value default_;
};

// Missing keys read as what a function makes of them. Nothing of it is stored.
template <class Key, class Value>
class DictionaryMapper : public OrderedMap<Key, Value> {
 public:
  explicit DictionaryMapper(std::function<Value(const Key&)> mapper = nullptr) : mapper_(std::move(mapper)) {}

  Value operator[](const Key& key) const {
    if (const Value* value = this->Find(key)) return *value;
    return mapper_ ? mapper_(key) : Value();
  }
  void Set(const Key& key, Value value) { OrderedMap<Key, Value>::operator[](key) = std::move(value); }

 private:
  std::function<Value(const Key&)> mapper_;
};

// The first look at a missing key stores what a function makes of it, or a new value.
template <class Key, class Value>
class AutoDictionary : public OrderedMap<Key, Value> {
 public:
  explicit AutoDictionary(std::function<Value(const Key&)> factory = nullptr)
      : factory_(std::move(factory)) {}

  Value& operator[](const Key& key) {
    if (Value* value = this->Find(key)) return *value;
    // Made first: the function may look into this dictionary.
    Value made = factory_ ? factory_(key) : Value();
    return OrderedMap<Key, Value>::operator[](key) = std::move(made);
  }
  void Set(const Key& key, Value value) { OrderedMap<Key, Value>::operator[](key) = std::move(value); }

 private:
  std::function<Value(const Key&)> factory_;
};

template <class Key, class Value>
using CachedMapper = AutoDictionary<Key, Value>;

template <class Key, class Value>
using Index = AutoDictionary<Key, std::vector<Value>>;

template <class TFirst, class TSecond>
struct Pair {
  TFirst First{};
  TSecond Second{};
};

struct StringPair {
  std::string First, Second;

  std::size_t Hash() const { return std::hash<std::string>()(First) ^ std::hash<std::string>()(Second); }
};

// Does not keep its target. The target reads as none once it is gone.
template <class T>
class WeakReference {
 public:
  explicit WeakReference(const Ref<T>& target = nullptr) : target_(target) {}
  const Ref<T>& Target() const { return target_; }
  void SetTarget(const Ref<T>& target) { target_ = target; }

 private:
  Ref<T> target_;
};

}  // namespace Orvane
