/*
 * Keeps the added modules in a map whose key is the type together with the id, and holds the
 * checks and bookkeeping for adding, finding and removing them. Refusals and misses are logged and
 * returned as false or null, not thrown.
 */
#include "studio/modules/MivoModuleContainer.h"

#include "engine/core/Format.h"
#include "engine/core/Log.h"

namespace Tamsel {

bool MivoModuleContainer::Accepts(const TypeTag& type, const std::string& id,
                                  const MivoModuleBase& module) const {
  // Only the pair must be unique: two modules of different types may share an id, even the empty
  // one.
  if (!modules_.contains({&type, id})) return true;
  Log::Error(
      Format("{0}->AddModule: can NOT add module [{1}<{2}>], because the one with same id already exists!",
             FullClassName(*this), id, ClassName(module)));
  return false;
}

bool MivoModuleContainer::IsModule(const Type& type, bool (*isKind)(const Object&),
                                   const std::string& id) const {
  // A class may be registered without its bases: an object of it tells what it is.
  const std::unique_ptr<Object> sample = type.CanCreate() ? type.Construct() : nullptr;
  // A type that can't be created gives no sample and is refused like one of the wrong kind. The
  // sample serves this test alone and is gone on return.
  if (sample && isKind(*sample)) return true;
  Log::Error(Format("{0}->AddModule: can NOT add module [{1}<{2}>], because the type is NOT module!",
                    FullClassName(*this), id, type.Name()));
  return false;
}

Ref<MivoModuleBase> MivoModuleContainer::Look(const TypeTag& type, const std::string& id) const {
  const auto found = modules_.find({&type, id});
  if (found != modules_.end()) return found->second;
  Log::Warning(Format("{0}->GetModule: can NOT get module [{1}<{2}>], because id don't exist!",
                      FullClassName(*this), id, type.Name()));
  return nullptr;
}

Ref<MivoModuleBase> MivoModuleContainer::Leave(const TypeTag& type, const std::string& id) {
  const auto found = modules_.find({&type, id});
  if (found == modules_.end()) {
    Log::Warning(Format("{0}->RemoveModule: NOT need remove module [{1}<{2}>], because id don't exist!",
                        FullClassName(*this), id, type.Name()));
    return nullptr;
  }
  // Copied before the erase, which destroys the map's own reference; the caller gets the module
  // already out of the map.
  const Ref<MivoModuleBase> module = found->second;
  modules_.erase(found);
  return module;
}

void MivoModuleContainer::Place(MivoModuleBase& module) {
  if (module.Host().Parent() != Ref<SceneObject>(Host())) MivoLoad::SetParent(module, Host().Transform());
}

void MivoModuleContainer::Keep(const TypeTag& type, const std::string& id,
                               const Ref<MivoModuleBase>& module) {
  // Replaces an entry with the same key without a word; Accepts() is the check for that.
  modules_[{&type, id}] = module;
}

}  // namespace Tamsel
