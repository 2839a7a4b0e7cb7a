// A stretch of numbers with a current value inside. Nobody keeps the ends in order.
#pragma once

#include <string>
#include <utility>

#include "foundation/Foundation.h"

class Range {
 public:
  static const Range clamp01, clamp100;

  float min = 0, max = 0;

  Range() = default;
  // The smaller one becomes the lower end.
  explicit Range(std::pair<float, float> ends);
  Range(float min, float max) : Range(min, max, min) {}
  Range(float min, float max, float current) : min(min), max(max) { SetCurrent(current); }

  float current() const { return current_; }
  // Kept between the ends, unless it is the current value already.
  void SetCurrent(float value);
  float Clamp(float value) const;

  // min, max and the current value by number.
  float operator[](int index) const;
  void Set(int index, float value);

  bool IsEmpty() const { return min == 0 && max == 0; }
  bool IsZeroLength() const { return min == max; }
  float Avarege() const { return (min + max) * 0.5f; }
  float length() const { return max - min; }
  float CurrentOffset() const { return current_ - min; }
  // In place of a divisor 0 stands the smallest number there is.
  float MinToMaxRatio() const;
  float MaxToMinRatio() const;
  float CurrentToMaxRatio() const;
  // How far along the value is, from 0 to 1; 0 in a range without length.
  float Percentage(float value) const;
  // The same without limits.
  float CurrentPercentage() const { return min == max ? 0 : (current_ - min) / (max - min); }
  float MappedPoint(float t) const { return min + (max - min) * t; }
  bool Contains(float point) const { return min <= point && point <= max; }

  // These leave the current value as it is.
  void Negate();
  void Offset(float distance);
  void Spread(float width);
  void Scale(float factor);

  // Both ends can come.
  float GetRandom() const;
  float Random() const { return GetRandom(); }
  // The upper end, cut to a whole number, cannot.
  int IntRandom() const;

  Range Clone() const { return *this; }
  std::string ToString() const;

 private:
  float current_ = 0;
};
