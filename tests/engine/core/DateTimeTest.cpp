/*
 * Checks dates, time spans and the simulated clock against worked values under fixed zone rules.
 * The fixture sets the process's zone before each test and clears both zone and simulated clock
 * afterwards, because both are global state that later tests would inherit. Values go through
 * arithmetic, conversion to and from UTC, and text in both directions, so a fault in one direction
 * shows up as a failed round trip. The ends of the range and the hours at which clocks change get
 * cases of their own.
 */
#include "engine/core/DateTime.h"

#include <gtest/gtest.h>
#include <stdlib.h>
#include <time.h>

#include <limits>

namespace engine {
namespace {

// Each test runs where clocks change, and leaves the system's clock and zone behind.
class DateTimeTest : public testing::Test {
 protected:
  // In these rules the sign is reversed: CET-1 is one hour ahead of UTC. Summer time starts on the
  // last Sunday of March at 2:00 and ends on the last Sunday of October at 3:00.
  DateTimeTest() { SetZone("CET-1CEST,M3.5.0,M10.5.0/3"); }
  ~DateTimeTest() override {
    DateTime::SetClock(std::nullopt);
    unsetenv("TZ");
    tzset();
  }
  // The C library takes up a changed TZ for certain only after tzset, so the two calls belong
  // together.
  static void SetZone(const char* rules) {
    setenv("TZ", rules, 1);
    tzset();
  }
};

TEST_F(DateTimeTest, KnowsTheCalendar) {
  const DateTime leapDay(2024, 2, 29, 23, 59, 58);
  EXPECT_EQ((leapDay + TimeSpan(0, 0, 3)).Text(), "03/01/2024 00:00:01");
  // Days count from Sunday as 0, so this Thursday is 4.
  EXPECT_EQ(leapDay.DayOfWeek(), 4);
  // The Unix time reads the value as UTC, whatever zone is set: two seconds later 1709251200
  // begins 1 March in UTC.
  EXPECT_EQ(leapDay.Unix(), 1709251198);
  EXPECT_EQ(DateTime::FromUnix(1709251198), leapDay);
  // One tick less than a day after the last midnight is the latest value, so the range ends with
  // the last tick of the year 9999.
  EXPECT_EQ(DateTime(9999, 12, 31).Date() + TimeSpan(TimeSpan::kDay - 1), DateTime::Latest());
  EXPECT_EQ(DateTime::Latest().Year(), 9999);
  // A part outside its range throws and is not carried over: 2023 has no 29 February, hours end at
  // 23 and years start at 1.
  EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
  EXPECT_THROW(DateTime(2023, 1, 1, 24), std::out_of_range);
  EXPECT_THROW(DateTime(0, 1, 1), std::out_of_range);
}

TEST_F(DateTimeTest, StaysAtItsEnds) {
  EXPECT_EQ(DateTime::Earliest() - TimeSpan::FromDays(1e9), DateTime::Earliest());
  // So many days fit no count of ticks either, so both the span and the sum have to stop at their
  // limits.
  EXPECT_EQ(DateTime::Latest() + TimeSpan::FromDays(1e300), DateTime::Latest());
  // An hour taken off the earliest time, as this zone asks, would leave the range.
  EXPECT_EQ(DateTime::Earliest().ToUtc(), DateTime::Earliest());
  EXPECT_EQ(DateTime::Latest().ToLocal(), DateTime::Latest());
  EXPECT_EQ(DateTime::FromUnix(std::numeric_limits<std::int64_t>::min()), DateTime::Earliest());
  EXPECT_EQ(DateTime::FromUnix(std::numeric_limits<std::int64_t>::max()), DateTime::Latest());
}

TEST_F(DateTimeTest, GoesToUtcAndBackAcrossChangesOfTheClocks) {
  const std::pair<DateTime, DateTime> localAndUtc[] = {
      {{2024, 1, 31, 12}, {2024, 1, 31, 11}},
      {{2024, 7, 1, 0, 30}, {2024, 6, 30, 22, 30}},
      {{2024, 3, 31, 1, 59}, {2024, 3, 31, 0, 59}},
      {{2024, 3, 31, 3}, {2024, 3, 31, 1}},
      {{2024, 10, 27, 1, 59}, {2024, 10, 26, 23, 59}},
      {{2024, 10, 27, 2, 30}, {2024, 10, 27, 1, 30}},  // comes twice: standard time
  };
  for (const auto& [local, utc] : localAndUtc) {
    // Each pair has to hold both ways. That is why 00:30 UTC on 27 October is not in the table: it
    // also reads 02:30 locally, but 02:30 goes back to 01:30 UTC.
    EXPECT_EQ(local.ToUtc(), utc) << local.Text();
    EXPECT_EQ(utc.ToLocal(), local) << utc.Text();
  }
  // Skipped by the clocks.
  EXPECT_EQ(DateTime(2024, 3, 31, 2, 30).ToUtc(), DateTime(2024, 3, 31, 1, 30));
}

TEST_F(DateTimeTest, ReadsWhatServersAndRecordsWrite) {
  const DateTime noon(2024, 1, 31, 12);
  // A text with an offset or Z comes out as local time, one without is taken as local already:
  // 06:30 at -04:30 is 11:00 UTC and so noon here. Digits of a second after the seventh are cut
  // off, so .123456789 gives 1234567 ticks. The year 1 case is an hour too early for the range in
  // UTC and must still give the earliest time.
  const std::pair<const char*, std::optional<DateTime>> cases[] = {
      {"01/31/2024 12:00:00", noon},
      {"1/31/2024 12:00", noon},
      {"2024-01-31T12:00:00", noon},
      {"2024-01-31 12:00:00.0000000", noon},
      {"2024-01-31T11:00:00Z", noon},
      {"2024-01-31T11:00:00.5000000Z", noon + TimeSpan::FromSeconds(0.5)},
      {"2024-01-31T11:00:00.123456789Z", noon + TimeSpan(1234567)},
      {"2024-01-31T06:30:00-04:30", noon},
      {"2024-01-31T13:00:00 +0200", noon},
      {" 2024-01-31 ", DateTime(2024, 1, 31)},
      {"0001-01-01T00:00:00+01:00", DateTime::Earliest()},
      {"2024-10-27T02:30:00+02:00", DateTime(2024, 10, 27, 2, 30)},
      {"", {}},
      {"12:00:00", {}},
      {"31/01/2024", {}},
      {"2023-02-29", {}},
      {"2024-01-31T25:00:00", {}},
      {"2024-01-31T12:00:00X", {}},
      {"2024-01-31T12:00:00Z ago", {}},
      {"2024-01-31T12:00:00+", {}},
      {"2024-01-31T12:00:00.", {}},
      {"99999-01-31", {}},
  };
  for (const auto& [text, time] : cases) EXPECT_EQ(DateTime::Parse(text), time) << text;
}

TEST_F(DateTimeTest, WritesAndReadsByPattern) {
  // A tick is a ten-millionth of a second, so this adds 0.123 seconds.
  const DateTime time = DateTime(2024, 3, 5, 0, 7, 9) + TimeSpan(1230000);
  // Small h counts twelve hours, so hour 0 is written 12, while H writes 00. Small f keeps the
  // zeros at the end of a fraction and capital F drops them. Quotes or a backslash make letters
  // plain text.
  const std::pair<const char*, const char*> cases[] = {
      {"yyyyMMdd_hhmmss", "20240305_120709"},
      {"dd-MM-yyyy HH:mm", "05-03-2024 00:07"},
      {"yyyy-MM-ddTHH:mm:ss.fffffffZ", "2024-03-05T00:07:09.1230000Z"},
      {"yyyy-MM-ddTHH:mm:ss.FFFFFFFzzz", "2024-03-05T00:07:09.123+01:00"},
      {"d/M/yy h:m:s tt", "5/3/24 12:7:9 AM"},
      {"'day' d \\d \"F\"", "day 5 d F"},
  };
  for (const auto& [pattern, text] : cases) EXPECT_EQ(time.Text(pattern), text);
  // With no fraction left to write, the point before it goes too.
  EXPECT_EQ(time.Date().Text("HH:mm:ss.FFF"), "00:00:00");
  EXPECT_THROW(time.Text("MMMMM"), std::invalid_argument);

  EXPECT_EQ(DateTime::Parse("05-03-2024 00:07", "dd-MM-yyyy HH:mm"), DateTime(2024, 3, 5, 0, 7));
  EXPECT_EQ(DateTime::Parse("5/3/24 12:7:9 PM", "d/M/yy h:m:s tt"), DateTime(2024, 3, 5, 12, 7, 9));
  // A pattern without a date leaves the day of a default DateTime.
  EXPECT_EQ(DateTime::Parse("00:07:09.1230000", "HH:mm:ss.fffffff"), DateTime() + time.TimeOfDay());
  // Reading by pattern is strict: dd needs two digits, nothing may follow, there is no month 13
  // and no part may be absent.
  for (const char* wrong : {"5-03-2024 00:07", "05-03-2024 00:07 ", "05-13-2024 00:07", "05-03-2024"}) {
    EXPECT_EQ(DateTime::Parse(wrong, "dd-MM-yyyy HH:mm"), std::nullopt) << wrong;
  }
}

TEST_F(DateTimeTest, ASavedLocalTimeComesBackTheSame) {
  // Berlin's clocks were 53 minutes and 28 seconds ahead before there were time zones.
  for (const char* zone : {"CET-1CEST,M3.5.0,M10.5.0/3", "LMT-0:53:28", "PST8PDT,M3.2.0,M11.1.0"}) {
    SetZone(zone);
    // The ends of the range are the hard cases: the saved offset leads outside it on one side or
    // the other, depending on the zone, and the text must still lead back to the same tick.
    for (const DateTime time : {DateTime::Earliest(), DateTime(2024, 7, 1, 5, 6, 7), DateTime::Latest()}) {
      const std::string saved = DateOffset(time).Text("yyyy-MM-ddTHH:mm:ss.FFFFFFFzzz");
      EXPECT_EQ(DateTime::Parse(saved), time) << zone << " " << saved;
    }
  }
}

TEST_F(DateTimeTest, TimeSpansReadAndWrite) {
  // Three numbers are hours, minutes and seconds, four start with days, and a single one is ticks.
  // Parts may exceed their usual range here, so 90 minutes become 01:30:00. The last case is the
  // largest count of ticks that fits.
  const std::pair<TimeSpan, const char*> cases[] = {
      {TimeSpan(1, 2, 3), "01:02:03"},
      {TimeSpan(1, 2, 3, 4) + TimeSpan(5000000), "1.02:03:04.5000000"},
      {-(TimeSpan(1, 0, 0, 0) + TimeSpan(1)), "-1.00:00:00.0000001"},
      {TimeSpan(0, 90, 0), "01:30:00"},
      {TimeSpan(), "00:00:00"},
      {TimeSpan(std::numeric_limits<std::int64_t>::max()), "10675199.02:48:05.4775807"},
  };
  for (const auto& [span, text] : cases) {
    EXPECT_EQ(span.Text(), text);
    EXPECT_EQ(TimeSpan::Parse(text), span) << text;
  }
  // Two parts are hours and minutes, and a number alone is days, not hours.
  EXPECT_EQ(TimeSpan::Parse("2:03"), TimeSpan(2, 3, 0));
  EXPECT_EQ(TimeSpan::Parse("3"), TimeSpan(3, 0, 0, 0));
  // Unlike the constructor, reading carries nothing over: 24 hours or 60 minutes are refused. Days
  // need a point before the hours, and a fraction needs seconds.
  for (const char* wrong :
       {"", "-", "1.", "24:00:00", "00:60:00", "1:2:3:4", "01:02:03.", "01:02.5", "1.05", "ab"}) {
    EXPECT_EQ(TimeSpan::Parse(wrong), std::nullopt) << wrong;
  }
}

TEST_F(DateTimeTest, TheSimulatedClockMovesOnlyWhenTold) {
  DateTime::SetClock(DateTime(2024, 7, 1, 12));
  // The clock is set in UTC, and July is two hours ahead here.
  EXPECT_EQ(DateTime::Now(), DateTime(2024, 7, 1, 14));
  for (int frame = 0; frame < 60 * 600; ++frame) DateTime::SkipClock(1.0 / 60);
  // 36000 frames make ten minutes, but a sixtieth of a second is 166666.67 ticks. Rounding in each
  // frame would be off by about 12000 ticks at the end, so the clock has to carry the fractions
  // on.
  EXPECT_LE(std::abs((DateTime::UtcNow() - DateTime(2024, 7, 1, 12, 10)).Ticks()), 1);
  DateTime::SetClock(std::nullopt);
  // A second may pass between the two readings.
  EXPECT_LE(std::abs(DateTime::UtcNow().Unix() - time(nullptr)), 1);
}

}  // namespace
}  // namespace engine
