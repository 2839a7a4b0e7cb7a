#include "game/contest/GameDanceVideoSavePopup.h"

#include "characters/MivoRoleControl.h"
#include "characters/MivoRoleDress.h"
#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "studio/objects/KvTool.h"
#include "studio/pictures/KvShot.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

// The name under which the picture lies now; empty when it could not be saved. The battle goes on without it.
std::string SavePicture(const std::string& prefix, const std::shared_ptr<Texture>& picture) {
  // A clock that was set back comes to the same second again, where another film has its picture.
  std::int64_t second = KvTool::GetTime();
  std::string name;
  do {
    name = prefix + std::to_string(second++);
  } while (Files::Exists(KvShot::GetTexturePersistentDataPath(name)));
  if (picture && KvShot::SaveTextureToPersistentDataPath(*picture, name)) return name;
  Log::Error("The picture \"" + name + "\" was not saved");
  return "";
}

std::string SaveHead(const std::string& prefix, GameChallengerData& who) {
  const auto head = who.challengerHead(who.roleGender, true);
  return SavePicture(prefix, head ? head->Texture() : nullptr);
}

}  // namespace

void GameDanceVideoSavePopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("captureImage", captureImage_);
  list("fly", fly_);
  list("particles", particles_);
  list("target", target_);
}

void GameDanceVideoSavePopup::Init() {
  MivoGenericPopupBase::Init();
  const auto& picture = contestData_->m_CurVideoImage;
  if (!picture) return;
  thumbnailName_ =
      SavePicture("PlayerVideoDance_", KvShot::NoWiderThan(GameVideoData::kPictureWidth, picture));
  captureImage_->SetTexture(picture);
}

void GameDanceVideoSavePopup::OnUnRegister() {
  contestData_->m_CurVideoImage = nullptr;
  MivoGenericPopupBase::OnUnRegister();
}

void GameDanceVideoSavePopup::OnShowFinished() {
  videoRecordModel_->AddMyRankVideo(ToJson(MakeRecord()));
  isStored_ = true;
  Run(FlyIntoAlbum());
}

// Another popup may cover it, which ends the flight. The battle has to go on all the same.
void GameDanceVideoSavePopup::OnActivated() {
  MivoGenericPopupBase::OnActivated();
  if (isStored_) CloseBtnClick();
}

Routine GameDanceVideoSavePopup::FlyIntoAlbum() {
  co_await Seconds(1.5f);

  KvTool::PlayParticle(*particles_);
  MivoAudio::PlaySound(MivoAudioID::Button_Click_19);
  co_await Seconds(0.5f);

  constexpr float kFlyTime = 0.5f;
  MivoAudio::PlaySound(MivoAudioID::Button_Click_06);
  Tween::Move(fly_, target_->Transform().Position(), kFlyTime);
  Tween::Scale(fly_, Vector3(0), kFlyTime);
  Tween::Alpha(Host(), 0, kFlyTime);  // the stage is bright again
  co_await Seconds(kFlyTime);
  Tween::Scale(target_, Vector3(0), normalAniTime_).Ease(Ease::BackIn);
  CloseBtnClick();
}

GameVideoData GameDanceVideoSavePopup::MakeRecord() {
  const ContestData& battle = *contestData_;
  GameVideoData record;
  record.m_VideoImagePath = thumbnailName_;
  record.LocationType = battle.ChallengeLocationData->m_locationType;

  const auto leader = [](const std::string& prefix, const std::shared_ptr<GameChallengerData>& who,
                         std::vector<std::string> dress, const std::shared_ptr<GameRoleDB>& looks) {
    const auto data = std::make_shared<GameCharacterVideoData>();
    data->challengeData = who;
    data->m_CurPlayerDressData = std::move(dress);
    data->m_CurRoleData = looks;
    data->headpicPath = SaveHead(prefix, *who);
    return data;
  };
  record.m_CurCharacterData =
      leader("MyHead_", battle.MineChallengeData, roleControl_->CurRole->Dress()->GetAllDressIds(),
             globalData_->curRoleInfos());
  record.MyTeamRoleDatas = battle.MineTeamRoleDatas;
  record.OpponentCharacterData = leader("OpponentHead_", battle.OpponentChallengeData,
                                        battle.OppoentDressData, battle.OpponentGameRoleDB);
  record.OpponentTeamRoleDatas = battle.OpponentTeamRoleDatas;

  const auto mine = std::make_shared<GameSceneVideoData>();
  mine->m_havePickedSong = battle.havePickedSong;
  mine->m_PickedSongInfo = battle.pickedSongInfo;
  mine->m_CurDanceStageData = battle.m_CurDanceStageData;
  mine->m_CurPlayerSkillData = battle.m_SelectSkills;
  mine->m_CurPlayerEffectData = battle.CurPlayerEffectData;
  record.m_CurSceneData = mine;

  const auto theirs = std::make_shared<GameSceneVideoData>();
  theirs->m_CurPlayerSkillData = battle.OppoentGameSkillsDatas;
  theirs->m_CurPlayerEffectData = battle.OpponentEffectData;
  record.OpponentSceneData = theirs;
  record.OpponentMusicIndex = battle.OpponentMusicIndex;
  return record;
}

}  // namespace Game
