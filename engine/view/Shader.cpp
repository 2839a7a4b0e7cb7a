#include "engine/view/Shader.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <array>
#include <glm/gtc/type_ptr.hpp>
#include <glm/matrix.hpp>
#include <optional>
#include <stdexcept>
#include <unordered_map>

#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/scene/Time.h"

namespace engine {
namespace {

// The light is fixed to the camera and computed for each corner: figures have many, and pixels are dear where
// there is no graphics card. Only the bright rim is too narrow for that; its alpha tells how much a corner
// faces the viewer.
constexpr const char* kVertexCode = R"(
layout(location = 0) in vec3 aPlace;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec2 aUv1;
layout(location = 3) in vec2 aUv2;
layout(location = 4) in vec4 aColour;
uniform mat4 uToClip;
uniform vec4 _Color;
out vec2 vUv1;
out vec4 vColour;
#ifdef LIT
uniform mat4 uToEye;
uniform mat3 uNormal;
out vec4 vLight;
#endif
#ifdef TWO_SETS
out vec2 vUv2;
#endif
#ifdef CANVAS
uniform mat4 uToCanvas;
out vec2 vCanvas;
#endif
invariant gl_Position;

void main() {
  gl_Position = uToClip * vec4(aPlace, 1.0);
  vUv1 = aUv1;
  vColour = aColour * _Color;
#ifdef LIT
  vec3 n = uNormal * aNormal;
  n = dot(n, n) > 0.0 ? normalize(n) : vec3(0.0, 0.0, 1.0);
  vec3 place = (uToEye * vec4(aPlace, 1.0)).xyz;
  // An orthographic camera sees everything from the front.
  bool isFlat = uToClip[0][3] == 0.0 && uToClip[1][3] == 0.0 && uToClip[2][3] == 0.0;
  vec3 v = isFlat ? vec3(0.0, 0.0, 1.0) : normalize(-place);
  float w = smoothstep(0.12, 0.80, 0.5 + 0.5 * dot(n, vec3(-0.42069, 0.62102, 0.66109)));
  vLight = vec4(mix(vec3(0.70, 0.62, 0.74), vec3(1.07, 1.045, 1.02), w), dot(n, v));
#endif
#ifdef TWO_SETS
  vUv2 = aUv2;
#endif
#ifdef CANVAS
  vCanvas = (uToCanvas * vec4(aPlace, 1.0)).xy;
#endif
}
)";

constexpr const char* kPixelCode = R"(
precision highp int;
in vec2 vUv1;
in vec4 vColour;
#ifdef LIT
in vec4 vLight;
#endif
#ifdef TWO_SETS
in vec2 vUv2;
#endif
#ifdef CANVAS
in vec2 vCanvas;
#endif
out vec4 oColour;

vec4 Plain() {
#ifdef HAS_MainTex
  return texture(_MainTex, vUv1) * vColour;
#else
  return vColour;
#endif
}
#ifdef LIT
vec4 Lit(vec4 colour) {
#ifdef SOLID
  colour.a = 1.0;
#endif
  float rim = 1.0 - clamp(vLight.a, 0.0, 1.0);
  return vec4(colour.rgb * vLight.rgb + 0.22 * rim * rim * rim, colour.a);
}
#endif
vec3 Over(vec3 below, vec4 layer) { return mix(below, layer.rgb, layer.a); }
)";

constexpr const char* kSurface = R"(
void main() { oColour = Lit(Plain()); }
)";

// Skin and hair colours lie round mid grey, hence the factor of 2.
constexpr const char* kCharacter = R"(
void main() {
  vec4 colour = Plain();
  colour.rgb *= 2.0;
#ifdef HAS_LayerTex1
  colour.rgb = Over(colour.rgb, texture(_LayerTex1, vUv1));
#endif
#ifdef HAS_LayerTex2
  colour.rgb = Over(colour.rgb, texture(_LayerTex2, vUv2));
#endif
#ifdef HAS_DetailTex1
  vec4 detail = texture(_DetailTex1, vUv1);
  colour.rgb = Over(colour.rgb, vec4(detail.rgb, detail.a * _DetailTex1Factor));
#endif
#ifdef HAS_DetailTex2
  colour.rgb = Over(colour.rgb, texture(_DetailTex2, vUv1));
#endif
  oColour = Lit(colour);
}
)";

// Interface pictures have up to two pixels for each one of the screen. Phones show 1.4 of them, and would get
// the smaller, soft copy without the shift.
constexpr const char* kTransparent = R"(
void main() {
#ifdef HAS_MainTex
  oColour = texture(_MainTex, vUv1, -0.4) * vColour;
#else
  oColour = vColour;
#endif
}
)";

// Pictures as they are, of which a single copy is drawn. The processor does that in a third of the time, as
// long as there is nothing else to it. It tries the same where a colour is multiplied, and then shows
// nothing: such shaders have to do one thing more, or read textures with less precision than this.
constexpr const char* kBare = R"(
void main() { oColour = texture(_MainTex, vUv1); }
)";

constexpr const char* kCutout = R"(
void main() {
  vec4 colour = Plain();
  if (colour.a < _Cutoff) discard;
  oColour = vec4(colour.rgb, 1.0);
}
)";

// The lamp hangs above the upper edge; its light widens downwards and fades at the sides and on the way.
constexpr const char* kSpotLight = R"(
void main() {
  float down = 1.0 - vUv1.y;
  float reach = mix(0.10, 0.50, down);
  float side = abs(vUv1.x - 0.5) / reach;
  float beam = (1.0 - smoothstep(0.55, 1.0, side)) * smoothstep(0.0, 0.06, down) * (1.0 - 0.55 * down) *
               (1.0 - smoothstep(0.92, 1.0, down));
  vec4 colour = Plain();
  oColour = vec4(colour.rgb, colour.a * beam * 0.5 * _ConeStrength);
}
)";

// Spots of a smooth pattern are gone, and their edge glows. The pattern's values are spread evenly, so that
// their share is _Cutoff. Reverted, just those spots are left: what goes and what takes its place then fit
// together.
constexpr const char* kDissolve = R"(
#ifdef WHOLE
void main() { oColour = Lit(Plain()); }
#else
float Random(ivec2 cell) {
  uint bits = uint(cell.x) * 374761393u + uint(cell.y) * 668265263u;
  bits = (bits ^ (bits >> 13u)) * 1274126177u;
  return float((bits ^ (bits >> 16u)) & 0xFFFFu) / 65535.0;
}
float Pattern(vec2 place) {
  ivec2 cell = ivec2(floor(place));
  vec2 part = fract(place);
  part = part * part * (3.0 - 2.0 * part);
  float value = mix(mix(Random(cell), Random(cell + ivec2(1, 0)), part.x),
                    mix(Random(cell + ivec2(0, 1)), Random(cell + ivec2(1, 1)), part.x), part.y);
  return smoothstep(0.1, 0.93, value);
}
void main() {
  float value = clamp(Pattern(vUv1 * 12.0), 0.001, 0.999);
  float left = _Revert > 0.5 ? _Cutoff - value : value - _Cutoff;
  if (left < 0.0) discard;
  vec4 colour = Lit(Plain());
  float edge = min(0.06, min(_Cutoff, 1.0 - _Cutoff));
  if (left < edge) colour.rgb = vec3(1.0, 0.94, 0.65);
  oColour = colour;
}
#endif
)";

constexpr const char* kMirror = R"(
void main() {
  vec4 colour = vColour;
#ifdef HAS_Ref
  // Two places, or edges would show steps. They lie steeply, as the outlines of whoever stands there do.
  vec2 place = (gl_FragCoord.xy - uScreen.xy) / uScreen.zw, off = vec2(0.4, 1.0) / vec2(textureSize(_Ref, 0));
  colour *= (texture(_Ref, place + off) + texture(_Ref, place - off)) / 2.0;
#elif defined(HAS_MainTex)
  colour *= texture(_MainTex, vUv1);
#endif
#ifdef SOLID
  colour.a = 1.0;
#endif
  oColour = colour;
}
)";

constexpr const char* kCrossFade = R"(
void main() {
  vec4 colour = Plain();
#ifdef HAS_tex1
  float length = _endTime - _startTime;
  float part = length > 0.0 ? clamp((_now - _startTime) / length, 0.0, 1.0) : step(_endTime, _now);
  colour = mix(texture(_tex1, vUv1), colour, part);
#endif
  oColour = colour;
}
)";

// The edge is softened over two canvas units.
constexpr const char* kHole = R"(
void main() {
  vec2 way = abs(vCanvas - _Center.xy);
  vec4 colour = Plain();
  colour.a *= clamp((max(way.x, way.y) - _Silder) * 0.5 + 0.5, 0.0, 1.0);
  if (_Silder <= 0.0) colour.a = Plain().a;
  oColour = colour;
}
)";

// Black turns sunny colours into mud. Whatever dims the screen with this is as black as its owner says, and
// still lets the colour of the night through.
constexpr const char* kVeil = R"(
void main() { oColour = vec4(max(vColour.rgb, _Night.rgb), vColour.a); }
)";

using Kind = Shader::Kind;

const std::vector<Shader>& All() {
  static const std::vector<Shader> all = [] {
    constexpr MaterialState solid{Blend::One, Blend::Zero, true}, pass{Blend::One, Blend::Zero, false},
        blended{Blend::SourceAlpha, Blend::OneMinusSourceAlpha, false},
        bright{Blend::SourceAlpha, Blend::One, false};
    const auto picture = [](const char* name) { return Shader::Property{name, Kind::Texture}; };
    const auto number = [](const char* name, float usual = 0) {
      return Shader::Property{name, Kind::Number, Vector4(usual)};
    };
    // Those that obey the blending of their materials, then the others.
    std::vector<Shader> shaders{
        {"Surface", 2000, solid, true, kSurface, {}},
        {"Character", 2000, solid, true, kCharacter, {picture("_LayerTex1"), picture("_LayerTex2")}},
        {"CUSTOM/Surface/Rim Wrapped Light Detail (3 Layer) SPA",
         2000,
         solid,
         true,
         kCharacter,
         {picture("_LayerTex1"), picture("_LayerTex2"), picture("_DetailTex1"), picture("_DetailTex2"),
          number("_DetailTex1Factor", 1)}},
        {"Transparent", 3000, blended, true, kTransparent, {}},
        {"Bare", 3000, blended, true, kBare, {}},
        {"CUSTOM/Toon/Transparent", 3000, blended, true, kTransparent, {}},
        {"CUSTOM/Toon/Transparent (Queue Deferred)", 3000, blended, true, kTransparent, {}},
        {"CUSTOM/Toon/Transparent_Cutout", 2450, solid, true, kCutout, {number("_Cutoff", 0.5f)}},

        {"SpotLight", 3000, bright, false, kSpotLight, {number("_ConeStrength", 1)}},
        {"Dissolve", 2450, solid, false, kDissolve, {number("_Cutoff"), number("_Revert")}},
        {"Mirror", 2000, solid, true, kMirror, {picture("_Ref")}},
        {"CrossFade",
         2000,
         pass,
         false,
         kCrossFade,
         {picture("_tex1"), number("_startTime"), number("_endTime"), number("_now")}},
        {"Hole", 3000, blended, false, kHole, {{"_Center", Kind::Vector}, number("_Silder")}},
        {"Veil", 3000, blended, false, kVeil, {{"_Night", Kind::Colour}}},
    };
    for (Shader& shader : shaders) {
      const Shader::Property usual[] = {picture("_MainTex"), {"_Color", Kind::Colour, Vector4(1)}};
      shader.properties.insert(shader.properties.begin(), std::begin(usual), std::end(usual));
      for (Shader::Property& property : shader.properties) property.id = PropertyId(property.name);
    }
    return shaders;
  }();
  return all;
}

// Throws what the device says of a part or a program.
template <class ReadLog>
[[noreturn]] void Fail(const char* shader, GLuint failed, ReadLog readLog) {
  char message[1024] = {};
  readLog(failed, sizeof message, nullptr, message);
  throw std::runtime_error(std::string("shader ") + shader + ": " + message);
}

unsigned Compile(GLenum kind, const std::string& code, const char* shader) {
  const GLuint part = glCreateShader(kind);
  const char* text = code.c_str();
  glShaderSource(part, 1, &text, nullptr);
  glCompileShader(part);
  GLint isDone = 0;
  glGetShaderiv(part, GL_COMPILE_STATUS, &isDone);
  if (isDone) return part;
  Fail(shader, part, glGetShaderInfoLog);
}

std::optional<double> compileTime;  // of the last program, as long as the driver keeps what it takes

unsigned LinkProgram(const char* name, const std::string& vertexCode, const std::string& pixelCode) {
  compileTime = Time::FrameReal();
  const GLuint vertex = Compile(GL_VERTEX_SHADER, vertexCode, name);
  const GLuint pixel = Compile(GL_FRAGMENT_SHADER, pixelCode, name);
  const GLuint program = glCreateProgram();
  glAttachShader(program, vertex);
  glAttachShader(program, pixel);
  glLinkProgram(program);
  glDeleteShader(vertex);
  glDeleteShader(pixel);
  GLint isDone = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &isDone);
  if (isDone) return program;
  Fail(name, program, glGetProgramInfoLog);
}

constexpr unsigned kSolid = 1u << 31, kWhole = 1u << 30;

Shader::Program Build(const Shader& shader, unsigned form) {
  const std::string_view code = shader.code;
  std::string head = "#version 300 es\n";
  const auto define = [&](const std::string& name) { head += "#define " + name + "\n"; };
  if (code.find("Lit(") != code.npos) define("LIT");
  if (code.find("vUv2") != code.npos) define("TWO_SETS");
  if (code.find("vCanvas") != code.npos) define("CANVAS");
  if (form & kSolid) define("SOLID");
  if (form & kWhole) define("WHOLE");
  std::string uniforms = "precision highp float;\nuniform vec4 uScreen;\n";
  if (shader.code == kBare) uniforms += "precision highp sampler2D;\n";
  for (std::size_t i = 0; i < shader.properties.size(); ++i) {
    const Shader::Property& property = shader.properties[i];
    const std::string name = property.name;
    if (property.kind == Kind::Texture) {
      if (!(form & (1u << i))) continue;
      define("HAS" + name);
      uniforms += "uniform sampler2D " + name + ";\n";
    } else if (name != "_Color") {
      uniforms +=
          std::string("uniform ") + (property.kind == Kind::Number ? "float " : "vec4 ") + name + ";\n";
    }
  }
  Shader::Program program;
  program.name = LinkProgram(shader.name, head + kVertexCode, head + uniforms + kPixelCode + shader.code);
  const auto place = [&](const char* name) { return glGetUniformLocation(program.name, name); };
  program.toClip = place("uToClip");
  program.toEye = place("uToEye");
  program.normal = place("uNormal");
  program.toCanvas = place("uToCanvas");
  program.screen = place("uScreen");
  Graphics::UseProgram(program.name);
  for (std::size_t i = 0; i < shader.properties.size(); ++i) {
    program.places.push_back(place(shader.properties[i].name));
    // A texture always sits on the unit of its property.
    if (shader.properties[i].kind == Kind::Texture && program.places[i] >= 0) {
      glUniform1i(program.places[i], static_cast<GLint>(i));
    }
  }
  return program;
}

const int kMainTex = PropertyId("_MainTex");
const int kCutoff = PropertyId("_Cutoff"), kRevert = PropertyId("_Revert");
const int kSrcBlend = PropertyId("_SrcBlend"), kDstBlend = PropertyId("_DstBlend"),
          kZWrite = PropertyId("_ZWrite");

float NumberOf(const Material& material, int id, float usual) {
  const Material::Property* property = material.Find(id);
  const float* value = property ? std::get_if<float>(&property->value) : nullptr;
  return value ? *value : usual;
}

// How much there is of a surface that dissolves.
float ShareLeft(const Material& material) {
  const float cutoff = NumberOf(material, kCutoff, 0);
  return NumberOf(material, kRevert, 0) > 0.5f ? cutoff : 1 - cutoff;
}

}  // namespace

int PropertyId(std::string_view name) {
  static std::unordered_map<std::string, int> ids;
  return ids.try_emplace(std::string(name), static_cast<int>(ids.size())).first->second;
}

const Shader::Property* Shader::Find(int id) const {
  for (const Property& property : properties) {
    if (property.id == id) return &property;
  }
  return nullptr;
}

const Shader* Shader::Named(std::string_view name) {
  for (const Shader& shader : All()) {
    if (shader.name == name) return &shader;
  }
  return nullptr;
}

void TrimCompiler() {
  // Some 6 MiB, which are back in 3 ms.
  constexpr double kIdleTime = 5;
  if (!compileTime || Time::FrameReal() - *compileTime < kIdleTime) return;
  compileTime.reset();
  glReleaseShaderCompiler();
}

Rect Overlap(const Rect& a, const Rect& b) {
  const Vector2 low = glm::max(a.Low(), b.Low()), high = glm::max(glm::min(a.High(), b.High()), low);
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect DrawSpace::PixelsRound(std::span<const Vector3> points) const {
  const Matrix toClip = projection * view;
  const Vector2 size(area.width, area.height);
  Vector2 low(INFINITY), high(-INFINITY);
  for (const Vector3& point : points) {
    const Vector4 clip = toClip * Vector4(point, 1);
    // What lies behind the viewer has no place on the screen.
    if (clip.w <= 0) return area;
    const Vector2 place = area.Low() + (Vector2(clip) / clip.w * 0.5f + 0.5f) * size;
    low = glm::min(low, glm::floor(place));
    high = glm::max(high, glm::ceil(place));
  }
  return Overlap({low.x, low.y, high.x - low.x, high.y - low.y}, area);
}

MaterialState StateOf(const Material& material) {
  const Shader& shader = material.Program();
  MaterialState state = shader.state;
  if (!shader.obeysBlend) return state;
  state.source = static_cast<Blend>(NumberOf(material, kSrcBlend, static_cast<float>(state.source)));
  state.destination =
      static_cast<Blend>(NumberOf(material, kDstBlend, static_cast<float>(state.destination)));
  state.writesDepth = NumberOf(material, kZWrite, state.writesDepth ? 1 : 0) > 0.5f;
  return state;
}

Texture* TextureOf(const Material& material, const Shader::Property& property, Texture* mainTexture) {
  if (mainTexture && property.id == kMainTex) return mainTexture;
  const Material::Property* set = material.Find(property.id);
  const auto* held = set ? std::get_if<std::shared_ptr<Texture>>(&set->value) : nullptr;
  return held ? held->get() : nullptr;
}

Vector4 ValueOf(const Material& material, const Shader::Property& property) {
  const Material::Property* set = material.Find(property.id);
  if (!set) return property.usual;
  if (const float* number = std::get_if<float>(&set->value)) return Vector4(*number);
  const Vector4* vector = std::get_if<Vector4>(&set->value);
  return vector ? *vector : property.usual;
}

bool UseMaterial(const Material& material, const DrawSpace& space, const Matrix& toWorld,
                 Texture* mainTexture) {
  const Shader& shader = material.Program();
  const MaterialState state = StateOf(material);
  unsigned form = state.IsSolid() ? kSolid : 0;
  if (shader.code == kDissolve) {
    const float share = ShareLeft(material);
    if (share <= 0) return false;
    if (share >= 1) form |= kWhole;
  }
  // A picture that is still to be finished uses the device's places itself: all come before the first takes
  // one.
  std::array<unsigned, Graphics::kMostTextures> textures{};
  for (std::size_t i = 0; i < shader.properties.size(); ++i) {
    if (shader.properties[i].kind != Kind::Texture) continue;
    Texture* texture = TextureOf(material, shader.properties[i], mainTexture);
    if (!texture) continue;
    textures[i] = texture->DeviceName();
    if (!textures[i]) return false;
    form |= 1u << i;
  }
  for (std::size_t i = 0; i < textures.size(); ++i)
    if (textures[i]) Graphics::UseTexture(static_cast<int>(i), textures[i]);
  const auto [known, isNew] = shader.programs.try_emplace(form);
  Shader::Program& program = known->second;
  // What the driver refuses is reported once and never drawn.
  if (isNew) Guard(nullptr, [&] { program = Build(shader, form); });
  if (!program.name) return false;
  Graphics::UseProgram(program.name);

  for (std::size_t i = 0; i < shader.properties.size(); ++i) {
    const Shader::Property& property = shader.properties[i];
    if (property.kind == Kind::Texture || program.places[i] < 0) continue;
    const Vector4 value = ValueOf(material, property);
    if (property.kind == Kind::Number) {
      glUniform1f(program.places[i], value.x);
    } else {
      glUniform4fv(program.places[i], 1, glm::value_ptr(value));
    }
  }
  const Matrix toEye = space.view * toWorld;
  glUniformMatrix4fv(program.toClip, 1, GL_FALSE, glm::value_ptr(space.projection * toEye));
  if (program.toEye >= 0) glUniformMatrix4fv(program.toEye, 1, GL_FALSE, glm::value_ptr(toEye));
  if (program.normal >= 0) {
    // Right for uneven scales too: the cofactors of the matrix, whose length does not matter.
    const glm::mat3 m(toEye);
    const glm::mat3 normal(glm::cross(m[1], m[2]), glm::cross(m[2], m[0]), glm::cross(m[0], m[1]));
    const float sign = glm::determinant(m) < 0 ? -1.0f : 1.0f;
    glUniformMatrix3fv(program.normal, 1, GL_FALSE, glm::value_ptr(normal * sign));
  }
  if (program.toCanvas >= 0) {
    glUniformMatrix4fv(program.toCanvas, 1, GL_FALSE, glm::value_ptr(space.toCanvas * toWorld));
  }
  if (program.screen >= 0) {
    glUniform4f(program.screen, space.area.x, space.area.y, space.area.width, space.area.height);
  }
  Graphics::SetBlend(state.source, state.destination);
  return true;
}

}  // namespace engine
