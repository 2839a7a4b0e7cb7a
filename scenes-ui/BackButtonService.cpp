#include "scenes-ui/BackButtonService.h"

#include <algorithm>

#include "engine/device/Application.h"
#include "engine/input/Input.h"
#include "kernel/HalvoCore.h"
#include "kernel/ServiceResolver.h"

namespace Orvane {

void BackButtonService::RemoveListener(const Ref<IBackButtonListener>& listener) {
  const auto found = std::ranges::find(listeners_, listener);
  if (found != listeners_.end()) listeners_.erase(found);
}

void BackButtonService::DefaultBackButtonAction() {
  Application::Quit();
}

std::shared_ptr<ITask> BackButtonService::GetInitializer(const Ref<IServiceResolver>& resolver) {
  return resolver->TaskFactory()->NullTask();
}

void BackButtonService::OnFrame() {
  if (!Input::KeyUp(Key::Escape)) return;
  // Pressed very early, the key has no other taker yet.
  if (halvoCoreServices_ && halvoCoreServices_->OnBackPressed()) return;
  AskListeners();
}

void BackButtonService::AskListeners() {
  std::erase_if(listeners_, [](const auto& listener) { return !listener; });
  // A listener may remove itself and others while it is asked: those are not asked any more.
  const auto asked = listeners_;
  for (auto listener = asked.rbegin(); listener != asked.rend(); ++listener) {
    if (!*listener || !std::ranges::count(listeners_, *listener)) continue;
    if ((*listener)->HandleBackButtonPress()) return;
  }
}

}  // namespace Orvane
