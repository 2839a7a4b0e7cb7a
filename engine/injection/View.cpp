#include "engine/injection/View.h"

#include "engine/core/Members.h"
#include "engine/injection/Context.h"
#include "engine/scene/SceneObject.h"

namespace engine {

void View::Members(MemberList& list) {
  Component::Members(list);
  list("needsContext", needsContext);
  list("registersItself", registersItself);
}

void View::OnCreated() {
  if (isRegistered_ || !registersItself) return;
  if (Context* context = ContextAbove()) context->AddView(*this);
}

void View::OnStarted() {
  if (isRegistered_ || !registersItself) return;
  if (Context* context = ContextAbove()) {
    context->AddView(*this);
  } else if (const Ref<Context> first = Context::First()) {
    first->AddView(*this);
  }
}

void View::OnDestroyed() {
  if (!isRegistered_) return;
  if (Context* context = ContextAbove()) context->RemoveView(*this);
}

Context* View::ContextAbove() const {
  for (const SceneObject* object = &Host(); object; object = object->ParentObject()) {
    for (const auto& component : object->Components()) {
      const auto* view = As<ContextView>(*component);
      Context* context = view ? view->HeldContext() : nullptr;
      if (context) return context;
    }
  }
  return nullptr;
}

}  // namespace engine
