#include "game/common/NextTaskPopup.h"

#include "engine/core/Members.h"
#include "game/common/ChallengePanel.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/screens/MivoMainController.h"

namespace Game {

void NextTaskPopup::Members(MemberList& list) {
  CommonGenericPopup::Members(list);
  list("disc", disc_);
}

void NextTaskPopup::OnStarted() {
  CommonGenericPopup::OnStarted();
  const auto challenge = GameChallengeControl::CurrentChallengeData();
  const auto task = challenge ? challenge->GetNextTask() : nullptr;
  if (!task) return;
  place_ = task->m_sceneID;
  MivoSprite::SetSprite(*disc_, DiscOf(place_));
}

void NextTaskPopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  CommonGenericPopup::OnButtonClickWithButtonName(buttonName);
  if (buttonName != "NextTask") return;
  const bool isElsewhere = place_ != MivoSceneID::None && place_ != globalData_->CurSceneID();
  isElsewhere ? MivoMainController::EnterScene(place_) : CloseBtnClick();
}

}  // namespace Game
