// A named amount with bounds, such as a number of coins. The greatest number stands for "without end".
#pragma once

#include <limits>
#include <memory>

#include "data/StoredData.h"
#include "studio/Studio.h"

namespace Tamsel {

class MivoNumericalData {
 public:
  static constexpr int kInfinite = std::numeric_limits<int>::max();

  MivoNumericalData() = default;
  explicit MivoNumericalData(int amount) { Init(amount, 0, kInfinite); }
  virtual ~MivoNumericalData() = default;

  int Value = 0;
  int Min = 0;
  int Max = 0;

  virtual void Members(MemberList& list);

  bool IsInfinity() const { return Value == kInfinite; }
  // Only switches it on.
  void SetIsInfinity(bool isInfinite);

  // The amount is brought between the bounds.
  virtual void Init(int amount, int min, int max);
  bool IsSufficient(int amount) const { return Value >= amount; }

  // These move as much as the bounds permit. False when nothing moved; whoever needs the whole amount asks
  // IsSufficient first.
  bool Increase(int amount);
  bool Decrease(int amount);

  std::shared_ptr<MivoNumericalData> Clone() const;
  virtual std::shared_ptr<MivoNumericalData> Create() const { return std::make_shared<MivoNumericalData>(); }
  virtual void CloneContent(const MivoNumericalData& source);

 protected:
  // After a change, with what was really moved.
  virtual void OnIncreased(int /*amount*/) {}
  virtual void OnDecreased(int /*amount*/) {}
};

}  // namespace Tamsel
