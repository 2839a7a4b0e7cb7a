#include "engine/view/ScreenCopy.h"

#include <GLES3/gl3.h>
// Needs the line above.
#include <GLES2/gl2ext.h>

#include <vector>

#include "engine/view/Graphics.h"
#include "engine/view/RenderTarget.h"
#include "engine/view/Screen.h"

namespace engine {
namespace {

std::vector<ScreenCopy*>& Copies() {
  static std::vector<ScreenCopy*> copies;
  return copies;
}

// Where the screen's pixels are turned round, so are the copy's: none changes its place in memory.
Rect PlaceOf(const RenderTarget& screen) {
  const Rect whole = screen.Whole();
  return screen.IsTurned() ? Rect(0, whole.height, whole.width, -whole.height) : whole;
}

}  // namespace

ScreenCopy::ScreenCopy() {
  Copies().push_back(this);
}

ScreenCopy::~ScreenCopy() {
  Free();
  std::erase(Copies(), this);
}

void ScreenCopy::FreeAll() {
  for (ScreenCopy* copy : Copies()) copy->Free();
}

void ScreenCopy::Free() {
  Graphics::DeleteFrame(frame_);
  Graphics::DeleteTexture(colour_);
  Graphics::DeleteTexture(depth_);
  frame_ = colour_ = depth_ = 0;
}

void ScreenCopy::Build(bool hasDepth) {
  const RenderTarget& screen = *Screen::Target();
  if (frame_ && width_ == screen.Width() && height_ == screen.Height() && isTurned_ == screen.IsTurned() &&
      hasDepth_ == hasDepth)
    return;
  Free();
  width_ = screen.Width(), height_ = screen.Height();
  isTurned_ = screen.IsTurned(), hasDepth_ = hasDepth;
  const Graphics::FrameKeeper keeper;
  glGenFramebuffers(1, &frame_);
  Graphics::UseFrame(frame_, {});
  colour_ = Graphics::AttachTexture(GL_COLOR_ATTACHMENT0, Graphics::IsBlueFirst() ? GL_BGRA_EXT : GL_RGBA8,
                                    width_, height_);
  if (hasDepth)
    depth_ = Graphics::AttachTexture(GL_DEPTH_ATTACHMENT, Graphics::kReadableDepth, width_, height_);
}

void ScreenCopy::Take(bool hasDepth) {
  Build(hasDepth);
  RenderTarget& screen = *Screen::Target();
  Graphics::CopyFrame(screen.DrawFrame(), screen.Whole(), frame_, PlaceOf(screen), hasDepth);
}

void ScreenCopy::PutBack() const {
  RenderTarget& screen = *Screen::Target();
  const auto copy = [this](unsigned from, unsigned to) {
    return Graphics::CopyTexture(from, to, width_, height_);
  };
  if (screen.IsSmoothed() && !screen.IsFlat() && copy(colour_, screen.DrawnColour()) &&
      (!hasDepth_ || copy(depth_, screen.DrawnDepth()))) {
    Graphics::DropBlank();
    if (!hasDepth_) Graphics::Clear(nullptr);
    return;
  }
  if (hasDepth_ || screen.IsFlat()) Graphics::DropBlank();
  Graphics::CopyFrame(frame_, screen.Whole(), screen.DrawFrame(), PlaceOf(screen), hasDepth_);
}

}  // namespace engine
