#include "scenes-ui/GameView.h"

#include "kernel/GameApplication.h"
#include "kernel/InjectionContexts.h"

namespace Orvane {
namespace {

// Looked up once: every view asks, and a list brings a hundred at a time.
const Ref<IInjectionContexts>& Contexts() {
  static Ref<IInjectionContexts> contexts;
  if (contexts) return contexts;
  const Ref<IGameApplication> application = GameApplication::IfPresent();
  if (application) contexts = application->GetComponent<IInjectionContexts>();
  return contexts;
}

}  // namespace

void GameView::RegisterWithContextType(ViewType type) {
  if (Registered()) return;
  const Ref<IInjectionContexts>& contexts = Contexts();
  if (!contexts) return;
  const Ref<Context> context = type == ViewType::MainView ? contexts->MainContext() : contexts->GameContext();
  if (context) {
    context->AddView(*this);
  } else if (type == ViewType::GameView) {
    Log::Error("Error loading game context, Game Root (the bootstrap) is null");
  }
}

void GameView::OnCreated() {
  RegisterView();
  View::OnCreated();
  FireRegister();
}

void GameView::OnStarted() {
  View::OnStarted();
  FireRegister();
}

void GameView::FireRegister() {
  if (!Registered() || isRegisterFired_) return;
  isRegisterFired_ = true;
  OnRegister();
}

void GameView::OnRegister() {
  AddListeners();
  SetTag();
}

void GameView::OnDestroyed() {
  if (Registered()) OnUnRegister();
  View::OnDestroyed();
}

void GameView::OnUnRegister() {
  // When the program ends, the contexts may have gone before the view.
  const Ref<IInjectionContexts>& contexts = Contexts();
  if (const Ref<Context> context = contexts ? contexts->GameContext() : nullptr) context->RemoveView(*this);
  RemoveListeners();
  for (const Ref<SignalBase>& signal : heard_) {
    if (signal) signal->RemoveListenersOf(*this);
  }
}

}  // namespace Orvane
