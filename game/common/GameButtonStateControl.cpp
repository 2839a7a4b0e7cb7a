#include "game/common/GameButtonStateControl.h"

#include <algorithm>
#include <utility>

#include "engine/core/Members.h"
#include "game/common/CommonWidgets.h"
#include "game/common/GameDebugSkipRVPopup.h"
#include "scenes-ui/MusicManager.h"
#include "studio/debug/MivoDebugSettingsData.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "studio/sound/MivoAudio.h"

namespace Game {

// ---- GameButtonStateControl

void GameButtonStateControl::Members(MemberList& list) {
  MivoLockableStateControl::Members(list);
  list("playParticle", PlayParticle);
}

void GameButtonStateControl::AddListeners() {
  MivoLockableStateControl::AddListeners();
  Listen(refreshRvSignal_, &GameButtonStateControl::ResumeMusic);
}

void GameButtonStateControl::InitState(const MivoLockableItemData& itemData,
                                       const Ref<IMivoLockStateModel>& model) {
  MivoLockableStateControl::InitState(itemData, model);
  onTempUnlocked.Remove(this, &GameButtonStateControl::OnItemRvReleased);
  onTempUnlocked.Add(this, &GameButtonStateControl::OnItemRvReleased);
}

bool GameButtonStateControl::Work() {
  if (IsPurchased()) return false;
  if (!ShowSkipRVPopup() && IsLocked()) WorkProcess();
  return true;
}

bool GameButtonStateControl::ShowSkipRVPopup() {
  if (watchRVConfirmPopup_) return true;
  if (!MivoDebugSettingsData::Instance().IsSkipRVPopupEnabled()) return false;
  if (!IsLocked() || !GetFreeLabel() || !GetFreeLabel()->Active()) return false;
  watchRVConfirmPopup_ = MivoMainController::ShowPopup<GameDebugSkipRVPopup>("DebugSkipRVPopup");
  if (!watchRVConfirmPopup_) return false;
  watchRVConfirmPopup_->onButtonClicked = {this, &GameButtonStateControl::OnSkipAnswer};
  return true;
}

void GameButtonStateControl::OnSkipAnswer(bool isYes) {
  watchRVConfirmPopup_ = nullptr;
  isYes ? OnRvReleased() : WorkProcess();
}

void GameButtonStateControl::WorkProcess() {
  if (CurLabelState() == LabelState::GetFree && musicManager_->MusicIsPlaying()) {
    musicManager_->MusicPause();
    musicIsPaused_ = true;
  }
  TryUnlock();
  // What is still locked answers the tap. A video that is coming hides this; without one it tells why nothing
  // happens.
  for (const auto& badge : {GetFreeLabel(), LockLabel(), LevelLabel()}) {
    if (badge && badge->Active()) ShakeLock(badge);
  }
}

void GameButtonStateControl::OnItemRvReleased() {
  ResumeMusic();
  Purchase();
  PlayReleasedEffect();
}

void GameButtonStateControl::ResumeMusic() {
  if (std::exchange(musicIsPaused_, false)) musicManager_->MusicPlay();
}

void GameButtonStateControl::PlayReleasedEffect() {
  UpdateState();
  if (PlayParticle) Sparkle();
  if (OnReleased) OnReleased();
}

void GameButtonStateControl::TempUnlockWithOtherRV() {
  if (IsPurchased() || !StateModel()) return;
  StateModel()->TempUnlockItem(StateData().itemId);
  UpdateState();
  Purchase();
  Sparkle();
}

void GameButtonStateControl::Sparkle() {
  MivoLoad::Instantiate("particle_getfree", Host().Transform(), TransStayOption::Local);
  MivoAudio::PlaySound(MivoAudioID::Button_Click_07);
}

// ---- GameBounsButtonStateControl

void GameBounsButtonStateControl::Members(MemberList& list) {
  GameButtonStateControl::Members(list);
  list("bounsObj", bounsObj_);
}

void GameBounsButtonStateControl::AddListeners() {
  GameButtonStateControl::AddListeners();
  Listen(showEffectSignal_, &GameBounsButtonStateControl::ShowEffect);
}

void GameBounsButtonStateControl::InitState(const MivoLockableItemData& itemData,
                                            const Ref<IMivoLockStateModel>& model) {
  GameButtonStateControl::InitState(itemData, model);
  SetState(itemData);
}

bool GameBounsButtonStateControl::HasBouns(const MivoLockableItemData& itemData) {
  const auto& used = recordStateModel_->BounsItemList();
  return itemData.lockType != MivoLockType::Non && std::ranges::count(used, itemData.itemId) == 0;
}

void GameBounsButtonStateControl::SetState(const MivoLockableItemData& itemData) {
  if (bounsObj_) bounsObj_->SetActive(HasBouns(itemData));
}

void GameBounsButtonStateControl::OnBounsWork() {
  if (!bounsObj_ || !bounsObj_->Active()) return;
  gameDB_->Batch([this] {
    recordStateModel_->AddBounsItem(StateData().itemId);
    ShowBonusEffect();
  });
  Light(false);
}

void GameBounsButtonStateControl::ShowBonusEffect() {
  if (bounsObj_) Send(bounsObj_);
}

void GameBounsButtonStateControl::Send(const Ref<SceneObject>& badge) {
  badge->SetActive(false);
  generateBounsSingal_->Dispatch(badge->Transform().Position());
}

void GameBounsButtonStateControl::ShowEffect() {
  if (HasBouns(StateData())) Light(true);
}

void GameBounsButtonStateControl::Light(bool isOn) const {
  if (const Ref<SceneObject> light = Host().FindNamed("light")) light->SetActive(isOn);
}

// ---- GameMultiBounsButtonStateControl

void GameMultiBounsButtonStateControl::Members(MemberList& list) {
  GameBounsButtonStateControl::Members(list);
  list("bounsButtonList", bounsButtonList_);
}

void GameMultiBounsButtonStateControl::SetState(const MivoLockableItemData& itemData) {
  for (const auto& badge : bounsButtonList_) badge->SetActive(HasBouns(itemData));
}

void GameMultiBounsButtonStateControl::ShowBonusEffect() {
  for (const auto& badge : bounsButtonList_) Send(badge);
}

}  // namespace Game
