// Modules: the parts of the application that start with it, such as the database. They are components on the
// application's object or below it, at most one of each class:
//
//   class GameDbInitializer : public Module {
//     Routine ModuleInitializer() override;
//   };
//
// All modules of a stage begin together; the next stage waits for them. The start goes on without one that
// throws or fails: what the game cannot do without tells StartFailure.
#pragma once

#include <cstdint>
#include <memory>

#include "foundation/TaskFactory.h"

namespace Orvane {

class IModuleContainer;
class IServiceResolver;

class IModule {
 public:
  virtual ~IModule() = default;

  // None means that the module cannot be used.
  virtual std::shared_ptr<ITask> GetInitializer(const Ref<IModuleContainer>& container) = 0;
  // Once all stages are through; at once for a module that is first asked for later.
  virtual void StartModule() = 0;
  virtual void StopModule() = 0;
  virtual void Terminate() = 0;
  virtual void UpdateModule(float timeDelta) = 0;
  // Lower ones first. Below 0: before there are scenes and assets. 0: with them. Above 0: after that.
  virtual std::int32_t Stage() const = 0;
};

class Module : public TaskFactory, public IModule {
 public:
  std::int32_t loadingStage = 0;

  std::shared_ptr<ITask> GetInitializer(const Ref<IModuleContainer>& container) override;
  void StartModule() override {}
  void StopModule() override {}
  void Terminate() override {}
  void UpdateModule(float /*timeDelta*/) override {}
  std::int32_t Stage() const override { return loadingStage; }

  void Members(MemberList& list) override;

 protected:
  virtual Routine ModuleInitializer() = 0;

  // From GetInitializer on.
  Ref<IModuleContainer> moduleContainer_;
  Ref<IServiceResolver> serviceResolver_;
};

}  // namespace Orvane
