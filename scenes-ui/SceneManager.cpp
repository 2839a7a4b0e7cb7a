#include "scenes-ui/SceneManager.h"

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "foundation/CoreLogger.h"
#include "scenes-ui/SceneController.h"
#include "scenes-ui/SceneLoaderTask.h"
#include "scenes-ui/SceneTransition.h"

namespace Orvane {
namespace {

std::string CurrentSceneName() {
  const Ref<ISceneController> controller = SceneController::Current();
  return controller ? controller->SceneName() : "<unknown>";
}

void NoteTransition(std::string_view what) {
  CoreLogger::LogInfo(LoggerModules::SceneManager(), Format("scene manager received {0} event", what));
}

}  // namespace

void SceneManager::Members(MemberList& list) {
  BehaviourService::Members(list);
  list("defaultSceneTransition", defaultSceneTransition);
  list("sceneMapping", sceneMapping);
  list("sceneUnloadTimeout", sceneUnloadTimeout);
  list("asyncLoading", asyncLoading);
  list("asyncPreloading", asyncPreloading);
}

void SceneManager::SwitchScene(std::string name,
                               std::vector<std::shared_ptr<IEnumerableAction>> preloadActions) {
  const std::string* known = sceneMapping.Find(name);
  const std::string mapped = known ? *known : name;
  CoreLogger::LogDebug(LoggerModules::SceneManager(),
                       Format("requested scene {0} (mapped to {1})", name, mapped));
  SceneRequested().Raise(mapped);
  GetLoader(mapped, nullptr, std::move(preloadActions))->Start();
}

Ref<SceneTransition> SceneManager::TransitionOr(const Ref<SceneTransition>& sceneTransition) const {
  if (sceneTransition || !defaultSceneTransition) return sceneTransition;
  return defaultSceneTransition->Root().Get<SceneTransition>();
}

std::shared_ptr<SceneLoaderTask> SceneManager::GetLoader(
    const std::string& sceneName, const Ref<SceneTransition>& sceneTransition,
    std::vector<std::shared_ptr<IEnumerableAction>> preloadActions) {
  const auto task = std::make_shared<SceneLoaderTask>(this, sceneName, TransitionOr(sceneTransition),
                                                      std::move(preloadActions));
  task->Done().Add([self = Ref<SceneManager>(this), sceneName](TaskEnding ending) {
    if (!self || !IsOk(ending)) return;
    CoreLogger::LogDebug(LoggerModules::SceneManager(), Format("loaded scene {0}", sceneName));
    self->SceneLoaded().Raise(sceneName);
  });
  return task;
}

std::shared_ptr<ITask> SceneManager::GetAdditiveLoader(const std::string& sceneName,
                                                       const Ref<SceneTransition>& sceneTransition,
                                                       const std::vector<Ref<SceneObject>>& /*removals*/) {
  CoreLogger::LogWarning("additive scene loading is not supported");
  return std::make_shared<SceneLoaderTask>(this, sceneName, TransitionOr(sceneTransition),
                                           std::vector<std::shared_ptr<IEnumerableAction>>());
}

std::optional<std::string> SceneManager::PendingLoad() const {
  return pendingLoad_ ? std::optional(pendingLoad_->SceneName()) : std::nullopt;
}

Routine SceneManager::PreloadActions(std::vector<std::shared_ptr<IEnumerableAction>> actions) {
  for (const auto& action : actions) co_await action->Run();
}

void SceneManager::HandlePreloadActions(const std::vector<std::shared_ptr<IEnumerableAction>>& actions) {
  for (const auto& action : actions) {
    Routine preload = action->Run();
    while (preload.Step()) continue;
  }
}

void SceneManager::HookTransition(const Ref<SceneTransition>& transition) {
  if (!transition) return;
  transition->StartTransitionOut().Add(this, &SceneManager::OnStartTransitionOut);
  transition->StartTransitionIn().Add(this, &SceneManager::OnStartTransitionIn);
  transition->EndTransitionOut().Add(this, &SceneManager::OnEndTransitionOut);
  transition->EndTransitionIn().Add(this, &SceneManager::OnEndTransitionIn);
}

void SceneManager::UnhookTransition(const Ref<SceneTransition>& transition) {
  transition->StartTransitionOut().Remove(this, &SceneManager::OnStartTransitionOut);
  transition->StartTransitionIn().Remove(this, &SceneManager::OnStartTransitionIn);
  transition->EndTransitionOut().Remove(this, &SceneManager::OnEndTransitionOut);
  transition->EndTransitionIn().Remove(this, &SceneManager::OnEndTransitionIn);
}

void SceneManager::OnStartTransitionOut(Ref<SceneTransition> /*transition*/) {
  NoteTransition("start transition out");
  TransitionOutStarted().Raise(CurrentSceneName());
}

void SceneManager::OnStartTransitionIn(Ref<SceneTransition> /*transition*/) {
  NoteTransition("start transition in");
  TransitionInStarted().Raise(CurrentSceneName());
}

void SceneManager::OnEndTransitionOut(Ref<SceneTransition> /*transition*/) {
  NoteTransition("end transition out");
  TransitionOutEnded().Raise(CurrentSceneName());
}

void SceneManager::OnEndTransitionIn(Ref<SceneTransition> transition) {
  NoteTransition("end transition in");
  TransitionInEnded().Raise(CurrentSceneName());
  UnhookTransition(transition);
}

}  // namespace Orvane
