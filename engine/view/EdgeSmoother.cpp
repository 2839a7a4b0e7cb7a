#include "engine/view/EdgeSmoother.h"

#include <GLES3/gl3.h>

#include <cmath>
#include <string>

#include "engine/view/Graphics.h"
#include "engine/view/Shader.h"

namespace engine {
namespace {

constexpr const char* kPlaceCode = R"(#version 300 es
layout(location = 0) in vec3 aPlace;
layout(location = 2) in vec2 aUv;
out vec2 vUv;
void main() {
  vUv = aUv;
  gl_Position = vec4(aPlace, 1.0);
}
)";

constexpr const char* kCopyCode = R"(#version 300 es
precision highp float;
uniform sampler2D uPicture;
out vec4 oColour;
void main() { oColour = texelFetch(uPicture, ivec2(gl_FragCoord.xy), 0); }
)";

// Copies every pixel, and marks outlines in the depth of the new frame. Depth grows evenly along a flat
// surface, however steeply it is seen, and bends at its ends. A step of 0.7 pixels' width counts: hair over a
// forehead.
constexpr const char* kMarkCode = R"(#version 300 es
precision highp float;
uniform sampler2D uPicture;
uniform highp sampler2D uDepth;
uniform vec2 uStep;
in vec2 vUv;
out vec4 oColour;
void main() {
  float here = texture(uDepth, vUv).r;
  float across = textureOffset(uDepth, vUv, ivec2(-1, 0)).r + textureOffset(uDepth, vUv, ivec2(1, 0)).r;
  float upwards = textureOffset(uDepth, vUv, ivec2(0, -1)).r + textureOffset(uDepth, vUv, ivec2(0, 1)).r;
  float bend = max(abs(across - 2.0 * here), abs(upwards - 2.0 * here));
  gl_FragDepth = bend > uStep.x + uStep.y * here ? 1.0 : 0.0;
  oColour = texelFetch(uPicture, ivec2(gl_FragCoord.xy), 0);
}
)";

// An outline that is nearly level or upright is a stair of long steps. From the place on its step follows how
// much of the pixel lies beyond it: half at the step's end, nothing in its middle. Single pixels are read
// because the processor needs four times as long for a place between them.
constexpr const char* kSmoothCode = R"(#version 300 es
precision highp float;
uniform sampler2D uPicture;
out vec4 oColour;
vec4 Colour(ivec2 place) {
  return texelFetch(uPicture, clamp(place, ivec2(0), textureSize(uPicture, 0) - 1), 0);
}
// Where nothing was drawn, even black ends.
float LightOf(vec4 colour) { return dot(colour.rgb, vec3(0.3, 0.59, 0.11)) + 2.0 * (1.0 - colour.a); }
float Light(ivec2 place) { return LightOf(Colour(place)); }
void main() {
  const ivec2 right = ivec2(1, 0), up = ivec2(0, 1);
  ivec2 place = ivec2(gl_FragCoord.xy);
  vec4 colour = Colour(place);
  float here = LightOf(colour), west = Light(place - right), east = Light(place + right),
        south = Light(place - up), north = Light(place + up);
  bool isLevel = abs(north + south - 2.0 * here) >= abs(west + east - 2.0 * here);
  float before = isLevel ? south : west, after = isLevel ? north : east;
  bool isAfter = abs(after - here) > abs(before - here);
  float beyond = isAfter ? after : before;
  ivec2 along = isLevel ? right : up, across = (isLevel ? up : right) * (isAfter ? 1 : -1);

  // Both ways along the outline, between the two rows of pixels, until their mean changes.
  float mean = 0.5 * (here + beyond), change = 0.25 * abs(beyond - here);
  int back = 0, ahead = 0;
  float backEnd = 0.0, aheadEnd = 0.0;
  bool goesBack = change > 0.01, goesAhead = goesBack;
  for (int way = 1; way <= 4 && (goesBack || goesAhead); ++way) {
    if (goesBack) {
      back += way;
      ivec2 end = place - along * back;
      backEnd = 0.5 * (Light(end) + Light(end + across)) - mean;
      goesBack = abs(backEnd) < change;
    }
    if (goesAhead) {
      ahead += way;
      ivec2 end = place + along * ahead;
      aheadEnd = 0.5 * (Light(end) + Light(end + across)) - mean;
      goesAhead = abs(aheadEnd) < change;
    }
  }
  // At one of the step's ends the other side of the outline gives way, at the other this one.
  bool givesWay = ((back < ahead ? backEnd : aheadEnd) < 0.0) != (here < mean);
  float part = givesWay ? 0.5 - (float(min(back, ahead)) - 0.5) / max(float(back + ahead) - 1.0, 1.0) : 0.0;

  // Slanted outlines have steps of a single pixel, which stands out among its neighbours.
  float least = min(min(min(north, south), min(west, east)), here),
        most = max(max(max(north, south), max(west, east)), here);
  float others = 0.25 * (north + south + west + east);
  float alone = smoothstep(0.0, 1.0, abs(others - here) / max(most - least, 0.02));
  part = min(max(part, 0.75 * alone * alone), 0.49);  // each pixel stays on its side
  oColour = mix(colour, Colour(place + across), part);
}
)";

unsigned Build(const char* code) {
  const unsigned program = LinkProgram("smooth edges", kPlaceCode, code);
  Graphics::UseProgram(program);
  glUniform1i(glGetUniformLocation(program, "uPicture"), 0);
  glUniform1i(glGetUniformLocation(program, "uDepth"), 1);
  return program;
}

// How far depth grows from a pixel to the next on a surface that rises by 0.7 pixels' width: at the depth 0,
// and how that changes until the depth 1.
Vector2 StepOf(const Matrix& projection, int height) {
  const float narrowing = projection[2][3], width = 0.7f / (projection[1][1] * static_cast<float>(height));
  return {std::abs(narrowing + projection[2][2]) * width, 2 * narrowing * width};
}

}  // namespace

void EdgeSmoother::Copy(unsigned picture, unsigned depth, Tiles& solids, const Matrix& projection, int width,
                        int height) {
  static const unsigned copy = Build(kCopyCode), mark = Build(kMarkCode), smooth = Build(kSmoothCode);
  static const int step = glGetUniformLocation(mark, "uStep");
  Graphics::SetClip(std::nullopt);
  Graphics::SetBlend(Blend::One, Blend::Zero);
  Graphics::SetVisible(Graphics::Side::Both);
  Graphics::UseTexture(0, picture);
  Graphics::UseTexture(1, depth);

  Graphics::SetDepth(false, false);
  Graphics::Cover(copy, solids.Parts(false, width, height));

  const std::vector<Rect>& parts = solids.Parts(true, width, height);
  Graphics::SetDepth(true, true);
  glDepthFunc(GL_ALWAYS);
  const Vector2 least = StepOf(projection, height);
  Graphics::UseProgram(mark);
  glUniform2f(step, least.x, least.y);
  Graphics::Cover(mark, parts);
  glDepthFunc(GL_LEQUAL);

  Graphics::SetDepth(true, false);
  Graphics::Cover(smooth, parts);
}

}  // namespace engine
