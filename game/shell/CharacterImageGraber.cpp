#include "game/shell/CharacterImageGraber.h"

#include <utility>
#include <vector>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleDress.h"
#include "engine/core/Log.h"
#include "engine/core/Members.h"
#include "engine/scene/Scenes.h"
#include "game/shell/GameChallengerData.h"
#include "game/shell/GameCreateRoleTool.h"
#include "game/shell/GameDressupData.h"
#include "studio/CameraShot.h"
#include "studio/MivoLoad.h"
#include "studio/MivoTransformExtensions.h"

namespace Game {
namespace {

constexpr int kHeadSize = 200;  // pixels

template <class T>
Ref<T> Make(const std::string& name) {
  const Ref<T> made = MivoLoad::InstantiateOrCreate<T>(name);
  made->Host().SetName(name);
  Scenes::KeepAlive(made->Host());
  return made;
}

void Pose(MivoRoleEntity& role, bool isGirl) {
  role.Host().SetActive(true);
  const auto& animation = role.Animation();
  animation->SetAnimatorController("Animator/character_base");
  const auto pose = std::make_shared<GameDressupAnimationData>(isGirl);
  animation->SetAnimationData(pose);
  animation->SetAutoSwithEnable(true);
  animation->Play(pose->StandbyData());
}

}  // namespace

// ---- CharacterImageGraber

Ref<CharacterImageGraber> CharacterImageGraber::Instance() {
  if (!instance_) instance_ = Make<CharacterImageGraber>("CharacterImageGraber");
  return instance_;
}

void CharacterImageGraber::Members(MemberList& list) {
  GameView::Members(list);
  list("avatarCamera", m_avatarCamera);
  list("rect", m_rect);
  list("girlPosition", girlPosition_);
  list("boyPosition", boyPosition_);
}

void CharacterImageGraber::CreateRoleAndGrabTexture() {
  m_isEnd = false;
  if (m_entity) Destroy(m_entity->Host());
  const GameRoleID roleId = GlobalData->CurGameRoleId();
  const std::string name = GlobalData->GetRoleConfigID(roleId);
  m_entity = RoleControll->CreateTempRole(name, name, nullptr, true);
  if (m_entity) {
    GameCreateRoleTool::RestoreLooks(*m_entity, roleId);
    m_entity->Host().Transform().SetPosition({0, 10000, 0});  // out of the sight of every scene
    Pose(*m_entity, GenderOf(roleId) == RoleGender::Female);
  }
  Run(GrabCharacterTexture());
}

Routine CharacterImageGraber::GrabCharacterTexture() {
  co_await Seconds(0.1f);
  if (m_avatarCamera) {
    Transform& eye = m_avatarCamera->Host().Transform();
    eye.SetLocalPosition(GlobalData->CurGameRoleId() == GameRoleID::Mivo ? girlPosition_ : boyPosition_);
    eye.SetLocalAngles({1.3f, -180, 1.14f});
    m_grabImage = CaptureScreenBySize(*m_avatarCamera, m_rect);
  }
  m_isEnd = true;
  const Event<> waiting = std::exchange(m_endAction, {});
  waiting.Raise();
}

std::shared_ptr<Sprite> CharacterImageGraber::GrabSprite() const {
  return m_grabImage ? std::make_shared<Sprite>(m_grabImage, m_rect, Vector2(0.5f)) : nullptr;
}

std::shared_ptr<Texture> CharacterImageGraber::CaptureScreenBySize(Camera& camera, const Rect& rectangle) {
  const CameraShot shot(static_cast<int>(rectangle.width), static_cast<int>(rectangle.height), 2);
  shot.Take(camera);
  const auto picture = shot.Read(rectangle, TextureFormat::Rgba32);
  std::vector<Colour32> pixels = picture->Pixels();
  for (Colour32& pixel : pixels) pixel.a = pixel.a >= 26 ? 255 : 0;
  picture->SetPixels(pixels);
  picture->Upload();
  return picture;
}

// ---- ChallengCharacterImageGraber

Ref<ChallengCharacterImageGraber> ChallengCharacterImageGraber::Instance() {
  if (!instance_) instance_ = Make<ChallengCharacterImageGraber>("ChallengCharacterImageGraber");
  return instance_;
}

void ChallengCharacterImageGraber::Members(MemberList& list) {
  GameView::Members(list);
  list("avatarCamera", m_avatarCamera);
  list("girlPosition", girlPosition_);
  list("boyPosition", boyPosition_);
}

std::shared_ptr<Sprite> ChallengCharacterImageGraber::StartGrab(GameChallengerData& data, RoleGender gender) {
  if (!m_avatarCamera) return nullptr;
  const Ref<MivoRoleEntity> role = CreatRole(data, gender);
  if (!role) return nullptr;
  const Rect whole{0, 0, kHeadSize, kHeadSize};
  const auto picture = CharacterImageGraber::CaptureScreenBySize(*m_avatarCamera, whole);
  DestroyNow(role->Host());
  return std::make_shared<Sprite>(picture, whole, Vector2(0.5f));
}

Ref<MivoRoleEntity> ChallengCharacterImageGraber::CreatRole(GameChallengerData& data, RoleGender gender) {
  const bool isGirl = gender == RoleGender::Female;
  const Ref<MivoRoleEntity> role =
      roleCtrl->CreateTempRole(isGirl ? "ChangleMivo" : "ChangleVade", "ChallengRole", Host(), false);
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
  MivoTransformExtensions::SetSelfAndChildLayer(role->Host().Transform(), Host().Layer());
  role->Host().Transform().SetLocalPosition(isGirl ? girlPosition_ : boyPosition_);
  role->Host().Transform().SetLocalAngles({1, 180, 0});
  Pose(*role, isGirl);
  role->Animation()->animator()->Advance(0);
  return role;
}

}  // namespace Game
