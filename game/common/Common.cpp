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
  Types::Add<AutoDestroy>("Game.AutoDestroy");
  Types::Add<CanvasBounds>("Game.CanvasBounds");
  Types::Add<ChallengCharacterImageGraber>("Game.ChallengCharacterImageGraber");
  Types::Add<ChallengePanel>("Game.ChallengePanel");
  Types::Add<ChallengeTaskUI>("Game.ChallengeTaskUI");
  Types::Add<ChallengeTrophyButton>("Game.ChallengeTrophyButton");
  Types::Add<CharacterImageGraber>("Game.CharacterImageGraber");
  Types::Add<DebugItem>("Game.DebugItem");
  Types::Add<GameAgeGateDragView>("Game.GameAgeGateDragView");
  Types::Add<GameAgeGateManagerView>("Game.GameAgeGateManagerView");
  Types::Add<GameBounsButtonStateControl>("Game.GameBounsButtonStateControl");
  Types::Add<GameBounsModule>("Game.GameBounsModule");
  Types::Add<GameBounsView>("Game.GameBounsView");
  Types::Add<GameButtonStateControl>("Game.GameButtonStateControl");
  Types::Add<GameDebugSkipRVPopup>("Game.GameDebugSkipRVPopup");
  Types::Add<GameFinishedStarView>("Game.GameFinishedStarView");
  Types::Add<GameGenerateStarView>("Game.GameGenerateStarView");
  Types::Add<GameGoldMoveView>("Game.GameGoldMoveView");
  Types::Add<GameMultiBounsButtonStateControl>("Game.GameMultiBounsButtonStateControl");
  Types::Add<GameNextButtonChange>("Game.GameNextButtonChange");
  Types::Add<GameRateUsPopup>("Game.GameRateUsPopup");
  Types::Add<GameSetUISize>("Game.GameSetUISize");
  Types::Add<GameShowInterstitialButton>("Game.GameShowInterstitialButton");
  Types::Add<GameSoundButton>("Game.GameSoundButton");
  Types::Add<GameStarMoveView>("Game.GameStarMoveView");
  Types::Add<GameUINormalButton>("Game.GameUINormalButton");
  Types::Add<Garland>("Game.Garland");
  Types::Add<GoldScoreBarView>("Game.GoldScoreBarView");
  Types::Add<MivoUITweenScaleButton>("Game.MivoUITweenScaleButton");
  Types::Add<NextTaskPopup>("Game.NextTaskPopup");
  Types::Add<Parade>("Game.Parade");
  Types::Add<PrivacySettingsButton>("Game.PrivacySettingsButton");
  Types::Add<ProgressBarControl>("Game.ProgressBarControl");
  Types::Add<ProgressModule>("Game.ProgressModule");
  Types::Add<RoleFigure>("Game.RoleFigure");
  Types::Add<RoleScorePanelControl>("Game.RoleScorePanelControl");
  Types::Add<SimpleSceneSwitcher>("Game.SimpleSceneSwitcher");
  Types::Add<SpriteAnimation>("Game.SpriteAnimation");
  Types::Add<StepAside>("Game.StepAside");
  Types::Add<Sway>("Game.Sway");
  Types::Add<TaskDialog>("Game.TaskDialog");
  Types::Add<TextPopup>("Game.TextPopup");
  Types::Add<TextUnderLine>("Game.TextUnderLine");
  Types::Add<Wreath>("Game.Wreath");
  GameChallengerData::TakePortrait = [](GameChallengerData& data, RoleGender gender) {
    return ChallengCharacterImageGraber::Instance()->StartGrab(data, gender);
  };
}

}  // namespace Game
