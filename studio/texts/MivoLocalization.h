// Every text that the player reads, by its key, in the player's language.
//
// They stand in the table "GameLocalization": a row for each key, a column for each language. A row whose key
// ends in " Mobile" goes before the one without. What is not there reads as its key.
#pragma once

#include <initializer_list>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Format.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoLocalization {
 public:
  using Dictionary = std::unordered_map<std::string, std::vector<std::string>>;

  static std::string Get(const std::string& key);
  static std::string Localize(const std::string& key) { return Get(key); }
  // The text with values in place of "{0}", "{1}" and so on. One with a slip in its braces is shown as it
  // stands: a translation must not end a battle.
  template <class... Values>
  static std::string Format(const std::string& key, const Values&... values) {
    return Fill(key, {engine::FormatValue(values)...});
  }
  static bool Exists(const std::string& key);
  // With the language's own mark between the thousands: "12,480", "12.480".
  static std::string Number(int number);

  // By the names of the columns: "language_en". Without such a column all texts read as their keys.
  static const std::string& Language();
  static void SetLanguage(const std::string& name);
  static const std::vector<std::string>& KnownLanguages();
  // The whole table; the names of the columns stand under "KEY".
  static const Dictionary& GetDictionary();
  static bool IsDictionaryLoaded();
  static bool IsActive() { return true; }

  // For tests: as it was at the program's start.
  static void Reset();

 private:
  struct State;
  static State& Shared();
  static std::string Fill(const std::string& key, std::initializer_list<engine::FormatValue> values);
  static bool LoadDictionary(const std::string& name);
  static bool LoadCSV(const std::string& text);
  static void AddCSV(const std::vector<std::string>& row);
  static void Set(const std::string& name, const std::string& text);
  static bool SelectLanguage(const std::string& name);
  static bool LoadAndSelect(const std::string& name);
};

// The name by which the game asks for its texts.
using GameLocalization = MivoLocalization;

}  // namespace Tamsel
