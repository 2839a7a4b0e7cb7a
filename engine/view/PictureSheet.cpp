#include "engine/view/PictureSheet.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <map>
#include <memory>
#include <utility>

#include "engine/scene/Time.h"
#include "engine/view/Graphics.h"
#include "engine/view/RenderTarget.h"

namespace engine {
namespace {

constexpr int kSize = 512, kLargestPicture = 96;

struct Slot {
  PictureSheet::Place place;
  double lastUse;
};

struct {
  std::shared_ptr<RenderTarget> picture;
  std::map<std::pair<unsigned, int>, Slot> slots;  // by name and device level
  int x = 1, y = 1, rowHeight = 0;                 // pictures lie in rows
  bool isFull = false;
} sheet;

bool MakeRoom(int width, int height) {
  if (sheet.x + width + 1 > kSize) {
    sheet.x = 1;
    sheet.y += std::exchange(sheet.rowHeight, 0) + 1;
  }
  sheet.isFull = sheet.y + height + 1 > kSize;
  if (sheet.isFull) return false;
  sheet.rowHeight = std::max(sheet.rowHeight, height);
  return true;
}

void Copy(unsigned name, int level, int width, int height) {
  const unsigned target = sheet.picture->DeviceName();
  const Graphics::FrameKeeper keeper;
  unsigned frame = 0;
  glGenFramebuffers(1, &frame);
  Graphics::UseFrame(frame, {});
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, level);
  Graphics::EditTexture(target);
  glCopyTexSubImage2D(GL_TEXTURE_2D, 0, sheet.x, sheet.y, 0, 0, width, height);
  Graphics::DeleteFrame(frame);
}

}  // namespace

const PictureSheet::Place* PictureSheet::Of(Texture& picture, int level) {
  const unsigned name = picture.DeviceName();
  if (!name || !picture.FadesOut() || !picture.HasColours()) return nullptr;
  // The device may have no copy as large as that.
  level = std::max(picture.DeviceLevel(level), 0);
  const int halvings = level + picture.FirstDeviceLevel();
  const int width = std::max(picture.Width() >> halvings, 1),
            height = std::max(picture.Height() >> halvings, 1);
  if (std::max(width, height) > kLargestPicture) return nullptr;
  const double now = Time::FrameReal();
  const auto known = sheet.slots.find({name, level});
  if (known != sheet.slots.end()) {
    known->second.lastUse = now;
    return &known->second.place;
  }
  if (sheet.isFull || !MakeRoom(width, height)) return nullptr;
  if (!sheet.picture) sheet.picture = std::make_shared<RenderTarget>(kSize, kSize, 16);
  Copy(name, level, width, height);
  constexpr float kUnit = 1.0f / kSize;
  const Rect part(static_cast<float>(sheet.x) * kUnit, static_cast<float>(sheet.y) * kUnit,
                  static_cast<float>(width) * kUnit, static_cast<float>(height) * kUnit);
  sheet.x += width + 1;
  return &sheet.slots.emplace(std::pair(name, level), Slot{{sheet.picture.get(), part}, now})
              .first->second.place;
}

void PictureSheet::Forget(unsigned name) {
  std::erase_if(sheet.slots, [name](const auto& slot) { return slot.first.first == name; });
}

void PictureSheet::Trim() {
  if (!sheet.isFull) return;
  constexpr double kIdleTime = 1;
  const double now = Time::FrameReal();
  float seen = 0;
  for (const auto& [picture, slot] : sheet.slots) {
    if (now - slot.lastUse <= kIdleTime) seen += slot.place.part.width * slot.place.part.height;
  }
  if (seen < 0.5f) sheet = {};
}

}  // namespace engine
