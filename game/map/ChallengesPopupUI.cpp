#include "game/map/ChallengesPopupUI.h"

#include <cmath>
#include <string>
#include <utility>

#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/MivoSprite.h"
#include "studio/MivoUINormalButton.h"

namespace Game {
namespace {

constexpr float kMoveTime = 0.5f, kScaleTime = 0.4f;

}  // namespace

void ChallengesPopupUI::Members(MemberList& list) {
  ChallengeTasksView::Members(list);
  list("scaleParent", m_scaleParent);
  list("line", m_line);
  list("challengerName", m_challengerName);
  list("rankingText", m_rankingText);
  list("winBattleText", m_winBattleText);
  list("headBg", m_headBg);
  list("head", m_head);
  list("location", m_locationSpr);
  list("tasks", m_tasks);
}

void ChallengesPopupUI::OnDeactivated() {
  ChallengeTasksView::OnDeactivated();
  touchLock_.reset();
}

// ---- Show and close

void ChallengesPopupUI::Move(Vector3 place, float size, Callback<> then) {
  touchLock_.emplace();
  Tween::CancelAll(m_scaleParent);
  Tween::CancelAll(m_line);
  Tween::MoveLocal(m_scaleParent, place, kMoveTime).Ease(Ease::SineInOut).RealTime();
  Tween::Scale(m_line, Vector3(size), kScaleTime).Ease(Ease::SineInOut).RealTime();
  Tween::Scale(m_scaleParent, Vector3(size), kScaleTime)
      .Ease(Ease::SineInOut)
      .RealTime()
      .OnEnd(std::move(then));
}

void ChallengesPopupUI::ShowPopup(const std::shared_ptr<ChallengeData>& data, Vector3 linePosition,
                                  float width, Vector3 position, bool boy) {
  m_active = true;
  m_position = position - Host().Transform().LocalPosition();
  m_data = data;
  GameChallengeControl::Instance()->SetChallengeData(data);

  Host().SetActive(true);
  m_line->SetActive(false);
  UiRect* line = UiRect::Of(*m_line);
  line->SetLocalAngles({0, boy ? 180 : 0, 0});
  line->SetPivot({1, 0.5f});
  line->SetWidth(width);
  line->SetLocalPosition({std::abs(width) * (boy ? -1.0f : 1.0f), linePosition.y, linePosition.z});
  line->SetLocalScale(Vector3(0));

  InitUI(*data);
  m_scaleParent->Transform().SetLocalScale(Vector3(0));
  m_scaleParent->Transform().SetLocalPosition(m_position);
  const Ref<ChallengesPopupUI> self = this;
  Move(Vector3(0), 1, [self] {
    self->m_line->SetActive(true);
    self->touchLock_.reset();
  });
}

void ChallengesPopupUI::ClosePopup(Callback<> showPopup) {
  if (!m_active) return;
  m_active = false;
  m_closeAction();
  const Ref<ChallengesPopupUI> self = this;
  Move(m_position, 0, [self, showPopup] {
    self->touchLock_.reset();
    self->m_line->SetActive(false);
    self->Host().SetActive(false);
    showPopup();
  });
}

bool ChallengesPopupUI::OnBackButtonPress() {
  if (!m_active || !gameGlobalData->FirstFtueEnd()) return false;
  ClosePopup();
  return true;
}

// ---- Content

void ChallengesPopupUI::InitUI(const ChallengeData& data) {
  SetChallengerInfo(data);
  SetTasksData(data.Tasks());
  if (m_locationSpr && data.GetLocationData()) {
    MivoSprite::SetSprite(*m_locationSpr, data.GetLocationData()->GetLocationBg());
  }
  ShowBattle(data.CheckTaskComplete());
}

void ChallengesPopupUI::SetChallengerInfo(const ChallengeData& data) {
  const RoleGender gender = gameGlobalData->ConverseRoleGender();
  if (const auto& challenger = data.GetChallengerData()) {
    m_challengerName->SetText(challenger->challengerName(gender));
    if (auto head = challenger->challengerHead(gender, true)) m_head->SetSprite(std::move(head));
  }
  MivoSprite::SetSprite(*m_headBg, gender == RoleGender::Female ? "sprite/head_bg_01" : "sprite/head_bg_02");
  m_rankingText->SetText(std::to_string(data.m_rank));
  m_winBattleText->SetText(std::to_string(data.m_winBattle) + "/" + std::to_string(data.m_totalBattles));
}

// ---- Buttons

void ChallengesPopupUI::OnMivoUINormalButtonClick(Ref<MivoUINormalButton> button) {
  if (!m_active || !m_data || !button) return;
  if (button->ButtonKey() == "CloseChallenge") {
    ClosePopup();
  } else {
    GameChallengeControl::Follow(*m_data, button->ButtonKey());
  }
}

}  // namespace Game
