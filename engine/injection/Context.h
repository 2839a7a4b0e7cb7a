// Context: a part of the program with bindings of its own. Derive from it and bind in the constructor.
//
// The first context that is made brings the binder that all share; those made later join it. A context that
// ends empties the injected members of all that it made, or objects that need each other would never go:
// destructors must not use injected members.
#pragma once

#include <memory>

#include "engine/core/Object.h"
#include "engine/injection/Binder.h"
#include "engine/injection/Command.h"

namespace engine {

class Context;
class View;

// The component round which a context is built, and which holds it. Views below it find the context there.
class ContextView {
 public:
  virtual ~ContextView() = default;
  // None until it is made.
  virtual engine::Context* HeldContext() const = 0;
};

class Context : public Object {
 public:
  // Bound from the start: the Binder, the CommandBinder, and the view's SceneObject under the name
  // "contextView".
  explicit Context(ContextView& view);
  ~Context() override;
  Context(const Context&) = delete;
  Context& operator=(const Context&) = delete;

  // None before one is made and after it has gone.
  static Ref<Context> First();
  // For a context whose view is being destroyed: it takes no more views.
  void Remove(Context& context);

  engine::Binder& Binder() const { return *binder_; }
  CommandBinder& Commands() const { return *commands_; }

  // Fills the view's members and calls its OnInjected(), then does the same for every view below it that is
  // not registered yet, inactive ones too. What is not bound is logged, and that member stays empty.
  void AddView(View& view);
  void RemoveView(View& view);

 private:
  void Register(View& view);

  std::shared_ptr<engine::Binder> binder_;
  std::unique_ptr<CommandBinder> commands_;
  bool isRemoved_ = false;
};

}  // namespace engine
