#include "game/common/GameGenerateStarView.h"

#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/view/Camera.h"
#include "engine/view/Rays.h"
#include "studio/resources/MivoLoad.h"
#include "studio/sound/MivoAudio.h"

namespace Game {

// ---- GameGenerateStarView

void GameGenerateStarView::Members(MemberList& list) {
  GameView::Members(list);
  list("starRange", starRange_);
  list("y", y_);
  list("starPrefab", starPerfabName_);
  list("parentName", parentObjectName_);
  list("parent", parentTransform_);
}

void GameGenerateStarView::AddListeners() {
  GameView::AddListeners();
  Listen(generateStarSingal_, &GameGenerateStarView::startGenerateStar);
}

void GameGenerateStarView::startGenerateStar(int /*count*/, int value) {
  goldFlyToScoreBarFinishSignal_->Dispatch(value);
}

Routine GameGenerateStarView::GenerateArrayStar(int count, int value) {
  if (allValue_ >= 100 || count <= 0) co_return;
  allValue_ += value;
  if (value % count == 0) {
    co_await GenerateStar(count, value / count);
    co_return;
  }
  // What does not divide goes into the last coin.
  for (int i = 0; i < count; ++i) {
    const bool isLast = i == count - 1;
    const Ref<SceneObject> star = MakeStar(i, isLast ? value % (count - 1) : value / (count - 1));
    if (!star) co_return;
    co_await Seconds(Random::Float(0.4f, 0.61f));
    if (star) MivoAudio::PlayOnTarget(star, MivoAudioID::Button_Click_05);
  }
}

Routine GameGenerateStarView::GenerateStar(int count, int value) {
  for (int i = 0; i < count; ++i) {
    if (!MakeStar(i, value)) co_return;
    co_await Seconds(Random::Float(0.4f, 0.61f));
  }
}

Ref<SceneObject> GameGenerateStarView::MakeStar(int index, int value) {
  Ref<Transform> parent = parentTransform_;
  if (!parent) {
    if (const auto found = Scenes::Find(parentObjectName_)) parent = found->Transform();
  }
  const Ref<SceneObject> star = MivoLoad::Instantiate(starPerfabName_, parent);
  const Ref<SceneObject> coin = star ? star->Child("Gold") : nullptr;
  const Ref<GameGoldMoveView> view = coin ? coin->Get<GameGoldMoveView>() : nullptr;
  if (!view) return nullptr;
  view->SetValue(value);
  if (index > 1) {  // those to the right look back
    star->Transform().SetLocalAngles({0, 180, 0});
    coin->Transform().SetLocalAngles({0, 180, 0});
  }
  const auto place = static_cast<std::size_t>(index);
  const Vector2 range = place < starRange_.size() ? starRange_[place] : Vector2(0);
  star->Transform().SetLocalPosition({Random::Float(range.x, range.y), y_, 0});
  return star;
}

// ---- GameGoldMoveView

void GameGoldMoveView::Members(MemberList& list) {
  GameView::Members(list);
  list("starParticles", starPar_);
  list("destroyTime", destoryTime_);
}

void GameGoldMoveView::PlayClip(const char* name) {
  if (const auto clips = Host().Get<ClipPlayer>()) clips->Play(name);
}

void GameGoldMoveView::OnFrame() {
  if (isCollected_) return;
  const float now = Time::Now();
  const auto nextWobble = [now] { return now + static_cast<float>(Random::Int(2, 4)); };
  if (now > timeRecord_) {
    switch (playAnimStepIndex_++) {
      case 0:
        PlayClip("GoldMove");
        timeRecord_ = now + 2.7f;
        break;
      case 1:
        if (starPar_) starPar_->Play();
        playShakePos_ = true;
        shakePosTimeRecord_ = nextWobble();
        timeRecord_ = now + destoryTime_;
        break;
      default:
        FlyToTarget();
        return;
    }
  }
  if (playShakePos_ && now > shakePosTimeRecord_) {
    PlayClip("GoldPunch");
    shakePosTimeRecord_ = nextWobble();
  }
}

void GameGoldMoveView::OnDrag(const PointerEvent& event) {
  FlyToTarget();
  const Ref<Canvas> canvas = Canvas::Above(Host());
  const Ref<Camera> camera = canvas ? canvas->Camera() : nullptr;
  // From one frame to the next a quick finger jumps over whole coins.
  constexpr int kLooks = 8;
  for (int i = 0; i < kLooks; ++i) {
    const Vector2 point = event.position - event.move * (static_cast<float>(i) / kLooks);
    for (const RayHit& hit : Rays::All(SightLine(point, camera.Get()), 1000)) {
      if (const auto coin = hit.collider->Host().Find<GameGoldMoveView>()) coin->FlyToTarget();
    }
  }
}

void GameGoldMoveView::OnEndDrag(const PointerEvent& /*event*/) {
  isSweeping_ = false;
  if (hasArrived_) Remove();
}

void GameGoldMoveView::FlyToTarget() {
  if (isCollected_) return;
  isCollected_ = true;
  if (const auto clips = Host().Get<ClipPlayer>()) clips->Stop();
  if (const auto image = Host().Get<Image>()) image->SetTouchable(false);
  const Ref<SceneObject> target = Scenes::Find("statesIcon");
  if (!target) return;

  MivoAudio::PlaySound(MivoAudioID::Button_Click_06);
  const Vector3 from = Host().Transform().Position(), to = target->Transform().Position();
  const Vector3 middle = (from + to) / 2.0f + Vector3(0, (to.y - from.y) / 4, 0);
  Tween::MoveAlong(Host(), {from, middle, to}, 0.8f).OnEnd(this, &GameGoldMoveView::OnArrived);
  Tween::Scale(Host(), {0.48f, 0.48f, 0}, 0.8f);
}

void GameGoldMoveView::OnArrived() {
  goldFlyToScoreBarFinishSignal_->Dispatch(value_);
  MivoAudio::PlaySound(MivoAudioID::Button_Click_07);
  hasArrived_ = true;
  if (!isSweeping_) return Remove();
  if (const auto image = Host().Get<Image>()) image->SetEnabled(false);
}

void GameGoldMoveView::Remove() {
  Destroy(Host().Parent() ? *Host().Parent() : Host());
}

// ---- GameStarMoveView

void GameStarMoveView::Members(MemberList& list) {
  Component::Members(list);
  list("target", targetTrans_);
}

void GameStarMoveView::OnFrame() {
  if (targetTrans_) Host().Transform().SetLocalPosition({Vector2(targetTrans_->LocalPosition()), 0});
}

}  // namespace Game
