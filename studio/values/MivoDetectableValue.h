// A value that tells when it changes. It compares with what it told last, so that small steps add up.
#pragma once

#include <cmath>
#include <utility>

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "studio/Studio.h"

namespace Tamsel {

template <class T>
class MivoDetectableValue {
 public:
  explicit MivoDetectableValue(T value = T()) : value_(value), recordedValue_(std::move(value)) {}
  virtual ~MivoDetectableValue() = default;

  Callback<T> onValueChanged;

  const T& Value() const { return value_; }
  void SetValue(T value) {
    value_ = std::move(value);
    if (!IsDifferent(value_, recordedValue_)) return;
    recordedValue_ = value_;
    if (onValueChanged) onValueChanged(value_);
  }

 protected:
  virtual bool IsDifferent(const T& a, const T& b) const { return !(a == b); }

 private:
  T value_, recordedValue_;
};

using MivoDetectableBoolValue = MivoDetectableValue<bool>;
using MivoDetectableIntValue = MivoDetectableValue<int>;

// A difference up to the range is none.
class MivoDetectableFloatValue : public MivoDetectableValue<float> {
 public:
  explicit MivoDetectableFloatValue(float value = 0, float errorRange = 0.0001f)
      : MivoDetectableValue(value), errorRange_(std::abs(errorRange)) {}

 protected:
  bool IsDifferent(const float& a, const float& b) const override;

 private:
  float errorRange_;
};

// The same for each part.
class MivoDetectableVector3Value : public MivoDetectableValue<Vector3> {
 public:
  explicit MivoDetectableVector3Value(Vector3 value = Vector3(0), float errorRange = 0.0001f)
      : MivoDetectableValue(value), errorRange_(std::abs(errorRange)) {}

 protected:
  bool IsDifferent(const Vector3& a, const Vector3& b) const override;

 private:
  float errorRange_;
};

}  // namespace Tamsel
