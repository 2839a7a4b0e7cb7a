/*
 * Binds callbacks to their targets and keeps an event's handlers in a list that is copied on
 * change: edits go through Own, so a Raise that holds a snapshot walks on undisturbed.
 */
#include "engine/core/Event.h"

namespace engine {

void CallbackBase::Body::Bind(const Object* object, MethodBits bits) {
  key = object;
  isMethod = true;
  if (object) target = object->Hold();
  method = bits;
}

void CallbackBase::Body::Keep(const std::shared_ptr<const void>& keeper) {
  if (!keeper) return;
  // Shares ownership with the keeper but points to the Object; target must be read before it is
  // cleared.
  kept = std::shared_ptr<Object>(keeper, target.Target());
  target = AnchorHold();
}

bool CallbackBase::Equals(const CallbackBase& other) const {
  if (body_ == other.body_) return true;
  return body_ && other.body_ && body_->isMethod && body_->method == other.body_->method &&
         Target() == other.Target() && typeid(*body_) == typeid(*other.body_);
}

std::vector<CallbackBase>& EventBase::Own() {
  if (!handlers_) {
    handlers_ = std::make_shared<std::vector<CallbackBase>>();
  } else if (handlers_.use_count() > 1) {
    handlers_ = std::make_shared<std::vector<CallbackBase>>(*handlers_);
  }
  return *handlers_;
}

void EventBase::AddHandler(CallbackBase handler) {
  if (!handler) return;
  auto& own = Own();
  // Who forgets to leave must not fill the memory.
  if (own.size() == own.capacity()) std::erase_if(own, [](const CallbackBase& old) { return old.Gone(); });
  own.push_back(std::move(handler));
}

void EventBase::RemoveHandler(const CallbackBase& handler) {
  if (!handlers_) return;
  // From the end, so that the last equal handler goes. Own is called only after a match: a miss
  // copies nothing, and the index fits the copy.
  for (std::size_t i = handlers_->size(); i-- > 0;) {
    if (!(*handlers_)[i].Equals(handler)) continue;
    auto& own = Own();
    own.erase(own.begin() + static_cast<std::ptrdiff_t>(i));
    return;
  }
}

}  // namespace engine
