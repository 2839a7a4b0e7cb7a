#include "bench/PlainFrame.h"

#include <GLES3/gl3.h>
#include <SDL.h>

#include <cmath>
#include <cstdint>
#include <stdexcept>
#include <vector>

namespace {

constexpr const char* kVertexCode = R"(#version 300 es
layout(location = 0) in vec3 aPlace;
uniform mat4 uToClip;
out vec2 vUv;
out vec3 vLight;
void main() {
  gl_Position = uToClip * vec4(aPlace, 1.0);
  vUv = aPlace.xy * 0.5 + 0.5;
  vLight = vec3(0.7) + 0.3 * normalize(aPlace + vec3(0.0, 0.0, 1.0));
}
)";

constexpr const char* kPixelCode = R"(#version 300 es
precision highp float;
uniform sampler2D uPicture;
in vec2 vUv;
in vec3 vLight;
out vec4 oColour;
void main() {
  vec4 colour = texture(uPicture, vUv);
  oColour = vec4(colour.rgb * vLight, colour.a);
}
)";

void Attach(GLuint program, GLenum kind, const char* code) {
  const GLuint part = glCreateShader(kind);
  glShaderSource(part, 1, &code, nullptr);
  glCompileShader(part);
  glAttachShader(program, part);
}

void UsePicture() {
  constexpr int kSize = 1024;
  std::vector<std::uint32_t> pixels(std::size_t{kSize} * kSize);
  for (std::size_t i = 0; i < pixels.size(); ++i) pixels[i] = static_cast<std::uint32_t>(i * 2654435761u);
  GLuint picture = 0;
  glGenTextures(1, &picture);
  glBindTexture(GL_TEXTURE_2D, picture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, kSize, kSize, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
  glGenerateMipmap(GL_TEXTURE_2D);
}

}  // namespace

PlainFrame::PlainFrame(const Load& load)
    : window_(SDL_GL_GetCurrentWindow()), game_(SDL_GL_GetCurrentContext()), screens_(load.screens) {
  own_ = SDL_GL_CreateContext(window_);
  if (!own_) throw std::runtime_error(SDL_GetError());
  Make(load.triangles);
  SDL_GL_MakeCurrent(window_, game_);
}

PlainFrame::~PlainFrame() {
  SDL_GL_DeleteContext(own_);
}

// Two triangles that cover the screen, then a waving cloth of as many as are wanted in a quarter of it.
void PlainFrame::Make(int triangles) {
  const int side = static_cast<int>(std::ceil(std::sqrt(triangles / 2.0)));
  std::vector<float> places = {-1, -1, 0, 1, -1, 0, 1, 1, 0, -1, 1, 0};
  std::vector<std::uint32_t> corners = {0, 1, 2, 0, 2, 3};
  for (int y = 0; y <= side; ++y) {
    for (int x = 0; x <= side; ++x) {
      const auto part = static_cast<float>(x) / static_cast<float>(side);
      places.insert(places.end(), {part - 0.5f, static_cast<float>(y) / static_cast<float>(side) - 0.5f,
                                   0.1f * std::sin(20 * part)});
    }
  }
  for (int i = 0; i < triangles / 2; ++i) {
    const auto row = static_cast<std::uint32_t>(side + 1),
               low = 4 + static_cast<std::uint32_t>(i / side) * row + static_cast<std::uint32_t>(i % side);
    corners.insert(corners.end(), {low, low + 1, low + row + 1, low, low + row + 1, low + row});
  }
  indices_ = static_cast<int>(corners.size());

  GLuint buffers[2];
  glGenBuffers(2, buffers);
  glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(places.size() * sizeof(float)), places.data(),
               GL_STATIC_DRAW);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof(std::uint32_t)),
               corners.data(), GL_STATIC_DRAW);
  glEnableVertexAttribArray(0);
  glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, 0, nullptr);

  const GLuint program = glCreateProgram();
  Attach(program, GL_VERTEX_SHADER, kVertexCode);
  Attach(program, GL_FRAGMENT_SHADER, kPixelCode);
  glLinkProgram(program);
  glUseProgram(program);
  constexpr float same[] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
  glUniformMatrix4fv(glGetUniformLocation(program, "uToClip"), 1, GL_FALSE, same);
  UsePicture();
  glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
}

void PlainFrame::Draw(int frames) {
  constexpr int kScreen = 6;  // indices
  SDL_GL_MakeCurrent(window_, own_);
  int width = 0, height = 0;
  SDL_GL_GetDrawableSize(window_, &width, &height);
  for (int i = 0; i < frames; ++i) {
    glViewport(0, 0, width, height);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glEnable(GL_DEPTH_TEST);
    glDrawElements(GL_TRIANGLES, indices_ - kScreen, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(kScreen * sizeof(std::uint32_t)));
    glDisable(GL_DEPTH_TEST);
    glEnable(GL_BLEND);
    glEnable(GL_SCISSOR_TEST);
    for (double left = screens_; left > 0; left -= 1) {
      glScissor(0, 0, width, left < 1 ? static_cast<int>(left * height) : height);
      glDrawElements(GL_TRIANGLES, kScreen, GL_UNSIGNED_INT, nullptr);
    }
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_BLEND);
    SDL_GL_SwapWindow(window_);
  }
  glFinish();
  SDL_GL_MakeCurrent(window_, game_);
}
