// What the dolls' program writes: models that ride on a doll's bones, their textures and materials, and the
// templates by which the game loads them.
#pragma once

#include <array>
#include <filesystem>
#include <functional>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <string>
#include <vector>

#include "content/art/common/Glb.h"
#include "content/art/common/Picture.h"
#include "content/art/dolls/Body.h"
#include "content/art/dolls/Cover.h"
#include "content/art/dolls/Shape.h"
#include "content/art/dolls/Thumbnail.h"

namespace art {

// Resource paths have no ending, as the game names them.
struct Material {
  std::string shader = "Character";
  glm::vec4 colour{0.5f, 0.5f, 0.5f, 1};  // the shader doubles it
  std::string texture{};                  // resource path
  std::string layer1{}, layer2{};         // further textures of the face
  int queue = -1;
};

// Where everything of a doll lies: "role/girl/girl_hair_001".
std::string RolePath(Doll doll, std::string_view name);

class Model {
 public:
  explicit Model(const Body& body) : body_(body) { AddSkeleton(file_, body.Bones()); }

  // A renderer on an object of its own, below the model's root. Each part has its own material.
  void Add(std::string name, std::vector<Glb::Part> parts, std::vector<std::string> materials,
           std::vector<std::string> morphs = {});
  // All renderers of another model of the same doll.
  void Add(const Model& other);
  // Leaves out bones that move nothing here. Only for what is worn: a doll has to have them all.
  void DropIdleBones();
  // A patch that the doll does not show while nothing moves it.
  void Hide(std::string_view bone);

  const std::vector<Glb::Part>& PartsOf(std::string_view renderer) const;

 private:
  friend class Package;
  struct Renderer {
    std::string name;
    std::vector<std::string> materials;
  };

  const Body& body_;
  Glb file_;
  std::vector<Renderer> renderers_;
};

// How far the lighter shapes of a mesh may lie off its own, one after another.
using Errors = std::array<float, 2>;

// Makes the lighter shapes of a mesh: one for small figures, and one for those that look smaller still. While
// they dance, each place on its surface moves by about so much, a pixel or two where that is shown. What
// passes the test `isFine` hardly changes in the first one, and corners that pass `stays` are there in both.
// Models do it for all meshes that have none yet.
void Lighten(const Body& body, std::vector<Glb::Part>& parts, const Errors& errors = {3, 5},
             const std::function<bool(const glm::vec3&)>& isFine = {},
             const std::function<bool(const glm::vec3&)>& stays = {});

using Weigh = std::function<void(const glm::vec3&, Glb::Vertex&)>;
using Place = std::function<glm::vec2(const glm::vec3& point,
                                      const glm::vec3& normal)>;  // in the texture, from its upper left

Glb::Part MakePart(const Shape& shape, const Place& place, const Weigh& weigh);

// Adds all shapes of another part to those of one that has as many.
void Append(Glb::Part& part, const Glb::Part& more);

class Package {
 public:
  explicit Package(std::filesystem::path folder) : folder_(std::move(folder)) {}

  void Save(const std::string& path, const Picture& picture, Colours colours = Colours::Few) const;
  void Copy(const std::string& picture, const std::string& path) const;   // under a second name
  void SaveText(const std::string& file, const std::string& text) const;  // the file's name with its ending
  void Save(const std::string& path, const Material& material) const;
  void Save(const std::string& modelPath, const Model& model) const;
  // A mesh without bones, alone in its file.
  void SaveMesh(const std::string& path, Glb::Part part) const;
  // A thing without bones, in one material of its own, and beside its renderer a component of the game.
  void SaveFlat(const std::string& path, Glb::Part part, const Material& material,
                const std::string& component) const;
  // Writes the model as "<path>_model", and the template that gives it its materials. `animated` puts an
  // animator on the template's root.
  void SaveWithTemplate(const std::string& path, const Model& model, bool animated = false) const;
  // A template that shows a saved model with other materials, one list for each renderer.
  void SaveTemplate(const std::string& path, const std::string& modelPath, const Model& model,
                    const std::vector<std::vector<std::string>>& materials, bool animated = false) const;

  // Everything that portraits may show.
  Gallery& Shown() const { return gallery_; }
  // For clothes to cover: kept before any are made.
  const Bare& BareOf(Doll doll) const { return bare_[doll == Doll::Girl]; }
  void KeepBare(Doll doll, Bare bare) const { bare_[doll == Doll::Girl] = std::move(bare); }

 private:
  std::filesystem::path File(const std::string& path, const char* ending) const {
    return folder_ / "resources" / (path + ending);
  }

  std::filesystem::path folder_;
  mutable Gallery gallery_;
  mutable std::array<Bare, 2> bare_;
};

}  // namespace art
