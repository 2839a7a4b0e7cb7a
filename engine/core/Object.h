// Object is the base of whatever others may outlive; Ref<T> is how they remember it. A Ref owns nothing: it
// reads as none once its target is gone, and using it then throws MissingObject. It never touches freed
// memory. Objects and Refs belong to the main thread.
#pragma once

#include <concepts>
#include <cstddef>
#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <utility>

namespace engine {

class MemberList;
class Object;

struct MissingObject : std::runtime_error {
  explicit MissingObject(const std::string& type) : std::runtime_error("the " + type + " is gone") {}
};

// What an object and the Refs to it share. It stays until the last of them has gone.
class Anchor {
 public:
  Object* target;

 private:
  friend class Object;
  friend class AnchorHold;
  explicit Anchor(Object* target) : target(target) {}
  int holds_ = 1;
};

class AnchorHold {
 public:
  AnchorHold() = default;
  explicit AnchorHold(Anchor* anchor) : anchor_(anchor) { Take(); }
  AnchorHold(const AnchorHold& other) : anchor_(other.anchor_) { Take(); }
  AnchorHold(AnchorHold&& other) noexcept : anchor_(std::exchange(other.anchor_, nullptr)) {}
  AnchorHold& operator=(AnchorHold other) noexcept {
    std::swap(anchor_, other.anchor_);
    return *this;
  }
  ~AnchorHold() {
    if (anchor_ && --anchor_->holds_ == 0) delete anchor_;
  }

  Object* Target() const { return anchor_ ? anchor_->target : nullptr; }

 private:
  void Take() {
    if (anchor_) ++anchor_->holds_;
  }
  Anchor* anchor_ = nullptr;
};

class Object {
 public:
  Object() = default;
  // A copy is another object: Refs to the first one do not see it.
  Object(const Object&) {}
  Object& operator=(const Object&) { return *this; }
  virtual ~Object() {
    if (!anchor_) return;
    anchor_->target = nullptr;
    if (--anchor_->holds_ == 0) delete anchor_;
  }

  // Runs once after construction, when the overrides of the whole class can already be called.
  virtual void Made() {}

  // Lists the members that files fill and stored records keep.
  virtual void Members(MemberList& /*list*/) {}

  // How log lines name this object: a scene object's path, otherwise the class.
  virtual std::string Describe() const;

  AnchorHold Hold() const {
    if (!anchor_) MakeAnchor();
    return AnchorHold(anchor_);
  }

 protected:
  // From now on every Ref to this object reads as none, new ones too.
  void Vanish() {
    Hold();
    anchor_->target = nullptr;
  }

 private:
  friend class World;
  void MakeAnchor() const;
  mutable Anchor* anchor_ = nullptr;
};

// Constructs, then calls Made().
template <class T, class... Arguments>
std::shared_ptr<T> Make(Arguments&&... arguments) {
  auto object = std::make_shared<T>(std::forward<Arguments>(arguments)...);
  object->Made();
  return object;
}

std::string TypeText(const std::type_info& type);
// Apart, since every use of a Ref may come to it.
[[noreturn]] void ThrowMissing(const std::type_info& type);

// Throws when there is no Object behind an interface: nobody could tell when it is gone.
template <class T>
const Object& AsObject(const T& target) {
  return dynamic_cast<const Object&>(target);
}

// T may be an interface that is no Object itself, as long as the objects behind it are.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : pointer_(target), hold_(target ? AsObject(*target).Hold() : AnchorHold()) {}
  Ref(T& target) : Ref(&target) {}
  template <class U>
  requires std::convertible_to<U*, T*> Ref(const std::shared_ptr<U>& target)
      : Ref(static_cast<T*>(target.get())) {}
  template <class U>
  requires(!std::same_as<U, T> && std::convertible_to<U*, T*>) Ref(const Ref<U>& other)
      : Ref(static_cast<T*>(other.Get())) {}

  // The target for one call; none once it is gone.
  T* Get() const { return hold_.Target() ? pointer_ : nullptr; }
  explicit operator bool() const { return hold_.Target() != nullptr; }
  T* operator->() const {
    if (!hold_.Target()) ThrowMissing(typeid(T));
    return pointer_;
  }
  T& operator*() const { return *operator->(); }

  template <class U>
  Ref<U> As() const {
    return Ref<U>(dynamic_cast<U*>(Get()));
  }

  // Two Refs are equal when they have the same target; all that lost theirs equal none.
  template <class U>
  bool operator==(const Ref<U>& other) const {
    return Target() == other.Target();
  }
  bool operator==(std::nullptr_t) const { return !Target(); }
  template <class U>
  requires(std::is_class_v<U>) bool operator==(U* other) const {
    return other ? Target() == &AsObject(*other) : !Target();
  }

  Object* Target() const { return hold_.Target(); }

 private:
  T* pointer_ = nullptr;
  AnchorHold hold_;
};

}  // namespace engine
