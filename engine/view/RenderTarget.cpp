#include "engine/view/RenderTarget.h"

#include <GLES3/gl3.h>
// Needs the line above.
#include <GLES2/gl2ext.h>
#include <SDL.h>

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

#include "engine/view/EdgeSmoother.h"
#include "engine/view/Graphics.h"
#include "engine/view/PictureFile.h"
#include "engine/view/Screen.h"
#include "engine/view/Shader.h"

namespace engine {
namespace {

constexpr std::size_t kLargestPool = 8;
constexpr int kMostIdleFrames = 60;

struct Pooled {
  std::shared_ptr<RenderTarget> target;
  int idleFrames = 0;
};
std::vector<Pooled> pool;
std::shared_ptr<RenderTarget> active;

// The chips of phones draw a piece of the picture at a time. With this extension they merge its samples when
// the piece is done, and nothing but the finished picture reaches memory.
struct Extension {
  PFNGLRENDERBUFFERSTORAGEMULTISAMPLEEXTPROC store = nullptr;
  PFNGLFRAMEBUFFERTEXTURE2DMULTISAMPLEEXTPROC attach = nullptr;
};

template <class Function>
void Find(Function& function, const char* name) {
  function = reinterpret_cast<Function>(SDL_GL_GetProcAddress(name));
}

const Extension& MergingExtension() {
  static const Extension extension = [] {
    Extension found;
    if (!SDL_GL_ExtensionSupported("GL_EXT_multisampled_render_to_texture")) return found;
    Find(found.store, "glRenderbufferStorageMultisampleEXT");
    Find(found.attach, "glFramebufferTexture2DMultisampleEXT");
    return found.store && found.attach ? found : Extension();
  }();
  return extension;
}

// Lets the frame in use keep its pixels just as a window does.
bool TurnFrame() {
  static const auto turn = [] {
    PFNGLFRAMEBUFFERPARAMETERIMESAPROC found = nullptr;
    if (SDL_GL_ExtensionSupported("GL_MESA_framebuffer_flip_y") &&
        SDL_GL_ExtensionSupported("GL_EXT_texture_format_BGRA8888"))
      Find(found, "glFramebufferParameteriMESA");
    return found;
  }();
  if (turn) turn(GL_FRAMEBUFFER, GL_FRAMEBUFFER_FLIP_Y_MESA, GL_TRUE);
  return turn;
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
  const auto fits = std::find_if(pool.begin(), pool.end(), [&](const Pooled& pooled) {
    const RenderTarget& target = *pooled.target;
    return target.Width() == width && target.Height() == height && target.depthBits_ == depthBits &&
           target.Format() == format && target.samples_ == samples && !target.isFreed_;
  });
  if (fits == pool.end()) return std::make_shared<RenderTarget>(width, height, depthBits, format, samples);
  auto target = std::move(fits->target);
  pool.erase(fits);
  return target;
}

void RenderTarget::GiveBack(std::shared_ptr<RenderTarget> target) {
  if (!target || target->isFreed_) return;
  // Twice given back is still one target.
  if (std::any_of(pool.begin(), pool.end(), [&](const Pooled& p) { return p.target == target; })) return;
  if (pool.size() == kLargestPool) pool.erase(pool.begin());
  pool.push_back({std::move(target)});
}

void RenderTarget::TrimPool() {
  std::erase_if(pool, [](Pooled& pooled) { return ++pooled.idleFrames > kMostIdleFrames; });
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
  for (const unsigned part : {depth_, colour_}) {
    if (isSmoothed_) {
      Graphics::DeleteTexture(part);
    } else if (Graphics::IsRunning() && part) {
      glDeleteRenderbuffers(1, &part);
    }
  }
  drawFrame_ = readFrame_ = depth_ = colour_ = 0;
  upright_ = nullptr;
  Texture::Free();
}

unsigned RenderTarget::Attach(unsigned place, unsigned format, int samples) const {
  if (isSmoothed_) return Graphics::AttachTexture(place, format, Width(), Height());
  unsigned name = 0;
  glGenRenderbuffers(1, &name);
  glBindRenderbuffer(GL_RENDERBUFFER, name);
  const auto store = isMergedByChip_ ? MergingExtension().store : glRenderbufferStorageMultisample;
  store(GL_RENDERBUFFER, samples > 1 ? samples : 0, format, Width(), Height());
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, name);
  return name;
}

void RenderTarget::Build() {
  Graphics::Start();
  isSmoothed_ = isDrawnOften_ && samples_ > 1 && !Graphics::HasChip();
  // Smoothing needs none of the device.
  const int samples = isSmoothed_ ? samples_ : std::min(samples_, Graphics::MaxSamples());
  isMergedByChip_ = samples > 1 && !isSmoothed_ && MergingExtension().attach;
  glGenFramebuffers(1, &readFrame_);
  Graphics::UseFrame(readFrame_, {});
  isTurned_ = isSmoothed_ && isForWindow_ && TurnFrame();
  glGenTextures(1, &name_);
  Graphics::EditTexture(name_);
  // The samples that a driver merges have red first, and so must the picture.
  const unsigned format =
      samples > 1 && !isSmoothed_ && DeviceFormat() == GL_BGRA_EXT ? GL_RGBA8 : DeviceFormat();
  Graphics::StoreTexture(1, format, Width(), Height());
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name_, 0);
  drawFrame_ = readFrame_;
  if (samples > 1) {
    glGenFramebuffers(1, &drawFrame_);
    Graphics::UseFrame(drawFrame_, {});
    if (isMergedByChip_) {
      MergingExtension().attach(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name_, 0, samples);
    } else {
      colour_ = Attach(GL_COLOR_ATTACHMENT0, format, samples);
    }
  }
  depth_ = Attach(GL_DEPTH_ATTACHMENT,
                  isSmoothed_        ? Graphics::kReadableDepth
                  : depthBits_ <= 16 ? GL_DEPTH_COMPONENT16
                                     : GL_DEPTH_COMPONENT24,
                  samples);
  glClearColor(0, 0, 0, 0);
  Graphics::SetDepth(true, true);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  isMergeDue_ = samples > 1;
}

void RenderTarget::Merge() {
  if (!isMergeDue_ || isMergedByChip_) return;
  // Read in the middle of its drawing, it will have to be merged again.
  isMergeDue_ = Graphics::IsInUse(drawFrame_);
  if (isSmoothed_) return Smooth();
  Graphics::CopyFrame(drawFrame_, Whole(), readFrame_, Whole());
}

void RenderTarget::AddSolid(const Rect& pixels) {
  if (pixels.width <= 0 || pixels.height <= 0) return;
  // An outline has a pixel on each side.
  solid_.Add({pixels.Low() - 1.0f, 0});
  solid_.Add({pixels.High() + 1.0f, 0});
}

void RenderTarget::Smooth() const {
  // Kept, since this happens in each frame.
  static std::vector<Colour32> drawn, smooth;
  static std::vector<float> depths;
  const std::size_t count = CountPixels(Width(), Height());
  drawn.resize(count), smooth.resize(count), depths.resize(count);
  const Graphics::FrameKeeper keeper;
  Graphics::UseFrame(drawFrame_, {});
  // As they lie there: no pixel is looked at.
  const GLenum order = Graphics::IsBlueFirst() ? GL_BGRA_EXT : GL_RGBA;
  const Vector3 size = solid_.Size();
  const Rect solid =
      solid_.Empty() ? Rect() : Overlap({solid_.low.x, solid_.low.y, size.x, size.y}, Whole());
  const auto read = [&](int first, int rows) {
    const std::size_t start = CountPixels(Width(), first);
    glReadPixels(0, first, Width(), rows, order, GL_UNSIGNED_BYTE, &drawn[start]);
    const Rect part = Overlap(
        solid, {0, static_cast<float>(first), static_cast<float>(Width()), static_cast<float>(rows)});
    if (part.width <= 0 || part.height <= 0) return;
    const int x = static_cast<int>(part.x), y = static_cast<int>(part.y);
    glReadPixels(x, y, static_cast<int>(part.width), static_cast<int>(part.height), GL_DEPTH_COMPONENT,
                 GL_FLOAT, &depths[CountPixels(Width(), y) + static_cast<std::size_t>(x)]);
  };
  const auto show = [&](int first, int rows) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, first, Width(), rows, order, GL_UNSIGNED_BYTE,
                    &smooth[CountPixels(Width(), first)]);
  };
  Graphics::EditTexture(name_);
  glPixelStorei(GL_PACK_ROW_LENGTH, Width());
  EdgeSmoother::Copy({drawn, depths, Width(), Height(), projection_, solid}, smooth, isTurned_,
                     std::ref(read), std::ref(show));
  glPixelStorei(GL_PACK_ROW_LENGTH, 0);
}

unsigned RenderTarget::DrawFrame() {
  if (isFreed_) return 0;
  if (!name_) Build();
  Graphics::MarkTexture(name_);
  if (isFlat_) return readFrame_;
  isMergeDue_ = drawFrame_ != readFrame_;
  return drawFrame_;
}

void RenderTarget::Flatten() {
  if (isFlat_ || isFreed_) return;
  ReadFrame();
  if (drawFrame_ != readFrame_) {
    // Phones then need not keep what they drew it from.
    constexpr GLenum unneeded[] = {GL_DEPTH_ATTACHMENT, GL_COLOR_ATTACHMENT0};
    Graphics::UseFrame(drawFrame_, {});
    glInvalidateFramebuffer(GL_FRAMEBUFFER, isMergedByChip_ ? 1 : 2, unneeded);
  }
  isMergeDue_ = false;
  isFlat_ = true;
}

void RenderTarget::StartFlat() {
  if (!name_) Build();
  isMergeDue_ = false;
  isFlat_ = true;
}

void RenderTarget::Unflatten() {
  isFlat_ = false;
  GiveBack(std::exchange(upright_, nullptr));
}

unsigned RenderTarget::ReadFrame() {
  if (isFreed_) return 0;
  if (!name_) Build();
  // Another frame may stay blank until it is drawn into.
  if (Graphics::IsInUse(drawFrame_) || Graphics::IsInUse(readFrame_)) Graphics::FillBlank();
  Merge();
  return readFrame_;
}

unsigned RenderTarget::DeviceName() {
  // It may be asked for in the middle of another picture.
  const Graphics::FrameKeeper keeper;
  if (!ReadFrame() || !isTurned_) return name_;
  if (!upright_) upright_ = Borrow(Width(), Height(), 16, Format());
  Graphics::CopyFrame(readFrame_, Whole(), upright_->DrawFrame(), Whole());
  return upright_->name_;
}

void RenderTarget::CopyToWindow(int width, int height, int bar) {
  const Graphics::FrameKeeper keeper;
  if (bar > 0) {
    Graphics::UseFrame(0, {});
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  const Vector2 size(width, height - 2 * bar);
  Graphics::CopyFrame(readFrame_, Whole(), 0, {0, static_cast<float>(bar), size.x, size.y});
}

}  // namespace engine
