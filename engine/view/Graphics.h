// The graphics device: one OpenGL ES 3 context for all windows and pictures, and its state. Whatever changes
// that state goes through here, so that nothing is set twice. For the sources of this folder.
#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>

#include "engine/core/Colour.h"
#include "engine/core/Math.h"

namespace engine {

// Corners of flat things, which are made anew for each drawing.
struct FlatVertex {
  Vector3 place;
  Vector2 uv;
  Colour32 colour;
};

// What a vertex brings along, as shaders number it.
enum class VertexPart : unsigned { Place, Normal, Uv1, Uv2, Colour };

// Numbers that materials use for them.
enum class Blend { Zero = 0, One = 1, SourceAlpha = 5, OneMinusSourceAlpha = 10 };

class Graphics {
 public:
  // Makes the context when there is none yet.
  static void Start();
  static bool IsRunning();
  static int MaxSamples();
  // Else the processor draws: pixels are dear, but can be read at once, with their depth.
  static bool HasChip();
  // Pictures keep their pixels as the screen does, blue before red: the processor then draws them without
  // taking them apart.
  static bool IsBlueFirst();

  static void UseProgram(unsigned program);
  static constexpr int kMostTextures = 7;  // that can be in use at once
  static void UseTexture(int unit, unsigned texture);
  // Of the first texture one copy alone is drawn, which saves the choice in each pixel; -1 is the usual
  // choice. It is held at its edges.
  static constexpr int kMostLevels = 6;
  static void UseLevel(int level);
  // From now on calls that change a texture change this one. Those in use stay where they are.
  static void EditTexture(unsigned texture);
  // Gives its memory to the texture that is edited.
  static void StoreTexture(int levels, unsigned format, int width, int height);
  // A new one, as the colour or the depth of the frame in use.
  static unsigned AttachTexture(unsigned place, unsigned format, int width, int height);
  // Of all textures.
  static std::size_t TextureBytes();
  // Another number each time that the texture may have changed.
  static unsigned TextureVersion(unsigned texture);
  static void MarkTexture(unsigned texture);
  static void UseVertices(unsigned vertexArray);
  // Where drawing goes, and the part of it.
  static void UseFrame(unsigned frame, const Rect& area);
  static bool IsInUse(unsigned frame);
  // Clears the depth of the part that may change, and its colour if there is one. All of a frame is cleared
  // no sooner than something is drawn there, or read. Until then a picture may wait there to be shown.
  static void Clear(const Colour* colour);
  // What all of the frame in use was cleared to, if nothing was drawn since. Told once, to who draws first.
  static std::optional<Colour> TakeBlank();
  // All of it is about to be covered, its depth as well.
  static void DropBlank();
  static void FillBlank();
  // Stretches a part of a frame over a place in another one. Depth is copied only between equal sizes.
  static void CopyFrame(unsigned from, const Rect& part, unsigned to, const Rect& place,
                        bool hasDepth = false);
  // The same for all of a texture, which must have the form of the other one. Unlike a frame, it is copied
  // while the processor still draws something else. False where the device cannot do it.
  static bool CopyTexture(unsigned from, unsigned to, int width, int height);
  // The form of a depth that programs can read where the processor draws.
  static constexpr unsigned kReadableDepth = 0x8CAC;  // floats
  // Only these pixels of it change; none lets all change.
  static void SetClip(const std::optional<Rect>& pixels);
  // Whatever clips are set from now on, nothing changes outside these pixels.
  static void SetLimit(const std::optional<Rect>& pixels);
  // Drawing goes on where it went before, whatever happens while this object lives.
  class FrameKeeper {
   public:
    FrameKeeper();
    ~FrameKeeper();
    FrameKeeper(const FrameKeeper&) = delete;
    FrameKeeper& operator=(const FrameKeeper&) = delete;

   private:
    unsigned frame_;
    Rect area_;
    std::optional<Rect> clip_, limit_;
    int level_;
  };
  // While this object lives, the frame in use has no depth, as far as that is a texture: the processor then
  // draws upright pictures in half the time.
  class WithoutDepth {
   public:
    WithoutDepth();
    ~WithoutDepth();
    WithoutDepth(const WithoutDepth&) = delete;
    WithoutDepth& operator=(const WithoutDepth&) = delete;

   private:
    unsigned depth_ = 0;
  };
  static void SetBlend(Blend source, Blend destination);
  static void SetDepth(bool tests, bool writes);
  // The back is the front of what is mirrored.
  enum class Side { Both, Front, Back };
  static void SetVisible(Side side);
  static void SetInvertCulling(bool invert);
  static bool InvertCulling();

  // Where the present vertices have a part of theirs: so many floats, in the buffer that is bound.
  static void SetPart(VertexPart part, int floats, std::size_t offset, std::size_t step);

  // Draws flat things with the present state.
  static void DrawFlat(std::span<const FlatVertex> vertices, std::span<const std::uint16_t> indices);
  // The same in steps, between which the state may change: all of them are stored, then drawn piece by piece.
  static void StoreFlat(std::span<const FlatVertex> vertices, std::span<const std::uint16_t> indices);
  static void DrawStored(std::size_t firstIndex, std::size_t count);
  // A part of the index buffer that belongs to the present vertices.
  static void DrawIndexed(std::uint32_t first, std::uint32_t count, bool hasShortIndices);
  // Where the processor draws, it does so with threads of its own. They begin with what is there, while the
  // rest of a large scene is prepared.
  static void StartDrawing();

  static void DeleteTexture(unsigned texture);
  static void DeleteFrame(unsigned frame);
  static void DeleteVertices(unsigned vertexArray);
  static void DeleteBuffer(unsigned buffer);

  static int drawCalls, triangles, movedCorners;

 private:
  friend class Screen;
  static void Begin();
  static void End();
};

}  // namespace engine
