/*
 * Keeps the values that differ from a shader's defaults in a short list, each under the number
 * that PropertyId gives for its name. Setters end in Set, which replaces or appends an entry.
 * Colours and numbers are read through Vector, which turns to the shader where the list has
 * nothing fitting; textures have no such default. Keywords and tags are separate lists, searched
 * by their text.
 */
#include "engine/view/Material.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/view/Shader.h"

namespace engine {

// The pointer gets "Surface" first, because SetShader leaves it alone when the name is unknown and
// then reads the name through it.
Material::Material(std::string_view shader) : shader_(Shader::Named("Surface")) {
  SetShader(shader);
}

const std::string& Material::Shader() const {
  return shaderName_;
}

void Material::SetShader(std::string_view name) {
  const engine::Shader* shader = engine::Shader::Named(name);
  if (shader) {
    shader_ = shader;
  } else {
    Log::Error("there is no shader \"" + std::string(name) + "\"");
  }
  // Taken from the shader in use and not from the argument, so after an unknown name both still
  // agree.
  shaderName_ = shader_->name;
}

bool Material::KnowsShader(std::string_view name) {
  return engine::Shader::Named(name) != nullptr;
}

// Asks the shader alone: a value can be set and kept although this says false, and it counts again
// once a shader that knows it is chosen.
bool Material::Has(std::string_view property) const {
  return shader_->Find(PropertyId(property)) != nullptr;
}

const Material::Property* Material::Find(int name) const {
  for (const Property& property : properties_) {
    if (property.name == name) return &property;
  }
  return nullptr;
}

// Lists are compared in order and textures by pointer, so equal values that were set in a
// different order count as different. Keywords and tags play no part.
bool Material::LooksLike(const Material& other) const {
  return shader_ == other.shader_ && queue_ == other.queue_ && properties_ == other.properties_;
}

void Material::Set(std::string_view name, decltype(Property::value) value) {
  const int id = PropertyId(name);
  const auto known = std::find_if(properties_.begin(), properties_.end(),
                                  [id](const Property& property) { return property.name == id; });
  if (known != properties_.end()) {
    // The new value may be of another kind than the old one, such as a texture after a number.
    known->value = std::move(value);
  } else {
    properties_.push_back({id, std::move(value)});
  }
}

engine::Colour Material::Colour(std::string_view property) const {
  const Vector4 value = Vector(property);
  return {value.r, value.g, value.b, value.a};
}

void Material::SetColour(std::string_view property, const engine::Colour& colour) {
  Set(property, Vector4(colour.r, colour.g, colour.b, colour.a));
}

// A number fills all four parts: 0.5 is read as (0.5, 0.5, 0.5, 0.5), which is how Number can take
// x for either kind. A texture under this name counts as not set.
Vector4 Material::Vector(std::string_view property) const {
  const int id = PropertyId(property);
  if (const Property* set = Find(id)) {
    if (const Vector4* vector = std::get_if<Vector4>(&set->value)) return *vector;
    if (const float* number = std::get_if<float>(&set->value)) return Vector4(*number);
  }
  const engine::Shader::Property* known = shader_->Find(id);
  return known ? known->usual : Vector4(0);
}

void Material::SetVector(std::string_view property, const Vector4& vector) {
  Set(property, vector);
}

float Material::Number(std::string_view property) const {
  return Vector(property).x;
}
void Material::SetNumber(std::string_view property, float number) {
  Set(property, number);
}

std::shared_ptr<engine::Texture> Material::Texture(std::string_view property) const {
  const Property* set = Find(PropertyId(property));
  const auto* texture = set ? std::get_if<std::shared_ptr<engine::Texture>>(&set->value) : nullptr;
  return texture ? *texture : nullptr;
}

void Material::SetTexture(std::string_view property, std::shared_ptr<engine::Texture> texture) {
  Set(property, std::move(texture));
}

bool Material::Keyword(std::string_view name) const {
  return std::find(keywords_.begin(), keywords_.end(), name) != keywords_.end();
}

void Material::SetKeyword(std::string_view name, bool on) {
  // Removed first even when it is switched on, so that a name stands in the list once at most.
  std::erase(keywords_, name);
  if (on) keywords_.emplace_back(name);
}

std::string Material::Tag(std::string_view name) const {
  const auto tag =
      std::find_if(tags_.begin(), tags_.end(), [&](const auto& entry) { return entry.first == name; });
  return tag == tags_.end() ? "" : tag->second;
}

void Material::SetTag(std::string_view name, std::string text) {
  std::erase_if(tags_, [&](const auto& entry) { return entry.first == name; });
  tags_.emplace_back(name, std::move(text));
}

int Material::DrawnQueue() const {
  // Any negative queue means the shader's own, not just -1.
  return queue_ < 0 ? shader_->queue : queue_;
}

// Values are copied but textures are shared. The copy has neither the asset path nor the owner of
// its model, even if that belonged to a renderer.
std::shared_ptr<Material> Material::Copy() const {
  auto copy = std::make_shared<Material>(*this);
  copy->SetAssetPath("");
  copy->owner_ = nullptr;
  copy->isOwned_ = false;
  return copy;
}

}  // namespace engine
