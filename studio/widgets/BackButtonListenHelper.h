#pragma once

#include <boost/describe/enum.hpp>

#include "scenes-ui/BackButtonView.h"
#include "studio/Studio.h"

namespace Tamsel {

// A panel that is closed by the phone's back key.
class IBackButtonOwner {
 public:
  virtual ~IBackButtonOwner() = default;
  virtual bool IsShowed() const = 0;
  // Nobody behind the panel gets the key.
  virtual bool IsBackButtonHeld() const = 0;
  virtual void TriggerCloseButton() = 0;
};

// Hears the back key for the panel on its object. Who listens last is asked first.
class BackButtonListenHelper : public BackButtonView {
 public:
  enum class ListenStartPoint { OnRegister, OnStart, AfterStart };
  BOOST_DESCRIBE_NESTED_ENUM(ListenStartPoint, OnRegister, OnStart, AfterStart)

  void RegisterListener(ListenStartPoint startPoint);
  void UnRegisterListener();

  Ref<IBackButtonOwner> Owner();
  bool IsBackButtonHeld();
  void TriggerCloseButton();

  void OnStarted() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  void RemoveListeners() override;
  bool OnBackButtonPress() override;

 private:
  ListenStartPoint listenStartPoint_ = ListenStartPoint::OnRegister;
  bool isListening_ = false;
  Ref<IBackButtonOwner> owner_;
};

}  // namespace Tamsel
