#include "engine/view/RenderTarget.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <vector>

#include "engine/view/Graphics.h"

namespace engine {
namespace {

constexpr std::size_t kLargestPool = 8;
std::vector<std::shared_ptr<RenderTarget>> pool;
std::shared_ptr<RenderTarget> active;

// Copies a rectangle of one frame over a rectangle of another.
void CopyFrame(unsigned from, const Rect& source, unsigned to, const Rect& destination) {
  const auto whole = [](float place) { return static_cast<GLint>(place); };
  const Vector2 low = source.Low(), high = source.High(), toLow = destination.Low(),
                toHigh = destination.High();
  Graphics::UseFrame(from, {});
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
  glBlitFramebuffer(whole(low.x), whole(low.y), whole(high.x), whole(high.y), whole(toLow.x), whole(toLow.y),
                    whole(toHigh.x), whole(toHigh.y), GL_COLOR_BUFFER_BIT,
                    high - low == toHigh - toLow ? GL_NEAREST : GL_LINEAR);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, from);
}

}  // namespace

RenderTarget::RenderTarget(int width, int height, int depthBits, TextureFormat format, int samples)
    : Texture(width, height, format, NoPixels()),
      depthBits_(depthBits),
      samples_(std::clamp(samples, 1, 8)) {}

RenderTarget::~RenderTarget() {
  Free();
}

std::shared_ptr<RenderTarget> RenderTarget::Borrow(int width, int height, int depthBits, TextureFormat format,
                                                   int samples) {
  const auto fits = std::find_if(pool.begin(), pool.end(), [&](const auto& target) {
    return target->Width() == width && target->Height() == height && target->depthBits_ == depthBits &&
           target->Format() == format && target->samples_ == samples;
  });
  if (fits == pool.end()) return std::make_shared<RenderTarget>(width, height, depthBits, format, samples);
  auto target = std::move(*fits);
  pool.erase(fits);
  return target;
}

void RenderTarget::GiveBack(std::shared_ptr<RenderTarget> target) {
  if (!target || target->isFreed_) return;
  // Twice given back is still one target.
  if (std::find(pool.begin(), pool.end(), target) != pool.end()) return;
  if (pool.size() == kLargestPool) pool.erase(pool.begin());
  pool.push_back(std::move(target));
}

const std::shared_ptr<RenderTarget>& RenderTarget::Active() {
  return active;
}
void RenderTarget::SetActive(std::shared_ptr<RenderTarget> target) {
  active = std::move(target);
}

void RenderTarget::Free() {
  Graphics::DeleteFrame(drawFrame_);
  if (readFrame_ != drawFrame_) Graphics::DeleteFrame(readFrame_);
  if (Graphics::IsRunning()) {
    if (depth_) glDeleteRenderbuffers(1, &depth_);
    if (colour_) glDeleteRenderbuffers(1, &colour_);
  }
  drawFrame_ = readFrame_ = depth_ = colour_ = 0;
  Texture::Free();
  isFreed_ = true;
}

void RenderTarget::Build() {
  Graphics::Start();
  const GLenum kind = Format() == TextureFormat::RgbaFloat  ? GL_RGBA32F
                      : Format() == TextureFormat::RgbaHalf ? GL_RGBA16F
                                                            : GL_RGBA8;
  glGenTextures(1, &name_);
  Graphics::UseTexture(0, name_);
  glTexStorage2D(GL_TEXTURE_2D, 1, kind, Width(), Height());
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);

  const int samples = std::min(samples_, Graphics::MaxSamples());
  glGenFramebuffers(1, &readFrame_);
  Graphics::UseFrame(readFrame_, {});
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name_, 0);
  drawFrame_ = readFrame_;
  if (samples > 1) {
    glGenFramebuffers(1, &drawFrame_);
    Graphics::UseFrame(drawFrame_, {});
    glGenRenderbuffers(1, &colour_);
    glBindRenderbuffer(GL_RENDERBUFFER, colour_);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, kind, Width(), Height());
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colour_);
  }
  glGenRenderbuffers(1, &depth_);
  glBindRenderbuffer(GL_RENDERBUFFER, depth_);
  glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0,
                                   depthBits_ <= 16 ? GL_DEPTH_COMPONENT16 : GL_DEPTH_COMPONENT24, Width(),
                                   Height());
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth_);
  glClearColor(0, 0, 0, 0);
  Graphics::SetDepth(true, true);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  isMergeDue_ = samples > 1;
}

void RenderTarget::Merge() {
  if (!isMergeDue_) return;
  isMergeDue_ = false;
  CopyFrame(drawFrame_, Whole(), readFrame_, Whole());
}

void RenderTarget::CopyInto(RenderTarget& other, const Rect& part) {
  const unsigned to = other.DrawFrame();
  CopyFrame(DrawFrame(), part, to, part);
}

unsigned RenderTarget::DrawFrame() {
  if (isFreed_) return 0;
  if (!name_) Build();
  isMergeDue_ = drawFrame_ != readFrame_;
  return drawFrame_;
}

unsigned RenderTarget::ReadFrame() {
  if (isFreed_) return 0;
  if (!name_) Build();
  Merge();
  return readFrame_;
}

unsigned RenderTarget::DeviceName() {
  // It may be asked for in the middle of another picture.
  const Graphics::FrameKeeper keeper;
  ReadFrame();
  return name_;
}

void RenderTarget::CopyToWindow(int width, int height) {
  CopyFrame(ReadFrame(), Whole(), 0, {0, 0, static_cast<float>(width), static_cast<float>(height)});
}

}  // namespace engine
