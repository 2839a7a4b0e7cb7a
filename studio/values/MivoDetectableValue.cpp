/*
 * Judges floats and vectors changed only when they leave the error range kept at construction;
 * exactly at its edge counts as unchanged.
 */
#include "studio/values/MivoDetectableValue.h"

#include "studio/values/MivoMath.h"

namespace Tamsel {

bool MivoDetectableFloatValue::IsDifferent(const float& a, const float& b) const {
  return !MivoMath::Approximately(a, b, errorRange_);
}

bool MivoDetectableVector3Value::IsDifferent(const Vector3& a, const Vector3& b) const {
  return !MivoMath::Approximately(a, b, errorRange_);
}

}  // namespace Tamsel
