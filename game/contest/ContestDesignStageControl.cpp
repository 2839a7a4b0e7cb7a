#include "game/contest/ContestDesignStageControl.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/common/PopUp.h"
#include "game/contest/ContestCategoryButton.h"
#include "game/contest/ContestItemButton.h"
#include "game/contest/PlayDanceCommonTool.h"
#include "game/contest/ShowModelFadeView.h"
#include "studio/objects/KvTool.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/TouchLock.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

using enum ContestCategory;

constexpr float kPanelSlideTime = 0.3f;
constexpr float kPanelAway = 500, kButtonAway = -200, kButtonPlace = 65;
constexpr float kPartFadeTime = 1;  // of a part of the stage

void LockTouches(Component& owner, float seconds) {
  const auto wait = [](float time) -> Routine {
    const TouchLock lock;
    co_await RealSeconds(time);
  };
  owner.Run(wait(seconds));
}

// From above, and it bounces.
void Drop(const Ref<SceneObject>& part) {
  constexpr float kHeight = 5, kTime = 0.9f;
  Transform& place = part->Transform();
  const float floor = place.LocalPosition().y;
  MivoTransformExtensions::SetLocal_Y(place, floor + kHeight);
  Tween::MoveLocalY(part, floor, kTime).Ease(Ease::BounceOut);
}

// From one side to the other and back, over the whole stage.
void Sweep(const Ref<SceneObject>& lights) {
  constexpr float kWay = 2.6f, kTime = 0.45f;
  Tween::CancelAll(lights);
  MivoTransformExtensions::SetLocal_X(lights->Transform(), -kWay);
  Tween::MoveLocalX(lights, kWay, kTime).Ease(Ease::SineInOut).OnEnd([lights] {
    Tween::MoveLocalX(lights, 0, kTime).Ease(Ease::SineInOut);
  });
}

}  // namespace

void ContestDesignStageControl::Members(MemberList& list) {
  GameView::Members(list);
  list("scrollCategory", scrollCategory_);
  list("scrollItem", scrollItem_);
  list("sceneRoot", sceneRoot_);
  list("spotlights", spotlights_);
  list("glow", glow_);
  list("homeButton", homeButton_);
  list("nextStepButton", nextStepButton_);
  list("designStageMainUIPanel", designStageMainUIPanel_);
  list("musicButton", musicButton_);
  list("appleMusicButton", appleMusicButton_);
}

void ContestDesignStageControl::AddListeners() {
  GameView::AddListeners();
  Listen(stepSignal_, &ContestDesignStageControl::PartyStepCommond);
  Listen(successPlaySignal_, &ContestDesignStageControl::OnPlayMusicSuccess);
}

void ContestDesignStageControl::OnStarted() {
  GameView::OnStarted();
  InitScene();
  InitCategories();
  MivoTransformExtensions::SetLocal_X(designStageMainUIPanel_->Transform(), kPanelAway);
  MivoTransformExtensions::SetLocal_X(homeButton_->Transform(), kButtonAway);
  MivoTransformExtensions::SetLocal_X(musicButton_->Transform(), kButtonAway);
  nextStepButton_->SetActive(false);
}

// The way on appears with the first choice: who waits for it is shown what to choose, then the way itself.
void ContestDesignStageControl::OnFrame() {
  const bool canGoOn = nextStepButton_->Active();
  restGuide_.OnFrame(!glow_->Active() && !canGoOn, Host().Transform(), [&](KvGuideManager& guide) {
    canGoOn ? guide.ShowHandClick(*nextStepButton_) : PointAtItem(guide);
  });
}

void ContestDesignStageControl::PointAtItem(KvGuideManager& guide) const {
  for (const auto& item : scrollItem_->GridGroup()->Host().FindAll<ContestItemButton>()) {
    if (item != selectedItemButton_ && MivoLockableStateControl::IsFree(item->Host()))
      return guide.ShowHandClick(item->Host());
  }
}

// ---- The stage

void ContestDesignStageControl::InitScene() {
  partyDict_ = {{Floor, 1}, {Decorate, 1}, {Wall, 1}, {Music, 1}};
  for (const ContestCategory category : {Floor, Decorate, Wall, Music}) SetScene(category, 1);
  haveInit_ = true;
}

void ContestDesignStageControl::SetScene(ContestCategory category, int index) {
  Replace(category, PartyCategoryExtensions::GetItemScenePrefabsName(
                        category, index, contestData_->ChallengeLocationData->m_locationType));
  Picked(category) = index;
  SaveSceneData();
  if (category != Music) return LockTouches(*this, kPartFadeTime);

  contestData_->MineMusicIndex = index;
  // The stage is built while the last scene's song still plays behind the curtain.
  if (haveInit_) {
    PlayRecordMusic();
    appleMusicSoundControl_->Dispatch(false);
  }
  if (contestData_->havePickedSong) musicManager_->MusicPause();
  contestData_->havePickedSong = false;
  contestData_->pickedSongInfo = nullptr;
  if (appleMusicButton_) appleMusicButton_->SetSelected(false);
}

void ContestDesignStageControl::Replace(ContestCategory category, const std::string& path) {
  Ref<SceneObject>& part = parts_[category];
  const bool isChange = part != nullptr;
  if (isChange) {
    const bool dissolves = category == Wall || category == Floor;
    const auto fade = dissolves ? part->Find<ShowModelFadeView>(Scope::All) : nullptr;
    if (fade) fade->Close();
    Destroy(part, fade ? kPartFadeTime : 0);
  }
  part = MivoLoad::Instantiate(path, sceneRoot_);
  if (!part) return;
  part->SetName(path);
  const auto fade = isChange ? part->Find<ShowModelFadeView>(Scope::All) : nullptr;
  if (!fade) return;
  Sweep(spotlights_);
  MivoAudio::PlaySound("sound_effect/small_cheer");
  if (category == Decorate) {
    Drop(part);
    fade->PlayParticle();
  } else {
    fade->Open();
  }
}

int& ContestDesignStageControl::Picked(ContestCategory category) {
  return std::ranges::find(partyDict_, category, &std::pair<ContestCategory, int>::first)->second;
}

// Records always name the parts as they look by day.
void ContestDesignStageControl::SaveSceneData() {
  contestData_->m_CurDanceStageData.clear();
  for (const auto& [category, index] : partyDict_) {
    contestData_->m_CurDanceStageData.push_back(
        PartyCategoryExtensions::GetItemScenePrefabsName(category, index, EChallengeLocationType::Street));
  }
}

// ---- The lists

void ContestDesignStageControl::InitCategories() {
  Ref<ContestCategoryButton> first;
  for (const ContestCategory category : {Decorate, Floor, Music, Wall}) {
    const auto button =
        ContestCategoryButton::Create(category, scrollCategory_->GridGroup()->Host().Transform());
    if (!button) continue;
    button->onCategoryClick = {this, &ContestDesignStageControl::OnCategoryClick};
    if (!first) first = button;
  }
  scrollCategory_->InitSize();
  if (first) OnCategoryClick(first);
}

void ContestDesignStageControl::OnCategoryClick(Ref<ContestCategoryButton> button) {
  if (button == selectedCategoryButton_) return;
  if (selectedCategoryButton_) selectedCategoryButton_->SetSelected(false);
  selectedCategoryButton_ = button;
  button->SetSelected(true);
  OnSelectCategory(button);
  // They would hang between the camera and the wall.
  if (button->category() != Music) isLit_ = button->category() != Wall;
  spotlights_->SetActive(isLit_);
  Run(scrollItem_->LoadItemList({this, &ContestDesignStageControl::LoadItems}));
}

void ContestDesignStageControl::LoadItems() {
  const ContestCategory category = selectedCategoryButton_->category();
  const bool hasOwnSong = category == Music && contestData_->havePickedSong;
  selectedItemButton_ = nullptr;
  GridInfo places = PartyCategoryExtensions::GetGridInfo(category);
  const int count = PartyCategoryExtensions::GetCount(category);
  // In the middle, however wide they are; a few of them share the whole height.
  const Vector2 size = UiRect::Of(scrollItem_->Host())->Size();
  places.padding.left = static_cast<int>((size.x - places.cellSize.x) / 2);
  const float gap = (size.y - static_cast<float>(count) * places.cellSize.y) / static_cast<float>(count + 1);
  if (gap > places.spacing.y) {
    places.spacing.y = gap;
    places.padding.top = places.padding.bottom = static_cast<int>(gap);
  }
  KvGridExtensions::SetInfo(*scrollItem_->GridGroup(), places);
  for (int index = 1; index <= count; ++index) {
    const auto button =
        ContestItemButton::Create(category, index, scrollItem_->GridGroup()->Host().Transform());
    if (!button) return;
    button->onItemClick = {this, &ContestDesignStageControl::OnItemClick};
    button->SetLockState(index % 4 == 2 ? MivoLockType::RV : MivoLockType::Non);
    if (index == Picked(category) && !hasOwnSong) SelectItem(button);
  }
  scrollItem_->InitSize();
}

void ContestDesignStageControl::OnItemClick(Ref<ContestItemButton> button) {
  RevealNextButton();
  if (button == selectedItemButton_) return;
  SelectItem(button);
  SetScene(button->category(), button->index());
  OnPick(button->category());
}

void ContestDesignStageControl::SelectItem(const Ref<ContestItemButton>& button) {
  if (selectedItemButton_) selectedItemButton_->SetSelected(false);
  selectedItemButton_ = button;
  if (button) button->SetSelected(true);
}

void ContestDesignStageControl::RevealNextButton() {
  if (std::exchange(haveShowNextButton_, true)) return;
  glow_->SetActive(false);
  PopUpAndPulse(nextStepButton_, kPanelSlideTime, 0.3f);
}

// ---- Music

void ContestDesignStageControl::PlayRecordMusic() {
  if (const auto& music = parts_[Music]) MivoAudio::PlayTargetSound(music, true);
}

void ContestDesignStageControl::StopMusic() {
  if (const auto& music = parts_[Music]) MivoAudio::StopTargetSound(music);
}

void ContestDesignStageControl::FadeMusic() {
  if (const auto& music = parts_[Music]) PlayDanceCommonTool::FadeMusic(music);
}

void ContestDesignStageControl::PauseMusic(bool pause) {
  if (const auto& music = parts_[Music]) MivoAudio::PauseOnTarget(music, pause);
}

void ContestDesignStageControl::UpdateMusic(int index) {
  Replace(Music, PartyCategoryExtensions::GetItemScenePrefabsName(
                     Music, index, contestData_->ChallengeLocationData->m_locationType));
  PlayRecordMusic();
}

void ContestDesignStageControl::OnPlayMusicSuccess() {
  RevealNextButton();
  StopMusic();
  if (selectedItemButton_ && selectedItemButton_->category() == Music) SelectItem(nullptr);
  if (appleMusicButton_) appleMusicButton_->SetSelected(true);
  appleMusicSoundControl_->Dispatch(false);
}

// ---- Coming and going

void ContestDesignStageControl::PartyStepCommond(ContestStep step) {
  if (step == ContestStep::DesignStage) {
    ShowUI();
  } else {
    HideUI();
  }
}

void ContestDesignStageControl::ShowUI() {
  spotlights_->SetActive(isLit_);
  if (!haveShowNextButton_) PopUpAndPulse(glow_, kPartFadeTime);
  Tween::MoveLocalX(homeButton_, kButtonPlace, kPanelSlideTime);
  Tween::MoveLocalX(musicButton_, kButtonPlace, kPanelSlideTime);
  Tween::MoveLocalX(designStageMainUIPanel_, 0, kPanelSlideTime).OnEnd([self = Ref(this)] {
    if (!self->haveShowNextButton_) return;
    const Ref<SceneObject> next = self->nextStepButton_;
    next->SetActive(true);
    Tween::CancelAll(next);
    next->Transform().SetLocalScale(Vector3(1));
    Pulse(next);
  });
}

void ContestDesignStageControl::HideUI() {
  spotlights_->SetActive(false);
  glow_->SetActive(false);
  nextStepButton_->SetActive(false);
  Tween::MoveLocalX(designStageMainUIPanel_, kPanelAway, kPanelSlideTime);
  Tween::MoveLocalX(homeButton_, kButtonAway, kPanelSlideTime);
  Tween::MoveLocalX(musicButton_, kButtonAway, kPanelSlideTime);
}

}  // namespace Game
