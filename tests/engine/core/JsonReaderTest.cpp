/*
 * Checks the reader token by token: what it accepts beyond strict JSON, where it reports errors,
 * and how it behaves on damaged or deeply nested text. Tokens drives a reader to its end and
 * writes down all it saw as one line, so most tests compare two strings or expect a JsonError. The
 * reader moves only when Next or Skip is called, and text, place and depth belong to the token it
 * stands on.
 */
#include "engine/core/JsonReader.h"

#include <gtest/gtest.h>

#include <memory>
#include <random>

namespace engine {
namespace {

// All tokens in one line: brackets, names with a colon, texts in < >, the rest as written.
std::string Tokens(std::string_view text, int maxDepth = JsonReader::kUsualDepth) {
  // On the heap and without an end mark, so that the sanitizer sees each step too far.
  const auto exact = std::make_unique<char[]>(text.size());
  text.copy(exact.get(), text.size());
  JsonReader reader({exact.get(), text.size()}, maxDepth);
  std::string tokens;
  for (;;) {
    // The first comparison is the one that moves the reader, and the others look at the same token
    // again. The text is asked for only where the token has one.
    const std::string value(reader.Next() == JsonToken::Name || reader.Token() == JsonToken::Text ||
                                    reader.Token() == JsonToken::Number
                                ? reader.Text()
                                : "");
    switch (reader.Token()) {
      case JsonToken::End:
        return tokens;
      case JsonToken::ObjectStart:
        tokens += "{";
        break;
      case JsonToken::ObjectEnd:
        tokens += "}";
        break;
      case JsonToken::ArrayStart:
        tokens += "[";
        break;
      case JsonToken::ArrayEnd:
        tokens += "]";
        break;
      case JsonToken::Name:
        tokens += value + ":";
        break;
      case JsonToken::Text:
        tokens += "<" + value + ">";
        break;
      case JsonToken::Number:
        // Marks whether the number was written as a whole one: 0 gives "0i " and 2e+3 gives "2e+3r
        // ", although its value is whole.
        tokens += value + (reader.IsWhole() ? "i " : "r ");
        break;
      case JsonToken::Bool:
        tokens += reader.Bool() ? "true " : "false ";
        break;
      case JsonToken::Null:
        tokens += "null ";
    }
  }
}

// Holds both kinds of quotes and comments, nesting, escapes and a whole number just too large for
// 64 bits. The words after the last brace are not part of the value.
constexpr std::string_view kDocument = R"(// saved by hand
{ "name": "Ann", 'short': 'it\'s "A"', /* one
  two */ "steps": [0, -1.50, 2e+3, 18446744073709551616, []], "sub": {"on": true, "off": false, "no": null},
  "\u0041\ud83d\ude00": "a\\b\n\u00e9" } and more)";

TEST(JsonReader, ReadsTokens) {
  const std::pair<std::string, const char*> cases[] = {
      {std::string(kDocument),
       "{name:<Ann>short:<it's \"A\">steps:[0i -1.50r 2e+3r 18446744073709551616i []]"
       "sub:{on:true off:false no:null }A😀:<a\\b\né>}"},
      {"\v\f\r\n\t [\"line\nbreak\tand \x01\"]", "[<line\nbreak\tand \x01>]"},
      {"{} {", "{}"},
      {"5", "5i "},
      {"null x", "null "},
      {R"("\ud83d \ude00 \ud83dx \"\/\b\f\r\t")", "<\uFFFD \uFFFD \uFFFDx \"/\b\f\r\t>"},
      {"[1]//", "[1i ]"},
      {"'a long text with one escape\\n near the end of it'",
       "<a long text with one escape\n near the end of it>"},
      {"{'a':1,'a':2}", "{a:1i a:2i }"},
  };
  for (const auto& [text, tokens] : cases) EXPECT_EQ(Tokens(text), tokens) << text;
  // Both lengths are given because a zero byte would end the literals early.
  EXPECT_EQ(Tokens(std::string_view("'\0'", 3)), std::string_view("<\0>", 3));
}

TEST(JsonReader, RefusesWhatIsNoJsonAndSaysWhere) {
  // Line and column count from 1.
  struct Case {
    const char* text;
    int line, column;
  };
  // An error is placed where the reader could not go on: [1,] fails at its bracket in column 4.
  // Texts and comments that never end, and malformed numbers, are reported where they start. [01]
  // differs, as 0 is a complete number and the 1 after it is the surprise. A wrong escape is
  // reported at its backslash.
  const Case cases[] = {
      {"", 1, 1},       {" /* only */ ", 1, 13}, {"[1,]", 1, 4},        {"[1 2]", 1, 4},
      {"[1}", 1, 3},    {"{\"a\" 1}", 1, 6},     {"{\"a\":}", 1, 6},    {"{\"a\":1,}", 1, 8},
      {"{a:1}", 1, 2},  {"{1:1}", 1, 2},         {"[\n\n  tru]", 3, 3}, {"[01]", 1, 3},
      {"[1.]", 1, 2},   {"[.5]", 1, 2},          {"[-]", 1, 2},         {"[+1]", 1, 2},
      {"[1e]", 1, 2},   {"[\"a\\x\"]", 1, 4},    {"['\\u12g4']", 1, 3}, {"[\"a", 1, 2},
      {"[\"a\\", 1, 2}, {"['a\"]", 1, 2},        {"[1 /* ", 1, 4},      {"[1 / 2]", 1, 4},
      {"]", 1, 1},      {"[NaN]", 1, 2},         {"[,1]", 1, 2},        {"\n[\n", 3, 1},
      {"[é]", 1, 2},
  };
  for (const Case& each : cases) {
    try {
      const std::string tokens = Tokens(each.text);
      ADD_FAILURE() << each.text << " gave " << tokens;
    } catch (const JsonError& error) {
      EXPECT_EQ(error.line, each.line) << each.text << ": " << error.what();
      EXPECT_EQ(error.column, each.column) << each.text << ": " << error.what();
    }
  }
}

TEST(JsonReader, SurvivesDamagedTexts) {
  // Ends with the last brace. With the words after it, some of the shortened texts below would
  // still hold a complete value and not throw.
  const std::string document(kDocument.substr(0, kDocument.rfind('}') + 1));
  for (std::size_t size = 0; size < document.size(); ++size) {
    EXPECT_THROW(Tokens(document.substr(0, size)), JsonError) << size;
  }
  // The seed is fixed, so a damaged text that causes a failure comes again in the next run.
  std::mt19937 random(3);
  for (int i = 0; i < 20000; ++i) {
    std::string damaged = document;
    for (int k = 0; k < 3; ++k) damaged[random() % damaged.size()] = "\"'\\{}[],:/*u0e-\n"[random() % 16];
    // Some damaged texts are still valid, so both outcomes are fine. Another kind of exception, or
    // a step outside the memory, fails the test.
    try {
      Tokens(damaged);
    } catch (const JsonError&) {
    }
  }
}

TEST(JsonReader, LimitsNesting) {
  // Mixes objects and arrays, so that both count towards the depth: a depth of 3 gives
  // {'a':[[1]]}. The closing loop runs backwards to match the brackets from the inside out.
  const auto nested = [](std::size_t depth) {
    std::string text;
    for (std::size_t i = 0; i < depth; ++i) text += i % 3 ? "[" : "{'a':";
    text += "1";
    for (std::size_t i = depth; i-- > 0;) text += i % 3 ? "]" : "}";
    return text;
  };
  EXPECT_NO_THROW(Tokens(nested(100)));
  EXPECT_THROW(Tokens(nested(101)), JsonError);
  // A caller may ask for more than the usual 100 levels, but 1024 is the most that is granted.
  EXPECT_NO_THROW(Tokens(nested(1024), 100000));
  EXPECT_THROW(Tokens(nested(1025), 100000), JsonError);
}

TEST(JsonReader, SkipsValuesAndKnowsItsPlace) {
  JsonReader reader("{'a': [1, {'b': [2]}],\n 'c': 3,\n\n  'd': {'e': 4}}");
  reader.Next();
  reader.Next();
  // The reader stands on the name 'a' here. Skipping from a name passes over its value and stops
  // at the end of it, so the next token is the name after it.
  reader.Skip();
  EXPECT_EQ(reader.Depth(), 1);
  EXPECT_EQ(reader.Next(), JsonToken::Name);
  EXPECT_EQ(reader.Text(), "c");
  // A plain value is skipped in the same way: this goes over the 3.
  reader.Skip();
  reader.Next();
  EXPECT_EQ(reader.Text(), "d");
  EXPECT_EQ(reader.Line(), 4);
  EXPECT_EQ(reader.Column(), 3);
  EXPECT_EQ(reader.Next(), JsonToken::ObjectStart);
  // From an opening bracket, skipping goes to the matching closing one. It stays on that token, so
  // the following Next gives the end of the outer object.
  reader.Skip();
  EXPECT_EQ(reader.Token(), JsonToken::ObjectEnd);
  EXPECT_EQ(reader.Next(), JsonToken::ObjectEnd);
  EXPECT_EQ(reader.Next(), JsonToken::End);
  EXPECT_THROW(reader.Fail("unfit"), JsonError);

  // Skipped parts are still checked: the comma before the brace is an error, even though nobody
  // asked for this value.
  JsonReader broken("{'a': [1, }], 'b': 2}");
  broken.Next();
  broken.Next();
  EXPECT_THROW(broken.Skip(), JsonError);
}

}  // namespace
}  // namespace engine
