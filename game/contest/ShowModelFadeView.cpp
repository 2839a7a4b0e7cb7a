#include "game/contest/ShowModelFadeView.h"

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/view/Renderer.h"
#include "studio/KvTool.h"
#include "studio/MivoAudio.h"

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
  list("effectObj", effectObj);
  list("initParticlePos", initParticlePos);
  list("targetParticlePos", targetParticlePos);
  list("isForwardDirection", isForwardDirection);
  list("needHideAhead", needHideAhead);
  list("needShowLater", needShowLater);
  list("unMoveEffect", unMoveEffect);
}

void ShowModelFadeView::OnCreated() {
  for (const auto& renderer : Host().FindAll<ModelRenderer>(Scope::All)) {
    const auto& own = renderer->OwnMaterials();
    mats.insert(mats.end(), own.begin(), own.end());
  }
  if (!effectObj) effectObj = Host().Child("Effect");
  if (!effectObj) effectObj = SceneObject::Create("Effect", Host());
}

void ShowModelFadeView::Open() {
  SetActive(needShowLater, false);
  MivoAudio::PlaySound(MivoAudioID::Button_Click_07);
  const Callback<> showRest = [this] { SetActive(needShowLater, true); };
  if (isForwardDirection) {
    Fade(m_MaxFloat, 0, false, showRest);
  } else {
    Fade(0, m_MaxFloat, true, showRest);
  }
  PlayParticle();
}

void ShowModelFadeView::Close() {
  Tween::CancelAll(Host());
  if (isForwardDirection) {
    Fade(m_MaxFloat, 0, true, nullptr);
  } else {
    Fade(0, m_MaxFloat, false, nullptr);
  }
  SetActive(needHideAhead, false);
}

void ShowModelFadeView::Fade(float from, float to, bool isReverted, Callback<> then) {
  const auto show = [this](float cutoff) {
    for (const auto& material : mats) material->SetNumber("_Cutoff", cutoff);
  };
  for (const auto& material : mats) material->SetNumber("_Revert", isReverted ? 1 : 0);
  show(from);
  Tween::Value(Host(), from, to, kFadeTime, show).OnEnd(std::move(then));
}

void ShowModelFadeView::PlayParticle() {
  if (const auto animator = effectObj->Get<Animator>()) {
    animator->Play("Play");
  } else {
    const Vector3 start = isForwardDirection ? initParticlePos : targetParticlePos;
    const Vector3 end = isForwardDirection ? targetParticlePos : initParticlePos;
    effectObj->Transform().SetLocalPosition(start);
    Tween::MoveLocal(effectObj, end, kFadeTime);
  }
  KvTool::PlayParticle(*effectObj);
  if (unMoveEffect) KvTool::PlayParticle(*unMoveEffect);
}

// For developers.
void ShowModelFadeView::OnFrame() {
  if (Input::KeyDown(Key::W)) Open();
  if (Input::KeyDown(Key::X)) Close();
}

}  // namespace Game
