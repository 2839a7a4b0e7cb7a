#include "game/contest/Contest.h"

#include "game/contest/ContestCamera.h"
#include "game/contest/ContestCategoryButton.h"
#include "game/contest/ContestData.h"
#include "game/contest/ContestDesignStageControl.h"
#include "game/contest/ContestEffect.h"
#include "game/contest/ContestEffectControl.h"
#include "game/contest/ContestFrontRow.h"
#include "game/contest/ContestItemButton.h"
#include "game/contest/ContestPlayDanceUIControl.h"
#include "game/contest/ContestResultShow.h"
#include "game/contest/ContestSceneManager.h"
#include "game/contest/ContestSceneModule.h"
#include "game/contest/ContestWidgets.h"
#include "game/contest/GameCameraAniControl.h"
#include "game/contest/GameDanceSelectDanceUIControl.h"
#include "game/contest/GameDanceSelectSkillItemButton.h"
#include "game/contest/GameDanceSkillListItemButton.h"
#include "game/contest/GameDanceVideoPopup.h"
#include "game/contest/GameDanceVideoSavePopup.h"
#include "game/contest/GameFollowName.h"
#include "game/contest/GameMusicPopups.h"
#include "game/contest/GameMusicSongItem.h"
#include "game/contest/GamePauseButtonView.h"
#include "game/contest/GameRecordManage.h"
#include "game/contest/GameTalkControl.h"
#include "game/contest/PausePopup.h"
#include "game/contest/PlayDanceCommonTool.h"
#include "game/contest/PlayerPositionControl.h"
#include "game/contest/ResultViews.h"
#include "game/contest/ScorePanelControl.h"
#include "game/contest/ShowModelFadeView.h"
#include "game/contest/TeamControl.h"
#include "game/contest/TrophyPopupControl.h"
#include "game/contest/VSPanelControl.h"

namespace Game {

void RegisterContestTypes() {
  Types::AddAll<
      AppleMusicSoundControl, CircleEffect, ContestCamera, ContestCategoryButton, ContestDesignStageControl,
      ContestEffect, ContestEffectButton, ContestEffectControl, ContestEventTipsControl, ContestFrontRow,
      ContestItemButton, ContestPlayDanceUIControl, ContestResultShow, ContestSceneManager,
      ContestSceneModule, DebugButtonControl, DebugFunction, DummyDancerControl, FinalScorePopup, FlagControl,
      FollowNameControl, FootEffect, FootSoundControl, GameCameraAniControl, GameDanceDeleteSkillButton,
      GameDanceNextButton, GameDanceSelectDanceUIControl, GameDanceSelectSkillItemButton,
      GameDanceShowSkillButton, GameDanceSkillListItemButton, GameDanceVideoPopup, GameDanceVideoSavePopup,
      GameFollowName, GameMusicControl, GameMusicModule, GameMusicMutePopupView, GameMusicPopupButton,
      GameMusicSongItem, GamePauseButtonView, GameRecordManage, GameTalkControl, MainDancerControl,
      MivoUIPopupView, MouseFollowRotation, NoStarPopup, NodeControl, PausePopup, PlayDanceCommonTool,
      PlayerPositionControl, PrizePanelControl, ResultPopup, ScoreEffectControl, ScorePanelControl,
      ScoreProgress, ScoreProgressControl, SelectSkillBonusButton, ShowDragMedalUIView, ShowModelFadeView,
      ShowNpcMedal, SkillPanelControl, TargetTrophy, TeamControl, TournamentWinPopup, TrophyPopupControl,
      TurnPanelControl, VSPanelControl, VSTeamHeadControl, WinnerAnimControl, WinnerFollowName>();
}

}  // namespace Game
