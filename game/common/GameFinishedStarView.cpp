#include "game/common/GameFinishedStarView.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "game/common/ProgressBarControl.h"
#include "scenes-ui/AppModalView.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr float kFlight = 0.65f;

Ref<Camera> CameraOf(const SceneObject& object) {
  const Ref<Canvas> canvas = Canvas::Above(object);
  return canvas ? canvas->Camera() : nullptr;
}

void ScaleGlow(const Ref<SceneObject>& object, float size, float time) {
  const Ref<SceneObject> glow = object ? object->Child("GiftLighting") : nullptr;
  if (!glow) return;
  if (time > 0) {
    Tween::Scale(glow, Vector3(size), time);
  } else {
    glow->Transform().SetLocalScale(Vector3(size));
  }
}

// Both only where there are such.
void PlayEffects(const Ref<SceneObject>& object) {
  if (!object) return;
  if (const auto particles = object->Find<Particles>()) particles->Play();
  if (const auto clip = object->Find<ClipPlayer>()) clip->Play();
}

template <class T>
Ref<T> At(const std::vector<Ref<T>>& list, std::size_t index) {
  return index < list.size() ? list[index] : nullptr;
}

}  // namespace

void GameFinishedStarView::Members(MemberList& list) {
  GameView::Members(list);
  list("flyStar", flyStarUI_);
  list("progressBar", progressBarUI_);
  list("profile", profileUI_);
  list("shield", shiledImage_);
  list("profileIcons", profileIcons_);
  list("profileFills", profileFillUIs_);
  list("profileParticles", profileParticles_);
  list("flyIcons", flyIconUIs_);
  list("levelTexts", levelTexts_);
  list("changeColor", changeColor_);
}

// ---- Life

void GameFinishedStarView::OnRegister() {
  GameView::OnRegister();
  for (const auto& icon : flyIconUIs_) icon->Transform().SetLocalPosition({0, 1000, 0});
  if (shiledImage_) shiledImage_->SetActive(false);
  curStarNum_ = recordStateModel_->currentStar();
  if (globalData_->CurSceneID() == MivoSceneID::Contest) return;
  recordStateModel_->SetCurrentStar(curStarNum_ + 1);
  progressData_->AddSceneFinishStar(globalData_->CurSceneID());
}

void GameFinishedStarView::AddListeners() {
  GameView::AddListeners();
  Listen(endSceneSignal_, &GameFinishedStarView::onEndSceneEvent);
}

void GameFinishedStarView::OnStarted() {
  GameView::OnStarted();
  starUI_ = Scenes::Find("statesIcon");
  if (starUI_) {
    uiCamera_ = CameraOf(*starUI_);
    recordScale_ = starUI_->Transform().LocalScale();
  }
  popupUICamera_ = CameraOf(Host());
  if (const auto button = flyStarUI_ ? flyStarUI_->Get<Button>() : nullptr)
    button->Clicked().Add(this, &GameFinishedStarView::onStarClicked);
  ShowStarEffect();
}

void GameFinishedStarView::ShowStarEffect() {
  effectCoro_ = Run(ProcessEffect());
}

// A star in flight can be touched once.
void GameFinishedStarView::onStarClicked() {
  if (const auto button = flyStarUI_->Get<Button>()) Destroy(button);
}

void GameFinishedStarView::onEndSceneEvent(MivoSceneID /*scene*/) {
  endSceneSignal_->RemoveListener(this, &GameFinishedStarView::onEndSceneEvent);
  Stop(effectCoro_);
  ClosePopup();
}

void GameFinishedStarView::ClosePopup() {
  if (const auto popup = Host().FindAbove<AppModalView>()) popup->Close();
  finishedStarCompleteSignal_->Dispatch();
}

// ---- Skills

GameFinishedStarView::Skill GameFinishedStarView::SkillOf(MivoSceneID scene) {
  switch (scene) {
    case MivoSceneID::Contest:
      return Skill::Dance;
    case MivoSceneID::Clinic:
    case MivoSceneID::DanceStudio:
      return Skill::Fitness;
    case MivoSceneID::DressUp:
    case MivoSceneID::Makeup:
    case MivoSceneID::Spa:
    case MivoSceneID::NailSalon:
    case MivoSceneID::HairSalon:
      return Skill::Style;
    default:
      return Skill::None;
  }
}

GameFinishedStarView::Gain GameFinishedStarView::Raise(Skill skill) {
  Gain gain;
  gameDB_->Batch([&] { gain = Store(skill); });
  return gain;
}

// Higher levels take longer.
GameFinishedStarView::Gain GameFinishedStarView::Store(Skill skill) {
  GameRecordStateModel& record = *recordStateModel_;
  const auto raise = [](float level, float progress) {
    const float gain = std::max(0.15f, 0.5f - 0.05f * (level - 1));
    return Gain{static_cast<int>(level), progress, progress + gain};
  };
  Gain gain;
  switch (skill) {
    case Skill::Style:
      gain = raise(static_cast<float>(record.styleLevel()), record.styleProgress());
      record.SetStyleProgress(std::fmod(gain.to, 1.0f));
      record.SetStyleLevel(gain.level + static_cast<int>(gain.to));
      break;
    case Skill::Fitness:
      gain = raise(static_cast<float>(record.fitnessLevel()), record.fitnessProgress());
      record.SetFitnessProgress(std::fmod(gain.to, 1.0f));
      record.SetFitnessLevel(gain.level + static_cast<int>(gain.to));
      break;
    case Skill::Dance:
      gain = raise(record.danceLevel(), record.danceProgress());
      record.SetDanceProgress(std::fmod(gain.to, 1.0f));
      record.SetDanceLevel(record.danceLevel() + std::floor(gain.to));
      break;
    case Skill::None:
      break;
  }
  return gain;
}

void GameFinishedStarView::ShowSkills(Skill raised) {
  const float parts[] = {recordStateModel_->styleProgress(), recordStateModel_->fitnessProgress(),
                         recordStateModel_->danceProgress()};
  const int levels[] = {recordStateModel_->styleLevel(), recordStateModel_->fitnessLevel(),
                        static_cast<int>(recordStateModel_->danceLevel())};
  for (std::size_t i = 0; i < 3; ++i) {
    const Ref<Image> fill = At(profileFillUIs_, i);
    const Ref<Label> text = At(levelTexts_, i);
    if (fill) fill->SetFill(parts[i]);
    if (text) text->SetText("LV." + std::to_string(levels[i]));
    if (i == static_cast<std::size_t>(raised)) continue;
    // In the shadow each keeps a colour of its own.
    const auto dim = [this](const Ref<UiElement>& part) {
      if (part) part->SetColour(part->Colour() * changeColor_);
    };
    if (fill) dim(fill->Host().Parent()->Get<Image>());
    const Ref<SceneObject> icon = At(profileIcons_, i);
    if (icon) dim(icon->Find<Image>());
    dim(fill);
    dim(text);
  }
}

// ---- The show

Routine GameFinishedStarView::ProcessEffect() {
  const Skill skill = SkillOf(globalData_->CurSceneID());
  const bool hasStar = globalData_->CurSceneID() != MivoSceneID::Contest;
  ShowSkills(skill);
  const Gain gain = Raise(skill);
  const auto bar = progressBarUI_ ? progressBarUI_->Get<ProgressBarControl>() : nullptr;
  if (progressBarUI_) Tween::MoveLocalX(progressBarUI_, -110, 0);
  if (profileUI_) Tween::MoveLocalX(profileUI_, -400, 0);

  const Ref<SceneObject> icon = At(flyIconUIs_, static_cast<std::size_t>(skill));
  if (icon) {
    Place(icon);
    ScaleGlow(icon, 0, 0);
    Fall(icon, 100, -28, !hasStar);
  }
  if (hasStar) {
    co_await FlyStar();
  } else {
    if (starUI_) starUI_->Transform().SetLocalScale(Vector3(0));
    if (flyStarUI_) flyStarUI_->SetActive(false);
    co_await Seconds(0.1f);
    ScaleGlow(icon, 1, 0.3f);
    co_await Seconds(0.71f);
  }

  SlideProfile(true);
  co_await Seconds(0.35f);
  if (icon) {
    co_await FlyIcon(skill);
    co_await FillSkill(skill, gain);
  }
  SlideProfile(false);
  if (bar) Tween::MoveLocalX(progressBarUI_, -110, 0.3f).Ease(Ease::BackIn);
  co_await Seconds(0.3f);
  ClosePopup();
}

void GameFinishedStarView::Place(const Ref<SceneObject>& object) {
  if (!starUI_) return;
  const Vector3 place = starUI_->Transform().Position();
  const Vector3 point = uiCamera_ ? uiCamera_->WorldToScreen(place) : place;
  object->Transform().SetPosition(popupUICamera_ ? popupUICamera_->ScreenToWorld(point) : point);
}

void GameFinishedStarView::Fall(const Ref<SceneObject>& object, float x, float y, bool isHeard) {
  const Tween fall = Tween::MoveLocalY(object, y, 1).Ease(Ease::BounceOut);
  if (isHeard) {
    fall.OnStep([self = Ref(this), object](float) {
      if (self) self->OnFall(object);
    });
  }
  Tween::MoveLocalX(object, x, 1);
}

void GameFinishedStarView::OnFall(const Ref<SceneObject>& object) {
  if (object->Transform().LocalPosition().y <= 5) MivoAudio::PlaySound(MivoAudioID::Button_Click_01);
}

Routine GameFinishedStarView::FlyStar() {
  const auto bar = progressBarUI_ ? progressBarUI_->Get<ProgressBarControl>() : nullptr;
  const Ref<SceneObject> goal = progressBarUI_ ? progressBarUI_->FindNamed("star") : nullptr;
  const Ref<SceneObject> star = flyStarUI_, picture = star ? star->Child("Image_Star") : nullptr;
  if (!bar || !goal || !picture) co_return;
  const auto sparkle = [&] {
    if (const auto object = star->Child("Particle System - Star")) PlayEffects(object);
  };

  const int maxStar = recordStateModel_->maxStar();
  bar->updateStatus(curStarNum_, maxStar);
  curStarNum_ = std::min(curStarNum_ + 1, maxStar);
  if (starUI_) starUI_->Transform().SetLocalScale(recordScale_);
  Place(star);
  sparkle();
  ScaleGlow(star, 0, 0);
  const float turn = star->Transform().LocalPosition().x > -100 ? 144 : -144;
  Tween::TurnBy(picture, Vector3(0, 0, 1), turn, 1);
  Fall(star, -30, 0, true);
  Tween::Scale(star, Vector3(1.5f), 0.66f);
  co_await Seconds(0.1f);
  const Ref<SceneObject> icon = At(flyIconUIs_, static_cast<std::size_t>(SkillOf(globalData_->CurSceneID())));
  ScaleGlow(star, 1, 0.3f);
  ScaleGlow(icon, 1, 0.3f);
  co_await Seconds(0.7f);
  Tween::MoveLocalX(progressBarUI_, GameGlobalData::IsIphoneX() ? 230 : 126.7324f, 0.3f).Ease(Ease::BackOut);
  co_await Seconds(0.35f);
  sparkle();
  co_await Seconds(0.01f);

  co_await FlyToBar(star, picture, goal->Transform().Position());
  star->SetActive(false);
  PlayEffects(progressBarUI_);
  MivoAudio::PlaySound(MivoAudioID::Button_Click_04);
  bar->setProgressPrecent(curStarNum_, maxStar);
  co_await Seconds(0.3f);
}

// In an arc below the straight way.
Routine GameFinishedStarView::FlyToBar(Ref<SceneObject> star, Ref<SceneObject> picture, Vector3 to) {
  ScaleGlow(star, 0, 0.52f);
  Tween::TurnBy(picture, Vector3(0, 0, 1), 144, kFlight);
  Tween::Scale(star, Vector3(0.5f), kFlight);
  const Vector3 from = star->Transform().Position();
  const float x = to.x - from.x, y = to.y - from.y;
  Tween::MoveAlong(star,
                   {from,
                    {from.x + 0.33f * x, from.y - 0.4f * y, from.z},
                    {from.x + 0.66f * x, from.y - 0.3f * y, from.z},
                    to},
                   kFlight);
  co_await Seconds(kFlight);
}

void GameFinishedStarView::SlideProfile(bool isIn) {
  if (!profileUI_) return;
  const float x = !isIn ? -400.0f : GameGlobalData::IsIphoneX() ? 100.0f : 0.0f;
  Tween::MoveLocalX(profileUI_, x, 0.3f).Ease(isIn ? Ease::BackOut : Ease::BackIn);
}

Routine GameFinishedStarView::FlyIcon(Skill skill) {
  const auto index = static_cast<std::size_t>(skill);
  const Ref<SceneObject> icon = flyIconUIs_[index], landing = At(profileIcons_, index);
  if (!landing) co_return;
  const Vector3 target = landing->Transform().Position();
  const Ref<Particles> trail = At(profileParticles_, 0), burst = At(profileParticles_, 1);
  if (trail) {
    trail->Host().Transform().SetPosition(icon->Transform().Position());
    trail->Play();
    Tween::Move(trail->Host(), target, kFlight);
  }
  ScaleGlow(icon, 0, 0.52f);
  Tween::Move(icon, target, kFlight);
  Tween::Scale(icon, Vector3(0.55f), kFlight);
  co_await Seconds(kFlight);

  MivoAudio::PlaySound(MivoAudioID::Button_Click_03);
  icon->SetActive(false);
  if (trail) trail->Stop();
  if (burst) {
    burst->Host().Transform().SetPosition(target);
    burst->Play();
  }
  if (const auto clip = landing->Get<ClipPlayer>()) clip->Play();
  co_await Seconds(0.4f);
}

Routine GameFinishedStarView::FillSkill(Skill skill, Gain gain) {
  const auto index = static_cast<std::size_t>(skill);
  Tween::Value(Host(), gain.from, gain.to, 0.6f, [self = Ref(this), index, gain](float part) {
    if (const auto fill = At(self->profileFillUIs_, index)) fill->SetFill(std::fmod(part, 1.0f));
    if (const auto text = At(self->levelTexts_, index))
      text->SetText("LV." + std::to_string(gain.level + static_cast<int>(part)));
  });
  co_await Seconds(0.7f);
}

}  // namespace Game
