// One battle while it runs: who dances against whom and where, what the player has chosen, and how it ended.
// The scene has a new one each time.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/view/Texture.h"
#include "game/contest/ContestGlobalData.h"
#include "game/contest/ContestSignals.h"

namespace Game {

class TeamControl;

class ContestData : public Injectable {
 public:
  void OnInjected() override;

  // The player's name and portrait; the portrait must have been taken.
  void InitMineData();
  // Draws the opponent's crew, moves and effects.
  void InitOpponentData();
  // Not the player's own one, as long as there is another.
  void InitOpponentMusic();
  void AddSelectSkill(const std::shared_ptr<GameSkillsData>& skill) { m_SelectSkills.push_back(skill); }

  bool IsDay() const { return ChallengeLocationData->m_locationType == EChallengeLocationType::Street; }
  std::string OpponentName() const {
    return OpponentChallengeData->challengerName(OpponentChallengeData->roleGender);
  }

  // The player has finished a battle before. The first one leads by the hand.
  bool FirstTimeFlowFinished = false;
  int WinNumber = 0;  // battles won before this one
  std::shared_ptr<GameChallengerData> MineChallengeData, OpponentChallengeData;
  std::shared_ptr<GameChallengeLocationData> ChallengeLocationData;

  // ---- The player's side
  ListOf<TeamRoleData> MineTeamRoleDatas;
  Ref<TeamControl> MyTeam;
  std::vector<std::string> m_CurDanceStageData;  // templates of the stage's parts
  int MineMusicIndex = 1;
  ListOf<GameSkillsData> m_SelectSkills;
  std::optional<ListOf<GameSceneEffectData>> CurPlayerEffectData;  // none when there were none
  bool havePickedSong = false;                                     // from the device's own library
  std::shared_ptr<MusicSongInfo> pickedSongInfo;
  std::string currMusicModelName;

  // ---- The opponent's
  ListOf<TeamRoleData> OpponentTeamRoleDatas;
  std::vector<std::string> OppoentDressData;  // ids
  std::shared_ptr<GameRoleDB> OpponentGameRoleDB;
  ListOf<GameSkillsData> OppoentGameSkillsDatas;
  ListOf<GameSceneEffectData> OpponentEffectData;
  int OpponentMusicIndex = 0;

  // ---- The battle
  ContestStep curDanceStep = ContestStep::None;
  bool ThisRoundWin = false;
  std::shared_ptr<Texture> m_CurVideoImage;  // taken while the player's side danced; may be missing

 private:
  Inject<GameGlobalData> globalData_{this};
  Inject<ContestGlobalData> contestGlobalData_{this};
};

}  // namespace Game
