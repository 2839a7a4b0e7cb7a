/*
 * Does the arithmetic, zone lookup, writing and parsing behind TimeSpan, DateTime and DateOffset
 * on 64-bit counts of ticks. Sums stop at the ends of the integer in Add, and the DateTime
 * constructor then clamps to its own range. ForEachPiece splits a pattern for writing and for
 * reading, and Scanner eats the input from the front for the parsers. Date parsers fill a Fields,
 * whose Time checks the ranges and makes the ticks. SetClock and SkipClock write the simulated
 * clock that UtcNow reads.
 */
#include "engine/core/DateTime.h"

#include <time.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <limits>
#include <stdexcept>
#include <utility>

#include "engine/core/Text.h"

namespace engine {
namespace {

using std::chrono::days, std::chrono::sys_days;
using std::chrono::year, std::chrono::year_month_day;

constexpr std::int64_t kLeast = std::numeric_limits<std::int64_t>::min();
constexpr std::int64_t kMost = std::numeric_limits<std::int64_t>::max();
constexpr sys_days kFirstDay = year(1) / 1 / 1;
// Ticks from year 1 to the start of 1970: kFirstDay lies 719162 days before 1970, and 719162 *
// 864000000000 is 621355968000000000.
constexpr std::int64_t kUnixStart = -std::int64_t{kFirstDay.time_since_epoch().count()} * TimeSpan::kDay;

// Stops at an end instead of overflowing. Only two numbers of the same sign can overflow, so the
// sign of a tells which end.
std::int64_t Add(std::int64_t a, std::int64_t b) {
  std::int64_t sum;
  return __builtin_add_overflow(a, b, &sum) ? (a < 0 ? kLeast : kMost) : sum;
}

// Rounds to the nearest tick. The limits are compared as doubles because kMost has no exact
// double: 2^63 is the first value too large to cast. NaN fails both comparisons and gives kLeast.
TimeSpan FromUnits(double count, std::int64_t unit) {
  const double ticks = std::round(count * static_cast<double>(unit));
  if (ticks >= 0x1p63) return TimeSpan(kMost);
  return TimeSpan(ticks > -0x1p63 ? static_cast<std::int64_t>(ticks) : kLeast);
}

year_month_day Calendar(std::int64_t ticks) {
  return year_month_day(kFirstDay + days(ticks / TimeSpan::kDay));
}

// How far the system's time zone is ahead at a moment of UTC. Whole minutes, as texts write them: old local
// times had seconds too.
TimeSpan ZoneOffset(std::int64_t utcTicks) {
  const time_t seconds = static_cast<time_t>(utcTicks / TimeSpan::kSecond - kUnixStart / TimeSpan::kSecond);
  tm local{};
  // A moment that the system cannot convert counts as UTC.
  if (!localtime_r(&seconds, &local)) return TimeSpan();
  return TimeSpan(local.tm_gmtoff / 60 * TimeSpan::kMinute);
}

// The moment of UTC is not known yet, so the offsets a day before and a day after are each tried:
// go to UTC with one and see whether it holds there. With clocks going from +1 to +2 at 01:00 UTC,
// 02:30 does not exist: minus 1 hour is 01:30 UTC, where +2 holds, and minus 2 hours is 00:30 UTC,
// where +1 holds. Neither fits, so +1 is taken. When the clocks go back, both fit for 02:30, and
// +1 is taken again.
TimeSpan ZoneOffsetOfLocal(DateTime local) {
  const TimeSpan before = ZoneOffset(local.Ticks() - TimeSpan::kDay),
                 after = ZoneOffset(local.Ticks() + TimeSpan::kDay);
  if (before == after) return before;
  const bool isBefore = ZoneOffset((local - before).Ticks()) == before;
  const bool isAfter = ZoneOffset((local - after).Ticks()) == after;
  // Near a change of the clocks a time may come twice or not at all. Standard time is the smaller offset.
  if (isBefore == isAfter) return std::min(before, after);
  return isBefore ? before : after;
}

// Ticks of the simulated clock; below 0 while the system's clock runs.
std::atomic<std::int64_t> simulatedClock = -1;
double simulatedRest = 0;  // what single steps leave of a tick

// Fills up with zeros on the left but never cuts: 5 in 2 digits is "05", 123 stays "123". A minus
// sign would end up behind the zeros, so callers pass no negative numbers.
void AppendNumber(std::string& out, std::int64_t number, std::size_t digits) {
  const std::string text = std::to_string(number);
  if (text.size() < digits) out.append(digits - text.size(), '0');
  out += text;
}

// "+01:00"
void AppendOffset(std::string& out, TimeSpan offset) {
  // The sign comes from the whole offset, since -00:30 has no hours to show it.
  out += offset < TimeSpan() ? '-' : '+';
  AppendNumber(out, std::abs(offset.Hours()), 2);
  out += ':';
  AppendNumber(out, std::abs(offset.Minutes()), 2);
}

// One piece of a pattern: a letter with its count, or a character that stands for itself.
struct Piece {
  char letter = 0;  // 0: plain
  std::size_t count = 1;
  char plain = 0;
};

template <class Action>
void ForEachPiece(std::string_view pattern, Action&& action) {
  char quote = 0;
  for (std::size_t i = 0; i < pattern.size(); ++i) {
    const char c = pattern[i];
    // Inside quotes only the same quote ends them, so "it's" keeps its apostrophe. A quote left
    // open runs to the end of the pattern.
    if (quote ? c == quote : c == '\'' || c == '"') {
      quote = quote ? '\0' : c;
    } else if (c == '\\' && i + 1 < pattern.size()) {
      // A backslash works inside quotes too; as the last character of the pattern it stands for
      // itself.
      action(Piece{0, 1, pattern[++i]});
    } else if (!quote && std::string_view("yMdHhmsfFtz").find(c) != std::string_view::npos) {
      const std::size_t end = std::min(pattern.find_first_not_of(c, i), pattern.size());
      action(Piece{c, end - i, 0});
      i = end - 1;
    } else {
      action(Piece{0, 1, c});
    }
  }
}

[[noreturn]] void FailDatePattern(std::string_view pattern) {
  throw std::invalid_argument("unknown letters in the date pattern \"" + std::string(pattern) + "\"");
}

std::string WriteByPattern(DateTime time, TimeSpan offset, std::string_view pattern) {
  std::string out;
  const year_month_day date = Calendar(time.Ticks());
  const int hour12 = time.Hour() % 12 == 0 ? 12 : time.Hour() % 12;
  ForEachPiece(pattern, [&](const Piece& piece) {
    const std::size_t count = piece.count;
    const auto number = [&](std::int64_t value) {
      if (count > 2) FailDatePattern(pattern);
      AppendNumber(out, value, count);
    };
    switch (piece.letter) {
      case 'y':
        // 2005 gives "5" for y, "05" for yy and "2005" for yyyy.
        return AppendNumber(out, count > 2 ? int(date.year()) : int(date.year()) % 100, count);
      case 'M':
        return number(unsigned(date.month()));
      case 'd':
        return number(unsigned(date.day()));
      case 'H':
        return number(time.Hour());
      case 'h':
        return number(hour12);
      case 'm':
        return number(time.Minute());
      case 's':
        return number(time.Second());
      case 'f':
      case 'F': {
        if (count > 7) FailDatePattern(pattern);
        std::string digits;
        // Seven digits come first, so that cutting keeps the place values: 500000 ticks become
        // "0500000", and ff leaves "05". Digits are cut, not rounded.
        AppendNumber(digits, time.Ticks() % TimeSpan::kSecond, 7);
        digits.resize(count);
        // With zeros only, find_last_not_of gives npos, and npos + 1 is 0: all digits go, and then
        // the point before them.
        if (piece.letter == 'F') digits.erase(digits.find_last_not_of('0') + 1);
        if (digits.empty() && out.ends_with('.')) out.pop_back();
        out += digits;
        return;
      }
      case 't':
        out += std::string_view(time.Hour() < 12 ? "AM" : "PM").substr(0, count);
        return;
      case 'z':
        if (count != 3) FailDatePattern(pattern);
        return AppendOffset(out, offset);
      default:
        out += piece.plain;
    }
  });
  return out;
}

// Reads a text from the front. A Take or Number that fails leaves the text where it was, so
// callers may try another form; Offset may stop halfway. The text is only viewed and must outlive
// this.
class Scanner {
 public:
  explicit Scanner(std::string_view text) : rest_(text) {}

  bool AtEnd() const { return rest_.empty(); }
  bool Sees(char c) const { return rest_.starts_with(c); }
  bool Take(char c) {
    if (!Sees(c)) return false;
    rest_.remove_prefix(1);
    return true;
  }
  bool Take(std::string_view word) {
    if (!EqualsIgnoreCase(rest_.substr(0, word.size()), word)) return false;
    rest_.remove_prefix(word.size());
    return true;
  }
  // A number with at least and at most so many digits.
  bool Number(int& number, std::size_t least, std::size_t most) {
    // When digits run to the end, the search gives npos and the size takes over. Digits beyond
    // most stay for the next call, which lets yyyyMMdd work without separators.
    const std::size_t count = std::min({rest_.find_first_not_of("0123456789"), rest_.size(), most});
    if (count < least) return false;
    number = 0;
    for (std::size_t i = 0; i < count; ++i) number = number * 10 + (rest_[i] - '0');
    rest_.remove_prefix(count);
    return true;
  }
  // Digits after the point, as ticks.
  bool Fraction(int& ticks, std::size_t least, std::size_t most) {
    const std::size_t before = rest_.size();
    if (!Number(ticks, least, most)) return false;
    // Scales by the digits actually read: ".5" is 5 and gets six more zeros, 5000000 ticks or half
    // a second.
    for (std::size_t count = before - rest_.size(); count < 7; ++count) ticks *= 10;
    return true;
  }
  // "+01:00", "+0100" or "+01".
  bool Offset(TimeSpan& offset) {
    const bool isBehind = Sees('-');
    int hours = 0, minutes = 0;
    if ((!Take('+') && !Take('-')) || !Number(hours, 2, 2)) return false;
    // Anything after the hours must be minutes, so "+01" is accepted only at the very end of the
    // text.
    if ((Take(':') || !AtEnd()) && !Number(minutes, 2, 2)) return false;
    if (hours > 14 || minutes > 59) return false;
    offset = TimeSpan(hours, minutes, 0);
    if (isBehind) offset = -offset;
    return true;
  }

 private:
  std::string_view rest_;
};

struct Fields {
  int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, ticks = 0;
  std::optional<TimeSpan> offset;

  std::optional<DateTime> Time() const {
    const year_month_day date(std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                              std::chrono::day(static_cast<unsigned>(day)));
    // The time is checked for upper limits only, since Scanner reads no signs; the DateTime
    // constructor rules out negative ones itself. Hour 24 and second 60 are refused.
    if (year < 1 || year > 9999 || !date.ok() || hour > 23 || minute > 59 || second > 59) return std::nullopt;
    return DateTime((sys_days(date) - kFirstDay).count() * TimeSpan::kDay + hour * TimeSpan::kHour +
                    minute * TimeSpan::kMinute + second * TimeSpan::kSecond + ticks);
  }
};

bool ReadCommonForm(std::string_view text, Fields& fields) {
  Scanner scanner(Trim(text));
  int first = 0;
  if (!scanner.Number(first, 1, 4)) return false;
  // A "-" after the first number makes it the year; otherwise it was the month and "/" must
  // follow.
  if (scanner.Take('-')) {
    fields.year = first;
    if (!scanner.Number(fields.month, 1, 2) || !scanner.Take('-') || !scanner.Number(fields.day, 1, 2))
      return false;
  } else {
    fields.month = first;
    if (!scanner.Take('/') || !scanner.Number(fields.day, 1, 2) || !scanner.Take('/')) return false;
    if (!scanner.Number(fields.year, 4, 4)) return false;
  }
  if (scanner.AtEnd()) return true;
  if (!scanner.Take('T') && !scanner.Take(' ')) return false;
  if (!scanner.Number(fields.hour, 1, 2) || !scanner.Take(':') || !scanner.Number(fields.minute, 2, 2))
    return false;
  if (scanner.Take(':')) {
    if (!scanner.Number(fields.second, 2, 2)) return false;
    if (scanner.Take('.')) {
      // Digits finer than a tick are read and dropped: ".123456789" keeps 1234567.
      int finer = 0;
      if (!scanner.Fraction(fields.ticks, 1, 7)) return false;
      while (scanner.Number(finer, 1, 1)) continue;
    }
  }
  scanner.Take(' ');
  if (scanner.AtEnd()) return true;
  // Offset writes into the optional, so it must hold a value first; for "Z" the zero stays.
  fields.offset = TimeSpan();
  return (scanner.Take('Z') || scanner.Offset(*fields.offset)) && scanner.AtEnd();
}

// Walks the pattern and the text together; the text must be used up to its end. ForEachPiece
// cannot be stopped, so after the first mismatch the remaining pieces are passed over, and wrong
// letters among them do not throw.
bool ReadByPattern(std::string_view text, std::string_view pattern, Fields& fields) {
  Scanner scanner(text);
  bool isGood = true, isHalfDay = false, isAfternoon = false;
  ForEachPiece(pattern, [&](const Piece& piece) {
    if (!isGood) return;
    const std::size_t count = piece.count;
    const auto number = [&](int& value) {
      if (count > 2) FailDatePattern(pattern);
      // M takes one or two digits, MM exactly two.
      return scanner.Number(value, count, 2);
    };
    switch (piece.letter) {
      case 'y':
        isGood = scanner.Number(fields.year, count, std::max<std::size_t>(count, 2));
        // Two digits mean the years from 1930 to 2029.
        if (count <= 2) fields.year += fields.year < 30 ? 2000 : 1900;
        break;
      case 'M':
        isGood = number(fields.month);
        break;
      case 'd':
        isGood = number(fields.day);
        break;
      case 'h':
        isHalfDay = true;
        isGood = number(fields.hour) && fields.hour >= 1 && fields.hour <= 12;
        break;
      case 'H':
        isGood = number(fields.hour);
        break;
      case 'm':
        isGood = number(fields.minute);
        break;
      case 's':
        isGood = number(fields.second);
        break;
      case 'f':
        if (count > 7) FailDatePattern(pattern);
        isGood = scanner.Fraction(fields.ticks, count, count);
        break;
      case 't':
        isAfternoon = scanner.Take(std::string_view("PM").substr(0, count));
        isGood = isAfternoon || scanner.Take(std::string_view("AM").substr(0, count));
        break;
      case 'z':
        if (count != 3) FailDatePattern(pattern);
        isGood = scanner.Offset(fields.offset.emplace());
        break;
      case 'F':
        FailDatePattern(pattern);
      default:
        isGood = scanner.Take(piece.plain);
    }
  });
  // Waits for the end of the walk because tt may stand before or after hh. 12 AM gives 12 % 12 =
  // 0, 12 PM gives 0 + 12, 1 PM gives 13. Without tt the hour counts as morning.
  if (isHalfDay) fields.hour = fields.hour % 12 + (isAfternoon ? 12 : 0);
  return isGood && scanner.AtEnd();
}

}  // namespace

TimeSpan::TimeSpan(int days, int hours, int minutes, int seconds)
    : TimeSpan(FromDays(days) + FromHours(hours) + FromMinutes(minutes) + FromSeconds(seconds)) {}

TimeSpan TimeSpan::FromDays(double days) {
  return FromUnits(days, kDay);
}
TimeSpan TimeSpan::FromHours(double hours) {
  return FromUnits(hours, kHour);
}
TimeSpan TimeSpan::FromMinutes(double minutes) {
  return FromUnits(minutes, kMinute);
}
TimeSpan TimeSpan::FromSeconds(double seconds) {
  return FromUnits(seconds, kSecond);
}

std::string TimeSpan::Text() const {
  // The minus is written once and each part without it. Taking the absolute value of the parts,
  // not of ticks_, also works for kLeast, which has no positive counterpart.
  std::string text = ticks_ < 0 ? "-" : "";
  if (Days() != 0) text.append(std::to_string(std::abs(Days()))).append(".");
  AppendNumber(text, std::abs(Hours()), 2);
  text += ':';
  AppendNumber(text, std::abs(Minutes()), 2);
  text += ':';
  AppendNumber(text, std::abs(Seconds()), 2);
  if (const std::int64_t fraction = std::abs(ticks_ % kSecond)) {
    text += '.';
    AppendNumber(text, fraction, 7);
  }
  return text;
}

std::optional<TimeSpan> TimeSpan::Parse(std::string_view text) {
  Scanner scanner(Trim(text));
  const bool isNegative = scanner.Take('-');
  int days = 0, hours = 0, minutes = 0, seconds = 0, ticks = 0;
  if (!scanner.Number(days, 1, 8)) return std::nullopt;
  if (!scanner.AtEnd()) {
    if (!scanner.Take('.')) {
      // Without a point the first number was hours, not days: "02:03" is two hours and three
      // minutes, while "5" alone means five days.
      hours = std::exchange(days, 0);
    } else if (!scanner.Number(hours, 1, 2)) {
      return std::nullopt;
    }
    if (!scanner.Take(':') || !scanner.Number(minutes, 1, 2)) return std::nullopt;
    if (scanner.Take(':')) {
      if (!scanner.Number(seconds, 1, 2)) return std::nullopt;
      if (scanner.Take('.') && !scanner.Fraction(ticks, 1, 7)) return std::nullopt;
    }
  }
  if (!scanner.AtEnd() || hours > 23 || minutes > 59 || seconds > 59) return std::nullopt;
  const TimeSpan span = TimeSpan(days, hours, minutes, seconds) + TimeSpan(ticks);
  return isNegative ? -span : span;
}

TimeSpan TimeSpan::operator-() const {
  return TimeSpan(ticks_ == kLeast ? kMost : -ticks_);
}
TimeSpan TimeSpan::operator+(TimeSpan other) const {
  return TimeSpan(Add(ticks_, other.ticks_));
}
TimeSpan TimeSpan::operator-(TimeSpan other) const {
  return *this + -other;
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
  const Fields fields{year, month, day, hour, minute, second, 0, {}};
  const auto time = hour < 0 || minute < 0 || second < 0 ? std::nullopt : fields.Time();
  if (!time) throw std::out_of_range("there is no such date or time");
  *this = *time;
}

DateTime DateTime::Now() {
  return UtcNow().ToLocal();
}

DateTime DateTime::UtcNow() {
  // Loaded once, so that the test and the result use the same value even while another thread sets
  // the clock.
  if (const std::int64_t simulated = simulatedClock; simulated >= 0) return DateTime(simulated);
  using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::kSecond>>;
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  return DateTime(kUnixStart + std::chrono::duration_cast<Ticks>(now).count());
}

DateTime DateTime::ToLocal() const {
  return *this + ZoneOffset(ticks_);
}
DateTime DateTime::ToUtc() const {
  return *this - ZoneOffsetOfLocal(*this);
}

DateTime DateTime::FromUnix(std::int64_t seconds) {
  constexpr std::int64_t kFirst = -kUnixStart / TimeSpan::kSecond;
  constexpr std::int64_t kLast = kFirst + kLastTick / TimeSpan::kSecond;
  // Checked before multiplying, since seconds far outside the range would overflow. The range runs
  // from -62135596800 to 253402300799.
  if (seconds < kFirst) return Earliest();
  return seconds > kLast ? Latest() : DateTime(kUnixStart + seconds * TimeSpan::kSecond);
}

std::int64_t DateTime::Unix() const {
  return (ticks_ - kUnixStart) / TimeSpan::kSecond;
}

int DateTime::Year() const {
  return int(Calendar(ticks_).year());
}
int DateTime::Month() const {
  return static_cast<int>(unsigned(Calendar(ticks_).month()));
}
int DateTime::Day() const {
  return static_cast<int>(unsigned(Calendar(ticks_).day()));
}

std::string DateTime::Text() const {
  return Text("MM/dd/yyyy HH:mm:ss");
}
std::string DateTime::Text(std::string_view pattern) const {
  // Finding the offset asks the system two to four times, so it is done only for patterns that may
  // write it.
  const bool needsOffset = pattern.find('z') != pattern.npos;
  return WriteByPattern(*this, needsOffset ? ZoneOffsetOfLocal(*this) : TimeSpan(), pattern);
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  const auto read = DateOffset::Parse(text);
  if (!read) return std::nullopt;
  // A local time stays what it is, even where its way over UTC would hit an end or a change of the clocks.
  return read->Offset() == ZoneOffsetOfLocal(read->Time()) ? read->Time() : read->Local();
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern) {
  Fields fields;
  return ReadByPattern(text, pattern, fields) ? fields.Time() : std::nullopt;
}

DateTime DateTime::operator+(TimeSpan span) const {
  // Add stops at the ends of the integer, the constructor then at those of the calendar.
  return DateTime(Add(ticks_, span.Ticks()));
}

void DateTime::SetClock(std::optional<DateTime> utcNow) {
  simulatedClock = utcNow ? utcNow->Ticks() : -1;
  simulatedRest = 0;
}

void DateTime::SkipClock(double seconds) {
  // Carries the part of a tick over to the next step: 1/60 s is 166666.67 ticks, so the first step
  // moves 166666 and the next 166667. Without it many small steps would fall behind.
  const double ticks = seconds * TimeSpan::kSecond + simulatedRest;
  const double whole = std::floor(ticks);
  simulatedClock = (UtcNow() + TimeSpan(static_cast<std::int64_t>(whole))).Ticks();
  simulatedRest = ticks - whole;
}

DateOffset::DateOffset(DateTime local) : time_(local), offset_(ZoneOffsetOfLocal(local)) {}

DateOffset DateOffset::Now() {
  // The clock is read once so that time and offset belong to one moment. Starting from UTC also
  // gives the right offset in an hour that comes twice.
  const DateTime utc = DateTime::UtcNow();
  const TimeSpan offset = ZoneOffset(utc.Ticks());
  return {utc + offset, offset};
}

std::string DateOffset::Text() const {
  return Text("MM/dd/yyyy HH:mm:ss zzz");
}
std::string DateOffset::Text(std::string_view pattern) const {
  return WriteByPattern(time_, offset_, pattern);
}

std::optional<DateOffset> DateOffset::Parse(std::string_view text) {
  Fields fields;
  if (!ReadCommonForm(text, fields)) return std::nullopt;
  const auto time = fields.Time();
  if (!time) return std::nullopt;
  return fields.offset ? DateOffset(*time, *fields.offset) : DateOffset(*time);
}

}  // namespace engine
