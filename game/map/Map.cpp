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
  Types::AddAll<AchievementCard, ChallengesPopupStar, ChallengesPopupTask, ChallengesPopupUI,
                CountryItemButtton, DeleteVideoButton, GameCenter, GameMapBackgrounMoveControl, GameMapButton,
                GameMapLayout, GameMapModule, GameMapRoleFollowUI, GameMapSceneManager, GameMapSelection,
                GameMapUI, GameVideoModul, MapBall, MapInvitation, MapVideoControl, MapVideoItem,
                ProfilePopup, ProfileTrophy, RankItemButton, RankList, RankPopup, RankPopupControl,
                RankRecordTimeView, ShapingNamePopup, SwitchRolePopup, VideoPlayButton,
                ViewAchievementsPopup>();
}

}  // namespace Game
