// Calendar time in steps of 100 ns, from year 1 to year 9999. Whatever goes beyond an end stays at that end.
// Texts and patterns do not depend on the system's language.
//
// Patterns are made of yyyy yy M MM d dd H HH h hh m mm s ss, f to fffffff for the fraction, tt for AM and
// PM, and zzz for the offset ("+01:00"). F is f without the zeros at its end, and without the point when
// nothing is left; for writing only. Text between ' or " and the character after \ stand for themselves, as
// does everything else.
#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

class TimeSpan {
 public:
  static constexpr std::int64_t kSecond = 10'000'000;
  static constexpr std::int64_t kMinute = 60 * kSecond;
  static constexpr std::int64_t kHour = 60 * kMinute;
  static constexpr std::int64_t kDay = 24 * kHour;

  constexpr TimeSpan() = default;
  constexpr explicit TimeSpan(std::int64_t ticks) : ticks_(ticks) {}
  TimeSpan(int hours, int minutes, int seconds) : TimeSpan(0, hours, minutes, seconds) {}
  TimeSpan(int days, int hours, int minutes, int seconds);

  static TimeSpan FromDays(double days);
  static TimeSpan FromHours(double hours);
  static TimeSpan FromMinutes(double minutes);
  static TimeSpan FromSeconds(double seconds);

  std::int64_t Ticks() const { return ticks_; }
  // The parts of the text form; all have the sign of the whole.
  int Days() const { return static_cast<int>(ticks_ / kDay); }
  int Hours() const { return static_cast<int>(ticks_ / kHour % 24); }
  int Minutes() const { return static_cast<int>(ticks_ / kMinute % 60); }
  int Seconds() const { return static_cast<int>(ticks_ / kSecond % 60); }
  int Milliseconds() const { return static_cast<int>(ticks_ / (kSecond / 1000) % 1000); }
  // The whole span in one unit.
  double TotalHours() const { return static_cast<double>(ticks_) / kHour; }
  double TotalMinutes() const { return static_cast<double>(ticks_) / kMinute; }
  double TotalSeconds() const { return static_cast<double>(ticks_) / kSecond; }

  // "02:03:04", "-1.02:03:04.5000000".
  std::string Text() const;
  // Also reads "02:03" and a number of days.
  static std::optional<TimeSpan> Parse(std::string_view text);

  TimeSpan operator-() const;
  TimeSpan operator+(TimeSpan other) const;
  TimeSpan operator-(TimeSpan other) const;
  TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
  TimeSpan& operator-=(TimeSpan other) { return *this = *this - other; }
  auto operator<=>(const TimeSpan&) const = default;

 private:
  std::int64_t ticks_ = 0;
};

// A date and a time of day. Whether it is meant as local time or as UTC is up to who holds it.
class DateTime {
 public:
  static constexpr std::int64_t kLastTick = 3'155'378'975'999'999'999;

  // The start of year 1.
  constexpr DateTime() = default;
  constexpr explicit DateTime(std::int64_t ticks)
      : ticks_(ticks < 0           ? 0
               : ticks > kLastTick ? kLastTick
                                   : ticks) {}
  // Throws std::out_of_range when there is no such day or time.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);

  static constexpr DateTime Earliest() { return DateTime(); }
  static constexpr DateTime Latest() { return DateTime(kLastTick); }
  static DateTime Now();
  static DateTime UtcNow();

  // By the rules of the system's time zone. A time that a clock change skips or repeats counts as standard
  // time.
  DateTime ToLocal() const;
  DateTime ToUtc() const;
  // Seconds since the start of 1970, fractions cut off.
  static DateTime FromUnix(std::int64_t seconds);
  std::int64_t Unix() const;

  std::int64_t Ticks() const { return ticks_; }
  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const { return static_cast<int>(ticks_ / TimeSpan::kHour % 24); }
  int Minute() const { return static_cast<int>(ticks_ / TimeSpan::kMinute % 60); }
  int Second() const { return static_cast<int>(ticks_ / TimeSpan::kSecond % 60); }
  // 0 is Sunday.
  int DayOfWeek() const { return static_cast<int>((ticks_ / TimeSpan::kDay + 1) % 7); }
  DateTime Date() const { return DateTime(ticks_ - ticks_ % TimeSpan::kDay); }
  TimeSpan TimeOfDay() const { return TimeSpan(ticks_ % TimeSpan::kDay); }

  // "01/31/2024 12:00:00".
  std::string Text() const;
  std::string Text(std::string_view pattern) const;
  // Reads "01/31/2024 12:00:00" and "2024-01-31T12:00:00.5Z", with a blank for "T", without the fraction, the
  // seconds or the time, and with an offset. What has a "Z" or an offset becomes local time.
  static std::optional<DateTime> Parse(std::string_view text);
  // Exactly by the pattern. An offset in it is read and left out of account.
  static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern);

  DateTime operator+(TimeSpan span) const;
  DateTime operator-(TimeSpan span) const { return *this + -span; }
  TimeSpan operator-(DateTime other) const { return TimeSpan(ticks_ - other.ticks_); }
  DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
  DateTime& operator-=(TimeSpan span) { return *this = *this - span; }
  auto operator<=>(const DateTime&) const = default;

  // For simulated time: from then on the clock stands at this time and moves by SkipClock only. None gives
  // the system's clock back.
  static void SetClock(std::optional<DateTime> utcNow);
  // Stops the system's clock first if it still runs.
  static void SkipClock(double seconds);

 private:
  std::int64_t ticks_ = 0;
};

// A date and time of day together with how far that place is ahead of UTC.
class DateOffset {
 public:
  DateOffset() = default;
  // A local time, with the offset that the system's time zone has then.
  explicit DateOffset(DateTime local);
  DateOffset(DateTime time, TimeSpan offset) : time_(time), offset_(offset) {}

  static DateOffset Now();

  // What the clock shows there.
  DateTime Time() const { return time_; }
  TimeSpan Offset() const { return offset_; }
  DateTime Utc() const { return time_ - offset_; }
  DateTime Local() const { return Utc().ToLocal(); }

  // "01/31/2024 12:00:00 +01:00".
  std::string Text() const;
  std::string Text(std::string_view pattern) const;
  // The forms of DateTime::Parse. A text without "Z" and offset is local time.
  static std::optional<DateOffset> Parse(std::string_view text);

  // The same moment, wherever.
  bool operator==(const DateOffset& other) const { return Utc() == other.Utc(); }
  auto operator<=>(const DateOffset& other) const { return Utc() <=> other.Utc(); }

 private:
  DateTime time_;
  TimeSpan offset_;
};

}  // namespace engine
