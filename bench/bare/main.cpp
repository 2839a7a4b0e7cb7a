// The least that a program with a window does: opens it, reads one picture, draws it, ends.
#include <GLES3/gl3.h>
#include <SDL.h>
#include <SDL_image.h>

#include <cstdlib>
#include <filesystem>

int main() {
  const bool hasDisplay = std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
  if (SDL_VideoInit(hasDisplay ? nullptr : "offscreen") != 0) return 1;
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_Window* window = SDL_CreateWindow("bare", 0, 0, 1280, 720, SDL_WINDOW_OPENGL);
  if (!window || !SDL_GL_CreateContext(window)) return 1;

  const auto package =
      std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "package";
  SDL_Surface* picture = IMG_Load((package / "resources/ui/backgrounds/cover.webp").c_str());
  if (!picture) return 1;
  SDL_Surface* pixels = SDL_ConvertSurfaceFormat(picture, SDL_PIXELFORMAT_RGBA32, 0);
  GLuint texture = 0, frame = 0;
  glGenTextures(1, &texture);
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, pixels->w, pixels->h, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels->pixels);
  glGenFramebuffers(1, &frame);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
  glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  glBlitFramebuffer(0, 0, pixels->w, pixels->h, 0, 720, 1280, 0, GL_COLOR_BUFFER_BIT, GL_LINEAR);
  SDL_GL_SwapWindow(window);
  glFinish();
  return 0;
}
