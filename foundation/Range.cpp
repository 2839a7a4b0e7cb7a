/*
 * Does the arithmetic of a range on its two ends, which callers may also change directly. Ends may
 * therefore be crossed, with min above max, and the functions here do not put them right; only the
 * constructor from a pair sorts them.
 */
#include "foundation/Range.h"

#include <algorithm>
#include <limits>
#include <stdexcept>

#include "engine/core/Format.h"
#include "engine/core/Random.h"

namespace {

float Ratio(float value, float divisor) {
  // With 0 as divisor, 0 gives 0 instead of NaN, and 5 gives infinity.
  return value / (divisor == 0 ? std::numeric_limits<float>::denorm_min() : divisor);
}

}  // namespace

const Range Range::clamp01(0, 1);
const Range Range::clamp100(0, 100);

Range::Range(std::pair<float, float> ends)
    : Range(std::min(ends.first, ends.second), std::max(ends.first, ends.second)) {}

void Range::SetCurrent(float value) {
  if (value != current_) current_ = Clamp(value);
}

float Range::Clamp(float value) const {
  // The lower end is tested first, so in a range from 10 to 0 the value 5 becomes 10.
  if (value < min) return min;
  return value > max ? max : value;
}

float Range::operator[](int index) const {
  if (index == 0) return min;
  if (index == 1) return max;
  if (index == 2) return current_;
  throw std::out_of_range("index");
}

void Range::Set(int index, float value) {
  if (index == 2) return SetCurrent(value);
  if (index != 0 && index != 1) throw std::out_of_range("index");
  (index == 0 ? min : max) = value;
}

float Range::MinToMaxRatio() const {
  return Ratio(min, max);
}
float Range::MaxToMinRatio() const {
  return Ratio(max, min);
}
float Range::CurrentToMaxRatio() const {
  return Ratio(current_, max);
}

float Range::Percentage(float value) const {
  // Equal ends would divide by 0. Crossed ends still work: 8 in a range from 10 to 0 gives 0.2.
  return min == max ? 0 : std::clamp((value - min) / (max - min), 0.0f, 1.0f);
}

void Range::Negate() {
  // The ends trade places as they change sign, which keeps their order: 2 to 5 becomes -5 to -2.
  min = -std::exchange(max, -min);
}

void Range::Offset(float distance) {
  min += distance;
  max += distance;
}

void Range::Spread(float width) {
  min -= width / 2;
  max += width / 2;
}

void Range::Scale(float factor) {
  // A negative factor crosses the ends: 1 to 2 times -1 becomes -1 to -2.
  min *= factor;
  max *= factor;
}

float Range::GetRandom() const {
  return engine::Random::Float(min, max);
}

int Range::IntRandom() const {
  // The casts cut towards 0, so 1.5 to 4.9 can give 1, 2 or 3.
  return engine::Random::Int(static_cast<int>(min), static_cast<int>(max));
}

std::string Range::ToString() const {
  return Format("[Min - {0:##.###} , Max - {1:##.###}]", min, max);
}
