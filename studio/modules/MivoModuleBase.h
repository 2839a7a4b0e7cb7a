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
// Signals come first, then records, objects and further modules. The way back is the reverse and goes by
// itself: a Clean... function is only for what was not bound. All that a module binds carries the module's id
// as its name, except commands.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "scenes-ui/GameView.h"
#include "studio/modules/MivoRoot.h"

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

  // As those of MivoRoot, under the module's id. All of it ends with the module; what is to end before is
  // unbound.
  template <class T>
  Binding<T> Bind() {
    Remember<T>();
    return MivoRoot::Bind<T>(id_);
  }
  template <class T, class C>
  Binding<T> BindType() {
    Remember<T>();
    return MivoRoot::BindType<T, C>(id_);
  }
  template <class T>
  Binding<T> BindType(const Type& type) {
    Remember<T>();
    return MivoRoot::BindType<T>(type, id_);
  }
  template <class T, class V>
  Binding<T> BindValue(const V& value) {
    Remember<T>();
    return MivoRoot::BindValue<T>(value, id_);
  }
  template <class T, class C>
  void BindCommand() {
    CommandBinding commands = MivoRoot::BindCommand<T, C>();
    bound_.push_back({phase_, nullptr, [commands]() mutable { commands.Remove(); }});
  }
  template <class T>
  void Unbind() {
    Forget(kTypeTag<T>, id_);
    MivoRoot::Unbind<T>(id_);
  }
  // These leave a binding that is there as it is.
  template <class T>
  void StuffBind() {
    if (!MivoRoot::Has<T>(id_)) Bind<T>();
  }
  template <class T, class C>
  void StuffBindType() {
    if (!MivoRoot::Has<T>(id_)) BindType<T, C>();
  }
  template <class T>
  void StuffBindType(const Type& type) {
    if (!MivoRoot::Has<T>(id_)) BindType<T>(type);
  }
  template <class T, class V>
  void StuffBindValue(const V& value) {
    if (!MivoRoot::Has<T>(id_)) BindValue<T>(value);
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
  // What is bound in one phase ends when that phase is taken back.
  enum Phase { Signals, Datas, Objects, SubModules };
  struct Bound {
    Phase phase;
    const TypeTag* type;  // none for commands
    std::function<void()> undo;
    std::string id = "";
  };

  MivoModuleContainer& Container() const;
  template <class T>
  void Remember() {
    Remember(kTypeTag<T>, &MivoRoot::Unbind<T>);
  }
  void Remember(const TypeTag& type, void (*unbind)(const BindingName&));
  template <class T>
  void RememberModule(const BindingName& id);
  // It was taken back before its time.
  void Forget(const TypeTag& type, const std::string& id);

  std::string id_;
  Phase phase_ = Phase::Signals;
  std::vector<Bound> bound_;
};

}  // namespace Tamsel

#include "studio/modules/MivoModuleContainer.h"
