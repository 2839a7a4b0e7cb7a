#include "game/common/GameBounsView.h"

#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Camera.h"
#include "studio/resources/MivoLoad.h"

namespace Game {

void GameBounsView::Members(MemberList& list) {
  GameView::Members(list);
  list("bounsObject", bounsObject_);
  list("bounsCountText", bounsCountText_);
  list("miniBounsParent", miniBounsParent_);
  list("bounsParticle", bounsParticle_);
  list("flyIcon", flyIcon_);
  list("miniBounsPrefab", miniBounsItem_);
}

void GameBounsView::AddListeners() {
  GameView::AddListeners();
  Listen(generateBounsSingal_, &GameBounsView::GenerateBouns);
}

void GameBounsView::OnStarted() {
  GameView::OnStarted();
  Host().Transform().SetLocalPosition({-300, 0, 0});
  ShowCount(recordStateModel_->BounsCount());
  if (flyIcon_) flyIcon_->SetActive(false);
}

void GameBounsView::OnFrame() {
  if (Input::KeyDown(Key::A)) GenerateBouns(Vector3(0));  // for developers
}

// Where the counter will be when it has come into sight.
Vector3 GameBounsView::Target() const {
  const Transform& own = Host().Transform();
  const Vector3 way = own.Parent()->ToWorld(Vector3(0)) - own.Position();
  return (bounsObject_ ? bounsObject_->Transform() : own).Position() + way;
}

void GameBounsView::ShowCount(int count) {
  shownCount_ = count;
  if (bounsCountText_) bounsCountText_->SetText(std::to_string(count));
}

void GameBounsView::Slide(bool isIn) {
  Tween::MoveLocalX(Host(), isIn ? 0.0f : -300.0f, 0.5f);
}

// It counts at once, whatever becomes of its flight.
void GameBounsView::GenerateBouns(Vector3 position) {
  recordStateModel_->SetBounsCount(recordStateModel_->BounsCount() + 1);
  // Another one keeps the counter in sight for longer.
  Stop(moveToSceneRoutine_);
  Tween::CancelAll(Host());
  moveToSceneRoutine_ = Run(MoveToScene());

  const Ref<Transform> parent = miniBounsParent_ ? Ref<Transform>(miniBounsParent_->Transform()) : nullptr;
  const Ref<SceneObject> bonus = MivoLoad::InstantiateOrCreate(miniBounsItem_, parent);
  bonus->Transform().SetPosition(position);
  Tween::Move(bonus, Target(), 1).OnEnd([self = Ref(this), bonus] {
    Destroy(bonus);
    if (!self) return;
    if (self->bounsParticle_) self->bounsParticle_->Play();
    self->ShowCount(self->shownCount_ + 1);
  });
}

Routine GameBounsView::MoveToScene() {
  Slide(true);
  co_await Seconds(5);
  Slide(false);
}

Routine GameBounsView::BounsClean(Vector3 viewportPosition) {
  const Ref<Canvas> canvas = Canvas::Above(Host());
  const Ref<Camera> camera = canvas ? canvas->Camera() : nullptr;
  const Vector3 target = camera ? camera->ViewportToWorld(viewportPosition) : Target();
  Slide(true);
  co_await Seconds(0.5f);

  if (flyIcon_) {
    const Ref<SceneObject> trail = flyIcon_->Child("Party_Trailing_001");
    const Ref<SceneObject> burst = flyIcon_->Child("Party_Boom_001");
    const auto play = [](const Ref<SceneObject>& object, bool isOn) {
      const Ref<Particles> particles = object ? object->Get<Particles>() : nullptr;
      if (particles) isOn ? particles->Play() : particles->Stop();
    };
    flyIcon_->SetActive(true);
    play(trail, true);
    Tween::Value(Host(), static_cast<float>(shownCount_), 0, 0.3f,
                 [self = Ref(this)](float count) { self->ShowCount(static_cast<int>(count)); });
    Tween::Move(flyIcon_, target, 0.5f).Ease(Ease::SineIn);
    Tween::Scale(flyIcon_, Vector3(0), 0.5f).Ease(Ease::SineIn);
    co_await Seconds(0.5f);
    play(trail, false);
    play(burst, true);
  }
  Slide(false);
  co_await Seconds(0.1f);
}

}  // namespace Game
