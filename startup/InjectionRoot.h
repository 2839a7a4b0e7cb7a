// The module that turns the injection side on. It builds both contexts when the application starts its
// modules, and sends the start signal at the end of that frame: from then on everything can be injected, and
// the start-up commands run.
#pragma once

#include <memory>

#include "kernel/InjectionContexts.h"
#include "kernel/Module.h"
#include "startup/Contexts.h"

namespace Orvane {

// Holds the game context, on an object of its own that stays across scenes.
class GameRoot : public Component, public ContextView {
 public:
  void Init(SceneObject& parent);
  // None before Init.
  engine::Context* HeldContext() const override { return context_.get(); }
  void OnDestroyed() override;

 private:
  std::unique_ptr<GameContext> context_;
};

class InjectionRoot : public TaskFactory, public IModule, public ContextView, public IInjectionContexts {
 public:
  // None before the application starts its modules.
  Ref<Orvane::GameRoot> GameRoot() const { return gameRoot_; }
  Ref<Context> MainContext() override { return Ref<Context>(mainContext_.get()); }
  Ref<Context> GameContext() override { return gameRoot_ ? gameRoot_->HeldContext() : nullptr; }
  Context* HeldContext() const override { return mainContext_.get(); }

  std::shared_ptr<ITask> GetInitializer(const Ref<IModuleContainer>& container) override;
  void StartModule() override;
  void StopModule() override {}
  void Terminate() override {}
  void UpdateModule(float /*timeDelta*/) override {}
  std::int32_t Stage() const override { return 1; }

  void OnDestroyed() override;

 private:
  Routine SendStart();

  std::unique_ptr<Orvane::MainContext> mainContext_;
  Ref<Orvane::GameRoot> gameRoot_;
};

}  // namespace Orvane
