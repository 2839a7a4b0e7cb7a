#include "game/contest/ScorePanelControl.h"

#include <algorithm>

#include "engine/core/Members.h"
#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "game/common/OneLine.h"
#include "game/contest/VSPanelControl.h"
#include "studio/objects/MivoTransformExtensions.h"
#include "studio/pictures/MivoSprite.h"
#include "studio/sound/MivoAudio.h"
#include "studio/texts/MivoLocalization.h"

namespace Game {
namespace {

constexpr float kFullHeight = 600;

}  // namespace

// ---- ScoreEffectControl

void ScoreEffectControl::Members(MemberList& list) {
  Component::Members(list);
  list("mask", mask_);
  list("tower", tower_);
  list("head", head_);
  list("score", score_);
  list("nameText", nameText_);
  list("scoreParticle", scoreParticle_);
  list("scoreCircleAnim", scoreCircleAnim_);
  list("crown", crown_);
}

void ScoreEffectControl::OnCreated() {
  scoreCircleAnim_->SetActive(false);
  crown_->SetActive(false);
  ShowScore(0);
}

void ScoreEffectControl::SetSide(GameChallengerData& data) {
  head_->SetHeadInfo(data);
  MivoSprite::SetSprite(*tower_,
                        data.roleGender == RoleGender::Female ? "ui/bars/fans-girls" : "ui/bars/fans-boys");
}

void ScoreEffectControl::ShowScore(float score) {
  const float part = std::clamp(score / maxScore_, 0.0f, 1.0f);
  mask_->SetHeight(part * kFullHeight);
  WriteInOneLine(*score_, MivoLocalization::Number(static_cast<int>(score)), 44);
}

void ScoreEffectControl::AddScore(int count) {
  const int from = std::exchange(curScoreNum_, curScoreNum_ + count);
  if (scoreParticle_) scoreParticle_->Play();
  MivoAudio::PlayOnTarget(Host(), "sound_effect/4.score_counter_loop");
  MivoAudio::PlaySound("sound_effect/all_sequence_video_26");
  const auto show = [this](float score) { ShowScore(score); };
  Tween::Value(Host(), static_cast<float>(from), static_cast<float>(curScoreNum_),
               static_cast<float>(count) / scoreSpeed_, show)
      .OnEnd([this] {
        if (scoreParticle_) scoreParticle_->Stop();
        MivoAudio::StopOnTarget(Host());
      });
}

void ScoreEffectControl::ShowNumber(bool isOn) {
  const Ref<SceneObject> plate = score_->Host().Parent();
  Tween::Scale(plate, Vector3(isOn ? 1.0f : 0.0f), 0.3f).Ease(isOn ? Ease::BackOut : Ease::BackIn);
}

void ScoreEffectControl::PlayWinnerEffect() {
  scoreCircleAnim_->SetActive(true);
  crown_->SetActive(true);
}

void ScoreEffectControl::OnFrame() {
  if (Input::KeyDown(Key::A)) AddScore(Random::Int(50, 100));  // for developers
}

// ---- ScorePanelControl

void ScorePanelControl::Members(MemberList& list) {
  GameView::Members(list);
  list("myScore", _myScore);
  list("opponentScore", _opponentScore);
  list("mainPanel", mainPanel_);
}

void ScorePanelControl::ShowPanel() {
  constexpr float kBelow = -540, kTime = 1.5f;
  _myScore->SetSide(*contestData_->MineChallengeData);
  _opponentScore->SetSide(*contestData_->OpponentChallengeData);
  MivoTransformExtensions::SetLocal_Y(mainPanel_->Transform(), kBelow);
  // Empty towers are low: most of the way nothing of them is seen.
  Tween::MoveLocalY(mainPanel_, 0, kTime).Ease(Ease::CubicOut);
  MivoAudio::PlaySound("sound_effect/3.screen_goes_up");
}

void ScorePanelControl::SetMaxScore(int score) {
  for (const auto& bar : {_myScore, _opponentScore}) {
    bar->SetMaxScore(static_cast<float>(score));
    bar->SetScoreSpeed(static_cast<float>(score) / 3);
  }
}

void ScorePanelControl::AddScore(int mine, int theirs) {
  _myScore->AddScore(mine);
  _opponentScore->AddScore(theirs);
}

void ScorePanelControl::ShowNumbers(bool areOn) {
  for (const auto& bar : {_myScore, _opponentScore}) bar->ShowNumber(areOn);
}

void ScorePanelControl::PlayWinnerAnim(bool win) {
  (win ? _myScore : _opponentScore)->PlayWinnerEffect();
}

void ScorePanelControl::HidePanel() {
  constexpr float kBelow = -960, kTime = 0.6f;
  Tween::MoveLocalY(mainPanel_, kBelow, kTime).Ease(Ease::QuadIn);
}

}  // namespace Game
