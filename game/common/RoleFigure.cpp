#include "game/common/RoleFigure.h"

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleShadow.h"
#include "engine/assets/Resources.h"
#include "engine/core/Members.h"
#include "engine/motion/ClipPose.h"
#include "engine/ui/TextureImage.h"
#include "engine/ui/UiRect.h"
#include "game/common/CharacterImageGraber.h"
#include "game/progress/GameCreateRoleTool.h"

namespace Game {
namespace {

constexpr float kPixels = 1.5f;  // for each unit of the interface

}  // namespace

void RoleFigure::Members(MemberList& list) {
  GameView::Members(list);
  list("other", isOther_);
  list("girlClip", girlClip_);
  list("boyClip", boyClip_);
  list("seconds", seconds_);
  list("low", low_);
  list("high", high_);
  list("turn", turn_);
}

void RoleFigure::OnStarted() {
  GameView::OnStarted();
  Run(TakePicture());
}

// The popup may close before the picture is there.
void RoleFigure::OnDestroyed() {
  if (role_) Destroy(role_->Host());
  GameView::OnDestroyed();
}

Routine RoleFigure::TakePicture() {
  const bool isGirl = globalData_->CurRoleIsGirl() != isOther_;
  const GameRoleID roleId = isGirl ? GameRoleID::Mivo : GameRoleID::Vade;
  const std::string name = globalData_->GetRoleConfigID(roleId);
  role_ = roleControl_->CreateTempRole(name, name, nullptr, true);
  const auto clip = Resources::Load<Clip>(isGirl ? girlClip_ : boyClip_);
  if (!role_ || !clip) co_return;
  // Each in a place of its own.
  const Vector3 place(10.0f * static_cast<float>(Host().Id() % 1000), 12000, 0);
  role_->Host().Transform().SetPosition(place);
  co_await RealSeconds(0.1f);  // a paused game has popups, too
  GameCreateRoleTool::RestoreLooks(*role_, roleId);
  if (role_->Shadow()) role_->Shadow()->Host().SetActive(false);
  const Ref<Animator>& animator = role_->Animation()->animator();
  animator->SetEnabled(false);
  ClipPose().Write(animator->Host(), *clip, seconds_);
  role_->Host().Transform().SetAngles({0, turn_, 0});

  const auto camera = SceneObject::Create("Camera")->Add<Camera>();
  camera->Host().SetActive(false);
  camera->SetOrthographic(true);
  camera->SetSize((high_ - low_) / 2);
  camera->SetClearColour({0, 0, 0, 0});
  camera->Host().Transform().SetPosition(place + Vector3(0, (low_ + high_) / 2, 5));
  camera->Host().Transform().SetAngles({0, 180, 0});
  const Rect area = UiRect::Of(Host())->Area();
  const auto image = Host().Get<TextureImage>();
  image->SetTexture(CharacterImageGraber::CaptureScreenBySize(
      *camera, {0, 0, std::round(area.width * kPixels), std::round(area.height * kPixels)}));
  image->SetEnabled(true);
  Destroy(camera->Host());
  Destroy(role_->Host());
}

}  // namespace Game
