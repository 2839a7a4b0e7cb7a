/*
 * Checks how values are put into numbered places of a text, how patterns shape numbers and dates,
 * and which formats are refused. Format takes its values as arguments, while FormatList takes a
 * list of FormatValue, which lets one table mix whole numbers, fractions and texts. Wrong formats
 * throw FormatError and give no partial text.
 */
#include "engine/core/Format.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "engine/core/DateTime.h"

namespace engine {
namespace {

TEST(Format, PutsValuesIntoTheirPlaces) {
  // Doubled braces stand for one brace, so {{{1}}} is a brace, the place 1 and a brace. Places may
  // come in any order and more than once.
  EXPECT_EQ(Format("{1} and {0}, {{{1}}}", 1, std::string("two")), "two and 1, {two}");
  // Without a pattern a double is rounded so that 0.30000000000000004 reads 0.3, and a float shows
  // seven digits.
  EXPECT_EQ(Format("{0} {1} {2} {3}", true, 'c', 0.1 + 0.2, 1.0f / 3), "True c 0.3 0.3333333");
  EXPECT_EQ(Format("{0}", std::numeric_limits<std::uint64_t>::max()), "18446744073709551615");
  // A null text and an empty optional both write nothing and are no error.
  const char* const missing = nullptr;
  EXPECT_EQ(Format("[{0}{1}]", missing, std::optional<std::string>()), "[]");
  EXPECT_EQ(Format("nothing"), "nothing");
}

TEST(Format, WritesNumbersByPattern) {
  struct Case {
    const char* format;
    FormatValue value;
    const char* text;
  };
  // D counts digits without the sign, so -7 becomes -007, and it never cuts longer numbers. F
  // alone means two decimals, and a half is rounded away from zero: 0.125 gives 0.13. A 0 always
  // writes a digit, a # only one that is needed, so a zero vanishes altogether with ##.###. NaN
  // and texts ignore the pattern.
  const Case cases[] = {
      {"{0:D3}", 7, "007"},
      {"{0:d3}", -7, "-007"},
      {"{0:D2}", 12345, "12345"},
      {"{0:D}", 0, "0"},
      {"{0:F2}", 2.345f, "2.35"},
      {"{0:F1}", 3, "3.0"},
      {"{0:F}", 0.125, "0.13"},
      {"{0:F0}", 0.4, "0"},
      {"{0:N0}", 1234567, "1,234,567"},
      {"{0:N2}", -999.999, "-1,000.00"},
      {"{0:00}", 5, "05"},
      {"{0:0}", 300, "300"},
      {"{0:0.00}", 0, "0.00"},
      {"{0:0.00}", 1234.5, "1234.50"},
      {"{0:##.###}", 0, ""},
      {"{0:##.###}", 0.5, ".5"},
      {"{0:##.###}", 123.45678, "123.457"},
      {"{0:##.###}", 10, "10"},
      {"{0:0.00}", std::nan(""), "NaN"},
      {"{0:D3}", "text", "text"},
  };
  for (const Case& each : cases) EXPECT_EQ(FormatList(each.format, {each.value}), each.text) << each.format;
}

TEST(Format, WritesDates) {
  const DateTime time(2024, 1, 31, 15, 4, 5);
  EXPECT_EQ(Format("{0:yyyyMMdd_hhmmss}_{1}", time, 5), "20240131_030405_5");
  EXPECT_EQ(Format("{0}, {1}", time, TimeSpan(1, 2, 3)), "01/31/2024 15:04:05, 01:02:03");
  EXPECT_EQ(Format("{0}", DateOffset(time, TimeSpan(-2, 0, 0))), "01/31/2024 15:04:05 -02:00");
}

TEST(Format, RefusesWhatIsWrong) {
  // Only place 0 has a value here, so {1} is refused as well. The long row of digits must fail as
  // a number that is too large and not wrap round to a valid place.
  for (const char* format : {"{", "}", "{0", "{}", "{x}", "{-1}", "{1}", "{99999999999999999999}", "{0 }",
                             "{0:D3", "{0:Q}", "{0:D-1}", "{0:F999}", "{0:0.0.0}", "a } b"}) {
    EXPECT_THROW(Format(format, 1), FormatError) << format;
  }
  // D is for whole numbers only.
  EXPECT_THROW(Format("{0:D3}", 1.5), FormatError);
  EXPECT_THROW(Format("{0:MMMMM}", DateTime()), FormatError);
}

}  // namespace
}  // namespace engine
