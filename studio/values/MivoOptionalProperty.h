// A value that may be switched off. Scenes and templates write the value, or null for off.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/core/Members.h"
#include "engine/view/Sprite.h"
#include "studio/Studio.h"
#include "studio/values/MivoRange.h"

namespace Tamsel {

template <class T>
class MivoOptionalProperty {
 public:
  // Switched off.
  MivoOptionalProperty() = default;
  // Not explicit, so a plain value can be given where a property is wanted, and it is switched on
  // at once.
  MivoOptionalProperty(T value) : isUsed_(true), value_(std::move(value)) {}
  // Of a range.
  template <class End>
  requires requires { typename T::element_type::End; }
  // Takes part only where T points to a type with an End, so an int property does not offer it.
  // Each call makes a new range.
  MivoOptionalProperty(End from, End to)
      : MivoOptionalProperty(std::make_shared<typename T::element_type>(from, to)) {}

  bool Used() const { return isUsed_; }
  void SetUsed(bool used) { isUsed_ = used; }
  // Off, it reads as the type's default and cannot be written. The value itself stays.
  T Value() const { return isUsed_ ? value_ : T(); }
  // Dropped without a word while the property is off, so call SetUsed(true) before it.
  void SetValue(T value) {
    if (isUsed_) value_ = std::move(value);
  }

  // Both are off, or both are on with equal values. Ranges and sprites are equal to themselves only.
  bool operator==(const MivoOptionalProperty& other) const {
    // What an unused property still holds does not count: an off 3 equals an off 5.
    return isUsed_ == other.isUsed_ && (!isUsed_ || value_ == other.value_);
  }
  // Goes through Value(), so an int that holds 5 but is off is logged with 0.
  std::string ToString() const {
    return "[MivoOptionalProperty: Used=" + ValueText(isUsed_) + ", Value=" + ValueText(Value()) + "]";
  }

 private:
  bool isUsed_ = false;
  // Survives SetUsed(false), so that switching on again brings the old value back.
  T value_{};
};

using MivoOptionalIntProperty = MivoOptionalProperty<int>;
using MivoOptionalFloatProperty = MivoOptionalProperty<float>;
using MivoOptionalStringProperty = MivoOptionalProperty<std::string>;
using MivoOptionalVector2Property = MivoOptionalProperty<Vector2>;
using MivoOptionalVector3Property = MivoOptionalProperty<Vector3>;
using MivoOptionalRectProperty = MivoOptionalProperty<Rect>;
using MivoOptionalSpriteProperty = MivoOptionalProperty<std::shared_ptr<Sprite>>;
using MivoOptionalLayerMaskProperty = MivoOptionalProperty<std::uint32_t>;
using MivoOptionalIntRangeProperty = MivoOptionalProperty<std::shared_ptr<MivoIntRange>>;
using MivoOptionalFloatRangeProperty = MivoOptionalProperty<std::shared_ptr<MivoFloatRange>>;
using MivoOptionalVector3RangeProperty = MivoOptionalProperty<std::shared_ptr<MivoVector3Range>>;
using MivoOptionalColorRangeProperty = MivoOptionalProperty<std::shared_ptr<MivoColorRange>>;

// Stores a property as its bare value or as null, with no field for the switch; the kind of T does
// the inner work.
template <class T>
struct OptionalPropertyKind final : MemberKind {
  using Property = MivoOptionalProperty<T>;
  void Write(const void* value, JsonWriter& out) const override {
    const auto& property = *static_cast<const Property*>(value);
    // The value kept behind the switch is not written, so it is lost on the way through a file.
    if (!property.Used()) return out.Null();
    // Value() returns a copy, and the inner kind needs the address of something that lives through
    // the call.
    const T inner = property.Value();
    KindOf<T>().Write(&inner, out);
  }
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override {
    auto& property = *static_cast<Property*>(value);
    // Only the switch changes here; the value held before stays behind it.
    if (in.Token() == JsonToken::Null) return property.SetUsed(false);
    T inner{};
    KindOf<T>().Read(&inner, in, links);
    // Replaces the whole property, since SetValue would ignore the value if it was off. The
    // constructor switches it on.
    property = Property(std::move(inner));
  }
  // Takes over switch and hidden value together. For ranges and sprites the pointer is copied, so
  // both properties then share one object.
  void Copy(const void* from, void* to, CopyOf) const override {
    *static_cast<Property*>(to) = *static_cast<const Property*>(from);
  }
};

}  // namespace Tamsel

namespace engine {

// Ties the property to its kind for every T, so that new aliases need no registration of their
// own.
template <class T>
struct KindFor<Tamsel::MivoOptionalProperty<T>> {
  using Kind = Tamsel::OptionalPropertyKind<T>;
};
}  // namespace engine
