#include "scenes-ui/SceneProxy.h"

#include "engine/core/Members.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "foundation/ModuleLog.h"
#include "kernel/GameApplication.h"
#include "kernel/IAssetManager.h"
#include "kernel/ISceneManager.h"

namespace Orvane {
namespace {

std::vector<std::string> NamesOf(const std::vector<std::shared_ptr<StringListAsset>>& lists) {
  std::vector<std::string> names;
  for (const auto& list : lists) {
    if (list) names.insert(names.end(), list->strings.begin(), list->strings.end());
  }
  return names;
}

}  // namespace

// ---- ObjectHider

void ObjectHider::Members(MemberList& list) {
  Component::Members(list);
  list("deactivateByName", deactivateByName);
  list("deactivateByTag", deactivateByTag);
  list("deactivate", deactivate);
  list("reactivate", reactivate);
}

std::vector<Ref<SceneObject>> ObjectHider::GetDeactivations() const {
  std::vector<Ref<SceneObject>> found;
  for (const std::string& name : deactivateByName) {
    if (const Ref<SceneObject> object = Scenes::Find(name)) found.push_back(object);
  }
  for (const std::string& tag : deactivateByTag) {
    const std::vector<Ref<SceneObject>> tagged = Scenes::FindAllTagged(tag);
    found.insert(found.end(), tagged.begin(), tagged.end());
  }
  return found;
}

void ObjectHider::Deactivate() {
  if (!deactivate) return;
  deactivations_ = GetDeactivations();
  for (const Ref<SceneObject>& object : deactivations_) object->SetActive(false);
}

void ObjectHider::Reactivate() {
  if (!reactivate) return;
  for (const Ref<SceneObject>& object : deactivations_) {
    if (object) object->SetActive(true);
  }
}

// ---- SceneLoader

void SceneLoader::Members(MemberList& list) {
  ObjectHider::Members(list);
  list("realScene", realScene);
  list("removals", removals);
  list("minimumTime", minimumTime);
  list("sceneTransition", sceneTransition);
  list("loadTimeout", loadTimeout);
  list("cleanup", cleanup);
}

Routine SceneLoader::Load() {
  reactivate = true;
  Deactivate();
  const Ref<IGameApplication> application = GameApplication::Instance();
  const std::vector<Ref<ISceneLoadAction>> actions = Host().FindAll<ISceneLoadAction>();
  const float total = static_cast<float>(actions.size()) + 1;
  float done = 0;
  SceneLog::Debug("SceneLoader beginning {0} actions...", actions.size());
  for (const Ref<ISceneLoadAction>& action : actions) {
    if (action) co_await application->CoroutineFactory()->StartCoroutine(action->Action());
    progress_ = ++done / total;
  }

  const double due = Time::Real() + minimumTime;
  while (!Time::Reached(Time::Real(), due)) co_await NextFrame();

  const std::shared_ptr<ITask> task = application->SceneManager()->GetAdditiveLoader(
      realScene, sceneTransition, cleanup ? removals : std::vector<Ref<SceneObject>>());
  SceneLog::Debug("starting additive loader {0}", task->Name());
  task->Start({this, &SceneLoader::OnLoaded}, loadTimeout);
  while (!isLoaded_) {
    progress_ = (task->Progress() + done) / total;
    co_await NextFrame();
  }
}

void SceneLoader::OnLoaded(TaskEnding ending) {
  if (!IsOk(ending)) SceneLog::Error("failed to load scene {0}!", realScene);
  isLoaded_ = true;
  progress_ = 1;
  Reactivate();
}

// ---- ResourcesLoader

void ResourcesLoader::Members(MemberList& list) {
  Component::Members(list);
  list("resourceLists", resourceLists);
  list("bundleLists", bundleLists);
}

std::string ResourcesLoader::Name() const {
  return Host().Name();
}

RoutineFactory ResourcesLoader::Action() {
  progress_ = 0;
  const Ref<IAssetManager> assets = GameApplication::Instance()->AssetManager();
  RoutineFactory resources = assets->GetResourceCacher(NamesOf(resourceLists));
  RoutineFactory bundles = assets->GetBundleCacher(NamesOf(bundleLists));
  progress_ = 1;
  return EnumerableAction::Concat(std::move(bundles), std::move(resources));
}

}  // namespace Orvane
