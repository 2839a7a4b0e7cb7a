// Keeps copies of templates for the next time they are needed. Those that wait are switched off and lie below
// the pool's object; those in use are wherever their user puts them.
#pragma once

#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "engine/scene/Template.h"
#include "foundation/Foundation.h"

namespace Orvane {

class ObjectPool : public Component {
 public:
  using TemplatePointer = std::shared_ptr<Template>;

  // Makes so many copies ahead.
  void AddToPool(const TemplatePointer& source, int count);
  void AddToPool(const std::string& templatePath, int count);

  // Whether it knows the template, even if no copy waits.
  bool IsInPool(const TemplatePointer& source) const { return idle_.Has(source); }
  bool IsInPool(const std::string& templatePath) const;

  // The copy that has waited longest, or a new one; none without a template.
  Ref<SceneObject> Allocate(const TemplatePointer& source);
  Ref<SceneObject> Allocate(const std::string& templatePath);
  Ref<SceneObject> Allocate(const TemplatePointer& source, Vector3 postion, const Quaternion& rotation);

  bool IsInstanceAllocated(const Ref<SceneObject>& instance) const;
  // Destroys what the pool did not hand out.
  void Release(const Ref<SceneObject>& instance);

  // Copies in use stay, and are destroyed when they are released.
  void RemoveFromPool(const TemplatePointer& source);
  void RemoveFromPool(const std::string& templatePath);
  // Destroys copies in use too.
  void RemoveFromPoolAll();

 private:
  struct Allocated {
    Ref<SceneObject> instance;
    TemplatePointer source;
  };

  TemplatePointer Load(const std::string& templatePath);
  Ref<SceneObject> Adopt(const Ref<SceneObject>& instance);
  Ref<SceneObject> TakeIdle(const TemplatePointer& source);
  Ref<SceneObject> HandOut(const Ref<SceneObject>& instance, const TemplatePointer& source);
  void Park(const Ref<SceneObject>& instance, const TemplatePointer& source);

  OrderedMap<TemplatePointer, std::deque<Ref<SceneObject>>> idle_;
  std::vector<Allocated> allocated_;
  TextMap<TemplatePointer> byPath_;
};

}  // namespace Orvane
