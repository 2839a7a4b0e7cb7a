#include "game/contest/ContestDesignStageControl.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/contest/ContestCategoryButton.h"
#include "game/contest/ContestItemButton.h"
#include "game/contest/ShowModelFadeView.h"
#include "studio/KvTool.h"
#include "studio/MivoAudio.h"
#include "studio/MivoLoad.h"
#include "studio/MivoTransformExtensions.h"
#include "studio/TouchLock.h"

namespace Game {
namespace {

using enum ContestCategory;

constexpr float kSlideTime = 0.3f;
constexpr float kPanelAway = 500, kButtonAway = -200, kButtonPlace = 65;
constexpr float kFadeTime = 1;  // of a part of the stage

void LockTouches(Component& owner, float seconds) {
  const auto wait = [](float time) -> Routine {
    const TouchLock lock;
    co_await Seconds(time);
  };
  owner.Run(wait(seconds));
}

void Pulse(const Ref<SceneObject>& button, float delay) {
  Tween::Scale(button, Vector3(1.1f), 1).Delay(delay).PingPong();
}

}  // namespace

void ContestDesignStageControl::Members(MemberList& list) {
  GameView::Members(list);
  list("scrollCategory", m_ScrollCategory);
  list("scrollItem", m_ScrollItem);
  list("sceneRoot", m_SceneRoot);
  list("homeButton", homeButton);
  list("nextStepButton", nextStepButton);
  list("designStageMainUIPanel", designStageMainUIPanel);
  list("musicButton", _musicButton);
  list("appleMusicButton", appleMusicButton);
}

void ContestDesignStageControl::AddListeners() {
  GameView::AddListeners();
  stepSignal->AddListener(this, &ContestDesignStageControl::PartyStepCommond);
  successPlaySignal->AddListener(this, &ContestDesignStageControl::OnPlayMusicSuccess);
}

void ContestDesignStageControl::RemoveListeners() {
  stepSignal->RemoveListener(this, &ContestDesignStageControl::PartyStepCommond);
  successPlaySignal->RemoveListener(this, &ContestDesignStageControl::OnPlayMusicSuccess);
  GameView::RemoveListeners();
}

void ContestDesignStageControl::OnStarted() {
  GameView::OnStarted();
  InitScene();
  InitCategories();
  MivoTransformExtensions::SetLocal_X(designStageMainUIPanel->Transform(), kPanelAway);
  MivoTransformExtensions::SetLocal_X(homeButton->Transform(), kButtonAway);
  MivoTransformExtensions::SetLocal_X(_musicButton->Transform(), kButtonAway);
  nextStepButton->SetActive(false);
}

// ---- The stage

void ContestDesignStageControl::InitScene() {
  m_PartyDict = {{Floor, 1}, {Decorate, 1}, {Wall, 1}, {Music, 1}};
  for (const ContestCategory category : {Floor, Decorate, Wall, Music}) SetScene(category, 1);
  haveInit = true;
}

void ContestDesignStageControl::SetScene(ContestCategory category, int index) {
  Replace(category, PartyCategoryExtensions::GetItemScenePrefabsName(
                        category, index, contestData->ChallengeLocationData->m_locationType));
  Picked(category) = index;
  SaveSceneData();
  if (category != Music) return LockTouches(*this, kFadeTime);

  contestData->MineMusicIndex = index;
  PlayRecordMusic();
  if (haveInit) appleMusicSoundControl->Dispatch(false);
  if (contestData->havePickedSong) musicManager->MusicPause();
  contestData->havePickedSong = false;
  contestData->pickedSongInfo = nullptr;
  if (appleMusicButton) appleMusicButton->SetSelected(false);
}

void ContestDesignStageControl::Replace(ContestCategory category, const std::string& path) {
  Ref<SceneObject>& part = parts_[category];
  const bool isChange = part != nullptr;
  if (isChange) {
    const bool dissolves = category == Wall || category == Floor;
    const auto fade = dissolves ? part->Find<ShowModelFadeView>(Scope::All) : nullptr;
    if (fade) fade->Close();
    Destroy(part, fade ? kFadeTime : 0);
  }
  part = MivoLoad::Instantiate(path, m_SceneRoot);
  if (!part) return;
  part->SetName(path);
  const auto fade = isChange ? part->Find<ShowModelFadeView>(Scope::All) : nullptr;
  if (!fade) return;
  if (category == Decorate) {
    fade->PlayParticle();
  } else {
    fade->Open();
  }
}

int& ContestDesignStageControl::Picked(ContestCategory category) {
  return std::ranges::find(m_PartyDict, category, &std::pair<ContestCategory, int>::first)->second;
}

// Records always name the parts as they look by day.
void ContestDesignStageControl::SaveSceneData() {
  contestData->m_CurDanceStageData.clear();
  for (const auto& [category, index] : m_PartyDict) {
    contestData->m_CurDanceStageData.push_back(
        PartyCategoryExtensions::GetItemScenePrefabsName(category, index, EChallengeLocationType::Street));
  }
}

// ---- The lists

void ContestDesignStageControl::InitCategories() {
  Ref<ContestCategoryButton> first;
  for (const ContestCategory category : {Decorate, Floor, Music, Wall}) {
    const auto button =
        ContestCategoryButton::Create(category, m_ScrollCategory->GridGroup()->Host().Transform());
    if (!button) continue;
    button->onCategoryClick = {this, &ContestDesignStageControl::OnCategoryClick};
    if (!first) first = button;
  }
  m_ScrollCategory->InitSize();
  if (first) OnCategoryClick(first);
}

void ContestDesignStageControl::OnCategoryClick(Ref<ContestCategoryButton> button) {
  if (button == m_SelectedCategoryButton) return;
  if (m_SelectedCategoryButton) m_SelectedCategoryButton->SetSelected(false);
  m_SelectedCategoryButton = button;
  button->SetSelected(true);
  OnSelectCategory(button);
  Run(m_ScrollItem->LoadItemList({this, &ContestDesignStageControl::LoadItems}));
}

void ContestDesignStageControl::LoadItems() {
  const ContestCategory category = m_SelectedCategoryButton->category();
  const bool hasOwnSong = category == Music && contestData->havePickedSong;
  m_SelectedItemButton = nullptr;
  GridInfo places = PartyCategoryExtensions::GetGridInfo(category);
  // In the middle, however wide they are.
  const float width = UiRect::Of(m_ScrollItem->Host())->Width();
  places.padding.left = static_cast<int>((width - places.cellSize.x) / 2);
  KvGridExtensions::SetInfo(*m_ScrollItem->GridGroup(), places);
  for (int index = 1; index <= PartyCategoryExtensions::GetCount(category); ++index) {
    const auto button =
        ContestItemButton::Create(category, index, m_ScrollItem->GridGroup()->Host().Transform());
    if (!button) return;
    button->onItemClick = {this, &ContestDesignStageControl::OnItemClick};
    button->SetLockState(index % 4 == 2 ? MivoLockType::RV : MivoLockType::Non);
    if (index == Picked(category) && !hasOwnSong) SelectItem(button);
  }
  m_ScrollItem->InitSize();
}

void ContestDesignStageControl::OnItemClick(Ref<ContestItemButton> button) {
  RevealNextButton();
  if (button == m_SelectedItemButton) return;
  SelectItem(button);
  SetScene(button->category(), button->index());
}

void ContestDesignStageControl::SelectItem(const Ref<ContestItemButton>& button) {
  if (m_SelectedItemButton) m_SelectedItemButton->SetSelected(false);
  m_SelectedItemButton = button;
  if (button) button->SetSelected(true);
}

void ContestDesignStageControl::RevealNextButton() {
  if (std::exchange(haveShowNextButton, true)) return;
  nextStepButton->Transform().SetLocalScale(Vector3(0));
  nextStepButton->SetActive(true);
  Tween::Scale(nextStepButton, Vector3(1), kSlideTime)
      .Ease(Ease::ElasticOut)
      .OnEnd([button = nextStepButton] { Pulse(button, 0.3f); });
}

// ---- Music

void ContestDesignStageControl::PlayRecordMusic() {
  if (const auto& music = parts_[Music]) MivoAudio::PlayTargetSound(music, true);
}

void ContestDesignStageControl::StopMusic() {
  if (const auto& music = parts_[Music]) MivoAudio::StopTargetSound(music);
}

void ContestDesignStageControl::PauseMusic(bool pause) {
  if (const auto& music = parts_[Music]) MivoAudio::PauseOnTarget(music, pause);
}

void ContestDesignStageControl::UpdateMusic(int index) {
  Replace(Music, PartyCategoryExtensions::GetItemScenePrefabsName(
                     Music, index, contestData->ChallengeLocationData->m_locationType));
  PlayRecordMusic();
}

void ContestDesignStageControl::OnPlayMusicSuccess() {
  RevealNextButton();
  StopMusic();
  if (m_SelectedItemButton && m_SelectedItemButton->category() == Music) SelectItem(nullptr);
  if (appleMusicButton) appleMusicButton->SetSelected(true);
  appleMusicSoundControl->Dispatch(false);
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
  Tween::MoveLocalX(homeButton, kButtonPlace, kSlideTime);
  Tween::MoveLocalX(_musicButton, kButtonPlace, kSlideTime);
  Tween::MoveLocalX(designStageMainUIPanel, 0, kSlideTime).OnEnd([this] {
    if (!haveShowNextButton) return;
    nextStepButton->SetActive(true);
    Tween::CancelAll(nextStepButton);
    nextStepButton->Transform().SetLocalScale(Vector3(1));
    Pulse(nextStepButton, 0);
  });
}

void ContestDesignStageControl::HideUI() {
  nextStepButton->SetActive(false);
  Tween::MoveLocalX(designStageMainUIPanel, kPanelAway, kSlideTime);
  Tween::MoveLocalX(homeButton, kButtonAway, kSlideTime);
  Tween::MoveLocalX(_musicButton, kButtonAway, kSlideTime);
}

}  // namespace Game
