#include "game/common/Common.h"

#include "game/common/ChallengePanel.h"
#include "game/common/ChallengeTrophyButton.h"
#include "game/common/CharacterImageGraber.h"
#include "game/common/CommonGenericPopup.h"
#include "game/common/CommonWidgets.h"
#include "game/common/DebugItem.h"
#include "game/common/GameAgeGate.h"
#include "game/common/GameBounsView.h"
#include "game/common/GameButtonStateControl.h"
#include "game/common/GameDebugSkipRVPopup.h"
#include "game/common/GameFinishedStarView.h"
#include "game/common/GameGenerateStarView.h"
#include "game/common/GameNextButtonChange.h"
#include "game/common/GoldScoreBarView.h"
#include "game/common/HangingRow.h"
#include "game/common/MivoUITweenScaleButton.h"
#include "game/common/NextTaskPopup.h"
#include "game/common/Parade.h"
#include "game/common/PrivacySettingsButton.h"
#include "game/common/ProgressBarControl.h"
#include "game/common/ProgressModule.h"
#include "game/common/RoleFigure.h"
#include "game/common/RoleScorePanelControl.h"
#include "game/common/SimpleSceneSwitcher.h"
#include "game/common/StepAside.h"
#include "game/common/Sway.h"
#include "game/progress/GameChallengerData.h"

namespace Game {

void RegisterCommonTypes() {
  Types::AddAll<AutoDestroy, CanvasBounds, ChallengCharacterImageGraber, ChallengePanel, ChallengeTaskUI,
                ChallengeTrophyButton, CharacterImageGraber, DebugItem, GameAgeGateDragView,
                GameAgeGateManagerView, GameBounsButtonStateControl, GameBounsModule, GameBounsView,
                GameButtonStateControl, GameDebugSkipRVPopup, GameFinishedStarView, GameGenerateStarView,
                GameGoldMoveView, GameMultiBounsButtonStateControl, GameNextButtonChange, GameRateUsPopup,
                GameSetUISize, GameShowInterstitialButton, GameSoundButton, GameStarMoveView,
                GameUINormalButton, Garland, GoldScoreBarView, MivoUITweenScaleButton, NextTaskPopup, Parade,
                PrivacySettingsButton, ProgressBarControl, ProgressModule, RoleFigure, RoleScorePanelControl,
                SimpleSceneSwitcher, SpriteAnimation, StepAside, Sway, TaskDialog, TextPopup, TextUnderLine,
                Wreath>();
  GameChallengerData::TakePortrait = [](GameChallengerData& data, RoleGender gender) {
    return ChallengCharacterImageGraber::Instance()->StartGrab(data, gender);
  };
}

}  // namespace Game
