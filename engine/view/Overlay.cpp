/*
 * Runs overlay controls once a frame for handlers that enlist themselves when constructed. DrawAll
 * opens a painter and calls OnOverlay on those that are switched on; the static Overlay calls made
 * there share one state for colour, origin and pointer. Rectangles count downwards from the upper
 * left and are turned over just before they reach the painter. For a frame to see fresh input,
 * SetPointer must come before DrawAll, which ends by keeping the pointer's state for comparison in
 * the next frame.
 */
#include "engine/view/Overlay.h"

#include <algorithm>
#include <glm/ext/matrix_clip_space.hpp>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Guard.h"
#include "engine/scene/Component.h"
#include "engine/view/DrawList.h"
#include "engine/view/Painter.h"
#include "engine/view/Screen.h"

namespace engine {
namespace {

constexpr float kTitleHeight = 24;
const Colour kPlate(0.1f, 0.1f, 0.2f, 0.7f), kButton(0.25f, 0.25f, 0.45f, 0.9f);

std::vector<OverlayHandler*> handlers;

struct {
  Painter* painter = nullptr;
  // Held until they are drawn, at the end of the frame: a handler may have nothing else that does.
  std::vector<std::shared_ptr<Texture>> pictures;
  Colour colour;
  Vector2 origin{0};  // of the present window
  Vector2 pointer{-1}, before{-1};
  bool isDown = false, wasDown = false;
  int dragged = 0;  // the window that is being dragged
  bool isDragging = false;
} overlay;

bool IsPointerIn(const Rect& rectangle) {
  return Rect{rectangle.x + overlay.origin.x, rectangle.y + overlay.origin.y, rectangle.width,
              rectangle.height}
      .Contains(overlay.pointer);
}

// With the origin at 0 and a screen 1080 high, a rectangle at y 10 and 24 high gets its lower edge
// at 1080 - 10 - 24 = 1046.
void Plate(const Rect& rectangle, Texture* texture, const Colour& colour, const Rect& part = {0, 0, 1, 1}) {
  // Unseen frames have no painter: controls draw nothing but still work out their results.
  if (!overlay.painter) return;
  // The painter counts from the lower left corner.
  const Rect place{rectangle.x + overlay.origin.x,
                   static_cast<float>(Screen::Height()) - rectangle.y - overlay.origin.y - rectangle.height,
                   rectangle.width, rectangle.height};
  overlay.painter->Picture(Matrix(1), place, texture, part, colour * overlay.colour);
}

TextStyle StyleOf(const BoxStyle& style, float width) {
  TextStyle text;
  text.size = style.fontSize;
  text.width = width;
  text.align = style.isCentred ? 0.5f : 0.0f;
  return text;
}

}  // namespace

OverlayHandler::OverlayHandler() {
  handlers.push_back(this);
}
OverlayHandler::~OverlayHandler() {
  std::erase(handlers, this);
}
void OverlayHandler::ToFront() {
  std::erase(handlers, this);
  handlers.push_back(this);
}

const Colour& Overlay::Colour() {
  return overlay.colour;
}
void Overlay::SetColour(const engine::Colour& colour) {
  overlay.colour = colour;
}

void Overlay::Picture(const Rect& rectangle, const std::shared_ptr<Texture>& texture, const Rect& part) {
  if (!texture || !overlay.painter) return;
  Plate(rectangle, texture.get(), {}, part);
  overlay.pictures.push_back(texture);
}

void Overlay::Box(const Rect& rectangle, std::string_view text, const BoxStyle& style) {
  Plate(rectangle, nullptr, kPlate);
  Text(rectangle, text, style);
}

void Overlay::Text(const Rect& rectangle, std::string_view text, const BoxStyle& style) {
  if (!overlay.painter) return;
  const TextLayout layout(text, StyleOf(style, rectangle.width));
  // Text 16 high in a rectangle at y 10 and 24 high starts at 10 + (24 - 16) / 2 = 14.
  const float top = rectangle.y + overlay.origin.y + (rectangle.height - layout.Size().y) / 2;
  overlay.painter->Text(Matrix(1),
                        {rectangle.x + overlay.origin.x, static_cast<float>(Screen::Height()) - top}, layout,
                        style.colour * overlay.colour);
}

Vector2 Overlay::TextSize(std::string_view text, const BoxStyle& style) {
  return TextLayout(text, StyleOf(style, 0)).Size();
}

bool Overlay::Button(const Rect& rectangle, std::string_view text) {
  Plate(rectangle, nullptr, kButton);
  Text(rectangle, text);
  // Only the change from up to down counts, so holding the button does not repeat it.
  return overlay.isDown && !overlay.wasDown && IsPointerIn(rectangle);
}

// The position is not stored here: a caller must pass the returned rectangle in again next frame,
// or the window jumps back.
Rect Overlay::Window(int id, const Rect& rectangle, std::string_view title,
                     const std::function<void()>& draw) {
  Rect place = rectangle;
  const Rect bar{place.x, place.y, place.width, kTitleHeight};
  if (!overlay.isDown) {
    overlay.isDragging = false;
  } else if (!overlay.wasDown && IsPointerIn(bar)) {
    overlay.isDragging = true;
    overlay.dragged = id;
  }
  if (overlay.isDragging && overlay.dragged == id) {
    // A pointer that went from (100, 50) to (108, 47) since the last frame shifts the window by
    // (8, -3).
    const Vector2 way = overlay.pointer - overlay.before;
    place.x += way.x;
    place.y += way.y;
  }
  Plate(place, nullptr, kPlate);
  Box({place.x, place.y, place.width, kTitleHeight}, title);
  // Put back after the content, so windows can be nested.
  const Vector2 outer = overlay.origin;
  overlay.origin += place.Low();
  Guard(nullptr, draw);
  overlay.origin = outer;
  return place;
}

void Overlay::SetPointer(Vector2 position, bool isDown) {
  overlay.pointer = {position.x, static_cast<float>(Screen::Height()) - position.y};
  overlay.isDown = isDown;
}

void Overlay::DrawAll(bool isSeen) {
  // A copy, because OnOverlay may call ToFront or create handlers, which changes the list during
  // the loop. The new order counts from the next frame.
  const auto snapshot = handlers;
  std::optional<Painter> painter;
  if (isSeen && !snapshot.empty()) {
    DrawSpace space;
    space.area = {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    // One unit is one pixel, hence the painter's unit and pixels of 1.
    space.projection = glm::orthoRH_NO(0.0f, space.area.width, 0.0f, space.area.height, -1.0f, 1.0f);
    overlay.painter = &painter.emplace(space, ~0u, 1.0f, 1.0f);
  }
  for (OverlayHandler* handler : snapshot) {
    auto* component = dynamic_cast<Component*>(handler);
    if (!component || !component->IsOn()) continue;
    overlay.colour = {};
    Guard(component, [&] { handler->OnOverlay(); });
    overlay.origin = Vector2(0);
  }
  overlay.painter = nullptr;
  // The painter's destructor draws what still waits, through plain texture pointers, so it must
  // run before the pictures are let go.
  painter.reset();
  overlay.pictures.clear();
  // After all handlers, so that each of them sees the same press and movement.
  overlay.before = overlay.pointer;
  overlay.wasDown = overlay.isDown;
}

}  // namespace engine
