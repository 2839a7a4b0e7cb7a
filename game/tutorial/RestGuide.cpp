#include "game/tutorial/RestGuide.h"

#include <utility>

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/view/Screen.h"
#include "foundation/Lists.h"
#include "game/common/GameGenericSceneBase.h"
#include "studio/screens/MivoGenericPopupBase.h"

namespace Game {

void RestGuide::OnFrame(bool isBusy, const Ref<Transform>& parent,
                        const std::function<void(KvGuideManager&)>& point) {
  const bool isShown = restTime_ >= longestRest_;
  const Rect screen = Screen::SafeArea();
  const bool hasMoved = std::exchange(screen_, screen) != screen;
  const auto popup = parent ? parent->Host().FindAbove<Tamsel::MivoGenericPopupBase>() : nullptr;
  const bool isCovered = popup ? popup->IsClosing() : GameGenericSceneBase::IsSceneCovered();
  if (isBusy || isCovered || !Input::HandsRest()) {
    if (isShown && guide_) guide_->Stop();
    restTime_ = 0;
    return;
  }
  restTime_ += Time::Delta();
  if ((isShown && !hasMoved) || restTime_ < longestRest_) return;
  if (!guide_) guide_ = KvGuideManager::Create(parent);
  point(*guide_);
}

void RestGuide::OnFrame(const Ref<SceneObject>& button, const Ref<Transform>& parent) {
  OnFrame(!button || !button->ActiveInHierarchy(), parent,
          [&button](KvGuideManager& guide) { guide.ShowHandClick(*button); });
}

// ---- RestHand

void RestHand::Members(MemberList& list) {
  Component::Members(list);
  list("buttons", buttons_);
  list("unless", unless_);
}

void RestHand::OnFrame() {
  const auto next =
      Orvane::FirstWhere(buttons_, [](const auto& button) { return button.ActiveInHierarchy(); });
  guide_.OnFrame(unless_ && unless_->Active() ? nullptr : next, Host().Transform());
}

}  // namespace Game
