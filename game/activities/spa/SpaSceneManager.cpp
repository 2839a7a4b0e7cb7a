#include "game/activities/spa/SpaSceneManager.h"

#include "engine/core/Members.h"
#include "game/activities/spa/SpaCleanserButton.h"

namespace Game {

void SpaSceneManager::Members(MemberList& list) {
  ActivitySceneBase::Members(list);
  list("characterController", characterController_);
  list("well", well_);
}

void SpaSceneManager::OnStarted() {
  ActivitySceneBase::OnStarted();
  HideChallengePanel();
  InitSpa();
}

void SpaSceneManager::OnFrame() {
  ActivitySceneBase::OnFrame();
  const auto open = uiControl_->OpenStep();
  LeadTo(open ? open : WayOn());
}

void SpaSceneManager::initCharacter() {
  ActivitySceneBase::initCharacter();
  const GameRoleID role = gameGlobalData_->GetRoleId();
  characterController_->Init(gameGlobalData_->GetRoleConfigID(role), role);
  SpaData::Instance().m_CharacterControl = characterController_;
}

void SpaSceneManager::InitSpa() {
  uiControl_ = Host().Find<SpaCategoryControl>();
  uiControl_->m_dragAction = SpaCleanserButton::m_callBack = {this, &SpaSceneManager::OnDragStartAction};
  SpaData::Instance().canDrag = true;
  uiControl_->InitCategory();
}

void SpaSceneManager::SceneComplete() {
  ActivitySceneBase::SceneComplete();
  if (well_) well_->SetActive(true);
}

}  // namespace Game
