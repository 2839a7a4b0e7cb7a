#include "game/tutorial/RestGuide.h"

#include <utility>

#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/view/Screen.h"
#include "studio/screens/MivoMainController.h"

namespace Game {

void RestGuide::OnFrame(bool isBusy, const Ref<Transform>& parent,
                        const std::function<void(KvGuideManager&)>& point) {
  const bool isShown = restTime_ >= longestRest_;
  const Rect screen = Screen::SafeArea();
  const bool hasMoved = std::exchange(screen_, screen) != screen;
  if (isBusy || Tamsel::MivoMainController::isPopupShowing() || !Input::Touches().empty()) {
    if (isShown && guide_) guide_->Stop();
    restTime_ = 0;
    return;
  }
  restTime_ += Time::Delta();
  if ((isShown && !hasMoved) || restTime_ < longestRest_) return;
  if (!guide_) guide_ = KvGuideManager::Create(parent);
  point(*guide_);
}

}  // namespace Game
