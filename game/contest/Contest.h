// Dance battles: the stage and the dance that the player designs, the show of both crews with its result, and
// replays of it. ContestSceneManager.h leads through a battle, GameRecordManage.h shows a recorded one.
#pragma once

namespace Game {

// Makes the folder's components known to scenes and templates.
void RegisterContestTypes();

}  // namespace Game
