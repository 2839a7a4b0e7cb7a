// Makes objects from templates and puts them in their place. A path is a resource's name for the
// ResourceManager.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Template.h"
#include "studio/resources/ResourceManager.h"
#include "studio/Studio.h"

namespace Tamsel {

// What an object keeps when it gets another parent. Non: nothing, it stands at the parent's origin. Local:
// its local values. World: its place in the world.
enum class TransStayOption { Non, Local, World };
BOOST_DESCRIBE_ENUM(TransStayOption, Non, Local, World)

class MivoLoad {
 public:
  using TransStayOption = Tamsel::TransStayOption;

  // ---- Components

  template <class T>
  static Ref<T> GetOrAddComponent(SceneObject& object) {
    const Ref<T> found = object.Get<T>();
    return found ? found : object.Add<T>();
  }
  // None, after an error, when it cannot be added.
  static Ref<Component> GetOrAddComponent(const Type& type, SceneObject& object);
  // On the object or below it; added to the object itself when there is none.
  template <class T>
  static Ref<T> GetOrAddComponentInChildren(SceneObject& object, bool includeInactive) {
    const Ref<T> found = object.Find<T>(includeInactive ? Scope::All : Scope::Active);
    return found ? found : object.Add<T>();
  }
  static Ref<Component> GetOrAddComponentInChildren(const Type& type, SceneObject& object,
                                                    bool includeInactive);
  template <class T>
  static void RemoveComponent(SceneObject& object) {
    if (const Ref<T> found = object.Get<T>()) Destroy(found);
  }

  // ---- Objects. No parent means the scene's root.

  static void SetParent(const Ref<SceneObject>& object, const Ref<Transform>& parent,
                        TransStayOption stayOption = TransStayOption::Non);
  static void SetParent(const Ref<Component>& component, const Ref<Transform>& parent,
                        TransStayOption stayOption = TransStayOption::Non);

  // None when there is no such template.
  static Ref<SceneObject> Instantiate(const std::shared_ptr<Template>& source,
                                      const Ref<Transform>& parent = nullptr,
                                      TransStayOption stayOption = TransStayOption::Non);
  static Ref<SceneObject> Instantiate(const std::string& path, const Ref<Transform>& parent = nullptr,
                                      TransStayOption stayOption = TransStayOption::Non);
  // Its T, or none.
  template <class T, class Source>
  static Ref<T> Instantiate(const Source& source, const Ref<Transform>& parent = nullptr,
                            TransStayOption stayOption = TransStayOption::Non) {
    const Ref<SceneObject> made = Instantiate(source, parent, stayOption);
    return made ? made->Get<T>() : nullptr;
  }

  // These make an empty object when there is no such template.
  static Ref<SceneObject> InstantiateOrCreate(const std::shared_ptr<Template>& source,
                                              const Ref<Transform>& parent = nullptr,
                                              TransStayOption stayOption = TransStayOption::Non);
  static Ref<SceneObject> InstantiateOrCreate(const std::string& path, const Ref<Transform>& parent = nullptr,
                                              TransStayOption stayOption = TransStayOption::Non);
  template <class T, class Source>
  static Ref<T> InstantiateOrCreate(const Source& source, const Ref<Transform>& parent = nullptr,
                                    TransStayOption stayOption = TransStayOption::Non) {
    return GetOrAddComponent<T>(*InstantiateOrCreate(source, parent, stayOption));
  }
  template <class Source>
  static Ref<Component> InstantiateOrCreate(const Type& type, const Source& source,
                                            const Ref<Transform>& parent = nullptr,
                                            TransStayOption stayOption = TransStayOption::Non) {
    return GetOrAddComponent(type, *InstantiateOrCreate(source, parent, stayOption));
  }
  template <class T, class Source>
  static Ref<T> InstantiateOrCreateInChildren(const Source& source, const Ref<Transform>& parent,
                                              TransStayOption stayOption, bool includeInactive) {
    return GetOrAddComponentInChildren<T>(*InstantiateOrCreate(source, parent, stayOption), includeInactive);
  }
  template <class Source>
  static Ref<Component> InstantiateOrCreateInChildren(const Type& type, const Source& source,
                                                      const Ref<Transform>& parent,
                                                      TransStayOption stayOption, bool includeInactive) {
    return GetOrAddComponentInChildren(type, *InstantiateOrCreate(source, parent, stayOption),
                                       includeInactive);
  }

  // A copy of its own of a sprite, a material or another asset; none, after an error, when there is none.
  template <class T>
  static std::shared_ptr<T> InstantiateOrCreateAssets(const std::string& path) {
    if (const auto found = ResourceManager::Load<T>(path)) return std::make_shared<T>(*found);
    LogMissingAsset(TypeOf<T>().FullName());
    return nullptr;
  }

 private:
  static void LogMissingAsset(const std::string& type);
};

}  // namespace Tamsel
