// What the backgrounds are built from. A scene is 1366 x 768. For the widest screens it goes on for 214 on
// either side.
#pragma once

#include <initializer_list>

#include "content/art/pictures/Album.h"
#include "content/art/pictures/Canvas.h"
#include "content/art/pictures/Confetti.h"

namespace art {

inline constexpr float kWidth = 1366, kHeight = 768, kBleed = 214;
inline constexpr float kLeft = -kBleed, kRight = kWidth + kBleed, kMiddle = kWidth / 2;
inline constexpr Album::Size kScene = {static_cast<int>(kWidth), static_cast<int>(kHeight),
                                       static_cast<int>(kBleed), 0};
inline constexpr float kFace = 440;  // the middle of a face seen close up, beside a panel

// The mirrors on the dance studio's wall, side by side behind a bar. The dancers are seen in them.
inline constexpr float kMirrorStep = 300, kMirrorTop = 92, kMirrorBottom = 492;
inline constexpr float kBarTop = 382, kBarBottom = 394;

// The clinic's round window, and half the width of the bars in it.
inline constexpr Point kPorthole(286, 306);
inline constexpr float kPortholeRadius = 126, kPortholeBar = 5;

// The scene, or a part of it from one upright edge to another. Nothing is painted beyond them.
class Area {
 public:
  explicit Area(Canvas& canvas, float left = kLeft, float right = kRight);

  float Left() const { return left_; }
  float Right() const { return right_; }

  void Paint(const Shape& shape, const Colour& colour) const { canvas_.Paint(shape & shape_, colour); }
  void PaintBand(float top, float bottom, const Colour& colour) const;
  // From one colour at its top to another at its bottom.
  void PaintFade(float top, float bottom, const Colour& from, const Colour& to) const;

  // Houses side by side on the line `ground`. Without a window colour they have none.
  void PaintHouses(float ground, float tallest, const Colour& wall, const Colour& window = {}) const;
  // A string with flags that hangs from `top` down to `low`.
  void PaintBunting(float left, float right, float top, float low, int flags,
                    std::initializer_list<Colour> colours) const;
  void PaintLights(float left, float right, float top, float low, const Colour& bulb) const;
  void PaintCloud(float x, float y, float width, const Colour& colour) const;
  // Box, then cones, then the middle of the large one.
  void PaintSpeaker(float x, float y, float width, const Colour& box, const Colour& cones,
                    const Colour& middle) const;
  // A round platform, by the middle of its top.
  void PaintPodium(float x, float y, float width, float height, const Colour& top, const Colour& inner,
                   const Colour& side) const;

 private:
  Canvas& canvas_;
  float left_, right_;
  Shape shape_;
};

// A soft light on a wall.
void PaintLight(Canvas& canvas, float x, float y, float size, const Colour& colour, float strength);

// An oval line of even width, lying on the floor.
Shape FloorRing(float x, float y, float width, float height, float line);

}  // namespace art
