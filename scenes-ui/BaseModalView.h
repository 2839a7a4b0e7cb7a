// The injected part of a popup, beside its AppModalView. From the end of its opening to the end of its
// closing the back key closes the popup; both moments are announced with the name of its object.
#pragma once

#include <string>

#include "scenes-ui/AppModalView.h"
#include "scenes-ui/BackButtonView.h"

namespace Orvane {

class BaseModalView : public BackButtonView {
 public:
  virtual std::string GetId();
  void CloseModalView();

  void OnCreated() override;
  void Members(MemberList& list) override;

 protected:
  void AddListeners() override;
  bool OnBackButtonPress() override;
  virtual void OnModalOpenComplete();
  virtual void OnModalCloseComplete();

  Inject<ModalClosedSignal> modalClosedSignal_{this};
  Inject<ModalOpenedSignal> modalOpenedSignal_{this};

  Ref<AppModalView> appModalView_;
};

}  // namespace Orvane
