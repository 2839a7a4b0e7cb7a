// A map that keeps the order in which keys came. A new value keeps its key's place; a key added after a
// removal takes the place that was freed last. Stored records and the framework's tables rely on this order.
#pragma once

#include <cstddef>
#include <initializer_list>
#include <iterator>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

template <class Key, class Value, class Hash = std::hash<Key>, class Equal = std::equal_to<Key>>
class OrderedMap {
  using Slots = std::vector<std::optional<std::pair<const Key, Value>>>;

  template <bool isConst>
  class Iterator {
   public:
    using Inner = std::conditional_t<isConst, typename Slots::const_iterator, typename Slots::iterator>;
    using value_type = std::pair<const Key, Value>;
    using difference_type = std::ptrdiff_t;
    using reference = std::conditional_t<isConst, const value_type&, value_type&>;
    using pointer = std::conditional_t<isConst, const value_type*, value_type*>;
    using iterator_category = std::forward_iterator_tag;

    Iterator() = default;
    Iterator(Inner at, Inner end) : at_(at), end_(end) { SkipFree(); }
    reference operator*() const { return **at_; }
    pointer operator->() const { return &**at_; }
    Iterator& operator++() {
      ++at_;
      SkipFree();
      return *this;
    }
    Iterator operator++(int) {
      Iterator old = *this;
      ++*this;
      return old;
    }
    bool operator==(const Iterator& other) const { return at_ == other.at_; }

   private:
    void SkipFree() {
      while (at_ != end_ && !*at_) ++at_;
    }
    Inner at_, end_;
  };

 public:
  using iterator = Iterator<false>;
  using const_iterator = Iterator<true>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<std::pair<const Key, Value>> entries) {
    for (const auto& [key, value] : entries) (*this)[key] = value;
  }
  OrderedMap(const OrderedMap& other)
      : slots_(other.slots_),
        free_(other.free_),
        places_(other.places_ ? std::make_unique<Places>(*other.places_) : nullptr) {}
  OrderedMap(OrderedMap&&) noexcept = default;
  OrderedMap& operator=(const OrderedMap& other) {
    if (this != &other) *this = OrderedMap(other);
    return *this;
  }
  OrderedMap& operator=(OrderedMap&&) noexcept = default;

  iterator begin() { return {slots_.begin(), slots_.end()}; }
  iterator end() { return {slots_.end(), slots_.end()}; }
  const_iterator begin() const { return {slots_.begin(), slots_.end()}; }
  const_iterator end() const { return {slots_.end(), slots_.end()}; }

  std::size_t Size() const { return slots_.size() - free_.size(); }
  bool Empty() const { return Size() == 0; }
  bool Has(const Key& key) const { return Place(key) != kNowhere; }

  Value* Find(const Key& key) {
    const std::size_t place = Place(key);
    return place == kNowhere ? nullptr : &slots_[place]->second;
  }
  const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }

  // The value of a key that must be there.
  Value& At(const Key& key) {
    if (Value* value = Find(key)) return *value;
    throw std::out_of_range("no such key");
  }
  const Value& At(const Key& key) const { return const_cast<OrderedMap*>(this)->At(key); }

  // Adds the key with a default value when it is new.
  Value& operator[](const Key& key) {
    if (Value* value = Find(key)) return *value;
    // The key may be a part of this map: it is copied before anything moves.
    return Add(Key(key), Value());
  }

  // As map[key] = value, without a copy of either.
  void Put(Key&& key, Value&& value) {
    if (Value* old = Find(key)) {
      *old = std::move(value);
    } else {
      Add(std::move(key), std::move(value));
    }
  }

  bool Remove(const Key& key) {
    const std::size_t place = Place(key);
    if (place == kNowhere) return false;
    if (places_) places_->erase(key);
    slots_[place].reset();
    free_.push_back(place);
    return true;
  }

  void Reserve(std::size_t count) { slots_.reserve(count); }
  void Clear() { *this = OrderedMap(); }

  bool operator==(const OrderedMap& other) const {
    if (Size() != other.Size()) return false;
    auto theirs = other.begin();
    for (const auto& mine : *this) {
      if (!(mine == *theirs++)) return false;
    }
    return true;
  }

 private:
  static constexpr std::size_t kNowhere = static_cast<std::size_t>(-1);
  // Up to so many places, looking at each is faster than hashing.
  static constexpr std::size_t kFew = 8;

  using Places = std::unordered_map<Key, std::size_t, Hash, Equal>;

  Value& Add(Key&& key, Value&& value) {
    std::size_t place = slots_.size();
    if (free_.empty()) {
      slots_.emplace_back(std::in_place, std::move(key), std::move(value));
    } else {
      place = free_.back();
      slots_[place].emplace(std::move(key), std::move(value));
      free_.pop_back();
    }
    if (places_) {
      places_->emplace(slots_[place]->first, place);
    } else if (slots_.size() > kFew) {
      places_ = std::make_unique<Places>();
      for (std::size_t i = 0; i < slots_.size(); ++i) {
        if (slots_[i]) places_->emplace(slots_[i]->first, i);
      }
    }
    return slots_[place]->second;
  }

  std::size_t Place(const Key& key) const {
    if (places_) {
      const auto place = places_->find(key);
      return place == places_->end() ? kNowhere : place->second;
    }
    for (std::size_t i = 0; i < slots_.size(); ++i) {
      if (slots_[i] && Equal()(slots_[i]->first, key)) return i;
    }
    return kNowhere;
  }

  Slots slots_;
  std::vector<std::size_t> free_;
  std::unique_ptr<Places> places_;  // once there are more than a few: most maps are small
};

template <class Value>
using TextMap = OrderedMap<std::string, Value>;

}  // namespace engine
