/*
 * Holds a pair of ends that can be logged and stored by name. Nothing orders or checks them, so
 * From may lie above To.
 */
#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/core/Members.h"
#include "studio/values/Values.h"

namespace Tamsel {

// Two ends. Each user says what they mean.
template <class T>
class MivoRange {
 public:
  using End = T;

  MivoRange() = default;
  MivoRange(T from, T to) : from_(std::move(from)), to_(std::move(to)) {}

  const T& From() const { return from_; }
  void SetFrom(T from) { from_ = std::move(from); }
  const T& To() const { return to_; }
  void SetTo(T to) { to_ = std::move(to); }

  std::string ToString() const {
    return "[MivoRange: From=" + ValueText(from_) + ", To=" + ValueText(to_) + "]";
  }
  // The names are the keys in stored data; renaming one cuts it off from what is already written.
  void Members(MemberList& list) {
    list("from", from_);
    list("to", to_);
  }

 private:
  T from_{}, to_{};
};

// Prints the ends instead of the pointer; a null range gives an empty text.
template <class T>
std::string ValueText(const std::shared_ptr<MivoRange<T>>& value) {
  return value ? value->ToString() : "";
}

using MivoIntRange = MivoRange<int>;
using MivoFloatRange = MivoRange<float>;
using MivoVector3Range = MivoRange<Vector3>;
using MivoColorRange = MivoRange<Colour>;

}  // namespace Tamsel
