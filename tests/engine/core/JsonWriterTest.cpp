/*
 * Checks the text that the writer produces in its three styles, and that the reader gets the same
 * content back. A writer appends to a string owned by the caller and puts in commas, colons and
 * line breaks itself, so callers only state names, values and brackets in order. StandardJson
 * joins reader and writer to turn lenient JSON into the strict form.
 */
#include "engine/core/JsonWriter.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "engine/core/JsonReader.h"

namespace engine {
namespace {

// Writes the same document in each style, so the expected texts differ in form only. It has an
// empty object and an empty array, and characters of one, two and four bytes.
std::string Write(JsonStyle style) {
  std::string text;
  JsonWriter writer(text, style);
  writer.StartObject();
  writer.Name("é\"");
  writer.Text("a\\b\n\x01/😀");
  writer.Name("list");
  writer.StartArray();
  writer.Number(1.5);
  writer.Number(-2);
  writer.StartObject();
  writer.EndObject();
  writer.StartArray();
  writer.EndArray();
  writer.EndArray();
  writer.Name("on");
  writer.Bool(true);
  writer.Name("none");
  writer.Null();
  writer.EndObject();
  return text;
}

TEST(JsonWriter, WritesThreeStyles) {
  EXPECT_EQ(Write(JsonStyle::Compact),
            R"({"é\"":"a\\b\n\u0001/😀","list":[1.5,-2,{},[]],"on":true,"none":null})");
  // The three styles all escape quotes, backslashes and control characters. This one also escapes
  // what is beyond ASCII, and the emoji needs a pair of escapes because one holds only 16 bits.
  EXPECT_EQ(Write(JsonStyle::Ascii),
            R"({"\u00e9\"":"a\\b\n\u0001/\ud83d\ude00","list":[1.5,-2,{},[]],"on":true,"none":null})");
  // Empty brackets stay together on one line.
  EXPECT_EQ(Write(JsonStyle::Indented), R"({
  "é\"": "a\\b\n\u0001/😀",
  "list": [
    1.5,
    -2,
    {},
    []
  ],
  "on": true,
  "none": null
})");
}

TEST(JsonWriter, EveryTextAndNumberCanBeReadAgain) {
  std::string all;
  // Takes in each ASCII character, the zero byte and control characters too.
  for (int c = 0; c < 128; ++c) all += static_cast<char>(c);
  all += "é漢😀";
  for (const JsonStyle style : {JsonStyle::Compact, JsonStyle::Indented, JsonStyle::Ascii}) {
    std::string text;
    JsonWriter(text, style).Text(all);
    JsonReader reader(text);
    EXPECT_EQ(reader.Next(), JsonToken::Text);
    EXPECT_EQ(reader.Text(), all);
  }

  std::string numbers;
  JsonWriter writer(numbers);
  writer.StartArray();
  // JSON knows neither NaN nor infinity. NaN becomes 0, and an infinity the largest finite number
  // of its own type, so the float gives a much smaller one than the double.
  writer.Number(std::nan(""));
  writer.Number(-std::numeric_limits<double>::infinity());
  writer.Number(std::numeric_limits<float>::infinity());
  writer.Number(std::numeric_limits<std::uint64_t>::max());
  writer.EndArray();
  EXPECT_EQ(numbers, "[0,-1.7976931348623157e+308,3.4028235e+38,18446744073709551615]");
}

TEST(JsonWriter, MakesStoredTextsStandard) {
  // Numbers keep their spelling, so 1.50 does not become 1.5. Comments and whatever follows the
  // value are dropped, and brackets inside a text stay text.
  EXPECT_EQ(StandardJson(
                R"( { 'a' : [ 1.50, -2e5 , true,null ], /* why */ "b:{" : { }, "c" : [ ] , "d":'"' } rest)"),
            R"({"a":[1.50,-2e5,true,null],"b:{":{},"c":[],"d":"\""})");
  EXPECT_EQ(StandardJson(" 'text' "), R"("text")");
  EXPECT_THROW(StandardJson(R"({"a":)"), JsonError);
}

}  // namespace
}  // namespace engine
