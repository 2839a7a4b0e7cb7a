#include "startup/InjectionRoot.h"

#include "engine/scene/Scenes.h"
#include "foundation/CoreLogger.h"
#include "kernel/StartFailure.h"

namespace Orvane {
namespace {

void End(BaseContext& context) {
  context.SendOnDestroySignal();
  if (const Ref<Context> first = Context::First()) first->Remove(context);
}

}  // namespace

void GameRoot::Init(SceneObject& parent) {
  context_ = std::make_unique<GameContext>(*this);
  Scenes::KeepAlive(Host());
  Host().SetParent(parent);
}

void GameRoot::OnDestroyed() {
  if (context_) End(*context_);
}

std::shared_ptr<ITask> InjectionRoot::GetInitializer(const Ref<IModuleContainer>& /*container*/) {
  return FromEnumerableAction(&EnumerableAction::NullAction);
}

void InjectionRoot::StartModule() {
  CoreLogger::LogDebug("InjectionRoot", "StartModule");
  try {
    mainContext_ = std::make_unique<Orvane::MainContext>(*this);
    gameRoot_ = SceneObject::Create("GameRoot")->Add<Orvane::GameRoot>();
    gameRoot_->Init(Host());
  } catch (...) {
    // The start-up waits for the contexts, and would do so for ever.
    StartFailure::ReportCaught();
    throw;
  }
  Run(SendStart());
}

Routine InjectionRoot::SendStart() {
  co_await EndOfFrame();
  try {
    mainContext_->SendStartSignal();
  } catch (...) {
    StartFailure::ReportCaught();
  }
}

void InjectionRoot::OnDestroyed() {
  TaskFactory::OnDestroyed();
  if (mainContext_) End(*mainContext_);
}

}  // namespace Orvane
