#include "game/common/GameFinishedStarView.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Screen.h"
#include "game/common/ProgressBarControl.h"
#include "scenes-ui/AppModalView.h"
#include "studio/MivoAudio.h"

namespace Game {
namespace {

constexpr float kFlight = 0.65f;

bool IsWideScreen() {
  return Screen::Width() / Screen::Height() > 1;
}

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
  list("flyStar", flyStarUI);
  list("progressBar", progressBarUI);
  list("profile", profileUI);
  list("shield", shiledImage);
  list("profileIcons", profileIcons);
  list("profileFills", profileFillUIs);
  list("profileParticles", profileParticles);
  list("flyIcons", flyIconUIs);
  list("levelTexts", levelTexts);
  list("changeColor", changeColor);
}

// ---- Life

void GameFinishedStarView::OnRegister() {
  GameView::OnRegister();
  for (const auto& icon : flyIconUIs) icon->Transform().SetLocalPosition({0, 1000, 0});
  if (shiledImage) shiledImage->SetActive(false);
  curStarNum = recordStateModel->currentStar();
  if (GlobalData->CurSceneID() == MivoSceneID::Contest) return;
  recordStateModel->SetCurrentStar(curStarNum + 1);
  progressData->AddSceneFinishStar(GlobalData->CurSceneID());
}

void GameFinishedStarView::AddListeners() {
  GameView::AddListeners();
  endSceneSignal->AddListener(this, &GameFinishedStarView::onEndSceneEvent);
}

void GameFinishedStarView::RemoveListeners() {
  endSceneSignal->RemoveListener(this, &GameFinishedStarView::onEndSceneEvent);
  GameView::RemoveListeners();
}

void GameFinishedStarView::OnStarted() {
  GameView::OnStarted();
  starUI = Scenes::Find("statesIcon");
  if (starUI) {
    uiCamera = CameraOf(*starUI);
    recordScale = starUI->Transform().LocalScale();
  }
  popupUICamera = CameraOf(Host());
  if (const auto button = flyStarUI ? flyStarUI->Get<Button>() : nullptr)
    button->Clicked().Add(this, &GameFinishedStarView::onStarClicked);
  ShowStarEffect();
}

void GameFinishedStarView::ShowStarEffect() {
  effectCoro = Run(ProcessEffect());
}

// A star in flight can be touched once.
void GameFinishedStarView::onStarClicked() {
  if (const auto button = flyStarUI->Get<Button>()) Destroy(button);
}

void GameFinishedStarView::onEndSceneEvent(MivoSceneID /*scene*/) {
  endSceneSignal->RemoveListener(this, &GameFinishedStarView::onEndSceneEvent);
  Stop(effectCoro);
  ClosePopup();
}

void GameFinishedStarView::ClosePopup() {
  if (const auto popup = Host().FindAbove<AppModalView>()) popup->Close();
  finishedStarCompleteSignal->Dispatch();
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

// Higher levels take longer.
GameFinishedStarView::Gain GameFinishedStarView::Raise(Skill skill) {
  GameRecordStateModel& record = *recordStateModel;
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
  const float parts[] = {recordStateModel->styleProgress(), recordStateModel->fitnessProgress(),
                         recordStateModel->danceProgress()};
  const int levels[] = {recordStateModel->styleLevel(), recordStateModel->fitnessLevel(),
                        static_cast<int>(recordStateModel->danceLevel())};
  for (std::size_t i = 0; i < 3; ++i) {
    const Ref<Image> fill = At(profileFillUIs, i);
    const Ref<Label> text = At(levelTexts, i);
    if (fill) fill->SetFill(parts[i]);
    if (text) text->SetText("LV." + std::to_string(levels[i]));
    if (i == static_cast<std::size_t>(raised)) continue;
    if (fill) {
      fill->SetColour(changeColor);
      if (const auto track = fill->Host().Parent()->Get<Image>()) track->SetColour(changeColor);
    }
    if (text) text->SetColour(changeColor);
    const Ref<SceneObject> icon = At(profileIcons, i);
    if (const auto image = icon ? icon->Find<Image>() : nullptr) image->SetColour(changeColor);
  }
}

// ---- The show

Routine GameFinishedStarView::ProcessEffect() {
  const Skill skill = SkillOf(GlobalData->CurSceneID());
  const bool hasStar = GlobalData->CurSceneID() != MivoSceneID::Contest;
  ShowSkills(skill);
  const Gain gain = Raise(skill);
  const auto bar = progressBarUI ? progressBarUI->Get<ProgressBarControl>() : nullptr;
  if (progressBarUI) Tween::MoveLocalX(progressBarUI, -110, 0);
  if (profileUI) Tween::MoveLocalX(profileUI, -400, 0);

  const Ref<SceneObject> icon = At(flyIconUIs, static_cast<std::size_t>(skill));
  if (icon) {
    Place(icon);
    ScaleGlow(icon, 0, 0);
    Fall(icon, 100, -28, !hasStar);
  }
  if (hasStar) {
    co_await FlyStar();
  } else {
    if (starUI) starUI->Transform().SetLocalScale(Vector3(0));
    if (flyStarUI) flyStarUI->SetActive(false);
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
  if (bar) Tween::MoveLocalX(progressBarUI, -110, 0.3f).Ease(Ease::BackIn);
  co_await Seconds(0.3f);
  ClosePopup();
}

void GameFinishedStarView::Place(const Ref<SceneObject>& object) {
  if (!starUI) return;
  const Vector3 place = starUI->Transform().Position();
  const Vector3 point = uiCamera ? uiCamera->WorldToScreen(place) : place;
  object->Transform().SetPosition(popupUICamera ? popupUICamera->ScreenToWorld(point) : point);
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
  const auto bar = progressBarUI ? progressBarUI->Get<ProgressBarControl>() : nullptr;
  const Ref<SceneObject> goal = progressBarUI ? progressBarUI->FindNamed("star") : nullptr;
  const Ref<SceneObject> star = flyStarUI, picture = star ? star->Child("Image_Star") : nullptr;
  if (!bar || !goal || !picture) co_return;
  const auto sparkle = [&] {
    if (const auto object = star->Child("Particle System - Star")) PlayEffects(object);
  };

  const int maxStar = recordStateModel->maxStar();
  bar->updateStatus(curStarNum, maxStar);
  curStarNum = std::min(curStarNum + 1, maxStar);
  if (starUI) starUI->Transform().SetLocalScale(recordScale);
  Place(star);
  sparkle();
  ScaleGlow(star, 0, 0);
  const float turn = star->Transform().LocalPosition().x > -100 ? 144 : -144;
  Tween::TurnBy(picture, Vector3(0, 0, 1), turn, 1);
  Fall(star, -30, 0, true);
  Tween::Scale(star, Vector3(1.5f), 0.66f);
  co_await Seconds(0.1f);
  const Ref<SceneObject> icon = At(flyIconUIs, static_cast<std::size_t>(SkillOf(GlobalData->CurSceneID())));
  ScaleGlow(star, 1, 0.3f);
  ScaleGlow(icon, 1, 0.3f);
  co_await Seconds(0.7f);
  Tween::MoveLocalX(progressBarUI, IsWideScreen() ? 230 : 126.7324f, 0.3f).Ease(Ease::BackOut);
  co_await Seconds(0.35f);
  sparkle();
  co_await Seconds(0.01f);

  co_await FlyToBar(star, picture, goal->Transform().Position());
  star->SetActive(false);
  PlayEffects(progressBarUI);
  MivoAudio::PlaySound(MivoAudioID::Button_Click_04);
  bar->setProgressPrecent(curStarNum, maxStar);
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
  if (!profileUI) return;
  const float x = !isIn ? -400.0f : IsWideScreen() ? 100.0f : 0.0f;
  Tween::MoveLocalX(profileUI, x, 0.3f).Ease(isIn ? Ease::BackOut : Ease::BackIn);
}

Routine GameFinishedStarView::FlyIcon(Skill skill) {
  const auto index = static_cast<std::size_t>(skill);
  const Ref<SceneObject> icon = flyIconUIs[index], landing = At(profileIcons, index);
  if (!landing) co_return;
  const Vector3 target = landing->Transform().Position();
  const Ref<Particles> trail = At(profileParticles, 0), burst = At(profileParticles, 1);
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
    if (const auto fill = At(self->profileFillUIs, index)) fill->SetFill(std::fmod(part, 1.0f));
    if (const auto text = At(self->levelTexts, index))
      text->SetText("LV." + std::to_string(gain.level + static_cast<int>(part)));
  });
  co_await Seconds(0.7f);
}

}  // namespace Game
