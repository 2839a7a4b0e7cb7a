#include "game/activities/spa/SpaPasteButton.h"

#include "engine/core/Members.h"
#include "game/activities/spa/Glide.h"
#include "game/activities/spa/SpaCharacterControl.h"
#include "studio/objects/KvTool.h"
#include "studio/resources/MivoLoad.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr float kBoyRise = 30;  // his eyes are higher

}  // namespace

void SpaPasteButton::Members(MemberList& list) {
  GameView::Members(list);
  list("iconImage", iconImage_);
  list("targetScale", targetScale_);
  list("trayScale", trayScale_);
  list("dragScale", dragScale_);
  list("autoMoveSpeed", autoMoveSpeed_);
}

void SpaPasteButton::OnStarted() {
  GameView::OnStarted();
  originParent_ = Host().Parent()->Transform();
  plantControl_ = Host().FindAbove<SpaPlantControl>();
  plantControl_->Leaving().Add(this, &SpaPasteButton::PutAway);
}

void SpaPasteButton::PutAway() {
  status_ = Status::Freeze;
  StopAll();
}

// ---- Under a finger

void SpaPasteButton::OnPointerDown(const PointerEvent&) {
  if (!CanTouch()) return;
  MivoAudio::PlaySound(MivoAudioID::Button_Click_01);
  Host().Transform().SetLocalScale(Vector3(dragScale_));
  SpaCharacterControl& character = *SpaData::CharacterControl();
  character.SetEyeOpenEnable(false);
  character.FaceToCamera();
  SpaData::Instance().canDrag = false;
  SpaData::Instance().isPasteMask = true;
}

void SpaPasteButton::OnDrag(const PointerEvent& event) {
  if (!CanTouch()) return;
  const Vector3 place = Host().Transform().Position();
  const float depth = KvTool::GetUIToScreenPos(place).z;
  Host().Transform().SetPosition(KvTool::GetScreenToUIWorldPos(Vector3(event.position, depth)));
}

void SpaPasteButton::OnPointerUp(const PointerEvent&) {
  if (status_ == Status::Paste) {
    Run(Paste());
  } else if (status_ == Status::Remove) {
    Run(Remove());
  }
}

// ---- On its own

Routine SpaPasteButton::Paste() {
  MivoAudio::PlaySound("sound_effect/spa_11_cucumber");
  status_ = Status::Freeze;
  MivoLoad::SetParent(Host(), originParent_, TransStayOption::World);
  Vector3 eye = SpaData::Instance().GetCucumberNearPos(Host().Transform().LocalPosition());
  if (!gameGlobalData_->CurRoleIsGirl()) eye.y += kBoyRise;
  co_await MoveIconTo(plantControl_->OnFace(*originParent_, eye));
  plantControl_->LayOnFace(Host());
  Host().Transform().SetLocalScale(Vector3(targetScale_));
  if (onPasteFinished) onPasteFinished(this);
}

void SpaPasteButton::PrepareRemove(const Ref<Transform>& slot) {
  trayPosTrans_ = slot;
  status_ = Status::Remove;
  prompt_ = Run(PromptForRemove());
  plantControl_->AskToTake(Host(), slot);
}

Routine SpaPasteButton::PromptForRemove() {
  for (;;) {
    co_await Seconds(kBlinkTime);
    iconImage_->SetEnabled(!iconImage_->Enabled());
  }
}

Routine SpaPasteButton::Remove() {
  Stop(prompt_);
  iconImage_->SetEnabled(true);
  status_ = Status::Freeze;
  MivoLoad::SetParent(Host(), trayPosTrans_, TransStayOption::World);
  co_await MoveIconTo(Vector3(0));
  Host().Transform().SetLocalScale(Vector3(trayScale_));
  if (onRemoveFinished) onRemoveFinished(this);
}

Routine SpaPasteButton::MoveIconTo(Vector3 position) {
  co_await Seconds(Glide(Host(), position, kSecondsPerUnit / autoMoveSpeed_, Ease::QuadInOut));
}

}  // namespace Game
