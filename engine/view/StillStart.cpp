/*
 * Spares redrawing the unchanging beginning of a screen picture by copying it from a kept one. Add
 * counts for how many frames each look has held, Place makes that list the current one and puts
 * the kept copy back if its looks still lead it, and Pass takes a longer copy once the last steady
 * thing is drawn. The lists, the copy and the idle count are shared by all StillStart objects, so
 * every look must be added before Place.
 */
#include "engine/view/StillStart.h"

#include <algorithm>
#include <utility>

#include "engine/view/Graphics.h"
#include "engine/view/RenderTarget.h"
#include "engine/view/Screen.h"
#include "engine/view/ScreenCopy.h"
#include "engine/view/Shader.h"

namespace engine {
namespace {

// What moves now and then would be kept for nothing.
constexpr int kSteadyFrames = 20;
constexpr int kMostUnusedFrames = 60;

// What the last picture began with, and for how many frames it has been there.
struct Known {
  std::uint64_t look;
  int frames;
};
std::vector<Known> knownLooks, newLooks;

// What was on the screen before anything came that moves.
struct KeptStart {
  std::vector<std::uint64_t> looks;
  ScreenCopy screen;

  // The kept looks must all lead the current list in the same order, since the copy holds them as
  // one picture.
  bool IsThere() const {
    const auto isSame = [](std::uint64_t look, const Known& known) { return look == known.look; };
    return screen.IsThere() && looks.size() <= knownLooks.size() &&
           std::equal(looks.begin(), looks.end(), knownLooks.begin(), isSame);
  }
};
KeptStart kept;

int unusedFrames = 0;

int FramesOf(std::uint64_t look) {
  const auto known = std::ranges::find(knownLooks, look, &Known::look);
  return known == knownLooks.end() ? 0 : known->frames;
}

}  // namespace

void Fingerprint::AddMaterial(const Material& material, Texture* mainTexture) {
  const Shader& shader = material.Program();
  const MaterialState state = StateOf(material);
  Add(&shader), Add(state.source), Add(state.destination), Add(state.writesDepth);
  for (const Shader::Property& property : shader.properties) {
    if (property.kind != Shader::Kind::Texture) {
      Add(ValueOf(material, property));
    } else if (Texture* texture = TextureOf(material, property, mainTexture)) {
      // Both go in, so that a look changes when either does. A property without a texture adds
      // nothing.
      const unsigned name = texture->DeviceName();
      Add(name), Add(Graphics::TextureVersion(name));
    }
  }
}

StillStart::StillStart(const DrawSpace& space, bool hasDepth) : hasDepth_(hasDepth) {
  if (!space.isScreen || Graphics::HasChip()) return;
  const std::optional<Colour> colour = Graphics::TakeBlank();
  if (!colour) return;
  isFirst_ = true;
  newLooks.clear();
  space_.Add(*colour), space_.Add(space.area), space_.Add(hasDepth), space_.Add(Graphics::InvertCulling());
  space_.Add(Screen::Target()->IsTurned());
  space_.Add(space.view), space_.Add(space.projection), space_.Add(space.toCanvas);
}

bool StillStart::IsStill(std::uint64_t look) const {
  return isFirst_ && FramesOf(look) >= kSteadyFrames;
}

void StillStart::Add(std::uint64_t look) {
  if (isFirst_) newLooks.push_back({look, FramesOf(look) + 1});
}

std::size_t StillStart::Place() {
  if (!isFirst_) return 0;
  std::swap(knownLooks, newLooks);
  // A look added for the 21st frame in a row counts 21 and is steady; IsStill, asked before Place,
  // finds 20 in that same frame. The first look below that ends the run, whatever follows.
  const auto moves = [](const Known& thing) { return thing.frames <= kSteadyFrames; };
  const auto count = static_cast<std::size_t>(std::ranges::find_if(knownLooks, moves) - knownLooks.begin());
  const std::size_t placed = kept.IsThere() ? kept.looks.size() : 0;
  if (count > placed) due_ = count;
  if (placed + due_ > 0) unusedFrames = 0;
  if (placed > 0) kept.screen.PutBack();
  return placed;
}

void StillStart::Pass(std::size_t index) const {
  // With due_ at 3, the copy is taken after index 2, before the fourth thing covers anything. At 0
  // none is taken.
  if (index + 1 != due_) return;
  kept.screen.Take(hasDepth_);
  kept.looks.clear();
  for (std::size_t i = 0; i < due_; ++i) kept.looks.push_back(knownLooks[i].look);
}

void StillStart::Trim() {
  if (kept.screen.IsThere() && ++unusedFrames > kMostUnusedFrames) kept.screen.Free();
}

}  // namespace engine
