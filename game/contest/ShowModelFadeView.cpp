#include "game/contest/ShowModelFadeView.h"

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/view/Particles.h"
#include "engine/view/Renderer.h"
#include "studio/objects/KvTool.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr float kFadeTime = 1;

void SetActive(const std::vector<Ref<SceneObject>>& objects, bool isActive) {
  for (const auto& object : objects) {
    if (object) object->SetActive(isActive);
  }
}

}  // namespace

void ShowModelFadeView::Members(MemberList& list) {
  Component::Members(list);
  list("effectObj", effectObj_);
  list("initParticlePos", initParticlePos_);
  list("targetParticlePos", targetParticlePos_);
  list("isForwardDirection", isForwardDirection_);
  list("needHideAhead", needHideAhead_);
  list("needShowLater", needShowLater_);
  list("unMoveEffect", unMoveEffect_);
}

void ShowModelFadeView::OnCreated() {
  for (const auto& renderer : Host().FindAll<ModelRenderer>(Scope::All)) {
    for (const auto& own : renderer->OwnMaterials()) {
      if (own) mats_.push_back(own);
    }
  }
  if (!effectObj_) effectObj_ = Host().Child("Effect");
  if (!effectObj_) effectObj_ = SceneObject::Create("Effect", Host());
  // Most parts stand there from the beginning, and nothing changes when a stage is only shown again.
  for (const auto& sparks : effectObj_->FindAll<Particles>(Scope::All)) sparks->SetPlayOnActivation(false);
}

void ShowModelFadeView::Open() {
  SetActive(needShowLater_, false);
  MivoAudio::PlaySound(MivoAudioID::Button_Click_07);
  const Callback<> showRest = [this] { SetActive(needShowLater_, true); };
  if (isForwardDirection_) {
    Fade(maxFloat_, 0, false, showRest);
  } else {
    Fade(0, maxFloat_, true, showRest);
  }
  PlayParticle();
}

void ShowModelFadeView::Close() {
  Tween::CancelAll(Host());
  if (isForwardDirection_) {
    Fade(maxFloat_, 0, true, nullptr);
  } else {
    Fade(0, maxFloat_, false, nullptr);
  }
  SetActive(needHideAhead_, false);
}

void ShowModelFadeView::Fade(float from, float to, bool isReverted, Callback<> then) {
  const auto show = [this](float cutoff) {
    for (const auto& material : mats_) material->SetNumber("_Cutoff", cutoff);
  };
  for (const auto& material : mats_) material->SetNumber("_Revert", isReverted ? 1 : 0);
  show(from);
  Tween::Value(Host(), from, to, kFadeTime, show).OnEnd(std::move(then));
}

void ShowModelFadeView::PlayParticle() {
  if (const auto animator = effectObj_->Get<Animator>()) {
    animator->Play("Play");
  } else {
    const Vector3 start = isForwardDirection_ ? initParticlePos_ : targetParticlePos_;
    const Vector3 end = isForwardDirection_ ? targetParticlePos_ : initParticlePos_;
    effectObj_->Transform().SetLocalPosition(start);
    Tween::MoveLocal(effectObj_, end, kFadeTime);
  }
  KvTool::PlayParticle(*effectObj_);
  if (unMoveEffect_) KvTool::PlayParticle(*unMoveEffect_);
}

// For developers.
void ShowModelFadeView::OnFrame() {
  if (Input::KeyDown(Key::W)) Open();
  if (Input::KeyDown(Key::X)) Close();
}

}  // namespace Game
