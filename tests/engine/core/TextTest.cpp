/*
 * Tests the text helpers: lengths and cuts, change of case, splitting, and the Base64, hexadecimal
 * and form encodings. Texts are UTF-8 in memory, but lengths are counted in UTF-16 units. The
 * decoders return an optional that is empty for malformed input.
 */
#include "engine/core/Text.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace engine {
namespace {

using testing::ElementsAre;

TEST(Text, CountsAndCutsInUtf16Units) {
  const std::string name = "aé漢😀b";
  // The emoji lies outside the 16-bit range and takes two units: 1 + 1 + 1 + 2 + 1 = 6.
  EXPECT_EQ(Utf16Length(name), 6u);
  // The index is the number of units allowed. Four would split the emoji's pair, so the result is
  // that of three; seven is more than there is and gives the whole text.
  const char* const cuts[] = {"", "a", "aé", "aé漢", "aé漢", "aé漢😀", "aé漢😀b", "aé漢😀b"};
  for (std::size_t units = 0; units < std::size(cuts); ++units) EXPECT_EQ(CutUtf16(name, units), cuts[units]);
}

TEST(Text, BrokenUtf8IsOneCharacterAByte) {
  // A lone following byte, a character cut short, a longer form than needed, half a pair, one past the last.
  for (const std::string broken :
       {"\x80", "\xE6\xBC", "\xC0\xAF", "\xED\xA0\x80", "\xF4\x90\x80\x80", "\xFF"}) {
    EXPECT_EQ(Utf16Length(broken), broken.size());
    // The broken bytes pass through unchanged, and the letters around them are still converted.
    EXPECT_EQ(Lower("A" + broken + "B"), "a" + broken + "b");
  }
}

TEST(Text, ChangesCaseInEveryScript) {
  EXPECT_EQ(Lower("Ärger ΔΈ ЖЁ 漢 I"), "ärger δέ жё 漢 i");
  EXPECT_EQ(Upper("ärger δέ жё 漢 i"), "ÄRGER ΔΈ ЖЁ 漢 I");
  EXPECT_TRUE(EqualsIgnoreCase("UI/Star", "ui/sTAR"));
  EXPECT_FALSE(EqualsIgnoreCase("star", "stars"));
}

TEST(Text, TrimsSplitsAndReplaces) {
  EXPECT_EQ(Trim(" \t a b\r\n"), "a b");
  EXPECT_EQ(Trim(" \n "), "");
  // Empty parts are kept, so there is always one part more than there are separators; an empty
  // separator splits nothing.
  EXPECT_THAT(Split("a,,b,", ","), ElementsAre("a", "", "b", ""));
  EXPECT_THAT(Split("", ","), ElementsAre(""));
  EXPECT_THAT(Split("a->b", "->"), ElementsAre("a", "b"));
  EXPECT_THAT(Split("ab", ""), ElementsAre("ab"));
  // The search goes on behind the inserted text, or this would never end.
  EXPECT_EQ(Replace("aaa", "a", "aa"), "aaaaaa");
  EXPECT_EQ(Replace("abc", "", "x"), "abc");
}

TEST(Text, Base64) {
  // The bytes FB FF 00 give the 6-bit values 62, 63, 60 and 0, which reach both signs of the
  // alphabet. Their length is given because a zero byte would end the literal.
  const std::pair<std::string, const char*> cases[] = {{"", ""},
                                                       {"f", "Zg=="},
                                                       {"fo", "Zm8="},
                                                       {"foo", "Zm9v"},
                                                       {"foob", "Zm9vYg=="},
                                                       {{"\xFB\xFF\0", 3}, "+/8A"},
                                                       {"\xFF\xFE\xFD", "//79"}};
  for (const auto& [bytes, text] : cases) {
    EXPECT_EQ(ToBase64(bytes), text);
    EXPECT_EQ(FromBase64(text), bytes);
  }
  EXPECT_EQ(FromBase64("Zm 9v\r\nYg =="), "foob");
  // Padding is required, must have the right length and may stand only at the end.
  for (const char* broken : {"Z", "Zg", "Zg=", "Z===", "====", "Zg==Zg==", "Zg=v", "Zm9v=", "Zm9_"}) {
    EXPECT_EQ(FromBase64(broken), std::nullopt) << broken;
  }
}

TEST(Text, HexadecimalAndForms) {
  EXPECT_EQ(ToHex("\x01\xAB"), "01ab");
  EXPECT_EQ(FromHex("01aB"), "\x01\xAB");
  EXPECT_EQ(FromHex("012"), std::nullopt);
  EXPECT_EQ(FromHex("0g"), std::nullopt);
  // A space becomes a plus, so a real plus must be escaped; é is escaped as its two UTF-8 bytes.
  EXPECT_EQ(EscapeForm("Ann & Bé+1/2~"), "Ann+%26+B%C3%A9%2B1%2F2~");
}

}  // namespace
}  // namespace engine
