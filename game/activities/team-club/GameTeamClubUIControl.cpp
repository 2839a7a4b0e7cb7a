#include "game/activities/team-club/GameTeamClubUIControl.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "characters/KvCharacterAnimation.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/UiRect.h"
#include "game/activities/ActivityRules.h"
#include "game/activities/team-club/GameTeamClubManager.h"
#include "game/activities/team-club/TeamClubAnimationData.h"
#include "studio/objects/KvCollider.h"
#include "studio/screens/MivoMainController.h"

namespace Game {
namespace {

constexpr float kViewSize = 1.4f;
constexpr float kSpacing = 1;
constexpr float kSideSize = 1.4f, kInFront = 1.5f, kDressed = 2;  // how large friends are
constexpr float kBoy = 0.93f;                                     // boys are taller, and have the same cards
constexpr float kTime = 0.3f;                                     // of every change
constexpr float kOntoStand = 0.3f;                                // how high a friend hops
constexpr float kOutfitsAway = 300;                               // where the outfits wait
constexpr float kShortestWay = 10;                                // of a finger, in pixels
constexpr float kCard = 274, kBesideCards = 220;                  // widths in the interface
constexpr int kFewest = 3;                                        // cards in view

}  // namespace

void GameTeamClubUIControl::Members(MemberList& list) {
  GameView::Members(list);
  list("mainCamera", mainCamera_);
  list("roleCamera", roleCamera_);
  list("roleRoot", roleRoot_);
  list("room", room_);
  list("mask", mask_);
  list("choice", choice_);
  list("wardrobe", wardrobe_);
  list("dressRoot", dressRoot_);
  list("leftButton", leftButton_);
  list("rightButton", rightButton_);
  list("chosenButton", chosenButton_);
  list("dressedButton", dressedButton_);
  list("uiCollider", uiCollider_);
  list.Operation("OnLeftArrowClick", &GameTeamClubUIControl::OnLeftArrowClick);
  list.Operation("OnRightArrowClick", &GameTeamClubUIControl::OnRightArrowClick);
}

// ---- Life

void GameTeamClubUIControl::AddListeners() {
  GameView::AddListeners();
  Listen(uiButtonClick_, &GameTeamClubUIControl::OnButtonClick);
  Listen(roleItemClick_, &GameTeamClubUIControl::OnRoleClick);
  Listen(dragGestureSignal_, &GameTeamClubUIControl::OnSceneDrag);
}

void GameTeamClubUIControl::OnStarted() {
  GameView::OnStarted();
  manager_ = Host().Get<GameTeamClubManager>();
  roleCamera_->SetSize(kViewSize);
}

// Past friends who ask for a video, and on with the others.
Ref<SceneObject> GameTeamClubUIControl::NextStep() const {
  if (isMoving_) return nullptr;
  if (step_ == GameTeamSceneStep::SelectDress) return dressedButton_;
  if (MivoLockableStateControl::IsFree(manager_->RoleUIItem(currentRoleIndex_)->Host())) return chosenButton_;
  return rightButton_->Active() ? rightButton_ : leftButton_;
}

void GameTeamClubUIControl::InitRolePosition() {
  cameraOrigin_ = roleCamera_->Host().Transform().LocalPosition().x;
  for (int i = 0; i < roleRoot_->ChildCount(); ++i) {
    Transform& role = roleRoot_->Child(i)->Transform();
    role.SetLocalPosition({kSpacing * static_cast<float>(i), 0, 0});
    role.SetLocalScale(Size(kSideSize));
  }
  SetCurrentRoleIndex(0);
  SetSceneStep(GameTeamSceneStep::None);
}

// ---- Buttons and fingers

void GameTeamClubUIControl::OnButtonClick(Ref<MivoUINormalButton> button) {
  const std::string key = button->ButtonKey();
  const GameTeamSceneStep before = step_;
  if (key == "showscroll_left") Open(TeamPosition::Left);
  if (key == "showscroll_right") Open(TeamPosition::Right);
  if (key == "deleteLeft") manager_->DelateTeamRole(TeamPosition::Left);
  if (key == "deleteRight") manager_->DelateTeamRole(TeamPosition::Right);
  if (key == "scrolleLeft") OnLeftArrowClick();
  if (key == "scrollRight") OnRightArrowClick();
  if (key == "RoleSelectNext" && !manager_->RoleUIItem(currentRoleIndex_)->ItemIsLocked())
    SetSceneStep(GameTeamSceneStep::SelectDress);
  if (key == "RoleSelectBack") GoBack();
  if (key == "RoleSelectFinish") SetSceneStep(GameTeamSceneStep::SelectFinish);
  // The next step has its buttons in the same places.
  if (step_ != before) Pointers::LetFingerRest();
}

bool GameTeamClubUIControl::GoBack() {
  if (!IsOpen()) return false;
  const bool isDress = step_ == GameTeamSceneStep::SelectDress;
  SetSceneStep(isDress ? GameTeamSceneStep::SelectRole : GameTeamSceneStep::SelectFail);
  return true;
}

void GameTeamClubUIControl::OnRoleClick(Ref<GameTeamClubRoleItem> item) {
  const int index = item->Index();
  if (step_ != GameTeamSceneStep::SelectRole || index == currentRoleIndex_) return;
  if (std::ranges::count(manager_->GetRolesIndex(), index) > 0) return Greet(index);
  Pointers::LetFingerRest();  // another friend comes under it, who may ask for a video
  MoveTo(index);
}

// Who is in the crew already stays where they are, but is glad to be asked.
void GameTeamClubUIControl::Greet(int index) const {
  MivoRoleEntity& role = *roleRoot_->Child(index)->Get<MivoRoleEntity>();
  const bool stands =
      role.Animation()->CurrAnimData() == TeamClubAnimationData::Standby(gameGlobalData_->CurRoleIsGirl());
  if (stands) manager_->Cheer(role);  // a second tap breaks nothing off
}

void GameTeamClubUIControl::OnSceneDrag(DragGesture gesture) {
  if (gesture.phase == GesturePhase::Started) {
    isAreaTouched_ =
        KvCollider::IsTouchCollider(MivoMainController::UICamera(), uiCollider_, gesture.Start());
  }
  if (!isAreaTouched_) return;
  if (gesture.phase == GesturePhase::Ended) {
    DragSelectRole(gesture.totalMove.x);
    isAreaTouched_ = false;
  } else if (step_ == GameTeamSceneStep::SelectDress) {
    currentEntity_->Host().Transform().Turn({0, gesture.move.x * kTurnPerPixel, 0});
  }
}

void GameTeamClubUIControl::DragSelectRole(float way) {
  if (step_ == GameTeamSceneStep::SelectRole && std::abs(way) > kShortestWay) Move(way > 0 ? -1 : 1);
}

// ---- Steps

void GameTeamClubUIControl::Open(TeamPosition position) {
  selectPosition_ = position;
  ChangeSelectedRole();
  manager_->EnableRoleUISelectButton();
  SetSceneStep(GameTeamSceneStep::SelectRole);
}

// Who stands in that place, or the first one who could.
void GameTeamClubUIControl::ChangeSelectedRole() {
  int index = manager_->GetRoleIndex(selectPosition_);
  if (index == -1) index = std::ranges::count(manager_->GetRolesIndex(), 0) > 0 ? 1 : 0;
  // Closed on the way to another friend, the camera may still be under way.
  StopCamera();
  if (index != currentRoleIndex_) SetCurrentRoleIndex(index);
  Transform& camera = roleCamera_->Host().Transform();
  const Vector3 place = camera.LocalPosition();
  camera.SetLocalPosition({CameraPlace(), place.y, place.z});
}

void GameTeamClubUIControl::SetSceneStep(GameTeamSceneStep step) {
  using enum GameTeamSceneStep;
  step_ = step;
  if (IsOpen()) {
    // Who is dressed stands in the middle, wherever it was in the row.
    StopCamera();
    Tween::MoveLocalX(roleCamera_->Host(), CameraPlace(), kTime);
  }
  mask_->SetActive(IsOpen());
  roleCamera_->Host().SetActive(IsOpen());
  // What is covered costs no time.
  room_->SetActive(!IsOpen());
  mainCamera_->SetEnabled(!IsOpen());

  choice_->SetActive(step == SelectRole);
  wardrobe_->SetActive(step == SelectDress);
  Tween::CancelAll(dressRoot_);
  Transform& dress = dressRoot_->Transform();
  if (step == SelectDress) {
    Tween::MoveLocalX(dressRoot_, 0, kTime);
  } else {
    dress.SetLocalPosition({kOutfitsAway, dress.LocalPosition().y, 0});
  }
  if (step == SelectRole) {
    SetRolesEnable();
    onEndMove_->Dispatch(currentRoleIndex_);
  } else {
    HideRoles(step == SelectDress);
  }
  if (step == SelectFinish) manager_->CreateTeamRole(selectPosition_, currentRoleIndex_);
  SetCurrentRoleScaleAndAngle();
}

void GameTeamClubUIControl::SetCurrentRoleScaleAndAngle() {
  const Ref<SceneObject> role = currentEntity_->Host();
  Tween::CancelAll(role);
  role->Transform().SetLocalPosition({kSpacing * static_cast<float>(currentRoleIndex_), 0, 0});
  if (IsOpen()) {
    const bool isDress = step_ == GameTeamSceneStep::SelectDress;
    Tween::Scale(role, Size(isDress ? kDressed : kInFront), kTime);
    if (isDress) Tween::MoveLocalY(role, kOntoStand, kTime / 2).Ease(Ease::SineOut).PingPong(1);
  } else {
    role->Transform().SetLocalScale(Size(kInFront));
  }
  Tween::RotateLocal(role, {0, 180, 0}, kTime);
}

// ---- The row

int GameTeamClubUIControl::CountInView() const {
  const float room = UiRect::Of(*choice_)->Width() - kBesideCards;
  return std::clamp(static_cast<int>(room / kCard), kFewest, roleRoot_->ChildCount());
}

int GameTeamClubUIControl::FirstInView() const {
  const int count = CountInView();
  return std::clamp(currentRoleIndex_ - (count - 1) / 2, 0, roleRoot_->ChildCount() - count);
}

float GameTeamClubUIControl::CameraPlace() const {
  const float place = step_ == GameTeamSceneStep::SelectDress
                          ? static_cast<float>(currentRoleIndex_)
                          : static_cast<float>(FirstInView()) + static_cast<float>(CountInView() - 1) / 2;
  return cameraOrigin_ + kSpacing * place;
}

// Part of the next card would still be seen: who is out of view stands one place further away. The camera has
// moved by now.
void GameTeamClubUIControl::OnLateFrame() {
  if (step_ != GameTeamSceneStep::SelectRole) return;
  // There is room for more friends now, or for fewer. A closed row follows when it opens.
  if (std::exchange(hasNewSize_, false)) SetSceneStep(step_);
  const float middle = (roleCamera_->Host().Transform().LocalPosition().x - cameraOrigin_) / kSpacing;
  const float reach = static_cast<float>(CountInView() - 1) / 2;
  for (int i = 0; i < roleRoot_->ChildCount(); ++i) {
    const float place = static_cast<float>(i), way = place - middle;
    const float aside = std::copysign(std::clamp(std::abs(way) - reach, 0.0f, 1.0f), way);
    roleRoot_->Child(i)->Transform().SetLocalPosition({kSpacing * (place + aside), 0, 0});
  }
}

void GameTeamClubUIControl::StopCamera() {
  Tween::CancelAll(roleCamera_->Host());
  isMoving_ = false;
}

Vector3 GameTeamClubUIControl::Size(float size) const {
  return Vector3(gameGlobalData_->CurRoleIsGirl() ? size : size * kBoy);
}

void GameTeamClubUIControl::Stand(MivoRoleEntity& role) const {
  role.Animation()->Play(TeamClubAnimationData::Standby(gameGlobalData_->CurRoleIsGirl()));
}

void GameTeamClubUIControl::SetCurrentRoleIndex(int index) {
  Tween::Scale(roleRoot_->Child(currentRoleIndex_), Size(kSideSize), kTime);
  if (currentEntity_) Stand(*currentEntity_);
  currentRoleIndex_ = std::clamp(index, 0, roleRoot_->ChildCount() - 1);
  const Ref<SceneObject> role = roleRoot_->Child(currentRoleIndex_);
  Tween::Scale(role, Size(kInFront), kTime);
  currentEntity_ = role->Get<MivoRoleEntity>();
  currentEntity_->Animation()->SwitchAnimation();
  onRoleChangeSignal_->Dispatch(currentRoleIndex_, manager_->GetRoleDressIndex(currentRoleIndex_));
}

void GameTeamClubUIControl::Move(int direction) {
  const std::vector<int> crew = manager_->GetRolesIndex();
  int index = currentRoleIndex_ + direction;
  while (std::ranges::count(crew, index) > 0) index += direction;
  if (index >= 0 && index < roleRoot_->ChildCount()) MoveTo(index);
}

void GameTeamClubUIControl::MoveTo(int index) {
  if (isMoving_) return;
  SetCurrentRoleIndex(index);
  onStartMove_->Dispatch();
  isMoving_ = true;
  SetRolesEnable();
  Tween::MoveLocalX(roleCamera_->Host(), CameraPlace(), kTime).OnEnd(this, &GameTeamClubUIControl::OnMoved);
}

// By now the friend may be dressed already, or be left.
void GameTeamClubUIControl::OnMoved() {
  isMoving_ = false;
  if (step_ != GameTeamSceneStep::SelectRole) return;
  SetRolesEnable();
  onEndMove_->Dispatch(currentRoleIndex_);
}

void GameTeamClubUIControl::SetRolesEnable() {
  const int first = FirstInView(), end = first + CountInView();
  for (int i = 0; i < roleRoot_->ChildCount(); ++i) {
    const bool isInView = i >= first && i < end, isLeaving = isMoving_ && roleRoot_->Child(i)->Active();
    ShowRole(i, isInView || isLeaving);
  }
  EnableArrow();
}

void GameTeamClubUIControl::HideRoles(bool exceptCurrent) {
  for (int i = 0; i < roleRoot_->ChildCount(); ++i) ShowRole(i, exceptCurrent && i == currentRoleIndex_);
}

// Moves end for good while a friend is out of view. The one in front greets.
void GameTeamClubUIControl::ShowRole(int index, bool isShown) {
  const Ref<SceneObject> role = roleRoot_->Child(index);
  const bool comes = isShown && !role->Active();
  role->SetActive(isShown);
  onRoleItemEnable_->Dispatch(index, isShown);
  if (!comes) return;
  const auto entity = role->Get<MivoRoleEntity>();
  index == currentRoleIndex_ ? entity->Animation()->SwitchAnimation() : Stand(*entity);
}

void GameTeamClubUIControl::EnableArrow() {
  const std::vector<int> crew = manager_->GetRolesIndex();
  const auto hasOther = [&crew](int from, int to) {
    while (from < to && std::ranges::count(crew, from) > 0) ++from;
    return from < to;
  };
  leftButton_->SetActive(hasOther(0, currentRoleIndex_));
  rightButton_->SetActive(hasOther(currentRoleIndex_ + 1, roleRoot_->ChildCount()));
}

}  // namespace Game
