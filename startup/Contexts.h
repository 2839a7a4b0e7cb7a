// The two injection contexts of the game. The main context holds what the framework is made of and lives as
// long as the application. The game context is the one that views, scenes and popups belong to: it sees all
// that the main context shares, and what the game binds for itself.
//
// Folders further down add their bindings at the program's start:
//
//   GameContext::AddBindings(&BindStudio);
#pragma once

#include "engine/injection/Context.h"
#include "foundation/Foundation.h"

namespace Orvane {

class IGameApplication;

class BaseContext : public Context {
 public:
  // Binds what a folder brings: classes with context.Binder(), commands with context.Commands().
  using Bindings = void (*)(Context& context);

  using Context::Context;

  void SendStartSignal();
  void SendOnDestroySignal();
};

class MainContext : public BaseContext {
 public:
  explicit MainContext(ContextView& view);
  // They run after the framework's own, in the order of adding, each once for every context that is made.
  static void AddBindings(Bindings bindings);

 private:
  void BindLifeCycle();
  void BindApplication();
  void BindSocial();
  void BindPublishing();
  void BindModels();

  Ref<IGameApplication> container_;
};

// Needs the main context. What it binds for itself takes the place of the framework's.
class GameContext : public BaseContext {
 public:
  explicit GameContext(ContextView& view);
  static void AddBindings(Bindings bindings);
};

}  // namespace Orvane
