#include "game/common/GameNextButtonChange.h"

#include "engine/ui/Image.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/resources/MivoLoad.h"

namespace Game {
namespace {

std::string IconOf(MivoSceneID scene) {
  switch (scene) {
    case MivoSceneID::Makeup:
      return "UI/icon_Beauty Shop_01";
    case MivoSceneID::DressUp:
      return "UI/icon_clothes_01";
    case MivoSceneID::DanceStudio:
      return "UI/icon_dance_01";
    case MivoSceneID::Clinic:
      return "UI/icon_doctor_01";
    case MivoSceneID::Photo:
      return "UI/icon_selfie_01";
    case MivoSceneID::Spa:
      return "UI/icon_spa_01";
    case MivoSceneID::TeamClub:
      return "UI/icon_teamclub_01";
    default:
      return "common_btn_yes_01";
  }
}

}  // namespace

void GameNextButtonChange::OnActivated() {
  GameView::OnActivated();
  if (const auto image = Host().Get<Image>()) MivoSprite::SetSprite(*image, GetButtonNextSpr());
  MivoLoad::Instantiate("particle_getfree", Host().Transform(), TransStayOption::Local);
}

std::string GameNextButtonChange::GetButtonNextSpr() {
  MivoSceneID next = MivoSceneID::None;
  if (gameGlobalData_) {
    const MivoSceneID scene = gameGlobalData_->CurSceneID();
    const auto challenge = GameChallengeControl::CurrentChallengeData();
    const auto task = challenge && challenge->CheckHasTask(scene) ? challenge->GetNextTask(scene) : nullptr;
    if (task) next = task->m_sceneID;
  }
  return IconOf(next);
}

}  // namespace Game
