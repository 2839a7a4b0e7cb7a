#include "game/common/HangingRow.h"

#include <cmath>
#include <numbers>

#include "engine/core/Members.h"
#include "engine/ui/Image.h"
#include "studio/motion/MivoTweenBase.h"
#include "studio/resources/MivoLoad.h"

namespace Game {

void HangingRow::Members(MemberList& list) {
  Component::Members(list);
  list("thing", thing_);
  list("count", count_);
  list("colours", colours_);
  list("times", times_);
}

void HangingRow::OnCreated() {
  for (int i = 0; i < count_; ++i) {
    const auto copy = MivoLoad::Instantiate(thing_, Host().Transform(), TransStayOption::Local);
    if (!copy) return;
    copy->Transform().SetLocalPosition(PlaceOf(i));
    Vary(*copy, static_cast<std::size_t>(i));
  }
}

void HangingRow::Vary(const SceneObject& copy, std::size_t number) const {
  if (!colours_.empty()) copy.Find<Image>()->SetColour(colours_[number % colours_.size()]);
  if (times_.empty()) return;
  MivoTweenBase& tween = *copy.Find<MivoTweenBase>();
  tween.tweenTime = times_[number % times_.size()];
  tween.Tween();  // it has begun already
}

void Garland::Members(MemberList& list) {
  HangingRow::Members(list);
  list("from", from_);
  list("to", to_);
  list("sag", sag_);
}

Vector3 Garland::PlaceOf(int index) const {
  const float share = Count() > 1 ? static_cast<float>(index) / static_cast<float>(Count() - 1) : 0;
  return glm::mix(from_, to_, share) - Vector3(0, 4 * sag_ * share * (1 - share), 0);
}

void Wreath::Members(MemberList& list) {
  HangingRow::Members(list);
  list("radius", radius_);
}

Vector3 Wreath::PlaceOf(int index) const {
  const float turn =
      (static_cast<float>(index) + 0.5f) / static_cast<float>(Count()) * 2 * std::numbers::pi_v<float>;
  return Vector3(std::sin(turn), std::cos(turn), 0) * radius_;
}

}  // namespace Game
