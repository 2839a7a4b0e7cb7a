#pragma once

#include <vector>

#include "studio/Studio.h"

namespace Tamsel {

// Draws numbers below a count in random order. None comes again before nearly all others have, and never
// twice in a row.
class MivoRandomIdGenerator {
 public:
  explicit MivoRandomIdGenerator(int idCount);

  int Count() const { return static_cast<int>(ids_.size()); }
  void Reset();
  // -1 without any.
  int RandomId();

 private:
  std::vector<int> ids_;
  // Those that are still to be drawn in this pass.
  int firstIndex_ = 0, lastIndex_ = 0;
  // Every other pass goes from the other end, which keeps the last one drawn out of it.
  bool isBackward_ = false;
};

}  // namespace Tamsel
