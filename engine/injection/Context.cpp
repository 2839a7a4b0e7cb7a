#include "engine/injection/Context.h"

#include "engine/injection/View.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

Ref<Context> first;

}  // namespace

Context::Context(ContextView& view)
    : binder_(std::make_shared<engine::Binder>(first ? first->binder_->shared_
                                                     : std::make_shared<engine::Binder>())),
      commands_(std::make_unique<CommandBinder>(*binder_)) {
  if (!first) first = this;
  binder_->context_ = this;
  binder_->Bind<engine::Binder>().ToValue(*binder_);
  binder_->Bind<CommandBinder>().ToValue(*commands_);
  binder_->Bind<SceneObject>("contextView").ToValue(dynamic_cast<Component&>(view).Host());
}

Context::~Context() {
  // What ends with it may ask for the first context, and must not get half of this one.
  Vanish();
}

Ref<Context> Context::First() {
  return first;
}

void Context::Remove(Context& context) {
  context.isRemoved_ = true;
  if (first == &context) first = nullptr;
}

void Context::AddView(View& view) {
  if (isRemoved_) return;
  Register(view);
  for (const Ref<View>& below : view.Host().FindAll<View>(Scope::All)) {
    if (below) Register(*below);
  }
}

void Context::Register(View& view) {
  if (view.isRegistered_) return;
  binder_->FillView(view, view);
  view.isRegistered_ = true;
}

void Context::RemoveView(View& view) {
  view.isRegistered_ = false;
}

}  // namespace engine
