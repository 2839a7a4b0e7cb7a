#pragma once

#include <vector>

#include "kernel/IBackButtonService.h"
#include "scenes-ui/GameView.h"

namespace Orvane {

class IHalvoCoreServices;

// Hears the back key when it is let go. A full-screen ad gets it first.
class BackButtonService : public MainView, public IBackButtonService {
 public:
  void AddListener(const Ref<IBackButtonListener>& listener) override { listeners_.push_back(listener); }
  void RemoveListener(const Ref<IBackButtonListener>& listener) override;
  void DefaultBackButtonAction() override;
  std::shared_ptr<ITask> GetInitializer(const Ref<IServiceResolver>& resolver) override;

  void OnFrame() override;

 private:
  void AskListeners();

  Inject<IHalvoCoreServices> halvoCoreServices_{this};
  std::vector<Ref<IBackButtonListener>> listeners_;  // one may stand here twice
};

}  // namespace Orvane
