#include "game/progress/HairColorData.h"

#include <algorithm>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "characters/MivoRoleDress.h"
#include "engine/core/Colour.h"

namespace Game {
namespace {

// The first colour is the hair's own.
constexpr HairPaintingData kTints[] = {
    {0},
    {11},
    {26},
    {36, {1.1f, 1, -0.2f}, {0.4f, 0.9f, -0.05f}},
    {80},
    {98},
    {118},
    {172},
    {192},
    {214},
    {234},
    {259},
    {271},
    {291},
    {316},
    {333},
    {348},
    {58},
    {241, {1.1f, 0.06f, 0.01f}, {0.9f, 0.9f, 0.1f}},
    {20, {1.1f, 1, 0.01f}, {0.1f, 0.5f, 0}},
    {21, {1.1f, 0.01f, 0.01f}, {0.01f, 0.5f, -0.26f}},
};

Colour32 Paint(Colour32 pixel, const HairPaintingData& tint) {
  float hue, saturation, light;
  Colour(pixel).ToHsv(hue, saturation, light);
  if (saturation < tint.saturationFix.threshold)
    saturation = tint.saturationFix.offset + tint.saturationFix.factor * saturation;
  if (light > tint.lightFix.threshold) light = tint.lightFix.offset + tint.lightFix.factor * light;
  return Colour::FromHsv(tint.hue / 359, saturation, light).Bytes();
}

// Black and brown darken nearly every pixel.
bool IsDark(const HairPaintingData& tint) {
  return tint.lightFix.threshold < 0.2f;
}

// As bright as fair hair: on dark hair, orange would be brown, and blue nearly black.
void Bleach(std::vector<Colour32>& pixels) {
  constexpr double kFair = 0.7;
  double light = 0;
  for (const Colour32& pixel : pixels) light += std::max({pixel.r, pixel.g, pixel.b}) / 255.0;
  if (light <= 0) return;
  const double more = kFair * static_cast<double>(pixels.size()) / light;
  if (more <= 1) return;
  const auto bleached = [more](std::uint8_t part) {
    return static_cast<std::uint8_t>(std::min(255.0, more * part));
  };
  for (Colour32& pixel : pixels) pixel = {bleached(pixel.r), bleached(pixel.g), bleached(pixel.b), pixel.a};
}

std::vector<Colour32> PaintAll(const Texture& hair, const HairPaintingData& tint) {
  std::vector<Colour32> pixels = hair.Pixels();
  if (!IsDark(tint)) Bleach(pixels);
  // With its hue replaced, a pixel is told by the largest and the smallest of its colours.
  constexpr std::size_t kShades = 256;
  std::vector<std::optional<Colour32>> painted(kShades * kShades);
  for (Colour32& pixel : pixels) {
    const auto [low, high] = std::minmax({pixel.r, pixel.g, pixel.b});
    std::optional<Colour32>& known = painted[high * kShades + low];
    if (!known) known = Paint(pixel, tint);
    pixel = {known->r, known->g, known->b, pixel.a};
  }
  return pixels;
}

// The same hair in the same colour is seen again and again, while painting it takes some milliseconds.
std::shared_ptr<Texture> Painted(const std::shared_ptr<Texture>& hair, int index) {
  struct Known {
    std::weak_ptr<Texture> hair;
    int index;
    std::weak_ptr<Texture> painted;
  };
  static std::vector<Known> all;
  std::erase_if(all, [](const Known& known) { return known.hair.expired() || known.painted.expired(); });
  for (const Known& known : all) {
    if (known.index == index && known.hair.lock() == hair) return known.painted.lock();
  }
  auto texture = std::make_shared<Texture>();
  texture->PaintLater(hair->Width(), hair->Height(), [=] { return PaintAll(*hair, kTints[index]); });
  all.push_back({hair, index, texture});
  return texture;
}

void PaintItem(const MivoDressItemModelSet& item, int index) {
  if (item.ItemRenderers.empty() || !item.ItemRenderers.front() || item.ItemHolder->modelHolders.empty())
    return;
  const auto& materials = item.ItemHolder->modelHolders.front()->materialHolders;
  if (materials.empty()) return;
  // The hair's own material: what was painted before must not show through.
  materials.front()->LoadAsset();
  const auto own = materials.front()->AssetEntity();
  materials.front()->UnloadAsset();
  if (!own) return;
  const auto material = own->Copy();
  if (index > 0 && material->Texture()) material->SetTexture(Painted(material->Texture(), index));
  item.ItemRenderers.front()->SetMaterials({material});
}

}  // namespace

const HairPaintingData* HairColorData::GetPaintData(int colourNumber) {
  const bool isThere = colourNumber >= 1 && colourNumber <= static_cast<int>(std::size(kTints));
  return isThere ? &kTints[colourNumber - 1] : nullptr;
}

void HairColorData::SetHairMaterial(const MivoRoleEntity& role, int index) {
  if (!GetPaintData(index + 1)) return;
  for (const auto& item : role.Dress()->GetAllDressItems()) {
    const std::string& id = item->ItemHolder->id;
    for (const char* kind : {"_hair_", "_beards_", "_moustache_"})
      if (id.find(kind) != std::string::npos) PaintItem(*item, index);
  }
}

}  // namespace Game
