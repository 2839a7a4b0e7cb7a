// Modules: the game's long-lived logic, in parts that come and go as a whole. A module binds its signals,
// records and objects when it is added to the main controller, and takes them back when it is removed:
//
//   class IntroSceneModule : public MivoSceneModuleBase {
//    protected:
//     void InitSignals() override {
//       MivoSceneModuleBase::InitSignals();
//       Bind<IntroDoneSignal>();
//     }
//
// Signals come first, then records, objects and further modules; the way back is the reverse. All that a
// module binds carries the module's id as its name, except commands.
#pragma once

#include <memory>
#include <string>

#include "scenes-ui/GameView.h"
#include "studio/MivoRoot.h"

namespace Tamsel {

class MivoModuleContainer;

class MivoModuleBase : public GameView {
 public:
  // Empty for the only one of its kind.
  const std::string& ID() const { return id_; }

  // For the container.
  void Init(const std::string& moduleId);
  void Clean();

  virtual void StartModule() {}

 protected:
  virtual void InitSignals() {}
  virtual void CleanSignals() {}
  virtual void StuffSignals() {}
  virtual void InitDatas() {}
  virtual void CleanDatas() {}
  virtual void StuffDatas() {}
  virtual void InitObjects() {}
  virtual void CleanObjects() {}
  virtual void StuffObjects() {}
  virtual void InitSubModules() {}
  virtual void CleanSubModules() {}
  virtual void StuffSubModules() {}

  // As those of MivoRoot, under the module's id.
  template <class T>
  Binding<T> Bind() {
    return MivoRoot::Bind<T>(id_);
  }
  template <class T, class C>
  Binding<T> BindType() {
    return MivoRoot::BindType<T, C>(id_);
  }
  template <class T>
  Binding<T> BindType(const Type& type) {
    return MivoRoot::BindType<T>(type, id_);
  }
  template <class T, class V>
  Binding<T> BindValue(const V& value) {
    return MivoRoot::BindValue<T>(value, id_);
  }
  template <class T, class C>
  void BindCommand() {
    MivoRoot::BindCommand<T, C>();
  }
  template <class T>
  void Unbind() {
    MivoRoot::Unbind<T>(id_);
  }
  template <class T>
  void StuffBind() {
    MivoRoot::StuffBind<T>(id_);
  }
  template <class T, class C>
  void StuffBindType() {
    MivoRoot::StuffBindType<T, C>(id_);
  }
  template <class T>
  void StuffBindType(const Type& type) {
    MivoRoot::StuffBindType<T>(type, id_);
  }
  template <class T, class V>
  void StuffBindValue(const V& value) {
    MivoRoot::StuffBindValue<T>(value, id_);
  }

  // Modules of the main controller, beside this one. As MivoModuleContainer::AddModule.
  template <class TModule>
  Ref<TModule> BindSubModule(const Ref<TModule>& module, const BindingName& moduleId = {});
  template <class TModule, class TModuleEntity = TModule>
  Ref<TModuleEntity> BindSubModule(const std::string& assetPath = "", const BindingName& moduleId = {});
  template <class TModule>
  Ref<TModule> BindSubModule(const Type* moduleType, const std::string& assetPath,
                             const BindingName& moduleId = {});
  template <class TModule>
  void UnbindSubModule(const BindingName& moduleId = {});

 private:
  static MivoModuleContainer& Container();

  std::string id_;
};

}  // namespace Tamsel

#include "studio/MivoModuleContainer.h"
