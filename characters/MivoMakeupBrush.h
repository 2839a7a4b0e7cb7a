// What a face is painted with: where paint may go, the shape that a finger leaves, and the picture that comes
// out. Pixels run row by row from the bottom, as in a texture.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Colour.h"
#include "engine/core/Math.h"
#include "engine/view/Texture.h"
#include "studio/Studio.h"

namespace Tamsel {

// A map of alphas. Without a texture it is open everywhere.
class MivoMakeupMask {
 public:
  explicit MivoMakeupMask(const std::shared_ptr<Texture>& texture) { SetMask(texture); }
  MivoMakeupMask(std::vector<std::uint8_t> alphas, int width);
  void SetMask(const std::shared_ptr<Texture>& texture);

  int MaskWidth() const { return width_; }
  int MaskHeight() const { return height_; }
  const std::vector<std::uint8_t>& MaskAlphas() const { return alphas_; }

 private:
  int width_ = 0, height_ = 0;
  std::vector<std::uint8_t> alphas_;
};

class MivoMakeupBrush : public MivoMakeupMask {
 public:
  static constexpr Colour32 kNoTint{128, 128, 128, 255};

  // Of a texture's alphas, or of any others. Without a size it is as large as they are; without a spacing its
  // stamps lie half a brush apart.
  explicit MivoMakeupBrush(const std::shared_ptr<Texture>& texture)
      : MivoMakeupBrush(MivoMakeupMask(texture)) {}
  explicit MivoMakeupBrush(MivoMakeupMask shape);
  MivoMakeupBrush(const std::shared_ptr<Texture>& texture, Vector2 size, Colour32 mixColor = kNoTint,
                  std::optional<Vector2> maxSpacing = std::nullopt)
      : MivoMakeupBrush(MivoMakeupMask(texture), size, mixColor, maxSpacing) {}
  MivoMakeupBrush(MivoMakeupMask shape, Vector2 size, Colour32 mixColor = kNoTint,
                  std::optional<Vector2> maxSpacing = std::nullopt);

  // In pixels of what is painted, at least 1.
  Vector2 Size() const { return size_; }
  void SetSize(Vector2 size);
  void SetSize(float size) { SetSize(Vector2(size)); }
  Vector2 Extents() const { return size_ * 0.5f; }
  // How far apart stamps lie along a stroke, at most. Between an eighth of the brush and all of it.
  Vector2 PointMaxSpacing() const { return spacing_; }
  void SetPointMaxSpacing(Vector2 spacing);

  // Mixed with the pattern: grey leaves it as it is.
  Colour32 MixColor = kNoTint;

 private:
  Vector2 size_{1}, spacing_{1};
};

// Without a texture it is white.
class MivoMakeupPattern {
 public:
  // Stretched over all that is painted, where paint never covers more than the pattern does; or over each
  // stamp.
  enum class FillMode { CanvasArea, BrushArea };

  MivoMakeupPattern(const std::shared_ptr<Texture>& texture, FillMode fillMode) : PatternFillMode(fillMode) {
    SetPatternMask(texture);
  }
  void SetPatternMask(const std::shared_ptr<Texture>& texture);

  int MaskWidth() const { return width_; }
  int MaskHeight() const { return height_; }
  const std::vector<Colour32>& PatternPixels() const { return pixels_; }

  FillMode PatternFillMode;

 private:
  int width_ = 0, height_ = 0;
  std::vector<Colour32> pixels_;
};

// Takes the paint, and is transparent at first. Layers with higher ids lie on top.
class MivoMakeupCanvasLayer {
 public:
  MivoMakeupCanvasLayer(int id, std::size_t pixelCount)
      : LayerId(id), LayerPixels(pixelCount, Colour32{0, 0, 0, 0}) {}
  void Reset() { LayerPixels.assign(LayerPixels.size(), Colour32{0, 0, 0, 0}); }

  int LayerId;
  std::vector<Colour32> LayerPixels;
};

}  // namespace Tamsel
