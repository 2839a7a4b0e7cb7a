// Small settings of the player, by key. A value has a kind, int, float or text, and is only found as that
// kind.
//
// Changes stay in memory until Save, which the frame loop calls at pause and quit too.
#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine {

// The preferences could not be read or written. What was set stays in memory, and the next Save tries again.
struct PreferencesError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

class Preferences {
 public:
  static bool Has(std::string_view key);

  // None when absent or of another kind.
  static std::optional<std::int32_t> GetInt(std::string_view key);
  static std::optional<float> GetFloat(std::string_view key);
  static std::optional<std::string> GetText(std::string_view key);

  // Replaces a value of any kind.
  static void Set(std::string_view key, std::int32_t value);
  static void Set(std::string_view key, float value);
  static void Set(std::string_view key, std::string_view value);

  static void Delete(std::string_view key);
  static void DeleteAll();

  // Writes the file when something has changed since the last time.
  static void Save();

  // Forgets what was not saved and reads the file again: a new start, for tests.
  static void Reload();
};

}  // namespace engine
