#include "game/shell/Shell.h"

#include "game/activities/dance-studio/GameDanceStudioSceneModule.h"
#include "game/activities/dressup/MivoDressupSceneModule.h"
#include "game/contest/ContestSceneModule.h"
#include "game/shell/ChallengePanel.h"
#include "game/shell/CharacterImageGraber.h"
#include "game/shell/CommonGenericPopup.h"
#include "game/shell/DebugItem.h"
#include "game/shell/GameAgeGate.h"
#include "game/shell/GameBounsView.h"
#include "game/shell/GameButtonStateControl.h"
#include "game/shell/GameCenter.h"
#include "game/shell/GameCoverSceneManage.h"
#include "game/shell/GameDebugSkipRVPopup.h"
#include "game/shell/GameFinishedStarView.h"
#include "game/shell/GameGenerateStarView.h"
#include "game/shell/GameMapSelection.h"
#include "game/shell/GameNextButtonChange.h"
#include "game/shell/GameSceneTransiotion.h"
#include "game/shell/GameStartModule.h"
#include "game/shell/GameStartup.h"
#include "game/shell/GoldScoreBarView.h"
#include "game/shell/IntroSceneManager.h"
#include "game/shell/MapVideoControl.h"
#include "game/shell/MivoUITweenScaleButton.h"
#include "game/shell/PrivacySettingsButton.h"
#include "game/shell/ProfilePopup.h"
#include "game/shell/ProgressBarControl.h"
#include "game/shell/ProgressModule.h"
#include "game/shell/RankList.h"
#include "game/shell/RankPopupControl.h"
#include "game/shell/RoleFigure.h"
#include "game/shell/ShellWidgets.h"
#include "game/shell/SimpleSceneSwitcher.h"
#include "game/shell/Sway.h"
#include "game/shell/TryAgainLockableState.h"
#include "game/tutorial/Tutorial.h"
#include "studio/MivoMainController.h"

void RegisterShellTypes() {
  Types::Add<Game::AchievementRow>("Game.AchievementRow");
  Types::Add<Game::AutoDestroy>("Game.AutoDestroy");
  Types::Add<Game::ChallengePanel>("Game.ChallengePanel");
  Types::Add<Game::ChallengeTaskUI>("Game.ChallengeTaskUI");
  Types::Add<Game::ChallengeTrophyButton>("Game.ChallengeTrophyButton");
  Types::Add<Game::ChallengesPopupUI>("Game.ChallengesPopupUI");
  Types::Add<Game::CharacterImageGraber>("Game.CharacterImageGraber");
  Types::Add<Game::ChallengCharacterImageGraber>("Game.ChallengCharacterImageGraber");
  Types::Add<Game::CountryItemButtton>("Game.CountryItemButtton");
  Types::Add<Game::DebugItem>("Game.DebugItem");
  Types::Add<Game::DeleteVideoButton>("Game.DeleteVideoButton");
  Types::Add<Game::GameAgeGateDragView>("Game.GameAgeGateDragView");
  Types::Add<Game::GameAgeGateManagerView>("Game.GameAgeGateManagerView");
  Types::Add<Game::GameBounsButtonStateControl>("Game.GameBounsButtonStateControl");
  Types::Add<Game::GameBounsModule>("Game.GameBounsModule");
  Types::Add<Game::GameBounsView>("Game.GameBounsView");
  Types::Add<Game::GameButtonStateControl>("Game.GameButtonStateControl");
  Types::Add<Game::GameCenter>("Game.GameCenter");
  Types::Add<Game::GameCoverSceneManage>("Game.GameCoverSceneManage");
  Types::Add<Game::GameDebugSkipRVPopup>("Game.GameDebugSkipRVPopup");
  Types::Add<Game::GameFinishedStarView>("Game.GameFinishedStarView");
  Types::Add<Game::GameGenerateStarView>("Game.GameGenerateStarView");
  Types::Add<Game::GameGoldMoveView>("Game.GameGoldMoveView");
  Types::Add<Game::GameMapBackgrounMoveControl>("Game.GameMapBackgrounMoveControl");
  Types::Add<Game::GameMapButton>("Game.GameMapButton");
  Types::Add<Game::GameMapModule>("Game.GameMapModule");
  Types::Add<Game::GameMapRoleFollowUI>("Game.GameMapRoleFollowUI");
  Types::Add<Game::GameMapSceneManager>("Game.GameMapSceneManager");
  Types::Add<Game::GameMapSelection>("Game.GameMapSelection");
  Types::Add<Game::GameMapUI>("Game.GameMapUI");
  Types::Add<Game::GameMultiBounsButtonStateControl>("Game.GameMultiBounsButtonStateControl");
  Types::Add<Game::GameNextButtonChange>("Game.GameNextButtonChange");
  Types::Add<Game::GameRateUsPopup>("Game.GameRateUsPopup");
  Types::Add<Game::GameSceneTransiotion>("Game.GameSceneTransiotion");
  Types::Add<Game::GameSetUISize>("Game.GameSetUISize");
  Types::Add<Game::GameShowInterstitialButton>("Game.GameShowInterstitialButton");
  Types::Add<Game::GameSoundButton>("Game.GameSoundButton");
  Types::Add<Game::GameStarMoveView>("Game.GameStarMoveView");
  Types::Add<Game::GameStartModule>("Game.GameStartModule");
  Types::Add<Game::GameStartup>("Game.GameStartup");
  Types::Add<Game::GameUINormalButton>("Game.GameUINormalButton");
  Types::Add<Game::GameVideoModul>("Game.GameVideoModul");
  Types::Add<Game::GoldScoreBarView>("Game.GoldScoreBarView");
  Types::Add<Game::IntroSceneManager>("Game.IntroSceneManager");
  Types::Add<Game::MapVideoControl>("Game.MapVideoControl");
  Types::Add<Game::MapVideoItem>("Game.MapVideoItem");
  Types::Add<Game::MivoUITweenScaleButton>("Game.MivoUITweenScaleButton");
  Types::Add<Game::PrivacySettingsButton>("Game.PrivacySettingsButton");
  Types::Add<Game::ProfilePopup>("Game.ProfilePopup");
  Types::Add<Game::ProfileTrophy>("Game.ProfileTrophy");
  Types::Add<Game::ProgressBarControl>("Game.ProgressBarControl");
  Types::Add<Game::ProgressModule>("Game.ProgressModule");
  Types::Add<Game::RankItemButton>("Game.RankItemButton");
  Types::Add<Game::RankList>("Game.RankList");
  Types::Add<Game::RankPopup>("Game.RankPopup");
  Types::Add<Game::RankPopupControl>("Game.RankPopupControl");
  Types::Add<Game::RankRecordTimeView>("Game.RankRecordTimeView");
  Types::Add<Game::RoleFigure>("Game.RoleFigure");
  Types::Add<Game::SimpleSceneSwitcher>("Game.SimpleSceneSwitcher");
  Types::Add<Game::ShapingNamePopup>("Game.ShapingNamePopup");
  Types::Add<Game::SpriteAnimation>("Game.SpriteAnimation");
  Types::Add<Game::Sway>("Game.Sway");
  Types::Add<Game::SwitchRolePopup>("Game.SwitchRolePopup");
  Types::Add<Game::TaskDialog>("Game.TaskDialog");
  Types::Add<Game::TextPopup>("Game.TextPopup");
  Types::Add<Game::TextUnderLine>("Game.TextUnderLine");
  Types::Add<Game::TryAgainLockableState>("Game.TryAgainLockableState");
  Types::Add<Game::VideoPlayButton>("Game.VideoPlayButton");
  Types::Add<Game::ViewAchievementsPopup>("Game.ViewAchievementsPopup");
  Game::RegisterContestTypes();
  Game::RegisterDanceStudioTypes();
  Game::RegisterDressupTypes();
  Game::RegisterTutorialTypes();
  Tamsel::MivoMainController::SetStartModuleType(TypeOf<Game::GameStartModule>());
}
