// Pictures, texts and simple controls over everything else, drawn anew in each frame. Here the origin is the
// upper left corner of the screen, in pixels. For transitions and for the developers' windows.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/core/Colour.h"
#include "engine/core/Math.h"
#include "engine/view/Texture.h"

namespace engine {

// For components: the only place where the operations below may be called.
class OverlayHandler {
 public:
  OverlayHandler();
  OverlayHandler(const OverlayHandler&) : OverlayHandler() {}
  virtual ~OverlayHandler();
  virtual void OnOverlay() = 0;

  // Handlers draw in the order of their creation. From now on this one draws over all others.
  void ToFront();
};

struct BoxStyle {
  float fontSize = 16;
  engine::Colour colour;
  bool isCentred = true;
};

class Overlay {
 public:
  // Multiplies what follows, until the end of the handler.
  static const engine::Colour& Colour();
  static void SetColour(const engine::Colour& colour);

  // "part" is the piece of the texture that is shown, counted from its lower left corner.
  static void Picture(const Rect& rectangle, const std::shared_ptr<Texture>& texture,
                      const Rect& part = {0, 0, 1, 1});
  // In the middle of the rectangle's height, without a plate.
  static void Text(const Rect& rectangle, std::string_view text, const BoxStyle& style = {});
  // A text on a dark plate.
  static void Box(const Rect& rectangle, std::string_view text, const BoxStyle& style = {});
  static Vector2 TextSize(std::string_view text, const BoxStyle& style = {});
  // True in the frame in which it is pressed.
  static bool Button(const Rect& rectangle, std::string_view text);
  // Draws its content through the function, with the window's corner as the origin. Gives the rectangle to
  // which it was dragged.
  static Rect Window(int id, const Rect& rectangle, std::string_view title,
                     const std::function<void()>& draw);

  // The pointer as the input sees it, in pixels from the lower left.
  static void SetPointer(Vector2 position, bool isDown);

  // For who draws the frame. Unseen, the handlers run all the same: buttons and clocks are in them.
  static void DrawAll(bool isSeen);
};

}  // namespace engine
