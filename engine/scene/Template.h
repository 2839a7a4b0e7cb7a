// Template: a tree of objects that is made once from a file and copied as often as needed. It is in no scene,
// and its components run no handlers.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Template : public Asset {
 public:
  explicit Template(std::unique_ptr<SceneObject> root) : root_(std::move(root)) {}
  ~Template() override;

  // What it is made of; not to be changed.
  SceneObject& Root() const { return *root_; }

  // Reads an object entry. Every fault is an error line with file and line; none when there is no object at
  // all.
  static std::shared_ptr<Template> FromJson(std::string_view text, const std::string& file);

 private:
  std::unique_ptr<SceneObject> root_;
};

// For code that builds templates from other files, such as models.
class TemplateBuilder {
 public:
  static std::unique_ptr<SceneObject> Object(std::string name);
  static SceneObject& AddChild(SceneObject& parent, std::unique_ptr<SceneObject> child);
  template <class T>
  static T& Add(SceneObject& object) {
    return static_cast<T&>(*Add(object, TypeOf<T>()));
  }
  static Component* Add(SceneObject& object, const Type& type);
};

}  // namespace engine
