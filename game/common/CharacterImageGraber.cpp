#include "game/common/CharacterImageGraber.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleDress.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/scene/Scenes.h"
#include "game/common/PoseAnimationData.h"
#include "game/progress/GameChallengerData.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/GameDressupData.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/pictures/CameraShot.h"
#include "studio/resources/MivoLoad.h"

namespace Game {
namespace {

constexpr int kPictureSize = 200;  // pixels

template <class T>
Ref<T> Make(const std::string& name) {
  const Ref<T> made = MivoLoad::InstantiateOrCreate<T>(name);
  made->Host().SetName(name);
  Scenes::KeepAlive(made->Host());
  return made;
}

// Drawing a picture smaller or larger mixes neighbours. Clear pixels are black at first, which would give the
// figure a dark rim; so those around it take its colour.
void DyeClearPixels(Texture& picture) {
  const std::vector<Colour32> pixels = picture.Pixels();
  std::vector<Colour32> dyed = pixels;
  const int width = picture.Width(), height = picture.Height();
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      Colour32& own = dyed[static_cast<std::size_t>(y * width + x)];
      if (own.a > 0) continue;
      int strongest = 0;
      for (int ny = std::max(y - 1, 0); ny <= std::min(y + 1, height - 1); ++ny) {
        for (int nx = std::max(x - 1, 0); nx <= std::min(x + 1, width - 1); ++nx) {
          const Colour32& next = pixels[static_cast<std::size_t>(ny * width + nx)];
          if (next.a > strongest) strongest = next.a, own = {next.r, next.g, next.b, 0};
        }
      }
    }
  }
  picture.SetPixels(dyed);
}

void Pose(MivoRoleEntity& role, bool isGirl) {
  role.Host().SetActive(true);
  const auto pose = std::make_shared<GameDressupAnimationData>(isGirl);
  PassTime(role, pose, pose->StandbyData());
}

}  // namespace

// ---- CharacterImageGraber

Ref<CharacterImageGraber> CharacterImageGraber::Instance() {
  if (!instance_) instance_ = Make<CharacterImageGraber>("CharacterImageGraber");
  return instance_;
}

void CharacterImageGraber::Members(MemberList& list) {
  GameView::Members(list);
  list("avatarCamera", avatarCamera_);
  list("rect", rect_);
  list("girlPosition", girlPosition_);
  list("boyPosition", boyPosition_);
}

void CharacterImageGraber::CreateRoleAndGrabTexture() {
  if (entity_) Destroy(entity_->Host());
  const GameRoleID roleId = globalData_->CurGameRoleId();
  const std::string name = globalData_->GetRoleConfigID(roleId);
  entity_ = roleControll_->CreateTempRole(name, name, nullptr, true);
  if (entity_) {
    GameCreateRoleTool::RestoreLooks(*entity_, roleId);
    entity_->Host().Transform().SetPosition({0, 10000, 0});  // out of the sight of every scene
    Pose(*entity_, GenderOf(roleId) == RoleGender::Female);
  }
  StartGrab(0.1f, roleId == GameRoleID::Mivo ? girlPosition_ : boyPosition_, {1.3f, -180, 1.14f});
}

void CharacterImageGraber::StartGrab(float time, Vector3 cameraPosition, Vector3 cameraRotation) {
  isEnd_ = false;
  Stop(grabbing_);
  grabbing_ = Run(GrabCharacterTexture(time, cameraPosition, cameraRotation));
}

Routine CharacterImageGraber::GrabCharacterTexture(float time, Vector3 cameraPosition,
                                                   Vector3 cameraRotation) {
  if (time > 0) {
    co_await Seconds(time);
  } else {
    co_await EndOfFrame();
  }
  if (avatarCamera_) {
    Transform& eye = avatarCamera_->Host().Transform();
    eye.SetLocalPosition(cameraPosition);
    eye.SetLocalAngles(cameraRotation);
    grabImage_ = CaptureScreenBySize(*avatarCamera_, rect_);
  }
  // It would go on dancing where nobody sees it.
  if (entity_) Destroy(entity_->Host());
  isEnd_ = true;
  const Event<> waiting = std::exchange(m_endAction, {});
  waiting.Raise();
}

void CharacterImageGraber::GrabCharacterTextureWithAnimPlay() {
  EntityPlayAnim();
  StartGrab(time_, cameraLocalPosition_, cameraLocalRotation_);
}

void CharacterImageGraber::EntityPlayAnim() {
  const Ref<MivoRoleEntity>& role = roleControll_->CurRole;
  if (!role) return;
  role->Host().SetActive(true);
  const auto& animation = role->Animation();
  if (!animation) return;
  animation->SetAnimatorController(animatorName_);
  animation->SetAutoSwithEnable(true);
  animation->Play(animName_);
}

void CharacterImageGraber::SetRoleAnimInfo(const std::string& animatorName, const std::string& animName,
                                           float time) {
  animatorName_ = animatorName;
  animName_ = animName;
  time_ = time;
}

void CharacterImageGraber::SetParams(const std::string& animatorName, const std::string& animName,
                                     Vector3 cameraPosition, Vector3 cameraRotation, const Rect& rect,
                                     float time) {
  SetRoleAnimInfo(animatorName, animName, time);
  SetCameraLocalPosition(cameraPosition);
  SetCameraLocalRotation(cameraRotation);
  SetTextureRect(rect);
}

std::shared_ptr<Sprite> CharacterImageGraber::GrabSprite() const {
  if (!grabImage_) return nullptr;
  const Rect whole{0, 0, static_cast<float>(grabImage_->Width()), static_cast<float>(grabImage_->Height())};
  return std::make_shared<Sprite>(grabImage_, whole, Vector2(0.5f));
}

std::shared_ptr<Texture> CharacterImageGraber::CaptureScreenBySize(Camera& camera, const Rect& rectangle) {
  const CameraShot shot(static_cast<int>(rectangle.width), static_cast<int>(rectangle.height), 8);
  shot.Take(camera);
  const auto picture = shot.Read(rectangle, TextureFormat::Rgba32);
  DyeClearPixels(*picture);
  picture->SetMipLevels(true);  // most places show it much smaller
  return picture;
}

// ---- ChallengCharacterImageGraber

Ref<ChallengCharacterImageGraber> ChallengCharacterImageGraber::Instance() {
  if (!instance_) instance_ = Make<ChallengCharacterImageGraber>("ChallengCharacterImageGraber");
  return instance_;
}

void ChallengCharacterImageGraber::Members(MemberList& list) {
  GameView::Members(list);
  list("avatarCamera", avatarCamera_);
  list("girlPosition", girlPosition_);
  list("boyPosition", boyPosition_);
  list("playedBoyPosition", playedBoyPosition_);
}

std::shared_ptr<Sprite> ChallengCharacterImageGraber::StartGrab(GameChallengerData& data, RoleGender gender) {
  const bool isGirl = gender == RoleGender::Female;
  return Grab(CreatRole(data, gender), isGirl, isGirl ? girlPosition_ : boyPosition_);
}

std::shared_ptr<Sprite> ChallengCharacterImageGraber::StartGrab(GameRoleID roleId) {
  const std::string name = globalData_->GetRoleConfigID(roleId);
  const Ref<MivoRoleEntity> role = roleCtrl_->CreateTempRole(name, name, Host(), true);
  if (role) GameCreateRoleTool::RestoreLooks(*role, roleId);
  const bool isGirl = GenderOf(roleId) == RoleGender::Female;
  return Grab(role, isGirl, isGirl ? girlPosition_ : playedBoyPosition_);
}

std::shared_ptr<Sprite> ChallengCharacterImageGraber::Grab(const Ref<MivoRoleEntity>& role, bool isGirl,
                                                           Vector3 position) {
  if (!role || !avatarCamera_) return nullptr;
  MivoTransformExtensions::SetSelfAndChildLayer(role->Host().Transform(), Host().Layer());
  role->Host().Transform().SetLocalPosition(position);
  role->Host().Transform().SetLocalAngles({1, 180, 0});
  Pose(*role, isGirl);
  role->Animation()->animator()->Advance(0);
  const Rect whole{0, 0, kPictureSize, kPictureSize};
  const auto picture = CharacterImageGraber::CaptureScreenBySize(*avatarCamera_, whole);
  DestroyNow(role->Host());
  return std::make_shared<Sprite>(picture, whole, Vector2(0.5f));
}

Ref<MivoRoleEntity> ChallengCharacterImageGraber::CreatRole(GameChallengerData& data, RoleGender gender) {
  const bool isGirl = gender == RoleGender::Female;
  const Ref<MivoRoleEntity> role =
      roleCtrl_->CreateTempRole(isGirl ? "ChangleMivo" : "ChangleVade", "ChallengRole", Host(), false);
  if (!role) return nullptr;
  const auto isDressed = std::make_shared<bool>(false);
  role->Dress()->AddDressItem(data.challengerDress(gender),
                              [isDressed](const DressItems&) { *isDressed = true; });
  if (!*isDressed) {
    Log::Error("The opponent's clothes are not there for the picture.");
    DestroyNow(role->Host());
    return nullptr;
  }
  GameCreateRoleTool::SetAllMakeupData(*role, *data.GetRoleDB(gender));
  GameDressupData::ReplaceDoubleMaterials(*role, isGirl ? GameRoleID::Mivo : GameRoleID::Vade);
  return role;
}

}  // namespace Game
