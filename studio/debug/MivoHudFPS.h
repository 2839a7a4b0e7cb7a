#pragma once

#include <string>

#include "engine/core/Colour.h"
#include "engine/scene/Component.h"
#include "engine/view/Overlay.h"
#include "studio/Studio.h"

namespace Tamsel {

// Shows how many frames a second the game makes: green when it runs smoothly, red when it does not. Unless
// the debug settings want it, it goes as soon as it starts.
class MivoHudFPS : public Component, public OverlayHandler {
 public:
  Vector2 startPos{0.01f, 0.01f};  // of the window, as fractions of the screen; follows it
  Rect displayRect{10, 10, 75, 50};
  bool updateColor = true, allowDrag = true;
  float frequency = 0.5f;  // seconds from one figure to the next
  int nbDecimal = 1;

  void OnStarted() override;
  void OnFrame() override;
  void OnOverlay() override;
  void Members(MemberList& list) override;

 private:
  Routine Measure();

  float accum_ = 0;
  int frames_ = 0;
  Colour color_;
  std::string text_;
};

}  // namespace Tamsel
