#include "engine/injection/Context.h"

#include <vector>

#include "engine/injection/View.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

Ref<Context> first;

// Those below an object that no context has filled yet. Mostly there are none: each button is a view.
void FindNew(const SceneObject& object, std::vector<Ref<View>>& found) {
  for (const auto& component : object.Components()) {
    View* view = As<View>(*component);
    if (view && !view->Registered()) found.emplace_back(view);
  }
  for (const auto& child : object.Children()) FindNew(*child, found);
}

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
  std::vector<Ref<View>> below;
  FindNew(view.Host(), below);
  for (const Ref<View>& one : below) {
    if (one) Register(*one);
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
