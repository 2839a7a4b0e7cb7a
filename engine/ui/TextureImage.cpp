#include "engine/ui/TextureImage.h"

#include "engine/core/Members.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Painter.h"

namespace engine {

void TextureImage::Members(MemberList& list) {
  UiElement::Members(list);
  list("texture", texture_);
  list("part", part_);
}

void TextureImage::Paint(Painter& painter, const UiRect& rect, const engine::Colour& colour) {
  painter.Picture(rect.WorldMatrix(), rect.Area(), texture_.get(), part_, colour, Material().get());
}

}  // namespace engine
