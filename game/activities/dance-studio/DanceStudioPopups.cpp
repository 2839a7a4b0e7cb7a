#include "game/activities/dance-studio/DanceStudioPopups.h"

#include <algorithm>
#include <utility>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/common/PopUp.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/TouchLock.h"
#include "studio/sound/MivoAudio.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

constexpr float kAbove = 768;  // out of sight
constexpr float kSlideTime = 0.3f, kUntilNext = 0.2f;

constexpr float kStarSize = 3, kStarTime = 0.3f;  // how large a star comes
constexpr float kFlyTime = 0.5f, kButtonTime = 1;
constexpr int kAllStars = 3;

struct Title {
  Colour colour;
  const char* key;
};

Title TitleFor(int stars) {
  if (stars >= kAllStars) return {Colour(1, 0, 73 / 255.0f), "txt_result_amazing"};
  if (stars == 2) return {Colour(146 / 255.0f, 211 / 255.0f, 0), "txt_result_nicework"};
  return {Colour(0, 177 / 255.0f, 1), "txt_result_goodtry"};
}

void PlayStarSound(int stars) {
  constexpr MivoAudioID kSounds[] = {MivoAudioID::DanceStudio_GYM_Star_A, MivoAudioID::DanceStudio_GYM_Star_B,
                                     MivoAudioID::DanceStudio_GYM_Star_C};
  if (stars > 0) MivoAudio::PlaySound(kSounds[std::min(stars, kAllStars) - 1]);
}

}  // namespace

// ---- GameDanceStudioSelectDifficultPopup

void GameDanceStudioSelectDifficultPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("choices", difficlutObjs_);
}

void GameDanceStudioSelectDifficultPopup::ShowPopup() {
  MivoGenericPopupBase::ShowPopup();
  for (const auto& choice : difficlutObjs_) {
    Transform& place = choice->Transform();
    place.SetLocalPosition(place.LocalPosition() + Vector3(0, kAbove, 0));
  }
  Run(Slide(0, Ease::BackOut));
}

Routine GameDanceStudioSelectDifficultPopup::Slide(float y, Ease ease) {
  const TouchLock lock;
  for (const auto& choice : difficlutObjs_) {
    Tween::MoveLocalY(choice, y, kSlideTime).Ease(ease).RealTime();
    co_await RealSeconds(kUntilNext);
  }
  co_await RealSeconds(kSlideTime - kUntilNext);
}

void GameDanceStudioSelectDifficultPopup::OnButtonClickWithButtonName(const std::string& buttonName) {
  for (const char* choice : {"DanceStudio_Easy", "DanceStudio_Normal", "DanceStudio_Difficult"}) {
    if (buttonName == choice) CloseBtnClick();
  }
}

void GameDanceStudioSelectDifficultPopup::CloseBtnClick() {
  if (!std::exchange(isHiding_, true)) Run(Hide());
}

Routine GameDanceStudioSelectDifficultPopup::Hide() {
  co_await Slide(kAbove, Ease::BackIn);
  ClosePopup();
}

// ---- GameDanceStudioResultPopup

void GameDanceStudioResultPopup::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("stars", stars_);
  list("title", titleTxt_);
  list("confirm", vBtnObj_);
  list("fireworks", fireworks_);
  list("xpStar", xpStar_);
}

void GameDanceStudioResultPopup::Init() {
  MivoGenericPopupBase::Init();
  for (const auto& star : stars_) star->SetActive(false);
  vBtnObj_->SetActive(false);
  // The others stay hidden.
  const int count = danceStudioData_->m_CurStarCount;
  stars_.resize(std::min(stars_.size(), static_cast<std::size_t>(count)));
  const Title title = TitleFor(count);
  titleTxt_->SetColour(title.colour);
  titleTxt_->SetText(MivoLocalization::Get(title.key));
}

Routine GameDanceStudioResultPopup::ShowResult() {
  const TouchLock lock;
  const int count = danceStudioData_->m_CurStarCount;
  PlayStarSound(count);
  for (const auto& star : stars_) {
    star->SetActive(true);
    star->Transform().SetLocalScale(Vector3(kStarSize));
    Tween::Scale(star, Vector3(1), kStarTime).Ease(Ease::BackOut).RealTime();
    co_await RealSeconds(kStarTime);
    if (const auto particles = star->Find<Particles>()) particles->Play();
  }
  if (count >= kAllStars) {
    if (fireworks_) fireworks_->Play();
    MivoAudio::PlaySound("sound_effect/firework");
  }
  for (const auto& star : stars_) FlyToTitle(*star);
  co_await RealSeconds(kFlyTime);

  PopUp(vBtnObj_, kButtonTime, Ease::ElasticOut).RealTime();
  MivoAudio::PlaySound(MivoAudioID::Button_Click_16);
  co_await RealSeconds(kButtonTime);
}

void GameDanceStudioResultPopup::FlyToTitle(const SceneObject& star) const {
  if (!xpStar_) return;
  const Ref<SceneObject> flying =
      MivoLoad::Instantiate(xpStar_, titleTxt_->Host().Parent()->Transform(), TransStayOption::Local);
  flying->Transform().SetPosition(star.Transform().Position());
  Tween::Move(flying, titleTxt_->Host().Transform().Position(), kFlyTime).RealTime().OnEnd([flying] {
    Destroy(flying);
  });
}

}  // namespace Game
