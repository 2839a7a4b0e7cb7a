// View: a component with injected members. It finds its context by itself: the nearest one above it,
// otherwise the first one. Below a context its members are set once View::OnCreated() has run, elsewhere only
// once View::OnStarted() has; or earlier, with those of a view above it.
#pragma once

#include "engine/injection/Inject.h"
#include "engine/scene/Component.h"

namespace engine {

class Context;

class View : public Component, public Injected {
 public:
  // Says that the view is of no use without a context. A scene may still be shown by itself, so nothing
  // insists.
  bool needsContext = true;
  // Off when somebody else hands the view to a context.
  bool registersItself = true;

  // A context has filled it.
  bool Registered() const { return isRegistered_; }

  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;

  void Members(MemberList& list) override;

 private:
  friend class Context;
  // None when no object above carries one.
  Context* ContextAbove() const;

  bool isRegistered_ = false;
};

}  // namespace engine
