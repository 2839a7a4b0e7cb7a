// Template: a tree of objects that is made once from a file and copied as often as needed. It is in no scene,
// and its components run no handlers.
//
// The template "Popup/Note" is the object in "content/package/resources/Popup/Note.template.json":
//
//   { "name": "Note", "rect": { "extraSize": [560, 320] },
//     "components": [ { "Image": { "sprite": "ui/panels/panel-560x320", "colour": "#FFEA80" } } ],
//     "children": [
//       { "name": "Yes", "extends": "ui/TextButton", "rect": { "offset": [0, -90, 0] },
//         "children": [ { "name": "Label", "components": [ { "Label": { "text": "Yes" } } ] } ] } ] }
//
// A scene, such as "content/package/scenes/Map.scene.json", is a list of objects: { "objects": [ ... ] }. An
// object may also have "active", "tag" and "layer", which its children take; a scene's interface has 5. In
// the world it has a "transform" (Transform.h) in place of the "rect" (UiRect.h).
//
// One that extends a template begins as its copy. Its children then change those of the same name, and its
// components those of the same type; others are added.
//
// A component's type is a class that its folder registers (Types.h), its members are what the class lists
// (Members.h). In the file these are
//
//   an enumeration's value     its name
//   a colour                   "#FFEA80", "#FFEA8080" or [1, 0.5, 0]
//   an asset                   its path below "resources", without an ending such as "@2.webp". The build
//                              makes the pictures: see build/play/package/resources
//   an object or component     its path in this file: "." is the template's root, "Yes/Label" lies below it,
//                              "./Label" below the object that refers to it. In a scene it begins with a root
//   an event                   a list of calls: [ { "target": "Yes", "call": "OnButtonClick" } ]. What may be
//                              called is listed as an operation; "with" gives it a value
//
// What makes no sense is logged with file and line, and left out.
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
