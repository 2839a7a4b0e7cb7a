#include "game/common/StepAside.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"

namespace Game {
namespace {

constexpr float kTime = 0.5f;
constexpr float kBody = 116;  // from its middle to its side

}  // namespace

void StepAside::Members(MemberList& list) {
  Component::Members(list);
  list("panel", panel_);
  list("camera", camera_);
  list("interface", interface_);
  list("hung", hung_);
  list("width", width_);
  list("longest", longest_);
}

void StepAside::OnStarted() {
  for (const auto& object : interface_) places_.push_back(UiRect::Of(*object)->Offset().x);
  if (hung_) height_ = UiRect::Of(*hung_)->Offset().y;
}

void StepAside::OnFrame() {
  const float target = panel_ && panel_->Show() ? 1.0f : 0.0f, step = Time::Delta() / kTime;
  if (!camera_ || share_ == target) return;
  share_ += std::clamp(target - share_, -step, step);
  const float screen = Canvas::ScreenWidth();
  const float part = share_ * share_ * (3 - 2 * share_);
  const float most = std::min({(width_ - screen) / 2, longest_, screen / 2 + kept_ - kBody});
  const float way = std::max(most, 0.0f) * part;
  // The view becomes wider on the left, beyond the screen's edge, and its middle moves there.
  camera_->SetViewport({-2 * way / screen, 0, 1 + 2 * way / screen, 1});
  for (std::size_t i = 0; i < interface_.size(); ++i) {
    UiRect& rect = *UiRect::Of(*interface_[i]);
    rect.SetOffset({places_[i] - way, rect.Offset().y, rect.Offset().z});
  }
  if (!hung_) return;
  UiRect& rect = *UiRect::Of(*hung_);
  rect.SetOffset({rect.Offset().x, height_ + rect.Size().y * part, rect.Offset().z});
}

}  // namespace Game
