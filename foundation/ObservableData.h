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

class IRetainer {
 public:
  virtual ~IRetainer() = default;
  virtual void Retain(std::shared_ptr<const void> object) = 0;
};

// Keeps things alive for as long as it lives itself.
class Retainer : public IRetainer {
 public:
  void Retain(std::shared_ptr<const void> object) override;

 private:
  std::vector<std::shared_ptr<const void>> objects_;
};

template <class THandler>
class IPublisher {
 public:
  virtual ~IPublisher() = default;
  // An equal handler again does nothing.
  virtual void Subscribe(const THandler& handler) = 0;
  // Only for as long as the retainer lives.
  virtual void Subscribe(IRetainer& target, THandler handler) = 0;
  virtual void UnSubscribe(const THandler& handler) = 0;
  // Everything that calls this object.
  virtual void UnSubscribe(const Object* target) = 0;
};

template <class TItem>
using INotifyCollectionChanged = IPublisher<CollectionChangedEventHandler<TItem>>;

template <class Element, class TItem>
class ObservableData : public Element, public INotifyCollectionChanged<TItem> {
 public:
  using Handler = CollectionChangedEventHandler<TItem>;

  void Subscribe(const Handler& handler) override {
    auto& handlers = watchers_->handlers;
    if (std::find(handlers.begin(), handlers.end(), handler) == handlers.end()) handlers.push_back(handler);
  }
  void Subscribe(IRetainer& target, Handler handler) override {
    auto kept = std::make_shared<const Handler>(std::move(handler));
    watchers_->autoReleaseHandlers.push_back(kept);
    target.Retain(std::move(kept));
  }
  void UnSubscribe(const Handler& handler) override { std::erase(watchers_->handlers, handler); }
  void UnSubscribe(const Object* target) override {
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
