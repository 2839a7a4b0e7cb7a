// The programs behind materials. A shader is compiled in the smallest form that a material needs: a texture
// that is not there costs nothing. For the sources of this folder.
#pragma once

#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/view/Graphics.h"
#include "engine/view/Material.h"

namespace engine {

// A small number for each property name.
int PropertyId(std::string_view name);

// How what is drawn meets what was there before.
struct MaterialState {
  Blend source, destination;
  bool writesDepth;
  bool IsSolid() const { return source == Blend::One && destination == Blend::Zero; }
};

struct Shader {
  enum class Kind { Texture, Colour, Number, Vector };
  struct Property {
    const char* name;
    Kind kind;
    Vector4 usual{0};  // until a material sets it
    int id = 0;
  };
  struct Program {
    unsigned name = 0;
    int toClip, toEye, normal, toCanvas, screen;
    std::vector<int> places;  // of the properties
  };

  const char* name;
  int queue;
  MaterialState state;
  bool obeysBlend;  // its materials may choose another one
  const char* code;
  std::vector<Property> properties;
  // By which textures there are, and whether the surface is solid.
  mutable std::map<unsigned, Program> programs = {};

  const Property* Find(int id) const;
  static const Shader* Named(std::string_view name);
};

// Once a frame: gives back what the driver needs to make programs, when none was made for a while.
void TrimCompiler();

// The part that both have; without one, of size 0.
Rect Overlap(const Rect& a, const Rect& b);

// How the things of one picture get onto it.
struct DrawSpace {
  Matrix view{1}, projection{1};
  Matrix toCanvas{1};
  Rect area;              // of the target, in pixels
  bool isFlat = false;    // each of them is drawn with a single sample
  bool isScreen = false;  // the area is all that players see

  // The whole pixels round these points of the world, as far as they lie in the area.
  Rect PixelsRound(std::span<const Vector3> points) const;
};

MaterialState StateOf(const Material& material);
// The texture that is drawn for this property, or none. "mainTexture" takes the place of "_MainTex".
Texture* TextureOf(const Material& material, const Shader::Property& property, Texture* mainTexture);
Vector4 ValueOf(const Material& material, const Shader::Property& property);

// Gets the device ready to draw with the material. "mainTexture" takes the place of its "_MainTex". False
// when there is nothing to draw, as one of its textures was freed.
bool UseMaterial(const Material& material, const DrawSpace& space, const Matrix& toWorld,
                 engine::Texture* mainTexture = nullptr);

}  // namespace engine
