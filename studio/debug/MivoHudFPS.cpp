/*
 * Averages the frame rates of single frames over each stretch of "frequency" seconds and draws the
 * result in a small window. OnFrame() adds up samples, Measure() turns them into text and colour
 * and starts the sums afresh, and OnOverlay() only draws what Measure() left.
 */
#include "studio/debug/MivoHudFPS.h"

#include <algorithm>

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "engine/view/Screen.h"
#include "studio/debug/MivoDebugSettingsData.h"

namespace Tamsel {

void MivoHudFPS::Members(MemberList& list) {
  Component::Members(list);
  list("startPos", startPos);
  list("displayRect", displayRect);
  list("updateColor", updateColor);
  list("allowDrag", allowDrag);
  list("frequency", frequency);
  list("nbDecimal", nbDecimal);
}

void MivoHudFPS::OnStarted() {
  if (!MivoDebugSettingsData::Instance().IsFPSHudEnabled()) return Destroy(this);
  displayRect.x = startPos.x * static_cast<float>(Screen::Width());
  displayRect.y = startPos.y * static_cast<float>(Screen::Height());
  Run(Measure());
}

void MivoHudFPS::OnFrame() {
  if (Time::Delta() <= 0) return;  // the game is paused
  // The scale cancels out of the frame time, so slow motion doesn't count as a higher rate: 0.5 /
  // 0.01 gives 50.
  accum_ += Time::Scale() / Time::Delta();
  ++frames_;
}

Routine MivoHudFPS::Measure() {
  for (;;) {
    const float fps = frames_ > 0 ? accum_ / static_cast<float>(frames_) : 0;
    text_ = Format("{0:F" + std::to_string(std::clamp(nbDecimal, 0, 10)) + "} FPS", fps);
    // From 30 up it is green, above 15 yellow, and exactly 15 is already red.
    color_ = fps >= 30 ? Colour(0, 1, 0) : fps > 15 ? Colour(1, 1, 0) : Colour(1, 0, 0);
    accum_ = 0;
    frames_ = 0;
    co_await Seconds(frequency);
  }
}

void MivoHudFPS::OnOverlay() {
  if (updateColor) Overlay::SetColour(color_);
  const Rect inside{0, 0, displayRect.width, displayRect.height};
  const Rect moved = Overlay::Window(0, displayRect, "", [&] { Overlay::Text(inside, text_); });
  if (allowDrag) displayRect = moved;
  startPos = displayRect.Low() / Vector2(Screen::Width(), Screen::Height());
}

}  // namespace Tamsel
