#include "studio/records/MivoNumericalData.h"

#include <algorithm>
#include <cstdint>

namespace Tamsel {

void MivoNumericalData::Members(MemberList& list) {
  list("Value", Value);
  list("Min", Min);
  list("Max", Max);
}

void MivoNumericalData::SetIsInfinity(bool isInfinite) {
  if (isInfinite) Value = kInfinite;
}

void MivoNumericalData::Init(int amount, int min, int max) {
  Min = min;
  Max = max;
  Value = amount < min ? min : std::min(amount, max);
}

bool MivoNumericalData::Increase(int amount) {
  if (amount <= 0) return false;
  if (!IsInfinity()) {
    const std::int64_t room = std::int64_t{Max} - Value;
    if (room <= 0) return false;
    amount = static_cast<int>(std::min<std::int64_t>(room, amount));
    Value += amount;
  }
  OnIncreased(amount);
  return true;
}

bool MivoNumericalData::Decrease(int amount) {
  if (amount <= 0) return false;
  if (!IsInfinity()) {
    const std::int64_t room = std::int64_t{Value} - Min;
    if (room <= 0) return false;
    amount = static_cast<int>(std::min<std::int64_t>(room, amount));
    Value -= amount;
  }
  OnDecreased(amount);
  return true;
}

std::shared_ptr<MivoNumericalData> MivoNumericalData::Clone() const {
  const std::shared_ptr<MivoNumericalData> copy = Create();
  copy->CloneContent(*this);
  return copy;
}

void MivoNumericalData::CloneContent(const MivoNumericalData& source) {
  Value = source.Value;
  Min = source.Min;
  Max = source.Max;
}

}  // namespace Tamsel
