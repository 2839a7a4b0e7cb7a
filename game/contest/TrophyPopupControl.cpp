#include "game/contest/TrophyPopupControl.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/core/Format.h"
#include "engine/core/Members.h"
#include "engine/motion/Tween.h"
#include "game/common/CharacterImageGraber.h"
#include "game/contest/ContestData.h"
#include "scenes-ui/SoundManager.h"
#include "studio/MivoAudio.h"
#include "studio/MivoLoad.h"
#include "studio/MivoLocalization.h"
#include "studio/MivoRoot.h"
#include "studio/MivoSprite.h"
#include "studio/MivoTransformExtensions.h"

namespace Game {
namespace {

constexpr int kWins = 30;
constexpr std::array kTrophies{3, 7, 12, 20, kWins};  // the wins that bring one

bool BringsTrophy(int win) {
  return std::ranges::count(kTrophies, win) > 0;
}

std::string NodeTemplate(int win) {
  if (win == kWins) return "trophyTarget_special";
  return BringsTrophy(win) ? "trophyTarget" : "Node";
}

}  // namespace

// ---- NodeControl

void NodeControl::Members(MemberList& list) {
  Component::Members(list);
  list("progress", _progress);
  list("completeFlags", _completeFlags);
  list("unCompleteSprite", _unCompleteSprite);
  list("completeSprite", _completeSprite);
  list("effectName", _effectName);
}

void NodeControl::InitUI(int done, int target) {
  const bool isDone = target <= done;
  _progress->SetFill(isDone ? 1 : 0);
  _completeFlags->SetSprite(isDone ? _completeSprite : _unCompleteSprite);
}

void NodeControl::ShowComplete() {
  if (!_progress->Host().Active()) return OnComplete();
  MivoAudio::PlayOnTarget(Host(), "sound_effect/button_click_10", true);
  Tween::Value(Host(), 0, 1, 1, [this](float part) {
    _progress->SetFill(part);
  }).OnEnd(this, &NodeControl::OnComplete);
}

void NodeControl::OnComplete() {
  _progress->SetFill(1);
  _completeFlags->SetSprite(_completeSprite);
  MivoLoad::Instantiate(_effectName, Host().Transform(), TransStayOption::Local);
  MivoAudio::StopOnTarget(Host());
}

// ---- TargetTrophy

void TargetTrophy::Members(MemberList& list) {
  NodeControl::Members(list);
  list("trophyicon", _trophyicon);
  list("winNum", _winNum);
}

void TargetTrophy::InitUI(int done, int target) {
  _TargetNum = target;
  NodeControl::InitUI(done, target);
  _winNum->SetText(std::to_string(target));
  ShowWon(target <= done);
}

void TargetTrophy::OnComplete() {
  NodeControl::OnComplete();
  ShowWon(true);
}

// One that is still to be won is grey and shows its number.
void TargetTrophy::ShowWon(bool isWon) {
  MivoSprite::SetSprite(*_trophyicon, isWon ? Format("Trophy_{0:D2}", _TargetNum) : "ui/bars/trophy-off");
  _winNum->Host().SetActive(!isWon);
}

// ---- TrophyPopupControl

void TrophyPopupControl::Members(MemberList& list) {
  MivoGenericPopupBase::Members(list);
  list("profileBG", profileBG_);
  list("profileImage", _profileImage);
  list("battleInfo", _battleInfo);
  list("progressPanel", _progressPanel);
  list("prizeTrophy", _prizeTrophy);
  list("prizeTrophyRoot", _prizeTrophyRoot);
  list("mask", _mask);
  list("light", _light);
  list("scrollRect", _scrollRect);
  list("tips", _tips);
}

void TrophyPopupControl::Init() {
  MivoGenericPopupBase::Init();
  MivoSprite::SetSprite(*profileBG_, GlobalData->CurRoleIsGirl() ? "sprite/head_bg_01" : "sprite/head_bg_02");
  if (const auto portrait = CharacterImageGraber::Instance()->GrabSprite())
    _profileImage->SetSprite(portrait);
  _battleInfo->SetText(
      Format("{0}/{1}", RecordStateModel->contestWinCount(), RecordStateModel->ShowCompleteTimes()));
  _prizeTrophyRoot->SetActive(false);
  _mask->SetActive(false);
  // The map celebrates a new trophy, however soon this popup is closed.
  if (IsAfterBattle() && BringsTrophy(RecordStateModel->contestWinCount())) GlobalData->GetTrophySign = true;
  BuildTrack();
  Run(Center());
}

void TrophyPopupControl::BuildTrack() {
  const int wins = RecordStateModel->contestWinCount();
  // The win of the battle that has just ended lights up later.
  const int shown = IsAfterBattle() ? MivoRoot::GetInstance<ContestData>()->WinNumber : wins;
  const Ref<Transform> track = _progressPanel->Host().Transform();
  for (int win = 1; win <= kWins; ++win) {
    const auto node = MivoLoad::Instantiate<NodeControl>(NodeTemplate(win), track);
    if (!node) continue;
    node->InitUI(shown, win);
    contentWidth += UiRect::Of(node->Host())->Width();
    _allNodeControls.push_back(node);
    if (win == wins) _goleNode = node;
  }
  _haveRepair = !_goleNode;
  if (_haveRepair && !_allNodeControls.empty()) {
    _goleNode = shown <= 0 ? _allNodeControls.front() : _allNodeControls.back();
  }
  contentWidth += static_cast<float>(_progressPanel->Padding().left);
  UiRect::Of(_progressPanel->Host())->SetWidth(contentWidth);
  UpdateTip(shown);
}

void TrophyPopupControl::UpdateTip(int count) {
  _tips->SetText(MivoLocalization::Get(count >= kWins ? "txt_show_endwin30" : "txt_show_endwin"));
}

Routine TrophyPopupControl::Center() {
  if (_goleNode) {
    _scrollRect->SetElastic(false);
    co_await EndOfFrame();
    co_await EndOfFrame();
    const float x = _goleNode->Host().Transform().LocalPosition().x;
    const float room = std::max((contentWidth - UiRect::Of(_scrollRect->Host())->Width()) / 2, 0.0f);
    MivoTransformExtensions::SetLocal_X(_progressPanel->Host().Transform(), std::clamp(-x, -room, room));
  }
  co_await Seconds(0.2f);
  OnShowFinished();
}

// It does not grow: the way is there at once.
void TrophyPopupControl::ShowPopup() {
  soundManagerPop->PlaySound({"showPopupAudio"}, SoundLayer::Main, false);
}

void TrophyPopupControl::OnShowFinished() {
  _scrollRect->SetElastic(true);
  if (IsAfterBattle()) Run(ShowNewWin());
}

Routine TrophyPopupControl::ShowNewWin() {
  const int wins = RecordStateModel->contestWinCount();
  if (!_haveRepair && _goleNode) {
    _goleNode->ShowComplete();
    co_await Seconds(1.2f);
  }
  UpdateTip(wins);
  const Ref<TargetTrophy> trophy = _haveRepair ? nullptr : _goleNode->Host().Get<TargetTrophy>();
  if (!trophy) co_return;

  _prizeTrophy->SetSprite(trophy->Trophyicon()->Sprite());
  Transform& prize = _prizeTrophyRoot->Transform();
  prize.SetPosition(trophy->Trophyicon()->Host().Transform().Position());
  prize.SetLocalScale(Vector3(1));
  _prizeTrophyRoot->SetActive(true);
  _mask->SetActive(true);
  Tween::MoveLocal(_prizeTrophyRoot, Vector3(0), 0.5f);
  Tween::Scale(_prizeTrophyRoot, Vector3(1.5f), 0.5f);
  co_await Seconds(2.5f);

  _mask->SetActive(false);
  _light->SetActive(false);
  Tween::Move(_prizeTrophyRoot, _profileImage->Host().Transform().Position(), 0.5f);
  Tween::Scale(_prizeTrophyRoot, Vector3(0), 0.5f);
  co_await Seconds(0.7f);
}

void TrophyPopupControl::CloseBtnClick() {
  if (IsClosing()) return;
  constexpr float kBelow = -1500;
  Tween::Alpha(Host(), 0, normalAniTime_).RealTime();  // the veil
  Tween::MoveLocalY(_scrollRect->Host(), kBelow, normalAniTime_).Ease(Ease::SineInOut).RealTime();
  MivoGenericPopupBase::CloseBtnClick();
}

}  // namespace Game
