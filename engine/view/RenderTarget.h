// A picture that cameras draw into. It serves wherever a texture does, upright. Its alpha is how much of a
// pixel was covered: portraits are cut out by it.
#pragma once

#include <memory>

#include "engine/view/Texture.h"

namespace engine {

class RenderTarget : public Texture {
 public:
  // Depth is 16 or 24 bits. Up to 8 samples for each pixel, as many as the device has; they are merged before
  // the picture is read.
  explicit RenderTarget(int width, int height, int depthBits = 24,
                        TextureFormat format = TextureFormat::Rgba32, int samples = 1);
  ~RenderTarget() override;

  // From a pool of targets that were given back. The picture in it is undefined.
  static std::shared_ptr<RenderTarget> Borrow(int width, int height, int depthBits = 24,
                                              TextureFormat format = TextureFormat::Rgba32, int samples = 1);
  static void GiveBack(std::shared_ptr<RenderTarget> target);
  // Once a frame: frees those that nobody has borrowed for a while.
  static void TrimPool();

  // The target that Texture::ReadActive reads; none is the screen.
  static const std::shared_ptr<RenderTarget>& Active();
  static void SetActive(std::shared_ptr<RenderTarget> target);

  void Free() override;

  bool IsPremultiplied() const override { return isPremultiplied_; }
  void SetPremultiplied(bool premultiplied) { isPremultiplied_ = premultiplied; }

  // For a picture that is drawn anew in every frame: where there is no graphics chip, its outlines are
  // smoothed when it is merged instead of by more samples. Before it is drawn into.
  void DrawOften() { isDrawnOften_ = true; }
  // The same for one that a window shows. Where the processor draws, the merged picture keeps its pixels just
  // as a window does, with the upper row first and blue before red: the way there is then a plain copy of
  // memory, and flat things take it half as long.
  void DrawForWindow() { isDrawnOften_ = isForWindow_ = true; }
  bool IsSmoothed() const { return isSmoothed_; }
  // What its depth is drawn through from now on: that tells an outline from a slope.
  void SetProjection(const Matrix& projection) { projection_ = projection; }
  // Its depth is the same everywhere from now on.
  void ClearSolid() { solid_ = {}; }
  // Except round these pixels: outlines lie nowhere else.
  void AddSolid(const Rect& pixels);

  // For drawing: where pictures are drawn to and read from on the graphics device.
  unsigned DeviceName() override;
  unsigned DrawFrame();
  unsigned ReadFrame();
  // What a smoothed picture is drawn into: textures as well.
  unsigned DrawnColour() const { return colour_; }
  unsigned DrawnDepth() const { return depth_; }
  // Merges the samples now. Until Unflatten, drawing goes on over the merged picture, where each pixel costs
  // a single sample and nothing hides behind anything.
  void Flatten();
  // The same for a picture that is flat from its beginning: nothing is merged, and what was there is lost.
  void StartFlat();
  void Unflatten();
  bool IsFlat() const { return isFlat_; }
  // What is drawn into now keeps its pixels as a window does.
  bool IsTurned() const { return isFlat_ && isTurned_; }
  // Who draws flat things must soften their edges by hand.
  bool HasSingleSamples() const { return isFlat_ || isSmoothed_; }
  // Stretches the picture over a window of this size, as it was merged last, between two black bars.
  void CopyToWindow(int width, int height, int bar);

 private:
  void Build();
  void Merge();
  void Smooth() const;
  // Gives the frame in use a depth or colour of its own.
  unsigned Attach(unsigned place, unsigned format, int samples) const;

  int depthBits_, samples_;
  unsigned drawFrame_ = 0, readFrame_ = 0, depth_ = 0, colour_ = 0;
  std::shared_ptr<RenderTarget> upright_;  // a copy of what is turned, for who needs a texture
  Matrix projection_{1};
  Bounds solid_;  // in pixels
  bool isMergeDue_ = false, isPremultiplied_ = false, isFlat_ = false;
  bool isDrawnOften_ = false, isForWindow_ = false, isSmoothed_ = false, isMergedByChip_ = false;
  bool isTurned_ = false;  // the merged picture keeps its pixels as windows do
};

}  // namespace engine
