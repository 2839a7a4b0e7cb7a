// Reads templates and scenes. For the engine's own use.
//
// References are paths from the root of the file, or from the object that names them when they begin with
// "./". A child that names no layer is on its parent's.
#pragma once

#include <any>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class TemplateReader final : public TemplateLinks {
 public:
  // "file" is how error lines name it. The text must outlive the reader.
  TemplateReader(std::string_view text, std::string file) : text_(text), file_(std::move(file)) {}

  // None after an error that leaves no object.
  std::unique_ptr<SceneObject> ReadTemplate();
  std::vector<std::unique_ptr<SceneObject>> ReadScene();

  // A deep copy that is in no scene.
  static std::unique_ptr<SceneObject> Copy(const SceneObject& source);

  void Link(std::string_view path, std::string wanted, const JsonReader& at,
            std::function<bool(Object&)> take) override;
  std::shared_ptr<Asset> Load(const Type& type, std::string_view path, const JsonReader& at) override;
  void ReadCalls(EventBase& event, JsonReader& in) override;
  bool ReadMember(const std::string& name, JsonReader& in, const std::function<void()>& read) override;

 private:
  void Report(int line, const std::string& text) const override;
  void ReportAt(int line, const std::string& object, const std::string& text) const;

  // A reference whose target may not exist yet.
  struct Pending {
    std::string path, wanted;
    SceneObject* from;
    int line;
    std::function<bool(Object&)> take;
  };

  std::unique_ptr<SceneObject> ReadObject(JsonReader& in, SceneObject* above);
  std::unique_ptr<SceneObject> Start(const std::string& name, const std::string& base, int line,
                                     const SceneObject* above);
  void ReadEntry(SceneObject& object, JsonReader& in);
  void ReadKey(SceneObject& object, const std::string& key, JsonReader& in);
  void ReadPose(SceneObject& object, JsonReader& in, bool isRect);
  void ReadComponents(SceneObject& object, JsonReader& in);
  void ReadComponent(SceneObject& object, std::vector<Component*>& inherited, JsonReader& in);
  void ReadChildren(SceneObject& object, JsonReader& in);
  void ReadMembers(Component& component, JsonReader& in);
  void ReadCall(EventBase& event, JsonReader& in);
  std::any ReadCallValue(const Operation& operation, std::string_view text, int line,
                         const SceneObject& from);
  // An item that cannot be read is reported and left out; the others stay.
  void ReadItems(const std::string& name, JsonReader& in, const std::function<void()>& readItem);
  void ResolveLinks();
  static void PassLayersDown(SceneObject& object);
  std::vector<SceneObject*> Match(std::string_view path, SceneObject* from) const;

  std::string_view text_;
  std::string file_;
  SceneObject* current_ = nullptr;  // whose entry is being read
  std::vector<std::unique_ptr<SceneObject>> roots_;
  bool isScene_ = false;
  std::vector<Pending> links_;
  int copied_ = 0;  // objects, from other templates
};

}  // namespace engine
