// The base of every view with injected members: popups, buttons, scenes, widgets. Override OnRegister for
// what needs these members, and call the base. It runs once, as soon as a context has filled them;
// OnUnRegister follows when the view is destroyed.
#pragma once

#include <concepts>
#include <string>
#include <vector>

#include "data/GameStateModel.h"
#include "engine/core/Log.h"
#include "engine/injection/Signal.h"
#include "engine/injection/View.h"
#include "foundation/Foundation.h"
#include "kernel/LifeSignals.h"

namespace Orvane {

class GameView : public View {
 public:
  // The context that a view belongs to.
  enum class ViewType { GameView, MainView };

  // The class of the view. Its log lines carry it. Empty until it is registered.
  const std::string& Tag() const { return tag_; }
  void SetTag(std::string tag) { tag_ = std::move(tag); }

  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;

  // Nothing calls these by itself: whoever overrides one also listens, in AddListeners, to startSignal_ or
  // sceneStartSignal_.
  virtual void OnStartGame() {}
  virtual void OnStartScene(const std::string& /*sceneName*/) {}

 protected:
  virtual void RegisterView() { RegisterWithContextType(ViewType::GameView); }
  virtual void RegisterWithContextType(ViewType type);
  virtual void OnRegister();
  virtual void OnUnRegister();
  virtual void SetTag() { tag_ = ClassType().Name(); }
  // Calls the member function at each dispatch, until the view is destroyed.
  template <std::derived_from<SignalBase> S, class T, class F>
  void Listen(const Provided<S>& signal, F T::*method) {
    Listen(*signal, method);
  }
  template <std::derived_from<SignalBase> S, class T, class F>
  void Listen(S& signal, F T::*method) {
    signal.AddListener(static_cast<T*>(this), method);
    heard_.push_back(&signal);
  }

  // To subscribe to signals with Listen. What else is begun there is ended in RemoveListeners.
  virtual void AddListeners() {}
  virtual void RemoveListeners() {}

  Inject<StartSignal> startSignal_{this};
  Inject<StartSceneSignal> sceneStartSignal_{this};
  Inject<GameStateModel> gameStateModel_{this};
  Inject<Logger> logger_{this};

 private:
  void FireRegister();

  std::string tag_;
  std::vector<Ref<SignalBase>> heard_;
  bool isRegisterFired_ = false;
};

// One that outlives scenes: it belongs to the main context.
class MainView : public GameView {
 protected:
  void RegisterView() override { RegisterWithContextType(ViewType::MainView); }
};

}  // namespace Orvane
