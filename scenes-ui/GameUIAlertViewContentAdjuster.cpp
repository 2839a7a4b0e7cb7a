#include "scenes-ui/GameUIAlertViewContentAdjuster.h"

#include "engine/core/Members.h"
#include "engine/scene/SceneObject.h"

namespace Orvane {

void GameUIAlertViewContentAdjuster::UpdateContent(const std::string& title, const std::string& message,
                                                   const std::string& buttonOne,
                                                   const std::string& buttonTwo) {
  title_->SetText(title);
  message_->SetText(message);
  buttonOne_->SetText(buttonOne);
  const Ref<SceneObject> first = buttonOne_->Host().Parent(), second = buttonTwo_->Host().Parent();
  Vector3 place = first->Transform().LocalPosition();
  place.x = 0;
  second->SetActive(!buttonTwo.empty());
  if (!buttonTwo.empty()) {
    buttonTwo_->SetText(buttonTwo);
    second->Transform().SetLocalPosition(place + Vector3(buttonOffsetX_, 0, 0));
    place.x = -buttonOffsetX_;
  }
  first->Transform().SetLocalPosition(place);
}

void GameUIAlertViewContentAdjuster::Members(MemberList& list) {
  Component::Members(list);
  list("title", title_);
  list("message", message_);
  list("buttonOne", buttonOne_);
  list("buttonTwo", buttonTwo_);
  list("buttonOffsetX", buttonOffsetX_);
}

}  // namespace Orvane
