// A finger's stroke over a texture that is painted on the processor: stamps of a brush along the way, close
// enough to look like a line. What a stamp does to a pixel is the subclass's.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "characters/MivoMakeupBrush.h"
#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Material.h"

namespace Tamsel {

class PaintStroke : public Object {
 public:
  // What becomes of a pixel: from what it was, how open the mask and how thick the brush is there (both are
  // above 0), the brush's colour and the pattern's.
  using PaintPixelDelegate = std::function<Colour32(Colour32 layer, std::uint8_t mask, std::uint8_t brush,
                                                    Colour32 mix, Colour32 pattern)>;

  std::shared_ptr<MivoMakeupBrush> CurrentBrush;
  std::shared_ptr<MivoMakeupPattern> CurrentPattern;
  // Where paint may go, spread over the whole texture.
  std::shared_ptr<MivoMakeupMask> CurrentPaintMask;
  // Takes paint away instead.
  bool IsEraseMode = false;
  // Another way to paint. None: PaintPixel.
  PaintPixelDelegate PaintPixelFunc;

  // Whose own material it is; none for a kit that was given the material.
  Ref<SceneObject> Target;
  const std::shared_ptr<Material>& TargetMaterial() const { return material_; }
  // None after a set-up that failed, and after CleanTexture.
  const std::shared_ptr<Texture>& TargetTexture() const { return texture_; }
  virtual bool CanPaint() const;

  // One point of a stroke, from (0, 0) in the lower left corner to (1, 1). Nothing shows without "isShown"
  // until another call shows it. While the kit cannot paint, this ends the stroke. True when the picture has
  // changed: paint over the same paint leaves nothing.
  bool Paint(Vector2 uv, bool isShown = true);
  // The same with a way to paint of the caller's own, and with steps before and after it. Either may be none.
  // What was painted shows once a step has called PaintPost.
  bool PaintProcess(Vector2 uv, const PaintPixelDelegate& paint, const Callback<>& pre,
                    const Callback<>& post);
  // Moves the stroke on and runs the steps, but leaves no paint.
  void PaintProcessNew(Vector2 uv, const Callback<>& pre, const Callback<>& post) {
    PaintProcess(uv, nullptr, pre, post);
  }
  // Takes what was painted over into the texture, and shows it or not.
  void PaintPost();
  void PaintPostNotSave();
  virtual Colour32 PaintPixel(Colour32 layer, std::uint8_t mask, std::uint8_t brush, Colour32 mix,
                              Colour32 pattern) const = 0;
  static Colour32 ErasePixel(Colour32 layer, std::uint8_t mask, std::uint8_t brush, Colour32 mix,
                             Colour32 pattern);

  // Between two points of a texture. Its halves lie apart on the face: a jump across it is no line.
  static bool IsLine(Vector2 from, Vector2 to);
  // The next point begins a new stroke.
  void PaintEnd() { isPainting_ = false; }

  // Whether the pattern has anything to leave at that point, below a brush so many times as large.
  bool Covers(Vector2 uv, float size = 1) const;

  // Takes the painted texture away. Others may still show it.
  void CleanTexture() { texture_ = nullptr; }

 protected:
  // Puts a copy of the material's texture, or a new one of one colour, in its place. Errors are logged.
  bool Begin(SceneObject& target, const std::string& property);
  bool Begin(const std::shared_ptr<Material>& material, const std::string& property);
  bool Begin(const std::shared_ptr<Material>& material, const std::string& property, int width, int height,
             const Colour& colour);
  // Whose texture is painted; false, and an error line, when it has no such property.
  bool TakeMaterial(const std::shared_ptr<Material>& material, const std::string& property);
  const std::string& Property() const { return property_; }
  // Replaces the painted texture by a new one with these pixels.
  void ShowPixels(int width, int height, const std::vector<Colour32>& pixels);

  // The pixels that paint goes into.
  virtual std::vector<Colour32>& Canvas() = 0;
  // One of them has been painted.
  virtual void Painted(std::size_t /*index*/) {}
  // The picture that comes out.
  virtual const std::vector<Colour32>& Picture() const = 0;

  // The pattern's colour, tinted by the brush.
  static Colour32 Overlay(Colour32 pattern, Colour32 mix);

 private:
  // Stamps from the last point to this one.
  bool StampTo(Vector2 point, const PaintPixelDelegate& paint);
  bool Stamp(Vector2 corner, const PaintPixelDelegate& paint);

  std::shared_ptr<Material> material_;
  std::string property_;
  std::shared_ptr<Texture> texture_;
  bool isPainting_ = false;
  Vector2 last_{0};
  int changedLow_ = 0, changedHigh_ = 0;
};

}  // namespace Tamsel
