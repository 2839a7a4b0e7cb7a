#include "game/common/RoleFigure.h"

#include <algorithm>
#include <cmath>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleShadow.h"
#include "engine/assets/Resources.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TextureImage.h"
#include "engine/ui/UiRect.h"
#include "engine/view/Screen.h"
#include "game/progress/GameCreateRoleTool.h"

namespace Game {
namespace {

constexpr float kBeforeAll = -1000;  // its picture is there when the interface is drawn
constexpr float kBlendTime = 0.25f;  // from the clip's end to its beginning
constexpr float kDrawTime = 0.03f;   // thirty pictures a second are enough

}  // namespace

void RoleFigure::Members(MemberList& list) {
  GameView::Members(list);
  list("other", isOther_);
  list("girlClip", girlClip_);
  list("boyClip", boyClip_);
  list("girlOpening", girlOpening_);
  list("boyOpening", boyOpening_);
  list("seconds", seconds_);
  list("low", low_);
  list("high", high_);
  list("turn", turn_);
  list("rise", rise_);
}

void RoleFigure::OnStarted() {
  GameView::OnStarted();
  Run(Enter());
}

void RoleFigure::OnDestroyed() {
  if (role_) Destroy(role_->Host());
  if (camera_) Destroy(camera_->Host());
  GameView::OnDestroyed();
}

Routine RoleFigure::Enter() {
  const bool isGirl = globalData_->CurRoleIsGirl() != isOther_;
  const GameRoleID roleId = isGirl ? GameRoleID::Mivo : GameRoleID::Vade;
  const std::string name = globalData_->GetRoleConfigID(roleId);
  role_ = roleControl_->CreateTempRole(name, name, nullptr, true);
  next_ = Resources::Load<Clip>(isGirl ? girlClip_ : boyClip_);
  if (!role_ || !next_) co_return;
  // Each in a place of its own.
  const Vector3 place(10.0f * static_cast<float>(Host().Id() % 1000), 12000, 0);
  role_->Host().Transform().SetPosition(place);
  co_await RealSeconds(0.1f);  // a paused game has popups, too
  if (!role_) co_return;       // it went with its scene
  GameCreateRoleTool::RestoreLooks(*role_, roleId);
  if (role_->Shadow()) role_->Shadow()->Host().SetActive(false);
  role_->Animation()->animator()->SetEnabled(false);
  role_->Host().Transform().SetAngles({0, turn_, 0});
  const std::string& opening = isGirl ? girlOpening_ : boyOpening_;
  clip_ = opening.empty() ? next_ : Resources::Load<Clip>(opening);
  if (!clip_) co_return;
  pose_.Write(role_->Animation()->animator()->Host(), *clip_, seconds_);
  SetUpCamera(place + Vector3(0, (low_ + high_) / 2, 5));
  if (rise_ <= 0) co_return;
  const float height = Host().Transform().LocalPosition().y;
  Host().Transform().SetLocalPosition(Host().Transform().LocalPosition() - Vector3(0, rise_, 0));
  Tween::MoveLocalY(Host(), height, 0.4f).Delay(0.2f).Ease(Ease::BackOut).RealTime();
}

void RoleFigure::SetUpCamera(Vector3 place) {
  camera_ = SceneObject::Create("Camera")->Add<Camera>();
  camera_->SetOrthographic(true);
  camera_->SetSize((high_ - low_) / 2);
  camera_->SetClearColour({0, 0, 0, 0});
  camera_->SetDrawOrder(kBeforeAll);
  camera_->SetTouchLayers(0);
  camera_->Host().Transform().SetPosition(place);
  camera_->Host().Transform().SetAngles({0, 180, 0});
  FitPicture();
  camera_->Render();
  Host().Get<TextureImage>()->SetEnabled(true);
}

void RoleFigure::FitPicture() {
  const Rect area = UiRect::Of(Host())->Area();
  const float pixels = std::clamp(static_cast<float>(Screen::Height()) / 768, 1.0f, 1.5f);
  const int width = static_cast<int>(std::round(area.width * pixels)),
            height = static_cast<int>(std::round(area.height * pixels));
  const auto& last = camera_->Target();
  if (last && last->Width() == width && last->Height() == height) return;
  const auto picture = std::make_shared<RenderTarget>(width, height, 24, TextureFormat::Rgba32, 4);
  picture->DrawOften();
  picture->SetPremultiplied(true);
  camera_->SetTarget(picture);
  Host().Get<TextureImage>()->SetTexture(picture);
}

void RoleFigure::Rest(bool isResting) {
  if (!camera_ || !role_ || role_->Host().Active() != isResting) return;
  role_->Host().SetActive(!isResting);
  camera_->SetEnabled(false);  // the next picture is drawn by OnFrame
}

void RoleFigure::OnDeactivated() {
  GameView::OnDeactivated();
  Rest(true);
}

// Round after round: the clip's end goes over into its beginning.
void RoleFigure::OnFrame() {
  if (!camera_ || !role_) return;
  const Ref<Canvas> canvas = Canvas::Above(Host());
  const bool isSeen = canvas && canvas->Enabled();
  Rest(!isSeen);
  if (!isSeen) return;
  const float delta = Time::UnscaledDelta();
  seconds_ += delta;
  sinceRound_ += delta;
  sinceDrawn_ += delta;
  camera_->SetEnabled(sinceDrawn_ >= kDrawTime);
  if (!camera_->Enabled()) return;
  sinceDrawn_ = 0;
  FitPicture();
  SceneObject& body = role_->Animation()->animator()->Host();
  if (seconds_ >= clip_->Length()) {
    seconds_ = sinceRound_ = 0;
    clip_ = next_;
    pose_.Keep(body, *clip_);
  }
  pose_.Write(body, *clip_, seconds_, std::min(sinceRound_ / kBlendTime, 1.0f));
}

}  // namespace Game
