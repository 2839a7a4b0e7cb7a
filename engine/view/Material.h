// How a surface looks: the name of a shader and the values that it works with. A change shows at the next
// drawing without a further call.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Colour.h"
#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/view/Texture.h"

namespace engine {

struct Shader;

class Material : public Asset {
 public:
  // An unknown shader is reported, and "Surface" takes its place.
  explicit Material(std::string_view shader = "Surface");

  const std::string& Shader() const;
  // The values of properties stay. An unknown name is reported and changes nothing.
  void SetShader(std::string_view name);
  static bool KnowsShader(std::string_view name);
  // The shader knows the property.
  bool Has(std::string_view property) const;

  // A property that was never set has the shader's default: white, no texture, a number that shows the whole
  // effect.
  engine::Colour Colour(std::string_view property = "_Color") const;
  void SetColour(std::string_view property, const engine::Colour& colour);
  void SetColour(const engine::Colour& colour) { SetColour("_Color", colour); }
  float Number(std::string_view property) const;
  void SetNumber(std::string_view property, float number);
  Vector4 Vector(std::string_view property) const;
  void SetVector(std::string_view property, const Vector4& vector);
  std::shared_ptr<engine::Texture> Texture(std::string_view property = "_MainTex") const;
  void SetTexture(std::string_view property, std::shared_ptr<engine::Texture> texture);
  void SetTexture(std::shared_ptr<engine::Texture> texture) { SetTexture("_MainTex", std::move(texture)); }

  bool Keyword(std::string_view name) const;
  void SetKeyword(std::string_view name, bool on);
  // Empty when it was never set.
  std::string Tag(std::string_view name) const;
  void SetTag(std::string_view name, std::string text);

  // The place in the order of drawing: 1000 background, 2000 solid, 2450 cut-out, 3000 transparent, 4000
  // overlay, and any number between. -1 is the shader's own.
  int Queue() const { return queue_; }
  void SetQueue(int queue) { queue_ = queue; }
  int DrawnQueue() const;

  std::shared_ptr<Material> Copy() const;

  // For drawing.
  struct Property {
    int name;
    // Colours are kept as vectors.
    std::variant<float, Vector4, std::shared_ptr<engine::Texture>> value;

    bool operator==(const Property&) const = default;
  };
  // What wears either of them looks the same.
  bool LooksLike(const Material& other) const;
  const Property* Find(int name) const;
  const engine::Shader& Program() const { return *shader_; }

 private:
  friend class Renderer;
  void Set(std::string_view name, decltype(Property::value) value);

  const engine::Shader* shader_;
  std::string shaderName_;
  int queue_ = -1;
  std::vector<Property> properties_;
  std::vector<std::string> keywords_;
  std::vector<std::pair<std::string, std::string>> tags_;
  // The renderer that made this copy for itself.
  Ref<Object> owner_;
  bool isOwned_ = false;
};

}  // namespace engine
