/*
 * Makes amounts of currencies, items and states, and adds or subtracts them, alone or inside a
 * list. Type and key together tell whether two amounts are of the same thing, so the list changes
 * go through FindSame and write into the element it returns. Lists hold shared pointers, so such a
 * write is seen by each holder of that element. Sums go through AddAmounts, which keeps them
 * within 32 bits.
 */
#include "data/GameElementData.h"

#include <algorithm>
#include <limits>

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "foundation/SequenceExtensions.h"

namespace Orvane {
namespace {

std::shared_ptr<GameElementData> FindSame(const ListOf<GameElementData>& list,
                                          const GameElementData& wanted) {
  return FirstWhere(list, [&](const GameElementData& element) { return element == wanted; });
}

}  // namespace

std::int32_t AddAmounts(std::int64_t a, std::int64_t b) {
  using Limits = std::numeric_limits<std::int32_t>;
  // The parameters are 64-bit so that two 32-bit values can be summed without overflow before the
  // clamp: 2147483647 + 1 gives 2147483648 here and comes back as 2147483647.
  return static_cast<std::int32_t>(std::clamp<std::int64_t>(a + b, Limits::min(), Limits::max()));
}

std::shared_ptr<GameElementData> GameElementData::CreateCurrency(const KeyName& key, int value) {
  return std::make_shared<GameElementData>(GameElementType::Currency, key, value);
}

std::shared_ptr<GameElementData> GameElementData::CreateItem(const std::string& key, int value) {
  return std::make_shared<GameElementData>(GameElementType::Item, key, value);
}

std::shared_ptr<GameElementData> GameElementData::CreateState(const std::string& key, int value) {
  return std::make_shared<GameElementData>(GameElementType::State, key, value);
}

void GameElementData::Members(MemberList& list) {
  list("type", type);
  list("key", key);
  list("value", value);
}

std::string GameElementData::ToString() const {
  return Format("[GameElementData: Type={0}, Key={1}, Value = {2}]", EnumName(type), key, value);
}

GameElementData& GameElementData::operator+=(const GameElementData& other) {
  if (type != other.type) {
    Log::Error("Tried to modify GameElementData of different types.");
  } else if (other.value < 0) {
    Log::Error("Value cannot be negative");
  } else {
    value = AddAmounts(value, other.value);
  }
  return *this;
}

GameElementData& GameElementData::operator-=(const GameElementData& other) {
  if (type != other.type) {
    Log::Error("Tried to modify GameElementData of different types.");
  } else if (other.value < 0) {
    Log::Error("Value cannot be negative");
  } else if (value < other.value) {
    Log::Error("Not enough " + key + " of type " + EnumName(type));
  } else {
    // The checks above leave 0 <= other.value <= value, so a plain subtraction can neither
    // overflow nor go below zero: 5 - 5 gives 0, while 5 - 6 has been refused and stays 5.
    value -= other.value;
  }
  return *this;
}

void GameElementListExtensions::Increase(List& list, const std::shared_ptr<GameElementData>& amount) {
  if (const auto element = FindSame(list, *amount)) {
    element->value = AddAmounts(element->value, amount->value);
    Log::Info(Format("<color=yellow>GameElementListExtensions</color> {0}", amount->value));
  } else {
    // The caller's object is stored, not a copy, so a later Increase of the same type and key
    // changes that object too. A caller that must keep its value passes a Clone.
    list.push_back(amount);
    Log::Info(Format("<color=yellow>GameElementListExtensions - first</color> {0}", amount->value));
  }
}

void GameElementListExtensions::Set(List& list, const std::shared_ptr<GameElementData>& amount) {
  if (const auto element = FindSame(list, *amount)) {
    element->value = amount->value;
  } else {
    list.push_back(amount);
  }
}

int GameElementListExtensions::GetIndex(const List& list, const std::string& key) {
  // This predicate gets the pointer itself, so it has to pass over null elements before it reads
  // the key.
  return FirstIndex(list, [&](const auto& element) { return element && element->key == key; });
}

std::shared_ptr<GameElementData> GameElementListExtensions::Find(const List& list, const std::string& key) {
  return FirstWhere(list, [&](const GameElementData& element) { return element.key == key; });
}

}  // namespace Orvane
