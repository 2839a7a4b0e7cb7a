// A sprite that fills its rectangle, or a part of it. Without a sprite it is a plain rectangle.
#pragma once

#include <boost/describe/enum.hpp>

#include "engine/ui/UiElement.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Sprite.h"

namespace engine {

// From the left; from below; round the middle, from the top.
enum class FillKind { Horizontal, Vertical, Radial };
BOOST_DESCRIBE_ENUM(FillKind, Horizontal, Vertical, Radial)

class Image : public UiElement {
 public:
  const std::shared_ptr<engine::Sprite>& Sprite() const { return sprite_; }
  void SetSprite(std::shared_ptr<engine::Sprite> sprite);
  // The share that is drawn, from 0 to 1.
  float Fill() const { return fill_; }
  void SetFill(float fill);
  engine::FillKind FillKind() const { return fillKind_; }
  void SetFillKind(engine::FillKind kind) { fillKind_ = kind; }
  bool Clockwise() const { return isClockwise_; }
  void SetClockwise(bool clockwise) { isClockwise_ = clockwise; }

  // How much of the picture along its edges keeps its size, in units, when the rest is stretched: so a panel
  // of any size has the same round corners. Of no account for the radial fill.
  const Edges& Border() const { return border_; }
  void SetBorder(const Edges& border) { border_ = border; }

  // The sprite's own size, also from stretched anchors.
  void UseSpriteSize();

  void Paint(Painter& painter, const UiRect& rect, const engine::Colour& colour) override;
  void Members(MemberList& list) override;
  void OnActivated() override;

 private:
  void PaintFan(Painter& painter, const UiRect& rect, const engine::Colour& colour) const;
  // With lines between the pieces of the picture that are stretched and those that are not.
  void PaintGrid(Painter& painter, const UiRect& rect, Vector2 share, const engine::Colour& colour) const;

  std::shared_ptr<engine::Sprite> sprite_;
  float fill_ = 1;
  engine::FillKind fillKind_ = engine::FillKind::Horizontal;
  bool isClockwise_ = true;
  Edges border_;
};

}  // namespace engine
