// A texture, or a piece of it, that fills its rectangle: portraits, camera pictures, photos.
#pragma once

#include "engine/core/Math.h"
#include "engine/ui/UiElement.h"
#include "engine/view/Texture.h"

namespace engine {

class TextureImage : public UiElement {
 public:
  const std::shared_ptr<engine::Texture>& Texture() const { return texture_; }
  void SetTexture(std::shared_ptr<engine::Texture> texture) { texture_ = std::move(texture); }
  // The piece that is shown, as fractions.
  const Rect& Part() const { return part_; }
  void SetPart(const Rect& part) { part_ = part; }

  void Paint(Painter& painter, const UiRect& rect, const engine::Colour& colour) override;
  void Members(MemberList& list) override;

 private:
  std::shared_ptr<engine::Texture> texture_;
  Rect part_{0, 0, 1, 1};
};

}  // namespace engine
