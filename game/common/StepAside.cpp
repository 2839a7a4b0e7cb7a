#include "game/common/StepAside.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"

namespace Game {
namespace {

constexpr float kTime = 0.5f;
constexpr float kLowerEdge = -384;  // of the interface, from its middle
constexpr float kAir = 20;          // on both sides of a crew, where there is room

}  // namespace

void StepAside::Members(MemberList& list) {
  Component::Members(list);
  list("panel", panel_);
  list("camera", camera_);
  list("interface", interface_);
  list("hung", hung_);
  list("wall", wall_);
  list("width", width_);
  list("crew", crew_);
}

void StepAside::OnStarted() {
  for (const auto& object : interface_) places_.push_back(UiRect::Of(*object)->Offset());
  if (hung_) height_ = UiRect::Of(*hung_)->Offset().y;
}

void StepAside::OnFrame() {
  const float target = panel_ && panel_->Show() ? 1.0f : 0.0f, step = Time::Delta() / kTime;
  if (!camera_ || (share_ == target && !hasNewSize_)) return;
  hasNewSize_ = false;
  share_ += std::clamp(target - share_, -step, step);
  const float screen = Canvas::ScreenWidth();
  const float part = share_ * share_ * (3 - 2 * share_);
  const float panel = panel_->Width();
  float least = 1, most = (width_ - screen) / 2;
  if (crew_ > 0) {
    // The crew comes to the middle of the free room. A picture smaller than "reaching" would end before that.
    const float fitting = (screen - panel) / 2 / (crew_ + kAir), reaching = screen / (width_ / 2 + crew_);
    least = std::min(std::max(fitting, reaching), 1.0f);
    most = std::min((width_ * least - screen) / 2, panel / 2);
  }
  const float way = std::max(most, 0.0f) * part, size = 1 - (1 - least) * part;
  // The view becomes wider on the left, beyond the screen's edge, and its middle moves there. The floor stays
  // at the lower edge.
  camera_->SetViewport({-2 * way / screen, 0, 1 + 2 * way / screen, size});
  for (std::size_t i = 0; i < interface_.size(); ++i) {
    const Vector3& place = places_[i];
    UiRect& rect = *UiRect::Of(*interface_[i]);
    rect.SetOffset({place.x * size - way, kLowerEdge + (place.y - kLowerEdge) * size, place.z});
    rect.SetLocalScale(Vector3(size));
  }
  if (wall_) wall_->SetActive(size < 1);
  if (!hung_) return;
  UiRect& rect = *UiRect::Of(*hung_);
  rect.SetOffset({rect.Offset().x, height_ + rect.Size().y * part, rect.Offset().z});
}

}  // namespace Game
