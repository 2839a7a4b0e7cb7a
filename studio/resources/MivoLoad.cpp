/*
 * Finds components or adds them, and makes objects from templates and hangs them below a parent.
 * Paths are first turned into templates by the ResourceManager, then take the same way as
 * templates given directly. Both families end in the InstantiateOrCreate that takes a template,
 * which makes the object and then sets its parent; they differ in what a missing template gives,
 * none or an empty object.
 */
#include "studio/resources/MivoLoad.h"

#include "engine/core/Format.h"
#include "engine/core/Log.h"

namespace Tamsel {
namespace {

// A type that cannot be created is not even tried; it ends in the same error as an Add that gives
// none.
Ref<Component> Added(const Type& type, SceneObject& object) {
  if (const Ref<Component> added = type.CanCreate() ? object.Add(type) : nullptr) return added;
  Log::Error("MivoLoad->GetOrAddComponent: component [" + type.Name() + "] can NOT be added.");
  return nullptr;
}

Ref<Component> Found(const Type& type, const SceneObject& object) {
  for (const auto& component : object.Components()) {
    if (component->ClassType().Is(type)) return Ref<Component>(component.get());
  }
  return nullptr;
}

// Depth first: the object itself, then the whole branch of one child before the next child. An
// inactive child is left out with all that is below it, but the object at the start is searched
// even when it is inactive.
Ref<Component> FoundBelow(const Type& type, const SceneObject& object, bool includeInactive) {
  if (const Ref<Component> found = Found(type, object)) return found;
  for (const auto& child : object.Children()) {
    if (!child->Active() && !includeInactive) continue;
    if (const Ref<Component> found = FoundBelow(type, *child, includeInactive)) return found;
  }
  return nullptr;
}

}  // namespace

Ref<Component> MivoLoad::GetOrAddComponent(const Type& type, SceneObject& object) {
  const Ref<Component> found = Found(type, object);
  return found ? found : Added(type, object);
}

Ref<Component> MivoLoad::GetOrAddComponentInChildren(const Type& type, SceneObject& object,
                                                     bool includeInactive) {
  const Ref<Component> found = FoundBelow(type, object, includeInactive);
  return found ? found : Added(type, object);
}

void MivoLoad::SetParent(const Ref<SceneObject>& object, const Ref<Transform>& parent,
                         TransStayOption stayOption) {
  if (!object) return;
  const Ref<SceneObject> above = parent ? Ref<SceneObject>(parent->Host()) : nullptr;
  switch (stayOption) {
    case TransStayOption::Non:
      return object->SetParent(above, Keep::Nothing);
    case TransStayOption::Local:
      return object->SetParent(above, Keep::Local);
    case TransStayOption::World:
      return object->SetParent(above, Keep::World);
  }
}

void MivoLoad::SetParent(const Ref<Component>& component, const Ref<Transform>& parent,
                         TransStayOption stayOption) {
  // A component cannot move alone: its whole object gets the new parent.
  if (component) SetParent(Ref<SceneObject>(component->Host()), parent, stayOption);
}

Ref<SceneObject> MivoLoad::Instantiate(const std::shared_ptr<Template>& source, const Ref<Transform>& parent,
                                       TransStayOption stayOption) {
  // The check must come first, since InstantiateOrCreate would answer a missing template with an
  // empty object.
  return source ? InstantiateOrCreate(source, parent, stayOption) : nullptr;
}

Ref<SceneObject> MivoLoad::Instantiate(const std::string& path, const Ref<Transform>& parent,
                                       TransStayOption stayOption) {
  // An empty path is never looked up. A path without a template also gives none, through the
  // overload above.
  return path.empty() ? nullptr : Instantiate(ResourceManager::Load<Template>(path), parent, stayOption);
}

Ref<SceneObject> MivoLoad::InstantiateOrCreate(const std::shared_ptr<Template>& source,
                                               const Ref<Transform>& parent, TransStayOption stayOption) {
  // Only a missing template leads to the empty object, which gets its parent in the same way as a
  // copy.
  const Ref<SceneObject> made = source ? engine::Instantiate(source) : SceneObject::Create("New Object");
  SetParent(made, parent, stayOption);
  return made;
}

Ref<SceneObject> MivoLoad::InstantiateOrCreate(const std::string& path, const Ref<Transform>& parent,
                                               TransStayOption stayOption) {
  // An empty path skips the lookup and counts as a missing template, so this too ends in an empty
  // object.
  return InstantiateOrCreate(path.empty() ? nullptr : ResourceManager::Load<Template>(path), parent,
                             stayOption);
}

void MivoLoad::LogMissingAsset(const std::string& type) {
  Log::Error(Format("path is error or can not find \"{0}\" target", type));
}

}  // namespace Tamsel
