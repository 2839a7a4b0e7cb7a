#include "game/tutorial/RestGuide.h"

#include "engine/input/Input.h"
#include "engine/scene/Time.h"

namespace Game {

void RestGuide::OnFrame(bool isBusy, const Ref<Transform>& parent,
                        const std::function<void(KvGuideManager&)>& point) {
  const bool isShown = restTime_ >= longestRest_;
  if (isBusy || !Input::Touches().empty()) {
    if (isShown && guide_) guide_->Stop();
    restTime_ = 0;
    return;
  }
  restTime_ += Time::Delta();
  if (isShown || restTime_ < longestRest_) return;
  if (!guide_) guide_ = KvGuideManager::Create(parent);
  point(*guide_);
}

}  // namespace Game
