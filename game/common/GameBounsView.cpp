#include "game/common/GameBounsView.h"

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Camera.h"
#include "studio/MivoLoad.h"

namespace Game {

void GameBounsView::Members(MemberList& list) {
  GameView::Members(list);
  list("bounsObject", mBounsObject);
  list("bounsCountText", mBounsCountText);
  list("miniBounsParent", mMniBounsParent);
  list("bounsParticle", mBounsParticle);
  list("flyIcon", _flyIcon);
  list("miniBounsPrefab", mMniBounsItemPerfab);
}

void GameBounsView::AddListeners() {
  GameView::AddListeners();
  generateBounsSingal->AddListener(this, &GameBounsView::GenerateBouns);
}

void GameBounsView::RemoveListeners() {
  generateBounsSingal->RemoveListener(this, &GameBounsView::GenerateBouns);
  GameView::RemoveListeners();
}

void GameBounsView::OnStarted() {
  GameView::OnStarted();
  if (mBounsObject) mbounsTargetPos = mBounsObject->Transform().Position();
  Host().Transform().SetLocalPosition({-300, 0, 0});
  ShowCount(recordStateModel->BounsCount());
  if (_flyIcon) _flyIcon->SetActive(false);
}

void GameBounsView::OnFrame() {
  if (Input::KeyDown(Key::A)) GenerateBouns(Vector3(0));  // for developers
}

void GameBounsView::ShowCount(int count) {
  shownCount_ = count;
  if (mBounsCountText) mBounsCountText->SetText(std::to_string(count));
}

void GameBounsView::Slide(bool isIn) {
  Tween::MoveLocalX(Host(), isIn ? 0.0f : -300.0f, 0.5f);
}

void GameBounsView::GenerateBouns(Vector3 position) {
  // Another one keeps the counter in sight for longer.
  Stop(moveToSceneRoutine);
  Tween::CancelAll(Host());
  moveToSceneRoutine = Run(MoveToScene());

  const Ref<Transform> parent = mMniBounsParent ? Ref<Transform>(mMniBounsParent->Transform()) : nullptr;
  const Ref<SceneObject> bonus = MivoLoad::InstantiateOrCreate(mMniBounsItemPerfab, parent);
  bonus->Transform().SetPosition(position);
  Tween::Move(bonus, mbounsTargetPos, 1).OnEnd([self = Ref(this), bonus] {
    Destroy(bonus);
    if (!self) return;
    if (self->mBounsParticle) self->mBounsParticle->Play();
    self->AddBounsCount();
  });
}

void GameBounsView::AddBounsCount() {
  recordStateModel->SetBounsCount(recordStateModel->BounsCount() + 1);
  ShowCount(recordStateModel->BounsCount());
}

Routine GameBounsView::MoveToScene() {
  Slide(true);
  co_await Seconds(5);
  Slide(false);
}

Routine GameBounsView::BounsClean(Vector3 viewportPosition) {
  const Ref<Canvas> canvas = Canvas::Above(Host());
  const Ref<Camera> camera = canvas ? canvas->Camera() : nullptr;
  const Vector3 target = camera ? camera->ViewportToWorld(viewportPosition) : mbounsTargetPos;
  Slide(true);
  co_await Seconds(0.5f);

  if (_flyIcon) {
    const Ref<SceneObject> trail = _flyIcon->Child("Party_Trailing_001");
    const Ref<SceneObject> burst = _flyIcon->Child("Party_Boom_001");
    const auto play = [](const Ref<SceneObject>& object, bool isOn) {
      const Ref<Particles> particles = object ? object->Get<Particles>() : nullptr;
      if (particles) isOn ? particles->Play() : particles->Stop();
    };
    _flyIcon->SetActive(true);
    play(trail, true);
    Tween::Value(Host(), static_cast<float>(shownCount_), 0, 0.3f,
                 [self = Ref(this)](float count) { self->ShowCount(static_cast<int>(count)); });
    Tween::Move(_flyIcon, target, 0.5f).Ease(Ease::SineIn);
    Tween::Scale(_flyIcon, Vector3(0), 0.5f).Ease(Ease::SineIn);
    co_await Seconds(0.5f);
    play(trail, false);
    play(burst, true);
  }
  Slide(false);
  co_await Seconds(0.1f);
}

}  // namespace Game
