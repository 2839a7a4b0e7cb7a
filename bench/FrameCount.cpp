#include "bench/FrameCount.h"

#include <dlfcn.h>
#include <GLES3/gl3.h>
#include <SDL.h>

#include <cstdlib>
#include <string_view>

namespace {

bool isEnabled = false;
int shaders = 0;

}  // namespace

// Drivers count pixels for desktop programs only. These know all that phones do: the game does not notice.
extern "C" int SDL_GL_SetAttribute(SDL_GLattr attribute, int value) {
  static const auto set = reinterpret_cast<decltype(&SDL_GL_SetAttribute)>(::dlsym(RTLD_NEXT, __func__));
  if (isEnabled) {
    if (attribute == SDL_GL_CONTEXT_PROFILE_MASK) value = SDL_GL_CONTEXT_PROFILE_CORE;
    if (attribute == SDL_GL_CONTEXT_MAJOR_VERSION) value = 4;
    if (attribute == SDL_GL_CONTEXT_MINOR_VERSION) value = 5;
  }
  return set(attribute, value);
}

extern "C" SDL_bool SDL_GL_ExtensionSupported(const char* name) {
  static const auto isThere =
      reinterpret_cast<decltype(&SDL_GL_ExtensionSupported)>(::dlsym(RTLD_NEXT, __func__));
  return isEnabled && name == std::string_view("GL_NV_read_depth") ? SDL_TRUE : isThere(name);
}

extern "C" void glLinkProgram(GLuint program) {
  static const auto link = reinterpret_cast<decltype(&glLinkProgram)>(::dlsym(RTLD_NEXT, __func__));
  ++shaders;
  link(program);
}

void FrameCount::Enable() {
  // A driver without a graphics card would keep 5 MiB for each picture that threads of its own still draw:
  // the busier the machine, the more.
  ::setenv("LP_NUM_THREADS", "0", 1);
  isEnabled = true;
}

double FrameCount::Pixels(const std::function<void()>& draw) {
  constexpr GLenum kPixels = 0x82F4;  // a name that phones lack
  GLuint query = 0, count = 0;
  glGenQueries(1, &query);
  glBeginQuery(kPixels, query);
  draw();
  glEndQuery(kPixels);
  glGetQueryObjectuiv(query, GL_QUERY_RESULT, &count);
  glDeleteQueries(1, &query);
  return count;
}

double FrameCount::Shaders() {
  return shaders;
}
