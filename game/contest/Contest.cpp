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
  Types::Add<AppleMusicSoundControl>("Game.AppleMusicSoundControl");
  Types::Add<CircleEffect>("Game.CircleEffect");
  Types::Add<ContestCamera>("Game.ContestCamera");
  Types::Add<ContestCategoryButton>("Game.ContestCategoryButton");
  Types::Add<ContestDesignStageControl>("Game.ContestDesignStageControl");
  Types::Add<ContestEffect>("Game.ContestEffect");
  Types::Add<ContestEffectButton>("Game.ContestEffectButton");
  Types::Add<ContestEffectControl>("Game.ContestEffectControl");
  Types::Add<ContestEventTipsControl>("Game.ContestEventTipsControl");
  Types::Add<ContestFrontRow>("Game.ContestFrontRow");
  Types::Add<ContestItemButton>("Game.ContestItemButton");
  Types::Add<ContestPlayDanceUIControl>("Game.ContestPlayDanceUIControl");
  Types::Add<ContestResultShow>("Game.ContestResultShow");
  Types::Add<ContestSceneManager>("Game.ContestSceneManager");
  Types::Add<ContestSceneModule>("Game.ContestSceneModule");
  Types::Add<DebugButtonControl>("Game.DebugButtonControl");
  Types::Add<DebugFunction>("Game.DebugFunction");
  Types::Add<DummyDancerControl>("Game.DummyDancerControl");
  Types::Add<FinalScorePopup>("Game.FinalScorePopup");
  Types::Add<FlagControl>("Game.FlagControl");
  Types::Add<FollowNameControl>("Game.FollowNameControl");
  Types::Add<FootEffect>("Game.FootEffect");
  Types::Add<FootSoundControl>("Game.FootSoundControl");
  Types::Add<GameCameraAniControl>("Game.GameCameraAniControl");
  Types::Add<GameDanceDeleteSkillButton>("Game.GameDanceDeleteSkillButton");
  Types::Add<GameDanceNextButton>("Game.GameDanceNextButton");
  Types::Add<GameDanceSelectDanceUIControl>("Game.GameDanceSelectDanceUIControl");
  Types::Add<GameDanceSelectSkillItemButton>("Game.GameDanceSelectSkillItemButton");
  Types::Add<GameDanceShowSkillButton>("Game.GameDanceShowSkillButton");
  Types::Add<GameDanceSkillListItemButton>("Game.GameDanceSkillListItemButton");
  Types::Add<GameDanceVideoPopup>("Game.GameDanceVideoPopup");
  Types::Add<GameDanceVideoSavePopup>("Game.GameDanceVideoSavePopup");
  Types::Add<GameFollowName>("Game.GameFollowName");
  Types::Add<GameMusicControl>("Game.GameMusicControl");
  Types::Add<GameMusicModule>("Game.GameMusicModule");
  Types::Add<GameMusicMutePopupView>("Game.GameMusicMutePopupView");
  Types::Add<GameMusicPopupButton>("Game.GameMusicPopupButton");
  Types::Add<GameMusicSongItem>("Game.GameMusicSongItem");
  Types::Add<GamePauseButtonView>("Game.GamePauseButtonView");
  Types::Add<GameRecordManage>("Game.GameRecordManage");
  Types::Add<GameTalkControl>("Game.GameTalkControl");
  Types::Add<MainDancerControl>("Game.MainDancerControl");
  Types::Add<MivoUIPopupView>("Game.MivoUIPopupView");
  Types::Add<MouseFollowRotation>("Game.MouseFollowRotation");
  Types::Add<NoStarPopup>("Game.NoStarPopup");
  Types::Add<NodeControl>("Game.NodeControl");
  Types::Add<PausePopup>("Game.PausePopup");
  Types::Add<PlayDanceCommonTool>("Game.PlayDanceCommonTool");
  Types::Add<PlayerPositionControl>("Game.PlayerPositionControl");
  Types::Add<PrizePanelControl>("Game.PrizePanelControl");
  Types::Add<ResultPopup>("Game.ResultPopup");
  Types::Add<ScoreEffectControl>("Game.ScoreEffectControl");
  Types::Add<ScorePanelControl>("Game.ScorePanelControl");
  Types::Add<ScoreProgress>("Game.ScoreProgress");
  Types::Add<ScoreProgressControl>("Game.ScoreProgressControl");
  Types::Add<SelectSkillBonusButton>("Game.SelectSkillBonusButton");
  Types::Add<ShowDragMedalUIView>("Game.ShowDragMedalUIView");
  Types::Add<ShowModelFadeView>("Game.ShowModelFadeView");
  Types::Add<ShowNpcMedal>("Game.ShowNpcMedal");
  Types::Add<SkillPanelControl>("Game.SkillPanelControl");
  Types::Add<TargetTrophy>("Game.TargetTrophy");
  Types::Add<TeamControl>("Game.TeamControl");
  Types::Add<TournamentWinPopup>("Game.TournamentWinPopup");
  Types::Add<TrophyPopupControl>("Game.TrophyPopupControl");
  Types::Add<TurnPanelControl>("Game.TurnPanelControl");
  Types::Add<VSPanelControl>("Game.VSPanelControl");
  Types::Add<VSTeamHeadControl>("Game.VSTeamHeadControl");
  Types::Add<WinnerAnimControl>("Game.WinnerAnimControl");
  Types::Add<WinnerFollowName>("Game.WinnerFollowName");
}

}  // namespace Game
