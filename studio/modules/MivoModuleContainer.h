// The base of the object that owns the modules. It keeps one module for each type and id that it is added
// under; a second one is refused. Modules are injected by that type and id.
#pragma once

#include <map>
#include <string>
#include <utility>

#include "studio/modules/MivoModuleBase.h"
#include "studio/resources/MivoLoad.h"

namespace Tamsel {

class MivoModuleContainer : public GameView {
 public:
  // Takes a module that exists. None when it is refused.
  template <class TModule>
  Ref<TModule> AddModule(const Ref<TModule>& module, const BindingName& moduleId = {}) {
    if (!module || !Accepts(kTypeTag<TModule>, moduleId.Text(), *module)) return nullptr;
    Place(*module);
    MivoRoot::BindValue<TModule>(module, moduleId);
    module->Init(moduleId.Text());
    Keep(kTypeTag<TModule>, moduleId.Text(), module);
    return module;
  }
  // Makes one from a template, or on an empty object when there is none. It is added as TModule.
  template <class TModule, class TModuleEntity = TModule>
  Ref<TModuleEntity> AddModule(const std::string& assetPath = "", const BindingName& moduleId = {}) {
    return AddMade<TModule>(MivoLoad::InstantiateOrCreate<TModuleEntity>(assetPath, Host().Transform()),
                            moduleId)
        .template As<TModuleEntity>();
  }
  // Of a class that is known only at run time; without one, of TModule itself.
  template <class TModule>
  Ref<TModule> AddModule(const Type* moduleType, const std::string& assetPath,
                         const BindingName& moduleId = {}) {
    if (!moduleType) return AddModule<TModule>(assetPath, moduleId);
    if (!IsModule(*moduleType, IsKind<TModule>, moduleId.Text())) return nullptr;
    const auto made = MivoLoad::InstantiateOrCreate(*moduleType, assetPath, Host().Transform());
    return AddMade<TModule>(made.template As<TModule>(), moduleId);
  }

  // None, after a warning, when there is none.
  template <class TModule>
  Ref<TModule> GetModule(const BindingName& moduleId = {}) const {
    return Look(kTypeTag<TModule>, moduleId.Text()).template As<TModule>();
  }
  // Cleans it and destroys its object.
  template <class TModule>
  void RemoveModule(const BindingName& moduleId = {}) {
    const Ref<MivoModuleBase> module = Leave(kTypeTag<TModule>, moduleId.Text());
    if (!module) return;
    module->Clean();
    MivoRoot::Unbind<TModule>(moduleId);
    Destroy(module->Host());
  }

 private:
  using Key = std::pair<const TypeTag*, std::string>;

  template <class TModule>
  static bool IsKind(const Object& object) {
    return dynamic_cast<const TModule*>(&object) != nullptr;
  }
  template <class TModule>
  Ref<TModule> AddMade(const Ref<TModule>& module, const BindingName& moduleId) {
    const Ref<TModule> added = AddModule<TModule>(module, moduleId);
    if (!added && module) Destroy(module->Host());
    return added;
  }

  // These log what they refuse.
  bool Accepts(const TypeTag& type, const std::string& id, const MivoModuleBase& module) const;
  bool IsModule(const Type& type, bool (*isKind)(const Object&), const std::string& id) const;
  Ref<MivoModuleBase> Look(const TypeTag& type, const std::string& id) const;
  Ref<MivoModuleBase> Leave(const TypeTag& type, const std::string& id);

  void Place(MivoModuleBase& module);
  void Keep(const TypeTag& type, const std::string& id, const Ref<MivoModuleBase>& module);

  std::map<Key, Ref<MivoModuleBase>> modules_;
};

template <class TModule>
Ref<TModule> MivoModuleBase::BindSubModule(const Ref<TModule>& module, const BindingName& moduleId) {
  const Ref<TModule> added = Container().AddModule<TModule>(module, moduleId);
  if (added) RememberModule<TModule>(moduleId);
  return added;
}
template <class TModule, class TModuleEntity>
Ref<TModuleEntity> MivoModuleBase::BindSubModule(const std::string& assetPath, const BindingName& moduleId) {
  const Ref<TModuleEntity> added = Container().AddModule<TModule, TModuleEntity>(assetPath, moduleId);
  if (added) RememberModule<TModule>(moduleId);
  return added;
}
template <class TModule>
Ref<TModule> MivoModuleBase::BindSubModule(const Type* moduleType, const std::string& assetPath,
                                           const BindingName& moduleId) {
  const Ref<TModule> added = Container().AddModule<TModule>(moduleType, assetPath, moduleId);
  if (added) RememberModule<TModule>(moduleId);
  return added;
}
template <class TModule>
void MivoModuleBase::UnbindSubModule(const BindingName& moduleId) {
  Forget(kTypeTag<TModule>, moduleId.Text());
  Container().RemoveModule<TModule>(moduleId);
}
template <class TModule>
void MivoModuleBase::RememberModule(const BindingName& id) {
  bound_.push_back(
      {phase_, &kTypeTag<TModule>, [this, id] { Container().RemoveModule<TModule>(id); }, id.Text()});
}

}  // namespace Tamsel
