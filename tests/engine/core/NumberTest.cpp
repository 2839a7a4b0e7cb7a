/*
 * Checks number formatting and parsing against tables of exact expected texts, and one random run
 * proves that both directions agree. Four writers are covered: NumberText, AppendShortest for
 * JSON, GeneralText with a limited number of digits and FixedText with fixed decimals. The parsers
 * return an optional, so a refused text is written as {} in the tables and compared like any other
 * result.
 */
#include "engine/core/Number.h"

#include <gtest/gtest.h>

#include <bit>
#include <cmath>
#include <limits>
#include <random>

namespace engine {
namespace {

constexpr double kInfinity = std::numeric_limits<double>::infinity();

// A double gets 15 digits if those read back to the same value, otherwise 17, so a third ends in
// ...331 although 16 digits would do. The exact digits are rounded with halves going up:
// 562949953421312.125 becomes ...312.13. Negative zero loses its sign.
TEST(Number, TextReadsBackAndIsRoundedFromTheExactDigits) {
  const std::pair<double, const char*> cases[] = {
      {1, "1"},
      {0.1, "0.1"},
      {0.1 + 0.2, "0.30000000000000004"},
      {1.0 / 3, "0.33333333333333331"},
      {-2.5, "-2.5"},
      {-0.0, "0"},
      {100000, "100000"},
      {123456789012345, "123456789012345"},
      {1e15, "1E+15"},
      {1e16, "1E+16"},
      {0.0001, "0.0001"},
      {1e-5, "1E-05"},
      {1.5e-7, "1.5E-07"},
      {1e100, "1E+100"},
      {562949953421312.125, "562949953421312.13"},
      {std::numeric_limits<double>::max(), "1.7976931348623157E+308"},
      {std::numeric_limits<double>::denorm_min(), "4.94065645841247E-324"},
      {std::nan(""), "NaN"},
      {-kInfinity, "-Infinity"},
  };
  for (const auto& [value, text] : cases) EXPECT_EQ(NumberText(value), text);

  EXPECT_EQ(NumberText(0.1f), "0.1");
  EXPECT_EQ(NumberText(16777216.0f), "16777216");
  // A float tries 7 digits, then 9, and the exponent form starts once the exponent reaches the
  // digits used. 1e7 needs only 7 and has exponent 7, so it gets one; 16777216 needs more than 7
  // and stays plain.
  EXPECT_EQ(NumberText(1e7f), "1E+07");
  EXPECT_EQ(NumberText(1.0f / 3), "0.333333343");
  EXPECT_EQ(NumberText(std::numeric_limits<std::int64_t>::min()), "-9223372036854775808");
}

TEST(Number, EveryValueReadsBackFromEachForm) {
  std::mt19937_64 random(7);
  for (int i = 0; i < 20000; ++i) {
    // Random bits reach all magnitudes, including subnormal ones, which evenly drawn numbers would
    // hardly touch. The fixed seed makes a failure repeatable.
    const double value = std::bit_cast<double>(random());
    const float small = std::bit_cast<float>(static_cast<std::uint32_t>(random()));
    std::string json, smallJson;
    // NaN equals nothing, not even itself, so only finite values can be compared after reading.
    if (std::isfinite(value)) {
      ASSERT_EQ(ParseDouble(NumberText(value)), value);
      AppendShortest(json, value);
      ASSERT_EQ(ParseDouble(json), value) << json;
    }
    if (std::isfinite(small)) {
      ASSERT_EQ(ParseFloat(NumberText(small)), small);
      AppendShortest(smallJson, small);
      ASSERT_EQ(ParseFloat(smallJson), small) << smallJson;
    }
  }
}

TEST(Number, TextsForPeople) {
  EXPECT_EQ(GeneralText(0.1 + 0.2), "0.3");
  EXPECT_EQ(GeneralText(1.0f / 3), "0.3333333");
  EXPECT_EQ(GeneralText(999.96, 4), "1000");
  // Four digits round 9999.6 up to 10000, whose exponent 4 is no longer below the digit count;
  // 999.96 becomes 1000 with exponent 3 and stays plain.
  EXPECT_EQ(GeneralText(9999.6, 4), "1E+04");

  // Halves go away from zero, judged by the stored value: 0.125 is exact and gives 0.13, while
  // 1.005 is stored slightly below and gives 1.00. A result of zero has no minus sign.
  const std::tuple<double, int, const char*> cases[] = {
      {0.125, 2, "0.13"},
      {-0.125, 2, "-0.13"},
      {0.375, 2, "0.38"},
      {2.5, 0, "3"},
      {0.5, 0, "1"},
      {0.4, 0, "0"},
      {-0.001, 2, "0.00"},
      {0.005, 2, "0.01"},
      {1.005, 2, "1.00"},
      {9.999, 2, "10.00"},
      {1e21, 1, "1000000000000000000000.0"},
      {1234.5, 3, "1234.500"},
  };
  for (const auto& [value, decimals, text] : cases) EXPECT_EQ(FixedText(value, decimals), text) << value;
}

TEST(Number, ShortestTextIsPlainWhereReadersExpectIt) {
  const std::pair<double, const char*> cases[] = {{0, "0"},       {100000, "100000"}, {0.0001, "0.0001"},
                                                  {-1.5, "-1.5"}, {1e20, "1e+20"},    {1e-7, "1e-07"}};
  for (const auto& [value, text] : cases) {
    std::string json;
    AppendShortest(json, value);
    EXPECT_EQ(json, text);
  }
}

TEST(Number, ReadsRealNumbers) {
  // Too large a number is refused, but one too small to hold becomes 0. Commas may stand among the
  // whole digits, not after the point.
  const std::pair<const char*, std::optional<double>> cases[] = {
      {"1.5", 1.5},
      {" +1,234.5 ", 1234.5},
      {"-.5", -0.5},
      {"5.", 5.0},
      {"1e3", 1000.0},
      {"1E+3", 1000.0},
      {"Infinity", kInfinity},
      {"1e400", {}},
      {"-1e400", {}},
      {"1e-400", 0.0},
      {"0.1e-400", 0.0},
      {"1e99999999999", {}},
      {"1e-99999999999", 0.0},
      {"", {}},
      {" ", {}},
      {"-", {}},
      {".", {}},
      {"1.2.3", {}},
      {"1.5x", {}},
      {"1,5.2,3", {}},
      {"inf", {}},
      {"nan", {}},
      {"0x10", {}},
      {"--1", {}},
      {"1 2", {}},
  };
  for (const auto& [text, value] : cases) EXPECT_EQ(ParseDouble(text), value) << "\"" << text << "\"";
  EXPECT_TRUE(std::isnan(ParseDouble("NaN").value()));
  // A float ends near 3.4e38, so this is refused although a double could hold it.
  EXPECT_EQ(ParseFloat("1e39"), std::nullopt);
}

TEST(Number, ReadsWholeNumbers) {
  const std::pair<const char*, std::optional<std::int32_t>> cases[] = {
      {"12", 12},  {" +12\n", 12},     {"-2147483648", std::numeric_limits<std::int32_t>::min()},
      {"007", 7},  {"2147483648", {}}, {"1.0", {}},
      {"1e3", {}}, {"", {}},           {"+", {}},
      {"+-5", {}}, {"- 5", {}},        {"5x", {}},
  };
  for (const auto& [text, value] : cases) EXPECT_EQ(ParseInt32(text), value) << "\"" << text << "\"";
  EXPECT_EQ(ParseUint64("18446744073709551615"), std::numeric_limits<std::uint64_t>::max());
  EXPECT_EQ(ParseUint64("-1"), std::nullopt);
}

}  // namespace
}  // namespace engine
