#include "game/progress/GameVideoData.h"

namespace Game {

void GameSkillsData::Members(MemberList& list) {
  list("Index", Index);
  list("IconPath", IconPath);
  list("LockType", LockType);
  list("AniTime", AniTime);
  list("AniCameraPath", AniCameraPath);
  list("AnimName", AnimName);
  list("CheerTime", CheerTime);
}

void GameSceneEffectData::Members(MemberList& list) {
  list("m_Time", m_Time);
  list("m_EffectCategory", m_EffectCategory);
  list("m_Index", m_Index);
}

void GameCharacterVideoData::Members(MemberList& list) {
  list("challengeData", challengeData);
  list("m_CurPlayerDressData", m_CurPlayerDressData);
  list("m_CurRoleData", m_CurRoleData);
  list("headpicPath", headpicPath);
}

void GameSceneVideoData::Members(MemberList& list) {
  list("m_CurDanceStageData", m_CurDanceStageData);
  list("m_CurPlayerSkillData", m_CurPlayerSkillData);
  list("m_CurPlayerEffectData", m_CurPlayerEffectData);
  list("m_havePickedSong", m_havePickedSong);
  list("m_PickedSongInfo", m_PickedSongInfo);
}

void LikesBase::Members(MemberList& list) {
  list("baseLikeNum", baseLikeNum);
  list("baseFactore", baseFactore);
  list("savetime", savetime);
}

void GameVideoData::Members(MemberList& list) {
  list("m_NewVideo", m_NewVideo);
  list("m_VideoImagePath", m_VideoImagePath);
  list("LocationType", LocationType);
  list("m_CurCharacterData", m_CurCharacterData);
  list("MyTeamRoleDatas", MyTeamRoleDatas);
  list("OpponentCharacterData", OpponentCharacterData);
  list("OpponentTeamRoleDatas", OpponentTeamRoleDatas);
  list("m_CurSceneData", m_CurSceneData);
  list("OpponentSceneData", OpponentSceneData);
  list("likeBase", likeBase);
  list("OpponentMusicIndex", OpponentMusicIndex);
}

}  // namespace Game
