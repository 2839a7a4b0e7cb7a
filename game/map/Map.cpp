#include "game/map/Map.h"

#include "game/map/ChallengesPopupUI.h"
#include "game/map/GameCenter.h"
#include "game/map/GameMapLayout.h"
#include "game/map/GameMapSceneManager.h"
#include "game/map/GameMapSelection.h"
#include "game/map/GameMapUI.h"
#include "game/map/GameMapViews.h"
#include "game/map/MapInvitation.h"
#include "game/map/MapVideoControl.h"
#include "game/map/ProfilePopup.h"
#include "game/map/RankList.h"
#include "game/map/RankPopupControl.h"

namespace Game {

void RegisterMapTypes() {
  Types::Add<AchievementCard>("Game.AchievementCard");
  Types::Add<ChallengesPopupStar>("Game.ChallengesPopupStar");
  Types::Add<ChallengesPopupTask>("Game.ChallengesPopupTask");
  Types::Add<ChallengesPopupUI>("Game.ChallengesPopupUI");
  Types::Add<CountryItemButtton>("Game.CountryItemButtton");
  Types::Add<DeleteVideoButton>("Game.DeleteVideoButton");
  Types::Add<GameCenter>("Game.GameCenter");
  Types::Add<GameMapBackgrounMoveControl>("Game.GameMapBackgrounMoveControl");
  Types::Add<GameMapButton>("Game.GameMapButton");
  Types::Add<GameMapLayout>("Game.GameMapLayout");
  Types::Add<GameMapModule>("Game.GameMapModule");
  Types::Add<GameMapRoleFollowUI>("Game.GameMapRoleFollowUI");
  Types::Add<GameMapSceneManager>("Game.GameMapSceneManager");
  Types::Add<GameMapSelection>("Game.GameMapSelection");
  Types::Add<GameMapUI>("Game.GameMapUI");
  Types::Add<GameVideoModul>("Game.GameVideoModul");
  Types::Add<MapBall>("Game.MapBall");
  Types::Add<MapInvitation>("Game.MapInvitation");
  Types::Add<MapVideoControl>("Game.MapVideoControl");
  Types::Add<MapVideoItem>("Game.MapVideoItem");
  Types::Add<ProfilePopup>("Game.ProfilePopup");
  Types::Add<ProfileTrophy>("Game.ProfileTrophy");
  Types::Add<RankItemButton>("Game.RankItemButton");
  Types::Add<RankList>("Game.RankList");
  Types::Add<RankPopup>("Game.RankPopup");
  Types::Add<RankPopupControl>("Game.RankPopupControl");
  Types::Add<RankRecordTimeView>("Game.RankRecordTimeView");
  Types::Add<ShapingNamePopup>("Game.ShapingNamePopup");
  Types::Add<SwitchRolePopup>("Game.SwitchRolePopup");
  Types::Add<VideoPlayButton>("Game.VideoPlayButton");
  Types::Add<ViewAchievementsPopup>("Game.ViewAchievementsPopup");
}

}  // namespace Game
