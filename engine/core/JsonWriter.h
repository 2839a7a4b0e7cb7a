// Writes JSON to the end of a string. The caller keeps to the order that JSON wants: inside an object a name
// before each value.
#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

enum class JsonStyle {
  Compact,
  Indented,  // one member or item a line, two blanks a level
  Ascii,     // compact, all beyond ASCII as \u
};

class JsonWriter {
 public:
  explicit JsonWriter(std::string& out, JsonStyle style = JsonStyle::Compact) : out_(out), style_(style) {}

  void StartObject() { Open('{'); }
  void EndObject() { Close('}'); }
  void StartArray() { Open('['); }
  void EndArray() { Close(']'); }

  void Name(std::string_view name);
  void Text(std::string_view text);
  void Bool(bool value) { Word(value ? "true" : "false"); }
  void Null() { Word("null"); }

  // The shortest text that reads back the same. JSON has no infinity and no NaN: they are written as the
  // greatest number and as 0, so that the text can be read again.
  void Number(double value);
  void Number(float value);
  template <std::integral T>
  requires(!std::same_as<T, bool>) void Number(T value) {
    if constexpr (std::unsigned_integral<T>) {
      Whole(static_cast<std::uint64_t>(value));
    } else {
      Whole(static_cast<std::int64_t>(value));
    }
  }

 private:
  void Open(char bracket);
  void Close(char bracket);
  void Word(std::string_view word);
  void Whole(std::int64_t value);
  void Whole(std::uint64_t value);
  void Separate();
  void BreakLine();
  void Quote(std::string_view text);

  std::string& out_;
  const JsonStyle style_;
  int depth_ = 0;
  bool isFirst_ = true;  // nothing stands yet in the innermost object or array
  bool isAfterName_ = false;
};

// The first value of the text as every JSON parser reads it, without blanks: stored texts may hold comments, and
// quotes of other kinds. Numbers stay as they are written. Throws a JsonError.
std::string StandardJson(std::string_view text);

}  // namespace engine
