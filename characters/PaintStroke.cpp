#include "characters/PaintStroke.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/view/Renderer.h"

namespace Tamsel {
namespace {

// One axis of a stamp: where it begins, how many pixels it has, and where the brush is read for the first
// one.
struct Span {
  int start, count;
  float brushStart, brushStep;
};

Span ClipSpan(float corner, float size, int brushSize, int textureSize) {
  Span span{static_cast<int>(corner), static_cast<int>(size), 0, 0};
  span.brushStep = static_cast<float>(brushSize) / static_cast<float>(span.count);
  span.brushStart = span.brushStep / 2;
  if (span.start < 0) {
    span.brushStart -= span.brushStep * static_cast<float>(span.start);
    span.count += span.start;
    span.start = 0;
  }
  span.count = std::min(span.count, textureSize - span.start);
  return span;
}

// Which pixel of a picture belongs to each of the span's.
std::vector<int> Sample(int count, float start, float step, int size) {
  std::vector<int> pixels(static_cast<std::size_t>(std::max(count, 0)));
  for (std::size_t i = 0; i < pixels.size(); ++i) {
    pixels[i] = std::clamp(static_cast<int>(start + static_cast<float>(i) * step), 0, size - 1);
  }
  return pixels;
}

std::vector<int> SampleCanvas(const Span& span, int size, int textureSize) {
  const float step = static_cast<float>(size) / static_cast<float>(textureSize);
  return Sample(span.count, (static_cast<float>(span.start) + 0.5f) * step, step, size);
}

std::vector<int> SamplePattern(const Span& span, int size, int textureSize, int brushSize, bool fillsCanvas) {
  if (fillsCanvas) return SampleCanvas(span, size, textureSize);
  const float scale = static_cast<float>(size) / static_cast<float>(brushSize);
  return Sample(span.count, span.brushStart * scale, span.brushStep * scale, size);
}

}  // namespace

bool PaintStroke::CanPaint() const {
  return texture_ && CurrentBrush && CurrentPattern && CurrentPaintMask &&
         // Made of no bytes at all.
         CurrentBrush->MaskHeight() > 0 && CurrentPaintMask->MaskHeight() > 0;
}

bool PaintStroke::TakeMaterial(const std::shared_ptr<Material>& material, const std::string& property) {
  property_ = property.empty() ? "_MainTex" : property;
  if (!material || !material->Has(property_)) {
    Log::Error(FullClassName(*this) + "->InitMaterial: target material or property not found !");
    return false;
  }
  material_ = material;
  return true;
}

bool PaintStroke::Begin(SceneObject& target, const std::string& property) {
  const Ref<Renderer> renderer = target.Get<Renderer>();
  const auto material = renderer ? renderer->OwnMaterial() : nullptr;
  if (!material) {
    Log::Error(FullClassName(*this) + "->Constructor: target material not found in object !");
    return false;
  }
  Target = target;
  return Begin(material, property);
}

bool PaintStroke::Begin(const std::shared_ptr<Material>& material, const std::string& property) {
  if (!TakeMaterial(material, property)) return false;
  const auto source = material_->Texture(property_);
  if (!source) {
    Log::Error(FullClassName(*this) + "->InitTarget: target texture not found ! = " + property_);
    return false;
  }
  ShowPixels(source->Width(), source->Height(), source->Pixels());
  return true;
}

bool PaintStroke::Begin(const std::shared_ptr<Material>& material, const std::string& property, int width,
                        int height, const Colour& colour) {
  if (!TakeMaterial(material, property)) return false;
  const auto count = static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
  ShowPixels(width, height, std::vector<Colour32>(count, colour.Bytes()));
  return true;
}

void PaintStroke::ShowPixels(int width, int height, const std::vector<Colour32>& pixels) {
  texture_ = std::make_shared<Texture>(width, height);
  texture_->SetPixels(pixels);
  texture_->Upload();
  material_->SetTexture(property_, texture_);
  changedLow_ = changedHigh_ = 0;
}

bool PaintStroke::Paint(Vector2 uv, bool isShown) {
  const auto paintPixel = [this](Colour32 layer, std::uint8_t mask, std::uint8_t brush, Colour32 mix,
                                 Colour32 pattern) { return PaintPixel(layer, mask, brush, mix, pattern); };
  const PaintPixelDelegate paint = IsEraseMode      ? PaintPixelDelegate(&PaintStroke::ErasePixel)
                                   : PaintPixelFunc ? PaintPixelFunc
                                                    : PaintPixelDelegate(paintPixel);
  return PaintProcess(uv, paint, nullptr,
                      Callback<>(this, isShown ? &PaintStroke::PaintPost : &PaintStroke::PaintPostNotSave));
}

bool PaintStroke::PaintProcess(Vector2 uv, const PaintPixelDelegate& paint, const Callback<>& pre,
                               const Callback<>& post) {
  if (!CanPaint()) {
    isPainting_ = false;
    return false;
  }
  const Vector2 point = uv * Vector2(texture_->Width(), texture_->Height());
  if (!isPainting_) last_ = point;
  isPainting_ = true;
  if (pre) pre();
  const bool isChanged = paint && StampTo(point, paint);
  if (post) post();
  last_ = point;
  return isChanged;
}

bool PaintStroke::IsLine(Vector2 from, Vector2 to) {
  const Vector2 way = glm::abs(to - from);
  return std::max(way.x, way.y) < 0.25f;
}

bool PaintStroke::StampTo(Vector2 point, const PaintPixelDelegate& paint) {
  const Vector2 way = point - last_;
  const Vector2 size(texture_->Width(), texture_->Height());
  bool isChanged = false;
  if (IsLine(last_ / size, point / size)) {
    const Vector2 steps = glm::abs(way) / CurrentBrush->PointMaxSpacing();
    const int count = static_cast<int>(std::ceil(std::max(steps.x, steps.y)));
    for (int i = 1; i < count; ++i) {
      const Vector2 place = last_ + way * static_cast<float>(i) / static_cast<float>(count);
      isChanged |= Stamp(place - CurrentBrush->Extents(), paint);
    }
  }
  isChanged |= Stamp(point - CurrentBrush->Extents(), paint);
  return isChanged;
}

void PaintStroke::PaintPost() {
  PaintPostNotSave();
  if (texture_) texture_->Upload();
}

bool PaintStroke::Covers(Vector2 uv, float size) const {
  if (!CanPaint()) return false;
  constexpr int kSteps = 4;  // to each side
  const Vector2 reach = CurrentBrush->Extents() * size / Vector2(texture_->Width(), texture_->Height());
  const auto alphaAt = [](const auto& pixels, int width, int height, Vector2 at) {
    const int x = std::clamp(static_cast<int>(at.x * static_cast<float>(width)), 0, width - 1);
    const int y = std::clamp(static_cast<int>(at.y * static_cast<float>(height)), 0, height - 1);
    return pixels[static_cast<std::size_t>(y) * static_cast<std::size_t>(width) +
                  static_cast<std::size_t>(x)];
  };
  for (int i = -kSteps; i <= kSteps; ++i) {
    for (int j = -kSteps; j <= kSteps; ++j) {
      const Vector2 at = uv + Vector2(i, j) / static_cast<float>(kSteps) * reach;
      if (alphaAt(CurrentPattern->PatternPixels(), CurrentPattern->MaskWidth(), CurrentPattern->MaskHeight(),
                  at)
                  .a > 0 &&
          alphaAt(CurrentPaintMask->MaskAlphas(), CurrentPaintMask->MaskWidth(),
                  CurrentPaintMask->MaskHeight(), at) > 0) {
        return true;
      }
    }
  }
  return false;
}

void PaintStroke::PaintPostNotSave() {
  if (!texture_ || changedLow_ >= changedHigh_) return;
  const int width = texture_->Width(), rows = changedHigh_ - changedLow_;
  const std::span<const Colour32> picture = Picture();
  texture_->SetPixels(0, changedLow_, width, rows,
                      picture.subspan(static_cast<std::size_t>(changedLow_) * static_cast<std::size_t>(width),
                                      static_cast<std::size_t>(rows) * static_cast<std::size_t>(width)));
  changedLow_ = changedHigh_ = 0;
}

bool PaintStroke::Stamp(Vector2 corner, const PaintPixelDelegate& paint) {
  const MivoMakeupBrush& brush = *CurrentBrush;
  const MivoMakeupPattern& pattern = *CurrentPattern;
  const MivoMakeupMask& mask = *CurrentPaintMask;
  const int width = texture_->Width(), height = texture_->Height();
  const Span x = ClipSpan(corner.x, brush.Size().x, brush.MaskWidth(), width);
  const Span y = ClipSpan(corner.y, brush.Size().y, brush.MaskHeight(), height);
  if (x.count <= 0 || y.count <= 0) return false;
  const bool isFirst = changedLow_ >= changedHigh_;
  changedLow_ = isFirst ? y.start : std::min(changedLow_, y.start);
  changedHigh_ = isFirst ? y.start + y.count : std::max(changedHigh_, y.start + y.count);

  const bool fillsCanvas = pattern.PatternFillMode == MivoMakeupPattern::FillMode::CanvasArea;
  const auto brushX = Sample(x.count, x.brushStart, x.brushStep, brush.MaskWidth());
  const auto brushY = Sample(y.count, y.brushStart, y.brushStep, brush.MaskHeight());
  const auto maskX = SampleCanvas(x, mask.MaskWidth(), width);
  const auto maskY = SampleCanvas(y, mask.MaskHeight(), height);
  const auto patternX = SamplePattern(x, pattern.MaskWidth(), width, brush.MaskWidth(), fillsCanvas);
  const auto patternY = SamplePattern(y, pattern.MaskHeight(), height, brush.MaskHeight(), fillsCanvas);

  const auto at = [](const auto& pixels, int pixelWidth, int column, int row) {
    return pixels[static_cast<std::size_t>(row) * static_cast<std::size_t>(pixelWidth) +
                  static_cast<std::size_t>(column)];
  };
  std::vector<Colour32>& canvas = Canvas();
  bool isChanged = false;
  for (std::size_t row = 0; row < brushY.size(); ++row) {
    const std::size_t first = (static_cast<std::size_t>(y.start) + row) * static_cast<std::size_t>(width) +
                              static_cast<std::size_t>(x.start);
    for (std::size_t column = 0; column < brushX.size(); ++column) {
      const std::uint8_t brushAlpha = at(brush.MaskAlphas(), brush.MaskWidth(), brushX[column], brushY[row]);
      if (brushAlpha == 0) continue;
      const std::uint8_t maskAlpha = at(mask.MaskAlphas(), mask.MaskWidth(), maskX[column], maskY[row]);
      if (maskAlpha == 0) continue;
      Colour32& texel = canvas[first + column];
      const Colour32 before = texel;
      texel = paint(before, maskAlpha, brushAlpha, brush.MixColor,
                    at(pattern.PatternPixels(), pattern.MaskWidth(), patternX[column], patternY[row]));
      Painted(first + column);
      const bool isSeen = texel.a > 0 || before.a > 0;
      isChanged |= isSeen && !(texel == before);
    }
  }
  return isChanged;
}

Colour32 PaintStroke::ErasePixel(Colour32 layer, std::uint8_t /*mask*/, std::uint8_t brush, Colour32 /*mix*/,
                                 Colour32 /*pattern*/) {
  layer.a = static_cast<std::uint8_t>(std::max(0, layer.a - brush));
  return layer;
}

Colour32 PaintStroke::Overlay(Colour32 pattern, Colour32 mix) {
  const auto blend = [](int p, int m) {
    return static_cast<std::uint8_t>(p < 128 ? 2 * p * m / 255 : 255 - 2 * (255 - p) * (255 - m) / 255);
  };
  return {blend(pattern.r, mix.r), blend(pattern.g, mix.g), blend(pattern.b, mix.b), pattern.a};
}

}  // namespace Tamsel
