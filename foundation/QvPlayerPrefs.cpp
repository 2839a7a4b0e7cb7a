/*
 * Passes the player's settings on to the engine's Preferences. Reading, setting and saving go
 * through Try, which turns a failure of the store into a log line; deleting and asking for a key
 * call the store directly.
 */
#include "foundation/QvPlayerPrefs.h"

#include "engine/core/Log.h"
#include "engine/core/Preferences.h"

namespace Orvane {
namespace {

template <class Access>
void Try(const Access& access) {
  // Only PreferencesError stops here; any other exception goes on to the caller.
  try {
    access();
  } catch (const PreferencesError& error) {
    Log::Info(error.what());
  }
}

}  // namespace

void QvPlayerPrefs::DeleteAll() {
  Preferences::DeleteAll();
}
void QvPlayerPrefs::DeleteKey(std::string_view key) {
  Preferences::Delete(key);
}
bool QvPlayerPrefs::HasKey(std::string_view key) {
  return Preferences::Has(key);
}
void QvPlayerPrefs::Save() {
  Try([] { Preferences::Save(); });
}

void QvPlayerPrefs::SetValue(std::string_view key, std::int32_t value) {
  Try([&] { Preferences::Set(key, value); });
}
void QvPlayerPrefs::SetValue(std::string_view key, float value) {
  Try([&] { Preferences::Set(key, value); });
}
void QvPlayerPrefs::SetValue(std::string_view key, std::string_view value) {
  Try([&] { Preferences::Set(key, value); });
}

std::int32_t QvPlayerPrefs::GetValue(std::string_view key, std::int32_t defaultValue) {
  // The assignment comes after the read, so a read that throws leaves the caller's default in
  // place to be returned, just as a missing key does.
  Try([&] { defaultValue = Preferences::GetInt(key).value_or(defaultValue); });
  return defaultValue;
}
float QvPlayerPrefs::GetValue(std::string_view key, float defaultValue) {
  Try([&] { defaultValue = Preferences::GetFloat(key).value_or(defaultValue); });
  return defaultValue;
}
std::string QvPlayerPrefs::GetValue(std::string_view key, std::string_view defaultValue) {
  std::string value(defaultValue);
  Try([&] { value = Preferences::GetText(key).value_or(value); });
  return value;
}

}  // namespace Orvane
