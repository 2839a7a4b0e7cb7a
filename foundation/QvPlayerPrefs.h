// The player's small settings. When the store fails, Save, SetValue and GetValue log it and go on, the last
// with the caller's default; the others throw PreferencesError.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "foundation/Foundation.h"

namespace Orvane {

class QvPlayerPrefs {
 public:
  static void DeleteAll();
  static void DeleteKey(std::string_view key);
  static bool HasKey(std::string_view key);
  // Setting alone does not write to the disk.
  static void Save();

  // A bool is kept as the number 1 or 0, and only 1 reads as true.
  static void SetValue(std::string_view key, std::int32_t value);
  static void SetValue(std::string_view key, bool value) { SetValue(key, std::int32_t{value}); }
  static void SetValue(std::string_view key, float value);
  static void SetValue(std::string_view key, std::string_view value);
  static void SetValue(std::string_view key, const char* value) { SetValue(key, std::string_view(value)); }

  static std::int32_t GetValue(std::string_view key, std::int32_t defaultValue);
  static bool GetValue(std::string_view key, bool defaultValue) {
    return GetValue(key, std::int32_t{defaultValue}) == 1;
  }
  static float GetValue(std::string_view key, float defaultValue);
  static std::string GetValue(std::string_view key, std::string_view defaultValue);
  static std::string GetValue(std::string_view key, const char* defaultValue) {
    return GetValue(key, std::string_view(defaultValue));
  }
};

}  // namespace Orvane
