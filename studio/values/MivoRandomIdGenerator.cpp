/*
 * Shuffles while it draws, by swapping each drawn number out of the open part of the list. Reset
 * opens the whole list again but leaves its order as it is.
 */
#include "studio/values/MivoRandomIdGenerator.h"

#include <algorithm>
#include <numeric>

#include "engine/core/Random.h"

namespace Tamsel {

MivoRandomIdGenerator::MivoRandomIdGenerator(int idCount)
    : ids_(static_cast<std::size_t>(std::max(idCount, 0))) {
  std::iota(ids_.begin(), ids_.end(), 0);
  Reset();
}

void MivoRandomIdGenerator::Reset() {
  isBackward_ = false;
  firstIndex_ = 0;
  lastIndex_ = Count();
}

int MivoRandomIdGenerator::RandomId() {
  if (Count() < 2) return Count() - 1;
  const auto place = [this](int index) { return ids_.begin() + index; };
  const auto drawn = place(Random::Int(firstIndex_, lastIndex_));
  const int id = *drawn;
  if (!isBackward_) {
    if (--lastIndex_ >= 1) {
      std::iter_swap(drawn, place(lastIndex_));
    } else {
      // The last number drawn lies at index 0, so the next pass opens at 1. With four numbers it
      // draws from indices 1 to 3, and the one after from 0 to 2.
      isBackward_ = true;
      firstIndex_ = 1;
      lastIndex_ = Count();
    }
  } else if (firstIndex_ < Count() - 1) {
    std::iter_swap(drawn, place(firstIndex_++));
  } else {
    isBackward_ = false;
    firstIndex_ = 0;
    lastIndex_ = Count() - 1;
  }
  return id;
}

}  // namespace Tamsel
