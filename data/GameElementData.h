// An amount of something that the player can own or reach, and lists of such amounts: costs, rewards,
// balances.
#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <memory>
#include <string>

#include "data/StoredData.h"

namespace Orvane {

enum class GameElementType { Currency, Item, State };
BOOST_DESCRIBE_ENUM(GameElementType, Currency, Item, State)

enum class CurrenciesType { energy, hard, soft };
BOOST_DESCRIBE_ENUM(CurrenciesType, energy, hard, soft)

// Games name their currencies, categories and counters by enumerations of their own. Records keep the value's
// name.
class KeyName {
 public:
  template <NamedEnum E>
  KeyName(E value) : name_(EnumName(value)) {}
  operator const std::string&() const { return name_; }

 private:
  std::string name_;
};

// Stays at the ends of the type.
std::int32_t AddAmounts(std::int64_t a, std::int64_t b);

class GameElementData {
 public:
  GameElementData() = default;
  GameElementData(GameElementType type, const std::string& key, int value)
      : type(type), key(key), value(value) {}
  static std::shared_ptr<GameElementData> CreateCurrency(const KeyName& key, int value);
  static std::shared_ptr<GameElementData> CreateItem(const std::string& key, int value);
  static std::shared_ptr<GameElementData> CreateState(const std::string& key, int value);

  GameElementType type = GameElementType::Currency;
  std::string key;  // the currency's name, the item's id, the counter's key
  int value = 0;

  void Members(MemberList& list);
  std::shared_ptr<GameElementData> Clone() const { return std::make_shared<GameElementData>(*this); }
  std::string ToString() const;

  // The same thing, whatever the amounts.
  bool operator==(const GameElementData& other) const { return type == other.type && key == other.key; }

  // The other amount must be of the same type and not negative, and there must be enough to take it from.
  // Otherwise an error is logged and nothing changes.
  GameElementData& operator+=(const GameElementData& other);
  GameElementData& operator-=(const GameElementData& other);
};

struct GameElementListExtensions {
  using List = ListOf<GameElementData>;

  // Adds to the first element of the same type and key. When there is none, the amount itself becomes part of
  // the list.
  static void Increase(List& list, const std::shared_ptr<GameElementData>& amount);
  // The same, but replaces the value.
  static void Set(List& list, const std::shared_ptr<GameElementData>& amount);

  // The place of the first element with the key, whatever its type; -1 when there is none.
  static int GetIndex(const List& list, const GameElementData& element) {
    return GetIndex(list, element.key);
  }
  static int GetIndex(const List& list, const std::string& key);
  // That element itself, or none.
  static std::shared_ptr<GameElementData> Find(const List& list, const std::string& key);
};

}  // namespace Orvane
