#include "game/activities/clinic/ClinicToolAnims.h"

#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Canvas.h"
#include "game/activities/clinic/ClinicBoneGame.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

// Outside nothing of it is seen, not even beside a notch.
constexpr float kMonitorIn = 122, kMonitorOut = -300;
constexpr float kBeatAt = 0.9f;  // of the wave
constexpr float kBeatSize = 1.3f;
constexpr float kToHeartTime = 0.3f;

constexpr float kSyringeHop = 35, kPlungerDown = -31.4f;
constexpr float kFull = 0.7f, kEmpty = 0.14f;

constexpr int kAlarms = 3, kXrayPulses = 6;
constexpr float kAlarmTime = 0.4f, kXrayTime = 1.2f;

}  // namespace

void ClinicPlace::Members(MemberList& list) {
  list("girl", girl);
  list("boy", boy);
}

Vector3 ClinicPlacedAnim::PointOf(const ClinicPlace& place) const {
  return Canvas::Above(Host())->Host().Transform().ToWorld(IsGirl() ? place.girl : place.boy);
}

// ---- Thermometer

void ThermometerAnim::Members(MemberList& list) {
  ClinicPlacedAnim::Members(list);
  list("animIamge", animIamge_);
  list("animTime", animTime_);
  list("head", head_);
  list("beforeMouth", beforeMouth_);
  list("inMouth", inMouth_);
}

void ThermometerAnim::Play() {
  Host().Transform().SetPosition(PointOf(beforeMouth_));
  Run(playAnim());
}

Routine ThermometerAnim::playAnim() {
  co_await Seconds(0.2f);
  Tween::Move(Host(), PointOf(inMouth_), 0.3f);
  co_await Seconds(0.3f);
  head_->SetActive(false);
  co_await Seconds(0.2f);
  MivoAudio::PlaySound("sound_effect/hospital_02_thermometer");
  Tween::Value(animIamge_->Host(), 0, animTime_ - 0.5f, animTime_, {animIamge_, &Image::SetFill});
  co_await Seconds(animTime_ - 0.5f);
  head_->SetActive(true);
}

// ---- Heart monitor

void ECGAnim::Members(MemberList& list) {
  ClinicPlacedAnim::Members(list);
  list("heartBeatParentObj", heartBeatParentObj_);
  list("waveImg", waveImg_);
  list("hearts", hearts_);
  list("speed", speed_);
  list("atHeart", atHeart_);
}

void ECGAnim::OnStarted() {
  ClinicPlacedAnim::OnStarted();
  Transform& monitor = heartBeatParentObj_->Transform();
  monitor.SetLocalPosition({kMonitorOut, monitor.LocalPosition().y, 0});
}

void ECGAnim::Play() {
  Tween::Move(Host(), PointOf(atHeart_), kToHeartTime);
  Run(PlayToolEffect());
}

Routine ECGAnim::PlayToolEffect() {
  MivoAudio::PlaySound("sound_effect/hospital_03_move");
  Tween::MoveLocalX(heartBeatParentObj_, kMonitorIn, 0.5f).Ease(Ease::BackOut);
  co_await Seconds(0.5f);
  for (const Ref<SceneObject>& heart : hearts_) {
    waveImg_->SetFill(0);  // the last wave stays
    while (waveImg_->Fill() < 1) {
      waveImg_->SetFill(waveImg_->Fill() + Time::Delta() * speed_);
      if (waveImg_->Fill() >= kBeatAt) Beat(heart);
      co_await EndOfFrame();
    }
  }
  co_await Seconds(0.5f);
  Tween::MoveLocalX(heartBeatParentObj_, kMonitorOut, 1).Ease(Ease::BackIn);
}

// Once: then it has been counted.
void ECGAnim::Beat(const Ref<SceneObject>& heart) const {
  if (heart->Transform().LocalScale().x != 0) return;
  heart->Transform().SetLocalScale(Vector3(1));
  MivoAudio::PlaySound("sound_effect/hospital_04_heart");
  Tween::Scale(heart, Vector3(kBeatSize), 0.5f).PingPong(2);
}

// ---- Syringe

void InjectorAnim::Members(MemberList& list) {
  ClinicPlacedAnim::Members(list);
  list("mainObject", mainObject_);
  list("injectorPusher", injectorPusher_);
  list("injecterliquid", injecterliquid_);
  list("atArm", atArm_);
}

void InjectorAnim::Play() {
  Host().Transform().SetPosition(PointOf(atArm_));
  // Boys hold out the other arm.
  if (!IsGirl()) Host().Transform().SetLocalAngles(-Host().Transform().LocalAngles());
  Run(injecterAnim());
}

Routine InjectorAnim::injecterAnim() {
  Tween::MoveLocalY(mainObject_, kSyringeHop, 0.5f).Ease(Ease::BackOut);
  co_await Seconds(0.5f);
  Tween::MoveLocalY(mainObject_, 0, 0.5f).Ease(Ease::BackOut);
  co_await Seconds(0.5f);
  MivoAudio::PlaySound("sound_effect/hospital_01_syringes");
  Tween::MoveLocalY(injectorPusher_, kPlungerDown, 2);
  Tween::Value(injecterliquid_->Host(), kFull, kEmpty, 2, {injecterliquid_, &Image::SetFill});
}

// ---- X-ray

void StethoscopeDragControl::Members(MemberList& list) {
  GameView::Members(list);
  list("fractures", fractures_);
  list("colliders", colliders_);
  list("popups", popups_);
  list("tweenScale", tweenScale_);
}

void StethoscopeDragControl::OnActivated() {
  GameView::OnActivated();
  InitBouns();
}

void StethoscopeDragControl::OnDeactivated() {
  GameView::OnDeactivated();
  HideAll();
  next_.reset();
}

std::size_t StethoscopeDragControl::Next() {
  if (!next_) next_ = static_cast<std::size_t>(Random::Int(0, static_cast<int>(fractures_.size())));
  return *next_;
}

void StethoscopeDragControl::HideAll() {
  for (const auto* all : {&fractures_, &colliders_}) {
    for (const auto& object : *all) {
      if (object) object->SetActive(false);
    }
  }
}

void StethoscopeDragControl::InitBouns() {
  HideAll();
  if (clinicData_->GetClinicItemState(GameClinicItemId::Perspective)) return;
  fractures_[Next()]->SetActive(true);
  Place()->SetActive(true);
}

void StethoscopeDragControl::Play() {
  Place()->SetActive(false);  // or it would still be marked when the X-ray leaves
  tweenScale_->TweenLoop(true, kXrayPulses, true);
  Run(ShowPuzzle());
  Run(SoundAlarm());
}

Routine StethoscopeDragControl::ShowPuzzle() {
  co_await Seconds(kXrayTime);
  popups_[Next()]->ShowPopup();
  MivoAudio::PlaySound("sound_effect/button_click_16");
}

Routine StethoscopeDragControl::SoundAlarm() {
  for (int i = 0; i < kAlarms; ++i) {
    co_await Seconds(kAlarmTime);
    MivoAudio::PlaySound("sound_effect/hospital_07_alarm");
  }
}

}  // namespace Game
