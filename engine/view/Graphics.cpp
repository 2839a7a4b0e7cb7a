#include "engine/view/Graphics.h"

#include <GLES3/gl3.h>
// Needs the line above.
#include <GLES2/gl2ext.h>
#include <SDL.h>

#include <algorithm>
#include <cstddef>
#include <string_view>
#include <unordered_map>
#include <utility>

#include "engine/view/PictureSheet.h"
#include "engine/view/Screen.h"
#include "engine/view/ScreenCopy.h"
#include "engine/view/Shader.h"

namespace engine {
namespace {

// Shaders use all units but the last one.
constexpr int kEditUnit = Graphics::kMostTextures, kUnits = kEditUnit + 1;
constexpr unsigned kUnknown = ~0u;

struct State {
  bool isRunning = false;
  int maxSamples = 1;
  bool hasChip = true, isBlueFirst = false;

  unsigned program, vertices, frame;
  unsigned textures[kUnits];
  int unit, level = -1;
  Rect area;
  std::optional<Rect> clip, limit;
  int blendSource, blendDestination;
  int testsDepth, writesDepth;
  int visible;
  bool invertCulling = false;

  std::optional<Colour> blank;  // what the frame is still to be cleared to
  bool isBlankTaken = false;

  std::uint32_t waitingTriangles = 0;
  struct {
    unsigned vertices = 0, corners = 0, indices = 0;
  } flat;  // corners that change with each frame
  unsigned levels[Graphics::kMostLevels];
} state;

struct TextureRecord {
  std::size_t bytes = 0;
  unsigned version = 0;
};
std::unordered_map<unsigned, TextureRecord> storedTextures;  // by name
unsigned textureChanges = 0;

void Forget() {
  state.program = state.vertices = state.frame = kUnknown;
  state.blank.reset();
  for (unsigned& texture : state.textures) texture = kUnknown;
  state.unit = state.level = -1;
  state.area = {-1, -1, -1, -1};
  state.clip.reset();
  state.limit.reset();
  state.blendSource = state.blendDestination = -1;
  state.testsDepth = state.writesDepth = state.visible = -1;
}

GLenum Factor(Blend blend) {
  switch (blend) {
    case Blend::Zero:
      return GL_ZERO;
    case Blend::One:
      return GL_ONE;
    case Blend::SourceAlpha:
      return GL_SRC_ALPHA;
    default:
      return GL_ONE_MINUS_SRC_ALPHA;
  }
}

// By the names of all drivers that draw on the processor.
bool IsProcessor(std::string_view driver) {
  constexpr std::string_view names[] = {"llvmpipe", "softpipe", "SwiftShader", "Software"};
  return std::ranges::any_of(names,
                             [driver](std::string_view name) { return driver.find(name) != driver.npos; });
}

void Enable(GLenum what, bool on) {
  on ? glEnable(what) : glDisable(what);
}

void ActivateUnit(int unit) {
  if (state.unit == unit) return;
  state.unit = unit;
  glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
}

template <class Kind>
void* Offset(Kind offset) {
  return reinterpret_cast<void*>(offset);
}

void MakeFlat() {
  glGenVertexArrays(1, &state.flat.vertices);
  glGenBuffers(1, &state.flat.corners);
  glGenBuffers(1, &state.flat.indices);
  Graphics::UseVertices(state.flat.vertices);
  glBindBuffer(GL_ARRAY_BUFFER, state.flat.corners);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, state.flat.indices);
  Graphics::SetPart(VertexPart::Place, 3, offsetof(FlatVertex, place), sizeof(FlatVertex));
  Graphics::SetPart(VertexPart::Uv1, 2, offsetof(FlatVertex, uv), sizeof(FlatVertex));
  constexpr auto colour = static_cast<GLuint>(VertexPart::Colour);
  glEnableVertexAttribArray(colour);
  glVertexAttribPointer(colour, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(FlatVertex),
                        Offset(offsetof(FlatVertex, colour)));
}

}  // namespace

int Graphics::drawCalls = 0;
int Graphics::triangles = 0;
int Graphics::movedCorners = 0;

void Graphics::Start() {
  if (!state.isRunning) Screen::Open("");
}

bool Graphics::IsRunning() {
  return state.isRunning;
}
int Graphics::MaxSamples() {
  return state.maxSamples;
}

bool Graphics::HasChip() {
  return state.hasChip;
}

bool Graphics::IsBlueFirst() {
  return state.isBlueFirst;
}

void Graphics::Begin() {
  Forget();
  state.isRunning = true;
  state.hasChip = !IsProcessor(reinterpret_cast<const char*>(glGetString(GL_RENDERER))) ||
                  !SDL_GL_ExtensionSupported("GL_NV_read_depth");
  state.isBlueFirst = !state.hasChip && SDL_GL_ExtensionSupported("GL_EXT_texture_format_BGRA8888") &&
                      SDL_GL_ExtensionSupported("GL_EXT_read_format_bgra");
  glGetIntegerv(GL_MAX_SAMPLES, &state.maxSamples);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glDepthFunc(GL_LEQUAL);
  glCullFace(GL_BACK);
  // What has no colours of its own is white.
  glVertexAttrib4f(static_cast<GLuint>(VertexPart::Colour), 1, 1, 1, 1);

  glGenSamplers(kMostLevels, state.levels);
  for (int level = 0; level < kMostLevels; ++level) {
    const unsigned sampler = state.levels[level];
    glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER, level == 0 ? GL_LINEAR : GL_LINEAR_MIPMAP_NEAREST);
    glSamplerParameteri(sampler, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glSamplerParameteri(sampler, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    for (const GLenum end : {GL_TEXTURE_MIN_LOD, GL_TEXTURE_MAX_LOD})
      glSamplerParameterf(sampler, end, static_cast<float>(level));
  }

  MakeFlat();
  // Flat things that meet a lit surface shader look at the viewer.
  glVertexAttrib4f(static_cast<GLuint>(VertexPart::Normal), 0, 0, 0, 0);
}

void Graphics::End() {
  ScreenCopy::FreeAll();
  state.isRunning = false;
  storedTextures.clear();
}

void Graphics::UseProgram(unsigned program) {
  if (state.program == program) return;
  state.program = program;
  glUseProgram(program);
}

void Graphics::UseTexture(int unit, unsigned texture) {
  if (state.textures[unit] == texture) return;
  ActivateUnit(unit);
  state.textures[unit] = texture;
  glBindTexture(GL_TEXTURE_2D, texture);
}

void Graphics::EditTexture(unsigned texture) {
  MarkTexture(texture);
  UseTexture(kEditUnit, texture);
  ActivateUnit(kEditUnit);
}

void Graphics::UseLevel(int level) {
  if (state.level == level) return;
  state.level = level;
  glBindSampler(0, level < 0 ? 0 : state.levels[level]);
}

void Graphics::StoreTexture(int levels, unsigned format, int width, int height) {
  if (format == GL_BGRA_EXT) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, levels - 1);
    // Else the driver makes room for smaller copies.
    if (levels == 1) glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    for (int level = 0; level < levels; ++level) {
      glTexImage2D(GL_TEXTURE_2D, level, GL_BGRA_EXT, std::max(width >> level, 1),
                   std::max(height >> level, 1), 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
    }
  } else {
    glTexStorage2D(GL_TEXTURE_2D, levels, format, width, height);
  }
  const std::size_t pixel = format == GL_RGBA32F ? 16 : format == GL_RGBA16F ? 8 : format == GL_R8 ? 1 : 4;
  std::size_t& bytes = storedTextures[state.textures[kEditUnit]].bytes;
  for (int level = 0; level < levels; ++level) {
    bytes += pixel * static_cast<std::size_t>(std::max(width >> level, 1)) *
             static_cast<std::size_t>(std::max(height >> level, 1));
  }
}

unsigned Graphics::AttachTexture(unsigned place, unsigned format, int width, int height) {
  unsigned name = 0;
  glGenTextures(1, &name);
  EditTexture(name);
  StoreTexture(1, format, width, height);
  glFramebufferTexture2D(GL_FRAMEBUFFER, place, GL_TEXTURE_2D, name, 0);
  return name;
}

std::size_t Graphics::TextureBytes() {
  std::size_t sum = 0;
  for (const auto& [name, texture] : storedTextures) sum += texture.bytes;
  return sum;
}

unsigned Graphics::TextureVersion(unsigned texture) {
  const auto known = storedTextures.find(texture);
  return known == storedTextures.end() ? 0 : known->second.version;
}

void Graphics::MarkTexture(unsigned texture) {
  if (texture) storedTextures[texture].version = ++textureChanges;
}

void Graphics::UseVertices(unsigned vertexArray) {
  if (state.vertices == vertexArray) return;
  state.vertices = vertexArray;
  glBindVertexArray(vertexArray);
}

void Graphics::UseFrame(unsigned frame, const Rect& area) {
  if (state.frame != frame) {
    FillBlank();
    state.frame = frame;
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
  }
  if (state.area == area) return;
  state.area = area;
  glViewport(static_cast<int>(area.x), static_cast<int>(area.y), static_cast<int>(area.width),
             static_cast<int>(area.height));
}

bool Graphics::IsInUse(unsigned frame) {
  return state.frame == frame;
}

void Graphics::Clear(const Colour* colour) {
  if (colour && !state.clip) {
    state.blank = *colour;
    state.isBlankTaken = false;
  } else if (colour || !state.blank) {
    Screen::ShowWaiting();
    FillBlank();
    SetDepth(true, true);
    if (colour) glClearColor(colour->r, colour->g, colour->b, colour->a);
    glClear(GL_DEPTH_BUFFER_BIT | (colour ? GL_COLOR_BUFFER_BIT : 0));
  }
}

std::optional<Colour> Graphics::TakeBlank() {
  if (state.clip || !state.blank || std::exchange(state.isBlankTaken, true)) return std::nullopt;
  return state.blank;
}

void Graphics::DropBlank() {
  if (std::exchange(state.blank, std::nullopt)) Screen::ShowWaiting();
}

void Graphics::FillBlank() {
  if (!state.blank) return;
  const Colour colour = *std::exchange(state.blank, std::nullopt);
  Screen::ShowWaiting();
  const bool testsDepth = state.testsDepth > 0, writesDepth = state.writesDepth > 0;
  if (state.clip) glDisable(GL_SCISSOR_TEST);
  SetDepth(true, true);
  glClearColor(colour.r, colour.g, colour.b, colour.a);
  glClear(GL_DEPTH_BUFFER_BIT | GL_COLOR_BUFFER_BIT);
  SetDepth(testsDepth, writesDepth);
  if (state.clip) glEnable(GL_SCISSOR_TEST);
}

void Graphics::CopyFrame(unsigned from, const Rect& part, unsigned to, const Rect& place, bool hasDepth) {
  FillBlank();
  const auto pixel = [](float edge) { return static_cast<int>(edge); };
  const Vector2 partEnd = part.High(), placeEnd = place.High();
  const bool isSame = part.width == place.width && std::abs(part.height) == std::abs(place.height);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
  glBlitFramebuffer(pixel(part.x), pixel(part.y), pixel(partEnd.x), pixel(partEnd.y), pixel(place.x),
                    pixel(place.y), pixel(placeEnd.x), pixel(placeEnd.y),
                    GL_COLOR_BUFFER_BIT | (hasDepth ? GL_DEPTH_BUFFER_BIT : 0),
                    isSame ? GL_NEAREST : GL_LINEAR);
  if (state.frame != kUnknown) glBindFramebuffer(GL_FRAMEBUFFER, state.frame);
}

bool Graphics::CopyTexture(unsigned from, unsigned to, int width, int height) {
  static const auto copy = [] {
    return SDL_GL_ExtensionSupported("GL_EXT_copy_image")
               ? reinterpret_cast<PFNGLCOPYIMAGESUBDATAEXTPROC>(
                     SDL_GL_GetProcAddress("glCopyImageSubDataEXT"))
               : nullptr;
  }();
  if (copy) copy(from, GL_TEXTURE_2D, 0, 0, 0, 0, to, GL_TEXTURE_2D, 0, 0, 0, 0, width, height, 1);
  return copy;
}

void Graphics::SetLimit(const std::optional<Rect>& pixels) {
  state.limit = pixels;
  SetClip(std::nullopt);
}

void Graphics::SetClip(const std::optional<Rect>& wanted) {
  const std::optional<Rect> pixels = wanted && state.limit ? Overlap(*wanted, *state.limit)
                                     : wanted              ? wanted
                                                           : state.limit;
  if (state.clip == pixels) return;
  state.clip = pixels;
  Enable(GL_SCISSOR_TEST, pixels.has_value());
  if (!pixels) return;
  glScissor(static_cast<int>(pixels->x), static_cast<int>(pixels->y), static_cast<int>(pixels->width),
            static_cast<int>(pixels->height));
}

Graphics::WithoutDepth::WithoutDepth() {
  if (state.hasChip) return;
  FillBlank();  // while there is a depth to clear
  const auto read = [](GLenum what) {
    GLint value = 0;
    glGetFramebufferAttachmentParameteriv(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, what, &value);
    return value;
  };
  if (read(GL_FRAMEBUFFER_ATTACHMENT_OBJECT_TYPE) != GL_TEXTURE) return;
  depth_ = static_cast<unsigned>(read(GL_FRAMEBUFFER_ATTACHMENT_OBJECT_NAME));
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, 0, 0);
}

Graphics::WithoutDepth::~WithoutDepth() {
  if (depth_) glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth_, 0);
}

Graphics::FrameKeeper::FrameKeeper() {
  Start();
  frame_ = state.frame;
  area_ = state.area;
  clip_ = state.clip;
  limit_ = state.limit;
  level_ = state.level;
  SetLimit(std::nullopt);
  UseLevel(-1);
}

Graphics::FrameKeeper::~FrameKeeper() {
  state.limit = limit_;
  SetClip(clip_);
  if (frame_ != kUnknown) UseFrame(frame_, area_);
  UseLevel(level_);
}

void Graphics::SetBlend(Blend source, Blend destination) {
  if (state.blendSource == static_cast<int>(source) &&
      state.blendDestination == static_cast<int>(destination))
    return;
  state.blendSource = static_cast<int>(source);
  state.blendDestination = static_cast<int>(destination);
  const bool isSolid = source == Blend::One && destination == Blend::Zero;
  Enable(GL_BLEND, !isSolid);
  // The alpha of a picture always tells how much of the pixel was covered.
  if (!isSolid) glBlendFuncSeparate(Factor(source), Factor(destination), GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void Graphics::SetDepth(bool tests, bool writes) {
  // The device writes depth only where it tests it.
  const bool isOn = tests || writes;
  if (state.testsDepth != isOn) {
    state.testsDepth = isOn;
    Enable(GL_DEPTH_TEST, isOn);
  }
  if (state.writesDepth != writes) {
    state.writesDepth = writes;
    glDepthMask(writes);
  }
}

void Graphics::SetVisible(Side side) {
  const int visible = side == Side::Both ? 0 : (side == Side::Back) != state.invertCulling ? 1 : 2;
  if (state.visible == visible) return;
  state.visible = visible;
  Enable(GL_CULL_FACE, visible != 0);
  if (visible) glFrontFace(visible == 1 ? GL_CCW : GL_CW);
}

void Graphics::SetInvertCulling(bool invert) {
  state.invertCulling = invert;
}
bool Graphics::InvertCulling() {
  return state.invertCulling;
}

void Graphics::SetPart(VertexPart part, int floats, std::size_t offset, std::size_t step) {
  glEnableVertexAttribArray(static_cast<GLuint>(part));
  glVertexAttribPointer(static_cast<GLuint>(part), floats, GL_FLOAT, GL_FALSE, static_cast<GLsizei>(step),
                        Offset(offset));
}

void Graphics::DrawFlat(std::span<const FlatVertex> vertices, std::span<const std::uint16_t> indices) {
  StoreFlat(vertices, indices);
  DrawStored(0, indices.size());
}

void Graphics::StoreFlat(std::span<const FlatVertex> vertices, std::span<const std::uint16_t> indices) {
  UseVertices(state.flat.vertices);
  glBindBuffer(GL_ARRAY_BUFFER, state.flat.corners);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(),
               GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size_bytes()), indices.data(),
               GL_STREAM_DRAW);
}

void Graphics::DrawStored(std::size_t firstIndex, std::size_t count) {
  UseVertices(state.flat.vertices);
  DrawIndexed(static_cast<std::uint32_t>(firstIndex), static_cast<std::uint32_t>(count), true);
}

void Graphics::DrawIndexed(std::uint32_t first, std::uint32_t count, bool hasShortIndices) {
  FillBlank();
  // The processor draws two triangles that make an upright rectangle much faster, but does not look for them
  // in longer calls.
  constexpr std::uint32_t kMostInRectangles = 1020;
  const std::uint32_t most =
      !state.hasChip && state.vertices == state.flat.vertices ? kMostInRectangles : count;
  for (std::uint32_t done = 0; done < count; done += most) {
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(std::min(most, count - done)),
                   hasShortIndices ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT,
                   Offset(static_cast<std::uintptr_t>(first + done) * (hasShortIndices ? 2 : 4)));
  }
  constexpr std::uint32_t kTrianglesAtOnce = 20000;
  if ((state.waitingTriangles += count / 3) > kTrianglesAtOnce) StartDrawing();
  ++drawCalls;
  triangles += static_cast<int>(count / 3);
}

void Graphics::StartDrawing() {
  state.waitingTriangles = 0;
  if (!state.hasChip) glFlush();
}

void Graphics::DeleteTexture(unsigned texture) {
  if (!state.isRunning || !texture) return;
  glDeleteTextures(1, &texture);
  storedTextures.erase(texture);
  PictureSheet::Forget(texture);
  // The device may give the same name to the next one.
  for (unsigned& used : state.textures) {
    if (used == texture) used = kUnknown;
  }
}

void Graphics::DeleteFrame(unsigned frame) {
  if (!state.isRunning || !frame) return;
  glDeleteFramebuffers(1, &frame);
  if (state.frame != frame) return;
  state.frame = kUnknown;
  DropBlank();
}

void Graphics::DeleteVertices(unsigned vertexArray) {
  if (!state.isRunning || !vertexArray) return;
  glDeleteVertexArrays(1, &vertexArray);
  if (state.vertices == vertexArray) state.vertices = kUnknown;
}

void Graphics::DeleteBuffer(unsigned buffer) {
  if (state.isRunning && buffer) glDeleteBuffers(1, &buffer);
}

}  // namespace engine
