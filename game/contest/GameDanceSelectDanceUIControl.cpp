#include "game/contest/GameDanceSelectDanceUIControl.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Groups.h"
#include "engine/view/Particles.h"
#include "game/common/GameButtonStateControl.h"
#include "game/common/PopUp.h"
#include "game/contest/ContestSceneManager.h"
#include "game/contest/GameDanceSelectSkillItemButton.h"
#include "game/contest/GameDanceSkillListItemButton.h"
#include "game/tutorial/FTUEEvents.h"
#include "studio/objects/KvTool.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/resources/MivoLoad.h"
#include "studio/screens/MivoWait.h"
#include "studio/screens/TouchLock.h"

namespace Game {
namespace {

constexpr float kMovesSlideTime = 0.5f;
// On the widest screens the moves keep together.
constexpr float kWidestList = 1456;
constexpr Colour kLocked(0.78f, 0.76f, 0.88f, 1);  // the face of a button that waits

}  // namespace

void GameDanceSelectDanceUIControl::Members(MemberList& list) {
  GameView::Members(list);
  list("skillItemScroll", skillItemScroll_);
  list("showSkillBtn", showSkillBtn_);
  list("nextBtn", nextBtn_);
  list("selectSkillTrans", selectSkillTrans_);
  list("skillsTrans", skillsTrans_);
  list("backToStage", backToStage_);
  list("selectDone", selectDone_);
  list("musicButton", musicButton_);
}

void GameDanceSelectDanceUIControl::AddListeners() {
  GameView::AddListeners();
  Listen(danceSkillItemBtnClickSignal_, &GameDanceSelectDanceUIControl::OnDanceSkillBtnClick);
  Listen(stepSignal_, &GameDanceSelectDanceUIControl::ContstStepCommond);
}

void GameDanceSelectDanceUIControl::OnStarted() {
  GameView::OnStarted();
  selectSkills_ = selectSkillTrans_->FindAll<GameDanceSelectSkillItemButton>(Scope::All);
  InitMoves();
  // In the first battle there is no way back to the stage.
  backToStage_->Child(0)->SetActive(contestData_->FirstTimeFlowFinished);
  for (const auto& [panel, isVertical, on, off] : Slides()) {
    using Place = MivoTransformExtensions;
    isVertical ? Place::SetLocal_Y(panel->Transform(), off) : Place::SetLocal_X(panel->Transform(), off);
  }
  ShowPlayDanceButton();
}

// Who does not know how to go on is shown a move.
void GameDanceSelectDanceUIControl::OnFrame() {
  const bool isBusy = !isOpen_ || IsFillOver() || FTUEDoDialogEvent::m_isRunning ||
                      std::ranges::any_of(buttonList_, &GameDanceSkillListItemButton::HasTip);
  restGuide_.OnFrame(isBusy, Host().Transform(), [this](KvGuideManager& guide) {
    if (const auto move = FreeMove()) guide.ShowHandClick(move->Host());
  });
}

void GameDanceSelectDanceUIControl::OnResized() {
  const float width = std::min(UiRect::Of(Host())->Width(), kWidestList);
  UiRect::Of(*skillsTrans_)->SetWidth(width);
  GridLayout& layout = *skillItemScroll_->GridGroup();
  // The last one in view is cut in half: there are more.
  constexpr float kBeforeFirst = 40;
  const float room = width - kBeforeFirst;
  const float inView = std::round(room / moveWidth_ - 0.5f) + 0.5f;
  layout.SetCellSize({room / inView, layout.CellSize().y});
  skillItemScroll_->InitSize();
}

void GameDanceSelectDanceUIControl::InitMoves() {
  const Ref<Transform> grid = skillItemScroll_->GridGroup()->Host().Transform();
  for (const auto& move : contestGlobalData_->GameSkillsConfigDatas(gameGlobalData_->CurRoleGender())) {
    if (const auto button = GameDanceSkillListItemButton::Create(this, move, grid))
      buttonList_.push_back(button);
  }
  moveWidth_ = skillItemScroll_->GridGroup()->CellSize().x;
  OnResized();
  if (!buttonList_.empty() && recordStateModel_->ShowCompleteTimes() == 0) buttonList_.front()->ShowTip();
}

// ---- Coming and going

std::vector<GameDanceSelectDanceUIControl::Slide> GameDanceSelectDanceUIControl::Slides() const {
  return {{selectSkillTrans_, true, -73, 84},
          {skillsTrans_, true, 40, -200},
          {backToStage_, false, 64, -200},
          {selectDone_, false, -75, 200},
          {musicButton_, false, -64, 200}};
}

void GameDanceSelectDanceUIControl::ContstStepCommond(ContestStep step) {
  const bool isIn = isOpen_ = step == ContestStep::DesignDance;
  if (!isIn) {
    StopCurSelectSkill();
    PutBackMoves();
  }
  for (const auto& [panel, isVertical, on, off] : Slides()) {
    const float to = isIn ? on : off;
    (isVertical ? Tween::MoveLocalY(panel, to, kMovesSlideTime)
                : Tween::MoveLocalX(panel, to, kMovesSlideTime))
        .Ease(Ease::BackOut);
  }
}

void GameDanceSelectDanceUIControl::PutBackMoves() {
  for (const auto& place : selectSkills_) place->PutBack();
  for (const auto& button : buttonList_) button->PutBack();
}

// Nobody has dropped what the finger held.
void GameDanceSelectDanceUIControl::OnPause(bool isPaused) {
  if (isPaused) PutBackMoves();
}

void GameDanceSelectDanceUIControl::ShowHint(bool isOn) {
  backToStage_->SetActive(!isOn);
}

void GameDanceSelectDanceUIControl::LightBonusMoves() {
  MivoRoot::GetInstance<FTUEShowEffectSignal>()->Dispatch();
  const auto bonus = FirstWhere(buttonList_, [](const GameDanceSkillListItemButton& button) {
    const auto state = button.Host().Find<GameBounsButtonStateControl>(Scope::All);
    return state && state->BounsObj()->Active();
  });
  if (!bonus) return;
  ScrollView& list = *skillItemScroll_->ScrollRect();
  const UiRect& move = *UiRect::Of(bonus->Host());
  const float window = list.Viewport()->Width(), hidden = list.Content()->Width() - window;
  const float beyond = move.LocalPosition().x + move.Width() - window;
  if (hidden > 0) list.SetPartX(std::clamp(beyond / hidden, 0.0f, 1.0f));
}

// ---- The routine

Ref<GameDanceSelectSkillItemButton> GameDanceSelectDanceUIControl::GetLastSelectSkill() const {
  return FirstWhere(selectSkills_, [](const auto& place) { return !place.IsFill(); });
}

Ref<GameDanceSelectSkillItemButton> GameDanceSelectDanceUIControl::GetTouchSelectSkillItem(
    Vector2 position) const {
  constexpr Vector2 kReach(0.5f, 1);
  const Vector3 point = KvTool::GetScreenToUIWorldPos(Vector3(position, 0));
  return FirstWhere(selectSkills_, [&](const auto& place) {
    const Vector3 way = glm::abs(point - place.Host().Transform().Position());
    return way.x <= kReach.x && way.y <= kReach.y;
  });
}

bool GameDanceSelectDanceUIControl::IsFillOver() const {
  return std::ranges::all_of(selectSkills_, [](const auto& place) {
    return place->IsFill() || place->Type() == SkillItemType::Bonus;
  });
}

void GameDanceSelectDanceUIControl::ShowPlayDanceButton() {
  const bool isComplete = IsFillOver();
  showSkillBtn_->ChangeButtonStatus(isComplete);
  InviteTo(isComplete ? GetLastSelectSkill() : nullptr);
  if (!isComplete) return nextBtn_->Hide();
  nextBtn_->Show();
  // A hand there would lead past the gift.
  gift_ ? nextBtn_->HideTip() : nextBtn_->ShowTip();
}

void GameDanceSelectDanceUIControl::InviteTo(const Ref<GameDanceSelectSkillItemButton>& gift) {
  if (gift == gift_) return;
  if (gift_) {
    Tween::CancelAll(gift_->Host());
    gift_->Host().Transform().SetLocalScale(Vector3(1));
    for (const auto& move : buttonList_) move->HideTip();
  }
  gift_ = gift;
  if (!gift) return;
  Pulse(gift->Host());
  if (const auto move = FreeMove()) move->ShowTip();
}

Ref<GameDanceSkillListItemButton> GameDanceSelectDanceUIControl::FreeMove() const {
  return FirstWhere(buttonList_, [this](const auto& button) {
    return !button.IsLocked() && IsInSight(button) &&
           std::ranges::none_of(selectSkills_, [&](const auto& place) {
             return place->SkillData() == button.m_DanceSkillData;
           });
  });
}

bool GameDanceSelectDanceUIControl::IsInSight(const GameDanceSkillListItemButton& move) const {
  const UiRect& window = *skillItemScroll_->ScrollRect()->Viewport();
  const float x = window.ToLocal(move.Host().Transform().Position()).x,
              half = UiRect::Of(move.Host())->Width() / 2;
  return x - half >= window.Area().Low().x && x + half <= window.Area().High().x;
}

void GameDanceSelectDanceUIControl::SaveSelectSkill() {
  for (const auto& place : selectSkills_) {
    if (place->IsFill()) contestData_->AddSelectSkill(place->SkillData());
  }
}

void GameDanceSelectDanceUIControl::SetCurSelectTip(const Ref<GameDanceSelectSkillItemButton>& place) {
  for (const auto& other : selectSkills_) other->SetTipActive(other == place && other->IsFill());
}

void GameDanceSelectDanceUIControl::OnDanceSkillBtnClick(Ref<GameDanceSkillListItemButton> button,
                                                         Ref<GameDanceSelectSkillItemButton> place) {
  if (place) FlyToSkillParent(button->m_DanceSkillData, button->m_DragImage, place);
}

Routine GameDanceSelectDanceUIControl::FlyToPlace(std::shared_ptr<GameSkillsData> move, Ref<Image> image,
                                                  Ref<GameDanceSelectSkillItemButton> place) {
  constexpr float kTime = 0.2f, kSize = 0.75f;
  const TouchLock lock;
  const Ref<SceneObject> flying = image->Host();
  // The list's window would cut it off.
  const auto open = MivoLoad::GetOrAddComponent<Unclipped>(*flying);
  // By the real clock: on a slow phone fingers would have to wait longer between two moves.
  Tween::Move(flying, place->GetIconPos(), kTime).RealTime();
  Tween::Scale(flying, Vector3(kSize), kTime).RealTime();
  co_await RealSeconds(kTime);
  Tween::CancelAll(flying);
  Destroy(open);
  flying->Transform().SetLocalPosition(Vector3(0));
  flying->Transform().SetLocalScale(Vector3(1));
  place->AddSkill(move, image->Sprite());
  SetCurSelectTip(place);
}

// ---- The rehearsal

void GameDanceSelectDanceUIControl::ShowCurSelectSkill() {
  StopCurSelectSkill();
  preview_ = Run(ShowRoutine());
}

void GameDanceSelectDanceUIControl::StopCurSelectSkill() {
  Stop(preview_);
  for (const auto& place : selectSkills_) place->StopFillTip();
  for (const auto& button : buttonList_) button->StopFillTip();
}

Routine GameDanceSelectDanceUIControl::ShowRoutine() {
  const auto scene = Host().FindAbove<ContestSceneManager>();
  for (const auto& place : selectSkills_) {
    if (!place->IsFill()) continue;
    scene->ShowCurSkill(place->SkillData());
    place->StartFillTip();
    co_await Seconds(place->SkillData()->AniTime);
  }
  for (const auto& place : selectSkills_) place->StopFillTip();
}

// ---- GameDanceNextButton

void GameDanceNextButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("tip", tip_);
}

void GameDanceNextButton::Show() {
  if (std::exchange(inShow_, true)) return;
  PopUpAndPulse(Host(), 0.8f);
  KvTool::PlayParticle(Host());
}

void GameDanceNextButton::ShowTip() {
  if (std::exchange(hasTip_, true)) return;
  Run(MivoWait::WaitForTime(0.5f, [this] {
    if (tip_) tip_->SetActive(hasTip_);
  }));
}

void GameDanceNextButton::HideTip() {
  hasTip_ = false;
  if (tip_) tip_->SetActive(false);
}

void GameDanceNextButton::Hide() {
  inShow_ = false;
  HideTip();
  Tween::CancelAll(Host());
  Host().Transform().SetLocalScale(Vector3(1));
  Host().SetActive(false);
}

void GameDanceNextButton::OnClick() {
  MivoUINormalButton::OnClick();
  HideTip();
}

// ---- GameDanceShowSkillButton

void GameDanceShowSkillButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("icon", icon_);
  list("onColour", onColour_);
  list("offColour", offColour_);
}

void GameDanceShowSkillButton::ChangeButtonStatus(bool enable) {
  enable_ = enable;
  icon_->SetColour(enable ? onColour_ : offColour_);
  if (const auto face = Host().Get<Image>()) face->SetColour(enable ? Colour() : kLocked);
}

}  // namespace Game
