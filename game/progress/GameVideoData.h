// A battle on record: who danced, in what, on which stage, which moves, and which effects at what moment. It
// is stored as JSON text, and all that a replay needs is in it. Three pictures lie beside it as files.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/StoredData.h"
#include "game/progress/ContestCategory.h"
#include "game/progress/TeamData.h"
#include "scenes-ui/MusicSongInfo.h"
#include "studio/records/MivoLockableItem.h"

namespace Game {

// A dance move.
struct GameSkillsData {
  int Index = 0;
  std::string IconPath;
  MivoLockType LockType = MivoLockType::Non;
  float AniTime = 0;          // seconds
  std::string AniCameraPath;  // of the camera's rigs; "_" and the number of dancers follow
  std::string AnimName;       // the clip's key; no two moves share one
  float CheerTime = 0;        // seconds from its start

  void Members(MemberList& list);
};

// An effect that is set off during a dance.
struct GameSceneEffectData {
  int m_Time = 0;  // sixtieths of a second since the side began to dance
  int m_EffectCategory = 0;
  int m_Index = 0;

  GameSceneEffectData() = default;
  GameSceneEffectData(int time, ContestCategory category, int index)
      : m_Time(time), m_EffectCategory(static_cast<int>(category)), m_Index(index) {}

  ContestCategory Category() const { return static_cast<ContestCategory>(m_EffectCategory); }

  void Members(MemberList& list);
};

// The leader of a side.
struct GameCharacterVideoData {
  std::shared_ptr<GameChallengerData> challengeData;
  std::vector<std::string> m_CurPlayerDressData;  // ids
  std::shared_ptr<GameRoleDB> m_CurRoleData;
  std::string headpicPath;  // a picture's name

  void Members(MemberList& list);
};

// What a side shows.
struct GameSceneVideoData {
  std::optional<std::vector<std::string>> m_CurDanceStageData;  // templates of the stage's parts
  std::optional<ListOf<GameSkillsData>> m_CurPlayerSkillData;
  std::optional<ListOf<GameSceneEffectData>> m_CurPlayerEffectData;  // in the order of their times
  bool m_havePickedSong = false;
  std::shared_ptr<MusicSongInfo> m_PickedSongInfo;

  void Members(MemberList& list);
};

// Only read by servers.
struct LikesBase {
  int baseLikeNum = 0;
  int baseFactore = 0;
  std::optional<std::string> savetime;

  void Members(MemberList& list);
};

struct GameVideoData {
  // Of its picture, in pixels: there are hundreds of them after a year. Older ones are wider.
  static constexpr int kPictureWidth = 640;

  bool m_NewVideo = true;                            // the player has not watched it yet
  std::optional<std::string> m_VideoImagePath = "";  // a picture's name; none when none was taken
  EChallengeLocationType LocationType{};
  std::shared_ptr<GameCharacterVideoData> m_CurCharacterData;
  ListOf<TeamRoleData> MyTeamRoleDatas;
  std::shared_ptr<GameCharacterVideoData> OpponentCharacterData;
  ListOf<TeamRoleData> OpponentTeamRoleDatas;
  std::shared_ptr<GameSceneVideoData> m_CurSceneData;
  std::shared_ptr<GameSceneVideoData> OpponentSceneData;
  std::shared_ptr<LikesBase> likeBase;
  int OpponentMusicIndex = 0;

  void Members(MemberList& list);
};

}  // namespace Game
