#include "game/activities/dressup/GameDressupSceneManage.h"

#include <algorithm>
#include <cmath>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Members.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/tutorial/FTUEEvents.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "studio/KvCollider.h"
#include "studio/MivoLoad.h"
#include "studio/MivoMainController.h"
#include "studio/MivoUINormalButton.h"

namespace Game {
namespace {

constexpr Vector3 kPlace(-0.232f, 0.67f, 1.4f);
constexpr float kShadowStrength = 0.4f;  // the podium is pale
constexpr float kShadowHeight = -0.02f;

constexpr float kTurnPerPixel = -0.5f;
constexpr float kRisePerPixel = -0.08f;  // a second
constexpr float kZoomPerPixel = 0.15f;   // a second
constexpr float kLevelTime = 0.2f;

constexpr float kPanelTime = 0.4f;  // until the panel shows the new tick
constexpr int kCoins = 3;
constexpr int kFullPoints = 35, kLaterPoints = 25;

// The stories that play in this scene, by the mission that they make.
constexpr int kBeforeStory = 2, kFirstStory = 3, kEndStory = 4;

const std::string kVisits(EnumName(MivoSceneID::DressUp));  // counts the visits that were completed

}  // namespace

void GameDressupSceneManage::Members(MemberList& list) {
  GameGenericSceneBase::Members(list);
  list("cameraFarPos", m_CameraFarPos);
  list("cameraNearPos", m_CameraNearPos);
  list("cameraPosShoes", m_Camera_Pos_Shoes);
  list("cameraPosShoesB", m_Camera_Pos_Shoes_B);
  list("cameraPosAcessory", m_Camera_Pos_Acessory);
  list("dragMaxY", Drag_Max_Y);
  list("dragMinY", Drag_Min_Y);
  list("cameraAnimTime", CameraAnimTime);
  list("uiCollider", m_UICollider);
  list("backButtonImage", m_BackButtonImage);
}

// ---- Life

void GameDressupSceneManage::OnStarted() {
  GameGenericSceneBase::OnStarted();
  dressGuide = MivoLoad::Instantiate("character_rotate_arrow", Host().Transform(), TransStayOption::Local);
  Input::SetMultiTouch(true);
}

void GameDressupSceneManage::AddListeners() {
  GameGenericSceneBase::AddListeners();
  pinchGestureSignal->AddListener(this, &GameDressupSceneManage::OnScenePinch);
  dragGestureSignal->AddListener(this, &GameDressupSceneManage::OnSceneDrag);
  categoryBtnClickSignal->AddListener(this, &GameDressupSceneManage::OnCategoryBtnClick);
  itemBtnClickSignal->AddListener(this, &GameDressupSceneManage::OnItemBtnClick);
  goldScoreBarCompleteSignal->AddListener(this, &GameDressupSceneManage::HandleGlodBarComplete);
}

void GameDressupSceneManage::RemoveListeners() {
  pinchGestureSignal->RemoveListener(this, &GameDressupSceneManage::OnScenePinch);
  dragGestureSignal->RemoveListener(this, &GameDressupSceneManage::OnSceneDrag);
  categoryBtnClickSignal->RemoveListener(this, &GameDressupSceneManage::OnCategoryBtnClick);
  itemBtnClickSignal->RemoveListener(this, &GameDressupSceneManage::OnItemBtnClick);
  goldScoreBarCompleteSignal->RemoveListener(this, &GameDressupSceneManage::HandleGlodBarComplete);
  GameGenericSceneBase::RemoveListeners();
}

void GameDressupSceneManage::initCharacter() {
  GameGenericSceneBase::initCharacter();
  // It marks the tasks, so it has to be there before the first one is done.
  GameChallengeControl::Instance();
  m_CurRole->Host().SetActive(true);
  m_MainCamera = Camera::Main();
  m_MainCamera->Host().Transform().SetLocalPosition(m_CameraFarPos);
  m_CameraOriginAngles = m_MainCamera->Host().Transform().Angles();
  uiControl_ = Host().Get<MivoDressupUIControl>();
  if (uiControl_) uiControl_->Init(dressupData->m_categories);
  PoseCharacter();
}

void GameDressupSceneManage::PoseCharacter() {
  const bool isGirl = gameGlobalData->CurRoleIsGirl();
  if (const auto& animation = m_CurRole->Animation()) {
    animation->SetAnimatorController("Animator/character_base");
    const auto moves = std::make_shared<GameDressupAnimationData>(isGirl);
    animation->SetAnimationData(moves);
    animation->SetAutoSwithEnable(true);
    animation->Play(moves->StandbyData());
  }
  Transform& place = m_CurRole->Host().Transform();
  // The first tab has begun to turn the character to where it stood before.
  Tween::CancelAll(m_CurRole->Host());
  recordScale = place.LocalScale();
  place.SetLocalPosition(kPlace);
  place.SetLocalAngles({isGirl ? -5.0f : 0.0f, 0, 0});
  place.SetLocalScale(Vector3(1));
  m_CharOriAngle = place.Angles();
  if (const auto& shadow = m_CurRole->Shadow()) {
    m_recordShadowAlpha = shadow->ShadowStrength();
    shadow->SetShadowStrength(kShadowStrength);
    shadow->EnableFollowFreezeY(kShadowHeight);
  }
}

void GameDressupSceneManage::cleanCharacter() {
  GameGenericSceneBase::cleanCharacter();
  if (m_CurRole && m_CurRole->Shadow() && m_recordShadowAlpha) {
    m_CurRole->Shadow()->SetShadowStrength(*m_recordShadowAlpha);
  }
}

void GameDressupSceneManage::initUI() {
  GameGenericSceneBase::initUI();
  if (m_BackButtonImage) m_BackButtonImage->Host().SetActive(true);
}

void GameDressupSceneManage::PlayEnd() {
  Input::SetMultiTouch(false);
  GameGenericSceneBase::PlayEnd();
  removePopupSignal->Dispatch();
  if (!m_CurRole) return;
  // Nothing may move it any more once it is back at its place.
  Tween::CancelAll(m_CurRole->Host());
  Transform& place = m_CurRole->Host().Transform();
  place.SetLocalPosition(Vector3(0));
  place.SetLocalAngles(Vector3(0));
  place.SetLocalScale(recordScale);
}

// ---- Camera

Vector3 GameDressupSceneManage::GetNearPos() const {
  if (m_CurCategory.m_category != EDressupCategory::Shoes) return m_CameraNearPos;
  return gameGlobalData->CurRoleIsGirl() ? m_Camera_Pos_Shoes : m_Camera_Pos_Shoes_B;
}

void GameDressupSceneManage::ResetCameraAndCharaceter() {
  const Ref<SceneObject> role = m_CurRole->Host(), camera = m_MainCamera->Host();
  Tween::CancelAll(role);
  Tween::CancelAll(camera);
  Tween::Rotate(role, m_CharOriAngle, CameraAnimTime);
  const EDressupCategory category = m_CurCategory.m_category;
  Vector3 place = m_CameraFarPos;
  if (category == EDressupCategory::Shoes) place = GetNearPos();
  if (category == EDressupCategory::Hat || category == EDressupCategory::Necklace)
    place = m_Camera_Pos_Acessory;
  Tween::MoveLocal(camera, place, CameraAnimTime).Ease(Ease::QuadInOut);
  Tween::Rotate(camera, m_CameraOriginAngles, CameraAnimTime).Ease(Ease::QuadInOut);
}

bool GameDressupSceneManage::IsOnPanel(Vector2 point) const {
  return m_UICollider && KvCollider::IsTouchCollider(MivoMainController::UICamera(), m_UICollider, point);
}

void GameDressupSceneManage::OnSceneDrag(DragGesture gesture) {
  if (!m_CurRole || !m_MainCamera) return;
  const Ref<SceneObject> role = m_CurRole->Host();
  if (gesture.phase == GesturePhase::Started) {
    isUGUITouched = IsOnPanel(gesture.position);
    m_IsDragRotating = std::abs(gesture.move.x) > std::abs(gesture.move.y);
    if (uiControl_) uiControl_->HideDrag();
    if (m_IsDragRotating && !isUGUITouched) Tween::CancelAll(role);
  } else if (gesture.phase == GesturePhase::Ended) {
    isUGUITouched = false;
  } else if (!isUGUITouched && !Tween::Running(role)) {
    if (m_IsDragRotating) {
      role->Transform().Turn({0, gesture.move.x * kTurnPerPixel, 0});
      if (dressGuide) Destroy(dressGuide);
      return;
    }
    Transform& camera = m_MainCamera->Host().Transform();
    camera.SetPosition(camera.Position() + Vector3(0, Time::Delta() * gesture.move.y * kRisePerPixel, 0));
    CheckCameraPosY();
  }
}

void GameDressupSceneManage::OnScenePinch(PinchGesture gesture) {
  if (!m_MainCamera) return;
  const Ref<SceneObject> camera = m_MainCamera->Host();
  if (gesture.phase == GesturePhase::Started) {
    isUGUITouched = IsOnPanel(gesture.position);
    if (!isUGUITouched) Tween::CancelAll(camera);
  } else if (gesture.phase == GesturePhase::Ended) {
    isUGUITouched = false;
  } else if (!isUGUITouched) {
    Transform& view = camera->Transform();
    if (view.Angles().x != m_CameraOriginAngles.x && !Tween::Running(camera)) {
      Tween::RotateX(camera, m_CameraOriginAngles.x, kLevelTime);
    }
    const Vector3 nearest = GetNearPos();
    const Vector3 place =
        view.LocalPosition() - (m_CameraFarPos - nearest) * (gesture.change * Time::Delta() * kZoomPerPixel);
    view.SetLocalPosition(
        glm::clamp(place, glm::min(m_CameraFarPos, nearest), glm::max(m_CameraFarPos, nearest)));
    CheckCameraPosY();
  }
}

// The closer it is the more room there is above and below. From afar the whole figure is in view anyway.
void GameDressupSceneManage::CheckCameraPosY() {
  Transform& camera = m_MainCamera->Host().Transform();
  Vector3 place = camera.Position();
  const float closeness = (m_CameraFarPos.z - place.z) / (m_CameraFarPos.z - m_CameraNearPos.z);
  const float upper = Drag_Max_Y - (1 - closeness) * (Drag_Max_Y - m_CameraFarPos.y);
  const float lower = upper - closeness * (Drag_Max_Y - Drag_Min_Y);
  place.y = std::clamp(place.y, std::min(lower, upper), upper);
  camera.SetPosition(place);
}

// ---- Clothes

void GameDressupSceneManage::OnCategoryBtnClick(Ref<MivoDressupCategoryButton> button) {
  m_CurCategory = button->Category();
  ResetCameraAndCharaceter();
}

void GameDressupSceneManage::OnItemBtnClick(Ref<MivoDressupItemButton> button) {
  ResetCameraAndCharaceter();
  const KvAnimation move = m_CurCategory.GetAnimData(gameGlobalData->CurRoleIsGirl());
  if (const auto& animation = m_CurRole->Animation(); animation && animation->CurrAnimData() != move) {
    animation->Play(move);
  }
  const MivoRoleDressItemHolder& item = *button->DressItemData();
  StarScore(item);
  GameCenterData::Instance()->SetFashionDesignerAchievements(item.id);
  GameCreateRoleTool::SetHairMorph(*m_CurRole);
  GameCreateRoleTool::SetNecklaceMorph(*m_CurRole);
}

void GameDressupSceneManage::StarScore(const MivoRoleDressItemHolder& item) {
  if (std::ranges::count(userItemList, item.id) > 0) return;
  userItemList.push_back(item.id);
  const bool isFull = item.lockType != MivoLockType::Non || recordStateModel->GetInt(kVisits) == 0;
  generateStarSingal->Dispatch(kCoins, isFull ? kFullPoints : kLaterPoints);
}

// ---- The end of the activity

void GameDressupSceneManage::HandleGlodBarComplete() {
  if (recordStateModel->MissionID() == kFirstStory) {
    const auto story = FTUEStoryFactory::GameDUSceneEndFTUE();
    recordStateModel->SetMissionID(story->ID());
    story->DoNextStep(this, gameGlobalData);
    return;
  }
  SetNextButtonStatus(true);
  sceneCompleteSingal->Dispatch(gameGlobalData->CurSceneID());
  if (uiControl_) {
    uiControl_->ShowChallengePopup(kPanelTime, {this, &GameDressupSceneManage::UpdateChallenge}, true);
  }
}

void GameDressupSceneManage::FTUEShowChallengePopup() {
  if (!uiControl_) return;
  uiControl_->ShowChallengePopup(kPanelTime, {this, &GameDressupSceneManage::UpdateChallenge},
                                 recordStateModel->MissionID() != kEndStory);
}

void GameDressupSceneManage::SceneComplete() {
  GameGenericSceneBase::SceneComplete();
  const int mission = recordStateModel->MissionID();
  if (mission == kFirstStory || mission == kEndStory) SetNextButtonStatus(false);
  recordStateModel->SetData(kVisits, recordStateModel->GetInt(kVisits) + 1);
}

void GameDressupSceneManage::OnButtonClickWithButtonName(const Ref<MivoUINormalButton>& button,
                                                         const std::string& name) {
  GameGenericSceneBase::OnButtonClickWithButtonName(button, name);
  if (name == "ButtonNext") GameChallengeControl::Instance()->OnClickNextButton();
}

void GameDressupSceneManage::OnBackButtonClick() {
  if (m_BackButtonImage && !m_BackButtonImage->Host().Active()) return;
  MivoMainController::EnterScene(BackSceneID);
}

// ---- Stories

void GameDressupSceneManage::OnLoadingFinished() {
  GameGenericSceneBase::OnLoadingFinished();
  const int mission = recordStateModel->MissionID();
  if (mission == kFirstStory || mission == kEndStory) RestartTutorial();
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  if (challenge && challenge->CheckTaskComplete() && uiControl_)
    uiControl_->ShowChallengePopup(4, nullptr, true);
  StartStories();
}

void GameDressupSceneManage::RestartTutorial() {
  const auto challenge = GameChallengeControl::Instance()->CurrentChallengeData();
  if (challenge && challenge->m_taskDatas.size() > 1) {
    challenge->m_taskDatas[1]->m_complete = challenge->m_taskDatas[1]->m_taskComplete = false;
  }
  recordStateModel->SetMissionID(kBeforeStory);
  recordStateModel->SetData(kVisits, 0);
}

// While somebody speaks nothing else calls for the player.
void GameDressupSceneManage::StartStories() {
  if (recordStateModel->GetInt(kVisits) == 1 && !recordStateModel->HintDU()) {
    if (uiControl_) uiControl_->HideDrag();
    FTUEStoryFactory::GetHintDUFTUE()->DoNextStep(this, gameGlobalData);
    recordStateModel->SetHintDU(true);
    return;
  }
  if (recordStateModel->MissionID() != kBeforeStory) return;
  if (uiControl_) uiControl_->HideDrag();
  recordStateModel->SetFTUESceneID(MivoSceneID::DressUp);
  FTUEShowChallengePanel::m_showChallengePanel = {this, &GameDressupSceneManage::FTUEShowChallengePopup};
  const auto story = FTUEStoryFactory::GameDUSceneFTUE();
  story->DoNextStep(this, gameGlobalData);
  recordStateModel->SetMissionID(story->ID());
  if (m_BackButtonImage) m_BackButtonImage->Host().SetActive(false);
}

}  // namespace Game
