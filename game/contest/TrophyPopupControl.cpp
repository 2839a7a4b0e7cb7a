#include "game/contest/TrophyPopupControl.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/common/CharacterImageGraber.h"
#include "game/common/OneLine.h"
#include "game/contest/ContestData.h"
#include "game/contest/ContestResult.h"
#include "game/progress/GameChallengeControl.h"
#include "scenes-ui/SoundManager.h"
#include "studio/modules/MivoRoot.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/resources/MivoLoad.h"
#include "studio/sound/MivoAudio.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

constexpr float kWidestPage = 1250;  // on wider screens its head would fall apart
constexpr float kNarrowestPage = 914;
constexpr Vector3 kAboveWinner(0, 110, 0);
constexpr auto& kTrophies = ContestResult::kTrophies;
constexpr int kWins = kTrophies.back();

std::string NodeTemplate(int win) {
  if (win == kWins) return "trophyTarget_special";
  return ContestResult::BringsTrophy(win) ? "trophyTarget" : "Node";
}

}  // namespace

// ---- NodeControl

void NodeControl::Members(MemberList& list) {
  Component::Members(list);
  list("progress", progress_);
  list("completeFlags", completeFlags_);
  list("unCompleteSprite", unCompleteSprite_);
  list("completeSprite", completeSprite_);
  list("effectName", effectName_);
}

void NodeControl::InitUI(int done, int target) {
  const bool isDone = target <= done;
  progress_->SetFill(isDone ? 1 : 0);
  completeFlags_->SetSprite(isDone ? completeSprite_ : unCompleteSprite_);
}

void NodeControl::ShowComplete() {
  if (!progress_->Host().Active()) return OnComplete();
  MivoAudio::PlayOnTarget(Host(), "sound_effect/button_click_10", true);
  Tween::Value(Host(), 0, 1, 1, [this](float part) {
    progress_->SetFill(part);
  }).OnEnd(this, &NodeControl::OnComplete);
}

void NodeControl::OnComplete() {
  progress_->SetFill(1);
  completeFlags_->SetSprite(completeSprite_);
  MivoLoad::Instantiate(effectName_, Host().Transform(), TransStayOption::Local);
  MivoAudio::StopOnTarget(Host());
}

// ---- TargetTrophy

void TargetTrophy::Members(MemberList& list) {
  NodeControl::Members(list);
  list("trophyicon", trophyicon_);
  list("winNum", winNum_);
}

void TargetTrophy::InitUI(int done, int target) {
  targetNum_ = target;
  NodeControl::InitUI(done, target);
  winNum_->SetText(std::to_string(target));
  ShowWon(target <= done);
}

void TargetTrophy::OnComplete() {
  NodeControl::OnComplete();
  ShowWon(true);
}

// One that is still to be won is grey and shows its number.
void TargetTrophy::ShowWon(bool isWon) {
  MivoSprite::SetSprite(*trophyicon_, isWon ? Format("Trophy_{0:D2}", targetNum_) : "ui/bars/trophy-off");
  winNum_->Host().SetActive(!isWon);
}

// ---- TrophyPopupControl

void TrophyPopupControl::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("profileBG", profileBG_);
  list("profileImage", profileImage_);
  list("battleInfo", battleInfo_);
  list("progressPanel", progressPanel_);
  list("prizeTrophy", prizeTrophy_);
  list("prizeTrophyRoot", prizeTrophyRoot_);
  list("mask", mask_);
  list("light", light_);
  list("scrollRect", scrollRect_);
  list("tips", tips_);
  list("hero", hero_);
  list("winner", winner_);
  list("nextTrophy", nextTrophy_);
  list("battle", battle_);
}

void TrophyPopupControl::Init() {
  MivoGenericPopupBase::Init();
  MivoSprite::SetSprite(*profileBG_,
                        globalData_->CurRoleIsGirl() ? "sprite/head_bg_01" : "sprite/head_bg_02");
  if (const auto portrait = CharacterImageGraber::Instance()->GrabSprite())
    profileImage_->SetSprite(portrait);
  WriteInOneLine(
      *battleInfo_,
      Format("{0}/{1}", recordStateModel_->contestWinCount(), recordStateModel_->ShowCompleteTimes()), 28);
  margin_ = UiRect::Of(*scrollRect_->Host().Parent())->ExtraSize().x;
  tipSize_ = tips_->FontSize();
  OnResized();
  prizeTrophyRoot_->SetActive(false);
  mask_->SetActive(false);
  // The map celebrates a new trophy, however soon this popup is closed.
  if (IsAfterBattle() && ContestResult::BringsTrophy(recordStateModel_->contestWinCount()))
    globalData_->GetTrophySign = true;
  battle_->SetActive(!IsAfterBattle() && globalData_->FirstFtueEnd());
  BuildTrack();
  Run(Center());
}

void TrophyPopupControl::OnResized() {
  UiRect& page = *UiRect::Of(*scrollRect_->Host().Parent());
  page.SetExtraSize({margin_, page.ExtraSize().y});
  page.SetWidth(std::min(page.Width(), kWidestPage));
  // The room for the words grows faster than the page.
  tips_->SetFontSize(tipSize_ * std::max(page.Width() / kNarrowestPage, 1.0f));
  ShowGoal();
}

void TrophyPopupControl::OnButtonClickWithButtonName(const std::string& buttonName) {
  if (buttonName == "TrophyBattle") GameChallengeControl::Instance()->FollowNext();
}

void TrophyPopupControl::BuildTrack() {
  const int wins = recordStateModel_->contestWinCount();
  // The win of the battle that has just ended lights up later.
  const int shown = IsAfterBattle() ? MivoRoot::GetInstance<ContestData>()->WinNumber : wins;
  const Ref<Transform> track = progressPanel_->Host().Transform();
  for (int win = 1; win <= kWins; ++win) {
    const auto node = MivoLoad::Instantiate<NodeControl>(NodeTemplate(win), track);
    if (!node) continue;
    node->InitUI(shown, win);
    contentWidth_ += UiRect::Of(node->Host())->Width();
    allNodeControls_.push_back(node);
    if (win == wins) goleNode_ = node;
  }
  haveRepair_ = !goleNode_;
  if (haveRepair_ && !allNodeControls_.empty()) {
    goleNode_ = shown <= 0 ? allNodeControls_.front() : allNodeControls_.back();
  }
  contentWidth_ += static_cast<float>(progressPanel_->Padding().left);
  UiRect::Of(progressPanel_->Host())->SetWidth(contentWidth_);
  static_cast<Layout&>(*progressPanel_).Arrange();
  ShowGoal();  // from the first picture on
  UpdateTip(shown);
  StandAt(shown, 0);
}

void TrophyPopupControl::UpdateTip(int count) {
  tips_->SetText(MivoLocalization::Get(count >= kWins ? "txt_show_endwin30" : "txt_show_endwin"));
  ShowNext(count);
}

void TrophyPopupControl::ShowNext(int wins) {
  const auto next = std::ranges::upper_bound(kTrophies, wins);
  MivoSprite::SetSprite(*nextTrophy_, Format("Trophy_{0:D2}", next == kTrophies.end() ? kWins : *next));
}

void TrophyPopupControl::StandAt(int win, float time) {
  if (allNodeControls_.empty()) return;
  constexpr float kAbove = 84;
  const int last = static_cast<int>(allNodeControls_.size());
  SceneObject& step = allNodeControls_[static_cast<std::size_t>(std::clamp(win, 1, last) - 1)]->Host();
  const Ref<SceneObject> portrait = profileBG_->Host();
  portrait->SetParent(step);
  // Before the first win it waits in front of the way.
  const Vector3 place = win < 1 ? Vector3(-UiRect::Of(step)->Width(), 0, 0) : Vector3(0, kAbove, 0);
  if (time <= 0) return portrait->Transform().SetLocalPosition(place);
  Tween::MoveLocalX(portrait, place.x, time).Ease(Ease::SineInOut);
  Tween::MoveLocalY(portrait, place.y + 24, time / 2).Ease(Ease::SineOut).PingPong(1);
}

void TrophyPopupControl::ShowGoal() {
  if (!goleNode_) return;
  const float x = goleNode_->Host().Transform().LocalPosition().x;
  const float room = std::max((contentWidth_ - UiRect::Of(scrollRect_->Host())->Width()) / 2, 0.0f);
  MivoTransformExtensions::SetLocal_X(progressPanel_->Host().Transform(), std::clamp(-x, -room, room));
}

Routine TrophyPopupControl::Center() {
  if (goleNode_) {
    scrollRect_->SetElastic(false);
    co_await EndOfFrame();
    co_await EndOfFrame();
    ShowGoal();
  }
  co_await Seconds(0.2f);
  OnShowFinished();
}

// It does not grow: the way is there at once.
void TrophyPopupControl::ShowPopup() {
  soundManagerPop_->PlaySound({"showPopupAudio"}, SoundLayer::Main, false);
}

void TrophyPopupControl::OnShowFinished() {
  scrollRect_->SetElastic(true);
  if (IsAfterBattle()) Run(ShowNewWin());
}

Routine TrophyPopupControl::ShowNewWin() {
  const int wins = recordStateModel_->contestWinCount();
  if (!haveRepair_ && goleNode_) {
    StandAt(wins, 1);
    goleNode_->ShowComplete();
    co_await Seconds(1.2f);
  }
  UpdateTip(wins);
  const Ref<TargetTrophy> trophy = haveRepair_ ? nullptr : goleNode_->Host().Get<TargetTrophy>();
  if (!trophy) co_return;

  prizeTrophy_->SetSprite(trophy->Trophyicon()->Sprite());
  Transform& prize = prizeTrophyRoot_->Transform();
  prize.SetPosition(trophy->Trophyicon()->Host().Transform().Position());
  prize.SetLocalScale(Vector3(1));
  prizeTrophyRoot_->SetActive(true);
  mask_->SetActive(true);
  winner_->SetActive(true);
  MivoAudio::PlaySound("sound_effect/achieve_one_achievement");
  Tween::MoveLocal(prizeTrophyRoot_, kAboveWinner, 0.5f);
  Tween::Scale(prizeTrophyRoot_, Vector3(1.5f), 0.5f);
  co_await Seconds(2.5f);

  mask_->SetActive(false);
  winner_->SetActive(false);
  light_->SetActive(false);
  Tween::Move(prizeTrophyRoot_, hero_->Transform().Position(), 0.5f);
  Tween::Scale(prizeTrophyRoot_, Vector3(0), 0.5f);
  co_await Seconds(0.7f);
}

void TrophyPopupControl::CloseBtnClick() {
  if (IsClosing()) return;
  constexpr float kBelow = -1500;
  // The veil clears late, or the panel would pale with it on its way.
  Tween::Alpha(Host(), 0, normalAniTime_).Ease(Ease::QuartIn).RealTime();
  // With its panel, or they would fall apart.
  Tween::MoveLocalY(scaleParent_, kBelow, normalAniTime_).Ease(Ease::SineInOut).RealTime();
  MivoGenericPopupBase::CloseBtnClick();
}

}  // namespace Game
