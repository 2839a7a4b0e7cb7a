#include "game/contest/GameDanceSelectDanceUIControl.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Groups.h"
#include "engine/view/Particles.h"
#include "game/contest/ContestSceneManager.h"
#include "game/contest/GameDanceSelectSkillItemButton.h"
#include "game/contest/GameDanceSkillListItemButton.h"
#include "studio/KvTool.h"
#include "studio/MivoLoad.h"
#include "studio/MivoTransformExtensions.h"
#include "studio/MivoWait.h"
#include "studio/TouchLock.h"

namespace Game {
namespace {

constexpr float kSlideTime = 0.5f;
// On wider screens there would be more room than moves.
constexpr float kWidestList = 1500;

}  // namespace

void GameDanceSelectDanceUIControl::Members(MemberList& list) {
  GameView::Members(list);
  list("skillItemScroll", m_SkillItemScroll);
  list("showSkillBtn", m_ShowSkillBtn);
  list("nextBtn", m_NextBtn);
  list("selectSkillTrans", m_SelectSkillTrans);
  list("skillsTrans", m_SkillsTrans);
  list("backToStage", m_BackToStage);
  list("selectDone", m_SelectDone);
  list("musicButton", _musicButton);
}

void GameDanceSelectDanceUIControl::AddListeners() {
  GameView::AddListeners();
  danceSkillItemBtnClickSignal->AddListener(this, &GameDanceSelectDanceUIControl::OnDanceSkillBtnClick);
  stepSignal->AddListener(this, &GameDanceSelectDanceUIControl::ContstStepCommond);
}

void GameDanceSelectDanceUIControl::RemoveListeners() {
  danceSkillItemBtnClickSignal->RemoveListener(this, &GameDanceSelectDanceUIControl::OnDanceSkillBtnClick);
  stepSignal->RemoveListener(this, &GameDanceSelectDanceUIControl::ContstStepCommond);
  GameView::RemoveListeners();
}

void GameDanceSelectDanceUIControl::OnStarted() {
  GameView::OnStarted();
  m_SelectSkills = m_SelectSkillTrans->FindAll<GameDanceSelectSkillItemButton>(Scope::All);
  InitMoves();
  // In the first battle there is no way back to the stage.
  m_BackToStage->Child(0)->SetActive(contestData->FirstTimeFlowFinished);
  for (const auto& [panel, isVertical, on, off] : Slides()) {
    using Place = MivoTransformExtensions;
    isVertical ? Place::SetLocal_Y(panel->Transform(), off) : Place::SetLocal_X(panel->Transform(), off);
  }
  ShowPlayDanceButton();
}

void GameDanceSelectDanceUIControl::InitMoves() {
  UiRect::Of(*m_SkillsTrans)->SetWidth(std::min(UiRect::Of(Host())->Width(), kWidestList));
  const Ref<Transform> grid = m_SkillItemScroll->GridGroup()->Host().Transform();
  for (const auto& move : ContestGlobalData->GameSkillsConfigDatas(gameGlobalData->CurRoleGender())) {
    if (const auto button = GameDanceSkillListItemButton::Create(this, move, grid))
      m_ButtonList.push_back(button);
  }
  m_SkillItemScroll->InitSize();
  if (!m_ButtonList.empty() && recordStateModel->ShowCompleteTimes() == 0) m_ButtonList.front()->ShowTip();
}

// ---- Coming and going

std::vector<GameDanceSelectDanceUIControl::Slide> GameDanceSelectDanceUIControl::Slides() const {
  return {{m_SelectSkillTrans, true, -73, 84},
          {m_SkillsTrans, true, 40, -200},
          {m_BackToStage, false, 64, -200},
          {m_SelectDone, false, -75, 200},
          {_musicButton, false, 64, -200}};
}

void GameDanceSelectDanceUIControl::ContstStepCommond(ContestStep step) {
  const bool isIn = step == ContestStep::DesignDance;
  if (!isIn) StopCurSelectSkill();
  for (const auto& [panel, isVertical, on, off] : Slides()) {
    const float to = isIn ? on : off;
    (isVertical ? Tween::MoveLocalY(panel, to, kSlideTime) : Tween::MoveLocalX(panel, to, kSlideTime))
        .Ease(Ease::BackOut);
  }
}

// ---- The routine

Ref<GameDanceSelectSkillItemButton> GameDanceSelectDanceUIControl::GetLastSelectSkill() const {
  const auto empty = std::ranges::find_if(m_SelectSkills, [](const auto& place) { return !place->IsFill(); });
  return empty == m_SelectSkills.end() ? nullptr : *empty;
}

Ref<GameDanceSelectSkillItemButton> GameDanceSelectDanceUIControl::GetTouchSelectSkillItem(
    Vector2 position) const {
  constexpr Vector2 kReach(0.5f, 1);
  const Vector3 point = KvTool::GetScreenToUIWorldPos(Vector3(position, 0));
  const auto hit = std::ranges::find_if(m_SelectSkills, [&](const auto& place) {
    const Vector3 way = glm::abs(point - place->Host().Transform().Position());
    return way.x <= kReach.x && way.y <= kReach.y;
  });
  return hit == m_SelectSkills.end() ? nullptr : *hit;
}

bool GameDanceSelectDanceUIControl::IsFillOver() const {
  return std::ranges::all_of(m_SelectSkills, [](const auto& place) {
    return place->IsFill() || place->Type() == SkillItemType::Bonus;
  });
}

void GameDanceSelectDanceUIControl::ShowPlayDanceButton() {
  const bool isComplete = IsFillOver();
  m_ShowSkillBtn->ChangeButtonStatus(isComplete);
  if (isComplete) {
    m_NextBtn->Show();
  } else {
    m_NextBtn->Hide();
  }
}

void GameDanceSelectDanceUIControl::SaveSelectSkill() {
  for (const auto& place : m_SelectSkills) {
    if (place->IsFill()) contestData->AddSelectSkill(place->SkillData());
  }
}

void GameDanceSelectDanceUIControl::SetCurSelectTip(const Ref<GameDanceSelectSkillItemButton>& place) {
  for (const auto& other : m_SelectSkills) other->SetTipActive(other == place && other->IsFill());
}

void GameDanceSelectDanceUIControl::OnDanceSkillBtnClick(Ref<GameDanceSkillListItemButton> button,
                                                         Ref<GameDanceSelectSkillItemButton> place) {
  if (place) Run(FlyToPlace(button, place));
}

Routine GameDanceSelectDanceUIControl::FlyToPlace(Ref<GameDanceSkillListItemButton> button,
                                                  Ref<GameDanceSelectSkillItemButton> place) {
  constexpr float kTime = 0.2f, kSize = 0.75f;
  const TouchLock lock;
  const Ref<SceneObject> flying = button->m_DragImage;
  // The list's window would cut it off.
  const auto open = MivoLoad::GetOrAddComponent<Unclipped>(*flying);
  Tween::Move(flying, place->GetIconPos(), kTime);
  Tween::Scale(flying, Vector3(kSize), kTime);
  co_await Seconds(kTime);
  Tween::CancelAll(flying);
  Destroy(open);
  flying->Transform().SetLocalPosition(Vector3(0));
  flying->Transform().SetLocalScale(Vector3(1));
  place->AddSkill(button->m_DanceSkillData, button->m_DragIcon->Sprite());
  SetCurSelectTip(place);
}

// ---- The rehearsal

void GameDanceSelectDanceUIControl::ShowCurSelectSkill() {
  StopCurSelectSkill();
  preview_ = Run(ShowRoutine());
}

void GameDanceSelectDanceUIControl::StopCurSelectSkill() {
  Stop(preview_);
  for (const auto& place : m_SelectSkills) place->StopFillTip();
  for (const auto& button : m_ButtonList) button->StopFillTip();
}

Routine GameDanceSelectDanceUIControl::ShowRoutine() {
  const auto scene = Host().FindAbove<ContestSceneManager>();
  for (const auto& place : m_SelectSkills) {
    if (!place->IsFill()) continue;
    scene->ShowCurSkill(place->SkillData());
    place->StartFillTip();
    co_await Seconds(place->SkillData()->AniTime);
  }
}

// ---- GameDanceNextButton

void GameDanceNextButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("tip", m_Tip);
}

void GameDanceNextButton::Show() {
  if (std::exchange(InShow, true)) return;
  const Ref<SceneObject> button = Host();
  button->SetActive(true);
  if (m_Tip) m_Tip->SetActive(false);
  button->Transform().SetLocalScale(Vector3(0));
  Tween::CancelAll(button);
  Tween::Scale(button, Vector3(1), 0.8f).Ease(Ease::ElasticOut).OnEnd([button] {
    Tween::Scale(button, Vector3(1.1f), 1).PingPong();
  });
  KvTool::PlayParticle(*button);
  Run(MivoWait::WaitForTime(0.5f, [this] {
    if (m_Tip && InShow) m_Tip->SetActive(true);
  }));
}

void GameDanceNextButton::Hide() {
  InShow = false;
  Tween::CancelAll(Host());
  Host().Transform().SetLocalScale(Vector3(1));
  Host().SetActive(false);
}

void GameDanceNextButton::OnClick() {
  MivoUINormalButton::OnClick();
  if (m_Tip) m_Tip->SetActive(false);
}

// ---- GameDanceShowSkillButton

void GameDanceShowSkillButton::Members(MemberList& list) {
  MivoUINormalButton::Members(list);
  list("icon", m_Icon);
  list("onColour", onColour_);
  list("offColour", offColour_);
}

void GameDanceShowSkillButton::ChangeButtonStatus(bool enable) {
  m_Enable = enable;
  m_Icon->SetColour(enable ? onColour_ : offColour_);
}

}  // namespace Game
