// Reads JSON one token at a time, without building anything and without allocating per token. Stored records,
// templates and the data tree all read through it.
//
// It accepts what stored texts hold beyond the standard: // and /* */ comments, single quotes, \' in texts,
// vertical tab and form feed as blanks, and raw control characters in texts. It stops after the first value:
// what follows is not looked at. Anything else that is no JSON throws a JsonError.
#pragma once

#include <array>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class JsonToken : std::uint8_t {
  End,  // before the first Next() and after the value
  ObjectStart,
  ObjectEnd,
  ArrayStart,
  ArrayEnd,
  Name,  // of a member; its value comes next
  Text,
  Number,
  Bool,
  Null,
};

struct JsonError : std::runtime_error {
  JsonError(const std::string& message, int line, int column);
  int line, column;  // from 1; the column counts bytes
};

class JsonReader {
 public:
  // What records may nest. Callers that recurse along with the text are safe with it.
  static constexpr int kUsualDepth = 100;
  static constexpr int kGreatestDepth = 1024;

  // The text must outlive the reader. Objects and arrays nested deeper than maxDepth are an error.
  explicit JsonReader(std::string_view text, int maxDepth = kUsualDepth);
  JsonReader(const JsonReader&) = delete;
  JsonReader& operator=(const JsonReader&) = delete;

  JsonToken Next();
  JsonToken Token() const { return token_; }

  // The name or text, decoded, or the number as written. Valid until the next token is read.
  std::string_view Text() const { return value_; }
  bool Bool() const { return flag_; }
  // Whether the number is written without fraction and exponent.
  bool IsWhole() const { return flag_; }

  // Reads on to the end of the value: a name's value, or the rest of the object or array that has just
  // started. The value is checked like any other.
  void Skip();

  // The text from the start of the present token on, for reading ahead with another reader.
  std::string_view Rest() const { return {start_, static_cast<std::size_t>(end_ - start_)}; }

  // How many objects and arrays are open; a start counts from its own token on, an end no longer.
  int Depth() const { return depth_; }

  // Where the present token starts.
  int Line() const;
  int Column() const;
  // For callers that cannot use the present token.
  [[noreturn]] void Fail(const std::string& message) const;

  // With a list here, whoever reads a stored record passes over values of the wrong kind and notes them in
  // it. Otherwise the first one ends the reading.
  std::vector<std::string>* passedOver = nullptr;

 private:
  enum class Expect : std::uint8_t { Value, FirstItem, FirstName, CommaOrEnd, Nothing };

  JsonToken ReadValue();
  JsonToken ReadName();
  JsonToken Open(bool isObject);
  JsonToken Close();
  void ReadText();
  const char* ReadEscape(const char* at);
  void ReadNumber();
  void ReadWord(std::string_view word);
  void SkipBlanks();
  void SkipComment();
  void ValueDone() { expect_ = depth_ > 0 ? Expect::CommaOrEnd : Expect::Nothing; }
  void Locate(const char* place) const;
  [[noreturn]] void FailAt(const char* place, const std::string& message) const;
  [[noreturn]] void FailExpecting(const char* what) const;

  const char* const begin_;
  const char* const end_;
  const char* at_;
  const char* start_;  // of the present token
  std::string_view value_;
  const int maxDepth_;
  int depth_ = 0;
  JsonToken token_ = JsonToken::End;
  Expect expect_ = Expect::Value;
  bool flag_ = false;
  bool isInObject_ = false;
  std::array<std::uint64_t, kGreatestDepth / 64> objects_{};  // one bit for each open object or array
  std::string decoded_;                                       // the last text that had escapes

  // Lines are counted on from the last place asked for, so that asking at every token stays cheap.
  mutable const char* counted_;
  mutable const char* lineStart_;
  mutable int line_ = 1;
};

}  // namespace engine
