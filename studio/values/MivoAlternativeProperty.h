// A value of one of two types: an enumeration's, say, or a free text. Scenes and templates say which:
//
//   "buttonId": {"first": "Popup_Close"}    or {"second": "close"}
#pragma once

#include <string>
#include <utility>

#include "engine/core/Members.h"
#include "studio/Studio.h"
#include "studio/values/MivoRange.h"

namespace Tamsel {

template <class T, class U>
class MivoAlternativeProperty {
 public:
  MivoAlternativeProperty() = default;
  MivoAlternativeProperty(T value) : first_(std::move(value)) {}
  MivoAlternativeProperty(U value) : isFirstUsed_(false), second_(std::move(value)) {}

  bool FirstUsed() const { return isFirstUsed_; }
  void SetFirstUsed(bool firstUsed) { isFirstUsed_ = firstUsed; }
  // The one that is not used reads as its type's default and cannot be written. Its value stays.
  T First() const { return isFirstUsed_ ? first_ : T(); }
  void SetFirst(T value) {
    if (isFirstUsed_) first_ = std::move(value);
  }
  U Second() const { return isFirstUsed_ ? U() : second_; }
  void SetSecond(U value) {
    if (!isFirstUsed_) second_ = std::move(value);
  }

  // What is not used does not count.
  bool operator==(const MivoAlternativeProperty& other) const {
    if (isFirstUsed_ != other.isFirstUsed_) return false;
    return isFirstUsed_ ? first_ == other.first_ : second_ == other.second_;
  }
  std::string ToString() const {
    return "[MivoAlternativeProperty: FirstUsed=" + ValueText(isFirstUsed_) + ", " +
           (isFirstUsed_ ? "First=" + ValueText(first_) : "Second=" + ValueText(second_)) + "]";
  }

 private:
  bool isFirstUsed_ = true;
  T first_{};
  U second_{};
};

template <class T, class U>
struct AlternativePropertyKind final : MemberKind {
  using Property = MivoAlternativeProperty<T, U>;
  void Write(const void* value, JsonWriter& out) const override {
    const auto& property = *static_cast<const Property*>(value);
    out.StartObject();
    out.Name(property.FirstUsed() ? "first" : "second");
    const T first = property.First();
    const U second = property.Second();
    property.FirstUsed() ? KindOf<T>().Write(&first, out) : KindOf<U>().Write(&second, out);
    out.EndObject();
  }
  void Read(void* value, JsonReader& in, TemplateLinks* links) const override {
    constexpr char kWanted[] = "{\"first\": ...} or {\"second\": ...}";
    if (in.Token() != JsonToken::ObjectStart || in.Next() != JsonToken::Name) throw WrongKind(in, kWanted);
    auto& property = *static_cast<Property*>(value);
    const bool isFirst = in.Text() == "first";
    if (!isFirst && in.Text() != "second") throw WrongKind(in, kWanted);
    in.Next();
    if (isFirst) {
      T first{};
      KindOf<T>().Read(&first, in, links);
      property = Property(std::move(first));
    } else {
      U second{};
      KindOf<U>().Read(&second, in, links);
      property = Property(std::move(second));
    }
    if (in.Next() != JsonToken::ObjectEnd) throw WrongKind(in, kWanted);
  }
  void Copy(const void* from, void* to, CopyOf) const override {
    *static_cast<Property*>(to) = *static_cast<const Property*>(from);
  }
};

}  // namespace Tamsel

namespace engine {

template <class T, class U>
struct KindFor<Tamsel::MivoAlternativeProperty<T, U>> {
  using Kind = Tamsel::AlternativePropertyKind<T, U>;
};

}  // namespace engine
