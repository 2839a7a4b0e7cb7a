// Objects and arrays of the data tree that others can watch. The tree itself reports nothing: whoever changes
// such an element tells the watchers by InvokeHandlers.
#pragma once

#include <algorithm>
#include <boost/describe/enum.hpp>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "foundation/DataElement.h"

namespace Orvane {

enum class CollectionAction { Add, Move, Remove, Replace, Reset };
BOOST_DESCRIBE_ENUM(CollectionAction, Add, Move, Remove, Replace, Reset)

// Sender, action, old items, new items.
template <class TItem>
using CollectionChangedEventHandler =
    Callback<const DataElement&, CollectionAction, const std::vector<TItem>&, const std::vector<TItem>&>;

// Keeps things alive for as long as it lives itself.
class Retainer {
 public:
  void Retain(std::shared_ptr<const void> object);

 private:
  std::vector<std::shared_ptr<const void>> objects_;
};

template <class Element, class TItem>
class ObservableData : public Element {
 public:
  using Handler = CollectionChangedEventHandler<TItem>;

  // An equal handler again does nothing.
  void Subscribe(const Handler& handler) {
    auto& handlers = watchers_->handlers;
    if (std::find(handlers.begin(), handlers.end(), handler) == handlers.end()) handlers.push_back(handler);
  }
  // Only for as long as the retainer lives.
  void Subscribe(Retainer& target, Handler handler) {
    auto kept = std::make_shared<const Handler>(std::move(handler));
    watchers_->autoReleaseHandlers.push_back(kept);
    target.Retain(std::move(kept));
  }
  void UnSubscribe(const Handler& handler) { std::erase(watchers_->handlers, handler); }
  // Everything that calls this object.
  void UnSubscribe(const Object* target) {
    std::erase_if(watchers_->handlers, [target](const Handler& own) { return own.Target() == target; });
  }

  // Who subscribes or leaves meanwhile counts from the next time on.
  void InvokeHandlers(CollectionAction action, const std::vector<TItem>& newItems,
                      const std::vector<TItem>& oldItems) const {
    std::vector<Handler> all = watchers_->handlers;
    std::erase_if(watchers_->autoReleaseHandlers, [](const auto& handler) { return handler.expired(); });
    for (const auto& handler : watchers_->autoReleaseHandlers) all.push_back(*handler.lock());
    for (const Handler& handler : all) handler(*this, action, oldItems, newItems);
  }

 private:
  struct Watchers {
    std::vector<Handler> handlers;
    std::vector<std::weak_ptr<const Handler>> autoReleaseHandlers;
  };
  std::shared_ptr<Watchers> watchers_ = std::make_shared<Watchers>();
};

using ObservableDataObject = ObservableData<DataObject, DataPair>;
using ObservableDataArray = ObservableData<DataArray, DataElement>;

}  // namespace Orvane
