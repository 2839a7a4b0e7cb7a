#include "game/activities/dressup/GameDressupSceneManage.h"

#include <algorithm>
#include <cmath>

#include "characters/KvCharacterAnimation.h"
#include "characters/MivoRoleShadow.h"
#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/Pointers.h"
#include "game/activities/ActivityRules.h"
#include "game/common/PoseAnimationData.h"
#include "game/progress/GameCenterData.h"
#include "game/progress/GameChallengeControl.h"
#include "game/progress/GameCreateRoleTool.h"
#include "game/progress/TutorialPosition.h"
#include "game/tutorial/FTUEEvents.h"
#include "game/tutorial/FTUEStoryFactory.h"
#include "studio/objects/KvCollider.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoMainController.h"
#include "studio/screens/MivoUINormalButton.h"
#include "studio/sound/MivoAudio.h"

namespace Game {
namespace {

constexpr Vector3 kPlace(-0.232f, 0.67f, 1.4f);
constexpr float kShadowStrength = 0.4f;  // the podium is pale
constexpr float kShadowHeight = -0.02f;

constexpr float kRisePerPixel = -0.08f / 60;
constexpr float kZoomPerPixel = 0.15f / 60;
constexpr float kLevelTime = 0.2f;
constexpr float kBarFadeTime = 0.2f;

constexpr float kHopTime = 0.5f, kHop = 0.06f;  // how much taller the character becomes for a moment
constexpr float kBehind = -0.6f;                // the stars begin there: faces stay free

// Where the character wears it, above the floor.
float HeightOf(EDressupCategory category) {
  switch (category) {
    case EDressupCategory::Shoes:
      return 0.1f;
    case EDressupCategory::Bottom:
      return 0.4f;
    case EDressupCategory::Hat:
      return 1.1f;
    default:
      return 0.65f;
  }
}

}  // namespace

void GameDressupSceneManage::Members(MemberList& list) {
  ActivitySceneBase::Members(list);
  list("cameraFarPos", cameraFarPos_);
  list("cameraNearPos", cameraNearPos_);
  list("cameraPosShoes", cameraPosShoes_);
  list("cameraPosShoesB", cameraPosShoesB_);
  list("cameraPosAcessory", cameraPosAcessory_);
  list("dragMaxY", dragMaxY_);
  list("dragMinY", dragMinY_);
  list("cameraAnimTime", cameraAnimTime_);
  list("uiCollider", uiCollider_);
  list("scoreBar", scoreBar_);
}

// ---- Life

void GameDressupSceneManage::OnStarted() {
  ActivitySceneBase::OnStarted();
  dressGuide_ = MivoLoad::Instantiate("character_rotate_arrow", Host().Transform(), TransStayOption::Local);
}

void GameDressupSceneManage::OnFrame() {
  ActivitySceneBase::OnFrame();
  MakeRoomForWords();
  // Once all is on, the story points at the battle itself.
  const bool isTold = FTUEDoDialogEvent::m_isRunning || IsFirstBattleAhead(*recordStateModel_);
  restGuide_.OnFrame(isTold, nullptr, [this](KvGuideManager& guide) { PointAtItem(guide); });
}

// They take the place of the star bar.
void GameDressupSceneManage::MakeRoomForWords() {
  if (!scoreBar_) return;
  const float step = Time::Delta() / kBarFadeTime;
  const float opacity = scoreBar_->Opacity() + (FTUEDoDialogEvent::m_isRunning ? -step : step);
  scoreBar_->SetOpacity(std::clamp(opacity, 0.0f, 1.0f));
}

void GameDressupSceneManage::AddListeners() {
  ActivitySceneBase::AddListeners();
  Listen(pinchGestureSignal_, &GameDressupSceneManage::OnScenePinch);
  Listen(dragGestureSignal_, &GameDressupSceneManage::OnSceneDrag);
  Listen(categoryBtnClickSignal_, &GameDressupSceneManage::OnCategoryBtnClick);
  Listen(itemBtnClickSignal_, &GameDressupSceneManage::OnItemBtnClick);
}

void GameDressupSceneManage::initCharacter() {
  ActivitySceneBase::initCharacter();
  curRole_->Host().SetActive(true);
  mainCamera_ = Camera::Main();
  mainCamera_->Host().Transform().SetLocalPosition(cameraFarPos_);
  cameraOriginAngles_ = mainCamera_->Host().Transform().Angles();
  uiControl_ = Host().Get<MivoDressupUIControl>();
  if (uiControl_) uiControl_->Init(dressupData_->m_categories);
  // While somebody speaks nothing else calls for the player.
  const bool isTraining = PositionOf(*recordStateModel_) == TutorialPosition::ToTraining;
  if (uiControl_ && (isTraining || IsStoryTold() || IsHintAhead())) uiControl_->HideDrag();
  PoseCharacter();
}

void GameDressupSceneManage::PoseCharacter() {
  const bool isGirl = gameGlobalData_->CurRoleIsGirl();
  const auto moves = std::make_shared<GameDressupAnimationData>(isGirl);
  PassTime(*curRole_, moves, moves->StandbyData());
  Transform& place = curRole_->Host().Transform();
  // The first tab has begun to turn the character to where it stood before.
  Tween::CancelAll(curRole_->Host());
  place.SetLocalPosition(kPlace);
  place.SetLocalAngles({isGirl ? -5.0f : 0.0f, 0, 0});
  place.SetLocalScale(Vector3(1));
  charOriAngle_ = place.Angles();
  if (const auto& shadow = curRole_->Shadow()) {
    recordShadowAlpha_ = shadow->ShadowStrength();
    shadow->SetShadowStrength(kShadowStrength);
    shadow->EnableFollowFreezeY(kShadowHeight);
  }
}

void GameDressupSceneManage::cleanCharacter() {
  Tween::Cancel(hop_);
  ActivitySceneBase::cleanCharacter();
  if (curRole_ && curRole_->Shadow() && recordShadowAlpha_) {
    curRole_->Shadow()->SetShadowStrength(*recordShadowAlpha_);
  }
}

// ---- Camera

Vector3 GameDressupSceneManage::GetNearPos() const {
  if (curCategory_.m_category != EDressupCategory::Shoes) return cameraNearPos_;
  return gameGlobalData_->CurRoleIsGirl() ? cameraPosShoes_ : cameraPosShoesB_;
}

void GameDressupSceneManage::ResetCameraAndCharaceter() {
  const Ref<SceneObject> role = curRole_->Host(), camera = mainCamera_->Host();
  Tween::CancelAll(role);
  Tween::CancelAll(camera);
  Tween::Rotate(role, charOriAngle_, cameraAnimTime_);
  const EDressupCategory category = curCategory_.m_category;
  Vector3 place = cameraFarPos_;
  if (category == EDressupCategory::Shoes) place = GetNearPos();
  if (category == EDressupCategory::Hat || category == EDressupCategory::Necklace) place = cameraPosAcessory_;
  Tween::MoveLocal(camera, place, cameraAnimTime_).Ease(Ease::QuadInOut);
  Tween::Rotate(camera, cameraOriginAngles_, cameraAnimTime_).Ease(Ease::QuadInOut);
}

bool GameDressupSceneManage::IsOnPanel(Vector2 point) const {
  return uiCollider_ && KvCollider::IsTouchCollider(MivoMainController::UICamera(), uiCollider_, point);
}

void GameDressupSceneManage::OnSceneDrag(DragGesture gesture) {
  if (!curRole_ || !mainCamera_) return;
  const Ref<SceneObject> role = curRole_->Host();
  if (gesture.phase == GesturePhase::Started) {
    isUGUITouched_ = IsOnPanel(gesture.Start());
    isDragRotating_ = std::abs(gesture.move.x) > std::abs(gesture.move.y);
    if (uiControl_) uiControl_->HideDrag();
    if (isDragRotating_ && !isUGUITouched_) Tween::CancelAll(role);
  } else if (gesture.phase == GesturePhase::Ended) {
    isUGUITouched_ = false;
  } else if (!isUGUITouched_ && !Tween::Running(role)) {
    if (isDragRotating_) {
      role->Transform().Turn({0, gesture.move.x * kTurnPerPixel, 0});
      if (dressGuide_) Destroy(dressGuide_);
      return;
    }
    Transform& camera = mainCamera_->Host().Transform();
    camera.SetPosition(camera.Position() + Vector3(0, gesture.move.y * kRisePerPixel, 0));
    CheckCameraPosY();
  }
}

void GameDressupSceneManage::OnScenePinch(PinchGesture gesture) {
  if (!mainCamera_) return;
  const Ref<SceneObject> camera = mainCamera_->Host();
  if (gesture.phase == GesturePhase::Started) {
    isUGUITouched_ = IsOnPanel(gesture.position);
    if (!isUGUITouched_) Tween::CancelAll(camera);
  } else if (gesture.phase == GesturePhase::Ended) {
    isUGUITouched_ = false;
  } else if (!isUGUITouched_) {
    Transform& view = camera->Transform();
    if (view.Angles().x != cameraOriginAngles_.x && !Tween::Running(camera)) {
      Tween::RotateX(camera, cameraOriginAngles_.x, kLevelTime);
    }
    const Vector3 nearest = GetNearPos();
    const Vector3 place = view.LocalPosition() - (cameraFarPos_ - nearest) * (gesture.change * kZoomPerPixel);
    view.SetLocalPosition(
        glm::clamp(place, glm::min(cameraFarPos_, nearest), glm::max(cameraFarPos_, nearest)));
    CheckCameraPosY();
  }
}

// The closer it is the more room there is above and below. From afar the whole figure is in view anyway.
void GameDressupSceneManage::CheckCameraPosY() {
  Transform& camera = mainCamera_->Host().Transform();
  Vector3 place = camera.Position();
  const float closeness = (cameraFarPos_.z - place.z) / (cameraFarPos_.z - cameraNearPos_.z);
  const float upper = dragMaxY_ - (1 - closeness) * (dragMaxY_ - cameraFarPos_.y);
  const float lower = upper - closeness * (dragMaxY_ - dragMinY_);
  place.y = std::clamp(place.y, std::min(lower, upper), upper);
  camera.SetPosition(place);
}

// ---- Clothes

void GameDressupSceneManage::OnCategoryBtnClick(Ref<MivoDressupCategoryButton> button) {
  curCategory_ = button->Category();
  ResetCameraAndCharaceter();
}

void GameDressupSceneManage::OnItemBtnClick(Ref<MivoDressupItemButton> button) {
  ResetCameraAndCharaceter();
  const KvAnimation move = curCategory_.GetAnimData(gameGlobalData_->CurRoleIsGirl());
  if (const auto& animation = curRole_->Animation(); animation && animation->CurrAnimData() != move) {
    animation->Play(move);
  }
  const std::string& id = button->DressItemData()->id;
  if (curRole_->Dress()->ItemIsDressed(id)) Celebrate();
  StarScore(*button);
  GameCenterData::Instance()->SetFashionDesignerAchievements(id);
  GameCreateRoleTool::SetHairMorph(*curRole_);
  GameCreateRoleTool::SetNecklaceMorph(*curRole_);
}

void GameDressupSceneManage::Celebrate() {
  ThrowStars(kPlace + Vector3(0, HeightOf(curCategory_.m_category), kBehind));
  Tween::Cancel(hop_);
  hop_ = Tween::Value(Host(), 0, kHop, kHopTime,
                      [role = curRole_](float share) {
                        if (role)
                          role->Host().Transform().SetLocalScale({1 - share / 2, 1 + share, 1 - share / 2});
                      })
             .Ease(Ease::Punch)
             .Id();
  constexpr const char* kFriends[] = {"voice/player@du_pose01", "voice/player@du_pose02",
                                      "voice/player@du_pose03"};
  MivoAudio::PlaySound(kFriends[Random::Int(0, 3)]);
}

void GameDressupSceneManage::PointAtItem(KvGuideManager& guide) const {
  if (!uiControl_) return;
  if (const auto wayOn = WayOn()) return guide.ShowHandClick(*wayOn);
  for (const auto& item : uiControl_->ItemButtons()) {
    const std::string& id = item->DressItemData()->id;
    // What has been tried on brings no more stars: the hand would go to and fro between two things.
    const bool isLocked = item->Lock() != MivoLockType::Non || item->HasToBeWon();
    if (isLocked || curRole_->Dress()->ItemIsDressed(id) || scored_.contains(id)) continue;
    const Vector3 place = item->Host().Transform().Position();
    // Somebody may speak over it, or the list stands further down.
    const auto top = Pointers::Hit(MivoMainController::UICamera()->WorldToScreen(place));
    if (top && top->FindAbove<MivoDressupItemButton>() == item) return guide.ShowHandClick(item->Host());
  }
}

void GameDressupSceneManage::StarScore(const MivoDressupItemButton& item) {
  if (!scored_.insert(item.DressItemData()->id).second) return;
  const bool isFull = item.Lock() != MivoLockType::Non || Visits() == 0;
  generateStarSingal_->Dispatch(kItemCoins, isFull ? kFullItemPoints : kLaterItemPoints);
}

// ---- The end of the activity

void GameDressupSceneManage::HandleGlodBarComplete() {
  if (PositionOf(*recordStateModel_) == TutorialPosition::DressUp) {
    const auto story = FTUEStoryFactory::GameDUSceneEndFTUE();
    recordStateModel_->SetMissionID(story->ID());
    story->DoNextStep(this, gameGlobalData_);
    return;
  }
  SetNextButtonStatus(true);
  CompleteTaskAtRest();
}

void GameDressupSceneManage::FTUEShowChallengePopup() {
  ShowChallengePanel(kPanelTime, {this, &GameDressupSceneManage::UpdateChallenge},
                     !IsFirstBattleAhead(*recordStateModel_));
}

void GameDressupSceneManage::SceneComplete() {
  ActivitySceneBase::SceneComplete();
  if (IsStoryTold()) SetNextButtonStatus(false);
}

// ---- Stories

void GameDressupSceneManage::OnLoadingFinished() {
  if (IsStoryTold()) RestartTutorial();
  ActivitySceneBase::OnLoadingFinished();
  StartStories();
}

bool GameDressupSceneManage::IsStoryTold() const {
  const TutorialPosition position = PositionOf(*recordStateModel_);
  return position == TutorialPosition::DressUp || position == TutorialPosition::FirstBattle;
}

void GameDressupSceneManage::RestartTutorial() {
  const auto challenge = GameChallengeControl::CurrentChallengeData();
  if (challenge && challenge->m_taskDatas.size() > 1) {
    challenge->m_taskDatas[1]->m_complete = challenge->m_taskDatas[1]->m_taskComplete = false;
  }
  // In this order, so that a program that ends in between restarts it once more.
  SetVisits(0);
  SetPosition(*recordStateModel_, TutorialPosition::ToTraining);
}

// About the clothes that glow.
bool GameDressupSceneManage::IsHintAhead() const {
  return Visits() == 1 && !recordStateModel_->HintDU();
}

void GameDressupSceneManage::StartStories() {
  if (IsHintAhead()) {
    FTUEStoryFactory::GetHintDUFTUE()->DoNextStep(this, gameGlobalData_);
    MivoRoot::GetInstance<FTUEShowEffectSignal>()->Dispatch();  // the words speak of it
    recordStateModel_->SetHintDU(true);
    return;
  }
  // What the words spoke of glows for whoever comes back before the clothes are chosen, and after a loss.
  if (Visits() == 1 || (recordStateModel_->ShowCompleteTimes() > 1 && !recordStateModel_->LastContestWin()))
    MivoRoot::GetInstance<FTUEShowEffectSignal>()->Dispatch();
  if (PositionOf(*recordStateModel_) != TutorialPosition::ToTraining) return;
  recordStateModel_->SetFTUESceneID(MivoSceneID::DressUp);
  FTUEShowChallengePanel::m_showChallengePanel = {this, &GameDressupSceneManage::FTUEShowChallengePopup};
  const auto story = FTUEStoryFactory::GameDUSceneFTUE();
  story->DoNextStep(this, gameGlobalData_);
  recordStateModel_->SetMissionID(story->ID());
  if (backButton_) backButton_->SetActive(false);
}

}  // namespace Game
