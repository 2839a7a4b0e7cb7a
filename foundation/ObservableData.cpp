/*
 * Keeps shared objects alive, each held once however often it is given.
 */
#include "foundation/ObservableData.h"

#include <algorithm>

namespace Orvane {

void Retainer::Retain(std::shared_ptr<const void> object) {
  if (std::find(objects_.begin(), objects_.end(), object) == objects_.end())
    objects_.push_back(std::move(object));
}

}  // namespace Orvane
