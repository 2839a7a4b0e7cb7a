#include "game/map/ChallengesPopupUI.h"

#include <string>
#include <utility>

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "game/common/OneLine.h"
#include "game/progress/GameChallengeControl.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/screens/MivoUINormalButton.h"

namespace Game {
namespace {

constexpr float kMoveTime = 0.5f, kUnfoldTime = 0.4f, kFadeTime = 0.2f;
constexpr float kFromTab = 410;   // to the middle of the panel
constexpr float kUnderRims = 10;  // so far the line reaches under panel and tab

}  // namespace

void ChallengesPopupStar::Members(MemberList& list) {
  GameView::Members(list);
  list("star", star_);
}

void ChallengesPopupTask::Members(MemberList& list) {
  GameView::Members(list);
  list("taskName", taskName_);
}

void ChallengesPopupUI::Members(MemberList& list) {
  ChallengeTasksView::Members(list);
  list("scaleParent", scaleParent_);
  list("line", line_);
  list("fade", fade_);
  list("challengerName", challengerName_);
  list("rankingText", rankingText_);
  list("winBattleText", winBattleText_);
  list("headBg", headBg_);
  list("head", head_);
  list("location", locationSpr_);
  list("tasks", tasks_);
}

void ChallengesPopupUI::OnDeactivated() {
  ChallengeTasksView::OnDeactivated();
  touchLock_.reset();
}

// ---- Show and close

void ChallengesPopupUI::Move(Vector3 place, float size, Callback<> then) {
  touchLock_.emplace();
  Tween::CancelAll(scaleParent_);
  Tween::CancelAll(line_);
  Tween::MoveLocal(scaleParent_, place, kMoveTime).Ease(Ease::SineInOut).RealTime();
  Tween::Scale(line_, Vector3(size), kUnfoldTime).Ease(Ease::SineInOut).RealTime();
  Tween::Scale(scaleParent_, Vector3(size), kUnfoldTime)
      .Ease(Ease::SineInOut)
      .RealTime()
      .OnEnd(std::move(then));
}

void ChallengesPopupUI::ShowPopup(const std::shared_ptr<ChallengeData>& data, Vector3 linePosition,
                                  float width, Vector3 position, bool boy) {
  active_ = true;
  UiRect::Of(Host())->SetAnchor({boy ? 0 : 1, 0.5f});  // at the edge of the screen, as the tab
  position_ = position - Host().Transform().LocalPosition();
  GameChallengeControl::Instance()->SetChallengeData(data);

  Host().SetActive(true);
  line_->SetActive(false);
  const float side = boy ? 1 : -1;  // of the panel, seen from the tab
  UiRect* line = UiRect::Of(*line_);
  line->SetLocalAngles({0, boy ? 180 : 0, 0});
  line->SetPivot({0, 0.5f});
  line->SetWidth(width + 2 * kUnderRims);
  line->SetLocalPosition({position_.x + side * (NearEdge() + kUnderRims), linePosition.y, linePosition.z});
  line->SetLocalScale(Vector3(0));

  InitUI(*GameChallengeControl::CurrentChallengeData());
  scaleParent_->Transform().SetLocalScale(Vector3(0));
  scaleParent_->Transform().SetLocalPosition(position_);
  const Ref<ChallengesPopupUI> self = this;
  Move({position_.x + side * kFromTab, 0, 0}, 1, [self] {
    self->line_->SetActive(true);
    self->touchLock_.reset();
  });
}

float ChallengesPopupUI::NearEdge() const {
  return kFromTab - UiRect::Of(*scaleParent_)->Width() / 2;
}

float ChallengesPopupUI::FarEdge() const {
  return kFromTab + UiRect::Of(*scaleParent_)->Width() / 2;
}

void ChallengesPopupUI::ClosePopup(Callback<> showPopup) {
  if (!active_) return;
  active_ = false;
  m_closeAction();
  const Ref<ChallengesPopupUI> self = this;
  Move(position_, 0, [self, showPopup] {
    self->touchLock_.reset();
    self->line_->SetActive(false);
    self->Host().SetActive(false);
    showPopup();
  });
}

void ChallengesPopupUI::SetVisible(bool visible) {
  Tween::Value(Host(), fade_->Opacity(), visible ? 1 : 0, kFadeTime, {fade_, &FadeGroup::SetOpacity});
}

bool ChallengesPopupUI::OnBackButtonPress() {
  if (!active_ || !gameGlobalData_->FirstFtueEnd()) return false;
  ClosePopup();
  return true;
}

// ---- Content

void ChallengesPopupUI::InitUI(const ChallengeData& data) {
  SetChallengerInfo(data);
  SetTasksData(data.Tasks());
  if (locationSpr_ && data.GetLocationData()) {
    MivoSprite::SetSprite(*locationSpr_, data.GetLocationData()->GetLocationBg());
  }
  ShowBattle(data.CheckTaskComplete());
}

void ChallengesPopupUI::SetChallengerInfo(const ChallengeData& data) {
  const RoleGender gender = gameGlobalData_->ConverseRoleGender();
  if (const auto& challenger = data.GetChallengerData()) {
    WriteInOneLine(*challengerName_, challenger->challengerName(gender), 32);
    if (auto head = challenger->challengerHead(gender, true)) head_->SetSprite(std::move(head));
  }
  MivoSprite::SetSprite(*headBg_, gender == RoleGender::Female ? "sprite/head_bg_01" : "sprite/head_bg_02");
  rankingText_->SetText(std::to_string(data.m_rank));
  // The opponents of old players have danced thousands. These take two lines.
  const bool isLong = data.m_totalBattles >= 1000;
  WriteInOneLine(*winBattleText_,
                 Format(isLong ? "{0}\n/{1}" : "{0}/{1}", data.m_winBattle, data.m_totalBattles),
                 isLong ? 24 : 28);
}

// ---- Buttons

void ChallengesPopupUI::OnMivoUINormalButtonClick(Ref<MivoUINormalButton> button) {
  const auto challenge = GameChallengeControl::CurrentChallengeData();
  if (!active_ || !challenge) return;
  if (button->ButtonKey() == "CloseChallenge") {
    Pointers::LetFingerRest();  // somebody may stand behind the cross
    ClosePopup();
  } else {
    GameChallengeControl::Follow(*challenge, button->ButtonKey());
  }
}

}  // namespace Game
