/*
 * Lends out copies of templates and takes them back for reuse. Park puts a copy into idle_ under
 * its template, and HandOut notes it in allocated_ together with that template, which tells
 * Release the queue it goes back to. Calls by path first find the template through byPath_, so
 * they share the queues of calls by template. Removing a template drops these notes, which is why
 * a copy still in use is later destroyed instead of parked.
 */
#include "scenes-ui/ObjectPool.h"

#include <algorithm>

#include "kernel/GameApplication.h"
#include "kernel/IAssetManager.h"

namespace Orvane {

ObjectPool::TemplatePointer ObjectPool::Load(const std::string& templatePath) {
  if (const TemplatePointer* known = byPath_.Find(templatePath)) return *known;
  const auto source = GameApplication::Instance()->AssetManager()->GetResource<Template>(templatePath);
  // A failed load is not remembered, so the next call with this path asks the asset manager again.
  if (source) byPath_[templatePath] = source;
  return source;
}

Ref<SceneObject> ObjectPool::Adopt(const Ref<SceneObject>& instance) {
  instance->SetParent(Host(), Keep::Local);
  return instance;
}

void ObjectPool::AddToPool(const TemplatePointer& source, int count) {
  if (!source) return;
  for (int i = 0; i < count; ++i) Park(Adopt(Instantiate(source)), source);
}

void ObjectPool::AddToPool(const std::string& templatePath, int count) {
  // Forgotten first, so that Load asks the asset manager again instead of answering from byPath_.
  byPath_.Remove(templatePath);
  AddToPool(Load(templatePath), count);
}

bool ObjectPool::IsInPool(const std::string& templatePath) const {
  const TemplatePointer* source = byPath_.Find(templatePath);
  return source && IsInPool(*source);
}

// The one that has waited longest; none when there is none.
Ref<SceneObject> ObjectPool::TakeIdle(const TemplatePointer& source) {
  // Creates an empty queue for a template not seen before, so IsInPool holds from the first
  // Allocate on.
  auto& waiting = idle_[source];
  while (!waiting.empty()) {
    const Ref<SceneObject> instance = waiting.front();
    waiting.pop_front();
    // Its last user may have destroyed it all the same.
    if (instance && !instance->Going()) return instance;
  }
  return nullptr;
}

Ref<SceneObject> ObjectPool::HandOut(const Ref<SceneObject>& instance, const TemplatePointer& source) {
  // Copies that their users destroyed instead of releasing leave empty references here; without
  // this the list would keep growing.
  std::erase_if(allocated_, [](const Allocated& entry) { return !entry.instance; });
  allocated_.push_back({instance, source});
  instance->SetActive(true);
  return instance;
}

Ref<SceneObject> ObjectPool::Allocate(const TemplatePointer& source) {
  if (!source) return nullptr;
  const Ref<SceneObject> idle = TakeIdle(source);
  return HandOut(idle ? idle : Adopt(Instantiate(source)), source);
}

Ref<SceneObject> ObjectPool::Allocate(const std::string& templatePath) {
  return Allocate(Load(templatePath));
}

Ref<SceneObject> ObjectPool::Allocate(const TemplatePointer& source, Vector3 postion,
                                      const Quaternion& rotation) {
  if (!source) return nullptr;
  const Ref<SceneObject> idle = TakeIdle(source);
  if (!idle) return HandOut(Adopt(Instantiate(source, postion, rotation)), source);
  // Moved while still switched off, so that it is already in place when HandOut activates it.
  idle->Transform().SetPosition(postion);
  idle->Transform().SetRotation(rotation);
  return HandOut(idle, source);
}

bool ObjectPool::IsInstanceAllocated(const Ref<SceneObject>& instance) const {
  return instance && std::ranges::count(allocated_, instance, &Allocated::instance);
}

void ObjectPool::Release(const Ref<SceneObject>& instance) {
  const auto entry = std::ranges::find(allocated_, instance, &Allocated::instance);
  // No entry means that the pool did not hand it out, or that its template was removed while it
  // was in use.
  if (!instance || entry == allocated_.end()) return Destroy(instance);
  // Copied, because the erase below ends the entry that holds it.
  const TemplatePointer source = entry->source;
  allocated_.erase(entry);
  if (!instance->Going()) Park(instance, source);
}

void ObjectPool::Park(const Ref<SceneObject>& instance, const TemplatePointer& source) {
  instance->SetActive(false);
  Adopt(instance);
  idle_[source].push_back(instance);
}

void ObjectPool::RemoveFromPool(const TemplatePointer& source) {
  std::erase_if(allocated_, [&](const Allocated& entry) { return entry.source == source; });
  // Several paths may lead to one template. They are collected first, as removing from byPath_
  // while walking it would disturb the loop.
  std::vector<std::string> paths;
  for (const auto& [path, known] : byPath_) {
    if (known == source) paths.push_back(path);
  }
  for (const std::string& path : paths) byPath_.Remove(path);
  if (const auto* waiting = idle_.Find(source)) {
    for (const auto& instance : *waiting) Destroy(instance);
    idle_.Remove(source);
  }
}

void ObjectPool::RemoveFromPool(const std::string& templatePath) {
  // Copied: it is forgotten on the way.
  if (const TemplatePointer* known = byPath_.Find(templatePath)) RemoveFromPool(TemplatePointer(*known));
}

void ObjectPool::RemoveFromPoolAll() {
  for (const auto& [source, waiting] : idle_) {
    for (const auto& instance : waiting) Destroy(instance);
  }
  for (std::size_t i = allocated_.size(); i-- > 0;) Destroy(allocated_[i].instance);
  idle_.Clear();
  allocated_.clear();
  byPath_.Clear();
}

}  // namespace Orvane
