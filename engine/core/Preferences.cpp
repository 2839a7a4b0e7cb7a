/*
 * Keeps settings in one map in memory, backed by a JSON file in the persistent folder. The public
 * calls reach the map through All, which loads the file at first use or when its path has changed.
 * Put and the deletions mark the store as changed, and Save writes the map out only then. The
 * alternative held in the variant is the kind of a value, so a key has one kind at a time.
 */
#include "engine/core/Preferences.h"

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <map>
#include <system_error>
#include <variant>

#include "engine/core/Files.h"
#include "engine/core/JsonReader.h"
#include "engine/core/JsonWriter.h"
#include "engine/core/Log.h"
#include "engine/core/Number.h"

namespace engine {
namespace {

using Value = std::variant<std::int32_t, float, std::string>;
using Values = std::map<std::string, Value, std::less<>>;

// The file holds one object for each kind, as the number 1 alone would not tell whether it is an int or a
// float.
constexpr char kInts[] = "ints";
constexpr char kFloats[] = "floats";
constexpr char kTexts[] = "texts";

struct {
  Files::Path file;  // where the values came from; empty before the first use
  Values values;
  bool isChanged = false;
} store;

// The kind decides how a number is read, so 1.5 among the ints is refused. An unknown kind, a
// wrong token or a number out of range ends in Fail, which must not return, as there is no value
// to give.
Value ReadValue(const JsonReader& in, std::string_view kind) {
  if (kind == kTexts && in.Token() == JsonToken::Text) return std::string(in.Text());
  if (kind == kInts && in.Token() == JsonToken::Number) {
    if (const auto value = ParseInt32(in.Text())) return *value;
  }
  if (kind == kFloats && in.Token() == JsonToken::Number) {
    if (const auto value = ParseFloat(in.Text())) return *value;
  }
  in.Fail("expected one of the " + std::string(kind));
}

Values ReadValues(std::string_view text) {
  Values values;
  JsonReader in(text);
  if (in.Next() != JsonToken::ObjectStart) in.Fail("expected an object");
  while (in.Next() == JsonToken::Name) {
    const std::string kind(in.Text());
    if (in.Next() != JsonToken::ObjectStart) in.Fail("expected an object");
    while (in.Next() == JsonToken::Name) {
      std::string key(in.Text());
      in.Next();
      // Kinds share one set of keys: if a key stands under two of them, the later one in the file
      // wins.
      values.insert_or_assign(std::move(key), ReadValue(in, kind));
    }
  }
  return values;
}

// A damaged file is kept under another name: somebody may still save something from it.
Values ReadFile(const Files::Path& file) {
  const auto text = Files::ReadText(file);
  if (!text) {
    std::error_code error;
    // Only a file that is surely absent counts as an empty start. If even that cannot be told,
    // this throws, as the next Save could otherwise write over settings that are still there.
    if (!std::filesystem::exists(file, error) && !error) return {};
    throw PreferencesError("Cannot read " + file.string());
  }
  try {
    return ReadValues(*text);
  } catch (const JsonError& error) {
    const Files::Path aside = file.parent_path() / "preferences.damaged.json";
    // The name is in the same folder, so the file is moved without copying, in place of any
    // earlier damaged one. If that fails, starting empty would let the next Save overwrite the
    // damaged file, so it throws.
    if (::rename(file.c_str(), aside.c_str()) != 0) {
      throw PreferencesError("Cannot rename the damaged " + file.string() + ": " + std::strerror(errno));
    }
    Log::Error("The preferences were damaged and start anew; the old ones are in " + aside.string() + ": " +
               error.what());
    return {};
  }
}

// The values, read at the first use and when the persistent folder is another one.
Values& All() {
  const Files::Path file = Files::PersistentFolder() / "preferences.json";
  if (store.file != file) {
    // Reading comes first: if it throws, the store keeps its old path and the next call tries
    // again. Changes not saved under the old path are dropped with the old values.
    store.values = ReadFile(file);
    store.file = file;
    store.isChanged = false;
  }
  return store.values;
}

template <class T>
std::optional<T> Get(std::string_view key) {
  const Values& values = All();
  const auto found = values.find(key);
  if (found == values.end() || !std::holds_alternative<T>(found->second)) return {};
  return std::get<T>(found->second);
}

void Put(std::string_view key, Value value) {
  Values& values = All();
  const auto found = values.find(key);
  // Variants of different kinds are never equal, so setting the float 1 over the int 1 counts as a
  // change.
  if (found != values.end() && found->second == value) return;
  values.insert_or_assign(std::string(key), std::move(value));
  store.isChanged = true;
}

// Writes the values whose alternative is T, in the key order of the map. A kind without values
// still gets its empty object.
template <class T, class Write>
void WriteKind(JsonWriter& out, std::string_view kind, Write write) {
  out.Name(kind);
  out.StartObject();
  for (const auto& [key, value] : store.values) {
    if (!std::holds_alternative<T>(value)) continue;
    out.Name(key);
    write(std::get<T>(value));
  }
  out.EndObject();
}

}  // namespace

bool Preferences::Has(std::string_view key) {
  return All().contains(key);
}

std::optional<std::int32_t> Preferences::GetInt(std::string_view key) {
  return Get<std::int32_t>(key);
}
std::optional<float> Preferences::GetFloat(std::string_view key) {
  return Get<float>(key);
}
std::optional<std::string> Preferences::GetText(std::string_view key) {
  return Get<std::string>(key);
}

void Preferences::Set(std::string_view key, std::int32_t value) {
  Put(key, value);
}
void Preferences::Set(std::string_view key, float value) {
  Put(key, value);
}
void Preferences::Set(std::string_view key, std::string_view value) {
  Put(key, std::string(value));
}

void Preferences::Delete(std::string_view key) {
  Values& values = All();
  const auto found = values.find(key);
  if (found == values.end()) return;
  values.erase(found);
  store.isChanged = true;
}

void Preferences::DeleteAll() {
  // All must run before the flag is set, here as in Put and Delete, because loading clears it.
  All().clear();
  store.isChanged = true;
}

void Preferences::Save() {
  // Asked after All, which may just have loaded another file and cleared the flag.
  All();
  if (!store.isChanged) return;
  std::string text;
  JsonWriter out(text, JsonStyle::Indented);
  out.StartObject();
  WriteKind<std::int32_t>(out, kInts, [&](std::int32_t value) { out.Number(value); });
  WriteKind<float>(out, kFloats, [&](float value) { out.Number(value); });
  WriteKind<std::string>(out, kTexts, [&](const std::string& value) { out.Text(value); });
  out.EndObject();
  if (!Files::Write(store.file, text)) throw PreferencesError("Cannot write " + store.file.string());
  // Reached only when the write succeeded, so after a failure the next Save writes again.
  store.isChanged = false;
}

void Preferences::Reload() {
  // An empty path matches no file, so the next use loads anew and drops what was not saved.
  store.file.clear();
}

}  // namespace engine
