/*
 * Takes a scene from its start to its unloading in two routines. OnCreated makes the controller
 * the current one, and OnStarted runs Init, which waits for the entries, gathers the resource
 * libraries and raises SceneStarted. PrepareToUnload runs Terminate, which plays the exits side by
 * side and then sets readyToUnload_; OnSceneClosing is expected only after that. Entries and exits
 * come from a search of the object as well as from AddEntry and AddExit.
 */
#include "scenes-ui/SceneController.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "foundation/ModuleLog.h"
#include "kernel/GameApplication.h"

namespace Orvane {
namespace {

// In the order of their creation.
std::vector<Ref<SceneController>> activeControllers;
// No earlier controller is put back when this one is destroyed: Current then answers with the
// application, even if older controllers are still listed.
Ref<SceneController> current;

// Seconds and frames since it was made.
struct Watch {
  double start = Time::Real();
  int frame = Time::Frame();

  double Seconds() const { return Time::Real() - start; }
  int Frames() const { return Time::Frame() - frame; }
};

}  // namespace

Ref<ISceneController> SceneController::Current() {
  if (current) return current;
  return GameApplication::Instance();
}

void SceneController::OnCreated() {
  StartLoop();
  const std::string name = SceneName();
  // Looked at before this one joins the list, so that it does not take itself for a namesake. A
  // second controller is only logged, not refused.
  if (!activeControllers.empty()) {
    const bool isNamesake = std::ranges::any_of(
        activeControllers, [&](const auto& controller) { return controller->SceneName() == name; });
    SceneLog::Warning(isNamesake ? "scene controller with name {0} already active!"
                                 : "scene controller {0} awakening while there are other active controllers!",
                      name);
  }
  activeControllers.push_back(this);
  SceneLog::Debug("scene controller for scene {0} awakening and setting itself current instead of {1}", name,
                  current ? current->SceneName() : "null");
  current = this;
}

void SceneController::OnStarted() {
  Run(Init());
}

void SceneController::OnDestroyed() {
  SceneLog::Debug("scene controller {0} going down!", SceneName());
  std::erase(activeControllers, Ref<SceneController>(this));
  // Qualified, because this class has a method named TaskFactory that hides the name of the base
  // class.
  Orvane::TaskFactory::OnDestroyed();
}

std::string SceneController::SceneName() {
  return sceneName.empty() ? Scenes::Name() : sceneName;
}

engine::Transform& SceneController::Transform() {
  return Host().Transform();
}

bool SceneController::AddEntry(const Ref<ISceneEntry>& entry) {
  // Init works on a copy made at its start, so an entry added while it waits would be missed.
  // AddExit refuses for the same reason.
  if (inEntry_) return false;
  pendingEntries_.push_back(entry);
  return true;
}

bool SceneController::AddExit(const Ref<ISceneExit>& exit) {
  if (inExit_) return false;
  pendingExits_.push_back(exit);
  return true;
}

Routine SceneController::Init() {
  const Watch watch;
  auto entries = Host().FindAll<ISceneEntry>();
  entries.insert(entries.end(), pendingEntries_.begin(), pendingEntries_.end());
  SceneLog::Debug("scene {0} Starting Init with {1} scene entries", SceneName(), entries.size());
  // The wait follows the check, so at least one frame passes even without entries; entries found
  // done at the third check cost three frames. A destroyed entry counts as done.
  for (inEntry_ = true; inEntry_;) {
    inEntry_ = std::ranges::any_of(entries, [](const auto& entry) { return entry && !entry->Done(); });
    co_await NextFrame();
  }
  pendingEntries_.clear();
  readyToRun_ = true;
  // Until here GetResource finds nothing. Filled before SceneStarted is raised, so that its
  // listeners can already ask for resources.
  resourceLibraries_ = Host().FindAll<IResourceLibrary>();
  if (handleBackButton && GameApplication::Instance()) SubscribeToBackButtonEvent();
  sceneStarted_.Raise();
  SceneLog::Debug("Init Done - took {0} seconds, {1} frames", watch.Seconds(), watch.Frames());
}

void SceneController::PrepareToUnload() {
  SceneLog::Debug("scene {0} received PrepareToUnload - calling Terminate", SceneName());
  Run(Terminate());
}

Routine SceneController::Terminate() {
  const Watch watch;
  // Reset, so that a repeated unload waits for its own exits again.
  readyToUnload_ = false;
  auto exits = Host().FindAll<ISceneExit>();
  exits.insert(exits.end(), pendingExits_.begin(), pendingExits_.end());
  SceneLog::Debug("scene {0} Starting Terminate with {1} exits", SceneName(), exits.size());
  inExit_ = true;
  // Done before the exits run, so that a press of the back button does not reach a scene that is
  // already leaving.
  UnSubscribeFromBackButtonEvent();

  std::vector<RoutineFactory> sequences;
  for (const auto& exit : exits) {
    if (exit) sequences.push_back(exit->ExitSequence());
  }
  // By the application, as transitions leave this object in the middle of it.
  co_await GameApplication::Instance()->CoroutineFactory()->StartCoroutine(
      EnumerableAction::Parallelize(std::move(sequences)));
  readyToUnload_ = true;
  inExit_ = false;
  pendingExits_.clear();
  SceneLog::Debug("Terminate Done in {0} seconds, {1} frames", watch.Seconds(), watch.Frames());
}

void SceneController::OnSceneClosing() {
  // The order is only reported, not enforced: nothing is stopped when the exits have not ended.
  if (readyToUnload_) {
    SceneLog::Debug("scene {0} received SceneClosing", SceneName());
  } else {
    SceneLog::Warning("scene {0} received SceneClosing without being ready!", SceneName());
  }
}

void SceneController::SubscribeToBackButtonEvent() {
  GameApplication::Instance()->BackButtonService()->AddListener(this);
}

void SceneController::UnSubscribeFromBackButtonEvent() {
  // Init subscribes only after setting this flag, so a scene unloaded before that has nothing to
  // take back.
  if (readyToRun_) GameApplication::Instance()->BackButtonService()->RemoveListener(this);
}

bool SceneController::HandleBackButtonPress() {
  GameApplication::Instance()->BackButtonService()->DefaultBackButtonAction();
  return true;
}

std::shared_ptr<Asset> SceneController::GetResource(const Type& type, const std::string& name,
                                                    bool /*isCascading*/) {
  for (const auto& library : resourceLibraries_) {
    // The controller is a library too, so the search in Init may have found it; asking itself
    // would recurse without end. Otherwise the first library that has the asset wins.
    if (!library || library == this) continue;
    if (auto asset = library->GetResource(type, name, false)) return asset;
  }
  return nullptr;
}

void SceneController::Members(MemberList& list) {
  Orvane::TaskFactory::Members(list);
  list("handleBackButton", handleBackButton);
  list("sceneName", sceneName);
}

}  // namespace Orvane
