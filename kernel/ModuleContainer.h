// Finds the application's modules, initialises them stage by stage, starts them, and hands them out by class.
//
// A module is initialised once: by its stage, or earlier by whoever asks for it first. One that failed is not
// tried again.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "kernel/Module.h"

namespace Orvane {

class IModuleContainer {
 public:
  virtual ~IModuleContainer() = default;

  // The module of exactly this class. One that was not used yet is initialised within this call. None when
  // there is no such module, when it failed, and while it is being initialised.
  template <class T>
  Ref<T> Get() {
    return Get(typeid(T)).template As<T>();
  }
  // The same over some frames. It waits for a module that is being initialised; Cancelled and none when there
  // is no such module.
  template <class T>
  void Get(Callback<TaskEnding, Ref<T>> handler) {
    Get(typeid(T), [handler](TaskEnding ending, const Ref<IModule>& module) {
      handler(ending, module.template As<T>());
    });
  }

  virtual Ref<IServiceResolver> ServiceResolver() const = 0;
  virtual Ref<ITaskFactory> TaskFactory() const = 0;

 protected:
  using Handler = Callback<TaskEnding, Ref<IModule>>;
  virtual Ref<IModule> Get(const std::type_info& type) = 0;
  virtual void Get(const std::type_info& type, Handler handler) = 0;
};

class ModuleContainer : public Object, public IModuleContainer {
 public:
  // Takes the modules on the application's object and below it. Two of one class are an error.
  ModuleContainer(const Ref<Orvane::TaskFactory>& application, const Ref<IServiceResolver>& resolver);

  // Initialises the modules of these stages, both ends included, within this call.
  void Init(std::int32_t fromStage, std::int32_t toStage);
  // The same over some frames. The handler is called once all have ended, well or not.
  void Init(std::int32_t fromStage, std::int32_t toStage, Callback<> handler);

  // Each once.
  void Start();
  void Stop();

  // Those that are initialised, in that order.
  std::vector<Ref<IModule>> Modules() const;

  using IModuleContainer::Get;
  Ref<IServiceResolver> ServiceResolver() const override { return serviceResolver_; }
  Ref<ITaskFactory> TaskFactory() const override { return taskFactory_; }

 protected:
  Ref<IModule> Get(const std::type_info& type) override;
  void Get(const std::type_info& type, Handler handler) override;

 private:
  enum class State { Available, Initialising, Initialised, Failed };

  struct Entry {
    Ref<IModule> module;
    const std::type_info* type;
    std::string name;
    State state = State::Available;
    Event<TaskEnding, Ref<IModule>> ended = {};
  };

  Entry* Find(const std::type_info& type) const;
  std::vector<Entry*> AvailableIn(std::int32_t fromStage, std::int32_t toStage) const;
  std::shared_ptr<ITask> Take(Entry& entry);
  TaskEnding Handle(Entry& entry, ITask& initialiser);
  void Finish(Entry& entry, TaskEnding ending);
  void StartModule(Entry& entry);

  Ref<ITaskFactory> taskFactory_;
  Ref<IServiceResolver> serviceResolver_;
  std::vector<std::unique_ptr<Entry>> entries_;  // in the order in which they were found
  std::vector<Entry*> initialised_;              // in the order in which they became so
  bool isStarted_ = false;
  bool isStopped_ = false;
};

}  // namespace Orvane
