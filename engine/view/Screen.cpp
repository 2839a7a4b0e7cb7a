#include "engine/view/Screen.h"

#include <GLES3/gl3.h>
#include <SDL.h>
// Or X11's headers would come along, with macros for words that everybody uses.
#undef SDL_VIDEO_DRIVER_X11
#include <SDL_syswm.h>
#include <wayland-client-core.h>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <stdexcept>
#include <utility>
#include <vector>

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/scene/FrameLoop.h"
#include "engine/view/Graphics.h"
#include "engine/view/RenderTarget.h"

namespace engine {
namespace {

constexpr int kWidth = 1280, kHeight = 720;
// For smooth edges.
constexpr int kSamples = 4;

struct {
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  bool isVisible = false, isPictureWaiting = false;
  int width = kWidth, height = kHeight;
  int bar = 0;  // of the window's height, above the picture and below it
  bool isSimulated = false;
  Rect safeArea;  // empty: all of it
  float dpi = 96;
  int sleepTimeout = Screen::kSystemSleep;
  std::shared_ptr<RenderTarget> target;
  std::vector<std::string> captures;
} screen;

int BarIn(int width, int height) {
  return std::max(height - width * 3 / 4, 0) / 2;
}

bool HasDisplay() {
  const auto isSet = [](const char* name) {
    const char* value = std::getenv(name);
    return value && *value;
  };
  return isSet("DISPLAY") || isSet("WAYLAND_DISPLAY");
}

// Two thirds of a large desktop. On a small one, what panels and the window's own frame leave free.
SDL_Rect PlaceForWindow() {
  constexpr int kFrame = 40;
  SDL_Rect free, place{SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, screen.width, screen.height};
  if (!screen.isVisible || screen.isSimulated || SDL_GetDisplayUsableBounds(0, &free) != 0) return place;
  const int height =
      std::min({std::max(kHeight, free.h * 2 / 3), free.h - kFrame, free.w * kHeight / kWidth});
  if (height <= 0) return place;
  const int width = height * kWidth / kHeight;
  return {free.x + (free.w - width) / 2, free.y + (free.h - height - kFrame) / 2, width, height};
}

void MakeWindow(const std::string& title) {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  // It only takes copies of finished pictures.
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  const SDL_Rect place = PlaceForWindow();
  screen.window = SDL_CreateWindow(
      title.c_str(), place.x, place.y, place.w, place.h,
      SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN);
  if (screen.window) screen.context = SDL_GL_CreateContext(screen.window);
  // Or input methods would take part in the game from the start.
  SDL_StopTextInput();
  if (screen.context) return;
  const std::string reason = SDL_GetError();
  if (screen.window) SDL_DestroyWindow(screen.window);
  screen.window = nullptr;
  SDL_VideoQuit();
  throw std::runtime_error("The game needs a graphics driver with OpenGL ES 3: " + reason);
}

void WriteCaptures() {
  if (screen.captures.empty()) return;
  Texture picture(Screen::Width(), Screen::Height(), TextureFormat::Rgb24);
  const auto active = RenderTarget::Active();
  RenderTarget::SetActive(nullptr);
  picture.ReadActive(picture.Whole());
  RenderTarget::SetActive(active);
  const std::vector<std::byte> file = picture.EncodePng();
  for (const std::string& name : screen.captures) Files::Write(Files::PersistentFolder() / name, file);
  screen.captures.clear();
}

void AllowSleep() {
  if (!screen.isVisible) return;
  if (screen.sleepTimeout == Screen::kNeverSleeps) {
    SDL_DisableScreenSaver();
  } else {
    SDL_EnableScreenSaver();
  }
}

void ShowInWindow(RenderTarget& target) {
  screen.isPictureWaiting = false;
  if (Screen::IsGone()) return;
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(screen.window, &width, &height);
  target.CopyToWindow(width, height, BarIn(width, height));
  SDL_GL_SwapWindow(screen.window);
}

// A driver that draws on the processor may still be at work when the program ends. But a window system whose
// connection breaks ends the program in the middle of a frame, and would never answer again.
void CloseAtExit() {
  if (!FrameLoop::IsInside()) Screen::Close();
}

}  // namespace

void Screen::Open(std::string_view title) {
  if (screen.context) {
    SDL_SetWindowTitle(screen.window, std::string(title).c_str());
    return;
  }
  if (!screen.isSimulated) Resize(kWidth, kHeight);
  // What the desktop calls the game where it lists who plays sounds.
  SDL_SetHint(SDL_HINT_APP_NAME, std::string(title).c_str());
  // A game in a window leaves the desktop its shadows and see-through panels.
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  // The click that brings the window to the front counts, too: it is on what the player wants to have.
  SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
  // Or of a long word that is still being typed, only the end would arrive.
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
  // Looked up first: the window system's own search writes a dozen lines of errors, and may settle for a
  // display that nobody sees.
  screen.isVisible = HasDisplay() && SDL_VideoInit("x11,wayland") == 0;
  if (!screen.isVisible) {
    if (SDL_VideoInit("offscreen") != 0) throw std::runtime_error(SDL_GetError());
    Log::Warning("There is no display: the game runs without a window.");
  }
  MakeWindow(std::string(title));
  [[maybe_unused]] static const int closing = std::atexit(&CloseAtExit);
  Graphics::Begin();
  if (!screen.isVisible) return;
  AllowSleep();
  SDL_GL_SetSwapInterval(1);
  if (screen.isSimulated) return;
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(screen.window, &width, &height);
  ResizeWindow(width, height);
  float dpi = 0;
  if (SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(screen.window), &dpi, nullptr, nullptr) == 0 && dpi > 0) {
    screen.dpi = dpi;
  }
}

void Screen::Close() {
  if (!screen.context) return;
  ShowWaiting();
  screen.target.reset();
  Graphics::End();
  SDL_GL_DeleteContext(screen.context);
  SDL_DestroyWindow(screen.window);
  SDL_VideoQuit();
  screen.context = nullptr;
  screen.window = nullptr;
  screen.isVisible = false;
}

bool Screen::IsGone() {
  SDL_SysWMinfo system;
  SDL_VERSION(&system.version);
  return screen.isVisible && SDL_GetWindowWMInfo(screen.window, &system) &&
         system.subsystem == SDL_SYSWM_WAYLAND && wl_display_get_error(system.info.wl.display) != 0;
}

int Screen::Width() {
  return screen.width;
}
int Screen::Height() {
  return screen.height;
}

Rect Screen::SafeArea() {
  if (screen.safeArea.width > 0 && screen.safeArea.height > 0) return screen.safeArea;
  return {0, 0, static_cast<float>(screen.width), static_cast<float>(screen.height)};
}

float Screen::Dpi() {
  return screen.dpi;
}

ScreenOrientation Screen::Orientation() {
  return screen.width >= screen.height ? ScreenOrientation::LandscapeLeft : ScreenOrientation::Portrait;
}

int Screen::SleepTimeout() {
  return screen.sleepTimeout;
}
void Screen::SetSleepTimeout(int seconds) {
  screen.sleepTimeout = seconds;
  AllowSleep();
}

void Screen::Simulate(int width, int height, Rect safeArea, float dpi) {
  Resize(width, height);
  screen.isSimulated = true;
  screen.safeArea = safeArea;
  screen.dpi = dpi > 0 ? dpi : 96;
}

void Screen::Resize(int width, int height) {
  screen.width = std::max(width, 1);
  screen.height = std::max(height, 1);
  screen.bar = 0;
}

void Screen::ResizeWindow(int width, int height) {
  const int bar = BarIn(width, height);
  Resize(width, height - 2 * bar);
  screen.bar = bar;
}

Vector2 Screen::FromWindow(Vector2 part) {
  const auto bar = static_cast<float>(screen.bar);
  return {part.x * static_cast<float>(screen.width),
          (1 - part.y) * (static_cast<float>(screen.height) + 2 * bar) - bar};
}

Vector2 Screen::ToWindow(Vector2 point) {
  const auto bar = static_cast<float>(screen.bar);
  return {point.x / static_cast<float>(screen.width),
          1 - (point.y + bar) / (static_cast<float>(screen.height) + 2 * bar)};
}

void Screen::SetIcon(const Texture& picture) {
  if (!screen.isVisible) return;
  const int width = picture.Width(), height = picture.Height();
  std::vector<Colour32> pixels;
  const std::vector<Colour32> upward = picture.Pixels();
  for (auto row = upward.end(); row != upward.begin(); row -= width)
    pixels.insert(pixels.end(), row - width, row);
  SDL_Surface* icon =
      SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(screen.window, icon);
  SDL_FreeSurface(icon);
}

void Screen::Capture(std::string name) {
  screen.captures.push_back(std::move(name));
}

bool Screen::IsCaptureDue() {
  return !screen.captures.empty();
}

const std::shared_ptr<RenderTarget>& Screen::Target() {
  auto& target = screen.target;
  if (!target || target->Width() != screen.width || target->Height() != screen.height) {
    ShowWaiting();
    target = std::make_shared<RenderTarget>(screen.width, screen.height, 24, TextureFormat::Rgba32, kSamples);
    target->DrawForWindow();
  }
  return target;
}

void Screen::Show() {
  const std::shared_ptr<RenderTarget> target = Target();
  WriteCaptures();
  if (!screen.isVisible) return glFlush();
  target->ReadFrame();  // merges it
  if (SDL_GetWindowFlags(screen.window) & SDL_WINDOW_HIDDEN) {
    // The window opens with its first picture: nobody looks at a black one while the game starts. Shown once
    // in secret, the picture is ready to follow the window at once.
    if (Graphics::drawCalls == 0) return;
    ShowInWindow(*target);
    glFinish();
    SDL_ShowWindow(screen.window);
  }
  if (!target->IsSmoothed()) return ShowInWindow(*target);
  glFlush();
  screen.isPictureWaiting = true;
}

void Screen::ShowWaiting() {
  if (screen.isPictureWaiting) ShowInWindow(*screen.target);
}

}  // namespace engine

#if __has_feature(address_sanitizer)
// The graphics driver keeps memory until the process ends. Once it is unloaded, the leak check no longer
// finds what points there and blames it; so here libraries stay loaded.
extern "C" int dlclose(void*) noexcept {
  return 0;
}
// The window system's connection to the desktop stays open likewise.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libdbus-1.so";
}
#endif
