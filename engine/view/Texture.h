// Pictures on meshes and in the interface. Row 0 is the bottom row, and (0, 0) the lower left corner,
// everywhere: picture files are turned over when they are read and written.
//
// The game can read and paint the pixels of every texture until DropPixels. Those of a file, and those that
// can be painted again, are in main memory only while somebody needs them; those that were written stay
// there.
#pragma once

#include <boost/describe/enum.hpp>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <future>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Colour.h"
#include "engine/core/Math.h"
#include "engine/view/PictureTrim.h"

namespace engine {

enum class TextureFormat { Alpha8, Rgb24, Rgba32, RgbaHalf, RgbaFloat };
BOOST_DESCRIBE_ENUM(TextureFormat, Alpha8, Rgb24, Rgba32, RgbaHalf, RgbaFloat)

class Texture : public Asset {
 public:
  // Transparent black, or opaque black where the format has no alpha.
  explicit Texture(int width = 1, int height = 1, TextureFormat format = TextureFormat::Rgba32);
  ~Texture() override;
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  // One white pixel.
  static const std::shared_ptr<Texture>& White();

  int Width() const { return width_; }
  int Height() const { return height_; }
  // All of it, in pixels.
  Rect Whole() const { return {0, 0, static_cast<float>(width_), static_cast<float>(height_)}; }
  TextureFormat Format() const { return format_; }

  // Points outside read as transparent black, and writing there does nothing.
  Colour Pixel(int x, int y) const;
  void SetPixel(int x, int y, const Colour& colour);
  // All of them, index y * width + x. Empty once they are dropped.
  std::vector<Colour32> Pixels() const;
  void SetPixels(std::span<const Colour32> pixels);
  // A rectangle of them, row by row. It must lie inside the texture.
  void SetPixels(int x, int y, int width, int height, std::span<const Colour32> pixels);
  // The colour between pixels; u and v run from 0 to 1 across the picture.
  Colour Sample(float u, float v) const;

  // Shows what was written. It only marks: several calls in a frame cost one transfer of the changed part.
  void Upload() { isUploadDue_ = true; }
  // Leaves the graphics device when nobody has drawn it for five seconds, and comes back from its file.
  // Off at first.
  void SetSpare(bool isSpare) { isSpare_ = isSpare; }
  // For who draws frames, once in each.
  static void TrimAll();

  // Gives up the copy in main memory; the picture can still be drawn.
  void DropPixels();
  // Returns all memory at once. Whatever still names this texture draws nothing.
  virtual void Free();

  // Takes over a PNG or JPEG picture with its size. False, and nothing changes, for anything else and above
  // 4096 pixels a side. Photos come upright, however the camera was held.
  bool Decode(std::span<const std::byte> file);
  // The same, but of a PNG or WebP picture it reads only the size at once. The pixels are decoded when
  // somebody needs them, and again when they are needed once more after they were drawn: the file must stay
  // what it is. The name is for the log line that tells of a damaged picture: what could not be read of it is
  // transparent. Who can draw a picture from what its file keeps of it asks for the trim, and gets no more.
  using FileReader = std::function<std::vector<std::byte>()>;
  bool DecodeLater(FileReader file, const std::string& name, std::optional<PictureTrim>* trim = nullptr);
  // Takes over a picture that this function paints, the same each time: as with files, whenever somebody
  // needs the pixels.
  using PixelPainter = std::function<std::vector<Colour32>()>;
  void PaintLater(int width, int height, PixelPainter paint);
  // Somebody will need them soon: another thread decodes them, so that a scene's pictures are decoded side by
  // side.
  void Prepare();
  std::vector<std::byte> EncodePng() const;

  // Copies a rectangle of the active render target, or of the screen, to (x, y) in the pixels here. What lies
  // outside the target becomes black. Upload shows it.
  void ReadActive(const Rect& rectangle, int x = 0, int y = 0);

  std::shared_ptr<Texture> Copy() const;

  // Pixels for each unit of the interface: 2 for files named "…@2", which are sharp on large screens.
  float Density() const { return density_; }
  void SetDensity(float density) { density_ = density; }

  // Wraps round at the edges. At first the last pixel is held there.
  void SetRepeat(bool repeat);
  bool Repeats() const { return repeats_; }
  // Smaller copies for drawing at a distance; at first there are none. To be set before the first drawing.
  void SetMipLevels(bool mipLevels);

  // Its colours are multiplied by their alpha, as they are after things were drawn onto nothing.
  virtual bool IsPremultiplied() const { return false; }

  // For drawing: the name on the graphics device, 0 when there is nothing to draw.
  virtual unsigned DeviceName();
  bool HasMipLevels() const { return hasMipLevels_; }
  // Which of the device's copies that is, counted from 0, the whole picture. -1 leaves the choice to the
  // device. After DeviceName.
  int DeviceLevel(int level) const;
  // How often the largest of them was halved.
  int FirstDeviceLevel() const { return firstLevel_; }
  // A part that has a single colour, in texture coordinates: all of a picture that has no other one, and of a
  // trimmed picture something round its middle columns. Empty before the first drawing.
  struct Plain {
    Rect part;
    Colour32 colour;
    bool IsAll() const { return part == Rect{0, 0, 1, 1}; }
  };
  const Plain& PlainPart() const { return plain_; }
  // Its pixels are more than shades of white; the same.
  bool HasColours() const { return need_ == Need::Colours; }
  // A picture that is clear all around, and thus soft at its edges; as far as is known before the first
  // drawing.
  bool FadesOut() const { return fadesOut_; }

 protected:
  struct NoPixels {};
  Texture(int width, int height, TextureFormat format, NoPixels);
  // The pixels are lost.
  void SetSize(int width, int height);
  // Makes room on the graphics device, and leaves it open for editing, for one without pixels here.
  void Store();
  unsigned DeviceFormat() const;

  int width_, height_;
  TextureFormat format_;
  unsigned name_ = 0;
  float density_ = 1;
  bool isFreed_ = false;

 private:
  static constexpr double kMostIdleTime = 5;  // seconds

  // In pixels; the upper and right edges are the first ones outside.
  struct Part {
    int left = 0, low = 0, right = 0, high = 0;
    int Width() const { return right - left; }
    int Height() const { return high - low; }
    bool IsEmpty() const { return left >= right || low >= high; }
  };

  bool IsFloat() const { return format_ == TextureFormat::RgbaHalf || format_ == TextureFormat::RgbaFloat; }
  std::vector<Colour32>& Bytes() const;
  std::vector<Colour32> ReadSource() const;
  void DropBytes();
  void Become(int width, int height, TextureFormat format, std::vector<Colour32> pixels);
  void Touch(const Part& part);
  // On the graphics device.
  static void TrimDevice();
  void LeaveDevice();
  void Transfer();
  // What the device has to hold of all pixels: their colours; how much of white shows; or, as they are all
  // the same, a single one.
  enum class Need { Colours, Alpha, Pixel };
  Need NeedOf() const;
  bool IsClearAround() const;
  Plain FindPlain() const;
  int FirstLevel() const;
  void Build();
  // A copy's part, row by row.
  void Send(int level, const Part& part, std::span<const Colour32> pixels) const;
  int LevelCount() const;
  void TransferColours();
  void SetSampling();

  // Where the pixels come from, as long as nothing was written over them.
  struct Source {
    FileReader file;
    std::string name;
    std::optional<PictureTrim> missing;  // to be restored
    PixelPainter paint;                  // in place of a file
    std::vector<Colour32> Decode(std::span<const std::byte> bytes) const;
  };
  std::optional<Source> source_;
  // All formats but the float ones. To be asked for with Bytes(), since they may still be in the file.
  mutable std::vector<Colour32> bytes_;
  mutable std::future<std::vector<Colour32>> coming_;
  std::vector<Vector4> floats_;
  Part changed_;  // written since the last transfer
  bool isUploadDue_ = true;
  bool repeats_ = false, hasMipLevels_ = false, isSpare_ = false, fadesOut_ = false;
  Need need_ = Need::Colours;
  int middleColumn_ = -1;  // where columns like it are left out
  int columnsLeftOut_ = 0, rowsLeftOut_ = 0;
  Plain plain_;
  int firstLevel_ = 0;  // of the picture and its smaller copies, that the device has
  double lastUse_ = 0;  // when it was drawn
};

}  // namespace engine
