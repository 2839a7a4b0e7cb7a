// UiElement: what is seen of an interface object, and what fingers meet. Its colour and picture do not matter
// for touches: with alpha 0 it draws nothing and still catches them.
#pragma once

#include <memory>
#include <type_traits>

#include "engine/core/Colour.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"

namespace engine {

class Painter;
class UiRect;

// The first component of one class on an object, for walks over the whole hierarchy; valid for one call.
template <class T>
T* Part(const SceneObject& object) {
  for (const auto& component : object.Components()) {
    T* part = nullptr;
    // When no class can be below T, the compiler makes a single comparison of the cast.
    if constexpr (std::is_final_v<T>) {
      part = dynamic_cast<T*>(component.get());
    } else {
      part = As<T>(*component);
    }
    if (part) return part;
  }
  return nullptr;
}

class UiElement : public Component {
 public:
  const engine::Colour& Colour() const { return colour_; }
  void SetColour(const engine::Colour& colour) { colour_ = colour; }
  bool Touchable() const { return isTouchable_; }
  void SetTouchable(bool touchable) { isTouchable_ = touchable; }
  // None is the usual look.
  const std::shared_ptr<engine::Material>& Material() const { return material_; }
  void SetMaterial(std::shared_ptr<engine::Material> material) { material_ = std::move(material); }

  // Draws it into its rectangle. "colour" is its own one, faded by the groups above it.
  virtual void Paint(Painter& painter, const UiRect& rect, const engine::Colour& colour) = 0;

  void Members(MemberList& list) override;

 private:
  engine::Colour colour_;
  bool isTouchable_ = true;
  std::shared_ptr<engine::Material> material_;
};

}  // namespace engine
