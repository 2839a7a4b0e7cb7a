// Component: what gives a scene object its behaviour. Override the handlers that you need.
//
// The engine calls them in a fixed order: parents before children, siblings in order, components in the order
// in which they were added. Frame handlers keep that order until one is switched off: it comes back last. An
// exception ends only the handler that threw it.
#pragma once

#include <any>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/Object.h"
#include "engine/core/Types.h"
#include "engine/scene/Routine.h"

namespace engine {

class MemberList;
class SceneObject;

class Component : public Object {
 public:
  using Family = Component;

  // Once, inside Add, Instantiate or the scene load. Objects inactive in a file wait for their first
  // activation.
  virtual void OnCreated() {}
  // Each time "active in the hierarchy and enabled" changes.
  virtual void OnActivated() {}
  virtual void OnDeactivated() {}
  // Once, before the first frame handler.
  virtual void OnStarted() {}
  virtual void OnFixedStep() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  // Once, if OnCreated ran. All objects that go together still exist.
  virtual void OnDestroyed() {}

  virtual void OnFocus(bool /*hasFocus*/) {}
  virtual void OnPause(bool /*isPaused*/) {}
  virtual void OnQuit() {}
  virtual void OnSceneLoaded(int /*index*/) {}
  // The screen has another size or safe area, and everything is laid out for it. Never before OnStarted; who
  // was off meanwhile hears nothing.
  virtual void OnResized() {}

  // The stored members, which scenes and templates fill. Call the base class's first.
  void Members(MemberList& list) override;

  // The scene object that carries this component.
  SceneObject& Host() const { return *host_; }
  const Type& ClassType() const { return *type_; }

  bool Enabled() const { return isEnabled_; }
  // Stops handlers and events, not routines.
  void SetEnabled(bool enabled);
  // Enabled, and active in the hierarchy.
  bool IsOn() const;
  // On, and not about to be destroyed: gets pointer events and frame handlers.
  bool TakesEvents() const;

  // Runs a function that the component lists with list.Operation; false when it lists none of that name.
  bool Call(std::string_view operation, const std::any& value = {});

  // Runs the first step inside the call. On an inactive object nothing runs, of which a warning tells, and
  // the handle has ended.
  RoutineHandle Run(Routine routine, std::string name = "");
  void Stop(const RoutineHandle& handle);
  void Stop(std::string_view name);
  void StopAll();

  std::string Describe() const override;

  template <class T>
  static constexpr std::uint32_t HandlersOf();

 private:
  friend class SceneObject;
  friend class World;
  friend class RoutineRunner;
  friend class TemplateReader;

  enum Handler : std::uint32_t { kStarted = 1, kFixedStep = 2, kFrame = 4, kLateFrame = 8 };

  // Bring the component to where its object and its flag say that it should be.
  void Refresh();
  void Create();

  SceneObject* host_ = nullptr;
  const Type* type_ = nullptr;
  RoutineRecord* routines_ = nullptr;
  std::int64_t birth_ = 0;                // order of creation
  std::int64_t batch_ = 0;                // the load it came with
  std::int32_t order_ = 0;                // moves its start handler within that load
  std::int32_t slots_[3] = {-1, -1, -1};  // places in the frame lists
  bool isEnabled_ = true;
  bool isCreated_ = false;    // OnCreated ran
  bool isActivated_ = false;  // OnActivated ran last
  bool isStarted_ = false;
  bool isDoomed_ = false;  // to be destroyed by itself at the end of this frame
  bool isEnding_ = false;  // the end handlers have begun: it is not switched on any more
  bool isGone_ = false;    // the end handlers ran
  bool isEnded_ = false;   // out of the world, waiting for its memory to go
};

// Which frame handlers T overrides, so that the others cost nothing. One that cannot be looked at counts.
template <class T>
constexpr std::uint32_t Component::HandlersOf() {
  std::uint32_t handlers = 0;
  if constexpr (!requires { requires std::same_as<decltype(&T::OnStarted), void (Component::*)()>; })
    handlers |= kStarted;
  if constexpr (!requires { requires std::same_as<decltype(&T::OnFixedStep), void (Component::*)()>; })
    handlers |= kFixedStep;
  if constexpr (!requires { requires std::same_as<decltype(&T::OnFrame), void (Component::*)()>; })
    handlers |= kFrame;
  if constexpr (!requires { requires std::same_as<decltype(&T::OnLateFrame), void (Component::*)()>; })
    handlers |= kLateFrame;
  return handlers;
}

}  // namespace engine
