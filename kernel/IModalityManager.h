// Popups: one is on top, others wait below or behind it. Who wants to show one makes a handle for it and
// hands that to the manager.
#pragma once

#include <boost/describe/enum.hpp>
#include <memory>
#include <string>

#include "kernel/Service.h"

namespace Orvane {

// What lies behind a popup.
enum class IModalMaskType { Masked, CloseOnOutSideTap, NonMasked };
BOOST_DESCRIBE_ENUM(IModalMaskType, Masked, CloseOnOutSideTap, NonMasked)

// Handles are engine objects.
class IModalHandle {
 public:
  virtual ~IModalHandle() = default;

  virtual Event<Ref<IModalHandle>>& CloseCompleteEvent() = 0;
  virtual Event<>& OpenHandlerEvent() = 0;
  virtual Event<>& CloseHandlerEvent() = 0;

  virtual IModalMaskType MaskType() const = 0;
  virtual void SetMaskType(IModalMaskType maskType) = 0;
  // The object below which the popup is placed.
  virtual Ref<SceneObject> Parent() const = 0;
  virtual void SetParent(const Ref<SceneObject>& parent) = 0;
  virtual std::string Name() const = 0;

  virtual void Open() = 0;
  virtual void Close() = 0;
  virtual void MoveToBackground() = 0;
  virtual void RetunToForeground() = 0;
  // Gives the popup's object back.
  virtual void Destroy() = 0;
};

class IModalityManager : public virtual IService {
 public:
  // Gives the handle back. "isOverriding" shows the popup at once in place of the present one, "isStacking"
  // as well; with both the present one stays visible. With neither it waits until the others are closed.
  virtual std::shared_ptr<IModalHandle> Add(std::shared_ptr<IModalHandle> handle, bool isOverriding,
                                            bool isStacking) = 0;
  virtual bool IsModalPresent() const = 0;
  // Of the popup on top; empty without one.
  virtual std::string ModalName() const = 0;
  virtual void CloseAllModals() = 0;
};

// Shows nothing.
class NullModalityManager : public NullService, public IModalityManager {
 public:
  std::shared_ptr<IModalHandle> Add(std::shared_ptr<IModalHandle> handle, bool /*isOverriding*/,
                                    bool /*isStacking*/) override {
    return handle;
  }
  bool IsModalPresent() const override { return true; }
  std::string ModalName() const override { return "NullModal"; }
  void CloseAllModals() override {}
};

}  // namespace Orvane
